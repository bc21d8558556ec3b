import { sum } from '../../../common/numbers';

export const SLOT_KEYS = ['head', 'rarm', 'legs', 'chest', 'larm'] as const;
export const LEGS = SLOT_KEYS.indexOf('legs');
/** Each slot's four neighbours on the board, clockwise. */
export const SLOT_NUMS: readonly (readonly number[])[] = [
  [5, 20, 1, 18],
  [4, 13, 6, 10],
  [15, 2, 17, 3],
  [19, 7, 16, 8],
  [11, 14, 9, 12],
];
export const SLOT_OF: ReadonlyMap<number, number> = new Map(
  SLOT_NUMS.flatMap((numbers, slot) => numbers.map((number) => [number, slot] as const)),
);
/** What a slot gets when it isn't hit itself. */
export const SPARE: readonly number[] = SLOT_NUMS.map(([first = 0]) => first);
export const STYLE: Readonly<Record<number, string>> = {
  5: 'bucket',
  20: 'telly',
  1: 'teapot',
  18: 'fishbowl',
  4: 'grabber claw',
  13: 'feather duster',
  6: 'boxing glove',
  10: 'whisk',
  15: 'springs',
  2: 'wellies',
  17: 'roller skates',
  3: 'stilts',
  19: 'washing machine',
  7: 'jukebox',
  16: 'fish tank',
  8: 'toaster',
  11: 'umbrella',
  14: 'foam finger',
  9: 'trumpet',
  12: 'magnet',
};

export const PLAIN = 1;
export const SHINY = 2;
export const GOLD = 3;
export const SHINE = ['', 'PLAIN', 'SHINY', 'GOLD'] as const;

export const ALIVE_POINTS = 3;
export const SPARK_POINTS = 2;
export const JETPACK_POINTS = 2;

export interface Part {
  /** A board number, which stands for its style. */
  style: number;
  /** `PLAIN`, `SHINY` or `GOLD`. */
  shine: number;
}

export interface Robot {
  /** By slot: head, right arm, legs, chest, left arm. */
  slots: readonly (Part | null)[];
  jetpack: boolean;
  /** When it came alive: the round, and the dart's number in its visit. */
  done: { round: number; dart: number } | null;
  /** Has First Spark. */
  first: boolean;
}

type Slots = Pick<Robot, 'slots'>;

export const shineTotal = ({ slots }: Slots): number => sum(slots.map((part) => part?.shine ?? 0));
export const golds = ({ slots }: Slots): number => slots.filter((part) => part?.shine === GOLD).length;
export const filled = ({ slots }: Slots): number => slots.filter(Boolean).length;

export function score(robot: Robot): number {
  const { done, first, jetpack } = robot;
  return shineTotal(robot) + (done ? ALIVE_POINTS : 0) + (first ? SPARK_POINTS : 0) + (jetpack ? JETPACK_POINTS : 0);
}

/** The slot that a spare part or a polish goes to: the first empty one, else the dullest; none once all are gold. */
export function upgradeSlot({ slots }: Slots): number | null {
  const shines = slots.map((part) => part?.shine ?? 0);
  const least = Math.min(...shines);
  return least < GOLD ? shines.indexOf(least) : null;
}
