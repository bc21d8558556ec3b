// One run of the wizard's calibration: it asks the board, follows its cameras, and always ends or offers a way on.
import { signal } from '@preact/signals';
import { shotLabel } from '../../common/dart';
import { TimerSet } from '../../common/time';
import type { Dart } from '../../contract/dart';
import { plixLog } from '../../service/activity-log';
import { relinkAndCalibrate } from '../calibrate';
import type { DozaBoard } from '../client';

const LOG_MS = 45_000;
const RELINK_MS = 6000;
/**
 * Checked every second, but it can pass only after 9 s, and only if the board was heard from in
 * the last 6 s.
 */
const READY = { checkMs: 1000, afterMs: 9000, heardWithinMs: 6000 };
const FALLBACK_MS = 25_000;
const SHOW_RESULT_MS = 1400;

/** Ready, cannot see the board, to be shown by a test dart, or no word yet. */
export type CameraLight = boolean | 'wait' | null;

/**
 * Just the members a run and its relink use, so that a test can pass a plain object.
 */
type Link = Pick<
  DozaBoard,
  'connected' | 'lastMsgAt' | 'lastReport' | 'calLogUntil' | 'camera' | 'calibrate' | 'reconnect' | 'waitConnected'
>;

/**
 * Starts on construction and settles in one of three ways: four ready cameras, a connected board
 * that reports no blind one, or a scoring test dart. Whoever creates it must call `stop` on
 * leaving.
 */
export class Calibration {
  /**
   * Index 0 is camera 1.
   */
  readonly cams = signal<CameraLight[]>([null, null, null, null]);
  readonly message = signal('Calibrating… keep the board clear');
  /** What the player is offered when the board has not settled it. */
  readonly fallback = signal<'lost' | 'test-dart' | null>(null);

  /**
   * Reports older than this belong to an earlier calibration.
   */
  readonly #began = Date.now();
  readonly #timers = new TimerSet();
  readonly #stopListening: () => void;
  #running = true;
  #relinked = false;

  constructor(
    private readonly board: Link,
    private readonly onReady: () => void,
  ) {
    board.calLogUntil = this.#began + LOG_MS;
    // Subscribed before the request below, so that an early answer isn't missed.
    this.#stopListening = board.camera.on((camera, ready) => this.#cameraSays(camera, ready));
    board.calibrate();
    plixLog('calibrate', { requested: 'wizard' });
    this.#timers.every(READY.checkMs, () => this.#readyCheck());
    this.#timers.after(RELINK_MS, () => this.#relinkIfSilent());
    this.#timers.after(FALLBACK_MS, () => this.#offerFallback());
  }

  /**
   * Accepted at any time during the run, not only once the fallback has asked for a dart.
   */
  testDart(dart: Dart): void {
    if (!this.#running) return;
    // A board makes up misses for darts that are pulled out, whatever its cameras see.
    if (!dart.segment) {
      this.message.value = dart.multiplier
        ? 'A miss proves nothing. Throw one that scores.'
        : 'The board saw something but couldn’t place it. Throw again.';
      return;
    }
    // A scoring dart outweighs what the cameras said, so even a blind one turns ready.
    this.cams.value = [true, true, true, true];
    this.#finish(`A dart scored ${shotLabel(dart)}: the cameras are working. Take it out before you play.`);
  }

  /**
   * Leaves the lights and the message as they are, for the player to read.
   */
  stop(): void {
    this.#running = false;
    this.#timers.cancel();
    this.#stopListening();
    this.board.calLogUntil = 0;
  }

  /**
   * Camera numbers from 1: lights of true, false, true, true give [2] for false.
   */
  #numbered(light: CameraLight): number[] {
    return this.cams.value.flatMap((shown, index) => (shown === light ? [index + 1] : []));
  }

  /**
   * Each report replaces one light and rewrites the message; the fourth ready light ends the run.
   */
  #cameraSays(camera: number, ready: boolean): void {
    this.cams.value = this.cams.value.map((light, index) => (index + 1 === camera ? ready : light));
    const good = this.#numbered(true).length;
    const bad = this.#numbered(false).join(', ');
    const advice = bad && ` · camera ${bad} can’t see the board: clear it and check the ring light`;
    if (good === 4) this.#finish('All 4 cameras ready');
    else this.message.value = `${good} of 4 cameras ready${advice}`;
  }

  #readyCheck(): void {
    const now = Date.now();
    const answering = this.board.connected && now - this.board.lastMsgAt < READY.heardWithinMs;
    // A camera without word doesn't hold this up, but one that is blind does.
    if (answering && now - this.#began > READY.afterMs && !this.cams.value.includes(false)) {
      this.#finish('Board connected and ready — your darts will score.');
    }
  }

  #relinkIfSilent(): void {
    // A report made in the same millisecond as the start counts as new.
    if (this.board.lastReport >= this.#began) return;
    this.#relinked = true;
    // What a camera has already said is worth more than this.
    if (!this.cams.value.includes(false)) this.message.value = 'Checking the cameras…';
    // The run can be stopped while this is under way, hence a function and not the present value.
    relinkAndCalibrate(this.board, () => this.#running);
  }

  /**
   * The run isn't stopped here: a late camera report or ready check can still finish it.
   */
  #offerFallback(): void {
    const good = this.#numbered(true).length;
    plixLog('calibrate', { result: 'no camera report', cams: good, relinked: this.#relinked });
    if (!this.board.connected) {
      this.message.value = 'Lost the board. Check it’s on and on the same Wi-Fi.';
      this.fallback.value = 'lost';
      return;
    }
    const known = good ? `${good} of 4 cameras confirmed.` : 'The board is connected but didn’t report its cameras.';
    // Only lights without word turn to 'wait'; `??` leaves false alone.
    this.cams.value = this.cams.value.map((light) => light ?? 'wait');
    this.message.value = `${known} Throw one test dart: if it scores, you’re ready.`;
    this.fallback.value = 'test-dart';
  }

  #finish(text: string): void {
    // Must come before the timer below, which it would otherwise cancel. That timer sits in the
    // same set, so a later `stop` still prevents `onReady`.
    this.stop();
    this.message.value = text;
    this.#timers.after(SHOW_RESULT_MS, this.onReady);
  }
}
