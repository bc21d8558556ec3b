/*
 * Builds the surroundings and keeps them alive: lights, floor, wall, rocks, coins, torches and the
 * sign. The constructor places everything once; after that update only moves the flames and the
 * board. flare() and the sign's swing() each set a strength of 1, which update lets fade to 0. The
 * random layouts come from fixed seeds, so the cave looks the same each time. Places are given as
 * an angle and a radius round the dragon's heap, with angle 0 at the back.
 */
import {
  BackSide,
  CircleGeometry,
  CylinderGeometry,
  DirectionalLight,
  Group,
  HemisphereLight,
  IcosahedronGeometry,
  InstancedMesh,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshStandardMaterial,
  Object3D,
  PointLight,
  RepeatWrapping,
  SphereGeometry,
  type Sprite,
  type Texture,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { card, fittedText, Painting, plate, softDisc, tex, withStops } from '../../../scene/painting';
import { fit, placed, shadowed } from '../../../scene/shapes';
import { HEAP, heapY, SIGN, spot } from './layout';

const { sin, PI } = Math;
/**
 * The picture is repeated three times round the full circle, so its width, and from that the
 * wall's height, follows from the radius.
 */
const WALL = { radius: 10.9, pictures: 3 };
/**
 * Angle, radius, width and turn of each side heap. None stands near the front, where it would
 * block the view.
 */
const HEAPS = [
  [-2.2, 8.6, 3, 0.4],
  [-1.25, 8.9, 2.5, 2],
  [-0.52, 8.9, 2.9, 1.1],
  [0.55, 8.8, 2.6, 3],
  [1.28, 8.9, 2.8, 4.2],
  [2.2, 8.6, 3, 5],
] as const;
/**
 * Two of the four are real lights, since each point light adds work for the lit materials; the
 * others show only flame and halo.
 */
const TORCHES = [
  { angle: -0.95, radius: 8.3, shines: true },
  { angle: 0.95, radius: 8.3, shines: true },
  { angle: -1.85, radius: 8, shines: false },
  { angle: 1.85, radius: 8, shines: false },
];

/** Coins strewn over the dark, which swallows them towards the wall. */
function floorPicture(): Painting {
  const random = seededRandom(11);
  return tex(1024, 1024, (pen, size) => {
    pen.fillStyle = '#2a1a2e';
    pen.fillRect(0, 0, size, size);
    for (const _ of range(1, 2600)) {
      const [x, y, r] = [size * random(), size * random(), 5 + 4 * random()];
      pen.fillStyle = ['#8a5a14', '#c98a1e', '#f0b83a', '#ffd65a'][Math.floor(4 * random())] ?? '';
      pen.beginPath();
      // An end angle of 7 is a little more than a full turn, so the outline closes.
      pen.ellipse(x, y, r, r * (0.55 + 0.45 * random()), 3 * random(), 0, 7);
      pen.fill();
      pen.strokeStyle = 'rgba(70, 35, 4, 0.7)';
      pen.stroke();
    }
    for (const gem of range(1, 90))
      softDisc(pen, size * random(), size * random(), 9, '255, 190, 250', 0.3 + 0.004 * gem);
    // Fully dark at half the picture's size, which is the rim of the round floor, so its edge
    // melts into the cave.
    const dusk = withStops(pen.createRadialGradient(size / 2, size / 2, size * 0.2, size / 2, size / 2, size * 0.5), [
      [0, 'rgba(20, 10, 40, 0.15)'],
      [0.7, 'rgba(15, 8, 36, 0.5)'],
      [1, '#0b0820'],
    ]);
    pen.fillStyle = dusk;
    pen.fillRect(0, 0, size, size);
  });
}

/** Round at the back. In front it runs straight on, past every place of the camera, so that nobody sees it end. */
function horseshoe(high: number): CylinderGeometry {
  const { radius } = WALL;
  const shape = new CylinderGeometry(radius, radius, high, 64, 1, true);
  const [position, uv] = [shape.getAttribute('position'), shape.getAttribute('uv')];
  for (const corner of range(0, position.count - 1)) {
    // Once round, from the front to the front.
    const way = 2 * PI * uv.getX(corner);
    // How far this corner is inside the front quarter on either side; at the back it is negative
    // and the corner stays. At the very front it is PI / 2, which puts the corner 17.1 ahead. The
    // straight piece is as long as the arc it replaces, so the picture is not stretched.
    const ahead = Math.max(PI / 2 - way, way - (3 * PI) / 2);
    if (ahead > 0) position.setXYZ(corner, way < PI ? radius : -radius, position.getY(corner), ahead * radius);
  }
  return shape;
}

function wall(picture: Texture | undefined): Mesh {
  // Without the picture a plain rock wall stands in, 9 high with its foot on the floor. It is
  // drawn on the inside only, where the camera is.
  if (!picture) {
    const rock = new MeshStandardMaterial({ color: '#2a1f55', roughness: 1, side: BackSide });
    return placed(new Mesh(horseshoe(9), rock), 0, 4.5, 0);
  }
  // Needed for the repeat below; otherwise the picture would appear once and its edge would be
  // smeared over the rest.
  picture.wrapS = RepeatWrapping;
  picture.repeat.x = WALL.pictures;
  const { width, height } = picture.image as { width: number; height: number };
  // One picture is 68.5 / 3 = 22.8 wide on the wall, so one twice as wide as high gives a wall of
  // 11.4. A width of 0 counts as 1 to avoid dividing by zero.
  const high = ((2 * PI * WALL.radius) / WALL.pictures) * (height / (width || 1));
  // Takes neither lamps, fog nor tone mapping, so the painting keeps its own light; the colour
  // only dims it.
  const paint = new MeshBasicMaterial({
    map: picture,
    side: BackSide,
    fog: false,
    toneMapped: false,
    color: '#9a8aa8',
  });
  // The middle sits at 0.3 of the height, so a fifth is below the floor: a wall of 11.4 reaches
  // from about -2.3 to 9.1.
  return placed(new Mesh(horseshoe(high), paint), 0, 0.3 * high, 0);
}

function rocks(): InstancedMesh {
  const random = seededRandom(7);
  const stone = new MeshLambertMaterial({ color: '#4a3a86', flatShading: true });
  const mesh = new InstancedMesh(new IcosahedronGeometry(1), stone, 34);
  const one = new Object3D();
  for (const index of range(0, mesh.count - 1)) {
    // Runs evenly from -0.78 PI to 0.78 PI with a little jitter, which leaves the front open for
    // the camera.
    const angle = PI * 0.78 * ((2 * index) / (mesh.count - 1) - 1) + 0.06 * (random() - 0.5);
    const size = 0.55 + 0.75 * random();
    // Raised by only a quarter of its size, so the lower part is sunk in the floor and no stone
    // seems to float.
    one.position.copy(spot(9.5 + 0.9 * random(), angle, size / 4));
    one.rotation.set(6 * random(), 6 * random(), 6 * random());
    one.scale.set(1.15 * size, size * (0.8 + 1.3 * random()), size);
    // The helper is never in the scene, so its matrix is not worked out by itself; without this
    // call the stones would all share the same old one.
    one.updateMatrix();
    mesh.setMatrixAt(index, one.matrix);
  }
  return mesh;
}

/** The heap under the dragon, and coins all over the floor. `glints` are places where they catch the light. */
function coins(glints: Vector3[]): { dome: Mesh; strewn: InstancedMesh } {
  const random = seededRandom(7);
  const packed = tex(256, 256, (pen, size) => {
    pen.fillStyle = '#8a4f08';
    pen.fillRect(0, 0, size, size);
    for (const _ of range(1, 420)) {
      const [x, y, flat, turn] = [size * random(), size * random(), 8 + 4 * random(), 3 * random()];
      pen.fillStyle = ['#e9a520', '#ffc93c', '#ffdf70'][Math.floor(3 * random())] ?? '';
      // Over its edge and in again, so that the tiles have no seam.
      for (const across of [x - size, x, x + size]) {
        pen.beginPath();
        pen.ellipse(across, y, 13, flat, turn, 0, 7);
        pen.fill();
        pen.strokeStyle = 'rgba(110, 60, 5, 0.8)';
        pen.stroke();
      }
    }
  }).tiled(4, 1.5);
  const gold = { map: packed, roughness: 0.42, metalness: 0.15, emissive: '#6a3c00', emissiveIntensity: 0.5 };
  const dome = new Mesh(new SphereGeometry(HEAP.radius, 40, 12, 0, 2 * PI, 0, PI / 2), new MeshStandardMaterial(gold));
  // Presses the half ball flat, so that its top is at HEAP.height while the foot keeps its radius.
  dome.scale.y = HEAP.height / HEAP.radius;
  dome.receiveShadow = true;

  const metal = { color: '#ffc93c', roughness: 0.3, metalness: 0.25, emissive: '#7a4a00', emissiveIntensity: 0.6 };
  const mesh = new InstancedMesh(new CylinderGeometry(0.17, 0.17, 0.045, 10), new MeshStandardMaterial(metal), 760);
  mesh.receiveShadow = true;
  const one = new Object3D();
  for (const index of range(0, mesh.count - 1)) {
    // The 760 coins fall into three groups by index: 300 on the heap, 80 in a ring close round its
    // foot, and 380 over the floor from radius 6.45 to 11.05, denser towards the inside.
    const onHeap = index < 300;
    let radius = 6.45 + random() ** 1.5 * 4.6;
    // The square root keeps the coins evenly spread instead of crowded at the top, and 0.98 keeps
    // them off the very rim.
    if (onHeap) radius = Math.sqrt(random()) * HEAP.radius * 0.98;
    else if (index < 380) radius = HEAP.radius + 0.5 * random();
    const tilt = onHeap ? 0.6 : 0.25;
    one.position.copy(spot(radius, 2 * PI * random(), onHeap ? heapY(radius) + 0.02 : 0.03 + 0.06 * random()));
    one.rotation.set(tilt * (random() - 0.5), 0, tilt * (random() - 0.5));
    const wide = 0.85 + 0.5 * random();
    one.scale.set(wide, 1, wide);
    one.updateMatrix();
    mesh.setMatrixAt(index, one.matrix);
    // One coin in three, 254 in all, marked a little above its face so the twinkle is not buried
    // in it. The array belongs to the caller and is filled here.
    if (index % 3 === 0) glints.push(one.position.clone().setY(one.position.y + 0.12));
  }
  return { dome, strewn: mesh };
}

const flamePicture = () =>
  tex(64, 128, (pen) => {
    const heat = withStops(pen.createRadialGradient(32, 92, 2, 32, 84, 62), [
      [0, '#fffbe0'],
      [0.3, '#ffd24a'],
      [0.62, 'rgba(255, 110, 20, 0.85)'],
      [1, 'rgba(255, 40, 0, 0)'],
    ]);
    pen.fillStyle = heat;
    pen.beginPath();
    pen.moveTo(32, 4);
    pen.bezierCurveTo(40, 44, 62, 70, 54, 100);
    pen.bezierCurveTo(48, 128, 16, 128, 10, 100);
    pen.bezierCurveTo(2, 70, 26, 44, 32, 4);
    pen.fill();
  });

class Torch extends Group {
  readonly #flame: Sprite;
  readonly #halo = glow('#ff9a3a', 4.6, 0.5);
  readonly #light: PointLight | undefined;

  /**
   * The phase shifts the flicker, so that torches side by side do not pulse in step.
   */
  constructor(
    private readonly phase: number,
    shines: boolean,
  ) {
    super();
    const wood = new MeshStandardMaterial({ color: '#6a3d1c' });
    const iron = new MeshStandardMaterial({ color: '#3b3346', roughness: 0.5 });
    const pole = placed(new Mesh(new CylinderGeometry(0.07, 0.1, 2.3, 7), wood), 0, 1.15, 0);
    const bowl = placed(new Mesh(new CylinderGeometry(0.26, 0.12, 0.32, 9), iron), 0, 2.4, 0);
    this.#flame = card(new Painting(64, 128), 1.1);
    this.#flame.material.map = flamePicture();
    this.#flame.position.y = 2.95;
    this.#halo.position.y = 2.9;
    this.add(pole, bowl, this.#halo, this.#flame);
    if (!shines) return;
    this.#light = new PointLight('#ffa64a', 30, 16, 1.6);
    this.#light.position.y = 3.1;
    this.add(this.#light);
  }

  update(t: number, flare: number): void {
    const { phase } = this;
    // Three waves of unequal speed never look regular. At rest the size stays between 0.85 and
    // 1.15, and a full flare adds 0.5; flame, halo and light all follow it.
    const size = 1 + 0.08 * sin(13 * t + phase) + 0.07 * sin(7.3 * t + 2 * phase) + 0.5 * flare;
    this.#flame.scale.set(0.75 * size, 1.3 * (size + 0.08 * sin(17 * t + phase)), 1);
    this.#halo.material.opacity = 0.42 * size;
    if (this.#light) this.#light.intensity = 30 * size;
  }
}

/** At the front, where nobody hides it. */
class Sign extends Group {
  readonly #map = new Painting(512, 200);
  readonly #board = new Group();
  #swing = 0;

  constructor() {
    super();
    const wood = new MeshStandardMaterial({ color: '#7a4a22' });
    const post = placed(new Mesh(new CylinderGeometry(0.09, 0.11, 1, 8), wood), 0, 0.5, 0);
    // A cylinder with four sides is a square block. The first turn sets its sides upright, the
    // second brings its flat end to the front. Its side is the root of 2, so dividing by that
    // gives a board of 3.5 by 1.48.
    const back = new Mesh(new CylinderGeometry(1, 1, 0.1, 4, 1).rotateY(PI / 4).rotateX(PI / 2), wood);
    back.scale.set(3.5 / Math.SQRT2, 1.48 / Math.SQRT2, 1);
    const face = plate(this.#map, 1.3);
    this.#board.add(back, placed(face, 0, 0, 0.12));
    this.#board.position.y = 1.1;
    this.add(post, this.#board);
    this.position.copy(SIGN);
    this.scale.setScalar(0.75);
    // Leans back, so that the writing faces a camera that looks down from high up.
    this.#board.rotation.x = -0.75;
  }

  write(top: string, bottom: string): void {
    this.#map.show(`${top}/${bottom}`, (pen, width, height) => {
      pen.fillStyle = '#e9c98a';
      pen.fillRect(0, 0, width, height);
      pen.strokeStyle = '#8a5a2c';
      pen.lineWidth = 14;
      pen.strokeRect(7, 7, width - 14, height - 14);
      fittedText(pen, top, width / 2, 52, { px: 52, width: 462, fill: '#5a2c10', outline: false });
      fittedText(pen, bottom, width / 2, 132, { px: 86, width: 462, fill: '#5a2c10', outline: false });
    });
  }

  swing(): void {
    this.#swing = 1;
  }

  update(t: number, dt: number): void {
    // Fades out in about 1.1 seconds. The swing is multiplied by it, so the board ends hanging
    // straight, wherever the wave is.
    this.#swing = Math.max(0, this.#swing - 0.9 * dt);
    this.#board.rotation.z = 0.16 * this.#swing * sin(9 * t);
  }
}

/**
 * Both models may be missing: then the wall is plain rock and the side heaps are left out. With
 * light set, no torch gets a point light.
 */
interface Parts {
  wall: Texture | undefined;
  heap: Object3D | undefined;
  light: boolean;
}

/** All that is there before anybody tiptoes in. */
export class Cave extends Group {
  readonly sign = new Sign();
  /** The dragon's bed. */
  readonly heap: Mesh;
  readonly glints: Vector3[] = [];
  readonly #torches: Torch[];
  #flare = 0;

  constructor({ wall: picture, heap, light }: Parts) {
    super();
    const key = keyLight({
      color: '#ffdcae',
      intensity: 2.1,
      position: new Vector3(-7, 14, 9),
      shadowTexels: 2048,
      reach: { x: 10, y: 10 },
    });
    const rim = new DirectionalLight('#ff6ad0', 0.9);
    rim.position.set(6, 5, -10);
    const ground = new MeshLambertMaterial({ map: floorPicture() });
    const floor = new Mesh(new CircleGeometry(16, 64).rotateX(-PI / 2), ground);
    floor.receiveShadow = true;
    const { dome, strewn } = coins(this.glints);
    this.heap = dome;
    this.add(new HemisphereLight('#ffe2b0', '#3a2a7a', 1.15), key, rim, floor, wall(picture), rocks(), dome, strewn);
    if (heap) {
      for (const [angle, radius, width, turn] of HEAPS) {
        const copy = shadowed(fit(heap, width), false);
        // Sunk a little, so no gap shows between the heap and the floor.
        copy.position.copy(spot(radius, angle, -0.08));
        copy.rotation.y = turn;
        this.add(copy);
      }
    }
    this.#torches = TORCHES.map(({ angle, radius, shines }, nth) => {
      const torch = new Torch(1.7 * nth, shines && !light);
      torch.position.copy(spot(radius, angle));
      return torch;
    });
    this.add(...this.#torches, this.sign);
  }

  flare(): void {
    this.#flare = 1;
  }

  update(t: number, dt: number): void {
    // A flare is gone after about 0.8 seconds. Calling flare() again before that starts it over at
    // full strength and does not add up.
    this.#flare = Math.max(0, this.#flare - 1.2 * dt);
    for (const torch of this.#torches) torch.update(t, this.#flare);
    this.sign.update(t, dt);
  }
}
