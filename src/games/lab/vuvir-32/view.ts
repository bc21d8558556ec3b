import type { Berth, Favourite, HarbourState, Mooring } from './state';

/** By seat: the boats, names and results. */
export const COLORS = ['#ffc83a', '#3cb6ff', '#ff5f86', '#47db8b'] as const;
export const RESULT_COLOR: Record<Berth, string> = {
  gold: '#f4b942',
  silver: '#dfe8f2',
  bronze: '#d08a4e',
  open: '#7fb6c4',
  aground: '#ff7a6a',
};

interface Tally {
  pts: number;
  sailed: number;
  gold: number;
}

/** What the screen shows of the harbour. It follows the events; the rules are already at the end of the step. */
export interface HarbourView {
  /** The boat under way, with what is left of the Tide; null while the sum is hidden. */
  sails: { seat: number; rem: number | null } | null;
  /** Where the other boats of the round lie, by seat. */
  moored: Readonly<Record<number, Mooring>>;
  tallies: readonly Tally[];
  winner: number | null;
  /** The boat that has just come to rest. A new `id` plays it anew. */
  arrival: { id: number; seat: number; result: Berth } | null;
}

export const sumHidden = ({ sum, visit }: HarbourState): boolean => !sum && visit.length > 0;

export const restingView = (state: HarbourState): HarbourView => ({
  sails: state.over ? null : { seat: state.cur, rem: sumHidden(state) ? null : state.rem },
  moored: state.moored,
  tallies: state.players.map(({ pts, log, gold }) => ({ pts, sailed: log.length, gold })),
  winner: state.winner,
  arrival: null,
});

/** What the seat on call has left, which may not have sailed yet. */
export const leftText = ({ cur, tide }: HarbourState, { sails }: HarbourView): string =>
  String((sails?.seat === cur ? sails.rem : tide) ?? '??');

export const goldText = (fav: Favourite): string => (fav === 'both' ? '32 or 40' : fav);
export const colorOf = (seat: number): string => COLORS[seat % COLORS.length] ?? COLORS[0];
