// Who is playing. It stays from game to game and across restarts.
import { computed, signal } from '@preact/signals';
import { isOwnDevice } from '../../common/edition';
import { listOf } from '../../common/fields';
import { storage } from '../../common/storage';
import { account } from '../../service/account';
import { me } from '../../service/profile';
import {
  addOwnSeat,
  guestNamesAfter,
  guestSeat,
  type Lineup,
  type LineupSeat,
  linkedSeat,
  MOST_SEATS,
  parseLineup,
} from './seats';

const LINEUP_KEY = 'plix-lineup';
const GUESTS_KEY = 'plix-guest-names';
const GUESTS_KEPT = 12;

/**
 * An empty list counts as none, so the default line-up shows.
 */
const stored = parseLineup(storage.getJson(LINEUP_KEY));
/** Null until somebody has changed it. */
export const storedLineup = signal<Lineup | null>(stored.length > 0 ? stored : null);

/**
 * Null when signed out. An average not yet known is passed as 0, which linkedSeat shows as
 * NO_FIGURE.
 */
export function meSeat(): LineupSeat | null {
  const player = account.value?.player;
  return player ? linkedSeat({ ...player, avg: me.value?.stats.three_dart_avg ?? 0 }) : null;
}

/**
 * The player's own stored seat is swapped for a fresh one, so a new name or average shows without
 * rewriting storage.
 */
export const lineup = computed((): Lineup => {
  const own = meSeat();
  // On a venue's device the default is two guests, even when somebody is signed in.
  if (!storedLineup.value) return [own && isOwnDevice() ? own : guestSeat('Player 1'), guestSeat('Player 2')];
  return storedLineup.value.map((seat) =>
    own && seat.t === 'linked' && seat.player_id === own.player_id ? own : seat,
  );
});

/**
 * The signal and storage get the same list, cut to MOST_SEATS.
 */
export function setLineup(list: Lineup): void {
  storedLineup.value = list.slice(0, MOST_SEATS);
  storage.setJson(LINEUP_KEY, storedLineup.value);
}

/** For the player who has just signed in. */
export function takeSeat(): void {
  // Starts from the line-up as shown, so a default one is stored from here on.
  const own = meSeat();
  if (own) setLineup(addOwnSeat(lineup.value, own));
}

export function clearLineup(): void {
  storedLineup.value = null;
  storage.remove(LINEUP_KEY);
}

function storedGuestNames(): string[] {
  // Storage may hold anything, so entries that are not strings are dropped.
  return listOf(storage.getJson(GUESTS_KEY))
    .filter((name) => typeof name === 'string')
    .slice(0, GUESTS_KEPT);
}

export const guestNames = signal(storedGuestNames());

function setGuestNames(names: string[]): void {
  guestNames.value = names.slice(0, GUESTS_KEPT);
  storage.setJson(GUESTS_KEY, guestNames.value);
}

export const rememberGuests = (played: Lineup): void => setGuestNames(guestNamesAfter(played, guestNames.value));
/**
 * Compares exactly, unlike guestNamesAfter, which ignores case and outer spaces.
 */
export const forgetGuest = (name: string): void => setGuestNames(guestNames.value.filter((other) => other !== name));
