import { signal } from '@preact/signals';
import { VISIT_DARTS } from '../../../common/dart';
import type { KitContext, LabDart, LabGame, LabState } from '../kit/types';
import type { Display, Visit } from './display';
import type { Runner } from './runner';

/** By then the next task should be on the screen, or the show hurries: in the same visit, and when somebody else is up. */
const CALL_MS = { task: { visit: 1000, turn: 1400 }, question: { visit: 2000, turn: 3400 } };
/** The last news has its whole time if the next task is still called by then. */
const READ_BY_MS = { task: 3000, question: 4500 };

/**
 * How long each news of a dart stands before the next one covers it, and until when after the dart: later, people would
 * wait for the next task. A scene shows by itself much of what a banner says.
 */
const GLANCE = {
  scene: { ms: 500, by: { visit: 1300, turn: 2500, question: 4200 } },
  flat: { ms: 700, by: { visit: 1300, turn: 2700, question: 4200 } },
};

/** In less than this nobody has seen who is up. */
const SEEN_MS = 1000;

/** The runner, whatever its scene and view. */
type Target<State extends LabState> = Pick<
  Runner<State>,
  'awaitsDart' | 'clock' | 'display' | 'guard' | 'isOver' | 'seatOf' | 'stageTask' | 'throwerOf' | 'timeline'
> & { ctx: Pick<KitContext<State>, 'scene'>; game: Pick<LabGame<State>, 'clock' | 'question'> };

export interface Step<State> {
  state: State;
  previous: State;
  at: number;
  visit: Visit['id'];
}

/**
 * The task on the screen (who throws, at what, with how many darts) belongs to one moment, and goes over to the next at
 * one instant, the call. The rules have been there since the dart, and the show still tells what it did.
 */
export class Call<State extends LabState> {
  /** The state that the screen has been called to: its task is up. */
  readonly called = signal<State | null>(null);
  /** Since a start or an undo. */
  newest: Step<State> | null = null;
  /** The moment that the running show speaks of: the one before its step, and from the call on the one after it. */
  #told: State | null = null;
  /** What the banner said as that show began. */
  #earlier: Display['banner']['value'] = null;
  /** When the screen went over to another visit or question. */
  #leftAt = Number.NEGATIVE_INFINITY;
  /** The rules' own, ahead of the one on show. */
  #visit: Visit = { id: 0, darts: [] };

  constructor(private readonly runner: Target<State>) {}

  /** The newest step's state, until the screen has gone over to its task. */
  get #coming(): State | null {
    const state = this.newest?.state ?? null;
    return state === this.called.peek() ? null : state;
  }

  /** The rules' visit so far. */
  get darts(): Visit['darts'] {
    return this.#visit.darts;
  }

  /** The rules have ended the visit on show. */
  get visitEnded(): boolean {
    return this.runner.display.visit.peek().id !== this.#visit.id;
  }

  /** Somebody else has thrown already, and the show still speaks of the one before. */
  get outdated(): boolean {
    const { runner } = this;
    const called = this.called.peek();
    return called !== null && this.#told !== null && runner.seatOf(called) !== runner.seatOf(this.#told);
  }

  /**
   * Whoever is up would not be early: a person from the call on, and a computer once people have seen who is up and what
   * came before, whatever still plays on beside the task. For it an opening, a new question and an ending are shown whole.
   */
  get settled(): boolean {
    const { runner } = this;
    const { display, timeline } = runner;
    const called = this.called.peek();
    if (!called || this.#coming) return false;
    if (runner.isOver(called)) return timeline.idle;
    if (runner.throwerOf(runner.seatOf(called)) === 'person') return true;
    if (performance.now() < this.#leftAt + SEEN_MS) return false;
    // While the scene loads, the call comes before the show.
    const previous = this.#told === called ? this.newest?.previous : null;
    return timeline.idle || (!!previous && !this.#asksAnew(previous, called) && display.unreadMs() <= 0);
  }

  /** At a start and after an undo. */
  restart(state: State | null, darts: Visit['darts']): void {
    const { display } = this.runner;
    this.newest = null;
    this.#told = null;
    this.#leftAt = Number.NEGATIVE_INFINITY;
    this.called.value = state;
    this.#beginVisit(darts);
    display.visit.value = this.#visit;
    display.noted.value = this.#visit.id;
  }

  /** Whoever throws from this state on is early, and would have an old answer beside the new question. */
  isAheadOf(state: State): boolean {
    return this.#coming !== null && this.#asksAnew(this.called.peek(), state);
  }

  step(state: State, previous: State): Step<State> {
    this.newest = { state, previous, at: performance.now(), visit: this.#visit.id };
    return this.newest;
  }

  /** The show of this step begins. */
  begin(step: Step<State> | null): void {
    this.#told = step?.previous ?? null;
    this.#earlier = this.runner.display.banner.peek();
    if (step) this.runner.display.noted.value = step.visit;
  }

  /** The screen goes over to this step's task, unless it has already. */
  make(state: State): void {
    if (state === this.#coming) this.#showTask(state);
  }

  /** The same once the show has told what the step did. */
  makeTold(state: State): void {
    this.#told = state;
    this.make(state);
  }

  /** From here on people wait for the call. */
  expect(next: 'visit' | 'turn'): void {
    const { runner } = this;
    const { state, previous } = this.newest ?? {};
    // Where no dart is taken next, nobody waits.
    if (!state || !previous || !runner.awaitsDart(state)) return;
    const limits = CALL_MS[this.#asksAnew(previous, state) ? 'question' : 'task'];
    const [last, up] = [previous, state].map((moment) => runner.throwerOf(runner.seatOf(moment)));
    // Nobody waits to see what a computer has thrown.
    runner.timeline.hurry(limits[last !== 'person' && up === 'person' ? 'visit' : next]);
  }

  /** Leaves a moment for the last news of a dart before the next, unless people would wait for the call. */
  async glance(): Promise<void> {
    const { runner, newest } = this;
    const { display, timeline } = runner;
    if (!newest || display.banner.peek() === this.#earlier) return;
    const { state, previous, at } = newest;
    if (runner.throwerOf(runner.seatOf(previous)) === 'computer') return;
    const { ms, by } = GLANCE[runner.ctx.scene ? 'scene' : 'flat'];
    // Whoever has thrown meanwhile waits for nothing.
    const missingMs = () => (timeline.behind ? 0 : display.missingMs(ms));
    if (state === this.#coming && runner.awaitsDart(state)) {
      const next = this.#asksAnew(previous, state) ? 'question' : this.visitEnded ? 'turn' : 'visit';
      await timeline.pause(Math.min(missingMs(), at + by[next] - performance.now()));
      if (next !== 'visit' || !missingMs()) return;
      // The rest plays on beside the next task.
      this.makeTold(state);
    }
    await timeline.pause(missingMs());
  }

  /** Leaves time to read what is said of the last task, where the call would take it away. It never takes less. */
  async read(state: State): Promise<void> {
    const { runner } = this;
    const { display, timeline } = runner;
    const { previous = null, at = 0 } = this.newest ?? {};
    const over = runner.isOver(state);
    if (state !== this.#coming || !(over || this.#leavesTask(state))) return;
    // Everybody waits for the winner, so the last news before has no more than it needs.
    const by = over ? 0 : at + READ_BY_MS[this.#asksAnew(previous, state) ? 'question' : 'task'];
    const ms = display.unreadMs(by);
    if (ms <= 0) return;
    timeline.calm();
    await timeline.pause(ms);
  }

  /** News of the running show. What has ended the visit on show is out with it. */
  tell(...banner: Parameters<Display['showBanner']>): void {
    this.runner.display.showBanner(...banner);
    if (this.visitEnded && this.#told === this.newest?.previous) this.closeVisit();
  }

  /** The newest step was this dart, whose label shows in its own frame. */
  landed(dart: LabDart): void {
    // A game need not say that a full visit has ended.
    if (this.darts.length >= VISIT_DARTS) this.#beginVisit();
    this.#visit = { ...this.#visit, darts: [...this.darts, dart] };
    if (this.newest) this.newest.visit = this.#visit.id;
    this.runner.display.visit.value = this.#visit;
  }

  /** The newest step has ended the visit, whose darts stay until the call. A dart that did so early tells it by its show. */
  endVisit(byDart: boolean): void {
    if (!byDart || this.darts.length >= VISIT_DARTS) this.closeVisit();
    this.#beginVisit();
    if (this.#coming) this.expect('turn');
  }

  closeVisit(): void {
    const { visit } = this.runner.display;
    if (!visit.peek().closed) visit.value = { ...visit.peek(), closed: true };
  }

  #beginVisit(darts: Visit['darts'] = []): void {
    this.#visit = { id: this.#visit.id + 1, darts };
  }

  #showTask(state: State): void {
    const { runner } = this;
    const { clock, display, game, timeline } = runner;
    const leaves = this.#leavesTask(state);
    this.called.value = state;
    timeline.calm();
    timeline.goOn();
    if (!runner.isOver(state)) {
      if (leaves) {
        display.banner.value = null;
        this.#leftAt = performance.now();
      }
      display.visit.value = this.#visit;
      runner.stageTask();
    }
    if (game.clock) clock.rewind();
    display.redraw();
  }

  /** What has been said of the last task would stand beside the next one. */
  #leavesTask(state: State): boolean {
    return this.visitEnded || this.#asksAnew(this.called.peek(), state);
  }

  #asksAnew(last: State | null, state: State): boolean {
    const question = (moment: State) => this.runner.guard('question', () => this.runner.game.question?.(moment));
    return last !== null && question(last) !== question(state);
  }
}
