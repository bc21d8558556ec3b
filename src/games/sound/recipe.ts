/** An oscillator that dies away. Times are in seconds, `at` counted from the start of the sound. */
export interface Tone {
  hz: number;
  seconds: number;
  wave: OscillatorType;
  volume: number;
  at?: number;
  glideHz?: number;
}

/** A burst of fading noise: a hiss above `highPassHz`, else a low rumble. */
export interface Noise {
  seconds: number;
  volume: number;
  at?: number;
  highPassHz?: number;
}

/** Noise through a filter. It swells for `attack` seconds, if at all, then dies away as a tone does. */
export interface Burst {
  filter: BiquadFilterType;
  hz: number;
  seconds: number;
  volume: number;
  at?: number;
  q?: number;
  attack?: number;
}

/** Noise through a filter at a steady volume, which fades by itself: in a straight line, or sooner by a higher power. */
export interface Fading {
  filter: BiquadFilterType;
  hz: number;
  seconds: number;
  volume: number;
  fade: number;
  at?: number;
}

/** A sound that none of these describes: it starts its own nodes at `start`, on the context's clock, and ends in `out`. */
export type Voice = (audio: AudioContext, start: number, out: AudioNode) => void;

export type Recipe = readonly (Tone | Noise | Burst | Fading | Voice)[];

export const tone = (
  hz: number,
  seconds: number,
  wave: OscillatorType,
  volume: number,
  more: Pick<Tone, 'at' | 'glideHz'> = {},
): Tone => ({ hz, seconds, wave, volume, ...more });

export const noise = (seconds: number, volume: number, more: Pick<Noise, 'at' | 'highPassHz'> = {}): Noise => ({
  seconds,
  volume,
  ...more,
});

export const burst = (
  hz: number,
  seconds: number,
  volume: number,
  more: Partial<Pick<Burst, 'filter' | 'at' | 'q' | 'attack'>> = {},
): Burst => ({ filter: 'bandpass', hz, seconds, volume, ...more });

export const fading = (
  filter: BiquadFilterType,
  hz: number,
  seconds: number,
  volume: number,
  more: Partial<Pick<Fading, 'fade' | 'at'>> = {},
): Fading => ({ filter, hz, seconds, volume, fade: 1, ...more });

/** Notes that start `gap` seconds apart. */
export const tune = (notes: number[], seconds: number, wave: OscillatorType, volume: number, gap: number): Tone[] =>
  notes.map((hz, index) => tone(hz, seconds, wave, volume, { at: index * gap }));
