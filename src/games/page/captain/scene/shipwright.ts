// Builds the ships: bow towards +x, one unit long, the waterline at y = 0.
import {
  BoxGeometry,
  BufferAttribute,
  BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  Quaternion,
  SphereGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp, range } from '../../../../common/numbers';
import { lerp, smoothStep } from '../../../scene/easing';
import type { Kind, Seat } from '../state';
import { PATCHES, type Patch } from './cloth';

/**
 * Sizes are shares of the ship's length. x counts from amidships, so a mast at -0.2 stands at u =
 * 0.3 in Lines.
 */
interface Mast {
  x: number;
  /**
   * Measured from the waterline, not from the deck.
   */
  height: number;
  /** The lowest sail's width, and how many hang over each other. */
  sail: number;
  rows: number;
  /**
   * Puts the flag's patch on the lowest sail; the rows above stay plain.
   */
  skull?: boolean;
}

interface Plan {
  beam: number;
  freeboard: number;
  /** How much higher the ship stands at its stern and its bow. */
  stern: number;
  bow: number;
  masts: readonly Mast[];
  bowsprit: number;
}

/**
 * stern and bow are shares of the freeboard, not lengths: the flagship's rail at the very stern is
 * 0.15 * (1 + 1.3 + 0.25), about 0.38 above the water. Masts are listed from stern to bow, and
 * rigging relies on that to find the foremost.
 */
const PLANS: Readonly<Record<Kind, Plan>> = {
  rowboat: { beam: 0.4, freeboard: 0.13, stern: 0.15, bow: 0.5, masts: [], bowsprit: 0 },
  sloop: {
    beam: 0.34,
    freeboard: 0.13,
    stern: 0.2,
    bow: 0.35,
    masts: [{ x: 0.02, height: 1.02, sail: 0.66, rows: 1 }],
    bowsprit: 0.26,
  },
  brig: {
    beam: 0.3,
    freeboard: 0.14,
    stern: 0.55,
    bow: 0.4,
    masts: [
      { x: -0.2, height: 0.84, sail: 0.44, rows: 2 },
      { x: 0.18, height: 0.94, sail: 0.5, rows: 2 },
    ],
    bowsprit: 0.2,
  },
  frigate: {
    beam: 0.27,
    freeboard: 0.14,
    stern: 0.75,
    bow: 0.4,
    masts: [
      { x: -0.3, height: 0.68, sail: 0.32, rows: 2 },
      { x: -0.01, height: 0.88, sail: 0.42, rows: 2 },
      { x: 0.27, height: 0.74, sail: 0.36, rows: 2 },
    ],
    bowsprit: 0.18,
  },
  flagship: {
    beam: 0.29,
    freeboard: 0.15,
    stern: 1.3,
    bow: 0.6,
    masts: [
      { x: -0.27, height: 0.7, sail: 0.32, rows: 2 },
      { x: 0.02, height: 0.94, sail: 0.46, rows: 2, skull: true },
      { x: 0.29, height: 0.78, sail: 0.38, rows: 2 },
    ],
    bowsprit: 0.18,
  },
};

const STATIONS = 22;
const KEEL = 0.1;
/** From the keel to the rail: the height as a share of the whole side, and the width. */
const RIBS = [
  [0, 0.08],
  [0.12, 0.55],
  [0.28, 0.84],
  [0.45, 0.98],
  [0.62, 1],
  [0.8, 0.95],
  [1, 0.93],
] as const;
/** The sails stand aslant, so that whoever looks from the shore sees them full. */
const BRACE = 0.96;

type Point = readonly [x: number, y: number, z: number];

/** A net of points with its picture. `at` is told its place across and up, 0 to 1. */
function net(across: number, up: number, patch: Patch, at: (s: number, t: number) => Point): BufferGeometry {
  // The patch counts its top and bottom downwards while v runs upwards, hence the 1 - below.
  const [left, top, right, bottom] = patch;
  const positions: number[] = [];
  const uvs: number[] = [];
  const corners: number[] = [];
  for (const j of range(0, up)) {
    for (const i of range(0, across)) {
      const [s, t] = [i / across, j / up];
      positions.push(...at(s, t));
      // Stays a little inside the patch, 0.4% at the sides and 1% above and below, so that
      // filtering doesn't pull in colour from its neighbours in the picture.
      uvs.push(lerp(left, right, 0.004 + 0.992 * s), 1 - lerp(bottom, top, 0.01 + 0.98 * t));
      // There is one more column and row of points than of cells, so the last of each starts no
      // cell.
      if (i === across || j === up) continue;
      // The point above a is a + across + 1. Both triangles run counter-clockwise for whoever sees
      // s go right and t go up, so the direction a caller gives s decides which way the net faces.
      const a = j * (across + 1) + i;
      corners.push(a, a + 1, a + across + 1, a + 1, a + across + 2, a + across + 1);
    }
  }
  const shape = new BufferGeometry().setIndex(corners);
  shape.setAttribute('position', new Float32BufferAttribute(positions, 3));
  shape.setAttribute('uv', new Float32BufferAttribute(uvs, 2));
  shape.computeVertexNormals();
  return shape;
}

/** Gives a ready-made shape one patch's colour all over. */
export function dyed(shape: BufferGeometry, [left, top, right, bottom]: Patch): BufferGeometry {
  const count = shape.getAttribute('position').count;
  const uv = new Float32Array(2 * count);
  // Each corner points at the middle of the patch, so the whole shape takes that one colour
  // whatever its own uv was.
  for (let corner = 0; corner < count; corner++) uv.set([(left + right) / 2, 1 - (top + bottom) / 2], 2 * corner);
  return shape.setAttribute('uv', new BufferAttribute(uv, 2));
}

const UP = new Vector3(0, 1, 0);

/** A pole between two points, thinner at its head. */
function spar(from: Point, to: Point, thick: number, patch: Patch = PATCHES.wood): BufferGeometry {
  const foot = new Vector3(...from);
  const way = new Vector3(...to).sub(foot);
  // The cylinder is centred on the origin; raising it by half its length puts its foot there, so
  // the turn swings it about the foot. The length must be read before normalize, which changes way
  // in place.
  const pole = new CylinderGeometry(0.6 * thick, thick, way.length(), 6).translate(0, way.length() / 2, 0);
  const turn = new Quaternion().setFromUnitVectors(UP, way.normalize());
  return dyed(pole.applyQuaternion(turn).translate(foot.x, foot.y, foot.z), patch);
}

/** Where the hull is widest and where its rail runs, from stern (0) to bow (1). */
class Lines {
  constructor(private readonly plan: Plan) {}

  /**
   * Half the beam at u: 74% of it at the stern, full from 0.42 to 0.52, then down to nothing at
   * the bow. For the brig that is 0.111 at the stern and 0.15 amidships.
   */
  halfWidth(u: number): number {
    const body = 0.74 + 0.26 * Math.sin((Math.min(1, u / 0.42) * Math.PI) / 2);
    const entry = clamp((u - 0.52) / 0.48, 0, 1);
    return (this.plan.beam / 2) * body * (1 - entry ** 2.3);
  }

  rail(u: number): number {
    const { freeboard, stern, bow } = this.plan;
    // The stern comes down in two steps: full height up to u = 0.1, 55% of it between 0.15 and
    // 0.26, and nothing from 0.31 on.
    const castle = stern * (0.55 * (1 - smoothStep((u - 0.26) / 0.05)) + 0.45 * (1 - smoothStep((u - 0.1) / 0.05)));
    return freeboard * (1 + castle + 0.25 * (1 - u) ** 3 + bow * smoothStep((u - 0.72) / 0.28));
  }

  /**
   * The ends lean outwards with height: at the keel the hull runs from -0.5 to 0.5, at the rail
   * from -0.53 to 0.57.
   */
  x(u: number, height = 1): number {
    return u - 0.5 + 0.07 * height * smoothStep((u - 0.6) / 0.4) - 0.03 * height * (1 - smoothStep(u / 0.3));
  }
}

function hull(plan: Plan): BufferGeometry[] {
  const lines = new Lines(plan);
  const rib = (t: number): Point => {
    const place = t * (RIBS.length - 1);
    // Held at the last pair of ribs, so that t = 1 ends exactly on the rail and doesn't reach past
    // the table.
    const index = Math.min(RIBS.length - 2, Math.floor(place));
    const [low = [0, 0], high = [1, 1]] = [RIBS[index], RIBS[index + 1]];
    return [lerp(low[0], high[0], place - index), lerp(low[1], high[1], place - index), 0];
  };
  const side = (way: 1 | -1) =>
    net(STATIONS, RIBS.length - 1, PATCHES.hull, (s, t) => {
      // The far side runs from bow to stern instead, which keeps the triangles of both sides
      // facing outwards.
      const u = way > 0 ? s : 1 - s;
      const [share, width] = rib(t);
      const y = lerp(-KEEL, lines.rail(u), share);
      return [lines.x(u, share), y, way * width * lines.halfWidth(u)];
    });
  // A little under the rail, which leaves a low wall about the deck. Its 0.92 of the width stays
  // just inside the 0.93 that the ribs have at the rail.
  const deckY = (u: number) => lines.rail(u) - 0.022;
  const deck = net(STATIONS, 1, PATCHES.deck, (s, t) => [
    lines.x(s, 0.9),
    deckY(s),
    0.92 * lines.halfWidth(s) * (1 - 2 * t),
  ]);
  const transom = net(4, RIBS.length - 1, PATCHES.stern, (s, t) => {
    const [share, width] = rib(t);
    return [lines.x(0, share), lerp(-KEEL, lines.rail(0), share), width * lines.halfWidth(0) * (2 * s - 1)];
  });
  return [side(1), side(-1), deck, transom];
}

/** A sail that the wind fills, aslant on its mast. `seat` is the side from which it shows its front. */
function sail(x: number, foot: number, head: number, width: number, patch: Patch, seat: Seat): BufferGeometry {
  const brace = seat ? -BRACE : BRACE;
  const [nx, nz] = [Math.cos(brace), Math.sin(brace)];
  return net(8, 6, patch, (s, t) => {
    // The cloth narrows to 82% at its head, and the sign turns the picture round for the other
    // seat.
    const aside = (s - 0.5) * lerp(width, 0.82 * width, t) * (seat ? -1 : 1);
    // Nearly flat at both side edges and deepest in the middle, a little below half height, where
    // it bulges by a fifth of the width: about 0.1 for a sail 0.5 wide.
    const belly = 0.2 * width * (1 - (2 * s - 1) ** 2) * Math.sin(Math.PI * (0.15 + 0.75 * t)) + 0.02;
    // Lifts the middle of the lower edge into an arc, which fades out towards the head.
    const hem = 0.05 * width * (1 - (2 * s - 1) ** 2) * (1 - t);
    return [x - nz * aside + nx * belly, lerp(foot, head, t) + hem, nx * aside + nz * belly];
  });
}

function rigging(plan: Plan, seat: Seat): BufferGeometry[] {
  const lines = new Lines(plan);
  const brace = seat ? -BRACE : BRACE;
  const yard = (x: number, y: number, width: number) => {
    const reach = 0.54 * width;
    // The same slant as the sail's own, so the yard lies along the cloth; change one and the other
    // must follow.
    const [dx, dz] = [-Math.sin(brace) * reach, Math.cos(brace) * reach];
    return spar([x - dx, y, -dz], [x + dx, y, dz], 0.009);
  };
  const masts = plan.masts.flatMap(({ x, height, sail: width, rows, skull }) => {
    const deck = lines.rail(x + 0.5);
    // Room for each row, with 0.12 kept free. The sloop's deck at its mast is about 0.13, so its
    // one row gets 0.77 and the sail hangs from about 0.20 to 0.91.
    const lift = (height - deck - 0.12) / rows;
    const sails = range(0, rows - 1).flatMap((row) => {
      const wide = width * (1 - 0.2 * row);
      const foot = deck + 0.07 + row * lift;
      const patch = skull && !row ? PATCHES.flag : PATCHES.sail;
      return [sail(x, foot, foot + 0.92 * lift, wide, patch, seat), yard(x, foot + 0.93 * lift, wide)];
    });
    // The turn points the cone's tip at the stern, and moving it back by half its 0.17 sets its
    // base against the mast.
    const pennant = new ConeGeometry(0.028, 0.17, 3).rotateZ(Math.PI / 2).scale(1, 1, 0.2);
    return [
      spar([x, 0, 0], [x, height + 0.06, 0], 0.017),
      dyed(pennant.translate(x - 0.085, height + 0.04, 0), PATCHES.side),
      ...sails,
    ];
  });
  // The last mast is the foremost, and the jib hangs between it and the bowsprit.
  const front = plan.masts.at(-1);
  if (!front) return masts;
  const [bowX, bowY] = [lines.x(0.97), lines.rail(0.95)];
  const tip: Point = [bowX + plan.bowsprit, bowY + 0.11, 0];
  const jib = net(5, 5, PATCHES.sail, (s, t) => {
    // Shrinks to 0 at the head, which gathers the net's upper edge in one point and makes the sail
    // three-cornered.
    const share = s * (1 - t);
    const belly = 0.09 * Math.sin(Math.PI * share) * (1 - t) * (seat ? -1 : 1);
    return [
      lerp(lerp(front.x + 0.07, tip[0], share), front.x + 0.02, t),
      lerp(bowY + 0.06, 0.82 * front.height, t),
      belly + 0.01,
    ];
  });
  return [...masts, spar([bowX - 0.1, bowY - 0.02, 0], tip, 0.014), jib];
}

/** Who sits in a rowing boat, and what he rows with. */
function rower(): BufferGeometry[] {
  const bench = (x: number) => dyed(new BoxGeometry(0.07, 0.02, 0.3).translate(x, 0.12, 0), PATCHES.wood);
  const oars = [-1, 1].flatMap((way) => [
    spar([0.02, 0.26, 0.1 * way], [-0.14, 0.0, 0.44 * way], 0.014),
    dyed(new BoxGeometry(0.05, 0.12, 0.05).translate(-0.15, 0.0, 0.45 * way), PATCHES.bone),
  ]);
  // The same for both seats. The fourth shape from here on, a ball cut off 1.5 rad from its top,
  // is just short of half and sits over the head like a cap.
  return [
    bench(-0.2),
    bench(0.16),
    ...oars,
    dyed(new CylinderGeometry(0.07, 0.12, 0.24, 10).translate(-0.04, 0.24, 0), PATCHES.side),
    dyed(new SphereGeometry(0.085, 12, 9).translate(-0.04, 0.42, 0), PATCHES.skin),
    dyed(new SphereGeometry(0.095, 12, 6, 0, 2 * Math.PI, 0, 1.5).translate(-0.04, 0.435, 0), PATCHES.side),
    dyed(new BoxGeometry(0.05, 0.022, 0.03).translate(0.035, 0.43, 0.03), PATCHES.dark),
  ];
}

/**
 * mergeGeometries wants an index on all shapes or on none, so they all go without.
 */
const withOwnCorners = (shape: BufferGeometry): BufferGeometry => (shape.index ? shape.toNonIndexed() : shape);

/**
 * Makes new geometry at each call, so whoever asks for it must also dispose of it, as Vessel does
 * when it leaves. The parts must share the same attributes (position, normal and uv) to be merged,
 * which net and dyed see to.
 */
export function buildShip(kind: Kind, seat: Seat): BufferGeometry {
  const plan = PLANS[kind];
  const parts = [...hull(plan), ...(kind === 'rowboat' ? rower() : rigging(plan, seat))];
  return mergeGeometries(parts.map(withOwnCorners));
}
