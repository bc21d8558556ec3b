import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import type { Standing } from '../../show/leaderboard';
import type { SoloStandings } from '../../show/solo-board';
import type { Timeline } from '../../show/timeline';
import type { GameResults, LabDart } from '../kit/types';

const BANNER_MS = 1500;
const ENDED_VISIT_MS = 2200;

/** The darts of the visit on show. */
export interface Slots {
  darts: readonly LabDart[];
  ended: boolean;
}

export const NO_DARTS: Slots = { darts: [], ended: false };

export interface BannerModel {
  /** Differs from one banner to the next, so that each makes its own entrance. */
  id: number;
  title: string;
  sub: string;
  color: string | undefined;
  ms: number;
}

interface Outcome {
  results: GameResults;
  leaders: Standing[];
  solo: SoloStandings | null;
}

/** What is on screen apart from the game's own state. The page is drawn from this. */
export class Display {
  readonly screen = signal<'setup' | 'play' | 'over'>('setup');
  readonly helpOpen = signal(false);
  readonly slots = signal(NO_DARTS);
  readonly banner = signal<BannerModel | null>(null);
  readonly cover = signal<{ content: ComponentChildren; onTap?: () => void } | null>(null);
  readonly outcome = signal<Outcome | null>(null);
  /** Counts redraws, for games whose HUD shows more than their state and view copy. */
  readonly revision = signal(0);
  /** Counts the visits on show; an undo begins another. */
  readonly visit = signal(0);
  #banners = 0;

  constructor(private readonly timeline: Timeline) {}

  showBanner(title: string, sub = '', color?: string, ms = BANNER_MS): void {
    const id = ++this.#banners;
    this.banner.value = { id, title, sub, color, ms };
    this.timeline.after(ms, () => {
      if (id === this.#banners) this.banner.value = null;
    });
  }

  /** A visit that has ended stays for a moment. */
  showSlots(slots: Slots): void {
    if (slots.ended || slots === NO_DARTS) this.visit.value = this.visit.peek() + 1;
    this.slots.value = slots;
    if (!slots.ended) return;
    this.timeline.after(ENDED_VISIT_MS, () => {
      if (this.slots.value === slots) this.slots.value = NO_DARTS;
    });
  }

  redraw(): void {
    this.revision.value = this.revision.peek() + 1;
  }

  /** The timers that would have taken these off the screen have been cancelled. */
  resume(): void {
    this.clearOverlays();
    if (this.slots.value.ended) this.showSlots(this.slots.value);
  }

  clearOverlays(): void {
    this.banner.value = null;
    this.cover.value = null;
  }
}
