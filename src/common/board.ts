import type { Dart, Hit } from '../contract/dart';
import { BULL } from './dart';

/** The numbers clockwise from the top. */
export const BOARD_ORDER: readonly number[] = [20, 1, 18, 4, 13, 6, 10, 15, 2, 17, 3, 19, 7, 16, 8, 11, 14, 9, 12, 5];
export const BED_RADIANS = Math.PI / 10;

/** The outer radius of each ring. */
export interface Radii {
  bull: number;
  outerBull: number;
  innerSingle: number;
  treble: number;
  outerSingle: number;
  double: number;
}

export const REGULATION_MM: Radii = {
  bull: 6.35,
  outerBull: 15.9,
  innerSingle: 99,
  treble: 107,
  outerSingle: 162,
  double: 170,
};

/** From the centre of the board: x right, y up, the 20 at the top. */
export interface Point {
  x: number;
  y: number;
}

/** Radians clockwise from straight up to the middle of a number's bed. */
export const angleOf = (segment: number): number => BOARD_ORDER.indexOf(segment) * BED_RADIANS;

export const pointAt = (radius: number, angle: number): Point => ({
  x: radius * Math.sin(angle),
  y: radius * Math.cos(angle),
});

export function segmentAt(angle: number): number {
  const index = Math.round(angle / BED_RADIANS) % 20;
  return BOARD_ORDER[(index + 20) % 20] ?? 20;
}

/** What a point scores. On a wire, the inner ring counts. */
export function hitAt({ x, y }: Point, radii: Radii = REGULATION_MM): Pick<Dart, 'segment' | 'multiplier' | 'ring'> {
  const distance = Math.hypot(x, y);
  if (distance <= radii.bull) return { segment: BULL, multiplier: 2 };
  if (distance <= radii.outerBull) return { segment: BULL, multiplier: 1 };
  const segment = segmentAt(Math.atan2(x, y));
  if (distance <= radii.innerSingle) return { segment, multiplier: 1, ring: 'inner' };
  if (distance <= radii.treble) return { segment, multiplier: 3 };
  if (distance <= radii.outerSingle) return { segment, multiplier: 1, ring: 'outer' };
  if (distance <= radii.double) return { segment, multiplier: 2 };
  return { segment: 0, multiplier: 0 };
}

/** One of the board's 82 scoring areas. */
export interface Bed extends Hit {
  ring?: 'inner' | 'outer';
  /** In a dark wedge, as the 20 is. */
  dark: boolean;
  /** SVG path data (also for `Path2D`), centred on the origin with y down. */
  path: string;
}

const onScreen = (radius: number, angle: number): string => {
  const { x, y } = pointAt(radius, angle);
  return `${x.toFixed(2)} ${(-y).toFixed(2)}`;
};

/** The part of a ring between two angles, as SVG path data. */
export function sectorPath(inner: number, outer: number, from: number, to: number): string {
  const large = to - from > Math.PI ? 1 : 0;
  return (
    `M${onScreen(outer, from)}A${outer} ${outer} 0 ${large} 1 ${onScreen(outer, to)}` +
    `L${onScreen(inner, to)}A${inner} ${inner} 0 ${large} 0 ${onScreen(inner, from)}Z`
  );
}

const discPath = (r: number): string => `M0 ${-r}A${r} ${r} 0 1 1 0 ${r}A${r} ${r} 0 1 1 0 ${-r}Z`;

/** Every bed in painting order: the wedges, then the outer bull, then the bullseye over it. */
export function bedsOf(radii: Radii = REGULATION_MM): Bed[] {
  const wedges = BOARD_ORDER.flatMap((segment, index): Bed[] => {
    const bed = (inner: number, outer: number) => ({
      segment,
      dark: index % 2 === 0,
      path: sectorPath(inner, outer, (index - 0.5) * BED_RADIANS, (index + 0.5) * BED_RADIANS),
    });
    return [
      { ...bed(radii.outerBull, radii.innerSingle), multiplier: 1, ring: 'inner' },
      { ...bed(radii.innerSingle, radii.treble), multiplier: 3 },
      { ...bed(radii.treble, radii.outerSingle), multiplier: 1, ring: 'outer' },
      { ...bed(radii.outerSingle, radii.double), multiplier: 2 },
    ];
  });
  return [
    ...wedges,
    { segment: BULL, multiplier: 1, dark: false, path: discPath(radii.outerBull) },
    { segment: BULL, multiplier: 2, dark: true, path: discPath(radii.bull) },
  ];
}
