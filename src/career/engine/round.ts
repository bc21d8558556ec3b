// The player's match is one of many: here the others of its round are played, one after another from one source.
import { at } from '../../common/lists';
import { rounded } from '../../common/numbers';
import type { Random } from '../../common/random';
import type { BotProfile } from '../../contract/launch';
import type { CareerWorld, FixtureResult, FloorRun, KnockoutRun, LeagueRun, Pair, Reached, TourRun } from '../state';
import { avgOf, match } from '../thrower/simulate';
import { prof } from './data';
import { TOUR_POINTS, toWinOf } from './stages';

/** Pauses after each match, so that whoever asked may draw a frame. */
export type Steps<Result> = Generator<void, Result>;

const LEAST_AVERAGE = 15;
/** What the winner of each of a floor event's rounds has reached, and what the next round is called. */
const FLOOR_ROUNDS: readonly [Reached, string][] = [
  ['l16', 'Last 16'],
  ['qf', 'Quarter-final'],
  ['sf', 'Semi-final'],
  ['f', 'Final'],
  ['w', ''],
];

const turned = ([a, b]: Pair): Pair => [b, a];
const winner = ({ p, legs }: Pick<FixtureResult, 'p' | 'legs'>): number => (legs[0] > legs[1] ? p[0] : p[1]);

function* pairsOf(order: readonly number[]): Generator<Pair> {
  for (let i = 0; i < order.length; i += 2) yield [at(order, i), at(order, i + 1)];
}

function simMatch(world: CareerWorld, run: LeagueRun | FloorRun | KnockoutRun, p: Pair, random: Random): FixtureResult {
  const thrower = (place: number) => prof(world, at(run.field, place), run.stage);
  const { legs, stats } = match(thrower(p[0]), thrower(p[1]), toWinOf(run), random);
  return { p, legs, avg: [rounded(avgOf(stats[0]), 1), rounded(avgOf(stats[1]), 1)] };
}

/** A round of fixtures. `mine` is the player's result, the player first. */
export function* playRound(
  world: CareerWorld,
  run: LeagueRun | KnockoutRun,
  mine: FixtureResult,
  random: Random,
): Steps<FixtureResult[]> {
  const results: FixtureResult[] = [];
  const pairs = run.kind === 'knockout' ? pairsOf(run.alive) : (run.rounds[run.round] ?? []);
  for (const pair of pairs) {
    if (!pair.includes(0)) {
      results.push(simMatch(world, run, pair, random));
      yield;
    } else if (pair[0] === 0 || run.kind === 'knockout') results.push(mine);
    else results.push({ ...mine, p: turned(mine.p), legs: turned(mine.legs), avg: mine.avg && turned(mine.avg) });
  }
  return results;
}

export const winnersOf = (results: readonly FixtureResult[]): number[] => results.map(winner);

export interface FloorEvent {
  /** By place in the field. */
  reached: Reached[];
  winner: number;
  mine: TourRun;
}

/** A floor event: the player's opener is `mine`, the later matches are thrown at the average shown in it. */
export function* playFloorEvent(
  world: CareerWorld,
  run: FloorRun,
  mine: FixtureResult,
  shift: number,
  random: Random,
): Steps<FloorEvent> {
  const player: BotProfile = { avg: Math.max(LEAST_AVERAGE, mine.avg?.[0] ?? 0), traits: {}, k: 1 };
  const reached = run.field.map((): Reached => 'r1');
  const games: TourRun['games'] = [];
  let left = run.events[run.round]?.draw ?? [];
  let title = '';

  for (const [reach, next] of FLOOR_ROUNDS) {
    const through: number[] = [];
    for (const pair of pairsOf(left)) {
      if (!pair.includes(0)) {
        through.push(winner(simMatch(world, run, pair, random)));
        yield;
      } else if (!title) through.push(winner(mine));
      else {
        const rival = pair[0] || pair[1];
        const entry = at(run.field, rival);
        const { legs } = match(player, prof(world, entry, run.stage, shift), toWinOf(run), random);
        const won = legs[0] > legs[1];
        games.push({ round: title, opp: entry.id, won, legs });
        through.push(won ? 0 : rival);
        yield;
      }
    }
    for (const place of through) reached[place] = reach;
    left = through;
    title = next;
  }
  const champion = at(left, 0);
  const mineReached = at(reached, 0);
  return {
    reached,
    winner: champion,
    mine: { reached: mineReached, pts: TOUR_POINTS[mineReached], games, winner: at(run.field, champion).id },
  };
}
