/*
 * Feeds raw objects to parseMatchMessage and parsePersonal and checks what passes, what gets a
 * default and what is refused. The match messages go through read, which adds a sender, and input
 * wraps one game input in a numbered step for it.
 */
import { expect, it } from 'vitest';
import { parseMatchMessage, parsePersonal } from './messages';

/**
 * A refused message comes out as undefined, not null, because of the optional chaining.
 */
const read = (message: object) => parseMatchMessage({ from: 'bob', ...message })?.message;
const input = (msg: object) => read({ t: 'in', n: 1, msg });

it.each([
  [
    { type: 'dart', dart: { segment: 20, multiplier: 3, ring: 'up', extra: 1 } },
    { segment: 20, multiplier: 3 },
  ],
  [
    { type: 'dart', dart: { segment: 0, multiplier: 0, act: { type: 'pull' } } },
    { segment: 0, act: { type: 'pull' } },
  ],
])('reads a dart field by field (%#)', (msg, dart) => {
  const read = input(msg);
  expect(read).toMatchObject({ t: 'in', n: 1, msg: { type: 'dart', dart } });
  // A ring of 'up' is neither inner nor outer, so it becomes undefined, and JSON.stringify leaves
  // out such a key.
  expect(JSON.stringify(read)).not.toMatch(/ring|extra/);
});

it.each([
  { type: 'plix:roster', players: [] },
  { type: 'dart', dart: { segment: 21, multiplier: 1 } },
  { type: 'dart', dart: null },
  { type: 'visit', total: 181 },
  { type: 'visit', total: '60' },
])('keeps the number of an input that is none, so that the next ones count (%#)', (msg) => {
  // Only msg turns null: a visit of 181 is over the limit and '60' is text, yet step 1 still
  // arrives.
  expect(input(msg)).toMatchObject({ t: 'in', n: 1, msg: null });
});

it('starts a game from known fields only', () => {
  const roster = [
    { name: 'Ann', dev: 'host', cpu: { k: 9 } },
    { name: 'Bob', dev: 'guest', online: true, player_id: 'bob' },
  ];
  const start = { t: 'start', key: 'x01', seed: 7, roster, options: { legs: 3, resume: true, career: { id: 1 } } };
  expect(read(start)).toMatchObject({
    roster: [{ name: 'Ann', cpu: null }, { player_id: 'bob' }],
    options: { legs: 3, onlineStart: true, autostart: true, onlineSeed: 7 },
  });
  expect(JSON.stringify(read(start))).not.toMatch(/resume|career/);
  // Each change alone refuses the start; the shortened roster keeps Ann, a host, and so has no
  // guest.
  for (const missing of [{ seed: 0 }, { key: '' }, { roster: roster.slice(0, 1) }]) {
    expect(read({ ...start, ...missing })).toBeUndefined();
  }
});

it('takes an invitation without a game for a 501', () => {
  const invite = { t: 'invite', match: 'm', from: { id: 'ann', name: 'Ann' } };
  expect(parsePersonal(invite)).toMatchObject({ key: 'x01', title: '501' });
  expect(parsePersonal({ ...invite, from: { name: 'Ann' } })).toBeNull();
});
