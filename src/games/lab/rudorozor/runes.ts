/**
 * Splits the numbers 1 to 20 into five runes of four and looks them up, from number to key and
 * from key to name or colour.
 */
export type RuneKey = 'sun' | 'wave' | 'leaf' | 'flame' | 'moon';

export interface Rune {
  key: RuneKey;
  name: string;
  color: string;
  /** Four neighbours on the board, clockwise. */
  nums: readonly number[];
}

export const RUNES: readonly Rune[] = [
  { key: 'sun', name: 'Sun', color: '#ffc428', nums: [20, 1, 18, 4] },
  { key: 'wave', name: 'Wave', color: '#3b9bff', nums: [13, 6, 10, 15] },
  { key: 'leaf', name: 'Leaf', color: '#3bd66a', nums: [2, 17, 3, 19] },
  { key: 'flame', name: 'Flame', color: '#ff5338', nums: [7, 16, 8, 11] },
  { key: 'moon', name: 'Moon', color: '#d3daf0', nums: [14, 9, 12, 5] },
];

/**
 * Null or a number outside the table gives null; 6 stands in the second row and gives 'wave'.
 */
export const runeOf = (number: number | null): RuneKey | null =>
  RUNES.find(({ nums }) => number !== null && nums.includes(number))?.key ?? null;

export const runeNamed = (key: RuneKey | null): Rune | undefined => RUNES.find((rune) => rune.key === key);

/**
 * Without a rune the colour is a neutral grey.
 */
export const runeColor = (key: RuneKey | null): string => runeNamed(key)?.color ?? '#888';
