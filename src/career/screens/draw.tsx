// The Big One's draw, a column for each round.
import { useLayoutEffect, useRef } from 'preact/hooks';
import { classes } from '../../ui/classes';
import { KO_ROUND } from '../engine/stages';
import type { FixtureResult, KnockoutRun, Pair } from '../state';
import { nameOf } from './people';

/** With more players than this still in, only the player's own match and the rivals' are listed. */
const LISTED_WHOLE = 8;

interface Tie {
  p: Pair;
  /** In the order of `p`. */
  legs?: Pair;
}

interface Column {
  name: string;
  ties: Tie[];
  short: boolean;
}

const pairsOf = (order: readonly number[]): Pair[] =>
  order.flatMap((place, index) => (index % 2 ? [] : [[place, order[index + 1] ?? place] as Pair]));

/** The player's own result always has the player first, wherever they stand in the draw. */
function tieOf(p: Pair, result?: FixtureResult): Tie {
  if (!result) return { p };
  const [first, second] = result.legs;
  return { p, legs: result.p[0] === p[0] ? [first, second] : [second, first] };
}

const winnerOf = ({ p, legs }: Tie): number => (legs && legs[1] > legs[0] ? p[1] : p[0]);

export function drawColumns(run: KnockoutRun): Column[] {
  const columns: Column[] = [];
  let order = run.draw;
  for (const [round, name] of KO_ROUND.entries()) {
    const results = run.results[round];
    const ties = pairsOf(order).map((pair, index) => tieOf(pair, results?.[index]));
    const short = order.length > LISTED_WHOLE;
    const isListed = ({ p, legs }: Tie) =>
      !short || p.includes(0) || (!!legs && p.some((place) => run.field[place]?.rival));
    columns.push({ name, ties: ties.filter(isListed), short });
    if (!results) break;
    order = round === run.results.length - 1 ? run.alive : ties.map(winnerOf);
  }
  return columns;
}

function Side({ run, tie: { p, legs }, side }: { run: KnockoutRun; tie: Tie; side: 0 | 1 }) {
  const won = !!legs && legs[side] > legs[(1 - side) as 0];
  return (
    <p class={classes(won && 'won', p[side] === 0 && 'me')}>
      <span>{nameOf(run.field[p[side]]?.id ?? '')}</span>
      <b>{legs?.[side]}</b>
    </p>
  );
}

export function Draw({ run }: { run: KnockoutRun }) {
  const draw = useRef<HTMLDivElement>(null);
  // The newest round is what everybody wants to see.
  useLayoutEffect(() => draw.current?.scrollTo({ left: draw.current.scrollWidth }), []);
  return (
    <div ref={draw} class="rir-draw">
      {drawColumns(run).map(({ name, ties, short }) => (
        <section key={name}>
          <h3>
            {name.toUpperCase()}
            {short && ' · YOURS + RIVALS'}
          </h3>
          <div>
            {ties.length === 0 && <div class="rir-tie">To be drawn</div>}
            {ties.map((tie) => (
              <div key={tie.p[0]} class="rir-tie">
                <Side run={run} tie={tie} side={0} />
                <Side run={run} tie={tie} side={1} />
              </div>
            ))}
          </div>
        </section>
      ))}
    </div>
  );
}
