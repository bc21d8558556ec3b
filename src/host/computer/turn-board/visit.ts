// One computer visit on the turn board, from its banner to the next player's: what shows, and when.
import { signal } from '@preact/signals';
import type { Point } from '../../../common/board';
import { MAX_VISIT } from '../../../common/dart';
import { prefersReducedMotion } from '../../../common/device';
import { TimerSet } from '../../../common/time';
import type { ThrownDart } from '../../../contract/dart';
import type { Aim, TurnHint } from '../../../contract/launch';
import { aimPoint } from '../throw-model';
import { thud, whoosh } from './sounds';
import { aimLine, type Standing, toneOf, turnTitle, type Verdict, verdictOf } from './wording';

const PANEL_IN_MS = 380;
const BOARD_IN_MS = 1150;
const SPIN_MS = 560;
const AIM_MS = 420;
const TOTAL_MS = 300;
const HOLD_MS = 1150;
const QUICK_HOLD_MS = 450;
const PANEL_OUT_MS = 260;
const NEXT_BANNER_MS = 1250;
const NO_BANNER_MS = 560;
const BANNER_OUT_MS = 340;

export interface TurnBoardVisit {
  seat: number;
  standing: Standing;
  line: string;
  darts: readonly ThrownDart[];
  aiming: Point | null;
  verdict: Verdict | null;
  banner: { title: string; sub: string; out: boolean } | null;
  panelIn: boolean;
  board: 'coming' | 'spinning' | 'ready' | 'gone';
  /** Tapped to hurry it along. */
  skipped: boolean;
  ending: boolean;
}

/** Null while the board is closed. */
export const turnBoardVisit = signal<TurnBoardVisit | null>(null);

/**
 * Every delayed step of a visit goes into this one set, so closing or skipping can call off the
 * rest of the sequence together.
 */
const steps = new TimerSet();
/** The dart that waits for the board or is being aimed. */
let pending: { aim?: Aim; settle(lands: boolean): void } | null = null;

/**
 * Asked again at each step, so a tap halfway shortens the delays still to be set, while timers
 * already armed keep theirs.
 */
const quick = (): boolean => !!turnBoardVisit.value?.skipped || prefersReducedMotion();

/**
 * Does nothing once the board is closed, so a late call can't bring it back; the new object is
 * what makes the signal notify.
 */
function show(change: Partial<TurnBoardVisit>): void {
  if (turnBoardVisit.value) turnBoardVisit.value = { ...turnBoardVisit.value, ...change };
}

function showBanner(title: string, sub = ''): void {
  show({ banner: { title, sub, out: false } });
  whoosh();
}

function sweepBannerOut(): void {
  const banner = turnBoardVisit.value?.banner;
  if (banner) show({ banner: { ...banner, out: true } });
}

function settle(lands: boolean): void {
  pending?.settle(lands);
  pending = null;
  show({ aiming: null });
}

/**
 * Called both when an aim arrives and when the board becomes ready; whichever comes second finds
 * both conditions met and starts the aim.
 */
function takeAim(): void {
  if (!pending || turnBoardVisit.value?.board !== 'ready') return;
  if (pending.aim) show({ line: aimLine(pending.aim) });
  if (!quick()) show({ aiming: aimPoint(pending.aim) });
  steps.after(quick() ? 0 : AIM_MS, () => settle(true));
}

/**
 * A tap can come before the opening timers have fired, or during the spin; cancelling first keeps
 * the board from coming in twice.
 */
function bringBoardIn(): void {
  steps.cancel();
  sweepBannerOut();
  show({ panelIn: true, board: 'spinning' });
  steps.after(quick() ? 0 : SPIN_MS, () => {
    show({ board: 'ready' });
    takeAim();
  });
}

export function closeTurnBoard(): void {
  // The order matters: with the timers gone no settle(true) can follow, and with the visit null
  // the show() inside settle changes nothing.
  steps.cancel();
  turnBoardVisit.value = null;
  settle(false);
}

export function openTurnBoard(name: string, { seat, rem, doubleOut, needsIn }: TurnHint): void {
  // An aim still waiting from an earlier visit gets false here, before the new state exists.
  closeTurnBoard();
  turnBoardVisit.value = {
    seat,
    standing: { rem, doubleOut, needsIn },
    line: `${name} to throw`,
    darts: [],
    aiming: null,
    verdict: null,
    banner: null,
    panelIn: false,
    board: 'coming',
    skipped: false,
    ending: false,
  };
  if (quick()) {
    bringBoardIn();
    return;
  }
  showBanner('CPU TURN', rem === undefined ? name : `${name}  ·  needs ${rem}`);
  steps.after(PANEL_IN_MS, () => show({ panelIn: true }));
  steps.after(BOARD_IN_MS, bringBoardIn);
}

export function skipTurnBoard(): void {
  // Set before bringBoardIn runs, which reads it through quick() and so spins for 0 ms.
  show({ skipped: true });
  const visit = turnBoardVisit.value;
  // On a ready board a tap sets the flag alone: a dart already being aimed keeps its 420 ms, and
  // later delays are short.
  if (visit?.ending) closeTurnBoard();
  else if (visit?.board === 'coming' || visit?.board === 'spinning') bringBoardIn();
}

/** Shows the aim once the board is in place. True at the moment for the dart to land; false if the board closed. */
export function aimOnTurnBoard(aim?: Aim): Promise<boolean> {
  return new Promise((resolve) => {
    if (!turnBoardVisit.value) return resolve(false);
    pending = { aim, settle: resolve };
    takeAim();
  });
}

export function landOnTurnBoard(dart: ThrownDart): void {
  show({ darts: [...(turnBoardVisit.value?.darts ?? []), dart] });
  thud(toneOf(dart) === 'gold');
}

/** Shows the total, then names the next player, if there is one to name. */
export function endTurnBoard(next: string | null): void {
  const visit = turnBoardVisit.value;
  // A second call would arm a second row of timers.
  if (visit?.ending) return;
  if (!visit?.darts.length) {
    closeTurnBoard();
    return;
  }
  show({ ending: true });

  const verdict = verdictOf(visit.darts, visit.standing);
  const named = verdict.won ? null : next;
  const totalAt = quick() ? 0 : TOTAL_MS;
  // With a next player named, the total shows at 300, the board goes at 1450 and all closes at
  // 2700; when quick, at 0, 450 and 1700. Without a name it closes 560 after the board goes, at
  // 2010 or 1010.
  const leaveAt = totalAt + (quick() ? QUICK_HOLD_MS : HOLD_MS);
  const closeAt = leaveAt + (named ? NEXT_BANNER_MS : NO_BANNER_MS);
  steps.after(totalAt, () => {
    show({ verdict });
    if (!quick() && verdict.text === String(MAX_VISIT)) thud(true);
  });
  steps.after(leaveAt, () => {
    show({ board: 'gone' });
    if (named) showBanner(turnTitle(named));
  });
  steps.after(leaveAt + PANEL_OUT_MS, () => show({ panelIn: false }));
  steps.after(closeAt - BANNER_OUT_MS, sweepBannerOut);
  steps.after(closeAt, closeTurnBoard);
}
