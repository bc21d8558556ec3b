// The crowd as the player walks on, made on the spot.
import { attempt } from '../../common/guard';
import { soundOn } from '../../common/sound-setting';
import { audioOutput } from '../../host/audio-output';

/**
 * An exponential ramp cannot start from or end at zero, so this tiny gain stands in for silence.
 */
const SILENT = 0.0001;
const CHEER_SECONDS = 2.6;
const CHEER_PEAK_SECONDS = 1.3;

/**
 * The wave shape comes first, then the notes in hertz. This tune is also the fallback for a style
 * that TUNES does not have.
 */
const SPOTLIGHT: [OscillatorType, ...number[]] = ['triangle', 262, 330, 392];
const TUNES = new Map<string, [OscillatorType, ...number[]]>([
  ['singalong', ['triangle', 392, 440, 494, 523, 494, 440]],
  ['spotlight', SPOTLIGHT],
  ['anthem', ['sawtooth', 196, 196, 233, 262]],
  ['disco', ['square', 523, 659, 523, 659, 784]],
  ['brass', ['sawtooth', 349, 440, 523, 698]],
  ['fireworks', ['triangle', 784, 988, 1175]],
]);

/**
 * Sources started since the last stopCrowd. Both cheer and note add to it, and without it nothing
 * could cut the sounds short.
 */
let sources: AudioScheduledSourceNode[] = [];

/**
 * Shapes noise into a roar that swells to `volume` halfway through and fades out again over the
 * other half.
 */
function cheer(output: AudioContext, volume: number): void {
  // One channel, with its length in samples: 2.6 seconds at 48,000 Hz make 124,800.
  const buffer = output.createBuffer(1, output.sampleRate * CHEER_SECONDS, output.sampleRate);
  const samples = buffer.getChannelData(0);
  const noise = () => Math.random() * 2 - 1;
  for (let i = 0, low = 0; i < samples.length; i++) {
    // A running average that keeps 97% of the last value and so passes mainly the low rumble.
    // Averaging makes it faint, hence the factor of 6 below, where a little raw noise adds the
    // hiss.
    low = 0.97 * low + 0.03 * noise();
    samples[i] = 6 * low + 0.15 * noise();
  }
  const now = output.currentTime;
  const source = new AudioBufferSourceNode(output, { buffer });
  const filter = new BiquadFilterNode(output, { type: 'bandpass', frequency: 900, Q: 0.6 });
  const gain = new GainNode(output, { gain: SILENT });
  // Pins the point from which the ramp starts. The ramps are laid end to end, so their times have
  // to rise.
  gain.gain.setValueAtTime(SILENT, now);
  gain.gain.exponentialRampToValueAtTime(volume, now + CHEER_PEAK_SECONDS);
  gain.gain.exponentialRampToValueAtTime(SILENT, now + CHEER_SECONDS);
  source.connect(filter).connect(gain).connect(output.destination);
  source.start();
  sources.push(source);
}

function note(output: AudioContext, wave: OscillatorType, hz: number, index: number): void {
  // Notes start 0.22 seconds apart but sound for about 0.4, so neighbours overlap. The third one,
  // index 2, starts after 0.35 + 0.44 = 0.79 seconds.
  const start = output.currentTime + 0.35 + 0.22 * index;
  const oscillator = new OscillatorNode(output, { type: wave, frequency: hz });
  const gain = new GainNode(output, { gain: SILENT });
  gain.gain.setValueAtTime(SILENT, start);
  gain.gain.exponentialRampToValueAtTime(0.08, start + 0.03);
  gain.gain.exponentialRampToValueAtTime(SILENT, start + 0.4);
  oscillator.connect(gain).connect(output.destination);
  oscillator.start(start);
  oscillator.stop(start + 0.45);
  sources.push(oscillator);
}

/** Under the player's own song it is quieter, and sings nothing itself. */
export function startCrowd(style: string, underSong: boolean): void {
  // With the sound off, the audio output is not even asked for. A second call does not stop the
  // first crowd but plays on top of it.
  const output = soundOn() ? audioOutput() : null;
  if (!output) return;
  attempt(() => {
    cheer(output, underSong ? 0.18 : 0.5);
    const [wave, ...notes] = TUNES.get(style) ?? SPOTLIGHT;
    if (underSong) return;
    for (const [index, hz] of notes.entries()) note(output, wave, hz, index);
  });
}

export function stopCrowd(): void {
  // Each source gets an attempt of its own, rather than one around the whole loop. Stopping one
  // that has already ended does nothing.
  for (const source of sources) attempt(() => source.stop());
  sources = [];
}
