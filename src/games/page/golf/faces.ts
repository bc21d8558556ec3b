// What a hole is known by: a landmark behind its green, and the colours of its trees.

export const FACES = [
  'clubhouse',
  'windmill',
  'lighthouse',
  'oak',
  'castle',
  'balloon',
  'barn',
  'church',
  'monument',
] as const;
export type Face = (typeof FACES)[number];

/** From summer over autumn to blossom. One fewer than the landmarks, so that the second nine differs from the first. */
const SEASONS = [
  ['#4d973c', '#8abb44'],
  ['#f2a3c0', '#ffd9e6'],
  ['#b9b53a', '#e8dc62'],
  ['#2f7d5a', '#62b07a'],
  ['#d9772a', '#f2b04a'],
  ['#5a9a8a', '#a8d4b4'],
  ['#b5402c', '#e5733f'],
  ['#8a72c4', '#c9b4ee'],
] as const;

/** Holes are counted from 0. */
export const faceOf = (hole: number): Face => FACES[hole % FACES.length] ?? FACES[0];
export const seasonOf = (hole: number) => SEASONS[hole % SEASONS.length] ?? SEASONS[0];
