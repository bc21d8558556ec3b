/*
 * Builds the landscape around the mountain, with its lights, and the flag that a team can plant.
 * The landscape is put together once in its constructor and then only its clouds move. Scattered
 * things draw on seeded random numbers, so the valley comes out the same each time. A flag starts
 * hidden; it takes its colour separately and reshapes its cloth on each update while it is
 * visible.
 */
import {
  ConeGeometry,
  DoubleSide,
  Group,
  HemisphereLight,
  Mesh,
  MeshLambertMaterial,
  PlaneGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { Clouds, hills, rocks } from '../../../scene/countryside/land';
import { trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { lumpy, painted } from '../../../scene/loft';
import { tex } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';

export const HAZE = '#cfeaf7';
const GREENS = ['#2f8f3c', '#55b84a'] as const;

// x, z and size.
const PINES = [
  [-14.5, -6, 1.5],
  [-17, -2, 1.9],
  [-12.6, -10, 1.3],
  [-20, -8, 2.2],
  [-23, -3, 1.7],
  [14.2, -7, 1.6],
  [16.8, -2.5, 2],
  [12.8, -11, 1.3],
  [20.5, -8, 2.1],
  [23.5, -4, 1.6],
  [-27, -12, 2.4],
  [27.5, -13, 2.5],
  [-18.5, 3.5, 1.2],
  [18.8, 3.8, 1.25],
] as const;
const BUSHES = [
  [-12.4, 1.6, 1.3],
  [-10.4, 5.2, 0.9],
  [12.6, 1.7, 1.2],
  [10.9, 5.3, 0.9],
  [-15.6, 0.2, 1.5],
  [15.9, 0.4, 1.4],
] as const;
const ROCKS = [
  [-12.2, 3.6, 1.5],
  [-11.1, 4.9, 0.9],
  [12.4, 3.4, 1.6],
  [11.3, 4.8, 0.8],
  [-14.5, 4.6, 0.7],
  [14.6, 4.9, 0.75],
] as const;

const spots = (list: readonly (readonly [x: number, z: number, size: number])[]) =>
  list.map(([x, z, size]) => ({ x, z, size }));

/**
 * The tufts and flowers take their numbers from one sequence, so adding or removing a draw shifts
 * all that come after it.
 */
function meadow(): Mesh {
  const random = seededRandom(11);
  const turf = tex(512, 512, (pen) => {
    pen.fillStyle = '#62c12c';
    pen.fillRect(0, 0, 512, 512);
    for (const tuft of range(1, 900)) {
      pen.fillStyle = ['rgba(50,140,25,.2)', 'rgba(150,220,70,.2)', 'rgba(90,175,35,.25)'][tuft % 3] ?? '';
      pen.beginPath();
      // An end angle of 7 is more than a full turn, about 6.28, so the ellipse is closed.
      pen.ellipse(512 * random(), 512 * random(), 6 + 26 * random(), 3 + 9 * random(), 0, 0, 7);
      pen.fill();
    }
    for (const flower of range(1, 70)) {
      // Three flowers in five are white: 42 of the 70.
      pen.fillStyle = flower % 5 < 3 ? '#fff' : '#ffe14d';
      pen.beginPath();
      pen.arc(512 * random(), 512 * random(), 1.6 + 1.4 * random(), 0, 7);
      pen.fill();
    }
  }).tiled(14, 8);
  const ground = new Mesh(new PlaneGeometry(220, 120).rotateX(-Math.PI / 2), new MeshLambertMaterial({ map: turf }));
  // The ground is 120 deep, so it now reaches from z = -85 behind the mountain to 35 in front.
  ground.position.z = -25;
  ground.receiveShadow = true;
  return ground;
}

/** Far peaks with snow on them. */
function peaks(): Mesh {
  const shapes = [-62, -44, -29, -12, 8, 26, 41, 60].map((x, index) => {
    // The remainders mix the sizes without chance: the heights run 20, 41, 34, 27 and then repeat,
    // the widths 15, 18, 21.
    const [height, width] = [20 + 7 * ((index * 7) % 4), 15 + 3 * (index % 3)];
    const rock = painted(lumpy(new ConeGeometry(width, height, 7, 5), 0.09, index), '#7fa6b8', '#8fb0cb');
    // The cap is the same cone with the same seed, made smaller. Raised by 0.315 of the height,
    // its tip is at 0.505, just above the rock's 0.5. Its lower edge, at 0.125, is 0.38 of the
    // width in radius where the rock has 0.375, so the snow lies just outside the rock.
    const snow = painted(lumpy(new ConeGeometry(width, height, 7, 5), 0.09, index), '#ffffff').scale(0.38, 0.38, 0.38);
    return mergeGeometries([rock, snow.translate(0, 0.315 * height, 0.4)]).translate(
      x,
      height / 2 - 3,
      -78 - (index % 2) * 8,
    );
  });
  return new Mesh(mergeGeometries(shapes), new MeshLambertMaterial({ vertexColors: true, flatShading: true }));
}

/** Everything around the mountain. */
export class Valley extends Group {
  readonly #clouds = new Clouds(6, { halfWidth: 52, low: 15, high: 27, near: -34, far: -60 }, seededRandom(4));

  constructor() {
    super();
    // Pines and bushes share this sequence, so the order of the two calls below decides how both
    // turn out.
    const random = seededRandom(21);
    this.add(
      skyDome({
        zenith: '#2f93dc',
        middle: '#86cdf3',
        horizon: HAZE,
        sun: '#fff3c8',
        sunAt: new Vector3(0.6, 0.75, 0.2),
      }),
      peaks(),
      hills([
        { x: -46, z: -52, width: 62, height: 9, colours: ['#5fb646', '#86cf5c'] },
        { x: 4, z: -58, width: 70, height: 7, colours: ['#62b848', '#8fd562'] },
        { x: 50, z: -50, width: 60, height: 10, colours: ['#58ae42', '#80cb58'] },
        { x: -30, z: -28, width: 34, height: 4.5, colours: ['#55b02f', '#7ecb49'] },
        { x: 33, z: -30, width: 38, height: 5, colours: ['#55b02f', '#7ecb49'] },
      ]),
      meadow(),
      this.#clouds,
      shadowed(trees('pine', spots(PINES), GREENS, random)),
      shadowed(trees('bush', spots(BUSHES), GREENS, random)),
      rocks(ROCKS),
      new HemisphereLight('#ffffff', '#86b85c', 1.7),
      keyLight({
        color: '#fff1d2',
        intensity: 2.6,
        position: new Vector3(11, 22, 17),
        reach: { x: 15, y: 14 },
        shadowTexels: 1024,
      }),
    );
  }

  update(dt: number): void {
    this.#clouds.step(dt);
  }
}

const POLE = 3.1;

/** A team's flag on its pole. */
export class Flag extends Group {
  readonly #cloth: Mesh<PlaneGeometry, MeshLambertMaterial>;

  constructor() {
    super();
    const pole = painted(new ConeGeometry(0.09, POLE, 6).translate(0, POLE / 2, 0), '#6a4526', '#b98a55');
    this.add(merged([pole], new MeshLambertMaterial({ vertexColors: true })));
    // Moved so that the cloth begins 0.03 from the pole's middle and ends at 1.73. Its eight
    // strips let it bend.
    const shape = new PlaneGeometry(1.7, 1.05, 8, 1).translate(0.88, 0, 0);
    this.#cloth = new Mesh(shape, new MeshLambertMaterial({ side: DoubleSide }));
    this.#cloth.position.y = POLE - 0.75;
    this.add(this.#cloth);
    this.visible = false;
  }

  wear(color: string): void {
    this.#cloth.material.color.set(color);
    // A quarter of the colour shines by itself, so the cloth keeps its hue on the side turned from
    // the light.
    this.#cloth.material.emissive.set(color).multiplyScalar(0.25);
  }

  /** It waves more the further it is from its pole. */
  update(t: number): void {
    if (!this.visible) return;
    const corners = this.#cloth.geometry.getAttribute('position');
    for (let index = 0; index < corners.count; index++) {
      const x = corners.getX(index);
      // Worked out afresh from x and the time, so nothing adds up over the frames. The swing is at
      // most 0.005 at the pole and 0.28 at the free edge.
      corners.setZ(index, 0.16 * x * Math.sin(3.4 * x - 6 * t));
    }
    corners.needsUpdate = true;
    // The light would otherwise still fall on the cloth as if it were flat.
    this.#cloth.geometry.computeVertexNormals();
  }
}
