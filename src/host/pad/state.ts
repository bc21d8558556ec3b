// Whether the pad is open, and what has been keyed into it so far.
import { batch, computed, effect, signal } from '@preact/signals';
import { VISIT_DARTS } from '../../common/dart';
import { storage } from '../../common/storage';
import { Timer } from '../../common/time';
import { boardConnected, boardState, noBoard } from '../board-state';
import { type CameraRole, cameraRole, cameraScores } from '../camera-state';
import { readsDarts } from '../fix/keeper';
import { gameTurn, onGameMessage } from '../frame';
import { isPhone, portraitGame } from '../layout';
import { turn, visitOver } from '../router/router';
import { plixCpuTurn } from '../seats';
import { fixOpen, gameClosed, gameKey, gameLaunched, gameReset, inDrill, inGame } from '../session';
import { dropToast } from '../toast';

const WAIT_FOR_BOARD_MS = 5000;
const AUTO_CLOSE_MS = 650;
/** Time to read that the camera is off. */
const AFTER_CAMERA_MS = 900;

/** For a dart: only for the right one in place of an undone one. */
type Opener = 'app' | 'player' | 'player for a dart';

const openedBy = signal<Opener | null>(null);
export const padOpen = computed(() => openedBy.value !== null);
/** A drill has buttons of its own. */
export const padShown = computed(() => padOpen.value && !inDrill.value);
/** It shows them although camera or board scores. */
export const drillKeysShown = signal(false);
/** What the game's own button says, while it has one. */
export const gameButton = signal<string | null>(null);
/** The digits of a visit total typed so far. */
export const typedTotal = signal('');
export const chosenMultiplier = signal(1);

export const dartByDart = signal(storage.get('plix-x01-dbd') === '1');
/** Single darts of a visit entered here have counted, so that 501/301 takes no total for it. */
const midVisit = signal(false);
/** An undo has taken back a dart that the camera saw. It tells of each one once, so the right one comes by hand. */
const dartMissing = signal(false);

function lookAtVisit(): void {
  midVisit.value = gameKey.value === 'x01' && !!gameTurn()?.darts && !plixCpuTurn();
}

/** Digits left in a pad that was tucked away do not count: nobody can see them. */
export const typingTotal = computed(() => padOpen.value && !!typedTotal.value);
const othersRead = computed(
  () => cameraScores.value || (boardConnected.value && readsDarts('board', gameTurn()?.seat)),
);
/** What camera or board misses is a dart. A total that was begun while nothing read is typed to its end. */
const onlyDarts = computed(() => dartMissing.value || (othersRead.value && !typingTotal.value));

/** The game and the moment take whole visits. */
export const takesTotals = computed(() => gameKey.value === 'x01' && !midVisit.value && !onlyDarts.value);
/** 501/301 takes whole visits, unless the player has asked for single darts. */
export const totalsMode = computed(() => takesTotals.value && !dartByDart.value);

/** The upright pad of every game but 501/301 has a dartboard as well as a keypad. */
export const hasBoardPane = computed(() => portraitGame.value && gameKey.value !== 'x01' && !inDrill.value);

/** Practice has no turns: it logs every dart that it gets. */
export const hasTurns = computed(() => gameKey.value !== 'practice');

/** The game has a screen up on which nothing is scored, so the pad keeps out of its way. */
export const resting = signal(false);
/** Who opens it again after that. The app then looks at it as after a launch. */
let afterRest: Opener | null = null;
const check = new Timer();
const autoClose = new Timer();

export function setDartByDart(on: boolean): void {
  dartByDart.value = on;
  storage.set('plix-x01-dbd', on ? '1' : '0');
}

function clearKeys(): void {
  typedTotal.value = '';
  chosenMultiplier.value = 1;
}

export function setManual(on: boolean, by: Opener = 'player'): void {
  autoClose.cancel();
  lookAtVisit();
  batch(() => {
    if (on) clearKeys();
    openedBy.value = on ? by : null;
  });
}

const ENTER_DART = {
  label: 'Enter the right one',
  press() {
    fixOpen.value = false;
    setManual(true, 'player for a dart');
  },
};

/** What the toast about an undone dart offers. `missing`: nothing but the player can still tell of it. */
export function offerDart(missing = cameraScores.value): typeof ENTER_DART | undefined {
  // A board goes on to the next dart as well, so the visit's total is not what is to be entered.
  dartMissing.value = (missing || boardConnected.value) && !inDrill.value;
  return missing && dartMissing.value && !padOpen.value ? ENTER_DART : undefined;
}

export const keepPadOpen = (): void => autoClose.cancel();

function manualCheck(): void {
  if (!inGame() || inDrill.value) return;
  if (boardConnected.value || cameraScores.value) {
    if (openedBy.value === 'app') setManual(false);
  } else if (resting.value) {
    afterRest ??= 'app';
  } else if (!padOpen.value && !isPhone.value) {
    setManual(true, 'app');
  }
}

function scheduleCheck(): void {
  check.cancel();
  if (boardConnected.value || cameraScores.value || noBoard()) manualCheck();
  else check.start(WAIT_FOR_BOARD_MS, manualCheck);
}

/** With the camera gone, or blind, nothing else may be left to score with: the pad then opens on every device. */
function openAsLastResort(): void {
  if (!inGame() || inDrill.value || boardConnected.value || cameraScores.value || padOpen.value) return;
  if (resting.value) afterRest ??= 'app';
  else setManual(true, 'app');
}

function followCamera(): void {
  let before: CameraRole = 'none';
  cameraRole.subscribe((role) => {
    if (role === 'scores' && before === 'none') setManual(false);
    if (role === 'blind' && before === 'scores') openAsLastResort();
    if (role === 'none' && before !== 'none') check.start(AFTER_CAMERA_MS, openAsLastResort);
    before = role;
  });
  // It sees the board again. What is being typed comes first.
  effect(() => {
    if (cameraScores.value && openedBy.value === 'app' && !typedTotal.value) setManual(false);
  });
}

/** On a phone the pad hides the game, and elsewhere the camera's picture, so it gets out of the way once a visit is in. */
function closeAfterVisit(): void {
  const unasked = openedBy.value === 'player for a dart' && boardConnected.value;
  const inTheWay = unasked || cameraScores.value || (isPhone.value && hasTurns.value);
  if (inTheWay) autoClose.start(AUTO_CLOSE_MS, () => setManual(false));
}

function rest(): void {
  resting.value = true;
  dropToast(ENTER_DART);
  if (!padOpen.value) return;
  afterRest = openedBy.value;
  setManual(false);
}

function endRest(undone = false): void {
  const next = afterRest;
  resting.value = false;
  afterRest = null;
  if (next === 'app') manualCheck();
  // The one dart that it was opened for belonged to the last leg, unless that goes on.
  else if (next === 'player' || (next && undone)) setManual(true, next);
  else if (next) openAsLastResort();
}

export function startPad(): void {
  visitOver.on(() => dropToast(ENTER_DART));
  onGameMessage('plix:dart', () => (dartMissing.value = false));
  // It may take back a typed total, which is entered as one again.
  onGameMessage('plix:undo', () => (dartMissing.value = false));
  gameReset.on((why) => {
    autoClose.cancel();
    dropToast(ENTER_DART);
    dartMissing.value = false;
    clearKeys();
    if (why === 'start') return endRest();
    resting.value = false;
    afterRest = null;
    gameButton.value = null;
  });
  gameLaunched.on(scheduleCheck);
  gameClosed.on(() => {
    check.cancel();
    setManual(false);
  });
  boardState.subscribe(scheduleCheck);
  followCamera();
  // Upright there is no Score tab to bring the pad back.
  portraitGame.subscribe((upright) => upright && scheduleCheck());
  for (const type of ['plix:dart', 'plix:undo', 'plix:visit-end', 'plix:entry'] as const)
    onGameMessage(type, lookAtVisit);
  onGameMessage('plix:ready', () => (drillKeysShown.value = false));
  onGameMessage('plix:keys', ({ on }) => (drillKeysShown.value = on));
  onGameMessage('plix:open-pad', () => padOpen.value || setManual(true));
  onGameMessage('plix:visit-end', closeAfterVisit);
  onGameMessage('plix:dart', () => turn.value.count >= VISIT_DARTS && closeAfterVisit());
  onGameMessage('plix:entry', ({ on }) => (on ? endRest() : rest()));
  onGameMessage('plix:record', rest);
  onGameMessage('plix:button', ({ label }) => (gameButton.value = label));
  onGameMessage('plix:undo', () => endRest(true));
}
