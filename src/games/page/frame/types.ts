import type { Random } from '../../../common/random';
import type { LaunchOptions, TurnHint } from '../../../contract/launch';
import type { FinishRow } from '../../../contract/record';
import type { Recipe } from '../../sound/recipe';
import type { PageDart } from './parse';

/** All that an undo brings back. It is never changed in place, so a snapshot is the state itself. */
export interface PageState {
  phase: 'setup' | 'play' | 'over';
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
  /** Online: how long its events and the picture stay behind the rules. */
  lagMs?: number;
  step(): Step<State, Event>;
}

/** What a game shows its events with. */
export interface Presenter {
  banner(text: string, sub: string, colour?: string, ms?: number): void;
  sound(recipe: Recipe): void;
  /** For show only, never for a rule. An undo or a new game calls it off. */
  later(ms: number, action: () => void): void;
}

/** A game as the frame runs it. Only `takeOptions` and `show` may have effects. */
export interface PageGame<State extends PageState, Event> {
  /** For a seat with no name; "Player n" without it. */
  defaultNames?: readonly string[];
  takeOptions?(options: LaunchOptions): void;
  /** The state behind the setup screen: as the page opens, or after the game `last`. */
  lobby(random: Random, last: State | null): State;
  /** `last` is the finished game when this one is its rematch. */
  begin(names: readonly string[], random: Random, last: State | null): Step<State, Event>;
  /** Who throws, and at what. Null when no dart would count. */
  turn(state: State): TurnHint | null;
  play(state: State, dart: PageDart, random: Random): Step<State, Event>;
  /** Where any dart moves the game on without being counted, as between two legs. */
  moveOn?(state: State, random: Random): Step<State, Event> | null;
  /** Gives the page an END VISIT button. */
  endVisit?(state: State, random: Random): Step<State, Event>;
  /** Gives the app's menu its "Finish game now". */
  finishNow?(state: State): Step<State, Event>;
  results(state: State): FinishRow[];
  show(event: Event, state: State, presenter: Presenter): void;
}
