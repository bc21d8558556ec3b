/*
 * Checks how a finished game's record is completed for upload. The table plays rosters against the
 * names that a game reports, and compares only the player ids given out, seat by seat. The last
 * test covers the other added fields: the game's key, the device, the upload's own id and the
 * marks for assisted darts.
 */
import { describe, expect, it } from 'vitest';
import type { RosterEntry } from '../contract/launch';
import type { GameRecord } from '../contract/record';
import { completeRecord } from './complete-record';

/**
 * The empty key lets the host's key take its place; seats count from 1, as in a game's record.
 */
const played = (...names: string[]): GameRecord => ({
  game_key: '',
  game_title: null,
  score_order: 'high',
  started_at: '',
  ended_at: '',
  players: names.map((name, index) => ({ name, seat: index + 1 })),
  darts: [],
});

/** "Dave:d1" has an account, "Dave" has none. */
const rosterOf = (entries: string[]): RosterEntry[] =>
  entries.map((entry) => entry.split(':')).map(([name = '', player_id]) => ({ name, player_id }));

/**
 * With both at zero, no assist fields are added.
 */
const unassisted = () => ({ level: 0, darts: 0 });

describe('completeRecord', () => {
  it.each([
    ['namesakes keep their own ids', ['Dave:d1', 'Dave:d2'], ['Dave', 'Dave'], ['d1', 'd2']],
    ['a guest does not take a namesake’s account', ['Dave', 'Dave:d2'], ['Dave', 'Dave'], [undefined, 'd2']],
    ['a game that reorders its players', ['Ann:a', 'Bob:b'], [' bob', 'ANN '], ['b', 'a']],
    ['a moved namesake leaves the seated one’s id', ['Bob:b', 'Dave:d'], ['Dave', 'Dave'], [undefined, 'd']],
    ['moved namesakes take one id each', ['X', 'Y', 'Al:1', 'Al:2'], ['Al', 'Al'], ['1', '2']],
    ['one account on two seats', ['Ann:a', 'Ann:a'], ['Ann', 'Ann'], ['a', undefined]],
    ['an account without a name', ['Ann:a', ':b'], ['Ann', 'Player 2'], ['a', 'b']],
    ['a player renamed inside the game', ['Ann:a'], ['Cy'], [undefined]],
  ])('gives out player ids: %s', (_, roster, names, ids) => {
    const { players } = completeRecord(played(...names), { key: 'x01', roster: rosterOf(roster), assist: unassisted });
    expect(players.map(({ player_id }) => player_id)).toEqual(ids);
  });

  it('names the game and the upload, and marks only assisted seats', () => {
    // Seats count from 0 here, so Ann gets 0 and 0, and Bob 25 and 2.
    const game = { key: 'clock', roster: [], assist: (seat: number) => ({ level: seat * 25, darts: seat * 2 }) };
    const record = completeRecord(played('Ann', 'Bob'), game);
    expect(record).toMatchObject({ action: 'record', game_key: 'clock', device_id: 'kiosk-unknown' });
    expect(record.client_id).not.toBe(completeRecord(played('Ann'), game).client_id);
    // `toEqual` passes over keys that are undefined, so the missing player ids needn't be listed.
    expect(record.players).toEqual([
      { name: 'Ann', seat: 1 },
      { name: 'Bob', seat: 2, assisted_darts: 2, assist_level: 25 },
    ]);
  });
});
