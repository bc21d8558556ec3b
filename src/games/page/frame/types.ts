import type { ReadDart } from '../../../common/dart-reader';
import type { Random } from '../../../common/random';
import type { LaunchOptions, TurnHint } from '../../../contract/launch';
import type { FinishRow } from '../../../contract/record';
import type { BannerLook } from '../../../ui/banner';
import type { Recipe } from '../../sound/recipe';
import type { Desk } from '../../sound/synth';
import type { Choice } from './choice';

/** Some pages tell the two beds of a single apart, and some keep where a dart landed. */
export type PageDart = Pick<ReadDart, 'segment' | 'multiplier' | 'ring' | 'px' | 'py' | 'pos'>;

/** All that an undo brings back. It is never changed in place, so a snapshot is the state itself. */
export interface PageState {
  /** "between": a leg's result is up, and any dart or a tap begins the next leg without being counted. */
  phase: 'setup' | 'play' | 'between' | 'over';
}

/** What the rules make of a dart, a tap or the end of a pause. */
export interface Step<State, Event> {
  state: State;
  events?: readonly Event[];
  visitEnded?: boolean;
  next?: Sequel<State, Event>;
}

/** A rule step that follows another. Offline no dart counts until it has run; online it runs within the same dart. */
export interface Sequel<State, Event> {
  pauseMs: number;
  /** It also waits for the films to end, at most this long; online its events and the picture do. */
  filmMs?: number;
  /** Where the rules don't wait: how long its events and the picture stay behind them, or until the next dart. */
  lagMs?: number;
  /** The turn passes and no more, so the rules don't wait and nobody loses a dart. */
  passesTurn?: boolean;
  step(): Step<State, Event>;
}

/** By then the last dart of a visit has been read and its banner is gone, and the screen goes over to the next player as a whole. */
export const CALL_MS = 1500;

export const nextPlayer = <State, Event>(step: () => Step<State, Event>, ms = CALL_MS): Sequel<State, Event> => ({
  pauseMs: ms,
  lagMs: ms,
  passesTurn: true,
  step,
});

/** A stretch of show that takes its time: the milliseconds that it answers, or until its promise settles. Its `wait` never returns once an undo or a new game has called it off. */
export type Film = (clock: { wait(ms: number): Promise<void> }) => unknown;

/** What a game shows its events with. */
export interface Presenter {
  /** `look` is a colour, or all that a banner may have. */
  banner(text: string, sub: string, look?: string | BannerLook, ms?: number): void;
  sound(recipe: Recipe): void;
  /** For show only, never for a rule. An undo or a new game calls it off, the next dart does not. */
  later(ms: number, action: () => void): void;
  /**
   * Plays once the film before it has ended. Only the newest waits: one that it replaces never plays, and its `skipped`
   * puts in place at once what the film would have changed. A page that `showsAll` has them all played.
   */
  film(film: Film, skipped?: () => void): void;
}

/** A game as the frame runs it. Only `takeOptions` and `show` may have effects. */
export interface PageGame<State extends PageState, Event> {
  /** For a seat with no name; "Player n" without it. */
  defaultNames?: readonly string[];
  /** For a game that mixes its own sounds. */
  desk?: Desk;
  /** What can be chosen on the setup screen and by the launch. */
  choices?: readonly Choice<unknown>[];
  /** For launch options that are no choice. */
  takeOptions?(options: LaunchOptions): void;
  /** The state behind the setup screen: as the page opens, or after the game `last`. */
  lobby(random: Random, last: State | null): State;
  /** `last` is the finished game when this one is its rematch. `seed` is what both apps of an online game share. */
  begin(names: readonly string[], random: Random, last: State | null, seed: number | null): Step<State, Event>;
  /** Who throws, and at what. Null when no dart would count. Between two legs it is asked in online play only. */
  turn(state: State): TurnHint | null;
  play(state: State, dart: PageDart, random: Random): Step<State, Event>;
  /** Begins the next leg, from the phase "between". */
  moveOn?(state: State, random: Random): Step<State, Event>;
  /** Gives the page an END VISIT button. */
  endVisit?(state: State, random: Random): Step<State, Event>;
  /** Gives the app's menu its "Finish game now". */
  finishNow?(state: State): Step<State, Event>;
  results(state: State): FinishRow[];
  /** What a page says or shows of an undo, if anything. */
  undone?(presenter: Presenter, state: State): void;
  show(event: Event, state: State, presenter: Presenter): void;
}
