// The racecourse that scrolls past. Rows of like things only slide by the gap between two: nobody sees them start anew.
import {
  BoxGeometry,
  type BufferGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  type Texture,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { hills } from '../../../scene/countryside/land';
import { type Spot, trees } from '../../../scene/countryside/plants';
import { crowd } from '../../../scene/crowd';
import { seededRandom } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { heavyText, tex } from '../../../scene/painting';
import meta from '../meta.json';
import { LANE, type Race } from '../race';

const LANES = 8;
/**
 * Eight lanes of 2.2 and 3 units to spare make 20.6.
 */
const TRACK = LANES * LANE + 3;
const LONG = 400;
const PATTERN = 200;
const GREENS = ['#5fae45', '#69b94c', '#5aa941', '#66b54a'];
/** Units along the track until the same people come again. */
const CROWD_EVERY = 60;

/**
 * Eight stripes take the four greens twice, so the last one meets the first without a break where
 * the image repeats. Each is painted a pixel too wide, to leave no seam.
 */
function turf(): Texture {
  return tex(1024, 256, (pen, width, height) => {
    const random = seededRandom(2);
    for (const stripe of range(0, 7)) {
      pen.fillStyle = GREENS[stripe % 4] ?? '';
      pen.fillRect((stripe * width) / 8, 0, width / 8 + 1, height);
    }
    for (const _ of range(1, 700)) {
      pen.fillStyle = random() < 0.5 ? 'rgba(40, 60, 20, 0.16)' : 'rgba(220, 255, 170, 0.12)';
      pen.fillRect(random() * width, random() * height, 5 + 8 * random(), 2);
    }
  });
}

const lambert = (color: string) => new MeshLambertMaterial({ color });

function box(width: number, height: number, depth: number, color: string, y: number, z: number, tilt = 0): Mesh {
  const mesh = new Mesh(new BoxGeometry(width, height, depth), lambert(color));
  mesh.position.set(0, y, z);
  mesh.rotation.x = tilt;
  return mesh;
}

/**
 * The constructor builds everything once, and `step` then only moves, stretches and hides it to
 * match the race. The horses stay near the middle while the course slides towards negative x.
 * Solid things slide through `#rows`, images through `#textures`.
 */
export class Course extends Group {
  /** What slides back by its gap, and how fast against the track. */
  readonly #rows: { thing: Object3D; gap: number; rate: number }[] = [];
  readonly #textures: { map: Texture; every: number }[] = [];
  readonly #gate = new Group();
  /** What lies beyond the track, and before it. */
  readonly #far = new Group();
  readonly #near = new Group();
  /**
   * Has to stand below `#textures`, because `#strip` adds to that list while the fields are being
   * set up. It lies just above the ground plane, at 0.01 against -0.05, so that the two don't
   * flicker through each other.
   */
  readonly #turf = this.#strip(LONG, TRACK, 30, turf(), -Math.PI / 2, 0.01, 0);

  constructor() {
    super();
    const random = seededRandom(11);
    const edge = TRACK / 2;
    const ground = new Mesh(new PlaneGeometry(1200, 400).rotateX(-Math.PI / 2), lambert('#5a9a44'));
    ground.position.y = -0.05;
    this.#near.add(box(LONG, 1.3, 1.2, '#2f6f38', 0.5, edge + 3.6));
    this.#far.add(
      this.#strip(LONG, 15, CROWD_EVERY, crowd(), -0.6, 6.4, -20),
      box(LONG, 16, 1, '#efe9dc', 8, -27),
      box(LONG, 0.6, 16, '#1e4f2e', 15.8, -20, 0.1),
      box(LONG, 0.9, 0.4, '#e2b33c', 15.1, -12),
      box(LONG, 0.3, 5, '#4d9040', 0.05, -13),
    );
    // Thirteen pillars at 16.67 units span 200. The negative z puts them into the far group.
    this.#row(200 / 12, 13, this.#shape(new CylinderGeometry(0.3, 0.3, 15, 8).translate(0, 7.5, 0), '#ffffff'), -12.5);
    this.#boards(-11.4);

    for (const side of [-1, 1]) {
      const z = side * (edge + 0.3);
      for (const [y, thick] of [
        [1.2, 0.16],
        [0.68, 0.09],
      ] as const) {
        this.#side(z).add(box(LONG, thick, thick, '#ffffff', y, z));
      }
      this.#row(200 / 70, 42, this.#shape(new BoxGeometry(0.14, 1.25, 0.14).translate(0, 0.62, 0), '#ffffff'), z);
    }
    // Three bands of 0.7, red, white and red, stack up to a pole 2.1 high.
    const bands = range(0, 2).map((band) =>
      painted(
        new CylinderGeometry(0.14, 0.14, 0.7, 8).translate(0, 0.35 + 0.7 * band, 0),
        band % 2 ? '#ffffff' : '#c8102e',
      ),
    );
    this.#row(50, 4, mergeGeometries(bands), edge + 1.4);

    this.#woods(random);
    const ridge = (x: number) =>
      [
        { x: x - 70, z: -150, width: 110, height: 24, colours: ['#8cbf84', '#a8d19a'] as const },
        { x, z: -165, width: 140, height: 32, colours: ['#86b898', '#a6cdb0'] as const },
        { x: x + 75, z: -148, width: 100, height: 20, colours: ['#7eb56c', '#9cc980'] as const },
      ] as const;
    // Three equal groups of hills stand 260 apart, which is also the gap they slide by, so the
    // jump back puts each group where its neighbour was.
    const far = hills([-260, 0, 260].flatMap(ridge));
    // At 0.06 of the track's speed the hills seem far away; they jump back only after about 4333
    // units of track.
    this.#rows.push({ thing: far, gap: 260, rate: 0.06 });
    this.#far.add(far);
    this.add(ground, this.#turf, this.#far, this.#near, this.#gate);
    this.#finish(edge);
  }

  /**
   * Decides by the sign of z which group a thing joins, and so which way it moves when the track
   * widens.
   */
  #side = (z: number): Group => (z > 0 ? this.#near : this.#far);

  step({ scroll, gate, slant, mounts, lane }: Race): void {
    // An upright phone's lanes are broad, and each is to lie between the rails.
    const wider = Math.max(0, mounts.length * lane - LANES * LANE);
    // Eight lanes of 3 need 24 units, 6.4 more than the usual 17.6: each side moves out by 3.2,
    // and turf and gate stretch to about 1.31 times their width.
    this.#near.position.z = wider / 2;
    this.#far.position.z = -wider / 2;
    // The turf is a plane tipped over, so its own y runs across the track; for the gate that
    // direction is z.
    this.#turf.scale.y = this.#gate.scale.z = 1 + wider / TRACK;
    // The remainder keeps the shift below one gap: with a gap of 50, a scroll of 120 gives -20.
    for (const { thing, gap, rate } of this.#rows) thing.position.x = -((scroll * rate) % gap);
    // An image moves by its offset, counted in repeats: 90 units at 60 a repeat leave 0.5.
    for (const { map, every } of this.#textures) map.offset.x = (scroll / every) % 1;
    this.#gate.visible = gate !== null;
    this.#gate.position.x = gate ?? 0;
    this.#gate.rotation.y = slant;
  }

  /**
   * Makes a long plane whose image repeats once in `every` units, and registers it to scroll at
   * the track's full speed. The turf shows 400 / 30, about 13.3 copies.
   */
  #strip(width: number, height: number, every: number, map: Texture, tilt: number, y: number, z: number): Mesh {
    map.wrapS = map.wrapT = 1000;
    map.repeat.set(width / every, 1);
    this.#textures.push({ map, every });
    const mesh = new Mesh(new PlaneGeometry(width, height), new MeshLambertMaterial({ map }));
    mesh.rotation.x = tilt;
    mesh.position.set(0, y, z);
    mesh.receiveShadow = true;
    return mesh;
  }

  #shape = (shape: BufferGeometry, colour: string): BufferGeometry => painted(shape, colour);

  #row(gap: number, count: number, shape: BufferGeometry, z: number): void {
    // Centres the copies on x = 0: four at a gap of 50 stand at -75, -25, 25 and 75.
    const copies = range(0, count - 1).map((place) => shape.clone().translate((place - (count - 1) / 2) * gap, 0, z));
    const mesh = new Mesh(mergeGeometries(copies), new MeshLambertMaterial({ vertexColors: true }));
    // The gap must equal the distance between the copies, or the row would be seen to jump.
    this.#rows.push({ thing: mesh, gap, rate: 1 });
    this.#side(z).add(mesh);
  }

  #boards(z: number): void {
    const map = tex(2048, 144, (pen, width, height) => {
      for (const [half, [ground, words]] of [
        ['#0f3d2e', 'PLIX GAMES'] as const,
        ['#c8102e', meta.title.toUpperCase()] as const,
      ].entries()) {
        pen.fillStyle = ground;
        // Leaves 14 pixels bare at the end of each half, which parts one board from the next. The
        // words are centred on the painted 1010 pixels, hence the 7 taken off.
        pen.fillRect((half * width) / 2, 0, width / 2 - 14, height);
        heavyText(pen, words, (half * width) / 2 + width / 4 - 7, height * 0.54, height * 0.6, '#ffffff', false);
      }
    });
    const boards = this.#strip(LONG, 1.7, 24, map, 0, 1.1, z);
    // Undoes what `#strip` turns on for its planes.
    boards.receiveShadow = false;
    this.#far.add(boards);
  }

  /** One pattern of trees, twice over, so that it can slide by its own length. */
  #woods(random: () => number): void {
    // Each of the 18 trees gets a random place within its own slot of about 11 units, so they look
    // scattered but never bunch up. The pattern covers x from -200 to 0.
    const pattern = range(0, 17).map((tree) => ({
      x: (tree + random()) * (PATTERN / 18) - PATTERN,
      z: -34 - 10 * random(),
      size: 3.4 + 2.4 * random(),
    }));
    // The pattern stands at three offsets and reaches from -200 to 400. Slid back by almost 200,
    // it still covers -400 to 200.
    const twice: Spot[] = [0, PATTERN, 2 * PATTERN].flatMap((on) =>
      pattern.map((spot) => ({ ...spot, x: spot.x + on })),
    );
    const woods = trees('round', twice, ['#4a9440', '#86b848'], seededRandom(3));
    this.#rows.push({ thing: woods, gap: PATTERN, rate: 0.55 });
    this.#far.add(woods);
  }

  #finish(edge: number): void {
    const squares = tex(64, 512, (pen, width) => {
      for (const row of range(0, 31)) {
        for (const column of range(0, 3)) {
          pen.fillStyle = (row + column) % 2 ? '#111111' : '#ffffff';
          pen.fillRect((column * width) / 4, row * 16, width / 4, 16);
        }
      }
    });
    const line = new Mesh(new PlaneGeometry(1.4, TRACK).rotateX(-Math.PI / 2), new MeshBasicMaterial({ map: squares }));
    // Above the turf at 0.01, so that the squares aren't lost in it.
    line.position.y = 0.03;
    const banner = tex(768, 166, (pen, width, height) => {
      pen.fillStyle = '#c8102e';
      pen.fillRect(0, 0, width, height);
      heavyText(pen, 'FINISH', width / 2, height * 0.54, height * 0.78, '#ffffff', false);
    });
    // The plane has nearly the proportions of its image, 8.6 to 1.86 against 768 to 166, which
    // keeps the letters in shape.
    const sign = new Mesh(new PlaneGeometry(8.6, 1.86), new MeshBasicMaterial({ map: banner, side: 2 }));
    sign.position.set(0, 4.9, -edge - 1.2);
    // The near one stays under the horses that it stands before.
    const posts = [
      [-1, 6],
      [1, 1.6],
    ].map(([side = 0, high = 0]) =>
      painted(new CylinderGeometry(0.2, 0.2, high, 10).translate(0, high / 2, side * (edge + 1.2)), '#ffffff'),
    );
    this.#gate.add(line, sign, new Mesh(mergeGeometries(posts), new MeshLambertMaterial({ vertexColors: true })));
    // Stays hidden until `step` gets a place for it from the race.
    this.#gate.visible = false;
  }
}
