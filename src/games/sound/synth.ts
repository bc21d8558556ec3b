import { range } from '../../common/numbers';
import { mulberry32 } from '../../common/random';
import { afterPaint } from '../../common/time';
import type { Burst, Fading, Noise, Recipe, Tone } from './recipe';

const LOWEST_HZ = 20;
const RUMBLE_HZ = 900;
/** How quietly a sound ends, unless its player asks for more. */
const SILENT = 0.0008;
const TAIL_SECONDS = 0.02;
const STALE_MS = 1000;
const NOISE_SECONDS = 2;
const FADE_STEPS = 32;

// Not Math.random: online, both apps share that stream, and only one of them may have its sound on.
const random = mulberry32(1);
let context: AudioContext | undefined;
let noise: AudioBuffer | undefined;

/** Where all of a page's sounds meet before they are heard. It is made when the audio wakes: a compressor swallows the first sound after that. */
export type Desk = (audio: AudioContext) => AudioNode;

interface Mix {
  silent: number;
  out: AudioNode;
}

function playTone(
  audio: AudioContext,
  { hz, seconds, wave, volume, glideHz }: Tone,
  start: number,
  { silent, out }: Mix,
): void {
  const oscillator = audio.createOscillator();
  const gain = audio.createGain();
  const end = start + seconds;
  oscillator.type = wave;
  oscillator.frequency.setValueAtTime(hz, start);
  if (glideHz) oscillator.frequency.exponentialRampToValueAtTime(Math.max(glideHz, LOWEST_HZ), end);
  gain.gain.setValueAtTime(volume, start);
  gain.gain.exponentialRampToValueAtTime(silent, end);
  oscillator.connect(gain).connect(out);
  oscillator.start(start);
  oscillator.stop(end + TAIL_SECONDS);
}

/** One stretch of white noise serves every sound: filling one for each would cost a weak device whole frames. */
function whiteNoise(audio: AudioContext): AudioBuffer {
  if (noise) return noise;
  noise = audio.createBuffer(1, Math.floor(audio.sampleRate * NOISE_SECONDS), audio.sampleRate);
  const samples = noise.getChannelData(0);
  for (let i = 0; i < samples.length; i++) samples[i] = random() * 2 - 1;
  return noise;
}

/** Starts noise through a filter and a gain. */
function startNoise(audio: AudioContext, seconds: number, start: number, out: AudioNode) {
  const source = audio.createBufferSource();
  const filter = audio.createBiquadFilter();
  const gain = audio.createGain();
  source.buffer = whiteNoise(audio);
  source.loop = true;
  // The noise can start a sample before its fade does, and would crackle at full volume.
  gain.gain.value = 0;
  source.connect(filter).connect(gain).connect(out);
  source.start(start, random() * NOISE_SECONDS);
  source.stop(start + seconds);
  return { filter, gain: gain.gain };
}

function playFading(
  audio: AudioContext,
  { filter: type, hz, seconds, volume, fade }: Fading,
  start: number,
  { out }: Mix,
): void {
  const { filter, gain } = startNoise(audio, seconds, start, out);
  filter.type = type;
  filter.frequency.value = hz;
  gain.setValueCurveAtTime(
    range(0, FADE_STEPS).map((step) => volume * (1 - step / FADE_STEPS) ** fade),
    start,
    seconds,
  );
}

function playNoise(audio: AudioContext, { seconds, volume, highPassHz }: Noise, start: number, mix: Mix): void {
  const filter = highPassHz ? 'highpass' : 'lowpass';
  playFading(audio, { filter, hz: highPassHz ?? RUMBLE_HZ, seconds, volume, fade: 1 }, start, mix);
}

function playBurst(
  audio: AudioContext,
  { filter: type, hz, q = 1, seconds, volume, attack }: Burst,
  start: number,
  { silent, out }: Mix,
): void {
  const { filter, gain } = startNoise(audio, seconds, start, out);
  filter.type = type;
  filter.frequency.value = hz;
  filter.Q.value = q;
  gain.setValueAtTime(attack ? silent : volume, start);
  if (attack) gain.exponentialRampToValueAtTime(volume, start + attack);
  gain.exponentialRampToValueAtTime(silent, start + seconds);
}

function schedule(audio: AudioContext, recipe: Recipe, mix: Mix): void {
  for (const part of recipe) {
    if (typeof part === 'function') {
      part(audio, audio.currentTime, mix.out);
      continue;
    }
    const start = audio.currentTime + (part.at ?? 0);
    if ('wave' in part) playTone(audio, part, start, mix);
    else if ('fade' in part) playFading(audio, part, start, mix);
    else if ('filter' in part) playBurst(audio, part, start, mix);
    else playNoise(audio, part, start, mix);
  }
}

async function play(recipe: Recipe, silent: number, desk?: Desk): Promise<void> {
  const audio = (context ??= new AudioContext());
  const asked = performance.now();
  if (audio.state !== 'running') await audio.resume();
  // Building a sound takes long enough to keep its dart off the screen for a frame.
  await new Promise<void>(afterPaint);
  // A browser may hold the context back until the first tap. All that was asked for meanwhile must not sound at once.
  if (performance.now() - asked < STALE_MS)
    schedule(audio, recipe, { silent, out: desk?.(audio) ?? audio.destination });
}

/** Plays on the page's one audio context, made at the first sound. A device without audio stays silent. */
export function playSound(recipe: Recipe, silent = SILENT, desk?: Desk): void {
  play(recipe, silent, desk).catch(() => {});
}

/** Makes or resumes the context while a tap or a dart allows it, ahead of the sounds that follow later. */
export const wakeAudio = (): void => playSound([]);
