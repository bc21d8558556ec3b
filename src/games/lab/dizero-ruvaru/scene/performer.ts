/*
 * Builds a figure from body parts and moves it through a queue of steps. Calls such as `run`,
 * `hop` and `act` only add to the queue; `update` works on the first step in each frame, then
 * picks a pose and eases the limbs towards it. A step that moves the figure can set a gait, which
 * overrides the pose for that frame. `position` is set directly by the steps, while `yaw` and
 * `size` are goals that the shown turn and scale follow.
 */
import { Group, Mesh, type MeshBasicMaterial, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, luck, randomIn, wrapAngle } from '../../../scene/easing';
import { blobShadow } from '../../../scene/painting';
import { ARMS, CAPE, clothOf, FACE, kitOf, LEG_LENGTH, LEGS, type Look, type Part, SKIN } from './body';
import { idle, type Motion, POSES, type PoseName } from './poses';

/** Answers true once it is done. `a` is the seconds since it began. */
type Step = (dt: number, a: number) => boolean;

interface Run {
  speed: number;
  shuffles?: boolean;
}

/** What the stage does for its performers. */
export interface Backstage {
  faces: ReadonlyMap<Look, MeshBasicMaterial>;
  /** The light look has no cast shadows. */
  light: boolean;
  dust(at: Vector3): void;
  taps(performer: Performer): void;
  gleams(at: Vector3): void;
}

/**
 * Closer than this counts as arrived, which also keeps `run` from dividing by a distance of 0.
 */
const THERE = 0.03;
const HOP_HEIGHT = 0.45;
/** The middle of a star, about which it turns its cartwheels. */
const STAR_MIDDLE = 0.86;
const BLINK_S = 0.12;
const SIDES = [0, 1] as const;
const { sin, cos, PI, min, max, abs } = Math;

/**
 * One scratch motion for all performers, filled anew in each `update`. Its values hold only until
 * the next performer's turn; what must last is kept in `#now`.
 */
const want: Motion = {
  lean: 0,
  tilt: 0,
  tumble: 0,
  bob: 0,
  squash: 1,
  look: 'smile',
  legs: [0, 0],
  swing: [0, 0],
  arms: [0, 0],
};

/** A digit with a face, limbs and a costume, or a star. Its `position` is where its feet are. */
export class Performer extends Group {
  /** The circle it belongs to; -1 once it leaves. */
  slot = -1;
  size = 1;
  yaw = 0;
  readonly #backstage: Backstage;
  readonly #star: boolean;
  /**
   * Turns the whole figure, legs included, for falls and cartwheels. The body group inside it
   * takes lean, tilt and squash, so the legs stay planted when it bows.
   */
  readonly #tumble = new Group();
  readonly #body = new Group();
  readonly #eyes: Mesh;
  readonly #face: Mesh;
  readonly #cape: Mesh | undefined;
  readonly #arms: Mesh[];
  readonly #legs: Mesh[];
  /**
   * The pairs need arrays of their own: the spread copies only references, and performers would
   * otherwise ease the same limbs.
   */
  readonly #now: Motion = { ...want, legs: [0, 0], swing: [0, 0], arms: [0.3, 0.3] };
  readonly #seed = randomIn(0, 10);
  /**
   * Waiting steps, first one first. `#stepS` is the time spent in that first step.
   */
  #steps: Step[] = [];
  #stepS = 0;
  #pose: PoseName = 'idle';
  #poseS = 0;
  #phase = randomIn(0, 6);
  #blinkS = randomIn(2, 5);
  /** What its legs do this frame. */
  #gait: 'run' | 'shuffle' | 'hop' | null = null;
  /**
   * Last running direction, 1 for right and -1 for left. It outlasts the run, so a spinning star
   * keeps turning the same way.
   */
  #way = 1;
  #wheel = 0;
  #tapped = false;

  constructor(part: Part, color: string, backstage: Backstage) {
    super();
    this.#backstage = backstage;
    this.#star = part === 'star';
    const { glyph, body, costume, eyes } = kitOf(part);
    const { legs, arms, face, wears } = glyph;
    const cloth = clothOf(color);
    const shape = new Mesh(body, SKIN);
    shape.castShadow = true;
    this.#eyes = new Mesh(eyes, SKIN);
    this.#face = new Mesh(FACE);
    this.#face.position.set(face[0], face[1], 0);
    this.#arms = ARMS.map((geometry, side) => {
      const arm = new Mesh(geometry, SKIN);
      const [x, y] = arms[side] ?? [0, 0];
      arm.position.set(x, y, 0);
      return arm;
    });
    this.#legs = legs.map((x) => {
      const leg = new Mesh(wears.spats ? LEGS.spats : LEGS.plain, SKIN);
      // The leg's origin is at the hip, where it turns, a little inside the body so that no gap
      // opens.
      leg.position.set(x, LEG_LENGTH + 0.04, 0);
      return leg;
    });
    this.#body.add(shape, this.#eyes, this.#face, ...this.#arms);
    if (costume) this.#body.add(new Mesh(costume, cloth));
    if (wears.cape) {
      this.#cape = new Mesh(CAPE, cloth);
      this.#cape.position.set((arms[0][0] + arms[1][0]) / 2, 0.86, -0.16);
      this.#body.add(this.#cape);
    }
    this.#body.position.y = LEG_LENGTH;
    // `add` answers the group it was called on, so body and legs go into the tumbling group and
    // that one into the performer.
    this.add(this.#tumble.add(this.#body, ...this.#legs));
    if (backstage.light) this.add(blobShadow(0.9, 0.55));
    this.wear('smile');
  }

  get hand(): Mesh {
    return this.#arms[1] as Mesh;
  }

  // ---- What it is told to do, one after another ----

  stop(): this {
    this.#steps = [];
    this.#stepS = 0;
    this.#gait = null;
    return this;
  }

  run(x: number, z: number, { speed, shuffles = false }: Run): this {
    return this.#then((dt) => {
      const { position } = this;
      const [dx, dz] = [x - position.x, z - position.z];
      const left = Math.hypot(dx, dz);
      // The share of the way left that this frame covers. With 0.1 to go, speed 4 and dt 0.05 it
      // would be 2, and the cap stops the runner exactly on the spot.
      const share = left < THERE ? 1 : min(1, (speed * dt) / left);
      position.x += dx * share;
      position.z += dz * share;
      if (share === 1) return true;
      this.#gait = shuffles ? 'shuffle' : 'run';
      this.#phase += dt * (shuffles ? 9 : 15);
      this.#way = dx < 0 ? -1 : 1;
      // 0 faces the audience, and a run straight to the right gives a quarter turn. A star keeps
      // facing front, as it travels by cartwheel.
      this.yaw = this.#star ? 0 : Math.atan2(dx, dz);
      if (!shuffles && luck() < 8 * dt) this.#backstage.dust(position);
      return false;
    });
  }

  hop(x: number, y: number, z: number, seconds: number): this {
    const from = new Vector3();
    return this.#then((dt, a) => {
      // True only in the step's first frame, when its age equals dt. The start is read here and
      // not when queued, because earlier steps may still move the performer.
      if (a <= dt) from.copy(this.position);
      const share = min(1, a / seconds);
      // A straight line from `from` to the goal with an arc on top, highest at half time, 0.45
      // above the line.
      this.position.set(x, y, z).lerp(from, 1 - share).y += HOP_HEIGHT * sin(PI * share);
      // Looks where it goes only if the hop is more sideways than deep, and faces front again on
      // landing.
      this.yaw = share < 1 && abs(x - from.x) > abs(z - from.z) ? Math.atan2(x - from.x, z - from.z) : 0;
      if (share < 1) this.#gait = 'hop';
      return share === 1;
    });
  }

  slide(x: number, seconds: number): this {
    let from = 0;
    return this.#then((dt, a) => {
      if (a <= dt) from = this.position.x;
      const left = 1 - min(1, a / seconds);
      // Squaring what is left slows the arrival: at half time only a quarter of the way remains.
      this.position.x = x + (from - x) * left * left;
      return left === 0;
    });
  }

  act(pose: PoseName, seconds = 0): this {
    return this.#then((dt, a) => {
      // The pose outlives the step, so with 0 seconds the queue moves on in the next frame while
      // the pose stays.
      if (a <= dt) this.strike(pose);
      return a >= seconds;
    });
  }

  wait(seconds: number): this {
    return this.#then((_, a) => a >= seconds);
  }

  call(action: () => void): this {
    return this.#then(() => {
      action();
      return true;
    });
  }

  /** At once, `a` seconds into it. */
  strike(pose: PoseName, a = 0): this {
    this.#pose = pose;
    this.#poseS = a;
    return this;
  }

  /** Ends all easing where it is bound for. */
  settle(): this {
    this.rotation.y = this.yaw;
    this.scale.setScalar(this.size);
    return this;
  }

  // ---- Every frame ----

  update(dt: number, t: number): void {
    // A gait lasts one frame unless the step sets it again, so when a run ends the pose underneath
    // returns by itself.
    this.#gait = null;
    this.#stepS += dt;
    const step = this.#steps[0];
    // A step may call `stop` and queue new ones from inside `call`. The second check sees that the
    // first step has changed, and so does not drop the new one.
    if (step?.(dt, this.#stepS) && this.#steps[0] === step) {
      this.#steps.shift();
      this.#stepS = 0;
    }
    this.#poseS += dt;
    // Must come before the pose, which sets only some fields; the rest would still hold the last
    // performer's values.
    idle(want, t, this.#seed);
    POSES[this.#gait ?? this.#pose](want, this.#poseS, this.#phase, t, this.#seed);
    // The same beat as in the `tap` pose, seed included, so the taps fall when a leg is at its
    // highest.
    if (!this.#gait && this.#pose === 'tap') this.#tap(sin(13 * t + this.#seed));
    this.#move(dt, t);
    this.wear(want.look);
    this.#blinkS -= dt;
    // Below 0 the eyes are shut; after 0.12 s of that a new wait of 2 to 5 seconds begins.
    if (this.#blinkS < -BLINK_S) this.#blinkS = randomIn(2, 5);
    const open = this.#blinkS < 0 ? 0.12 : want.look === 'wobble' ? 0.85 : 1;
    this.#eyes.scale.y = open;
    // Scaling pulls the eyes towards the body's origin, and this puts them back. With the face at
    // 0.5 and the lids at 0.12, the eyes shrink to 0.06 and are raised by 0.44, which is 0.5
    // again.
    this.#eyes.position.y = this.#face.position.y * (1 - open);
    if (this.#star && luck() < 30 * dt) this.#backstage.gleams(this.position);
  }

  wear(look: Look): void {
    const face = this.#backstage.faces.get(look);
    if (face) this.#face.material = face;
  }

  #then(step: Step): this {
    this.#steps.push(step);
    return this;
  }

  #tap(beat: number): void {
    // Reports each peak once. The flag clears only below 0.5, so several frames near the peak do
    // not count as several taps.
    if (abs(beat) > 0.97 && !this.#tapped) this.#backstage.taps(this);
    if (abs(beat) > 0.97) this.#tapped = true;
    else if (abs(beat) < 0.5) this.#tapped = false;
  }

  #move(dt: number, t: number): void {
    const now = this.#now;
    // Runs for everybody on stage, so it hands no numbers around.
    const slow = 1 - Math.exp(-14 * dt);
    const quick = 1 - Math.exp(-22 * dt);
    now.lean += slow * (want.lean - now.lean);
    now.tilt += slow * (want.tilt - now.tilt);
    now.tumble += slow * (want.tumble - now.tumble);
    now.squash += slow * (want.squash - now.squash);
    now.bob += quick * (want.bob - now.bob);
    for (const side of SIDES) {
      now.legs[side] += quick * (want.legs[side] - now.legs[side]);
      now.swing[side] += slow * (want.swing[side] - now.swing[side]);
      now.arms[side] += slow * (want.arms[side] - now.arms[side]);
      // The minus sign makes positive values swing a hanging limb forwards, to the audience.
      this.#legs[side]?.rotation.set(-now.legs[side], 0, 0);
      this.#arms[side]?.rotation.set(-now.swing[side], 0, (side ? 1 : -1) * now.arms[side]);
    }
    if (this.#star) this.#turnWheel(dt);

    const spins = this.#pose === 'spin' && !this.#gait;
    // Wrapping the difference turns the figure the short way round.
    this.rotation.y += wrapAngle(this.yaw - this.rotation.y) * min(1, 10 * dt);
    this.scale.setScalar(approach(this.scale.x, this.size, 8, dt));
    const { lean, tilt, tumble, bob, squash } = now;
    const wheel = this.#wheel;
    this.#tumble.rotation.set(tumble, spins ? 0.35 * sin(9 * t) : 0, wheel);
    // The group turns about the feet, so this shift carries the star's middle back to where it
    // was. Upside down, at half a turn, that means 1.72 up. For the others the wheel stays 0 and
    // only bob and tumble count.
    this.#tumble.position.set(
      STAR_MIDDLE * sin(wheel),
      bob + STAR_MIDDLE * (1 - cos(wheel)) - 0.05 * sin(max(0, tumble)),
      0.1 * sin(tumble),
    );
    // Keeps the volume: stretched to 1.06 the body is 0.97 as wide and deep.
    const across = 1 / Math.sqrt(squash);
    this.#body.rotation.set(lean, 0, tilt);
    this.#body.scale.set(across, squash, across);
    const flies = this.#gait ? 0.5 + 0.08 * sin(20 * t) : 0.08 + 0.03 * sin(2 * t + this.#seed);
    if (this.#cape) this.#cape.rotation.x = clamp(flies, 0, 1);
  }

  /**
   * Turns clockwise when heading right, like a rolling wheel. Once it stops, the angle is wrapped
   * first, so the star rights itself by the short way and does not unwind all its turns.
   */
  #turnWheel(dt: number): void {
    if (this.#gait === 'run') this.#wheel -= 9 * this.#way * dt;
    else if (this.#pose === 'spin' && !this.#gait) this.#wheel -= 11 * this.#way * dt;
    else this.#wheel = wrapAngle(this.#wheel) * Math.exp(-8 * dt);
  }
}
