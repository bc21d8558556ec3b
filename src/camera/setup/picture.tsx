// A board on a pub wall, in the place of the camera's live view.
import { range } from '../../common/numbers';
import { classes } from '../../ui/classes';
import { Dartboard } from '../../ui/dartboard';
import type { Picture } from './demo';
import { LIP, modeOf } from './overlay';
import { isBlocked } from './place';
import { area, lock, picture, state, still, upright } from './shown';

/**
 * Picture.bs measures to this wire, but the drawn board reaches to the rim, so Wall enlarges it by
 * 222 / 170: a radius of 100 gives a board about 261 across.
 */
const OUTER_WIRE_MM = 170;
const RIM_MM = 222;

interface Size {
  width: number;
  height: number;
}

/**
 * The width limits the board in narrow pictures: at 400 by 800 the base is 460, not 800, and a bs
 * of 0.36 gives 165.6. Wall and Outline both use this, which keeps the outline on the wire.
 */
const radiusOf = ({ bs }: Picture, { width, height }: Size): number => bs * Math.min(height, 1.15 * width);

/**
 * When blocked, the wall and its light stay and only the board is left out.
 */
function Wall({ of, size, blocked }: { of: Picture; size: Size; blocked: boolean }) {
  const radius = radiusOf(of, size);
  const across = (2 * radius * RIM_MM) / OUTER_WIRE_MM;
  const [x, y] = [of.bx * size.width, of.by * size.height];
  const spot = `radial-gradient(circle ${2.6 * radius}px at ${x}px ${y}px, rgb(255 214 150 / 0.42), transparent)`;
  return (
    <div class="pls-wall" style={{ '--spot': spot }}>
      {!blocked && (
        <div
          class="pls-board"
          style={{
            left: `${x}px`,
            top: `${y}px`,
            width: `${across}px`,
            height: `${across}px`,
            transform: `translate(-50%, -50%) rotate(${of.rot}deg) scaleX(${of.sq})`,
          }}
        >
          <Dartboard rim={RIM_MM} />
        </div>
      )}
    </div>
  );
}

/**
 * Drawn round 0, 0 and then moved and turned as a group, with the same shares and rotation as the
 * board in Wall. The lock's path is two half arcs from the top, since a single arc can't end where
 * it began; pathLength 100 lets the lock serve as the dash's length.
 */
function Outline({ of, size }: { of: Picture; size: Size }) {
  const radius = radiusOf(of, size);
  const mode = modeOf(state.value);
  // Only the width is squashed, as scaleX does to the board.
  const rx = radius * of.sq;
  const turned = `translate(${of.bx * size.width} ${of.by * size.height}) rotate(${of.rot})`;
  return (
    <g class={classes('pls-outline', mode, still.value && 'still')} transform={turned}>
      <ellipse class="glow" rx={rx} ry={radius} />
      <ellipse class="wire" rx={rx} ry={radius} />
      {mode === 'locking' && (
        <path
          class="done"
          d={`M0 ${-radius}A${rx} ${radius} 0 1 1 0 ${radius}A${rx} ${radius} 0 1 1 0 ${-radius}`}
          pathLength="100"
          stroke-dasharray={`${lock.value} 100`}
        />
      )}
      {range(0, 5).map((marker) => {
        // Markers sit 60 degrees apart, before the squash, with marker 0 at the upper right and
        // marker 1 at the far right.
        const angle = ((marker - 1) * Math.PI) / 3;
        const at = { cx: rx * Math.cos(angle), cy: radius * Math.sin(angle) };
        return <circle key={marker} class={classes('marker', marker < of.points && 'found')} {...at} r="7" />;
      })}
      <path class="bull" d="M-16 0H-6M6 0H16M0 -16V-6M0 6V16" />
      <circle class="bull dot" r="2.5" />
    </g>
  );
}

/**
 * Takes the size without the part under the panel, so that the target is centred on what can be
 * seen.
 */
function FitHere({ width, height }: Size) {
  const ry = 0.34 * Math.min(height, 1.15 * width);
  const y = 0.47 * height;
  // Upright, the text stands inside the ellipse. Otherwise it goes 40 below it, but no nearer than
  // 60 to the foot: at 1600 by 900 that is 769.
  const textY = upright.value ? y + 6 : Math.min(y + ry + 40, height - 60);
  return (
    <g class="pls-fit">
      <ellipse cx={width / 2} cy={y} rx={0.74 * ry} ry={ry} />
      <text x={width / 2} y={textY} font-size={width < 500 ? 15 : 18} text-anchor="middle">
        Fit the board in here
      </text>
    </g>
  );
}

const INSET = 22;

/**
 * Four separate strokes in one path. The arms are 7% of the width up to 40: 28 at a width of 400,
 * and 40 from about 571 on.
 */
function corners({ width, height }: Size): string {
  const arm = Math.min(40, 0.07 * width);
  const [right, bottom] = [width - INSET, height - INSET];
  return [
    `M${INSET} ${INSET + arm}V${INSET}H${INSET + arm}`,
    `M${right - arm} ${INSET}H${right}V${INSET + arm}`,
    `M${right} ${bottom - arm}V${bottom}H${right - arm}`,
    `M${INSET + arm} ${bottom}H${INSET}V${bottom - arm}`,
  ].join('');
}

/**
 * Draws nothing while there is no picture. States without a mode, such as "denied", get the wall
 * and veil but no overlay.
 */
export function DrawnPicture() {
  const of = picture.value;
  if (!of) return null;
  const { width, height } = area.value;
  const blocked = isBlocked(state.value);
  const mode = modeOf(state.value);
  // Guides for the player keep clear of the panel's lip. The board and its outline take the full
  // size instead, because their shares are of the whole picture and would drift apart otherwise.
  const usable = { width, height: height - (upright.value ? LIP : 0) };
  return (
    <>
      <Wall of={of} size={{ width, height }} blocked={blocked} />
      <div class={classes('pls-veil', mode === 'dark' && 'dark')} />
      {mode && (
        <svg class="pls-overlay" viewBox={`0 0 ${width} ${height}`} aria-hidden="true">
          <path class="corners" d={corners(usable)} />
          {mode === 'search' && <FitHere {...usable} />}
          {mode === 'adjust' && (
            <path
              class="cross"
              d={`M${width / 2 - 14} ${usable.height / 2}h28M${width / 2} ${usable.height / 2 - 14}v28`}
            />
          )}
          {mode !== 'search' && mode !== 'dark' && <Outline of={of} size={{ width, height }} />}
        </svg>
      )}
    </>
  );
}
