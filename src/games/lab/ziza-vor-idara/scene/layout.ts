import { Vector3 } from 'three';
import { LabCommon } from '../../../show/common';

// The pond's middle is the origin; angles run clockwise from the far side, as on a board.
export const BUSHES = { radius: 5.2, height: 1.55 };
export const PATH = 3.45;
export const POND = 2.2;
/** Where the gardener stands to pick. */
export const PICKING = 3.95;
export const HOME = Math.PI;
export const CRATE = { angle: Math.PI - 0.47, radius: 2.98 };
export const GOOSE_HEIGHT = 2.75;
/** Bigger than life beside its bushes, or nobody would see who picks. */
export const GARDENER_SIZE = 1.42;
export const SKY = '#bfe6f5';
export const SKY_PICTURE = 'backdrop.webp';
export const CAMERA = new Vector3(0, 9.6, 12.4);

export const polar = (angle: number, radius: number, y = 0, out = new Vector3()): Vector3 =>
  out.set(radius * Math.sin(angle), y, -radius * Math.cos(angle));

export const angleOf = (number: number): number => (LabCommon.idx(number) * Math.PI) / 10;
