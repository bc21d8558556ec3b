// Today's darts at the target, on the board.
import { computed } from '@preact/signals';
import { BULL } from '../../../common/dart';
import { classes } from '../../../ui/classes';
import { Instant } from '../../../ui/trailing';
import { VisitSlots } from '../../../ui/visit-slots';
import { totalOf } from '../coach/visit';
import { type BoardPoint, pointOf } from '../geometry';
import { isOffScoring, type LoggedDart, labelOf } from '../log/log';
import { countedFit, dartsAtTarget, groupAtTarget, target, visitToday } from '../state';
import { aimPoint, hitsAim, targetOf } from '../target';
import { BoardPicture, Stroke } from './board-picture';

const DRAWN_DARTS = 60;
const FRESH_DARTS = 3;
/**
 * A very tight group would give a ring too small to see around its centre dot, so a spread of 2.5
 * is still drawn with a radius of 4.
 */
const LEAST_RING_MM = 4;

/**
 * Identifies a dart in lists and on the board. The spaces keep the parts apart, so 1 and 23 do not
 * read the same as 12 and 3.
 */
export const dartKey = ({ t, v, k }: LoggedDart): string => `${t} ${v} ${k}`;

/**
 * The order matters: a dart off the scoring is a miss before anything else is asked. A treble or a
 * double bull is then a hit whatever was aimed at, and other darts are judged by their own target
 * rather than the one selected now.
 */
export function lookOf(dart: LoggedDart): 'hit' | 'miss' | undefined {
  if (isOffScoring(dart)) return 'miss';
  const isBig = dart.m === 3 || (dart.s === BULL && dart.m === 2);
  return isBig || hitsAim(targetOf(dart))(dart) ? 'hit' : undefined;
}

const dots = computed(() =>
  dartsAtTarget.value.slice(-DRAWN_DARTS).flatMap((dart, index, drawn) => {
    // Darts without a point are dropped, yet age is counted over the whole slice, so a gap does
    // not make older darts look newer. Of 60 darts the first has age 59 and the last 0. Oldest
    // first also paints the newest on top.
    const point = pointOf(dart, countedFit.value);
    return point ? { ...point, key: dartKey(dart), age: drawn.length - 1 - index } : [];
  }),
);

/**
 * Explains just what is on the board: nothing before the first dart, beds when no dot is exact,
 * and the dashed hint when exact and estimated dots are mixed.
 */
const note = computed(() => {
  if (dartsAtTarget.value.length === 0) return '';
  if (!dots.value.some(({ exact }) => exact))
    return 'DOTS SHOW THE BED HIT · EXACT POSITIONS APPEAR WHEN THE DOZA SENDS THEM';
  const tapped = dots.value.some(({ exact }) => !exact) ? ' · DASHED: TAPPED DARTS' : '';
  return `DOTS: EXACT BOARD POSITION · GREEN RING: YOUR GROUPING${tapped}`;
});

/**
 * The line from the aim point shows the pull, and is left out when the target has no aim point.
 */
function GroupRing() {
  if (!groupAtTarget.value) return null;
  const { cx, cy, sd } = groupAtTarget.value;
  const aim = aimPoint(target.value);
  return (
    <g class="pr-group">
      <circle class="ring" cx={cx} cy={cy} r={Math.max(LEAST_RING_MM, sd)} />
      {aim && <Stroke from={aim} to={{ x: cx, y: cy }} />}
      <circle cx={cx} cy={cy} r={2.4} />
    </g>
  );
}

function Dot({ x, y, exact, age }: BoardPoint & { age: number }) {
  const fresh = age < FRESH_DARTS;
  return (
    <circle
      class={classes('pr-dot', fresh && 'fresh', age === 0 && 'newest', !exact && 'estimated')}
      cx={x.toFixed(1)}
      cy={y.toFixed(1)}
      r={fresh ? 5.2 : 3.6}
      opacity={fresh ? 1 : Math.max(0.18, 0.85 - 0.012 * age)}
    />
  );
}

function Dots() {
  return (
    <g class="pr-dots">
      {dots.value.map(({ key, ...dot }) => (
        <Dot key={key} {...dot} />
      ))}
    </g>
  );
}

/**
 * The ring comes after the dots so that it is drawn over them.
 */
export function Thrown() {
  return (
    <BoardPicture target={target.value}>
      <Dots />
      <GroupRing />
    </BoardPicture>
  );
}

export const BoardNote = () => <p class="pr-note">{note}</p>;

/** Large enough to check the board's reading from the oche. */
export function LastVisit() {
  const darts = visitToday.value;
  return (
    <div class="pr-visit">
      <VisitSlots darts={darts.map((dart) => ({ label: labelOf(dart), look: lookOf(dart) }))} />
      <p class="pr-total">
        <span class="pl-label">Visit</span>
        <Instant>{totalOf(darts)}</Instant>
      </p>
    </div>
  );
}
