import './camera-round.css';
import { Camera } from 'lucide';
import { Icon } from '../../../ui/icon';
import { cameraSays, pressCamera } from '../host';

/** Whether the device's camera scores, and the way to its menu. */
export function CameraRound() {
  const says = cameraSays.value;
  if (!says) return null;
  return (
    <button
      type="button"
      class={`pl-round drill-round drill-camera ${says}`}
      aria-label={`Camera ${says}. Open camera setup`}
      onClick={({ currentTarget }) => pressCamera(currentTarget)}
    >
      <Icon of={Camera} />
    </button>
  );
}
