import { computed, effect, signal } from '@preact/signals';
import { Emitter } from '../../common/emitter';
import { shortName } from '../../common/names';
import { sleep } from '../../common/time';
import type { Dart } from '../../contract/dart';
import type { Thrower } from '../../contract/launch';
import { plixLog } from '../../service/activity-log';
import { boardConnected } from '../board-state';
import { gameAnswered, gameTurn, onGameMessage, postToGame } from '../frame';
import { gameSend } from '../gate';
import { onlRemote } from '../online';
import { assistDart, levelFor } from '../rovevur';
import { cpuOf, nameAt } from '../seats';
import { fixBusy, fixOpen, gameKey, gameReset, inDrill, inGame, onBreak, running } from '../session';
import { dropToast, toast } from '../toast';
import { dartsInTurn, FRESH, isDue, type RouterEffect, type RouterEvent, step, type World } from './rules';

const DUE_LOOK_MS = 50;

const state = signal(FRESH);
let latestSent: Dart;

/** The turn in play, as the game's acknowledgements tell it. */
export const turn = computed(() => state.value.turn);
export const removing = computed(() => state.value.removing);
/** The board has read something that may be a dart or a hand. */
export const readingWaits = computed(() => state.value.waiting.length > 0);

/** Darts are being pulled out, or have only just been. */
export const takeoutBlocks = (): boolean => !!removing.value || performance.now() < state.value.graceUntil;

/** The first name of whoever throws now. */
export function thrower(): string {
  const lastSeat = (turn.value.seat ?? 1) - 1;
  const seat = gameTurn()?.seat ?? lastSeat;
  return running.value?.roster.length ? shortName(nameAt(seat)) : '';
}

/** What the router needs of the board's link, which sets these. */
export const boardPort = {
  restartCount(): void {},
  /** Takes the board's darts while it is being calibrated. */
  onTestDart: null as ((dart: Dart) => void) | null,
};

/** Also when the visit had no third dart. */
export const visitOver = new Emitter('[router] visit over');
/** What a toast's button does, and the question about a short visit. Modules that stand on this one set these. */
export const byHand = { miss(): void {}, fix(): void {}, askWhetherOver(): void {} };

/** Who throws for a seat counted from 1, as games report it. */
export const throwerOf = (seat: number): Thrower =>
  onlRemote(seat - 1) ? 'remote' : cpuOf(seat - 1) ? 'computer' : 'person';

const worldAt = (now: number, hint = gameTurn()): World => ({
  now,
  inGame: inGame(),
  practice: gameKey.value === 'practice',
  connected: boardConnected.value,
  calibrating: boardPort.onTestDart !== null,
  onBreak: onBreak.value,
  fixing: fixOpen.value || fixBusy.value,
  upNow: hint ? throwerOf(hint.seat + 1) : 'person',
  dartsPerVisit: hint?.dartsPerVisit,
  throwerOf,
});

/** On results and between legs a miss counts for nobody. A drill never says who is up. */
const missMayCount = (): boolean => inDrill.value || gameTurn() !== null;

const COUNT_MISS = { label: 'MISS', press: () => byHand.miss() };
const OPEN_FIX = { label: 'Fix', press: () => byHand.fix() };

function perform(asked: RouterEffect): void {
  switch (asked.type) {
    case 'send':
      latestSent = asked.dart;
      gameSend({ type: 'dart', dart: assistDart(asked.dart) });
      gameAnswered().then(() => latestSent === asked.dart && route({ type: 'answered' }));
      break;
    case 'test-dart':
      boardPort.onTestDart?.(asked.dart);
      break;
    case 'tell':
      postToGame({ type: 'plix:noread', why: asked.why, reading: asked.reading });
      break;
    case 'toast':
      toast(asked.text, asked.fixes ? OPEN_FIX : undefined);
      break;
    case 'bounce-toast':
      if (!missMayCount()) break;
      if (levelFor(gameTurn()?.seat ?? 0)) toast('Bounce-out, throw again!');
      else toast('Bounce-out? Tap MISS to count it', COUNT_MISS);
      break;
    case 'miss-toast':
      if (missMayCount()) toast('Was that a miss? Tap MISS to count it', COUNT_MISS);
      break;
    case 'ask-whether-over':
      byHand.askWhetherOver();
      break;
    case 'restart-board':
      boardPort.restartCount();
      break;
    case 'log':
      plixLog(asked.what, asked.detail);
      break;
  }
}

/** `at` is the time of an event that had to wait. */
export function route(event: RouterEvent, at = performance.now()): void {
  const next = step(state.peek(), event, worldAt(at));
  state.value = next.state;
  next.effects.forEach(perform);
}

let passing = false;

/** One at a time: the game's answer to a reading decides what becomes of the next. */
async function passOnReadings(): Promise<void> {
  if (passing) return;
  passing = true;
  while (readingWaits.peek()) {
    if (isDue(state.peek(), worldAt(performance.now()))) {
      route({ type: 'waited' });
      await gameAnswered();
    } else await sleep(DUE_LOOK_MS);
  }
  passing = false;
}

export function startRouter(): void {
  // A replay rebuilds the turn itself when it is done.
  const track = (event: RouterEvent) => void (fixBusy.value || route(event));
  onGameMessage('plix:dart', ({ seat }) => track({ type: 'counted', seat }));
  onGameMessage('plix:visit-end', () => track({ type: 'visit-end' }));
  onGameMessage('plix:record', () => track({ type: 'record' }));
  onGameMessage('plix:entry', ({ on }) => on && track({ type: 'play-begun' }));
  // The practice hub opens a drill without a launch.
  onGameMessage('plix:ready', () => track({ type: 'play-begun' }));
  onGameMessage('plix:visit-end', () => visitOver.emit());
  onGameMessage('plix:dart', () => dartsInTurn(turn.value) === 0 && visitOver.emit());
  // From then on its dart would be somebody else's, or land on the results.
  const dropQuestion = () => {
    dropToast(COUNT_MISS);
    dropToast(OPEN_FIX);
  };
  visitOver.on(dropQuestion);
  onGameMessage('plix:undo', dropQuestion);
  onGameMessage('plix:record', dropQuestion);
  gameReset.on(dropQuestion);
  gameReset.on((why) => route({ type: why === 'start' ? 'game-begun' : 'reset' }));
  readingWaits.subscribe((waits) => void (waits && passOnReadings()));
  effect(() => {
    if (!removing.value) return;
    const safety = setTimeout(() => route({ type: 'safety' }), removing.value.until - performance.now());
    return () => clearTimeout(safety);
  });
}
