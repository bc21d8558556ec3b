// Decides when a newer web bundle is fetched and switched to. Nobody is ever made to wait for one.

import { MINUTE_MS } from '../common/calendar';
import { recordOf, textOf } from '../common/fields';
import { errorMessage } from '../common/guard';
import { sleep } from '../common/time';
import type { Bundle, LiveUpdateFacility, Manifest } from '../native/live-update';

const IDLE_MS = 2 * MINUTE_MS;
const HANDS_ELSEWHERE_MS = 15 * MINUTE_MS;
const TRY_EVERY_MS = 3000;
const MOST_TRIES = 61;

interface UpdaterPort {
  facility: Pick<LiveUpdateFacility, 'download' | 'queueForNextStart' | 'switchTo'>;
  runningVersion: string;
  manifest(): Promise<unknown>;
  inGame(): boolean;
  addingPlayers(): boolean;
  /** Whoever is here is busy at the board, or signs in on a phone, and leaves this screen alone for longer. */
  handsElsewhere(): boolean;
  log(step: 'downloaded' | 'applying', version: string): void;
}

/** Without a checksum there is no manifest, so that an unchecked bundle is never installed. */
function parseManifest(value: unknown): Manifest | null {
  const { version, url, checksum } = recordOf(value);
  const manifest = { version: textOf(version), url: textOf(url), checksum: textOf(checksum) };
  return Object.values(manifest).every(Boolean) ? manifest : null;
}

export class Updater {
  #pending: Bundle | null = null;
  #checking = false;
  #touchedAt = Date.now();

  constructor(private readonly port: UpdaterPort) {}

  touched(): void {
    this.#touchedAt = Date.now();
  }

  async check(): Promise<void> {
    if (this.#checking) return;
    this.#checking = true;
    try {
      await this.#fetchNewer();
    } catch (error) {
      console.warn('[update] check failed', errorMessage(error));
    }
    this.#checking = false;
  }

  async #fetchNewer(): Promise<void> {
    const { facility, runningVersion } = this.port;
    const manifest = parseManifest(await this.port.manifest());
    if (!manifest || manifest.version === runningVersion || manifest.version === this.#pending?.version) return;
    const { id } = await facility.download(manifest);
    await facility.queueForNextStart({ id });
    this.#pending = { id, version: manifest.version };
    this.port.log('downloaded', manifest.version);
  }

  applyIfIdle(): void {
    const { inGame, addingPlayers, handsElsewhere } = this.port;
    const idleMs = handsElsewhere() ? HANDS_ELSEWHERE_MS : IDLE_MS;
    const idle = !inGame() && !addingPlayers() && Date.now() - this.#touchedAt > idleMs;
    if (!this.#pending || !idle) return;
    this.port.log('applying', this.#pending.version);
    this.#switchTo(this.#pending);
  }

  /** A venue's remote command: only a running game makes it wait. */
  async updateNow(): Promise<void> {
    await this.check();
    for (let tries = 0; tries < MOST_TRIES; tries++) {
      await sleep(TRY_EVERY_MS);
      if (this.#pending && !this.port.inGame()) return this.#switchTo(this.#pending);
    }
  }

  #switchTo({ id }: Bundle): void {
    this.port.facility.switchTo({ id }).catch((error) => console.warn('[update] apply failed', errorMessage(error)));
  }
}
