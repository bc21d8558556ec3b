/*
 * Connects score fixing to the rest of the host. `startFix` registers the listeners and the ways
 * in, `fxOpen` picks between an undo, a toast and the panel, and `fixDart` corrects a recent dart
 * without any panel. The panel's module is imported on demand into `panel`, so `fxOpen` calls
 * itself again once that import has finished.
 */
import { signal } from '@preact/signals';
import type { Dart } from '../../contract/dart';
import { askGame, gameTurn } from '../frame';
import { liveMatch } from '../online';
import { offerDart } from '../pad/state';
import { byHand } from '../router/router';
import { plixCpuTurn } from '../seats';
import { fixBusy, fixOpen, gameLaunched, gameReset, inDrill, inGame } from '../session';
import { toast } from '../toast';
import { editable, fxApply } from './apply';
import { startHolding } from './held';
import { history, startKeepingHistory } from './keeper';
import { restoreSavedCopy } from './saved-copy';
import { startUndo, undoDart } from './undo';

/** Its code arrives while the first game loads. */
export const panel = signal<typeof import('./panel') | null>(null);
const loadPanel = async (): Promise<void> => void (panel.value = await import('./panel'));

export function fxOpen(): void {
  if (!inGame()) return;
  // The other device agrees to a step back, but could not follow a replay.
  if (liveMatch()) undoDart();
  else if (!askGame((game) => !!game.plixUndo)) toast('This game can’t change scores');
  else if (panel.value) fixOpen.value = true;
  else loadPanel().then(fxOpen, () => toast('Something went wrong. Try again.'));
}

function fixDart(fromLast: number, corrected: Dart): boolean {
  // Counts back from 1: 1 is the latest input, 2 the one before it. 0 would land on the oldest,
  // because `at(-0)` is `at(0)`.
  const input = history.value.inputs.at(-fromLast);
  if (liveMatch() || fixBusy.value || input?.entry.type !== 'dart' || !editable(input)) return false;
  // The replay runs on after this returns, so `true` means that the fix has begun, not that the
  // game has taken it.
  void fxApply(input, { type: 'dart', dart: { ...corrected, src: 'fix' } });
  return true;
}

export function startFix(): void {
  startKeepingHistory();
  startUndo();
  startHolding();
  gameLaunched.on(() => void loadPanel().catch(() => {}));
  restoreSavedCopy();
  gameReset.on((why) => {
    fixOpen.value = false;
    // A start only closes the panel. Any other reset may have cut a replay short, so it also
    // releases the busy flag and puts back the saved match.
    if (why === 'start') return;
    fixBusy.value = false;
    restoreSavedCopy();
  });
  window.plixFixOpen = fxOpen;
  window.plixFixDart = fixDart;
  // Fix a score changes and takes back, and here a dart is missing.
  byHand.fix = () => {
    const mine = !inDrill.value && gameTurn() && !plixCpuTurn();
    if (mine || liveMatch()) offerDart(true)?.press();
    else fxOpen();
  };
}
