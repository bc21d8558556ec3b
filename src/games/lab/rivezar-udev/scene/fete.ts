/*
 * Builds the surroundings of the game: the light, the distant picture, the grassy ground and the
 * strings of pennants. village(), green() and bunting() each make their object once and hand it to
 * the caller, while Daylight has to be updated every frame. Daylight owns its two lights, but it
 * also recolours the haze and the backdrop it was given, so those are shared with whoever passed
 * them in. Ground and poles both take their height from groundAt, which keeps the poles standing
 * on the bank.
 */
import {
  BufferGeometry,
  Color,
  CylinderGeometry,
  DoubleSide,
  Group,
  HemisphereLight,
  InstancedMesh,
  type Light,
  LineBasicMaterial,
  LineSegments,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  Quaternion,
  SphereGeometry,
  type Texture,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { type Backdrop, backdrop } from '../../../scene/backdrop';
import { approach, seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { type Pen, tex } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import { groundAt } from './layout';

const FLAGS = ['#d9342b', '#ffd23d', '#2f8fe5', '#fff6df', '#3da35a'];
/** From the poles at the sides and the back, to the sign and the stall, and out of the picture. */
const POLES: readonly (readonly [x: number, z: number, height: number])[] = [
  [-15.5, -8.5, 8.5],
  [15.5, -8.5, 8.5],
  [0, -15, 9.5],
];
/**
 * Each pair runs from day to evening and is spread straight into lerpColors, so the order matters.
 */
const EVENING = {
  sky: [new Color('#ffffff'), new Color('#e0916a')],
  sun: [new Color('#fff0cf'), new Color('#ff9a4d')],
  fog: [new Color('#bfe3a0'), new Color('#b98a4a')],
} as const;
const SKY = { width: 118, z: -62, groundY: 4.1, sunk: 0.3, taller: 4 };

/** Daylight, which can turn to evening. */
export class Daylight extends Group {
  /** 0 by day, 1 in the evening. */
  duskT = 0;
  #dusk = 0;
  /**
   * Infinity makes the first update get past the threshold below, so the colours are set even if
   * dusk stays at 0.
   */
  #shown = Number.POSITIVE_INFINITY;
  readonly #sky = new HemisphereLight('#eaf4ff', '#7fae4c', 1.55);
  readonly #sun: Light = keyLight({
    color: EVENING.sun[0],
    intensity: 2.7,
    position: new Vector3(-9, 16, 12),
    reach: { x: 17, y: 13 },
    shadowTexels: 2048,
  });

  constructor(
    private readonly backdrop: Backdrop | undefined,
    private readonly haze: Color,
  ) {
    super();
    this.add(this.#sky, this.#sun);
  }

  /**
   * Skips the easing. Lights and colours follow only at the next update.
   */
  settle(): void {
    this.#dusk = this.duskT;
  }

  update(dt: number): void {
    const dusk = (this.#dusk = approach(this.#dusk, this.duskT, 2.2, dt));
    // Compares with the value last applied, not with the last frame's, so many tiny steps still
    // add up to a change.
    if (Math.abs(dusk - this.#shown) < 0.0005) return;
    this.#shown = dusk;
    this.#sky.intensity = 1.55 - 0.75 * dusk;
    this.#sun.intensity = 2.7 - 0.5 * dusk;
    this.#sun.color.lerpColors(...EVENING.sun, dusk);
    // Written in place, so whatever holds this same Color changes with it.
    this.haze.lerpColors(...EVENING.fog, dusk);
    this.backdrop?.material.color.lerpColors(...EVENING.sky, dusk);
  }
}

/**
 * Without a picture there is no backdrop, and Daylight copes with that.
 */
export function village(map: Texture | undefined): Backdrop | undefined {
  if (!map) return undefined;
  const picture = backdrop(map, { width: SKY.width }, SKY.taller);
  // The plane's height without the extra factor. With a height of 40, the middle goes to 4.1 + 40
  // * 0.2 = 12.1, which leaves 12 units, or 30 percent, below groundY.
  const height = picture.geometry.parameters.height / SKY.taller;
  picture.position.set(0, SKY.groundY + height * (0.5 - SKY.sunk), SKY.z);
  return picture;
}

function turf(pen: Pen, size: number): void {
  // A fixed seed, so blades and daisies fall in the same spots on each build.
  const random = seededRandom(11);
  const spot = () => size * random();
  for (const band of range(0, 3)) {
    pen.fillStyle = band % 2 ? '#78c645' : '#69b838';
    pen.fillRect((band * size) / 4, 0, size / 4, size);
  }
  for (const blade of range(1, 2600)) {
    pen.fillStyle = blade % 2 ? 'rgba(30,95,15,.2)' : 'rgba(190,240,110,.2)';
    pen.fillRect(spot(), spot(), 1.5, 3 + 4 * random());
  }
  for (const daisy of range(1, 16)) {
    const [x, y] = [spot(), spot()];
    pen.fillStyle = daisy % 5 ? '#fff' : '#ffe14d';
    for (const petal of range(0, 5)) pen.fillRect(x + 2.4 * Math.cos(petal), y + 2.4 * Math.sin(petal), 2.2, 2.2);
    pen.fillStyle = '#ffc21e';
    pen.fillRect(x, y, 2, 2);
  }
}

/** The green, with a bank behind the ring. */
export function green(): Mesh {
  // Height depends on z alone, so one segment across is enough. The 55 along the depth are 2 units
  // each, from z = -85 to 25, and give the bank its curve.
  const plane = new PlaneGeometry(150, 110, 1, 55).rotateX(-Math.PI / 2).translate(0, 0, -30);
  const places = plane.getAttribute('position');
  for (let at = 0; at < places.count; at++) places.setY(at, groundAt(places.getZ(at)));
  // The plane's own normals still point straight up after the points are moved, and the bank would
  // be lit as if flat.
  plane.computeVertexNormals();
  const grass = tex(512, 512, (pen) => turf(pen, 512)).tiled(12, 9);
  const ground = new Mesh(plane, new MeshLambertMaterial({ map: grass }));
  ground.receiveShadow = true;
  return ground;
}

/** Strings of pennants between the poles. */
export function bunting(): Group {
  const tops = POLES.map(([x, z, height]) => new Vector3(x, groundAt(z) + height - 0.2, z));
  // Relies on POLES listing left, right and back in this order.
  const [left, right, back] = tops as [Vector3, Vector3, Vector3];
  const strings: readonly (readonly [Vector3, Vector3, number])[] = [
    [left, back, 1.3],
    [back, right, 1.3],
    [left, new Vector3(-12.6, 6, -1.6), 1],
    [right, new Vector3(12.7, 3.6, -1.1), 1],
    [left, new Vector3(-30, 7, 4), 1.6],
    [right, new Vector3(30, 7, 4), 1.6],
  ];
  const line: Vector3[] = [];
  const places: Matrix4[] = [];
  for (const [from, to, sag] of strings) {
    // Pennants hang about 1.05 apart: a string 21 long gets 20 parts and 19 pennants. Short
    // strings still get 8 parts, so that their sag looks round.
    const parts = Math.max(8, Math.round(from.distanceTo(to) / 1.05));
    const at = (part: number) => {
      const point = new Vector3().lerpVectors(from, to, part / parts);
      // Half a sine wave: nothing at either end, the full sag in the middle.
      point.y -= sag * Math.sin((Math.PI * part) / parts);
      return point;
    };
    // Only the horizontal direction counts, so pennants hang straight down even where the string
    // climbs.
    const turn = new Quaternion().setFromUnitVectors(
      new Vector3(1, 0, 0),
      new Vector3(to.x - from.x, 0, to.z - from.z).normalize(),
    );
    for (const part of range(0, parts - 1)) {
      line.push(at(part), at(part + 1));
      // Part 0 is left out and the last point is never reached, so no pennant sits on a pole or at
      // a string's far end.
      if (part) places.push(new Matrix4().compose(at(part), turn, new Vector3(1, 1, 1)));
    }
  }
  const pennant = new BufferGeometry().setFromPoints([
    new Vector3(-0.32, 0, 0),
    new Vector3(0.32, 0, 0),
    new Vector3(0, -0.72, 0),
  ]);
  // An instanced mesh has its count fixed when made, so all places are gathered first.
  const flags = new InstancedMesh(pennant, new MeshBasicMaterial({ side: DoubleSide }), places.length);
  for (const [index, place] of places.entries()) {
    flags.setMatrixAt(index, place);
    flags.setColorAt(index, new Color(FLAGS[index % FLAGS.length]));
  }
  const poles = POLES.map(([x, z, height]) =>
    new CylinderGeometry(0.1, 0.12, height, 8).translate(x, groundAt(z) + height / 2, z),
  );
  // The tops lie 0.2 under the poles' ends, so a knob's middle is 0.1 above the end.
  const knobs = tops.map(({ x, y, z }) => new SphereGeometry(0.24, 10, 8).translate(x, y + 0.3, z));
  return new Group().add(
    flags,
    new LineSegments(new BufferGeometry().setFromPoints(line), new LineBasicMaterial({ color: '#fff6df' })),
    merged(poles, new MeshLambertMaterial({ color: '#fff1d6' })),
    merged(knobs, new MeshLambertMaterial({ color: '#d9342b' })),
  );
}
