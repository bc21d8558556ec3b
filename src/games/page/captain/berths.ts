// Where everything lies on the board. In millimetres from its centre, y down as it is drawn.
import { angleOf, BED_RADIANS, type Point, pointAt } from '../../../common/board';
import { at } from '../../../common/lists';
import { luck } from '../../scene/easing';
import type { Berth, Boat, Target } from './state';

const RINGS = { IS: [15.9, 99], T: [99, 107], OS: [107, 162], D: [162, 170] } as const;
const OVERBOARD_MM = 224.4;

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

/** Where a ball comes down. */
export function landing(target: Target, ships: readonly Boat[]): Point {
  if (!target) return drawn(OVERBOARD_MM, luck() * 2 * Math.PI);
  if ('boat' in target) {
    const hit = ships.filter(({ id }) => id === target.boat);
    return anchorage(at(hit, 0));
  }
  const [inner, outer] = RINGS[target.ring];
  const aside = (luck() - 0.5) * 0.6;
  return drawn(inner + (outer - inner) * (0.5 + 0.5 * aside), angleOf(target.segment) + aside * BED_RADIANS);
}
