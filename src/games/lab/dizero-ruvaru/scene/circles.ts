/*
 * Builds the round stands on which the digits of a number stand, and lights them frame by frame.
 * Circles takes places, labels and scale for a size from LAYOUTS, hands them to its Circle objects
 * and then has them painted through wear. Setting performer, dim or pulse changes nothing at once:
 * update reads them and turns them into the glow of ring, beam and plate. A label is merely
 * stored, so it appears with the next wear.
 */
import {
  AdditiveBlending,
  Color,
  CylinderGeometry,
  Group,
  LatheGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type PlaneGeometry,
  RingGeometry,
  Vector2,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { LightBeam } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { Painting, plate } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import type { Size } from '../state';
import { GOLD, LAYOUTS, LINE_Z } from './layout';
import type { Performer } from './performer';
import { drawPlate } from './signs';

const TOP = 0.36;
const RADIUS = 0.7;
const BEAM_HEIGHT = 5;
const { min, exp, sin } = Math;

/**
 * Each pair is a radius and a height, turned around the y axis. The points run from the foot
 * upwards on the outside, which makes the faces look outwards.
 */
const profile = (points: readonly (readonly [number, number])[]) =>
  new LatheGeometry(
    points.map(([x, y]) => new Vector2(x, y)),
    40,
  );

/** Wood between two gold rims. */
const pedestal = () => [
  painted(
    profile([
      [0.74, 0.05],
      [0.7, 0.3],
    ]),
    '#5a2f14',
    '#9a5c2e',
  ),
  painted(
    profile([
      [0, 0],
      [0.79, 0],
      [0.79, 0.05],
      [0.73, 0.06],
    ]),
    '#c8902c',
    '#f0c050',
  ),
  painted(
    profile([
      [0.7, 0.29],
      [0.74, 0.3],
      [0.75, 0.34],
      [0.72, TOP],
      [0.6, TOP],
    ]),
    '#c8902c',
    '#ffdc80',
  ),
  painted(new CylinderGeometry(0.62, 0.62, 0.01, 40).translate(0, TOP - 0.006, 0), '#b8703a'),
];

/** One place of the number: a round stand with its name, a ring of light and a beam. */
export class Circle extends Group {
  /**
   * The smoothed brightness, which update moves towards its target, whereas pulse is a short burst
   * on top that fades by itself.
   */
  lit = 0;
  pulse = 0;
  dim = false;
  performer: Performer | null = null;
  readonly #painting = new Painting(512, 128);
  readonly #plate: Mesh<PlaneGeometry, MeshBasicMaterial>;
  readonly #ring: Mesh<RingGeometry, MeshBasicMaterial>;
  readonly #beam = new LightBeam('#ffedc0', { lamp: 0.25, spot: 0.74 });
  readonly #color = new Color(GOLD);
  #label = '';

  constructor(body: Mesh) {
    super();
    this.#plate = plate(this.#painting, 0.33);
    this.#plate.position.set(0, 0.175, RADIUS + 0.075);
    const light = { blending: AdditiveBlending, transparent: true, depthWrite: false, fog: false };
    // The ring is laid flat and raised 0.012 above the stand, since at the same height the two
    // surfaces would flicker through each other.
    this.#ring = new Mesh(
      new RingGeometry(0.44, 0.58, 44).rotateX(-Math.PI / 2).translate(0, TOP + 0.012, 0),
      new MeshBasicMaterial(light),
    );
    this.#beam.aim(new Vector3(0, TOP + BEAM_HEIGHT, 0.6), new Vector3(0, TOP, 0));
    this.add(body, this.#plate, this.#ring, this.#beam);
  }

  /** Where a performer on it stands. */
  get top(): number {
    // TOP is in the stand's own units, so the scale set by arrange has to be applied: at a scale
    // of 0.5 the top would be at 0.18.
    return TOP * this.scale.x;
  }

  label(label: string): void {
    this.#label = label;
  }

  /**
   * Besides recolouring, this resets the lights and ends dimming, so shine or dim for the new
   * round must be set afterwards.
   */
  wear(color: string): void {
    this.#color.set(color);
    this.lit = this.pulse = 0;
    this.dim = false;
    this.#painting.show(`${this.#label} ${color}`, (pen) => drawPlate(pen, this.#label, color));
  }

  shine(): void {
    this.lit = this.pulse = 1;
  }

  update(t: number, dt: number): void {
    // The exponential makes the fading independent of the frame rate; after one second about 5% is
    // left.
    this.pulse *= exp(-3 * dt);
    // An occupied stand aims at 0.75 and an empty one at 0.18. Right after shine the burst lifts
    // an occupied one to nearly 1.25.
    const lights = (this.performer ? 0.75 : 0.18) + 0.5 * this.pulse;
    // Covers a share of the remaining gap, about a twelfth at 60 frames a second. The cap keeps a
    // long frame from overshooting: at dt = 0.3 the factor would be 1.5.
    this.lit += ((this.dim ? 0 : lights) - this.lit) * min(1, 5 * dt);
    const { lit, dim, pulse } = this;
    this.#ring.material.color.copy(this.#color);
    // Adding the stand's x to the phase keeps the rings from flickering in step.
    this.#ring.material.opacity = dim ? 0 : (0.25 + 0.6 * lit) * (0.85 + 0.15 * sin(3 * t + this.position.x));
    this.#ring.scale.setScalar(1 + 0.12 * pulse);
    this.#beam.strength.value = dim ? 0 : 0.04 + 0.16 * lit;
    this.#plate.material.color.setScalar(dim ? 0.45 : 1);
  }
}

/** The four of them, as many as a number's size asks for on show. */
export class Circles extends Group {
  readonly all: readonly Circle[];
  size: Size = 3;

  constructor() {
    super();
    const look = new MeshStandardMaterial({ vertexColors: true, roughness: 0.4, metalness: 0.15 });
    const body = merged(pedestal(), look);
    // The clones share one geometry and one material; a mesh of its own is needed because an
    // object can have just one parent.
    this.all = range(0, 3).map(() => new Circle(body.clone()));
    this.add(...this.all);
  }

  /**
   * Goes by size and not by the visible flags, so leaveOneTry does not change it.
   */
  get shown(): readonly Circle[] {
    return this.all.slice(0, LAYOUTS[this.size].xs.length);
  }

  arrange(size: Size): void {
    this.size = size;
    const { xs, labels, scale } = LAYOUTS[size];
    for (const [index, circle] of this.all.entries()) {
      circle.visible = index < xs.length;
      circle.position.set(xs[index] ?? 0, 0, LINE_Z);
      circle.scale.setScalar(scale);
      circle.label(labels[index] ?? '');
    }
    // Has to come after the loop, because painting uses the labels stored there.
    this.wear(GOLD);
  }

  /** For a number of two digits alone, which takes the middle. */
  leaveOneTry(): void {
    for (const [index, circle] of this.all.entries()) {
      circle.visible = index === 1 || index === 2;
      circle.label(index === 1 ? 'TENS' : 'ONES');
    }
  }

  wear(color: string): void {
    for (const circle of this.shown) circle.wear(color);
  }

  update(t: number, dt: number): void {
    for (const circle of this.all) if (circle.visible) circle.update(t, dt);
  }
}
