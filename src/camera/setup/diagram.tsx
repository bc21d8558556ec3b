// The room from above and from the side: where the device stands, and where it should.
import { clamp } from '../../common/numbers';
import { classes } from '../../ui/classes';
import { LEVEL_CM } from '../guide';
import { ANGLE } from './live';
import { BEST_POSE, type Drawn, inBestSpot } from './pose';
import { drawn } from './shown';

/** "hint" shows the way before the board is found. */
type DiagramKind = 'hero' | 'full' | 'compact' | 'hint';

/**
 * In viewBox units, as are the other lengths here. The view from above takes the left part, the
 * view from the side what lies right of about 450.
 */
const WIDTH = 580;
const HEIGHT: Record<DiagramKind, number> = { hero: 440, full: 300, compact: 250, hint: 300 };
/**
 * The point round which angles and distances are measured, just in front of the board's face at y
 * 50.
 */
const BOARD = { x: 220, y: 52 };
/**
 * The inner radius of the good zone, which keeps its narrow end off the board.
 */
const NEAREST = 34;

/**
 * The y of the throw line, and the furthest that anything is drawn from the board.
 */
interface Room {
  line: number;
  reach: number;
}

function roomOf(height: number): Room {
  const line = height - 38;
  // Stops 8 short of the throw line: 202 at a height of 300. The cap of 214 counts for the tall
  // "hero", and even at 90 degrees leaves x at 6, inside the picture.
  return { line, reach: Math.min(line - BOARD.y - 8, 214) };
}

/** Positive angles lie to the player's left, the 11 side. */
function spot(degrees: number, distance: number): [x: number, y: number] {
  const angle = (degrees * Math.PI) / 180;
  const round = (value: number) => Math.round(value * 10) / 10;
  // The sine is taken away because x grows to the right. 45 degrees at a distance of 100 gives
  // 149.3, 122.7, and 0 degrees lies straight below the board.
  return [round(BOARD.x - distance * Math.sin(angle)), round(BOARD.y + distance * Math.cos(angle))];
}

/** Along a circle round the board. */
function arc(from: number, to: number, radius: number): string {
  // Begins with a bare point, so the caller puts M or L before it. Growing angles run clockwise on
  // the screen, hence the sweep flag of 1. The large-arc flag stays 0, so an arc must span less
  // than 180 degrees.
  return `${spot(from, radius)}A${radius} ${radius} 0 0 ${to > from ? 1 : 0} ${spot(to, radius)}`;
}

/**
 * Turning the body by its own angle keeps the lens towards the board: at 0 the lens points up, at
 * 90 to the right.
 */
function Device({ angle, distance, look }: { angle: number; distance: number; look?: string }) {
  const [x, y] = spot(angle, distance);
  return (
    <g class={classes('pls-device', look)}>
      <path class="view" d={`M${x} ${y}L190 50H250Z`} />
      <path class="sight" d={`M${x} ${y}L${BOARD.x} ${BOARD.y}`} />
      <circle class="halo" cx={x} cy={y} r="27" />
      <g transform={`translate(${x} ${y}) rotate(${angle})`}>
        <rect x="-18" y="-8" width="36" height="16" rx="5" />
        <circle class="lens" cy="-3" r="3.2" />
      </g>
    </g>
  );
}

/**
 * Later shapes cover earlier ones, so the board comes last, over the device's view and line of
 * sight.
 */
function FromAbove({ kind, height, pose }: { kind: DiagramKind; height: number; pose: Drawn }) {
  const { line, reach } = roomOf(height);
  // The pose's distance is a factor of this one, and clamped to stay between 44 and reach when
  // drawn.
  const usual = 0.68 * reach;
  const { angle, distance, zone, ghost, ghostOpacity } = pose;
  // Out along the far arc and back along the near one. The second runs the other way, or the
  // outline would cross itself.
  const zonePath = `M${arc(ANGLE.from, ANGLE.to, reach)}L${arc(ANGLE.to, ANGLE.from, NEAREST)}Z`;
  // The number sits in the middle of the turn, at 74, clear of its arc at 50.
  const [halfX, halfY] = spot(angle / 2, 74);
  const [bestX, bestY] = spot(45, reach + 12);
  return (
    <>
      <path class="wall" d="M12 30H432V40H12Z" />
      <text class="small" x="14" y="22">
        WALL
      </text>
      <path class="line" d={`M40 ${line}H400`} />
      <path class="faint" d={`M${BOARD.x} ${BOARD.y}V${line}`} />
      <text class="small" x="404" y={line + 5}>
        PLIX
      </text>
      <path class="zone" d={zonePath} fill-opacity={zone} />
      <path class="best" d={`M${BOARD.x} ${BOARD.y}L${spot(45, reach)}`} />
      <text class="good" x={bestX} y={bestY + 6} text-anchor="end">
        45°
      </text>
      {kind === 'hint' ? (
        <>
          <path class="way" d={`M${arc(6, 39, usual)}`} marker-end="url(#pls-arrow)" />
          <Device angle={BEST_POSE.angle} distance={usual} look="good" />
          <g opacity={ghostOpacity}>
            <Device angle={ghost} distance={usual} look="ghost" />
          </g>
        </>
      ) : (
        <>
          {Math.abs(angle) >= 1.5 && (
            <>
              <path class="turn" d={`M${arc(0, angle, 50)}`} />
              <text x={halfX} y={halfY + 6} text-anchor="middle">
                {Math.abs(Math.round(angle))}°
              </text>
            </>
          )}
          <Device
            angle={angle}
            distance={clamp(usual * distance, 44, reach)}
            look={classes(inBestSpot(angle) && 'good')}
          />
        </>
      )}
      <path class="board" d="M190 38H250V50H190Z" />
      <path class="rim" d="M190 50H250" />
      <text class="good" x="180" y="60" text-anchor="end">
        11
      </text>
      <text class="small" x="260" y="60">
        6
      </text>
    </>
  );
}

function FromTheSide({ height, heightCm }: { height: number; heightCm: number }) {
  // The y of the bull's height on the wall, to which the device's height is relative.
  const level = Math.round(0.44 * height);
  const floor = height - 14;
  // 1.7 units to a centimetre, and up is a smaller y: at a height of 300, 16 cm too low gives 132
  // + 27.2 = 159.2. The clamp keeps the device below the heading and clear of its stand's feet, so
  // a large error is drawn smaller than it is.
  const y = clamp(level - 1.7 * heightCm, 30 + 46, floor - 44);
  const good = Math.abs(heightCm) <= LEVEL_CM;
  // 1 when the right level is further down, -1 when further up. The arrow thus stops 6 units short
  // of the line from either side.
  const towards = Math.sign(level - y);
  return (
    <g class={classes('pls-device', good && 'good')}>
      <text class="small" x="452" y="22">
        HEIGHT
      </text>
      <path class="wall" d={`M566 30H576V${floor}H566Z`} />
      <path class="line" d={`M450 ${floor}H576`} />
      <path class="board" d={`M556 ${level - 34}H566V${level + 34}H556Z`} />
      <path class="best" d={`M452 ${level}H556`} />
      <text class="good" x="548" y={level - 8} text-anchor="end">
        11
      </text>
      <path class="leg" d={`M484 ${y}V${floor - 26}M484 ${floor - 26}L470 ${floor}M484 ${floor - 26}L498 ${floor}`} />
      <rect x="478" y={y - 17} width="12" height="34" rx="4" />
      <circle class="lens" cx="488" cy={y} r="3" />
      {!good && <path class="back" d={`M510 ${y}V${level - towards * 6}`} marker-end="url(#pls-arrow-gold)" />}
    </g>
  );
}

/**
 * The picture in words, for screen readers. An angle of exactly 0 counts as the 11 side. The 30
 * and 60 are ANGLE's limits written out, so they have to change together.
 */
function describe({ angle, heightCm }: Drawn): string {
  const side = angle < 0 ? 'on the wrong side' : 'on the 11 side';
  const cm = Math.round(Math.abs(heightCm));
  const level =
    Math.abs(heightCm) <= LEVEL_CM ? 'level with the 11' : `${cm} centimetres too ${heightCm < 0 ? 'low' : 'high'}`;
  return `Camera at ${Math.abs(Math.round(angle))} degrees ${side}. Best is 30 to 60. Height ${level}.`;
}

/**
 * Replaces the description while no board is found, when there is no measured pose to tell of.
 */
const HINT = 'Best spot: left of the board on the 11 side, about 45 degrees round, level with the 11.';

/**
 * Paths refer to the arrow by url(#id), so an id has to change in both places.
 */
const Arrow = ({ id }: { id: string }) => (
  <marker id={id} viewBox="0 0 10 10" refX="6" refY="5" markerWidth="5" markerHeight="5" orient="auto-start-reverse">
    <path d="M0 0L10 5L0 10Z" />
  </marker>
);

/**
 * Reads the drawn signal, so a new pose draws it again; without one there is nothing to show. For
 * "hint" the side view takes the best height and not the measured one.
 */
export function Diagram({ kind }: { kind: DiagramKind }) {
  const pose = drawn.value;
  if (!pose) return null;
  const height = HEIGHT[kind];
  return (
    <svg
      class="pls-diagram"
      viewBox={`0 0 ${WIDTH} ${height}`}
      role="img"
      aria-label={kind === 'hint' ? HINT : describe(pose)}
    >
      <defs>
        <Arrow id="pls-arrow" />
        <Arrow id="pls-arrow-gold" />
      </defs>
      <FromAbove kind={kind} height={height} pose={pose} />
      <FromTheSide height={height} heightCm={kind === 'hint' ? BEST_POSE.heightCm : pose.heightCm} />
    </svg>
  );
}
