// A full log is megabytes of text, too slow to write between a dart and its frame. So each change goes at once into a
// small journal, which is folded into the log when nobody is throwing.

import { recordOf, recordsOf } from '../../../common/fields';
import type { Store } from '../../../common/storage';
import { Timer } from '../../../common/time';
import { apply, type Change, type FreeThrowLog } from './log';
import { readChange, readLog } from './stored';

export const LOG_KEY = 'plix-practice-v1';
export const JOURNAL_KEY = 'plix-practice-journal';

const IDLE_MS = 20_000;
/** A player who never rests would let the journal grow slow too: a long one is folded on the walk to the board. */
const LONG_JOURNAL = 60;
const BRIEFLY_IDLE_MS = 3500;

/** Differs between two logs whose darts or events differ. */
const endOf = ({ darts, ev }: FreeThrowLog): string =>
  JSON.stringify([darts.length, darts.at(-1), ev.length, ev.at(-1)]);

export class Journal {
  #log: FreeThrowLog;
  #changes: Change[];
  readonly #idle = new Timer();

  constructor(private readonly store: Store) {
    const folded = readLog(store.getJson(LOG_KEY));
    const { end, changes } = recordOf(store.getJson(JOURNAL_KEY));
    // A page that died halfway through a fold leaves a journal whose darts the log already has.
    const isNews = (change: Change) => change.type === 'choice' || end !== endOf(folded);
    this.#changes = recordsOf(changes)
      .flatMap((stored) => readChange(stored) ?? [])
      .filter(isNews);
    this.#log = this.#changes.reduce(apply, folded);
    this.#foldWhenIdle();
  }

  get log(): FreeThrowLog {
    return this.#log;
  }

  record(...changes: Change[]): void {
    this.#log = changes.reduce(apply, this.#log);
    this.#changes.push(...changes);
    this.store.setJson(JOURNAL_KEY, { end: endOf(this.#log), changes: this.#changes });
    this.#foldWhenIdle();
  }

  /** The journal stays when the log cannot be written. */
  fold(): void {
    if (this.#changes.length === 0 || !this.store.setJson(LOG_KEY, this.#log)) return;
    this.#changes = [];
    this.store.remove(JOURNAL_KEY);
  }

  #foldWhenIdle(): void {
    this.#idle.start(this.#changes.length < LONG_JOURNAL ? IDLE_MS : BRIEFLY_IDLE_MS, () => this.fold());
  }
}
