/** Answers numbers from 0 up to but not including 1. */
export type Random = () => number;

/** One mulberry32 draw, for rules that keep the seed in their state. */
export function draw(seed: number): { value: number; seed: number } {
  const next = (seed + 0x6d2b79f5) >>> 0;
  let mixed = Math.imul(next ^ (next >>> 15), next | 1);
  mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
  return { value: ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32, seed: next };
}

/** A shuffled copy: Fisher-Yates, from the last place down. */
export function shuffled<T>(list: readonly T[], random: Random): T[] {
  const copy = [...list];
  for (let i = copy.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [copy[i], copy[j]] = [copy[j] as T, copy[i] as T];
  }
  return copy;
}

export function mulberry32(seed: number): Random {
  let state = seed >>> 0;
  return () => {
    const drawn = draw(state);
    state = drawn.seed;
    return drawn.value;
  };
}

/** The same numbers for the same text, on every device: 32-bit FNV-1a over its UTF-16 code units. */
export function textRandom(text: string): Random {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return mulberry32(hash);
}
