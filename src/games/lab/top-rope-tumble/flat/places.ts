// Where everybody stands in the 2D ring. Its picture is 640 × 440, the mat a trapezium seen from the front.
import { range } from '../../../../common/numbers';
import { lerp } from '../../../scene/easing';
import type { RingView } from '../view';

export const PICTURE = { width: 640, height: 440 };
export const MAT = { backY: 196, frontY: 312, backHalf: 190, frontHalf: 262 };
const FLOOR_Y = 424;
const RUNG_STEP = 17;
const EDGE = 58;
const NEAREST = 1.12;
/** The fewer they are, the larger. */
const grown = (players: number): number => (players > 8 ? 1.05 : players > 6 ? 1.25 : players > 4 ? 1.45 : 1.65);

export interface Spot {
  x: number;
  y: number;
  size: number;
}

/** Across the mat from -1 to 1, and from its back (0) to its front (1). */
export function onMat(across: number, near: number): Spot {
  const half = lerp(MAT.backHalf, MAT.frontHalf, near);
  const y = lerp(MAT.backY, MAT.frontY, near);
  return { x: PICTURE.width / 2 + across * half, y, size: lerp(0.82, NEAREST, near) };
}

function ringSpot(index: number, count: number): Spot {
  if (count === 1) return onMat(0, 0.6);
  const rows = count > 8 ? 3 : 2;
  const widest = count > 2 ? 0.78 : 0.45;
  const across = (index / (count - 1)) * 2 * widest - widest;
  return onMat(across, 0.22 + (0.66 * (index % rows)) / (rows - 1));
}

/** By seat. */
export function spots({ w, winner }: RingView): Spot[] {
  const seats = range(0, w.length - 1);
  const inside = seats.filter((seat) => w[seat]?.where === 'ring' && seat !== winner);
  const outside = seats.filter((seat) => w[seat]?.where !== 'ring');
  const places = seats.map((seat) => {
    if (seat === winner) return onMat(0, 0.75);
    if (w[seat]?.where === 'ring') return ringSpot(inside.indexOf(seat), inside.length);
    const place = outside.indexOf(seat);
    // From both ends inwards, so that the ring stays in view.
    const fromEnd = Math.floor(place / 2) * Math.min(130, 520 / outside.length);
    const x = place % 2 ? PICTURE.width - EDGE - fromEnd : EDGE + fromEnd;
    return { x, y: FLOOR_Y - RUNG_STEP * (w[seat]?.rungs ?? 0), size: 0.8 };
  });
  return places.map((spot) => ({ ...spot, size: spot.size * grown(w.length) }));
}
