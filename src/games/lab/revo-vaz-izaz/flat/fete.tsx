/*
 * Paints the still backdrop: clouds, a hill, tents and a line of flags, in that order, so later
 * shapes cover earlier ones. It takes no props and keeps no state, which lets its caller build it
 * once. The picture is 1600 by 900 and fills its space by cropping, so things near an edge may be
 * cut off.
 */
import { range } from '../../../../common/numbers';

/**
 * Taken in turn by flag number, so neighbours differ.
 */
const FLAGS = ['#ff4f8b', '#2f9dff', '#ffb000', '#2fbf63'];
/**
 * Each x is also the key, so no two may be equal. A tent's foot is its own zero line, so size
 * leaves it standing at 510.
 */
const TENTS = [
  { x: 1030, size: 0.8, color: '#2f7fd6' },
  { x: 1290, size: 1.15, color: '#dd3d45' },
  { x: 1500, size: 0.9, color: '#f2a818' },
  { x: 60, size: 1, color: '#dd3d45' },
];
const CLOUDS = [
  { x: 250, y: 170, size: 1 },
  { x: 900, y: 120, size: 0.8 },
  { x: 1420, y: 200, size: 1.2 },
];

/** From edge to edge, sagging in the middle. */
const Bunting = ({ top, sag }: { top: number; sag: number }) => (
  <g>
    <path fill="none" stroke="#fff6ea" stroke-width="4" d={`M0 ${top}Q800 ${top + 2 * sag} 1600 ${top}`} />
    {range(1, 31).map((flag) => {
      // Flags are 50 apart on a width of 1600, so this is also how far along the curve the flag
      // hangs.
      const share = flag / 32;
      // The same parabola as the line's curve, whose control point lies 2 * sag down. With top 70
      // and sag 60, flag 8 hangs at 115 and the middle one, 16, at 130.
      const y = top + 4 * sag * share * (1 - share);
      return <path key={flag} fill={FLAGS[flag % FLAGS.length]} d={`M${flag * 50 - 17} ${y}h34l-17 40z`} />;
    })}
  </g>
);

/** The fete around the stall. */
export const Fete = () => (
  <svg class="ll-fete" viewBox="0 0 1600 900" preserveAspectRatio="xMidYMid slice" aria-hidden="true">
    {CLOUDS.map(({ x, y, size }) => (
      <path
        key={x}
        fill="#fff"
        opacity=".75"
        transform={`translate(${x} ${y}) scale(${size})`}
        d="M-90 30a34 34 0 0 1 14-62 52 52 0 0 1 96-16 44 44 0 0 1 66 42 20 20 0 0 1 0 36z"
      />
    ))}
    <path fill="#8cc653" d="M0 440q200-70 420-20t460-20 420 10 300-10v120H0z" />
    {TENTS.map(({ x, size, color }) => (
      <g key={x} transform={`translate(${x} 510) scale(${size})`}>
        <path fill="#fdf1d8" d="M-90-70H90V0H-90z" />
        <path fill={color} d="M-90-70h36V0h-36zM-18-70h36V0h-36zM54-70h36V0H54z" />
        <path fill={color} d="M0-170L106-70h-212z" />
        <path fill="#fdf1d8" d="M0-170L64-70H24zM0-170L-64-70h40z" />
        <path fill={color} d="M-2-204h4v36h-4zM2-204l30 10-30 10z" />
      </g>
    ))}
    <Bunting top={70} sag={60} />
  </svg>
);
