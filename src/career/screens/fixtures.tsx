// Every round of a run, played and to come.
import type { ComponentChildren } from 'preact';
import { classes } from '../../ui/classes';
import { eventOfRound, STAGES } from '../engine/stages';
import type { CareerState, FixtureResult, FloorRun, LeagueRun, Pair } from '../state';
import { nameOf } from './people';

/**
 * The names and `legs` share one order, so the first number belongs to the first name.
 */
interface FixtureProps {
  names: [string, string];
  /** As played, or none yet. */
  legs?: Pair;
  /**
   * Takes precedence over `legs`: a walkover shows "W/O" even when a score is there.
   */
  wo?: boolean;
  mine?: boolean;
}

/**
 * The sign of the difference marks the winner. Without legs it is 0, and neither side is marked.
 */
function Fixture({ names: [first, second], legs, wo, mine }: FixtureProps) {
  const ahead = legs ? legs[0] - legs[1] : 0;
  return (
    <li class={classes(mine && 'me')}>
      <span class={classes(ahead > 0 && 'won')}>{first}</span>
      <b>{wo ? 'W/O' : legs ? `${legs[0]}–${legs[1]}` : 'v'}</b>
      <span class={classes(ahead < 0 && 'won')}>{second}</span>
    </li>
  );
}

/**
 * The note "NEXT" also picks the highlight, so rewording it at a caller means changing the
 * comparison here.
 */
function Block({ title, note, children }: { title: string; note: string | false; children: ComponentChildren }) {
  return (
    <section class={classes('rir-round', note === 'NEXT' && 'next')}>
      <h3>
        {title}
        {note && <small>{note}</small>}
      </h3>
      <ul>{children}</ul>
    </section>
  );
}

/**
 * Places are indexes into `run.field`, and place 0 is the player, which is how their own fixtures
 * are found and marked.
 */
function LeagueRounds({ run }: { run: LeagueRun }) {
  const name = (place: number) => nameOf(run.field[place]?.id ?? '');
  return run.rounds.map((pairs, round) => {
    const results: FixtureResult[] | undefined = run.results[round];
    const title =
      run.kind === 'school' ? `MATCH ${round + 1} · DAY ${eventOfRound(run.stage, round) + 1}` : `ROUND ${round + 1}`;
    // Dart School draws the others' matches on the day.
    const shown = run.kind === 'school' && !results ? pairs.filter((pair) => pair.includes(0)) : pairs;
    // Results bring their own pairs and replace the planned ones. The planned pairs are given the
    // same shape, with no legs, so that one loop draws both.
    return (
      <Block key={round} title={title} note={results ? 'PLAYED' : round === run.round && 'NEXT'}>
        {(results ?? shown.map((p) => ({ p, legs: undefined, wo: false }))).map(({ p, legs, wo }) => (
          <Fixture key={p[0]} names={[name(p[0]), name(p[1])]} legs={legs} wo={wo} mine={p.includes(0)} />
        ))}
      </Block>
    );
  });
}

/**
 * A floor event shows just the player's first match and, once it is played, the overall winner and
 * the points gained.
 */
function FloorEvents({ run, matches }: { run: FloorRun; matches: CareerState['matches'] }) {
  return run.events.map(({ draw }, event) => {
    const played = run.eventLog[event];
    // The attempt has to match as well, or a repeated stage would show the results of an earlier
    // try. These legs are drawn as they come, under the player's name first.
    const mine = matches.find(
      ({ stage, attempt, round }) => stage === run.stage && attempt === run.attempt && round === event,
    );
    // Opponents are neighbours in the draw, and `^ 1` swaps an even index with the odd one after
    // it: a player at 4 meets 5, and one at 5 meets 4.
    const opponent = run.field[draw[draw.indexOf(0) ^ 1] ?? 0]?.id ?? '';
    // The title turns legs to win into a length: first to 4 is best of 7.
    const toWin = STAGES[run.stage]?.toWinBy[event] ?? 0;
    return (
      <Block
        key={event}
        title={`FLOOR EVENT ${event + 1} · BEST OF ${2 * toWin - 1}`}
        note={played ? `+${played.myPts} PTS` : event === run.round && 'NEXT'}
      >
        <Fixture names={[nameOf('me'), nameOf(opponent)]} legs={mine?.legs} wo={mine?.wo} mine />
        {played && (
          <li class="winner">
            <span>Winner</span>
            <b>{nameOf(played.winner)}</b>
          </li>
        )}
      </Block>
    );
  });
}

/**
 * The kind tells the two runs apart for TypeScript too. Matches go just to the floor events, since
 * league results already hold the player's legs.
 */
export function Fixtures({ run, matches }: { run: LeagueRun | FloorRun; matches: CareerState['matches'] }) {
  return (
    <div class="rir-rounds">
      {run.kind === 'tour' ? <FloorEvents run={run} matches={matches} /> : <LeagueRounds run={run} />}
    </div>
  );
}
