// The balls in the air and the Kraken's arms, as the chart draws them.
import { signal } from '@preact/signals';
import type { Point } from '../../../../common/board';
import { landing } from '../berths';
import { dartsThrown } from '../logic';
import { BROADSIDE } from '../show';
import type { Event, State, Target } from '../state';

export interface Shot {
  id: number;
  kind: 'splash' | 'hit' | 'sunk' | 'kraken';
  from: Point;
  to: Point;
  delayMs: number;
  /** The dart that fired it, counted through the game. */
  dart: number;
}

/** In millimetres of the board, y down as it is drawn. */
export const GALLEONS: readonly [Point, Point] = [
  { x: -196, y: 190 },
  { x: 196, y: 190 },
];

const KRAKEN_MS = 900;
const MOST_SHOTS = 10;

export class Guns {
  readonly shots = signal<readonly Shot[]>([]);
  #count = 0;

  show(event: Event, state: State): void {
    const dart = dartsThrown(state);
    const { ships } = state;
    const from = GALLEONS[event.by];
    const shot = (kind: Shot['kind'], target: Target, delayMs = 0): Shot => {
      const id = ++this.#count;
      return { id, kind, from, to: landing(target, ships), delayMs, dart };
    };
    const sunk = (boat: number) => ships.some(({ id, hits, hp }) => id === boat && hits === hp);
    let fired: Shot[] = [];
    if (event.type === 'splash') fired = [shot('splash', event.target)];
    else if (event.type === 'hit') fired = [shot(event.sunk ? 'sunk' : 'hit', event.target)];
    else if (event.type === 'treasure') {
      fired = event.boats.map((boat, index) =>
        shot(sunk(boat) ? 'sunk' : 'hit', { boat }, BROADSIDE.firstMs + BROADSIDE.gapMs * index),
      );
    } else if (event.type === 'kraken') {
      fired = event.boats.map((boat, index) => shot('kraken', { boat }, KRAKEN_MS + 200 * index));
    }
    // Shots that an undo took back, or of the game before, are gone for good.
    const kept = this.shots.value.filter((old) => old.dart < dart || (event.type === 'kraken' && old.dart === dart));
    this.shots.value = event.type === 'sail' ? [] : [...kept, ...fired].slice(-MOST_SHOTS);
  }
}
