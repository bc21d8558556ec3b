import './pill.css';
import { Globe } from 'lucide';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { LAB } from '../game-table';
import { portraitGame } from '../layout';
import { liveMatch, waitingText } from '../online';
import { padShown, resting } from '../pad/state';
import { gameEntry, gameKey } from '../session';
import { pill } from './loop';

/** Where the pill would be, a lab game has its scene, and a result its title. */
function place(): string | undefined {
  if (resting.value) return 'corner';
  const wanted = LAB.has(gameKey.value ?? '') ? 'head' : gameEntry.value?.pill;
  return wanted === 'head' && portraitGame.value ? undefined : wanted;
}

/** Says who is throwing while it is nobody in the room: over the game, or in the pad where that is open. */
export function ComputerPill({ inPad = false }) {
  if (!pill.value || padShown.value !== inPad) return null;
  const { name, online } = pill.value;
  const lost = online && !liveMatch()?.peerPresent;
  return (
    <p id="gcpu" class={classes(online && 'online', place())} role="status">
      <i aria-hidden="true">{online ? <Icon of={Globe} /> : 'CPU'}</i>
      <span>{lost ? waitingText(name) : `${name} is throwing${online ? ' · online' : ''}`}</span>
    </p>
  );
}
