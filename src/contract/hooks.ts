import type { CameraDevice, CamSetup } from './camera';
import type { CareerOptions, CareerSummary } from './career';
import type { BoardState, Dart, Hit, ThrownDart } from './dart';
import type { LabEntry } from './lab';
import type { Aim, BotProfile, LaunchOptions, MatchContext, RosterEntry, Thrower, TurnHint } from './launch';
import type { GameInput, GameMessage } from './messages';

/** What a game publishes on its own window. */
export interface GameHooks {
  onDart(dart: unknown): void;
  plixTurn(): TurnHint | null;
  /**
   * Throws when there is nothing it may undo, such as in a finished match. True when the step was one that
   * `plixEndVisit` can take again.
   */
  plixUndo(): unknown;
  /** Where a game knows better than the app: the index of the best of several readings of one dart. */
  plixBest(candidates: Hit[], seat: number): number | null;
  plixFinish(): void;
  /** Where a visit can end before its last dart. False when there is none to end. */
  plixEndVisit(): boolean;
  /** Presses the game's own button, if it is on show. */
  plixPress(): void;
  /** The app is about to remove the page. Answers what it still has to say, as the record of a game whose end still plays. */
  plixClosing(): GameMessage[];
  plixOnlineRandom: boolean;
  /** Page games only: the properties that they declare, and the way to change them. */
  plixProps: { schema: object; set(changes: unknown): void };
}

export interface Switch {
  on(): boolean;
  set(on: boolean): void;
}

/** The computer's throw model, as far as the career uses it. */
export interface ThrowModel {
  throwSigma(aim: Aim | undefined, sigmaMm: number, random?: () => number): ThrownDart;
  /** Added by the career when it loads. */
  throwCareer?(aim: Aim | undefined, profile: BotProfile, ctx?: MatchContext | null): ThrownDart;
}

/** What the host publishes for game pages, the menus and the native shell. */
export interface HostHooks {
  plixLaunch(key: string, roster?: RosterEntry[], options?: LaunchOptions): void;
  plixGameKey(): string | null;
  plixInGame(): boolean;
  plixOnBreak(): boolean;
  /** Nobody can throw: a toilet break, Fix a score, a sheet over the game, or darts being pulled out. */
  plixPaused(): boolean;
  /** Who throws for a seat counted from 0. */
  plixThrower(seat: number): Thrower;
  plixToast(text: string): void;
  plixBoard: { readonly state: BoardState };
  plixBoardWizard(): void;
  plixCalibrate(): Promise<void>;
  plixTakeout: { get(): number; set(seconds: number): void };
  plixOnlineSeed: number;
  /** Null for who has to sign in, undefined while the service can't be reached. Never the one that it has refused. */
  plixAuthToken(refused?: string): Promise<string | null | undefined>;
  plixLog(type: string, detail?: unknown): void;
  plixCaller: Switch & { available: boolean };
  plixAnnounce(clips: string | string[]): void;
  plixAnnounceTest(): void;
  /** The host speaks no text: an empty one stops speech in progress, any other does nothing. */
  plixSay(text: string): void;
  plixVoice: Switch & { available: boolean; glow(state: string, text?: string): void };
  plixCpuTurn(): boolean;
  PlixCPU: ThrowModel;
  plixFixOpen(): void;
  /**
   * Corrects a dart of the visit, counted from the last (1) backwards. False where only the page can: it has to do it
   * itself then.
   */
  plixFixDart(fromLast: number, corrected: Dart): boolean;
  /** What every UNDO button does: takes back a person's last dart, and the computer's since. */
  plixUndoDart(): void;
  /** What every MISS button does. */
  plixMiss(): void;
  /** Online, what a button for the next leg or game does; false when the page has to go on itself. */
  plixGoOn(): boolean;
  /** What that button's place says while the other device's player is to go on. */
  plixGoOnAwaits(): string | null;
  plixChrome: { thrower(): string; quit(): void; soundOn(): boolean };
  plixFullscreen(): void;
  /** Only in a native app that updates its own web content. */
  plixCheckUpdate(): Promise<void>;
  plixUpdateNow(): Promise<void>;
}

/** What the menus publish once they have mounted. */
export interface MenuHooks {
  plixScreen(): string;
  plixRefresh(): void;
  plixAfterGame(to: string, key: string): void;
  /** False when sign-in took over; `retry` then runs once the player is through. */
  plixAuthGate(retry: () => void, key: string): boolean;
  plixOpenPicker(key: string): boolean;
  plixPickKey(): string | null;
  plixGo(screen: string): void;
  plixHome3: { me(): unknown; name(): string; act(kind: string, v?: string): void };
  plixBoardChanged(state: BoardState | 'manual'): void;
  plixKeyboard(on: boolean): void;
  plixWebChanged(status: WebStatus): void;
  /** The menus are those of a phone held upright. */
  plixPhoneOn: boolean;
}

/** Web mode: a tablet serving the app to browsers on its Wi-Fi. */
export interface WebStatus {
  running: boolean;
  url?: string;
  /** The short code that the makers' web-mode page turns into `url`. */
  code?: string;
  clients?: number;
}

export interface OnlineProfile {
  id: string;
  name: string;
  /** Empty until the player has picked one. */
  username: string;
  online: { games: number; wins: number; darts: number };
}

/** What camera scoring, the Settings panel, online play and the career publish where they are present. */
export interface OptionalHooks {
  plixCamera: Switch & {
    /** The camera scores now. */
    running(): boolean;
    available(): boolean;
    /** Why it isn't available, as the device tells it. */
    reason(): string;
    list(): CameraDevice[];
    /** Looks for cameras again. */
    refresh(): Promise<void>;
    /** Of the camera in use. */
    name(): string;
    /** Empty for the back camera. */
    pick(id: string): void;
    /** Picks the next in the list. */
    next(): void;
    /** The app runs on a Mac. */
    mac(): boolean;
  };
  /** Loaded when a game first needs it. */
  PlixCamSetup: CamSetup;
  plixCameraSetup: {
    /** As a tap on the Camera button. `beside` is a page's own button for it, in the app's pixels. */
    open(beside?: DOMRect): void;
    close(): void;
    isOpen(): boolean;
    /** What a Camera button says now; null where the game has none. */
    button(): 'on' | 'off' | null;
  };
  /** Members of the camera team send photos of their darts. */
  plixTraining: Switch & { member(): boolean; sent(): number; board(): string; setBoard(name: string): void };
  plixTrainDoza(dart: Dart): void;
  plixTrainDart(message: GameInput): void;
  plixSettings: { open(): void };
  plixOnline: {
    /** The sheet that finds an opponent; `addSeat` puts the one who accepts into the line-up. */
    open(game: { key: string; title: string; addSeat(opponent: { id: string; name: string }): void }): void;
    /** The sheet that picks the player's @username. */
    pickName(then: (username: string) => void): void;
    /** As last loaded, whoever is signed in now: compare its `id`. */
    me(): OnlineProfile | null;
    refresh(): Promise<void>;
    /** A game of a match is being played. */
    live(): boolean;
    /** The opponent has accepted and is there: the host may start. Screens that read it follow it. */
    ready(): boolean;
    peer(): { id: string; name: string } | null;
  };
  /** A screen sets it, to hear that the player's @username or online figures have changed. */
  plixOnlineChanged(): void;
  plixWeb: { available: boolean; status?: WebStatus; start(): Promise<unknown>; stop(): Promise<unknown> };
  PlixCareer: {
    afterMatch(): boolean;
    summary(options: CareerOptions): CareerSummary;
    /** Without options it goes on with the last ones. */
    open(options?: CareerOptions): void;
    close(): void;
    isOpen(): boolean;
    launchOn(): boolean;
  };
}

export interface BuildConstants {
  /** The venue's record at the service, once this tablet has signed in as its kiosk. */
  plixVenue: Record<string, unknown>;
  PLIX_EDITION: string;
  PLIX_VENUE: { key: string; name: string } | null;
  PLIX_VENUE_HOME: { name: string };
  PLIX_VERSION: string;
  PLIX_LAB: readonly LabEntry[];
}

declare global {
  /** Any of these may be missing: look each up at the moment of use. */
  interface Window
    extends Partial<GameHooks>,
      Partial<HostHooks>,
      Partial<MenuHooks>,
      Partial<OptionalHooks>,
      Partial<BuildConstants> {}
}
