/*
 * Moves the beach's crabs and draws them as instanced copies, one set per limb rather than a mesh
 * per crab. A Figure is an invisible skeleton that walks, hops or tumbles; the Herd owns the
 * figures, hands out their goals and copies their world matrices and colours into the instances.
 * Placement flows from a crab's lane and step through arrange to goal, and from there each update
 * walks the position towards it. Killing a figure only marks it, and the Herd drops it once its
 * tumble has run out.
 */
import { Color, Group, Object3D, Vector3 } from 'three';
import { approach, lerp, luck, randomAround, wrapAngle } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow } from '../../../scene/painting';
import { Copies, Fitted } from '../../../scene/shapes';
import type { Crab, Kind } from '../state';
import type { Way } from '../view';
import { CASTLE, crowd, lanePoint, SHORE_Z } from './layout';
import { partOf, propOf } from './parts';
import { Pips } from './pips';

/**
 * Capacity of each set of copies. Figures past this number are not drawn, and their update is not
 * run either.
 */
const MOST = 64;
const LIMBS = ['body', 'clawL', 'clawR', 'legsA', 'legsB'] as const;
type Limb = (typeof LIMBS)[number];
/** About which each turns, in the crab's own frame. */
const JOINTS: Record<Limb, readonly [number, number, number]> = {
  body: [0, 0, 0],
  clawL: [-0.32, 0.36, 0.14],
  clawR: [0.32, 0.36, 0.14],
  legsA: [0, 0.3, 0],
  legsB: [0, 0.3, 0],
};
const COLORS: Record<Kind, string> = { 1: '#ff4a1c', 2: '#7a4df0', 3: '#d4122f' };
const SIZES: Record<Kind, number> = { 1: 1.12, 2: 1.18, 3: 1.5 };
const HEIGHTS: Record<Kind, number> = { 1: 1.1, 2: 1.3, 3: 1.28 };
/**
 * Brighter than white on purpose: at full flash the mix is 0.6, so even a channel at 0 ends at
 * 1.8.
 */
const FLASH = new Color(3, 3, 3);
const SPEED = 2.6;
/**
 * Shared by the shrinking in Figure.update and the removal in Herd.update, so that a figure
 * vanishes just as it has shrunk away.
 */
const DYING_S = 1.3;

/** One crab: where it is, where it wants to be, and how it feels about it. */
export class Figure extends Object3D {
  /**
   * Set by the Herd. Its y is the ground height that hops and rising are added to.
   */
  readonly goal = new Vector3();
  readonly velocity = new Vector3();
  readonly limbs: Record<Limb, Object3D>;
  readonly hat = new Object3D();
  readonly #torso = new Object3D();
  readonly #seed = 10 * luck();
  readonly color: Color;
  size = 0;
  /**
   * What size eases towards; at 0 the figure shrinks away and loses its pips.
   */
  sizeT = 1;
  /**
   * Multiplies the walking speed. Above 1 it also marks a figure as fleeing, which lets it sink at
   * the shore.
   */
  pace = 1;
  /**
   * How deep it still sits in the ground: 1 is 0.7 below the goal and wears off in about 0.6
   * seconds.
   */
  rise = 0;
  flash = 0;
  knock = 0;
  hop = 0;
  hopSpeed = 0;
  /** Neither placed in its lane nor walking there: carried, or at a party. */
  free = false;
  dances = false;
  gone: Way | null = null;
  goneS = 0;
  /**
   * Phase of the stride in radians. It grows only while walking, so the legs stop where they are
   * rather than follow the clock.
   */
  #walked = 0;

  constructor(readonly crab: Crab) {
    super();
    this.color = new Color(COLORS[crab.kind]);
    // The pivot sits at the joint and the part is moved back by as much, so the limb rests where
    // it was modelled but turns about its joint. The inner part is returned for copying; to turn a
    // limb, rotate its parent.
    const joint = (limb: Limb) => {
      const [x, y, z] = JOINTS[limb];
      const pivot = new Object3D();
      const part = new Object3D();
      pivot.position.set(x, y, z);
      part.position.set(-x, -y, -z);
      this.#torso.add(pivot.add(part));
      return part;
    };
    this.limbs = {
      body: joint('body'),
      clawL: joint('clawL'),
      clawR: joint('clawR'),
      legsA: joint('legsA'),
      legsB: joint('legsB'),
    };
    this.#torso.add(this.hat);
    if (crab.kind === 2) {
      this.hat.position.set(0.02, 0.6, -0.2);
      this.hat.rotation.set(-0.75, 0.5, 0.25);
    } else {
      this.hat.position.set(0, 0.74, -0.13);
      this.hat.rotation.x = -0.16;
      this.hat.scale.setScalar(1.35);
    }
    this.add(this.#torso);
  }

  /**
   * Leaves out the dying shrink and the Herd's scaleBy, which callers multiply in themselves. A
   * full-grown kind 3 gives 1.28 * 1.5 = 1.92.
   */
  get top(): number {
    return HEIGHTS[this.crab.kind] * this.size * SIZES[this.crab.kind];
  }

  /**
   * Replaces the present speed, so a leap in mid-air starts again from that height. With gravity
   * at 14, a speed of 2.2 rises about 0.17 and lasts about 0.3 seconds.
   */
  leap(speed: number): void {
    this.hop = Math.max(this.hop, 0.01);
    this.hopSpeed = speed;
  }

  /**
   * From here on the Herd's all and of pass it over, though it is still drawn. A washed figure
   * drifts straight away from the castle at 4 units a second; y is cleared before normalizing so
   * that none of that speed is lost to height.
   */
  die(way: Way): void {
    this.gone = way;
    this.goneS = 0;
    if (way === 'pop') this.velocity.set(randomAround(2.2), 7.5, -2.5);
    else if (way === 'wash') this.velocity.subVectors(CASTLE, this.position).setY(0).normalize().multiplyScalar(-4);
    else this.velocity.set(randomAround(1), 4, -1);
  }

  update(dt: number, t: number, scale: number): void {
    if (this.gone) this.#tumble(dt);
    else this.#live(dt, t);
    this.size = approach(this.size, this.sizeT, 5, dt);
    // Full size for the first 0.5 seconds, then down in a straight line: at 0.9 seconds the factor
    // is 1 - 0.4 / 0.8 = 0.5.
    const shrink = this.gone ? Math.max(0.01, 1 - Math.max(0, this.goneS - 0.5) / (DYING_S - 0.5)) : 1;
    this.scale.setScalar(this.size * SIZES[this.crab.kind] * shrink * scale);
    this.flash = Math.max(0, this.flash - 3.2 * dt);
  }

  #tumble(dt: number): void {
    this.goneS += dt;
    const { position, velocity, rotation } = this;
    if (this.gone !== 'wash') velocity.y -= 15 * dt;
    position.addScaledVector(velocity, dt);
    // Overrides the height, so a washed body bobs between 0 and 0.5 while the others fall under
    // gravity.
    if (this.gone === 'wash') position.y = 0.25 + 0.25 * Math.sin(5 * this.goneS);
    rotation.x += (this.gone === 'wash' ? 2 : 9) * dt;
    rotation.z += (this.gone === 'wash' ? 7 : 4) * dt;
    this.#wave(1, 20 * this.goneS);
  }

  #live(dt: number, t: number): void {
    const { position, goal } = this;
    const [dx, dz] = [goal.x - position.x, goal.z - position.z];
    const far = Math.hypot(dx, dz);
    const walks = !this.free && far > 0.03;
    if (walks) {
      // Part of the remaining way covered in this frame: 0.26 of 0.52 units gives 0.5. The cap
      // makes a long frame end on the goal instead of beyond it, and the 0.03 threshold above
      // keeps the divisor from being zero.
      const share = Math.min(1, (SPEED * this.pace * dt) / far);
      position.x += dx * share;
      position.z += dz * share;
      this.#walked += 15 * dt;
    }
    // Whoever has run away goes under.
    if (this.pace > 1 && position.z < SHORE_Z + 1) this.sizeT = 0;
    this.rise = Math.max(0, this.rise - 1.6 * dt);
    this.knock = Math.max(0, this.knock - 3 * dt);
    this.hopSpeed -= 14 * dt;
    this.hop = Math.max(0, this.hop + this.hopSpeed * dt);
    if (!this.hop) this.hopSpeed = 0;
    if (this.dances && !this.hop) this.leap(2.2 + 0.8 * luck());
    // A carried figure's height belongs to whoever carries it, so it is left alone unless the
    // figure dances.
    if (!this.free || this.dances) position.y = goal.y - 0.7 * this.rise + this.hop;
    // Faces a point 3 units in front of the castle's centre, not the centre itself.
    const home = Math.atan2(CASTLE.x - position.x, CASTLE.z + 3 - position.z);
    const sway = walks ? 0 : 0.25 * Math.sin(0.7 * t + this.#seed);
    // Turns by a share of the wrapped difference; from a sixth of a second upwards the share is 1
    // and the turn is completed at once.
    this.rotation.y +=
      wrapAngle((this.dances ? 0.4 * Math.sin(2 * t + this.#seed) : home + sway) - this.rotation.y) *
      Math.min(1, 6 * dt);
    const stride = this.#walked;
    this.#torso.position.y = walks ? 0.07 * Math.abs(Math.sin(stride)) : 0.02 * Math.sin(2.3 * t + this.#seed);
    // Assigned afresh rather than added to, so the shaking leaves no lasting tilt when knock runs
    // out.
    this.rotation.z = (walks ? 0.14 * Math.sin(0.5 * stride) : 0) + 0.2 * this.knock * Math.sin(30 * t);
    this.rotation.x = -0.55 * this.knock;
    const { legsA, legsB } = this.limbs;
    // A carried figure does not walk, so its stride stands still and the kicking has to run on the
    // clock.
    const kick = this.free ? 0.35 * Math.sin(14 * t) : walks ? 0.3 * Math.sin(stride) : 0;
    for (const [legs, side] of [
      [legsA, 1],
      [legsB, -1],
    ] as const) {
      // The pivot, not the part: turning the part would swing the legs about the crab's origin.
      // The two sets get opposite signs and so step by turns.
      const pivot = legs.parent;
      pivot?.rotation.set(0, side * kick, 0.35 * side * kick);
    }
    this.#wave(walks || this.dances ? 0.9 : 0.45, (walks ? 9 : 3) * t + this.#seed);
  }

  /** Claws up and down, by turns. */
  #wave(reach: number, phase: number): void {
    // Sine for one claw and cosine for the other keep them a quarter turn apart.
    const { clawL, clawR } = this.limbs;
    clawL.parent?.rotation.set(-0.25 * reach * Math.sin(phase), 0, 0.3 * reach * Math.sin(phase));
    clawR.parent?.rotation.set(-0.25 * reach * Math.cos(phase), 0, 0.3 * reach * Math.cos(phase));
  }
}

/** All crabs of the beach, drawn in a handful of calls. */
export class Herd extends Group {
  /** Larger on screens that show the lanes small. */
  scaleBy = 1;
  pipsShown = true;
  readonly #copies: Record<Limb, Copies>;
  readonly #hats: Record<2 | 3, Copies>;
  readonly #pips = new Pips(3 * MOST);
  /** In the light look. */
  readonly #shades: Copies | undefined;
  readonly #foot = new Vector3();
  readonly #color = new Color();
  /**
   * Includes the dying until their time is up. The figures are not children of this group.
   */
  #figures: Figure[] = [];

  constructor(crab: Object3D, props: Object3D, light: boolean) {
    super();
    new Tint('#fff', 0.18).applyTo(crab);
    const copies = (part: Fitted) => {
      const own = new Copies(part, MOST);
      // The instances move every frame, so culling must not rest on bounds worked out for earlier
      // places.
      own.frustumCulled = false;
      own.count = 0;
      return own;
    };
    const limb = (name: Limb) => copies(partOf(crab, name)).colored();
    this.#copies = {
      body: limb('body'),
      clawL: limb('clawL'),
      clawR: limb('clawR'),
      legsA: limb('legsA'),
      legsB: limb('legsB'),
    };
    this.#hats = { 2: copies(propOf(props, 'shell')), 3: copies(propOf(props, 'crown')) };
    this.add(...Object.values(this.#copies), ...Object.values(this.#hats), this.#pips);
    if (light) this.add((this.#shades = copies(new Fitted().add(blobShadow(1.5, 1.1)))));
  }

  /**
   * A fresh array at each call, so callers may kill figures or add new ones while looping over it.
   */
  get all(): readonly Figure[] {
    return this.#figures.filter(({ gone }) => !gone);
  }

  /**
   * Finds the living only, so an id can be used again while its former owner is still tumbling.
   */
  of(id: number): Figure | undefined {
    return this.#figures.find(({ crab, gone }) => crab.id === id && !gone);
  }

  leave(): void {
    this.#figures = [];
  }

  /** Where it belongs, or walking there from `from`. */
  put(crab: Crab, from?: Vector3): Figure {
    // Copies the crab, because step later changes its step and the caller's object must stay as it
    // was.
    const figure = new Figure({ ...crab });
    this.#figures.push(figure);
    this.arrange();
    // Needs arrange to have run, since that is what fills in the goal. Neighbours on the same spot
    // may be moved by it too.
    figure.position.copy(from ?? figure.goal);
    figure.size = figure.sizeT;
    figure.rotation.y = Math.atan2(CASTLE.x - figure.position.x, CASTLE.z - figure.position.z);
    return figure;
  }

  /** Gives everybody a place in the lanes. */
  arrange(): void {
    const groups = new Map<number, Figure[]>();
    for (const figure of this.all) {
      if (figure.free) continue;
      // One number for each lane and step, such as 23 for lane 2, step 3. It stays unique only
      // while steps are below 10.
      const key = 10 * figure.crab.lane + figure.crab.step;
      groups.set(key, [...(groups.get(key) ?? []), figure]);
    }
    for (const group of groups.values()) {
      // Places are matched to figures by index, so the order of the group must be kept.
      for (const [index, { at, size }] of crowd(group.map(({ crab }) => crab)).entries()) {
        const figure = group[index];
        figure?.goal.copy(at);
        if (figure) figure.sizeT = size;
      }
    }
  }

  step(by: number, farthest: number): void {
    // Held between 0 and farthest: step 1 moved by -3 ends at 0. Free figures keep their step.
    for (const { crab, free } of this.all) if (!free) crab.step = Math.min(farthest, Math.max(0, crab.step + by));
    this.arrange();
  }

  flee(distance: number): void {
    for (const figure of this.all) {
      figure.free = false;
      figure.dances = false;
      // Above 1, which is what makes #live shrink them at the shore. Calling arrange afterwards
      // would replace these goals with places in the lanes.
      figure.pace = 1.5;
      lanePoint(figure.crab.lane, distance, randomAround(1), figure.goal);
    }
  }

  /** Above its head, for a text. */
  over(figure: Figure, out: Vector3): Vector3 {
    return out.copy(figure.position).setY(figure.position.y + figure.top * this.scaleBy + 0.2);
  }

  update(dt: number, t: number): void {
    // Ages come from the previous update, so a body gets its last frame before it is dropped.
    this.#figures = this.#figures.filter(({ gone, goneS }) => !gone || goneS < DYING_S);
    const hats = { 2: 0, 3: 0 };
    this.#pips.begin();
    let count = 0;
    for (const figure of this.#figures) {
      if (count >= MOST) break;
      figure.update(dt, t, this.scaleBy);
      // No parent does this for the figures, and follow below reads the limbs' matrices, so it
      // must come after the move and before the copying.
      figure.updateMatrixWorld(true);
      this.#color.copy(figure.color).lerp(FLASH, lerp(0, 0.6, figure.flash));
      for (const limb of LIMBS) {
        const copies = this.#copies[limb];
        copies.follow(count, figure.limbs[limb]);
        copies.setColorAt(count, this.#color);
      }
      const { x, z } = figure.position;
      this.#shades?.place(count, this.#foot.set(x, 0.03, z), { size: figure.scale.x });
      count++;
      const { kind, hp } = figure.crab;
      // Hats have counters of their own, because instances must be filled without gaps and kind 1
      // wears none.
      if (kind > 1) this.#hats[kind as 2 | 3].follow(hats[kind as 2 | 3]++, figure.hat);
      if (this.pipsShown && !figure.gone && !figure.dances && figure.sizeT)
        this.#pips.show(figure.position, figure.top * this.scaleBy, kind, hp, this.scaleBy);
    }
    for (const limb of LIMBS) {
      const copies = this.#copies[limb];
      copies.count = count;
      // Without this flag the new colours would not be uploaded to the graphics card.
      if (copies.instanceColor) copies.instanceColor.needsUpdate = true;
    }
    if (this.#shades) this.#shades.count = count;
    this.#hats[2].count = hats[2];
    this.#hats[3].count = hats[3];
    this.#pips.end();
  }
}

/**
 * Rows are lane, step and kind. Ids run down from -1 to -8, and hp starts equal to kind.
 */
export const LOBBY: readonly Crab[] = [
  [0, 3, 1],
  [1, 2, 2],
  [2, 4, 1],
  [3, 3, 3],
  [0, 4, 2],
  [2, 2, 1],
  [3, 1, 1],
  [1, 4, 1],
].map(([lane = 0, step = 1, kind = 1], index) => ({ id: -1 - index, lane, step, kind: kind as Kind, hp: kind }));
