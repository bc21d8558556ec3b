// Online, play waits between legs and between games for one player's dart. The button there throws it.
import { gameTurn } from './frame';
import { gameSend } from './gate';
import { liveMatch, onlRemote, waitingText } from './online';

/** What stands in place of the button while the other device's player is the one to go on. */
export function goOnAwaits(): string | null {
  const hint = liveMatch() && gameTurn();
  return hint?.between && onlRemote(hint.seat) ? waitingText() : null;
}

/** False outside a match, where the page goes on by itself. */
export function goOn(): boolean {
  if (!liveMatch()) return false;
  const { between, aim } = gameTurn() ?? {};
  // Tapped again, it would throw the first dart of what has begun.
  if (between && aim) {
    const { segment, multiplier } = aim;
    gameSend({ type: 'dart', dart: { segment, multiplier, src: 'fill' } });
  }
  return true;
}
