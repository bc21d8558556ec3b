/*
 * Turns numbers and short texts into display wording. Percentages run from `percentOf` through
 * `percentText`, where null becomes the dash, and `clock` pads both its halves with `twoDigits`.
 */
import { percent } from './numbers';

/** "12,345". */
export const grouped = (value: number): string => value.toLocaleString('en-GB');

/** "1 game", "3 games". */
export const counted = (count: number, word: string): string => `${count} ${word}${count === 1 ? '' : 's'}`;

/** "+3", "0", "-3". */
export const signed = (value: number): string => (value > 0 ? `+${value}` : String(value));

/** Stands where there is nothing to go on yet. */
export const NO_FIGURE = '–';

/**
 * Zero is a figure and gives "0.0"; only null gives the dash.
 */
export const oneDecimal = (value: number | null): string => value?.toFixed(1) ?? NO_FIGURE;

/** "29%". */
export const percentText = (value: number | null): string => (value === null ? NO_FIGURE : `${Math.round(value)}%`);

export const percentOf = (part: number, whole: number): string => percentText(whole > 0 ? percent(part, whole) : null);

export const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** 65,400 ms is "01:05". */
export function clock(ms: number): string {
  // Rounded before the split, so 59,600 ms is "01:00" and not "00:60". Minutes run on past an
  // hour.
  const seconds = Math.round(ms / 1000);
  return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
}

/** "1st", "12th", "22nd". */
export function ordinal(place: number): string {
  // The tens digit decides: 12 and 112 are teens, 22 is not.
  const teen = Math.floor(place / 10) % 10 === 1;
  // A last digit of 0 or above 3 finds no entry and falls back to "th".
  return place + ((!teen && ['st', 'nd', 'rd'][(place % 10) - 1]) || 'th');
}

/** In letters. */
export const longestWord = (text: string): number => Math.max(...text.split(/\s/).map((word) => word.length));

/** Joins the parts that have text: "2 players · 10 min". */
export const dotted = (...parts: (string | false | null | undefined)[]): string => parts.filter(Boolean).join(' · ');
