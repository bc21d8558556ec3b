/*
 * Shows a drill whose rounds have two steps: a first visit builds a multiplier, and a second visit
 * scores what it multiplies. The field step switches the card, the figure and the by-hand input
 * between the two. Finished rounds are read from scores, which runs parallel to the list of
 * numbers.
 */
import { shortLabel } from '../../../common/dart';
import { sum } from '../../../common/numbers';
import { grouped, NO_FIGURE } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { result } from '../rules';
import { current, dartsLeftInVisit, visitValue } from '../rules/frame';
import { type PowerPlay, PP } from '../rules/powerplay';
import { Dial, GoldPill } from './card-parts';
import { ChipGrid } from './progress-parts';
import { type DrillView, dartCount, NONE, orNone, ringKeys, scored } from './view';

const num = (state: PowerPlay): number => current(PP, state.idx);

function LoadUp({ state }: { state: PowerPlay }) {
  return (
    <>
      <Dial kicker="LOAD UP ON THE" figure={`${num(state)}s`} target={{ segment: num(state) }} />
      <p>
        Single 1, double 2, treble 3. <em>Your total is the multiplier</em> for the next visit.
      </p>
      <strong class="drill-loaded">×{state.mult}</strong>
    </>
  );
}

/**
 * WORTH is worked out live from the visit so far: 60 scored with a multiplier of 5 shows 300.
 */
function ScoreBig({ state }: { state: PowerPlay }) {
  // Darts that added nothing to the multiplier have a v of 0 and are left out of the list.
  const loaded = state.load.filter(({ v }) => v).map(({ d }) => shortLabel(d));
  return (
    <>
      <div class="drill-product">
        <div>
          <p class="pl-kicker">MULTIPLIER</p>
          <strong class="drill-loaded">×{state.mult}</strong>
          <small>{`${loaded.join(' + ')} on the ${num(state)}s`}</small>
        </div>
        <span>×</span>
        <div>
          <p class="pl-kicker">SCORE</p>
          <strong>{visitValue(state)}</strong>
          <small>{dartCount(dartsLeftInVisit(state))} to come</small>
        </div>
      </div>
      <GoldPill label="WORTH" value={grouped(visitValue(state) * state.mult)} />
    </>
  );
}

/**
 * The length check keeps out the -Infinity that Math.max gives for an empty list. On a tie indexOf
 * finds the earlier round: scores of 120, 300 and 300 name the second number.
 */
function bestNumber({ scores }: PowerPlay): string {
  const top = Math.max(...scores);
  return scores.length ? `${PP[scores.indexOf(top)]} · ${grouped(top)}` : NONE;
}

export const powerplay: DrillView<PowerPlay> = {
  // Steps count from 1 and the list from 0, hence the added 1.
  strip: (state) => (
    <ol class="drill-steps">
      {[`Load up on ${num(state)}s`, 'Score big'].map((text, index) => (
        <li key={index} class={classes(index + 1 === state.step && 'now')}>
          <span class="pl-badge">{index + 1}</span> {text}
        </li>
      ))}
    </ol>
  ),
  card: (state) => (state.step === 1 ? <LoadUp state={state} /> : <ScoreBig state={state} />),
  // In step 1 the value of the visit is the multiplier itself, so it is written with × and not as
  // a score.
  figure: (state) => (state.step === 1 ? ['MULTIPLIER', `×${visitValue(state)}`] : scored(state)),
  // A played round that scored 0 still shows its 0, as orNone replaces only null and undefined.
  progress: ({ idx, scores }) => (
    <ChipGrid
      chips={PP.map((label, index) => ({
        label,
        small: index < idx ? orNone(scores[index]) : NO_FIGURE,
        look: index < idx && 'done',
        now: index === idx,
      }))}
    />
  ),
  stats: (state, best) => [
    ['TOTAL', grouped(sum(state.scores))],
    ['BEST NUMBER', bestNumber(state)],
    ['YOUR BEST', orNone(best)],
  ],
  // Loading takes darts in one number, so its rings are enough. Any dart can score in step 2,
  // which needs the full pad.
  keys: (state) => (state.step === 1 ? ringKeys(num(state)) : 'pad'),
  end: (state) => ({
    head: 'POWER PLAY · TOTAL',
    result: grouped(sum(state.scores)),
    third: ['RESULT', result(state).text],
  }),
};
