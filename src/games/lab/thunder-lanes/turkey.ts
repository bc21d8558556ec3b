// The neon turkey of three strikes in a row, in profile and facing right, on a square of 512.
import { range } from '../../../common/numbers';

interface NeonPart {
  d: string;
  color: string;
  /** Of the tube, in the drawing's units. */
  width: number;
  filled?: boolean;
}

const PINK = '#ff3fd0';
const ORANGE = '#ff8a1f';
const YELLOW = '#ffd23f';
const FEATHERS = [PINK, ORANGE, YELLOW, PINK, YELLOW, ORANGE, PINK];
const TAIL = { x: 206, y: 262, radius: 118 };
/** How each leg swings in the two strides, in radians from straight down. */
const STRIDES = [
  [-0.25, 0.5],
  [0.45, -0.25],
] as const;

const place = (...numbers: number[]): string => numbers.map((number) => number.toFixed(1)).join(' ');

/**
 * Two arcs, because an SVG arc whose ends coincide draws nothing. The path starts at one end of
 * the `rx` axis, crosses to the other and comes back. With (364, 130, 6, 6) it goes from 358 to
 * 370 and back, at height 130.
 */
function ellipse(x: number, y: number, rx: number, ry: number, radians = 0): string {
  const [dx, dy] = [rx * Math.cos(radians), rx * Math.sin(radians)];
  const half = (sign: number) => `a${place(rx, ry, (radians * 180) / Math.PI)} 1 0 ${place(sign * dx, sign * dy)}`;
  return `M${place(x - dx, y - dy)}${half(2)}${half(-2)}z`;
}

/**
 * The foot swings on a flattened circle, 60 across and 80 down, below the hip. For hip 222 and
 * -0.25 radians it lands at about (207.2, 461.5). Each toe starts again from the foot with its own
 * `M`.
 */
function leg(hip: number, radians: number): string {
  const x = hip + 60 * Math.sin(radians);
  const y = 384 + 80 * Math.cos(radians);
  const toe = (dx: number, dy: number) => `M${place(x, y)}l${place(dx, dy)}`;
  return `M${hip} 378L${place(x, y)}${toe(34, 8)}${toe(22, 20)}${toe(-16, 14)}`;
}

export const turkey = (stride: 0 | 1): NeonPart[] => [
  ...range(0, FEATHERS.length - 1).map((feather) => {
    // The angles go from 1.08π to 1.86π, which is the upper side since y grows downwards. Turning
    // each ellipse by the same angle points its long axis away from the tail's centre.
    const angle = Math.PI * (1.08 + 0.13 * feather);
    const x = TAIL.x + TAIL.radius * Math.cos(angle);
    const y = TAIL.y + TAIL.radius * Math.sin(angle);
    return { d: ellipse(x, y, 64, 24, angle), color: FEATHERS[feather] ?? PINK, width: 6, filled: true };
  }),
  ...[222, 272].map((hip, side) => ({ d: leg(hip, STRIDES[stride][side] ?? 0), color: YELLOW, width: 6 })),
  { d: ellipse(244, 300, 104, 84), color: PINK, width: 9, filled: true },
  { d: 'M176 286Q250 236 318 312Q232 356 176 286z', color: '#2fd8ff', width: 6 },
  { d: 'M318 252C350 232 318 196 352 160', color: PINK, width: 10 },
  { d: ellipse(358, 140, 34, 34), color: PINK, width: 8, filled: true },
  { d: 'M388 128L428 142L388 154z', color: YELLOW, width: 6 },
  { d: 'M386 158Q404 186 378 206Q366 184 386 158', color: '#ff3b5c', width: 5 },
  { d: ellipse(364, 130, 6, 6), color: '#fff', width: 4, filled: true },
];
