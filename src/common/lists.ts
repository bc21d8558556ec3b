/** A copy with one more item at its end, less the oldest once it holds `most`. */
export function appended<Item>(list: readonly Item[], item: Item, most: number): Item[] {
  const kept = list.slice(Math.max(0, list.length + 1 - most));
  kept.push(item);
  return kept;
}

/** At most so many items. The oldest go first, but for those that are shown. */
export function trimmed<Item>(list: readonly Item[], most: number, shown: readonly Item[]): Item[] {
  const spare = list.filter((item) => !shown.includes(item)).slice(0, Math.max(0, list.length - most));
  return list.filter((item) => !spare.includes(item));
}

export function countOf<Item>(items: readonly Item[], matches: (item: Item) => boolean): number {
  let found = 0;
  for (const item of items) if (matches(item)) found++;
  return found;
}

export function groupedBy<Item>(items: readonly Item[], keyOf: (item: Item) => string): Map<string, Item[]> {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}

/** For an index that the caller knows to be in range, such as the seat in play. */
export const at = <Item>(list: readonly Item[], index: number): Item => list[index] as Item;
