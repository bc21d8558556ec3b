import { batch, effect, signal } from '@preact/signals';
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { isRecord } from '../../../common/guard';
import { appended, at } from '../../../common/lists';
import { mulberry32 } from '../../../common/random';
import type { Store } from '../../../common/storage';
import type { LaunchOptions, RosterEntry, TurnHint } from '../../../contract/launch';
import type { GameMessage } from '../../../contract/messages';
import { hideBanner } from '../../../ui/banner';
import type { Bridge } from '../../bridge';
import { parse } from '../../show/parse';
import { Stage } from '../../show/stage';
import { Timeline } from '../../show/timeline';
import type { LabDart } from '../../show/types';
import { VisitClock } from '../../show/visit-clock';
import type { Recipe } from '../../sound/recipe';
import { LineUp } from '../frame/line-up';
import { aimOf, luckOf } from './computer';
import { Display, NO_DARTS, type Visit } from './display';
import { ANSWER_MS, cpuDeal, feed, newGame, reduce, standings } from './logic';
import meta from './meta.json';
import { ask, dress, playShow, restage } from './show';
import { SOUNDS } from './sounds';
import type { StealAction, StealState } from './state';
import type { Studio } from './studio';
import { Tonight } from './tonight';
import { COLORS } from './words';

const PACE_KEY = 'plix-steal-pace';
const PACES = { normal: 0.6, quick: 0.4 } as const;
export type Pace = keyof typeof PACES;

const UNDO_DEPTH = 300;
const HURRIED_S = 10;
/** With more shows waiting than this, only the latest is worth showing. */
const MOST_BEHIND = 6;
const POUND = 100;
/** In place of a shared seed that is missing. */
const NO_SEED = 7;

/** All that the game knows of the page, the device and the app around it. */
export interface Surroundings {
  bridge: Pick<Bridge, 'start' | 'counted' | 'dart' | 'visitEnd' | 'undo' | 'stepUndone' | 'finish' | 'rematchTurn'>;
  online(): boolean;
  hostSeed(): number;
  /** Nobody can throw now. */
  paused(): boolean;
  post(message: GameMessage): void;
  sound(recipe: Recipe): void;
  /** Lasts until the app is closed. */
  tonight: Store;
  device: Store;
}

interface HistoryEntry {
  state: StealState;
  visit: Visit;
  /** Null where it was a dart. */
  answer: StealAction | null;
}

/**
 * Runs the game: takes its darts and answers, keeps its undo history and reports to the app. The rules are always at the
 * newest dart; the show of their events follows in its own time.
 */
export class Game {
  readonly display = new Display();
  readonly lineUp = new LineUp({ least: meta.min, usual: meta.def, most: meta.max });
  readonly pace;
  readonly timeline = new Timeline(
    (name, error) => console.warn(`[${meta.key}] ${name}`, error),
    (speed) => {
      const scene = this.scene;
      if (scene) scene.speed = speed;
    },
  );
  readonly stage = new Stage<Studio>((error) =>
    console.warn(`[${meta.key}] 3D unavailable, using the flat board`, error),
  );
  /** Seconds left to answer an offer. */
  readonly secondsLeft = signal<number | null>(null);
  readonly #state = signal<StealState | null>(null);
  readonly #clock = new VisitClock({
    limit: () => this.#answerLimit(),
    still: () => !this.timeline.idle || this.display.helpOpen.value || this.around.paused(),
    onChange: (left) => {
      this.secondsLeft.value = left;
      if (left && left <= HURRIED_S) this.around.sound(SOUNDS.tick);
    },
    timeOut: () => this.#act({ type: 'timeout' }),
  });
  readonly #tonight: Tonight;
  #history: readonly HistoryEntry[] = [];
  /** The latest that an undo has taken back. */
  #undoneAnswer: StealAction | null = null;
  #computers: readonly RosterEntry['cpu'][] = [];
  /** For the computers' picks. */
  #seed = 0;
  #reported = false;

  constructor(readonly around: Surroundings) {
    this.#tonight = new Tonight(around.tonight);
    this.pace = signal<Pace>(around.device.get(PACE_KEY) === 'quick' ? 'quick' : 'normal');
    effect(() => {
      const scene = this.stage.scene.value;
      if (scene) scene.tempo = 1 / PACES[this.pace.value];
    });
    this.stage.scene.subscribe((scene) => scene && dress(this));
  }

  /** The rules' newest state, which the screen may be behind. */
  get state(): StealState | null {
    return this.#state.value;
  }

  get scene(): Studio | null {
    return this.stage.scene.peek();
  }

  get online(): boolean {
    return this.around.online();
  }

  /** A time on the set at the chosen pace. */
  paced(ms: number): number {
    return Math.round(ms * PACES[this.pace.value]);
  }

  setPace(pace: Pace): void {
    this.pace.value = pace;
    this.around.device.set(PACE_KEY, pace);
  }

  isComputer(seat: number): boolean {
    return !!this.state?.players[seat]?.cpu;
  }

  takeRoster(roster: readonly RosterEntry[], options: LaunchOptions): void {
    if (this.state || !roster.length) return;
    this.lineUp.take(roster);
    this.#computers = roster.map(({ cpu }) => cpu);
    if (options.autostart || this.online) this.start();
  }

  start(): void {
    const { bridge } = this.around;
    const { names } = this.lineUp;
    const players = names.map((name, seat) => ({
      name,
      hero: seat,
      color: at(COLORS, seat),
      cpu: this.#computers[seat],
    }));
    // An online rematch starts inside a dart, whose draws both devices share.
    const shared = this.online && !this.state;
    const seed = this.around.hostSeed() || NO_SEED;
    const state = reduce(null, newGame(players, shared ? mulberry32(seed) : Math.random));
    if (!state) return;
    this.#seed = this.online ? seed : Math.floor(Math.random() * 2 ** 32);
    this.#history = [];
    this.#undoneAnswer = null;
    this.#reported = false;
    bridge.start(
      meta.key,
      players.map(({ name }) => ({ name })),
      { title: meta.title, scoreOrder: 'high' },
    );
    this.#tonight.beginGame(bridge.counted());
    this.#jumpTo(state, NO_DARTS);
    this.#show(state);
  }

  backToSetup(): void {
    this.timeline.restart();
    this.#history = [];
    batch(() => {
      this.#state.value = null;
      this.display.clear();
      this.display.screen.value = 'setup';
    });
    restage(this);
  }

  handleDart(raw: unknown): void {
    const dart = parse(raw);
    if (!dart || this.#usedAsButton(dart)) return;
    const state = this.state;
    if (!state || state.mode === 'over') return;
    if (this.#bankerIsComing && !this.online) {
      this.around.sound(SOUNDS.nothing);
      return;
    }
    // Whoever pulls their darts out or tries the pad while a computer is called up does not throw for it.
    const byHand = isRecord(raw) && (raw.src === 'tap' || raw.src === 'board');
    if (state.mode === 'handover' && this.isComputer(state.cur) && byHand && !this.online) return;
    // Played again after a restart, an online game brings all its darts at once.
    if (this.timeline.behind > MOST_BEHIND) this.#jumpTo(state, this.display.visit.value);
    batch(() => this.#play(state, dart));
  }

  /** By a tap, which the other device of an online game would not learn of. */
  answer(deal: boolean): void {
    const { state } = this;
    if (state && !this.online && this.display.call.value?.amount && !this.isComputer(state.cur))
      this.#act({ type: 'answer', deal });
  }

  /** The call of the next player has been seen. */
  passOn(): void {
    const state = this.state;
    const next = state && reduce(state, { type: 'next' });
    if (!next || next === state) return;
    this.display.nextUp.value = null;
    this.#state.value = next;
    this.#show(next);
  }

  /** Part of the show: the pace shortens it, and so does a show that has fallen behind. */
  wait(ms: number): Promise<void> {
    return this.timeline.wait(this.paced(ms));
  }

  /** Fails where there is no game to undo in, so that the host can say so. True when it has undone an answer. */
  undo(): boolean {
    if (!this.state) throw new Error('No game is running');
    const entry = this.#history.at(-1);
    if (!entry) return false;
    this.#history = this.#history.slice(0, -1);
    if (entry.answer) {
      this.#undoneAnswer = entry.answer;
      this.around.bridge.stepUndone(false);
    } else this.around.bridge.undo();
    this.#reported = false;
    this.#tonight.undoEnd();
    const { phase, thrown } = at(entry.state.players, entry.state.cur);
    this.#jumpTo(entry.state, phase === 'open' && !thrown ? NO_DARTS : entry.visit);
    return !!entry.answer;
  }

  /** For a correction: an offer that stood declined is declined again. One that was accepted may be another sum now. */
  answerAgain(): boolean {
    const answer = this.#undoneAnswer;
    return !!answer && !(answer.type === 'answer' && answer.deal) && this.#act(answer);
  }

  /** Who throws. A computer also gets its aim, and waits until the screen has caught up. */
  turn(): TurnHint | null {
    const { state } = this;
    if (!state) return null;
    if (this.#bankerIsComing) {
      if (this.online) return { seat: state.cur, pause: true };
      // A correction that is to answer him again waits for no show.
      return this.#undoneAnswer && { seat: state.cur, showing: true };
    }
    if (state.mode === 'over') return this.online ? this.around.bridge.rematchTurn() : null;
    const hint: TurnHint = { seat: state.cur };
    if (this.isComputer(state.cur)) hint.aim = aimOf(state, this.#seed);
    return this.timeline.idle && this.display.nextUp.value === null ? hint : { ...hint, showing: true };
  }

  /** Counts a finished game, once. */
  report(): void {
    const { state } = this;
    if (state?.mode !== 'over' || this.#reported) return;
    this.#reported = true;
    const rows = standings(state);
    this.display.leaders.value = this.#tonight.count(rows);
    this.around.bridge.finish(
      rows.map(({ seat, placed, amount }) => ({ seat, placed, score: Math.round(amount / POUND) })),
    );
  }

  /** A hidden page draws nothing, and its show waits. */
  hide(hidden: boolean): void {
    this.timeline.hold(hidden);
  }

  /** Nobody answers an offer that they haven't seen. */
  get #bankerIsComing(): boolean {
    const { state, display } = this;
    return (
      state?.mode === 'turn' &&
      state.players[state.cur]?.phase === 'offer' &&
      !this.isComputer(state.cur) &&
      !display.call.value?.open
    );
  }

  #answerLimit() {
    const player = this.state?.players[this.state.cur];
    if (!player || this.online || player.phase !== 'offer' || player.cpu) return null;
    return { key: `${this.state?.cur} ${player.offers.length}`, seconds: ANSWER_MS / 1000 };
  }

  /** Outside play a dart closes the help sheet, and a bull starts the next game. */
  #usedAsButton({ segment }: LabDart): boolean {
    const { helpOpen, screen } = this.display;
    const closesHelp = helpOpen.value;
    helpOpen.value = false;
    // Sheets open and close on each device by itself, so online only the rules may decide.
    const atSheet = this.online ? this.state?.mode === 'over' : screen.value !== 'play';
    if (closesHelp && !this.online) return true;
    if (atSheet && segment === BULL) {
      this.report();
      this.start();
    }
    return atSheet;
  }

  #play(before: StealState, dart: LabDart): void {
    const { bridge } = this.around;
    const { cur } = before;
    const { phase } = at(before.players, cur);
    const shown = this.display.visit.value;
    const after = feed(before, dart);
    bridge.dart(cur, dart);
    this.#history = appended(this.#history, { state: before, visit: shown, answer: null }, UNDO_DEPTH);

    const carried = after.events.some(({ t }) => t === 'carry');
    const darts = [...(shown.ended || carried || before.mode === 'handover' ? [] : shown.darts), dart];
    const now = at(after.players, cur).phase;
    const stays = after.mode === 'turn' && after.cur === cur;
    const goesOn = stays && now === (carried ? 'open' : phase);
    const ended = !goesOn || darts.length >= VISIT_DARTS;
    this.display.nextUp.value = null;
    this.display.visit.value = { darts, ended };
    if (ended) bridge.visitEnd();
    if (stays && (carried || phase === 'open')) ask(this, after);
    else if (before.mode === 'handover') {
      hideBanner();
      ask(this, before);
    }
    this.#enter(after);
  }

  #act(action: StealAction): boolean {
    const { state } = this;
    const after = state && reduce(state, action);
    if (!after || after === state) return false;
    this.#history = appended(this.#history, { state, visit: this.display.visit.value, answer: action }, UNDO_DEPTH);
    this.#undoneAnswer = null;
    this.#enter(after);
    return true;
  }

  /** Computers answer the banker within the step that makes him call. */
  #enter(state: StealState): void {
    const { cur, players } = state;
    const offers = players[cur]?.offers.length ?? 0;
    const deal = this.isComputer(cur) ? cpuDeal(state, luckOf(this.#seed, cur, offers, 1)) : null;
    const answered = deal === null ? null : reduce(state, { type: 'answer', deal, by: 'cpu' });
    const latest = answered ?? state;
    this.#state.value = latest;
    this.#show(state, ...(answered ? [answered] : []));
    if (this.online) this.report();
    if (this.isComputer(cur) && !this.isComputer(latest.cur)) this.timeline.hurry();
  }

  #show(...steps: StealState[]): void {
    this.timeline.queue(
      steps.map((state) => ['show', () => playShow(this, state.events, state)] as const),
      () => (this.display.state.value = steps.at(-1) ?? null),
    );
  }

  /** Drops whatever is still to be shown, and stands at this state at once. */
  #jumpTo(state: StealState, visit: Visit): void {
    this.timeline.restart();
    this.#clock.start(this.timeline);
    batch(() => {
      this.#state.value = state;
      this.display.clear();
      this.display.visit.value = visit;
      this.display.screen.value = 'play';
    });
    restage(this);
  }
}
