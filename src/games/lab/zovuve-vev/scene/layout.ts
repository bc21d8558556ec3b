import { Vector3 } from 'three';
import type { Medal } from '../state';

export const HAZE = '#8a4f80';
export const GLOW = '#ffc860';
export const MEDAL_PAINT: Record<Medal, string> = { bronze: '#e08a44', silver: '#dfe8f4', gold: '#ffc02e' };

/** As tools/models/games/zovuve-vev/lighthouse.py builds it; heights are above its foot. */
export const TOWER = {
  at: new Vector3(-6.2, 0.5, -7.5),
  foot: 0.16,
  rings: { bronze: 2.7, silver: 4.3, gold: 6.1 } satisfies Record<Medal, number>,
  lamp: 7.9,
};

/** The wall's radius. */
export const wallAt = (y: number): number => 1.4 - (0.48 * y) / 7;

/** Where light goes: into the lamp. */
export const LAMP = TOWER.at.clone().setY(TOWER.at.y + TOWER.lamp);

/** How high the light stands in the tower: at a medal's ring exactly when its goal is reached, and never beyond gold. */
export function fillHeight(total: number, goals: Record<Medal, number>): number {
  const { foot, rings } = TOWER;
  const steps = [
    [0, foot],
    [goals.bronze, rings.bronze],
    [goals.silver, rings.silver],
    [goals.gold, rings.gold],
  ] as const;
  for (const [index, [goal, height]] of steps.entries()) {
    const [next, above] = steps[index + 1] ?? [];
    if (next === undefined || above === undefined) break;
    if (total < next) return height + ((above - height) * Math.max(0, total - goal)) / (next - goal);
  }
  return rings.gold;
}

export const QUAY_Y = 0.95;
/** The rule's board stands on the quay, and for a near view in the water. */
export const SIGN = { at: new Vector3(-0.75, 1.9, 7.2), yaw: 0, size: 1 };
export const SEA_SIGN = { at: new Vector3(-2.7, 1.12, -1.7), yaw: -0.5, size: 1.35 };
/** For a low room, whose bars cover the quay. */
export const LOW_SIGN = { at: new Vector3(-8, 1.12, -1.7), yaw: 0.45, size: 1.2 };
/** The keeper's places: on the quay, and on the lighthouse's rock, where she is seen from further away. */
export const SEAL = { at: new Vector3(-3.35, 1.1, 7), yaw: 0.35, size: 1.12 };
export const ROCK_SEAL = { at: new Vector3(-4.3, 0.35, -4.5), yaw: -0.33, size: 1.5 };
export const LOW_SEAL = { ...ROCK_SEAL, yaw: 0.2 };

const spots = (places: readonly (readonly [x: number, z: number])[]) => places.map(([x, z]) => new Vector3(x, 0, z));
/** By boat: out at sea, side by side in a class's view. */
export const OUT = spots([
  [3.7, -11.6],
  [7.3, -12.8],
  [9.2, -11.6],
  [11.8, -11],
  [16.9, -12.4],
]);
/** Home along the arm, and then before them, with their bows to the quay. The first lies furthest in: none sails past another. */
export const HOME = spots([
  [5.5, -2.8],
  [3.35, -2.7],
  [1.4, -2.5],
  [0.65, 1],
  [-1.2, 1],
]);
export const PIER_HEAD = new Vector3(0.9, 0, -4.6);
/** Round it. */
const WAY_IN = spots([
  [-1.9, -8.8],
  [-1.7, -4.2],
  [-0.2, -2.2],
]);
/** Between the rule's board and those who lie along the arm. */
const GAP = new Vector3(-0.3, 0, -0.9);

export function wayHome(boat: number): Vector3[] {
  const [from, berth] = [OUT[boat] as Vector3, HOME[boat] as Vector3];
  return [from, ...WAY_IN, berth.z > 0 ? GAP : berth.clone().add({ x: -1.3, y: 0, z: 0.7 }), berth];
}
export const AT_SEA_YAW = -1;
export const HOME_YAW = -0.28;
