/*
 * Lays out a game from its number of players, difficulty, booking and seed. Rounds, courses and
 * tables per course are all read through `kitchenFor`. `makeCourses` gives each course on the menu
 * a heat quarter by its place and draws its tables from one seeded generator, so the order of the
 * draws decides the result. Places on the board are indexes into `LabCommon.ORDER`, five to a
 * quarter.
 */
import { range } from '../../../common/numbers';
import { LabCommon, type Rng } from '../../show/common';
import type { Course, CourseKey, Difficulty, Station } from './state';

/** In the order of a round. */
export const STATIONS: readonly Station[] = ['chop', 'cook', 'serve'];

export const COURSE_NAMES: Record<CourseKey, string> = {
  soup: 'Soup',
  pie: 'Pie',
  trifle: 'Trifle',
  cheese: 'Cheese',
};

/** The board's four quarters, clockwise from 20. */
export const QUARTERS = ['A', 'B', 'C', 'D'] as const;
const QUARTER_SIZE = 5;
const BOARD_SIZE = LabCommon.ORDER.length;
/** Any two tables of a course have at least two numbers between them. */
const TABLES_APART = 3;
const DRAWS = 200;

interface Kitchen {
  /**
   * From three players up, the three stations add up to the number of players; two players still
   * have three posts to fill.
   */
  crew: Record<Station, number>;
  rounds: number;
  /**
   * Before Harvest Festival adds its Cheese.
   */
  courses: number;
  /** Per course. */
  tables: number;
}

const kitchen = (
  crew: readonly [number, number, number],
  rounds: number,
  courses: number,
  tables: number,
): Kitchen => ({
  crew: { chop: crew[0], cook: crew[1], serve: crew[2] },
  rounds,
  courses,
  tables,
});

const FEWEST = 2;
/** By number of players, from two. */
const KITCHENS: readonly Kitchen[] = [
  kitchen([1, 1, 1], 7, 3, 3),
  kitchen([1, 1, 1], 7, 3, 3),
  kitchen([1, 1, 2], 5, 3, 3),
  kitchen([1, 2, 2], 4, 3, 3),
  kitchen([2, 2, 2], 3, 2, 4),
  kitchen([2, 2, 3], 3, 3, 3),
  kitchen([2, 3, 3], 3, 3, 4),
];

interface Booking {
  n: number;
  name: string;
  what: string;
}

/** The Catering Circuit. */
export const BOOKINGS: readonly Booking[] = [
  { n: 1, name: 'Village Hall Supper', what: 'The plain rules.' },
  {
    n: 2,
    name: 'Wedding Marquee',
    what: 'Each course has a top table: it must be served last.',
  },
  { n: 3, name: 'School Dinner', what: 'The cooked shelf only holds 4.' },
  { n: 4, name: 'Harvest Festival', what: 'A fourth course, Cheese, and one extra round.' },
  { n: 5, name: 'The Castle Feast', what: 'The heat quarter moves on one quarter every round.' },
];
/**
 * These must match `n` in `BOOKINGS`, as the functions below compare booking numbers.
 */
const WEDDING = 2;
export const SCHOOL = 3;
const HARVEST = 4;
export const CASTLE = 5;

/**
 * Two players read index 0 and eight read index 6. Fewer get the first kitchen, more get the last.
 */
export const kitchenFor = (players: number): Kitchen =>
  (KITCHENS[Math.max(0, players - FEWEST)] ?? KITCHENS.at(-1)) as Kitchen;

export function roundsFor(players: number, difficulty: Difficulty, booking: number): number {
  const change = { easy: 1, normal: 0, hard: -1 }[difficulty];
  // The extra round comes on top of the minimum: eight players on hard have 3 - 1 = 2 rounds, and
  // 3 at Harvest Festival.
  return Math.max(2, kitchenFor(players).rounds + change) + Number(booking === HARVEST);
}

function menuFor(players: number, booking: number): CourseKey[] {
  const menu: CourseKey[] = kitchenFor(players).courses === 2 ? ['pie', 'trifle'] : ['soup', 'pie', 'trifle'];
  // Cheese goes last, so the other courses keep their quarters and their draws.
  return booking === HARVEST ? [...menu, 'cheese'] : menu;
}

/** -1 for a bull or a miss. */
export const quarterOf = (number: number): number => Math.floor(LabCommon.idx(number) / QUARTER_SIZE);

export function quarterNums(quarter: number): number[] {
  // Wraps round, so a quarter that has moved on past the last is fine: 5 reads as 1, places 5 to
  // 9.
  const first = (quarter % QUARTERS.length) * QUARTER_SIZE;
  return LabCommon.ORDER.slice(first, first + QUARTER_SIZE);
}

const clockwise = (numbers: readonly number[]): number[] =>
  [...numbers].sort((a, b) => LabCommon.idx(a) - LabCommon.idx(b));

/** Tables outside the course's own heat quarter. */
export function pickTables({ shuffle }: Pick<Rng, 'shuffle'>, quarter: number, count: number): number[] {
  const free = LabCommon.ORDER.filter((number) => quarterOf(number) !== quarter);
  // Taking numbers greedily can get stuck: with places 5 to 19 free, tables at 7, 12 and 17 block
  // all the rest, and a fourth finds no room. Then a new shuffle is tried.
  for (let draw = 0; draw < DRAWS; draw++) {
    const taken: number[] = [];
    for (const number of shuffle(free)) {
      const apart = taken.every((other) => LabCommon.ringDist(number, other) >= TABLES_APART);
      if (apart && taken.length < count) taken.push(number);
    }
    if (taken.length === count) return clockwise(taken);
  }
  // If no draw worked out, every third number from the next quarter on. Four tables span ten
  // places, so they stay clear of the heat quarter's five.
  const first = (quarter + 1) * QUARTER_SIZE;
  return range(0, count - 1).map((place) => LabCommon.ORDER[(first + TABLES_APART * place) % BOARD_SIZE] ?? 0);
}

export function makeCourses(players: number, booking: number, tableSeed: number): Course[] {
  const source = LabCommon.rng(tableSeed);
  const courses = menuFor(players, booking).map((key, index): Course => {
    const base = index % QUARTERS.length;
    const tables = pickTables(source, base, kitchenFor(players).tables);
    return { key, name: COURSE_NAMES[key], base, tables, top: null, served: [] };
  });
  // Drawn last, so that a seed lays the same tables at every booking.
  if (booking === WEDDING) for (const course of courses) course.top = source.pick(course.tables) ?? null;
  return courses;
}

export const quarterLetter = (quarter: number): string => QUARTERS[quarter % QUARTERS.length] ?? '';
