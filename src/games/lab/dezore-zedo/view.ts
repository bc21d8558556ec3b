import { nameOf, type Seated } from '../kit/players';
import type { KitContext } from '../kit/types';
import type { ShipScene } from './scene';
import type { ShipState, Tally } from './state';
import { finalReveal, type Reveal } from './views';

export const TEAL = '#2fd5c5';
export const GOLD = '#ffd84a';
export const RED = '#ff6a5a';
export const GREEN = '#7be08f';
export const GREY = '#9a958a';

/** What the 2D view acts out. A new `id` plays it anew. */
export interface Act {
  id: number;
  t: 'pump' | 'miss' | 'leak' | 'patch' | 'ballast' | 'launch' | 'fizzle';
  /** Puffs, with their sign. */
  puffs: number;
}

export type Told = Pick<Tally, 'round'> & Partial<Tally>;

/** What the screen shows. It follows the events; the rules are already at the end of the step. */
export interface ShipView {
  puffs: number;
  byPlayer: readonly number[];
  /** The last round's, while it is told. A figure comes as the balloon shows it. */
  tally: Told | null;
  /** The review board is up. */
  reviews: boolean;
  /** Whose turn at the secret screen has come, as `callOf` names it. */
  call: string | null;
  /** Somebody has had a look at a card. */
  seen: boolean;
  act: Act | null;
  /** The Fizzlers, once they have been found out. */
  unmasked: Reveal['fizzlers'];
}

export type Context = KitContext<ShipState, ShipScene, ShipView>;

/** One player's turn at the secret screen. */
export interface Call {
  kind: 'deal' | 'vote';
  seat: number;
  /** Names this turn among all of a game's. */
  key: string;
}

/** Who looks at a card or votes next. */
export function callOf({ phase, peeked, vote, round, players }: ShipState): Call | null {
  const seat =
    phase === 'deal'
      ? players.findIndex((_, one) => !peeked.includes(one))
      : (vote?.voters.find((voter) => !(voter in vote.cast)) ?? -1);
  return seat < 0 ? null : { kind: phase === 'deal' ? 'deal' : 'vote', seat, key: [round, phase, seat].join() };
}

export const restingView = (state: ShipState): ShipView => ({
  puffs: state.puffs,
  byPlayer: state.byPlayer,
  tally: null,
  reviews: !state.over && state.review !== null,
  call: callOf(state)?.key ?? null,
  seen: false,
  act: state.over ? { id: 0, t: state.winner === 'crew' ? 'launch' : 'fizzle', puffs: 0 } : null,
  unmasked: state.over ? finalReveal(state).fizzlers : [],
});

export const eitherOf = (state: Seated, seats: readonly number[]): string =>
  seats.map((seat) => nameOf(state, seat)).join(' or ');
