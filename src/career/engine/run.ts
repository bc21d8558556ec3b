// A stage's field and fixtures. Every career that begins in the same tier meets the same ones.
import { at } from '../../common/lists';
import { range, rounded } from '../../common/numbers';
import { type Random, shuffled, textRandom } from '../../common/random';
import type { CareerState, CareerWorld, FieldEntry, Pair, Stage, StageRun, Time } from '../state';
import { bookWeeks } from './calendar';
import { rulesOf } from './stages';

/**
 * Sets up what a stage is played from and tells whom the player meets next. People are known by
 * their place in the field, and the player holds place 0 because buildField puts this entry first;
 * draws, pairs and the opponent lookup rely on that. newRun settles the field first, since the
 * fixtures are drawn over its places, then merges both into a run that opponentIndex reads round
 * by round.
 */
const ME: FieldEntry = { id: 'me' };

/** `tail` says what the numbers are for. */
export const rng = ({ seed }: CareerWorld, tail: string): Random => textRandom(`${seed}|${tail}`);

/** The player first, then the stage's rivals, then others of its pool. */
export function buildField(world: CareerWorld, stage: Stage, tier: Stage): FieldEntry[] {
  const { players, rivals, stages } = world;
  const { kind, size } = rulesOf(stage);
  const pool = stages[stage]?.pool ?? 0;
  const own = rivals
    .filter((rival) => rival.stages[stage] === 1)
    .map(({ id, off }) => ({ id, avg: rounded(pool + (off[stage] ?? 0), 1), rival: true }));
  // A player's stage counts from 1 and a run's from 0: at stage 2, players with stage 3 are its
  // pool and those with stage 2 the pool below.
  const stagePool = players.filter((player) => player.stage === stage + 1);
  const below = players.filter((player) => player.stage === stage).sort((a, b) => b.avg - a.avg);
  const random = rng(world, `s${stage}|t${tier}|field`);
  const others = kind === 'knockout' ? [...stagePool, ...below] : shuffled(stagePool, random);
  return [ME, ...own, ...others.slice(0, size - 1 - own.length).map(({ id, avg }) => ({ id, avg }))];
}

/** Everybody meets everybody, by the circle method. For an even `n`. */
export function roundRobin(n: number, random: Random): Pair[][] {
  const ids = shuffled(range(0, n - 1), random);
  return range(0, n - 2).map((round) => {
    const pairs = range(0, n / 2 - 1).map((i): Pair => {
      const [a, b] = [at(ids, i), at(ids, n - 1 - i)];
      return round % 2 ? [b, a] : [a, b];
    });
    // The first id stays and the last moves in behind it: a b c d sets a against d and b against
    // c, then a d b c sets a against c and d against b. The move must follow the pairing, which
    // reads this same array.
    ids.splice(1, 0, ids.pop() as number);
    return pairs;
  });
}

const turned = (pairs: Pair[]): Pair[] => pairs.map(([a, b]) => [b, a]);

function fixtures(kind: StageRun['kind'], field: FieldEntry[], rounds: number, random: Random) {
  const places = range(0, field.length - 1);
  if (kind === 'league') {
    const once = roundRobin(field.length, random);
    // Eight entrants meet in 7 rounds, so an 8-round league ends with its first round again, sides
    // turned.
    return { kind, rounds: [...once, turned(at(once, 0))].slice(0, rounds) };
  }
  if (kind === 'school') {
    return { kind, rounds: shuffled(roundRobin(field.length, random), random).slice(0, rounds) };
  }
  if (kind === 'tour') {
    const events = range(1, rounds).map(() => ({ draw: shuffled(places, random) }));
    return { kind, events, points: places.map(() => 0), best: places.map(() => ''), eventLog: [] };
  }
  const seeded = places.sort((a, b) => (at(field, b).avg ?? 0) - (at(field, a).avg ?? 0));
  const draw = shuffled(seeded, random);
  return { kind, draw, alive: [...draw] };
}

/** A replay keeps its field, and gets new fixtures. */
export function newRun(
  world: CareerWorld,
  { run, startTier, real }: Pick<CareerState, 'startTier' | 'real'> & { run?: StageRun },
  stage: Stage,
  attempt: number,
  now: Time,
): StageRun {
  const { kind, rounds } = rulesOf(stage);
  const field = run?.stage === stage ? run.field : buildField(world, stage, startTier);
  // The attempt is part of the seed text, so a replay draws anew, while the field's seed leaves it
  // out.
  const random = rng(world, `s${stage}|t${startTier}|a${attempt}|fixtures`);
  return {
    stage,
    attempt,
    field,
    round: 0,
    results: [],
    done: false,
    outcome: null,
    ...fixtures(kind, field, rounds, random),
    ...(real && { weeks: bookWeeks(real, stage, now) }),
  };
}

const partner = (order: readonly number[]): number | null => {
  const place = order.indexOf(0);
  // Neighbours in the order meet, and `^ 1` flips between them: 6 gives 7, and 7 gives 6. A player
  // who is no longer in the order has no partner.
  return (place < 0 ? undefined : order[place ^ 1]) ?? null;
};

/** The place in the field of the player's next opponent; none when the run is over. */
export function opponentIndex(run: StageRun): number | null {
  if (run.done) return null;
  if (run.kind === 'tour') return partner(run.events[run.round]?.draw ?? []);
  if (run.kind === 'knockout') return partner(run.alive);
  return partner(run.rounds[run.round]?.flat() ?? []);
}
