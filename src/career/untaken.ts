// Results of career matches that no career has taken yet: its code may still have to come, or the storage be full.
import { recordsOf } from '../common/fields';
import { storage } from '../common/storage';
import type { CareerResult } from '../contract/x01';

const KEY = 'plix-career-results';

const isResult = ({ key, legs, avg }: Record<string, unknown>): boolean =>
  typeof key === 'string' && Array.isArray(legs) && Array.isArray(avg);

let untaken = recordsOf(storage.getJson(KEY)).filter(isResult) as unknown as CareerResult[];

function keep(results: CareerResult[]): void {
  untaken = results;
  if (results.length > 0) storage.setJson(KEY, results);
  else storage.remove(KEY);
}

export const keepResult = (result: CareerResult): void => keep([...untaken, result]);

/** `take` answers whether a result can be forgotten. */
export function offerResults(take: (result: CareerResult) => boolean): void {
  if (untaken.length > 0) keep(untaken.filter((result) => !take(result)));
}
