import { afterEach, expect, test, vi } from 'vitest';
import type { CardFit } from './geometry';
import { Track } from './track';

vi.mock('./geometry', () => ({ cardPose: () => ({}) }));

const SECTIONS = 5;
const PITCH = 100;

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('a tapped card is not pulled back when the first scroll is reported late', () => {
  vi.useFakeTimers();
  vi.stubGlobal('document', {});
  const slot = { style: {}, querySelector: () => null };
  const scroller = Object.assign(new EventTarget(), {
    scrollLeft: SECTIONS * PITCH,
    scrollTo: vi.fn(),
    contains: () => false,
    querySelectorAll: () => Array(3 * SECTIONS).fill(slot),
  });
  const track = new Track(SECTIONS);
  track.mount(scroller as unknown as HTMLElement, { pitch: PITCH } as CardFit);

  for (const type of ['touchstart', 'touchend']) scroller.dispatchEvent(new Event(type));
  track.centre(SECTIONS + 1);
  scroller.scrollLeft += 5;
  vi.runAllTimers();

  expect(scroller.scrollTo.mock.calls).toEqual([[{ left: (SECTIONS + 1) * PITCH, behavior: 'smooth' }]]);
});
