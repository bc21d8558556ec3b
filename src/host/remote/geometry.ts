// Which box the ring goes to.

export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

export type Direction = 'left' | 'right' | 'up' | 'down';

/** A step aside costs this much more than a step ahead, so the ring keeps to its row or column. */
const SIDE_COST = 2.2;
/** Within a row it only chooses between neighbours. */
const ROW_SIDE_COST = 0.05;
const LEAST_STEP_PX = 2;
/** Of the way ahead: Left and Right go no further up or down than this. */
const MOST_ASIDE = 3;

export const centreOf = ({ left, top, width, height }: Box) => ({ x: left + width / 2, y: top + height / 2 });

/** The earliest of the items that cost least; an infinite cost rules one out. */
function cheapest<Item>(items: readonly Item[], cost: (item: Item) => number): Item | undefined {
  const costs = items.map(cost);
  const least = Math.min(...costs);
  return Number.isFinite(least) ? items[costs.indexOf(least)] : undefined;
}

export const firstPick = <Item extends { box: Box }>(items: readonly Item[]): Item | undefined =>
  cheapest(items, ({ box }) => 2 * box.top + box.left);

/** They share some of their height. */
export const isLevel = (one: Box, other: Box): boolean =>
  one.top < other.top + other.height && other.top < one.top + one.height;

/**
 * Left and Right look first among what stands level with the ring. Up and Down reach whatever stands in an item's `row`,
 * as long as they meet the row itself.
 */
export function nearest<Item extends { box: Box; row?: Box }>(
  from: Box,
  direction: Direction,
  items: readonly Item[],
): Item | undefined {
  const start = centreOf(from);
  const sideways = direction === 'left' || direction === 'right';
  const cost = ({ box, row }: Item): number => {
    const { x, y } = centreOf(box);
    const [dx, dy] = [x - start.x, y - start.y];
    const ahead = { left: -dx, right: dx, up: -dy, down: dy }[direction];
    const aside = Math.abs(sideways ? dy : dx);
    if (ahead <= LEAST_STEP_PX || (sideways && aside > MOST_ASIDE * ahead)) return Number.POSITIVE_INFINITY;
    const meetsRow = !sideways && row && start.x >= row.left && start.x <= row.left + row.width;
    return ahead + aside * (meetsRow ? ROW_SIDE_COST : SIDE_COST);
  };
  const level = items.filter(({ box }) => isLevel(box, from));
  return (sideways && cheapest(level, cost)) || cheapest(items, cost);
}
