import { batch, computed, signal } from '@preact/signals';
import { BULL } from '../../../common/dart';
import { appended } from '../../../common/lists';
import { TimerSet } from '../../../common/time';
import { GAME_ROWS } from '../../../contract/games';
import type { RosterEntry, TurnHint } from '../../../contract/launch';
import type { Bridge } from '../../bridge';
import type { Recipe } from '../../sound/recipe';
import { LineUp } from './line-up';
import type { PageSettings } from './pages';
import { type PageDart, parse } from './parse';
import { Stream } from './stream';
import type { PageGame, PageState, Presenter, Step } from './types';

const AUTOSTART_MS = 60;

/** Everything outside the page's own rules that the frame speaks to. */
export interface Surroundings {
  bridge: Pick<Bridge, 'start' | 'dart' | 'visitEnd' | 'undo' | 'finish' | 'options' | 'online' | 'rematchTurn'> | null;
  hostSeed(): number;
  showBanner(text: string, sub: string, ms: number, look: { colour?: string }): void;
  hideBanner(): void;
  wakeAudio(): void;
  sound(recipe: Recipe): void;
}

interface Snapshot<State> {
  state: State;
  /** Pushed by a counted dart, not by a step such as END VISIT. */
  dart: boolean;
  streamPosition: number | null;
}

/** Runs a page game: takes its darts, paces its steps, keeps its undo stack and reports to the host. */
export class Frame<State extends PageState, Event> implements Presenter {
  readonly state;
  readonly lineUp: LineUp;
  /** The state for a 3D view to draw: online it lingers on a moment that the rules have already left. */
  readonly picture = computed(() => this.#lingering.value ?? this.state.value);
  readonly canUndo = computed(() => this.#snapshots.value.length > 0);
  readonly #lingering = signal<State | null>(null);
  readonly #snapshots = signal<readonly Snapshot<State>[]>([]);
  readonly #timers = new TimerSet();
  readonly #stream: Stream;
  #paused = false;
  #reported = false;

  constructor(
    readonly page: PageSettings,
    readonly game: PageGame<State, Event>,
    private readonly around: Surroundings,
  ) {
    this.lineUp = new LineUp(page.seats, game.defaultNames);
    this.#stream = new Stream(() => (page.stream && this.online ? around.hostSeed() ^ page.stream.salt : null));
    this.state = signal(game.lobby(this.#stream.random, null));
  }

  get online(): boolean {
    return !!this.page.online && !!this.around.bridge?.online;
  }

  turn(): TurnHint | null {
    const state = this.state.value;
    if (state.phase === 'over' && this.online) return this.around.bridge?.rematchTurn() ?? null;
    return this.#playing ? this.game.turn(state) : null;
  }

  /** Where every road of a dart ends. */
  handleDart(raw: unknown): void {
    const dart = parse(raw, this.page.dialect);
    if (!dart) {
      console.warn(`[${this.page.tag}] Unrecognised dart:`, raw);
      return;
    }
    this.around.wakeAudio();
    const { phase } = this.state.value;
    if (phase === 'setup') this.#dartAtSetup(dart);
    else if (phase === 'over') this.#dartAtEnd(dart);
    else if (this.#playing) this.#dartInPlay(dart);
  }

  takeRoster(roster: readonly RosterEntry[]): void {
    const atSetup = () => this.state.value.phase === 'setup';
    if (!atSetup() || !roster.length) return;
    const options = this.around.bridge?.options ?? {};
    this.lineUp.take(roster);
    this.game.takeOptions?.(options);
    if (options.autostart || this.online) this.later(AUTOSTART_MS, () => atSetup() && this.start());
  }

  /** Starts a game, which from the end screen is a rematch. */
  start(): void {
    const { key, scoreOrder } = this.page;
    const { names } = this.lineUp;
    const last = this.state.value.phase === 'over' ? this.state.value : null;
    const title = GAME_ROWS.find((row) => row.key === key)?.title;
    const players = names.map((name) => ({ name }));
    this.around.wakeAudio();
    this.#reported = false;
    if (key) this.around.bridge?.start(key, players, { title, scoreOrder });
    this.#beginAfresh(this.game.begin(names, this.#stream.random, last));
  }

  backToSetup(): void {
    this.#beginAfresh({ state: this.game.lobby(this.#stream.random, this.state.value) });
  }

  endVisit(): void {
    if (this.#playing) this.#undoable(this.game.endVisit?.(this.state.value, this.#stream.random));
  }

  finishNow(): void {
    if (this.#playing) this.#undoable(this.game.finishNow?.(this.state.value));
  }

  undo(): void {
    const snapshot = this.#snapshots.value.at(-1);
    if (!snapshot || (this.page.endIsFinal && this.state.value.phase === 'over')) return;
    if (snapshot.dart) this.around.bridge?.undo();
    if (this.page.stream?.rewinds) this.#stream.position = snapshot.streamPosition;
    batch(() => {
      this.#interrupt();
      this.#snapshots.value = this.#snapshots.value.slice(0, -1);
      this.state.value = snapshot.state;
    });
  }

  banner(text: string, sub: string, colour?: string, ms = this.page.bannerMs): void {
    this.around.showBanner(text, sub, ms, { colour });
  }

  sound(recipe: Recipe): void {
    this.around.sound(recipe);
  }

  later(ms: number, action: () => void): void {
    this.#timers.after(ms, () => batch(action));
  }

  get #playing(): boolean {
    return this.state.value.phase === 'play' && !this.#paused;
  }

  #dartAtSetup({ segment }: PageDart): void {
    const { setupDart, seats } = this.page;
    if (this.online || setupDart === 'ignored') return;
    if (setupDart === 'starts' || segment === BULL) this.start();
    else if (segment >= seats.least && segment <= seats.most) this.lineUp.count.value = segment;
  }

  #dartAtEnd({ segment }: PageDart): void {
    const endDart = this.online ? 'bull' : this.page.endDart;
    if (segment === BULL && endDart !== 'ignored') this.start();
    else if (segment === 0 && endDart === 'bull-or-miss') this.backToSetup();
  }

  #dartInPlay(dart: PageDart): void {
    const state = this.state.value;
    const { random } = this.#stream;
    const movedOn = this.game.moveOn?.(state, random);
    const hint = this.game.turn(state);
    batch(() => {
      this.#lingering.value = null;
      if (movedOn) this.#run(movedOn);
      else if (hint) {
        this.#snapshot(true);
        this.around.bridge?.dart(hint.seat, dart);
        this.#run(this.game.play(state, dart, random));
      }
    });
  }

  #undoable(step: Step<State, Event> | undefined): void {
    if (!step) return;
    this.#snapshot(false);
    batch(() => this.#run(step));
  }

  #snapshot(dart: boolean): void {
    const snapshot = { state: this.state.value, dart, streamPosition: this.#stream.position };
    this.#snapshots.value = appended(this.#snapshots.value, snapshot, this.page.undoDepth);
  }

  #beginAfresh(step: Step<State, Event>): void {
    batch(() => {
      this.#interrupt();
      this.#snapshots.value = [];
      this.#run(step);
    });
  }

  /** Calls off all that was still to come, rule steps and show alike. */
  #interrupt(): void {
    this.#timers.cancel();
    this.#paused = false;
    this.#lingering.value = null;
    this.around.hideBanner();
  }

  #run({ state, events = [], visitEnded, next }: Step<State, Event>, lagMs = 0): void {
    const before = this.state.value;
    const show = () => {
      for (const event of events) this.game.show(event, state, this);
    };
    this.state.value = state;
    this.#paused = !!next;
    if (visitEnded) this.around.bridge?.visitEnd();
    if (state.phase === 'over') this.#report(state);
    if (lagMs) this.#linger(before, lagMs, show);
    else show();
    if (!next) return;
    if (this.online) this.#run(next.step(), lagMs + (next.lagMs ?? 0));
    else this.later(next.pauseMs, () => this.#run(next.step()));
  }

  #linger(on: State, ms: number, then: () => void): void {
    this.#lingering.value ??= on;
    this.later(ms, () => {
      if (this.#lingering.value === on) this.#lingering.value = null;
      then();
    });
  }

  /** Once a game, even when its last dart is undone and thrown again. */
  #report(state: State): void {
    if (!this.#reported) this.around.bridge?.finish(this.game.results(state));
    this.#reported = true;
  }
}
