/*
 * Drives `Track` through events and fake timers on a scroller that has just the members it uses.
 * `scrollTo` is a spy that records calls without moving anything, so the tests set `scrollLeft`
 * themselves.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { CardFit } from './geometry';
import { Track } from './track';

vi.mock('./geometry', () => ({ cardPose: () => ({}) }));

const SECTIONS = 5;
const PITCH = 100;
const FRAME_MS = 16;

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** A track on a scroller of three copies, the first section's middle card in front. */
function mounted() {
  // Has to come first: `clearTimeout` is read a few lines below and must be the fake one to cancel
  // fake frames.
  vi.useFakeTimers();
  vi.stubGlobal('document', {});
  vi.stubGlobal('requestAnimationFrame', (frame: () => void) => setTimeout(frame, FRAME_MS));
  vi.stubGlobal('cancelAnimationFrame', clearTimeout);
  const slot = { style: {}, querySelector: () => null };
  // `scrollLeft` starts at 500, where mounting would scroll to, so the spy begins without calls.
  const scroller = Object.assign(new EventTarget(), {
    scrollLeft: SECTIONS * PITCH,
    classList: { add: () => {}, remove: () => {} },
    scrollTo: vi.fn(),
    contains: () => false,
    querySelectorAll: () => Array(3 * SECTIONS).fill(slot),
  });
  const track = new Track(SECTIONS);
  track.mount(scroller as unknown as HTMLElement, { pitch: PITCH } as CardFit);
  return { track, scroller };
}

// The touch starts a wait that ends in settling. If centring did not cancel it, settling would
// find 505 px, more than 2 off card 5, and scroll back to 500.
test('a tapped card is not pulled back when the first scroll is reported late', () => {
  const { track, scroller } = mounted();
  for (const type of ['touchstart', 'touchend']) scroller.dispatchEvent(new Event(type));
  track.centre(SECTIONS + 1);
  scroller.scrollLeft += 5;
  vi.runAllTimers();

  expect(scroller.scrollTo.mock.calls).toEqual([[{ left: (SECTIONS + 1) * PITCH, behavior: 'smooth' }]]);
});

test('a busy device’s late scroll is not cut short where the page reports no end', () => {
  const { scroller } = mounted();
  vi.stubGlobal('window', {});
  const scrollTo = (left: number) => {
    scroller.scrollLeft = left;
    scroller.dispatchEvent(new Event('scroll'));
  };
  // 540 px is 40 off the front card, so settling now would pull it back. The second scroll must
  // cancel the frame that is about to settle.
  scrollTo((SECTIONS + 0.4) * PITCH);
  // The pause is over, and the next frame still to come.
  vi.advanceTimersToNextTimer().advanceTimersToNextTimer();
  scrollTo((SECTIONS + 1) * PITCH);
  vi.runAllTimers();

  expect(scroller.scrollTo).not.toHaveBeenCalled();
});

test('the carousel wraps even when the end of a scroll is reported before the scroll itself', () => {
  const { scroller } = mounted();
  // Null is enough, since the track asks whether the property exists and not what it holds.
  vi.stubGlobal('window', { onscrollend: null });
  scroller.scrollLeft = (SECTIONS - 1) * PITCH;
  // The late scroll cancels the wrap that `scrollend` had prepared, so the track's own longer wait
  // must settle again. Card 4 then gives way to card 9, at 900 px.
  for (const type of ['scrollend', 'scroll']) scroller.dispatchEvent(new Event(type));
  vi.runAllTimers();

  expect(scroller.scrollTo.mock.calls).toEqual([[{ left: (2 * SECTIONS - 1) * PITCH, behavior: 'instant' }]]);
});
