import { recordOf } from '../../../common/fields';
import { isFiniteNumber, isRecord } from '../../../common/guard';
import { groupedBy } from '../../../common/lists';
import { sum } from '../../../common/numbers';
import type { Store } from '../../../common/storage';
import { Keepsake } from '../../show/keepsake';
import type { StealStanding } from './state';

const KEY = 'plix-steal-board';
const NAMES_SHOWN = 6;

interface Tally {
  /** Pence won, and the most in one game. */
  total: number;
  games: number;
  best: number;
}

export type Leader = Tally & { name: string };

function read(stored: unknown): Map<string, Tally> {
  const tallies = new Map<string, Tally>();
  for (const [name, tally] of Object.entries(recordOf(stored))) {
    if (!isRecord(tally)) continue;
    const { total, games, best } = tally;
    if (isFiniteNumber(total) && isFiniteNumber(games) && isFiniteNumber(best))
      tallies.set(name, { total, games, best });
  }
  return tallies;
}

/** Who has won what since the app was opened. */
export class Tonight {
  readonly #entry: Keepsake;

  constructor(store: Store) {
    this.#entry = new Keepsake(store, KEY);
  }

  beginGame(counted: boolean): void {
    this.#entry.beginGame(counted);
  }

  undoEnd(): void {
    this.#entry.undoEnd();
  }

  /** Counts the running game, in place of any result that it had before an undo. Answers the leaders. */
  count(rows: readonly StealStanding[]): Leader[] {
    this.#entry.writeEnd((before) => {
      const tallies = read(before);
      // Two computers of one level share their name, and played one game.
      for (const [name, alike] of groupedBy(rows, (row) => row.name)) {
        const { total, games, best } = tallies.get(name) ?? { total: 0, games: 0, best: 0 };
        const amounts = alike.map(({ amount }) => amount);
        tallies.set(name, { total: total + sum(amounts), games: games + 1, best: Math.max(best, ...amounts) });
      }
      return Object.fromEntries(tallies);
    });
    return [...read(this.#entry.value)]
      .map(([name, tally]) => ({ name, ...tally }))
      .sort((a, b) => b.total - a.total)
      .slice(0, NAMES_SHOWN);
  }
}
