import { Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { easeOutCubic, heading, lerp, smoothStep, wrapAngle } from '../../../scene/easing';
import type { SceneClock } from '../../../scene/timers';
import type { Bush, Bushes } from './bushes';
import type { Effects } from './effects';
import type { Gardener } from './gardener';
import { type Runner, SEATED_SIZE, type Sitters } from './geese';
import { HOME, PATH, polar } from './layout';

const TURN = 2 * Math.PI;
const GOOSE_PATH = 3.67;
/** No nearer to a bush than this is the way round it told. */
const STANDS_AT = 0.001;
const USUAL_LAP_S = 3.6;
/** From the first honk until the run, and from the run's end until she sits again. */
const START_S = 0.55;
const BACK = { restS: 0.05, hopS: 0.6 };
const MOST_SPILLED = 18;
const FLAP_EVERY_S = 0.4;
/** When she takes up the hunt, and how close behind she comes, in radians. */
const HUNT = { afterS: 0.3, gap: 0.66 };
/** Out of her bush. */
const RISE = { from: -1.6, by: 2.2 };
const RUN_PHASE_PER_S = 15;
const TAG = 'chase';

export interface Cast {
  clock: SceneClock;
  bushes: Bushes;
  effects: Effects;
  gardener: Gardener;
  runner: Runner;
  sitters: Sitters;
}

interface Terms {
  lobby?: boolean;
  lapS?: number;
}

interface ChaseOptions extends Terms {
  /** The apples that stay in the basket. */
  keep: number;
  honks(): void;
  flaps(): void;
}

/** Away from the goose, and in a game always home in the end: which way round, how far, and for how long. */
export function planRun(from: number, bush: number, { lobby, lapS = USUAL_LAP_S }: Terms = {}) {
  const towards = wrapAngle(bush - from);
  const way = towards > STANDS_AT ? -1 : 1;
  const home = (((way * (HOME - from)) % TURN) + TURN) % TURN;
  const lap = lobby ? TURN : home < 0.9 * Math.PI ? home + TURN : home;
  const gap = clamp(Math.abs(towards), 0.25, Math.PI);
  return { way, lap, gap, seconds: lapS * Math.max(0.75, lap / TURN) };
}

/** How long it takes in all. */
export const chaseS = (run: { seconds: number }): number => START_S + run.seconds + BACK.restS + BACK.hopS;

/** The goose bursts out, hunts the gardener round the pond and goes back to her bush. */
export function chase(cast: Cast, bush: Bush, options: ChaseOptions): number {
  const { clock, bushes, effects, gardener, runner, sitters } = cast;
  const { keep, honks, flaps } = options;
  const { at, angle } = bush;
  const { angle: from, out } = gardener;
  const run = planRun(from, angle, options);
  const { way, lap, gap, seconds } = run;
  const edge = polar(angle, GOOSE_PATH);

  sitters.leave(bush);
  runner.visible = true;
  runner.running = false;
  runner.flap = runner.honk = 1;
  runner.position.set(at.x, RISE.from, at.z);
  runner.face(gardener.at);
  bushes.rustle(bush, 1, 3.2);
  effects.leaves(at.x, 0.9, at.z, 34, 1.4);
  effects.feathers(at.x, 1.4, at.z, 14);
  honks();

  const film = (delayS: number, lastsS: number, step: (share: number) => void, end?: () => void) =>
    clock.tween({ tag: TAG, delayS, seconds: lastsS, step, end });
  film(0, 0.45, (share) => {
    runner.position.y = RISE.from + RISE.by * easeOutCubic(share) + 0.4 * Math.sin(Math.PI * share);
    runner.scale.setScalar(lerp(SEATED_SIZE, 1, share));
  });
  const spill = () => {
    const { basket, character } = gardener;
    character.flailT = START_S + seconds;
    character.bT = 0;
    effects.spill(basket.position, Math.min(MOST_SPILLED, basket.load - keep));
    basket.load = Math.min(keep, basket.load);
  };
  clock.later(0.25, spill, TAG);
  const hop = (share: number) => {
    runner.position.lerpVectors(at, edge, smoothStep(share)).y = 0.55 * (1 - share) + 0.7 * Math.sin(Math.PI * share);
    runner.yaw = heading(edge.x - at.x, edge.z - at.z);
  };
  film(0.45, 0.4, hop, flaps);

  let ranS = 0;
  let flappedS = 0;
  const hunt = (share: number) => {
    const stepS = share * seconds - ranS;
    ranS += stepS;
    gardener.chased = share < 1;
    const now = from + way * lap * lerp(share, smoothStep(share), 0.35);
    gardener.move(now, lerp(out, PATH, smoothStep(6 * share)), RUN_PHASE_PER_S * stepS);
    if (ranS < HUNT.afterS) return;
    const behind = now - way * (HUNT.gap + (gap - HUNT.gap) * Math.exp(-3 * (ranS - HUNT.afterS)));
    polar(behind, GOOSE_PATH, 0, runner.position);
    runner.yaw = heading(way * Math.cos(behind), way * Math.sin(behind));
    runner.running = share < 1;
    runner.flap = Math.max(runner.flap, 0.75);
    if (ranS - flappedS < FLAP_EVERY_S) return;
    flappedS = ranS;
    effects.feathers(runner.position.x, 1.4, runner.position.z, 1);
    flaps();
  };
  film(START_S, seconds, hunt, () => (gardener.character.flailT = 0));

  const left = new Vector3();
  const homeS = START_S + seconds + BACK.restS;
  const lastHonk = () => {
    runner.honk = 1;
    runner.flap = 0.8;
    left.copy(runner.position);
    honks();
  };
  clock.later(homeS, lastHonk, TAG);
  const hopBack = (share: number) => {
    runner.position.lerpVectors(left, at, smoothStep(share)).y = 0.5 * share + 0.9 * Math.sin(Math.PI * share);
    runner.scale.setScalar(lerp(1, SEATED_SIZE, share));
    runner.yaw = -Math.PI / 2;
  };
  film(homeS, BACK.hopS, hopBack, () => {
    runner.visible = false;
    bushes.rustle(bush, 0.6, 2.5);
    effects.leaves(at.x, 1, at.z, 12, 0.8);
    sitters.seat(bush, 1);
    if (options.lobby) sitters.sink(bush);
  });
  return chaseS(run);
}

/** At once, wherever they are: nobody runs on the spot after it. */
export function endChase({ clock, gardener, runner }: Cast): void {
  clock.clear(TAG);
  runner.visible = false;
  gardener.chased = false;
  gardener.character.flailT = 0;
}
