import { Vector3 } from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { smoothStep } from '../../../scene/easing';
import { LabCommon } from '../../../show/common';

// A villager stands about 2.2 high. The beastie sits at the origin and looks at the camera, along +z.

/** Half the ring's width and depth. The board's top is at its back. */
const RING = { across: 7.6, deep: 5.6 };
/** The ring's numbers hang on a slope in front of their posts, so that none hides behind the beastie. */
const PLATES = { middleY: 4.5, slope: 3.3, ahead: 0.4 };
const BANK = { from: -2.2, depth: 3.8, height: 4.2 };

export const STALL = new Vector3(10.6, 0, -1);

export const angleOf = (position: number): number => position * BED_RADIANS;
export const groundAt = (z: number): number => BANK.height * smoothStep((BANK.from - z) / BANK.depth);

export function postAt(position: number): Vector3 {
  const angle = angleOf(position);
  const z = -RING.deep * Math.cos(angle);
  return new Vector3(RING.across * Math.sin(angle), groundAt(z), z);
}

export function plateAt(position: number): Vector3 {
  const post = postAt(position);
  post.z += PLATES.ahead;
  return post.setY(PLATES.middleY + PLATES.slope * Math.cos(angleOf(position)));
}

export const positionOf = (number: number): number => LabCommon.idx(number);

/** In two groups, so that the beastie's face and the low numbers stay in view. Outermost first on the left. */
export function standAt(seat: number, count: number): Vector3 {
  const left = Math.ceil(count / 2);
  const side = seat < left ? -1 : 1;
  const crew = side < 0 ? left : count - left;
  // From the middle outwards.
  const place = side < 0 ? left - 1 - seat : seat - left;
  if (crew > 3) return new Vector3(side * (4.5 + 0.95 * place), 0, 7.6 - 0.55 * place);
  return new Vector3(side * (crew > 2 ? 4.7 + 1.15 * place : 4.9 + 1.45 * place), 0, 7.4 - 0.5 * place);
}

const FRONT_ROW = 4;

/** A narrow picture has no room beside the beastie, and plenty before it. */
export function standBefore(seat: number, count: number): Vector3 {
  const row = Math.floor(seat / FRONT_ROW);
  const crew = Math.min(FRONT_ROW, count - row * FRONT_ROW);
  const shift = count > FRONT_ROW ? 0.42 * (row ? 1 : -1) : 0;
  return new Vector3(1.65 * ((seat % FRONT_ROW) - (crew - 1) / 2) + shift, 0, 9.8 + row);
}
