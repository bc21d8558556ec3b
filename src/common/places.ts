/** Best first, by `compare`; equals keep their order and share a place (1, 1, 3). */
export function withPlaces<T>(items: readonly T[], compare: (a: T, b: T) => number): { item: T; placed: number }[] {
  return [...items]
    .sort(compare)
    .map((item) => ({ item, placed: 1 + items.filter((other) => compare(other, item) < 0).length }));
}
