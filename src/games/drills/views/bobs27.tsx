/*
 * Draws Bob’s 27, where hits on the round's double add its worth and a round without a hit takes
 * it away. The card and the keys both ask bobsTarget, so they name the same double. The end screen
 * has two forms, chosen by bustAt.
 */
import { percent, sum } from '../../../common/numbers';
import { grouped } from '../../../common/wording';
import { BOBS_TARGETS, type Bobs27, bobsTarget } from '../rules/bobs27';
import { Dial } from './card-parts';
import { ChipGrid, chipLabel, roundChips } from './progress-parts';
import { allDone, type DrillView, type Figure, hitKey, orNone } from './view';

const score = (state: Bobs27): Figure => ['SCORE', state.score];
/**
 * Finished rounds hold their own hits, and the hits of the round in play are added: 1, 0 and 2
 * with 1 so far make 4.
 */
const allHits = ({ rounds, hits }: Bobs27): number => sum(rounds.map((round) => round.hits)) + hits;
/**
 * Math.abs drops the number's own hyphen so that a true minus sign can stand there: -4 becomes −4
 * and 6 becomes +6. An undefined delta stays undefined.
 */
const signed = (delta: number | undefined) => delta && `${delta > 0 ? '+' : '−'}${Math.abs(delta)}`;

export const bobs27: DrillView<Bobs27> = {
  corner: score,
  // The bust warning needs a score strictly below the worth. With 10 points and a worth of 12 a
  // blank leaves −2, but with 12 points it leaves 0, which is still in play.
  card(state) {
    const { segment, label, worth } = bobsTarget(state);
    return (
      <>
        <Dial
          inside
          kicker={`ROUND ${state.idx + 1} OF ${BOBS_TARGETS.length}`}
          figure={label}
          target={{ segment, multiplier: 2 }}
          arc={state.idx / BOBS_TARGETS.length}
        />
        <p>
          Every hit <em>+{worth}</em>. No hit in the round: <em class="drill-red">−{worth}</em>. <br />
          {state.score < worth ? (
            <>
              Blank this one and you’re <b class="drill-red">bust</b>.
            </>
          ) : (
            'Go below 0 and it’s over.'
          )}
        </p>
      </>
    );
  },
  doneKicker: ({ bustAt }) => (bustAt ? `BUST AT ${bustAt}` : allDone()),
  figure: score,
  countsOn: true,
  progress({ rounds, over }) {
    const deltas = rounds.map(({ delta }) => delta);
    const chips = roundChips(BOBS_TARGETS.map(chipLabel), deltas, signed);
    // A bust can end the go with rounds unplayed, so the current mark is cleared from every chip
    // once it is over.
    return <ChipGrid columns={7} chips={over ? chips.map((chip) => ({ ...chip, now: false })) : chips} />;
  },
  stats: (state, best) => [score(state), ['DOUBLES HIT', allHits(state)], ['BEST', orNone(best)]],
  keys: (state) => hitKey(bobsTarget(state).segment, 2),
  end(state) {
    const { bustAt } = state;
    const hits = allHits(state);
    if (bustAt)
      return { head: `BOB’S 27 · BUST AT ${bustAt}`, result: 'BUST', third: ['REACHED', bustAt, `${hits} hit`] };
    return {
      head: 'BOB’S 27 · FINAL SCORE',
      result: grouped(state.score),
      third: ['DOUBLES HIT', hits, `${percent(hits, state.darts)}%`],
    };
  },
};
