import { hashNoise } from '../../scene/easing';

export const VEHICLES = ['milkfloat', 'bus', 'tractor'] as const;
export type Vehicle = (typeof VEHICLES)[number];

/** A row has the same traffic on every device and every day. */
export const vehicleOf = (row: number): Vehicle => VEHICLES[Math.floor(3 * hashNoise(row, 11))] ?? 'bus';
