/*
 * Checks that Home's career card, built from the saved data alone, agrees with the engine's own
 * summary, and that a save without a proper career counts as not started.
 */
import { expect, test } from 'vitest';
import { careerAtRest, careerCard } from '../menus/home/data/career';
import { summary } from './engine/player';
import { engine, playNext } from './engine/test-kit';

test('a save alone says on Home what the career itself will say', () => {
  const state = engine.create({ name: 'Ann', startTier: 1, mode: 'real' }, 0);
  playNext(state, true);
  const { stage, stageName, champion, coins, played } = summary(state, 0);
  // Sent through JSON because a save comes back from storage as plain data.
  const atRest = careerAtRest(JSON.parse(JSON.stringify(state)));
  expect(atRest).toMatchObject({ started: true, mode: 'real', stage, stageName, champion, coins, played });
  expect(careerCard(atRest)).toMatchObject({ headline: 'County', detail: `${coins} coins · 0 of 5 trophies` });
});

test.each([undefined, null, {}, { run: { stage: 9 } }, { run: 'x' }])('%j is no career', (saved) => {
  expect(careerAtRest(saved)).toEqual({ started: false, avg: null, tier: 0 });
});
