/** "12,345". */
export const grouped = (value: number): string => value.toLocaleString('en-GB');

/** "1 game", "3 games". */
export const counted = (count: number, word: string): string => `${count} ${word}${count === 1 ? '' : 's'}`;

/** "29%", or a dash for a part of nothing. */
export const percentOf = (part: number, whole: number): string =>
  whole > 0 ? `${Math.round((part / whole) * 100)}%` : '–';

/** "1st", "12th", "22nd". */
export function ordinal(place: number): string {
  const teen = Math.floor(place / 10) % 10 === 1;
  return place + ((!teen && ['st', 'nd', 'rd'][(place % 10) - 1]) || 'th');
}

/** Joins the parts that have text: "2 players · 10 min". */
export const dotted = (...parts: (string | false | null | undefined)[]): string => parts.filter(Boolean).join(' · ');
