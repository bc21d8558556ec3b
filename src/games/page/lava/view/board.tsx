/*
 * Draws the dartboard with its burning numbers, and supplies the fills that mark those numbers on
 * other boards. Each entry in the lava map becomes a wedge with glowing cracks and a badge that
 * holds its remaining count. The wedges take their fill from gradients defined once per owner,
 * matched by id. The two fill functions work from the same map, so a number gets its owner's
 * colours wherever they are used.
 */
import { angleOf, BED_RADIANS, type Bed, pointAt, REGULATION_MM, sectorPath } from '../../../../common/board';
import { BULL } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { mulberry32 } from '../../../../common/random';
import { classes } from '../../../../ui/classes';
import { bedColour, Dartboard } from '../../../../ui/dartboard';
import { useTrailing } from '../../../../ui/trailing';
import { countText } from '../logic';
import { SIDES } from '../look';
import { type LavaMap, PERMANENT, type State } from '../state';

const { outerBull, innerSingle, treble, outerSingle, double } = REGULATION_MM;
const BADGE_MM = 221;
const CRACK_STEPS = 9;

/** Veins through a number's wedge: one along it, with branches to its sides. */
function cracks(number: number): string {
  // Seeding with the number gives it the same cracks on every render; an unseeded source would
  // make them jump.
  const random = mulberry32(number);
  const middle = angleOf(number);
  // Share runs from 0 at the outer bull to 1 at the double radius. Side is in bed widths from the
  // wedge's middle, so its edges are at -0.5 and 0.5. The y is negated because SVG counts
  // downwards.
  const point = (share: number, side: number) => {
    const { x, y } = pointAt(outerBull + share * (double - outerBull), middle + side * BED_RADIANS);
    return `${x.toFixed(1)} ${(-y).toFixed(1)}`;
  };
  // The vein strays at most 0.17 of a bed to either side of the middle.
  const vein = range(0, CRACK_STEPS).map((step) => [step / CRACK_STEPS, 0.34 * (random() - 0.5)] as const);
  // Branches leave alternately to each side and stop at 0.47, short of the edge. One from step 8
  // ends at 8/9 + 0.11 = 0.999 of the way out; from the rim itself it would run past the double.
  const branches = vein.slice(2, -1).map(([share, side], index) => {
    const out = index % 2 ? 1 : -1;
    return `M${point(share, side)}L${point(share + 0.06 * random(), 0.2 * out)}L${point(share + 0.11, 0.47 * out)}`;
  });
  return `M${vein.map(([share, side]) => point(share, side)).join('L')}${branches.join('')}`;
}

const wedge = (number: number): string =>
  sectorPath(outerBull, double, angleOf(number) - BED_RADIANS / 2, angleOf(number) + BED_RADIANS / 2);

/**
 * Drawn after the wedges, which would otherwise cover the ring lines.
 */
const RINGS = [innerSingle, treble, outerSingle].map((mm) => <circle key={mm} r={mm} />);

/**
 * Its key joins number and owner, so a number that changes hands gets a fresh element, while a
 * falling count updates the one in place.
 */
function Molten({ number, owner, left }: { number: number; owner: 0 | 1; left: number }) {
  const { x, y } = pointAt(BADGE_MM, angleOf(number));
  // The same path is stroked twice, wide and half clear in the owner's colour, then thin and pale
  // on top, which gives the crack its glow.
  const path = cracks(number);
  return (
    <g class={classes('lv-molten', left >= PERMANENT && 'forever')}>
      <path d={wedge(number)} fill={`url(#lv-heat${owner})`} stroke={SIDES[owner].light} stroke-width={1.6} />
      <g class="lv-veins" style={{ animationDelay: `${-0.37 * number}s` }} fill="none" stroke-linejoin="round">
        <path d={path} stroke={SIDES[owner].colour} stroke-width={7} opacity={0.55} />
        <path d={path} stroke={owner ? '#e2fbff' : '#fff0b0'} stroke-width={2.2} />
      </g>
      <g transform={`translate(${x} ${-y})`}>
        <circle r={13} fill="#14060a" stroke={SIDES[owner].colour} stroke-width={3} />
        <text dy="0.36em" fill={SIDES[owner].light}>
          {countText(left)}
        </text>
      </g>
    </g>
  );
}

/**
 * Indexed by owner, from the centre outwards: the stops fall at 0.1, 0.55 and 1 of the double
 * radius. The gradient is centred on the board, not on each wedge.
 */
const HEAT = [
  ['#4a0a02', '#d83a04', '#ff9a1c'],
  ['#021a55', '#0b62c8', '#3fc4ff'],
] as const;

/** The board over the crater, with every number that burns. */
export function LavaBoard({ state }: { state: State }) {
  const { lava, suddenDeath } = useTrailing(state);
  return (
    <div class={classes('lv-board', suddenDeath && 'sudden')}>
      <Dartboard wire="#00000080" numberFill={(number) => numberFill(lava, number, '#f5f2e9')}>
        <defs>
          {HEAT.map((stops, owner) => (
            <radialGradient
              key={stops[0]}
              id={`lv-heat${owner}`}
              gradientUnits="userSpaceOnUse"
              cx={0}
              cy={0}
              r={double}
            >
              {stops.map((colour, index) => (
                <stop key={colour} offset={0.1 + 0.45 * index} stop-color={colour} />
              ))}
            </radialGradient>
          ))}
        </defs>
        <g pointer-events="none">
          {Object.entries(lava).map(([number, one]) => (
            <Molten key={`${number} ${one.owner}`} number={Number(number)} {...one} />
          ))}
          <g fill="none" stroke="#00000070" stroke-width={1.4}>
            {RINGS}
          </g>
        </g>
      </Dartboard>
    </div>
  );
}

/** The test board's colours: plain, with the burning numbers standing out. */
export function testBedFill(lava: LavaMap, bed: Bed): string {
  // The bull is ruled out before the lookup, since the map is keyed by board number. Owner 0 is a
  // real seat, so the test must be for undefined and not for a falsy value.
  const owner = bed.segment === BULL ? undefined : lava[bed.segment]?.owner;
  if (owner === undefined) return bedColour(bed);
  return bed.multiplier > 1 ? SIDES[owner].colour : SIDES[owner].dark;
}

/**
 * The caller passes the plain colour because the boards that use this have different ones.
 */
export function numberFill(lava: LavaMap, number: number, plain: string): string {
  const owner = lava[number]?.owner;
  return owner === undefined ? plain : SIDES[owner].colour;
}
