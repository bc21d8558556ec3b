/*
 * Holds the committed world against the generator and against the rules that its players must
 * meet. Some tests read WORLD as it was written, with corrections and looks. Others feed traitsFor
 * and portraitFor a scripted list of draws through from, so that one branch can be reached by
 * exact numbers.
 */
import { existsSync } from 'node:fs';
import { expect, test } from 'vitest';
import { buildField } from '../../src/career/engine/run';
import { opponentPicture } from '../../src/career/screens/pictures';
import type { WorldPlayer, WorldRival } from '../../src/career/state';
import { WORLD } from '../../src/career/world';
import { range } from '../../src/common/numbers';
import { generate, portraitFor, traitsFor } from './generate';
import { RIVALS } from './tables';

const { players, rivals, stages } = WORLD;
/** As they are before their corrections and faces are added. */
const asMade = (people: readonly (WorldPlayer | WorldRival)[]) =>
  people.map(({ k: _, portrait: { look: __, ...portrait }, ...person }) => ({ ...person, portrait }));

// generate runs with its default averages here, so a world file written with a trial RIR_POOL
// doesn't match. After a change to the tables or to the order of draws, the file has to be written
// again.
test('the committed world is the one that the generator makes', () => {
  const made = generate();
  expect(made.players).toEqual(asMade(players));
  expect(made.rivals).toEqual(asMade(rivals));
  expect(players.at(-1)).toMatchObject({ id: 'p194', stage: 5 });
});

test('every player has a name, a nickname and an average of their own stage', () => {
  const people = [...players, ...rivals];
  expect(new Set(people.map(({ first, last }) => `${first} ${last}`)).size).toBe(200);
  expect(new Set(people.map(({ nick }) => nick)).size).toBe(200);
  for (const { id, stage, avg, k } of players) {
    // A stage that doesn't exist falls back to zeros, and a real average then fails the next check
    // instead of slipping through.
    const { pool = 0, spread = 0 } = stages[stage - 1] ?? {};
    expect(Math.abs(avg - pool), id).toBeLessThanOrEqual(spread);
    expect(k > 0.7 && k < 1.4, id).toBe(true);
  }
});

test('every player has a strength and a weakness', () => {
  for (const { id, traits } of players) {
    // Treble and pressure count both ways: treble 1 and pressure -1 are strengths, treble -1 and
    // pressure 1 are weaknesses.
    const { treble, pressure, slowStarter, finisher, bottler } = traits;
    expect([treble === 1, finisher, pressure === -1].some(Boolean), id).toBe(true);
    expect([treble === -1, slowStarter, bottler, pressure === 1].some(Boolean), id).toBe(true);
  }
});

/**
 * Hands out the draws in order, then NaN, so a function that draws more often than its test
 * foresees gives a visibly wrong result.
 */
const from =
  (...draws: number[]) =>
  () =>
    draws.shift() ?? Number.NaN;

test('nobody meets the same face twice before The Big One', () => {
  const portraits = new Map([...players, ...rivals].map(({ id, portrait }) => [id, portrait]));
  // Pairs each of the first four stages with the tiers from 0 up to itself, which makes ten
  // fields. The last stage is left out.
  for (const [stage, tier] of [0, 1, 2, 3].flatMap((s) => range(0, s).map((t): [number, number] => [s, t]))) {
    const faces = buildField(WORLD, stage, tier)
      .flatMap(({ id }) => portraits.get(id) ?? [])
      .map(opponentPicture);
    expect(new Set(faces).size, `stage ${stage} from tier ${tier}`).toBe(faces.length);
    for (const file of faces) expect(existsSync(`public/${file}`), file).toBe(true);
  }
});

test('a strength and its opposite weakness give another weakness', () => {
  // 0.9 twice means one strength and one weakness. Then 0.1 picks treble from both lists, and the
  // weakness turns into slowStarter.
  expect(traitsFor(from(0.9, 0.9, 0.1, 0.1))).toMatchObject({ treble: 1, slowStarter: 1 });
  // 0.9 of three strengths is index 2, ice, and 0.3 of four weaknesses is index 1, pressure, which
  // turns into bottler.
  expect(traitsFor(from(0.9, 0.9, 0.9, 0.3))).toMatchObject({ pressure: -1, bottler: 1 });
});

test('the player’s number picks the picture', () => {
  expect(portraitFor(from(0, 0, 0, 0, 0), true, 5)).toEqual({ img: 3, hue: -70, flip: true, zoom: 1, pos: '35% 20%' });
  expect(portraitFor(from(0.5, 0.5, 0.5, 1, 1), false, 5).img).toBe(8);
});

test('the rivals are named once, and throw what their corrections were made for', () => {
  expect(rivals.map(({ id }) => id)).toEqual(RIVALS.map(({ id }) => id));
  // One correction for each of the five stages, pinned so that a change in the calibration can't
  // pass unnoticed once the file is rewritten.
  expect(rivals[4]?.k).toEqual([0.891, 0.866, 0.908, 0.889, 0.899]);
});
