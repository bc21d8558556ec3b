// From a choice to the screen that sets it up, or straight into the game.
import { signal } from '@preact/signals';
import { optionDefaults } from '../../common/option-rows';
import type { OptionValue } from '../../contract/lab';
import { asking } from '../../host/chrome/ask';
import { gameName } from '../../host/game-table';
import { launch } from '../../host/launch';
import { inGame } from '../../host/session';
import { toast } from '../../host/toast';
import { isPlayable } from '../catalogue/catalogue';
import { minimumSeats } from '../players/seats';
import { beginNew } from '../resume';
import { type GamePage, gamePage, ownRows } from './games';
import { change, chooseMode, gameOf, type MatchMode, matchDefaults, matchOptions, setup } from './match';
import { enter, go, replace, screen, tabOf } from './navigation';
import { takeOff } from './players/flight';
import { roster, soloRoster } from './players/lineup';

/** The game that Who's playing is open for, and what has been chosen for it since. */
export const game = signal<GamePage | null>(null);
export const chosen = signal<Readonly<Record<string, OptionValue>>>({});

/** False for a key that is not among the party games. */
export function openGame(key: string): boolean {
  const page = gamePage(key);
  if (!page) return false;
  if (!isPlayable(key)) {
    toast('Coming soon');
    return true;
  }
  takeOff(page.picture);
  game.value = page;
  chosen.value = {};
  // Also after a game: Back should not lead here from here.
  (screen.value === 'players' ? replace : enter)('players');
  return true;
}

export function openMatch(mode: MatchMode): void {
  if (mode !== setup.value.mode) chooseMode(mode);
  // Back leads to the screens that a match was chosen on, but a tab is always one tap away.
  if (screen.value === 'practice' || !tabOf(screen.value)) enter('match');
  else go('match');
}

export function startGame({ key, title, max, rows }: GamePage): void {
  const players = roster(max);
  if (players.length < minimumSeats(max)) {
    toast('Add a second player');
    return;
  }
  const usual = optionDefaults([...ownRows(key), ...rows]);
  launch(key, players, { title, ...usual, ...chosen.value, autostart: true });
}

export function startMatch(): void {
  const { key, max } = gameOf(setup.value.mode);
  const players = roster(max);
  if (players.length === 0) toast('Add a player');
  else beginNew(key, players, () => launch(key, players, matchOptions(setup.value, players.length)));
}

/** Match shows these settings afterwards, for another one like it. */
export function quick501(): void {
  const { legs, dout } = matchDefaults();
  change({ mode: '501', legs, dout, din: false });
  startMatch();
  // Somebody is missing, such as an online opponent.
  if (!inGame() && !asking()) openMatch('501');
}

/** `key` is a drill's, "rizezev" or "practice". */
export function practise(key: string): void {
  if (key === 'practice') launch(key, soloRoster(), { title: 'Practice', autostart: true });
  else if (key === 'rizezev')
    launch('rize-zev', soloRoster(), { title: gameName('rize-zev'), autostart: true, mode: 'practice' });
  else launch(key, soloRoster(), { autostart: true });
}
