import './camera-button.css';
import { signal } from '@preact/signals';
import { Camera } from 'lucide';
import { classes } from '../ui/classes';
import { Icon } from '../ui/icon';

/** The camera scores, as far as the set-up screen knows. Each further ring tells that it has just locked on. */
export const cameraFace = signal({ on: false, rings: 0 });

interface CameraButtonProps {
  /** Without the word: in the game bar and the rail. */
  compact?: boolean;
  onTap(button: HTMLElement): void;
}

export function CameraButton({ compact, onTap }: CameraButtonProps) {
  const { on, rings } = cameraFace.value;
  return (
    <button
      type="button"
      class={classes('pls-cambtn', compact && 'compact', on && 'on')}
      aria-label={`Camera ${on ? 'on' : 'off'}. Open camera setup`}
      onClick={({ currentTarget }) => onTap(currentTarget)}
    >
      <Icon of={Camera} />
      {!compact && 'Camera'}
      <b>{on ? 'ON' : 'OFF'}</b>
      {on && rings > 0 && <i key={rings} />}
    </button>
  );
}
