import { range } from '../../../common/numbers';
import { counted } from '../../../common/wording';
import type { Delivered, Order, StallState } from './state';

export const PINK = '#ff8fc0';

/** What the 2D stall is doing. A new `id` plays it anew. */
export interface Bustle {
  id: number;
  kind: Delivered | 'clear';
  /** What the trays on their way say, by tray. */
  trays: readonly string[];
}

/** What the screen shows of the stall, which follows the events while the rules are already at the end of the step. */
export interface StallView {
  points: readonly number[];
  served: readonly number[];
  /** Buns in the box, and what stands on its trays, the lowest first. */
  box: number;
  trays: readonly string[];
  revealed: boolean;
  /** The order has been served, so its answer shows. */
  done: boolean;
  bustle: Bustle | null;
  won: readonly number[] | null;
}

/** The stall with its task. */
export type ShownStall = StallView & Pick<StallState, 'team' | 'order'>;

export const shownStall = ({ team, order }: StallState, view: StallView): ShownStall => ({
  ...view,
  team,
  order: view.won ? null : order,
});

export const EMPTY_BOX = { box: 0, trays: [], revealed: false, done: false, bustle: null };

export const labels = (num: number | string, mult: number): string[] => Array<string>(mult).fill(String(num));

const IN_A_ROW = 5;
/** On the baker's own trays, which say no number. */
const BAKERS_OWN = 4;

/** A tray's rows of buns, the front one first: as many as its label says, in fives, which children count at a glance. */
export function bunRows(label: string): number[] {
  const buns = Number(label) || BAKERS_OWN;
  return range(0, Math.ceil(buns / IN_A_ROW) - 1).map((row) => Math.min(IN_A_ROW, buns - IN_A_ROW * row));
}

export const restingView = (state: StallState): StallView => ({
  points: state.points,
  served: state.served,
  box: state.box,
  trays: state.trays.flatMap(([num, mult]) => labels(num, mult)),
  revealed: state.revealed,
  done: false,
  bustle: null,
  won: state.winners,
});

/** What the order asks for, or a question mark until somebody has thrown at it: the class works it out first. */
export const answerShown = ({ order, revealed, done }: ShownStall): string =>
  order && (revealed || done) ? String(order.a) : '?';

const PARTS = new Map([
  [2, ['half', 'halves']],
  [3, ['third', 'thirds']],
  [4, ['quarter', 'quarters']],
  [5, ['fifth', 'fifths']],
  [10, ['tenth', 'tenths']],
]);

/** "3 quarters of 20", "75 per cent of 20", "0.75 of 20". */
export function spoken({ k, d, n, as, text }: Order): string {
  if (as === 'percent') return text.replace('%', ' per cent');
  return as === 'decimal' ? text : `${k} ${PARTS.get(d)?.[Number(k > 1)]} of ${n}`;
}

const LOTS = ['single', 'double', 'treble'];
const COUNTS = ['one tray', 'two trays', 'three trays'];

/** "treble 5 = three trays of 5". */
export const traysPhrase = (num: number, mult: number): string =>
  `${LOTS[mult - 1]} ${num} = ${COUNTS[mult - 1]} of ${num}`;

export const traysIn = (count: number): string => `${counted(count, 'tray')} in`;
