/*
 * Shows the number a team is building, as a column of blocks for each place and a line of text
 * below. Both come from the darts in the view, so the chart grows as digits land. In a "closest"
 * round a finished number is also set against the target on a small line.
 */
import { range } from '../../../../common/numbers';
import { classes, tint } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { colorOf } from '../../kit/players';
import type { PlacesState } from '../state';
import { type Column, columnsOf, numberMade, type StageView } from '../view';

/**
 * Indexed by a column's place, so the order runs from ones up to thousands.
 */
const BLOCKS = ['one', 'ten', 'hundred', 'thousand'];
/** On the number line, in per cent. */
const ENDS = { low: 8, high: 92 };

function Blocks({ short, place, digit }: Column) {
  return (
    <div class={classes('column', digit?.kind)}>
      <small>{short}</small>
      <b>{digit?.digit ?? '?'}</b>
      <div class={BLOCKS[place]}>
        {range(1, digit?.digit ?? 0).map((block) => (
          <i key={block} />
        ))}
      </div>
    </div>
  );
}

/** Where the number and the target lie, the lower one on the left. */
function Line({ number, target }: { number: number; target: number }) {
  // The two ends are fixed and show order, not distance: 3980 against 4000 puts the number at 8%
  // and the star at 92%. Equal values both go to 8%, so they meet.
  const left = (mine: number, other: number) => ({ left: `${mine > other ? ENDS.high : ENDS.low}%` });
  return (
    <div class="line">
      <i style={left(number, target)} />
      <b style={left(target, number)}>★</b>
    </div>
  );
}

/** The visit's number as place value blocks, in the team's colour. */
export function Chart({ state, view }: { state: PlacesState; view: StageView }) {
  const { size, chart, over } = state;
  const { card, team, bowing } = view;
  if (!chart || !card || over) return null;
  const { kind, target } = card;
  const number = numberMade(size, view);
  const closest = kind === 'closest';
  const gap = number === target ? 'BANG ON' : `${Math.abs((number ?? 0) - target)} away`;
  const asked = closest ? `Target ${target}` : `Make the ${kind}`;
  // Until there is a number the text states the task, and `gap` goes unread. After that, 3980 for
  // a target of 4000 reads "3980 → 4000: 20 away".
  const text = number === null ? asked : closest ? `${number} → ${target}: ${gap}` : `Number ${number}`;
  const columns = columnsOf(size, view);
  return (
    <section
      class={classes('pp-chart', bowing && 'bowing')}
      style={{ ...tint(colorOf(state, team)), '--columns': columns.length }}
    >
      <h3>Place value</h3>
      <div class="columns">
        {columns.map((column) => (
          <Blocks key={column.place} {...column} />
        ))}
      </div>
      <p>
        <Fit>{text}</Fit>
      </p>
      {closest && number !== null && <Line number={number} target={target} />}
    </section>
  );
}
