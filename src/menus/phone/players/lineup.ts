// Who is playing, on a phone.
import { computed, signal } from '@preact/signals';
import { storage } from '../../../common/storage';
import type { RosterEntry } from '../../../contract/launch';
import { playerId } from '../../../service/account';
import { meSeat, setLineup, storedLineup } from '../../players/lineup';
import { type LineupSeat, removeSeat, rosterEntry } from '../../players/seats';
import { shownSeats } from './seats';

const TAKEN_OUT_KEY = 'plix-own-seat-out';

const ownTakenOut = signal(storage.get(TAKEN_OUT_KEY) === '1');

export const seats = computed(() => shownSeats(storedLineup.value, meSeat(), ownTakenOut.value));

export const isOwn = (seat: LineupSeat): boolean => seat.t === 'linked' && seat.player_id === playerId();

export const roster = (max: number): RosterEntry[] => seats.value.slice(0, max).map(rosterEntry);

/** Solo practice is for the first person, not for a computer or somebody elsewhere. */
export function soloRoster(): RosterEntry[] {
  const seat = seats.value.find(({ t }) => t === 'linked' || t === 'guest') ?? meSeat();
  return [seat ? rosterEntry(seat) : { name: 'Player 1' }];
}

function keepOwnOut(out: boolean): void {
  ownTakenOut.value = out;
  if (out) storage.set(TAKEN_OUT_KEY, '1');
  else storage.remove(TAKEN_OUT_KEY);
}

export function unseat(index: number): void {
  const seat = seats.value[index];
  if (seat && isOwn(seat)) keepOwnOut(true);
  setLineup(removeSeat(seats.value, index));
}

/** The seats of the player before and their friends are gone; the new player's own comes first. */
export function seatNewPlayer(): void {
  keepOwnOut(false);
  if (storedLineup.value) setLineup(storedLineup.value.filter(({ t }) => t !== 'linked'));
}
