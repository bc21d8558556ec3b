// The island is a dartboard of 9.65 units: the 20 lies furthest from us, and angles run clockwise.
import { Vector3 } from 'three';
import { angleOf } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { smoothStep, wrapAngle } from '../../../scene/easing';
import type { Stop } from '../state';

export const SEA_Y = -0.14;
export const HILL = { top: 2.3, foot: 4.1, height: 1.05 };
export const FIELDS = { inner: 4.22, middle: 4.94, outer: 5.6 };
export const ROAD = { inner: 5.7, middle: 6.1, outer: 6.5 };
export const VILLAGES = 8.05;
export const LAND = { edge: 9.65, shore: 10.55 };
export const PLATES = 10.3;
/** The bottom of the board, where the lane from the sorting office meets the road. */
export const LANE = Math.PI;
/** In front of the sorting office, where everybody can see the postie. */
export const PORCH = new Vector3(0, 1.05, 0.95);
/** Between two vans on the road, as an angle. */
export const VAN_GAP = 0.31;

export const polar = (angle: number, radius: number, y = 0, out = new Vector3()): Vector3 =>
  out.set(radius * Math.sin(angle), y, -radius * Math.cos(angle));

export const angleAt = ({ x, z }: Vector3): number => Math.atan2(x, -z);

export const stopAngle = (stop: Stop | null): number => (typeof stop === 'number' ? angleOf(stop) : LANE);

/** The height of the ground: a hill in the middle, flat land, and a beach that goes on below the sea. */
export function groundY(x: number, z: number): number {
  const distance = Math.hypot(x, z);
  if (distance < LAND.edge) return HILL.height * (1 - smoothStep((distance - HILL.top) / (HILL.foot - HILL.top)));
  const beach = (0.1 * (distance - LAND.edge)) / (LAND.shore - LAND.edge);
  return -Math.min(0.1, beach) - 0.62 * smoothStep((distance - LAND.shore) / 1.3);
}

export const grounded = (point: Vector3): Vector3 => point.setY(groundY(point.x, point.z));

/** Along the road from one angle to another, clockwise when `way` is 1. */
export function alongRoad(from: number, to: number, way: 1 | -1): Vector3[] {
  const sweep = ((((to - from) * way) % (2 * Math.PI)) + 2 * Math.PI) % (2 * Math.PI);
  const steps = Math.max(1, Math.ceil(sweep / 0.08));
  return range(1, steps).map((step) => polar(from + (way * sweep * step) / steps, ROAD.middle));
}

export const shorterWay = (from: number, to: number): 1 | -1 => (wrapAngle(to - from) < 0 ? -1 : 1);

const LANE_POINTS = range(0, 10).map((step) => new Vector3(0, 0, 2.5 + 0.33 * step));

export const laneOut = (): Vector3[] => LANE_POINTS;
export const laneIn = (): Vector3[] => [...LANE_POINTS].reverse();

/** Places in the yard, by the order of throwing. */
export function parkSlot(place: number, vans: number): Vector3 {
  const even = vans % 2 ? 0 : 0.5;
  const aside = ([0, -1, 1, -2][place] ?? 0) + even;
  return grounded(new Vector3(1.05 * aside, 0, Math.abs(aside) > 1.2 ? 1.5 : 1.78));
}

/** Where the next parcel lies, in rows of four across the village's front. */
export const doorstep = (village: number, parcel: number): Vector3 =>
  polar(stopAngle(village) + ((parcel % 4) - 1.5) * 0.062, 6.98 - 0.22 * (Math.floor(parcel / 4) % 2), 0.13);

export const flagFoot = (village: number, seat: number, players: number): Vector3 =>
  polar(stopAngle(village) + 0.055 * (seat - (players - 1) / 2), 8.85);
