// What waits on the device until the service has it.
import { MINUTE_MS } from '../common/calendar';
import { recordsOf, textOf } from '../common/fields';
import { appended } from '../common/lists';
import { storage } from '../common/storage';

const KEPT = 50;

interface Entry {
  client_id: string;
  started_at?: string;
  ended_at: string;
  /** Whose sign-in it goes with; null for a guest's. Earlier versions named nobody. */
  player: string | null;
}

type Stored = Record<string, unknown>;

export class Outbox {
  /** The list as it should be, while storage is too full to take it. */
  #unwritten: object[] | null = null;
  /** Of the running game, whose end may yet be undone: it is not sent, and holds up no other. */
  #held: Entry | null = null;
  /** The ends that this window has seen. Another one's may be undone there for a minute. */
  readonly #seen = new Set<unknown>();

  constructor(private readonly key: string) {}

  /** The oldest that may go, but for those tried already. */
  next(tried: ReadonlySet<unknown>): Stored | undefined {
    if (this.#unwritten) this.#keep(this.#unwritten);
    return this.#waiting().find((entry) => !tried.has(entry.client_id) && this.#stands(entry));
  }

  /** False when it was gone already: another window may have taken it. */
  remove(id: unknown): boolean {
    const others = this.#without(id);
    const found = others.length < this.#waiting().length;
    if (found) this.#keep(others);
    return found;
  }

  /** Unless it is gone already. */
  moveLast(id: unknown): void {
    const entry = this.#waiting().find(({ client_id }) => client_id === id);
    if (entry) this.putLast(entry);
  }

  putLast(entry: Stored): void {
    this.#keep([...this.#without(entry.client_id), entry]);
  }

  /** Keeps what comes of a game that has ended, in place of an earlier end's. Answers what falls out of the full list. */
  hold(entry: Entry): Stored[] {
    const client_id = this.#held?.started_at === entry.started_at ? this.#held?.client_id : undefined;
    this.#held = { ...entry, client_id: client_id ?? entry.client_id };
    this.#seen.add(this.#held.client_id);
    const others = this.#without(this.#held.client_id);
    this.#keep(appended<object>(others, this.#held, KEPT));
    return others.slice(0, Math.max(0, others.length + 1 - KEPT));
  }

  /** The end has been undone. */
  withdraw(): void {
    if (this.#held) this.remove(this.#held.client_id);
  }

  /** The end stands. */
  release(): void {
    this.#held = null;
  }

  #waiting(): Stored[] {
    // Earlier versions kept a single result without a list.
    return recordsOf([this.#unwritten ?? storage.getJson(this.key)].flat());
  }

  #without(id: unknown): Stored[] {
    return this.#waiting().filter(({ client_id }) => client_id !== id);
  }

  #stands({ client_id, ended_at }: Stored): boolean {
    if (this.#seen.has(client_id)) return client_id !== this.#held?.client_id;
    return !(Math.abs(Date.now() - Date.parse(textOf(ended_at))) < MINUTE_MS);
  }

  #keep(list: object[]): void {
    this.#unwritten = storage.setJson(this.key, list) ? null : list;
  }
}
