// The career's made-up players, the same for the same seed text.

import type { CareerWorld, Portrait, WorldPlayer, WorldRival } from '../../src/career/state';
import { clamp, rounded } from '../../src/common/numbers';
import { mulberry32, type Random } from '../../src/common/random';
import type { Traits } from '../../src/contract/launch';
import {
  FAVOURITE_DOUBLES,
  FEMALE_NAMES,
  FEMALE_PORTRAITS,
  MALE_NAMES,
  MALE_PORTRAITS,
  NICKNAMES,
  PERSONALITIES,
  PUB_ADJECTIVES,
  PUB_NOUNS,
  RIVALS,
  STAGES,
  SURNAMES,
  TOWNS,
  WALKONS,
} from './tables';

/**
 * Any change to this text gives other players throughout, so the committed world file must then be
 * made again.
 */
export const WORLD_SEED = 'plix-rud-ir-izi-world-v1';
/** The furthest from the stage's mean that an average may lie, in standard deviations. */
const FURTHEST = 1.6;
/**
 * The last try is accepted even if the name is taken, which keeps newName from looping forever
 * when the lists run short.
 */
const NAME_TRIES = 50;

/** Mulberry32 from the text's xmur3 hash. */
export function rng(seed: string): Random {
  // Math.imul keeps each product to 32 bits, where a plain multiplication would lose low bits to
  // floating point. The shifts in the loop rotate the hash left by 13.
  let hash = 1779033703 ^ seed.length;
  for (let i = 0; i < seed.length; i++) {
    hash = Math.imul(hash ^ seed.charCodeAt(i), 3432918353);
    hash = (hash << 13) | (hash >>> 19);
  }
  hash = Math.imul(hash ^ (hash >>> 16), 2246822507);
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909);
  return mulberry32(hash ^ (hash >>> 16));
}

/**
 * Takes exactly one draw, which must be below 1: 0.9 with three items gives index 2. An empty list
 * gives undefined in spite of the cast.
 */
export const pick = <Item>(random: Random, list: readonly Item[]): Item =>
  list[Math.floor(random() * list.length)] as Item;

/**
 * A Box-Muller transform: two uniform draws make one value with mean 0 and deviation 1. A draw of
 * 0 is repeated, because its logarithm would be infinite.
 */
function gauss(random: Random): number {
  const aboveZero = (): number => random() || aboveZero();
  const [u, v] = [aboveZero(), aboveZero()];
  return Math.sqrt(-2 * Math.log(u)) * Math.cos(2 * Math.PI * v);
}

/** At least one strength and one weakness each. */
export function traitsFor(random: Random): Traits {
  const traits: Traits = { treble: 0, pressure: 0, slowStarter: 0, finisher: 0, bottler: 0 };
  // Both counts are drawn before any trait. Two picks may coincide, so a player with two strengths
  // drawn can end up with one.
  const strengths = random() < 0.4 ? 2 : 1;
  const weaknesses = random() < 0.45 ? 2 : 1;
  for (let i = 0; i < strengths; i++) {
    const strength = pick(random, ['treble', 'finisher', 'ice'] as const);
    if (strength === 'ice') traits.pressure = -1;
    else traits[strength] = 1;
  }
  // Weaknesses come after the strengths, because treble and pressure hold either in one field.
  // Where the strength has the field already, another weakness is set in its place, so neither is
  // lost.
  for (let i = 0; i < weaknesses; i++) {
    const weakness = pick(random, ['treble', 'pressure', 'slowStarter', 'bottler'] as const);
    if (weakness === 'treble' && traits.treble !== 1) traits.treble = -1;
    else if (weakness === 'treble') traits.slowStarter = 1;
    else if (weakness === 'pressure' && traits.pressure === -1) traits.bottler = 1;
    else traits[weakness] = 1;
  }
  return traits;
}

export function portraitFor(random: Random, female: boolean, number: number): Portrait {
  const pictures = female ? FEMALE_PORTRAITS : MALE_PORTRAITS;
  // Maps a draw to -70 up to 70: 0 gives -70 and 0.5 gives 0.
  const hue = Math.round((2 * random() - 1) * 70);
  const flip = random() < 0.5;
  const zoom = rounded(1 + 0.3 * random(), 2);
  const pos = `${Math.round(35 + 30 * random())}% ${Math.round(20 + 25 * random())}%`;
  // The picture follows from the player's number, not from a draw, so numbers in a row step
  // through the list and start over at its end. An empty list gives 1.
  return { img: pictures[number % pictures.length] ?? 1, hue, flip, zoom, pos };
}

type Uncalibrated = Omit<CareerWorld, 'players' | 'rivals'> & {
  players: Omit<WorldPlayer, 'k'>[];
  rivals: Omit<WorldRival, 'k'>[];
};

/** Everything but the corrections `k`. `pools` are the stages' mean averages. */
export function generate(seed = WORLD_SEED, pools = STAGES.map(({ pool }) => pool)): Uncalibrated {
  // One stream serves all the draws below. A draw added, dropped or moved changes whatever is made
  // after it.
  const random = rng(seed);
  // The rivals' names and nicknames are reserved before the first player is made. The rivals
  // themselves take no draws.
  const names = new Set(RIVALS.map(({ first, last }) => `${first} ${last}`));
  const taken = new Set(RIVALS.map(({ nick }) => nick));
  const nicknames = NICKNAMES.filter((nick) => !taken.has(nick));
  // A stage without an average in pools keeps the table's own. The count is left out of the
  // result, so the loop below reads it from STAGES.
  const stages = STAGES.map(({ count, ...stage }, index) => ({ ...stage, pool: pools[index] ?? stage.pool }));
  const players: Uncalibrated['players'] = [];

  function newName(female: boolean): [first: string, last: string] {
    for (let tries = 1; ; tries++) {
      const first = pick(random, female ? FEMALE_NAMES : MALE_NAMES);
      const last = pick(random, SURNAMES);
      if (names.has(`${first} ${last}`) && tries < NAME_TRIES) continue;
      names.add(`${first} ${last}`);
      return [first, last];
    }
  }

  function newNick(): string {
    // Splicing removes the nickname, so it can't be given twice. Once none is left, a suffix is
    // added to one from the full list, chosen by how many players there are so far.
    if (nicknames.length > 0) return nicknames.splice(Math.floor(random() * nicknames.length), 1)[0] ?? '';
    return `${pick(random, NICKNAMES)} ${['II', 'Jr', 'the Younger'][players.length % 3]}`;
  }

  // Object literals evaluate their fields in order, and the order of the draws is part of the world.
  for (const [index, { pool, spread }] of stages.entries()) {
    for (let count = 0; count < (STAGES[index]?.count ?? 0); count++) {
      const female = random() < 0.3;
      const [first, last] = newName(female);
      // The limit of 1.6 deviations lands exactly on the spread. With a mean of 56 and a spread of
      // 4, a draw of 0.8 gives 58, and 2 is cut to 1.6 and gives 60.
      const avg = rounded(pool + (clamp(gauss(random), -FURTHEST, FURTHEST) * spread) / FURTHEST, 1);
      const nick = newNick();
      const town = pick(random, TOWNS);
      const pub = `The ${pick(random, PUB_ADJECTIVES)} ${pick(random, PUB_NOUNS)}`;
      // Counts on across the stages from 1, so that ids are unique: the seventh player is p007.
      const number = players.length + 1;
      players.push({
        id: `p${String(number).padStart(3, '0')}`,
        first,
        last,
        nick,
        female,
        town,
        pub,
        stage: index + 1,
        avg,
        traits: traitsFor(random),
        personality: pick(random, PERSONALITIES),
        fav: pick(random, FAVOURITE_DOUBLES),
        walkon: pick(random, WALKONS),
        portrait: portraitFor(random, female, number),
      });
    }
  }

  // A rival's picture number is its place in the table, from 1, and looks.ts relies on this to
  // tell which numbers are shared with rivals. The name stages means the rival's own field in
  // here, not the list that is returned.
  const rivals = RIVALS.map(({ traits, off, stages, ...rival }, index) => ({
    ...rival,
    rival: true as const,
    traits,
    off,
    stages,
    portrait: { img: index + 1, hue: 0, flip: false, zoom: 1, pos: '50% 35%' },
  }));
  return { version: 1, seed, stages, players, rivals };
}
