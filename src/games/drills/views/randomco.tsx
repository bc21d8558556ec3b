/*
 * Shows rounds of checkouts, with one target from each difficulty band per round. Targets and
 * results are flat lists in playing order, so a round and a place within it are turned into an
 * index by arithmetic on the number of bands. The chips of the current round, the chips of all
 * rounds and the totals by band rest on that layout.
 */
import { range } from '../../../common/numbers';
import { current, dartsLeftInVisit } from '../rules/frame';
import { band, type RandomCheckout, RC_BANDS, RC_ROUNDS, round } from '../rules/randomco';
import { DartsLeft, Dial, Route, routeTarget } from './card-parts';
import { type Chip, ChipGrid } from './progress-parts';
import { allDone, type DrillView, orNone, scored } from './view';

const BANDS = RC_BANDS.length;

function targetChips(state: RandomCheckout): Chip[] {
  return RC_BANDS.map(([, name], place) => {
    // Rounds count from 1. With three bands, round 4 starts at (4 - 1) × 3 = 9 and its places read
    // 9, 10 and 11.
    const index = (round(state) - 1) * BANDS + place;
    const label = current(state.targets, index);
    const ok = state.results[index];
    // Undefined means not played yet and false means missed, so this test has to come before the
    // one for success.
    if (ok === undefined) return { label, small: name, now: index === state.idx };
    return { label, small: `${name} ${ok ? '✓' : '✗'}`, look: ok ? 'done' : 'bad' };
  });
}

function roundChip(state: RandomCheckout, label: number): Chip {
  // The slice is shorter than BANDS while the round is unfinished and empty before it begins.
  const played = state.results.slice((label - 1) * BANDS, label * BANDS);
  const checkouts = played.filter(Boolean).length;
  const small = label <= round(state) ? `${checkouts}/${BANDS}` : undefined;
  if (played.length < BANDS) return { label, small, now: label === round(state) };
  // One checkout is enough for done; only a round without any is bad.
  return { label, small, look: checkouts ? 'done' : 'bad' };
}

/**
 * The remainder gives the band: results of hit, miss, hit, hit count 2, 0 and 1.
 */
const checkoutsByBand = ({ results }: RandomCheckout): number[] =>
  RC_BANDS.map((_, place) => results.filter((ok, index) => ok && index % BANDS === place).length);

export const randomco: DrillView<RandomCheckout> = {
  corner: ({ score }) => ['CHECKOUTS', `${score}/30`],
  // Has to be the same number as the dial's figure in the card.
  score: ({ rem }) => rem,
  card(state) {
    const { rem } = state;
    const darts = dartsLeftInVisit(state);
    return (
      <>
        <Dial
          kicker={`ROUND ${round(state)} OF ${RC_ROUNDS} · ${band(state)}`}
          figure={rem}
          target={routeTarget(rem, darts)}
        />
        <p>
          left from <b>{current(state.targets, state.idx)}</b> · one visit, finish on a double
        </p>
        <Route rem={rem} darts={darts} />
        <DartsLeft count={darts} />
      </>
    );
  },
  doneKicker: allDone,
  figure: scored,
  progress: (state) => (
    <>
      <ChipGrid chips={targetChips(state)} />
      <ChipGrid chips={range(1, RC_ROUNDS).map((label) => roundChip(state, label))} />
    </>
  ),
  stats: (state, best) => [
    ['CHECKOUTS', `${state.score} of 30`],
    ['ROUND', `${round(state)} of ${RC_ROUNDS}`],
    ['BEST', orNone(best, (value) => `${value} / 30`)],
  ],
  keys: () => 'pad',
  end: (state) => ({
    head: 'RANDOM CHECKOUT · CHECKOUTS OF 30',
    result: `${state.score}/30`,
    third: ['EASY · MED · HARD', checkoutsByBand(state).join(' · ')],
  }),
};
