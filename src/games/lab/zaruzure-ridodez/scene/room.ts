/*
 * Builds the room around the fireplace and keeps its lights flickering. The backdrop, bricks,
 * boards and flames are painted on canvases, while the mantel, logs, candlesticks and fender are
 * merged into one mesh. The constructor places everything and collects the flame sprites in a
 * list. After that, update() needs nothing but the time: it works out brightness and flame height
 * afresh from sine waves, so no state builds up between frames.
 */
import {
  AdditiveBlending,
  BoxGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  Group,
  HemisphereLight,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Object3D,
  PlaneGeometry,
  PointLight,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { randomAround, randomIn, seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { type Pen, plate, tex } from '../../../scene/painting';
import { merged, placed, shadowed } from '../../../scene/shapes';
import { SHELF_Y } from './layout';
import { needle } from './treats';

const LIGHTS = ['#ffcf6a', '#ff5a5a', '#fff2d0', '#6ad0ff', '#7dff8a', '#ffd400'];
const BULB_COLORS = LIGHTS.map((light) => new Color(light));
const BULBS = 46;
const GREENS = ['#1c5a30', '#2a7a41', '#17492a', '#35904f', '#22683a', '#3fa05a'];
const CANDLES = { x: 3.85, z: 0.16, height: 0.42 };
const BRASS = '#d9a640';
/**
 * Each entry gives two flames, a wide orange one and a smaller yellow one within it.
 */
const FIRES: [x: number, size: number][] = [
  [0, 2.1],
  [-0.6, 1.5],
  [0.6, 1.55],
  [-1.25, 1],
  [1.25, 1.05],
];

const disc = (pen: Pen, x: number, y: number, radius: number, color: string) => {
  pen.fillStyle = color;
  pen.beginPath();
  pen.arc(x, y, radius, 0, 2 * Math.PI);
  pen.fill();
};

/** Fir branches over a triangle, lit and hung with baubles. */
function drawTree(pen: Pen, x: number, top: number, foot: number, width: number): void {
  // A fixed seed, so the tree comes out the same each time it is painted.
  const random = seededRandom(7);
  const at = (share: number) => top + (foot - top) * share;
  // Share runs from 0 at the top to 1 at the foot. The remainder gives six tiers with ragged
  // steps: with a width of 210, the reach is about 102 at 0.49 and drops to 84 at 0.5.
  const reach = (share: number) => width * share * (0.8 + 0.2 * ((share * 6) % 1));
  for (const branch of range(0, 2600)) {
    // A triangle widens downwards, so the root keeps the branches evenly dense: the first quarter
    // of them covers the upper half. It also paints from top to foot, which lays lower branches
    // over higher ones.
    const share = Math.sqrt(branch / 2600);
    const out = (2 * random() - 1) * reach(share);
    // Lighter towards the trunk. At the very top the reach is 0, and dividing by 1 instead avoids
    // NaN in the colour.
    const light = 14 + 16 * random() + 8 * (1 - Math.abs(out / (reach(share) || 1)));
    pen.strokeStyle = `hsl(${140 + 15 * random()} 45% ${light}%)`;
    pen.lineWidth = 3 + 3 * random();
    pen.beginPath();
    pen.moveTo(x + out, at(share));
    pen.lineTo(x + out * 1.12 + 8 * (random() - 0.5), at(share) + 16 + 16 * random());
    pen.stroke();
  }
  for (const bauble of range(0, 46)) {
    // Steps of 0.618, wrapped at 1, scatter the heights without bunching: the first three baubles
    // hang at 0.12, 0.65 and 0.32.
    const share = 0.12 + 0.86 * ((bauble * 0.618) % 1);
    const out = (2 * random() - 1) * reach(share) * 0.86;
    const color = LIGHTS[bauble % LIGHTS.length] ?? '#fff';
    // A faint wide disc serves as the glow. The alpha must go back to 1 before the bauble itself
    // and all that is painted later.
    pen.globalAlpha = 0.22;
    disc(pen, x + out, at(share), 24, color);
    pen.globalAlpha = 1;
    disc(pen, x + out, at(share), bauble % 3 ? 6 : 12, color);
  }
  pen.fillStyle = '#ffe07a';
  pen.beginPath();
  // Ten points, 36 degrees apart, with the long radius at the even ones, give five tips, the first
  // straight up.
  for (const point of range(0, 9)) {
    const radius = point % 2 ? 14 : 34;
    pen.lineTo(x + radius * Math.sin((point * Math.PI) / 5), top - 8 - radius * Math.cos((point * Math.PI) / 5));
  }
  pen.fill();
}

/**
 * Painted in this order, so the last present stands in front of the second, which it overlaps by
 * 24 pixels.
 */
const PRESENTS: [x: number, width: number, height: number, paper: string, ribbon: string][] = [
  [290, 120, 90, '#d8202c', '#ffe07a'],
  [180, 90, 130, '#2f7dff', '#ffffff'],
  [420, 110, 74, '#2fa04a', '#ff5a5a'],
  [120, 84, 66, '#ffb02e', '#c8142a'],
];

/** The room beside the chimney: the tree on the left, a snowy night in the window on the right. */
const roomPicture = () =>
  tex(1792, 768, (pen, width, height) => {
    const wall = pen.createLinearGradient(0, 0, 0, height);
    wall.addColorStop(0, '#3a1c22');
    wall.addColorStop(1, '#5e2c26');
    pen.fillStyle = wall;
    pen.fillRect(0, 0, width, height);
    pen.fillStyle = 'rgb(255 190 140 / 0.05)';
    for (const stripe of range(0, 27)) pen.fillRect(stripe * 66, 0, 30, height);
    pen.fillStyle = '#2c120f';
    pen.fillRect(0, height - 84, width, 84);
    const night = pen.createLinearGradient(0, 130, 0, 520);
    night.addColorStop(0, '#10204c');
    night.addColorStop(1, '#4a6aa8');
    pen.fillStyle = '#f2e4cc';
    // The window is built from back to front: frame, sky, moon and flakes, snow drift, then bars
    // and sill, and last the curtains.
    pen.fillRect(1282, 110, 250, 420);
    pen.fillStyle = night;
    pen.fillRect(1296, 124, 222, 392);
    disc(pen, 1460, 190, 26, '#fff4c8');
    const random = seededRandom(3);
    for (const _ of range(0, 70)) disc(pen, 1300 + 212 * random(), 128 + 380 * random(), 1.5 + 3 * random(), '#ffffff');
    pen.fillStyle = '#eef4ff';
    pen.beginPath();
    // Just the upper half of the ellipse; the sill painted afterwards covers its foot.
    pen.ellipse(1407, 530, 140, 46, 0, Math.PI, 2 * Math.PI);
    pen.fill();
    pen.fillStyle = '#f2e4cc';
    pen.fillRect(1401, 124, 12, 392);
    pen.fillRect(1296, 310, 222, 12);
    pen.fillRect(1268, 516, 278, 22);
    pen.fillStyle = '#9c1c28';
    // Both curtains are mirrored about x = 1407, the middle of the pane.
    for (const side of [-1, 1]) {
      pen.beginPath();
      pen.moveTo(1407 + side * 175, 84);
      pen.lineTo(1407 + side * 40, 84);
      pen.quadraticCurveTo(1407 + side * 80, 330, 1407 + side * 150, 420);
      pen.lineTo(1407 + side * 175, 590);
      pen.fill();
    }
    drawTree(pen, 392, 74, 640, 210);
    for (const [x, wide, high, paper, ribbon] of PRESENTS) {
      pen.fillStyle = paper;
      pen.fillRect(x, height - 50 - high, wide, high);
      pen.fillStyle = ribbon;
      pen.fillRect(x + wide / 2 - 7, height - 50 - high, 14, high);
      pen.fillRect(x, height - 50 - high * 0.6, wide, 12);
    }
  });

const brickPicture = () =>
  tex(512, 512, (pen) => {
    const random = seededRandom(5);
    pen.fillStyle = '#b39a86';
    pen.fillRect(0, 0, 512, 512);
    for (const row of range(0, 7)) {
      // Starts one brick early because odd rows are shifted by 64; otherwise they would begin with
      // a gap of half a brick.
      for (const brick of range(-1, 3)) {
        const x = brick * 128 + (row % 2) * 64;
        pen.fillStyle = `hsl(${12 + 8 * random()} ${42 + 10 * random()}% ${34 + 11 * random()}%)`;
        pen.fillRect(x + 3, row * 64 + 3, 122, 58);
      }
    }
  }).tiled(2.4, 4);

const flamePicture = () =>
  tex(128, 256, (pen) => {
    // Sixteen outlines, each narrower and less transparent than the one before, pile up to a
    // bright core. They are white so that the sprite's own colour can tint them.
    for (const layer of range(0, 15)) {
      const share = layer / 15;
      pen.fillStyle = `rgb(255 255 255 / ${0.03 + 0.1 * share})`;
      pen.beginPath();
      const half = 60 * (1 - share);
      pen.moveTo(64, 6 + 120 * share);
      pen.bezierCurveTo(64 + half * 0.5, 110, 64 + half, 150, 64 + half * 0.85, 200);
      pen.quadraticCurveTo(64, 262 - 20 * share, 64 - half * 0.85, 200);
      pen.bezierCurveTo(64 - half, 150, 64 - half * 0.5, 110, 64, 6 + 120 * share);
      pen.fill();
    }
  });

/**
 * Here y is the foot of the post, as half its height is added.
 */
const post = (radius: number, height: number, color: string, x: number, y: number, z: number) =>
  painted(new CylinderGeometry(radius, radius, height, 12), color).translate(x, y + height / 2, z);

/**
 * Here y is the middle, unlike in post(). The shelf, 0.17 thick, is therefore placed 0.085 below
 * SHELF_Y.
 */
const block = (width: number, height: number, depth: number, color: string, x: number, y: number, z: number) =>
  painted(new BoxGeometry(width, height, depth), color).translate(x, y, z);

function stonework(): Mesh {
  // The middle log lies 0.2 higher than the outer two, which lean 0.08 radians in opposite
  // directions.
  const logs = range(0, 2).map((log) =>
    painted(new CylinderGeometry(0.13, 0.14, 3, 10), '#4a2a18')
      .rotateZ(Math.PI / 2 + (log - 1) * 0.08)
      .translate(0, 0.14 + (log === 1 ? 0.2 : 0), 0.1 + (log - 1) * 0.14),
  );
  const [stone, wood] = ['#b89a7c', '#7a4526'];
  const candles = [-CANDLES.x, CANDLES.x].flatMap((x) => [
    post(0.14, 0.035, BRASS, x, SHELF_Y, CANDLES.z),
    post(0.075, 0.08, BRASS, x, SHELF_Y, CANDLES.z),
    post(0.06, CANDLES.height, '#f6e8c8', x, SHELF_Y + 0.05, CANDLES.z),
  ]);
  const fender = range(0, 4).flatMap((place) => {
    // Five posts from -2.3 to 2.3, the same span as the rail of 4.6.
    const x = 1.15 * (place - 2);
    return [
      post(0.035, 0.3, BRASS, x, 0, 0.9),
      painted(new SphereGeometry(0.075, 12, 8), BRASS).translate(x, 0.34, 0.9),
    ];
  });
  const rail = painted(new CylinderGeometry(0.03, 0.03, 4.6, 8), BRASS)
    .rotateZ(Math.PI / 2)
    .translate(0, 0.22, 0.9);
  return merged(
    [
      block(0.66, 1.52, 0.62, stone, -2.6, 0.76, -0.05),
      block(0.66, 1.52, 0.62, stone, 2.6, 0.76, -0.05),
      block(5.86, 0.26, 0.66, stone, 0, 1.42, -0.05),
      block(6.6, 0.1, 1.3, '#8d745e', 0, -0.04, 0.35),
      block(8.1, 0.12, 0.6, '#5c3219', 0, 1.62, 0.08),
      block(8.3, 0.17, 0.86, wood, 0, SHELF_Y - 0.085, 0.03),
      ...logs,
      ...candles,
      ...fender,
      rail,
    ],
    new MeshStandardMaterial({ vertexColors: true, roughness: 0.8 }),
  );
}

function garland(): InstancedMesh {
  const count = 420;
  const mesh = new InstancedMesh(needle(), new MeshStandardMaterial({ roughness: 0.8 }), count);
  const spot = new Object3D();
  // The range includes its last number, hence count - 1; the needles are about 0.02 apart.
  for (const index of range(0, count - 1)) {
    spot.position.set(-4.05 + (8.1 * index) / count, SHELF_Y + 0.03, randomIn(0.34, 0.42));
    spot.rotation.set(randomIn(0.3, 1.7), 0, randomAround(1.1));
    spot.updateMatrix();
    mesh.setMatrixAt(index, spot.matrix);
    mesh.setColorAt(index, new Color(GREENS[index % GREENS.length]));
  }
  return mesh;
}

/** A fireplace at night, with all that flickers. */
export class Room extends Group {
  readonly #fire = new PointLight('#ff8a30', 16, 8, 1.6);
  /**
   * Size is the flame's height at rest, from which update() scales, and seed shifts its phase.
   */
  readonly #flames: { sprite: Sprite; size: number; seed: number }[] = [];
  readonly #embers = glow('#ff7a20', 2.8, 0.5);
  readonly #bulbs = new InstancedMesh(
    new SphereGeometry(0.045, 8, 6),
    new MeshBasicMaterial({ toneMapped: false }),
    BULBS,
  );
  readonly #paint = new Color();

  constructor() {
    super();
    const backdrop = placed(plate(roomPicture(), 7.9), 0, 3, -1.9);
    const bricks = new MeshStandardMaterial({ map: brickPicture(), roughness: 0.9 });
    // The front of the bricks comes to z = -0.31. The glowing hearth is put at -0.29, just before
    // them, or it would be hidden.
    const chimney = placed(shadowed(new Mesh(new BoxGeometry(6.6, 14, 0.5), bricks), false), 0, 7.1, -0.56);
    const back = tex(256, 128, (pen, width, height) => {
      const light = pen.createRadialGradient(width / 2, height, 8, width / 2, height, width * 0.6);
      for (const [stop, color] of [
        [0, '#ffab40'],
        [0.4, '#a83c10'],
        [1, '#180604'],
      ] as const)
        light.addColorStop(stop, color);
      pen.fillStyle = light;
      pen.fillRect(0, 0, width, height);
    });
    const hearth = new Mesh(new PlaneGeometry(4.6, 1.34), new MeshBasicMaterial({ map: back }));
    hearth.position.set(0, 0.66, -0.29);
    const boards = tex(512, 256, (pen) => {
      const random = seededRandom(9);
      for (const board of range(0, 7)) {
        pen.fillStyle = `hsl(20 45% ${17 + 5 * random()}%)`;
        pen.fillRect(64 * board, 0, 62, 256);
      }
    }).tiled(5);
    const floor = new Mesh(new PlaneGeometry(26, 12).rotateX(-Math.PI / 2), new MeshStandardMaterial({ map: boards }));
    const rug = new Mesh(
      new CircleGeometry(2.9, 48).rotateX(-Math.PI / 2),
      new MeshStandardMaterial({ color: '#7a1c26' }),
    );
    floor.position.set(0, -0.12, 4);
    // Lies 0.02 above the floor so that the two surfaces don't flicker through each other.
    rug.position.set(0, -0.1, 3.1);
    rug.scale.z = 0.6;
    const flame = flamePicture();
    const burn = (color: string, x: number, y: number, z: number, width: number, height: number) => {
      // Overlapping flames add up their light, and without depth writing none of them cuts a hole
      // in another.
      const light = { map: flame, color, transparent: true, blending: AdditiveBlending, depthWrite: false };
      const sprite = placed(new Sprite(new SpriteMaterial({ ...light, fog: false })), x, y, z);
      sprite.scale.set(width, height, 1);
      // The position serves as the phase, so neighbours don't move in step. The two flames at x =
      // 0 are 0.21 apart in height, which shifts them by 4.2.
      this.#flames.push({ sprite, size: height, seed: 3 * x + 20 * y });
    };
    for (const [x, size] of FIRES) {
      // Bigger flames are also centred higher, which keeps their feet low: at size 2.1 the middle
      // is at 0.79 and the foot at about 0.01.
      burn('#ff5a08', x, 0.22 + 0.27 * size, 0.16, 0.46 * size, 0.74 * size);
      burn('#ffc24a', x, 0.22 + 0.17 * size, 0.16, 0.26 * size, 0.46 * size);
    }
    for (const x of [-CANDLES.x, CANDLES.x]) {
      const wick = SHELF_Y + CANDLES.height + 0.18;
      burn('#ffb84a', x, wick, CANDLES.z, 0.2, 0.36);
      this.add(placed(glow('#ff9a3c', 1.3, 0.3), x, wick, CANDLES.z));
    }
    this.#embers.position.set(0, 0.35, 0.2);
    this.#fire.position.set(0, 0.75, 0.8);
    for (const bulb of range(0, BULBS - 1)) {
      // Dividing by BULBS - 1 puts the first and last bulb exactly at -3.95 and 3.95.
      const spot = new Vector3(-3.95 + (7.9 * bulb) / (BULBS - 1), SHELF_Y + 0.03 + 0.05 * Math.sin(bulb), 0.55);
      this.#bulbs.setMatrixAt(bulb, new Matrix4().makeTranslation(spot));
      // The colour itself doesn't matter yet. This call creates the instanceColor buffer, without
      // which update() would leave the bulbs unlit by its pattern.
      this.#bulbs.setColorAt(bulb, this.#paint);
    }
    const sun = keyLight({
      color: '#ffe0bc',
      intensity: 1.9,
      position: new Vector3(-3, 8, 11),
      reach: { x: 6, y: 6 },
      shadowTexels: 1024,
    });
    const tree = new PointLight('#ffb060', 9, 9, 1.6);
    tree.position.set(-5, 2.6, 1.2);
    this.add(new HemisphereLight('#ffe6cc', '#7a4630', 2.1), sun, this.#fire, tree);
    this.add(backdrop, floor, rug, chimney, hearth, stonework(), garland(), this.#bulbs, this.#embers);
    this.add(...this.#flames.map(({ sprite }) => sprite));
  }

  update(t: number): void {
    // Two waves of unrelated speed keep the beat from showing; the intensity stays between 11.2
    // and 16.
    this.#fire.intensity = 16 * (0.85 + 0.08 * Math.sin(11 * t) + 0.07 * Math.sin(23.7 * t));
    this.#embers.material.opacity = 0.5 + 0.1 * Math.sin(9 * t);
    for (const { sprite, size, seed } of this.#flames) {
      sprite.scale.y = size * (0.86 + 0.12 * Math.sin(13 * t + seed) + 0.07 * Math.sin(29 * t + 2 * seed));
    }
    const { instanceColor } = this.#bulbs;
    if (!instanceColor) return;
    for (let bulb = 0; bulb < BULBS; bulb++) {
      const color = BULB_COLORS[bulb % BULB_COLORS.length] ?? this.#paint;
      // Each bulb swells between 0.55 and full colour, 1.9 radians out of step with the one
      // before.
      const light = 0.55 + 0.45 * Math.abs(Math.sin(1.1 * t + 1.9 * bulb));
      instanceColor.array[3 * bulb] = color.r * light;
      instanceColor.array[3 * bulb + 1] = color.g * light;
      instanceColor.array[3 * bulb + 2] = color.b * light;
    }
    // The array was written directly, so three.js has to be told to upload it again.
    instanceColor.needsUpdate = true;
  }
}
