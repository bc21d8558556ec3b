/*
 * Draws the figure panels of the practice screen from signals that already hold the darts,
 * figures, grouping and habits for the chosen target. Picking a chip in the aim panel calls
 * choose, and the panels that read the target signals then render again with the new selection.
 * Nothing is stored here: each panel reads its signals, formats the numbers and passes them to the
 * shared Panel and Figures parts. Missing values are turned into a placeholder or a prompt before
 * they reach the screen.
 */
import { BOARD_ORDER } from '../../../common/board';
import { countOf } from '../../../common/lists';
import { mean } from '../../../common/numbers';
import { NO_FIGURE, oneDecimal, ordinal, percentOf } from '../../../common/wording';
import { Chips } from '../../../ui/chips';
import { classes } from '../../../ui/classes';
import { direction, type Grouping, isDeadOn, offsetFrom } from '../geometry';
import { hitsByNumber, wholeMinutes } from '../log/figures';
import { labelOf } from '../log/log';
import { choose, dartsAtTarget, figuresAtTarget, groupAtTarget, habitsAtTarget, target } from '../state';
import { aimPoint, FREE, hitsAim } from '../target';
import { type Figure, Figures, Panel } from './parts';
import { dartKey, lookOf } from './thrown';

const LISTED_DARTS = 18;
/**
 * With fewer than three gaps between darts the average is withheld, since one long pause would
 * dominate it.
 */
const LEAST_GAPS = 3;
/**
 * Each entry pairs the key that is stored with the text on the chip. They differ just for FREE,
 * which reads ANYWHERE.
 */
const TARGET_CHIPS = [FREE, '20', '19', 'T20', 'T19', 'D20', 'D16', 'BULL'].map(
  (key) => [key, key === FREE ? 'ANYWHERE' : key] as const,
);

/**
 * The five counts share n as their base, so before the first dart percentOf and oneDecimal have to
 * cope with empty figures.
 */
export function TodayPanel() {
  const { n, avg3, pace, ms, t, d, bull, miss } = figuresAtTarget.value;
  const figures: Figure[] = [
    ['Darts', n, 'gold'],
    ['3-dart avg', oneDecimal(avg3)],
    ['Darts / min', oneDecimal(pace)],
    ['Time throwing', `${wholeMinutes(ms)}m`],
    ['Trebles', percentOf(t, n)],
    ['Doubles', percentOf(d, n)],
    ['Bulls', percentOf(bull, n)],
    ['Off the scoring', percentOf(miss, n)],
  ];
  return (
    <Panel title={`Today · ${target.value === FREE ? 'anywhere' : `at ${target.value}`}`}>
      <Figures class="pr-today" of={figures} />
    </Panel>
  );
}

/**
 * Works through three stages: no aim point, an aim point without darts, then hits and pull. The
 * second return also guarantees that the percentage below never divides by zero. The group can
 * still be missing when there are darts, and then the sentence about where it sits is left out.
 */
function AimLine() {
  const key = target.value;
  const aim = aimPoint(key);
  if (!aim) return <>Pick a target to see your hit rate and which way you miss.</>;
  const darts = dartsAtTarget.value;
  if (darts.length === 0) return <>Aiming at {key}. Throw and it counts your hits.</>;
  const hits = countOf(darts, hitsAim(key));
  const offset = groupAtTarget.value && offsetFrom(aim, groupAtTarget.value);
  return (
    <>
      <b>{`${hits} of ${darts.length}`}</b> on {key} today ({percentOf(hits, darts.length)}).
      {offset && (
        <>
          {' Your group sits '}
          <b>{direction(offset)}</b> {isDeadOn(offset) ? 'it.' : 'of it.'}
        </>
      )}
    </>
  );
}

export function AimPanel() {
  return (
    <Panel title="Aiming at">
      <Chips options={TARGET_CHIPS} current={target.value} set={(key) => choose('aim', key)} />
      <p class="pr-line">
        <AimLine />
      </p>
    </Panel>
  );
}

/**
 * Without an aim point the pull is measured from the origin, the centre of the board, and the text
 * has to say so: a distance of 12mm becomes 12mm from bull. This relies on direction writing the
 * unit as mm; a text without it passes through unchanged.
 */
function pullText(group: Grouping, key: string): string {
  const aim = aimPoint(key);
  const text = direction(offsetFrom(aim ?? { x: 0, y: 0 }, group));
  return aim ? text : text.replace('mm', 'mm from bull');
}

/**
 * Without a group, the spread and pull show the placeholder and the wide words look is switched
 * off by a false value. The rows for first, second and later darts follow from however many places
 * the habits hold.
 */
export function GroupingPanel() {
  const group = groupAtTarget.value;
  const { places, gaps } = habitsAtTarget.value;
  const figures: Figure[] = [
    ['Spread (mm)', group ? Math.round(group.sd) : NO_FIGURE],
    ['Average pull', group ? pullText(group, target.value) : NO_FIGURE, !!group && 'words'],
    ['Secs between darts', oneDecimal(gaps.length < LEAST_GAPS ? null : mean(gaps))],
    ...places.map((place, index): Figure => [`${ordinal(index + 1)} dart avg`, oneDecimal(place.mean)]),
  ];
  return (
    <Panel title="Your grouping">
      <Figures of={figures} />
      <p class="pr-line">
        Your last 30 darts with a board position. Spread is how tightly they land; pull is which way the group sits from
        where you aimed.
      </p>
    </Panel>
  );
}

export function HitsPanel() {
  const hits = hitsByNumber(dartsAtTarget.value);
  // The floor of 1 keeps the divisor above zero when nothing has been hit. The tallest bar gets
  // the full height and the rest scale to it, so 4 hits beside a best of 8 stand at half height.
  // The counts must be in the same order as BOARD_ORDER, because they are matched by index.
  const most = Math.max(1, ...hits);
  return (
    <Panel title="Hits by number today">
      <ol class="pr-bars">
        {BOARD_ORDER.map((number, index) => (
          <li key={number}>
            <i style={{ height: percentOf(hits[index] ?? 0, most) }} />
            <span>{number}</span>
          </li>
        ))}
      </ol>
    </Panel>
  );
}

export function LastDartsPanel() {
  // Darts are stored oldest first, so the tail holds the latest ones and reversing puts the newest
  // in front. slice makes a copy, which matters because reverse works in place and would otherwise
  // reorder the array inside the signal.
  const darts = dartsAtTarget.value.slice(-LISTED_DARTS).reverse();
  return (
    <Panel title="Last darts">
      {darts.length === 0 ? (
        <p class="pr-line">Throw a dart to start. No setup, no turns: it just keeps logging.</p>
      ) : (
        <ol class="pr-tags">
          {darts.map((dart) => (
            <li key={dartKey(dart)} class={classes(lookOf(dart), dart.src === 'tap' && 'tapped')}>
              {labelOf(dart) + (dart.f === 'fix' ? ' ✎' : '')}
            </li>
          ))}
        </ol>
      )}
    </Panel>
  );
}
