import { MEDALS } from './logic';
import type { Added, BeamEvent, BeamState, DartKind, Medal } from './state';

export const GOLD = '#ffc93c';
export const MOON = '#9fd8ff';

export const MEDAL_LOOK: Record<Medal, { title: string; word: string; color: string }> = {
  bronze: { title: 'BRONZE LIGHT!', word: 'Bronze', color: '#d98a4a' },
  silver: { title: 'SILVER LIGHT!', word: 'Silver', color: '#d9e2ec' },
  gold: { title: 'GOLD LIGHT!', word: 'Gold', color: GOLD },
};

/** What the 2D harbour is doing. A new `id` plays it anew. */
export interface Bustle {
  id: number;
  kind: DartKind | 'fullbeam' | 'medal';
  /** Lights on their way to the lamp, and their colour. */
  sparks: number;
  color: string;
}

/** What the screen shows of the harbour, which follows the events while the rules are already at the end of the step. */
export interface BeamView {
  total: number;
  boats: number;
  /** By team. */
  light: readonly number[];
  last: Added | null;
  /** The number that the last dart has hit. */
  flash: { n: number; fit: boolean } | null;
  bustle: Bustle | null;
  party: boolean;
}

export const restingView = (state: BeamState): BeamView => ({
  total: state.total,
  boats: state.boats,
  light: state.light,
  last: state.last,
  flash: null,
  bustle: null,
  party: state.over,
});

/** "15 + 3 = 18". */
export const sumOf = ({ from, add, total }: Added): string => `${from} + ${add} = ${total}`;

export const lightOf = ({ from, light, total, reason, kind }: Extract<BeamEvent, { t: 'dart' }>): Added => ({
  from,
  add: light,
  total,
  reason,
  kind,
});

/** "BRONZE 48", until the gold is lit too. */
export function nextGoal({ goals }: BeamState, total: number): string {
  const next = MEDALS.find((medal) => total < goals[medal]);
  return next ? `${MEDAL_LOOK[next].word.toUpperCase()} ${goals[next]}` : 'GOLD LIT';
}

export const medalTitle = (medal: Medal | null): string => (medal ? MEDAL_LOOK[medal].title : 'HARBOUR LIGHTS');
