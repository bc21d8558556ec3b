// The line-up's rules. A game seats the first `max` entries; the rest wait, unchanged, for a bigger one.

import { oneOf, recordsOf, textOf } from '../../common/fields';
import { defaultName, firstName, initials, isDefaultName, seatName } from '../../common/names';
import { NO_FIGURE } from '../../common/wording';
import type { CpuLevel, RosterEntry } from '../../contract/launch';
import type { Person } from '../../service/friends';

export interface LineupSeat {
  /** "linked" has an account; "online" plays on another device. */
  t: 'linked' | 'guest' | 'cpu' | 'online';
  name: string;
  player_id?: string;
  level?: CpuLevel;
  init?: string;
  /** The 3-dart average as shown. */
  avg?: string;
}

export type Lineup = readonly LineupSeat[];

export const MOST_SEATS = 12;
export const NAME_LENGTH = 16;
export const CPU_LEVELS: readonly CpuLevel[] = ['easy', 'medium', 'hard', 'pro'];

export const levelName = (level: CpuLevel): string => level.charAt(0).toUpperCase() + level.slice(1);

export const guestSeat = (name: string): LineupSeat => ({ t: 'guest', name });
export const cpuSeat = (level: CpuLevel): LineupSeat => ({ t: 'cpu', name: `CPU ${levelName(level)}`, level });

export const linkedSeat = ({ id, name, avg }: Person): LineupSeat => ({
  t: 'linked',
  name,
  player_id: id,
  init: initials(name),
  avg: avg > 0 ? avg.toFixed(1) : NO_FIGURE,
});

export function parseLineup(stored: unknown): Lineup {
  return recordsOf(stored).map(({ t, name, player_id, level, init, avg }): LineupSeat => {
    if (t === 'cpu') return cpuSeat(oneOf(level, CPU_LEVELS) ?? 'medium');
    if ((t !== 'linked' && t !== 'online') || !textOf(player_id)) return guestSeat(textOf(name));
    const shown = { init: textOf(init) || initials(textOf(name)), avg: textOf(avg) || NO_FIGURE };
    return { t, name: textOf(name), player_id: textOf(player_id), ...shown };
  });
}

const sameName = (a: string, b: string): boolean => a.trim().toLowerCase() === b.trim().toLowerCase();

/** A placeholder, which the next player to arrive takes over. */
const isUntouched = ({ t, name }: LineupSeat): boolean => t === 'guest' && isDefaultName(name);

export const minimumSeats = (max: number): number => (max === 2 ? 2 : 1);

export const hasRoom = (lineup: Lineup, max: number): boolean =>
  lineup.length < max || lineup.slice(0, max).some(isUntouched);

function samePerson(a: LineupSeat, b: LineupSeat): boolean {
  if (a.player_id) return a.player_id === b.player_id;
  return a.t === 'guest' && b.t === 'guest' && sameName(a.name, b.name);
}

export const isSeated = (lineup: Lineup, max: number, person: LineupSeat): boolean =>
  lineup.slice(0, max).some((seat) => samePerson(person, seat));

export const replaceSeat = (lineup: Lineup, index: number, seat: LineupSeat): Lineup =>
  lineup.map((other, at) => (at === index ? seat : other));

export const removeSeat = (lineup: Lineup, index: number): Lineup => lineup.filter((_, at) => at !== index);

/** Puts somebody at `index`, and drops the entry they had further down. */
const seatAt = (lineup: Lineup, index: number, seat: LineupSeat): Lineup => [
  ...lineup.slice(0, index),
  seat,
  ...lineup.slice(index + 1).filter((other) => !samePerson(seat, other)),
];

/**
 * Types `name` over whoever had the seat when its field took focus. That makes a guest's seat, so that nobody plays on
 * somebody else's account; the account's name or nothing gives it back. Who waits under that name for a bigger game
 * changes places with `over`.
 */
export function typeName(lineup: Lineup, max: number, index: number, over: LineupSeat, name: string): Lineup {
  const put = (list: Lineup, seat: LineupSeat): Lineup =>
    list.map((other, at) => (at === index ? seat : (other === seat && list[index]) || other));
  const before = put(lineup, over);
  if (over.t === 'linked' && (!name.trim() || sameName(name, over.name))) return before;
  const waiting = before
    .slice(max)
    .find(({ t, ...seat }) => t !== 'cpu' && t !== 'online' && sameName(seat.name, name));
  return put(before, waiting ?? guestSeat(name));
}

function addSeat(lineup: Lineup, max: number, seat: LineupSeat): Lineup {
  if (!hasRoom(lineup, max)) return lineup;
  const placeholder = lineup.findIndex(isUntouched);
  return seatAt(lineup, placeholder < 0 ? lineup.length : placeholder, seat);
}

/** Adds a guest under the new seat's number, or the next one that nobody has. */
export function addGuest(lineup: Lineup): Lineup {
  const isTaken = (name: string) => lineup.some((seat, index) => sameName(seatName(seat.name, index), name));
  let number = lineup.length;
  while (isTaken(defaultName(number))) number++;
  return [...lineup, guestSeat(defaultName(number))];
}

export function addCpu(lineup: Lineup, max: number): Lineup {
  const level = lineup.slice(0, max).find(({ t }) => t === 'cpu')?.level ?? 'medium';
  return addSeat(lineup, max, cpuSeat(level));
}

/** Seats a friend or a remembered guest, or takes them out again. */
export function togglePerson(lineup: Lineup, max: number, person: LineupSeat): Lineup {
  if (!isSeated(lineup, max, person)) return addSeat(lineup, max, person);
  return lineup.filter((seat) => !samePerson(person, seat));
}

/** A phone that joined may also take a placeholder beyond the game's limit. */
export function addJoined(lineup: Lineup, max: number, person: Person): Lineup {
  return addSeat(lineup, Math.max(max, lineup.length), linkedSeat(person));
}

/** An online opponent has to play, so in a full game somebody else gives way. */
export function addOpponent(lineup: Lineup, max: number, { id, name }: Omit<Person, 'avg'>, ownId?: string): Lineup {
  const opponent: LineupSeat = { ...linkedSeat({ id, name, avg: 0 }), t: 'online' };
  const local = lineup.filter((seat) => seat.t !== 'online' && !samePerson(opponent, seat));
  if (hasRoom(local, max)) return addSeat(local, max, opponent);
  const others = [...local.slice(0, max).entries()].filter(([, seat]) => !ownId || seat.player_id !== ownId).reverse();
  const [index = max - 1] = others.find(([, { t }]) => t === 'guest' || t === 'cpu') ?? others[0] ?? [];
  return seatAt(local, index, opponent);
}

/** Finds a seat for a player who has just signed in, so that the game they came for counts for them. */
export function addOwnSeat(lineup: Lineup, own: LineupSeat): Lineup {
  if (lineup.some((seat) => samePerson(own, seat))) return lineup;
  const guestNamed = (name: string) => lineup.find((seat) => samePerson(guestSeat(name), seat));
  const given = guestNamed(own.name) ?? guestNamed(firstName(own.name)) ?? lineup.find(isUntouched);
  return given ? replaceSeat(lineup, lineup.indexOf(given), own) : [own, ...lineup];
}

/** The remembered guest names after a game with these seats, most recent first. */
export function guestNamesAfter(seats: Lineup, remembered: readonly string[]): string[] {
  const typed = seats.filter(({ t }) => t === 'guest').map(({ name }) => name.trim());
  return [...typed.filter((name) => name && !isDefaultName(name)), ...remembered].filter(
    (name, index, all) => all.findIndex((other) => sameName(name, other)) === index,
  );
}

export const rosterEntry = ({ t, name, player_id, level }: LineupSeat): RosterEntry => ({
  name,
  player_id: player_id ?? null,
  cpu: level ?? null,
  online: t === 'online' || undefined,
});
