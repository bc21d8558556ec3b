import type { OptionRow, OptionValue } from '../contract/lab';

/** Option values are numbers or words, and may arrive as either: they are always compared as text. */
export const sameOption = (a: unknown, b: unknown): boolean => String(a) === String(b);

export const optionDefaults = (rows: readonly OptionRow[]): Record<string, OptionValue> =>
  Object.fromEntries(rows.map(([, key, , fallback]) => [key, fallback]));

/** Whether a row's condition holds, given every row's value. A hidden row keeps its value. */
export const rowShows = ([, , , , when = {}]: OptionRow, values: Readonly<Record<string, unknown>>, players: number) =>
  Object.entries(when).every(([key, wanted]) =>
    key === 'minPlayers' ? players >= Number(wanted) : sameOption(values[key], wanted),
  );

/** The row's own value for one that came from outside, so "8" becomes 8. Any other stays as it came. */
export function matchChoice<Value>([, , choices]: OptionRow, value: Value): Value | OptionValue {
  if (typeof choices === 'string') return value;
  return choices.find(([choice]) => sameOption(choice, value))?.[0] ?? value;
}
