/*
 * Shows a race against the clock through a list of numbers, each cleared by marks for grouping two
 * darts in one visit. The position idx picks the number for the card, the figure and the buttons,
 * and marks fills the pips beside each number.
 */
import { sum } from '../../../common/numbers';
import { clock } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { result } from '../rules';
import { current, visitValue } from '../rules/frame';
import { elapsed, MARKS_TO_CLEAR, PAIRS, type Pairs } from '../rules/pairs';
import { Dial, Pips, useNow } from './card-parts';
import { type DrillView, orNone, ringKeys } from './view';

const num = (state: Pairs): number => current(PAIRS, state.idx);

/**
 * A component of its own, so that the hook useNow runs inside a component and not in the plain
 * function corner.
 */
const Stopwatch = ({ state }: { state: Pairs }) => <span class="drill-clock">{clock(elapsed(state, useNow()))}</span>;

export const pairs: DrillView<Pairs> = {
  corner: (state) => ['TIME', <Stopwatch key="clock" state={state} />],
  card: (state) => (
    <>
      <Dial kicker="GROUP TWO IN THE" figure={num(state)} target={{ segment: num(state) }} />
      <p>Two darts in the {num(state)} in one visit earns a mark. Any ring counts. Three marks clears the number.</p>
    </>
  ),
  figure: (state) => [`IN THE ${num(state)}`, visitValue(state)],
  // Numbers are cleared in list order, so those before idx get the tick.
  progress: ({ idx, marks }) => (
    <ol class="drill-chips drill-marks">
      {PAIRS.map((number, index) => (
        <li key={number} class={classes(index < idx && 'done', index === idx && 'now')}>
          <b>{number}</b>
          <Pips lit={current(marks, index)} of={MARKS_TO_CLEAR} />
          <b>{index < idx && '✓'}</b>
        </li>
      ))}
    </ol>
  ),
  // The best is a time and goes through the same clock format as the stopwatch.
  stats: ({ marks, darts }, best) => [
    ['MARKS', `${sum(marks)} of ${PAIRS.length * MARKS_TO_CLEAR}`],
    ['DARTS', darts],
    ['BEST TIME', orNone(best, clock)],
  ],
  keys: (state) => ringKeys(num(state)),
  end: (state) => ({ head: 'ALL SIX CLEARED', result: result(state).text, third: ['RESULT', result(state).text] }),
};
