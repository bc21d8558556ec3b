/*
 * Turns each dart into a new state, its events and, where due, a next step. A dart paints a copy
 * of the studio's raster, and a full visit passes the turn or, after the last round, leads to the
 * reveal and then the count. The paint settles before it is counted, so the winner rests on the
 * final picture. States are replaced and not changed, which keeps earlier ones fit for undo.
 */
import { BULL, isMiss, shotLabel, VISIT_DARTS } from '../../../common/dart';
import type { Random } from '../../../common/random';
import type { TurnHint } from '../../../contract/launch';
import { nextPlayer, type PageDart, type Step } from '../frame/types';
import { Paint } from './paint';
import { UNIT } from './sky';
import { type Entry, type Event, other, type Seat, type State } from './state';
import type { Studio } from './studio';

const LAST_DART_MS = 1600;
const REVEAL_MS = 3400;
/**
 * In sky units: the paint gets it times `UNIT`, the pop event gets it as it is.
 */
const SPLAT = 0.5;
const FLIGHT_MS = { plain: 90, big: 260 };

type Move = Step<State, Event>;

const fresh = (rounds: number, first: Seat, random: Random) => ({
  rounds,
  turn: first,
  first,
  round: 1,
  darts: [],
  revealing: false,
  paint: new Paint(random),
  coverage: [0, 0] as const,
  winner: null,
});

export const lobby = (rounds: number, random: Random): State => ({
  ...fresh(rounds, 0, random),
  phase: 'setup',
  names: [],
});

export const begin = (names: readonly string[], rounds: number, first: Seat, random: Random): Move => ({
  state: { ...fresh(rounds, first, random), phase: 'play', names },
  events: [{ type: 'start', seat: first }],
});

const NOTES = { pop: 'SPLAT', own: 'DOUBLE', mega: 'MEGA', gold: 'GOLDEN', rain: 'RAIN', drip: 'DRIP', miss: '' };

/** What a dart does to a copy of the board's paint. */
function act(seat: Seat, dart: PageDart, random: Random, studio: Studio, paint: Paint): [Entry['kind'], Event] {
  const { segment: number, multiplier } = dart;
  // Misses and bulls leave before a landing is sought, as that needs a number's bed.
  if (isMiss(dart)) return ['miss', { type: 'miss', seat }];
  if (number === BULL) return ['rain', { type: 'rain', seat, washes: paint.rain(other(seat)) }];
  const landing = studio.landings.of(dart);
  const balloon = studio.sky.over(number, landing);
  // The number was hit but no balloon hung there, so the dart only leaves a running dot in the
  // thrower's colour.
  if (!balloon) {
    paint.dribble(seat, landing);
    return ['drip', { type: 'drip', seat }];
  }
  const { owner, x, y, id } = balloon;
  const [gold, own, treble] = [owner === 'gold', owner === seat, multiplier === 3];
  // The first match names the hit, but the radius counts each bonus: a treble on one's own balloon
  // is a 'mega' with 0.5 × 1.41 × 1.85 ≈ 1.31. A golden one has no owner's bonus, so its treble
  // gives 0.925.
  const kind = gold ? 'gold' : treble ? 'mega' : own ? 'own' : 'pop';
  // The root of 2 in the radius doubles the area.
  const radius = SPLAT * (own ? Math.SQRT2 : 1) * (treble ? 1.85 : 1);
  const flightMs = kind === 'pop' ? FLIGHT_MS.plain : FLIGHT_MS.big;
  paint.throwSplat({
    seat,
    centre: { x, y },
    radius: radius * UNIT,
    seconds: flightMs / 1000,
    seed: Math.floor(random() * 2 ** 31),
    wedge: gold ? number : undefined,
  });
  return [kind, { type: 'pop', seat, kind, number, balloon: id, radius, flightMs }];
}

export function play(before: State, dart: PageDart, random: Random, studio: Studio): Move {
  const { turn: seat, first, round, rounds } = before;
  // Taken from the studio and not from `before`, as the studio's paint is the one that runs on
  // between darts.
  const paint = studio.paint.copy();
  const [kind, event] = act(seat, dart, random, studio, paint);
  const darts = [...before.darts, { label: shotLabel(dart), note: NOTES[kind], kind }];
  const state: State = { ...before, darts, paint };
  if (darts.length < VISIT_DARTS) return { state, events: [event] };
  const turn = other(seat);
  // A round ends when the turn comes back to whoever began: if seat 1 was first, that is after
  // seat 0's visit.
  const roundOver = turn === first;
  if (roundOver && round >= rounds) {
    const next = { pauseMs: LAST_DART_MS, step: () => reveal(state, studio) };
    return { state, events: [event], visitEnded: true, next };
  }
  const next = nextPlayer(
    (): Move => ({
      state: { ...state, turn, round: round + (roundOver ? 1 : 0), darts: [] },
      events: roundOver ? [{ type: 'round', seat: turn, round: round + 1 }] : [],
    }),
  );
  return { state, events: [event], visitEnded: true, next };
}

const reveal = (before: State, studio: Studio): Move => {
  const state = { ...before, revealing: true };
  return {
    state,
    events: [{ type: 'reveal', seat: state.turn }],
    next: { pauseMs: REVEAL_MS, step: () => finish(state, studio) },
  };
};

/** What still runs comes to its end first: the figures that decide are the ones that stay. */
function finish(before: State, studio: Studio): Move {
  const paint = studio.paint.copy();
  paint.settle();
  const coverage = paint.coverage();
  const [pink, green] = coverage;
  // The shares are rounded to one decimal, so seats closer than that can draw.
  const winner = pink === green ? null : pink > green ? 0 : 1;
  const state: State = { ...before, phase: 'over', paint, coverage, winner };
  return { state, events: [{ type: 'over', seat: winner ?? 0 }] };
}

/**
 * Treble is the hint because it widens a splat 1.85 times; 20 stands in when the sky offers no
 * number.
 */
export const aim = ({ turn: seat }: State, { sky }: Studio): TurnHint => ({
  seat,
  aim: { segment: sky.bestFor(seat) ?? 20, multiplier: 3 },
});
