/*
 * Paints the textures of the lanes and draws the ground in sight from instanced planes, one `Laid`
 * for each look. `lay` rebuilds the strips from the rows and the finish row, without a clock,
 * while `warn` empties and refills the warning tiles for one moment of the clock. `update` places
 * no tiles: it scrolls the water and pulses arrows and warnings from `t` alone. Each `Laid` has a
 * fixed capacity, and anything beyond it is left out without an error.
 */
import {
  AlwaysDepth,
  type BufferGeometry,
  Group,
  InstancedMesh,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshStandardMaterial,
  Object3D,
  PlaneGeometry,
  type Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { type Painting, type Pen, softDisc, tex, trace } from '../../../scene/painting';
import { COLS, warning } from '../road';
import type { Row } from '../state';
import { STEER_COLOR } from '../view';
import { ARROWS_DRAWN, CELL, GRASS_Y, WATER_Y, xOf, zOf } from './layout';

/**
 * Reaches 80 to each side. One picture of 512 by 256 pixels covers 4 by 2 units, which keeps its
 * proportions: 160 / 2 / 2 is 40 repeats.
 */
const WIDTH = 160;
const MOST_ROWS = 40;
const MOST_TILES = 60;
/** A lane's picture is as wide as it is deep. */
const TILES_ACROSS = WIDTH / CELL / 2;

/**
 * Shared scratch object that never enters a scene; only its local matrix is read.
 */
const leader = new Object3D();

/** Flat things of one look, laid anew whenever the road that is in sight changes. */
class Laid<M extends Material = Material> extends InstancedMesh<BufferGeometry, M> {
  constructor(shape: BufferGeometry, material: M, capacity: number) {
    super(shape, material, capacity);
    // three.js starts with the full capacity, which would draw every slot before anything is laid
    // in it.
    this.count = 0;
    // Culling goes by a bounding sphere that three.js works out once and keeps, so after the road
    // moves on, lanes in plain view could vanish.
    this.frustumCulled = false;
    this.receiveShadow = true;
  }

  clearAll(): void {
    this.count = 0;
  }

  lay(x: number, y: number, z: number, yaw = 0): void {
    // A full buffer drops the rest: `instanceMatrix.count` is the capacity, `count` how much of it
    // is laid.
    if (this.count === this.instanceMatrix.count) return;
    leader.position.set(x, y, z);
    leader.rotation.y = yaw;
    // Setting position and rotation doesn't touch the matrix; without this each instance would
    // copy the place of the one before.
    leader.updateMatrix();
    this.setMatrixAt(this.count++, leader.matrix);
    this.instanceMatrix.needsUpdate = true;
  }
}

/**
 * Lies on its back: the picture's top points along -z, up the road, and its right stays at +x.
 */
const flat = (width: number, depth: number) => new PlaneGeometry(width, depth).rotateX(-Math.PI / 2);

function turf(light: string, dark: string, seed: number): Painting {
  const random = seededRandom(seed);
  return tex(512, 256, (pen, width, height) => {
    pen.fillStyle = light;
    pen.fillRect(0, 0, width, height);
    for (const _ of range(1, 26)) softDisc(pen, 40 + random() * (width - 80), random() * height, 40, dark, 0.35);
    for (const blade of range(1, 900)) {
      pen.fillStyle = blade % 2 ? 'rgba(30, 90, 20, 0.28)' : 'rgba(210, 250, 130, 0.3)';
      pen.fillRect(random() * width, random() * height, 2, 5 + 6 * random());
    }
    for (const flower of range(1, 9)) {
      const [x, y] = [20 + random() * (width - 40), 20 + random() * (height - 40)];
      pen.fillStyle = ['#ffffff', '#ffe14d', '#ff9fd0'][flower % 3] ?? '';
      for (const petal of range(0, 4)) {
        pen.beginPath();
        // Five petals, 1.26 or about a fifth of a circle apart; the end angle 7 is more than a
        // full turn, so the arc closes.
        pen.arc(x + 5 * Math.cos(1.26 * petal), y + 5 * Math.sin(1.26 * petal), 4, 0, 7);
        pen.fill();
      }
      pen.fillStyle = '#f2a51a';
      pen.fillRect(x - 2, y - 2, 4, 4);
    }
  }).tiled(TILES_ACROSS, 1);
}

function asphalt(): Painting {
  const random = seededRandom(11);
  return tex(512, 256, (pen, width, height) => {
    pen.fillStyle = '#5a606b';
    pen.fillRect(0, 0, width, height);
    for (const speck of range(1, 1600)) {
      pen.fillStyle = speck % 2 ? 'rgba(255, 255, 255, 0.09)' : 'rgba(0, 0, 0, 0.14)';
      pen.fillRect(random() * width, random() * height, 3, 2);
    }
    pen.fillStyle = '#f3ead0';
    pen.fillRect(0, 8, width, 9);
    pen.fillRect(0, height - 17, width, 9);
  }).tiled(TILES_ACROSS, 1);
}

function ballast(): Painting {
  const random = seededRandom(13);
  return tex(512, 256, (pen, width, height) => {
    pen.fillStyle = '#b9a688';
    pen.fillRect(0, 0, width, height);
    for (const stone of range(1, 1500)) {
      pen.fillStyle = ['#d3c3a6', '#9c8a6e', '#c4b395'][stone % 3] ?? '';
      pen.fillRect(random() * width, random() * height, 7, 5);
    }
    for (const sleeper of range(0, 7)) {
      pen.fillStyle = '#6e4526';
      // Eight sleepers, one every 64 pixels, fill 512 exactly, so the gap of 34 also holds across
      // the seam: 18 after the last and 16 before the next.
      pen.fillRect(16 + 64 * sleeper, 22, 30, height - 44);
      pen.fillStyle = 'rgba(255, 220, 170, 0.22)';
      pen.fillRect(16 + 64 * sleeper, 22, 30, 6);
    }
    for (const y of [68, 180]) {
      pen.fillStyle = 'rgba(30, 20, 10, 0.4)';
      pen.fillRect(0, y + 9, width, 7);
      pen.fillStyle = '#e4e8ef';
      pen.fillRect(0, y, width, 10);
    }
  }).tiled(TILES_ACROSS, 1);
}

function water(): Painting {
  const random = seededRandom(17);
  return tex(512, 256, (pen, width, height) => {
    pen.fillStyle = '#2b97e6';
    pen.fillRect(0, 0, width, height);
    pen.lineCap = 'round';
    for (const wave of range(1, 40)) {
      const [x, y, length] = [random() * width, 18 + random() * (height - 36), 20 + 40 * random()];
      pen.strokeStyle = wave % 3 ? 'rgba(190, 235, 255, 0.55)' : 'rgba(10, 70, 150, 0.35)';
      pen.lineWidth = 4;
      // Drawn again one width to the left, so that a wave over the right edge goes on at the left:
      // from x 500 with length 40, the copy runs from -12 to 28.
      for (const round of [0, -width]) {
        pen.beginPath();
        pen.moveTo(x + round, y);
        pen.quadraticCurveTo(x + round + length / 2, y - 12, x + round + length, y);
        pen.stroke();
      }
    }
    pen.fillStyle = '#ecd9a5';
    // The banks come last and cover the highest crests: a wave at y 18 peaks at 12, within the
    // bank's 14.
    pen.fillRect(0, 0, width, 14);
    pen.fillRect(0, height - 14, width, 14);
  }).tiled(TILES_ACROSS, 1);
}

/** Five squares side by side. */
function squares(draw: (pen: Pen, left: number) => void): Painting {
  return tex(128 * COLS, 128, (pen) => {
    for (const col of range(0, COLS - 1)) draw(pen, 128 * col);
  });
}

function warningTile(fill: string, edge: string, sign: (pen: Pen) => void): Painting {
  return tex(128, 128, (pen) => {
    pen.beginPath();
    pen.roundRect(6, 6, 116, 116, 20);
    pen.fillStyle = fill;
    pen.fill();
    pen.lineWidth = 7;
    pen.strokeStyle = edge;
    pen.stroke();
    pen.lineWidth = 13;
    pen.lineCap = pen.lineJoin = 'round';
    pen.strokeStyle = '#fff';
    sign(pen);
  });
}

function cross(pen: Pen): void {
  pen.beginPath();
  pen.moveTo(42, 42);
  pen.lineTo(86, 86);
  pen.moveTo(86, 42);
  pen.lineTo(42, 86);
  pen.stroke();
}

/** They point to the right. */
function chevrons(pen: Pen): void {
  for (const x of [38, 70]) {
    pen.beginPath();
    pen.moveTo(x, 38);
    pen.lineTo(x + 22, 64);
    pen.lineTo(x, 90);
    pen.stroke();
  }
}

const overlay = (map: Painting, lift = 2): MeshBasicMaterial => {
  const material = new MeshBasicMaterial({ map, transparent: true, depthWrite: false, polygonOffset: true });
  // A negative offset pulls the tile towards the camera in the depth test, so that it doesn't
  // flicker with the ground a hair below. Warnings use 4 and so win over the outlines with 2.
  material.polygonOffsetFactor = material.polygonOffsetUnits = -lift;
  return material;
};

/** Which way the numbers steer: left, up and right, as a player sees them. */
function arrows(): Painting {
  return tex(512, 256, (pen) => {
    pen.lineJoin = 'round';
    pen.lineWidth = 12;
    pen.strokeStyle = 'rgba(20, 24, 12, 0.75)';
    for (const [steer, x, y, turn] of [
      [-1, 84, 150, -1.15],
      [0, 256, 72, 0],
      [1, 428, 150, 1.15],
    ] as const) {
      pen.save();
      pen.translate(x, y);
      pen.rotate(turn);
      trace(pen, [0, -60, 56, 4, 24, 4, 24, 54, -24, 54, -24, 4, -56, 4]);
      pen.closePath();
      // Outline first: the fill then covers its inner half and leaves 6 of the 12 pixels.
      pen.stroke();
      pen.fillStyle = STEER_COLOR[steer];
      pen.fill();
      pen.restore();
    }
  });
}

/** The ground of every row in sight, and the warnings on it. */
export class Lanes extends Group {
  readonly #strips = {
    light: new Laid(flat(WIDTH, CELL), new MeshLambertMaterial({ map: turf('#7ecb4f', '79, 167, 50', 3) }), MOST_ROWS),
    dark: new Laid(flat(WIDTH, CELL), new MeshLambertMaterial({ map: turf('#6bbd43', '66, 143, 42', 5) }), MOST_ROWS),
    road: new Laid(flat(WIDTH, CELL), new MeshLambertMaterial({ map: asphalt() }), MOST_ROWS),
    rail: new Laid(flat(WIDTH, CELL), new MeshLambertMaterial({ map: ballast() }), MOST_ROWS),
  };
  /**
   * Each direction has its own picture, because the scroll offset belongs to the texture and one
   * texture could flow only one way.
   */
  readonly #currents = [-1, 1].map((dir) => {
    const map = water();
    const material = new MeshStandardMaterial({ map, roughness: 0.35, emissive: '#1c6fb0', emissiveIntensity: 0.22 });
    return { dir, map, strip: new Laid(flat(WIDTH, CELL), material, MOST_ROWS) };
  });
  /**
   * Upright faces for the step down from the grass: centred on y -0.01, they reach from 0.16 down
   * to -0.18, below the water at -0.14.
   */
  readonly #kerbs = new Laid(new PlaneGeometry(WIDTH, 0.34), new MeshLambertMaterial({ color: '#a87a4a' }), MOST_ROWS);
  readonly #outlines = new Laid(
    flat(COLS * CELL, CELL),
    overlay(
      squares((pen, left) => {
        pen.strokeStyle = 'rgba(255, 255, 255, 0.4)';
        pen.lineWidth = 5;
        pen.beginPath();
        pen.roundRect(left + 8, 8, 112, 112, 16);
        pen.stroke();
      }),
    ),
    MOST_ROWS,
  );
  readonly #finish = new Laid(
    flat(COLS * CELL, CELL),
    overlay(
      squares((pen, left) => {
        for (const tile of range(0, 15)) {
          pen.fillStyle = (tile + Math.floor(tile / 4)) % 2 ? '#20222c' : '#fdfdf6';
          pen.fillRect(left + 32 * (tile % 4), 32 * Math.floor(tile / 4), 32, 32);
        }
      }),
    ),
    1,
  );
  readonly #red = new Laid(
    flat(1.86, 1.86),
    overlay(warningTile('rgba(226, 42, 32, 0.92)', '#ffd3c7', cross), 4),
    MOST_TILES,
  );
  readonly #amber = new Laid(
    flat(1.86, 1.86),
    overlay(warningTile('rgba(255, 146, 20, 0.92)', '#fff0a8', chevrons), 4),
    MOST_TILES,
  );

  readonly #arrows = new Mesh(flat(4.4, 2.2), overlay(arrows(), 6));

  constructor() {
    super();
    const strips = [...Object.values(this.#strips), ...this.#currents.map(({ strip }) => strip)];
    this.add(...strips, this.#kerbs, this.#outlines, this.#finish, this.#red, this.#amber, this.#arrows);
    // Over the traffic that drives up behind them, and under the feet of whoever waits there: drawn between the two.
    this.#arrows.renderOrder = ARROWS_DRAWN;
    // Opaque things are drawn before transparent ones and sorted by `renderOrder`, which gives the
    // arrows their turn. `alphaTest` cuts out the empty part of the picture, `AlwaysDepth` lets
    // them cover what is already there, and later things are tested against the depth they write.
    Object.assign(this.#arrows.material, {
      toneMapped: false,
      transparent: false,
      alphaTest: 0.5,
      alphaToCoverage: true,
      depthWrite: true,
      depthFunc: AlwaysDepth,
    });
    for (const tiles of [this.#outlines, this.#finish, this.#red, this.#amber]) {
      tiles.renderOrder = 1;
      tiles.material.toneMapped = tiles === this.#outlines;
    }
  }

  lay(rows: readonly Row[], finishRow: number | null): void {
    // Red and amber are not among these: `warn` clears them, so it has to run as well once the
    // rows have changed.
    for (const part of [...Object.values(this.#strips), this.#kerbs, this.#outlines, this.#finish]) part.clearAll();
    for (const { strip } of this.#currents) strip.clearAll();
    for (const { row, type, dir } of rows) {
      const z = zOf(row);
      if (type === 'verge') {
        // Rows divisible by four, such as 0, 4 and 8, get the dark grass if they are verges.
        this.#strips[row % 4 ? 'light' : 'dark'].lay(0, GRASS_Y, z);
        this.#kerbs.lay(0, GRASS_Y - 0.17, z + CELL / 2);
        if (row === finishRow) this.#finish.lay(0, GRASS_Y + 0.012, z);
        continue;
      }
      if (type === 'river') this.#currents.find((current) => current.dir === dir)?.strip.lay(0, WATER_Y, z);
      else this.#strips[type].lay(0, 0, z);
      this.#outlines.lay(0, (type === 'river' ? WATER_Y : 0) + 0.012, z);
    }
  }

  warn(rows: readonly Row[], clock: number): void {
    this.#red.clearAll();
    this.#amber.clearAll();
    for (const row of rows) {
      if (row.type === 'verge') continue;
      for (let col = 0; col < COLS; col++) {
        const kind = warning(row, col, clock);
        const y = row.type === 'river' ? WATER_Y + 0.03 : 0.03;
        // 'red' gets the cross; any other truthy answer gets chevrons, turned half round when the
        // row runs to the left.
        if (kind === 'red') this.#red.lay(xOf(col), y, zOf(row.row));
        else if (kind) this.#amber.lay(xOf(col), y, zOf(row.row), row.dir > 0 ? 0 : Math.PI);
      }
    }
  }

  /** Shows the ways at the feet of whoever throws: behind them, nobody would see the one that leads straight on. */
  point(from: Vector3 | null): void {
    this.#arrows.visible = !!from;
    // Never below the grass: for a thrower at 0.01 the arrows lie at 0.22. The extra 1 is half a
    // square towards the camera.
    if (from) this.#arrows.position.set(from.x, Math.max(from.y, GRASS_Y) + 0.06, from.z + 1);
  }

  update(t: number): void {
    this.#arrows.scale.setScalar(1 + 0.04 * Math.sin(4.5 * t));
    // Subtracting moves the picture along `dir`: 0.12 of a 4-unit picture, so 0.48 units each
    // second.
    for (const { dir, map } of this.#currents) map.offset.x = -0.12 * dir * t;
    // One material serves all tiles of a colour, so they pulse together, amber between 0.68 and 1.
    this.#amber.material.opacity = 0.84 + 0.16 * Math.sin(6.5 * t);
    this.#red.material.opacity = 0.88 + 0.1 * Math.sin(9 * t);
  }
}
