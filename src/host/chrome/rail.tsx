/*
 * Draws the strip with the menu button and the scoring status, and separately the tab that reopens
 * the pad. Both are plain readers of signals and redraw when those change; tapping the tab calls
 * `setManual(true)`.
 */
import { Grid3x3 } from 'lucide';
import { Icon } from '../../ui/icon';
import { boardConnected, noBoard } from '../board-state';
import { CameraButton } from '../camera-button';
import { cameraScores, pressCamera } from '../camera-state';
import { setManual } from '../pad/state';
import { scoreTabShown } from './game-settings';
import { MenuButton } from './menu';

function boardStatus() {
  // The order is the precedence: with a board connected and the camera scoring too, the label is
  // still BOARD · AUTO.
  if (boardConnected.value) return { look: 'on', label: 'BOARD · AUTO' };
  if (cameraScores.value) return { look: 'on', label: 'CAMERA' };
  return noBoard() ? { look: 'man', label: 'BY HAND' } : { look: '', label: 'NO BOARD' };
}

export function Rail() {
  const { look, label } = boardStatus();
  return (
    <nav id="ch-rail">
      <MenuButton id="ch-menu" />
      {pressCamera.value && <CameraButton compact onTap={pressCamera.value} />}
      <i id="ch-dot" class={look} />
      <span id="ch-dotl">{label}</span>
    </nav>
  );
}

/** Brings a tucked-away pad back. */
export function ScoreTab() {
  // Reading the signal here subscribes the component, so the tab comes and goes by itself.
  if (!scoreTabShown.value) return null;
  return (
    <button type="button" id="ch-tab" aria-label="Score by hand" data-main onClick={() => setManual(true)}>
      <Icon of={Grid3x3} />
      <span>SCORE</span>
    </button>
  );
}
