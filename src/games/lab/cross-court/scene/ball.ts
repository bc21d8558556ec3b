/*
 * Moves the ball and draws what goes with it. A caller picks a mode through hold, fly, hover or
 * vanish, then calls update in each frame. That first works out the place and velocity for the
 * mode, then hands both to #show, which derives the streak, spin, fins, shadow and halo from them.
 * Legs are worked through from the front of a queue, and the end of one may call back into the
 * ball and change its mode. Scratch vectors are shared by the streak and the ball, so no value in
 * them may be kept past the statement that fills it.
 */
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  DoubleSide,
  DynamicDrawUsage,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { approach, randomAround } from '../../../scene/easing';
import { blobShadow, card, tex, withStops } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import type { Side } from '../state';
import type { Leg, Quality } from './flight';
import { BALL_RADIUS } from './layout';

/**
 * The widths count from the middle line to one edge, so a smash is 0.34 across at its head.
 */
const TRAIL = { points: 20, from: 3, smash: 0.17, width: 0.12 };
const TRAIL_COLORS: Readonly<Record<Quality, Color>> = {
  1: new Color('#ff8a2a'),
  2: new Color('#ffe14a'),
  3: new Color('#fff9c2'),
  4: new Color('#ffe14a'),
};
const SPINS_FROM = 1.5;
const FINS_FROM = 4.5;
/**
 * Bounds the legs finished in one update, since an `ends` that keeps adding very short legs could
 * otherwise hold up the frame.
 */
const MOST_LEGS = 6;
const SHAKEN_FROM = 0.2;
const HALO = { yellow: new Color('#ffe14a'), white: new Color('#ffffff') };

const way = new Vector3();
const toCamera = new Vector3();
const aside = new Vector3();

/** A streak behind a fast ball, which faces the camera. */
class Trail extends Mesh<BufferGeometry, MeshBasicMaterial> {
  /** The newest last. */
  readonly #points = Array.from({ length: TRAIL.points }, () => new Vector3());
  /**
   * Each point has two corners of three numbers here, and two colours of four in #paint.
   */
  readonly #corners = new BufferAttribute(new Float32Array(TRAIL.points * 6), 3).setUsage(DynamicDrawUsage);
  readonly #paint = new BufferAttribute(new Float32Array(TRAIL.points * 8), 4).setUsage(DynamicDrawUsage);
  #length = 0;
  quality: Quality = 2;

  constructor() {
    const material = new MeshBasicMaterial({
      vertexColors: true,
      transparent: true,
      depthWrite: false,
      side: DoubleSide,
    });
    super(new BufferGeometry(), material);
    this.geometry.setAttribute('position', this.#corners).setAttribute('color', this.#paint);
    // Points `n` and `n + 1` own corners 2n to 2n + 3, which make two triangles. Twenty points
    // leave 19 gaps, so 114 indices.
    this.geometry.setIndex(
      Array.from({ length: TRAIL.points - 1 }, (_, at) => 2 * at).flatMap((at) => [
        at,
        at + 1,
        at + 2,
        at + 1,
        at + 3,
        at + 2,
      ]),
    );
    // Culling goes by bounds that are not worked out again as the corners move, so the streak
    // could vanish while in view.
    this.frustumCulled = false;
    this.renderOrder = 8;
  }

  /**
   * Without this the next flight's streak would start from where the last one ended.
   */
  cut(): void {
    this.#length = 0;
  }

  /**
   * Live points stay at the front of the array, oldest first. A full streak reuses its oldest
   * vector as the newest, so nothing is allocated. When it no longer grows it loses two points a
   * call from the tail: 20 points are gone after ten calls.
   */
  step(head: Vector3, grows: boolean, camera: Vector3): void {
    if (grows) {
      if (this.#length === TRAIL.points) this.#points.push(this.#points.shift() as Vector3);
      else this.#length++;
      this.#points[this.#length - 1]?.copy(head);
    } else {
      for (let gone = 0; gone < 2 && this.#length > 0; gone++) {
        this.#points.push(this.#points.shift() as Vector3);
        this.#length--;
      }
    }
    this.visible = this.#length > 1;
    if (!this.visible) return;
    this.#draw(camera);
  }

  #draw(camera: Vector3): void {
    const corners = this.#corners.array;
    const paint = this.#paint.array;
    const { r, g, b } = TRAIL_COLORS[this.quality];
    const wide = this.quality === 1 ? TRAIL.smash : TRAIL.width;
    for (let at = 0; at < this.#length; at++) {
      const point = this.#points[at] as Vector3;
      // At either end the point stands in for its missing neighbour, so the direction comes from
      // one side only.
      const next = this.#points[Math.min(at + 1, this.#length - 1)] as Vector3;
      const last = this.#points[Math.max(0, at - 1)] as Vector3;
      const share = (at + 1) / this.#length;
      // Square to both the path and the view, which turns the flat side to the camera. The newest
      // point has a share of 1 and the full width. With four points the oldest has 0.25, so a
      // quarter of the width and a sixteenth of the opacity.
      aside.crossVectors(way.subVectors(next, last), toCamera.subVectors(camera, point)).setLength(wide * share);
      for (let edge = 0; edge < 2; edge++) {
        const sign = edge ? -1 : 1;
        const corner = 2 * at + edge;
        corners[3 * corner] = point.x + sign * aside.x;
        corners[3 * corner + 1] = point.y + sign * aside.y;
        corners[3 * corner + 2] = point.z + sign * aside.z;
        paint[4 * corner] = r;
        paint[4 * corner + 1] = g;
        paint[4 * corner + 2] = b;
        paint[4 * corner + 3] = 0.85 * share * share;
      }
    }
    // Corners past the live points still hold old places, and must stay out of the range.
    this.geometry.setDrawRange(0, 6 * (this.#length - 1));
    this.#corners.needsUpdate = this.#paint.needsUpdate = true;
  }
}

function felt() {
  const map = tex(128, 64, (pen) => {
    pen.fillStyle = '#d9f23a';
    pen.fillRect(0, 0, 128, 64);
    pen.strokeStyle = '#fff';
    pen.lineWidth = 5;
    pen.beginPath();
    // Two whole waves, so the seam is at height 32 on both edges and joins up round the ball.
    for (let x = 0; x <= 128; x += 4) pen.lineTo(x, 32 + 17 * Math.sin((x / 128) * 4 * Math.PI));
    pen.stroke();
  });
  return new MeshStandardMaterial({ map, roughness: 0.8, emissive: '#4a5410' });
}

/** A glowing ring that leaves the ball in it to be seen. */
const halo = () =>
  tex(128, 128, (pen) => {
    pen.fillStyle = withStops(pen.createRadialGradient(64, 64, 0, 64, 64, 64), [
      [0.4, 'rgba(255, 255, 255, 0)'],
      [0.62, 'rgba(255, 255, 255, 1)'],
      [0.7, 'rgba(255, 255, 255, 0.9)'],
      [1, 'rgba(255, 255, 255, 0)'],
    ]);
    pen.fillRect(0, 0, 128, 128);
  });

/** Two crossed feathers, since it is a darts player's. */
function fins(): Mesh {
  // Pushed towards -z, because lookAt turns +z along the flight and the feathers must trail.
  const feather = () => new PlaneGeometry(0.26, 0.3).rotateY(Math.PI / 2).translate(0, 0, -0.24);
  const red = new MeshBasicMaterial({ color: '#e5352b', side: DoubleSide });
  const both = merged([feather().rotateZ(0.78), feather().rotateZ(-0.78)], red);
  both.castShadow = false;
  return both;
}

type Mode = 'none' | 'held' | 'flies' | 'rests' | 'hovers';

/** The ball, with its shadow, its streak and the halo that says "hit me". */
export class Ball extends Group {
  readonly at = new Vector3();
  readonly velocity = new Vector3();
  mode: Mode = 'none';
  /** Whose shot it waits for. */
  side: Side = 0;
  /**
   * Fades by itself in update: from 1 it drops to 0.2, where the halo turns yellow again, in about
   * 0.27 seconds.
   */
  shaken = 0;
  hoverS = 0;
  readonly trail = new Trail();
  /** The thing itself, without its lights and shadow. */
  readonly body = new Group();
  readonly #skin = new Mesh(new SphereGeometry(BALL_RADIUS, 20, 14), felt());
  readonly #fins = fins();
  readonly #shadow = blobShadow(1, 1);
  readonly #halo = card(halo(), 1, true);
  readonly #hoverAt = new Vector3();
  #legs: Leg[] = [];
  #legS = 0;

  constructor() {
    super();
    this.#skin.castShadow = true;
    this.#halo.material.opacity = 0;
    // The parts are moved, not the group, so `at` and the streak's points share one space.
    this.add(this.body.add(this.#skin, this.#fins), this.#shadow, this.#halo, this.trail);
  }

  vanish(): void {
    this.mode = 'none';
    this.#legs = [];
    this.trail.cut();
  }

  /**
   * The mode is set last, since vanish sets it to 'none'.
   */
  hold(): void {
    this.vanish();
    this.mode = 'held';
  }

  /**
   * May be called from a leg's `ends`; #follow then spends the rest of the frame on the new legs.
   */
  fly(...legs: Leg[]): void {
    this.#legs = legs;
    this.#legS = 0;
    this.mode = 'flies';
  }

  /**
   * The place is kept apart from `at`, which #bob moves away from it.
   */
  hover(at: Vector3, side: Side): void {
    this.#legs = [];
    this.#hoverAt.copy(at);
    this.at.copy(at);
    this.side = side;
    this.hoverS = 0;
    this.mode = 'hovers';
  }

  update(dt: number, palm: Vector3, camera: Vector3): void {
    if (this.mode === 'held') {
      this.at.copy(palm);
      this.velocity.set(0, 0, 0);
    } else if (this.mode === 'flies') this.#follow(dt);
    else if (this.mode === 'hovers') this.#bob(dt);
    else this.velocity.set(0, 0, 0);
    this.shaken *= Math.exp(-6 * dt);
    this.#show(dt, camera);
  }

  #bob(dt: number): void {
    this.hoverS += dt;
    this.velocity.set(0, 0, 0);
    // Starts from the fixed place each time, so that bobbing and shaking never add up to a drift.
    this.at.copy(this.#hoverAt);
    this.at.y += 0.07 * Math.sin(3.2 * this.hoverS);
    if (this.shaken > 0.01) this.at.x += randomAround(0.1 * this.shaken);
  }

  /**
   * Time left over from a finished leg goes to the next. At 0.49 of a 0.5 second leg, a step of
   * 0.03 puts the ball at the leg's exact end, runs `ends`, and takes 0.02 into what follows.
   */
  #follow(dt: number): void {
    let left = dt;
    for (let ended = 0; ended < MOST_LEGS; ended++) {
      const leg = this.#legs[0];
      if (!leg) break;
      this.#legS += left;
      const seconds = Math.min(this.#legS, leg.seconds);
      this.#along(leg, seconds);
      if (this.#legS < leg.seconds) return;
      left = this.#legS - leg.seconds;
      this.#legS = 0;
      // Taken off before `ends` runs: fly replaces the queue, and a later shift would drop its
      // first new leg.
      this.#legs.shift();
      leg.ends?.(this.velocity);
      // Its end may have caught the ball, or sent it elsewhere.
      if (this.mode !== 'flies') return;
    }
    if (!this.#legs.length) this.mode = 'rests';
  }

  #along(leg: Leg, seconds: number): void {
    // Worked out from the start of the leg, not from the last frame, so the landing place doesn't
    // depend on the frame rate.
    if ('gravity' in leg) {
      const { start, velocity, gravity } = leg;
      this.at.copy(start).addScaledVector(velocity, seconds);
      this.at.y -= (gravity * seconds * seconds) / 2;
      this.velocity.copy(velocity).y -= gravity * seconds;
      return;
    }
    const { start, bend, end, ease } = leg;
    const time = seconds / leg.seconds;
    const share = ease === 'in' ? time * time : ease === 'out' ? 1 - (1 - time) ** 2 : time;
    // How fast `share` grows per second. Halfway through a 0.4 second leg with 'in', the share is
    // 0.25 and the pace 2 * 0.5 / 0.4 = 2.5.
    const pace = (ease === 'in' ? 2 * time : ease === 'out' ? 2 * (1 - time) : 1) / leg.seconds;
    // The slope of the curve below, so that spin and streak agree with the motion. `bend` pulls
    // the path towards it without being on it.
    this.velocity
      .subVectors(bend, start)
      .multiplyScalar(2 * (1 - share) * pace)
      .addScaledVector(way.subVectors(end, bend), 2 * share * pace);
    this.at
      .copy(start)
      .multiplyScalar((1 - share) ** 2)
      .addScaledVector(bend, 2 * share * (1 - share))
      .addScaledVector(end, share * share);
  }

  #show(dt: number, camera: Vector3): void {
    const { at, velocity, mode } = this;
    const shown = mode !== 'none';
    const speed = velocity.length();
    const hovers = mode === 'hovers';
    this.body.visible = this.#shadow.visible = shown;
    // Runs before the early return, as does the halo's fade, or both would stay on screen after
    // the ball has gone.
    this.trail.step(at, shown && speed > TRAIL.from, camera);
    const { material } = this.#halo;
    material.opacity = approach(material.opacity, hovers ? 0.75 + 0.2 * Math.sin(5 * this.hoverS) : 0, 10, dt);
    this.#halo.visible = material.opacity > 0.01;
    if (!shown) return;
    // Has to come before lookAt, which measures from the body's present place.
    this.body.position.copy(at);
    // A slow ball keeps its last heading; at no speed there would be no direction to look in.
    if (speed > SPINS_FROM) {
      this.body.lookAt(way.copy(at).add(velocity));
      this.#skin.rotation.z += 2.2 * speed * dt;
    } else if (hovers) {
      this.body.rotation.set(0, this.side ? -Math.PI / 2 : Math.PI / 2, 0);
      this.#skin.rotation.z += 4 * dt;
    }
    this.#fins.visible = hovers || speed > FINS_FROM;
    // Height pushes the shadow aside, widens it and thins it. At a height of 2 it is 0.5 along,
    // 0.86 in scale and about 0.32 in opacity.
    this.#shadow.position.set(at.x + 0.25 * at.y, 0, at.z - 0.1 * at.y);
    this.#shadow.scale.setScalar(0.42 + 0.22 * at.y);
    (this.#shadow.material as MeshBasicMaterial).opacity = 0.9 / (1 + 0.9 * at.y);
    this.#halo.position.copy(at);
    this.#halo.scale.setScalar(1.05 + 0.08 * Math.sin(5 * this.hoverS) + 0.6 * this.shaken);
    material.color.copy(this.shaken > SHAKEN_FROM ? HALO.white : HALO.yellow);
  }
}
