/*
 * Hangs a number over each of twenty places round the beastie and lets its look follow what it is
 * worth. `show` records the new worth and redraws the floor marks; `update` then eases size,
 * colour and flash towards it and places the discs. Posts and poles are set up once, in the
 * constructor.
 */
import {
  Color,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  MeshLambertMaterial,
  type Object3D,
  type Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { FloorMarks } from '../../../scene/glow';
import { NumberDiscs } from '../../../scene/number-discs';
import { softDisc, tex } from '../../../scene/painting';
import { Copies, fit } from '../../../scene/shapes';
import { plateAt, postAt } from './layout';

/**
 * Both ends count, so this gives twenty places; they also index the plates and the poles.
 */
const POSITIONS = range(0, 19);
const POST_HEIGHT = 1.55;
const EASE_PER_S = 9;

export type Worth = 'weak' | 'sore' | 'marked' | 'guard' | 'stomp' | 'near' | 'plain';

/** How a number looks by what it is worth. Whatever matters most is biggest. */
const LOOKS: Record<Worth, { color: Color; size: number; pulse: number }> = {
  weak: { color: new Color('#ffc62e'), size: 1, pulse: 0.04 },
  sore: { color: new Color('#ff6db2'), size: 1.45, pulse: 0.06 },
  marked: { color: new Color('#a66bea'), size: 1.15, pulse: 0 },
  guard: { color: new Color('#d9281e'), size: 1.25, pulse: 0.06 },
  stomp: { color: new Color('#8a2f28'), size: 0.9, pulse: 0 },
  near: { color: new Color('#9c9c3c'), size: 1, pulse: 0 },
  plain: { color: new Color('#3f6b46'), size: 0.95, pulse: 0 },
};

/** The ring of twenty posts: the board's numbers, hung up round the beastie. */
export class Dial extends Group {
  /**
   * Scales all the numbers at once, from the next `update` on.
   */
  size = 1;
  readonly #discs = new NumberDiscs();
  readonly #marks = new FloorMarks(
    7,
    tex(64, 64, (pen) => softDisc(pen, 32, 32, 32, '255, 60, 40', 0.9)),
  );
  /**
   * A plate at z -10 is drawn 1.3 times as big, and those at z 0 or nearer at their plain size.
   * The colour is cloned because `update` changes it in place; sharing it would repaint the entry
   * in `LOOKS`.
   */
  readonly #plates = POSITIONS.map((position) => ({
    at: plateAt(position),
    /** Those at the back are as easy to read. */
    far: Math.max(1, 1 - 0.03 * plateAt(position).z),
    worth: 'plain' as Worth,
    size: LOOKS.plain.size,
    color: LOOKS.plain.color.clone(),
    /** Flashes up. */
    glow: 0,
  }));

  constructor(post: Object3D | undefined) {
    super();
    if (post) {
      const posts = new Copies(fit(post, POST_HEIGHT, { along: 'y' }), POSITIONS.length);
      for (const position of POSITIONS) posts.place(position, postAt(position), { yaw: -0.3 * position });
      posts.frustumCulled = false;
      this.add(posts);
    }
    // One unit tall with its foot at the origin, so scaling y sets a pole's length and leaves its
    // foot on the ground.
    const rod = new CylinderGeometry(0.05, 0.06, 1, 6).translate(0, 0.5, 0);
    const poles = new InstancedMesh(rod, new MeshLambertMaterial({ color: '#f4efe2' }), POSITIONS.length);
    for (const [position, { at }] of this.#plates.entries()) {
      const foot = postAt(position);
      // A length of zero or less would flatten the pole or turn it upside down.
      const length = Math.max(0.01, at.y - foot.y);
      poles.setMatrixAt(position, new Matrix4().makeScale(1, length, 1).setPosition(foot));
    }
    poles.frustumCulled = false;
    this.add(poles, this.#marks, this.#discs);
  }

  /** Where a number hangs. */
  plate(position: number): Vector3 | undefined {
    return this.#plates[position]?.at;
  }

  /** How wide a number is now. */
  width(position: number): number {
    const plate = this.#plates[position];
    // A sore number just flashed at z -10 comes to 1.45 * 1.3 * 1.5, about 2.8. An unknown
    // position has no width.
    return plate ? this.size * plate.far * plate.size * (1 + 0.5 * plate.glow) : 0;
  }

  show(worthOf: (position: number) => Worth, stomped: (position: number) => boolean): void {
    for (const [position, plate] of this.#plates.entries()) plate.worth = worthOf(position);
    // Old marks go first, as the stomped places are given in full each time.
    this.#marks.removeAll();
    for (const position of POSITIONS.filter(stomped)) this.#marks.mark(postAt(position), 2.6);
  }

  flash(position: number): void {
    const plate = this.#plates[position];
    if (plate) plate.glow = 1;
  }

  update(t: number, dt: number): void {
    for (let position = 0; position < this.#plates.length; position++) {
      const plate = this.#plates[position];
      if (!plate) continue;
      const look = LOOKS[plate.worth];
      plate.glow *= Math.exp(-2.5 * dt);
      // The pulse is part of the goal being eased to, and the position shifts its phase so that
      // neighbours don't swell together.
      plate.size = approach(plate.size, look.size + look.pulse * Math.sin(5 * t + position), EASE_PER_S, dt);
      // The exponential makes the fade take the same time at any frame rate.
      plate.color.lerp(look.color, 1 - Math.exp(-EASE_PER_S * dt));
      this.#discs.place(position, plate.at, this.width(position), plate.color);
    }
  }
}
