// Profile's rows about this device.
import type { ComponentChildren } from 'preact';
import { boardConnected, boardScreens } from '../../../host/board-state';
import { refreshed } from '../../refreshed';
import { boardStatus } from '../board-status';

export function SwitchRow(props: { title: string; on: boolean; toggle(): void; children?: ComponentChildren }) {
  return (
    <button type="button" class="h-row" role="switch" aria-checked={props.on} onClick={props.toggle}>
      <span class="h-text">
        <b>{props.title}</b>
        {props.children}
      </span>
      <i class="h-switch" />
    </button>
  );
}

/**
 * The tap and the chip both go by the one `connected` read here, so the label and what the tap
 * does agree in a given render. Reading the signals while rendering is also what redraws the row
 * when the board comes or goes.
 */
export function BoardRow() {
  const { colour, row } = boardStatus.value;
  const connected = boardConnected.value;
  return (
    <button
      type="button"
      class="h-row"
      onClick={() => (connected ? boardScreens.calibrate() : window.plixBoardWizard?.())}
    >
      <span class="h-text">
        <b>
          {row[0]} <i class="h-dot" style={{ color: colour }} />
        </b>
        {row[1]}
      </span>
      <span class="h-chip">{connected ? 'Calibrate' : 'Set up'}</span>
    </button>
  );
}

export function CallerRow() {
  // `plixCaller` is a plain object on the window, so a change in it redraws nothing by itself.
  // This read ties the row to `refreshed`, which `toggle` raises after it has set the new state.
  void refreshed.value;
  const caller = window.plixCaller;
  if (!caller?.available) return null;
  const toggle = () => {
    caller.set(!caller.on());
    refreshed.value++;
  };
  return (
    <SwitchRow title="Caller voice" on={caller.on()} toggle={toggle}>
      “Jory… sixty. 441 left.” in 501 / 301
    </SwitchRow>
  );
}
