// What the choices on Home do.
import type { LaunchOptions, RosterEntry } from '../../contract/launch';
import { gameName } from '../../host/game-table';
import { launch } from '../../host/launch';
import { account } from '../../service/account';
import { me } from '../../service/profile';
import { CLOCK, X01 } from '../catalogue/catalogue';
import { lineup, meSeat } from '../players/lineup';
import { resumeMatch } from '../resume';
import { startingOn } from '../settings/match';
import { go } from './navigation';
import { gated } from './sign-in/gate';
import { plixOpenPicker, setUpGame, startGame } from './start-game';

/**
 * Practice takes one player: the first linked or guest seat of the line-up, else the user's own
 * seat, else a nameless "Player 1" with a null id.
 */
function soloRoster(): RosterEntry[] {
  const seat = lineup.value.find(({ t }) => t === 'linked' || t === 'guest') ?? meSeat();
  return [{ name: seat?.name ?? 'Player 1', player_id: seat?.player_id ?? null }];
}

/**
 * The roster is read inside the callback, so it reflects the line-up when the gate lets the launch
 * through. `autostart` comes last and so overrides whatever the options say.
 */
function practise(key: string, options: LaunchOptions = {}): void {
  gated(() => launch(key, soloRoster(), { ...options, autostart: true }));
}

/** The Add players window for a party game; the Games screen for any other key. */
export function openGame(key: string): void {
  if (!plixOpenPicker(key)) go('games');
}

/**
 * Order matters: the exact pairs, such as 'match' with 'Clock', must come before the general
 * branch of the same kind. 'quick501' starts at once, while 'match' opens the set-up first, and
 * any start but '301' counts as 501. A kind not listed does nothing.
 */
function act(kind: string, v = ''): void {
  if (kind === 'game') openGame(v);
  else if (kind === 'quick501') startGame(X01, startingOn(501));
  else if (kind === 'match' && v === 'Clock') setUpGame(CLOCK);
  else if (kind === 'match') setUpGame(X01, startingOn(v === '301' ? 301 : 501));
  else if (kind === 'practice') practise('practice-hub', { title: 'Practice' });
  else if (kind === 'drill' && v === 'rizezev') practise('rize-zev', { title: gameName('rize-zev'), mode: 'practice' });
  else if (kind === 'drill') practise(v);
  else if (kind === 'resume') resumeMatch();
}

/** The source of Ziro r3's adapter on a tablet. */
export const plixHome3 = { me: () => me.value, name: () => account.value?.player.name ?? '', act };
