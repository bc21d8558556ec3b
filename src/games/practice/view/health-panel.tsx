/*
 * Reports how reliably the board read today's darts, as a table of figures and a sentence in
 * words. Both draw on figuresToday, which counts a dart just after it has been painted, while the
 * link figures come from the latest board status. With no darts today the sentence gives way to a
 * hint on reporting errors.
 */
import { countOf } from '../../../common/lists';
import { NO_FIGURE, percentOf } from '../../../common/wording';
import { boardStatus, countedDarts, figuresToday } from '../state';
import { type Figure, Figures, Panel } from './parts';

const SLOW_BOARD_MS = 250;

/**
 * Before any status has arrived, the empty object leaves the response without a figure and the
 * connection as "No board". The warning compares the unrounded time, so 250.4 ms reads "250 ms"
 * and still warns.
 */
function linkFigures(): Figure[] {
  const { rtt = null, state, transport } = boardStatus.value ?? {};
  const link = transport === 'websocket' ? 'Live' : 'Polling';
  return [
    [
      'Board response',
      rtt === null ? NO_FIGURE : `${Math.round(rtt)} ms`,
      rtt !== null && rtt > SLOW_BOARD_MS && 'warn',
    ],
    ['Connection', state === 'connected' ? link : 'No board', 'words'],
  ];
}

function HealthFigures() {
  const { noreg, mis, bounce, takeout, gap, noread } = figuresToday.value;
  const figures: Figure[] = [
    ["Didn't register", noreg, 'warn'],
    ['Misread', mis, 'warn'],
    ['Bounce-outs', bounce, 'warn'],
    ['Takeout noise ignored', takeout],
    ['Missed by connection', gap, gap > 0 && 'warn'],
    ["Board couldn't place", noread],
    ...linkFigures(),
  ];
  return <Figures class="pr-health" of={figures} />;
}

/**
 * Leaves out the whole phrase at zero. The trailing space is written out because JSX drops the
 * line break between one phrase and the next.
 */
function Counted({ n, text }: { n: number; text: string }) {
  if (n === 0) return null;
  return (
    <>
      <b>{n}</b> {text}{' '}
    </>
  );
}

function HealthLine() {
  const { n, noreg, mis, takeout, noread } = figuresToday.value;
  if (n === 0) {
    return <>Tap DIDN'T REGISTER or WRONG READ when the board gets one wrong, and BOUNCE-OUT when a dart falls out.</>;
  }
  // Taken from the same counted darts as the figures above, so the sentence and the table agree.
  const read = countOf(countedDarts.value, ({ src }) => src === 'board');
  // The share is taken of the board's readings plus the darts it failed to register. With 18 read,
  // 2 not registered and 1 misread, that is 3 out of 20.
  const fixed = noreg + mis;
  return (
    <>
      The board read <b>{read}</b> of your darts today. {fixed === 0 && 'None needed fixing. '}
      <Counted n={fixed} text={`needed fixing (${percentOf(fixed, read + noreg)}).`} />
      <Counted n={takeout} text="readings while pulling darts out were ignored." />
      <Counted n={noread} text="no-reads (a hand or a bounce-out) were ignored." />
    </>
  );
}

export function HealthPanel() {
  return (
    <Panel title="How the board did today">
      <HealthFigures />
      <p class="pr-line">
        <HealthLine />
      </p>
    </Panel>
  );
}
