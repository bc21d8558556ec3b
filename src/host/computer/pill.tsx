import './pill.css';
import { Globe } from 'lucide';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { liveMatch } from '../online';
import { resting } from '../pad/state';
import { gameKey } from '../session';
import { pill } from './loop';

/** Says who is throwing while it is nobody in the room. */
export function ComputerPill() {
  if (!pill.value) return null;
  const { name, online } = pill.value;
  const lost = online && !liveMatch()?.peerPresent;
  // Where the pill would be, Connect Four has its column numbers, and a game's result its title.
  const inCorner = gameKey.value === 'connect' || resting.value;
  return (
    <p id="gcpu" class={classes(online && 'online', inCorner && 'corner')} role="status">
      <i aria-hidden="true">{online ? <Icon of={Globe} /> : 'CPU'}</i>
      <span>
        {lost ? `${name} has lost the connection · waiting` : `${name} is throwing${online ? ' · online' : ''}`}
      </span>
    </p>
  );
}
