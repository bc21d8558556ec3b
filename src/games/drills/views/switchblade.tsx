/*
 * Shows a drill in which each dart of a round has its own target. The rules supply the three aims
 * and the next one, and that next aim drives the dial and the by-hand buttons. Finished rounds
 * come from scores.
 */
import { grouped } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { numberLabel } from '../rules/labels';
import { aims, nextAim, SB, type Switchblade } from '../rules/switchblade';
import { Dial } from './card-parts';
import { ChipGrid, chipLabel, roundChips, Tip } from './progress-parts';
import { allDone, type DrillView, type Figure, orNone, ringKeys, thisRound } from './view';

const total = ({ score }: Switchblade): Figure => ['TOTAL', grouped(score)];
/**
 * idx counts from 0. The cap keeps the number at the last round once idx has moved past the end.
 */
const round = ({ idx }: Switchblade): number => Math.min(SB.length, idx + 1);

export const switchblade: DrillView<Switchblade> = {
  corner: total,
  card(state) {
    // The count of darts thrown is also the index of the next aim: after one dart the kicker says
    // DART 2 and the second aim is lit.
    const thrown = state.visit.length;
    return (
      <>
        <Dial
          kicker={`ROUND ${round(state)} OF ${SB.length} · DART ${thrown + 1} AT`}
          figure={numberLabel(nextAim(state))}
          target={{ segment: nextAim(state) }}
        />
        <ol class="drill-aims">
          {aims(state).map((aim, index) => (
            <li key={index} class={classes(index < thrown && 'thrown', index === thrown && 'now')}>
              {numberLabel(aim)}
            </li>
          ))}
        </ol>
        <p>
          Only a dart in <em>its own target</em> scores.
        </p>
      </>
    );
  },
  doneKicker: allDone,
  figure: thisRound,
  progress: ({ scores }) => (
    <>
      <ChipGrid chips={roundChips(SB.map(chipLabel), scores)} />
      <Tip>
        Darts 1 and 2 at the <b>20</b>, dart 3 at the switch number.
      </Tip>
    </>
  ),
  stats: (state, best) => [total(state), ['ROUND', `${round(state)} of ${SB.length}`], ['BEST', orNone(best)]],
  keys: (state) => ringKeys(nextAim(state)),
  // Expects at least one finished round, since Math.max of nothing is -Infinity.
  end: ({ score, scores }) => ({
    head: 'ALTERNATIVE TARGETS · TOTAL',
    result: grouped(score),
    third: ['BEST ROUND', Math.max(...scores)],
  }),
};
