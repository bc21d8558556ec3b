import { sum } from '../common/numbers';

/** No more choices, and no more letters, fit into one row. */
const ROW = { choices: 8, letters: 49 };
/** The room around a choice's text, in letters. */
const GAP = 2;

/** Whether a switch needs several rows. */
export const longChoices = (options: readonly (readonly [value: unknown, text: string])[]): boolean =>
  options.length > ROW.choices || sum(options.map(([, text]) => text.length + GAP)) > ROW.letters;
