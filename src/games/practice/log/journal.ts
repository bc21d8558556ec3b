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
  /** As it is stored. */
  #folded: FreeThrowLog;
  /** What has happened since, and which of it the storage has refused. */
  #changes: Change[] = [];
  #unwritten: Change[] = [];
  #log: FreeThrowLog;
  readonly #idle = new Timer();

  constructor(private readonly store: Store) {
    this.#folded = readLog(store.getJson(LOG_KEY));
    this.#log = this.#readChanges();
    this.#foldWhenIdle();
  }

  get log(): FreeThrowLog {
    return this.#log;
  }

  #readChanges(): FreeThrowLog {
    const { end, changes } = recordOf(this.store.getJson(JOURNAL_KEY));
    // A page that died halfway through a fold leaves a journal whose darts the log already has.
    const isNews = (change: Change) => change.type === 'choice' || end !== endOf(this.#folded);
    const stored = recordsOf(changes).flatMap((change) => readChange(change) ?? []);
    this.#changes = [...stored.filter(isNews), ...this.#unwritten];
    return this.#changes.reduce(apply, this.#folded);
  }

  /** Another window has written under `key`. It is the one in use, so it also folds. False when that is no news here. */
  follow(key: string | null): boolean {
    if (key !== LOG_KEY && key !== JOURNAL_KEY) return false;
    this.#idle.cancel();
    if (key === LOG_KEY) this.#folded = readLog(this.store.getJson(LOG_KEY));
    this.#log = this.#readChanges();
    return true;
  }

  record(...changes: Change[]): void {
    this.#log = changes.reduce(apply, this.#log);
    this.#changes.push(...changes);
    const written = this.store.setJson(JOURNAL_KEY, { end: endOf(this.#log), changes: this.#changes });
    this.#unwritten = written ? [] : [...this.#unwritten, ...changes];
    this.#foldWhenIdle();
  }

  /** The journal stays when the log cannot be written. */
  fold(): void {
    if (this.#changes.length === 0 || !this.store.setJson(LOG_KEY, this.#log)) return;
    this.#folded = this.#log;
    this.#changes = [];
    this.#unwritten = [];
    this.store.remove(JOURNAL_KEY);
  }

  #foldWhenIdle(): void {
    this.#idle.start(this.#changes.length < LONG_JOURNAL ? IDLE_MS : BRIEFLY_IDLE_MS, () => this.fold());
  }
}
