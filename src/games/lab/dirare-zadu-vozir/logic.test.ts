/*
 * Checks the quiz rules by playing short scripts of shots through the reducer, with no screen or
 * clock. The helpers turn words such as "heart" or "wrong" into darts for whatever question is up,
 * so the scripts hold for any question that is drawn. Later tests look at the question pack
 * itself: its size, its form, and how questions are drawn and dealt.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { at } from '../../../common/lists';
import { parse } from '../../show/parse';
import type { GameAction } from '../kit/types';
import { levelOrder, makeSides, QUARTERS, standings, starThresholds, ZazariZidaLogic, zoneOf } from './logic';
import { loadPack, matching, pack, TOPICS } from './questions';
import type { Audience, Level, Quarter, QuizState, Topic } from './state';

// Questions are drawn as soon as a game is set up, so the pack has to be loaded first.
beforeAll(loadPack);

/**
 * The fixed seed makes each run draw alike. What is passed as more goes in last and can replace
 * any of these settings.
 */
function game(players = 2, opts = {}, more = {}): QuizState {
  const roster = Array.from({ length: players }, (_, seat) => ({ name: `P${seat + 1}`, color: '', cpu: null }));
  return ZazariZidaLogic.init({ players: roster, opts, seed: 7, rematch: null, ...more });
}

/** "heart", "middle" and "outer" lie in the right quarter, "wrong" in another; the rest are shot labels or actions. */
function play(state: QuizState, shots: string): QuizState {
  // Each word is read against the state that the words before it have led to, so "wrong" after
  // "next" means wrong for the new question. A timeout made here names no visit and so counts for
  // the current one.
  return shots.split(' ').reduce((now, shot) => {
    if (shot === 'next' || shot === 'timeout') return take(now, { type: shot });
    const { nums, middle, heart } = at(QUARTERS, now.q.correct);
    const places: Record<string, number> = {
      heart,
      middle: at(middle, 0),
      outer: at(nums, 0),
      wrong: at(QUARTERS, (now.q.correct + 1) % 4).heart,
    };
    // Words outside the table, such as 25, BULL or MISS, go to the parser as they are.
    const label = shot in places ? `S${places[shot]}` : shot;
    return take(now, { type: 'dart', dart: parse(label) ?? undefined });
  }, state);
}

const take = (state: QuizState, action: GameAction) => ZazariZidaLogic.reduce(state, action) as QuizState;
/**
 * The reducer starts a new list for each action it takes, so these are the events of the last shot
 * alone.
 */
const kinds = ({ events }: QuizState) => events.map(({ t }) => t).join(' ');

/** A game whose first question has this level. */
const at1 = (level: Level, opts = {}): QuizState => {
  // Only the question's level is replaced; the order of levels for the rest of the game stays as
  // it was.
  const state = game(2, opts);
  return { ...state, q: { ...state.q, level } };
};

// A heart is also one of the middle numbers but must come out as heart. The bull and a miss belong
// to no quarter.
it('lays the answers on quarters of five numbers', () => {
  expect([5, 20, 12, 6, 9, 25, 0].map((number) => zoneOf(number))).toEqual([
    { q: 0, zone: 'middle' },
    { q: 0, zone: 'heart' },
    { q: 0, zone: 'outer' },
    { q: 1, zone: 'heart' },
    { q: 3, zone: 'outer' },
    null,
    null,
  ]);
});

// The events belong to the last shot, the score to the whole visit. In "25 BULL wrong" two
// lifelines bring 2 + 2 = 4, which the wrong answer doesn't take away. In "outer wrong heart" the
// second dart changes nothing, since the answer is already locked, and the third raises 10 to 20.
it.each<[Level, string, number, string]>([
  ['easy', 'outer', 10, 'dart lock spotOn score visitEnd'],
  ['medium', 'outer middle', 20, 'dart upgrade score visitEnd'],
  ['medium', 'outer outer', 10, 'dart nothing'],
  ['medium', 'outer wrong heart', 20, 'dart upgrade score visitEnd'],
  ['hard', 'heart', 30, 'dart lock heart score visitEnd'],
  ['hard', 'middle heart', 30, 'dart heart score visitEnd'],
  ['hard', 'outer BULL MISS', 10, 'dart nothing visitEnd'],
  ['hard', 'wrong', 0, 'dart lock notTonight visitEnd'],
  ['hard', '25 BULL wrong', 4, 'dart lock notTonight visitEnd'],
  ['easy', '25 25 BULL', 6, 'dart knows score reveal visitEnd'],
  ['easy', 'MISS MISS MISS', 0, 'dart nothing reveal visitEnd'],
  ['medium', 'outer timeout', 10, 'timeUp visitEnd'],
  ['medium', 'MISS timeout', 0, 'timeUp reveal visitEnd'],
])('%s: %s scores %i', (level, shots, score, events) => {
  const state = play(at1(level), shots);
  expect([state.sides[0]?.score, kinds(state)]).toEqual([score, events]);
});

it('takes away two wrong answers once, and none with lifelines off', () => {
  const halved = play(game(), '25');
  expect(halved.q.removed).toHaveLength(2);
  expect(halved.q.removed).not.toContain(halved.q.correct);
  // A second 25 must not strike out the last wrong answer.
  expect(play(halved, '25').q.removed).toEqual(halved.q.removed);
  expect(play(game(2, { bulls: 'off' }), '25')).toMatchObject({
    q: { removed: [], darts: 1 },
    sides: [{ score: 0 }, {}],
  });
});

// A refused action returns the very same state, not a copy, which toBe checks. The timeout for
// visit 1 arrives in visit 2, and "next" comes while a question is still open.
it('refuses what comes too late', () => {
  const done = play(game(), 'wrong');
  expect([play(done, 'heart'), play(done, 'timeout')]).toEqual([done, done]);
  const next = play(done, 'next');
  expect(take(next, { type: 'timeout', visitId: 1 })).toBe(next);
  expect(play(next, 'next')).toBe(next);
});

it.each([
  [3, [[0], [1], [2]]],
  [
    5,
    [
      [0, 2, 4],
      [1, 3],
    ],
  ],
  [7, [[0, 4], [1, 5], [2, 6], [3]]],
])('makes %i players into sides', (players, sides) => expect(makeSides(players)).toEqual(sides));

// For nine quiz night questions the best score is 5 × 20 + 4 × 30 = 220. A third of it, 73.3,
// rounds to 75, seven twelfths, 128.3, to 130, and five sixths, 183.3, to 185.
it.each<[number, Audience, string, number[]]>([
  [3, 'junior', 'e m h', [20, 35, 50]],
  [6, 'family', 'e e m m h h', [40, 70, 100]],
  [9, 'family', 'e e e m m m h h h', [60, 105, 150]],
  [3, 'quiznight', 'm m h', [25, 40, 60]],
  [6, 'quiznight', 'm m m h h h', [50, 90, 125]],
  [9, 'quiznight', 'm m m m m h h h h', [75, 130, 185]],
])('asks %i questions for %s', (per, audience, levels, stars) => {
  const order = levelOrder(per, audience);
  expect([order.map((level) => level[0]).join(' '), starThresholds(order)]).toEqual([levels, stars]);
});

describe('the end', () => {
  /** Plays every visit of a game by its side's entry. */
  const through = (players: number, shots: string[]) => {
    // Works only with shots that end a visit at any level, such as "heart" or "wrong", because
    // they are repeated until the game is decided or level.
    let state = game(players, { per: 3 });
    while (!state.over && !state.tb) state = play(state, state.phase === 'done' ? 'next' : at(shots, state.side));
    return state;
  };

  it('gives one player stars', () => expect(through(1, ['heart'])).toMatchObject({ how: 'solo', stars: 3, winner: 0 }));

  it('counts points, then right answers', () => {
    expect(through(2, ['wrong', 'heart'])).toMatchObject({ how: 'points', winner: 1 });
    // The first side gets 10 for the easy question and 10 for the medium one, the second nothing
    // and then 20. Both miss the hard one, so it is 20 each, and two right answers beat one.
    const level = play(game(2, { per: 3 }), 'outer next wrong next outer MISS MISS next middle next wrong next wrong');
    expect([level.how, level.winner, ...level.sides.map(({ score }) => score)]).toEqual(['correct', 0, 20, 20]);
  });

  it('plays a tie-break among those who are level, until one is nearer', () => {
    const tied = through(3, ['heart', 'wrong', 'heart']);
    expect([tied.phase, tied.tb?.sides]).toEqual(['done', [0, 2]]);
    const first = play(tied, 'next');
    expect([kinds(first), first.q.level, first.cur]).toEqual(['clear tieBreak question tbTurn', 'hard', 0]);
    // A miss and a wrong quarter both rank 0, so nobody is nearer and the same two sides go on.
    const again = play(first, 'MISS wrong');
    expect([kinds(again), again.phase]).toEqual(['pin tbReveal tieAgain', 'done']);
    // Outer ranks 1 and middle 2, so side 2 wins. Its score still equals that of side 0, and only
    // the win puts it first in the standings.
    const won = play(again, 'next outer middle');
    expect([won.how, won.winner, standings(won)]).toEqual(['tiebreak', 2, [2, 0, 1]]);
    expect(won.tb?.history).toHaveLength(2);
  });
});

describe('the questions', () => {
  it('has twenty for each topic and level, each with four short answers', () => {
    const questions = pack()?.questions ?? [];
    // Eight topics with twenty questions each make 160 for a level; for juniors some are left out.
    const counts = (audience: Audience) =>
      (['easy', 'medium', 'hard'] as const).map(
        (level) => matching({ topics: Object.keys(TOPICS) as Topic[], audience }, level).length,
      );
    expect([counts('family'), counts('junior')]).toEqual([
      [160, 160, 160],
      [152, 112, 75],
    ]);
    expect(new Set(questions.map(({ id }) => id)).size).toBe(480);
    expect(new Set(questions.map(({ q }) => q)).size).toBe(480);
    for (const { id, topic, level, q, answers, correct } of questions) {
      // Ids start with the topic's key and the first letter of the level, as in gen-e-.
      expect(id).toMatch(new RegExp(`^${Object.entries(TOPICS).find(([, name]) => name === topic)?.[0]}-${level[0]}-`));
      expect([q.length <= 100, q.endsWith('?'), answers.every((answer) => answer.length <= 24)]).toEqual([
        true,
        true,
        true,
      ]);
      expect([new Set(answers).size, answers[correct]]).toEqual([4, expect.any(String)]);
      // A soft hyphen is no letter, so it breaks up a run; ten letters without one fail.
      expect(answers.join(), 'a long word has a soft hyphen').not.toMatch(/\p{L}{10}/u);
    }
  });

  it('asks none twice until all that match have been asked', () => {
    const settings = { topics: 'sci', audience: 'junior', per: 9 };
    const hard = matching({ topics: ['sci'], audience: 'junior' }, 'hard').map(({ id }) => id);
    // All matching hard questions but the first count as asked, so that one has to come up first.
    let state = game(4, settings, { used: ['from elsewhere', ...hard.slice(1)] });
    const asked: string[] = [];
    while (!state.over && !state.tb) {
      // A question is noted while no dart has been thrown at it, so it enters the list once.
      if (state.phase === 'play' && state.q.level === 'hard' && !state.q.darts) asked.push(state.q.id);
      state = play(state, state.phase === 'done' ? 'next' : 'wrong');
    }
    expect(asked[0]).toBe(hard[0]);
    // After that all have been asked, and the next seven draws must bring exactly the matching set
    // again. The foreign id stays in front, so it isn't dropped when they are freed.
    expect(new Set(asked.slice(1, 8))).toEqual(new Set(hard));
    expect(state.used[0]).toBe('from elsewhere');
  });

  it('keeps the right answer with its text wherever it is dealt', () => {
    const right = new Set<Quarter>();
    let state = game(1, { per: 9 });
    while (!state.over) {
      const { id, answers, correct } = state.q;
      const source = pack()?.questions.find((question) => question.id === id);
      expect(answers[correct]).toBe(source?.answers[source.correct]);
      // Gathers the places where right answers lay; more than one shows that the answers are not
      // dealt to a fixed quarter.
      right.add(correct);
      state = play(state, state.phase === 'done' ? 'next' : 'wrong');
    }
    expect(right.size).toBeGreaterThan(1);
  });
});
