// What may be seen of a game. Every screen reads it through these, so that nothing hidden can reach one by mistake.
import { at, countOf } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { ROUNDS } from './logic';
import type { Ballot, ShipState, Tally } from './state';

export const JOB_LINE = 'Job: land one dart in 1, 2, 3, 4 or 5 this round';
export const NO_JOB = 'No job this round';

/**
 * One round of the log joined with the hidden records of the same round number. Ballots are cut
 * down to voter, choice, `re` and `timeout`, since the round is already given here.
 */
export interface RevealedRound {
  round: number;
  leaks: number[];
  tally: Tally;
  job: number | null;
  /**
   * True only when there is a job and its holder is the seat that sat out. With no job it is
   * false, even if `sitOut` is null as well.
   */
  jobSatOut: boolean;
  jobDone: boolean;
  out: number | null;
  ballots: Pick<Ballot, 'voter' | 'choice' | 're' | 'timeout'>[];
}

export interface Reveal {
  fizzlers: { id: number; leak: number }[];
  catches: number[];
  rounds: RevealedRound[];
  /** By seat: the ballots that named it, and those with which it named a Fizzler. */
  votesFor: number[];
  fizzVotes: number[];
  /**
   * This and the two below are lists because level seats share the honour.
   */
  sharpestEye: number[];
  topPumper: number[];
  smoothest: number[];
}

/** The seats among these whose figure is the best. */
function bestOf(among: readonly number[], figures: readonly number[], best: (...all: number[]) => number): number[] {
  // Ties are all kept: figures 3, 5, 5 with `Math.max` give seats 1 and 2. With no seats to choose
  // from, the result is an empty list.
  const figure = best(...among.map((seat) => at(figures, seat)));
  return among.filter((seat) => figures[seat] === figure);
}

/** Everything, once the game is over. */
export function finalReveal(state: ShipState): Reveal {
  const { n, hidden, log, ballastOn, byPlayer } = state;
  const { fizz, leakNum, jobs, ballots } = hidden;
  const all = range(0, n - 1);
  const fizzlers = all.filter((seat) => fizz[seat]);
  const crew = all.filter((seat) => !fizz[seat]);
  const votesFor = all.map((seat) => countOf(ballots, ({ choice }) => choice === seat));
  // Stays 0 for a Fizzler's seat, so only crew can score here. Ballots for nobody and missing
  // votes fail the number test, while revote and timed-out ballots count like the others.
  const fizzVotes = all.map((seat) =>
    countOf(
      ballots,
      ({ voter, choice }) => !fizz[seat] && voter === seat && typeof choice === 'number' && !!fizz[choice],
    ),
  );
  // The lists and tallies are copied, so changing the result leaves the state as it was.
  // `sharpestEye` drops a best figure of 0, which would otherwise name the whole crew when none of
  // them ever voted for a Fizzler.
  return {
    fizzlers: fizzlers.map((id) => ({ id, leak: leakNum[id] ?? 0 })),
    catches: [...hidden.catches],
    rounds: log.map(({ round, tally, sitOut, out }) => {
      const job = ballastOn ? (jobs[round] ?? null) : null;
      return {
        round,
        leaks: [...(hidden.leaksBy[round] ?? [])],
        tally: { ...tally },
        job,
        jobSatOut: job !== null && job === sitOut,
        jobDone: !!hidden.jobDone[round],
        out,
        ballots: ballots
          .filter((ballot) => ballot.round === round)
          .map(({ voter, choice, re, timeout }) => ({ voter, choice, re, timeout })),
      };
    }),
    votesFor,
    fizzVotes,
    sharpestEye: bestOf(crew, fizzVotes, Math.max).filter((seat) => at(fizzVotes, seat) > 0),
    topPumper: bestOf(all, byPlayer, Math.max),
    smoothest: bestOf(fizzlers, votesFor, Math.min),
  };
}

/** What everybody may see. */
export function publicView(state: ShipState) {
  const { players, n, dpv, target, puffs, round, phase, cur, dartsLeft, sitOut, byPlayer, roundDarts } = state;
  const { roundPuffs, order, usual, review, peeked, vote, log, leakSize, ballastOn, nFizz, need } = state;
  const { over, winner, how, notice } = state;
  const last = (of: number) => of === ROUNDS;
  // Fields are picked by name, so a new field of the state stays off the screens until it is added
  // here. Of the open vote only the seats that have voted are given, not their choices, and
  // `hidden` is read only through `finalReveal` once the game is over.
  return {
    ...LabCommon.clone({ n, dpv, target, puffs, round, phase, cur, dartsLeft, sitOut, byPlayer, roundDarts }),
    ...LabCommon.clone({ roundPuffs, order, usual, review, peeked, leakSize, ballastOn, nFizz, need }),
    over,
    winner,
    how,
    notice,
    rounds: ROUNDS,
    names: players.map(({ name }) => name),
    vote: vote && {
      voters: [...vote.voters],
      choices: [...vote.choices],
      voted: Object.keys(vote.cast).map(Number),
      re: vote.re,
    },
    log: log.map((entry) => {
      // The last round's `out` is withheld here even after the end; `reveal` tells it then. The
      // entry's `sitOut` is not passed on at all.
      const { round: of, tally, vote: first, revote, out } = LabCommon.clone(entry);
      return { round: of, tally, vote: first, revote, out: last(of) ? null : out };
    }),
    reveal: over ? finalReveal(state) : null,
  };
}

export type PublicView = ReturnType<typeof publicView>;

export const roundText = ({ round, rounds }: Pick<PublicView, 'round' | 'rounds'>): string =>
  round ? `Round ${round} of ${rounds}` : 'Warm-up';

/** A seat's own card: four lines that look alike for every role. Null before the cards are dealt. */
export function privateView(state: ShipState, seat: number, jobRound = Math.max(1, state.round)): string[] | null {
  // The cards are dealt while `round` is still 0, so `jobRound` starts from 1 by default and that
  // first card already shows the job of round 1.
  const { round, phase, hidden, players, ballastOn } = state;
  if (round === 0 && phase !== 'deal') return null;
  const isFizzler = hidden.fizz[seat];
  // Finds the first other Fizzler only. A lone Fizzler gets a dash, as the crew do.
  const partner = isFizzler ? players.find((_, other) => other !== seat && hidden.fizz[other]) : undefined;
  const hasJob = !isFizzler && ballastOn && jobRound >= 1 && hidden.jobs[jobRound] === seat;
  return [
    `You are ${isFizzler ? 'a FIZZLER' : 'CREW'}`,
    isFizzler ? `Your leak number: ${hidden.leakNum[seat]}` : 'Your number: -',
    `Partner: ${partner?.name.toUpperCase() ?? '-'}`,
    hasJob ? JOB_LINE : NO_JOB,
  ];
}
