import { Hand } from 'lucide';
import { Icon } from '../../ui/icon';
import { removing, route } from './router';

export function TakeoutStrip() {
  if (!removing.value) return null;
  return (
    <div id="gremove" class="g-strip" role="status">
      <Icon of={Hand} />
      <p>
        <b>Remove your darts</b>
        {removing.value.over
          ? 'Game over · clear the board, or tap Darts out'
          : 'Clears when the darts are out — or tap Darts out'}
      </p>
      <button type="button" class="pl-btn" onClick={() => route({ type: 'darts-out' })}>
        Darts out →
      </button>
    </div>
  );
}
