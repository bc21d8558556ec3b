// Watches the link during a game, mends it where a fresh connection can, and tells the player the rest.
import { signal } from '@preact/signals';
import type { DozaBoard } from './client';

export const WATCH_MS = 2000;
const DOWN = { tellMs: 3000, relinkMs: 4000, lostMs: 30_000 };
const DEAF_MS = 9000;
const NO_DARTS_MS = 120_000;
const RELINK_SPACING_MS = 6000;
const DISMISSED_MS = 300_000;
const RELINKS_UNTIL_CONTENDED = 4;
const TAPPED_UNTIL_SILENT = 3;

export type Trouble = 'reconnecting' | 'lost' | 'reclaiming' | 'contended' | 'silent';

export interface Surroundings {
  /** Whether a person is at a board that should be scoring. */
  watching(everConnected: boolean): boolean;
  /** Nobody is kept waiting for a dart: in free practice long pauses are normal, and on results nobody is up. */
  mayPause(): boolean;
  /** Looks for the board at other addresses, and links it there. */
  search(): Promise<boolean>;
  log(detail: Record<string, unknown>): void;
  toast(text: string): void;
}

type Link = Pick<DozaBoard, 'connected' | 'lastMsgAt' | 'reconnect' | 'waitConnected' | 'startGame'>;

export class BoardHealth {
  /** `asked` marks the banner that follows the Reconnect button. */
  readonly banner = signal<{ kind: Trouble; asked: boolean } | null>(null);

  #everOn = false;
  #lastThrow = 0;
  #gameAt = 0;
  /** Darts tapped in although the board says it is connected. */
  #manual = 0;
  #downAt = 0;
  #reclaimAt = -Infinity;
  #reclaims = 0;
  /** Those of a board that was there and said nothing: another app has it. */
  #taken = 0;
  /** When the link was last seen up. */
  #upAt = 0;
  readonly #dismissed = new Map<Trouble, number>();

  constructor(
    private readonly board: Link,
    private readonly around: Surroundings,
  ) {}

  gameReset(started: boolean): void {
    this.#gameAt = started ? Date.now() : 0;
    this.#lastThrow = 0;
    this.#manual = 0;
    this.#hide();
  }

  boardDart(): void {
    this.#everOn = true;
    this.#lastThrow = Date.now();
    this.#manual = 0;
    this.#reclaims = 0;
    this.#taken = 0;
    this.#hide('silent');
  }

  handDart(): void {
    if (this.board.connected) this.#manual++;
  }

  dismiss(...kinds: Trouble[]): void {
    for (const kind of kinds) this.#dismissed.set(kind, performance.now());
    this.#hide();
  }

  async reconnect(): Promise<void> {
    this.#show('reconnecting', true);
    if (!(await this.#relink(12_000)) && !(await this.around.search())) return;
    this.#lastThrow = Date.now();
    this.#manual = 0;
    this.#hide();
    this.around.toast('Board back ✓');
  }

  tick(): void {
    this.#everOn ||= this.board.connected;
    if (!this.around.watching(this.#everOn)) {
      this.#hide();
      this.#reclaims = 0;
      this.#taken = 0;
      if (this.board.connected) this.#downAt = 0;
    } else if (this.board.connected) this.#watchLink();
    else this.#watchOutage();
  }

  #watchOutage(): void {
    this.#downAt ||= performance.now();
    const downMs = performance.now() - this.#downAt;
    if (downMs > DOWN.relinkMs) this.#autoReclaim('dropped');
    if (downMs > DOWN.lostMs) this.#show('lost');
    else if (downMs > DOWN.tellMs) this.#show('reconnecting');
  }

  #watchLink(): void {
    const now = Date.now();
    if (this.#downAt && this.#hide('lost', 'reconnecting')) this.around.toast('Board back ✓');
    this.#downAt = 0;

    // A link that has only just come back, or an app that has been stalled, has had no chance to hear anything yet.
    const listened = now - this.#upAt < 1.5 * WATCH_MS;
    this.#upAt = now;
    if (this.board.lastMsgAt && now - this.board.lastMsgAt > DEAF_MS) {
      if (!listened) return;
      this.#autoReclaim('deaf');
      this.#show(this.#taken >= RELINKS_UNTIL_CONTENDED ? 'contended' : 'reclaiming');
      return;
    }
    this.#hide('reclaiming', 'contended');

    if (this.#gameAt && this.around.mayPause()) this.#gameAt = now;
    const noDarts = this.#gameAt && now - Math.max(this.#lastThrow, this.#gameAt) > NO_DARTS_MS;
    if (noDarts || this.#manual >= TAPPED_UNTIL_SILENT) this.#show('silent');
  }

  #autoReclaim(reason: 'dropped' | 'deaf'): void {
    if (performance.now() - this.#reclaimAt < RELINK_SPACING_MS) return;
    this.#reclaimAt = performance.now();
    if (reason === 'deaf') this.#taken++;
    this.around.log({ auto: 'reclaim', reason, tries: ++this.#reclaims });
    this.#relink(8000);
  }

  async #relink(patienceMs: number): Promise<boolean> {
    this.board.reconnect();
    const back = await this.board.waitConnected(patienceMs);
    if (back) this.board.startGame();
    return back;
  }

  #show(kind: Trouble, asked = false): void {
    if (performance.now() - (this.#dismissed.get(kind) ?? -Infinity) < DISMISSED_MS) return;
    if (this.banner.value?.kind !== kind) this.around.log({ kind });
    this.banner.value = { kind, asked };
  }

  /** Hides the banner if it is one of `kinds`, or with none given any; answers whether it did. */
  #hide(...kinds: Trouble[]): boolean {
    const shown = this.banner.value?.kind;
    if (!shown || (kinds.length && !kinds.includes(shown))) return false;
    this.around.log({ kind: 'ok', after: shown });
    this.banner.value = null;
    return true;
  }
}
