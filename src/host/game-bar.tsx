/*
 * Draws the bar over a running game: title, scoring source and the buttons that leave, pause,
 * correct or score by hand. It keeps no state of its own. Labels and visibility come from shared
 * signals read while rendering, and taps go to handlers that other modules own.
 */
import type { ComponentChildren } from 'preact';
import { classes } from '../ui/classes';
import { boardBrand, boardScreens, boardState } from './board-state';
import { CameraButton } from './camera-button';
import { cameraScores, pressCamera } from './camera-state';
import { MenuButton } from './chrome/menu';
import { leaveByTap } from './chrome/questions';
import { fxOpen } from './fix';
import { setBreak } from './launch';
import { padOpen, setManual } from './pad/state';
import { RovevurButton } from './rovevur/panel';
import { onBreak, running } from './session';

function BoardChip() {
  // A scoring camera outranks the board: even with the board unconnected, the chip shows CAMERA in
  // the connected style. Any board state besides connected and connecting reads NO BOARD.
  const state = cameraScores.value ? 'connected' : boardState.value;
  const scorer = cameraScores.value ? 'CAMERA' : boardBrand().toUpperCase();
  const label = state === 'connected' ? scorer : state === 'connecting' ? 'LINKING' : 'NO BOARD';
  return (
    <span id="gconn" class={classes('roomy', state)}>
      <i id="gdot" />
      {label}
    </span>
  );
}

/** Over an upright game. A phone has room only for the buttons that are not `roomy`; the menu has the rest. */
export function GameBar({ children }: { children: ComponentChildren }) {
  // The break button only starts a break, so it hides during one. "Tap score" toggles the pad and
  // hides only while the camera scores with the pad closed; an open pad can thus still be closed.
  return (
    <header id="gbar">
      <button type="button" id="gback" aria-label="Back" onClick={leaveByTap}>
        <span class="roomy">‹ Back</span>
        <span class="narrow">✕</span>
      </button>
      <h1 id="gtitle">{running.value?.title}</h1>
      {children}
      <BoardChip />
      <button type="button" id="gbreak" class="roomy" hidden={onBreak.value} onClick={() => setBreak(true)}>
        Toilet break
      </button>
      <RovevurButton />
      {pressCamera.value && <CameraButton compact onTap={pressCamera.value} />}
      <button type="button" id="gundo" onClick={fxOpen}>
        Undo / Fix
      </button>
      <button
        type="button"
        id="gmanual"
        hidden={cameraScores.value && !padOpen.value}
        class={classes('roomy', padOpen.value && 'on')}
        onClick={() => setManual(!padOpen.value)}
      >
        Tap score
      </button>
      <button type="button" id="gcal" class="roomy" onClick={() => boardScreens.calibrate()}>
        Calibrate
      </button>
      <MenuButton id="gmenu" />
    </header>
  );
}
