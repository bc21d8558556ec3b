import { points, VISIT_DARTS } from '../../common/dart';
import { at } from '../../common/lists';
import { sum } from '../../common/numbers';
import { withPlaces } from '../../common/places';
import type { Hit } from '../../contract/dart';

export const ROUNDS = 20;
export const LUCKY_ROUND = 8;
/** The multipliers that make a Shanghai. */
const BEDS = [1, 2, 3];

export interface Player {
  name: string;
  score: number;
  darts: number;
  hits: number;
  /** The total of each visit thrown, which no halving changes. */
  rounds: readonly number[];
}

export interface ShanghaiState {
  players: readonly Player[];
  cur: number;
  /** Also the number to aim for. */
  round: number;
  visit: readonly { d: Hit; pts: number; hit: boolean }[];
  lastVisit: ShanghaiState['visit'];
  over: boolean;
  /** The seat that hit a Shanghai. */
  shanghai: number | null;
}

export interface Step {
  state: ShanghaiState;
  visitEnded: boolean;
  /** The thrower after this dart, and the visit's points so far. */
  player: Player;
  total: number;
  /** The score before a visit without a hit halved it. */
  halvedFrom: number | null;
}

export function newGame(names: readonly string[]): ShanghaiState {
  const players = names.map((name) => ({ name, score: 0, darts: 0, hits: 0, rounds: [] }));
  return { players, cur: 0, round: 1, visit: [], lastVisit: [], over: false, shanghai: null };
}

export const thrower = (state: ShanghaiState): Player => at(state.players, state.cur);
export const visitTotal = ({ visit }: ShanghaiState): number => sum(visit.map(({ pts }) => pts));

/** The beds of the round's number that this visit has not hit. */
export const bedsMissing = ({ visit }: ShanghaiState): number[] =>
  BEDS.filter((bed) => !visit.some(({ d, hit }) => hit && d.multiplier === bed));

/** The treble, unless one bed is all that a Shanghai lacks. */
export function aimOf(state: ShanghaiState): Hit {
  const [bed = 3, ...others] = bedsMissing(state);
  return { segment: state.round, multiplier: others.length ? 3 : bed };
}

function passTurn(state: ShanghaiState): ShanghaiState {
  const next = { ...state, visit: [], lastVisit: state.visit };
  if (state.cur + 1 < state.players.length) return { ...next, cur: state.cur + 1 };
  return state.round < ROUNDS ? { ...next, cur: 0, round: state.round + 1 } : { ...next, over: true };
}

export function throwDart(state: ShanghaiState, dart: Hit): Step {
  const before = thrower(state);
  const hit = dart.segment === state.round;
  const pts = hit ? points(dart) * (state.round === LUCKY_ROUND ? 2 : 1) : 0;
  const thrown = { ...state, visit: [...state.visit, { d: dart, pts, hit }] };
  const total = visitTotal(thrown);
  const lastDart = thrown.visit.length === VISIT_DARTS;
  const halved = lastDart && total === 0 && before.score > 0;
  const player = {
    name: before.name,
    score: halved ? Math.floor(before.score / 2) : before.score + pts,
    darts: before.darts + 1,
    hits: before.hits + Number(hit),
    rounds: lastDart ? [...before.rounds, total] : before.rounds,
  };
  const shanghai = bedsMissing(thrown).length === 0 ? state.cur : null;
  const next = { ...thrown, shanghai, players: state.players.map((other) => (other === before ? player : other)) };
  const visitEnded = lastDart && shanghai === null;
  return {
    state: visitEnded ? passTurn(next) : next,
    visitEnded,
    player,
    total,
    halvedFrom: halved ? before.score : null,
  };
}

/** By score, with whoever hit a Shanghai above everyone. */
export function standings(state: ShanghaiState): (Player & { seat: number; placed: number })[] {
  const seated = state.players.map((player, seat) => ({ ...player, seat }));
  const shanghaied = (seat: number) => Number(seat === state.shanghai);
  return withPlaces(seated, (a, b) => shanghaied(b.seat) - shanghaied(a.seat) || b.score - a.score).map(
    ({ item, placed }) => ({ ...item, placed }),
  );
}
