import { signal } from '@preact/signals';
import { VISIT_DARTS } from '../../../common/dart';
import type { Hit } from '../../../contract/dart';
import type { LaunchOptions, RosterEntry, Thrower, TurnHint } from '../../../contract/launch';
import type { ScoreOrder } from '../../../contract/record';
import { LabCommon } from '../../show/common';
import { Stage } from '../../show/stage';
import { type Cue, Timeline } from '../../show/timeline';
import { VisitClock } from '../../show/visit-clock';
import type {
  GameAction,
  GameConfig,
  GameResults,
  HudButton,
  HudModel,
  KitContext,
  KitScene,
  LabGame,
  LabState,
} from '../kit/types';
import { Call, type Step } from './call';
import { createContext } from './context';
import { Display, type Visit } from './display';
import { Intake } from './intake';
import { Memory } from './memory';
import { gameSeed } from './seed';
import { Setup } from './setup';
import type { Surroundings } from './surroundings';

const UNDO_DEPTH = 400;
/** With more shows waiting than this, only the latest is worth showing. */
const MOST_BEHIND = 6;
/** While the scene loads, a step has no show, and so long until the screen goes on. */
const UNSHOWN_MS = 1500;
const RESULTS_DELAY_MS = { scene: 2600, flat: 900 };
const NO_RESULTS: GameResults = { title: 'GAME OVER' };

interface HistoryEntry<State> {
  previous: State;
  action: GameAction;
  /** It ended a visit, and for the bridge one that was still open. */
  endedVisit: boolean;
  endedOpen: boolean;
  /** The visit's darts before it. */
  darts: Visit['darts'];
}

/**
 * Runs one lab game, without a screen. A step is taken at once; its events show when those before it have, so the
 * rules always run ahead of the animation.
 */
export class Runner<State extends LabState, Scene extends KitScene = KitScene, View = unknown> {
  /** The rules' newest. */
  readonly state = signal<State | null>(null);
  readonly view = signal<View | undefined>(undefined);
  readonly timeline = new Timeline(
    (hook, error) => this.warn(hook, error),
    (speed) => {
      const scene = this.stage.scene.peek();
      if (scene) scene.speed = speed;
    },
  );
  readonly stage = new Stage<Scene>((error) => this.warn('3D unavailable, using the 2D view', error));
  readonly display = new Display(this.timeline);
  readonly intake: Intake<State> = new Intake(this);
  readonly call: Call<State> = new Call(this);
  readonly clock = new VisitClock({
    limit: () => this.running && this.guard('clock', () => this.game.clock?.limit(this.running as State)),
    still: () => !this.timeline.idle || this.paused || this.around.shot !== null,
    onChange: (left) => {
      this.guard('tick', () => this.game.clock?.tick?.(this.ctx, left));
      this.display.redraw();
    },
    timeOut: () => this.#timeOut(),
  });
  readonly setup: Setup;
  readonly memory: Memory<State>;
  readonly ctx: KitContext<State, Scene, View>;
  /** An undo is under way. */
  quiet = false;
  /** What this step's events have left to play on beside them. */
  beside: Promise<unknown>[] = [];
  #history: HistoryEntry<State>[] = [];
  /** Those that had ended a visit, the latest undone last. */
  #undoneEnds: GameAction[] = [];
  /** This game's start hook has been called. */
  #opened = false;
  /** The screen has gone on before that, without any show. */
  #wentOn = false;
  /** This game's result has been handed over. */
  #reported = false;
  /** Its results sheet is up, or about to be. */
  #revealed = false;
  /** What the app has last heard of it. */
  #takesDarts = true;
  /** So many of those who have joined it does know. */
  #joined = 0;

  constructor(
    readonly game: LabGame<State, Scene, View>,
    readonly around: Surroundings,
  ) {
    this.setup = new Setup(game);
    this.memory = new Memory(this);
    this.ctx = createContext(this);
    this.stage.ready.then(() => this.#showLobby());
    this.setup.choices.subscribe(() => {
      if (this.ctx.scene && !this.state.peek()) this.guard('chosen', () => game.chosen?.(this.ctx));
    });
  }

  warn(what: string, error: unknown): void {
    console.warn(`[${this.game.meta.key}] ${what}`, error);
  }

  /** Calls one of the game's hooks. One that fails is logged, and counts as having answered nothing. */
  guard<T>(hook: string, call: () => T): T | undefined {
    try {
      return call();
    } catch (error) {
      this.warn(hook, error);
      return undefined;
    }
  }

  seatOf(state: State): number {
    return this.guard('seat', () => this.game.seat?.(state)) ?? state.cur;
  }

  isOver(state: State): boolean {
    return this.guard('over', () => this.game.over?.(state)) ?? state.over;
  }

  /** Nobody can throw, so a game's own time stands still. */
  get paused(): boolean {
    return this.display.helpOpen.value || this.around.paused();
  }

  /** The one that the screen has been called to. */
  get called() {
    return this.call.called;
  }

  throwerOf(seat: number): Thrower {
    const computer = this.setup.choices.value.cpu[seat] ? 'computer' : 'person';
    return this.around.throwerOf(seat) ?? computer;
  }

  /** The state of a game that can still take a step. */
  get running(): State | null {
    const state = this.state.value;
    return state && !this.isOver(state) ? state : null;
  }

  takeRoster(roster: readonly RosterEntry[], options: LaunchOptions): void {
    if (this.state.value) return;
    this.setup.takeRoster(roster, options);
    if (!roster.length || !(options.autostart || this.around.online())) return;
    if (roster.length >= this.setup.min) this.start();
    // Nobody would throw for the seats that are missing.
    else this.around.post({ type: 'plix:setup' });
  }

  start(rematch: unknown = null): void {
    const { game, around } = this;
    const loading = game.loading?.();
    if (loading) {
      void loading.then(() => this.state.value || this.start(rematch));
      return;
    }
    if (around.online()) this.setup.setOptions(game.onlineOpts);
    const plain: GameConfig = {
      players: this.setup.players(),
      opts: LabCommon.clone(this.setup.choices.value.opts),
      seed: gameSeed(around, this.state.value !== null, rematch !== null),
      rematch,
    };
    const device = { today: around.today(), online: around.online(), ...this.memory.facts };
    const config = this.guard('prepare', () => game.prepare?.(plain, device)) ?? plain;
    const state = this.guard('init', () => game.logic.init(config));
    if (!state) return;
    around.bridge.start(game.meta.key, config.players, { title: game.meta.title, scoreOrder: this.#scoreOrder(state) });
    this.#joined = 0;
    this.#tellJoined(state);
    this.memory.beginGame();
    this.stage.rest(this.guard('uses3D', () => game.uses3D?.(config)) === false);
    this.#history = [];
    this.#undoneEnds = [];
    this.#opened = false;
    this.#jumpTo(state);
    this.#takesDarts = true;
    this.#tellPad();
    if (around.weak && this.guard('heavy', () => game.heavy?.(config))) this.stage.goFlat();
    this.#queue(state, [...this.#opening(state), this.#playing(state, null)]);
  }

  rematch(): void {
    const state = this.state.value;
    if (!state) return;
    this.handOver();
    this.start(this.guard('rematch', () => this.game.rematch?.(state)));
  }

  backToSetup(): void {
    this.#history = [];
    this.stage.rest(false);
    this.#jumpTo(null);
    this.#showLobby();
  }

  /** Answers the new state, or null when the action was refused. */
  step(action: GameAction): State | null {
    const previous = this.running;
    const state = previous && this.guard('reduce', () => this.game.logic.reduce(previous, action));
    if (!state || state === previous) return null;
    const dart = action.type === 'dart';
    const movesOn = !!this.game.movesOn?.includes(action.type);
    // Whoever is early sees the task that this step was judged on.
    if ((dart || movesOn) && this.call.isAheadOf(previous) && this.#opened) this.#skipTo(previous);
    else this.call.make(previous);
    if (!this.#history.length || !movesOn) {
      this.#history.push({ previous, action, endedVisit: false, endedOpen: false, darts: this.call.darts });
      if (this.#history.length > UNDO_DEPTH) this.#history.shift();
    }
    this.state.value = state;
    this.#tellJoined(state);
    const step = this.call.step(state, previous);
    // It comes back at once, but stays for the show of the dart that ended its use.
    if (!this.#takesDarts) this.#tellPad();
    if (!this.isOver(state)) this.memory.keepDue(state);
    this.#queue(state, [this.#playing(state, step)]);
    if (!this.#opened) this.timeline.after(UNSHOWN_MS, () => this.#goOn(state));
    if (this.timeline.behind > MOST_BEHIND) this.#catchUp();
    this.call.expect('visit');
    this.intake.flushSoon();
    return state;
  }

  awaitsDart(state: State): boolean {
    return !this.isOver(state) && this.guard('accepts', () => this.game.accepts?.(state)) !== false;
  }

  /** The last call: nobody is to throw any more. */
  finish(state: State, named: boolean): void {
    this.display.title.value = named ? this.#results(state).title : null;
    this.call.makeTold(state);
  }

  /** The task that the screen has been called to goes into the scene. */
  stageTask(): void {
    const state = this.called.peek();
    if (state && this.ctx.scene && this.#opened) this.guard('call', () => this.game.call?.(this.ctx, state));
  }

  /** Once the game is over nobody throws, and there is nothing to aim at. */
  hud(state: State | null, view: View): HudModel {
    const hud = (state && this.guard('hud', () => this.game.hud?.(state, view, this.ctx))) ?? {};
    if (!state || !this.isOver(state)) return hud;
    const title = this.display.title.value;
    const who = title ? { name: title, sub: hud.closing } : hud.finale;
    const pills = hud.pills?.map((pill) => ({ ...pill, on: false }));
    return { ...hud, who, pills, aim: undefined, button: undefined };
  }

  /** Takes a HUD button's step, if the visit on show still runs and offers it. Online, true once it has been sent. */
  press({ action, endsVisit }: HudButton): boolean {
    const { game, running, ctx } = this;
    if (this.call.visitEnded) return false;
    const wanted = JSON.stringify(action);
    const offers = (running && this.guard('offers', () => game.offers?.(running))) ?? [];
    if (!offers.some((offer) => JSON.stringify(offer) === wanted)) return false;
    // A step that only moves on is each device's own, whether it is pressed there or timed.
    if (game.movesOn?.includes(action.type)) return ctx.actLocal(action);
    const [taken, sent] = [ctx.act(action), this.around.online()];
    if (taken && endsVisit) this.endVisit();
    if (sent && endsVisit) this.call.closeVisit();
    return taken || sent;
  }

  /** The latest step has ended the visit. */
  endVisit(): void {
    const step = this.#history.at(-1);
    const wasOpen = this.around.bridge.visitEnd();
    if (step) {
      step.endedVisit = true;
      step.endedOpen ||= wasOpen;
    }
    this.call.endVisit(step?.action.type === 'dart');
  }

  /** What has ended a visit as the latest step, if that was no dart. */
  get latestEnd(): GameAction | null {
    const { action, endedVisit } = this.#history.at(-1) ?? {};
    return action && endedVisit && action.type !== 'dart' ? action : null;
  }

  /** Takes the step that had ended the visit before an undo opened it. False when there is none, or the game refuses it. */
  endVisitAgain(): boolean {
    return this.#endBy(this.#undoneEnds.pop());
  }

  #endBy(action: GameAction | undefined): boolean {
    const taken = !!action && this.ctx.act(action);
    if (taken) this.endVisit();
    return taken;
  }

  /** What the game says to an undo that it forbids now. */
  get undoRefusal() {
    const state = this.state.value;
    return (state && this.guard('undoRefusal', () => this.game.undoRefusal?.(state, this.view.value))) ?? null;
  }

  get canUndo(): boolean {
    return !this.undoRefusal && this.#history.length > 0;
  }

  /** False when the game forbids it. With nothing to take back, it counts as done. */
  undo(): boolean {
    const refusal = this.undoRefusal;
    if (refusal) {
      if (this.running) this.display.showBanner(...refusal);
      return false;
    }
    const end = this.latestEnd;
    if (end) this.#undoneEnds.push(end);
    const entry = this.#history.pop();
    if (!entry) return true;
    const now = this.state.value;
    const state = (now && this.guard('undone', () => this.game.undone?.(entry.previous, now))) ?? entry.previous;
    const restore = () => this.#restore(state);
    this.memory.undoEnd();
    this.#jumpTo(state, entry.darts);
    if (entry.action.type === 'dart') {
      this.around.bridge.undo();
      this.#takesDarts = true;
    } else this.around.bridge.stepUndone(entry.endedOpen);
    this.#tellPad();
    restore();
    // The undo has cancelled an opening that was still waiting for the scene.
    if (!this.#opened) this.#queue(state, [...this.#opening(state), ['restore', restore]]);
    return true;
  }

  /** A hidden page draws nothing, and its shows wait. */
  hide(hidden: boolean): void {
    this.timeline.hold(hidden);
    if (hidden) this.handOver();
    else if (this.timeline.behind > 0) this.#catchUp();
  }

  #goOn(state: State): void {
    if (this.#opened || this.isOver(state) || state !== this.state.peek()) return;
    this.#wentOn = true;
    this.#rest(state);
    this.call.make(state);
  }

  /** Leaves out all shows but the latest step's. */
  #catchUp(): void {
    const { newest } = this.call;
    if (!newest || !this.#opened) return;
    // Whoever was called while the scene loaded stays up.
    const called = this.called.peek() === newest.state;
    this.#skipTo(newest.previous);
    this.#queue(newest.state, [this.#playing(newest.state, newest)]);
    if (called) this.call.make(newest.state);
  }

  /** Leaves out whatever was still to be shown up to this state. The darts on show stay. */
  #skipTo(state: State): void {
    this.timeline.restart();
    this.#revealed = false;
    this.called.value = state;
    this.display.clearOverlays();
    this.#rest(state);
    this.#restore(state);
    if (this.game.clock) this.clock.start(this.timeline);
  }

  /** Nothing sounds, whatever the game's scene does to get there. */
  #restore(state: State): void {
    this.quiet = true;
    this.guard('restore', () => this.game.restore?.(this.ctx, state));
    this.stageTask();
    this.quiet = false;
  }

  dartsPerVisit(state: State): number {
    return this.guard('dartsPerVisit', () => this.game.dartsPerVisit?.(state)) ?? VISIT_DARTS;
  }

  /** Who is to throw, for the app. */
  turn(): TurnHint | null {
    const hint = this.#turn();
    if (!hint) return null;
    // Some say 0 where they wait for something else.
    const dartsPerVisit = (this.running && this.dartsPerVisit(this.running)) || VISIT_DARTS;
    return {
      ...hint,
      ...(dartsPerVisit < VISIT_DARTS && { dartsPerVisit }),
      ...(!this.call.settled && { showing: true }),
    };
  }

  #turn(): TurnHint | null {
    if (this.state.value && !this.running && this.around.online()) return this.around.bridge.rematchTurn();
    const state = this.running;
    if (!state) return null;
    if (!this.game.cpu) return { seat: this.seatOf(state), aim: { segment: 20, multiplier: 3 } };
    return this.guard('cpu', () => this.game.cpu?.(state, this.view.value)) ?? null;
  }

  /** For the host, which may not be sure which of several readings a dart was. */
  best(readings: readonly Hit[]): number | null {
    const state = this.running;
    return (state && this.guard('best', () => this.game.best?.(readings, state))) ?? null;
  }

  #scoreOrder(state: State): ScoreOrder {
    const { scoreOrder = 'high' } = this.game;
    return typeof scoreOrder === 'string' ? scoreOrder : (this.guard('scoreOrder', () => scoreOrder(state)) ?? 'high');
  }

  /** Drops whatever is queued, waiting or held, and shows this state at once. */
  #jumpTo(state: State | null, darts: Visit['darts'] = []): void {
    this.timeline.restart();
    this.intake.discardHeld();
    this.#reported = false;
    this.#revealed = false;
    this.#wentOn = false;
    this.state.value = state;
    this.call.restart(state, darts);
    if (state) this.#rest(state);
    this.display.clearOverlays();
    this.display.screen.value = state ? 'play' : 'setup';
    if (state && this.game.clock) this.clock.start(this.timeline);
  }

  #timeOut(): void {
    const state = this.running;
    if (state) this.#endBy(this.guard('timeOut', () => this.game.clock?.timeOut(state)));
  }

  /** While no dart counts, as between duels, the app's pad would only take room from the game's own screen. */
  #tellPad(): void {
    const state = this.running;
    const on = !state || this.awaitsDart(state);
    if (on === this.#takesDarts) return;
    this.#takesDarts = on;
    this.around.post({ type: 'plix:entry', on });
  }

  #tellJoined(state: State): void {
    const joined = this.guard('joined', () => this.game.joined?.(state)) ?? [];
    const players = joined.slice(this.#joined);
    if (players.length) this.around.post({ type: 'plix:joined', players });
    this.#joined = joined.length;
  }

  #rest(state: State): void {
    this.view.value = this.guard('view', () => this.game.view?.(state));
    this.display.redraw();
  }

  #showLobby(): void {
    if (this.ctx.scene && !this.state.value) this.guard('lobby', () => this.game.lobby?.(this.ctx));
  }

  #opening(state: State): Cue[] {
    const start = () => {
      this.#opened = true;
      return this.game.start?.(this.ctx, state);
    };
    return [
      ['engine', () => this.stage.open],
      ['start', start],
      ['call', () => this.stageTask()],
      // Played again after a restart, an online match brings all its darts before the scene has loaded.
      ['catch up', () => void ((this.#wentOn || this.timeline.behind > MOST_BEHIND) && this.#catchUp())],
    ];
  }

  #playing(state: State, step: Step<State> | null): Cue {
    const { previous = null } = step ?? {};
    const silent = !previous && !state.events.length;
    const play = () => {
      this.beside = [];
      this.call.begin(step);
      return silent ? 0 : this.game.play?.(this.ctx, state.events, state, previous);
    };
    return ['play', play];
  }

  #queue(state: State, cues: Cue[]): void {
    const rest: Cue[] = [
      ['read', () => this.call.read(state)],
      ['call', () => this.ctx.call(state)],
      ['beside', () => Promise.all(this.beside)],
    ];
    this.timeline.queue([...cues, ...rest], () => {
      this.#rest(state);
      if (this.isOver(state)) this.finish(state, true);
      else this.call.make(state);
      if (!this.timeline.idle) return;
      this.#tellPad();
      this.handOver();
    });
  }

  /** Counts a finished game, once. Its results wait for the last moment's show. */
  handOver(): void {
    const state = this.state.value;
    if (!state || this.running) return;
    if (!this.#reported) this.#report(state);
    if (this.#revealed || !this.timeline.idle) return;
    this.#revealed = true;
    const delay = this.display.outcome.value?.results.delay ?? RESULTS_DELAY_MS[this.ctx.scene ? 'scene' : 'flat'];
    this.timeline.after(delay, () => (this.display.screen.value = 'over'));
  }

  #results(state: State): GameResults {
    return this.guard('results', () => this.game.results?.(state, this.memory.kept)) ?? NO_RESULTS;
  }

  #report(state: State): void {
    this.#reported = true;
    this.memory.keepEnd(state);
    const results = this.#results(state);
    this.around.bridge.finish(results.finish ?? []);
    this.display.outcome.value = { results, ...this.memory.count(state, results, this.#scoreOrder(state)) };
  }
}
