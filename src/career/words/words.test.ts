/*
 * Holds the career's texts to their style rules, then pins how they are filled, picked and chosen
 * for a speaker. The text lists are flattened once as the module loads and shared by the first
 * group. Its text checks gather the offending entries and expect none, so a failure shows the
 * wording itself.
 */
import { describe, expect, it } from 'vitest';
import { FLAIR, FRAMES, fill, HEADLINES, linesFor, NICK_UNLOCKS, NICKS, PERS, pickBy, RIVALS, WALKONS } from '.';

const PLACEHOLDER = /\{(\w+)\}/g;
const stages = Object.values(RIVALS).flatMap(({ lines }) => [...lines]);
const spoken = [...stages, ...Object.values(PERS)].flatMap((lines) => Object.values(lines).flat());
const printed = Object.values(HEADLINES).flat(2);

describe('the texts', () => {
  it('are all different', () => {
    for (const texts of [
      [...spoken, ...printed],
      [...NICKS, ...NICK_UNLOCKS.flat()],
    ]) {
      // indexOf finds the first copy, so a later one stays in the list: 'a', 'b', 'a' leaves 'a'.
      expect(texts.filter((text, index) => texts.indexOf(text) !== index)).toEqual([]);
    }
  });

  it('read well when the player is only "you"', () => {
    // Without a name {first} becomes a small "you", which can't open a sentence, take an
    // apostrophe or follow another "you".
    const awkward = /(^|[.!?] )\{first\}|\{first\}[’']|\byou,? \{first\}|\{(?!first)/i;
    expect(spoken.filter((text) => awkward.test(text))).toEqual([]);
  });

  it('print in capitals, with the name or the nickname', () => {
    const odd = (text: string) =>
      /[a-z]/.test(text.replace(PLACEHOLDER, '')) ||
      [...text.matchAll(PLACEHOLDER)].some(([, key]) => key !== 'NAME' && key !== 'NICK') ||
      // A nickname stands in quotes already.
      text.includes('{NICK}’');
    expect(printed.filter(odd)).toEqual([]);
  });

  it('have an id of their own for everything in the shop', () => {
    for (const wares of [WALKONS, FRAMES, FLAIR]) expect(new Set(wares.map(({ id }) => id)).size).toBe(wares.length);
  });
});

describe('fill', () => {
  // The last row keeps $& as plain text and leaves a placeholder inside a name unfilled.
  it.each([
    ['{first} | {name} | {nick}', { name: 'Ann Lee Moss', nick: 'Tin Opener' }, 'Ann | Ann Lee Moss | Tin Opener'],
    ['{NICK}, {NAME}', { name: 'Ann Moss', nick: 'Tin Opener' }, '‘TIN OPENER’, ANN MOSS'],
    ['{NICK}|{nick}|{first}, {first}', { name: 'Ann Moss', nick: null }, 'ANN MOSS||Ann, Ann'],
    ['Well, {first}.', {}, 'Well, you.'],
    ['{first} {NAME}', { name: '$& {nick}' }, '$& $& {NICK}'],
  ])('makes %j for %j into %j', (text, me, filled) => {
    expect(fill(text, me)).toBe(filled);
  });
});

describe('pickBy', () => {
  it('answers the same entry for the same seed', () => {
    // The hash of 'a1' is 3056, which leaves 2 when divided by 3, so 'c' is expected.
    const list = ['a', 'b', 'c'];
    // 'a1' hashes to 97 * 31 + 49.
    expect(pickBy(list, 'a1')).toBe(list[(97 * 31 + 49) % 3]);
    expect(pickBy(list, 123456789012)).toBe(pickBy(list, '123456789012'));
    expect(pickBy(list, 'a rather long seed|4|12')).toMatch(/[abc]/);
    expect(pickBy([], 'x')).toBe('');
  });
});

describe('linesFor', () => {
  const kai = { id: 'r-kai', rival: true, personality: 'cocky' };

  it('lets a rival speak for the stage, and as any of that temper during the match', () => {
    const lines = linesFor(kai, 1);
    expect(lines.pre).toEqual(RIVALS['r-kai']?.lines[1].pre);
    expect(lines.story).toHaveLength(1);
    expect(lines.o180).toEqual(PERS.cocky.o180);
  });

  // Plain objects inherit toString, so a bare lookup in PERS would find a function there instead
  // of missing. Stage 9 lies past the five a rival has.
  it.each([
    ['an unknown temper', { personality: 'toString' }, 0, PERS.steady],
    ['a stage that has no lines', kai, 9, PERS.cocky],
    ['somebody who only shares a rival’s id', { ...kai, rival: false }, 1, PERS.cocky],
  ])('falls back for %s', (_, speaker, stage, lines) => {
    expect(linesFor(speaker, stage)).toEqual(lines);
  });
});
