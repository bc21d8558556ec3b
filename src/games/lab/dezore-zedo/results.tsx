/*
 * Builds the results sheet of a finished game from its state and the final reveal. Both sides are
 * placed as teams, first or second, with each player's own puffs as the score. Below the rows
 * comes the story of the game, with its honours and an account of each round, including the roles,
 * jobs and ballots that were secret during play.
 */
import { range } from '../../../common/numbers';
import { counted, dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import type { Choice, ShipState } from './state';
import { finalReveal, type Reveal, type RevealedRound } from './views';

/**
 * The fallback also covers an empty list, which joins to an empty string.
 */
const namesOf = (state: ShipState, seats: readonly number[], none: string): string =>
  seats.map((seat) => nameOf(state, seat)).join(', ') || none;

function verdict({ winner, how, target, puffs }: ShipState): string {
  const won = how === 'catches' ? 'The crew caught the Fizzlers' : `The Big Wobble reached ${target} puffs`;
  // The Fizzlers win only when time runs out after round 4, so one line is enough for them.
  const line = winner === 'crew' ? won : 'Four rounds and the balloon never filled';
  return `${line} · balloon ${puffs} of ${target}`;
}

function jobText(state: ShipState, { job, jobSatOut, jobDone }: RevealedRound): string {
  // The order of the checks matters: a round without a job comes first, then a holder who sat out,
  // who is not marked as having failed.
  if (job === null) return 'off';
  return `${nameOf(state, job)}${jobSatOut ? ' (sat out)' : jobDone ? ' ✓ did it' : ' ✗'}`;
}

const choiceText = (state: ShipState, choice: Choice): string =>
  choice === 'nobody' ? 'Nobody' : choice === null ? 'no vote' : nameOf(state, choice);

function RoundStory({ state, of }: { state: ShipState; of: RevealedRound }) {
  const { round, leaks, tally, out, ballots } = of;
  // Compared with null because seat 0 is a valid seat and would fail a plain truth test.
  const caught = out !== null && state.hidden.fizz[out];
  return (
    <div>
      <p>
        <b>ROUND {round}</b>
        {` · leaks: ${namesOf(state, leaks, 'none')} · patched ${tally.patched} · ballast job: ${jobText(state, of)}`}
        {out !== null && ` · voted out: ${nameOf(state, out)}${caught ? ' (caught!)' : ''}`}
      </p>
      {ballots.length > 0 && (
        <small>
          {ballots
            .map(({ voter, choice, re, timeout }) => {
              // A seat can appear twice in one round, once for each vote, so the second ballot is
              // marked.
              const from = `${nameOf(state, voter)}${re ? ' (re-vote)' : ''}`;
              return `${from} → ${choiceText(state, choice)}${timeout ? ' (timer)' : ''}`;
            })
            .join(' · ')}
        </small>
      )}
    </div>
  );
}

/** More rows than these need the sheet's whole width. */
const BESIDE_SEATS = 6;

function Story({ state, reveal }: { state: ShipState; reveal: Reveal }) {
  const honours = [
    ['Sharpest Eye', reveal.sharpestEye],
    ['Top Pumper', reveal.topPumper],
    ['Smoothest Fizzler', reveal.smoothest],
  ] as const;
  return (
    <div class={classes('dz-story', state.n <= BESIDE_SEATS && 'lk-beside')}>
      <dl>
        {honours.map(([honour, seats]) => (
          <div key={honour}>
            <dt>{honour}</dt>
            <dd class={classes(seats.length > 2 && 'many')}>{namesOf(state, seats, '-')}</dd>
          </div>
        ))}
      </dl>
      {reveal.rounds.map((of) => (
        <RoundStory key={of.round} state={state} of={of} />
      ))}
    </div>
  );
}

export function results(state: ShipState): GameResults {
  const { n, winner, byPlayer, players } = state;
  const reveal = finalReveal(state);
  // Undefined means that the seat is crew; the code below tells the sides apart by this alone.
  const leakOf = (seat: number) => reveal.fizzlers.find(({ id }) => id === seat)?.leak;
  // True when both halves agree: a crew seat with a crew win, or a Fizzler with a Fizzler win.
  const won = (seat: number) => (leakOf(seat) === undefined) === (winner === 'crew');
  const seats = range(0, n - 1);
  // Fizzlers are listed first and the crew after them in seat order, whichever side won.
  const listed = [...reveal.fizzlers.map(({ id }) => id), ...seats.filter((seat) => leakOf(seat) === undefined)];
  return {
    kicker: winner === 'crew' ? 'CREW WIN' : 'FIZZLERS WIN',
    title: winner === 'crew' ? 'UP, UP AND AWAY!' : 'FIZZLED!',
    sub: verdict(state),
    noFirst: true,
    rows: listed.map((seat) => {
      const leak = leakOf(seat);
      return {
        rank: leak === undefined ? 'C' : 'F',
        name: nameOf(state, seat),
        color: colorOf(state, seat),
        value: leak === undefined ? 'CREW' : `FIZZLER · leak ${leak}`,
        sub: dotted(`${byPlayer[seat]} puffs`, `${counted(reveal.votesFor[seat] ?? 0, 'vote')} against`),
      };
    }),
    extra: <Story state={state} reveal={reveal} />,
    finish: seats.map((seat) => ({ seat, placed: won(seat) ? 1 : 2, score: byPlayer[seat] })),
    board: players.map(({ name }, seat) => ({ name, win: won(seat), score: byPlayer[seat] ?? 0 })),
    delay: 1200,
  };
}
