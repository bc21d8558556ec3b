// What every game's meta.json must hold. A new folder with one is tested here without being named.
import { expect, it } from 'vitest';
import { readGames } from '../../tools/build/games';
import { readLabRegistry } from '../../tools/build/lab-registry';
import { range } from '../common/numbers';
import { DRILL_PAGES } from '../contract/games';
import type { OptionRow } from '../contract/lab';

/**
 * Names that an option may not use as its key, checked together with the keys of the options
 * before it.
 */
const LAUNCH_FIELDS = ['title', 'autostart', 'resume', 'onlineStart', 'onlineSeed', 'onlineTold', 'career'];

const games = readGames();
const lab = readLabRegistry();
/**
 * A row whose third entry is a list offers the first item of each pair; other rows are switches,
 * which take 0, 1 or flip.
 */
const valuesOf = (row?: OptionRow) => (typeof row?.[2] === 'object' ? row[2].map(([value]) => value) : [0, 1, 'flip']);

// A set drops duplicates, so equal sizes prove that nothing repeats. Places are compared within
// one menu, while keys must differ across games, drills and lab games together.
it('lists no two games in one place, and none twice', () => {
  for (const menu of ['tablet', 'home', 'launcher'] as const) {
    const places = games.flatMap(({ places }) => places?.[menu] ?? []);
    expect(new Set(places).size, menu).toBe(places.length);
  }
  const keys = [...games, ...DRILL_PAGES, ...lab].map(({ key }) => key);
  expect(new Set(keys).size).toBe(keys.length);
});

// A tap on any text that holds a game's title opens it.
it.each(lab)('no other game is named like $title', ({ key, title }) => {
  // Titles are compared both ways and without regard to case, so Golf would clash with Mini Golf
  // whichever of them is under test. The game matches itself, which is why its own key is
  // expected.
  const within = (a: string, b: string) => a.toLowerCase().includes(b.toLowerCase());
  const alike = [...games, ...DRILL_PAGES, ...lab].filter(
    (game) => within(game.title, title) || within(title, game.title),
  );
  expect(alike.map((game) => game.key)).toEqual([key]);
});

it.each([...games, ...lab])('$key has sound seats and options', ({ min, max, def = min, opts = [] }) => {
  expect(range(min, max)).toContain(def);
  for (const [index, row] of opts.entries()) {
    const [, key, , fallback, when = {}] = row;
    // Just the rows before this one are compared, so a repeated key fails at its second
    // appearance.
    const earlier = opts.slice(0, index);
    expect([...LAUNCH_FIELDS, ...earlier.map(([, taken]) => taken)]).not.toContain(key);
    expect(valuesOf(row)).toContain(fallback);
    for (const [named, value] of Object.entries(when)) {
      expect(valuesOf(earlier.find(([, other]) => other === named))).toContain(value);
    }
  }
});
