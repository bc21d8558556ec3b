/*
 * Draws High Score, a fixed number of darts thrown for the largest total. The limit sets the
 * number of visit chips, the darts left and the wording of the best, and the average figure is
 * shared by the corner, the stats and the end screen.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { grouped } from '../../../common/wording';
import { avg, HIGH_SCORE_DARTS, type HighScore, TON } from '../rules/highscore';
import { DartsLeft, Dial } from './card-parts';
import { type Chip, ChipGrid, Tip } from './progress-parts';
import { allDone, choicesOf, type DrillView, dartCount, type Figure, orNone, thisVisit } from './view';

const average = (state: HighScore): Figure => ['3-DART AVG', avg(state).toFixed(1)];

/**
 * Tested against undefined because a visit of 0 was still thrown. After two visits, indexes 0 and
 * 1 show totals, index 2 is marked as current, and index 3 just reads 4.
 */
function visitChip({ visits }: HighScore, index: number): Chip {
  const total = visits[index];
  if (total === undefined) return { label: index + 1, now: index === visits.length };
  return { label: total, look: total >= TON ? 'gold' : 'done' };
}

export const highscore: DrillView<HighScore> = {
  tag: ({ limit }) => `SCORING · ${limit} DARTS`,
  corner: average,
  score: ({ score }) => score,
  card: ({ score, limit, used }) => (
    <>
      <Dial kicker="SCORE AS MANY AS YOU CAN" figure={score} />
      <p>
        Every dart counts. <em>{limit} darts</em>.
      </p>
      <DartsLeft count={limit - used} />
    </>
  ),
  doneKicker: allDone,
  figure: thisVisit,
  // One chip a visit: 30 darts give 10, at indexes 0 to 9. The limit has to divide evenly by the
  // darts in a visit.
  progress: (state) => (
    <>
      <ChipGrid chips={range(0, state.limit / VISIT_DARTS - 1).map((index) => visitChip(state, index))} />
      <Tip>
        Tons: <b>{state.tons}</b>
        {state.max180 > 0 && (
          <>
            {' · 180s: '}
            <b>{state.max180}</b>
          </>
        )}
      </Tip>
    </>
  ),
  stats: (state, best) => [
    ['TOTAL', grouped(state.score)],
    average(state),
    [`BEST · ${state.limit} DARTS`, orNone(best)],
  ],
  keys: () => 'pad',
  end: (state) => ({ head: `HIGH SCORE · ${state.limit} DARTS`, result: grouped(state.score), third: average(state) }),
  settings: () => [{ label: 'Darts', choices: choicesOf('hsDarts', HIGH_SCORE_DARTS, dartCount) }],
  opensWithSetup: true,
};
