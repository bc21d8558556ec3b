import { attempt } from '../../common/guard';
import { frameLoaded } from '../frame';
import { inputSent } from '../gate';
import { padOpen } from '../pad/state';
import { gameClosed } from '../session';
import { madeMs } from '../taps';
import { toast } from '../toast';
import { back } from './back';
import { hasOwnArrows, isTextField } from './elements';
import { clearHighlight, highlight, keepUp, leaveDigits, navigating, placeRing, stopNavigating } from './navigation';

const RING_REFRESH_MS = 500;

function watch(view: Window): void {
  for (const type of ['touchstart', 'mousedown']) {
    view.addEventListener(type, ({ isTrusted }) => isTrusted && stopNavigating(), { capture: true, passive: true });
  }
  view.addEventListener('scroll', placeRing, true);
  view.addEventListener('focusin', ({ target }) => navigating() && hasOwnArrows(target) && highlight(target));
  // Enter presses what the ring is on, so the ring follows the Tab key.
  view.addEventListener('keyup', ({ key }) => {
    const focused = view.document.activeElement;
    if (key !== 'Tab' || !focused || focused === view.document.body) return;
    if (isTextField(focused)) stopNavigating();
    else highlight(focused);
  });
}

/** A remote's Back often arrives as a step back in history, so there is always one step to take. */
function catchHistoryBack(): void {
  const addStep = () => history.pushState({ plixTv: 1 }, '');
  addStep();
  window.addEventListener('popstate', (event) => {
    addStep();
    if (!back(madeMs(event, window))) toast('Press Home on the remote to leave');
  });
}

/** The keys themselves come by way of ../keyboard, which shares them out. */
export function startRemote(): void {
  watch(window);
  frameLoaded.on((game) => attempt(() => watch(game)));
  gameClosed.on(clearHighlight);
  inputSent.on(({ type, net }) => type === 'visit' && !net && leaveDigits());
  window.addEventListener('resize', placeRing);
  setInterval(keepUp, RING_REFRESH_MS);
  // At once, or it would stay where the pad was, over the results that have taken its place.
  padOpen.subscribe(() => setTimeout(placeRing));
  catchHistoryBack();
}
