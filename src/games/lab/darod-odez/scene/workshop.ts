/*
 * Builds the room around the robots and keeps its few moving things going. Large surfaces get
 * pictures drawn on canvases, while the still furniture is merged into one mesh coloured by its
 * vertices. `Workshop` puts these together in its constructor, after which `update` moves the
 * belt, the gears and the fairy lights on each call. `label` replaces the name plates, and
 * `daylight` dims the two lights without touching anything else.
 */
import {
  type BufferGeometry,
  Color,
  Group,
  HemisphereLight,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { discard } from '../../../scene/game-scene';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { fittedText, type Painting, type Pen, plate, tex, withStops } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { BELT, BENCH_TOP, nutSpot, SHELF, TABLE_TOP } from './layout';
import { box, hoop, rod } from './toys';

const { PI, sin } = Math;
const STEEL = '#aab6be';
const WOOD = '#b8773d';
const DARK_WOOD = '#8a5227';
const TEALS = ['#2d7f7b', '#2a7773', '#308682'];
const HAZARD = ['#ffc928', '#23282b'] as const;
const LAMPS = ['#ff4d4d', '#ffd400', '#3ddc84', '#33b4ff', '#ff6fae', '#ff9a1f'];

/** A toothed wheel that faces +z. */
function gear(radius: number, teeth: number, color: string): BufferGeometry[] {
  // Cylinders stand along y, so rim and hub are tipped over to face z. The hub is thicker, 0.17
  // against 0.12, and sticks out on both sides.
  const rim = rod(radius, radius, 0.12, 30).rotateX(PI / 2);
  const hub = rod(radius * 0.34, radius * 0.34, 0.17, 16).rotateX(PI / 2);
  return [
    painted(rim, color),
    painted(hub, '#4a4038'),
    ...range(1, teeth).map((tooth) => {
      const angle = (tooth / teeth) * 2 * PI;
      // A tooth reaches from 0.89 to 1.23 of the radius, so its root is sunk in the rim and leaves
      // no gap. It is moved out first and rotated afterwards, which carries it around the wheel's
      // centre.
      const block = box(radius * 0.3, radius * 0.34, 0.12, 0.015).translate(0, radius * 1.06, 0);
      return painted(block.rotateZ(angle), color);
    }),
  ];
}

/**
 * Upright boards side by side, filling the whole picture. The seed fixes the grain, so a picture
 * comes out the same each time it is drawn.
 */
function planks(pen: Pen, width: number, height: number, colors: readonly string[], count: number, seed: number): void {
  const random = seededRandom(seed);
  const plank = width / count;
  for (let at = 0; at < count; at++) {
    pen.fillStyle = colors[at % colors.length] ?? '#888';
    pen.fillRect(at * plank, 0, plank, height);
    pen.fillStyle = 'rgba(0, 0, 0, 0.22)';
    // A dark strip of 3 pixels on the left edge reads as the gap between two boards.
    pen.fillRect(at * plank, 0, 3, height);
    pen.strokeStyle = 'rgba(40, 20, 5, 0.12)';
    for (let grain = 0; grain < 6; grain++) {
      // `at` is the board's number, so adding a random share starts the line somewhere on this
      // board. The curve then sways by a few pixels and ends 4 to the right.
      const x = (at + random()) * plank;
      pen.beginPath();
      pen.moveTo(x, 0);
      pen.bezierCurveTo(x + 8, height * 0.3, x - 8, height * 0.6, x + 4, height);
      pen.stroke();
    }
  }
}

/** Silhouettes of tools, as they hang on a pegboard. */
function tools(pen: Pen): void {
  pen.lineCap = 'round';
  // The path is a flat list of x and y in turn. No `moveTo` is needed, because the first `lineTo`
  // of an empty path just sets the starting point.
  const stroke = (color: string, width: number, path: readonly number[]) => {
    pen.strokeStyle = color;
    pen.lineWidth = width;
    pen.beginPath();
    for (let i = 0; i < path.length; i += 2) pen.lineTo(path[i] ?? 0, path[i + 1] ?? 0);
    pen.stroke();
  };
  for (const x of [0, 70, 140]) {
    stroke('#c9a227', 12, [x, 90, x, 150]);
    stroke('#9fb0b8', 6, [x, 30, x, 90]);
  }
  stroke('#b0743a', 12, [230, 50, 230, 160]);
  stroke('#7d8b93', 34, [205, 40, 262, 40]);
  stroke('#9fb0b8', 16, [340, 60, 340, 150]);
  // The spanner's two jaws keep the colour and round caps of its handle, drawn just before, so
  // this has to follow that stroke.
  pen.lineWidth = 14;
  for (const [y, from, to] of [
    [42, 0.75 * PI, 2.25 * PI],
    [168, 1.75 * PI, 3.25 * PI],
  ] as const) {
    pen.beginPath();
    // Three quarters of a circle. With y pointing down, the upper arc runs from 1.75 PI to 3.25 PI
    // and leaves its gap at the top; the lower one leaves it at the bottom. Both jaws thus open
    // away from the handle.
    pen.arc(340, y, 20, from + PI, to + PI);
    pen.stroke();
  }
}

const wall = (): Painting =>
  tex(2048, 1024, (pen, width, height) => {
    planks(pen, width, height, TEALS, 26, 7);
    // Darkens the boards towards the ceiling and, less, towards the floor, and is clear at 45% of
    // the height. It comes before the window and the pegboards, which therefore keep their full
    // colours.
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, 'rgba(6, 22, 30, 0.62)'],
      [0.45, 'rgba(6, 22, 30, 0)'],
      [1, 'rgba(6, 22, 30, 0.35)'],
    ]);
    pen.fillRect(0, 0, width, height);
    // The evening behind a round window.
    for (const x of [width * 0.5]) {
      // Until `restore`, the round clip trims the square sky and the houses to the window.
      pen.save();
      pen.beginPath();
      pen.arc(x, 400, 190, 0, 2 * PI);
      pen.clip();
      pen.fillStyle = withStops(pen.createLinearGradient(0, 210, 0, 590), [
        [0, '#3f6fb8'],
        [0.55, '#f6a35c'],
        [1, '#ffe09a'],
      ]);
      pen.fillRect(x - 200, 200, 400, 400);
      pen.fillStyle = '#fff3c4';
      pen.beginPath();
      pen.arc(x + 60, 470, 34, 0, 2 * PI);
      pen.fill();
      pen.fillStyle = '#2c3f5c';
      for (const [dx, tall] of [
        [-190, 70],
        [-130, 110],
        [-80, 60],
        [-20, 90],
        [60, 50],
        [110, 120],
        [160, 70],
      ] as const) {
        // The houses stand on y = 600, just below the window's lowest point at 590, so the clip
        // cuts off their feet.
        pen.fillRect(x + dx, 600 - tall, 48, tall);
      }
      pen.restore();
      // The frame is drawn after the clip is lifted, or its outer part would be lost. It covers
      // radii 182 to 208 and so hides the clip's edge at 190.
      pen.strokeStyle = '#f0b04a';
      pen.lineWidth = 26;
      pen.beginPath();
      pen.arc(x, 400, 195, 0, 2 * PI);
      // Each `moveTo` lifts the pen, so the bars aren't joined to the ring or to each other by
      // stray lines.
      pen.moveTo(x - 190, 400);
      pen.lineTo(x + 190, 400);
      pen.moveTo(x, 210);
      pen.lineTo(x, 590);
      pen.stroke();
    }
    // At a width of 2048 the pegboards cover about 246 to 646 and 1434 to 1834, clear of the
    // window frame between 816 and 1232.
    for (const x of [width * 0.12, width * 0.7]) {
      pen.fillStyle = '#c89a62';
      pen.fillRect(x, 250, 400, 240);
      pen.fillStyle = 'rgba(60, 30, 5, 0.4)';
      // Ten rows of 19 holes. Hole 20, for example, is in column 1 of row 1, at x + 34.5 and y =
      // 286.
      for (let hole = 0; hole < 190; hole++)
        pen.fillRect(x + 14 + (hole % 19) * 20.5, 264 + 22 * Math.floor(hole / 19), 4, 4);
      pen.save();
      // `tools` draws from its own origin, so the pen is shifted there and put back, or the second
      // board would be drawn out of place.
      pen.translate(x + 30, 262);
      tools(pen);
      pen.restore();
    }
  });

const floor = (): Painting =>
  tex(1024, 512, (pen, width, height) => planks(pen, width, height, ['#a9713f', '#9d6737', '#b27a46'], 12, 3)).tiled(
    5,
    2,
  );

const bench = (): Painting =>
  tex(1024, 256, (pen, width, height) => planks(pen, width, height, ['#d69a57', '#cc8f4d', '#dca464'], 14, 11));

/** All that never moves, in one piece. */
function furniture(): Mesh {
  // Puts a shape in its place and colours it from `color` at the bottom to `top`, or evenly if
  // just one is given. Shapes can be merged only if all have an index or none has, so any index is
  // taken off here.
  const at = (shape: BufferGeometry, x: number, y: number, z: number, color: string, top = color) =>
    painted((shape.index ? shape.toNonIndexed() : shape).translate(x, y, z), color, top);
  const half = SHELF.width / 2;
  const shapes = [
    // The shelf
    at(box(SHELF.width, 0.12, 0.7, 0.03), 0, SHELF.top - 0.06, SHELF.z, DARK_WOOD, WOOD),
    at(box(SHELF.width, 0.05, 0.03, 0.01), 0, SHELF.top - 0.02, SHELF.z + 0.355, '#ff8f1f'),
    at(box(SHELF.width, 0.1, 0.66, 0.03), 0, 0.72, SHELF.z, DARK_WOOD, WOOD),
    ...[-half + 0.1, half - 0.1].map((x) => at(box(0.14, 1.6, 0.6, 0.03), x, 0.8, SHELF.z, DARK_WOOD)),
    // Paint cans on its lower board
    ...range(0, 7).flatMap((can) => {
      // Cans run from -2.9 to 2.91. There are six colours, so can 6 starts them again. At a height
      // of 0.3 and a middle of 0.92, a can's bottom is at 0.77, right on the lower board.
      const x = -2.9 + can * 0.83;
      const paint = LAMPS[can % LAMPS.length] ?? STEEL;
      return [
        at(rod(0.15, 0.15, 0.3), x, 0.92, SHELF.z + 0.08, STEEL),
        at(rod(0.155, 0.155, 0.13), x, 0.92, SHELF.z + 0.08, paint),
        at(rod(0.13, 0.13, 0.01), x, 1.075, SHELF.z + 0.08, paint),
      ];
    }),
    // The turntable's foot
    at(rod(1.12, 1.16, 0.3, 48), 0, BENCH_TOP + 0.15, 0, '#2c3438'),
    ...range(0, 23).map((stripe) => {
      // Twenty-four blocks of 0.3 make 7.2, about the way round at radius 1.14, so they close the
      // ring. The number is even, so the two colours still alternate where the last meets the
      // first.
      const angle = (stripe / 24) * 2 * PI;
      const block = box(0.3, 0.13, 0.03, 0.005)
        .rotateZ(0.25)
        .translate(0, BENCH_TOP + 0.15, 1.14)
        .rotateY(angle);
      // The block has already been turned into place about the table's axis, so `at` only colours
      // it.
      return at(block, 0, 0, 0, HAZARD[stripe % 2] ?? STEEL);
    }),
    at(hoop(1.13, 0.03), 0, BENCH_TOP + 0.3, 0, STEEL),
    ...range(0, 3).map((nut) => {
      const { x, y, z } = nutSpot(nut);
      // Six sides make the rod a hexagon. It lies 0.09 below the nut's spot.
      return at(rod(0.1, 0.1, 0.02, 6), x, y - 0.09, z, '#161b1e');
    }),
    // The conveyor
    at(box(BELT.length + 0.3, 0.12, 0.05, 0.02), BELT.x, BELT.y - 0.02, BELT.z + 0.36, '#ff8f1f'),
    at(box(BELT.length + 0.3, 0.12, 0.05, 0.02), BELT.x, BELT.y - 0.02, BELT.z - 0.36, '#ff8f1f'),
    ...[-1, 1].flatMap((end) => [
      at(rod(0.09, 0.09, 0.66).rotateX(PI / 2), BELT.x + (end * BELT.length) / 2, BELT.y - 0.09, BELT.z, STEEL),
      at(box(0.1, 0.72, 0.6, 0.02), BELT.x + end * 0.95, 0.4, BELT.z, '#39444a'),
    ]),
    // Crates, a toolbox and an oil can
    ...(
      [
        [-2.75, 0.36, -0.2, 0.56],
        [-3.4, 0.34, 0.15, 0.52],
        [-2.95, 0.9, -0.12, 0.48],
      ] as const
    ).flatMap(([x, y, z, size]) => [
      at(box(size, size, size, 0.02), x, y, z, '#a8692f', '#c98a49'),
      at(box(size + 0.02, 0.07, size + 0.02, 0.01), x, y + size / 2 - 0.05, z, DARK_WOOD),
      at(box(size + 0.02, 0.07, size + 0.02, 0.01), x, y - size / 2 + 0.05, z, DARK_WOOD),
    ]),
    at(box(0.62, 0.26, 0.32, 0.04), 2.35, BENCH_TOP + 0.13, 1.25, '#c92a22', '#e8453a'),
    at(box(0.64, 0.05, 0.34, 0.02), 2.35, BENCH_TOP + 0.25, 1.25, '#8f1812'),
    at(hoop(0.13, 0.018).rotateX(PI / 2), 2.35, BENCH_TOP + 0.29, 1.25, STEEL),
    at(rod(0.13, 0.15, 0.22), -2.1, BENCH_TOP + 0.11, 1.35, '#25ad9f'),
    at(rod(0.02, 0.12, 0.12), -2.1, BENCH_TOP + 0.28, 1.35, '#25ad9f'),
    at(rod(0.012, 0.02, 0.26).rotateZ(0.7), -1.98, BENCH_TOP + 0.4, 1.35, STEEL),
  ];
  // One material serves everything, since the colours are in the vertices. Nothing in here can be
  // moved or recoloured by itself afterwards.
  const mesh = merged(shapes, new MeshLambertMaterial({ vertexColors: true }));
  return mesh;
}

/** Little lamps on three sagging strings. They twinkle. */
class FairyLights extends InstancedMesh {
  /**
   * The colours at full strength. `twinkle` scales from these each time, so rounding and dimming
   * never add up.
   */
  readonly #colors: readonly Color[];

  constructor() {
    const strings: readonly (readonly [from: Vector3, to: Vector3, sag: number, count: number])[] = [
      [new Vector3(-4.2, 3.2, -2.8), new Vector3(0, 3.35, -2.8), 0.45, 18],
      [new Vector3(0, 3.35, -2.8), new Vector3(4.2, 3.2, -2.8), 0.45, 18],
      [new Vector3(-3.6, 1.3, -1.93), new Vector3(3.6, 1.3, -1.93), 0.16, 24],
    ];
    const spots = strings.flatMap(([from, to, sag, count]) =>
      range(0, count - 1).map((lamp) => {
        // Goes from 0 at the first lamp to 1 at the last, so a string needs at least two lamps.
        const share = lamp / (count - 1);
        const spot = new Vector3().lerpVectors(from, to, share);
        // A parabola that is 0 at both ends and exactly `sag` in the middle. With a sag of 0.45, a
        // lamp a quarter of the way along hangs 0.34 lower than the straight line.
        spot.y -= 4 * sag * share * (1 - share);
        return spot;
      }),
    );
    // The number of instances has to be known here, which is why the spots are worked out in local
    // variables before `super`.
    super(new SphereGeometry(0.045, 8, 6), new MeshBasicMaterial({ toneMapped: false }), spots.length);
    this.#colors = spots.map((_, lamp) => new Color(LAMPS[lamp % LAMPS.length]));
    for (const [lamp, spot] of spots.entries()) {
      // Lamps stay where they are, so the matrices are written once; later only the colours
      // change.
      this.setMatrixAt(lamp, new Matrix4().makeTranslation(spot));
      this.setColorAt(lamp, this.#colors[lamp] as Color);
    }
  }

  twinkle(t: number, party: boolean): void {
    for (let lamp = 0; lamp < this.#colors.length; lamp++) {
      // Light swings between 0.7 and 1.45 and rests at 0.7 while the sine is negative. The step of
      // 2.4 radians per lamp keeps neighbours from flashing together, and a party speeds it up
      // about three times.
      const light = 0.7 + 0.75 * Math.max(0, sin((party ? 7 : 2.2) * t + lamp * 2.4)) ** 2;
      this.setColorAt(lamp, glowing.copy(this.#colors[lamp] as Color).multiplyScalar(light));
    }
    // Without this flag the new colours would stay in the array and not reach the graphics card.
    if (this.instanceColor) this.instanceColor.needsUpdate = true;
  }
}

/**
 * Reused for each lamp, to spare a new colour per lamp and frame. `setColorAt` writes the numbers
 * into the instance array, so overwriting this afterwards does no harm.
 */
const glowing = new Color();

/** The room and everything in it that isn't a robot. */
export class Workshop extends Group {
  /**
   * `daylight` sets the intensity from the same 2.5, and that of `sky` from the same 1.15. Change
   * them in both places, or the first dimming makes the light jump.
   */
  readonly sun = keyLight({
    color: '#fff0d2',
    intensity: 2.5,
    position: new Vector3(-4, 9, 6),
    reach: { x: 5, y: 4 },
    shadowTexels: 1024,
  });
  readonly sky = new HemisphereLight('#cfe9ff', '#c89566', 1.15);
  /**
   * The turning plate of the table. Its disc and rim lie just below y = 0, so that things in this
   * group can stand at 0.
   */
  readonly top = new Group();
  readonly #gears: readonly Mesh[];
  readonly #belt: Painting;
  readonly #lights = new FairyLights();
  readonly #plates = new Group();

  constructor() {
    super();
    const back = new Mesh(new PlaneGeometry(16, 8), new MeshLambertMaterial({ map: wall() }));
    // Screens that see more find the same boards on both sides.
    const boards = tex(512, 512, (pen, width, height) => planks(pen, width, height, TEALS, 6, 5)).tiled(11, 1);
    const sides = new Mesh(new PlaneGeometry(44, 9), new MeshLambertMaterial({ map: boards, color: '#a5b4b6' }));
    const ground = new Mesh(new PlaneGeometry(44, 14).rotateX(-PI / 2), new MeshLambertMaterial({ map: floor() }));
    ground.receiveShadow = true;
    const board = new Mesh(box(8.4, BENCH_TOP, 4.2, 0.02), new MeshLambertMaterial({ map: bench() }));
    board.receiveShadow = true;

    this.top.add(
      merged(
        [
          painted(rod(0.86, 0.86, 0.06, 48).translate(0, -0.055, 0), '#8d9aa2', '#c3ced4'),
          painted(hoop(0.86, 0.035).translate(0, -0.04, 0), '#ff8f1f'),
        ],
        new MeshLambertMaterial({ vertexColors: true }),
      ),
    );
    // One material for all gears, but a mesh for each, because each turns on its own.
    const brass = new MeshLambertMaterial({ vertexColors: true });
    this.#gears = (
      [
        [0.42, 12, '#e0a93a', -1.55, 0.45, 0.15],
        [0.34, 10, STEEL, 1.62, 0.4, 0.2],
        [0.5, 14, '#c77745', -1.2, 0.55, -0.75],
      ] as const
    ).map(([radius, teeth, color, x, y, z]) => placed(merged(gear(radius, teeth, color), brass), x, y, z));
    this.#belt = tex(256, 64, (pen, width, height) => {
      pen.fillStyle = '#2a3236';
      pen.fillRect(0, 0, width, height);
      pen.strokeStyle = '#ffc928';
      pen.lineWidth = 9;
      // The arrows are 128 apart, half the picture's width, so their spacing stays even where one
      // copy meets the next.
      for (const x of [40, 168]) {
        pen.beginPath();
        pen.moveTo(x, 8);
        pen.lineTo(x + 26, height / 2);
        pen.lineTo(x, height - 8);
        pen.stroke();
      }
    }).tiled(3, 1);
    const belt = new Mesh(
      new PlaneGeometry(BELT.length, BELT.width).rotateX(-PI / 2),
      new MeshLambertMaterial({ map: this.#belt }),
    );
    belt.receiveShadow = true;
    // The side boards are 0.03 behind the back wall, so the two don't flicker where they overlap.
    // The bench's box is centred at half its height, which brings its upper face to `BENCH_TOP`.
    this.add(
      placed(back, 0, 2.6, -3.1),
      placed(sides, 0, 2.6, -3.13),
      placed(ground, 0, 0, 2),
      placed(board, 0, BENCH_TOP / 2, 0.2),
      placed(belt, BELT.x, BELT.y, BELT.z),
      placed(this.top, 0, TABLE_TOP, 0),
      furniture(),
      this.#lights,
      this.#plates,
      ...this.#gears,
      this.sun,
      this.sky,
    );
  }

  /** Names on the shelf's front edge, each below its robot. */
  label(names: readonly { name: string; color: string; x: number }[]): void {
    // The copy keeps the loop from skipping plates if the group's list changes during it.
    for (const old of [...this.#plates.children]) discard(old);
    for (const { name, color, x } of names) {
      const sign = tex(512, 128, (pen, width, height) => {
        pen.beginPath();
        pen.roundRect(8, 8, width - 16, height - 16, 30);
        pen.fillStyle = '#1d2428';
        pen.fill();
        pen.lineWidth = 12;
        pen.strokeStyle = color;
        pen.stroke();
        fittedText(pen, name.toUpperCase(), width / 2, height / 2 + 4, { px: 74, width: width - 70, outline: false });
      });
      // The orange strip on the shelf's edge ends at 0.37 in front of `SHELF.z`, so 0.39 puts the
      // plate just before it.
      this.#plates.add(placed(plate(sign, 0.215), x, SHELF.top - 0.19, SHELF.z + 0.39));
    }
  }

  /** Dims the lamps for what is about to happen: 1 is day, 0 is dark. */
  set daylight(share: number) {
    // Neither light goes out entirely. At 0 the sun keeps 12%, or 0.3, and the sky 30%, or 0.345,
    // so in the dark the soft light is the stronger one.
    this.sun.intensity = 2.5 * (0.12 + 0.88 * share);
    this.sky.intensity = 1.15 * (0.3 + 0.7 * share);
  }

  update(dt: number, t: number, party: boolean): void {
    // Lowering the offset slides the picture towards +x, the way its arrows point. The step is
    // scaled by `dt`, so the speed doesn't depend on the frame rate.
    this.#belt.offset.x -= 0.35 * dt;
    let speed = 0.5;
    for (const wheel of this.#gears) {
      wheel.rotation.z += speed * dt;
      // The sign flips from wheel to wheel, so neighbours in the list turn opposite ways, as
      // meshing gears do.
      speed = -speed;
    }
    this.#lights.twinkle(t, party);
  }
}
