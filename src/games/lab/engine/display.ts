import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import type { Timeline } from '../../show/timeline';
import type { Standing } from '../kit/leaderboard';
import type { SoloStandings } from '../kit/solo-board';
import type { GameResults, LabDart } from '../kit/types';

const BANNER_MS = 1500;
/** Less than this nobody can read. */
const LEAST_BANNER_MS = 1000;

export interface Visit {
  /** No other visit has it; one that an undo has brought back gets a new one. */
  id: number;
  darts: readonly LabDart[];
  /** It takes nothing more, and showing so gives nothing away. */
  closed?: boolean;
}

interface BannerModel {
  /** Differs from one banner to the next, so that each makes its own entrance. */
  id: number;
  title: string;
  sub: string;
  color: string | undefined;
  ms: number;
}

export interface Outcome {
  results: GameResults;
  leaders: Standing[];
  solo: SoloStandings | null;
}

/** What is on screen apart from the game's own state. The page is drawn from this. */
export class Display {
  readonly screen = signal<'setup' | 'play' | 'over'>('setup');
  readonly helpOpen = signal(false);
  /** The visit on show. The rules may have ended it already. */
  readonly visit = signal<Visit>({ id: 0, darts: [] });
  /** The one that the running show speaks of. What it notes is for no other visit's darts. */
  readonly noted = signal(0);
  readonly banner = signal<BannerModel | null>(null);
  readonly cover = signal<{ content: ComponentChildren; onTap?: () => void } | null>(null);
  /** The finished game's, once its winner has been named. */
  readonly title = signal<string | null>(null);
  readonly outcome = signal<Outcome | null>(null);
  /** Counts redraws, for games whose HUD shows more than their state and view. */
  readonly revision = signal(0);
  #banners = 0;
  #bannerSince = 0;

  constructor(private readonly timeline: Timeline) {}

  showBanner(title: string, sub = '', color?: string, wantedMs = BANNER_MS): void {
    const id = ++this.#banners;
    // One of no time takes the last one away.
    const ms = wantedMs && Math.max(LEAST_BANNER_MS, wantedMs);
    this.banner.value = { id, title, sub, color, ms };
    this.#bannerSince = performance.now();
    this.timeline.after(ms, () => {
      if (id === this.#banners) this.banner.value = null;
    });
  }

  /** How long the banner still has to be read: for its whole time if that is over by then, but for a second at least. */
  unreadMs(by = 0): number {
    return this.missingMs(Math.max(LEAST_BANNER_MS, by - this.#bannerSince));
  }

  /** How long until the banner has stood for so long. */
  missingMs(enoughMs: number): number {
    const banner = this.banner.peek();
    return banner ? Math.max(0, Math.min(banner.ms, enoughMs) - (performance.now() - this.#bannerSince)) : 0;
  }

  redraw(): void {
    this.revision.value = this.revision.peek() + 1;
  }

  clearOverlays(): void {
    this.banner.value = null;
    this.cover.value = null;
  }
}
