import { signal } from '@preact/signals';
import { hideBanner } from '../../../ui/banner';
import type { LabDart } from '../../show/types';
import meta from './meta.json';
import type { StealState } from './state';
import type { Leader } from './tonight';

export interface Visit {
  darts: readonly LabDart[];
  /** The next dart begins another. */
  ended: boolean;
}

export const NO_DARTS: Visit = { darts: [], ended: false };

/** The banker is on the telephone. */
export interface Call {
  /** Null while it still rings. */
  amount: number | null;
  box: number;
  /** It has stood long enough to be read, and the next dart answers it. */
  open: boolean;
  /** The name of a computer that is making up its mind. */
  thinking: string | null;
}

/** What the page shows. It follows the rules as their events play. */
export class Display {
  readonly screen = signal<'setup' | 'play' | 'over'>('setup');
  /** The set: what is open, whose box stands where, who has won what. */
  readonly state = signal<StealState | null>(null);
  /** The seat for which the set was last put in order: their own box stands in front. */
  seenBy: number | null = null;
  /** Who is up, and for what. It goes over to the next player as a whole. */
  readonly task = signal<StealState | null>(null);
  readonly visit = signal(NO_DARTS);
  /** The text in lights over the set. */
  readonly line = signal(meta.title);
  readonly call = signal<Call | null>(null);
  /** Whose turn is being announced. */
  readonly nextUp = signal<string | null>(null);
  /** The boxes that have opened since the set was last put in order. */
  readonly opened = signal<readonly number[]>([]);
  readonly leaders = signal<readonly Leader[]>([]);
  readonly helpOpen = signal(false);

  /** Takes down all that belongs to a moment. */
  clear(): void {
    this.call.value = null;
    this.nextUp.value = null;
    this.opened.value = [];
    hideBanner();
  }
}
