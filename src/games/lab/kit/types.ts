// Everything that a lab game and the engine say to each other. A game is a folder:
//   meta.json  what the menus and the setup screen show
//   logic.ts   the rules, a `Logic`
//   game.tsx   the `LabGame`, as its default export; loading it does nothing, so tests can run it without a page
//   index.tsx  hands that to `LabKit.run`
//   scene.ts   the 3D world, which only the `engine` hook imports
import type { ComponentChildren } from 'preact';
import type { Hit } from '../../../contract/dart';
import type { LabMeta } from '../../../contract/lab';
import type { RosterEntry, Thrower, TurnHint } from '../../../contract/launch';
import type { FinishRow, ScoreOrder } from '../../../contract/record';
import type { Slot } from '../../../ui/visit-slots';
import type { Kept } from '../../show/keepsake';
import type { KitScene, LabDart, Showing } from '../../show/types';
import type { VisitLimit } from '../../show/visit-clock';
import type { Sound } from './effects';
import type { LeaderboardRow } from './leaderboard';
import type { SoloTerms } from './solo-board';

export type { KitScene, LabDart, Showing };

// ---- Rules ----

/** One value for each option row. A launch may carry any value, so the rules check what they read. */
export type GameOptions = Readonly<Record<string, unknown>>;

export interface LabPlayer {
  name: string;
  color: string;
  cpu: NonNullable<RosterEntry['cpu']> | null;
  /** Two accounts of one name are two people. */
  account?: boolean;
}

export interface GameConfig {
  players: LabPlayer[];
  opts: GameOptions;
  /** Unsigned 32-bit. */
  seed: number;
  /** What the last game's `rematch` hook carried over. */
  rematch: unknown;
}

export interface DeviceFacts {
  /** The device's own day, as "2025-03-09". In an online match the two may differ, so it may choose looks only. */
  today: string;
  online: boolean;
  /** The `kept` and `tonight` entries as stored, to be checked part by part. Undefined in an online match. */
  kept: unknown;
  tonight: unknown;
}

/**
 * `{ type: 'dart', dart }`, or one of the game's own. Online those come from the other app: check their fields. `next`
 * ends a visit early in most rules, but hardly a button sends it: the menu's "Next player" throws misses.
 */
export interface GameAction {
  type: string;
  dart?: LabDart;
  [field: string]: unknown;
}

export interface GameEvent {
  t: string;
}

/** Plain data that survives JSON. */
export interface LabState {
  /** The seat to throw. */
  cur: number;
  over: boolean;
  /** The rules' only source of chance, written back after every step. */
  seed: number;
  /** What the last step did, in order. */
  events: readonly GameEvent[];
  /** A game keeps one of these two: back at 0, or at 3, it tells the engine that a visit has ended. */
  visitDart?: number;
  dartsLeft?: number;
}

export interface Logic<State extends LabState> {
  init(config: GameConfig): State;
  /** Refuses an action by answering the state it was given, or nothing. */
  reduce(state: State, action: GameAction): State | null | undefined;
}

// ---- What a game shows ----

export interface HudFigure {
  /** The small label and the value under it. */
  k: ComponentChildren;
  v: ComponentChildren;
  color?: string;
}

/** A button between the visit and the tiles. It acts once a visit, and ends none in its first moments. */
export interface HudButton {
  label: string;
  note?: string;
  lit?: boolean;
  /** The step it takes, one of the game's `offers`. */
  action: GameAction;
  /** The thrower's own decision, which ends the visit: only for a person on this device. Any other step is anybody's. */
  endsVisit?: boolean;
}

export interface HudModel {
  who?: { name: string; color?: string; sub?: string };
  /** Under the results' title, once the game is over. */
  closing?: string;
  /** In the place of `who` while a finished game has yet to name its winner. */
  finale?: HudModel['who'];
  pills?: (HudFigure & { on?: boolean })[];
  /** One that speaks of the button goes from sight with it. */
  aim?: { k?: string; text: string; ofButton?: boolean };
  tiles?: HudFigure[];
  readout?: HudFigure;
  button?: HudButton;
  /** A second line and a colour for the visit's darts, by their place. */
  slots?: readonly (Pick<Slot, 'color' | 'note'> | undefined)[];
  /** Classes for the whole play screen. */
  look?: string;
  /** The game's own pieces: in the middle of the top bar, at the front of the visit box, and above the bottom bar. */
  top?: ComponentChildren;
  visit?: ComponentChildren;
  lower?: ComponentChildren;
  /** At the left edge under the thrower's name, and above the bottom bar's right end. */
  side?: ComponentChildren;
  corner?: ComponentChildren;
  /** Over the banner. All of these let taps through, but for their buttons. */
  over?: ComponentChildren;
}

export interface ResultsRow {
  /** Its position, unless given. An empty text leaves the badge out. */
  rank?: ComponentChildren;
  first?: boolean;
  name: string;
  color?: string;
  value?: string | number;
  sub?: string;
}

export interface GameResults {
  kicker?: string;
  title: string;
  sub?: string;
  rows?: ResultsRow[];
  /** Don't highlight the top row. */
  noFirst?: boolean;
  extra?: ComponentChildren;
  finish?: FinishRow[];
  board?: LeaderboardRow[];
  /** Milliseconds until the sheet shows. */
  delay?: number;
}

/** The setup screen's choices. `names`, `cpu` and `accounts` go by seat, and keep the seats beyond `n`. */
export interface SetupChoices {
  n: number;
  names: readonly string[];
  cpu: readonly RosterEntry['cpu'][];
  accounts: readonly boolean[];
  opts: GameOptions;
}

// ---- The engine and its hooks ----

interface EngineOptions {
  /** The light look, for weak devices. */
  light: boolean;
  maxDpr: number;
}

export interface KitContext<State extends LabState, Scene extends KitScene = KitScene, View = unknown> {
  /** The state that the screen has been called to: its task is up. The rules may be further. None before the first game. */
  readonly called: State | null;
  /** None while it loads, and in the 2D view. */
  readonly scene: Scene | null;
  readonly flat: boolean;
  readonly light: boolean;
  /** Screenshot mode's name, in which a game may shorten its moments. */
  readonly shot: string | null;
  /** Settles when the 3D load has. */
  readonly ready: Promise<Scene | null>;
  /** Whether every event has played. */
  readonly idle: boolean;
  readonly helpOpen: boolean;
  /** How many later steps wait to be shown. The engine runs the show faster meanwhile; a hook may leave out more. */
  readonly behind: number;
  /** Nobody can throw now (a break, Fix a score, darts being pulled out, a sheet, a hidden page): time stands still. */
  readonly paused: boolean;
  /** Who throws for the seat that the screen calls up. */
  readonly thrower: Thrower;
  /** The visit clock's whole seconds; null while nothing is timed. */
  readonly secondsLeft: number | null;
  /** The setup screen's, also while a game runs. */
  readonly choices: SetupChoices;
  /** The game's own entry on the device, as it was before this game and with what it has written since. */
  readonly kept: Kept;
  /** The view; none before the first game. */
  readonly view: View | undefined;
  /** Moves the view, and redraws. */
  setView(changes: Partial<View>): void;
  /**
   * The call: this step's outcome has been read, and the screen goes over to its task, all of it at once. What is still
   * to be seen plays on beside it. The engine calls by itself at the latest when the step's events have been shown.
   */
  call(state: State): void;
  /**
   * The call of a finished game, once its last news has been read. Nobody is to throw from there on; no other game takes
   * it. The header shows the results' title once the winner has been `named`.
   */
  finish(state: State, named: boolean): Promise<void>;
  /**
   * Lets a banner be seen before the next news of the same dart covers it, for as long as nobody waits to throw.
   * `playEvents` does so between two events.
   */
  glance(): Promise<void>;
  /** Gives the last banner its time, where the call would take it away. */
  read(state: State): Promise<void>;
  /** Lets this play on beside what follows, as a climb or a parade does. The step's show is over when all of it is. */
  beside(showing: Showing): void;
  /** Settles when all that plays beside this step's events is over, for a finale that must wait for it. */
  allSeen(): Promise<unknown>;
  banner(title: string, sub?: string, color?: string, ms?: number): void;
  /** Covers the whole screen; with no content, uncovers it. Its looks are the classes `k`, `n` and `s`. */
  cover(content?: ComponentChildren, onTap?: () => void): void;
  sfx(...sounds: Sound[]): void;
  /** The same without a scene only: with one, its callbacks make these sounds at the moment that they belong to. */
  flatSfx(...sounds: Sound[]): void;
  /** For a shell that reads aloud, which the app doesn't do: what people hear is `announce`. */
  say(text: string): void;
  /** Calls the announcer's clips, one after another. */
  announce(...clips: string[]): void;
  /** Never resolves once an undo or a new game has come between, so whatever awaits it stops there. */
  wait(ms: number): Promise<void>;
  /** Like `wait`, never after an undo or in another game. Also for a sound that starts late. */
  later(ms: number, action: () => void): void;
  render(): void;
  /** Offline, whether the step was taken. Online, false: the action goes out and comes back to both apps. */
  act(action: GameAction): boolean;
  /** A step that both apps of an online match take by themselves. */
  actLocal(action: GameAction): boolean;
  /** After `act` has taken a step that ended the visit. Online, and after a time-out, the engine does this itself. */
  visitEnd(): void;
}

/** The page's `plixLabDebug`, for tests and screenshots. */
export interface LabDebug<State extends LabState = LabState> {
  state(): State | null;
  idle(): boolean;
  /** Whether the screen has gone over to the newest state's task. */
  called(): boolean;
  dart(dart: unknown): void;
  act(action: GameAction): boolean;
  offers(): GameAction[];
  undo(): void;
  start(): void;
  flat(): boolean;
  /** Whether a 3D scene has loaded. */
  ready(): Promise<boolean>;
}

declare global {
  interface Window {
    plixLabDebug?: LabDebug;
  }
}

/** An imported meta.json. Its type is looser than the file, which the conformance test checks. */
export type MetaFile = Omit<LabMeta, 'cat' | 'mode' | 'opts' | 'theme' | 'skill'> & {
  cat: string;
  mode: string;
  opts: unknown[];
  logo?: string;
};

export interface LabGame<State extends LabState, Scene extends KitScene = KitScene, View = unknown> {
  meta: MetaFile;
  logic: Logic<State>;
  /** These stand in for the meta record's own. */
  minPlayers?: number;
  maxPlayers?: number;
  defaultPlayers?: number;
  how?: string[];
  /** The setup screen's pictures, relative to the page. */
  hero?: string;
  logo?: string;
  /** Option values forced in online play. */
  onlineOpts?: GameOptions;
  scoreOrder?: ScoreOrder | ((state: State) => ScoreOrder);

  /** What the rules still need to be fetched; null once it is there. The page shows meanwhile, and no game starts. */
  loading?(): Promise<void> | null;
  /** Completes the config with what rules may not look up themselves. `init` and `heavy` are given its answer. */
  prepare?(config: GameConfig, device: DeviceFacts): GameConfig;
  /** What the game keeps on the device, apart from tonight's leaderboard: an entry, or a list of them by their keys. */
  kept?: {
    key: string | readonly string[];
    /** The entry after this game, from the entry as it was before it. `throwerOf` tells who sits at this device. */
    after(before: unknown, state: State, throwerOf: (seat: number) => Thrower): unknown;
    /** Whether to write it in mid-game too, as a long session does between its duels. */
    due?(state: State): boolean;
  };
  /** The same for what lasts only until the app is closed. */
  tonight?: { key: string; after(before: unknown, state: State): unknown };
  /** The best solo games played on this device, for the results sheet. */
  solo?: SoloTerms<State>;

  seat?(state: State): number;
  /** Who plays without having been in the line-up, in the order of their seats, which follow its last. */
  joined?(state: State): readonly string[];
  over?(state: State): boolean;
  /** False while the game waits for something other than a dart. */
  accepts?(state: State): boolean;
  /** The game's own actions that are open now. A game that waits for one names it, so that tests can play it through. */
  offers?(state: State): GameAction[];
  /** Where the game can't go back from here, the banner that says so; else null. Meanwhile every UNDO is dimmed. */
  undoRefusal?(state: State, view: View | undefined): Parameters<KitContext<State>['banner']> | null;
  /** The state that an undo goes back to, with what no undo takes back as it is `now`. */
  undone?(previous: State, now: State): State;
  /** The types of actions that only move the game on, as to the next question. An undo takes them with the step before. */
  movesOn?: readonly string[];
  dartsPerVisit?(state: State): number;
  /** Asked after darts, and online after the game's own actions too. */
  visitEnded?(previous: State, next: State): boolean;
  /** The index of the reading that does the thrower most good, where the app isn't sure which one it was. */
  best?(readings: readonly Hit[], state: State): number | null;
  clock?: {
    limit(state: State): VisitLimit | null;
    /** At every change of the whole seconds left; null when the clock has gone. */
    tick?(ctx: KitContext<State, Scene, View>, left: number | null): void;
    /** The step that ends a visit whose time is up. */
    timeOut(state: State): GameAction;
  };
  cpu?(state: State, view?: View): TurnHint | null;
  rematch?(state: State): unknown;
  /** `kept` is the game's own entry, with this result in it. */
  results?(state: State, kept: Kept): GameResults;

  /** False for a game that plays in its 2D view whatever the device. Its setup screen keeps the scene. */
  uses3D?(config: GameConfig): boolean;
  /** Too much for a weak device's 3D view. */
  heavy?(config: GameConfig): boolean;
  engine?(mount: HTMLElement, options: EngineOptions, ctx: KitContext<State, KitScene, View>): Scene | Promise<Scene>;
  /** After the lobby has shown, whenever `ctx.choices` change. */
  chosen?(ctx: KitContext<State, Scene, View>): void;
  /** Called only with a scene. */
  lobby?(ctx: KitContext<State, Scene, View>): void;
  start?(ctx: KitContext<State, Scene, View>, state: State): Showing;
  /**
   * Puts the task into the scene: who throws, lit numbers, signs. Called with a scene only, at the call, at a start and
   * after an undo, and never for a finished game.
   */
  call?(ctx: KitContext<State, Scene, View>, state: State): void;
  /**
   * What the next dart has to answer, by a name that no other question has. The screen takes longer to go over to a new
   * one, and a dart that comes before that cuts the last answer short: none ever stands beside another question.
   */
  question?(state: State): string | number;
  /** `playEvents` makes this from a table. One written by hand awaits `ctx.finish` before the winner's banner. */
  play?(ctx: KitContext<State, Scene, View>, events: State['events'], state: State, previous: State | null): Showing;
  /** After every undo, with a scene or without. */
  restore?(ctx: KitContext<State, Scene, View>, state: State): void;

  /**
   * The view: totals, which follow the events that move them, and what is moving. Events change it with `setView`;
   * the engine puts it back to this at a start, after each step's events and after an undo. The task (who throws, what to
   * aim at, the round) has no place in it: `hud` and `flat` are given the state whose task the screen shows.
   */
  view?(state: State): View;
  hud?(state: State, view: View, ctx: KitContext<State, Scene, View>): HudModel;
  /** The 2D view. */
  flat?(state: State, view: View, ctx: KitContext<State, Scene, View>): ComponentChildren;
  /**
   * A screen of the game's own, over the HUD and under the banner, which takes every tap. People act on it, so it is
   * given the rules' newest state.
   */
  layer?(state: State, view: View, ctx: KitContext<State, Scene, View>): ComponentChildren;
  /** A name row's dot on the setup screen, where seats are dealt to teams. */
  seatColor?(seat: number, choices: SetupChoices): string;
  /** Shown on the setup screen's picture, top right. */
  badge?(): ComponentChildren;
  /** Shown under the setup screen's rows. */
  setupNote?(choices: SetupChoices): ComponentChildren;

  /** Screenshot mode: `?shot=game` and `?shot=over` start a game and call `demo`; other values fill the setup screen. */
  shotPlayers?: number;
  shotOpts?: GameOptions;
  demo?(debug: LabDebug<State>, mode: 'game' | 'over'): Showing;
}
