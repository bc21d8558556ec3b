// What each game says of itself in the Add players window, and what can be set for it.
import { PLIX_GAMES } from 'virtual:catalogue';
import { counted } from '../../common/wording';
import type { LabEntry, OptionRow } from '../../contract/lab';

export interface GameOptions {
  about: string;
  rows: readonly OptionRow[];
}

/** Choices that are their own labels. */
export const plain = <const Value>(...values: Value[]) => values.map((value) => [value, String(value)] as const);

export const countsOf = (word: string, values: number[]) => values.map((n) => [n, counted(n, word)] as const);

export const optionsTable = (lab: readonly LabEntry[]): ReadonlyMap<string, GameOptions> =>
  new Map(
    [...PLIX_GAMES, ...lab].map((game) => {
      const line = 'line' in game ? game.line : '';
      return [game.key, { about: game.about || line, rows: game.opts ?? [] }];
    }),
  );
