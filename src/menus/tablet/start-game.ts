// From a chosen game to the Add players window, and from there to the host.

import { numberOf, recordOf, textOf } from '../../common/fields';
import { storage } from '../../common/storage';
import { launch } from '../../host/launch';
import { inGame } from '../../host/session';
import { toast } from '../../host/toast';
import { isPlayable, partyTile } from '../catalogue/catalogue';
import type { GameChoice, Tile } from '../catalogue/tiles';
import { lineup, rememberGuests } from '../players/lineup';
import { minimumSeats, rosterEntry } from '../players/seats';
import { beginNew } from '../resume';
import { gameOpts, match, setMatch, titleOf } from '../settings/chosen';
import { type MatchSettings, modeInForce, teamsInForce } from '../settings/match';
import { openPick } from './navigation';
import { typedOver } from './players/name-field';
import { gated } from './sign-in/gate';

const LAST_GAME_KEY = 'plix-last-game';

/** The latest game started from the menus. */
export function lastGame(): { game: GameChoice; over: Partial<MatchSettings> } | null {
  const { key, title, max, x01, inn } = recordOf(storage.getJson(LAST_GAME_KEY));
  if (typeof key !== 'string' || !key) return null;
  return {
    game: { key, title: textOf(title), max: numberOf(max) || 8 },
    over: key === 'x01' ? { x01: x01 === 301 ? 301 : 501, inn: inn === 'Double' ? 'Double' : 'Straight' } : {},
  };
}

/** Nobody should sign in or type names for a game that is not there yet. */
function ifPlayable({ key }: GameChoice, action: () => void): void {
  if (isPlayable(key)) action();
  else toast('Coming soon');
}

/** Opens the Add players window without asking for sign-in; Start will. */
export function choosePlayers(game: GameChoice, over: Partial<MatchSettings> = {}): void {
  ifPlayable(game, () => {
    setMatch(over);
    openPick(game);
  });
}

/** Opens the Add players window, after sign-in where that is due. */
export function setUpGame(game: GameChoice, over?: Partial<MatchSettings>): void {
  ifPlayable(game, () => gated(() => choosePlayers(game, over)));
}

export const pickTile = (tile: Tile): void => (tile.over ? choosePlayers(tile, tile.over) : setUpGame(tile));

/** False for a key that is not among the party games. */
export function plixOpenPicker(key: string): boolean {
  const tile = partyTile(key);
  if (tile) setUpGame(tile);
  return tile !== undefined;
}

function launchLineup(game: GameChoice, over: Partial<MatchSettings>): void {
  const { key, max } = game;
  const seats = lineup.value.slice(0, max);
  setMatch(over);
  if (seats.length < minimumSeats(max)) {
    openPick(game);
    return;
  }
  const title = titleOf(game);
  const { x01, legs, inn, out, unit, setLegs, coRate } = match.value;
  const sides = { mode: modeInForce(match.value, seats.length), teams: teamsInForce(match.value, seats.length) };
  const players = seats.map(rosterEntry);
  beginNew(key, players, () => {
    rememberGuests(seats);
    // Whoever has played under a typed name keeps the seat.
    for (const seat of seats) typedOver.delete(seat);
    storage.setJson(LAST_GAME_KEY, { key, title, max, x01, inn });
    launch(key, players, {
      x01,
      legs,
      inn,
      out,
      unit,
      setLegs,
      coRate,
      ...sides,
      title,
      ...gameOpts('clock'),
      ...gameOpts(key),
      autostart: true,
    });
    // An online opponent is missing.
    if (!inGame()) openPick(game);
  });
}

/** Starts a game with the line-up. Sign-in comes first, because it may change who is in it. */
export function startGame(game: GameChoice, over: Partial<MatchSettings> = {}): void {
  ifPlayable(game, () => gated(() => launchLineup(game, over)));
}
