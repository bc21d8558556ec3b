// The focus ring: where it is, and how it moves and presses.
import './remote.css';
import { attempt } from '../../common/guard';
import { gameCovered } from '../covers';
import { keyboardInUse } from '../keyboard/scoring';
import { padShown } from '../pad/state';
import { inGame } from '../session';
import { isDoubled, mayPress } from '../taps';
import {
  answerControl,
  appBox,
  bringIntoView,
  candidates,
  hasOwnArrows,
  isDrawn,
  isTextField,
  isVisible,
  isWithinReach,
  mainControl,
  scrollOn,
  scrollsSideways,
  tap,
} from './elements';
import { type Box, type Direction, firstPick, isLevel, nearest } from './geometry';

const RING_GAP_PX = 5;
const AFTER_SCROLL_MS = 60;
const AFTER_PRESS_MS = 250;
/** Long enough to see where the ring has gone by itself. A quick Select still means what was there before. */
const SEEN_MS = 800;
/** Who presses on sooner than this hasn't looked. */
const HASTE_MS = 300;

const ring = Object.assign(document.createElement('div'), { id: 'tv-ring', hidden: true });
let current: Element | null = null;
let on = false;
let pressedMs = Number.NEGATIVE_INFINITY;
/** Select has found the ring a place where nothing was asked for yet, and nobody has steered it since. */
let makeshift = false;
/** Until then, Select presses nothing. */
let unseenUntilMs = Number.NEGATIVE_INFINITY;
/** When a Select has only brought the ring up. The other half of a doubled one doesn't press either. */
let shownMs = Number.NEGATIVE_INFINITY;
/** Scores have been typed, and no arrow key pressed since: the ring keeps off the pad, where Enter would score. */
let typing = false;
/** The answer that the ring was last taken to, or past. */
let answer: Element | undefined;

export const navigating = (): boolean => on;

/** Null once the element has gone, or something has come to lie over it. */
const highlighted = (): Element | null => (current && isVisible(current) ? current : null);

export function placeRing(): void {
  const element = on ? highlighted() : null;
  ring.hidden = !element;
  if (!element) return;
  if (!ring.isConnected) document.documentElement.append(ring);
  const { left, top, width, height } = appBox(element);
  Object.assign(ring.style, {
    left: `${left - RING_GAP_PX}px`,
    top: `${top - RING_GAP_PX}px`,
    width: `${width + 2 * RING_GAP_PX}px`,
    height: `${height + 2 * RING_GAP_PX}px`,
  });
}

export function highlight(element: Element): void {
  on = true;
  makeshift = false;
  current = element;
  // Whatever a click left focused would act on the same keys.
  const focused = element.ownerDocument.activeElement as HTMLElement | null;
  if (focused !== element) focused?.blur();
  if (hasOwnArrows(element)) element.focus({ preventScroll: true });
  else bringIntoView(element as HTMLElement);
  placeRing();
  setTimeout(placeRing, AFTER_SCROLL_MS);
}

const beginning = (): Element | undefined =>
  mainControl() ?? firstPick(candidates(null).map((element) => ({ element, box: appBox(element) })))?.element;

/** By itself, so that it must be seen there first. */
function moveTo(element: Element): void {
  highlight(element);
  unseenUntilMs = performance.now() + SEEN_MS;
}

/** Or on the keys that a drill has in its place. */
const onPad = (element: Element | null | undefined): boolean => !!element?.closest('#qmanual, [data-main="scores"]');

/** The game has begun to ask something, and the key that the ring is on would answer it. */
function newAnswer(): Element | undefined {
  const shown = answerControl();
  if (!shown || shown === answer) return undefined;
  answer = shown;
  return on && onPad(current) ? shown : undefined;
}

/**
 * Where the screen that the ring was on has given way to another, it goes to where that one begins. A running game has
 * such a place only while it asks for something, and a screen that still flies in has none yet: a Select too many finds
 * the ring another, until that one is there.
 */
export function keepUp(): void {
  const arriving = document.querySelector('[data-arriving]') || (inGame() && !gameCovered.value);
  const gone = on && current && !isWithinReach(current) && !(arriving && padWaits());
  const next = newAnswer() ?? (gone ? (arriving ? mainControl() : beginning()) : on && makeshift && mainControl());
  if (next && typing && onPad(next)) stopNavigating();
  else if (next) moveTo(next);
  else placeRing();
}

/** A total has been entered. The next is most likely a usual one, whose keys are far from the digits. */
export function leaveDigits(): void {
  const usual = on && current?.closest('.qm-digits') && mainControl();
  if (usual && onPad(usual)) moveTo(usual);
}

export function clearHighlight(): void {
  current = null;
  placeRing();
}

/** The ring keeps its place, for the next arrow key to move on from. */
export function stopNavigating(): void {
  on = false;
  placeRing();
}

/** The ring comes back where the screen begins: its old place was for another score. */
export function stopForTyping(): void {
  typing = true;
  current = null;
  stopNavigating();
}

/** Few and far between, as buttons in panels are, they would be passed by on the way to the next full row. */
function rowOf(element: Element): Box | undefined {
  const row = element.closest('[data-row]');
  return row ? appBox(row) : undefined;
}

const regionOf = (element: Element) => element.closest('nav, main, aside, dialog, [role="dialog"]');

/** In the same row, if that scrolls: its next item may be out of sight, and further away than the menu beside it. */
function sharesRow(element: Element, from: Element): boolean {
  const row = from.parentElement;
  return !!row && element.parentElement === row && scrollsSideways(row) && appBox(element).top === appBox(from).top;
}

function neighbour(from: Element, direction: Direction): Element | undefined {
  const start = appBox(from);
  const upright = direction === 'up' || direction === 'down';
  // At its end, a row that scrolls leads to nothing above or below it.
  const keepsLevel = !upright && !!from.parentElement && scrollsSideways(from.parentElement);
  const all = candidates(from)
    .map((element) => ({ element, box: appBox(element), row: rowOf(element) }))
    .filter(({ box }) => !keepsLevel || isLevel(box, start));
  // Up and Down go through a screen from end to end before they change over to the menu beside it.
  const beside = all.filter(({ element }) =>
    upright ? regionOf(element) === regionOf(from) : sharesRow(element, from),
  );
  return (nearest(start, direction, beside) ?? nearest(start, direction, all))?.element;
}

function move(direction: Direction): void {
  on = true;
  unseenUntilMs = Number.NEGATIVE_INFINITY;
  shownMs = Number.NEGATIVE_INFINITY;
  const upright = direction === 'up' || direction === 'down';
  const from = highlighted();
  // A long text or table is being read, and the ring has stayed behind at its start.
  if (!from && upright && current && isWithinReach(current) && scrollOn(current, direction)) {
    placeRing();
    return;
  }
  const next = from ? neighbour(from, direction) : beginning();
  if (next) highlight(next);
  else {
    if (from && upright) scrollOn(from, direction);
    placeRing();
  }
}

/** By an arrow key. */
export function steer(direction: Direction): void {
  typing = false;
  move(direction);
}

function press(element: Element): void {
  makeshift = false;
  pressedMs = performance.now();
  if (isTextField(element) || element.matches('select')) {
    const field = element as HTMLSelectElement;
    field.focus();
    if (field.matches('select')) attempt(() => field.showPicker());
  } else {
    tap(element);
  }
  setTimeout(keepUp, AFTER_PRESS_MS);
}

/** The computer's board lies over the pad, which will be back. */
const padWaits = (): boolean => on && !!current?.closest('#qmanual') && isDrawn(current);

/** Between two typed scores an empty Enter is a slip, and no remote's that looks for its ring. */
function isSlip(): boolean {
  if (gameCovered.value || !(typing || (!on && keyboardInUse.value))) return false;
  const main = mainControl();
  return main ? onPad(main) : padShown.value;
}

/** Never presses what the player has not seen the ring on. `atMs` is when the key went down. */
export function select(atMs: number): void {
  const asked = newAnswer();
  const element = on ? highlighted() : null;
  if (asked) {
    moveTo(asked);
  } else if (!element && isSlip()) {
    stopNavigating();
  } else if (!element && padWaits()) {
    unseenUntilMs = performance.now() + SEEN_MS;
  } else if (!element) {
    move('down');
    makeshift = !mainControl();
    unseenUntilMs = pressedMs + SEEN_MS;
    shownMs = atMs;
  } else if (atMs <= unseenUntilMs) {
    unseenUntilMs = Math.max(unseenUntilMs, performance.now() + HASTE_MS);
  } else if (!isDoubled(atMs, shownMs) && mayPress(atMs)) {
    press(element);
  }
}
