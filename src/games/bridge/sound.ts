import { soundOn } from '../../common/sound-setting';
import { onHostMessage } from './host-link';

let on = soundOn();

export const soundSwitchOn = (): boolean => on;

/** Makes every audio context and media element of the page follow the app's sound switch. */
export function followSoundSwitch(): void {
  const contexts = new Set<AudioContext>();
  const settle = (context: AudioContext) => (on ? context.resume() : context.suspend()).catch(() => {});
  const apply = () => {
    contexts.forEach(settle);
    for (const media of document.querySelectorAll<HTMLMediaElement>('audio, video')) media.muted = !on;
  };

  for (const name of ['AudioContext', 'webkitAudioContext']) {
    const Native: typeof AudioContext | undefined = Reflect.get(window, name);
    if (!Native) continue;
    class Followed extends Native {
      constructor(options?: AudioContextOptions) {
        super(options);
        contexts.add(this);
        if (!on) settle(this);
      }
    }
    Reflect.set(window, name, Followed);
  }

  onHostMessage('plix:sound', (message) => {
    on = message.on;
    apply();
  });
  // Pages resume their audio on a tap; silence it again once they have.
  window.addEventListener('pointerdown', () => on || setTimeout(apply), true);
}
