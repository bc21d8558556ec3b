/*
 * Draws Big Doubles, in which each round aims at one double from BIGD. The free flag switches both
 * the card and the keys: either the double alone is on offer, or the whole pad is open for darts
 * that score anywhere. The live stats and the end screen share doublesHit, so their counts agree.
 */
import { sum } from '../../../common/numbers';
import { grouped } from '../../../common/wording';
import { BIGD, type BigDoubles } from '../rules/bigdoubles';
import { current, dartsLeftInVisit, visitValue } from '../rules/frame';
import { doubleLabel } from '../rules/labels';
import { DartsLeft, Dial, GoldPill } from './card-parts';
import { ChipGrid, roundChips } from './progress-parts';
import { allDone, type DrillView, type Figure, hitKey, orNone, thisRound } from './view';

const num = (state: BigDoubles): number => current(BIGD, state.idx);
const total = ({ scores }: BigDoubles): Figure => ['TOTAL', grouped(sum(scores))];
/**
 * A round with any score counts as a hit, and got adds the one in play before its score joins the
 * list. Scores of 50, 0 and 170 with got set make 2 + 1 = 3.
 */
const doublesHit = ({ scores, got }: BigDoubles): Figure => [
  'DOUBLES HIT',
  `${scores.filter(Boolean).length + Number(got)} of ${BIGD.length}`,
];

/**
 * Shown once the first dart has hit the double. With two darts left it reads "2 darts score", with
 * one left "dart scores".
 */
function FreeDarts({ state }: { state: BigDoubles }) {
  const left = dartsLeftInVisit(state);
  return (
    <>
      <Dial kicker={`D${num(state)} FIRST DART · FREE DARTS`} figure="ANY" />
      <p>
        Your next {left === 1 ? 'dart scores' : `${left} darts score`} <em>whatever they hit</em>.
      </p>
      <GoldPill label="THIS ROUND" value={visitValue(state)} />
    </>
  );
}

/**
 * Here got means the double fell to a later dart, so the rest of the visit adds nothing. The 170
 * is 50 for the double plus two treble 20s at 60 each.
 */
function AtTheDouble({ state }: { state: BigDoubles }) {
  const segment = num(state);
  return (
    <>
      <Dial
        kicker={`ROUND ${state.idx + 1} OF ${BIGD.length} · HIT THE`}
        figure={doubleLabel(segment)}
        target={{ segment, multiplier: 2 }}
      />
      {state.got ? (
        <p>
          <em>+50</em> this round. The rest of the visit doesn’t score.
        </p>
      ) : (
        <p>
          Any dart in D{segment} is <em>50</em>. With your <em>first dart</em>, the other two score freely: up to 170.
        </p>
      )}
      <DartsLeft count={dartsLeftInVisit(state)} />
    </>
  );
}

export const bigdoubles: DrillView<BigDoubles> = {
  corner: total,
  card: (state) => (state.free ? <FreeDarts state={state} /> : <AtTheDouble state={state} />),
  doneKicker: allDone,
  figure: thisRound,
  progress: ({ scores }) => <ChipGrid chips={roundChips(BIGD.map(doubleLabel), scores)} />,
  stats: (state, best) => [total(state), doublesHit(state), ['BEST', orNone(best)]],
  // Must branch on the same flag as the card, or the keys would not fit what the card asks for.
  keys: (state) => (state.free ? 'pad' : hitKey(num(state), 2)),
  end: (state) => ({ head: 'BIG DOUBLES · TOTAL', result: grouped(sum(state.scores)), third: doublesHit(state) }),
};
