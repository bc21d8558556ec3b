/*
 * Pins down how the career's competitions are drawn, ranked, described and brought to an end. Some
 * tests hand small built runs straight to readers such as table, ranking and stakes; others create
 * a career, clear its story cards and play it on match by match. The engine changes the state it
 * is given, so a test that needs something from before must hold on to it or clone it first.
 */
import { expect, test } from 'vitest';
import type { CareerState, FixtureResult, FloorRun, KnockoutRun, LeagueRun, StageRun } from '../state';
import { stakes } from './next';
import { opponentIndex, roundRobin } from './run';
import { roundLabel } from './stages';
import { ranking, table } from './tables';
import { engine, playNext, result, skipStory } from './test-kit';

const begun = (startTier: number): CareerState => {
  const state = engine.create({ startTier, name: 'Jo' }, 1);
  skipStory(state);
  return state;
};

/** As if the career had come as far as The Big One. */
function inTheBigOne(): CareerState & { run: KnockoutRun } {
  const state = begun(3);
  // Winning throughout takes the career up from the tour, so the knockout's field is drawn as it
  // would be in play.
  while (state.stage < 4) playNext(state, true);
  skipStory(state);
  return state as CareerState & { run: KnockoutRun };
}

test('the circle method meets everybody once, and turns every other round round', () => {
  // A constant just below 1 leaves the entrants in their order, so the pairs can be worked out by
  // hand.
  const unshuffled = () => 0.999;
  // Entrant 0 stays put while the others move round: 0 1 2 3 becomes 0 3 1 2, which pairs 0 with 2
  // and 3 with 1. As the second round it is turned, giving 2,0 and 1,3.
  expect(roundRobin(4, unshuffled)).toEqual([
    [
      [0, 3],
      [1, 2],
    ],
    [
      [2, 0],
      [1, 3],
    ],
    [
      [0, 1],
      [2, 3],
    ],
  ]);
});

test('a career’s field and fixtures follow from the tier in which it began', () => {
  const { run } = begun(0) as { run: LeagueRun };
  expect(run.field.map(({ id }) => id).join(' ')).toBe('me r-kai r-dave r-gaz p014 p004 p021 p010');
  // Eight entrants have all met after seven rounds, so round 7 is round 0 again with each pair
  // turned: 4,0 becomes 0,4.
  expect([run.rounds[0], run.rounds[7]].join(' | ')).toBe('4,0,3,1,7,2,6,5 | 0,4,1,3,2,7,5,6');
  expect(begun(0).run).toEqual(run);
});

test.each([
  [0, 8, 3],
  [1, 8, 4],
  [2, 16, 5],
  [3, 32, 5],
])('the field of stage %d holds %d entrants, %d of them rivals', (stage, size, rivals) => {
  const { field } = begun(stage).run;
  // Counted by distinct id, so an entrant drawn twice would fail here.
  expect(new Set(field.map(({ id }) => id)).size).toBe(size);
  expect(field.filter(({ rival }) => rival)).toHaveLength(rivals);
});

test('The Big One takes its own players and the tour’s best', () => {
  const { field } = inTheBigOne().run;
  // An entrant whom byId doesn't find, is left out by the empty list.
  const entrants = field.flatMap(({ id }) => engine.byId(id) ?? []);
  // The player data number these stages one higher than a run does: The Big One is 5 here and the
  // tour 4.
  const own = entrants.filter((player) => 'stage' in player && player.stage === 5);
  const tour = entrants.flatMap((player) => ('stage' in player && player.stage === 4 ? player.avg : []));
  expect([field.length, own.length, tour.length]).toEqual([64, 36, 23]);
  const absent = engine.data.world.players.filter(({ id, stage }) => stage === 4 && !field.some((e) => e.id === id));
  // The weakest tour player who got in must be at least as good as the best one left at home;
  // equals may fall either way.
  expect(Math.min(...tour)).toBeGreaterThanOrEqual(Math.max(...absent.map(({ avg }) => avg)));
});

const leagueRun = (results: FixtureResult[]): LeagueRun => {
  const field = ['me', 'a', 'b', 'c'].map((id) => ({ id }));
  const run = { stage: 0, attempt: 1, field, round: 1, results: [results], done: false, outcome: null };
  return { ...run, kind: 'league', rounds: [] };
};

test('a table is ordered by points, leg difference, average and place in the field', () => {
  const rows = (results: FixtureResult[]) =>
    table(leagueRun(results))
      .map(({ id }) => id)
      .join(' ');
  const won = (p: [number, number], legs: [number, number], avg: [number, number]) => ({ p, legs, avg });
  // Both winners have 2 points and +2 legs, so the average decides: me with 50 before c with 40,
  // then b before a.
  expect(rows([won([0, 1], [3, 1], [50, 40]), won([2, 3], [1, 3], [50, 40])])).toBe('me c b a');
  // Leg difference goes before average: c has +3 and 30, me +2 and 40.
  expect(rows([won([0, 1], [3, 1], [40, 40]), won([2, 3], [0, 3], [30, 30])])).toBe('c me a b');
  // Winners are level in everything, and so are losers, which leaves the order of the field.
  expect(rows([won([0, 1], [3, 1], [40, 30]), won([2, 3], [1, 3], [30, 40])])).toBe('me c a b');
});

test('a walkover gives the opponent the win, and nobody legs or an average', () => {
  const rows = table(leagueRun([{ p: [0, 1], legs: [0, 3], avg: null, wo: true }]));
  // The fixture says 0–3, but wo keeps those legs out of the table: the winner has 2 points and a
  // leg difference of 0.
  expect(rows[0]).toMatchObject({ id: 'a', p: 1, w: 1, lf: 0, ld: 0, pts: 2, avg: 0 });
  expect(rows.find(({ id }) => id === 'me')).toMatchObject({ p: 1, l: 1, la: 0, pts: 0 });
});

test('the ranking puts the player first among equals, then the better average', () => {
  const field = [{ id: 'me' }, { id: 'a', avg: 80 }, { id: 'b', avg: 90 }, { id: 'c', avg: 95 }];
  // Points belong to the entrant at the same index, so c has the 9 and the other three share 3.
  const run = { field, points: [3, 3, 3, 9], best: [] } as unknown as FloorRun;
  expect(ranking(run).map(({ id, pos }) => `${pos} ${id}`)).toEqual(['1 c', '2 me', '3 b', '4 a']);
});

test.each([
  [{ stage: 0, round: 2 }, 'Round 3 of 8'],
  [{ stage: 2, round: 1 }, 'Day 1 of 4 · match 2 of 6'],
  [{ stage: 2, round: 4 }, 'Day 3 of 4 · match 5 of 6'],
  [{ stage: 3, round: 4 }, 'Floor event 5 of 8 · last 32'],
  [{ stage: 4, round: 3 }, 'Quarter-final'],
])('%o is called %s', (run, label) => {
  // Rounds count from 0 and labels from 1: round 4 of stage 2 lies in event 2, hence day 3 and
  // match 5.
  expect(roundLabel(run)).toBe(label);
});

/** A first place in the league, or the last one, `points` behind the one that counts. */
function leagueWith(stage: number, round: number, won: number[]): CareerState {
  const state = begun(stage);
  const run = state.run as LeagueRun;
  run.round = round;
  // Each win becomes a round of its own against entrant 7, which is enough for a table. With [2,
  // 4, 4, 4, 4, 3, 0, 0] the player has 4 points and fourth place 8, hence 4 off.
  run.results = won.flatMap((wins, place) =>
    Array.from({ length: wins }, (): FixtureResult[] => [{ p: [place, 7], legs: [3, 0], avg: [40, 40] }]),
  );
  return state;
}

function begunIn(stage: number, round: number): CareerState {
  const state = begun(stage);
  // Only the round moves on and no results are added, so all are level and the player is put
  // first.
  state.run.round = round;
  return state;
}

test.each([
  ['the top four', leagueWith(0, 4, [2, 4, 4, 4, 4, 3, 0, 0]), 'League place: 6th · 4 pts off the top four'],
  ['the last round', leagueWith(0, 7, [4]), 'League place: 1st · a win keeps you in the top four · last match'],
  ['the county title', leagueWith(1, 1, [1]), 'League place: top · win and stay there'],
  ['a lost lead', leagueWith(1, 1, [1, 4]), 'League place: 2nd · 6 pts off top'],
  ['Dart School', begunIn(2, 1), 'Qualifying spot: you’re 1st of 16 · top 2 earn a Tour Card'],
  ['the tour', begunIn(3, 1), 'Ranking: 1st · a win lifts you to 1st or better · top 8 qualify'],
  ['a league before its first dart', begun(0), 'League place: all level · a win puts you in the top four'],
  ['a school before its first dart', begun(2), 'Qualifying spot: all level · top 2 earn a Tour Card'],
  ['a tour before its first dart', begun(3), 'Ranking: all level · top 8 qualify'],
])('the stakes tell of %s', (_, state, line) => {
  // stakes answers a list, so one of its lines has to match in full.
  expect(stakes(state, 4)).toContain(line);
});

test('the stakes count the matches against a rival, and the rounds of a knockout', () => {
  const state = begun(0);
  expect(stakes(state, 1)[0]).toBe('Rival match · first meeting');
  // Every match on the way is lost, so the first one against this rival leaves 0–1.
  while (!state.matches.some(({ opp }) => opp === 'r-kai')) playNext(state, false);
  expect(stakes(state, 1)[0]).toBe('Rival match · you’re 0–1 against them');

  const late = inTheBigOne();
  expect(stakes(late, 10)).toContain('Last 64 · lose and you’re out');
  // 64 entrants need six rounds, so round 5 is the final.
  late.run.round = 5;
  expect(stakes(late, 10)).toContain('The final · win and you’re champion');
});

/** Plays the run to its end and answers how it ended. */
function playOut(state: CareerState, won: (round: number) => boolean): StageRun {
  // Held on to because the end of a run puts the next one in state.run; reading state.run in the
  // loop would never see it done.
  const { run } = state;
  while (!run.done) playNext(state, won(run.round));
  return run;
}

test.each([
  [0, () => true, 'up', 'headline trophy sponsor nickname walkon stage rival rival'],
  [0, () => false, 'replay', 'headline replay'],
  [1, () => true, 'up', 'headline trophy sponsor nickname walkon stage rival rival'],
  [2, (round: number) => round === 0, 'replay', 'headline replay'],
] as const)(
  'stage %d, case %#: the run ends, its cards wait, and the next one is there',
  (tier, won, outcome, cards) => {
    const state = begun(tier);
    const run = playOut(state, won);
    expect(run.outcome).toBe(outcome);
    expect(state.story.map(({ type }) => type).join(' ')).toBe(cards);
    // The very same object, not a copy.
    expect(state.prevRun).toBe(run);
    expect(state.run).toMatchObject(
      outcome === 'up' ? { stage: tier + 1, attempt: 1, round: 0 } : { stage: tier, attempt: 2, round: 0 },
    );
    // A replay meets the same entrants again, but in newly drawn fixtures.
    if (outcome === 'replay') expect(state.run.field).toEqual(run.field);
    if (outcome === 'replay') expect((state.run as LeagueRun).rounds).not.toEqual((run as LeagueRun).rounds);
    expect(state.history).toHaveLength(1);
  },
);

test('The Big One is lost in a round, and won once', () => {
  const state = inTheBigOne();
  const { field } = state.run;
  playNext(state, false);
  expect(state.history.at(-1)).toMatchObject({ stage: 4, outcome: 'replay', pos: null, ko: 'Last 64' });
  expect(state.run).toMatchObject({ attempt: 2, round: 0, field });

  playOut(state, () => true);
  // Nothing follows the last stage, so the sponsor, stage and rival cards of other promotions are
  // absent.
  expect(state.story.map(({ type }) => type)).toEqual(['headline', 'trophy']);
  expect(state.history.at(-1)).toMatchObject({ outcome: 'up', pos: 1, ko: null });
  skipStory(state);
  expect(engine.next(state, 0)).toEqual({ kind: 'champion' });
  expect(engine.begin(state, 0)).toBeNull();
  const coins = state.coins;
  // No match is pending after the title, so a stray result is refused and pays nothing.
  expect(engine.applyResult(state, result('x', true, 5), 0)).toBe(false);
  expect(state.coins).toBe(coins);
});

test('a match that was left and begun again counts once, whichever of the two is played to its end', () => {
  const state = begun(0);
  const { id = '' } = engine.begin(state, 0) ?? {};
  // Beginning again gives the same id, so a result from either sitting fits the pending match.
  expect(engine.begin(state, 0)?.id).toBe(id);
  // Cloned because the engine works on state in place; a refused result must leave no trace.
  const before = structuredClone(state);
  expect(engine.applyResult(state, result(`${id}0`, true, 3), 0)).toBe(false);
  expect(state).toEqual(before);
  expect(engine.applyResult(state, result(id, true, 3), 0)).toBe(true);
  expect(engine.applyResult(state, result(id, true, 3), 0)).toBe(false);
  // Begun on a clone, so that state stays as the result left it for the last check.
  const { id: next } = engine.begin(structuredClone(state), 0) ?? {};
  expect(next).not.toBe(id);
  expect([state.coins, state.matches.length, state.run.round]).toEqual([20, 1, 1]);
});

test('a won match pays the stage’s coins and the sponsor’s, a lost one less', () => {
  const state = begun(0);
  engine.choose(state, 'sponsor', 'chippy');
  playNext(state, true);
  playNext(state, false);
  // A win is worth 20 at this stage, so 40 of the 60 come from the sponsor; the defeat pays 5.
  expect(state.matches.map(({ coins }) => coins)).toEqual([60, 5]);
  expect([state.coins, state.earned]).toEqual([65, 65]);
});

test('a floor event goes on without a player who lost its opener', () => {
  const state = begun(3) as CareerState & { run: FloorRun };
  playNext(state, false);
  const { run } = state;
  expect(run.lastRun).toMatchObject({ reached: 'r1', pts: 0, games: [] });
  // Of 32 entrants the winner gets 9, the other finalist 6, and those who went out in the three
  // rounds before 4, 3 and 2, which makes 51. The 16 who lost their opener get nothing.
  expect(run.points.reduce((sum, points) => sum + points)).toBe(9 + 6 + 2 * 4 + 4 * 3 + 8 * 2);
  expect(run.best.filter(Boolean)).toEqual(['Won event 1']);
  playNext(state, true);
  expect(run.lastRun?.games.length).toBeGreaterThan(0);
  expect(state.matches[1]).toMatchObject({ posBefore: expect.any(Number), run: run.lastRun });
  // The next event's opener already has its opponent.
  expect(opponentIndex(run)).not.toBeNull();
});
