/*
 * Shows a small menu beside the button that was pressed. One signal holds both its position and
 * whether it is open: null means closed. Toggling works out the position, and a click on the
 * backdrop or a choice sets it back to null. The signal is registered through coversGame.
 */
import './menu.css';
import { batch, signal } from '@preact/signals';
import { Camera, CameraOff } from 'lucide';
import { clamp } from '../common/numbers';
import { coversGame } from '../host/covers';
import { Icon } from '../ui/icon';

const WIDTH_PX = 240;
const HEIGHT_PX = 124;
const EDGE_PX = 10;

const place = coversGame(signal<{ left: string; top: string } | null>(null));

export const closeCameraMenu = (): void => void (place.value = null);

/** Beside its button, wherever there is room. */
export function toggleCameraMenu(beside: DOMRect): void {
  if (place.value) {
    closeCameraMenu();
    return;
  }
  const { left, right, top, bottom } = beside;
  // With a button ending at 60 px, the menu needs 60 + 124 + 10 = 194 px, so a window taller than
  // that has it start at 70 px. Otherwise it goes above, but no nearer the top edge than 10 px.
  const below = bottom + HEIGHT_PX + EDGE_PX < innerHeight;
  place.value = {
    left: `${clamp(left < innerWidth / 2 ? left : right - WIDTH_PX, EDGE_PX, innerWidth - WIDTH_PX - EDGE_PX)}px`,
    top: `${below ? bottom + EDGE_PX : Math.max(EDGE_PX, top - HEIGHT_PX - EDGE_PX)}px`,
  };
}

interface CameraMenuProps {
  setUp(): void;
  turnOff(): void;
}

export function CameraMenu({ setUp, turnOff }: CameraMenuProps) {
  if (!place.value) return null;
  // In one go, or the live picture would flash up between the two.
  const choose = (action: () => void) => () =>
    batch(() => {
      closeCameraMenu();
      action();
    });
  return (
    <div id="camera-menu" data-close onClick={closeCameraMenu}>
      <div role="dialog" aria-label="Camera" style={place.value}>
        <button type="button" onClick={choose(setUp)}>
          <Icon of={Camera} />
          Camera setup
        </button>
        <button type="button" onClick={choose(turnOff)}>
          <Icon of={CameraOff} />
          Turn camera off
        </button>
      </div>
    </div>
  );
}
