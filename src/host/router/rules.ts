// Which board readings count, and when play waits for the darts to be pulled out. No clock, screen or board in here.
import { shotLabel, VISIT_DARTS } from '../../common/dart';
import type { Dart } from '../../contract/dart';
import type { Thrower } from '../../contract/launch';
import type { NoReadReason } from '../../contract/messages';

const SAFETY_MS = 45_000;
/** The board may not have been able to report that the darts are out, or has read one that nobody threw. */
const SAFETY_IN_DOUBT_MS = 6000;
const GRACE_MS = 2500;
const SETTLE_MS = 4500;
const LEFTOVER_MS = 4000;
const AFTER_BREAK_MS = 1500;
/** From the first reading of a hand that pulls darts to the board's word that they are out. */
const PULLING_MS = 3000;
/** Nobody pulls a dart any sooner after its throw. */
const STILL_IN_MS = 5000;

export interface Turn {
  /** Counted from 1. */
  seat: number | null;
  count: number;
  ended: boolean;
}

/** `stray` says why it counts for nobody. */
type BoardReading = { type: 'board-dart'; dart: Dart; stray?: string };

interface RouterState {
  turn: Turn;
  /** Readings that the game has not answered yet. */
  sent: number;
  /** A person's darts may be in the board. */
  dartsIn: boolean;
  /** What the board has counted. After three it reads nothing; one or two it makes up with misses at the takeout. */
  boardCount: number;
  /** When a person's last dart was counted. */
  thrownAt: number;
  /** The misses that the board makes up for the darts of a short visit, and until when (0: no deadline yet). */
  owed: number;
  owedUntil: number;
  /** The link has been down since the last reading. */
  outage: boolean;
  /** The latest input came by hand. */
  byHand: boolean;
  /** Every counted dart of this visit came by hand. */
  padVisit: boolean;
  /** Whose dart, read by the board, is undone and still in it. */
  undoneIn: number | null;
  /** The takeout hold. */
  removing: null | { over: boolean; until: number };
  /** The last visit's darts may still be in the board, whose next reading is then a dart or the hand that pulls them. */
  unsure: boolean;
  /** Readings that wait for a takeout to tell, oldest first. */
  waiting: readonly { reading: BoardReading; until: number }[];
  /** No reading counts before `graceUntil`, and no miss before `settleUntil`. */
  graceUntil: number;
  settleUntil: number;
}

export const FRESH: RouterState = {
  turn: { seat: null, count: 0, ended: false },
  sent: 0,
  dartsIn: false,
  boardCount: 0,
  thrownAt: Number.NEGATIVE_INFINITY,
  owed: 0,
  owedUntil: 0,
  outage: false,
  byHand: false,
  padVisit: false,
  undoneIn: null,
  removing: null,
  unsure: false,
  waiting: [],
  graceUntil: 0,
  settleUntil: 0,
};

/** The rest of the app at this moment. */
export interface World {
  now: number;
  inGame: boolean;
  practice: boolean;
  connected: boolean;
  calibrating: boolean;
  onBreak: boolean;
  fixing: boolean;
  /** Who the game says is up; a person when it names nobody. */
  upNow: Thrower;
  /** Three where the game doesn't say. */
  dartsPerVisit?: number;
  /** Who throws for a seat counted from 1. */
  throwerOf(seat: number): Thrower;
}

export type RouterEvent =
  | BoardReading
  | { type: 'board-counted-three' | 'board-takeout' | 'board-empty' }
  /** The oldest waiting reading is due. */
  | { type: 'waited' }
  /** The link is up: the board counts from nothing, whatever it had read before. */
  | { type: 'board-linked' }
  | { type: 'counted'; seat: number }
  /** The game has had its say about all that it was sent. */
  | { type: 'answered' }
  | { type: 'hand-dart'; tapped?: Dart }
  | { type: 'game-begun' | 'play-begun' | 'visit-end' | 'record' }
  | { type: 'hand-visit' | 'undo-asked' | 'darts-out' | 'safety' | 'break-ended' | 'reset' }
  /** How the turn stands after an undo, or with `fixed` once Fix a score has played its darts again. */
  | { type: 'turn-rebuilt'; turn: Turn; fixed?: { over: boolean } };

export type RouterEffect =
  | { type: 'send' | 'test-dart'; dart: Dart }
  | { type: 'tell'; why: NoReadReason; reading: Dart }
  | { type: 'toast'; text: string; fixes?: boolean }
  | { type: 'bounce-toast' | 'miss-toast' | 'restart-board' }
  /** The visit is still open although its darts are out. */
  | { type: 'ask-whether-over' }
  | { type: 'log'; what: string; detail: object };

export const dartsInTurn = ({ ended, count }: Turn): number => (ended || count >= VISIT_DARTS ? 0 : count);

/** Whether the oldest waiting reading is to be passed on now. */
export function isDue({ waiting: [first], unsure, graceUntil }: RouterState, { now, fixing, onBreak }: World): boolean {
  return !!first && !fixing && !onBreak && now >= graceUntil && (!unsure || now >= first.until);
}

/** One event's work on a copy of the state. */
class Step {
  readonly effects: RouterEffect[] = [];

  constructor(
    readonly state: RouterState,
    private readonly world: World,
  ) {}

  private log(what: string, detail: object): void {
    this.effects.push({ type: 'log', what, detail });
  }

  private refuse(why: NoReadReason, reading: Dart, ...more: RouterEffect[]): void {
    this.effects.push({ type: 'tell', why, reading }, ...more);
  }

  private verdict(miss: boolean): string {
    if (this.world.upNow !== 'person') return 'cpu turn';
    if (!this.world.inGame) return 'not in a game';
    if (this.state.removing) return miss ? 'removing (miss)' : 'removing';
    return 'sent';
  }

  /** How many darts whoever is up has left in this visit. Where there are none, there is always one more. */
  private toThrow(): number {
    const { practice, calibrating, onBreak, dartsPerVisit = VISIT_DARTS } = this.world;
    const { turn, sent } = this.state;
    return practice || calibrating || onBreak ? 1 : dartsPerVisit - dartsInTurn(turn) - sent;
  }

  /**
   * Whoever is up must be able to finish the visit: a board that would stop reading sooner counts anew. So it makes up
   * for itself whatever has not counted, as the darts are pulled.
   */
  private keepBoardOpen(): void {
    const { state, world } = this;
    if (!world.inGame || state.removing || world.upNow !== 'person') return;
    if (VISIT_DARTS - state.boardCount >= this.toThrow() - state.waiting.length) return;
    if (world.practice) this.log('board', { practice: 'restart count after 3 darts' });
    else this.log('board', { resync: `board ahead of game, ${dartsInTurn(state.turn)} darts counted` });
    Object.assign(state, { boardCount: 0, owed: 0 });
    this.effects.push({ type: 'restart-board' });
  }

  /**
   * The board has counted darts that are no part of the visit, and would make up fewer or more misses than it lacks. In
   * Practice every miss that it makes up is logged.
   */
  private miscounted(): void {
    if (this.world.connected && !this.world.practice) this.state.boardCount = VISIT_DARTS;
  }

  /** Those behind one that waits do so too, to keep their order. */
  private mustWait(reading: BoardReading): boolean {
    const { state, world } = this;
    const wouldCount =
      world.inGame && world.upNow === 'person' && !world.calibrating && !world.onBreak && !world.fixing;
    return wouldCount && !reading.stray && !state.removing && (state.unsure || state.waiting.length > 0);
  }

  private refuseHand(dart: Dart): void {
    this.log('board', { ignored: 'reading as the darts came out', dart: shotLabel(dart) });
    this.refuse('takeout', dart, {
      type: 'toast',
      text: 'Ignored a reading as the darts came out — tap Fix if it was a real dart',
      fixes: true,
    });
  }

  /** Also at the end of a visit that was entered by hand: either they are its own darts, or a hand. */
  private refuseWaiting(): void {
    const { waiting } = this.state;
    this.state.waiting = [];
    for (const { reading } of waiting) {
      // What the board makes up has no position, and nobody has thrown it.
      if (reading.dart.segment || reading.dart.pos) this.refuseHand(reading.dart);
      else this.refuse('takeout', reading.dart);
    }
  }

  private intake({ dart, stray }: BoardReading): void {
    const { state, world, effects } = this;
    const miss = !dart.segment;
    const mm = dart.pos ? Math.round(dart.pos.rho) : null;
    this.log('throw', { dart: `${dart.segment}x${dart.multiplier}`, mm, result: this.verdict(miss) });
    if (world.upNow !== 'person') return;
    if (world.calibrating) return void effects.push({ type: 'test-dart', dart });
    if (world.onBreak) return;
    state.dartsIn = true;
    state.outage = false;
    state.byHand = false;

    // Those that the board makes up have no position.
    const leftover = miss && !dart.pos && state.owed > 0 && (!state.owedUntil || world.now <= state.owedUntil);
    if (leftover) {
      state.owed--;
      // It can follow the takeout, with which the board has begun anew.
      state.boardCount--;
      this.log('board', { ignored: 'leftover miss' });
    } else if (miss && this.toThrow() <= 0) {
      // The board makes up its misses faster than the game answers.
      this.log('board', { ignored: 'leftover miss' });
    } else if (state.removing || world.now < state.graceUntil) {
      // The board has counted a dart too many as well, and makes up one miss fewer.
      if (state.removing) state.owed = Math.max(0, state.owed - 1);
      if (state.removing || miss) this.refuse('takeout', dart);
      else this.refuseHand(dart);
    } else if (miss && world.now < state.settleUntil) {
      this.log('board', { ignored: 'miss just after takeout' });
      this.refuse('takeout', dart);
      if (dart.pos && world.inGame && !world.practice) effects.push({ type: 'miss-toast' });
    } else if (stray || world.fixing) {
      this.refuse('fixing', dart, { type: 'toast', text: stray ?? 'Close Fix a score to keep playing' });
    } else if (miss && !dart.multiplier) {
      this.log('board', { ignored: 'no read (hand or bounce-out)' });
      this.refuse(dart.bounce ? 'bounce' : 'noread', dart);
      if (world.inGame && !world.practice) effects.push({ type: 'bounce-toast' });
    } else if (world.inGame) {
      state.sent++;
      effects.push({ type: 'send', dart });
    }
  }

  private hold(over: boolean): void {
    const { state, world } = this;
    const inDoubt = state.outage || state.padVisit;
    state.removing = { over, until: world.now + (inDoubt ? SAFETY_IN_DOUBT_MS : SAFETY_MS) };
  }

  private startRemoval(over: boolean): void {
    const { state, world } = this;
    if (!world.connected || !state.dartsIn) return;
    // The computer throws on while the darts are pulled; if they are still in after its visit, the hold starts then.
    const remoteVisit = world.throwerOf(state.turn.seat ?? 0) === 'remote';
    if (!over && (world.practice || remoteVisit || world.upNow === 'computer')) return;
    if (state.padVisit && state.undoneIn !== state.turn.seat) return void this.doubt();
    this.hold(over);
    this.log('pause', { reason: over ? 'game over' : 'end of visit' });
  }

  private stillIn(): boolean {
    return this.world.now - this.state.thrownAt < STILL_IN_MS;
  }

  /** Nobody is held up, but what the board reads next may be a hand, or the misses that it makes up. */
  private doubt(): void {
    Object.assign(this.state, { unsure: !this.world.practice, undoneIn: null, owed: 0 });
  }

  private endRemoval(dartsOut: boolean): void {
    const { state, world } = this;
    if (!state.removing && !(dartsOut && state.unsure)) return;
    if (state.removing) this.log('resume', { by: dartsOut ? 'darts out' : 'safety' });
    state.removing = null;
    if (dartsOut) state.unsure = false;
    state.graceUntil = dartsOut ? world.now + GRACE_MS : 0;
    state.settleUntil = dartsOut ? world.now + SETTLE_MS : 0;
  }

  private expireLeftovers(): void {
    const { state, world } = this;
    if (state.owed > 0) state.owedUntil ||= world.now + LEFTOVER_MS;
  }

  /** A board that has counted anew in mid-visit makes up no misses. Only the player knows whether more darts come. */
  private askWhetherOver(): void {
    const { state, world, effects } = this;
    const midVisit = dartsInTurn(state.turn) > 0 && this.toThrow() > 0;
    const byBoard = !state.padVisit || state.undoneIn !== null;
    if (world.inGame && !world.practice && world.upNow === 'person' && midVisit && !state.removing && byBoard)
      effects.push({ type: 'ask-whether-over' });
  }

  private dartsOut(): void {
    this.refuseWaiting();
    this.expireLeftovers();
    Object.assign(this.state, { dartsIn: false, undoneIn: null });
    this.endRemoval(true);
  }

  private counted(seat: number): void {
    const { state, world } = this;
    const person = world.throwerOf(seat) === 'person';
    const byHand = state.byHand && person;
    if (person) state.thrownAt = world.now;
    const soFar = seat === state.turn.seat ? dartsInTurn(state.turn) : 0;
    if (state.sent > 0) Object.assign(state, { sent: state.sent - 1, unsure: false });
    state.turn = { seat, count: soFar + 1, ended: false };
    state.padVisit = byHand && (soFar === 0 || state.padVisit);
    if (byHand && state.turn.count >= VISIT_DARTS) this.refuseWaiting();
    if (state.turn.count >= VISIT_DARTS) this.startRemoval(false);
  }

  private visitEnded(): void {
    const { state } = this;
    const { turn, boardCount } = state;
    if (state.byHand && dartsInTurn(turn) > 0) this.refuseWaiting();
    const owed = boardCount > 0 ? VISIT_DARTS - boardCount : 0;
    Object.assign(state, { turn: { ...turn, ended: true }, owed, owedUntil: 0 });
    if (turn.count > 0 && !turn.ended && !state.removing) this.startRemoval(false);
  }

  /** The last game's darts can still be in the board when the next one begins. */
  private reset(kept: Partial<RouterState> = {}): void {
    const { sent, dartsIn, thrownAt, graceUntil, settleUntil } = this.state;
    const removing = this.world.connected && this.state.removing ? { ...this.state.removing, over: false } : null;
    // Whoever has begun it with a dart throws on.
    const unsure = this.state.unsure || (dartsIn && sent === 0);
    Object.assign(this.state, FRESH, { removing, unsure, thrownAt, graceUntil, settleUntil }, kept);
  }

  /** Darts that are still to be pulled, or have only just been, are so whatever has become of their scores. */
  private rebuild(turn: Turn, fixed?: { over: boolean }): void {
    const { state } = this;
    const before = state.turn;
    Object.assign(state, { turn, sent: 0, owed: 0, owedUntil: 0 });
    if (!fixed && state.dartsIn && !state.padVisit) state.undoneIn ??= before.seat;
    // Whoever is up again has not thrown them.
    if (dartsInTurn(turn) > 0) this.refuseWaiting();
    if (!turn.ended) state.removing = null;
    if (state.boardCount !== dartsInTurn(turn)) this.miscounted();
    // The correction has ended the visit in play.
    if (fixed && turn.ended && turn.seat === before.seat && dartsInTurn(before) > 0) this.startRemoval(fixed.over);
  }

  /** Whoever scores by hand under the hold goes on without waiting for the board, which may have missed the takeout. */
  private scoredByHand(): void {
    this.state.byHand = true;
    if (this.state.removing) this.doubt();
  }

  /** A dart that seems lost while it waits is tapped in, and must not count twice. */
  private dropTapped(tapped: Dart): void {
    const { state } = this;
    const alike = state.waiting.find(({ reading }) => shotLabel(reading.dart) === shotLabel(tapped));
    if (!alike) return;
    Object.assign(state, { waiting: state.waiting.filter((one) => one !== alike), dartsIn: true });
  }

  take(event: RouterEvent): void {
    this.handle(event);
    // After an undo that is asked for, the turn is yet to be rebuilt.
    if (event.type !== 'undo-asked') this.keepBoardOpen();
  }

  private handle(event: RouterEvent): void {
    const { state, world } = this;
    switch (event.type) {
      case 'board-dart':
        state.boardCount = Math.min(state.boardCount + 1, VISIT_DARTS);
        if (this.mustWait(event)) state.waiting = [...state.waiting, { reading: event, until: world.now + PULLING_MS }];
        else this.intake(event);
        break;
      case 'waited': {
        const [first, ...others] = state.waiting;
        state.waiting = others;
        if (first) this.intake(first.reading);
        break;
      }
      case 'board-counted-three':
        // The report of a dart may be lost. At 0 the count has begun anew since.
        if (state.boardCount > 0) state.boardCount = VISIT_DARTS;
        break;
      case 'board-takeout':
        if (!world.onBreak) this.askWhetherOver();
        this.dartsOut();
        state.boardCount = 0;
        break;
      case 'board-empty':
        this.dartsOut();
        state.boardCount = 0;
        break;
      case 'darts-out':
        this.dartsOut();
        this.miscounted();
        // A board that has yet to see it would take the hand for a throw.
        if (this.stillIn()) this.doubt();
        this.log('resume', { by: 'manual tap' });
        break;
      case 'safety':
        this.endRemoval(false);
        this.doubt();
        break;
      case 'counted':
        this.counted(event.seat);
        break;
      case 'answered':
      case 'play-begun':
        state.sent = 0;
        break;
      case 'game-begun':
        // Those behind a dart that has begun it are thrown in it.
        this.reset({ boardCount: state.boardCount, waiting: state.sent > 0 ? state.waiting : [] });
        break;
      case 'visit-end':
        this.visitEnded();
        break;
      case 'record':
        // Not every game ends its last visit first.
        state.turn = { ...state.turn, ended: true };
        this.startRemoval(true);
        break;
      case 'board-linked':
        Object.assign(state, { boardCount: 0, owed: 0, outage: true });
        if (state.removing) this.hold(state.removing.over);
        else if (state.dartsIn && dartsInTurn(state.turn) === 0) this.doubt();
        break;
      case 'hand-dart':
      case 'hand-visit':
      case 'undo-asked':
        if (event.type !== 'undo-asked') this.scoredByHand();
        if (event.type !== 'hand-visit') state.owed = 0;
        if (event.type === 'hand-dart' && event.tapped) this.dropTapped(event.tapped);
        if (event.type === 'undo-asked' && !state.byHand) this.miscounted();
        this.endRemoval(false);
        break;
      case 'break-ended':
        state.graceUntil = world.now + AFTER_BREAK_MS;
        // They were pulled during the break.
        if (world.connected && !state.dartsIn) this.askWhetherOver();
        if (state.boardCount !== dartsInTurn(state.turn)) this.miscounted();
        break;
      case 'turn-rebuilt':
        this.rebuild(event.turn, event.fixed);
        break;
      case 'reset':
        this.reset();
        break;
    }
  }
}

export function step(state: RouterState, event: RouterEvent, world: World) {
  const work = new Step({ ...state }, world);
  work.take(event);
  return { state: work.state, effects: work.effects };
}
