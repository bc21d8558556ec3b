/*
 * Draws the fixed backdrop of the 2D screen, without props or state. One gear outline is computed
 * as the module loads, and the gears reuse it at their own place and size. Later shapes paint over
 * earlier ones: the floor comes after the pipes and covers their ends, which run to y 680 while it
 * begins at 640.
 */
import { range } from '../../../../common/numbers';

/**
 * A tooth takes four corners, so 12 teeth make an outline of 48 points.
 */
const TEETH = 12;
/** The outline of a toothed wheel about the origin. */
const GEAR = range(0, 4 * TEETH - 1)
  .map((corner) => {
    // A full turn is 48 corners, so one step is π / 24, or 7.5 degrees.
    const angle = (corner * Math.PI) / (2 * TEETH);
    // The first two corners of a tooth lie on the rim and the next two in the gap. Corner 2, at 15
    // degrees, becomes "77.3 20.7".
    const radius = corner % 4 < 2 ? 100 : 80;
    return `${(radius * Math.cos(angle)).toFixed(1)} ${(radius * Math.sin(angle)).toFixed(1)}`;
  })
  .join(' ');

/**
 * Placing and turning have a group each: a CSS transform on an element replaces its transform
 * attribute, so a gear turned on the outer group would lose its place.
 */
const Gear = ({ x, y, size, back }: { x: number; y: number; size: number; back?: boolean }) => (
  <g transform={`translate(${x} ${y}) scale(${size})`}>
    <g class={back ? 'turns back' : 'turns'}>
      <polygon points={GEAR} />
      <circle class="hole" r="54" />
      <path class="spoke" d="M0-60V60M-52-30L52 30M-52 30L52-30" />
      <circle r="18" />
    </g>
  </g>
);

/**
 * Lamps differ only in x. The cone of light ends at y 640, where the floor begins.
 */
const Lamp = ({ x }: { x: number }) => (
  <g transform={`translate(${x} 0)`}>
    <path class="light" d="M-34 118L-190 640H190L34 118z" />
    <path class="cord" d="M0-20V90" />
    <path class="hood" d="M-14 84h28l26 36h-80z" />
    <ellipse class="bulb" cy="121" rx="22" ry="8" />
  </g>
);

/** The workshop behind the robots. */
export const Scenery = () => (
  <svg class="rv-scenery" viewBox="0 0 1180 820" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
    <defs>
      <linearGradient id="rv-light" x2="0" y2="1">
        <stop stop-color="#ffb466" stop-opacity=".2" />
        <stop offset="1" stop-color="#ffb466" stop-opacity="0" />
      </linearGradient>
      <pattern id="rv-hazard" width="46" height="20" patternUnits="userSpaceOnUse" patternTransform="skewX(-38)">
        <path fill="#14161f" d="M0 0h46v20H0z" />
        <path fill="#ff8a1a" d="M0 0h23v20H0z" />
      </pattern>
    </defs>
    <g class="gears">
      <Gear x={505} y={330} size={0.85} />
      <Gear x={598} y={196} size={0.62} back />
      <Gear x={1120} y={420} size={1.1} back />
      <Gear x={-10} y={180} size={1.2} />
    </g>
    <path class="pipe" d="M-200 150H440q30 0 30 30V680M1400 96H940q-30 0-30 30V680" />
    <path class="bench" d="M-400 520H1600v14H-400z" />
    <Lamp x={560} />
    <Lamp x={1010} />
    <path class="floor" d="M-900 640H2100V1200H-900z" />
    <path fill="url(#rv-hazard)" d="M-900 640H2100v16H-900z" opacity=".8" />
  </svg>
);
