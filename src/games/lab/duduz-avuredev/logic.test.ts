/*
 * Checks the rules by playing darts on small hand-drawn boards and comparing the lamps and event
 * kinds that come out. Lamps are written as text, clockwise from 20; lamps reads that text and
 * shown writes it back, so a case reads as before and after. The helpers up and atDawn place a
 * side or the last visit on the line without playing up to it. Later tests chain whole games
 * through rematch to cover the session, the throw-off and the choice of the next Baron.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { aimOf } from './aim';
import { awards, burns, DuduzAvuredevLogic, gustFigure, gustSteps, lampOf, lengthFor, litCount } from './logic';
import { botnLeaders, nextBaron, rematch } from './session';
import type { Lamp, LampState, Standing } from './state';

/**
 * A sign's position is the lamp's value, so this has to follow the order of the lamp constants.
 */
const STATES = '.ogw';

const lab = rules(DuduzAvuredevLogic);
const { play } = lab;

/** Lamps 20, 18, 6, 15, 3, 7, 11 and 9 burn. Player 1 is the Baron. */
const game = (options: GameOptions = {}, players = 4, last: unknown = null): LampState =>
  lab.game(options, players, 5, { rematch: last });

/** Lamps clockwise from 20: dark ".", lit "o", behind glass "g", under a cobweb "w". The rest are dark. */
function lamps(text: string): Lamp[] {
  const states = range(1, 20).map((): Lamp => 0);
  for (const [place, sign] of [...text].entries()) {
    // Text gives board places and the array goes by number: "ow" lights lamp 20 and puts a cobweb
    // on lamp 1, at indexes 19 and 0.
    states[(LabCommon.ORDER[place] ?? 0) - 1] = STATES.indexOf(sign) as Lamp;
  }
  return states;
}
const shown = (state: LampState, places = 6): string =>
  LabCommon.ORDER.slice(0, places)
    .map((number) => STATES[lampOf(state, number)])
    .join('');

/** The same night with this side up and these lamps. */
function up(side: 'hero' | 'baron', text: string, options: GameOptions = {}): LampState {
  const state = game(options);
  const vi = state.plan.findIndex((one) => one.side === side);
  const lit = lamps(text);
  // The count is worked out anew along with the lamps, because the rules compare it with the need
  // before a dart to notice a tipping point.
  return { ...state, vi, cur: state.plan[vi]?.seat ?? 0, lamps: lit, lit: litCount(lit) };
}
const MISSED = 'MISS MISS MISS';

// For 4 players a standard night has 6 Baron visits, 12 by Lamplighters and the last throw, 19 in
// all. A short one halves the 6 to 3, giving 3 + 6 + 1 = 10. Odd numbers are rounded up, so 7
// becomes 4.
it.each([
  [2, 6, 13, 3, 7, 1],
  [4, 6, 19, 3, 10, 2],
  [6, 5, 16, 3, 10, 2],
  [8, 7, 22, 4, 13, 2],
])('%i players see %i Baron visits of %i, or %i of %i, with a gust of %i', (players, barons, all, few, short, gust) => {
  expect(lengthFor(players, false)).toMatchObject({ baronVisits: barons, total: all, gust });
  expect(lengthFor(players, true)).toMatchObject({ baronVisits: few, total: short });
  for (const length of ['standard', 'short']) {
    const { plan } = game({ length }, players);
    expect(plan).toHaveLength(length === 'short' ? short : all);
    // The dash must be the last visit and no other.
    expect(plan.filter(({ dash }) => dash)).toEqual([plan.at(-1)]);
    expect(plan.at(-1)?.side).toBe('hero');
  }
});

it('has the Lamplighters take turns across the whole night', () => {
  const { plan } = game({ baron: 1 });
  // Seats 0, 2 and 3 share the lighting. Two of them throw between Baron visits, so the turn
  // carries over and seat 3 opens the second round. Twelve visits later the count is back at seat
  // 0 for the last throw.
  expect(plan.slice(0, 9).map(({ seat }) => seat)).toEqual([0, 2, 1, 3, 0, 1, 2, 3, 1]);
  expect(plan.at(-1)).toEqual({ side: 'hero', seat: 0, hero: 0, dash: true });
});

// The bull cases show that cobwebs are passed over: from "o.w.." a 25 lights 1 and 4, the first
// two dark lamps, and leaves 18 alone.
it.each([
  ['S1', '..', '.o', 'light'],
  ['D1', '..', '.g', 'light'],
  ['T20', 'o.', 'g.', 'shield'],
  ['S20', 'g.', 'g.', 'nothing'],
  ['S20', 'w.', '..', 'sweep'],
  ['D20', 'w.', 'o.', 'sweep light'],
  ['25', 'o.w..', 'oowo.', 'bull'],
  ['BULL', 'o.w....', 'oowooo.', 'bull'],
  ['MISS', 'o.', 'o.', 'nothing'],
])('a Lamplighter’s %s turns %s into %s', (shot, before, after, events) => {
  const state = play(up('hero', before), shot);
  expect([shown(state, after.length), kinds(state)]).toEqual([after, events]);
});

// Four players give a gust of 2, so a single reaches 2 numbers, a double 3 and a treble 4. Night 2
// turns the direction, so T4 runs 4, 18, 1, 20; night 6 adds one, and a handicap of -1 takes one
// off. On night 5 lamp 20 is spared, and a bull skips it without using up one of its lamps.
it.each([
  ['S20', 'ooo', '..o', {}],
  ['D20', 'ogo', '.o.', {}],
  ['T20', 'ooooo', '....o', {}],
  ['T4', 'ooooo', '....o', { night: 2 }],
  ['T20', 'oooooo', '.....o', { night: 6 }],
  ['S20', 'oo', '.o', { handicap: -1 }],
  ['S20', '.o', 'w.', {}],
  ['S1', 'o...', 'ow..', {}],
  ['S20', 'w.', 'w.', {}],
  ['25', '.ogo', '..oo', {}],
  ['BULL', 'oogoo', '..o.o', {}],
  ['S20', 'oo', 'o.', { night: 5 }],
  ['25', 'gooo', 'g..o', { night: 5 }],
])('the Baron’s %s turns %s into %s with %j', (shot, before, after, options) => {
  expect(shown(play(up('baron', before, options), shot), after.length)).toBe(after);
});

it('has room for four cobwebs', () => {
  // The single on 6 would otherwise leave a fifth cobweb there.
  const state = play(up('baron', 'wwww'), 'S6');
  expect([shown(state), kinds(state)]).toEqual(['wwww..', 'nothing']);
});

it('wraps a gust round the board, and never lets it die away', () => {
  // A treble reaches 2 + 3 - 1 = 4 numbers, and 5 is the last place in the order, so the gust goes
  // on at 20. The next case wraps the other way, from 20 back to 5.
  expect(gustSteps(game(), 5, 3)).toEqual([5, 20, 1, 18]);
  expect(gustSteps(game({ night: 2 }), 20, 1)).toEqual([20, 5]);
  // Two players blow with 1, and the handicap would bring that to 0.
  expect(gustFigure(2, -1, 1)).toBe(1);
});

it('tells of the tipping point both ways', () => {
  // Ten lamps burn and 3 is the next place, so this dart makes 11 and meets the need.
  const ahead = play(up('hero', 'oooooooooo'), 'S3');
  expect(ahead.events.at(-1)).toMatchObject({ t: 'tip', up: true, lit: 11, need: 11 });
  const behind = play({ ...up('baron', ''), lamps: ahead.lamps, lit: 11 }, 'S20');
  expect(behind.events.at(-1)).toMatchObject({ t: 'tip', up: false, lit: 9 });
  // From 11 to 12 the side that is ahead stays ahead, so no second tip is told.
  expect(kinds(play(ahead, 'S7'))).toBe('light');
});

it('lets a moth knock off one shield after the Baron’s visit alone', () => {
  const options = { night: 4 };
  const baron = play(up('baron', 'gggo', options), MISSED);
  // The moth's lamp is drawn by chance, so only the number of bare lit lamps is checked: the one
  // there was and the one that lost its glass.
  expect([kinds(baron), shown(baron, 4).match(/o/g)?.length]).toEqual(['nothing moth clock turn', 2]);
  expect(kinds(play(up('hero', 'gggo', options), MISSED))).toBe('nothing clock turn');
  expect(kinds(play(up('baron', 'oooo', options), MISSED))).toBe('nothing clock turn');
});

/** The same night one missed visit before dawn. */
const atDawn = (state: LampState, text: string): LampState => {
  const lit = lamps(text);
  const vi = state.plan.length - 1;
  // Three misses from here end the night with just these lamps.
  return { ...state, vi, cur: state.plan[vi]?.seat ?? 0, lamps: lit, lit: litCount(lit) };
};

// Meeting the need exactly is a win with margin 0. In the last case the night's own 13 beats the
// asked 10, so 12 burning lamps, glazed ones included, fall short by 1.
it.each([
  ['ooooooooooo', {}, { winner: 'heroes', margin: 0 }],
  ['oooooooooo', {}, { winner: 'baron', margin: 1 }],
  ['oooooooooogg', { night: 7, need: 10 }, { winner: 'baron', margin: 1, need: 13 }],
])('counts %s at dawn with %j', (text, options, end) => {
  const state = play(atDawn(game(options), text), MISSED);
  expect(state).toMatchObject({ over: true, phase: 'over', cur: -1, ...end });
  // The very same object comes back, not a copy, once the game is over.
  expect(play(state, 'T20')).toBe(state);
});

it('passes the bellows on, and names the Baron of the Night once everybody has had them', () => {
  const nights = ['oooo', 'oo', 'ooooooooooo'];
  let state = game({}, 3);
  for (const [night, text] of nights.entries()) {
    expect([state.baron, state.gameNo]).toEqual([night, night + 1]);
    state = play(atDawn(state, text), MISSED);
    if (night < 2) {
      expect(state.botn).toBeNull();
      // The round trip through JSON makes sure that what rematch hands on survives being stored as
      // text.
      state = game({}, 3, JSON.parse(JSON.stringify(rematch(state))));
    }
  }
  // Two won as the Baron; the second left more lamps dark.
  expect([state.botn, kinds(state)]).toEqual([1, 'nothing clock end botn']);
  expect(state.sessionAfter?.map(({ heroWins }) => heroWins)).toEqual([1, 1, 0]);
  // Another number of players breaks the session, so counting starts again at game 1.
  expect(game({}, 4, rematch(state))).toMatchObject({ gameNo: 1, baron: 0 });
});

it('settles level Barons with one dart each, again and again', () => {
  const won: Standing = { baronWins: 1, dark: 18, heroWins: 0, baronGames: 1 };
  // Seat 0 is the Baron tonight and still lacks a win. Two lamps lit give that seat a win with 18
  // dark, which makes all three level.
  const start = { ...atDawn(game({}, 3), 'oo'), session: [{ ...won, baronWins: 0, dark: 0 }, won, won] };
  const off = play(start, MISSED);
  expect([off.phase, off.over, off.cur, kinds(off)]).toEqual(['throwoff', false, 0, 'nothing clock end throwoff']);
  // T20 is worth 60 and S5 only 5, so seat 1 drops out while 0 and 2 throw again. Then 50 beats
  // 25.
  const again = play(off, 'T20 S5 T20');
  expect([again.cur, again.events.at(-1)]).toEqual([0, { t: 'throwoff', tied: [0, 2], seat: 0, again: true }]);
  expect(play(again, '25 BULL')).toMatchObject({ over: true, botn: 2, winner: 'baron' });
});

// Going down wraps from the last seat to the first. With "stays" the same seat goes on after a
// Lamplighters' win, and the next one follows after a loss.
it.each([
  ['down', 3, false, 0],
  ['stays', 1, true, 1],
  ['stays', 1, false, 2],
] as const)('with "%s" seat %i is followed (Lamplighters won: %j) by seat %i', (order, previous, won, next) => {
  expect(nextBaron(order, 4, previous, won, 7)).toBe(next);
});

it('never draws the same Baron twice running', () => {
  // Sixty draws must also reach the three other seats, not merely avoid seat 2.
  const drawn = range(1, 60).map((seed) => nextBaron('random', 4, 2, false, seed * 7919));
  expect([...new Set(drawn)].sort()).toEqual([0, 1, 3]);
});

it('ranks Barons by wins, lamps left dark and then wins as Lamplighters', () => {
  const row = (baronWins: number, dark: number, heroWins: number) => ({ baronWins, dark, heroWins, baronGames: 1 });
  // The third row has the most lamps left dark and the most wins as a Lamplighter, yet no Baron
  // win, so it can't lead.
  expect(botnLeaders([row(1, 9, 2), row(1, 9, 1), row(0, 20, 3)])).toEqual([0]);
  expect(botnLeaders([row(1, 9, 2), row(1, 12, 0)])).toEqual([1]);
  expect(botnLeaders([row(1, 9, 2), row(1, 9, 2)])).toEqual([0, 1]);
});

it('shares an award among equals, and gives none for nothing', () => {
  const state = play(up('hero', ''), 'S1 D2 MISS');
  // Seat 1 lit two lamps, one of them with glass. Nobody blew, so the gust award has no holder.
  expect(awards(state).map(({ seats, value }) => [seats, value])).toEqual([
    [[1], 2],
    [[1], 1],
    [[], 0],
  ]);
});

it('has computers light the first dark lamp, and blow where it hurts most', () => {
  // The cobweb on 1 is passed over for 18, the first dark lamp. With nothing dark left, the next
  // case glazes the one bare lamp.
  expect(aimOf(up('hero', 'ow.'))).toEqual({ segment: 18, multiplier: 3 });
  expect(aimOf(up('hero', 'g'.repeat(19).concat('o')))).toEqual({ segment: 5, multiplier: 1 });
  // A treble blows at 4 numbers, and from 4 these are 4, 13, 6 and 10, which all burn.
  expect(aimOf(up('baron', 'o..oogo'))).toEqual({ segment: 4, multiplier: 3 });
  const moon = up('baron', 'o', { night: 5 });
  // Moonlight keeps lamp 20 burning even when the dart hits it directly.
  expect(burns(lampOf(play(moon, 'T20'), 20))).toBe(true);
});
