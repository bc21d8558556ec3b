/*
 * Builds a night-time room as one three.js group and dims it from frame to frame. The floor, the
 * circle and the stone are painted on canvases with seeded randomness, then wrapped around simple
 * geometry when the group is constructed. After that the caller drives it: `update` turns a light
 * level into lamp strengths and a tint for the back wall, reading `darkness`, which is set from
 * outside. `belongTo` recolours the one material that the plinth's ring keeps for itself. The moon
 * and its patch on the floor stay as they were built.
 */
import {
  AdditiveBlending,
  BoxGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  DirectionalLight,
  Group,
  HemisphereLight,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  Quaternion,
  type Texture,
  TorusGeometry,
  Vector3,
} from 'three';
import { type Backdrop, backdrop } from '../../../scene/backdrop';
import { lerp, seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { type Painting, tex, withStops } from '../../../scene/painting';
import { fit, merged, placed, shadowed } from '../../../scene/shapes';
import { sign } from './drawings';
import { GOLD, PLINTH_Y, SHELF } from './layout';

const { PI, cos, max, round, sin } = Math;
const TURN = 2 * PI;
const WALL = { z: -6.6, height: 8.4 };
/**
 * White leaves a texture's own colours alone, since the material's colour is multiplied into the
 * picture. DARK is the tint at no light.
 */
const CLEAR = new Color('#ffffff');
const DARK = new Color('#39406e');
/** Books, bottom up: where they lie, how large, and their covers. */
const STACKS = [
  { x: -4.9, z: -2.2, size: 1.25, covers: ['#6b2f8f', '#1f6b52', '#8a2a2a'] },
  { x: 4.9, z: -1.9, size: 1.2, covers: ['#2a3f8f', '#8a6a1f', '#5a2a7f', '#1f5a6b'] },
  { x: 5.3, z: 0.4, size: 1.1, covers: ['#7f2a4a', '#2a6b3a'] },
  { x: -5.4, z: 0.6, size: 1, covers: ['#1f4a7f', '#7f5a1f'] },
];

/** Rings of flagstones that fade into the dark. */
const flagstones = (): Painting =>
  tex(1024, 1024, (pen, width) => {
    const random = seededRandom(7);
    const middle = width / 2;
    pen.fillStyle = '#1b1230';
    pen.fillRect(0, 0, width, width);
    pen.strokeStyle = 'rgba(8, 4, 18, 0.9)';
    pen.lineWidth = 3;
    // Rings are added until they pass 1.45 times the half width. The corners of the square lie at
    // about 1.42, so no bare patch is left there.
    for (let inner = 0, ring = 0; inner < 1.45 * middle; ring++) {
      const wide = 34 + 2.5 * ring;
      // Divides the ring's middle circumference into stones about 78 pixels long, but at least 6.
      // The innermost ring has inner 0 and wide 34, so 17 × 2π / 78 rounds to 1 and becomes 6; the
      // third has its middle at 90 and gets 7.
      const stones = max(6, round(((inner + wide / 2) * TURN) / 78));
      const start = 6 * random();
      for (let stone = 0; stone < stones; stone++) {
        const [from, to] = [start + (stone * TURN) / stones, start + ((stone + 1) * TURN) / stones];
        pen.beginPath();
        pen.arc(middle, middle, inner + wide, from, to);
        // The inner arc runs backwards, so the outline goes round one stone instead of crossing
        // itself.
        pen.arc(middle, middle, inner, to, from, true);
        pen.closePath();
        pen.fillStyle = `hsl(${256 + 16 * random()} ${26 + 10 * random()}% ${19 + 10 * random()}%)`;
        pen.fill();
        pen.stroke();
      }
      inner += wide;
    }
    // Painted last, over the stones. Past the final stop a radial gradient keeps its last colour,
    // so the corners outside the circle are fully dark.
    pen.fillStyle = withStops(pen.createRadialGradient(middle, middle, 0.3 * middle, middle, middle, middle), [
      [0, 'rgba(21, 12, 44, 0)'],
      [0.7, 'rgba(18, 10, 38, 0.75)'],
      [1, 'rgba(14, 8, 30, 1)'],
    ]);
    pen.fillRect(0, 0, width, width);
  });

const magicCircle = (): Painting =>
  tex(1024, 1024, (pen, width) => {
    const random = seededRandom(3);
    const middle = width / 2;
    const ring = (radius: number, line: number) => {
      pen.beginPath();
      pen.arc(middle, middle, radius, 0, TURN);
      pen.lineWidth = line;
      pen.strokeStyle = '#d8a93a';
      pen.stroke();
    };
    pen.beginPath();
    pen.arc(middle, middle, middle - 6, 0, TURN);
    pen.fillStyle = withStops(pen.createRadialGradient(middle, middle, 0, middle, middle, middle), [
      [0, '#5a2f9a'],
      [0.7, '#3c1f78'],
      [1, '#2a1560'],
    ]);
    pen.fill();
    ring(middle - 22, 14);
    ring(middle - 50, 5);
    ring(0.48 * middle, 5);
    for (let star = 0; star < 26; star++) {
      const angle = (star * TURN) / 26 + 0.1 * random();
      // Odd and even stars alternate between 0.76 and 0.56 of the half width, which keeps their
      // centres in the band between the inner ring at 0.48 and the outer pair.
      const away = (0.56 + 0.2 * (star % 2)) * middle;
      const color = star % 3 ? '#e5bd55' : '#c9c3f0';
      sign(pen, 'star', middle + away * cos(angle), middle + away * sin(angle), 15 + 13 * random(), color);
    }
  });

const masonry = (): Painting =>
  tex(256, 256, (pen, width) => {
    const random = seededRandom(11);
    pen.fillStyle = '#7a7392';
    pen.fillRect(0, 0, width, width);
    for (let fleck = 0; fleck < 900; fleck++) {
      pen.fillStyle = `rgba(${random() < 0.5 ? '20, 12, 40' : '190, 180, 220'}, ${0.1 * random()})`;
      pen.fillRect(width * random(), width * random(), 2 + 7 * random(), 2 + 5 * random());
    }
    pen.fillStyle = 'rgba(15, 8, 30, 0.55)';
    // The joints are 64 apart, a quarter of the width. From 212 to the next copy's first at 276 is
    // 64 again, so the spacing stays even where the picture repeats.
    for (const x of [20, 84, 148, 212]) pen.fillRect(x, 0, 3, width);
  }).tiled(3, 1);

/** Books in one call, their pages in another. Answers how high each stack is. */
function books(into: Group): number[] {
  // An InstancedMesh gets its room when it is made, so the books are counted first: 3 + 4 + 2 + 2
  // = 11.
  const count = STACKS.reduce((total, { covers }) => total + covers.length, 0);
  const leather = new InstancedMesh(new BoxGeometry(), new MeshStandardMaterial({ roughness: 0.7 }), count);
  const paper = new InstancedMesh(new BoxGeometry(), new MeshStandardMaterial({ color: '#e8dcc0' }), count);
  const up = new Vector3(0, 1, 0);
  // Scratch objects reused for every book. That works because `setMatrixAt` copies the numbers
  // into the mesh's own buffer.
  const [at, size, turned, matrix] = [new Vector3(), new Vector3(), new Quaternion(), new Matrix4()];
  let book = 0;
  const tops = STACKS.map((stack) => {
    let top = 0;
    for (const [nth, cover] of stack.covers.entries()) {
      // The boxes are one unit large, so the scale is the book's real size. In the first stack, of
      // size 1.25, the heights are 0.25, 0.3125 and 0.25, which makes its top 0.8125.
      const high = (0.2 + 0.05 * (nth % 2)) * stack.size;
      const yaw = 0.3 * sin(2.3 * nth + stack.x);
      turned.setFromAxisAngle(up, yaw);
      at.set(stack.x + 0.07 * sin(7.1 * nth), top + high / 2, stack.z + 0.06 * cos(3.3 * nth));
      size.set((1.05 - 0.07 * nth) * stack.size, high, 0.78 * stack.size);
      leather.setMatrixAt(book, matrix.compose(at, turned, size));
      leather.setColorAt(book, new Color(cover));
      // Pushes the pages towards one end. They are 0.96 of the cover's length and move by 0.04, so
      // they stand out by 0.02 there and lie 0.06 inside at the other end, which reads as the
      // spine.
      at.x += 0.04 * size.x * cos(yaw);
      // The index goes up only here, after the cover and its colour have used it, so both meshes
      // number a book alike. The old size is read before `set` overwrites it.
      paper.setMatrixAt(book++, matrix.compose(at, turned, size.set(0.96 * size.x, 0.7 * high, 1.02 * size.z)));
      top += high;
    }
    return top;
  });
  into.add(shadowed(leather), shadowed(paper));
  return tops;
}

function shelf(stone: MeshStandardMaterial): Object3D[] {
  const board = new Mesh(
    new BoxGeometry(6.3, 0.2, 1.25),
    new MeshStandardMaterial({ color: '#5a3a2a', roughness: 0.8 }),
  );
  const edge = new Mesh(
    new BoxGeometry(6.45, 0.07, 1.35),
    new MeshStandardMaterial({ color: '#c8963c', roughness: 0.4, metalness: 0.3 }),
  );
  // The columns are 1.3 high with their centres at 0.65, so they stand on the floor at y 0. Their
  // heights do not follow SHELF.y; if that moves, these numbers must move with it.
  const pillars = [-2.9, 2.9].flatMap((x) => [
    new CylinderGeometry(0.27, 0.33, 1.3, 16).translate(x, 0.65, SHELF.z),
    new BoxGeometry(0.8, 0.14, 0.9).translate(x, 1.24, SHELF.z),
  ]);
  // SHELF.y is the upper face of the thin edge slab: 0.035 is half of its 0.07. The board's top
  // lies at 0.055 below, slightly inside the slab, so no gap shows between them.
  return [
    placed(shadowed(board), 0, SHELF.y - 0.155, SHELF.z),
    placed(shadowed(edge), 0, SHELF.y - 0.035, SHELF.z),
    merged(pillars, stone),
  ];
}

/** A wizard's study by night. Its light comes from the candles. */
export class Study extends Group {
  readonly #sky = new HemisphereLight('#a79cf0', '#35203f', 1.25);
  readonly #key = keyLight({
    color: '#ffd3a0',
    intensity: 2.3,
    position: new Vector3(-3.5, 9, 7),
    reach: { x: 7, y: 6 },
    shadowTexels: 1024,
  });
  readonly #fill = placed(new PointLight('#ffe6c4', 14, 11, 1.5), 0.4, 2.6, 4.2);
  readonly #hearts = [-3.8, 3.8].map((x) => placed(new PointLight('#ff9a48', 9, 12, 1.7), x, 3.5, 0.9));
  readonly #trim = new MeshStandardMaterial({ color: GOLD, emissive: GOLD, roughness: 0.35, metalness: 0.3 });
  readonly #wall: Backdrop | undefined;
  /** 1 when the spell is broken. */
  darkness = 0;

  constructor(globe: Object3D | undefined, wall: Texture | undefined) {
    super();
    const moon = new DirectionalLight('#9db6ff', 1.4);
    moon.position.set(7, 8, -3);
    const stone = new MeshStandardMaterial({ map: masonry(), roughness: 0.9 });
    const floor = new Mesh(
      new CircleGeometry(15.5, 48).rotateX(-PI / 2),
      new MeshStandardMaterial({ map: flagstones(), roughness: 0.82 }),
    );
    const circle = new Mesh(
      new CircleGeometry(4.3, 64).rotateX(-PI / 2),
      new MeshStandardMaterial({ map: magicCircle(), transparent: true, roughness: 0.95 }),
    );
    // Laid flat first and only then turned about the upright axis; the other order would tilt it
    // differently. A basic material ignores the lamps, so this glow does not fade with the
    // candles.
    const moonlight = new Mesh(
      new PlaneGeometry(3.4, 8).rotateX(-PI / 2).rotateY(0.75),
      new MeshBasicMaterial({ color: '#96b4ff', opacity: 0.07, transparent: true, blending: AdditiveBlending }),
    );
    floor.receiveShadow = circle.receiveShadow = true;
    const plinth = new Mesh(new CylinderGeometry(1.55, 1.72, PLINTH_Y, 40), stone);
    const trim = new Mesh(new TorusGeometry(1.58, 0.045, 10, 60).rotateX(PI / 2), this.#trim);
    this.#trim.emissiveIntensity = 0.55;
    // The circle lies 0.012 above the floor and the moonlight 0.02. At equal heights the surfaces
    // would flicker through each other.
    this.add(this.#sky, moon, this.#key, this.#fill, ...this.#hearts, floor, placed(circle, 0, 0.012, 0));
    this.add(placed(moonlight, 4.2, 0.02, -1.6), placed(shadowed(plinth), 0, PLINTH_Y / 2, 0));
    this.add(placed(trim, 0, PLINTH_Y, 0), ...shelf(stone));
    // The first entry belongs to the first of STACKS. The globe's x and z repeat that stack's
    // place, so reordering or moving it must change them too.
    const [onBooks = 0] = books(this);
    if (globe) this.add(placed(fit(globe, 1.35, { along: 'y' }), -4.9, onBooks, -2.2, 0.5));
    // Without a picture the room simply has no back wall. Anything that must always be added has
    // to come before this return.
    if (!wall) return;
    this.#wall = backdrop(wall, { height: WALL.height });
    this.add(placed(this.#wall, 0, WALL.height / 2 - 0.3, WALL.z));
  }

  /** The plinth's edge has the colour of whoever's chest stands on it. */
  belongTo(color: string): void {
    // Both colours change together, because the ring also glows by itself and would otherwise keep
    // shining in the old one.
    this.#trim.color.set(color);
    this.#trim.emissive.set(color);
  }

  update(t: number, light: number): void {
    for (let side = 0; side < this.#hearts.length; side++) {
      const heart = this.#hearts[side];
      // Flickers between 0.84 and 1 of its strength: 6.468 to 7.7 at full light. The offset of 2
      // per side keeps the two from pulsing in step.
      if (heart) heart.intensity = 7.7 * light * (0.92 + 0.08 * sin(9 * t + 2 * side));
    }
    this.#key.intensity = lerp(0.5, 2.3, light);
    this.#fill.intensity = lerp(2.8, 14, light);
    // The broken spell and the fading light multiply: with both at their darkest this is 1.25 ×
    // 0.6 × 0.8 = 0.6, so the room never goes black from this lamp alone.
    this.#sky.intensity = 1.25 * (1 - 0.4 * this.darkness) * lerp(0.8, 1, light);
    this.#wall?.material.color.lerpColors(DARK, CLEAR, Math.min(1, light));
  }
}
