import { describe, expect, it } from 'vitest';
import {
  addCpu,
  addGuest,
  addJoined,
  addOpponent,
  addOwnSeat,
  cpuSeat,
  guestNamesAfter,
  guestSeat,
  type Lineup,
  type LineupSeat,
  linkedSeat,
  parseLineup,
  togglePerson,
  typeName,
} from './seats';

const person = (name: string) => ({ id: name.toLowerCase(), name, avg: 0 });

/** "@Ann" has an account, "~Ann" plays online, anybody else is a guest. */
function seat(text: string): LineupSeat {
  // Any CPU text but 'CPU Pro' gives a medium one.
  if (text.startsWith('CPU')) return cpuSeat(text === 'CPU Pro' ? 'pro' : 'medium');
  if (text.startsWith('~')) return { ...linkedSeat(person(text.slice(1))), t: 'online' };
  return text.startsWith('@') ? linkedSeat(person(text.slice(1))) : guestSeat(text);
}

/**
 * Spaces beyond the separator are kept, and an empty part becomes a guest without a name.
 */
const seats = (text: string): Lineup => text.split(', ').map(seat);

describe('the line-up', () => {
  // A new CPU copies the level of one already playing. In the last row the CPU Pro is beyond the
  // limit, so the new one is medium; in the third, the placeholder beyond it is no room.
  it.each([
    ['@Me, Player 2', 2, '@Me, CPU Medium'],
    ['@Me, CPU Pro', 5, '@Me, CPU Pro, CPU Pro'],
    ['@Me, Bob, Player 3', 2, '@Me, Bob, Player 3'],
    ['Player 1, Bob, CPU Pro', 2, 'CPU Medium, Bob, CPU Pro'],
  ])('adds the computer to %s (limit %i)', (before, max, after) => {
    expect(addCpu(seats(before), max)).toEqual(seats(after));
  });

  // Two seats make 'Player 3' the first try; 'player 3 ' has it already, whatever its case and
  // spaces, so the guest becomes 'Player 4'.
  it.each([
    ['Player 1, Player 2', 'Player 3'],
    ['Ann, Player 2', 'Player 3'],
    ['@Me, player 3 ', 'Player 4'],
    ['Bob, , Player 4', 'Player 5'],
  ])('numbers a guest beside %s as %s', (before, name) => {
    expect(addGuest(seats(before))).toEqual([...seats(before), guestSeat(name)]);
  });

  it.each([
    ['@Cy', '@Me, Player 2', 2, '@Me, @Cy'],
    ['@Cy', '@Me, @Cy, Bob', 2, '@Me, Bob'],
    ['@Cy', '@Me, Bob', 2, '@Me, Bob'],
    ['@Cy', '@Me, Player 2, Bob, @Cy, Di', 2, '@Me, @Cy, Bob, Di'],
    ['Cy', '@Me, Player 2, CY ', 2, '@Me, Cy'],
    ['Cy', '@Cy, Bob', 3, '@Cy, Bob, Cy'],
    ['Cy', ' cy, Bob', 3, 'Bob'],
  ])('toggles %s in %s (limit %i)', (who, before, max, after) => {
    expect(togglePerson(seats(before), max, seat(who))).toEqual(seats(after));
  });

  it.each([
    ['@Me, Player 2', 2, '@Me, @Cy'],
    ['@Me, Bob', 2, '@Me, Bob'],
    ['@Me, Bob', 3, '@Me, Bob, @Cy'],
    ['@Me, Bob, Player 3', 2, '@Me, Bob, @Cy'],
  ])('seats a phone in %s (limit %i)', (before, max, after) => {
    expect(addJoined(seats(before), max, person('Cy'))).toEqual(seats(after));
  });

  // Earlier online seats go first. If the game is still full, the last guest or CPU within the
  // limit gives way, else the last account that is not 'me'.
  it.each([
    ['@Me, ~Old, Player 3', 3, '@Me, ~Cy'],
    ['Bob, CPU Pro, @Me, Di', 3, 'Bob, ~Cy, @Me, Di'],
    ['@Al, @Bob, @Me, @Cy', 3, '@Al, ~Cy, @Me'],
  ])('makes room for an online opponent in %s (limit %i)', (before, max, after) => {
    expect(addOpponent(seats(before), max, person('Cy'), 'me')).toEqual(seats(after));
  });

  // The full name is looked for before the first name, then a placeholder; failing these, the
  // player goes in front.
  it.each([
    ['Cy, Player 1, cy young ', 'Cy, Player 1, @Cy Young'],
    ['Player 1, cy ', 'Player 1, @Cy Young'],
    ['Bob, Player 2, Player 3', 'Bob, @Cy Young, Player 3'],
    ['Bob, CPU Pro', '@Cy Young, Bob, CPU Pro'],
    ['Cy, @Cy Young', 'Cy, @Cy Young'],
  ])('seats Cy Young, who signs in beside %s', (before, after) => {
    expect(addOwnSeat(seats(before), seat('@Cy Young'))).toEqual(seats(after));
  });

  it.each([
    ['over a player with an account', '@Cat, @Dan', 'Eve, @Dan'],
    ['in correction of an account’s name', '@Eva, @Dan', 'Eve, @Dan'],
    ['over a guest while they wait for a bigger game', 'Bob, @Me, CPU Pro, eve ', 'eve , @Me, CPU Pro, Bob'],
    ['over an account while theirs waits', '@Cat, Bob, @Eve, Gus', '@Eve, Bob, @Cat, Gus'],
    ['in a seat of their own', 'Bob, Eve', 'Eve, Eve'],
  ])('seats whom a name typed letter by letter names: %s', (_, before, after) => {
    // `over` stays the seat as it was at focus while the line-up changes with each letter, as
    // typeName expects.
    const start = seats(before);
    const [over = guestSeat('')] = start;
    const type = (lineup: Lineup, name: string) => typeName(lineup, 2, 0, over, name);
    const typed = ['E', 'Ev', 'Eve'].reduce(type, start);
    expect(typed).toEqual(seats(after));
    // Typing on past 'Eve' must put whoever changed places back where they waited.
    expect(type(typed, 'Evelyn')).toEqual([guestSeat('Evelyn'), ...start.slice(1)]);
    // A guest's seat returns with the same name. An account's returns with an empty field or its
    // name, whatever the case and spaces.
    const back = over.t === 'guest' ? [over.name] : ['', ` ${over.name.toUpperCase()}`];
    for (const name of back) expect(type(typed, name)).toEqual(start);
  });

  it('remembers typed guest names, newest first and each once', () => {
    // Placeholders, empty names, accounts and CPUs are left out, and the first spelling of a name
    // wins.
    const played = seats('Ann , @Me, Player 3, , CPU Pro, ann');
    expect(guestNamesAfter(played, ['Bob', 'ANN'])).toEqual(['Ann', 'Bob']);
  });

  it('reads what another version may have stored', () => {
    // The null is dropped, the unknown level becomes medium, and the entry without a kind becomes
    // a guest.
    const stored = [{ t: 'linked', name: 'Cy', player_id: 'cy' }, null, { t: 'cpu', level: 9 }, { name: 'Di' }];
    expect(parseLineup(stored)).toEqual(seats('@Cy, CPU Medium, Di'));
  });
});
