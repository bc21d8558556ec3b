/*
 * Shows a climb through a list of doubles up to the bull, where a missed turn drops the player
 * back to the last locked one. The position idx picks the target, the dial's arc and the by-hand
 * button, while safe marks the place to fall back to. The chosen darts per double and hits to lock
 * shape the wording throughout.
 */
import { BULL } from '../../../common/dart';
import { visitValue } from '../rules/frame';
import { doubleLabel } from '../rules/labels';
import {
  DARTS_PER_DOUBLE,
  doubleAt,
  expert,
  HITS_TO_LOCK,
  LOCKDOWN_TARGETS,
  type Lockdown,
  pct,
  visitsAllowed,
} from '../rules/lockdown';
import { Dial } from './card-parts';
import { ChipGrid } from './progress-parts';
import { choicesOf, type DrillView, hitKey, orNone } from './view';

const settingsText = (state: Lockdown): string =>
  expert(state) ? 'EXPERT' : `${state.per} DARTS A DOUBLE · LOCK ON ${state.lock}`;

const labelAt = (idx: number): string => doubleLabel(doubleAt(idx));

function Explanation({ state }: { state: Lockdown }) {
  const visits = visitsAllowed(state);
  // Gives false when only one visit is allowed, which renders as nothing. The tries count from 0,
  // so tries of 1 with 3 visits reads "Visit 2 of 3".
  const visitAt = (target: string) => visits > 1 && `Visit ${state.tries + 1} of ${visits} at ${target}. `;
  // The bull ends the drill, so the text on locking and dropping back does not apply to it.
  if (doubleAt(state.idx) === BULL) {
    return (
      <p>
        One <em>bullseye</em> finishes it. <br />
        {visitAt('the bull')}
      </p>
    );
  }
  // With nothing locked yet, safe is null and the fall goes to the first target.
  return (
    <p>
      One hit moves you on. <em>{state.lock === 1 ? 'Every hit locks it' : 'Two hits locks it'}</em> as your safe point.{' '}
      <br />
      {visitAt('this double')}Miss with all {state.per === 3 ? 'three' : state.per} and you drop back to{' '}
      {labelAt(state.safe ?? 0)}.
    </p>
  );
}

export const lockdown: DrillView<Lockdown> = {
  tag: (state) => `DOUBLES · ${settingsText(state)}`,
  card: (state) => (
    <>
      <Dial
        inside
        kicker="YOUR TARGET"
        figure={labelAt(state.idx)}
        target={{ segment: doubleAt(state.idx), multiplier: 2 }}
        arc={state.idx / LOCKDOWN_TARGETS.length}
      />
      <Explanation state={state} />
    </>
  ),
  figure: (state) => ['HITS', visitValue(state)],
  // The final target is left off the grid. A locked chip turns gold even when it is also done,
  // since ChipGrid puts locked before look.
  progress: ({ idx, safe }) => (
    <ChipGrid
      columns={10}
      chips={LOCKDOWN_TARGETS.slice(0, -1).map((label, index) => ({
        label,
        look: index < idx && 'done',
        now: index === idx,
        locked: index === safe,
      }))}
    />
  ),
  // A safe point of 0 is a real one, the first target, and still gets its label because orNone
  // tests for null and not for falsy values.
  stats: (state, best) => [
    ['SAFE POINT', orNone(state.safe, labelAt)],
    ['DARTS · HIT %', `${state.darts} · ${pct(state)}%`],
    ['BEST', orNone(best, String)],
  ],
  keys: ({ idx }) => hitKey(doubleAt(idx), 2),
  end: (state) => ({
    head: `LOCKDOWN COMPLETE · ${settingsText(state)}`,
    result: `${state.darts} darts`,
    third: ['DOUBLES HIT', `${pct(state)}%`, `${state.tally.hit}/${state.tally.thrown}`],
  }),
  // Expert sets both settings in one choice, so picking it can also change the row above.
  settings: () => [
    { label: 'Darts per double', choices: choicesOf('ldPer', DARTS_PER_DOUBLE) },
    {
      label: 'Hits to lock',
      choices: [...choicesOf('ldLock', HITS_TO_LOCK), ['Expert · 3 darts, lock on 2', { ldPer: 3, ldLock: 2 }]],
    },
  ],
};
