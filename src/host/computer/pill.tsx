import './pill.css';
import { Globe } from 'lucide';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { liveMatch, waitingText } from '../online';
import { padShown } from '../pad/state';
import { pill } from './loop';

/** Says who is throwing while it is nobody in the room: where notices stand, or in the pad if that is open. */
export function ComputerPill({ inPad = false }) {
  if (!pill.value || padShown.value !== inPad) return null;
  const { name, online } = pill.value;
  const lost = online && !liveMatch()?.peerPresent;
  return (
    <div id="gcpu" class={classes(online && 'online')} role="status">
      <i aria-hidden="true">{online ? <Icon of={Globe} /> : 'CPU'}</i>
      <b>{lost ? waitingText(name) : `${name} is throwing${online ? ' · online' : ''}`}</b>
    </div>
  );
}
