import { isFiniteNumber, isRecord } from '../../../common/guard';
import { trimmed } from '../../../common/lists';
import type { Store } from '../../../common/storage';
import { Keepsake } from '../../show/keepsake';

const MOST_KEPT = 200;
const SHOWN = 8;

/** Plain figures of one solo game, as they are kept on the device. */
type SoloGame = { name: string } & Readonly<Record<string, string | number>>;

/** A board of the best solo games played on this device, kept for good. */
export interface SoloTerms<State> {
  /** Of the entry in the device's storage. */
  key: string;
  /** Null for a game that doesn't go on the board. */
  entry(state: State): SoloGame | null;
  /** What the game was played by, as "10 FRAMES". Only games of the same settings are compared. */
  league(game: SoloGame): string;
  /** What ranks it, the first figure first, higher before lower. */
  ranks(game: SoloGame): number[];
  /** What its row shows after the name. */
  figures(game: SoloGame): readonly [note: string, value: string | number];
}

interface SoloRow {
  place: number;
  name: string;
  note: string;
  value: string | number;
  /** The game that has just ended. */
  now: boolean;
}

export interface SoloStandings {
  league: string;
  rows: SoloRow[];
}

function readGames(stored: unknown): SoloGame[] {
  if (!Array.isArray(stored)) return [];
  return stored.filter((game): game is SoloGame => isRecord(game) && typeof game.name === 'string');
}

const byRank = (a: readonly number[], b: readonly number[]): number => {
  const at = a.findIndex((figure, index) => figure !== b[index]);
  return at < 0 ? 0 : (b[at] ?? 0) - (a[at] ?? 0);
};

export class SoloBoard<State> {
  readonly #games: Keepsake;

  constructor(
    store: Store,
    private readonly terms: SoloTerms<State>,
  ) {
    this.#games = new Keepsake(store, terms.key);
  }

  beginGame(counted: boolean): void {
    this.#games.beginGame(counted);
  }

  undoEnd(): void {
    this.#games.undoEnd();
  }

  /** Counts a finished game, in place of any ending that it had before an undo. Answers the board it stands on. */
  count(state: State): SoloStandings | null {
    const { entry, league, figures } = this.terms;
    const game = entry(state);
    if (!game) return null;
    const now: SoloGame = { ...game, at: Date.now() };
    this.#games.writeEnd((before) => {
      const games = [...readGames(before), now];
      const leagues = [...new Set(games.map(league))];
      return trimmed(
        games,
        MOST_KEPT,
        leagues.flatMap((each) => this.#best(games, each)),
      );
    });
    const rows = this.#best(readGames(this.#games.value), league(now)).map((other, index) => {
      const [note, value] = figures(other);
      return { place: index + 1, name: other.name, note, value, now: other === now };
    });
    return { league: league(now), rows };
  }

  /** As the board shows them. */
  #best(games: readonly SoloGame[], league: string): SoloGame[] {
    const { ranks, league: leagueOf } = this.terms;
    return (
      games
        .filter((game) => leagueOf(game) === league && ranks(game).every(isFiniteNumber))
        // Games that are level stay in the order in which they were played.
        .sort((a, b) => byRank(ranks(a), ranks(b)))
        .slice(0, SHOWN)
    );
  }
}
