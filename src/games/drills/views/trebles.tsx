/*
 * Shows three darts at the treble of each number in a list, with a point for each hit. The current
 * number sets both the dial and the single by-hand button, and per holds the hits of the rounds
 * played.
 */
import { percent } from '../../../common/numbers';
import { current, dartsLeftInVisit, visitValue } from '../rules/frame';
import { TREB, type Trebles } from '../rules/trebles';
import { DartsLeft, Dial } from './card-parts';
import { ChipGrid, roundChips } from './progress-parts';
import { allDone, type DrillView, type Figure, hitKey, NONE, orNone } from './view';

const num = (state: Trebles): number => current(TREB, state.idx);
/**
 * Each treble is one point, so score over darts is the hit rate: 3 from 12 gives 25%. Before the
 * first dart a dash avoids dividing by zero.
 */
const hitRate = ({ score, darts }: Trebles): Figure => ['HIT %', darts ? `${percent(score, darts)}%` : NONE];

export const trebles: DrillView<Trebles> = {
  corner: ({ score }) => ['TREBLES', `${score}/33`],
  card: (state) => (
    <>
      <Dial
        kicker={`${state.idx + 1} OF ${TREB.length} · THREE DARTS AT`}
        figure={`T${num(state)}`}
        target={{ segment: num(state), multiplier: 3 }}
      />
      <p>
        Every treble is <em>a point</em>.
      </p>
      <DartsLeft count={dartsLeftInVisit(state)} />
    </>
  ),
  doneKicker: allDone,
  figure: (state) => ['TREBLES', visitValue(state)],
  // A round without a treble shows as bad, and the one after the last played is current.
  progress: ({ per }) => <ChipGrid chips={roundChips(TREB, per)} />,
  stats: (state, best) => [
    ['TREBLES', `${state.score} of 33`],
    hitRate(state),
    ['BEST', orNone(best, (value) => `${value} / 33`)],
  ],
  keys: (state) => hitKey(num(state), 3),
  end: (state) => ({ head: 'TREBLES PRACTICE · HITS OF 33', result: `${state.score}/33`, third: hitRate(state) }),
};
