// The dining room's measures. He faces +z, across the table, towards whoever feeds him.
import { Vector3 } from 'three';

export const MONSTER = new Vector3(0, 0, -1.15);
export const TABLE = { z: 1.35, y: 0.98, radius: 1.62 };
/** The thrower's place, where the crumbs pile up. */
export const NAPKIN = new Vector3(1.02, TABLE.y, TABLE.z + 0.72);
/** From the front right, low, as if from the thrower's hand. */
export const HAND = new Vector3(4.2, 0.3, 4.6);

const TO_FLOOR = 0.02;

/** What lies under a point: the table or the floor. */
export const groundAt = (x: number, z: number): number =>
  Math.hypot(x, z - TABLE.z) < TABLE.radius ? TABLE.y : TO_FLOOR;
