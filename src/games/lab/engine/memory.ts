/*
 * Holds a game's stored records behind one object: the leaderboard always, the others only where
 * the game defines them. A new game and an undone ending are passed to all of them alike. At the
 * end of a game the keepsakes are written first, and then the boards are counted for the outcome.
 * What lasts goes to one store, and what is for this launch to the other.
 */
import type { ScoreOrder } from '../../../contract/record';
import { Keepsake, type Kept } from '../../show/keepsake';
import { Leaderboard } from '../kit/leaderboard';
import { SoloBoard } from '../kit/solo-board';
import type { DeviceFacts, GameResults, LabGame, LabState } from '../kit/types';
import type { Outcome } from './display';
import type { Runner } from './runner';

/**
 * Shared by games that keep nothing, so readers need no check for a missing keepsake.
 */
const NOTHING_KEPT: Kept = { before: undefined, now: undefined };

/** The runner, whatever its scene and view. */
type Target<State extends LabState> = Pick<Runner<State>, 'around' | 'guard' | 'isOver' | 'throwerOf'> & {
  game: Pick<LabGame<State>, 'kept' | 'meta' | 'solo' | 'tonight'>;
};

/** All that a game stores on the device: for good, or until the app is closed. */
export class Memory<State extends LabState> {
  readonly #leaderboard: Leaderboard;
  readonly #kept: Keepsake | null;
  readonly #tonight: Keepsake | null;
  readonly #solo: SoloBoard<State> | null;
  /**
   * Just the records that exist, so that the loops below need no null checks.
   */
  readonly #entries: Pick<Keepsake, 'beginGame' | 'undoEnd'>[];

  constructor(private readonly runner: Target<State>) {
    const { around, game } = runner;
    this.#leaderboard = new Leaderboard(around.store, game.meta.key);
    this.#kept = game.kept ? new Keepsake(around.keep, game.kept.key) : null;
    this.#tonight = game.tonight ? new Keepsake(around.store, game.tonight.key) : null;
    // A screenshot run has no solo board, so a staged game leaves no mark on the lasting one.
    this.#solo = game.solo && around.shot === null ? new SoloBoard(around.keep, game.solo) : null;
    this.#entries = [this.#leaderboard, this.#kept, this.#tonight, this.#solo].filter((entry) => entry !== null);
  }

  get kept(): Kept {
    return this.#kept?.kept ?? NOTHING_KEPT;
  }

  /** What a new game may know of it. */
  get facts(): Pick<DeviceFacts, 'kept' | 'tonight'> {
    // Online both are undefined: a new game that drew on one device's storage could differ between
    // the two apps.
    const online = this.runner.around.online();
    const own = (entry: Keepsake | null) => (online ? undefined : entry?.value);
    return { kept: own(this.#kept), tonight: own(this.#tonight) };
  }

  beginGame(): void {
    // Asked once, so that every record gets the same answer for this game.
    const counted = this.runner.around.bridge.counted();
    for (const entry of this.#entries) entry.beginGame(counted);
  }

  undoEnd(): void {
    for (const entry of this.#entries) entry.undoEnd();
  }

  /** In mid-game, where the game asks for it. */
  keepDue(state: State): void {
    const { game } = this.runner;
    // The game's due hook decides; without one, nothing is written before the end.
    this.runner.guard('kept', () => game.kept?.due?.(state) && this.#keep(state));
  }

  /** What a finished game keeps, before its results tell of it. */
  keepEnd(state: State): void {
    const { game } = this.runner;
    this.runner.guard('kept', () => this.#keep(state));
    this.runner.guard('tonight', () => this.#tonight?.writeEnd((before) => game.tonight?.after(before, state)));
  }

  /** Answers the boards with the finished game on them. */
  count(state: State, { board = [] }: GameResults, order: ScoreOrder): Omit<Outcome, 'results'> {
    // A game whose results carry no board counts an empty one. Solo is null where the game has no
    // solo board or its count gives nothing.
    return {
      leaders: this.#leaderboard.count(board, order),
      solo: this.runner.guard('solo', () => this.#solo?.count(state)) ?? null,
    };
  }

  #keep(state: State): void {
    const { around, game } = this.runner;
    if (around.shot !== null) return;
    // The game works out the new value from the stored one, and can ask who throws for a seat, for
    // example to leave out a computer's results.
    const after = (before: unknown) => game.kept?.after(before, state, (seat) => this.runner.throwerOf(seat));
    // The state itself picks the kind of write, so both callers can share this method.
    if (this.runner.isOver(state)) this.#kept?.writeEnd(after);
    else this.#kept?.write(after);
  }
}
