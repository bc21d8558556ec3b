import { attempt } from '../../common/guard';
import { soundOn } from '../../common/sound-setting';

/** A voice may never say that it has finished. */
const LATEST_MS = { start: 4000, letter: 90 };

export const canSpeak = (): boolean => typeof window !== 'undefined' && 'speechSynthesis' in window;

/** Cuts short whatever is being said. */
export function speak(text: string, rate = 1): void {
  if (soundOn()) attempt(() => say(text, { rate }));
}

export const hush = (): void => void attempt(() => speechSynthesis.cancel());

/** Resolves once the text has been read, or at once with the sound off. */
export function readOut(text: string): Promise<void> {
  if (!soundOn()) return Promise.resolve();
  return new Promise((resolve) => {
    const done = () => resolve();
    const said = attempt(() => say(text, { rate: 0.95, lang: 'en-GB', onend: done, onerror: done }));
    if (said) setTimeout(done, LATEST_MS.start + LATEST_MS.letter * text.length);
    else done();
  });
}

function say(text: string, how: Partial<SpeechSynthesisUtterance>): true {
  // A browser reads on for a page that has gone.
  addEventListener('pagehide', hush);
  speechSynthesis.cancel();
  speechSynthesis.speak(Object.assign(new SpeechSynthesisUtterance(text), how));
  return true;
}
