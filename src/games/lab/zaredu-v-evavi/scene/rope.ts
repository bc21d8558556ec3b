/*
 * Shapes the tug rope as a tube whose vertices are rewritten in place on each `update`, along with
 * the bow, the butter dish and the drips that ride on it. Other code sets the hands, `slack`,
 * `dropped` and `hauledTo`; `update` eases the inner values towards them. Then `#weave` takes the
 * heights from `#measure`, fills the vertex arrays and notes the buttered stretch in `#span`. The
 * bow, dish and drips come after that, because they read the span and ask `heightAt` for the same
 * curve.
 */
import { BufferAttribute, BufferGeometry, Group, Mesh, MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import { clamp, range } from '../../../../common/numbers';
import { approach, happens, lerp, luck, randomAround, sineBump, smoothStep } from '../../../scene/easing';
import { tex } from '../../../scene/painting';
import { fit } from '../../../scene/shapes';
import type { ByTeam } from '../state';
import { BUTTER, type Effects, PUFFS } from './effects';
import { GRIP_Y, POOL, ROPE_Z } from './layout';

const SEGMENTS = 56;
const SIDES = 7;
const RADIUS = 0.075;
/**
 * How far the rope runs on past each last hand. `#measure` divides by the same 0.6 and 0.75, so
 * both tips just reach ON_GROUND_Y; change them together.
 */
const TAILS: ByTeam<number> = [0.6, 0.75];
const ON_GROUND_Y = 0.08;
/** The butter dish drops onto the rope, slides along it and hops off. */
const DISH = { landsS: 0.35, slidesS: 1.25, restsS: 1.85, ms: 1900, clearMs: 400, fromY: 4.2, restZ: 1.15 };
/** What butter adds to the hemp's own colour. */
const BUTTERED = { r: 0.5, g: 0.25, b: -0.7 };
const AROUND = range(0, SIDES).map((side) => (side * 2 * Math.PI) / SIDES);
/**
 * Cosine is the part of a side that points up and sine the part towards +z, so side 0 is the top
 * of the rope.
 */
const UP = AROUND.map(Math.cos);
const OUT = AROUND.map(Math.sin);
/**
 * 57 rings of 8 vertices make 456. The eighth lies on the first, so that the texture can run from
 * 0 to 1 around the rope without jumping back in the last face.
 */
const VERTICES = (SEGMENTS + 1) * (SIDES + 1);
/** Holds the height of a single place, after those of the rings. */
const SINGLE = SEGMENTS + 1;

/**
 * Scratch vectors that each droplet overwrites, so nothing may count on their values from one
 * droplet to the next.
 */
const point = new Vector3();
const speed = new Vector3();

/** The rope between the two teams' hands, its bow, and the butter on the Talls' side. */
export class Rope extends Group {
  /** The frontmost hand of each team, and where the rope leaves its last. */
  readonly front: [number, number] = [-4, 4];
  readonly back: [number, number] = [-6, 6];
  /**
   * How strongly each side ripples. Raised from outside or by the landing dish, and worn down to 0
   * by `update`.
   */
  readonly slack: [number, number] = [0, 0];
  /** Let go of, it falls onto the grass and into the custard. */
  dropped = false;
  /** The winners' way, while they haul it in. */
  hauledTo = 0;
  butter = 0;
  /**
   * How thickly the butter shows, aiming at half of `butter`: one helping gives 0.5, two give 1.
   */
  coating = 0;
  readonly #effects: Effects;
  readonly #onSquelch: () => void;
  /** Written in place every frame. */
  private readonly places = new Float32Array(3 * VERTICES);
  private readonly normals = new Float32Array(3 * VERTICES);
  private readonly colors = new Float32Array(3 * VERTICES);
  private readonly weave = new Float32Array(2 * VERTICES);
  /**
   * The 57 ring heights and one more slot for `heightAt`.
   */
  private readonly heights = new Float64Array(SEGMENTS + 2);
  readonly #woven: BufferAttribute[] = [];
  readonly #bow = new Group();
  readonly #dish = new Group();
  /**
   * From where to where the butter lies in x. `#weave` writes it, so the dish and the drips must
   * come later in the frame.
   */
  readonly #span: [number, number] = [1, 3];
  #sag = 0;
  /**
   * Blends from the held rope at 0 to the fallen one at 1.
   */
  #drop = 0;
  #scroll = 0;
  /**
   * Seconds since the dish began to fall. 9 is past every stage, so a dish shown after `reset` is
   * already at rest.
   */
  #dishS = 9;
  /**
   * The coating when the dish was dropped, from which a further helping thickens.
   */
  #dishFrom = 0;
  #t = 0;
  #middle = 0;

  constructor(bow: Object3D | undefined, dish: Object3D | undefined, effects: Effects, onSquelch: () => void) {
    super();
    this.#effects = effects;
    this.#onSquelch = onSquelch;
    const shape = new BufferGeometry();
    // Only the coordinate around the rope is set here, once. The one along it changes as the rope
    // moves, so `#weave` rewrites it.
    for (let vertex = 0; vertex < VERTICES; vertex++) this.weave[2 * vertex + 1] = (vertex % (SIDES + 1)) / SIDES;
    for (const [name, values, size] of [
      ['position', this.places, 3],
      ['normal', this.normals, 3],
      ['color', this.colors, 3],
      ['uv', this.weave, 2],
    ] as const) {
      // The attribute keeps this very array, so later writes to it need only `needsUpdate` to
      // reach the screen.
      const attribute = new BufferAttribute(values, size);
      this.#woven.push(attribute);
      shape.setAttribute(name, attribute);
    }
    const faces: number[] = [];
    for (let ring = 0; ring < SEGMENTS; ring++) {
      for (let side = 0; side < SIDES; side++) {
        const here = ring * (SIDES + 1) + side;
        const next = here + SIDES + 1;
        // Two triangles for each side, wound to face outwards. The first side gives 0, 1, 8 and 1,
        // 9, 8.
        faces.push(here, here + 1, next, here + 1, next + 1, next);
      }
    }
    shape.setIndex(faces);
    const hemp = tex(128, 64, (pen) => {
      pen.fillStyle = '#c9a25e';
      pen.fillRect(0, 0, 128, 64);
      pen.lineWidth = 7;
      // Begins well left of the canvas, since each strand leans 64 pixels to the right on its way
      // down. The colours repeat every 32 pixels, which divides both 128 and the lean, so the
      // tiles join.
      for (let strand = -8; strand < 16; strand++) {
        pen.strokeStyle = strand % 2 ? '#8f6a30' : '#e2c488';
        pen.beginPath();
        pen.moveTo(strand * 16, 0);
        pen.lineTo(strand * 16 + 64, 64);
        pen.stroke();
      }
    }).tiled();
    const tube = new Mesh(shape, new MeshStandardMaterial({ map: hemp, vertexColors: true, roughness: 0.8 }));
    // three.js would cull by a bounding sphere worked out once, while these vertices move every
    // frame.
    tube.frustumCulled = false;
    tube.castShadow = true;
    if (bow) {
      const ribbon = fit(bow, 1.25);
      ribbon.position.y = -ribbon.size.y / 2;
      this.#bow.add(ribbon);
    }
    if (dish) this.#dish.add(fit(dish, 0.95));
    this.#dish.visible = false;
    this.add(tube, this.#bow, this.#dish);
  }

  reset(butter: number): void {
    Object.assign(this, { dropped: false, hauledTo: 0, butter, coating: butter / 2 });
    this.slack[0] = this.slack[1] = this.#drop = this.#scroll = 0;
    this.#dishS = 9;
    this.#dish.visible = butter > 0;
  }

  /**
   * Returns how many milliseconds the change takes to show: 1900 from 0 to 1, 400 from 1 to 0, and
   * 0 if the count stays or falls without reaching 0.
   */
  spread(count: number): number {
    const more = count > this.butter;
    const cleared = !more && count === 0 && this.butter > 0;
    this.butter = count;
    if (more) {
      this.#dishS = 0;
      this.#dishFrom = this.coating;
      this.#dish.visible = true;
      return DISH.ms;
    }
    if (!cleared) return 0;
    const { x, y, z } = this.#dish.position;
    if (this.#dish.visible) this.#effects.puff(PUFFS.butter, 4, x, y + 0.2, z);
    this.#dish.visible = false;
    return DISH.clearMs;
  }

  heightAt(x: number): number {
    // With the same first and last index the loop runs once, and the ring heights stay as they
    // are.
    this.#measure(x, 0, SINGLE, SINGLE);
    return this.heights[SINGLE] ?? 0;
  }

  /** From `start` on, `apart` from each other. In one loop, because the engine makes an object of each figure returned. */
  #measure(start: number, apart: number, first: number, last: number): void {
    const { heights } = this;
    const left = this.front[0];
    const right = this.front[1];
    for (let index = first; index <= last; index++) {
      const x = start + apart * (index - first);
      let y: number;
      if (x < left) y = lerp(GRIP_Y[0], ON_GROUND_Y, smoothStep((this.back[0] - x) / 0.6));
      else if (x > right) y = lerp(GRIP_Y[1], ON_GROUND_Y, smoothStep((x - this.back[1]) / 0.75));
      else {
        // The floor of 0.01 keeps this from dividing by zero when the front hands meet.
        const share = (x - left) / Math.max(0.01, right - left);
        // The parabola is 0 at both hands and 1 midway, so the rope dips 0.05 in the middle while
        // heaving and 0.1 once it has relaxed.
        y = lerp(GRIP_Y[0], GRIP_Y[1], smoothStep(share)) - (0.05 + this.#sag) * 4 * share * (1 - share);
      }
      const out = Math.abs(x - this.#middle);
      const wave = this.slack[x < this.#middle ? 0 : 1];
      // Fades in over 1.2 from the middle, so the bow is not shaken, and runs outwards as time
      // passes.
      if (wave > 0.01) y += 0.09 * wave * clamp(out / 1.2, 0, 1) * Math.sin(3.2 * out - 16 * this.#t);
      if (this.#drop > 0) {
        // The fallen rope climbs from the grass at 1.6 from the centre to just above the rim at
        // 1.3, then sinks from 1.1 inwards to 0.335 at 0.7.
        const overRim = lerp(ON_GROUND_Y, POOL.height + 0.03, smoothStep((1.6 - Math.abs(x)) / 0.3));
        y = lerp(y, lerp(overRim, 0.335, smoothStep((1.1 - Math.abs(x)) / 0.4)), this.#drop);
      }
      heights[index] = y;
    }
  }

  update(t: number, dt: number, middle: number, heaving: boolean): void {
    // Kept for `#measure`, so these two must be set before anything asks for a height.
    this.#t = t;
    this.#middle = middle;
    this.#sag = approach(this.#sag, heaving ? 0 : 0.05, 6, dt);
    for (const team of [0, 1] as const) this.slack[team] = Math.max(0, this.slack[team] - 0.9 * dt);
    if (this.dropped) this.#drop = approach(this.#drop, 1, 5, dt);
    else if (this.hauledTo) this.#scroll += 2.2 * dt;
    if (this.butter === 0) this.coating = approach(this.coating, 0, 3, dt);
    this.#weave();
    // The scroll grows by 2.2 a second, so the bow drifts about 1 a second and stops after 1.2.
    const x = middle + this.hauledTo * Math.min(0.45 * this.#scroll, 1.2);
    this.#bow.visible = !this.dropped;
    this.#bow.position.set(x, this.heightAt(x), ROPE_Z);
    const slope = Math.atan2(this.heightAt(x + 0.2) - this.heightAt(x - 0.2), 0.4);
    this.#bow.rotation.z = slope + 0.02 * Math.sin(9 * t);
    if (this.dropped) this.#dish.visible = false;
    if (this.#dish.visible) this.#slideDish(dt);
    if (!this.hauledTo && !this.dropped && this.coating > 0.05) this.#drip(dt);
  }

  #weave(): void {
    const { coating, front, back } = this;
    const from = back[0] - TAILS[0];
    const to = back[1] + TAILS[1];
    // The butter begins at least 0.7 right of the middle, and no further than 2.2 in front of the
    // Talls' first hand.
    const start = Math.max(this.#middle + 0.7, front[1] - 2.2);
    // Spreads outwards as the coating grows: at 0.25 it is halfway, and from 0.5 on it reaches 0.6
    // past the last hand.
    const end = front[1] + 0.2 + (back[1] - front[1] + 0.4) * clamp(2 * coating, 0, 1);
    this.#span[0] = start;
    this.#span[1] = end;
    const { places, normals, colors, weave } = this;
    const length = (to - from) / SEGMENTS;
    const { heights } = this;
    this.#measure(from, length, 0, SEGMENTS);
    let vertex = 0;
    for (let ring = 0; ring <= SEGMENTS; ring++) {
      const x = from + length * ring;
      const y = heights[ring] ?? 0;
      const rise =
        ((heights[Math.min(ring + 1, SEGMENTS)] ?? 0) - (heights[Math.max(ring - 1, 0)] ?? 0)) / (2 * length);
      // Scales the normal (-rise, 1) to length 1, so the tube keeps its thickness on a slope.
      const flat = 1 / Math.sqrt(1 + rise * rise);
      const spread = smoothStep((x - start) / 0.35) * smoothStep((end - x) / 0.3) * Math.min(1, 4 * coating);
      const radius = RADIUS * (1 + 0.22 * spread);
      for (let side = 0; side <= SIDES; side++) {
        const at = 3 * vertex;
        const up = UP[side] ?? 0;
        const out = OUT[side] ?? 0;
        const nx = -up * rise * flat;
        const ny = up * flat;
        normals[at] = nx;
        normals[at + 1] = ny;
        normals[at + 2] = out;
        places[at] = x + nx * radius;
        places[at + 1] = y + ny * radius;
        places[at + 2] = ROPE_Z + out * radius;
        colors[at] = 1 + BUTTERED.r * spread;
        colors[at + 1] = 1 + BUTTERED.g * spread;
        colors[at + 2] = 1 + BUTTERED.b * spread;
        // Measured from the middle, so the weave travels with the marker instead of the rope
        // sliding through it. The index moves on here, so this must stay the last write for the
        // vertex.
        weave[2 * vertex++] = 2.2 * (x - this.#middle) - this.hauledTo * this.#scroll;
      }
    }
    for (const attribute of this.#woven) attribute.needsUpdate = true;
  }

  /**
   * Moves the dish by its own clock through falling, sliding, hopping off and resting. Each stage
   * starts where the one before ends, so their end points must be changed in pairs.
   */
  #slideDish(dt: number): void {
    const before = this.#dishS;
    this.#dishS += dt;
    const at = this.#dishS;
    const { position, rotation, scale } = this.#dish;
    const [start] = this.#span;
    const restX = this.front[0] + 0.25;
    // Keeps the slide at least 0.6 long, even if the butter begins close to the last hand.
    const slideEnd = Math.max(start + 0.6, this.back[1] - 0.1);
    scale.setScalar(1);
    if (at < DISH.landsS) {
      const fall = at / DISH.landsS;
      const x = start + 0.1;
      position.set(x, lerp(DISH.fromY, this.heightAt(x) + 0.1, fall * fall), ROPE_Z);
      rotation.set(0, 0, -0.3 * (1 - fall));
    } else if (at < DISH.slidesS) {
      // True only in the frame that crosses the landing time, so the squelch and the ripple come
      // once.
      if (before < DISH.landsS) {
        this.#onSquelch();
        this.slack[1] = Math.max(this.slack[1], 0.5);
      }
      const share = smoothStep((at - DISH.landsS) / (DISH.slidesS - DISH.landsS));
      const x = lerp(start + 0.1, slideEnd, share);
      position.set(x, this.heightAt(x) + 0.1 + 0.05 * Math.abs(Math.sin(22 * at)), ROPE_Z);
      rotation.z = 0.16 * Math.sin(22 * at);
      // Never thinner than it already is. A second helping goes from 0.5 to 1 along the slide.
      this.coating = Math.max(this.coating, lerp(this.#dishFrom, this.butter / 2, share));
      if (happens(16, dt)) this.#droplet(x - 0.2);
    } else if (at < DISH.restsS) {
      const share = (at - DISH.slidesS) / (DISH.restsS - DISH.slidesS);
      const y = lerp(this.heightAt(slideEnd) + 0.1, 0, share) + 1.5 * Math.sin(Math.PI * share);
      position.set(lerp(slideEnd, restX, share), y, lerp(ROPE_Z, DISH.restZ, share));
      // One whole turn, so the dish comes down upright.
      rotation.z = 2 * Math.PI * share;
      this.coating = Math.max(this.coating, this.butter / 2);
    } else {
      const bounce = sineBump((at - DISH.restsS) / 0.25);
      // After a `reset` the clock is past 8 and the dish is put straight in its place; otherwise
      // it follows the Smalls' front hand smoothly.
      position.set(at > 8 ? restX : approach(position.x, restX, 6, dt), 0.12 * bounce, DISH.restZ);
      rotation.set(0, 0.25, 0);
      scale.y = 1 - 0.12 * bounce;
    }
  }

  #drip(dt: number): void {
    const [start, end] = this.#span;
    // The middle can be so far to the right that no buttered stretch is left.
    if (end <= start) return;
    const x = lerp(start, end, luck());
    if (happens(5 * this.coating, dt)) this.#droplet(x);
    if (happens(7, dt)) this.#effects.puff(PUFFS.gleam, 1, x, this.heightAt(x) + 0.05, ROPE_Z + 0.1);
  }

  #droplet(x: number): void {
    speed.set(randomAround(0.3), -0.1, 0.1);
    this.#effects.drop(BUTTER, 0.035 + 0.025 * luck(), point.set(x, this.heightAt(x) - 0.08, ROPE_Z), speed);
  }
}
