/*
 * Keeps wins, games and the best score under each player's name in a keepsake, and ranks the names
 * from it. `count` hands the keepsake a function from the earlier tallies to the new ones, then
 * reads the value back to sort it. Stored data is checked at both readings, so a spoilt entry
 * drops out instead of upsetting the board.
 */
import { recordOf } from '../../../common/fields';
import { isFiniteNumber, isRecord } from '../../../common/guard';
import { groupedBy } from '../../../common/lists';
import type { Store } from '../../../common/storage';
import type { ScoreOrder } from '../../../contract/record';
import { Keepsake } from '../../show/keepsake';

const KEY_PREFIX = 'lab-board-';
const NAMES_SHOWN = 6;

export interface LeaderboardRow {
  name: string;
  win: boolean;
  score?: number | null;
}

interface Tally {
  wins: number;
  games: number;
  best: number | null;
}

export type Standing = Tally & { name: string };

function readTallies(stored: unknown): Map<string, Tally> {
  const tallies = new Map<string, Tally>();
  for (const [name, tally] of Object.entries(recordOf(stored))) {
    // Without finite wins and games the whole tally is dropped, while a bad `best` only turns into
    // null.
    if (!isRecord(tally) || !isFiniteNumber(tally.wins) || !isFiniteNumber(tally.games)) continue;
    tallies.set(name, { wins: tally.wins, games: tally.games, best: isFiniteNumber(tally.best) ? tally.best : null });
  }
  return tallies;
}

/** Tonight's leaderboard of one game: everything played since the app was opened. */
export class Leaderboard {
  readonly #entry: Keepsake;

  constructor(store: Store, key: string) {
    this.#entry = new Keepsake(store, KEY_PREFIX + key);
  }

  beginGame(counted: boolean): void {
    this.#entry.beginGame(counted);
  }

  undoEnd(): void {
    this.#entry.undoEnd();
  }

  /** Counts the running game, in place of any result that it had before an undo. Answers the leaders. */
  count(rows: readonly LeaderboardRow[], order: ScoreOrder): Standing[] {
    const better = order === 'low' ? Math.min : Math.max;
    this.#entry.writeEnd((before) => {
      const tallies = readTallies(before);
      // Two computers of one level share their name, and played one game.
      for (const [name, alike] of groupedBy(rows, (row) => row.name)) {
        const { wins, games, best } = tallies.get(name) ?? { wins: 0, games: 0, best: null };
        const won = alike.some(({ win }) => win);
        // Null scores are left out: under 'low', a best of 40 with scores 32 and null gives 32.
        // Without any number the best stays null, as Math.min() of nothing is Infinity.
        const scores = [best, ...alike.map(({ score }) => score)].filter(isFiniteNumber);
        const newBest = scores.length > 0 ? better(...scores) : null;
        tallies.set(name, { wins: wins + Number(won), games: games + 1, best: newBest });
      }
      return Object.fromEntries(tallies);
    });
    // Equal wins are parted by more games played; `best` has no say in the order.
    return [...readTallies(this.#entry.value)]
      .map(([name, tally]) => ({ name, ...tally }))
      .sort((a, b) => b.wins - a.wins || b.games - a.games)
      .slice(0, NAMES_SHOWN);
  }
}
