/*
 * Builds what stands beside and behind the lanes, and keeps it near the action while the road
 * moves on. The light and the hills are groups that slide along z as a whole, whereas the trees
 * are planted anew from the rows in sight. The gate is placed by the finish row and hidden without
 * one; the post box is a finished mesh with a fixed place at row 0. The matrix, vectors and
 * quaternion at the top are scratch values that `plant` overwrites for each tree, so nothing may
 * keep a reference to them.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  HemisphereLight,
  type InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  Quaternion,
  SphereGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { Clouds, hills } from '../../../scene/countryside/land';
import { trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { hashNoise, seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { tex } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import type { Row } from '../state';
import { CELL, GRASS_Y, SKY, zOf } from './layout';

export const GREENS = ['#4ba336', '#86d052'] as const;
/**
 * For each of the three kinds. A verge gets at most eight plants, so eleven rows fit even if all
 * were of one kind.
 */
const MOST_PLANTS = 90;
/** Squares from the road's middle to the nearest plant. */
const BESIDE = 7;
const UP = new Vector3(0, 1, 0);

const matrix = new Matrix4();
const turn = new Quaternion();
const at = new Vector3();
const size = new Vector3();

/** The light follows the hedgehogs, which never leave its shadows' reach. */
export class Sun extends Group {
  readonly #key = keyLight({
    color: '#ffe9c2',
    intensity: 2.6,
    position: new Vector3(9, 12, 3),
    reach: { x: 17, y: 15 },
    shadowTexels: 2048,
  });

  constructor() {
    super();
    // The target has to be in the group as well: moving it together with the light keeps the sun's
    // direction, and its world position is updated only as part of the scene.
    this.add(new HemisphereLight('#e8f4ff', '#c3cf98', 1.75), this.#key, this.#key.target);
  }

  follow(z: number): void {
    this.position.z = z;
  }
}

/** Trees and bushes on every strip of grass, beside the squares. A row has the same ones whenever it comes into sight. */
export class Verges extends Group {
  readonly #plants = (['round', 'bush', 'poplar'] as const).map((kind) => {
    // Placeholders that only reserve the slots; `plant` writes the real places.
    const spots = range(1, MOST_PLANTS).map(() => ({ x: 0, z: 0 }));
    const planted: InstancedMesh<BufferGeometry, MeshLambertMaterial> = trees(kind, spots, GREENS, seededRandom(9));
    planted.frustumCulled = false;
    planted.castShadow = true;
    return planted;
  });

  constructor() {
    super();
    this.add(...this.#plants);
  }

  plant(rows: readonly Row[]): void {
    for (const plants of this.#plants) plants.count = 0;
    for (const { row, type } of rows) {
      if (type !== 'verge') continue;
      for (const side of [-1, 1]) {
        for (const place of range(0, 3)) {
          // Noise from row, side and place and not from a running generator, so that the order in
          // which rows come into sight changes nothing.
          const luck = hashNoise(row, side, place);
          const plants = this.#plants[Math.floor(3 * hashNoise(place, row, side))] ?? this.#plants[0];
          if (!plants || plants.count >= MOST_PLANTS) continue;
          // In world units: place 1 with luck 0.5 is 7 + 4.6 + 1.3 = 12.9 from the middle.
          const away = BESIDE + 4.6 * place + 2.6 * luck;
          at.set(side * away, GRASS_Y, zOf(row) + 0.5 * (luck - 0.5));
          size.setScalar(0.62 + 0.16 * place + 0.3 * hashNoise(row, place, side));
          plants.setMatrixAt(plants.count++, matrix.compose(at, turn.setFromAxisAngle(UP, 6 * luck), size));
        }
      }
    }
    for (const plants of this.#plants) plants.instanceMatrix.needsUpdate = true;
  }
}

/** Hills and clouds at the end of the road, which keep their distance. */
export class Distance extends Group {
  readonly #clouds = new Clouds(7, { halfWidth: 90, low: 15, high: 30, near: -95, far: -70 }, seededRandom(4));

  constructor() {
    super();
    const sky = {
      zenith: '#3f9fe8',
      middle: SKY,
      horizon: '#dff3e6',
      sun: '#fff3c4',
      sunAt: new Vector3(0.5, 0.6, -0.6),
    };
    const colours = ['#5fae3f', '#a4dc6a'] as const;
    // Nine hills from x -96 to 96, staggered over three depths and three heights: hill 1 lies at z
    // -86 and is 9 high.
    const land = hills(
      range(0, 8).map((hill) => ({
        x: -96 + 24 * hill,
        z: -78 - 8 * (hill % 3),
        width: 42 + 9 * (hill % 2),
        height: 4 + 2.5 * ((hill * 2) % 3),
        colours,
      })),
    );
    // Otherwise a fog in the scene would swallow the hills at this distance.
    land.material.fog = false;
    const meadow = new Mesh(
      new PlaneGeometry(400, 200).rotateX(-Math.PI / 2),
      new MeshLambertMaterial({ color: '#74c048' }),
    );
    // The meadow lies at -0.4, below the water at -0.14, so that the lanes cover it.
    this.add(skyDome(sky), land, this.#clouds, placed(meadow, 0, -0.4, -60));
  }

  update(dt: number, z: number): void {
    this.position.z = z;
    this.#clouds.step(dt);
  }
}

/** Beside the start, so that everybody can write home. */
export function postBox(): Mesh {
  const red = (shape: BufferGeometry) => painted(shape, '#a8140f', '#ee3327');
  // Merged into one mesh with one material, which is why the colours sit in the vertices.
  const box = merged(
    [
      painted(new CylinderGeometry(0.46, 0.5, 0.24, 20).translate(0, 0.12, 0), '#20222c'),
      red(new CylinderGeometry(0.4, 0.4, 1.5, 20).translate(0, 0.98, 0)),
      red(new CylinderGeometry(0.47, 0.47, 0.1, 20).translate(0, 1.76, 0)),
      red(new SphereGeometry(0.42, 20, 8, 0, 2 * Math.PI, 0, Math.PI / 2).scale(1, 0.45, 1).translate(0, 1.8, 0)),
      painted(new BoxGeometry(0.42, 0.07, 0.06).translate(0, 1.5, 0.39), '#20222c'),
      painted(new BoxGeometry(0.3, 0.36, 0.04).translate(0, 1.12, 0.39), '#fdfdf6'),
    ],
    new MeshLambertMaterial({ vertexColors: true }),
  );
  box.scale.setScalar(0.85);
  return placed(box, -5.2, GRASS_Y, zOf(0) - 0.5, 0.3);
}

/** Two posts and a chequered banner that moves in the wind. */
export class Gate extends Group {
  /**
   * The 24 segments give the wave corners to bend; a plain rectangle has them only at its ends.
   */
  readonly #cloth = new PlaneGeometry(11.4, 1.15, 24, 1);

  constructor() {
    super();
    const wood = new MeshLambertMaterial({ color: '#a06f3f' });
    const gold = new MeshLambertMaterial({ color: '#ffd22e' });
    for (const side of [-1, 1]) {
      const post = new Mesh(new CylinderGeometry(0.12, 0.15, 3.9, 10), wood);
      const knob = new Mesh(new SphereGeometry(0.22, 14, 10), gold);
      this.add(placed(post, 5.75 * side, 1.95, 0), placed(knob, 5.75 * side, 4, 0));
    }
    const chequered = tex(1024, 128, (pen, width, height) => {
      for (const tile of range(0, 127)) {
        // 32 tiles to a row: tile 0 is light, tile 32 below it gives 33 and is dark.
        pen.fillStyle = (tile + Math.floor(tile / 32)) % 2 ? '#20222c' : '#fdfdf6';
        pen.fillRect(32 * (tile % 32), 32 * Math.floor(tile / 32), 32, 32);
      }
      pen.strokeStyle = '#ffd22e';
      pen.lineWidth = 14;
      pen.strokeRect(0, 0, width, height);
    });
    const banner = new Mesh(this.#cloth, new MeshBasicMaterial({ map: chequered, side: DoubleSide }));
    this.add(placed(banner, 0, 3.2, 0));
    this.traverse((part: Object3D) => {
      part.castShadow = true;
    });
  }

  standAt(finishRow: number | null): void {
    this.visible = finishRow !== null;
    // Stands 0.8 beyond the middle of the row: finish row 10 gives z -20.8.
    this.position.set(0, GRASS_Y, zOf(finishRow ?? 0) - 0.4 * CELL);
  }

  update(t: number): void {
    if (!this.visible) return;
    const corners = this.#cloth.getAttribute('position');
    for (let index = 0; index < corners.count; index++) {
      // Set from `t` and the corner's x, not added to the last z, so the cloth can't drift. Top
      // and bottom corners share an x and sway together.
      corners.setZ(index, 0.09 * Math.sin(1.3 * corners.getX(index) + 3 * t));
    }
    corners.needsUpdate = true;
  }
}
