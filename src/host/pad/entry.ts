// Darts and visits entered by hand: the pad, the keyboard, voice and the game menu all come in here.
import { signal } from '@preact/signals';
import { MISS, VISIT_DARTS } from '../../common/dart';
import { Emitter } from '../../common/emitter';
import { storage } from '../../common/storage';
import { Timer } from '../../common/time';
import type { Dart } from '../../contract/dart';
import { vibrate } from '../../native/haptics';
import { afterFix } from '../fix/held';
import { gameTurn, onGameMessage } from '../frame';
import { gameSend, inputSent } from '../gate';
import { byHand, route, turn } from '../router/router';
import { cpuOf, nameAt } from '../seats';
import { fixBusy, gameReset, onBreak } from '../session';
import { toast } from '../toast';
import { hasBoardPane, hasTurns, padOpen, resting } from './state';

const FILL_MS = 200;
const MOST_FILLED = 4;
/** The longest that a game is given to show how it has ended. */
const ENDING_MS = 30_000;

/** One dart a turn: the rest of each visit is filled with misses. */
export const oneDart = signal(storage.get('plix-one-dart') === '1');
export const dartEnteredByHand = new Emitter('[pad] entry');

const fillTimer = new Timer();
gameReset.on(() => fillTimer.cancel());
onGameMessage('plix:undo', () => fillTimer.cancel());

export function setOneDart(on: boolean): void {
  oneDart.value = on;
  storage.set('plix-one-dart', on ? '1' : '0');
}

let lastInputAt = Number.NEGATIVE_INFINITY;
inputSent.on(() => (lastInputAt = performance.now()));

/** Online, a bull begins the rematch: until the result is up, it is still one of the visit that has won. */
function endingShows(): boolean {
  const { between, showing } = gameTurn() ?? {};
  return !!between && (!!showing || !resting.value) && performance.now() - lastInputAt < ENDING_MS;
}

/** Nobody scores by hand for the computer. */
function mayEnter(): boolean {
  if (onBreak.value || endingShows()) return false;
  const seat = gameTurn()?.seat;
  if (seat === undefined || !cpuOf(seat)) return true;
  toast(`${nameAt(seat)} is throwing`);
  return false;
}

function fillTurn(sent: number): void {
  fillTimer.start(FILL_MS, () => {
    const { ended, count } = turn.value;
    const visitOver = ended || count === 0 || count >= VISIT_DARTS;
    if (!oneDart.value || fixBusy.value || !mayEnter() || visitOver || sent >= MOST_FILLED) return;
    gameSend({ type: 'dart', dart: { ...MISS, src: 'fill' } });
    fillTurn(sent + 1);
  });
}

export const manualDart = (dart: Dart): void => afterFix('other', () => enterDart(dart));

function enterDart({ segment, multiplier, ring }: Dart): void {
  if (!mayEnter()) return;
  const dart: Dart = { segment, multiplier, src: 'tap', ...(ring && { ring }) };
  route({ type: 'hand-dart', tapped: dart });
  dartEnteredByHand.emit();
  gameSend({ type: 'dart', dart });
  vibrate(15);
  // Only on the pad that has the switch: elsewhere nothing would explain the misses, or turn them off.
  if (oneDart.value && padOpen.value && hasBoardPane.value && hasTurns.value) fillTurn(0);
}

byHand.miss = () => manualDart(MISS);

export function sendVisit(total: number): void {
  afterFix('other', () => {
    if (!mayEnter()) return;
    route({ type: 'hand-visit' });
    gameSend({ type: 'visit', total });
  });
}
