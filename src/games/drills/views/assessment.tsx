/*
 * Draws the assessment, a drill of four different rounds. Each round supplies its own card,
 * figure, progress and keys, and the exported view hands the whole state to the set that
 * state.round picks. The corner, the stats and the end screen share total(state), so they show the
 * same points. Rounds count from 1, while parts and ROUND_NAMES are indexed from 0.
 */
import { range } from '../../../common/numbers';
import { grouped, NO_FIGURE } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { A_DBL, A_FIN, A_SH, type Assessment, SCORING_DARTS, total, VISITS_A_FINISH } from '../rules/assessment';
import { current, dartsLeftInVisit, visitValue } from '../rules/frame';
import { doubleLabel } from '../rules/labels';
import { DartsLeft, Dial, RingValues, Route, routeTarget } from './card-parts';
import { Figures } from './figures';
import { ChipGrid, chipLabel, DartMeter, roundChips, Stages } from './progress-parts';
import { allDone, type DrillView, type Figure, hitKey, orNone, ringKeys, scored } from './view';

const ROUND_NAMES = ['SCORING', 'DOUBLES', 'FINISHES', 'SHANGHAI'];

/**
 * Rows are visits and columns are finishes, but state.grid is indexed by finish first, so the
 * lookup runs across the way the table is drawn. Round 3 shows it as progress and the end screen
 * shows it again.
 */
function FinishGrid({ state }: { state: Assessment }) {
  const cell = (finish: number, visit: number) => {
    // A visit not yet thrown gives undefined and leaves the cell blank. That differs from 0, a
    // failed visit, which is printed and marked bad, so the flag has to be compared exactly and
    // not by truthiness.
    const flag = state.grid[finish]?.[visit];
    // The round is part of the test because rounds 2 and 4 use idx for their own lists. Without
    // it, their position could mark a cell here as the current one.
    const now = state.round === 3 && finish === state.idx && visit === state.att;
    return (
      <td key={finish} class={classes(flag === 1 && 'done', flag === 0 && 'bad', now && 'now')}>
        {now ? '•' : flag}
      </td>
    );
  };
  return (
    <table class="drill-grid">
      <thead>
        <tr>
          <th />
          {A_FIN.map((finish) => (
            <th key={finish}>{finish}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {range(0, VISITS_A_FINISH - 1).map((visit) => (
          <tr key={visit}>
            <th>V{visit + 1}</th>
            {A_FIN.map((_, finish) => cell(finish, visit))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/**
 * The parts of the view that change with the round. The rest, such as the stats and the end
 * screen, is written once for all four.
 */
type RoundView = Pick<DrillView<Assessment>, 'card' | 'figure' | 'progress' | 'keys'>;

/**
 * The dial shows parts[0], the average that counts as points, while the meter shows r1total, the
 * plain sum of the darts.
 */
const scoring: RoundView = {
  card: ({ parts, used }) => (
    <>
      <Dial kicker="ROUND 1 · SCORING · 3-DART AVERAGE" figure={parts[0].toFixed(1)} />
      <p>
        Score as much as you can. <em>Your average is your points.</em>
      </p>
      <DartsLeft count={SCORING_DARTS - used} of={SCORING_DARTS} />
    </>
  ),
  figure: scored,
  progress: ({ used, r1total }) => (
    <DartMeter used={used} limit={SCORING_DARTS}>
      {r1total} scored
    </DartMeter>
  ),
  keys: () => 'pad',
};

/**
 * The double at idx is looked up for both the card and the keys, so the lit bed and the key on
 * offer move on together.
 */
const doubles: RoundView = {
  card(state) {
    const segment = current(A_DBL, state.idx);
    return (
      <>
        <Dial
          kicker={`ROUND 2 · DOUBLES · ${state.idx + 1} OF ${A_DBL.length}`}
          figure={doubleLabel(segment)}
          target={{ segment, multiplier: 2 }}
        />
        <p>
          Three darts. <em>A point a hit.</em>
        </p>
        <DartsLeft count={dartsLeftInVisit(state)} />
      </>
    );
  },
  figure: (state) => ['HITS', visitValue(state)],
  progress: ({ r2 }) => <ChipGrid chips={roundChips(A_DBL.map(chipLabel), r2, (hits) => hits)} />,
  keys: ({ idx }) => hitKey(current(A_DBL, idx), 2),
};

/**
 * The kicker names the finish each visit starts from, and the dial shows what is left of it now.
 * If no route fits the darts in hand, routeTarget gives undefined: no bed is lit, and Route says
 * there is no finish.
 */
const finishes: RoundView = {
  card(state) {
    const finish = current(A_FIN, state.idx);
    const darts = dartsLeftInVisit(state);
    return (
      <>
        <Dial
          kicker={`ROUND 3 · FINISH ${finish} · VISIT ${state.att + 1} OF ${VISITS_A_FINISH}`}
          figure={state.rem}
          target={routeTarget(state.rem, darts)}
        />
        <p>
          Exactly, <em>on a double</em>. Every visit starts from {finish} again.
        </p>
        <Route rem={state.rem} darts={darts} />
      </>
    );
  },
  figure: scored,
  progress: (state) => <FinishGrid state={state} />,
  keys: () => 'pad',
};

/**
 * The target has no multiplier, so every ring of the number is lit, and ringKeys replaces the
 * single key of the doubles round.
 */
const shanghai: RoundView = {
  card(state) {
    const segment = current(A_SH, state.idx);
    const kicker = `ROUND 4 · SHANGHAI · ${state.idx + 1} OF ${A_SH.length}`;
    return (
      <>
        <Dial kicker={kicker} figure={`${segment}s`} target={{ segment }} />
        <RingValues />
        <DartsLeft count={dartsLeftInVisit(state)} />
      </>
    );
  },
  figure: (state) => ['MARKS', visitValue(state)],
  progress: ({ r4 }) => <ChipGrid chips={roundChips(A_SH, r4)} />,
  keys: ({ idx }) => ringKeys(current(A_SH, idx)),
};

/**
 * Keyed by state.round itself, from 1 to 4, so a new round needs an entry here as well as a name
 * in ROUND_NAMES.
 */
const ROUNDS = { 1: scoring, 2: doubles, 3: finishes, 4: shanghai };

/**
 * A round's points appear as soon as it is being played. In round 2, indexes 0 and 1 are below 2
 * and show points, while the last two show NO_FIGURE.
 */
const stageLabels = ({ parts, round }: Assessment): string[] =>
  parts.map((points, index) => `${index + 1} · ${ROUND_NAMES[index]} · ${index < round ? points : NO_FIGURE}`);

/**
 * Nothing is held back here, unlike in the stage labels, because these tiles belong to the end
 * screen.
 */
const roundFigures = ({ parts }: Assessment): Figure[] =>
  parts.map((points, index) => [`R${index + 1} · ${ROUND_NAMES[index]}`, points]);

export const assessment: DrillView<Assessment> = {
  corner: (state) => ['POINTS', grouped(total(state))],
  card: (state) => ROUNDS[state.round].card(state),
  doneKicker: allDone,
  figure: (state) => ROUNDS[state.round].figure(state),
  progress: (state) => (
    <>
      <Stages labels={stageLabels(state)} now={state.round} />
      {ROUNDS[state.round].progress(state)}
    </>
  ),
  stats: (state, best) => [
    ['TOTAL', grouped(total(state))],
    ['ROUND', `${state.round} of ${ROUND_NAMES.length}`],
    ['BEST', orNone(best)],
  ],
  keys: (state) => ROUNDS[state.round].keys(state),
  // parts[2] is round 3, where the points are finishes made, so its ceiling is one for each visit
  // at each finish.
  end: (state) => ({
    head: 'ASSESSMENT · POINTS',
    result: grouped(total(state)),
    third: ['FINISHES', `${state.parts[2]} of ${A_FIN.length * VISITS_A_FINISH}`],
    more: (
      <>
        <Figures class="drill-rounds" of={roundFigures(state)} />
        <FinishGrid state={state} />
      </>
    ),
  }),
};
