/*
 * Shows hedgehogs crossing the road in 3D, as a lobby, a game or a final party. `play`, `restore`
 * and `focus` set whose turn it is and at which clock the traffic stands; moves such as `hop` and
 * `boing` queue timed beats and return their length in milliseconds. A move writes its target to
 * `#cells` at once, ahead of what is seen, so that `#free` can cut it short and put the hedgehog
 * where it was bound. `animate` runs with the frames: it lays the ground around the camera, then
 * updates traffic, hedgehogs, effects and camera.
 */
import { Vector3 } from 'three';
import { clamp, range } from '../../../common/numbers';
import { happens, lerp, sineBump, smoothStep } from '../../scene/easing';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { rowInfo, START } from './road';
import { filmTime } from './scene/bubble';
import { Effects } from './scene/effects';
import { Hog, landing, UP_THE_ROAD } from './scene/hedgehog';
import { Lanes } from './scene/lanes';
import { CELL, groundY, WATER_Y, xOf, zOf } from './scene/layout';
import { Distance, Gate, postBox, Sun, Verges } from './scene/scenery';
import { STEP_S, Traffic } from './scene/traffic';
import type { Bump, Hedgehog, Row, Square } from './state';

/**
 * The tuples are the arguments that `cb` hands on. `onHop` counts from 1 within one move, so a
 * leap of three calls it with 1, 2 and 3.
 */
type RoadCalls = {
  onHop: [seat: number, hop: number];
  onLeap: [];
  onBoing: [];
  onSplash: [];
  onShield: [];
  onBubble: [];
  onPop: [];
  onLights: [];
  onTrain: [];
  onFinish: [];
  onCelebrate: [];
};

/**
 * The order of `hogs` gives the seats. `rowAt` has to give the same answer for a row throughout a
 * game, since `play` keeps the first one.
 */
interface Opening {
  hogs: readonly { name: string; color: string; shield: number }[];
  rowAt: (row: number) => Row;
  finishRow: number | null;
  /** Whether the ground warns of what is dangerous. */
  glow: boolean;
}

/** One part of a moment: `step` is given the share of its time that has passed. */
interface Beat {
  /**
   * `start` comes once, when the beat's turn arrives, and may be left out, as may `step`. A beat
   * without either is just a pause.
   */
  seconds: number;
  start?: () => void;
  step?: (share: number) => void;
}

/**
 * The `hedgehog` model is indispensable: `#open` throws without it.
 */
const SETTING: Setting = {
  base: './zedodod-azor-assets/',
  models: ['hedgehog', 'milkfloat', 'bus', 'tractor', 'riverlog', 'crossinglight', 'toytrain'],
  pictures: [],
  exposure: 1.1,
  haze: '#b9dfae',
  fog: { near: 34, far: 74 },
  lens: { fov: 40, near: 0.5, far: 220, rate: 3.2, minAspect: 1.5, minUprightAspect: 0.72 },
};
const LOBBY_COLORS = ['#ff4b4b', '#2f9bff', '#ffd22e', '#3fd47c', '#ff78cf'];
/**
 * Five different columns for five seats, so nobody shares a square and `#gather` leaves them all
 * at full size in the middle.
 */
const LOBBY_COLS = [1, 3, 0, 4, 2];
const LOBBY_STEP_S = 1.15;
const LOBBY_SEED = 5;
/** Works each row out once. */
function remembered(rowAt: Opening['rowAt']): Opening['rowAt'] {
  // The map belongs to the returned function, so a new game starts with an empty one and cannot
  // meet rows of the last road.
  const rows = new Map<number, Row>();
  return (row) => {
    const known = rows.get(row) ?? rowAt(row);
    rows.set(row, known);
    return known;
  };
}
const lobbyRow = remembered((row) => rowInfo(LOBBY_SEED, row, 'all'));
/** Rows in sight behind and before the one that the camera is at. */
const SEEN = { behind: 5, before: 19 };
/**
 * Counted from the square of whoever is up, not from the camera. These rows also decide whether a
 * step sounds lights or waits for a train.
 */
const WARNED = { behind: 2, before: 9 };
/** Beside a tablet's open pad the whole crowd of the lobby has room; in play, the one who throws needs it. */
const SQUARE = { below: 1.4, fov: 33 };
/**
 * The peak of a flight by number of hops. Index 0 is out of reach, as `hop` clamps the count to 1
 * to 3.
 */
const FLIGHT_HEIGHT = [0, 1.05, 1.75, 2.6];
const ABOVE = new Vector3(0, 0.9, 0);

/**
 * Scratch space that the next use overwrites. What has to last through a beat, such as `from` and
 * `to`, is a vector of its own.
 */
const place = new Vector3();

/** Hedgehogs on their way across a meadow full of traffic. */
export class RoadScene extends GameScene<RoadCalls> {
  readonly #effects: Effects;
  readonly #lanes = new Lanes();
  readonly #traffic: Traffic;
  readonly #verges = new Verges();
  readonly #distance = new Distance();
  readonly #gate = new Gate();
  readonly #sun = new Sun();
  #hogs: Hog[] = [];
  /**
   * Where the hedgehogs belong, by seat like `#hogs`. During a move this is already the target
   * square, while `base` is still on its way.
   */
  #cells: { row: number; col: number }[] = [];
  #rowAt = lobbyRow;
  #finishRow: number | null = null;
  #glow = false;
  /**
   * Moods, sizes, the camera, the warnings and the traffic left out around the winner all hang on
   * this, so it is set before `#gather`, `#lay` or `#warn` runs.
   */
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /** Who throws, or whom the last party is for. */
  #up = 0;
  /** Whether the dart's number steers, as it does in all but a hop-off. */
  #steered = true;
  #winners: readonly number[] = [];
  /** The row that the ground in sight was laid for. */
  #laidAt = Number.NaN;
  #lobbyS = 0;

  constructor(private readonly stage: Stage<RoadCalls>) {
    super(stage);
    // The effects come first, because the traffic shares their pool of puffs. `lobby` comes last,
    // because it needs all the parts in place.
    this.#effects = new Effects(!!stage.options.light);
    this.#traffic = new Traffic(stage.models, this.#effects.puffs);
    this.world.add(this.#sun, this.#distance, this.#lanes, this.#verges, this.#gate, this.#traffic, this.#effects);
    this.world.add(postBox());
    this.lobby();
  }

  lobby(): void {
    // `#open` puts everybody on the start square; the loop below then spreads them over the
    // columns before `#stand` moves them there.
    this.#open(LOBBY_COLORS.map((color) => ({ name: '', color, shield: 0 })));
    this.#mode = 'lobby';
    this.#rowAt = lobbyRow;
    this.#finishRow = null;
    this.#glow = false;
    for (const [seat, hog] of this.#hogs.entries()) {
      hog.mood = 'lobby';
      this.#cells[seat] = { row: 0, col: LOBBY_COLS[seat] ?? 2 };
    }
    this.#stand();
    this.#relay(0);
  }

  play({ hogs, rowAt, finishRow, glow }: Opening): void {
    this.#open(hogs);
    this.#mode = 'play';
    this.#rowAt = remembered(rowAt);
    this.#finishRow = finishRow;
    this.#glow = glow;
    this.#stand();
    this.#relay(0);
  }

  override get sights() {
    return { hog: this.#hogs[this.#up] };
  }

  /** Straight to a position, with nothing moving and nothing heard. */
  restore(players: readonly Hedgehog[], up: number, steered = true): void {
    // Drops the beats still waiting, with their callbacks; otherwise a hop under way would go on
    // and be heard after the jump.
    this.clock.clear();
    this.#effects.sweepUp();
    // Also leads back out of the final, so `#gather` shows those who were hidden there.
    this.#mode = 'play';
    this.#up = up;
    this.#steered = steered;
    this.#cells = players.map(({ row, col }) => ({ row, col }));
    for (const [seat, hog] of this.#hogs.entries()) {
      hog.shields = players[seat]?.shield ?? 0;
      // `#gather` leaves a happy hedgehog happy during play, so this mood lasts beyond the finish.
      hog.mood = players[seat]?.finished ? 'happy' : 'waits';
      hog.rest();
    }
    // The clock has to be set before `#stand`, which asks for the height of the ground, and so of
    // a log, at the traffic's clock.
    this.#relay(players[up]?.t ?? 0);
    this.#stand();
    this.#aim(this.#hogs[up]);
    // Without this the camera would travel from the old position to the one just aimed at.
    this.camera.snap();
  }

  /** Shows the road as this hedgehog's clock has it. */
  focus(seat: number, clock: number, steered = true): number {
    this.#up = seat;
    this.#steered = steered;
    this.#relay(clock);
    this.#gather();
    const hog = this.#hogs[seat];
    if (hog) this.#effects.ring(hog.base, hog.color, 1.4);
    return 500;
  }

  /**
   * Goes to the given square with one to three hops; a negative number goes back. Squat, flight
   * and landing of three hops take 170 + 680 + 280 = 1130 ms.
   */
  hop(seat: number, [row, col]: Square, hops: number): number {
    const hog = this.#free(seat);
    if (!hog) return 0;
    const back = hops < 0;
    const count = clamp(Math.abs(hops), 1, 3);
    // A clone, because the flight moves `base` itself. `#free` has to come before, since it may
    // put the hedgehog on another square.
    const from = hog.base.clone();
    const to = this.#spot(row, col);
    // Going back, it keeps its face up the road. Otherwise it turns towards the target, but less
    // than fully: as far sideways as ahead gives about 35 degrees instead of 45.
    const yaw = back ? UP_THE_ROAD : Math.atan2(0.7 * (to.x - from.x), to.z - from.z);
    const height = FLIGHT_HEIGHT[count] ?? 1;
    const trail = this.#effects.trail(hog.color);
    let counted = 0;
    // Set before the first beat, so a move that cuts this one short finds the landing square here.
    this.#cells[seat] = { row, col };
    return this.#run(hog, [
      {
        seconds: 0.17,
        start: () => {
          hog.yaw = yaw;
        },
        step: (share) => {
          hog.squash = 1 - 0.3 * smoothStep(share);
        },
      },
      {
        seconds: 0.4 + 0.14 * (count - 1),
        start: () => {
          if (count === 3) this.cb('onLeap');
          this.#effects.dust(from, 4);
          // The cell has changed already, but the others make room only now, when the hedgehog
          // leaves the ground.
          this.#gather();
        },
        step: (share) => {
          hog.base.lerpVectors(from, to, share);
          trail(place.copy(hog.base).setY(hog.base.y + hog.air + 0.5));
          // A parabola from 0 back to 0 with its top at half time: 4 × 2.6 × 0.5 × 0.5 = 2.6 for
          // three hops. `base` stays on the straight line below.
          hog.air = 4 * height * share * (1 - share);
          hog.squash = 1 + 0.1 * sineBump(share);
          hog.lean = -clamp(to.x - from.x, -2, 2) * 0.16 * sineBump(share);
          // Three hops roll forward and two spin. The backward roll is left for a single hop back.
          if (count === 3) hog.flip = -2 * Math.PI * smoothStep(share);
          else if (count === 2) hog.twist = 2 * Math.PI * smoothStep(share);
          else if (back) hog.flip = 2 * Math.PI * smoothStep(share);
          // A loop rather than a single test, so one long frame still calls back for each hop.
          // Three hops count at shares of about 0.332, 0.666 and 0.999; the small allowance keeps
          // rounding from losing the last.
          while (counted < count && share >= (counted + 1) / count - 0.001) {
            counted++;
            this.cb('onHop', seat, counted);
            place.lerpVectors(from, to, counted / count).y += 0.4;
            if (!back && count > 1) this.#effects.figures.rise(String(counted), place, { size: 0.55 });
          }
        },
      },
      this.#landing(hog, to, { start: () => count === 3 && this.camera.jolt(0.12) }),
    ]);
  }

  miss(seat: number): number {
    const hog = this.#free(seat);
    if (!hog) return 0;
    const step = (share: number) => {
      // Two swings that fade with the time left, so it ends straight. Its square does not change.
      hog.twist = 0.5 * Math.sin(4 * Math.PI * share) * (1 - share);
      hog.squash = 1 - 0.06 * sineBump(share);
    };
    return this.#run(hog, [{ seconds: 0.5, step }]);
  }

  /** The traffic's next step. */
  step(clock: number): number {
    const near = this.#near();
    const seconds = this.#traffic.step(clock, near);
    // A step lasts longer than `STEP_S` only for a train, and then the lights are not sounded as
    // well.
    if (seconds > STEP_S) this.cb('onTrain');
    else if (this.#traffic.warns(near)) this.cb('onLights');
    // After the traffic's step, since the warnings are worked out for its new clock.
    this.#warn();
    return Math.round(1000 * seconds);
  }

  /** As fast as the log under it. */
  carry(seat: number, [row, col]: Square): void {
    const hog = this.#free(seat);
    if (!hog) return;
    const to = this.#spot(row, col);
    // Height and depth are the target's from the start, so only the column slides. It takes
    // `STEP_S`, as long as a plain step of the traffic.
    const from = to.clone().setX(hog.base.x);
    this.#cells[seat] = { row, col };
    this.#run(hog, [{ seconds: STEP_S, step: (share) => hog.base.lerpVectors(from, to, smoothStep(share)) }]);
  }

  shield(seat: number, count: number): number {
    const hog = this.#hogs[seat];
    // Only a gain is shown and heard. A count that is equal or lower is stored quietly and returns
    // 0.
    const more = !!hog && count > hog.shields;
    if (hog) hog.shields = count;
    if (!more) return 0;
    this.#effects.sparkle(place.copy(hog.base).add(ABOVE), 16);
    this.cb('onShield');
    return 600;
  }

  /** Curled up, it rolls back to the last grass, and its hat comes after it. */
  boing(seat: number, [row, col]: Square, kind: Bump['kind']): number {
    const hog = this.#free(seat);
    if (!hog) return 0;
    const splash = kind === 'splash';
    const from = hog.base.clone();
    // In the water it first sinks to 0.9 below the surface; on the road the roll starts where it
    // was hit.
    const low = splash ? from.clone().setY(WATER_Y - 0.9) : from;
    const to = this.#spot(row, col);
    // One more than the cells it goes back, from 2 to 4. Two cells give 3 bounces, and the roll
    // below takes 0.42 + 0.2 × 3 = 1.02 s.
    const bounces = clamp(Math.round(Math.abs(to.z - from.z) / CELL) + 1, 2, 4);
    this.#cells[seat] = { row, col };
    const fall: Beat = splash
      ? {
          seconds: 0.34,
          start: () => {
            this.cb('onSplash');
            this.#effects.splash(from);
            this.camera.jolt(0.12);
          },
          step: (share) => {
            hog.base.lerpVectors(from, low, smoothStep(share));
            hog.flip = 1.2 * share;
          },
        }
      : {
          seconds: 0.24,
          start: () => {
            this.cb('onBoing');
            this.#effects.stars(place.copy(from).add(ABOVE), 16);
            this.#effects.ring(from, '#ffe14d', 1.9);
            this.camera.jolt(0.2);
          },
          step: (share) => {
            hog.squash = 1 - 0.5 * sineBump(share);
            hog.air = 0.5 * share;
            hog.hatY = 0.5 * share;
          },
        };
    return this.#run(hog, [
      fall,
      {
        seconds: 0.42 + 0.2 * bounces,
        start: () => this.#gather(),
        step: (share) => {
          // The absolute value folds the sine into as many arcs as there are bounces, each
          // touching the ground in between.
          const bounce = Math.abs(Math.sin(Math.PI * share * bounces));
          hog.base.lerpVectors(low, to, share);
          // Out of the water within the first third of the way, so that it does not roll on below
          // the ground.
          if (splash) hog.base.y = lerp(low.y, to.y, Math.min(1, 3 * share));
          hog.air = (splash ? sineBump(share) : 0.3 * (1 - share)) + bounce * (1.1 - 0.6 * share);
          // Whole turns, so it arrives upright: 3 bounces make 4 turns.
          hog.flip = 2 * Math.PI * (bounces + 1) * share;
          hog.squash = 0.8 + 0.2 * bounce;
          hog.hatY = splash ? 0 : 0.5 + 0.5 * sineBump(share) - 0.5 * smoothStep(share);
          // A step knows its share but not the time of the frame, so a thirtieth of a second
          // stands for it.
          if (splash && happens(15, 1 / 30)) this.#effects.drip(place.copy(hog.base).add(ABOVE));
        },
      },
      this.#landing(hog, to, {
        seconds: 0.55,
        start: () => this.#effects.stars(place.copy(to).add(ABOVE), 5),
        step: (share) => {
          hog.twist = 0.6 * Math.sin(5 * Math.PI * share) * (1 - share);
        },
      }),
    ]);
  }

  /** Its bubble takes it over to the next grass, and bursts. */
  bubble(seat: number, [row, col]: Square): number {
    const hog = this.#free(seat);
    if (!hog) return 0;
    const from = hog.base.clone();
    const to = this.#spot(row, col);
    this.#cells[seat] = { row, col };
    // At least one, so there is a shield to burst and the decrement at the landing cannot go below
    // 0.
    hog.shields = Math.max(1, hog.shields);
    return this.#run(hog, [
      {
        seconds: 0.3,
        start: () => {
          this.cb('onBubble');
          this.#gather();
        },
        step: (share) => {
          hog.air = 0.5 * smoothStep(share);
        },
      },
      {
        seconds: 1.25,
        step: (share) => {
          hog.base.lerpVectors(from, to, smoothStep(share));
          // Starts from the 0.5 that the first beat reached, rises over the middle of the way and
          // comes back near 0.5, from where the next beat lowers it.
          hog.air = 0.5 + 1.2 * sineBump(smoothStep(share)) + 0.05 * Math.sin(14 * share);
          hog.lean = 0.14 * Math.sin(9 * share);
          hog.twist = 0.3 * Math.sin(5 * share);
        },
      },
      {
        seconds: 0.3,
        step: (share) => {
          hog.air = 0.5 * (1 - smoothStep(share));
        },
      },
      this.#landing(hog, to, {
        start: () => {
          hog.shields--;
          this.cb('onPop');
          this.#effects.sparkle(place.copy(to).add(ABOVE), 22);
        },
      }),
    ]);
  }

  finish(seat: number): number {
    const hog = this.#free(seat);
    if (!hog) return 0;
    hog.mood = 'happy';
    return this.#run(hog, [
      {
        seconds: 1.5,
        start: () => {
          hog.yaw = 0;
          this.cb('onFinish');
          this.#effects.leaves(place.copy(hog.base).setY(3.4), 2.2, 46);
        },
        step: (share) => {
          // Splits the beat into three equal jumps, each with its top at 3.6 / 4 = 0.9.
          const beat = (3 * share) % 1;
          hog.air = 3.6 * beat * (1 - beat);
          hog.squash = 1 + 0.15 * sineBump(beat);
          hog.twist = 4 * Math.PI * smoothStep(share);
        },
      },
    ]);
  }

  /** `clock` is the first winner's own. */
  celebrate(seats: readonly number[], clock: number): number {
    // Before the calls below, which read the mode to hide those in front, set the moods and drop
    // the warnings.
    this.#mode = 'final';
    this.#winners = seats;
    this.#up = seats[0] ?? 0;
    this.#traffic.show([], clock);
    // No row equals NaN, so the next frame lays the ground again, now without traffic around the
    // winner.
    this.#laidAt = Number.NaN;
    this.#warn();
    this.#gather();
    this.cb('onCelebrate');
    return 3000;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { cells: this.#cells, effects: this.#effects, hogs: this.#hogs, models: this.stage.models };
  }

  protected animate(dt: number): void {
    const { t } = this;
    const up = this.#hogs[this.#up];
    filmTime.value = t;
    // The time adds up only in the lobby, because the addition stands behind the first condition.
    if (this.#mode === 'lobby' && (this.#lobbyS += dt) > LOBBY_STEP_S) {
      this.#lobbyS = 0;
      this.#traffic.step(this.#traffic.clock + 1, this.#near());
    }
    // The camera's depth turned into a row. The ground is laid again only when this changes, not
    // with each frame.
    const seenFrom = Math.round((10 - this.camera.position.z) / CELL);
    if (seenFrom !== this.#laidAt) this.#lay(seenFrom);
    this.#traffic.update(t, dt);
    this.#lanes.update(t);
    this.#lanes.point(this.#isPlaying && this.#steered && up && !up.busy ? up.base : null);
    this.#gate.update(t);
    for (const [seat, hog] of this.#hogs.entries()) {
      // During a move the beats own `base`, and bobbing would fight with them over its height.
      if (!hog.busy) this.#bob(hog, seat);
      hog.update(t, dt);
    }
    if (this.#mode === 'final' && up && happens(9, dt)) {
      this.#effects.leaves(place.copy(up.base).setY(up.base.y + 4), 3, 2);
    }
    this.#effects.update(dt);
    // After the hedgehogs, so the camera follows where they are in this frame.
    this.#aim(up);
    this.#sun.follow(this.camera.position.z - 15);
    this.#distance.update(dt, this.camera.position.z);
  }

  /**
   * Replaces the whole cast. The clock is cleared first, so no waiting beat moves a hedgehog that
   * has been discarded. Callers then set mode and rows before `#stand` and `#relay`.
   */
  #open(hogs: Opening['hogs']): void {
    this.clock.clear();
    this.#effects.sweepUp();
    for (const hog of this.#hogs) discard(hog);
    const model = this.stage.models.get('hedgehog');
    if (!model) throw new Error('Nobody is there to cross the road');
    this.#hogs = hogs.map(({ name, color, shield }, seat) => {
      const hog = new Hog(model, seat, color, name, !!this.stage.options.light);
      hog.shields = shield;
      return hog;
    });
    this.#cells = hogs.map(() => ({ ...START }));
    this.#up = 0;
    this.#steered = true;
    this.#winners = [];
    this.world.add(...this.#hogs);
  }

  /**
   * A new vector at each call, which beats may keep. On a river its height holds for the traffic's
   * clock at the moment of asking.
   */
  #spot(row: number, col: number): Vector3 {
    return new Vector3(xOf(col), groundY(this.#rowAt(row), col, this.#traffic.clock), zOf(row));
  }

  /** Everybody to their squares, with no show. */
  #stand(): void {
    for (const [seat, hog] of this.#hogs.entries()) {
      const { row, col } = this.#cells[seat] ?? START;
      hog.base.copy(this.#spot(row, col));
    }
    // `#gather` sets the place aside and the size first, so `settle` comes when both are known.
    this.#gather();
    for (const hog of this.#hogs) hog.settle();
  }

  /** Whoever rides a log goes up and down with it. */
  #bob(hog: Hog, seat: number): void {
    const { row, col } = this.#cells[seat] ?? START;
    const ground = this.#rowAt(row);
    if (ground.type !== 'river') return;
    hog.base.y = Math.max(0, groundY(ground, col, this.#traffic.clock)) + 0.03 * Math.sin(2.1 * this.t);
  }

  /** Moods by whose turn it is, and room for all on a square that several share. */
  #gather(): void {
    const final = this.#mode === 'final';
    const best = this.#cells[this.#up]?.row ?? 0;
    for (const [seat, hog] of this.#hogs.entries()) {
      const up = seat === this.#up;
      if (final) hog.mood = this.#winners.includes(seat) ? 'party' : 'happy';
      else if (this.#mode === 'play' && hog.mood !== 'happy') hog.mood = up ? 'throws' : 'waits';
      const { row, col } = this.#cells[seat] ?? START;
      // Nobody's hat comes between the winner and the camera.
      hog.visible = !final || row >= best || this.#winners.includes(seat);
      // Everybody on the same square, itself included, in order of seats.
      const here = [...this.#cells.keys()].filter((other) => {
        const cell = this.#cells[other];
        return cell?.row === row && cell.col === col;
      });
      // Whoever is up keeps the middle; -1 says that it stands elsewhere.
      const lead = here.includes(this.#up) ? this.#up : -1;
      if (seat === lead || here.length === 1) {
        hog.aside.set(0, 0, 0);
        hog.size = up || !this.#isPlaying ? 1 : 0.8;
        continue;
      }
      // Beside the one who throws, to the left and right of it in turn.
      const others = here.filter((other) => other !== lead);
      const place = others.indexOf(seat);
      // In turn -0.95, 0.95, -1.55 and 1.55, so pairs move further out.
      const along = (place % 2 ? 1 : -1) * (0.95 + 0.6 * Math.floor(place / 2));
      // Without a leader the row is centred: three stand at -0.62, 0 and 0.62. With one, the
      // others are also 0.45 nearer to the camera.
      hog.aside.set(lead < 0 ? (place - (others.length - 1) / 2) * 0.62 : along, 0, lead < 0 ? 0 : 0.45);
      hog.size = 0.6;
    }
  }

  get #isPlaying(): boolean {
    return this.#mode === 'play';
  }

  /** The ground and the traffic of every row in sight. */
  #lay(from: number): void {
    this.#laidAt = from;
    const rows = range(from - SEEN.behind, from + SEEN.before).map((row) => this.#rowAt(row));
    this.#lanes.lay(rows, this.#finishRow);
    this.#verges.plant(rows);
    // Nothing drives between the camera and the winner, or whoever hops off. Logs lie low, and somebody may stand on one.
    const clear = this.#mode === 'final' || !this.#steered;
    // Infinity lets every row pass the filter below. With a winner on row 20, roads and rails of
    // rows 18 to 20 stay empty.
    const best = clear ? (this.#cells[this.#up]?.row ?? 0) : Number.POSITIVE_INFINITY;
    this.#traffic.show(rows.filter(({ row, type }) => type === 'river' || row > best || row < best - 2));
  }

  /** The same for another game, or for another hedgehog's clock. */
  #relay(clock: number): void {
    // Hands over the new clock with no rows, after which `#lay` fills in those in sight. The
    // warnings come last, as they read that clock.
    this.#traffic.show([], clock);
    this.#gate.standAt(this.#finishRow);
    this.#lay(Number.isNaN(this.#laidAt) ? 0 : this.#laidAt);
    this.#warn();
  }

  #near(): Row[] {
    const here = this.#cells[this.#up]?.row ?? 0;
    // Stops at row 0, since nothing drives before the start.
    return range(Math.max(0, here - WARNED.behind), here + WARNED.before).map((row) => this.#rowAt(row));
  }

  #warn(): void {
    this.#lanes.warn(this.#glow && this.#isPlaying && this.#steered ? this.#near() : [], this.#traffic.clock);
  }

  /** Whatever the hedgehog was at is cut short, where it would have ended. */
  #free(seat: number): Hog | undefined {
    // Gives undefined for a seat that does not exist, which callers answer with 0 or nothing, and
    // an idle hedgehog just as it is.
    const hog = this.#hogs[seat];
    if (!hog?.busy) return hog;
    const { row, col } = this.#cells[seat] ?? START;
    // The tag limits this to one hedgehog; the moves of others go on. Callbacks of the cut move
    // that are still waiting are dropped too.
    this.clock.clear(`hog ${seat}`);
    hog.rest();
    hog.base.copy(this.#spot(row, col));
    return hog;
  }

  /** Plays one beat after another. */
  #run(hog: Hog, beats: readonly Beat[]): number {
    const tag = `hog ${hog.seat}`;
    hog.busy = true;
    let delayS = 0;
    for (const { seconds, start, step } of beats) {
      // The first beat starts within this call, without waiting for a frame; later ones wait for
      // the sum of the beats before them.
      if (start && delayS) this.clock.later(delayS, start, tag);
      else start?.();
      if (step) this.clock.tween({ seconds, step, delayS, tag });
      delayS += seconds;
    }
    this.clock.later(delayS, () => hog.rest(), tag);
    return Math.round(1000 * delayS);
  }

  /**
   * The shared end of hops, rolls and bubbles. The caller's `start` and `step` run after the
   * common part and so have the last word; what `start` returns is ignored.
   */
  #landing(
    hog: Hog,
    to: Vector3,
    { seconds = 0.28, start, step }: Partial<Omit<Beat, 'start'>> & { start?: () => unknown },
  ): Beat {
    return {
      seconds,
      start: () => {
        hog.rest();
        // `rest` ends the busy state as well, but the landing is still part of the move.
        hog.busy = true;
        hog.yaw = 0;
        // Exactly on the target, wherever the last frame of the flight left it.
        hog.base.copy(to);
        this.#effects.ring(to, hog.color, 1.3);
        this.#effects.dust(to, 6);
        this.#warn();
        start?.();
      },
      step: (share) => {
        hog.squash = landing(share, 0.32);
        step?.(share);
      },
    };
  }

  #aim(up: Hog | undefined): void {
    const { t, camera } = this;
    if (this.#mode === 'lobby') {
      camera.from(1.4 * Math.sin(0.22 * t), 4.3, 8.4).towards(0.4 * Math.sin(0.22 * t), -0.6, -5.5, 42);
      return;
    }
    // `base` leaves out the height of a jump, so the camera does not bounce along.
    const { x = 0, y = 0, z = 0 } = up?.base ?? {};
    if (this.#mode === 'final') {
      camera.from(x + 1.3 * Math.sin(0.3 * t), y + 2.3, z + 5.6).towards(x, y + 0.95, z, 38);
      return;
    }
    // The row comes from the cell and so leads as soon as a hop begins, while the sideways part
    // follows the flight.
    const row = zOf(this.#cells[this.#up]?.row ?? 0);
    // The steering ring takes the right side of a wide screen, and the far end of a narrow one.
    if (camera.upright) camera.from(0.88 * x, 5.9, row + 7.9).towards(0.88 * x, 0, row - 6);
    else if (camera.shape < SQUARE.below)
      camera.from(0.88 * x, 5.9, row + 7.9).towards(0.88 * x, 0, row - 5, SQUARE.fov);
    else camera.from(0.8 * x + 0.7, 4.9, row + 6.5).towards(0.8 * x + 0.7, 0.1, row - 4.4);
  }
}

/**
 * The scene arrives with its lobby already open, as the constructor does that.
 */
export const createRoad = (mount: HTMLElement, options: SceneOptions<RoadCalls> = {}): Promise<RoadScene> =>
  openScene(mount, options, SETTING, (stage: Stage<RoadCalls>) => new RoadScene(stage));
