import { at } from '../../../common/lists';
import { seatUp } from './logic';
import type { Level, Quarter, QuizState, QuizTieBreak, QuizVisit } from './state';

export const SIDE_COLORS = ['#ffd23a', '#3fb6ff', '#ff6fae', '#4fe08a'];
export const GOLD = '#f2b13a';
export const GREEN = '#3ddc84';
export const RED = '#ff6a55';
export const GREY = '#cfc8ba';
export const WHITE = '#ffffff';
export const LEVEL_NAMES: Record<Level, string> = { easy: 'Easy', medium: 'Medium', hard: 'Hard' };

/** So that nobody needs to tell the colours apart. */
export const SIGNS = { right: '✔', reveal: '✔', wrong: '✖', knows: '★', locked: '', out: '' };
/** How an answer stands; one without a mark is still open. */
export type Mark = 'out' | 'knows' | 'locked' | 'right' | 'wrong' | 'reveal';
export type Marks = Partial<Record<Quarter, Mark>>;
/** Zavud at his podium. */
export const HOST_ACTS = ['quiz', 'ask', 'hold', 'ring', 'slump', 'dance'] as const;
export type HostAct = (typeof HOST_ACTS)[number];

/** What the screen shows of the quiz. It follows the events, so that a verdict waits for its drum roll. */
export interface QuizView {
  /** The question on show; none while the board is wiped. */
  q: QuizVisit | null;
  marks: Marks;
  scores: number[];
  /** What the question has brought so far. */
  pts: number;
  /** Where the tied sides have thrown. */
  picks: QuizTieBreak['picks'];
  won: boolean;
  host: { id: number; act: HostAct };
  /** Points that rise from an answer, or from a lifeline. */
  pop: { id: number; text: string; at: Quarter | null } | null;
}

export function marksOf({ tb, removed, knows, lock, right, revealed, correct }: QuizVisit): Marks {
  if (tb) return revealed ? { [correct]: 'reveal' } : {};
  const marks: Marks = Object.fromEntries(removed.map((answer) => [answer, 'out']));
  if (knows) marks[correct] = 'knows';
  if (revealed || right === false) marks[correct] = 'reveal';
  if (lock !== null) marks[lock] = right ? 'right' : 'wrong';
  return marks;
}

export const restingView = (state: QuizState): QuizView => ({
  q: state.q,
  marks: marksOf(state.q),
  scores: state.sides.map(({ score }) => score),
  pts: state.q.pts + state.q.bull,
  picks: state.tb?.picks ?? {},
  won: state.over,
  host: { id: 0, act: state.over ? 'dance' : state.q.right === false ? 'slump' : 'quiz' },
  pop: null,
});

export const colorOf = (side: number): string => at(SIDE_COLORS, side % SIDE_COLORS.length);
export const sideName = ({ sides }: QuizState, side: number): string => sides[side]?.name ?? '';
export const namesOf = (state: QuizState, sides: readonly number[]): string =>
  sides.map((side) => sideName(state, side)).join(' v ');

/** Whom the next question is for. */
export function nextSide(state: QuizState): number {
  const seat = seatUp(state);
  return state.sides.findIndex(({ members }) => members.includes(seat));
}
