import { Vector3 } from 'three';
import { OFFER, WALL } from './layout';

/** A picture that holds so much of the world where it looks, whatever the shape of its room. */
export interface Shot {
  from: Vector3;
  look: Vector3;
  wide: number;
  high: number;
}

export const shot = (
  from: [number, number, number],
  look: [number, number, number],
  wide: number,
  high: number,
): Shot => ({
  from: new Vector3(...from),
  look: new Vector3(...look),
  wide,
  high,
});

export const SHOTS = {
  whole: shot([0, 4.4, 17], [0, 4, 0], 15.2, 8.5),
  wall: shot([0, 4.3, 15], [0, WALL.middleY + 0.05, 0], 9, 5.6),
  duel: shot([0, 3.3, 13], [0, 3, 4.6], 6.6, 3.4),
  phone: shot([1.4, 2.7, 11], [3.3, 1.85, 3], 4, 2.7),
  offer: shot([0, 3.1, 17], [0, 2.35, OFFER.z], 10.6, 4.9),
  offerAlone: shot([0, 3.1, 17], [0, 2.35, OFFER.z], 6.6, 4.5),
  lobby: shot([0, 4, 17], [0.4, 4, 0], 13, 8.4),
  /** The beaten banker in the dark studio, below the night's leaderboard. */
  end: shot([0.7, 3, 14], [0.7, 3.2, 2], 8.6, 6.2),
};

/** Without the money board, nearer. */
export const COMPACT_SHOTS = new Map([
  [SHOTS.whole, SHOTS.wall],
  [SHOTS.offer, SHOTS.offerAlone],
]);
