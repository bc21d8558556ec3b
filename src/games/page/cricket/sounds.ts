/*
 * Makes the sounds of the match from noise and oscillators. A voice is a function that builds its
 * nodes on a given context, from a start time, into a given output; recipes are lists of voices.
 * HITS belongs to the moment of contact and OUTCOMES to the umpire's signal, both looked up by the
 * kind of ball. The level control and the long buffers are made on first use and kept for later
 * sounds.
 */
import { range } from '../../../common/numbers';
import { lerp, luck, randomIn } from '../../scene/easing';
import { burst, type Recipe, tone, type Voice } from '../../sound/recipe';
import type { Desk } from '../../sound/synth';
import type { Kind } from './film';

/**
 * Exponential ramps cannot start from or reach 0, so this stands in for silence.
 */
const SILENT = 0.0001;
const desks = new WeakMap<AudioContext, GainNode>();
const noises = new WeakMap<AudioContext, AudioBuffer>();
/**
 * Kept by length alone, since an audio buffer is not tied to the context that made it.
 */
const claps = new Map<number, AudioBuffer>();

/** Keeps a roar over applause from cracking, and lets neither drown the bat. */
export const desk: Desk = (audio) => {
  let level = desks.get(audio);
  if (!level) {
    level = new GainNode(audio, { gain: 0.9 });
    // connect returns the node it was given, so the chain runs from gain to compressor to
    // speakers, while callers get the gain to feed.
    level.connect(new DynamicsCompressorNode(audio, { threshold: -14, ratio: 4 })).connect(audio.destination);
    desks.set(audio, level);
  }
  return level;
};

function noiseOf(audio: AudioContext): AudioBuffer {
  let noise = noises.get(audio);
  if (!noise) {
    noise = audio.createBuffer(1, 2 * audio.sampleRate, audio.sampleRate);
    const samples = noise.getChannelData(0);
    for (let i = 0; i < samples.length; i++) samples[i] = luck() * 2 - 1;
    noises.set(audio, noise);
  }
  return noise;
}

/** Hands that begin within a moment and stop one by one. */
function clapsOf(audio: AudioContext, seconds: number): AudioBuffer {
  const known = claps.get(seconds);
  if (known) return known;
  const { sampleRate } = audio;
  const buffer = audio.createBuffer(2, seconds * sampleRate, sampleRate);
  // Each ear draws its own claps, which spreads the crowd from left to right.
  for (const channel of [0, 1]) {
    const samples = buffer.getChannelData(channel);
    for (const _ of range(1, 260 * seconds)) {
      const at = luck() ** 0.8 * seconds;
      // Claps thicken over the first 0.35 seconds and thin out to the end. Of 3 seconds, the
      // middle has 0.5 ** 0.9 = 0.54, so about 62 tries in 100 are kept there. The added 0.08
      // leaves a few stragglers where density is near 0.
      const density = Math.min(1, at / 0.35) * (1 - at / seconds) ** 0.9;
      if (luck() > density + 0.08) continue;
      const [length, loud] = [randomIn(0.006, 0.018), randomIn(0.25, 1) * (0.4 + 0.6 * density)];
      const first = Math.floor(at * sampleRate);
      const last = Math.min(samples.length, first + Math.floor(length * sampleRate));
      for (let i = first; i < last; i++) {
        const faded = Math.exp(-(i - first) / (0.28 * length * sampleRate));
        // Added rather than set, so that claps which overlap are both heard.
        samples[i] = (samples[i] ?? 0) + (luck() * 2 - 1) * loud * faded;
      }
    }
  }
  claps.set(seconds, buffer);
  return buffer;
}

export const applause =
  (level: number, seconds: number): Voice =>
  (audio, start, out) => {
    const hands = new AudioBufferSourceNode(audio, { buffer: clapsOf(audio, seconds) });
    hands
      .connect(new BiquadFilterNode(audio, { type: 'bandpass', frequency: 1700, Q: 0.6 }))
      .connect(new BiquadFilterNode(audio, { type: 'highpass', frequency: 500 }))
      .connect(new GainNode(audio, { gain: 0.55 * level }))
      .connect(out);
    hands.start(start);
  };

export const roar =
  (level: number, seconds: number): Voice =>
  (audio, start, out) => {
    const crowd = new AudioBufferSourceNode(audio, { buffer: noiseOf(audio), loop: true });
    const swell = new GainNode(audio, { gain: SILENT });
    swell.gain.setValueAtTime(SILENT, start);
    swell.gain.exponentialRampToValueAtTime(level, start + 0.28);
    // Holds the level until here; without this point the fade would begin as soon as the swell is
    // over. It has to come after 0.28, so seconds must be above 0.8.
    swell.gain.setValueAtTime(level, start + 0.35 * seconds);
    swell.gain.exponentialRampToValueAtTime(SILENT, start + seconds);
    swell.connect(out);
    // Three bands side by side shape one noise into voices, and their slow rise and fall bends the
    // crowd's pitch.
    for (const [hz, Q, weight] of [
      [520, 1.1, 1],
      [980, 1.4, 0.8],
      [1900, 1.2, 0.35],
    ] as const) {
      const throat = new BiquadFilterNode(audio, { type: 'bandpass', Q });
      throat.frequency.setValueAtTime(0.85 * hz, start);
      throat.frequency.linearRampToValueAtTime(1.12 * hz, start + 0.5);
      throat.frequency.linearRampToValueAtTime(0.9 * hz, start + seconds);
      crowd
        .connect(throat)
        .connect(new GainNode(audio, { gain: weight }))
        .connect(swell);
    }
    // Starts at a random point of the two-second loop, so that roars differ. A looped source plays
    // on until it is stopped.
    crowd.start(start, 1.5 * luck());
    crowd.stop(start + seconds);
  };

/** "Howzat?", by five throats. */
const appealing: Voice = (audio, start, out) => {
  const shout = new GainNode(audio, { gain: SILENT });
  shout.gain.setValueAtTime(SILENT, start);
  shout.gain.exponentialRampToValueAtTime(0.28, start + 0.05);
  shout.gain.exponentialRampToValueAtTime(SILENT, start + 0.75);
  shout.connect(out);
  const vowels = [
    [650, 950, 3.5],
    [1150, 1500, 4],
  ].map(([from = 0, to = 0, Q = 1]) => {
    const vowel = new BiquadFilterNode(audio, { type: 'bandpass', Q });
    vowel.frequency.setValueAtTime(from, start);
    vowel.frequency.linearRampToValueAtTime(to, start + 0.45);
    vowel.connect(shout);
    return vowel;
  });
  // The voices enter 12 ms apart, each a little out of tune, and share the two vowel filters. The
  // lowest goes from 138 up to 187.5 Hz and back to 157.5. Each stops after the shout has faded at
  // 0.75, so no cut is heard.
  for (const [index, hz] of [150, 173, 196, 221, 247].entries()) {
    const begins = start + 0.012 * index;
    const voice = new OscillatorNode(audio, { type: 'sawtooth', detune: lerp(-20, 20, luck()) });
    voice.frequency.setValueAtTime(0.92 * hz, begins);
    voice.frequency.linearRampToValueAtTime(1.25 * hz, begins + 0.45);
    voice.frequency.linearRampToValueAtTime(1.05 * hz, begins + 0.75);
    for (const vowel of vowels) voice.connect(vowel);
    voice.start(begins);
    voice.stop(begins + 0.8);
  }
};
export const APPEAL: Recipe = [appealing, burst(1300, 0.7, 0.12, { attack: 0.05 })];

export const BOUNCE: Recipe = [
  tone(150, 0.07, 'sine', 0.3, { glideHz: 70 }),
  burst(500, 0.04, 0.2, { filter: 'lowpass', attack: 0.002 }),
];

/**
 * The size multiplies the same figure in all four voices, which keeps their balance from a run to
 * a six.
 */
const onTheBat = (size: number): Recipe => [
  burst(1150, 0.035, 0.9 * size, { q: 3, attack: 0.002 }),
  burst(3800, 0.02, 0.35 * size, { filter: 'highpass', q: 0.7, attack: 0.002 }),
  tone(240, 0.09, 'sine', 0.7 * size, { glideHz: 130 }),
  tone(620, 0.05, 'triangle', 0.3 * size, { glideHz: 420 }),
];

/**
 * Five knocks at widening gaps, each weaker than the last: the burst goes from 0.8 down to 0.32. A
 * function, so that every wicket draws new pitches.
 */
const stumps = (): Recipe => [
  ...[0, 0.045, 0.1, 0.17, 0.26].flatMap((at, k) => [
    burst(randomIn(1400, 3000), 0.03, 0.8 - 0.12 * k, { q: 6, attack: 0.002, at }),
    tone(randomIn(520, 1000), 0.06, 'triangle', 0.45 - 0.06 * k, { at, glideHz: 300 }),
  ]),
  tone(2300, 0.09, 'sine', 0.16, { at: 0.06, glideHz: 1900 }),
  tone(2700, 0.08, 'sine', 0.12, { at: 0.15, glideHz: 2200 }),
];

/** As the ball meets the bat, the stumps, or nothing. */
export const HITS: Record<Kind, () => Recipe> = {
  wicket: stumps,
  leave: () => [],
  run: () => onTheBat(0.6),
  four: () => onTheBat(1),
  // The roar starts with the hit, which is why a six has only applause in OUTCOMES.
  six: () => [...onTheBat(1.3), tone(95, 0.22, 'sine', 0.8, { glideHz: 48 }), roar(0.6, 3.6)],
};

/** As the umpire signals. */
export const OUTCOMES: Record<Kind, Recipe> = {
  wicket: [roar(0.5, 2.6)],
  leave: [],
  run: [applause(0.22, 1.6)],
  four: [applause(0.45, 3), roar(0.25, 1.6)],
  six: [applause(0.55, 4)],
};

export const LEG_END: Recipe = [roar(0.5, 3), applause(0.5, 3.5)];
