/*
 * Holds the rules as functions from one state to the next, with the events to show and, where play
 * goes on by itself, a timed next step. A turn starts with an empty wave, and its next step lets
 * the ducks out. Each dart goes through play, which hands over to endWave once no duck flies or no
 * dart is left. From there either another wave follows on the darts that remain, or endGo picks
 * another go, the next player, the next round or the end.
 */
import { BULL, shotLabel, VISIT_DARTS } from '../../../common/dart';
import { at, countOf } from '../../../common/lists';
import type { Random } from '../../../common/random';
import type { TurnHint } from '../../../contract/launch';
import { nextPlayer, type PageDart, type Step } from '../frame/types';
import type { Duck, Event, Player, State } from './state';

export const ROUNDS = 3;
/** By round, the sizes from which a wave's is drawn. */
const WAVE_SIZES = [
  [1, 1, 2],
  [1, 2, 2, 3],
  [1, 2, 3, 3],
];
/**
 * Both point lists are read by multiplier less one, so a treble takes the third entry and the
 * inner bull the second.
 */
const POINTS = [100, 200, 300];
const BULL_POINTS = [250, 500];
const MOST_FACTOR = 3;

const TURN_MS = 1900;
const AGAIN_MS = 1700;
const NEXT_WAVE_MS = 1800;
const GO_END_MS = 2900;

type Move = Step<State, Event>;

/** What a hit is multiplied by when it is this many in a row. */
export const factorAt = (streak: number): number => Math.min(MOST_FACTOR, 1 + 0.5 * Math.max(0, streak - 1));

const flying = ({ st }: Duck): boolean => st === 'fly';

export const lobby = (): State => ({
  phase: 'setup',
  players: [],
  round: 1,
  cur: 0,
  visitNo: 0,
  visitHits: 0,
  waveNo: 0,
  wave: [],
  speed: 1,
  darts: VISIT_DARTS,
  lastHit: '—',
});

/**
 * Without a wave there is nothing to aim at. Once all ducks of a wave are down or gone, the hint
 * falls back to the bull.
 */
export function aim({ cur, wave }: State): TurnHint | null {
  if (!wave.length) return null;
  const duck = wave.find(flying);
  return { seat: cur, aim: duck ? { segment: duck.num, multiplier: 3 } : { segment: BULL, multiplier: 2 } };
}

/**
 * The set drops repeats, so two ducks of a wave never share a number. The count must stay within
 * 20, or the loop would not end.
 */
function drawNumbers(count: number, random: Random): number[] {
  const numbers = new Set<number>();
  while (numbers.size < count) numbers.add(1 + Math.floor(random() * 20));
  return [...numbers];
}

function startWave(state: State, random: Random): Move {
  const { round, visitNo, darts } = state;
  // A wave is never larger than the darts left, so that it can be cleared. In round 2 with two
  // darts left, 1, 2, 2 remain to draw from, and a pair comes two times out of three.
  const sizes = WAVE_SIZES[round - 1]?.filter((size) => size <= darts) ?? [];
  const size = sizes[Math.floor(random() * sizes.length)] ?? darts;
  const wave = drawNumbers(size, random).map((num) => ({ num, st: 'fly' as const }));
  // Extra goes speed the ducks up by at most 1 in all. The second extra go of round 3 gives 1 +
  // 0.7 + 0.24 = 1.94.
  const speed = 1 + 0.35 * (round - 1) + Math.min(1, 0.12 * visitNo);
  return { state: { ...state, wave, speed, waveNo: state.waveNo + 1 }, events: [{ type: 'wave' }] };
}

/** Its ducks take this long to fly in, but a dart counts at once. */
const waveAfter = (ms: number, state: State, random: Random) => nextPlayer(() => startWave(state, random), ms);

function startTurn(before: State, random: Random): Move {
  const state = { ...before, visitNo: 0, visitHits: 0, darts: VISIT_DARTS, wave: [] };
  return { state, events: [{ type: 'turn' }], next: waveAfter(TURN_MS, state, random) };
}

export function begin(names: readonly string[], random: Random): Move {
  const players = names.map((name) => ({ name, score: 0, hits: 0, ducks: 0, streak: 0, best: 0 }));
  return startTurn({ ...lobby(), phase: 'play', players }, random);
}

const withPlayer = (state: State, change: (player: Player) => Partial<Player>): Player[] =>
  state.players.map((player, seat) => (seat === state.cur ? { ...player, ...change(player) } : player));

/**
 * A go whose darts all hit earns another one, so even the last player's go in the last round isn't
 * the last then.
 */
const isLastGo = ({ visitHits, cur, players, round }: State): boolean =>
  visitHits < VISIT_DARTS && cur + 1 === players.length && round === ROUNDS;

/** Another go for a player whose darts all shot a duck, else the next player. */
function endGo(state: State, random: Random): Move {
  // Comes before the test for the end and the change of player, since a full set of hits keeps the
  // same player on.
  if (state.visitHits === VISIT_DARTS) {
    const again = { ...state, visitNo: state.visitNo + 1, visitHits: 0, darts: VISIT_DARTS, wave: [] };
    return { state: again, events: [{ type: 'again' }], next: waveAfter(AGAIN_MS, again, random) };
  }
  if (isLastGo(state)) return { state: { ...state, phase: 'over', wave: [] }, events: [{ type: 'over' }] };
  if (state.cur + 1 < state.players.length) return startTurn({ ...state, cur: state.cur + 1 }, random);
  return startTurn({ ...state, cur: 0, round: state.round + 1 }, random);
}

/**
 * Appends to the list of events that play began. All ducks of the wave count towards the player's
 * ducks, shot or not, which gives the number that hits can be measured against.
 */
function endWave(before: State, events: Event[], random: Random): Move {
  const escaped = countOf(before.wave, flying);
  const state: State = {
    ...before,
    wave: before.wave.map((duck) => (flying(duck) ? { ...duck, st: 'gone' } : duck)),
    players: withPlayer(before, ({ ducks, streak }) => ({
      ducks: ducks + before.wave.length,
      streak: escaped ? 0 : streak,
    })),
  };
  events.push(escaped ? { type: 'escaped', ducks: escaped } : { type: 'bagged', ducks: state.wave.length });
  // Darts are left only if every duck is down, so nothing has escaped on this path. Two ducks shot
  // with two of three darts leave a wave of one for the third.
  if (state.darts) return { state, events, next: waveAfter(NEXT_WAVE_MS, state, random) };
  const next = nextPlayer(() => endGo(state, random), GO_END_MS);
  return { state, events, visitEnded: true, next: { ...next, passesTurn: !isLastGo(state) } };
}

export function play(before: State, dart: PageDart, random: Random): Move {
  const { segment, multiplier } = dart;
  const lastHit = shotLabel(dart);
  const named = before.wave.findIndex((duck) => flying(duck) && duck.num === segment);
  // A bull takes the first duck still flying. A number whose duck is already down finds none and
  // counts as a miss.
  const duck = named < 0 && segment === BULL ? before.wave.findIndex(flying) : named;
  // A copy, so the changes below leave the state before the dart as it was.
  const state: State = { ...before, darts: before.darts - 1, lastHit };
  const events: Event[] = [{ type: 'shot' }];
  if (duck < 0) {
    state.players = withPlayer(before, () => ({ streak: 0 }));
    events.push({ type: 'miss', label: lastHit });
  } else {
    const streak = at(before.players, before.cur).streak + 1;
    const factor = factorAt(streak);
    // The streak counts this hit too: a treble as the second hit in a row gives 300 × 1.5 = 450.
    // From the fifth hit on the factor stays at 3.
    const points = Math.round(at(segment === BULL ? BULL_POINTS : POINTS, multiplier - 1) * factor);
    state.visitHits++;
    state.wave = before.wave.map((other, index) => (index === duck ? { ...other, st: 'hit' } : other));
    state.players = withPlayer(before, ({ score, hits, best }) => ({
      score: score + points,
      hits: hits + 1,
      streak,
      best: Math.max(best, streak),
    }));
    events.push({ type: 'hit', duck, points, factor, label: lastHit, big: multiplier === 3 || segment === BULL });
  }
  return state.darts && state.wave.some(flying) ? { state, events } : endWave(state, events, random);
}
