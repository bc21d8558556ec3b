// A quick second tap means what the first one hit. Where that has brought up another screen, or ended a visit, it would
// choose, score or close something that nobody has seen yet.
import { attempt } from '../common/guard';
import { frameLoaded, onGameMessage } from './frame';
import { turn } from './router/router';
import { dartsInTurn } from './router/rules';
import { inDrill } from './session';

const MOMENT_MS = 450;
const SAME_SPOT_PX = 30;
const CONTROL = 'button, a, input, select, textarea, label, [role="button"]';
/** What the browser makes of one touch, after its "pointerdown". */
const REST_OF_TAP = ['pointerup', 'touchstart', 'touchend', 'mousedown', 'mouseup', 'click'];

interface Tap {
  at: number;
  /** In the app's pixels. */
  x: number;
  y: number;
  target: Element;
}

let last: Tap | null = null;
let visitEnded = false;
let dropping = false;

const controlOf = (element: Element): Element => element.closest(CONTROL) ?? element;

function tapOf({ clientX, clientY, target }: PointerEvent, view: Window): Tap {
  const { left = 0, top = 0 } = view === window ? {} : (view.frameElement?.getBoundingClientRect() ?? {});
  return { at: performance.now(), x: clientX + left, y: clientY + top, target: controlOf(target as Element) };
}

/** What the finger hit is no longer there to be hit. */
function isGone({ target, x, y }: Tap): boolean {
  const view = target.ownerDocument.defaultView;
  if (!view || !target.isConnected) return true;
  const frame = view === window ? null : view.frameElement;
  const { left = 0, top = 0 } = frame?.getBoundingClientRect() ?? {};
  const shown = view.document.elementFromPoint(x - left, y - top);
  const covered = !!frame && document.elementFromPoint(x, y) !== frame;
  return covered || !shown || controlOf(shown) !== target;
}

function isSecondTap(tap: Tap, first: Tap): boolean {
  if (tap.at - first.at > MOMENT_MS || Math.hypot(tap.x - first.x, tap.y - first.y) > SAME_SPOT_PX) return false;
  return visitEnded || (tap.target !== first.target && isGone(first));
}

function take(event: PointerEvent, view: Window): void {
  if (!event.isTrusted) return;
  const tap = tapOf(event, view);
  dropping = !!last && isSecondTap(tap, last);
  if (dropping) {
    drop(event);
  } else {
    last = tap;
    visitEnded = false;
  }
}

function drop(event: Event): void {
  // A click without a pointer comes from the keyboard.
  if (!dropping || !event.isTrusted || (event.type === 'click' && !(event as MouseEvent).detail)) return;
  event.stopImmediatePropagation();
  if (event.cancelable) event.preventDefault();
}

function watch(view: Window): void {
  view.addEventListener('pointerdown', (event) => take(event, view), true);
  for (const type of REST_OF_TAP) view.addEventListener(type, drop, { capture: true, passive: false });
}

/** Hears every tap first, in the app's document and in the game's. */
export function startTaps(): void {
  watch(window);
  frameLoaded.on((game) => attempt(() => watch(game)));
  // In a drill nobody else is up next, and fast hands score one visit after another on the same key.
  const endVisit = () => (visitEnded = !inDrill.value);
  onGameMessage('plix:visit-end', endVisit);
  onGameMessage('plix:dart', () => dartsInTurn(turn.value) === 0 && endVisit());
}
