// An audio context rather than a media element: once a tap has unlocked it, an iPhone lets it play at any time.
import { attempt } from '../../common/guard';
import { sleep } from '../../common/time';
import { audioOutput, wake } from '../audio-output';
import { clipCache } from './clip-cache';
import type { ClipPlayer } from './queue';

/** A speech recogniser reports words this long after they were spoken. */
const ECHO_MS = 700;
/** How long a call waits for an output that sleeps. */
const WAKE_MS = 500;

let soundsUntil = Number.NEGATIVE_INFINITY;

/** What a microphone hears now may be the announcer. */
export const announcerAudible = (): boolean => performance.now() < soundsUntil + ECHO_MS;

function output(): AudioContext {
  const context = audioOutput();
  if (!context) throw new Error('no audio');
  return context;
}

function start(buffer: AudioBuffer): AudioBufferSourceNode {
  const context = output();
  void wake();
  const source = context.createBufferSource();
  source.buffer = buffer;
  source.connect(context.destination);
  source.start();
  return source;
}

export const unlockAudio = (): void => void attempt(() => start(output().createBuffer(1, 1, 22_050)));

/** Lets the calls through a phone's silent switch. */
export function claimPlayback(): void {
  const { audioSession }: Navigator & { audioSession?: { type: string } } = navigator;
  if (audioSession && audioSession.type !== 'playback') attempt(() => (audioSession.type = 'playback'));
}

const load = clipCache(async (name) => {
  const decoder = output();
  const response = await fetch(`audio/announcer/${name}.mp3`);
  if (!response.ok) throw new Error(`missing ${name}`);
  return decoder.decodeAudioData(await response.arrayBuffer());
});

export const clipPlayer: ClipPlayer = {
  preload: (name) => void load(name),
  async play(name) {
    const clip = await load(name);
    await Promise.race([wake(), sleep(WAKE_MS)]);
    // Silenced, as by a phone call, it would only sound once that is over, together with all the others.
    if (output().state !== 'running') return;
    const source = start(clip);
    soundsUntil = Math.max(soundsUntil, performance.now() + clip.duration * 1000);
    await new Promise((resolve) => (source.onended = resolve));
    soundsUntil = Math.max(soundsUntil, performance.now());
  },
};
