/*
 * Says short lines through the browser's speech synthesis, and stays silent while sound is off.
 */
import { attempt } from '../../common/guard';
import { soundOn } from '../../common/sound-setting';

export const canSpeak = (): boolean => 'speechSynthesis' in window;

/** Cuts short whatever is being said. */
export function speak(text: string, rate = 1): void {
  if (!soundOn()) return;
  attempt(() => {
    // The browser queues utterances, so without this a new prompt would wait behind the old ones.
    speechSynthesis.cancel();
    speechSynthesis.speak(Object.assign(new SpeechSynthesisUtterance(text), { rate }));
  });
}
