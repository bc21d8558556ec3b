import { batch, computed, signal } from '@preact/signals';
import { BULL } from '../../../common/dart';
import { readDart } from '../../../common/dart-reader';
import { Emitter } from '../../../common/emitter';
import { appended } from '../../../common/lists';
import { TimerSet } from '../../../common/time';
import type { RosterEntry, TurnHint } from '../../../contract/launch';
import type { BannerLook } from '../../../ui/banner';
import type { Bridge } from '../../bridge';
import type { Recipe } from '../../sound/recipe';
import { LineUp } from './line-up';
import type { PageSettings } from './pages';
import { Projector } from './projector';
import { Reel } from './reel';
import { Stream } from './stream';
import type { Film, PageDart, PageGame, PageState, Presenter, Sequel, Step } from './types';

const AUTOSTART_MS = 60;
const FILM_LOOK_MS = 50;

/** Everything outside the page's own rules that the frame speaks to. */
export interface Surroundings {
  bridge: Pick<
    Bridge,
    'start' | 'dart' | 'visitEnd' | 'stepUndone' | 'undo' | 'finish' | 'options' | 'online' | 'rematchTurn'
  > | null;
  hostSeed(): number;
  /** Tells the host that a leg's result has taken the place of the play screen, or that play is back. */
  playScreen(on: boolean): void;
  showBanner(text: string, sub: string, ms: number, look: BannerLook): void;
  hideBanner(): void;
  wakeAudio(): void;
  sound(recipe: Recipe): void;
}

interface Snapshot<State> {
  state: State;
  /** Pushed by a counted dart, not by a step such as END VISIT. */
  dart: boolean;
  /** That step ended an open visit. */
  endedVisit: boolean;
  streamPosition: number | null;
}

/** What the rules have done and the screen has yet to show, which stays `on` the state before it. */
interface Late<State> {
  on: State;
  show(): void;
}

/** Runs a page game: takes its darts, paces its steps, keeps its undo stack and reports to the host. */
export class Frame<State extends PageState, Event> implements Presenter {
  readonly state;
  readonly lineUp: LineUp;
  /** The state to show. It may linger on a moment that the rules have already left, until the next dart. */
  readonly screen = computed(() => this.#late.value[0]?.on ?? this.state.value);
  readonly canUndo = computed(() => this.#snapshots.value.length > 0);
  /** How fast the films run. A 3D view keeps step with them. */
  readonly pace = signal(1);
  readonly #shown: Emitter<[event: unknown, state: PageState]>;
  readonly #interrupted: Emitter;
  /** What the rules have done and the screen has yet to show. */
  readonly #late = signal<readonly Late<State>[]>([]);
  readonly #snapshots = signal<readonly Snapshot<State>[]>([]);
  readonly #timers = new TimerSet();
  readonly #films: Projector | Reel;
  readonly #stream: Stream;
  /** The rule step behind the pause that runs. */
  #sequel: Sequel<State, Event> | undefined;

  constructor(
    readonly page: PageSettings,
    readonly game: PageGame<State, Event>,
    private readonly around: Surroundings,
  ) {
    this.lineUp = new LineUp(page.seats, game.defaultNames);
    this.#shown = new Emitter(`[${page.tag}] event`);
    this.#interrupted = new Emitter(`[${page.tag}] interruption`);
    this.#films = page.showsAll ? new Reel(page.tag, (speed) => (this.pace.value = speed)) : new Projector(page.tag);
    this.#stream = new Stream(() => (page.stream && this.online ? around.hostSeed() ^ page.stream.salt : null));
    this.state = signal(game.lobby(this.#stream.random, null));
  }

  get online(): boolean {
    return !!this.page.online && !!this.around.bridge?.online;
  }

  turn(): TurnHint | null {
    const state = this.state.value;
    if (state.phase === 'over' && this.online) {
      const rematch = this.around.bridge?.rematchTurn() ?? null;
      return rematch && this.#late.value.length > 0 ? { ...rematch, showing: true } : rematch;
    }
    const between = state.phase === 'between' && this.online;
    const hint = this.#playing || between ? this.game.turn(state) : null;
    if (hint && between) return { ...hint, between };
    return hint && this.#lags ? { ...hint, showing: true } : hint;
  }

  /** Where every road of a dart ends. */
  handleDart(raw: unknown): void {
    const dart = readDart(raw, this.page.dialect);
    if (!dart) {
      console.warn(`[${this.page.tag}] Unrecognised dart:`, raw);
      return;
    }
    this.around.wakeAudio();
    const { phase } = this.state.value;
    if (phase === 'setup') this.#dartAtSetup(dart);
    else if (phase === 'over') this.#dartAtEnd(dart);
    else if (phase === 'between') this.moveOn();
    else if (this.#playing) this.#dartInPlay(dart);
  }

  takeRoster(roster: readonly RosterEntry[]): void {
    const atSetup = () => this.state.value.phase === 'setup';
    if (!atSetup() || !roster.length) return;
    const options = this.around.bridge?.options ?? {};
    this.lineUp.take(roster);
    for (const choice of this.game.choices ?? []) choice.take(options);
    this.game.takeOptions?.(options);
    if (options.autostart || this.online) this.later(AUTOSTART_MS, () => atSetup() && this.start());
  }

  /** Starts a game, which from the end screen is a rematch. */
  start(): void {
    const { key, title, scoreOrder } = this.page;
    const { names } = this.lineUp;
    const last = this.state.value.phase === 'over' ? this.state.value : null;
    const players = names.map((name) => ({ name }));
    this.around.wakeAudio();
    if (key) this.around.bridge?.start(key, players, { title, scoreOrder });
    const seed = this.online ? this.around.hostSeed() : null;
    this.#beginAfresh(this.game.begin(names, this.#stream.random, last, seed));
  }

  /** From one leg to the next. No undo reaches back over it: a dart thrown again would be lost on the result. */
  moveOn(): void {
    const { value } = this.state;
    if (value.phase !== 'between' || !this.game.moveOn) return;
    this.around.wakeAudio();
    this.#beginAfresh(this.game.moveOn(value, this.#stream.random));
  }

  backToSetup(): void {
    this.#beginAfresh({ state: this.game.lobby(this.#stream.random, this.state.value) });
  }

  endVisit(): void {
    if (!this.#lags) this.passTurn();
  }

  /** Ends the visit in play, whatever the screen still shows; false when there is none. */
  passTurn(): boolean {
    const step = this.#playing ? this.game.endVisit?.(this.state.value, this.#stream.random) : undefined;
    this.#undoable(step);
    return !!step;
  }

  finishNow(): void {
    if (this.#playing) this.#undoable(this.game.finishNow?.(this.state.value));
  }

  /** Fails where there is no game to undo in, so that the host can say so. True when it has undone an END VISIT. */
  undo(): boolean {
    const { phase } = this.state.value;
    if (phase === 'setup' || (phase === 'over' && this.page.endIsFinal)) throw new Error('No game is running');
    const snapshot = this.#snapshots.value.at(-1);
    if (!snapshot) return false;
    if (snapshot.dart) this.around.bridge?.undo();
    else this.around.bridge?.stepUndone(snapshot.endedVisit);
    if (this.page.stream?.rewinds) this.#stream.position = snapshot.streamPosition;
    batch(() => {
      this.#interrupt();
      this.#snapshots.value = this.#snapshots.value.slice(0, -1);
      this.#enter(snapshot.state);
      this.game.undone?.(this, snapshot.state);
    });
    return !snapshot.dart;
  }

  banner(text: string, sub: string, look: string | BannerLook = {}, ms = this.page.bannerMs): void {
    this.around.showBanner(text, sub, ms, typeof look === 'string' ? { colour: look } : look);
  }

  sound(recipe: Recipe): void {
    this.around.sound(recipe);
  }

  later(ms: number, action: () => void): void {
    this.#timers.after(ms, () => batch(action));
  }

  /** Hands each event, as it is shown, to the 3D view as well. Answers a function that ends this. */
  onShown(listener: (event: Event, state: State) => void): () => void {
    return this.#shown.on(listener as (event: unknown, state: PageState) => void);
  }

  /** Tells a 3D view to drop what it still shows, before an undo or another game. Answers a function that ends this. */
  onInterrupted(listener: () => void): () => void {
    return this.#interrupted.on(listener);
  }

  film(film: Film, skipped?: () => void): void {
    this.#films.show(film, skipped);
  }

  /** For a page that is hidden, or back. */
  hold(on: boolean): void {
    if (this.#films instanceof Reel) this.#films.hold(on);
  }

  get #playing(): boolean {
    return this.state.value.phase === 'play' && !this.#sequel;
  }

  /** Offline: the last dart of a visit is still being read. */
  get #lags(): boolean {
    return !this.online && this.#late.value.length > 0;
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
    const hint = this.game.turn(state);
    if (!hint) return;
    batch(() => {
      this.#catchUp();
      // What it says is of an earlier dart. Where every film is played, the banner is a part of one.
      if (!this.page.showsAll) this.around.hideBanner();
      this.#snapshot(true);
      this.around.bridge?.dart(hint.seat, dart);
      this.#run(this.game.play(state, dart, this.#stream.random));
    });
  }

  #undoable(step: Step<State, Event> | undefined): void {
    if (!step) return;
    batch(() => {
      this.#catchUp();
      this.#snapshot(false);
      this.#run(step);
    });
  }

  #catchUp(): void {
    for (const late of this.#late.value) this.#show(late);
  }

  #snapshot(dart: boolean): void {
    const snapshot = { state: this.state.value, dart, endedVisit: false, streamPosition: this.#stream.position };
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
    this.#films.clear();
    this.#sequel = undefined;
    this.#late.value = [];
    this.#interrupted.emit();
    this.around.hideBanner();
  }

  #run({ state, events = [], visitEnded, next }: Step<State, Event>, lagMs = 0, filmMs = 0): void {
    const before = this.state.value;
    const show = () => {
      if (state.phase === 'over' || state.phase === 'between') this.around.hideBanner();
      for (const event of events) {
        this.game.show(event, state, this);
        this.#shown.emit(event, state);
      }
    };
    this.#enter(state);
    this.#sequel = next;
    if (visitEnded) this.#visitEnded();
    if (state.phase === 'over') this.#report(state);
    if (lagMs) this.#linger(before, lagMs, filmMs, show);
    else show();
    if (!next) return;
    if (this.online || next.passesTurn) this.#run(next.step(), lagMs + (next.lagMs ?? 0), next.filmMs);
    else this.#pause(next);
  }

  #visitEnded(): void {
    const wasOpen = !!this.around.bridge?.visitEnd();
    const step = this.#snapshots.value.at(-1);
    if (step) step.endedVisit ||= wasOpen;
  }

  #pause(next: Sequel<State, Event>): void {
    this.later(next.pauseMs, () => this.#afterFilms(next.filmMs ?? 0, () => this.#run(next.step())));
  }

  /** Ends and counts a game whose last pause still runs. The page is closing, so its events aren't shown. */
  handOver(): void {
    for (let next = this.#sequel; next; ) {
      const { state, next: later } = next.step();
      next = later;
      if (state.phase !== 'over') continue;
      this.#interrupt();
      this.#enter(state);
      this.#report(state);
    }
  }

  #afterFilms(limitMs: number, action: () => void): void {
    if (limitMs <= 0 || this.#films.idle) action();
    else this.later(FILM_LOOK_MS, () => this.#afterFilms(limitMs - FILM_LOOK_MS, action));
  }

  #enter(state: State): void {
    const was = this.state.value.phase;
    this.state.value = state;
    if ((was === 'between') !== (state.phase === 'between')) this.around.playScreen(state.phase !== 'between');
  }

  #linger(on: State, ms: number, filmMs: number, then: () => void): void {
    const late = { on, show: then };
    this.#late.value = [...this.#late.value, late];
    this.later(ms, () => this.#afterFilms(filmMs, () => this.#show(late)));
  }

  #show(late: Late<State>): void {
    if (!this.#late.value.includes(late)) return;
    this.#late.value = this.#late.value.filter((other) => other !== late);
    late.show();
  }

  #report(state: State): void {
    this.around.bridge?.finish(this.game.results(state), this.page.endIsFinal);
  }
}
