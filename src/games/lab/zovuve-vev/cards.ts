/*
 * Turns each rule about numbers into a card that lists which of 1 to 20 fit it, with the wording
 * for screen and speech. The tests run once, when a card is made, and from then on fits and reason
 * just look in the list. CARDS and BY_ID hold the three year packs. A teacher's card is made on
 * demand by parseTeacher and is not in them, though its id, such as "m3", may equal that of a pack
 * card.
 */
import { range } from '../../../common/numbers';
import type { Pack, RuleCard } from './state';

export const NUMBERS = range(1, 20);
/** A teacher's factors need so many numbers on the board. */
const LEAST_FACTORS = 4;

interface Rule {
  id: string;
  title: string;
  /** "7 is (not) …" */
  is: string;
  fits(number: number): boolean;
  beam?: string;
}

const card = (pack: Pack, { id, title, is, fits, beam }: Rule): RuleCard => ({
  id,
  pack,
  title,
  fits: NUMBERS.filter(fits),
  yes: `is ${is}`,
  no: `is not ${is}`,
  beam: beam ?? `${title} light the beam`,
});

const multiplesOf = (n: number): Rule => ({
  id: `m${n}`,
  title: `Multiples of ${n}`,
  is: `a multiple of ${n}`,
  fits: (number) => number % n === 0,
});

const factorsOf = (n: number): Rule => ({
  id: `f${n}`,
  title: `Factors of ${n}`,
  is: `a factor of ${n}`,
  // The list ends at 20, so 36 gives 1, 2, 3, 4, 6, 9, 12 and 18, without 36 itself.
  fits: (number) => n % number === 0,
});

/**
 * Looks no further than 20, which is enough for numbers on the board. 1 has a single divisor, so
 * it is neither prime nor composite.
 */
const divisors = (number: number): number => NUMBERS.filter((n) => number % n === 0).length;

const YEAR_2: Rule[] = [
  { id: 'even', title: 'Even numbers', is: 'even', fits: (n) => n % 2 === 0 },
  { id: 'odd', title: 'Odd numbers', is: 'odd', fits: (n) => n % 2 === 1 },
  {
    id: 'more10',
    title: 'More than 10',
    is: 'more than 10',
    fits: (n) => n > 10,
    beam: 'Numbers more than 10 light the beam',
  },
  {
    id: 'less10',
    title: 'Less than 10',
    is: 'less than 10',
    fits: (n) => n < 10,
    beam: 'Numbers less than 10 light the beam',
  },
  {
    id: 'times5',
    title: 'In the 5 times table',
    is: 'in the 5 times table',
    fits: (n) => n % 5 === 0,
    beam: 'Numbers in the 5 times table light the beam',
  },
  { id: 'teen', title: 'Teen numbers', is: 'a teen number', fits: (n) => n >= 13 && n <= 19 },
];
const YEAR_3_4 = [...[3, 4, 5].map(multiplesOf), ...[12, 20, 24].map(factorsOf)];
const YEAR_5_6: Rule[] = [
  { id: 'prime', title: 'Prime numbers', is: 'a prime number', fits: (n) => divisors(n) === 2 },
  { id: 'square', title: 'Square numbers', is: 'a square number', fits: (n) => Number.isInteger(Math.sqrt(n)) },
  { id: 'composite', title: 'Composite numbers', is: 'a composite number', fits: (n) => divisors(n) > 2 },
  ...[36, 48, 60].map(factorsOf),
];

export const CARDS: readonly RuleCard[] = [
  ...YEAR_2.map((rule) => card('y2', rule)),
  ...YEAR_3_4.map((rule) => card('y34', rule)),
  ...YEAR_5_6.map((rule) => card('y56', rule)),
];
export const BY_ID: ReadonlyMap<string, RuleCard> = new Map(CARDS.map((each) => [each.id, each]));

export const packCards = (pack: Pack): RuleCard[] => CARDS.filter((each) => each.pack === pack);

/** "m3" is the multiples of 3, "f36" the factors of 36. Null where too few numbers would fit. */
export function parseTeacher(text: unknown): RuleCard | null {
  // Text that doesn't match leaves kind undefined and n NaN.
  const [, kind, digits] = /^([mf])(\d+)$/.exec(String(text)) ?? [];
  const n = Number(digits);
  // 5 is the last multiple with four numbers on the board: 5, 10, 15 and 20.
  if (kind === 'm') return n >= 2 && n <= 5 ? card('teacher', multiplesOf(n)) : null;
  // Written as a negation so that NaN, which fails every comparison, is turned away too.
  if (!(n >= 12 && n <= 100)) return null;
  const factors = card('teacher', factorsOf(n));
  // 22 is refused, as just 1, 2 and 11 are on the board, while 16 passes with five.
  return factors.fits.length >= LEAST_FACTORS ? factors : null;
}

export const fits = (rule: RuleCard, number: number): boolean => rule.fits.includes(number);

/** "7 is not even". */
export const reason = (rule: RuleCard, number: number): string =>
  `${number} ${fits(rule, number) ? rule.yes : rule.no}`;
