/*
 * Keeps a sorted list of high scores in signals and mirrors it to the store under one key. The
 * list is read once on construction, and add and reset then update signal and store together.
 */
import { signal } from '@preact/signals';
import { numberOf, recordsOf } from '../../../common/fields';
import type { Store } from '../../../common/storage';
import type { Player } from './state';

const KEY = 'vizo-zezuz-leaderboard';
const MOST = 10;

export interface Best {
  name: string;
  score: number;
  hits: number;
  /** Milliseconds since 1970. */
  at: number;
}

function read(stored: unknown): Best[] {
  // Stored data may have any shape. An entry without a text name or a numeric score is dropped,
  // while missing hits or time become 0.
  const entries = recordsOf(stored).flatMap(({ name, score, hits, at }) => {
    const points = numberOf(score);
    if (typeof name !== 'string' || points === null) return [];
    return [{ name, score: points, hits: numberOf(hits) ?? 0, at: numberOf(at) ?? 0 }];
  });
  return entries.sort((a, b) => b.score - a.score).slice(0, MOST);
}

/** The ten best scores on this device. */
export class TopTen {
  readonly entries;
  /** Those of the game just played. */
  readonly fresh = signal<readonly Best[]>([]);

  constructor(private readonly store: Store) {
    this.entries = signal<readonly Best[]>(read(store.getJson(KEY)));
  }

  add(players: readonly Player[], now = Date.now()): void {
    // Scores of 0 stay out. The same objects go into entries, so a fresh one can be found there by
    // identity, unless the cut to ten removed it.
    this.fresh.value = players
      .filter(({ score }) => score > 0)
      .map(({ name, score, hits }) => ({ name, score, hits, at: now }));
    // The sort keeps the order of equals, so the earlier entry stays ahead.
    this.entries.value = [...this.entries.value, ...this.fresh.value].sort((a, b) => b.score - a.score).slice(0, MOST);
    this.store.setJson(KEY, this.entries.value);
  }

  reset(): void {
    this.entries.value = [];
    this.store.remove(KEY);
  }
}
