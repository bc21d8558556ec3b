import './pill.css';
import { Globe } from 'lucide';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { pill } from './loop';

/** Says who is throwing while it is nobody in the room. */
export function ComputerPill() {
  if (!pill.value) return null;
  const { name, online } = pill.value;
  return (
    <p id="gcpu" class={classes(online && 'online')} role="status">
      <i aria-hidden="true">{online ? <Icon of={Globe} /> : 'CPU'}</i>
      <span>
        {name} is throwing{online && ' · online'}
      </span>
    </p>
  );
}
