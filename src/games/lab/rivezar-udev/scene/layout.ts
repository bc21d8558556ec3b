import { Vector3 } from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { smoothStep } from '../../../scene/easing';
import { LabCommon } from '../../../show/common';

// A villager stands about 2.6 high. The beastie sits at the origin and looks at the camera, along +z.

/** Half the ring's width and depth. The board's top is at its back. */
const RING = { across: 7.6, deep: 5.6 };
/** The ring's numbers hang on a slope in front of their posts, so that none hides behind the beastie. */
const PLATES = { middleY: 4.5, slope: 3.3, ahead: 0.4 };
const BANK = { from: -2.2, depth: 3.8, height: 4.2 };

export const SIGN = new Vector3(-10.3, 0, -1.6);
export const STALL = new Vector3(10.6, 0, -1);
/** Where hearts and lids fly to. */
export const ON_SIGN = new Vector3(-10.2, 4.6, -1);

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
  const rows = crew > 3 ? 2 : 1;
  const column = Math.floor(place / rows);
  const row = place % rows;
  return new Vector3(side * (4.9 + 1.75 * column + 0.6 * row), 0, 6.9 + 1.5 * row - 0.5 * column);
}

const FRONT_ROW = 4;

/** On an upright screen there is no room beside the beastie, and plenty before it. */
export function standBefore(seat: number, count: number): Vector3 {
  const row = Math.floor(seat / FRONT_ROW);
  const crew = Math.min(FRONT_ROW, count - row * FRONT_ROW);
  return new Vector3(1.65 * ((seat % FRONT_ROW) - (crew - 1) / 2), 0, 9.3 + 1.4 * row);
}
