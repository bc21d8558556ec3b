// What the device, its owner and the build allow Ziro r3.
import { signal } from '@preact/signals';
import { isTv, urlParam } from '../../common/device';
import { storage } from '../../common/storage';
import { platform } from '../../native/platform';

/** The career is open to everyone. Built with this off, it is a reward for reaching a level. */
const CAREER_LAUNCH = import.meta.env.PLIX_CAREER_LAUNCH !== 'off';

const SNIFF_AFTER_MS = 1800;
const SNIFF_FRAMES = 40;
/** Slower than this, the display is capped at 30 frames a second, as by a battery saver. */
const SLOW_FRAME_MS = 26;

const isSet = (parameter: string, key: string): boolean => urlParam(parameter) !== null || storage.get(key) === '1';

export const careerUnlocked = (): boolean =>
  CAREER_LAUNCH || isSet('careerlaunch', 'plix-career-launch') || isSet('unlockcareer', 'plix-unlockcareer');

/** Once on, it stays on. */
export const lowPower = signal(false);
export const reducedMotion = signal(false);

export const scrollManner = (): ScrollBehavior => (reducedMotion.value ? 'instant' : 'smooth');

const nextFrame = () => new Promise<number>(requestAnimationFrame);

async function sniffFrameRate(): Promise<void> {
  const intervals: number[] = [];
  for (let last = await nextFrame(); intervals.length < SNIFF_FRAMES; ) {
    const now = await nextFrame();
    intervals.push(now - last);
    last = now;
  }
  const median = intervals.sort((a, b) => a - b)[SNIFF_FRAMES / 2] ?? 0;
  if (median > SLOW_FRAME_MS && !document.hidden) lowPower.value = true;
}

export function watchSwitches(): void {
  const motion = matchMedia('(prefers-reduced-motion: reduce)');
  reducedMotion.value = motion.matches;
  motion.addEventListener('change', ({ matches }) => (reducedMotion.value = matches));

  lowPower.value = isTv() || platform() === 'android' || isSet('lowpower', 'plix-lowpower');
  if (!lowPower.value && urlParam('fullpower') === null) setTimeout(sniffFrameRate, SNIFF_AFTER_MS);
}
