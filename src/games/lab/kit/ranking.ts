export interface Ranking<Key> {
  /** Every seat, the best first. Seats that nothing parts stay in seat order. */
  order: number[];
  /** The seats that nothing parts from the best. */
  level: number[];
  /** The figure that parts the best seat from the next; null when nothing does. */
  decidedBy: Key | null;
}

/**
 * Ranks seats by several figures in turn, the highest first. `thrownOff` has the order of a play-off, which parts those
 * that are level.
 */
export function rankBy<Key extends string>(
  seats: readonly Readonly<Record<Key, number>>[],
  keys: readonly Key[],
  thrownOff: readonly number[] = [],
): Ranking<Key> {
  const parting = (a: number, b: number) => keys.findIndex((key) => seats[a]?.[key] !== seats[b]?.[key]);
  const place = (seat: number) => (thrownOff.includes(seat) ? thrownOff.indexOf(seat) : thrownOff.length);
  const order = [...seats.keys()].sort((a, b) => {
    const key = keys[parting(a, b)];
    return key ? (seats[b]?.[key] ?? 0) - (seats[a]?.[key] ?? 0) : place(a) - place(b) || a - b;
  });
  const [best = 0, ...others] = order;
  const level = [best, ...others.filter((seat) => parting(best, seat) < 0)];
  const next = others[0];
  const decidedBy = next === undefined ? keys[0] : keys[parting(best, next)];
  return { order, level, decidedBy: decidedBy ?? null };
}

/** How a game ends that several can win together. */
export interface Ending {
  winners: number[];
  /** Every seat, the winners first. */
  ranking: number[];
  shared: boolean;
}

export const winnersFirst = <Seat extends number>(winners: readonly Seat[], order: readonly Seat[]): Seat[] => [
  ...winners,
  ...order.filter((seat) => !winners.includes(seat)),
];

export const endingOf = (winners: readonly number[], order: readonly number[]): Ending => ({
  winners: [...winners],
  ranking: winnersFirst(winners, order),
  shared: winners.length > 1,
});
