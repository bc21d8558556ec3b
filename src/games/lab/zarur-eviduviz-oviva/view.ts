import { drawn } from './logic';
import type { Gait } from './scene/moments';
import type { GoatsState, Question } from './state';

export const SKY = '#5bc8f5';
export const GOLD = '#ffe27a';

/** A goat on the move in the 2D view. */
export interface Stir {
  id: number;
  team: number;
  how: Gait | 'joy' | 'shake';
}

/** What the screen shows of the mountain, which follows the events while the rules are already at the end of the step. */
export interface MountainView {
  /** Ledges climbed, by team, and where the goats stand. */
  totals: readonly number[];
  stand: readonly number[];
  stir: Stir | null;
  /** The question whose answer is out. */
  solved: Question | null;
  /** Whose flag stands on the summit. */
  flag: number | null;
  won: readonly number[] | null;
}

export const restingView = (state: GoatsState): MountainView => ({
  totals: state.ledges,
  stand: state.players.map((_, team) => drawn(state, team)),
  flag: state.summitOrder[0] ?? null,
  won: state.winners,
  stir: null,
  solved: null,
});

/** The place of the missing number among a question's words, which is also the answer's in its fact. */
export const missingAt = (text: string): number => text.split(' ').indexOf('?');
