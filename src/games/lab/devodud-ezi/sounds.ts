/*
 * Assigns sounds to the moments of the game and builds one of them, the burp, out of Web Audio
 * nodes. sound() looks up a moment and hands its list to playSounds. The burp's nodes are made
 * anew for each playing, since an oscillator can be started only once.
 */
import type { Recipe, Voice } from '../../sound/recipe';
import { type MomentSounds, playSounds } from '../kit/sounds';

const BURP_S = 1.25;
/**
 * Exponential ramps can't start from or arrive at 0, so this stands in for silence.
 */
const SILENT = 0.001;

/** A deep throat that flaps open and shut, ever slower, behind a mouth that closes. */
const burping: Voice = (audio, start, out) => {
  const end = start + BURP_S;
  const throat = new OscillatorNode(audio, { type: 'sawtooth', frequency: 74 });
  // Fixes the starting point in time; a ramp runs from the event before it.
  throat.frequency.setValueAtTime(74, start);
  throat.frequency.linearRampToValueAtTime(104, start + 0.25);
  throat.frequency.exponentialRampToValueAtTime(46, end);
  const flap = new OscillatorNode(audio, { type: 'square', frequency: 31 });
  flap.frequency.setValueAtTime(31, start);
  flap.frequency.exponentialRampToValueAtTime(13, end);
  // The square wave, halved, is added to the breath's own gain of 0.5, so that gain jumps between
  // 0 and 1: shut and open.
  const flapping = new GainNode(audio, { gain: 0.5 });
  const mouth = new BiquadFilterNode(audio, { type: 'bandpass', frequency: 320, Q: 1.1 });
  mouth.frequency.setValueAtTime(320, start);
  mouth.frequency.linearRampToValueAtTime(820, start + 0.3);
  mouth.frequency.exponentialRampToValueAtTime(210, end);
  const breath = new GainNode(audio, { gain: 0.5 });
  const level = new GainNode(audio, { gain: SILENT });
  level.gain.setValueAtTime(SILENT, start);
  level.gain.exponentialRampToValueAtTime(0.9, start + 0.05);
  // Holds the level until 0.7 s; without it the fade would begin at 0.05 s.
  level.gain.setValueAtTime(0.9, start + 0.7);
  level.gain.exponentialRampToValueAtTime(SILENT, end);
  flap.connect(flapping).connect(breath.gain);
  throat.connect(breath).connect(mouth).connect(level).connect(out);
  for (const node of [throat, flap]) {
    node.start(start);
    // By now the level is back at 0.001, so the cut makes no click.
    node.stop(end);
  }
};

const BURP: Recipe = [burping];

/** What each moment sounds like. With a scene its callbacks play these, else the events do. */
export const SOUNDS = {
  crave: [['drone'], ['thud', 300], ['slide', 520]],
  chomp: [['pop']],
  gulp: [['thud'], ['chime', 180]],
  crunch: [['already']],
  wobble: [['slide'], ['oops', 200]],
  ting: [['sparkle']],
  dance: [['chime']],
  burp: [[BURP], ['thud']],
  sigh: [['whoosh']],
  pat: [['thud']],
  chuckle: [['oops']],
  biscuit: [['click'], ['tick']],
  spoon: [['bell']],
  off: [['drum']],
  win: [['fanfare'], ['cheer', 500]],
} satisfies Record<string, MomentSounds>;

export type MomentSound = keyof typeof SOUNDS;

export const sound = (ctx: Parameters<typeof playSounds>[0], moment: MomentSound): void =>
  playSounds(ctx, SOUNDS[moment]);
