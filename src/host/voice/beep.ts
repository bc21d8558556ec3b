import { attempt } from '../../common/guard';
import { audioOutput } from '../audio-output';

const TONES_HZ = { high: [880, 1320], low: [660, 440] } as const;
const SILENT = 0.0001;

/** Sounds with Sound off too: a player facing the board has no other sign that a spoken score went in. */
export function beep(pitch: keyof typeof TONES_HZ): void {
  const audio = audioOutput();
  if (!audio) return;
  attempt(() => {
    if (audio.state === 'suspended') audio.resume().catch(() => {});
    const now = audio.currentTime;
    const [first, second] = TONES_HZ[pitch];
    const tone = audio.createOscillator();
    const level = audio.createGain();
    tone.frequency.setValueAtTime(first, now).setValueAtTime(second, now + 0.07);
    level.gain
      .setValueAtTime(SILENT, now)
      .exponentialRampToValueAtTime(0.18, now + 0.01)
      .exponentialRampToValueAtTime(SILENT, now + 0.16);
    tone.connect(level).connect(audio.destination);
    tone.start(now);
    tone.stop(now + 0.18);
  });
}
