/*
 * Checks the rules of the match setup: how legs are worded and launched, their bounds, and the
 * double in that comes with a 301.
 */
import { beforeEach, expect, it } from 'vitest';
import { chooseMode, lengthText, matchOptions, setup, stepLegs } from './match';

// `setup` is shared by the whole module, so each test has to start from a full, known value.
beforeEach(() => {
  setup.value = { mode: '501', legs: 3, dout: true, din: false, clockCount: 'Singles' };
});

it('plays the same legs as "best of" between two, and as "first to" among more', () => {
  expect(matchOptions(setup.value, 2)).toMatchObject({ legs: 3, mode: 'best', out: 'Double', inn: 'Straight' });
  expect(matchOptions(setup.value, 3)).toMatchObject({ legs: 2, mode: 'first' });
  expect([lengthText(5, 2), lengthText(5, 1)]).toEqual(['Best of 5', 'First to 3']);
});

// Two steps down from 3 reach 1 and stay there. Nine steps up would make 19 and stop at 11.
it('keeps the legs between 1 and 11', () => {
  for (const by of [-2, -2]) stepLegs(by);
  expect(setup.value.legs).toBe(1);
  for (let taps = 0; taps < 9; taps++) stepLegs(2);
  expect(setup.value.legs).toBe(11);
});

// Nothing is stored here, so the default of a double in for a 301 applies.
it('starts a 301 on a double, and a 501 straight', () => {
  chooseMode('301');
  expect(matchOptions(setup.value, 2)).toMatchObject({ x01: 301, inn: 'Double', title: '301' });
  chooseMode('501');
  expect(matchOptions(setup.value, 2)).toMatchObject({ x01: 501, inn: 'Straight' });
});
