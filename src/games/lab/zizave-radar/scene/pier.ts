/*
 * Builds the pier's scenery from simple shapes and keeps its two moving props, the bell and the
 * drum, in motion. Railing, poles, clutter and bunting come as geometries that already carry their
 * colour and place, and Pier merges those that share a material into one mesh. Bell and drum stay
 * groups of their own, since each moves by its own transform. Their swing, raised and rollS are
 * set from outside, and Pier.update turns these into poses from the clock t and the step dt.
 * Daylight and bay are made apart from Pier.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  CatmullRomCurve3,
  CylinderGeometry,
  DoubleSide,
  Group,
  HemisphereLight,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  SphereGeometry,
  type Texture,
  TorusGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { backdrop } from '../../../scene/backdrop';
import { approach, easeOutBack, seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { tex } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { BLUE, BUNTING, GOLD, NAVY, RAIL_Y, RED, VIEW } from './layout';

const FAR = 60;
/** In the picture, from its top. */
const HORIZON = 0.36;
const RAIL_LENGTH = 30;
const WHITE = '#f5f7fa';

export function daylight(): Object3D[] {
  const sun = keyLight({
    color: '#fff1d6',
    intensity: 2.5,
    position: new Vector3(-5, 10, 9),
    reach: { x: 7, y: 5 },
    shadowTexels: 2048,
  });
  return [new HemisphereLight('#dff1ff', '#d9b98c', 1.9), sun];
}

/** The horizon stands at the height of the eye. */
export function bay(map: Texture): Object3D {
  // At a distance d the camera sees 2 * d * tan(fov / 2), and dividing by 360 both halves the
  // angle and turns it into radians. The 2.4 makes the picture 1.2 times that: at 69.7 units the
  // view is about 37.4 high, the picture 44.8.
  const height = 2.4 * (FAR + VIEW.z) * Math.tan((VIEW.fov * Math.PI) / 360);
  // The horizon lies 0.14 of the height above the picture's middle, so the middle goes that far
  // below the eye: 2.62 - 6.27 is about -3.65.
  return placed(backdrop(map, { height }), 1.5, VIEW.y + (HORIZON - 0.5) * height, -FAR);
}

function planks(): Mesh {
  // The fixed seed gives the same boards each time. One more or one fewer draw anywhere in the
  // loop changes all the planks after it.
  const random = seededRandom(11);
  const wood = tex(512, 512, (pen) => {
    // Eight planks of 64 pixels fill the 512.
    for (const plank of range(0, 7)) {
      const y = 64 * plank;
      pen.fillStyle = ['#c99a66', '#d6a973', '#bd8c58', '#cfa06c'][Math.floor(4 * random())] ?? '';
      pen.fillRect(0, y, 512, 64);
      for (const _ of range(1, 16)) {
        pen.fillStyle = random() < 0.5 ? 'rgba(96,58,26,.16)' : 'rgba(255,232,196,.16)';
        // A stroke starts at most 60 pixels down and is at most 3 thick, so it stays on its own
        // plank.
        pen.fillRect(512 * random(), y + 60 * random(), 60 + 200 * random(), 1 + 2 * random());
      }
      const joint = 512 * random();
      pen.fillStyle = 'rgba(58,34,16,.75)';
      pen.fillRect(0, y, 512, 4);
      pen.fillRect(joint, y, 3, 64);
      for (const nail of [-12, 14]) pen.fillRect(joint + nail, y + 30, 5, 5);
    }
  }).tiled(15, 4);
  // The plane is turned to face up. One tile covers 2 by 2 units, which makes a plank 0.25 wide,
  // and with its middle at z = 3.65 the deck runs from -0.35, just behind the railing, to 7.65.
  const deck = new Mesh(new PlaneGeometry(30, 8).rotateX(-Math.PI / 2), new MeshLambertMaterial({ map: wood }));
  deck.position.z = 3.65;
  deck.receiveShadow = true;
  return deck;
}

function railing(): BufferGeometry[] {
  // Here y is the upper edge. A box is centred on its origin, hence the shift by half its height,
  // which puts the top of the handrail exactly on RAIL_Y.
  const rail = (y: number, height: number, depth: number) =>
    new BoxGeometry(RAIL_LENGTH, height, depth).translate(0, y - height / 2, 0);
  // Spreads the copies evenly about x = 0. Each needs a new geometry from make, because translate
  // changes the shape itself.
  const every = (count: number, gap: number, make: () => BufferGeometry) =>
    range(0, count - 1).map((place) => make().translate((place - (count - 1) / 2) * gap, 0, 0));
  // The 125 bars and 124 rings share a gap, so each ring falls midway between two bars. The rings
  // reach from about 0.841 to 0.969, which just fits between the middle rail's top at 0.84 and the
  // handrail's underside at 0.975.
  return [
    rail(RAIL_Y, 0.085, 0.22),
    rail(0.84, 0.05, 0.08),
    rail(0.12, 0.06, 0.08),
    ...every(125, 0.24, () => new BoxGeometry(0.035, 0.74, 0.035).translate(0, 0.46, 0)),
    ...every(124, 0.24, () => new TorusGeometry(0.052, 0.012, 4, 8).translate(0, 0.905, 0)),
    ...every(14, 2.4, () => new BoxGeometry(0.13, 1, 0.13).translate(0, 0.5, -0.02)),
  ].map((shape) => painted(shape, WHITE));
}

function poles(): BufferGeometry[] {
  // A cylinder is centred too, so half its height lifts the foot to the deck.
  const pole = (x: number, height: number) => [
    painted(new CylinderGeometry(0.05, 0.07, height, 12).translate(x, height / 2, -0.5), NAVY),
    painted(new CylinderGeometry(0.14, 0.2, 0.3, 12).translate(x, 0.15, -0.5), NAVY),
  ];
  const lamp = (x: number) => [
    ...pole(x, 4.1),
    painted(new CylinderGeometry(0.17, 0.07, 0.12, 12).translate(x, 4.12, -0.5), GOLD),
    painted(new SphereGeometry(0.2, 16, 12).translate(x, 4.36, -0.5), '#ffffff'),
  ];
  // Reaches from the left lamp at x = -4.5 to -2.7. The bell's position is chosen to hang from its
  // free end, so move both together.
  const bracket = painted(new BoxGeometry(1.8, 0.05, 0.05).translate(-3.6, 3.62, -0.5), NAVY);
  return [...pole(0, 6.4), ...lamp(-4.5), ...lamp(4.5), bracket];
}

/** A bucket of sand with a spade in it, and a coil of rope. */
function clutter(): BufferGeometry[] {
  // Each turn lies 0.085 above the last, a little less than the rope's thickness of 0.09, so the
  // turns touch.
  const coils = range(0, 3).map((turn) =>
    painted(new TorusGeometry(0.26 - 0.012 * turn, 0.045, 8, 24).rotateX(Math.PI / 2), '#d8b57c').translate(
      3.45,
      0.05 + 0.085 * turn,
      0.85,
    ),
  );
  return [
    painted(new CylinderGeometry(0.24, 0.17, 0.4, 20), RED).translate(-3.45, 0.2, 0.85),
    painted(new CylinderGeometry(0.255, 0.255, 0.04, 20), '#ffffff').translate(-3.45, 0.4, 0.85),
    painted(new SphereGeometry(0.21, 14, 8, 0, 6.3, 0, 1.57).scale(1, 0.6, 1), '#f0d494').translate(-3.45, 0.4, 0.85),
    painted(new CylinderGeometry(0.025, 0.025, 0.5, 8), BLUE)
      .rotateZ(0.3)
      .translate(-3.54, 0.68, 0.85),
    painted(new BoxGeometry(0.2, 0.06, 0.05), BLUE)
      .rotateZ(0.3)
      .translate(-3.61, 0.92, 0.85),
    ...coils,
  ];
}

function bunting(): BufferGeometry[] {
  const strings = [
    [-4.5, 4.05, 0, 4.5],
    [0, 4.5, 4.5, 4.05],
    [-9, 4.4, -4.5, 4.05],
    [4.5, 4.05, 9, 4.4],
  ] as const;
  let flag = 0;
  return strings.flatMap(([fromX, fromY, toX, toY]) => {
    // The sine is 0 at both ends, so the cords meet at the poles whatever the sag. Halfway along
    // the first string y is 4.275 - 0.38 = 3.895.
    const at = (share: number) =>
      new Vector3(
        fromX + (toX - fromX) * share,
        fromY + (toY - fromY) * share - 0.38 * Math.sin(Math.PI * share),
        -0.5,
      );
    // A string of 4.5 gets 14 steps, and so 15 flags, as both ends carry one.
    const count = Math.round((toX - fromX) / 0.32);
    const cord = new TubeGeometry(new CatmullRomCurve3(range(0, 8).map((step) => at(step / 8))), 16, 0.012, 4);
    const flags = range(0, count).map((place) => {
      const { x, y, z } = at(place / count);
      // A cylinder with three sides is a triangle. The turn makes it face the viewer with a point
      // down, and after the shift by 0.08 its upper edge lies on the cord.
      const cloth = new CylinderGeometry(0.127, 0.127, 0.004, 3).rotateX(Math.PI / 2).scale(1, 1.25, 1);
      // The count runs on from string to string, so the colours don't start over at a pole.
      return painted(cloth, BUNTING[flag++ % BUNTING.length] ?? WHITE).translate(x, y - 0.08, z + 0.02);
    });
    return [painted(cord, '#334455'), ...flags];
  });
}

/** Rung for Double Helpings. */
class Bell extends Group {
  swing = 0;

  constructor() {
    super();
    const brass = new MeshLambertMaterial({ vertexColors: true, emissive: '#5a3a00' });
    // All parts hang from the group's origin, so that turning the group swings the bell about its
    // top.
    const parts = [
      painted(new CylinderGeometry(0.07, 0.17, 0.25, 18), GOLD).translate(0, -0.24, 0),
      painted(new CylinderGeometry(0.19, 0.19, 0.04, 18), '#ffdf7a').translate(0, -0.37, 0),
      painted(new SphereGeometry(0.05, 10, 8), '#8a5a10').translate(0, -0.42, 0),
      painted(new CylinderGeometry(0.015, 0.015, 0.14, 6), NAVY).translate(0, -0.06, 0),
    ];
    this.add(merged(parts, brass));
    this.position.set(-2.75, 3.6, -0.42);
    this.scale.setScalar(1.3);
  }

  update(t: number, dt: number): void {
    // The decay follows the time passed, not the number of frames: the swing halves in about 0.58
    // seconds. A swing of 1 tilts the bell by up to 0.55 radians, some 31 degrees.
    this.swing *= Math.exp(-1.2 * dt);
    this.rotation.z = 0.55 * Math.sin(14 * t) * this.swing;
  }
}

/** Comes up for the Peck-Off. */
class Drum extends Group {
  raised = false;
  /**
   * Seconds of drum roll still to come, counted down by update.
   */
  rollS = 0;
  readonly #sticks: readonly Mesh[];
  #shown = 0;

  constructor() {
    super();
    const paint = new MeshLambertMaterial({ vertexColors: true });
    const tin = [
      painted(new CylinderGeometry(0.25, 0.25, 0.32, 24).translate(0, 0.18, 0), RED),
      painted(new CylinderGeometry(0.265, 0.265, 0.04, 24).translate(0, 0.04, 0), GOLD),
      painted(new CylinderGeometry(0.265, 0.265, 0.04, 24).translate(0, 0.34, 0), GOLD),
      painted(new CylinderGeometry(0.235, 0.235, 0.01, 24).translate(0, 0.362, 0), '#fff8e6'),
    ];
    // A stick's origin is its round tip, so turning it moves the handle while the tip stays at the
    // drumhead.
    this.#sticks = [-1, 1].map((side) => {
      const wood = [
        painted(new CylinderGeometry(0.014, 0.018, 0.42, 8).translate(0, 0.21, 0), '#c8935a'),
        painted(new SphereGeometry(0.032, 10, 8), '#fff3dc'),
      ];
      return placed(merged(wood, paint), 0.06 * side, 0.39, 0.05);
    });
    this.add(merged(tin, paint), ...this.#sticks);
    this.position.set(0, 0, 1);
  }

  /**
   * Drops the drum at once, where clearing raised alone would let it shrink away. The next update
   * applies it.
   */
  hide(): void {
    this.raised = false;
    this.#shown = this.rollS = 0;
  }

  update(t: number, dt: number): void {
    this.#shown = approach(this.#shown, this.raised ? 1 : 0, 7, dt);
    this.visible = this.#shown > 0.02;
    // The scale is kept above zero, since a zero scale has no inverse matrix.
    this.scale.setScalar(1.5 * Math.max(0.001, easeOutBack(this.#shown)));
    this.rollS = Math.max(0, this.rollS - dt);
    const rolling = this.rollS > 0;
    for (const [index, stick] of this.#sticks.entries()) {
      const side = index ? -1 : 1;
      // The lean goes from 0.5 to 0.85 and never inwards, thanks to the absolute value. The 1.5
      // puts the two sticks out of step.
      stick.rotation.z = side * (0.5 + (rolling ? 0.35 * Math.abs(Math.sin(40 * t + 1.5 * index)) : 0));
    }
    this.rotation.z = rolling ? 0.03 * Math.sin(45 * t) : 0;
  }
}

/** All that doesn't depend on the game. */
export class Pier extends Group {
  readonly bell = new Bell();
  readonly drum = new Drum();

  constructor() {
    super();
    const paint = new MeshLambertMaterial({ vertexColors: true });
    // The flags are seen from both sides and glow a little, which the painted wood and metal
    // don't, so they need a mesh of their own.
    const cloth = new MeshLambertMaterial({ vertexColors: true, side: DoubleSide, emissive: '#222222' });
    this.add(planks(), merged([...railing(), ...poles(), ...clutter()], paint), merged(bunting(), cloth));
    this.add(this.bell, this.drum);
  }

  update(t: number, dt: number): void {
    this.bell.update(t, dt);
    this.drum.update(t, dt);
  }
}
