import {
  BackSide,
  BoxGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  DoubleSide,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  Quaternion,
  RepeatWrapping,
  TorusGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { hills } from '../../../scene/countryside/land';
import { type Spot, trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { lerp, randomIn, seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { type Painting, tex } from '../../../scene/painting';
import { Copies, type Fitted, fit, shadowed } from '../../../scene/shapes';
import { PITCH_CENTRE_Z } from '../film';

const BOUNDARY = 40;
const FLAGS = ['#ffd400', '#33b4ff', '#ffffff', '#ff5a4a'];
const UP = new Vector3(0, 1, 0);
/** A longer step would make the springs swing ever higher. */
const STEADY_S = 0.05;

/** A place round the ground: angle 0 is beyond the bowler, a half turn behind the keeper. */
const around = (angle: number, radius: number, y = 0): Vector3 =>
  new Vector3(Math.sin(angle) * radius, y, PITCH_CENTRE_Z - Math.cos(angle) * radius);

/** A model's front looks along +z. */
const toCentre = ({ x, z }: Vector3): number => Math.atan2(-x, PITCH_CENTRE_Z - z);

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
  const strip = new Mesh(flat(3, 21, 0.012, PITCH_CENTRE_Z), new MeshLambertMaterial({ map: worn }));
  const creases = new Mesh(
    mergeGeometries([
      flat(3.6, 0.07, 0.02, -1.2),
      flat(3.6, 0.07, 0.02, -14.8),
      flat(2.6, 0.07, 0.02, 0),
      flat(2.6, 0.07, 0.02, -16),
    ]),
    new MeshLambertMaterial({ color: '#ffffff' }),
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

/** Stands full of people who jump at a cheer, under their flags. */
class Stands extends Group {
  readonly #people: Copies;
  readonly #flags = new InstancedMesh(
    new PlaneGeometry(1.7, 1.05).translate(0.85, 0, 0),
    new MeshLambertMaterial({ side: DoubleSide, emissive: '#444444' }),
    24,
  );
  readonly #springs: { at: Vector3; yaw: number; up: number; speed: number; kickInS: number }[];
  readonly #masts: { at: Vector3; yaw: number }[];
  readonly #matrix = new Matrix4();
  readonly #turn = new Quaternion();
  readonly #one = new Vector3(1, 1, 1);
  #settled = false;

  constructor(fitted: Fitted, angles: readonly number[]) {
    super();
    this.#people = new Copies(fitted, angles.length);
    this.#people.castShadow = false;
    this.#people.frustumCulled = this.#flags.frustumCulled = false;
    this.#springs = angles.map((angle) => {
      const at = around(angle, 49);
      return { at, yaw: toCentre(at), up: 0, speed: 0, kickInS: 0 };
    });
    this.#masts = this.#springs.flatMap(({ at, yaw }) =>
      [-1, 1].map((side) => ({
        at: new Vector3(side * 0.42 * fitted.size.x, fitted.size.y + 2, -1.2).applyAxisAngle(UP, yaw).add(at),
        yaw,
      })),
    );
    const poles = this.#masts.map(({ at }) =>
      new CylinderGeometry(0.05, 0.05, 2.6, 5).translate(at.x, at.y - 0.75, at.z),
    );
    for (const index of this.#masts.keys()) this.#flags.setColorAt(index, new Color(FLAGS[index % FLAGS.length]));
    this.#flags.count = this.#masts.length;
    this.add(
      this.#people,
      this.#flags,
      new Mesh(mergeGeometries(poles), new MeshLambertMaterial({ color: '#e8e2d2' })),
    );
  }

  cheer(): void {
    for (const spring of this.#springs) spring.kickInS = randomIn(0.001, 0.35);
    this.#settled = false;
  }

  step(real: number, t: number, hype: number): void {
    const dt = Math.min(real, STEADY_S);
    for (const [index, { at, yaw }] of this.#masts.entries()) {
      const sway = Math.sin(t * (2.2 + 5 * hype) + 1.7 * index) * (0.35 + 0.5 * hype);
      this.#turn.setFromAxisAngle(UP, yaw + sway);
      this.#flags.setMatrixAt(index, this.#matrix.compose(at, this.#turn, this.#one));
    }
    this.#flags.instanceMatrix.needsUpdate = true;
    if (this.#settled) return;
    this.#settled = hype === 0;
    for (const [index, spring] of this.#springs.entries()) {
      if (spring.kickInS > 0 && (spring.kickInS -= dt) <= 0) spring.speed += randomIn(2.4, 4);
      spring.speed += (-70 * spring.up - 5.5 * spring.speed) * dt;
      spring.up += spring.speed * dt;
      lifted.copy(spring.at).y = Math.max(0, 1.4 * spring.up);
      this.#people.place(index, lifted, { yaw: spring.yaw });
    }
  }
}
const lifted = new Vector3();

function floodlights(): Object3D[] {
  return [0.42, -0.42, 2.44, -2.44].map((angle) => {
    const tower = new Group();
    const pole = new Mesh(
      new CylinderGeometry(0.4, 0.6, 19, 8).translate(0, 9.5, 0),
      new MeshLambertMaterial({ color: '#39404c' }),
    );
    const lamps = new Mesh(
      new BoxGeometry(8, 4, 0.6),
      new MeshBasicMaterial({ color: '#fffbe6', fog: false, toneMapped: false }),
    );
    lamps.position.y = 20;
    const halo = glow('#fff3c4', 22, 0.7);
    halo.position.set(0, 20, 0.6);
    tower.add(pole, lamps, halo);
    tower.position.copy(around(angle, 56));
    tower.rotation.y = toCentre(tower.position);
    return tower;
  });
}

function countryside(): Object3D[] {
  const random = seededRandom(21);
  const ring = (count: number, near: number, far: number, size: number): Spot[] =>
    range(1, count).map((tree) => {
      const { x, z } = around((2 * Math.PI * (tree + 0.6 * random())) / count, lerp(near, far, random()));
      return { x, z, size: size * lerp(0.8, 1.3, random()) };
    });
  const far = hills(
    range(0, 9).map((hill) => {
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

const DAYLIGHT = {
  zenith: '#2f8fe0',
  middle: '#86cdf2',
  horizon: '#dff0f2',
  sun: '#fff2c8',
  sunAt: new Vector3(22, 40, 18),
};
const NIGHT = {
  zenith: '#050a20',
  middle: '#14245a',
  horizon: '#2c4a94',
  sun: '#6f8ad8',
  sunAt: new Vector3(-18, 24, -40),
};

/** One of the two grounds, with all that stands round the field. */
export class Venue extends Group {
  readonly #stands: Stands | undefined;
  readonly board: Vector3 | undefined;
  readonly boardYaw: number = 0;

  constructor(models: ReadonlyMap<string, Object3D>, night: boolean) {
    super();
    this.add(skyDome(night ? NIGHT : DAYLIGHT, 300));
    const turf = mown(night ? ['#3fae46', '#2f9a38'] : ['#76cb4e', '#5cae3a']);
    const field = new Mesh(new CircleGeometry(300, 64).rotateX(-Math.PI / 2), new MeshLambertMaterial({ map: turf }));
    field.position.z = PITCH_CENTRE_Z;
    field.receiveShadow = true;
    this.add(field, ...(night ? floodlights() : countryside()));
    const stand = models.get('stand');
    if (stand) {
      const angles = night
        ? range(0, 11).map((k) => ((15 + 30 * k) * Math.PI) / 180)
        : [-0.3, 0.28, 1, -1.7, 1.75, 2.4, -2.45];
      this.#stands = new Stands(fit(stand, night ? 21 : 19), angles);
      this.add(this.#stands);
    }
    const put = (name: string, height: number, angle: number, radius: number, yaw?: number): Object3D | undefined => {
      const model = models.get(name);
      if (!model) return undefined;
      const prop = shadowed(fit(model, height, { along: 'y' }), false);
      prop.position.copy(around(angle, radius));
      prop.rotation.y = yaw ?? toCentre(prop.position);
      this.add(prop);
      return prop;
    };
    put('screen', 6, 0, 45, 0);
    put('screen', 6, Math.PI, 45, 0);
    // In the stadium it stands over the seats.
    const board = put('scoreboard', night ? 11 : 9, night ? 0.52 : 0.64, night ? 58 : 50);
    if (board) {
      if (night) board.position.y = 5;
      this.board = new Vector3(0, (night ? 11 : 9) * 0.575, 0.62)
        .applyAxisAngle(UP, board.rotation.y)
        .add(board.position);
      this.boardYaw = board.rotation.y;
    }
    if (night) return;
    put('pavilion', 14, -0.75, 53);
    put('tea', 2.6, -1.25, 46);
    put('roller', 1.7, 1.25, 45, 0.8);
  }

  cheer(): void {
    this.#stands?.cheer();
  }

  step(dt: number, t: number, hype: number): void {
    this.#stands?.step(dt, t, hype);
  }
}

/** What both grounds share: the pitch, the rope and the boards. */
export const middle = (): Object3D[] => [...pitch(), ...boundary()];
