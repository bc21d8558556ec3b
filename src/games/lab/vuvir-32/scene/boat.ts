/*
 * Moves and animates a player's tug: it sails curved courses, ties up with a rope, runs aground,
 * sinks, and gives off smoke and wake. Courses and rope throws are tweens on the scene clock under
 * one tag per boat, so starting a course, stopping or placing the boat cancels what is under way.
 * A course writes the position and a wanted heading, and update then turns the hull towards it,
 * measures the speed and derives foam and wake from that. Methods that change size, roll or
 * sinking mostly set targets or timers, which take effect in update.
 */
import {
  BackSide,
  BoxGeometry,
  CubicBezierCurve3,
  FrontSide,
  Group,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  QuadraticBezierCurve3,
  type Sprite,
  TubeGeometry,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, easeInOutQuad, happens, lerp, smoothStep, wrapAngle } from '../../../scene/easing';
import { glow, lightPool } from '../../../scene/glow';
import { Tint } from '../../../scene/materials';
import { heavyText, tex, trace } from '../../../scene/painting';
import type { Effects } from '../../../scene/sea/effects';
import { shadowed } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import { BOAT_LENGTH } from './layout';
import { Skipper } from './skipper';

type BoatState = 'hidden' | 'anchor' | 'sail' | 'moor' | 'aground' | 'open';

interface Course {
  heading?: number;
  /** Chosen by the distance unless told. */
  seconds?: number;
  ends?: () => void;
}

/** The boat that everybody looks at is larger than the others. */
const SIZE = { active: 1.7, other: 1.2 };
/**
 * Sets the usual time of a course: 8.4 units take 2 s. Short and long trips are held between 0.9
 * and 3.4 s, so a long one goes faster.
 */
const SPEED = 4.2;
const SINKS_S = 0.9;
const ROPE_S = 0.7;
/**
 * Offsets for the middle point of the rope's curve: positive arches it up, negative lets it hang.
 */
const SAG = { thrown: 1.4, tied: -0.25 };
const SMOKE = {
  idle: {
    color: 0xd9cdd2,
    speed: 0.25,
    size: 0.34,
    lifeS: 2.2,
    spread: 0.05,
    growth: 2.2,
    gravity: -0.3,
    opacity: 0.4,
    up: 3.5,
  },
  busy: {
    color: 0xe9dfe0,
    speed: 0.35,
    size: 0.46,
    lifeS: 2,
    spread: 0.06,
    growth: 2.4,
    gravity: -0.4,
    opacity: 0.75,
    up: 3.5,
  },
};
const WAKE = { color: 0xfff0e0, speed: 0.3, size: 0.3, lifeS: 1.1, spread: 0.5, growth: 1.2, opacity: 0.5, up: 0 };
const STEAM = {
  color: 0xffffff,
  speed: 0.9,
  size: 0.5,
  lifeS: 1.5,
  spread: 0.1,
  growth: 2,
  gravity: -0.4,
  opacity: 0.85,
  up: 2,
};

/**
 * Scratch vectors shared by all boats. What they hold lasts only until the next use.
 */
const ahead = new Vector3();
const at = new Vector3();

/**
 * Heading 0 looks along +z and a quarter turn along +x, which matches both rotation.y and the
 * atan2(x, z) used on a course.
 */
const wayOf = (heading: number): Vector3 => new Vector3(Math.sin(heading), 0, Math.cos(heading));

/** Its number reads rightly from both sides. */
function pennant(seat: number, color: string): Group {
  const sides = [FrontSide, BackSide].map((side) => {
    const map = tex(128, 80, (pen) => {
      trace(pen, [2, 2, 126, 40, 2, 78]);
      pen.fillStyle = color;
      pen.fill();
      // Mirrors about x = 38, the centre of the number, so it keeps its place on the cloth and
      // reads correctly from behind.
      if (side === BackSide) pen.setTransform(-1, 0, 0, 1, 76, 0);
      heavyText(pen, String(seat + 1), 38, 42, 46, 'rgba(0,0,0,.78)', false);
    });
    const cloth = new MeshLambertMaterial({ map, alphaTest: 0.3, side, emissive: color, emissiveIntensity: 0.25 });
    // Shifted by half its width, so that the cloth turns about its hoist edge and not its middle.
    return new Mesh(new PlaneGeometry(1, 0.62).translate(0.5, 0, 0), cloth);
  });
  return new Group().add(...sides);
}

/** A player's tug, with its skipper on the foredeck. */
export class Boat extends Group {
  state: BoatState = 'hidden';
  /** The one whose turn it is. */
  active = false;
  party = false;
  /** The berth or bollard that it is tied up at. */
  mooring: string | null = null;
  readonly skipper: Skipper;
  #heading = 0;
  #wantedHeading: number | null = null;
  #speed = 0;
  #smokeS = 0;
  #busyS = 0;
  /**
   * Seconds since the boat began to sink, or null while it isn't sinking.
   */
  #sinkS: number | null = null;
  /**
   * Roll and pitch are the lean that the hull settles to; the rocking is added on top.
   */
  #roll = 0;
  #pitch = 0;
  readonly #tag: string;
  readonly #phase: number;
  readonly #rocking = new Group();
  readonly #flag: Group;
  readonly #lamp: Sprite;
  readonly #spot: ReturnType<typeof lightPool>;
  /** Round the hull, and more of it the faster the boat goes. */
  readonly #foam = lightPool('#fff0dc', 1.3, 0.1);
  readonly #rope: Mesh<TubeGeometry, MeshLambertMaterial>;
  /**
   * Position at the last update, from which the speed is measured.
   */
  readonly #from = new Vector3();

  constructor(
    readonly seat: number,
    readonly color: string,
    models: ReadonlyMap<string, Object3D>,
    private readonly clock: SceneClock,
    private readonly effects: Effects,
  ) {
    super();
    this.#tag = `boat ${seat}`;
    // Offsets each seat's waves, so the boats don't rock and flutter in step.
    this.#phase = 1.7 * seat;
    const hull = models.get('tugboat')?.clone();
    if (hull) new Tint(color, 0.1).applyTo(hull);
    const box = new Mesh(
      new BoxGeometry(1.6, 1.2, BOAT_LENGTH).translate(0, 0.3, 0),
      new MeshLambertMaterial({ color }),
    );
    this.#flag = pennant(seat, color);
    this.#flag.position.set(0, 1.5, -1.52);
    this.#lamp = glow('#ffd998', 1, 0.8);
    this.#lamp.position.set(0, 1.84, 0.62);
    // Only these parts rock. The skipper and the pools of light hang on the boat itself, which
    // keeps the pools level on the water. The plain box stands in when there is no tugboat model.
    this.#rocking.add(shadowed(hull ?? box), this.#flag, this.#lamp);
    this.skipper = new Skipper(models.get('skipper'), color);
    this.#spot = lightPool(color, 2.9, 0);
    this.#spot.position.y = 0.05;
    this.#foam.position.y = 0.04;
    this.#foam.scale.z = 1.85;
    this.add(this.#rocking, this.skipper, this.#spot, this.#foam);
    const straw = new MeshLambertMaterial({ color: '#e6c794' });
    // A stub to have something to replace; the real curve is built when the rope is stretched.
    this.#rope = new Mesh(new TubeGeometry(new QuadraticBezierCurve3(), 1), straw);
    this.#rope.visible = false;
    this.visible = false;
  }

  /** In the world's own frame, unlike the boat. */
  get rope(): Mesh {
    return this.#rope;
  }

  get #size(): number {
    return this.active ? SIZE.active : SIZE.other;
  }

  get afloat(): boolean {
    return this.state !== 'hidden';
  }

  get funnel(): Vector3 {
    // Returns the shared scratch vector, as does the bow, so copy the result before reading
    // another one.
    return this.#rocking.localToWorld(at.set(0, 1.55, -0.52));
  }

  get bow(): Vector3 {
    return this.localToWorld(at.set(0, 0.1, 0.45 * BOAT_LENGTH));
  }

  /** Puts it somewhere at once, at rest. */
  place(state: BoatState, x: number, z: number, heading: number): void {
    // Cancels a running course or throw first, as its next step would move the boat away again.
    this.clock.clear(this.#tag);
    Object.assign(this, { state, mooring: null, party: false });
    this.visible = state !== 'hidden';
    this.position.set(x, 0, z);
    this.rotation.y = this.#heading = heading;
    this.#wantedHeading = this.#sinkS = null;
    this.#speed = this.#busyS = 0;
    // Aground, the lean is applied in full here; set by heel alone, it is eased in by update.
    const heeled = state === 'aground';
    this.#roll = heeled ? 0.38 : 0;
    this.#pitch = heeled ? -0.12 : 0;
    this.#rocking.rotation.set(this.#pitch, 0, this.#roll);
    this.#rocking.position.y = heeled ? 0.18 : 0;
    this.scale.setScalar(this.#size);
    this.#rope.visible = false;
    this.skipper.aboard();
  }

  hide(): void {
    this.place('hidden', 0, 0, 0);
    this.active = false;
  }

  /** Grows from afar, as it comes in. */
  arrive(): void {
    // Call it after place, which resets the scale. The update then eases it up to the full size.
    this.scale.setScalar(0.6);
  }

  /** Answers the seconds that it takes. */
  go(x: number, z: number, { heading, seconds, ends }: Course = {}): number {
    this.clock.clear(this.#tag);
    const from = this.position.clone();
    const to = new Vector3(x, 0, z);
    const distance = from.distanceTo(to);
    // Already there with no heading to take: the callback runs at once, before this returns 0.
    // With a heading, a boat on the spot still gets a timed course, in order to turn.
    if (distance < 0.02 && heading === undefined) {
      ends?.();
      return 0;
    }
    const straight = to.clone().sub(from).normalize();
    const start = wayOf(this.#heading);
    // For a target well behind the bow, more than about 101 degrees off, the curve leaves straight
    // for it instead of first swinging out ahead.
    if (start.dot(straight) < -0.2) start.copy(straight);
    const end = heading === undefined ? straight : wayOf(heading);
    // The second control point lies behind the target, against the final heading, so the boat
    // comes in already pointing nearly the right way. On a trip of 10, both handles are 3.8 long.
    const curve = new CubicBezierCurve3(
      from,
      start.multiplyScalar(0.38 * distance).add(from),
      end
        .clone()
        .multiplyScalar(-0.38 * distance)
        .add(to),
      to,
    );
    const takes = seconds ?? clamp(distance / SPEED, 0.9, 3.4);
    this.clock.tween({
      seconds: takes,
      tag: this.#tag,
      step: (share) => {
        const along = easeInOutQuad(share);
        curve.getPoint(along, this.position);
        curve.getPoint(Math.min(1, along + 0.02), ahead).sub(this.position);
        // At the end of the curve both points coincide and give no direction, so the last heading
        // is kept.
        if (ahead.lengthSq() > 1e-6) this.#wantedHeading = Math.atan2(ahead.x, ahead.z);
        if (heading === undefined || share <= 0.85) return;
        // Over the last 15% of the time the heading blends from the curve's direction to the one
        // asked for, the shorter way round. At a share of 0.925 half of the turn is added.
        const turn = wrapAngle(heading - (this.#wantedHeading ?? heading));
        this.#wantedHeading = (this.#wantedHeading ?? heading) + (turn * (share - 0.85)) / 0.15;
      },
      end: () => {
        if (heading !== undefined) this.#heading = heading;
        // Null marks the course as over, which ends the busy smoke and the raised bow. The
        // callback comes last so that a new course started in it isn't undone.
        this.#wantedHeading = null;
        ends?.();
      },
    });
    return takes;
  }

  stop(): void {
    this.clock.clear(this.#tag);
    this.#wantedHeading = null;
  }

  steam(seconds: number): void {
    // Replaces the time left instead of adding to it; the heavy smoke then also comes while the
    // boat lies still.
    this.#busyS = seconds;
  }

  whistle(puffs: number): void {
    this.effects.puff(STEAM, puffs, this.funnel);
  }

  heel(): void {
    this.#roll = 0.38;
    this.#pitch = -0.12;
  }

  sink(): void {
    this.stop();
    this.active = false;
    // Starts the timer only. The update lowers the boat and finally hides it, which also resets
    // this to null.
    this.#sinkS = 0;
    this.#rope.visible = false;
  }

  /** From the foredeck to a point ashore. */
  throwRope(to: Vector3): void {
    // The target is read again at every step, so don't pass a vector that will be reused
    // meanwhile, such as the one from bow.
    this.clock.tween({ seconds: ROPE_S, tag: this.#tag, step: (share) => this.#stretchRope(to, share) });
  }

  tieUp(to: Vector3): void {
    this.#stretchRope(to, 1);
  }

  #stretchRope(to: Vector3, share: number): void {
    const reach = smoothStep(share);
    // The position may have changed since the last render, and the rope's start must match the
    // boat as it is now.
    this.updateMatrixWorld();
    const start = this.localToWorld(new Vector3(0, 0.85, 1.05));
    // Never shorter than 2% of the way, so the tube has a length even at the start.
    const end = start.clone().lerp(to, clamp(reach, 0.02, 1));
    const sag = lerp(SAG.thrown, SAG.tied, reach) * (share < 1 ? 0.9 * Math.sin(Math.PI * share) + 0.1 : 1);
    const middle = start.clone().lerp(end, 0.5);
    middle.y += sag;
    // Every step builds a new tube, and the old one's buffers on the graphics card must be
    // released by hand.
    this.#rope.geometry.dispose();
    this.#rope.geometry = new TubeGeometry(new QuadraticBezierCurve3(start, middle, end), 18, 0.045, 5);
    this.#rope.visible = true;
  }

  update(t: number, dt: number): void {
    if (!this.visible) return;
    // Steering comes first because foam and wake use the speed that it measures. Sinking comes
    // after rocking, whose roll it overwrites.
    this.#steer(dt);
    this.#rock(t, dt);
    if (this.#sinkS !== null && this.#goUnder(dt)) return;
    this.scale.setScalar(approach(this.scale.x, this.#size, 4, dt));
    const dim = this.state === 'aground' ? 0.25 : this.state === 'open' ? 0.2 : 1;
    this.#lamp.material.opacity = approach(this.#lamp.material.opacity, 0.85 * dim, 3, dt);
    const spot = this.active ? (this.party ? 0.9 : 0.55) : 0;
    this.#spot.material.opacity = approach(this.#spot.material.opacity, spot, 4, dt);
    this.#foam.material.opacity = 0.1 + 0.25 * Math.min(1, this.#speed / 4);
    this.#flag.rotation.y = Math.PI / 2 + 0.25 * Math.sin(6 * t + this.#phase);
    this.#puff(dt);
    this.skipper.update(t, dt);
  }

  #steer(dt: number): void {
    if (this.#wantedHeading !== null) {
      // Closes a part of the gap each frame, half of it at 0.05 s. The cap at 1 stops a long frame
      // from overshooting.
      this.#heading += wrapAngle(this.#wantedHeading - this.#heading) * Math.min(1, 10 * dt);
    }
    this.rotation.y = this.#heading;
    // Taken from the real distance moved, since courses write the position directly. A frame of no
    // length counts as standing still.
    this.#speed = dt > 0 ? this.#from.distanceTo(this.position) / dt : 0;
    this.#from.copy(this.position);
  }

  #rock(t: number, dt: number): void {
    // Aground, the rocking shrinks to 14% and the hull rests at a fixed height instead of bobbing.
    const still = this.state === 'aground' ? 0.14 : 1;
    const { rotation, position } = this.#rocking;
    const moving = this.#wantedHeading === null ? 0 : -0.03;
    const phase = this.#phase;
    position.y = still < 1 ? approach(position.y, 0.18, 6, dt) : 0.06 * Math.sin(1.3 * t + phase);
    rotation.z = approach(rotation.z, this.#roll + still * 0.028 * Math.sin(1.05 * t + phase), 6, dt);
    rotation.x = approach(rotation.x, this.#pitch + moving + still * 0.02 * Math.sin(0.8 * t + 2 * phase), 6, dt);
  }

  /** True once it is gone. */
  #goUnder(dt: number): boolean {
    this.#sinkS = (this.#sinkS ?? 0) + dt;
    const share = this.#sinkS / SINKS_S;
    // Falls ever faster: halfway through the 0.9 s it is 0.55 down, at the end 2.2.
    this.position.y = -2.2 * share ** 2;
    this.#rocking.rotation.z = this.#roll + 0.2 * share;
    if (share < 1) return false;
    this.hide();
    return true;
  }

  #puff(dt: number): void {
    const busy = this.#wantedHeading !== null || this.#busyS > 0;
    this.#busyS = Math.max(0, this.#busyS - dt);
    this.#smokeS -= dt;
    // One puff every 0.12 s when busy, every 0.6 s when idle. Aground there is none, but the timer
    // runs on, so smoke returns on the first update after that.
    if (this.#smokeS <= 0 && this.state !== 'aground') {
      this.#smokeS = busy ? 0.12 : 0.6;
      this.effects.puff(busy ? SMOKE.busy : SMOKE.idle, 1, this.funnel);
    }
    if (this.#speed > 0.8 && happens(30, dt)) {
      this.effects.puff(WAKE, 1, this.localToWorld(at.set(0, 0.08, -0.5 * BOAT_LENGTH)));
    }
  }
}
