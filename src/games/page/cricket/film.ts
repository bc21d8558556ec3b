// One ball, from the bowler's run-up to the fielder's hands, as both views show it. Where the striker's stumps stand
// is the origin; the bowler comes from −z. All times are seconds of the film.
import { clamp } from '../../../common/numbers';
import { lerp, smoothStep } from '../../scene/easing';
import type { Delivery } from './state';

export interface Point {
  x: number;
  y: number;
  z: number;
}

export type Kind = 'wicket' | 'six' | 'four' | 'run' | 'leave';

/** Runs that make a four and a six of a visit. */
export const FOUR = 10;
export const SIX = 40;

export const RELEASE_S = 1.25;
export const CONTACT_S = 1.87;
const TO_BAT_S = CONTACT_S - RELEASE_S;
export const FLIGHT_S: Record<Kind, number> = { wicket: 0.1, leave: 0.22, run: 1.1, four: 1.9, six: 2.5 };
const HOLD_S: Record<Kind, number> = { wicket: 2.6, leave: 1.5, run: 1.5, four: 1.5, six: 2.2 };

export const PITCH_CENTRE_Z = -8;
const BALL_RADIUS = 0.075;
const BOUNCE_Z = -5.2;
const HIT_AT: Point = { x: 0.1, y: 0.62, z: -1.35 };
const STUMPS_AT: Point = { x: 0.02, y: 0.5, z: 0 };
const PAST_THE_BAT: Point = { x: 0.25, y: 0.75, z: -1.2 };
const GLOVES_AT: Point = { x: 0.1, y: 0.85, z: 2.5 };
/** How a ball comes to rest behind the stumps that it has broken. */
const ROLL = { landsS: 0.34, drag: 2.2 };
const { sin, cos, abs, max, PI } = Math;

export interface Ball extends Delivery {
  kind: Kind;
  /** Where the bat sends it, on the ground. */
  way: { x: number; z: number };
  end: Point;
  /** How high a six goes. */
  arc: number;
  outcomeS: number;
  endS: number;
}

export function kindOf({ wickets, runs }: Pick<Delivery, 'wickets' | 'runs'>): Kind {
  if (wickets > 0) return 'wicket';
  if (runs >= SIX) return 'six';
  if (runs >= FOUR) return 'four';
  return runs > 0 ? 'run' : 'leave';
}

export function ballOf(delivery: Delivery): Ball {
  const kind = kindOf(delivery);
  const number = max(0, delivery.count - 1);
  const angle = 1.15 * sin(2.7 * number + 1);
  const way = { x: sin(angle), z: -cos(angle) };
  const boundary = kind === 'six' || kind === 'four';
  const length = kind === 'six' ? 49 + 4 * (number % 3) : boundary ? 41.5 : 12 + 1.6 * (delivery.runs % 7);
  const from = boundary ? { x: 0, z: PITCH_CENTRE_Z } : HIT_AT;
  const shot = { x: from.x + way.x * length, y: kind === 'six' ? 2.2 : 0.08, z: from.z + way.z * length };
  const outcomeS = CONTACT_S + FLIGHT_S[kind];
  return {
    ...delivery,
    kind,
    way,
    end: kind === 'wicket' ? STUMPS_AT : kind === 'leave' ? GLOVES_AT : shot,
    arc: 15 + 3 * (number % 3),
    outcomeS,
    endS: outcomeS + HOLD_S[kind],
  };
}

function place(at: Point, x: number, y: number, z: number): void {
  at.x = x;
  at.y = y;
  at.z = z;
}

/** Down onto the pitch and up again. */
function bowled(at: Point, { kind }: Ball, from: Point, share: number): void {
  const to = kind === 'wicket' ? STUMPS_AT : kind === 'leave' ? PAST_THE_BAT : HIT_AT;
  const bounce = (BOUNCE_Z - from.z) / (to.z - from.z);
  const y =
    share < bounce
      ? lerp(from.y, BALL_RADIUS, (share / bounce) ** 1.6)
      : BALL_RADIUS + (to.y - BALL_RADIUS) * sin((PI / 2) * ((share - bounce) / (1 - bounce)));
  place(at, lerp(from.x, to.x, share), y, lerp(from.z, to.z, share));
}

function struck(at: Point, { kind, end, arc }: Ball, after: number): void {
  const share = clamp(after / FLIGHT_S[kind], 0, 1);
  if (kind === 'wicket') {
    const on = (1 - Math.exp(-ROLL.drag * after)) / ROLL.drag;
    const hop = after - ROLL.landsS;
    const y = hop < 0 ? lerp(STUMPS_AT.y, BALL_RADIUS, (after / ROLL.landsS) ** 1.5) : BALL_RADIUS;
    place(at, STUMPS_AT.x + 0.6 * on, y + (hop > 0 ? 0.14 * Math.exp(-5 * hop) * abs(sin(11 * hop)) : 0), 3 * on);
    return;
  }
  const from = kind === 'leave' ? PAST_THE_BAT : HIT_AT;
  const along = kind === 'four' || kind === 'run' ? 1 - (1 - share) ** 1.8 : share;
  const [hops, hop] = kind === 'four' ? [3, 0.9] : [2, 0.5];
  let y = BALL_RADIUS + abs(sin(hops * PI * share)) * hop * (1 - share);
  if (kind === 'leave') y = lerp(from.y, end.y, share);
  if (kind === 'six') y = lerp(from.y, end.y, share) + arc * sin(PI * share ** 0.9);
  place(at, lerp(from.x, end.x, along), y, lerp(from.z, end.z, along));
}

/** Puts `at` where the ball is. `from` is where it left the bowler's hand. */
export function moveBall(at: Point, ball: Ball, from: Point, seconds: number): void {
  if (seconds < CONTACT_S) bowled(at, ball, from, clamp((seconds - RELEASE_S) / TO_BAT_S, 0, 1));
  else struck(at, ball, seconds - CONTACT_S);
}

/** The bat at rest, lifted behind the batter. */
export const GUARD = -0.35;
const MEETS = 0.25;

/** The angle of the bat about the batter's shoulders: 0 hangs down, and it swings up to the positive side. */
export function batAngle({ kind }: Ball, seconds: number): number {
  const s = seconds - (CONTACT_S - 0.3);
  if (kind === 'leave') return GUARD - 0.9 * smoothStep((s + 0.3) / 0.4);
  const gentle = kind === 'run';
  if (s < 0) return GUARD - (gentle ? 0.5 : 1.25) * smoothStep((seconds - 1.12) / 0.45);
  const top = gentle ? -0.85 : -1.6;
  const finish = gentle ? 1.2 : 2.5;
  if (s < 0.12) return top - 0.08 * sin((PI / 2) * (s / 0.12));
  if (s < 0.3) return top - 0.08 + (MEETS - top + 0.08) * ((s - 0.12) / 0.18) ** 2.2;
  if (s < 0.64) return MEETS + (finish - MEETS) * (1 - (1 - (s - 0.3) / 0.34) ** 2.4);
  return finish - 0.14 * (1 - Math.exp(-5 * (s - 0.64)));
}
