import { Vector3 } from 'three';

/** The crew's own colours, until there are players. */
export const COLOURS = ['#ff4d4d', '#ffb400', '#19b8a8', '#4a8dff', '#b06bff', '#ff7ac2', '#7bd23c', '#ff8a2a'];
/** The yaw of whoever looks at the players. */
export const TO_PLAYERS = -Math.PI / 2;

export const SHIP_Z = -2;
/** The gondola's height over the ground, empty and full. */
export const ALTITUDE = { low: 0.25, high: 1.9 };
export const PUMP = new Vector3(-0.95, 0, 5.3);
export const CHAIR = { at: new Vector3(-6.3, 0, 2.2), yaw: 0.6 };
export const DIAL = { at: new Vector3(7, 0, -0.4), yaw: -0.32 };

interface Line {
  /** A kid's, and what each of them holds up grows with it. */
  size: number;
  homes: Vector3[];
}

/** In two groups with the ship between them, the first seat on the far left. */
export function crewLine(count: number): Line {
  const small = count > 6;
  const [size, inner, reach, z] = small
    ? [1, 1.75, 3.3, 3.5]
    : count > 4
      ? [1.25, 2.1, 2.6, 3.6]
      : [1.4, 2.4, 3.2, 3.8];
  const half = Math.ceil(count / 2);
  const homes = Array.from({ length: count }, (_, seat) => {
    const left = seat < half;
    const place = left ? half - 1 - seat : seat - half;
    const group = left ? half : count - half;
    const x = inner + place * Math.min(2.2, reach / Math.max(1, group - 1));
    return new Vector3(left ? -x : x, 0, z + 0.08 * place);
  });
  return { size, homes };
}
