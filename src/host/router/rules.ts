// Which board readings count, and when play waits for the darts to be pulled out. No clock, screen or board in here.
import { shotLabel, VISIT_DARTS } from '../../common/dart';
import type { Dart } from '../../contract/dart';
import type { Thrower } from '../../contract/launch';
import type { NoReadReason } from '../../contract/messages';

const SAFETY_MS = 45_000;
/** The board may not have been able to report that the darts are out. */
const SAFETY_AFTER_OUTAGE_MS = 6000;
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

type BoardReading =
  /** `stray` says why it counts for nobody. */
  { type: 'board-dart'; dart: Dart; stray?: string } | { type: 'board-counted-three' };

interface RouterState {
  turn: Turn;
  /** Readings since the board was last cleared. */
  boardDarts: number;
  /** When a person's last dart was counted. */
  thrownAt: number;
  /** The misses that the board makes up for the darts of a short visit, and until when (0: no deadline yet). */
  owed: number;
  owedUntil: number;
  /** The game has not counted the last reading that it was sent. */
  uncounted: boolean;
  /** The link has been down since the last reading. */
  outage: boolean;
  /** The board has read a dart during a break, and still counts it. */
  breakDart: boolean;
  /** The latest input came by hand. */
  byHand: boolean;
  /** Every counted dart of this visit came by hand. */
  padVisit: boolean;
  /** The takeout hold. */
  removing: null | { over: boolean; until: number };
  /** The last visit's darts may still be in the board, whose next reading is then a dart or the hand that pulls them. */
  unsure: boolean;
  /** Readings that wait for a takeout to tell, oldest first. */
  waiting: readonly { reading: BoardReading; until: number }[];
  /** No reading counts before `graceUntil`, and no miss before `settleUntil`. */
  graceUntil: number;
  settleUntil: number;
  visitSeat: number | null;
  visitCount: number;
}

export const FRESH: RouterState = {
  turn: { seat: null, count: 0, ended: false },
  boardDarts: 0,
  thrownAt: 0,
  owed: 0,
  owedUntil: 0,
  uncounted: false,
  outage: false,
  breakDart: false,
  byHand: false,
  padVisit: false,
  removing: null,
  unsure: false,
  waiting: [],
  graceUntil: 0,
  settleUntil: 0,
  visitSeat: null,
  visitCount: 0,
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
  /** Who throws for a seat counted from 1. */
  throwerOf(seat: number): Thrower;
}

export type RouterEvent =
  | BoardReading
  | { type: 'board-takeout' | 'board-empty' }
  /** The oldest waiting reading is due. */
  | { type: 'waited' }
  /** The link is up: the board counts from nothing, whatever it had read before. */
  | { type: 'board-linked' }
  | { type: 'counted'; seat: number }
  | { type: 'game-begun' | 'play-begun' | 'visit-end' | 'record' }
  | { type: 'hand-dart' | 'hand-visit' | 'undo-asked' | 'darts-out' | 'safety' | 'break-ended' | 'reset' }
  /** How the turn stands after an undo, or once Fix a score has played its darts again. */
  | { type: 'turn-rebuilt'; turn: Turn };

export type RouterEffect =
  | { type: 'send' | 'test-dart'; dart: Dart }
  | { type: 'tell'; why: NoReadReason; reading: Dart }
  | { type: 'toast'; text: string; fixes?: boolean }
  | { type: 'bounce-toast' | 'restart-board' }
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

  /** Those behind one that waits do so too, to keep their order. */
  private mustWait(reading: BoardReading): boolean {
    const { state, world } = this;
    if (reading.type === 'board-counted-three') return state.waiting.length > 0;
    const wouldCount =
      world.inGame && world.upNow === 'person' && !world.calibrating && !world.onBreak && !world.fixing;
    return wouldCount && !reading.stray && !state.removing && (state.unsure || state.waiting.length > 0);
  }

  private read(reading: BoardReading): void {
    if (reading.type === 'board-dart') this.intake(reading.dart, reading.stray);
    else this.boardCountedThree();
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
    for (const { reading } of waiting) if (reading.type === 'board-dart') this.refuseHand(reading.dart);
  }

  private intake(dart: Dart, stray?: string): void {
    const { state, world, effects } = this;
    const miss = !dart.segment;
    const mm = dart.pos ? Math.round(dart.pos.rho) : null;
    this.log('throw', { dart: `${dart.segment}x${dart.multiplier}`, mm, result: this.verdict(miss) });
    if (world.upNow !== 'person') return;
    if (world.calibrating) return void effects.push({ type: 'test-dart', dart });
    if (world.onBreak) return void (state.breakDart = true);
    state.boardDarts++;
    state.outage = false;
    state.byHand = false;

    if (state.owed > 0 && miss && (!state.owedUntil || world.now <= state.owedUntil)) {
      state.owed--;
      this.log('board', { ignored: 'leftover miss' });
    } else if (state.removing || world.now < state.graceUntil) {
      if (state.removing || miss) this.refuse('takeout', dart);
      else this.refuseHand(dart);
    } else if (miss && world.now < state.settleUntil) {
      this.log('board', { ignored: 'miss just after takeout' });
      this.refuse('takeout', dart);
    } else if (stray || world.fixing) {
      this.refuse('fixing', dart, { type: 'toast', text: stray ?? 'Close Fix a score to keep playing' });
    } else if (miss && !dart.multiplier) {
      this.log('board', { ignored: 'no read (hand or bounce-out)' });
      this.refuse(dart.bounce ? 'bounce' : 'noread', dart);
      if (world.inGame && !world.practice) effects.push({ type: 'bounce-toast' });
    } else if (world.inGame) {
      state.uncounted = true;
      effects.push({ type: 'send', dart });
    }
  }

  private hold(over: boolean): void {
    const { state, world } = this;
    state.removing = { over, until: world.now + (state.outage ? SAFETY_AFTER_OUTAGE_MS : SAFETY_MS) };
  }

  private startRemoval(over: boolean): void {
    const { state, world } = this;
    if (!world.connected || state.boardDarts === 0) return;
    // The computer throws on while the darts are pulled; if they are still in after its visit, the hold starts then.
    const remoteVisit = world.throwerOf(state.visitSeat ?? 0) === 'remote';
    if (!over && (world.practice || remoteVisit || world.upNow === 'computer')) return;
    if (state.padVisit) return void this.doubt();
    Object.assign(state, { visitSeat: null, visitCount: 0 });
    this.hold(over);
    this.log('pause', { reason: over ? 'game over' : 'end of visit' });
  }

  private stillIn(): boolean {
    return this.world.now - this.state.thrownAt < STILL_IN_MS;
  }

  /** Nobody is held up, but what the board reads next may be a hand, or the misses that it makes up. */
  private doubt(): void {
    Object.assign(this.state, { unsure: !this.world.practice, owed: 0 });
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

  /** A board that has lost count in mid-visit makes up no misses, and only the player knows whether more darts come. */
  private askWhetherOver(): void {
    const { state, world, effects } = this;
    const midVisit = world.inGame && !world.practice && !state.removing && dartsInTurn(state.turn) > 0;
    if (state.outage && midVisit && world.upNow === 'person')
      effects.push({ type: 'toast', text: 'No more darts? Tap Menu, then Next player' });
  }

  private boardCleared(): void {
    this.refuseWaiting();
    this.expireLeftovers();
    Object.assign(this.state, { boardDarts: 0, breakDart: false });
    this.endRemoval(true);
  }

  private counted(seat: number): void {
    const { state, world } = this;
    const person = world.throwerOf(seat) === 'person';
    const byHand = state.byHand && person;
    if (person) state.thrownAt = world.now;
    const soFar = seat === state.turn.seat ? dartsInTurn(state.turn) : 0;
    if (state.uncounted) state.unsure = false;
    state.uncounted = false;
    state.turn = { seat, count: soFar + 1, ended: false };
    state.padVisit = byHand && (soFar === 0 || state.padVisit);
    state.visitCount = soFar > 0 && seat === state.visitSeat ? state.visitCount + 1 : 1;
    state.visitSeat = seat;
    if (byHand && state.turn.count >= VISIT_DARTS) this.refuseWaiting();
    if (state.visitCount >= VISIT_DARTS) this.startRemoval(false);
  }

  private visitEnded(): void {
    const { state } = this;
    if (state.byHand && dartsInTurn(state.turn) > 0) this.refuseWaiting();
    state.turn = { ...state.turn, ended: true };
    state.owed = (VISIT_DARTS - (state.boardDarts % VISIT_DARTS)) % VISIT_DARTS;
    state.owedUntil = 0;
    if (state.visitCount > 0 && !state.removing) this.startRemoval(false);
  }

  /** The board stops reading after three darts, also when the game has refused some of them. */
  private boardCountedThree(): void {
    const { turn, removing } = this.state;
    const { inGame, practice } = this.world;
    if (!inGame || (!practice && (removing || turn.ended || turn.count >= VISIT_DARTS))) return;
    this.effects.push({ type: 'restart-board' });
    if (practice) this.log('board', { practice: 'restart count after 3 darts' });
    else this.log('board', { resync: `board ahead of game, ${turn.count} darts counted` });
  }

  /** For darts that are no part of any visit to come: pulled out, they must not be made up with misses. */
  private forgetBoardDarts(): void {
    Object.assign(this.state, { uncounted: false, boardDarts: 0 });
    this.effects.push({ type: 'restart-board' });
  }

  /** The last game's darts can still be in the board when the next one begins. */
  private reset(waiting: RouterState['waiting'] = []): void {
    const { removing, unsure, thrownAt, graceUntil, settleUntil } = this.state;
    const hold = this.world.connected && removing ? { ...removing, over: false } : null;
    Object.assign(this.state, FRESH, { removing: hold, unsure, thrownAt, waiting, graceUntil, settleUntil });
  }

  /** Darts that are still to be pulled, or have only just been, are so whatever has become of their scores. */
  private rebuild(turn: Turn): void {
    const { state, world } = this;
    const visit = turn.ended ? { visitSeat: null, visitCount: 0 } : { visitSeat: turn.seat, visitCount: turn.count };
    Object.assign(state, visit, { turn, owed: 0, owedUntil: 0 });
    // Whoever is up again has not thrown them.
    if (dartsInTurn(turn) > 0) this.refuseWaiting();
    if (state.removing && turn.ended) return;
    state.removing = null;
    // A board that has counted as many darts as the game makes up for those that miss it, which a fresh count would not.
    const inStep = dartsInTurn(turn) > 0 && state.boardDarts % VISIT_DARTS === dartsInTurn(turn);
    if (state.boardDarts > 0 && !inStep && world.upNow === 'person') this.reopenBoard();
  }

  /** A person may throw again, but the board still counts what is in it, and reads no more than three. */
  private reopenBoard(): void {
    this.countAnew();
    this.effects.push({ type: 'restart-board' });
  }

  /** Darts that the board has forgotten can still be in it. Pulled out, they are not made up with misses. */
  private countAnew(): void {
    const { state } = this;
    Object.assign(state, { boardDarts: VISIT_DARTS * Math.ceil(state.boardDarts / VISIT_DARTS), owed: 0 });
  }

  /** Whoever scores by hand under the hold goes on without waiting for the board, which may have missed the takeout. */
  private scoredByHand(): void {
    const { state } = this;
    state.byHand = true;
    if (!state.removing) return;
    this.reopenBoard();
    if (this.stillIn()) this.doubt();
  }

  take(event: RouterEvent): void {
    const { state, world } = this;
    switch (event.type) {
      case 'board-dart':
      case 'board-counted-three':
        if (this.mustWait(event)) state.waiting = [...state.waiting, { reading: event, until: world.now + PULLING_MS }];
        else this.read(event);
        break;
      case 'waited': {
        const [first, ...others] = state.waiting;
        state.waiting = others;
        if (first) this.read(first.reading);
        break;
      }
      case 'board-takeout':
        this.askWhetherOver();
        this.boardCleared();
        break;
      case 'board-empty':
        this.boardCleared();
        break;
      case 'darts-out':
        this.boardCleared();
        // A board that has missed it reads no more. One that has yet to see it would take the hand for a throw.
        if (this.stillIn()) this.doubt();
        else this.effects.push({ type: 'restart-board' });
        this.log('resume', { by: 'manual tap' });
        break;
      case 'safety':
        this.endRemoval(false);
        this.doubt();
        // It may have missed the takeout, and reads no more.
        if (state.boardDarts % VISIT_DARTS === 0) this.effects.push({ type: 'restart-board' });
        break;
      case 'counted':
        this.counted(event.seat);
        break;
      case 'game-begun': {
        // Those behind a dart that has begun it are thrown in it.
        const waiting = state.uncounted ? state.waiting : [];
        // Under the hold they are pulled as after any visit.
        if (!state.removing && (state.uncounted || state.owed || state.boardDarts % VISIT_DARTS))
          this.forgetBoardDarts();
        this.reset(waiting);
        break;
      }
      case 'play-begun':
        if (state.uncounted) this.forgetBoardDarts();
        break;
      case 'visit-end':
        this.visitEnded();
        break;
      case 'record':
        this.startRemoval(true);
        break;
      case 'board-linked':
        this.countAnew();
        state.outage = true;
        if (state.removing) this.hold(state.removing.over);
        else if (state.boardDarts > 0 && dartsInTurn(state.turn) === 0 && !world.practice) state.unsure = true;
        break;
      case 'hand-dart':
      case 'hand-visit':
      case 'undo-asked':
        if (event.type !== 'undo-asked') this.scoredByHand();
        if (event.type !== 'hand-visit') state.owed = 0;
        this.endRemoval(false);
        break;
      case 'break-ended':
        state.graceUntil = world.now + AFTER_BREAK_MS;
        if (state.breakDart) this.reopenBoard();
        state.breakDart = false;
        break;
      case 'turn-rebuilt':
        this.rebuild(event.turn);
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
