// The turn board's two sounds, made on the spot.
import { attempt } from '../../../common/guard';
import { soundOn } from '../../../common/sound-setting';
import { audioOutput } from '../../audio-output';

/**
 * An exponential ramp can't reach zero, so fades end at this level instead.
 */
const SILENT = 0.001;

function glide(param: AudioParam, from: number, to: number, start: number, seconds: number): void {
  // The first call fixes the point the ramp starts from; without it the ramp would run from
  // whatever event came before.
  param.setValueAtTime(from, start).exponentialRampToValueAtTime(to, start + seconds);
}

/** Starts a burst of noise; `envelope` is its loudness from its start (0) to its end (1). */
function noise(audio: AudioContext, seconds: number, envelope: (along: number) => number): AudioNode {
  const length = Math.floor(audio.sampleRate * seconds);
  const buffer = audio.createBuffer(1, length, audio.sampleRate);
  // Random samples between -1 and 1, scaled by the envelope at their place in the burst.
  buffer.getChannelData(0).set(Float32Array.from({ length }, (_, i) => (Math.random() * 2 - 1) * envelope(i / length)));
  const source = new AudioBufferSourceNode(audio, { buffer });
  // Started before the caller connects it, which must therefore happen in the same run of code, or
  // the beginning is lost.
  source.start();
  return source;
}

function fadeOut(audio: AudioContext, source: AudioNode, volume: number, seconds: number): void {
  const level = audio.createGain();
  glide(level.gain, volume, SILENT, audio.currentTime, seconds);
  source.connect(level).connect(audio.destination);
}

/** An output that is not running yet would keep the sound for later. */
function play(sound: (audio: AudioContext) => void): void {
  const audio = soundOn() ? audioOutput() : null;
  if (audio?.state === 'running') attempt(() => sound(audio));
}

export function thud(hard: boolean): void {
  // Two layers: a burst of muffled noise for the impact, and a tone falling from 150 to 60 Hz for
  // the body. Halfway through, the noise is already down to 0.5 ** 6, about 0.016.
  play((audio) => {
    const muffle = new BiquadFilterNode(audio, { type: 'lowpass', frequency: hard ? 1600 : 1100 });
    fadeOut(audio, noise(audio, 0.09, (along) => (1 - along) ** 6).connect(muffle), hard ? 0.9 : 0.6, 0.12);
    const tone = audio.createOscillator();
    glide(tone.frequency, 150, 60, audio.currentTime, 0.08);
    fadeOut(audio, tone, 0.35, 0.1);
    tone.start();
    // Stops after the 0.1 s fade has ended, so the cut falls where the tone is almost silent.
    tone.stop(audio.currentTime + 0.12);
  });
}

export function whoosh(): void {
  play((audio) => {
    const band = new BiquadFilterNode(audio, { type: 'bandpass', Q: 1.2 });
    glide(band.frequency, 500, 2600, audio.currentTime, 0.38);
    // The sine makes the burst swell from nothing and die away again; the second factor leans it
    // towards the start, with 0.75 at the middle.
    noise(audio, 0.42, (along) => Math.sin(Math.PI * along) * (1 - along / 2))
      .connect(band)
      .connect(new GainNode(audio, { gain: 0.3 }))
      .connect(audio.destination);
  });
}
