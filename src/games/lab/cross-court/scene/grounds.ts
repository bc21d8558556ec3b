/*
 * Builds the surroundings of the court: light, sky, a painted playing surface on a larger lawn,
 * plants, fence and umpire's chair. Most of it is made once and handed over as lists of objects
 * for a scene. The net and the name boards are groups that change later, the one through update
 * and the other through write. Places are in court units with the net at x = 0, and the
 * furniture's poles and shades are placed by separate calls that must agree.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  DirectionalLight,
  DoubleSide,
  Group,
  HemisphereLight,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  Vector3,
} from 'three';
import { cutName } from '../../../../common/names';
import { range } from '../../../../common/numbers';
import { Clouds, hills } from '../../../scene/countryside/land';
import { belt, trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { fittedText, Painting, type Pen, plate, softDisc, tex } from '../../../scene/painting';
import { merged, placed, shadowed } from '../../../scene/shapes';
import type { Side } from '../state';
import { COURT, signOf } from './layout';

export const HAZE = '#bfe6f2';
const LINES = '#fbfff4';
const GRASS = ['#76bd38', '#62a92b'] as const;
const STRIPE = 1.1;
/**
 * The width is 24 stripes, so the left edge lies 12 stripes from the middle. Being even, that
 * number starts the court on the same green as the lawn has there.
 */
const SURFACE = { width: 26.4, depth: 13.2, fades: 0.9 };

export function daylight(): Object3D[] {
  const sun = { color: '#fff3d6', intensity: 2.5, position: new Vector3(-6, 13, 8), reach: { x: 11, y: 8 } };
  const fill = new DirectionalLight('#fff', 0.7);
  // From the front and without a shadow of its own, it brightens the sides that the sun leaves
  // dark.
  fill.position.set(3, 4, 12);
  return [
    skyDome({ zenith: '#3c93ea', middle: '#7ec3f2', horizon: HAZE, sun: '#fff4cf', sunAt: new Vector3(-30, 34, -50) }),
    new HemisphereLight('#eaf6ff', '#7fae45', 1.55),
    keyLight({ ...sun, shadowTexels: 2048 }),
    fill,
  ];
}

/** Lines, wear and grass, fading into the lawn round it. */
function surface(light: boolean): Mesh {
  // Pixels for one court unit. The light version is 1056 by 528 pixels, the other 2006 by 1003.
  const perUnit = light ? 40 : 76;
  const random = seededRandom(5);
  const map = tex(Math.round(SURFACE.width * perUnit), Math.round(SURFACE.depth * perUnit), (pen, width, height) => {
    // From court places, with 0 in the middle, to pixels.
    const x = (at: number) => width / 2 + at * perUnit;
    const y = (at: number) => height / 2 + at * perUnit;
    for (const stripe of range(0, SURFACE.width / STRIPE - 1)) {
      pen.fillStyle = GRASS[stripe % 2] ?? '';
      // One pixel too wide, so that no gap shows where stripes meet at a fraction of a pixel.
      pen.fillRect(stripe * STRIPE * perUnit, 0, STRIPE * perUnit + 1, height);
    }
    for (const fleck of range(1, 2600)) {
      pen.fillStyle = fleck % 2 ? 'rgba(255, 255, 190, 0.09)' : 'rgba(20, 80, 10, 0.09)';
      pen.fillRect(width * random(), height * random(), 2 + 3 * random(), 6 + 12 * random());
    }
    for (const side of [-1, 1]) {
      // The stretch makes the worn patch an oval, and must be undone before the lines are drawn.
      pen.save();
      pen.translate(x(6.1 * side), y(0));
      pen.scale(1, 1.5);
      softDisc(pen, 0, 0, 1.9 * perUnit, '222, 200, 130', 0.55);
      pen.restore();
    }
    // Lines go over the wear, and the fade comes last because it takes away whatever is painted
    // under it.
    drawLines(pen, x, y, perUnit);
    fadeEdges(pen, width, height, SURFACE.fades * perUnit);
  });
  const grass = new MeshLambertMaterial({ map, transparent: true, depthWrite: false });
  const court = new Mesh(new PlaneGeometry(SURFACE.width, SURFACE.depth).rotateX(-Math.PI / 2), grass);
  // Just above the lawn, or the two would flicker through each other.
  court.position.y = 0.006;
  court.receiveShadow = true;
  court.renderOrder = 1;
  return court;
}

function drawLines(pen: Pen, x: (at: number) => number, y: (at: number) => number, perUnit: number): void {
  const { baseline, sideline, service } = COURT;
  pen.strokeStyle = LINES;
  pen.lineWidth = 0.1 * perUnit;
  pen.shadowColor = 'rgba(255, 255, 240, 0.7)';
  pen.shadowBlur = 0.06 * perUnit;
  const line = (...points: (readonly [number, number])[]) => {
    pen.beginPath();
    for (const [along, deep] of points) pen.lineTo(x(along), y(deep));
    pen.stroke();
  };
  pen.strokeRect(x(-baseline), y(-sideline), 2 * baseline * perUnit, 2 * sideline * perUnit);
  // The short mark at the middle of each baseline points inwards, towards the net.
  for (const side of [-1, 1]) {
    line([side * service, -sideline], [side * service, sideline]);
    line([side * baseline, 0], [side * (baseline - 0.25), 0]);
  }
  line([-service, 0], [service, 0]);
}

function fadeEdges(pen: Pen, width: number, height: number, reach: number): void {
  // Filling now erases by the fill's opacity: all at the rim, nothing at `reach`. The mode is left
  // on, so painting after this would erase too.
  pen.globalCompositeOperation = 'destination-out';
  // The lines left their glow switched on, and it would erase beyond the strips.
  pen.shadowBlur = 0;
  const edge = (x0: number, y0: number, x1: number, y1: number) => {
    const fade = pen.createLinearGradient(x0, y0, x1, y1);
    fade.addColorStop(0, 'rgba(0, 0, 0, 1)');
    fade.addColorStop(1, 'rgba(0, 0, 0, 0)');
    pen.fillStyle = fade;
    // A side without a difference spans the whole picture. For the left edge y0 equals y1, so the
    // strip is `reach` wide and `height` high. Corners lie in two strips and fade twice.
    pen.fillRect(Math.min(x0, x1), Math.min(y0, y1), Math.abs(x1 - x0) || width, Math.abs(y1 - y0) || height);
  };
  edge(0, 0, reach, 0);
  edge(width, 0, width - reach, 0);
  edge(0, 0, 0, reach);
  edge(0, height, 0, height - reach);
}

/** Striped like the court, so that nobody sees where one ends. */
function lawn(): Mesh {
  // One tile holds two stripes, hence half as many tiles as stripes across the lawn: 100 for 200.
  const stripes = tex(64, 8, (pen) => {
    pen.fillStyle = GRASS[0];
    pen.fillRect(0, 0, 32, 8);
    pen.fillStyle = GRASS[1];
    pen.fillRect(32, 0, 32, 8);
  });
  const width = 200 * STRIPE;
  const ground = new Mesh(
    new PlaneGeometry(width, 130).rotateX(-Math.PI / 2),
    new MeshLambertMaterial({ map: stripes.tiled(width / STRIPE / 2, 1) }),
  );
  // Moved back, so it runs from 35 in front of the court to 95 behind it.
  ground.position.z = -30;
  ground.receiveShadow = true;
  return ground;
}

/**
 * `high` is the middle of the cone. With a radius of 1.5 the shade is 0.6 tall, from 2.45 to 3.05
 * at a height of 2.75, so a pole of 2.9 ends inside it.
 */
function parasol(x: number, z: number, high: number, radius: number): Object3D[] {
  const cloth = tex(128, 8, (pen) => {
    for (const stripe of range(0, 7)) {
      pen.fillStyle = stripe % 2 ? '#fffaf0' : '#f5c518';
      pen.fillRect(stripe * 16, 0, 16, 8);
    }
  });
  const shade = new Mesh(
    new ConeGeometry(radius, 0.4 * radius, 16, 1, true),
    new MeshLambertMaterial({ map: cloth, side: DoubleSide }),
  );
  shade.position.set(x, high, z);
  return [shadowed(shade)];
}

/**
 * Lifted by half its height, to stand on the ground.
 */
const pole = (x: number, z: number, high: number, radius = 0.05) =>
  new CylinderGeometry(radius, radius, high, 8).translate(x, high / 2, z);

/** The umpire's chair, the parasols' poles and the fence: whatever is white wood. */
function woodwork(): Object3D {
  // These places are repeated for the shades in grounds; move both together.
  const shapes: BufferGeometry[] = [pole(-9.7, -5.7, 2.9), pole(9.7, -5.7, 2.9), pole(0, -3.95, 3.3, 0.035)];
  for (const [x, z] of [
    [-0.42, -3.3],
    [0.42, -3.3],
    [-0.42, -4.05],
    [0.42, -4.05],
  ] as const) {
    shapes.push(pole(0.85 * x, z, 1.7));
  }
  shapes.push(new BoxGeometry(0.95, 0.09, 0.85).translate(0, 1.7, -3.68));
  shapes.push(new BoxGeometry(0.95, 0.75, 0.07).translate(0, 2.1, -4.08));
  for (const rung of range(0, 2)) shapes.push(new BoxGeometry(0.8, 0.06, 0.06).translate(0, 0.4 + 0.42 * rung, -3.3));
  // The broad side lies along the fence, so `turned` swaps width and depth for the two ends.
  // Boards 0.17 wide every 0.3 leave gaps of 0.13.
  const post = (x: number, z: number, turned: boolean) =>
    shapes.push(new BoxGeometry(turned ? 0.05 : 0.17, 1.15, turned ? 0.17 : 0.05).translate(x, 0.575, z));
  for (let x = -COURT.fence; x <= COURT.fence; x += 0.3) post(x, -8.6, false);
  for (let z = -8.3; z <= 9; z += 0.3) {
    post(-COURT.fence, z, true);
    post(COURT.fence, z, true);
  }
  for (const high of [0.35, 0.85]) {
    shapes.push(new BoxGeometry(2 * COURT.fence, 0.09, 0.06).translate(0, high, -8.65));
    for (const side of [-1, 1]) {
      // 17.6 long round 0.2, so from -8.6, where the back fence stands, to 9.
      shapes.push(new BoxGeometry(0.06, 0.09, 17.6).translate(side * (COURT.fence + 0.05), high, 0.2));
    }
  }
  return merged(shapes, new MeshLambertMaterial({ color: '#fdfbf2' }));
}

export function grounds(light: boolean): { objects: Object3D[]; clouds: Clouds } {
  // Clouds and plants draw from this one row in turn, so a change in their order or number moves
  // everything made after it.
  const random = seededRandom(19);
  const clouds = new Clouds(7, { halfWidth: 70, low: 13, high: 26, near: -48, far: -74 }, random);
  const objects = [
    clouds,
    hills([
      { x: -38, z: -82, width: 74, height: 12, colours: ['#9bd08e', '#b5e09c'] },
      { x: 34, z: -86, width: 92, height: 14, colours: ['#97cf9c', '#b2dfa8'] },
    ]),
    lawn(),
    surface(light),
    trees('round', belt(-15, 15, 62, 2.4, random), ['#3f9a35', '#7cc044'], random),
    trees('poplar', belt(-24, 10, 80, 2.7, random), ['#3d8f4a', '#5fae52'], random),
    trees('bush', belt(-9.6, 16, 34, 1.3, random), ['#3f9a35', '#8acb4c'], random),
    woodwork(),
    ...parasol(-9.7, -5.7, 2.75, 1.5),
    ...parasol(9.7, -5.7, 2.75, 1.5),
    ...parasol(0, -3.95, 3.2, 0.85),
  ];
  // The clouds are in the list as well, and are named apart so that a caller can reach them;
  // adding them again is not needed.
  return { objects, clouds };
}

/** Sways when a ball has hit it. */
export class Net extends Group {
  /**
   * 1 leans the net by up to 0.05 radians. Set it to start a sway; update lets it die away.
   */
  shake = 0;

  constructor() {
    super();
    // The net reaches 0.45 past each sideline, where its posts stand.
    const [long, high] = [2 * COURT.sideline + 0.9, 1.1];
    const mesh = tex(512, 128, (pen, width, height) => {
      pen.strokeStyle = 'rgba(20, 40, 30, 0.85)';
      pen.lineWidth = 2;
      pen.beginPath();
      for (let x = 0; x <= width; x += 11) {
        pen.moveTo(x, 0);
        pen.lineTo(x, height);
      }
      for (let y = 0; y <= height; y += 11) {
        pen.moveTo(0, y);
        pen.lineTo(width, y);
      }
      pen.stroke();
      pen.fillStyle = '#fff';
      // The white band along the top and the strap down the middle, painted over the strings.
      pen.fillRect(0, 0, width, 15);
      pen.fillRect(width / 2 - 5, 0, 10, height);
    });
    // Raised first and then turned, so that it stands across the court with its length along z.
    const cloth = new PlaneGeometry(long, high, 24, 1).translate(0, high / 2 + 0.02, 0).rotateY(Math.PI / 2);
    const corners = cloth.getAttribute('position');
    for (let corner = 0; corner < corners.count; corner++) {
      const share = (2 * corners.getZ(corner)) / long;
      // Only the top row is lifted, by the square of the distance from the middle: 1.12 there,
      // 1.15 halfway and 1.24 at the posts. The 24 pieces across are what let it curve.
      if (corners.getY(corner) > 0.5) corners.setY(corner, corners.getY(corner) + 0.12 * share * share);
    }
    // Nearly clear pixels are dropped, so the holes don't hide what is drawn behind them.
    const strings = new MeshLambertMaterial({ map: mesh, transparent: true, side: DoubleSide, alphaTest: 0.2 });
    const posts = [-1, 1].flatMap((side) => [
      painted(pole(0, (side * long) / 2, 1.26, 0.07), '#2a7a40'),
      painted(new CylinderGeometry(0.09, 0.09, 0.06, 10).translate(0, 1.28, (side * long) / 2), '#ffd633'),
    ]);
    this.add(shadowed(new Mesh(cloth, strings)), merged(posts, new MeshLambertMaterial({ vertexColors: true })));
  }

  update(dt: number, t: number): void {
    // It turns about its foot on the ground, a little over five times a second. Under 0.001 it is
    // set exactly upright, about 1.4 seconds after a shake of 1.
    this.rotation.z = this.shake > 0.001 ? 0.05 * this.shake * Math.sin(34 * t) : 0;
    this.shake *= Math.exp(-5 * dt);
  }
}

const BOARD = { width: 512, height: 96, high: 0.86, letters: 16 };

/** Says who plays on this half, in their colour. */
export class NameBoard extends Group {
  readonly #painting = new Painting(BOARD.width, BOARD.height);

  constructor(side: Side) {
    super();
    const back = new Mesh(new BoxGeometry(4.7, 0.94, 0.08), new MeshLambertMaterial({ color: '#fff' }));
    // The back is 0.08 thick, so its face is at 0.04 and the painted plate lies just in front.
    this.add(shadowed(back), placed(plate(this.#painting, BOARD.high), 0, 0, 0.05));
    // Half the board's height of 0.94, so it stands on the ground.
    this.position.set(3.35 * signOf(side), 0.47, -3.67);
  }

  write(name: string, color: string): void {
    // Cut before it is put in capitals, and fitted to 480 of the 512 pixels below, which leaves a
    // margin on both sides.
    const text = cutName(name, BOARD.letters).toUpperCase();
    this.#painting.show(`${text} ${color}`, (pen, width, height) => {
      pen.fillStyle = color;
      pen.fillRect(0, 0, width, height);
      pen.fillStyle = 'rgba(255, 255, 255, 0.22)';
      pen.fillRect(0, 0, width, 10);
      pen.fillRect(0, height - 10, width, 10);
      const fill = isPale(color) ? '#14400a' : '#fff';
      fittedText(pen, text, width / 2, height / 2 + 2, { px: 60, width: 480, fill, outline: false });
    });
  }
}

/**
 * Needs '#' and six hex digits: a short code such as '#fff' would be read as blue. Green weighs
 * most and blue least, as to the eye. '#ffd633' gives about 210, over the limit of 140.25, so it
 * gets dark letters; '#3d8bff' gives about 127 and gets white ones.
 */
function isPale(color: string): boolean {
  const code = Number.parseInt(color.slice(1), 16);
  const [red, green, blue] = [code >> 16, (code >> 8) & 255, code & 255];
  return 0.3 * red + 0.6 * green + 0.1 * blue > 0.55 * 255;
}
