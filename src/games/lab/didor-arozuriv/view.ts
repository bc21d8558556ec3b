import { MAX_CHECKOUT } from '../../../common/checkout';
import { VISIT_DARTS } from '../../../common/dart';
import { NO_FIGURE, oneDecimal } from '../../../common/wording';
import { colorOf } from '../kit/players';
import { hint } from './checkouts';
import { splitVisit } from './darts';
import { avg, houseAvg } from './logic';
import type { ChampionState, Player } from './state';

export const HOUSE_COLOR = '#ffc45a';
export const BAD = '#ff8a7a';
export const GOLD = '#ffd97a';

/** What the screen shows of the scores. It follows the events; the rules are already at the end of the step. */
export interface ChampionView {
  /** By seat. */
  rem: readonly number[];
  last: readonly Player['last'][];
  legs: readonly number[];
  house: number;
  hlast: number | null;
  hlegs: number;
  onFinish: boolean;
  /** Whose row is lit. */
  active: number | 'house' | null;
  /** The darts of the house's visit that have landed, while they are in the board. */
  houseDarts: readonly string[];
  /** How the house player stands. */
  mood: 'wait' | 'throw' | 'glad' | 'slump';
}

/** A house that has won leaves its last darts in the board. */
function winningDarts({ events, winner }: ChampionState): string[] {
  const last = winner === 'house' && events.findLast((event) => event.t === 'house');
  return last ? splitVisit(last.total, last) : [];
}

export const restingView = (state: ChampionState): ChampionView => {
  const { players, house, phase, cur, winner } = state;
  return {
    rem: players.map(({ rem }) => rem),
    last: players.map(({ last }) => last),
    legs: players.map(({ legs }) => legs),
    house: house.rem,
    hlast: house.last,
    hlegs: house.legs,
    onFinish: house.onFinish,
    active: phase === 'over' ? null : cur,
    houseDarts: winningDarts(state),
    mood: phase !== 'over' ? 'wait' : winner === 'house' ? 'glad' : 'slump',
  };
};

/** A list with one entry changed. */
export const changed = <T>(list: readonly T[] = [], at: number, value: T): T[] =>
  list.map((entry, index) => (index === at ? value : entry));

export const remOf = ({ players, cur }: ChampionState): number => players[cur]?.rem ?? 0;
/** The way out, for players who want to be told. */
export const route = (state: ChampionState): readonly string[] | null =>
  state.hints ? hint(remOf(state), state.dartsLeft) : null;
/** What to throw at next. Without a way out in this visit it is the first dart of one in the next. */
export function nextShot({ players, cur, dartsLeft, phase }: ChampionState): string {
  const rem = players[cur]?.rem ?? 0;
  return phase === 'bull' ? 'BULL' : ((hint(rem, dartsLeft) ?? hint(rem, VISIT_DARTS))?.[0] ?? 'T20');
}
/** The bed that is lit: none for players who would rather find their own way out. */
export const target = (state: ChampionState): string | null =>
  state.over || (!state.hints && remOf(state) <= MAX_CHECKOUT && state.phase === 'play') ? null : nextShot(state);

export const legsLabel = ({ legsNeeded }: ChampionState): string =>
  legsNeeded === 1 ? '1 LEG' : `BEST OF ${2 * legsNeeded - 1}`;
export const wants = ({ house }: ChampionState, left = house.rem): string =>
  left ? `${house.short} wants ${left}` : `${house.short} takes it`;
/** At the foot of the slate. A house that has been beaten wants nothing more. */
export function slateNote(state: ChampionState, { house, active }: ChampionView): string {
  if (state.phase === 'bull') return 'Sudden death at the bull';
  return house && active === null ? '' : wants(state, house);
}

export const averageText = ({ pts, darts }: Pick<Player, 'pts' | 'darts'>): string =>
  darts ? oneDecimal(avg(pts, darts)) : NO_FIGURE;
export const houseAverageText = (state: ChampionState): string =>
  state.house.visits ? oneDecimal(houseAvg(state)) : NO_FIGURE;

export interface SlateRow {
  name: string;
  score: number;
  last: string;
  legs: number;
  color?: string;
}

/** What is chalked on the board in the pub. */
export interface SlateModel {
  title: string;
  rows: SlateRow[];
  house: SlateRow;
  active: number | 'house' | null;
  note: string;
}

export function slateOf(state: ChampionState, view: ChampionView): SlateModel {
  const { start, players, house } = state;
  return {
    title: `${start} · ${legsLabel(state)}`,
    rows: players.map(({ name }, seat) => ({
      name,
      score: view.rem[seat] ?? start,
      last: String(view.last[seat] ?? ''),
      legs: view.legs[seat] ?? 0,
      color: colorOf(state, seat),
    })),
    house: { name: house.short, score: view.house, last: String(view.hlast ?? ''), legs: view.hlegs },
    active: view.active,
    note: slateNote(state, view).toUpperCase(),
  };
}
