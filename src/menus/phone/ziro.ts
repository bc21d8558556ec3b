// The one Ziro r3 that Home, Games and Practice show.
import { account } from '../../service/account';
import { me } from '../../service/profile';
import type { HomeAction } from '../home/adapter';
import { ZiroR3 } from '../home/ziro';
import { refreshed } from '../refreshed';
import { resumeMatch } from '../resume';
import { openGame, openMatch, practise, quick501 } from './actions';
import type { MatchMode } from './match';
import { screen } from './navigation';

/**
 * Any kind not named here ends up in practise(), so a new kind of action needs its own branch.
 */
function act({ act: kind, v = '' }: HomeAction): void {
  if (kind === 'game') openGame(v);
  else if (kind === 'match') openMatch(v as MatchMode);
  else if (kind === 'quick501') quick501();
  else if (kind === 'resume') resumeMatch();
  else practise(v);
}

export const ziro = new ZiroR3({
  device: 'phone',
  // Passed as functions, so that each call reads the signal's value at that moment.
  me: () => me.value,
  name: () => account.value?.player.name ?? '',
  act,
});
// subscribe() also runs its callback at once, so `ziro` must exist by this line.
refreshed.subscribe(() => ziro.refresh());
// Leaving home by any route closes it, not just by the tab bar.
screen.subscribe((now) => now !== 'home' && ziro.closeNow());
