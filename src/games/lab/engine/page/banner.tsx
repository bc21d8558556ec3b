import { useLayoutEffect, useRef } from 'preact/hooks';
import { clamp } from '../../../../common/numbers';
import { classes, tint } from '../../../../ui/classes';
import { useTrailing } from '../../../../ui/trailing';
import type { Display } from '../display';

const SHORT_TITLE_LENGTH = 12;
/** In ems, of the display type's capitals. */
const LETTER = 0.74;
const LINE = 1.05;
const GAP = 8;
/** Where it would be smaller than this, it had better stay where it is. */
const LEAST_SIZE = 14;

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** The largest board's circle, in a box that may be longer than it is high. */
function boardInSight(): Box | null {
  const boards = [...document.querySelectorAll('#lk-flat .lk-board')].map((board) => {
    const { left, right, top, bottom, width, height } = board.getBoundingClientRect();
    const radius = Math.min(width, height) / 2 + GAP;
    const [x, y] = [(left + right) / 2, (top + bottom) / 2];
    return { left: x - radius, right: x + radius, top: y - radius, bottom: y + radius };
  });
  const [largest] = boards.sort((one, other) => other.right - other.left - (one.right - one.left));
  return largest && largest.right - largest.left > 2 * GAP ? largest : null;
}

const longestWordOf = ({ textContent }: HTMLElement): number =>
  Math.max(...(textContent ?? '').split(' ').map(({ length }) => length));
const fontSizeOf = (element: HTMLElement): number => Number.parseFloat(getComputedStyle(element).fontSize);

/** The largest size, up to the usual one, at which one or two lines of the title fit the place; 0 if the line under it doesn't. */
function sizeIn({ left, right, top, bottom }: Box, title: HTMLElement, usual: number, line: HTMLElement): number {
  if (right - left < LETTER * fontSizeOf(line) * (longestWordOf(line) + 2)) return 0;
  const longestWord = longestWordOf(title);
  const { length = 0 } = title.textContent ?? '';
  const sizes = [1, 2].map((lines) => {
    const letters = Math.max(longestWord, Math.ceil(length / lines) + lines - 1);
    return Math.min((right - left - 2 * GAP) / (letters * LETTER), (bottom - top - line.offsetHeight) / (lines * LINE));
  });
  return Math.min(usual, Math.max(...sizes));
}

/**
 * People read the bars and aim at the board, so a banner keeps between the bars, and one that would lie on the board moves
 * to the largest place beside it.
 */
function findRoom(banner: HTMLElement, title: HTMLElement, line: HTMLElement): void {
  for (const { style } of [banner, title])
    for (const side of ['left', 'right', 'top', 'font-size']) style.removeProperty(side);
  const room = document.querySelector('.lk-room')?.getBoundingClientRect();
  if (!room?.height) return;
  const half = { x: Math.max(title.offsetWidth, line.offsetWidth) / 2, y: banner.offsetHeight / 2 };
  // Where it stands without its entrance's movements.
  const middle = {
    x: banner.offsetLeft + banner.offsetWidth / 2,
    y: clamp(banner.offsetTop, room.top + half.y, room.bottom - half.y),
  };
  banner.style.top = `${middle.y}px`;
  const board = boardInSight();
  if (!board) return;
  const apart =
    middle.x + half.x < board.left ||
    middle.x - half.x > board.right ||
    middle.y + half.y < board.top ||
    middle.y - half.y > board.bottom;
  if (apart) return;
  const whole = { left: 0, right: window.innerWidth, top: room.top, bottom: room.bottom };
  const usual = fontSizeOf(title);
  const places = [
    { ...whole, left: board.right },
    { ...whole, right: board.left },
    { ...whole, top: board.bottom },
    { ...whole, bottom: board.top },
  ].map((place) => ({ place, size: sizeIn(place, title, usual, line) }));
  const { place, size } = places.reduce((best, next) => (next.size > best.size ? next : best));
  if (size < LEAST_SIZE) return;
  banner.style.left = `${place.left}px`;
  banner.style.right = `${window.innerWidth - place.right}px`;
  title.style.fontSize = `${size}px`;
  const high = banner.offsetHeight / 2;
  banner.style.top = `${clamp(middle.y, place.top + high, place.bottom - high)}px`;
}

export function Banner({ display }: { display: Display }) {
  const { id, title = '', sub, color, ms } = useTrailing(display.banner.value) ?? {};
  const banner = useRef<HTMLDivElement>(null);
  const name = useRef<HTMLElement>(null);
  const line = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    if (!id) return;
    const place = () => {
      if (banner.current && name.current && line.current) findRoom(banner.current, name.current, line.current);
    };
    place();
    // A board that goes with the same news is still there now.
    const next = requestAnimationFrame(place);
    addEventListener('resize', place);
    return () => {
      cancelAnimationFrame(next);
      removeEventListener('resize', place);
    };
  }, [id]);
  return (
    <div id="lk-banner" key={id} ref={banner} role="status" hidden={!id} style={{ ...tint(color), '--ms': `${ms}ms` }}>
      <b id="lk-bn-t" ref={name} class={classes(title.length > SHORT_TITLE_LENGTH && 'long')}>
        {title}
      </b>
      <span id="lk-bn-s" ref={line} hidden={!sub}>
        {sub}
      </span>
    </div>
  );
}
