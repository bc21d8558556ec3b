/*
 * Builds the two cricket grounds out of three.js objects: the day one with trees, hills, clouds
 * and a pavilion, the night one inside a stadium. Venue puts together what differs between them,
 * and middle() returns the pitch, rope and boards that serve both. Each frame the owner calls
 * step, which drives the stands and, by day, the clouds; cheer goes to the stands alone. Textures
 * are painted in code from seeded random numbers, so a ground comes out the same each time it is
 * built.
 */
import {
  BackSide,
  CircleGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  RepeatWrapping,
  TorusGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { Clouds, hills } from '../../../scene/countryside/land';
import { type Spot, trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { lerp, seededRandom } from '../../../scene/easing';
import { type Painting, tex } from '../../../scene/painting';
import { fit, shadowed } from '../../../scene/shapes';
import { PITCH_CENTRE_Z } from '../film';
import { SCREEN, stadium } from './stadium';
import { around, Stands, toCentre } from './stands';

const BOUNDARY = 40;
const UP = new Vector3(0, 1, 0);

/**
 * One tile holds eight stripes in two colours, under 9000 faint dark or light specks. The field's
 * circle is 600 units across and the tile repeats 14 times, so a tile covers about 43 units and a
 * stripe about 5.4. The stripe count has to stay even, or two stripes of one colour would meet at
 * the tile's edge.
 */
function mown(colours: readonly [string, string]): Painting {
  const random = seededRandom(3);
  const turf = tex(512, 512, (pen, width, height) => {
    for (const stripe of range(0, 7)) {
      pen.fillStyle = colours[stripe % 2 ? 0 : 1];
      pen.fillRect((stripe * width) / 8, 0, width / 8, height);
    }
    for (const _ of range(1, 9000)) {
      pen.fillStyle = `rgba(${random() < 0.5 ? '0, 0, 0' : '255, 255, 255'}, ${0.09 * random()})`;
      pen.fillRect(random() * width, random() * height, 1.5, 2 + 3 * random());
    }
  });
  turf.wrapS = turf.wrapT = RepeatWrapping;
  turf.repeat.set(14, 14);
  return turf;
}

/**
 * A plane stands upright facing +z when made; the quarter turn about x lays it down with its face
 * up. It has to be turned before it is moved, or the turn would swing the offset round as well.
 */
const flat = (width: number, depth: number, y: number, z: number) =>
  new PlaneGeometry(width, depth).rotateX(-Math.PI / 2).translate(0, y, z);

function pitch(): Object3D[] {
  const worn = tex(128, 512, (pen, width, height) => {
    const random = seededRandom(11);
    pen.fillStyle = '#d9c58a';
    pen.fillRect(0, 0, width, height);
    for (const _ of range(1, 1500)) {
      pen.fillStyle = random() < 0.5 ? 'rgba(140, 110, 50, 0.14)' : 'rgba(255, 246, 210, 0.2)';
      pen.fillRect(random() * width, random() * height, 2 + 5 * random(), 3 + 14 * random());
    }
  });
  // The strip lies at 0.012 and the creases at 0.02, just above the field at 0. At equal heights
  // the surfaces would flicker through one another.
  const strip = new Mesh(flat(3, 21, 0.012, PITCH_CENTRE_Z), new MeshLambertMaterial({ map: worn }));
  // Four lines merged into one geometry, so they are drawn in a single call. The short ones lie at
  // z 0 and -16, the wide ones 1.2 in front of each.
  const creases = new Mesh(
    mergeGeometries([
      flat(3.6, 0.07, 0.02, -1.2),
      flat(3.6, 0.07, 0.02, -14.8),
      flat(2.6, 0.07, 0.02, 0),
      flat(2.6, 0.07, 0.02, -16),
    ]),
    new MeshLambertMaterial({ color: '#d9ddd2' }),
  );
  strip.receiveShadow = creases.receiveShadow = true;
  return [strip, creases];
}

/** The rope, and the boards behind it. */
function boundary(): Object3D[] {
  const rope = new Mesh(
    new TorusGeometry(BOUNDARY, 0.14, 6, 96).rotateX(Math.PI / 2),
    new MeshLambertMaterial({ color: '#ffffff', emissive: '#555555' }),
  );
  // Raised by the radius of its own tube, so the rope rests on the grass instead of sinking in by
  // half.
  rope.position.set(0, 0.14, PITCH_CENTRE_Z);
  const words = tex(1024, 64, (pen, width, height) => {
    for (const board of range(0, 7)) {
      const dark = board % 2 === 0;
      pen.fillStyle = dark ? '#0a0a0c' : '#ffd400';
      pen.fillRect((board * width) / 8, 0, width / 8, height);
      pen.fillStyle = dark ? '#ffd400' : '#0a0a0c';
      pen.font = '40px "Archivo Black", sans-serif';
      pen.textAlign = 'center';
      pen.fillText('PLIX', ((board + 0.5) * width) / 8, 47);
    }
  });
  // The negative repeat below takes the texture coordinates outside 0 to 1, which needs wrapping.
  // Eight boards repeated five times make 40 round the ring.
  words.wrapS = RepeatWrapping;
  // Mirrored, to be read from inside.
  words.repeat.x = -5;
  const boards = new Mesh(
    new CylinderGeometry(42.2, 42.2, 1, 96, 1, true),
    new MeshBasicMaterial({ map: words, side: BackSide }),
  );
  boards.position.set(0, 0.5, PITCH_CENTRE_Z);
  return [rope, boards];
}

function countryside(): Object3D[] {
  // One random stream serves both rings and both calls to trees, in that order. One more draw
  // anywhere changes all the trees that come after it.
  const random = seededRandom(21);
  const ring = (count: number, near: number, far: number, size: number): Spot[] =>
    range(1, count).map((tree) => {
      // The jitter is at most 0.6 of a step, so neighbouring trees keep their order round the ring
      // and never share an angle.
      const { x, z } = around((2 * Math.PI * (tree + 0.6 * random())) / count, lerp(near, far, random()));
      return { x, z, size: size * lerp(0.8, 1.3, random()) };
    });
  const far = hills(
    range(0, 9).map((hill) => {
      // Remainders vary the hills without random numbers. Hill 5 stands at 3.34 radians and
      // distance 190, is 102 wide and 21 high, and takes the first pair of colours.
      const { x, z } = around((2 * Math.PI * hill) / 10 + 0.2, 150 + 20 * (hill % 3));
      const colours = hill % 2 ? (['#8fc277', '#b5d99b'] as const) : (['#9cc99a', '#c0dfb2'] as const);
      return { x, z, width: 90 + 12 * (hill % 4), height: 13 + 4 * (hill % 3), colours };
    }),
  );
  return [
    far,
    trees('round', ring(44, 60, 84, 5.2), ['#4f9a3c', '#86bd45'], random),
    trees('poplar', ring(16, 66, 90, 5), ['#3f8a4a', '#6fb05a'], random),
  ];
}

/**
 * The sun stands in the same direction as the daytime key light in the scene's LOOKS, so change
 * the two together.
 */
const DAYLIGHT = {
  zenith: '#2f8fe0',
  middle: '#86cdf2',
  horizon: '#dff0f2',
  sun: '#fff2c8',
  sunAt: new Vector3(22, 40, 18),
};
const NIGHT = {
  zenith: '#040818',
  middle: '#0f1c4c',
  horizon: '#3a58a6',
  sun: '#8fa8f0',
  sunAt: new Vector3(-18, 24, -40),
};
/** Three stands fewer than fit by day, where trees and a pavilion look over the hedge. */
const STANDS = {
  day: { width: 19, angles: [-0.3, 0.28, 1, -1.7, 1.75, 2.4, -2.45] },
  night: { width: 21.2, angles: range(0, 14).map((stand) => ((12 + 24 * stand) * Math.PI) / 180) },
};

/** One of the two grounds, with all that stands round the field. */
export class Venue extends Group {
  readonly #stands: Stands | undefined;
  /**
   * Stays undefined by night, which is why step asks for it with `?.`.
   */
  readonly #clouds: Clouds | undefined;
  /** Where the score is written, and how large. */
  readonly board: { at: Vector3; yaw: number; size: number } | undefined;

  constructor(
    private readonly models: ReadonlyMap<string, Object3D>,
    night: boolean,
  ) {
    super();
    const field = new Mesh(
      new CircleGeometry(300, 64).rotateX(-Math.PI / 2),
      new MeshLambertMaterial({ map: mown(night ? ['#3c9c4e', '#318a44'] : ['#78b85e', '#6cab52']) }),
    );
    field.position.z = PITCH_CENTRE_Z;
    field.receiveShadow = true;
    this.add(skyDome(night ? NIGHT : DAYLIGHT, 300), field, ...(night ? stadium() : countryside()));
    const stand = models.get('stand');
    // The angles are in radians. By night they run from 12 to 348 degrees in steps of 24, so the
    // gap across 0 is 24 as well and the ring closes evenly.
    const { width, angles } = STANDS[night ? 'night' : 'day'];
    if (stand) this.add((this.#stands = new Stands(fit(stand, width), angles)));
    this.#put('screen', 6, 0, 45, 0);
    this.#put('screen', 6, Math.PI, 45, 0);
    // The night ground is complete here: its score goes on the stadium's screen, and the props
    // below belong to the day.
    if (night) {
      this.board = SCREEN;
      return;
    }
    this.#clouds = new Clouds(12, { halfWidth: 190, low: 44, high: 78, near: -120, far: -240 }, seededRandom(9));
    this.add(this.#clouds);
    this.#put('pavilion', 14, -0.75, 53);
    this.#put('tea', 2.6, -1.25, 46);
    this.#put('roller', 1.7, 1.25, 45, 0.8);
    const hut = this.#put('scoreboard', 9, 0.64, 50);
    // Without the scoreboard model there is nowhere to write, and board stays undefined.
    if (!hut) return;
    const yaw = hut.rotation.y;
    // The offset is measured in the hut's own frame and turned with it, so the writing stays on
    // its front wherever the hut is put.
    this.board = { at: new Vector3(0, 5.2, 0.62).applyAxisAngle(UP, yaw).add(hut.position), yaw, size: 1 };
  }

  cheer(): void {
    this.#stands?.cheer();
  }

  step(dt: number, t: number, hype: number): void {
    this.#stands?.step(dt, t, hype);
    this.#clouds?.step(dt);
  }

  /**
   * Stands a model at an angle and a distance, scaled to a height. A model that isn't loaded is
   * left out, and the caller gets undefined.
   */
  #put(name: string, height: number, angle: number, radius: number, yaw?: number): Object3D | undefined {
    const model = this.models.get(name);
    if (!model) return undefined;
    const prop = shadowed(fit(model, height, { along: 'y' }), false);
    prop.position.copy(around(angle, radius));
    // A yaw of 0 is a real wish, as for the two screens, hence `??` and not `||`. Without a yaw
    // the prop turns to the centre, which is worked out from the position set just above.
    prop.rotation.y = yaw ?? toCentre(prop.position);
    this.add(prop);
    return prop;
  }
}

/** What both grounds share: the pitch, the rope and the boards. */
export const middle = (): Object3D[] => [...pitch(), ...boundary()];
