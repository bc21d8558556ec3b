// The walk-on's timing: it ends by itself, by a tap or by Skip, and then the match begins.
import { signal } from '@preact/signals';
import { soundOn, storeSound } from '../../common/sound-setting';
import { Timer } from '../../common/time';
import { claimPlayback } from '../../host/announcer/audio';
import { audioOutput } from '../../host/audio-output';
import type { MatchStep } from '../state';
import { career, nextStep } from './career';
import { startCrowd, stopCrowd } from './cheering';
import { playMatch } from './match';
import { playSong, stopSong } from './song';
import { show, view } from './view';

const SHOW_MS = 5600;
const SHOW_WITH_SONG_MS = 9200;
const SHOW_AFTER_TAP_MS = 9000;
const SOUND_CHECK_MS = 500;
const SONG_RISES_SECONDS = 0.7;
const SONG_RISES_AFTER_TAP_SECONDS = 0.4;
const SONG_FADES_SECONDS = 0.9;

const ending = new Timer();
const checking = new Timer();
/** The player hears nothing, and why. */
export const silence = signal<'off' | 'asleep' | null>(null);

const ownSong = () => (soundOn() ? career.value?.me.song : undefined);
export const hasOwnSong = (): boolean => !!ownSong()?.preview;

/** Inside the tap, or the device keeps the sound back. */
function wakeSound(): void {
  claimPlayback();
  const output = audioOutput();
  if (output && output.state !== 'running') output.resume().catch(() => {});
}

function checkSound(): void {
  if (!soundOn()) silence.value = 'off';
  else if (audioOutput()?.state !== 'running') silence.value = 'asleep';
}

export function walkOn(): void {
  const state = career.value;
  if (!state) return;
  wakeSound();
  const step = nextStep(state);
  if (step.kind !== 'match') {
    show({ screen: 'map' });
    return;
  }
  const song = ownSong();
  silence.value = null;
  show({ screen: 'walkon', step });
  startCrowd(state.me.walkon, !!song);
  if (song) void playSong(song, SONG_RISES_SECONDS);
  checking.start(SOUND_CHECK_MS, checkSound);
  ending.start(song ? SHOW_WITH_SONG_MS : SHOW_MS, endWalkOn);
}

/** The sound check's button. */
export async function turnSoundOn(): Promise<void> {
  if (!soundOn()) storeSound(true);
  wakeSound();
  silence.value = null;
  ending.start(SHOW_AFTER_TAP_MS, endWalkOn);
  await audioOutput()
    ?.resume()
    .catch(() => {});
  const song = ownSong();
  if (song && view.value.screen === 'walkon') await playSong(song, SONG_RISES_AFTER_TAP_SECONDS);
}

/** However the walk-on is left. */
export function quieten(songFadesSeconds = 0): void {
  ending.cancel();
  checking.cancel();
  stopCrowd();
  stopSong(songFadesSeconds);
}

/** Another game has begun meanwhile, as when a friend starts the match that the player has accepted. */
export function dropWalkOn(): void {
  if (view.value.screen !== 'walkon') return;
  quieten();
  show({ screen: 'card' });
}

export function endWalkOn(): void {
  const now = view.value;
  if (now.screen !== 'walkon') return;
  quieten(SONG_FADES_SECONDS);
  show({ screen: 'card' });
  playMatch(now.step as MatchStep);
}
