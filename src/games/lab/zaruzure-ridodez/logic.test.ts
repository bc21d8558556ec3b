/*
 * Checks the rules by playing short games through init and reduce, as the lab would. The helper
 * game builds a state with chosen holdings, play feeds it a string of shots, and kinds, scores and
 * held boil the result down to something short to compare. A fixed seed makes layouts repeatable,
 * and shots are named by what they hit, so no test depends on where a treat happens to lie.
 */
import { describe, expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { parse } from '../../show/parse';
import type { GameOptions } from '../kit/types';
import { loadJokes } from './jokes';
import { numberFor, ZaruzureRidodezLogic as Rules, rank, TREATS, target, targets, treatAt, treatsIn } from './logic';
import { skinFor } from './season';
import { SKINS } from './skins';
import type { Collector, RidodezState, Treat } from './state';

type Given = Partial<Omit<Collector, 'stock'>> & { holds?: Treat[] };

/** A game, with what its players already have. */
function game(given: Given[] = [{}, {}], opts: GameOptions = {}, seed = 5): RidodezState {
  const players = given.map((_, seat) => ({ name: `P${seat + 1}`, color: '', cpu: null }));
  // With the fixed prize a full stocking is worth 12 each time, so the expected scores can be
  // written down.
  const state = Rules.init({ players, opts: { skin: 'summer', prize: 'fixed', ...opts }, seed, rematch: null });
  const dressed = state.players.map((player, seat) => {
    const { holds = [], ...rest } = given[seat] ?? {};
    return { ...player, ...rest, stock: TREATS.map((treat) => holds.includes(treat)) };
  });
  // Sizes, scores and stocks are laid over the finished state, so init's own draws stay the same
  // whatever a test gives its players.
  return { ...state, players: dressed };
}

/** Shot labels; "#2" is a single on a number that shows treat 2, "*" one on the Star, "-" gives up the visit. */
function play(state: RidodezState, shots: string): RidodezState {
  return shots.split(' ').reduce((now, shot) => {
    if (shot === '-') return Rules.reduce(now, { type: 'next' }) ?? now;
    // Looked up in the layout of the moment, so a shot string may run on into the next round.
    const number = (treat: Treat | 'star') => `S${numberFor(now.layout, treat)}`;
    const label = shot === '*' ? number('star') : shot[0] === '#' ? number(Number(shot[1]) as Treat) : shot;
    return Rules.reduce(now, { type: 'dart', dart: parse(label) ?? undefined }) ?? now;
  }, state);
}

/**
 * Each step starts with an empty event list, so this shows the last shot's events only.
 */
const kinds = ({ events }: RidodezState) => events.map((event) => ('kind' in event ? event.kind : event.t)).join(' ');
const scores = ({ players }: RidodezState) => players.map(({ score }) => score);
const held = ({ players }: RidodezState) => players.map((player) => treatsIn(player).join(''));

it('lays every treat on four numbers, one of them under the Star', () => {
  const { layout } = game();
  const shown = LabCommon.ORDER.map((number) => treatAt(layout, number));
  // Twenty numbers make four for each of five treats; the Star hides one of them, hence the single
  // 3.
  expect(TREATS.map((treat) => shown.filter((other) => other === treat).length).sort()).toEqual([3, 4, 4, 4, 4]);
  expect(numberFor(layout, 'star')).toBe(layout.star);
});

it.each<[string, Given[], string, number[], string[], string]>([
  ['takes a new treat', [{}, {}], '#2', [1, 0], ['2', ''], 'in'],
  ['counts a double once', [{}, {}], 'MISS *', [1, 0], ['0', ''], 'star'],
  [
    'gives three for the bullseye, and the first treat missing',
    [{ holds: [0, 1] }, {}],
    'BULL',
    [3, 0],
    ['012', ''],
    'star',
  ],
  ['gives one for the outer bull', [{ holds: [0] }, {}], '25', [1, 0], ['01', ''], 'star'],
  ['hands on what the thrower has', [{ holds: [3] }, {}], '#3', [1, 0], ['3', '3'], 'santa'],
  ['keeps what nobody lacks', [{ holds: [3] }, { holds: [3] }], '#3', [1, 0], ['3', '3'], 'tree'],
  ['fills a stocking and empties it', [{ holds: [0, 1, 2] }, {}], '#4', [13, 0], ['', ''], 'in full'],
  ['fills one by a gift', [{ holds: [0] }, { size: 3, holds: [1, 2] }], '#0', [1, 12], ['0', ''], 'santa full'],
])('%s', (_, given, shots, points, stocks, events) => {
  // Stockings hold four unless a case says otherwise. In "fills a stocking and empties it" the
  // fourth treat brings 1 for the dart, 10 as bonus and 2 as prize, 13 in all. In "fills one by a
  // gift" the thrower gets just the 1 and the receiver the 12.
  const state = play(game(given), shots);
  expect([scores(state), held(state), kinds(state)]).toEqual([points, stocks, events]);
});

it('sends a gift to the poorest, the next in turn first', () => {
  const given: Given[] = [{ score: 1 }, { score: 4 }, { holds: [2] }, { score: 1 }];
  // Seat 2 throws, so the others are asked in the order 3, 0, 1. Seats 3 and 0 are level on one
  // point, and seat 3 comes first.
  expect(play(game(given), '- - #2').events).toMatchObject([{ kind: 'santa', to: 3 }]);
  expect(play(game(given, { santa: 'off' }), '- - #2').events).toMatchObject([{ kind: 'tree' }]);
});

it('gives up the rest of a visit', () => {
  const state = play(game(), '#1 -');
  // The first skip is the event for the visit, the other two are its remaining darts. Only the
  // dart really thrown is counted for the player.
  expect([kinds(state), state.cur, state.players[0]?.darts]).toEqual(['skip skip skip visit', 1, 1]);
});

it('shares out sizes and rounds', () => {
  const sizes = (opts: GameOptions, players = 4) =>
    game(
      range(1, players).map(() => ({})),
      opts,
    ).players.map(({ size }) => size);
  const init = (opts: GameOptions, players: number) =>
    Rules.init({
      players: range(1, players).map(() => ({ name: '', color: '', cpu: null })),
      opts,
      seed: 1,
      rematch: null,
    });
  // Little ones are dealt from the first seat, big ones from the last.
  expect(init({ little: 1, big: 2 }, 4).players.map(({ size }) => size)).toEqual([3, 4, 5, 5]);
  // Where both claim a seat, little wins.
  expect(init({ little: 'all', big: 'all' }, 2).players.map(({ size }) => size)).toEqual([3, 3]);
  const entry = { name: '', color: '', cpu: null };
  const players = [{ ...entry, size: 'big' }, entry, { ...entry, size: 'huge' }];
  const named = Rules.init({ players, opts: { little: 1, size: 'little' }, seed: 1, rematch: null });
  // A player's own size beats everything; "huge" is no size, so the last seat falls back on the
  // option for everybody.
  expect(named.players.map(({ size }) => size)).toEqual([5, 3, 3]);
  expect(range(2, 8).map((players) => init({}, players).rounds)).toEqual([7, 6, 5, 4, 4, 3, 3]);
  expect([init({ rounds: 99 }, 2).rounds, init({ rounds: 3 }, 2).rounds]).toEqual([12, 3]);
  expect(sizes({})).toEqual([4, 4, 4, 4]);
});

describe('the end', () => {
  const last = (given: Given[]) => game(given, { rounds: 1 });
  // One given-up visit for each player is exactly the single round.
  const pass = (state: RidodezState) => play(state, state.players.map(() => '-').join(' '));

  it.each<[string, Given[], number]>([
    ['points', [{ score: 4 }, { score: 5 }], 1],
    ['full stockings', [{ score: 5 }, { score: 5, fulls: 1 }], 1],
    ['treats', [{ holds: [1, 2] }, { holds: [3] }], 0],
  ])('is decided by %s', (_, given, winner) => {
    // Each case is level on the merits that come before the one it tests, and an empty lcOut shows
    // that no play-off was needed.
    expect(pass(last(given))).toMatchObject({ winner, over: true, lcOut: [] });
  });

  it.each<[string, number, string, number[]]>([
    ['sends home whoever throws less', 3, 'S1 BULL S1', [1, 0, 2]],
    ['goes on among the best', 3, 'S1 S1 MISS MISS S1', [1, 0, 2]],
    ['goes on while all miss', 2, 'MISS MISS - S5', [1, 0]],
  ])('a Last Cracker %s', (_, players, shots, ranking) => {
    const level = pass(last(range(1, players).map(() => ({}))));
    // Four skips are the last player's visit: one event for giving up and three for its darts.
    expect(kinds(level)).toBe('skip skip skip skip end lc lcVisit');
    const state = play(level, shots);
    // In the second case seat 2 drops out first, then seat 1 beats seat 0; later leavers go in
    // front, which gives 1, 0, 2. The stored ranking must agree with one worked out afresh.
    expect([state.ranking, rank(state)]).toEqual([ranking, ranking]);
    // The very same object comes back, which is how reduce says that nothing changed.
    expect(play(state, 'BULL')).toBe(state);
  });
});

it('draws the same layouts and prizes in every season, and tells each joke once', () => {
  const filled = (skin: string) => {
    let state = game([{ size: 3 }, { size: 3 }], { skin, prize: 'random', rounds: 12 });
    // Every dart brings a new treat, so every visit fills a stocking: twelve rounds for two
    // players make 24 crackers.
    while (!state.over) state = play(state, `S${target(state)}`);
    return state;
  };
  const [summer, christmas] = [filled('summer'), filled('christmas')];
  // Holds only as long as jokes are drawn from their own seed and never from the stream for
  // layouts and prizes.
  expect([summer.layouts, scores(summer)]).toEqual([christmas.layouts, scores(christmas)]);
  expect(christmas.jokesUsed.length).toBe(24);
  expect(new Set(christmas.jokesUsed).size).toBe(24);
});

it('splits the numbers into new and held', () => {
  const { layout } = game();
  const { need, have } = targets(layout, { stock: [true, false, false, false, false] });
  // Every number but the Star's must be in exactly one of the two lists.
  expect([...need, ...have, layout.star].sort((a, b) => a - b)).toEqual(range(1, 20));
  expect(have.every((number) => treatAt(layout, number) === 0)).toBe(true);
});

it.each([
  ['2025-11-14', 'summer'],
  ['2025-11-15', 'christmas'],
  ['2026-01-06', 'christmas'],
  ['2026-01-07', 'summer'],
  ['2025-09-30', 'summer'],
  ['2025-10-01', 'halloween'],
  ['2025-10-31', 'halloween'],
  ['2025-03-24', 'summer'],
  ['2025-03-25', 'easter'],
  ['2025-04-21', 'easter'],
  ['2025-04-22', 'summer'],
  ['2024-04-01', 'easter'],
  ['2024-04-02', 'summer'],
])('on %s it is %s', (date, season) => {
  // The dates sit on both sides of each season's edges. Christmas runs on past New Year, and
  // Easter ends on Easter Monday, which moves from year to year.
  expect(skinFor(date)).toBe(season);
});

it('has jokes that fit their paper', async () => {
  for (const skin of Object.values(SKINS)) {
    const jokes = await loadJokes(skin.id);
    // The rules draw a joke's index from skin.jokes without loading the texts, so the count must
    // match.
    expect(jokes).toHaveLength(skin.jokes);
    expect(new Set(jokes.map(({ setup }) => setup)).size).toBe(jokes.length);
    for (const { setup, punchline } of jokes) {
      // The setup is compared with itself so that a failure names the joke.
      expect([setup, setup.length <= 60, punchline.length > 0, punchline.length <= 37]).toEqual([
        setup,
        true,
        true,
        true,
      ]);
    }
  }
});
