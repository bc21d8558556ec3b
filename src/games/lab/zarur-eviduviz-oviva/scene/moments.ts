import type { KitScene } from '../../../show/types';

/** How a goat climbs: one great leap, or a hop for each ledge. */
export type Gait = 'got' | 'close' | 'side' | 'rope';

/** The mountain's moments. Each answers how long it takes, in milliseconds. */
export interface MountainMoments extends KitScene {
  lobby(): number;
  /** Every goat at the foot. */
  play(mountain: { colors: readonly string[]; height: number }): number;
  /** The team's goat steps forward, and the question goes up on the sign. */
  setTask(team: number, question: string): void;
  /** The sign turns to the fact, its answer in a box. */
  reveal(question: string, fact: string): number;
  climb(team: number, ledge: number, gait: Gait): number;
  noClimb(team: number): number;
  /** The first team there plants its flag. */
  summit(team: number): number;
  celebrate(winners: readonly number[], text: string): number;
  /** At once, after an undo. */
  setState(now: {
    ledges: readonly number[];
    /** Whose flag stands on the summit. */
    flag: number | null;
  }): number;
}
