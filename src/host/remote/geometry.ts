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
const LEAST_STEP_PX = 2;

export const centreOf = ({ left, top, width, height }: Box) => ({ x: left + width / 2, y: top + height / 2 });

/** The earliest of the items that cost least; an infinite cost rules one out. */
function cheapest<Item>(items: readonly Item[], cost: (item: Item) => number): Item | undefined {
  const costs = items.map(cost);
  const least = Math.min(...costs);
  return Number.isFinite(least) ? items[costs.indexOf(least)] : undefined;
}

export const firstPick = <Item extends { box: Box }>(items: readonly Item[]): Item | undefined =>
  cheapest(items, ({ box }) => 2 * box.top + box.left);

export function nearest<Item extends { box: Box }>(from: Box, direction: Direction, items: readonly Item[]) {
  const start = centreOf(from);
  return cheapest(items, ({ box }) => {
    const { x, y } = centreOf(box);
    const [dx, dy] = [x - start.x, y - start.y];
    const ahead = { left: -dx, right: dx, up: -dy, down: dy }[direction];
    const aside = Math.abs(direction === 'left' || direction === 'right' ? dy : dx);
    return ahead > LEAST_STEP_PX ? ahead + SIDE_COST * aside : Number.POSITIVE_INFINITY;
  });
}
