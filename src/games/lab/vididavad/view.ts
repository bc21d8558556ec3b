import type { KitContext } from '../kit/types';
import { ADMIRAL } from './logic';
import type { SeaScene } from './scene';
import type { BySide, Landing, Sea, SeaState, ShipType, Shot, ShotKind, Side } from './state';

export const NAME: BySide<string> = { red: 'RED', blue: 'BLUE' };
export const COLOR: BySide<string> = { red: '#ff4b3e', blue: '#3d7cff' };
export const SHIP_COLOR: Record<ShipType, string> = {
  flagship: '#ffcf3a',
  battleship: '#ff7a1a',
  destroyer: '#33d6c9',
  submarine: '#c77dff',
};
export const HIT = '#ff7a5c';
export const WATER = '#9fd3f5';

/** A shot on its way, or just landed, in the 2D view. A new `id` plays it anew. */
export interface Volley {
  id: number;
  by: Side;
  kind: ShotKind;
  cells: Landing[];
  n: number | undefined;
  landed: boolean;
}

/** What the screen shows, which follows the events while the rules are already at the end of the step. */
export interface SeaView {
  seas: BySide<Sea>;
  last: Shot | null;
  /** How the mood goes: by day, at the last stand or in Sudden Death. */
  light: 'day' | 'dusk' | 'duel';
  volley: Volley | null;
  /** What each side has thrown in the duel on show. */
  duel: Partial<BySide<number>>;
  won: Side | null;
  /** The Admiral answers within the player's own step. While he does, this is his phase. */
  answering: 'play' | 'laststand' | 'sudden' | null;
  /** The side whose player has said that nobody else is looking. */
  placer: Side | null;
  /** Why the rules have refused its fleet. */
  why: string;
}

export type Context = KitContext<SeaState, SeaScene, SeaView>;

const lightOf = ({ phase, how }: SeaState): SeaView['light'] => {
  if (phase === 'sudden' || how === 'sudden') return 'duel';
  return phase === 'laststand' ? 'dusk' : 'day';
};

export function restingView(state: SeaState): SeaView {
  const refused = state.events.find((event) => event.t === 'invalid');
  return {
    seas: state.seas,
    last: state.last,
    light: lightOf(state),
    volley: null,
    duel: state.sd?.vals ?? {},
    won: state.winner,
    answering: null,
    placer: refused?.side ?? null,
    why: refused?.why ?? '',
  };
}

/** The state whose side is on show: the Admiral's, as long as he answers. */
export const onShow = (state: SeaState, { answering }: SeaView): SeaState =>
  answering ? { ...state, side: 'blue', cur: ADMIRAL, phase: answering } : state;

/** The sea with these shells landed. */
export function withLandings(sea: Sea, landings: readonly Landing[]): Sea {
  const fresh = landings.filter(({ cell, result }) => result !== 'already' && !sea.fired[cell]);
  return { ...sea, fired: { ...sea.fired, ...Object.fromEntries(fresh.map(({ cell, result }) => [cell, result])) } };
}

export const playerName = ({ players }: SeaState, seat: number): string =>
  seat === ADMIRAL ? 'The Admiral' : (players[seat]?.name ?? '');

export function sideName(state: SeaState, side: Side): string {
  const [only = ADMIRAL] = state.teams[side];
  return state.mode === 'teams' ? `${NAME[side]} team` : playerName(state, only);
}

/** Only against the Admiral may the player see ships that are still afloat: nobody else is looking. */
export const showsOwnShips = ({ mode, side }: SeaState): boolean => mode === 'solo' && side === 'red';
