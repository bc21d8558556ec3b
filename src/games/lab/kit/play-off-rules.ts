/** One dart each among seats that are level. Plain data, for a game's state. */
export interface PlayOff {
  /** Still in, in throwing order. */
  ids: readonly number[];
  /** What they have thrown this round, in that order. */
  vals: readonly number[];
  /** Counts from 1. */
  rounds: number;
}

interface Terms {
  lowestWins?: boolean;
  mostRounds?: number;
}

/** `order` holds everybody of the round, the best first. */
type Outcome =
  | { type: 'next'; seat: number; playOff: PlayOff }
  | { type: 'again'; value: number; playOff: PlayOff; order: readonly number[] }
  /** Several winners share what no round could settle. */
  | { type: 'won'; winners: readonly number[]; order: readonly number[] };

export const playOffAmong = (ids: readonly number[], rounds = 1): PlayOff => ({ ids, vals: [], rounds });

/** Takes the next seat's dart, by what it is worth. */
export function throwOff({ ids, vals, rounds }: PlayOff, value: number, terms: Terms = {}): Outcome {
  const { lowestWins = false, mostRounds = Number.POSITIVE_INFINITY } = terms;
  const thrown = [...vals, value];
  const seat = ids[thrown.length];
  if (seat !== undefined) return { type: 'next', seat, playOff: { ids, vals: thrown, rounds } };

  const sign = lowestWins ? 1 : -1;
  const places = ids.map((id, place) => ({ id, worth: sign * (thrown[place] ?? 0) })).sort((a, b) => a.worth - b.worth);
  const best = places[0]?.worth ?? 0;
  const level = places.filter(({ worth }) => worth === best).map(({ id }) => id);
  const order = places.map(({ id }) => id);
  if (level.length > 1 && rounds < mostRounds) {
    return { type: 'again', value: sign * best, playOff: playOffAmong(level, rounds + 1), order };
  }
  return { type: 'won', winners: level, order };
}
