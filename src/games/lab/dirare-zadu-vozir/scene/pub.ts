/*
 * Builds the room round the quiz: painted floor, rug and ceiling, bunting, lights, a beam, and
 * furniture from the models handed in. Nearly all of it is made once in the constructor and then
 * stands still; update only changes the strength of two lamps. A wall picture or model that isn't
 * supplied is simply left out.
 */
import {
  BoxGeometry,
  BufferGeometry,
  CatmullRomCurve3,
  CircleGeometry,
  Color,
  Float32BufferAttribute,
  Group,
  HemisphereLight,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  type Texture,
  TubeGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { backdrop } from '../../../scene/backdrop';
import { seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { tex } from '../../../scene/painting';
import { fit, placed, shadowed } from '../../../scene/shapes';
import { BEAM, BOARD, HEARTH, LANTERNS, PODIUM, TABLE } from './layout';

/** The wall in the picture stands this far back, and its foot this far up the picture. */
const WALL = { z: -4.4, height: 7.1, foot: 0.165 };
const PENNANTS = ['#2f7a3e', '#e0a43a', '#b3402e', '#efd9a8', '#3f8a8a'];
const STRINGS = [
  { from: -4.6, to: -0.2, sag: 0.45 },
  { from: -0.2, to: 4.6, sag: 0.4 },
];
const RUG = ['#2f6b3a', '#c8862e', '#8c2f22', '#e6c98a', '#2f6b3a', '#6b4a2a'];

function floor(): Object3D[] {
  // A fixed seed, so the planks come out the same each time. The order of the random calls
  // matters: one more or less changes all that follows.
  const random = seededRandom(11);
  const planks = tex(1024, 1024, (pen, size) => {
    for (const column of range(0, 8)) {
      const width = size / 9;
      const x = column * width;
      // Starts up to 300 pixels above the edge, so that the joints of neighbouring columns don't
      // line up. The loop has no step of its own; y moves on where the joint is drawn.
      for (let y = -300 * random(); y < size; ) {
        const length = 260 + 380 * random();
        pen.fillStyle = `hsl(${24 + 8 * random()} ${48 + 12 * random()}% ${23 + 9 * random()}%)`;
        pen.fillRect(x, y, width, length);
        pen.strokeStyle = 'rgba(30, 14, 4, 0.25)';
        for (let grain = 0; grain < 7; grain++) {
          const at = x + 6 + (width - 12) * random();
          pen.beginPath();
          pen.moveTo(at, y);
          pen.bezierCurveTo(at + 4, y + length / 3, at - 4, y + (2 * length) / 3, at, y + length);
          pen.stroke();
        }
        pen.fillStyle = 'rgba(25, 10, 2, 0.85)';
        // Adds the plank's length to y and draws the joint over its last 4 pixels. Without this
        // addition the loop would not end.
        pen.fillRect(x, (y += length) - 4, width, 4);
      }
      // Still in the joint's dark colour, which the last plank left set.
      pen.fillRect(x, 0, 4, size);
    }
  }).tiled(3, 3);
  const rug = tex(512, 512, (pen) => {
    // From the largest circle inwards, 252 then 230 and so on, each painted over the one before so
    // that only a ring of it stays visible.
    for (const [ring, radius] of range(0, 11).map((step) => [step, 252 - 22 * step] as const)) {
      pen.beginPath();
      pen.arc(256, 256, radius, 0, 7);
      pen.fillStyle = RUG[ring % RUG.length] ?? '';
      pen.fill();
      pen.lineWidth = 3;
      pen.strokeStyle = 'rgba(0, 0, 0, 0.25)';
      pen.stroke();
    }
  });
  // The plane is 22 deep and centred 11 in front of the wall, so its back edge meets the wall's
  // foot at -4.4. The ceiling does the same with 14 and 7, turned the other way to face down.
  const boards = new Mesh(
    new PlaneGeometry(30, 22).rotateX(-Math.PI / 2).translate(0, 0, WALL.z + 11),
    new MeshStandardMaterial({ map: planks, roughness: 0.7 }),
  );
  const carpet = new Mesh(
    new CircleGeometry(1, 48).rotateX(-Math.PI / 2).scale(2.6, 1, 1.5),
    new MeshStandardMaterial({ map: rug, roughness: 0.95 }),
  );
  const ceiling = new Mesh(
    new PlaneGeometry(30, 14).rotateX(Math.PI / 2).translate(0, BEAM.y + 0.17, WALL.z + 7),
    new MeshStandardMaterial({ map: planks, color: '#8a7a6a', roughness: 0.9 }),
  );
  boards.receiveShadow = carpet.receiveShadow = true;
  // The rug lies 0.012 above the boards; at the same height the two surfaces would flicker through
  // each other.
  return [boards, ceiling, placed(carpet, 0.2, 0.012, 2.2)];
}

function bunting(): Object3D {
  const flag = new BufferGeometry();
  flag.setAttribute('position', new Float32BufferAttribute([-0.15, 0, 0, 0, -0.34, 0, 0.15, 0, 0], 3));
  flag.computeVertexNormals();
  const lines = STRINGS.map(({ from, to, sag }) => {
    const points = range(0, 20).map((step) => {
      const share = step / 20;
      // The sine is 0 at both ends and 1 halfway, so the first string drops from 5.42 to 4.97 in
      // its middle and the two meet at the same height.
      return new Vector3(from + (to - from) * share, 5.42 - sag * Math.sin(Math.PI * share), -0.4);
    });
    return { curve: new CatmullRomCurve3(points), points };
  });
  const cloth = new MeshStandardMaterial({ roughness: 0.9, side: 2, emissive: '#ffffff', emissiveIntensity: 0.04 });
  // Every second point carries a flag, taken from the points that also shape the cord, so the
  // flags stay on it when the sag changes.
  const places = lines.flatMap(({ points }) => points.filter((_, step) => step % 2));
  // One mesh draws all the flags; each has only its own matrix and colour.
  const flags = new InstancedMesh(flag, cloth, places.length);
  for (const [index, place] of places.entries()) {
    flags.setMatrixAt(index, new Matrix4().makeRotationZ(0.08 * Math.sin(1.3 * index)).setPosition(place));
    flags.setColorAt(index, new Color(PENNANTS[index % PENNANTS.length]));
  }
  const cord = new MeshStandardMaterial({ color: '#3a2412' });
  return new Group().add(flags, ...lines.map(({ curve }) => new Mesh(new TubeGeometry(curve, 30, 0.012, 4), cord)));
}

/** The corner of the Hollow Oak in which the quiz is held. `flicker` dims what burns. */
export class Pub extends Group {
  readonly #hearth = new PointLight('#ff8a3a', 14, 14, 1.6);
  readonly #lamp = new PointLight('#ffbf70', 8, 7, 1.6);
  /** The podium's front, for its panel. */
  readonly panel = new Group();

  constructor(models: ReadonlyMap<string, Object3D>, wall: Texture | undefined) {
    super();
    const fill = placed(new PointLight('#ffe0b8', 10, 12, 1.5), -0.5, 3, 4.5);
    const sun = keyLight({
      color: '#ffd7a0',
      intensity: 2.2,
      position: new Vector3(-3, 8.5, 7),
      reach: { x: 6, y: 6 },
      shadowTexels: 1024,
    });
    this.#hearth.position.copy(HEARTH);
    this.#lamp.position.set(BOARD.x, 3, 0.6);
    this.add(
      new HemisphereLight('#ffe2b8', '#4a2a14', 1.05),
      sun,
      fill,
      this.#hearth,
      this.#lamp,
      ...floor(),
      bunting(),
    );
    if (wall) {
      const picture = backdrop(wall, { height: WALL.height });
      this.add(placed(picture, 0, WALL.height * (0.5 - WALL.foot), WALL.z));
    }
    const oak = new MeshStandardMaterial({ color: '#4a2a14', roughness: 0.7 });
    this.add(placed(shadowed(new Mesh(new BoxGeometry(14, 0.36, 0.42), oak)), BEAM.x, BEAM.y, BEAM.z));
    this.#furnish(models);
  }

  update(t: number, flicker: number): void {
    // The 8 here and the 14 below repeat the strengths given to the lights above and must be
    // changed together with them.
    this.#lamp.intensity = 8 * flicker;
    // Two sines of different speed keep the fire from pulsing evenly; it stays between 0.71 and
    // 0.99 of 14.
    this.#hearth.intensity = 14 * (0.85 + 0.08 * Math.sin(9 * t) + 0.06 * Math.sin(23 * t));
  }

  #furnish(models: ReadonlyMap<string, Object3D>): void {
    const podium = models.get('quiz_podium');
    // The scale applies to whatever is put on the panel, so the podium fitted to 1.3 ends up 1.56
    // high. The panel is added even without a podium model.
    placed(this.panel, PODIUM.x, 0, PODIUM.z, PODIUM.yaw).scale.setScalar(PODIUM.size);
    this.add(this.panel);
    if (podium) this.panel.add(fit(podium, PODIUM.height, { along: 'y' }));
    const easel = models.get('easel');
    if (easel) this.add(placed(shadowed(easel.clone()), BOARD.x, 0, BOARD.z));
    const stump = models.get('stump');
    // Returns early, so anything that doesn't need the stump has to be placed before this.
    if (!stump) return;
    const [table, stand] = [shadowed(stump.clone()), shadowed(stump.clone())];
    table.scale.set(2.55, TABLE.y, 0.95);
    const { x, y, z } = LANTERNS[2];
    // The height is the lower lantern's own y, so a stump model one unit high ends just where that
    // lantern stands; the table uses its height in the same way.
    stand.scale.set(0.95, y, 0.95);
    this.add(placed(table, TABLE.x, 0, TABLE.z), placed(stand, x, 0, z));
  }
}
