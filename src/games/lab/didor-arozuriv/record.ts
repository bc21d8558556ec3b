// What the pub remembers of everybody: wins and losses against each house player, the honours board, the last matches.
import { listOf, recordOf, textOf } from '../../../common/fields';
import { isFiniteNumber, isRecord } from '../../../common/guard';
import { HOUSE } from './house';
import { stats } from './logic';
import type { ChampionState } from './state';

export const KEY = 'plix-didor-arozuriv';
const AVERAGES_KEPT = 12;
const SESSIONS_KEPT = 60;

export interface Tally {
  w: number;
  l: number;
}

interface Regular {
  /** By the house player's level. */
  levels: Map<string, Tally>;
  avgs: number[];
  /** The highest level beaten; 0 for none. */
  highest: number;
}

const count = (value: unknown): number => (isFiniteNumber(value) ? value : 0);

function readRegular(stored: unknown): Regular {
  const { levels, avgs, highest } = recordOf(stored);
  const tallies = Object.entries(recordOf(levels)).map(([level, tally]) => {
    const { w, l } = recordOf(tally);
    return [level, { w: count(w), l: count(l) }] as const;
  });
  return { levels: new Map(tallies), avgs: listOf(avgs).filter(isFiniteNumber), highest: count(highest) };
}

const regularsOf = (stored: unknown): Map<string, unknown> =>
  new Map(Object.entries(recordOf(recordOf(stored).players)));

/** Who beat each house player last for the first time, by the house players' numbers. */
export function honoursOf(stored: unknown): string[] {
  const names = listOf(recordOf(stored).honours);
  return HOUSE.map((_, idx) => textOf(names[idx]));
}

/** A player's wins and losses against each house player. */
export function ladderOf(stored: unknown, name: string): Tally[] {
  const { levels } = readRegular(regularsOf(stored).get(name));
  return HOUSE.map(({ level }) => levels.get(String(level)) ?? { w: 0, l: 0 });
}

/** The winners who had never beaten this house player. A computer is no regular of the pub. */
export function firstTimers(stored: unknown, { house, players, winners }: ChampionState): number[] {
  return winners.filter((seat) => {
    const { name, cpu } = players[seat] ?? { name: '', cpu: true };
    return !cpu && !ladderOf(stored, name)[house.idx]?.w;
  });
}

function session(state: ChampionState, seat: number, at: string) {
  const { house, players, winners, start, leg } = state;
  const { avg, f9, coPct, pressurePct, dad, highCo, bestLeg, busts, highVisit, tons, legs, diffs } = stats(state, seat);
  return {
    at,
    name: players[seat]?.name,
    level: house.level,
    start,
    result: winners.includes(seat) ? 'won' : 'lost',
    legsWon: legs,
    legsLost: leg - legs,
    avg,
    f9,
    coPct,
    pressurePct,
    dad,
    highCo,
    bestLeg,
    busts,
    highVisit,
    tons,
    legDiffs: diffs,
  };
}

/** The record with a finished match in it. */
export function withMatch(before: unknown, state: ChampionState): object {
  const { house, players, winners } = state;
  const at = new Date().toISOString();
  const regulars = regularsOf(before);
  for (const [seat, { name }] of players.entries()) {
    const won = winners.includes(seat);
    const { levels, avgs, highest } = readRegular(regulars.get(name));
    const { w, l } = levels.get(String(house.level)) ?? { w: 0, l: 0 };
    levels.set(String(house.level), { w: w + Number(won), l: l + Number(!won) });
    regulars.set(name, {
      levels: Object.fromEntries(levels),
      avgs: [...avgs, stats(state, seat).avg].slice(-AVERAGES_KEPT),
      highest: won ? Math.max(highest, house.level) : highest,
    });
  }
  const honours = honoursOf(before);
  const [first] = firstTimers(before, state);
  if (first !== undefined) honours[house.idx] = players[first]?.name ?? '';
  const sessions = [...listOf(recordOf(before).sessions), ...players.map((_, seat) => session(state, seat, at))];
  return {
    ...(isRecord(before) && before),
    players: Object.fromEntries(regulars),
    honours,
    sessions: sessions.slice(-SESSIONS_KEPT),
  };
}
