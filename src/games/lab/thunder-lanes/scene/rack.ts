/*
 * Moves the pins by simple hand-made rules and draws them as instances of one shape, with shadows,
 * number labels and, unless the light version is asked for, mirror images in the lane. A strike
 * gives the fallen pins their speeds and the moment they are due; update() then lets them go,
 * moves them and writes their matrices. The sweep works on the same bodies: push() shoves what
 * lies about, while beginLift(), lift() and endLift() raise and lower what stands. set() and
 * reload() put the bodies back to a clean start.
 */
import {
  BufferAttribute,
  type BufferGeometry,
  CatmullRomCurve3,
  Color,
  DoubleSide,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  LatheGeometry,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Quaternion,
  SphereGeometry,
  type Sprite,
  Vector2,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp, range } from '../../../../common/numbers';
import { approach, randomAround, randomIn } from '../../../scene/easing';
import { card } from '../../../scene/painting';
import type { Pin } from '../state';
import { floorAt, GUTTER, KICKBACK, LANE, PIN_BELLY, SPOTS, type Spot } from './layout';
import { pinLabel, shade } from './surfaces';

const { abs, cos, exp, PI, sin } = Math;
const LYING = PI / 2;
const GRAVITY = 9.8;
const TEETER_S = 0.85;
const RISE = 0.95;
/**
 * A label hangs higher the further back its pin stands, so that rows do not cover each other: row
 * 0 at 1.2, row 2 at 1.74.
 */
const LABEL = { size: 0.3, y: 1.2, perRow: 0.27 };
/** From the sole to the crown, as radius and height. */
const PROFILE = [
  ...[0.001, 0, 0.07, 0, 0.084, 0.02, 0.118, 0.1, 0.152, 0.2, 0.168, 0.29, 0.166, 0.34, 0.148, 0.43],
  ...[
    0.112, 0.53, 0.083, 0.61, 0.069, 0.67, 0.067, 0.7, 0.075, 0.76, 0.09, 0.83, 0.097, 0.89, 0.092, 0.94, 0.066, 0.985,
    0.001, 1,
  ],
];
const WHITE = new Color('#fbf8ff');
const RED = new Color('#e3213c');
const NIGHT = new Color('#150a24');
/**
 * Heights above the sole, compared before the shape is moved down by half a pin.
 */
const STRIPES = [
  [0.645, 0.68],
  [0.715, 0.75],
] as const;

/**
 * A pin that is hit still stands upright until its time comes. One that is down rests, but the
 * sweep can set it to fall again.
 */
type PinState = 'up' | 'hit' | 'fall' | 'down' | 'gone';

class PinBody {
  readonly spot: Spot;
  state: PinState = 'up';
  /** Where it stands on the ground, and its middle. */
  readonly base = new Vector3();
  /**
   * In flight the centre leads and the base is stale until landing; on the ground the base leads
   * and the centre is worked out from it.
   */
  readonly centre = new Vector3();
  /** The way it falls, along the ground. */
  readonly way = new Vector3(0, 0, -1);
  /**
   * Along the ground only; the vertical speed of a flight is kept in upSpeed.
   */
  readonly velocity = new Vector3();
  /** 0 upright, a quarter turn lying. */
  tilt = 0;
  tipRate = 0;
  spin = 0;
  spinRate = 0;
  /**
   * Turns about the way it falls, and shows only in flight.
   */
  twist = 0;
  twistRate = 0;
  flies = false;
  upSpeed = 0;
  lift = 0;
  /** A full sweep raises it. */
  lifted = false;
  /**
   * On the same clock as the now given to strike() and update(); -1 while nothing is due.
   */
  fallsAt = -1;
  /**
   * Seconds of wobbling left before it really falls.
   */
  teeterS = 0;
  teeter = 0;
  labelShown = 0;

  constructor(readonly pin: Pin) {
    this.spot = SPOTS[pin - 1] as Spot;
    this.stand();
  }

  /**
   * Clears all motion, so nothing of the last fall carries over. The label's fade is left alone:
   * set() and reload() choose it themselves.
   */
  stand(state: PinState = 'up'): void {
    this.state = state;
    this.base.copy(this.spot.at);
    this.centre.copy(this.base).setY(0.5);
    this.way.set(0, 0, -1);
    this.velocity.set(0, 0, 0);
    this.tilt = this.tipRate = this.spin = this.spinRate = this.twist = this.twistRate = 0;
    this.upSpeed = this.lift = this.teeterS = this.teeter = 0;
    this.flies = this.lifted = false;
    this.fallsAt = -1;
  }
}

/**
 * Pins in fallen that no longer stand are passed over. The side to which a pin flies comes from
 * its own x compared with ballX.
 */
export interface Impact {
  aim: Pin;
  fallen: readonly Pin[];
  strike: boolean;
  /** The last of them looks as if it might stay. */
  teeters: boolean;
  ballX: number;
}

/**
 * Colours the shape in place by the height of its vertices. All parts of a pin go through here,
 * because merging needs the same attributes on each.
 */
function painted<G extends BufferGeometry>(shape: G, colorAt: (y: number) => Color): G {
  const { position } = shape.attributes;
  const paint = new Float32Array(3 * (position?.count ?? 0));
  for (let i = 0; i < paint.length / 3; i++) colorAt(position?.getY(i) ?? 0).toArray(paint, 3 * i);
  return shape.setAttribute('color', new BufferAttribute(paint, 3)) as G;
}

export const pinPaint = () => new MeshStandardMaterial({ vertexColors: true, roughness: 0.3, envMapIntensity: 0.9 });

/** Standing on its middle, with two eyes on the ball. */
export function pinShape(): BufferGeometry {
  const corners = range(0, PROFILE.length / 2 - 1).map((i) => new Vector3(PROFILE[2 * i], PROFILE[2 * i + 1], 0));
  // Gives 57 points about 0.021 apart along the curve, close enough for a stripe 0.035 high to
  // catch a ring of vertices. The radius is kept above zero so that no point crosses the axis.
  const outline = new CatmullRomCurve3(corners, false, 'centripetal')
    .getSpacedPoints(56)
    .map(({ x, y }) => new Vector2(Math.max(0.0005, x), y));
  const striped = (y: number) => (STRIPES.some(([low, high]) => y > low && y < high) ? RED : WHITE);
  const eye = (x: number) => {
    const white = painted(
      new SphereGeometry(0.037, 12, 10).scale(1, 1.25, 0.7).translate(x, 0.895, 0.078),
      () => WHITE,
    );
    // The pupils sit a little nearer the middle than the whites, and further forward so that they
    // are not buried in them.
    const pupil = painted(
      new SphereGeometry(0.019, 10, 8).scale(1, 1.2, 0.6).translate(0.86 * x, 0.888, 0.1),
      () => NIGHT,
    );
    const brow = painted(
      new SphereGeometry(0.034, 8, 6)
        .scale(1, 0.22, 0.5)
        .rotateZ(x > 0 ? -0.5 : 0.5)
        .translate(x, 0.956, 0.082),
      () => NIGHT,
    );
    return [white, pupil, brow];
  };
  const mouth = painted(new SphereGeometry(0.017, 10, 8).scale(1, 0.8, 0.5).translate(0, 0.825, 0.087), () => NIGHT);
  // One merged shape lets a single instance carry body and face. It is moved down by half its
  // height because #draw() places and turns a pin about its middle.
  return mergeGeometries([
    painted(new LatheGeometry(outline, 24), striped),
    ...eye(0.04),
    ...eye(-0.04),
    mouth,
  ]).translate(0, -0.5, 0);
}

const UP = new Vector3(0, 1, 0);
/**
 * Scratch objects shared by all pins. #draw() overwrites them for the next pin, so their values
 * must be copied out before that.
 */
const axis = new Vector3();
const middle = new Vector3();
const size = new Vector3();
const turn = new Quaternion();
const step = new Quaternion();
const matrix = new Matrix4();
const flat = new Vector3();

/** The ten pins: how they stand, fall, fly, and are swept away. */
export class Rack extends Group {
  /**
   * Pin numbers start at 1, so pin n is at index n - 1, here as in the instances and the labels.
   */
  readonly #pins = SPOTS.map((_, index) => new PinBody(index + 1));
  readonly bodies: InstancedMesh;
  readonly #mirrored: InstancedMesh | null;
  readonly #shadows: InstancedMesh;
  readonly #labels: readonly Sprite[];
  labelsOn = true;
  /** 0 calm, 1 shaking with fear of the ball. */
  fear = 0;
  #t = 0;

  constructor(light: boolean, shape: BufferGeometry) {
    super();
    const paint = pinPaint();
    this.bodies = new InstancedMesh(shape, paint, SPOTS.length);
    // Mirroring an instance turns its triangles inside out, so both sides have to be drawn.
    const dim = new MeshStandardMaterial({ vertexColors: true, roughness: 0.3, color: '#9a86b8', side: DoubleSide });
    this.#mirrored = light ? null : new InstancedMesh(shape, dim, SPOTS.length);
    const dark = new MeshBasicMaterial({ map: shade(), transparent: true, depthWrite: false, toneMapped: false });
    this.#shadows = new InstancedMesh(new PlaneGeometry(0.62, 0.62).rotateX(-PI / 2), dark, SPOTS.length);
    this.#shadows.renderOrder = 1;
    const meshes = [this.bodies, this.#shadows, ...(this.#mirrored ? [this.#mirrored] : [])];
    for (const mesh of meshes) {
      mesh.instanceMatrix.setUsage(DynamicDrawUsage);
      // The bounds of an instanced mesh are not worked out again as its instances move, so culling
      // could hide pins that are in view.
      mesh.frustumCulled = false;
    }
    this.#labels = SPOTS.map((_, index) => card(pinLabel(index + 1), LABEL.size, true));
    this.add(...meshes, ...this.#labels);
  }

  /**
   * A pin that has been hit no longer counts, even while it is still upright; an unknown number
   * answers false.
   */
  standing(pin: Pin): boolean {
    return this.#pins[pin - 1]?.state === 'up';
  }

  get bare(): boolean {
    return this.#pins.every(({ state }) => state === 'gone');
  }

  /** Whether pins lie about that the next ball would run into. */
  get littered(): boolean {
    return this.#pins.some(({ state }) => state === 'fall' || state === 'down');
  }

  /** These stand at once, the others are gone. */
  set(standing: readonly Pin[]): void {
    for (const body of this.#pins) {
      const up = standing.includes(body.pin);
      body.stand(up ? 'up' : 'gone');
      body.labelShown = up && this.labelsOn ? 1 : 0;
    }
  }

  /** Answers the pin that teeters, if one does, and when it begins to, in seconds. */
  strike({ aim, fallen, strike, teeters, ballX }: Impact, now: number): { pin: Pin; afterS: number } | null {
    const from = SPOTS[aim - 1]?.at ?? (SPOTS[0] as Spot).at;
    const hit = this.#pins.filter(({ pin, state }) => state === 'up' && fallen.includes(pin));
    // With equal distances the later pin wins, and with nothing hit this is null.
    const farthest = hit.reduce<PinBody | null>(
      (best, body) => (best && best.spot.at.distanceTo(from) > body.spot.at.distanceTo(from) ? best : body),
      null,
    );
    const heavy = strike || hit.length >= 6;
    for (const body of hit) {
      // The fall spreads from the aimed pin at 0.16 s per unit. A neighbour 0.4 aside and 0.62
      // behind is 0.74 away and goes after about 0.12 s.
      const after = 0.16 * body.spot.at.distanceTo(from);
      let aside = body.spot.at.x - ballX;
      // A pin straight behind the ball has no clear side, so chance picks one.
      if (abs(aside) < 0.06) aside = randomAround(0.15);
      // A strike throws pins wider: 0.4 to the right becomes 0.88 and then gains 0.25 to 0.85
      // more.
      if (strike) aside = 2.2 * aside + (aside < 0 ? -1 : 1) * randomIn(0.25, 0.85);
      body.way.set(1.8 * aside, 0, strike ? -randomIn(0.55, 1.05) : -1).normalize();
      const speed = strike ? randomIn(1.6, 3.4) : heavy ? randomIn(2.2, 4.4) : randomIn(1, 2.1);
      body.velocity.copy(body.way).multiplyScalar(speed).x += randomAround(0.2);
      // More than 0.3 makes a pin fly once it is let go: in a strike they all do, in a heavy hit
      // some, in a light one none.
      body.upSpeed = strike ? 0.9 + 0.45 * body.spot.row + randomIn(0, 2) : heavy ? randomIn(0, 1.2) : 0;
      body.tipRate = strike ? randomIn(3, 12) : randomIn(4.5, 7.5);
      body.spinRate = randomAround(strike ? 8 : 3);
      body.twistRate = strike ? randomAround(9) : 0;
      body.fallsAt = now + after;
      body.state = 'hit';
      // The values below replace those just set, so this has to come last: the teetering pin is
      // slow and tips over without flying.
      if (!teeters || body !== farthest) continue;
      body.teeterS = TEETER_S;
      body.fallsAt += 0.05;
      body.velocity.multiplyScalar(0.35);
      body.upSpeed = 0;
      body.tipRate = 3.2;
    }
    if (!teeters || !farthest) return null;
    return { pin: farthest.pin, afterS: 0.16 * farthest.spot.at.distanceTo(from) };
  }

  /** These fall at once, for a ball that has been overtaken by the next. */
  topple(fallen: readonly Pin[]): void {
    // Pins already hit are left out, as their own fall is on its way.
    for (const body of this.#pins) {
      if (body.state !== 'up' || !fallen.includes(body.pin)) continue;
      body.way.set(randomAround(0.3), 0, -1).normalize();
      body.velocity.copy(body.way).multiplyScalar(1.2);
      body.tipRate = 6;
      body.state = 'fall';
    }
  }

  /** Marks what stands now as what the sweep raises. */
  beginLift(): void {
    for (const body of this.#pins) body.lifted = body.state === 'up';
  }

  /** How high the pins that stand hang over the deck, as a share. */
  lift(share: number): void {
    // A share of 1 hangs them 0.95 above the deck.
    for (const body of this.#pins) if (body.state === 'up') body.lift = RISE * share;
  }

  endLift(): void {
    // Clears only the mark that hides the labels; the height stays as lift() left it.
    for (const body of this.#pins) body.lifted = false;
  }

  /** A fresh rack, hanging over the deck. */
  reload(): void {
    for (const body of this.#pins) {
      body.stand();
      body.lift = RISE;
      body.lifted = true;
      body.labelShown = 0;
    }
  }

  /** The sweep bar's front is here: whatever lies before it is pushed along. */
  push(barZ: number): void {
    for (const body of this.#pins) {
      const { state, base, centre } = body;
      // Standing pins are passed over, so those raised by the sweep stay where they are.
      if (state !== 'down' && state !== 'fall' && state !== 'hit') continue;
      if (abs(base.x) > GUTTER.outerX) continue;
      // The pin's foremost point is kept 0.12 ahead of the bar: with the bar at -4, a pin reaching
      // to -3.9 goes back by 0.22, to -4.12.
      const beyond = Math.max(base.z, centre.z) - (barZ - 0.12);
      if (beyond <= 0) continue;
      base.z -= beyond;
      centre.z -= beyond;
      // Falling again rather than down, so that #fall() looks at the floor under it and lets it
      // sink into the pit.
      body.state = 'fall';
      body.flies = false;
      body.tilt = LYING;
      body.twist = 0;
    }
  }

  update(dt: number, now: number, dim: number): void {
    this.#t = now;
    for (const [index, body] of this.#pins.entries()) {
      // Comes before the fall, so a pin let go in this frame already moves in it.
      if (body.state === 'hit' && now >= body.fallsAt) this.#letGo(body, dt);
      if (body.state === 'fall') this.#fall(body, dt);
      this.#draw(body, index, dt, dim);
    }
    for (const mesh of [this.bodies, this.#mirrored, this.#shadows]) if (mesh) mesh.instanceMatrix.needsUpdate = true;
  }

  #letGo(body: PinBody, dt: number): void {
    // While it wobbles the pin stays in the hit state and comes back here on the next frame. The
    // swing grows from about 0.05 to 0.15 radians over 0.85 s and is cleared when the fall begins.
    if (body.teeterS > 0) {
      body.teeterS -= dt;
      const since = TEETER_S - body.teeterS;
      body.teeter = body.teeterS > 0 ? 0.12 * (0.4 + since) * sin(16 * since) : 0;
      if (body.teeterS > 0) return;
    }
    body.state = 'fall';
    body.flies = body.upSpeed > 0.3;
    body.centre.copy(body.base).y += 0.5;
  }

  #fall(body: PinBody, dt: number): void {
    const { base, centre, velocity, way } = body;
    body.spin += body.spinRate * dt;
    if (body.flies) {
      body.upSpeed -= GRAVITY * dt;
      centre.addScaledVector(velocity, dt).y += body.upSpeed * dt;
      bounce(centre, velocity);
      body.tilt += body.tipRate * dt;
      body.twist += body.twistRate * dt;
      const floor = floorAt(centre.x, centre.z);
      // Lands when it is sinking and its belly reaches the floor. However far it has turned, it
      // then lies flat.
      if (body.upSpeed < 0 && centre.y < floor + PIN_BELLY) {
        body.flies = false;
        body.tilt = LYING;
        body.twist = 0;
        // The sole lies half a pin behind the centre, which gives back the same centre when the
        // ground branch works it out from the base.
        base.copy(centre).addScaledVector(way, -0.5).y = floor;
        velocity.multiplyScalar(0.4);
      }
    } else {
      body.tilt = Math.min(LYING, body.tilt + body.tipRate * dt);
      base.addScaledVector(velocity, dt);
      bounce(base, velocity);
      // The exponential makes the slowing independent of the frame rate; about 7% of the speed is
      // left after a second.
      velocity.multiplyScalar(exp(-2.6 * dt));
      body.spinRate *= exp(-2.5 * dt);
      centre.copy(base).addScaledVector(way, 0.5 * sin(body.tilt));
      // Asked for the middle, not the sole, so a pin goes over an edge when half of it is past.
      const floor = floorAt(centre.x, centre.z);
      // Only the pit, at -2, is this deep; a gutter, at -0.16, goes to the easing below.
      if (floor < -0.5) {
        base.y -= 3 * dt;
        if (base.y < -1.4) body.state = 'gone';
      } else {
        base.y += (floor - base.y) * Math.min(1, 12 * dt);
        if (body.tilt >= LYING && velocity.lengthSq() < 0.004) body.state = 'down';
      }
    }
    // Also ends a flight into the pit, since this height is passed well before the pit's floor.
    if (centre.y < -1.2 || abs(centre.x) > 4) body.state = 'gone';
  }

  #draw(body: PinBody, index: number, dt: number, dim: number): void {
    const { state, way, lift, spot } = body;
    const label = this.#labels[index] as Sprite;
    const wanted = this.labelsOn && state === 'up' && !body.lifted && lift < 0.05;
    // Labels vanish faster than they appear. The cap keeps a long frame from overshooting.
    const change = Math.min(1, (wanted ? 5 : 14) * dt);
    body.labelShown += ((wanted ? 1 : 0) - body.labelShown) * change;
    label.visible = body.labelShown > 0.02;
    // An instance cannot be skipped on its own, so it is shrunk to nothing.
    if (state === 'gone') {
      label.visible = false;
      matrix.makeScale(0, 0, 0);
      this.bodies.setMatrixAt(index, matrix);
      this.#mirrored?.setMatrixAt(index, matrix);
      this.#shadows.setMatrixAt(index, matrix);
      return;
    }
    // The offset by index keeps the pins from shaking in step.
    const nervous = state === 'up' ? this.fear * 0.035 * sin(34 * this.#t + 2.4 * index) : 0;
    const lean = state === 'up' ? -0.12 * this.fear : 0;
    const tilt = body.tilt + body.teeter + nervous - lean;
    // Level and square to the way, so that a growing tilt brings the crown down along it.
    axis.set(way.z, 0, -way.x);
    // The spin is applied first, about the pin's own length, and the tipping after it.
    turn.setFromAxisAngle(axis, tilt).multiply(step.setFromAxisAngle(UP, body.spin));
    if (body.flies) {
      turn.premultiply(step.setFromAxisAngle(way, body.twist));
      middle.copy(body.centre);
    } else {
      const leaning = clamp(tilt, -1.6, LYING);
      // Tips about the sole: the middle sinks from 0.5 upright to 0.17 lying.
      middle.copy(body.base).addScaledVector(way, 0.5 * sin(leaning));
      middle.y = body.base.y + 0.5 * cos(leaning) + PIN_BELLY * abs(sin(leaning)) + lift;
    }
    this.bodies.setMatrixAt(index, matrix.compose(middle, turn, size.setScalar(1)));

    const overLane = abs(middle.x) < LANE.half && middle.z > LANE.endZ;
    // The body's matrix has been copied into its mesh by now, so it can be reused for the
    // reflection. Pins off the lane, or sunk below its surface, have none.
    if (this.#mirrored) {
      if (overLane && middle.y > 0.136) matrix.premultiply(MIRROR);
      else matrix.makeScale(0, 0, 0);
      this.#mirrored.setMatrixAt(index, matrix);
    }
    const lies = abs(sin(tilt)) > 0.7;
    // The shadow shrinks as the pin is raised: full size up to a lift of 0.4, 0.45 of it at 0.95.
    const faint = overLane && middle.y < 1.2 ? clamp(1.4 - lift, 0, 1) : 0;
    size.set((lies ? 0.9 : 1) * faint, 1, (lies ? 1.9 : 1) * faint);
    flat.copy(middle).y = 0.008;
    // Points the plane's long side the way the pin has fallen.
    this.#shadows.setMatrixAt(index, matrix.compose(flat, turn.setFromAxisAngle(UP, Math.atan2(way.x, way.z)), size));
    if (!label.visible) return;
    label.position.set(middle.x, LABEL.y + LABEL.perRow * spot.row + lift, middle.z);
    label.material.opacity = body.labelShown * (1 - 0.3 * dim);
  }

  /** How calm the pins are, eased towards what the ball is doing. */
  dread(fear: number, dt: number): void {
    this.fear = approach(this.fear, fear, 9, dt);
  }
}

const MIRROR = new Matrix4().makeScale(1, -1, 1);

/** The walls beside the deck send pins back. */
function bounce(at: Vector3, velocity: Vector3): void {
  if (at.z < LANE.backZ || at.z > KICKBACK.frontZ || abs(at.x) < KICKBACK.x) return;
  const side = Math.sign(at.x);
  // Set back to the wall, and turned round only if still heading outwards: at 1.9 with a speed of
  // 2 it comes to 1.82 with -0.9.
  at.x = side * KICKBACK.x;
  if (velocity.x * side > 0) velocity.x *= -0.45;
}
