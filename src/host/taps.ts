// A quick second tap means what the first one hit. Where that has brought up another screen, or ended a visit, it would
// choose, score or close something that nobody has seen yet.
import { attempt } from '../common/guard';
import { frameLoaded, gameTurn } from './frame';
import { inputSent } from './gate';
import { hasTurns } from './pad/state';
import { throwerOf, visitOver } from './router/router';
import { inDrill } from './session';

const MOMENT_MS = 450;
/** By then a key that is held has begun to repeat. */
const HELD_MS = 700;
const SAME_SPOT_PX = 30;
const CONTROL = 'button, a, input, select, textarea, label, [role="button"]';
/** What the browser makes of one touch, after its "pointerdown". */
const REST_OF_TAP = ['pointerup', 'touchstart', 'touchend', 'mousedown', 'mouseup', 'click'];

interface Tap {
  down: PointerEvent;
  /** When the finger went down. */
  atMs: number;
  /** When its work could first be seen; until then as above. */
  shownMs: number;
  /** In the app's pixels. */
  x: number;
  y: number;
  target: Element;
}

let last: Tap | null = null;
/** What the tap under way comes quickly after, as far as anybody could see. */
let first: Tap | null = null;
let visitEnded = false;
/** Who was up as the last tap scored: a second finger can be down before the game's word of the visit's end is heard. */
let scoredFor: number | undefined;
/** The computer or another device was up at the last press, so that it has ended no visit. */
let outOfTurn = false;
let dropping = false;
/** When the remote last pressed something. */
let pressedMs = Number.NEGATIVE_INFINITY;
/** Some remotes don't mark repeats, but no key has come up before one. */
let released = true;

/** In the app's time, by the event's own clock: a busy device handles taps and keys long after they were made. */
export function madeMs({ timeStamp }: Event, view: Window): number {
  const waitedMs = view.performance.now() - timeStamp;
  return performance.now() - waitedMs;
}

/** Made so quickly one after the other that both mean the same. */
export const isDoubled = (atMs: number, beforeMs: number): boolean => atMs - beforeMs <= MOMENT_MS;

const controlOf = (target: EventTarget | null): Element => {
  const element = target as Element;
  return element.closest?.(CONTROL) ?? element;
};

function tapOf(event: PointerEvent, view: Window): Tap {
  const { clientX, clientY, target } = event;
  const { left = 0, top = 0 } = view === window ? {} : (view.frameElement?.getBoundingClientRect() ?? {});
  const atMs = madeMs(event, view);
  return { down: event, atMs, shownMs: atMs, x: clientX + left, y: clientY + top, target: controlOf(target) };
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

const onSameSpot = (tap: Tap, before: Tap): boolean => Math.hypot(tap.x - before.x, tap.y - before.y) <= SAME_SPOT_PX;

/** Hits what lies where `tap` has hit something that has gone since. */
const missed = (tap: Tap | null, { target }: Event): boolean =>
  !!tap && controlOf(target) !== tap.target && isGone(tap);

const endedVisit = (): boolean =>
  !outOfTurn && (visitEnded || (scoredFor !== undefined && gameTurn()?.seat !== scoredFor));

function beginPress(): void {
  const up = gameTurn();
  outOfTurn = !!up && throwerOf(up.seat + 1) !== 'person';
  visitEnded = false;
  scoredFor = undefined;
}

/** Whether the remote may press now: not so soon after a press of its own, even a dropped one, once a visit has ended. */
export function mayPress(atMs: number): boolean {
  const doubled = atMs - pressedMs <= (released ? MOMENT_MS : HELD_MS) && endedVisit();
  pressedMs = atMs;
  released = false;
  if (!doubled) beginPress();
  return !doubled;
}

/** When the finger or the remote pressed for a click: the remote's click is made only once the app gets to it. */
export const pressMs = (click: MouseEvent): number => (click.isTrusted ? madeMs(click, window) : pressedMs);

function take(event: PointerEvent, view: Window): void {
  if (!event.isTrusted) return;
  const tap = tapOf(event, view);
  const before = last && onSameSpot(tap, last) ? last : null;
  first = before && tap.atMs - before.shownMs <= MOMENT_MS ? before : null;
  // A key is there all along, so however late the screen, only a double tap means the visit that has ended.
  dropping = (!!before && isDoubled(tap.atMs, before.atMs) && endedVisit()) || missed(first, event);
  if (dropping && before) {
    drop(event);
    // The third of three quick taps comes after this one, and means what the first one hit.
    before.atMs = tap.atMs;
    before.shownMs = Math.max(before.shownMs, tap.atMs);
  } else {
    last = tap;
    beginPress();
  }
}

function drop(event: Event): void {
  event.stopImmediatePropagation();
  if (event.cancelable) event.preventDefault();
}

function follow(event: Event): void {
  // A click without a pointer comes from the keyboard.
  if (!event.isTrusted || (event.type === 'click' && !(event as MouseEvent).detail)) return;
  const tap = last;
  // The first tap may have done its work only now, with the second finger down already. And what works as the finger goes
  // down, as the pad's keys do, can be gone before it lifts.
  dropping ||= missed(first, event) || (!!tap?.down.defaultPrevented && missed(tap, event));
  if (dropping) drop(event);
  if (tap && event.type === 'click') requestAnimationFrame(() => (tap.shownMs = performance.now()));
}

function watch(view: Window): void {
  view.addEventListener('pointerdown', (event) => take(event, view), true);
  view.addEventListener('keyup', () => (released = true), true);
  for (const type of REST_OF_TAP) view.addEventListener(type, follow, { capture: true, passive: false });
}

/** Hears every tap first, in the app's document and in the game's. */
export function startTaps(): void {
  watch(window);
  frameLoaded.on((game) => attempt(() => watch(game)));
  // In a drill or Practice nobody else is up next, and fast hands score one visit after another on the same key.
  visitOver.on(() => (visitEnded = hasTurns.value && !inDrill.value));
  inputSent.on(() => (scoredFor = inDrill.value ? undefined : gameTurn()?.seat));
}
