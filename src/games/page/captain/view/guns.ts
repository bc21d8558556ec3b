// The balls in the air and the Kraken's arms, as the chart draws them.
import { signal } from '@preact/signals';
import { angleOf, BED_RADIANS, type Point, pointAt } from '../../../../common/board';
import { VISIT_DARTS } from '../../../../common/dart';
import { at } from '../../../../common/lists';
import { luck } from '../../../scene/easing';
import { BROADSIDE } from '../show';
import type { Berth, Boat, Event, State, Target } from '../state';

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

const RINGS = { IS: [15.9, 99], T: [99, 107], OS: [107, 162], D: [162, 170] } as const;
const OVERBOARD_MM = 232;
const KRAKEN_MS = 900;
const MOST_SHOTS = 10;

const drawn = (mm: number, angle: number): Point => {
  const { x, y } = pointAt(mm, angle);
  return { x, y: -y };
};

/** Where a boat lies at anchor. */
export function anchorage({ type, nums, ring }: Pick<Boat, 'type' | 'nums' | 'ring'>): Point {
  const angle = angleOf(at(nums, 0));
  if (type === 'flagship') return drawn(134.5, angle + BED_RADIANS / 2);
  return drawn(({ ALL: 98, IS: 57, T: 103, D: 160 } satisfies Record<Berth, number>)[ring], angle);
}

function landing(target: Target, ships: readonly Boat[]): Point {
  if (!target) return drawn(OVERBOARD_MM, luck() * 2 * Math.PI);
  if ('boat' in target)
    return anchorage(
      at(
        ships.filter(({ id }) => id === target.boat),
        0,
      ),
    );
  const [inner, outer] = RINGS[target.ring];
  const aside = (luck() - 0.5) * 0.6;
  return drawn(inner + (outer - inner) * (0.5 + 0.5 * aside), angleOf(target.segment) + aside * BED_RADIANS);
}

export const dartsThrown = ({ turns, darts }: State): number => turns * VISIT_DARTS + darts.length;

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
