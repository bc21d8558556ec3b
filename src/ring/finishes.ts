// What the ring's surfaces are made of. The model names a finish at each corner, by its place in this
// list: further ones go to its end, or the model is made again.
interface Finish {
  color: string;
  roughness: number;
  metalness: number;
  /** How much light it gives off itself. */
  glow?: number;
}

export const FINISHES = {
  body: { color: '#6a6f77', roughness: 0.25, metalness: 1 },
  edge: { color: '#c3c8ce', roughness: 0.16, metalness: 1 },
  inside: { color: '#15171a', roughness: 0.8, metalness: 0.2 },
  cover: { color: '#6b7078', roughness: 0.5, metalness: 0.8 },
  shell: { color: '#54585e', roughness: 0.34, metalness: 0.9 },
  steel: { color: '#b9bec4', roughness: 0.28, metalness: 1 },
  glass: { color: '#050607', roughness: 0.06, metalness: 0.2 },
  iris: { color: '#3b2a8c', roughness: 0.1, metalness: 0.9 },
  coating: { color: '#1d9fb5', roughness: 0.08, metalness: 0.9 },
  circuit: { color: '#0d5236', roughness: 0.45, metalness: 0.1 },
  chip: { color: '#101214', roughness: 0.5, metalness: 0.1 },
  gold: { color: '#e5b04a', roughness: 0.25, metalness: 1 },
  copper: { color: '#cf7b4d', roughness: 0.3, metalness: 1 },
  wire: { color: '#16181a', roughness: 0.45, metalness: 0 },
  ribbon: { color: '#c2650f', roughness: 0.4, metalness: 0.1 },
  line: { color: '#a4e400', roughness: 0.4, metalness: 0, glow: 0.95 },
  lamp: { color: '#e6ffad', roughness: 0.6, metalness: 0, glow: 0.95 },
} satisfies Record<string, Finish>;

export type FinishName = keyof typeof FINISHES;
export const FINISH_NAMES = Object.keys(FINISHES) as FinishName[];
export const finishAt = (place: number): Finish => FINISHES[FINISH_NAMES[place] ?? 'body'];
