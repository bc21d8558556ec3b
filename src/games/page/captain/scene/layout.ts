import { Vector3 } from 'three';
import type { Point } from '../../../../common/board';
import type { Seat } from '../state';

/** The board's 170 mm in the scene's units. */
export const SEA_RADIUS = 5;
const PER_MM = SEA_RADIUS / 170;
export const RIM = { inner: 5.04, outer: 6.02, top: 0.1 };

export const inWorld = ({ x, y }: Point, height = 0): Vector3 => new Vector3(x * PER_MM, height, y * PER_MM);

/** 7.5 from the centre, in front of the board, where no number is. */
export const GALLEONS: readonly [Vector3, Vector3] = [new Vector3(-5.4, 0, 5.2), new Vector3(5.4, 0, 5.2)];

/** Where a picture about as high as wide has room for them: along the rim. */
export const ALONGSIDE = { x: 5, z: 5.5, aside: 0.8 };

/** Red sails to the right and blue to the left, both a little towards whoever looks. */
export const yawOf = (seat: Seat, aside = 0.3): number => (seat ? Math.PI + aside : -aside);
