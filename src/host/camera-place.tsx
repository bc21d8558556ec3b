import './camera.css';
import { Video } from 'lucide';
import { Icon } from '../ui/icon';
import { picture } from './camera-state';

/** What shows where the device's live picture belongs, while that is out of sight or has yet to start. */
export function CameraPlace() {
  if (!picture.value) return null;
  const { place, area } = picture.value;
  // Above a game it fills the game area's top, wherever the game bar ends.
  const sides = place === 'top' ? { height: area.height } : area;
  const style = Object.fromEntries(Object.entries(sides).map(([side, px]) => [side, `${px}px`]));
  return (
    <div id="gpicture" class={place} style={style}>
      <Icon of={Video} />
    </div>
  );
}
