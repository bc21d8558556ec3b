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
/** Of its usual size. Rather than smaller still, it covers a text. */
const SMALLEST_SHARE = 0.4;

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** The largest board's circle, in a box that may be longer than it is high. */
function boardInSight(): Box[] {
  const boards = [...document.querySelectorAll('#lk-flat .lk-board')].map((board) => {
    const { left, right, top, bottom, width, height } = board.getBoundingClientRect();
    const radius = Math.min(width, height) / 2 + GAP;
    const [x, y] = [(left + right) / 2, (top + bottom) / 2];
    return { left: x - radius, right: x + radius, top: y - radius, bottom: y + radius };
  });
  const [largest] = boards.sort((one, other) => other.right - other.left - (one.right - one.left));
  return largest && largest.right - largest.left > 2 * GAP ? [largest] : [];
}

const overlap = (one: Box, other: Box): boolean =>
  one.left < other.right && one.right > other.left && one.top < other.bottom && one.bottom > other.top;

/** What a game says beside its banners. A text that is not shown has its box outside the room. */
const textsIn = (room: Box): Box[] =>
  [...document.querySelectorAll('.lk-said')]
    .map((text) => text.getBoundingClientRect())
    .filter((box) => overlap(box, room));

/** All places that reach from one taken one, or the room's edge, to another. */
function placesIn(room: Box, taken: readonly Box[]): Box[] {
  const lefts = [room.left, ...taken.map(({ right }) => right)];
  const rights = [room.right, ...taken.map(({ left }) => left)];
  const tops = [room.top, ...taken.map(({ bottom }) => bottom)];
  const bottoms = [room.bottom, ...taken.map(({ top }) => top)];
  return lefts
    .flatMap((left) => rights.map((right) => ({ left, right })))
    .flatMap((sides) => tops.flatMap((top) => bottoms.map((bottom) => ({ ...sides, top, bottom }))))
    .filter((place) => place.left < place.right && place.top < place.bottom)
    .filter((place) => !taken.some((box) => overlap(place, box)));
}

const longestWordOf = ({ textContent }: HTMLElement): number =>
  Math.max(...(textContent ?? '').split(' ').map(({ length }) => length));
const fontSizeOf = (element: HTMLElement): number => Number.parseFloat(getComputedStyle(element).fontSize);

/** In so many rows. */
const lettersOf = (text: HTMLElement, rows: number): number =>
  Math.max(longestWordOf(text), Math.ceil((text.textContent ?? '').length / rows) + rows - 1);

/** The largest size at which the line under the title fits such a place in two rows. */
const lineSizeIn = ({ left, right }: Box, line: HTMLElement): number =>
  Math.min(fontSizeOf(line), (right - left - 2 * GAP) / (LETTER * (lettersOf(line, 2) + 2)));

/** The largest size, up to the usual one, at which the title fits the place in one or two rows; 0 if its line doesn't. */
function sizeIn(place: Box, title: HTMLElement, usual: number, line: HTMLElement): number {
  const { left, right, top, bottom } = place;
  if (lineSizeIn(place, line) < LEAST_SIZE) return 0;
  const sizes = [1, 2].map((rows) =>
    Math.min(
      (right - left - 2 * GAP) / (lettersOf(title, rows) * LETTER),
      (bottom - top - line.offsetHeight) / (rows * LINE),
    ),
  );
  return Math.min(usual, Math.max(...sizes));
}

/**
 * People read the bars and aim at the board, so a banner keeps between the bars, and one that would lie on the board or on
 * a text moves to where it can be largest, as near as may be.
 */
function findRoom(banner: HTMLElement, title: HTMLElement, line: HTMLElement): void {
  for (const { style } of [banner, title, line])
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
  const here = {
    left: middle.x - half.x,
    right: middle.x + half.x,
    top: middle.y - half.y,
    bottom: middle.y + half.y,
  };
  const [board, texts] = [boardInSight(), textsIn(room)];
  if (![...board, ...texts].some((box) => overlap(here, box))) return;
  const { left, right, top, bottom } = room;
  const whole = { left, right, top, bottom };
  const usual = fontSizeOf(title);
  const yIn = ({ top, bottom }: Box, high = half.y) => clamp(middle.y, top + high, bottom - high);
  const best = (taken: readonly Box[]) =>
    placesIn(whole, taken)
      .map((place) => ({
        place,
        size: sizeIn(place, title, usual, line),
        far: Math.hypot((place.left + place.right) / 2 - middle.x, yIn(place) - middle.y),
      }))
      .sort((one, other) => other.size - one.size || one.far - other.far)[0];
  const beside = best([...board, ...texts]);
  const found = beside && beside.size >= SMALLEST_SHARE * usual ? beside : best(board);
  if (!found || found.size < LEAST_SIZE) return;
  const { place } = found;
  banner.style.left = `${place.left}px`;
  banner.style.right = `${window.innerWidth - place.right}px`;
  line.style.fontSize = `${lineSizeIn(place, line)}px`;
  // The line may take two rows here, and leaves the title less.
  title.style.fontSize = `${Math.max(LEAST_SIZE, sizeIn(place, title, usual, line))}px`;
  banner.style.top = `${yIn(place, banner.offsetHeight / 2)}px`;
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
