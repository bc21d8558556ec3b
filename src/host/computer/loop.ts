// The computer's seat at the table. It knows no game's rules: it asks whose turn it is, and throws at what it is told.
import { signal } from '@preact/signals';
import { attempt } from '../../common/guard';
import { storage } from '../../common/storage';
import { sleep } from '../../common/time';
import type { ThrownDart } from '../../contract/dart';
import type { RosterEntry, TurnHint } from '../../contract/launch';
import { gameTurn, onGameMessage } from '../frame';
import { CC_GAMES, LAB } from '../game-table';
import { gameSend } from '../gate';
import { waitsForTurn } from '../layout';
import { liveMatch, onlRemote } from '../online';
import { removing, takeoutBlocks, turn } from '../router/router';
import { cpuOf, nameAt } from '../seats';
import { fixBusy, fixOpen, gameKey, gameReset, inGame, onBreak, running } from '../session';
import { FAST_PAUSE_MS, FAST_RELEASE_MS, pauseMs, RELEASE_MS, SEEN_MS } from './pace';
import { PlixCPU, throwAt } from './throw-model';
import {
  aimOnTurnBoard,
  closeTurnBoard,
  endTurnBoard,
  landOnTurnBoard,
  openTurnBoard,
  turnBoardVisit,
} from './turn-board/visit';

const TICK_MS = 200;
/** The longest that the computer lets a game show what has happened. */
const SHOW_LATEST_MS = 30_000;

export const pill = signal<{ name: string; online: boolean } | null>(null);

let throwing = false;
let lastDartAt = Number.NEGATIVE_INFINITY;
/** Counts the games and the undos: a dart aimed before one of them is not thrown after it. */
let interruptions = 0;

const fastMode = (): boolean => storage.get('plix-cpu-fast') === '1';
const ccOn = (): boolean => CC_GAMES.has(gameKey.value ?? '') && storage.get('plix-cpu-cam') !== 'off' && !fastMode();
const playStopped = (): boolean =>
  !inGame() || waitsForTurn.value || onBreak.value || fixOpen.value || fixBusy.value || !!liveMatch()?.undoing;

const nameOf = ({ name }: RosterEntry): string => name || 'Computer';

function showPill(name: string, online: boolean): void {
  if (pill.value?.name !== name || pill.value.online !== online) pill.value = { name, online };
}

/** While the last dart still shows, the screen may have somebody else up, who has thrown. */
function nameThrower(name: string, online: boolean, { showing }: TurnHint): void {
  if (!showing) showPill(name, online);
  else if (pill.value?.name !== name) pill.value = null;
}

function ccEnd(next: TurnHint | null): void {
  endTurnBoard(next && !cpuOf(next.seat) ? nameAt(next.seat) : null);
}

function throwFor({ cpu }: RosterEntry, { aim, ctx }: TurnHint): ThrownDart {
  const careerDart = cpu && typeof cpu === 'object' && attempt(() => window.PlixCPU?.throwCareer?.(aim, cpu, ctx));
  return careerDart || throwAt(aim, cpu);
}

async function throwOne(entry: RosterEntry, seat: number, onBoard: boolean): Promise<void> {
  const fast = fastMode();
  const began = interruptions;
  const stillUp = () => {
    const hint = began === interruptions && !playStopped() ? gameTurn() : null;
    return hint?.seat === seat && !hint.pause ? hint : null;
  };

  await sleep(fast ? FAST_PAUSE_MS : pauseMs(gameKey.value ?? '', performance.now() - lastDartAt));
  const latest = performance.now() + SHOW_LATEST_MS;
  while (!fast && stillUp()?.showing && performance.now() < latest) await sleep(TICK_MS);
  // The screen has only just named it. A lab game has left the time for that itself.
  if (!fast && !onBoard && !pill.value && !LAB.has(gameKey.value ?? '') && stillUp()) {
    showPill(nameOf(entry), false);
    await sleep(SEEN_MS);
  }
  const hint = stillUp();
  if (hint) {
    if (!onBoard) showPill(nameOf(entry), false);
    const dart = throwFor(entry, hint);
    if (onBoard && !(await aimOnTurnBoard(hint.aim))) return;
    if (!stillUp()) return ccEnd(gameTurn());
    if (onBoard) landOnTurnBoard(dart);
    gameSend({ type: 'dart', dart });
    lastDartAt = performance.now();
  }
  await sleep(fast ? FAST_RELEASE_MS : RELEASE_MS);
}

function beginThrow(entry: RosterEntry, hint: TurnHint): void {
  const onBoard = ccOn();
  if (onBoard) pill.value = null;
  else nameThrower(nameOf(entry), false, hint);
  if (onBoard && !turnBoardVisit.value) openTurnBoard(nameOf(entry), hint);
  throwing = true;
  void throwOne(entry, hint.seat, onBoard).finally(() => (throwing = false));
}

function serve(hint: TurnHint | null): void {
  const entry = hint && cpuOf(hint.seat);
  if (hint && entry && !hint.pause) beginThrow(entry, hint);
  else if (hint && !hint.between && onlRemote(hint.seat))
    nameThrower(running.value?.roster[hint.seat]?.name || 'Opponent', true, hint);
  else pill.value = null;
}

function tick(): void {
  if (onBreak.value) closeTurnBoard();
  if (removing.value) pill.value = null;
  const shown = turnBoardVisit.value;
  if (shown?.ending || throwing || playStopped()) return;

  const hint = gameTurn();
  // Ahead of the takeout check: a hold that starts after the computer's visit must not keep the board standing.
  if (shown && (hint?.seat !== shown.seat || (shown.darts.length > 0 && turn.value.ended))) ccEnd(hint);
  else if (!takeoutBlocks()) serve(hint);
}

/** The board's darts and total would no longer be the game's; it opens afresh if the computer is still up. */
function interrupt(): void {
  interruptions++;
  pill.value = null;
  closeTurnBoard();
}

export function startComputer(): void {
  window.PlixCPU = PlixCPU;
  gameReset.on(interrupt);
  onGameMessage('plix:undo', interrupt);
  onGameMessage('plix:visit-open', interrupt);
  // The next player is quicker than the total.
  onGameMessage('plix:dart', () => turnBoardVisit.value?.ending && closeTurnBoard());
  setInterval(tick, TICK_MS);
}
