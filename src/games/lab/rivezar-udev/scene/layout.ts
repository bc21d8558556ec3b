import { Vector3 } from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { smoothStep } from '../../../scene/easing';
import { LabCommon } from '../../../show/common';

// A villager stands about 2.6 high. The beastie sits at the origin and looks at the camera, along +z.

/** Half the ring's width and depth. The board's top is at its back. */
const RING = { across: 7.6, deep: 5.6 };
/** The ring's numbers hang on a slope, so that none hides behind the beastie. */
const PLATES = { middleY: 4.3, slope: 3.6 };
const BANK = { from: -2.2, depth: 3.8, height: 4.2 };

export const SIGN = new Vector3(-11.6, 0, -1.2);
export const STALL = new Vector3(11.8, 0, -0.8);
/** Where hearts and lids fly to. */
export const ON_SIGN = new Vector3(-11.5, 4.6, -0.8);

export const angleOf = (position: number): number => position * BED_RADIANS;
export const groundAt = (z: number): number => BANK.height * smoothStep((BANK.from - z) / BANK.depth);

export function postAt(position: number): Vector3 {
  const angle = angleOf(position);
  const z = -RING.deep * Math.cos(angle);
  return new Vector3(RING.across * Math.sin(angle), groundAt(z), z);
}

export const plateY = (position: number): number => PLATES.middleY + PLATES.slope * Math.cos(angleOf(position));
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
  const gap = crew === 1 ? 0 : 1.45;
  return new Vector3(side * (5.55 + gap * column + 0.5 * row), 0, 7.1 + 1.5 * row - 0.35 * column);
}
