// A small picture of who is in front at each point, drawn without a graphics card.
import {
  BackSide,
  FrontSide,
  type Matrix3,
  Matrix4,
  type PerspectiveCamera,
  type Texture,
  type Vector3,
  Vector4,
} from 'three';
import type { Body } from './bodies';

/** Of a pixel on the page. */
const GRAIN = 1 / 3;
/**
 * Every texture is squeezed into this square whatever its shape, so uv shares lead straight to a
 * mask cell.
 */
const MASK_PX = 64;
const LEAST_ALPHA = 128;

type Mask = Uint8ClampedArray;
/** x, y and w in the lens's frame, then u and v. */
type Corner = readonly [x: number, y: number, w: number, u: number, v: number];

/**
 * Held weakly, so a mask goes with its texture. A new `version` has it made again.
 */
const masks = new WeakMap<Texture, { version: number; mask: Mask | null }>();
const pen = Object.assign(document.createElement('canvas'), { width: MASK_PX, height: MASK_PX }).getContext('2d', {
  willReadFrequently: true,
});

/** How opaque a picture is, from its top left; null when all of it is. */
function maskOf(map: Texture): Mask | null {
  const known = masks.get(map);
  // A known null counts too, so opaque pictures aren't read again.
  if (known?.version === map.version) return known.mask;
  let mask: Mask | null = null;
  try {
    pen?.clearRect(0, 0, MASK_PX, MASK_PX);
    pen?.drawImage(map.image as CanvasImageSource, 0, 0, MASK_PX, MASK_PX);
    const rgba = pen?.getImageData(0, 0, MASK_PX, MASK_PX).data;
    mask = new Uint8ClampedArray(MASK_PX * MASK_PX).map((_, index) => rgba?.[4 * index + 3] ?? 255);
    // Null spares `#fill` from working out uv at each cell.
    if (mask.every((value) => value >= LEAST_ALPHA)) mask = null;
  } catch {
    // Data that is no picture covers all of its shape.
  }
  masks.set(map, { version: map.version, mask });
  return mask;
}

function opaqueAt(mask: Mask, { elements }: Matrix3, flipY: boolean, u: number, v: number): boolean {
  // The elements run column by column, and the skipped ones are the matrix's last row.
  const [a = 1, b = 0, , c = 0, d = 1, , e = 0, f = 0] = elements;
  const [x, y] = [a * u + c * v + e, b * u + d * v + f];
  // Wraps as a repeated texture does: x = 1.25 falls on 0.25, which is column 16.
  const column = Math.floor((x - Math.floor(x)) * MASK_PX);
  const down = flipY ? 1 - (y - Math.floor(y)) : y - Math.floor(y);
  // With `flipY` a whole y gives `down` = 1, which would be row 64, so it is held to 63.
  return (mask[Math.min(MASK_PX - 1, Math.floor(down * MASK_PX)) * MASK_PX + column] ?? 255) >= LEAST_ALPHA;
}

/** What is drawn later lies on top, and of two at once the nearer one. */
const orderOf = ({ object }: Body, w: number): number => object.renderOrder + 0.5 / (1 + w);

const clip = new Vector4();
const toClip = new Matrix4();

/** Who is at each point, from 1, and their rank there. */
interface Layer {
  /**
   * 0 means nobody. Sixteen bits allow for ids up to 65535.
   */
  who: Uint16Array;
  rank: Float32Array;
}

/**
 * Draws every solid body once, when it is made, into cells three page pixels wide. Afterwards
 * `hiderOf`, `seenAt` and `spotsOf` only read those cells, so bodies that move later need a new
 * picture.
 */
export class Picture {
  readonly #columns: number;
  readonly #rows: number;
  /** Ranked by nearness, and by the order of drawing for what is drawn over everything. */
  readonly #world: Layer;
  /**
   * For bodies without a depth test. They are ranked among themselves, and lie over the whole
   * world layer.
   */
  readonly #over: Layer;
  readonly #lens: Matrix4;
  readonly #nearest: number;

  constructor(
    readonly bodies: readonly Body[],
    camera: PerspectiveCamera,
    readonly width: number,
    readonly height: number,
  ) {
    this.#columns = Math.ceil(width * GRAIN);
    this.#rows = Math.ceil(height * GRAIN);
    const count = this.#columns * this.#rows;
    // Nearness is 1 / w and above 0, so 0 stands for endlessly far. A render order may be
    // negative, so the other layer has to start lower than any number.
    const layer = (least: number) => ({ who: new Uint16Array(count), rank: new Float32Array(count).fill(least) });
    this.#world = layer(0);
    this.#over = layer(Number.NEGATIVE_INFINITY);
    this.#lens = new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
    this.#nearest = camera.near;
    // Bodies that aren't solid aren't drawn and hide nothing, but keep their place in the list so
    // that an id less 1 is always an index.
    for (const [index, body] of bodies.entries()) if (body.solid) this.#draw(body, index + 1);
  }

  /** Where a point of the world is on the page, and how far from the lens; none behind it. */
  project({ x, y, z }: Vector3): { x: number; y: number; w: number } | undefined {
    clip.set(x, y, z, 1).applyMatrix4(this.#lens);
    // Also keeps the division below from a `w` of zero or less, which would mirror the point onto
    // the page.
    if (clip.w < this.#nearest) return undefined;
    // Clip space runs from -1 to 1 with y upwards, the page downwards. An x of 0.5 after the
    // division lands at 600 of 800 px.
    return { x: (0.5 + clip.x / clip.w / 2) * this.width, y: (0.5 - clip.y / clip.w / 2) * this.height, w: clip.w };
  }

  /** Who hides this point of `body`, which lies `w` from the lens. */
  hiderOf(body: Body, spot: { x: number; y: number; w: number }, slack: number): Body | undefined {
    const cell = this.#cellAt(spot);
    const over = this.#at(this.#over, cell);
    // A body with a depth test lies under all of the upper layer. One without is hidden only by a
    // higher rank, and the small margin absorbs the rounding of 32-bit ranks.
    const onTop = body.material.depthTest || (this.#over.rank[cell] ?? 0) > orderOf(body, spot.w) + 1e-6;
    if (over && over !== body && onTop) return over;
    if (!body.material.depthTest) return undefined;
    const front = this.#at(this.#world, cell);
    // The rank turns back into a distance. For a point at 10 with a slack of 0.4, a body at 9.5
    // hides it and one at 9.7 doesn't. An empty cell gives infinity and hides nothing.
    return front !== body && 1 / (this.#world.rank[cell] ?? 0) < spot.w - slack ? front : undefined;
  }

  seenAt(spot: { x: number; y: number }): Body | undefined {
    const cell = this.#cellAt(spot);
    return this.#at(this.#over, cell) ?? this.#at(this.#world, cell);
  }

  /** All points that show one of these. */
  spotsOf(some: ReadonlySet<Body>): { x: number; y: number }[] {
    const spots: { x: number; y: number }[] = [];
    for (let row = 0; row < this.#rows; row++) {
      for (let column = 0; column < this.#columns; column++) {
        // The middle of the cell in page pixels, so that `#cellAt` leads back to the same cell.
        const spot = { x: (column + 0.5) / GRAIN, y: (row + 0.5) / GRAIN };
        const body = this.seenAt(spot);
        if (body && some.has(body)) spots.push(spot);
      }
    }
    return spots;
  }

  /** -1 outside. */
  #cellAt({ x, y }: { x: number; y: number }): number {
    const [column, row] = [Math.floor(x * GRAIN), Math.floor(y * GRAIN)];
    const within = column >= 0 && row >= 0 && column < this.#columns && row < this.#rows;
    return within ? row * this.#columns + column : -1;
  }

  #at({ who }: Layer, cell: number): Body | undefined {
    // An empty cell looks up index -1, as does a cell of -1 from outside, and both give undefined.
    return this.bodies[(who[cell] ?? 0) - 1];
  }

  /**
   * Takes each point through the lens once per place, then passes on only those triangles that may
   * cover the middle of a cell.
   */
  #draw(body: Body, id: number): void {
    const { points, uvs, triangles, places, map, material, round } = body;
    // Holes in a picture count only if the material lets them show. Round bodies are cut by
    // `beyond` instead.
    const cutOut = !!map && !round && (material.transparent || material.alphaTest > 0);
    const mask = cutOut ? maskOf(map) : null;
    // `opaqueAt` reads the map's matrix.
    if (mask) map?.updateMatrix();
    const count = points.length / 3;
    // Used again for each place, which overwrites all of it.
    const seen = new Float64Array(3 * count);
    for (const place of places) {
      const m = toClip.multiplyMatrices(this.#lens, place).elements as unknown as Float64Array;
      // The row for z is left out, since `w` serves as the depth.
      const [ax = 0, ay = 0, , aw = 0, bx = 0, by = 0, , bw = 0, cx = 0, cy = 0, , cw = 0, dx = 0, dy = 0, , dw = 0] =
        m;
      for (let from = 0; from < seen.length; from += 3) {
        const [x, y, z] = [points[from] as number, points[from + 1] as number, points[from + 2] as number];
        seen[from] = ax * x + bx * y + cx * z + dx;
        seen[from + 1] = ay * x + by * y + cy * z + dy;
        seen[from + 2] = aw * x + bw * y + cw * z + dw;
      }
      // A mirroring place turns the corners' order round, which would otherwise swap front and
      // back.
      const mirrored = place.determinant() < 0;
      const corner = (index: number): Corner => {
        const [x = 0, y = 0, w = 0] = [seen[3 * index], seen[3 * index + 1], seen[3 * index + 2]];
        return [x, y, w, uvs?.[2 * index] ?? 0, uvs?.[2 * index + 1] ?? 0];
      };
      for (let index = 0; index + 2 < triangles.length; index += 3) {
        const [a = 0, b = 0, c = 0] = [triangles[index], triangles[index + 1], triangles[index + 2]];
        if (this.#misses(seen, a, b, c)) continue;
        this.#clip([corner(a), corner(b), corner(c)], id, body, mask, mirrored);
      }
    }
  }

  /** Whether a triangle is too small to be drawn, or all of it on one side of the picture. Most are. */
  #misses(seen: Float64Array, a: number, b: number, c: number): boolean {
    const [aw, bw, cw] = [seen[3 * a + 2] as number, seen[3 * b + 2] as number, seen[3 * c + 2] as number];
    // Dividing by a `w` behind the lens would give false positions, so a triangle that is partly
    // behind is left to `#clip`.
    if (aw < this.#nearest || bw < this.#nearest || cw < this.#nearest) {
      return aw < this.#nearest && bw < this.#nearest && cw < this.#nearest;
    }
    for (const [part, cells] of [
      [0, this.#columns],
      [1, this.#rows],
    ] as const) {
      const [first, second, third] = [
        (seen[3 * a + part] as number) / aw,
        (seen[3 * b + part] as number) / bw,
        (seen[3 * c + part] as number) / cw,
      ];
      const low = Math.min(first, second, third);
      const high = Math.max(first, second, third);
      if (low > 1 || high < -1) return true;
      // Equal numbers mean that no cell's middle lies between. With 100 cells, 0 to 0.008 spans 50
      // to 50.4 and misses the middle at 50.5, while 0.012 reaches 50.6 and is kept.
      const middles = (at: number) => Math.floor(((at + 1) * cells) / 2 + 0.5);
      if (middles(low) === middles(high)) return true;
    }
    return false;
  }

  /** Cuts off what is behind the lens. */
  #clip(
    corners: readonly [Corner, Corner, Corner],
    id: number,
    body: Body,
    mask: Mask | null,
    mirrored: boolean,
  ): void {
    const near = this.#nearest;
    if (corners.every(([, , w]) => w >= near)) {
      this.#fill(...corners, id, body, mask, mirrored);
      return;
    }
    // Walks round the edges, keeping corners in front and adding one where an edge crosses. One
    // corner behind leaves four, two behind leave three.
    const left: Corner[] = [];
    for (const [index, from] of corners.entries()) {
      const to = corners[(index + 1) % 3] as Corner;
      if (from[2] >= near) left.push(from);
      if (from[2] >= near === to[2] >= near) continue;
      // From w = 0.5 to -0.3 with `near` at 0.1 the cut lies halfway. Position and uv may be
      // blended evenly here because nothing has been divided by `w` yet.
      const share = (near - from[2]) / (to[2] - from[2]);
      const [x, y, , u, v] = from.map((value, part) => value + share * ((to[part] ?? 0) - value));
      left.push([x ?? 0, y ?? 0, near, u ?? 0, v ?? 0]);
    }
    const [first, second, third, fourth] = left;
    if (first && second && third) this.#fill(first, second, third, id, body, mask, mirrored);
    // The second half of a four-cornered rest. It keeps the corners' order, on which the test for
    // front and back relies.
    if (first && third && fourth) this.#fill(first, third, fourth, id, body, mask, mirrored);
  }

  #fill(a: Corner, b: Corner, c: Corner, id: number, body: Body, mask: Mask | null, mirrored: boolean): void {
    const { map, uvs, round } = body;
    const [halfW, halfH] = [this.#columns / 2, this.#rows / 2];
    // Position in cells with y downwards, and the nearness 1 / w in place of the depth, as that
    // changes evenly across the picture.
    const [ax, ay, az] = [halfW + (halfW * a[0]) / a[2], halfH - (halfH * a[1]) / a[2], 1 / a[2]];
    const [bx, by, bz] = [halfW + (halfW * b[0]) / b[2], halfH - (halfH * b[1]) / b[2], 1 / b[2]];
    const [cx, cy, cz] = [halfW + (halfW * c[0]) / c[2], halfH - (halfH * c[1]) / c[2], 1 / c[2]];
    const area = (bx - ax) * (cy - ay) - (cx - ax) * (by - ay);
    // Seen from the front, its corners go anticlockwise.
    if (!area || body.material.side === (area < 0 === mirrored ? FrontSide : BackSide)) return;
    // The first column whose middle isn't left of the triangle: from 2.3 on, that is column 2 with
    // its middle at 2.5. The bounds also keep the loop on the picture.
    const left = Math.max(0, Math.ceil(Math.min(ax, bx, cx) - 0.5));
    const right = Math.min(this.#columns - 1, Math.floor(Math.max(ax, bx, cx) - 0.5));
    const top = Math.max(0, Math.ceil(Math.min(ay, by, cy) - 0.5));
    const bottom = Math.min(this.#rows - 1, Math.floor(Math.max(ay, by, cy) - 0.5));
    const over = !body.material.depthTest;
    const { who, rank } = over ? this.#over : this.#world;
    // The shares of b and c grow evenly along a row, and so does the nearness.
    const [stepB, stepC] = [(cy - ay) / area, -(by - ay) / area];
    const step = stepB * (bz - az) + stepC * (cz - az);
    for (let row = top; row <= bottom; row++) {
      const [x, y] = [left + 0.5 - ax, row + 0.5 - ay];
      let toB = (x * (cy - ay) - (cx - ax) * y) / area;
      let toC = ((bx - ax) * y - x * (by - ay)) / area;
      let near = az + toB * (bz - az) + toC * (cz - az);
      const first = row * this.#columns;
      for (let cell = first + left; cell <= first + right; cell++, toB += stepB, toC += stepC, near += step) {
        if (toB < 0 || toC < 0 || toB + toC > 1) continue;
        // In the upper layer the order of drawing decides, and nearness only between equal orders.
        const mine = over ? orderOf(body, 1 / near) : near;
        if (mine <= (rank[cell] as number)) continue;
        if (mask || round) {
          const toA = 1 - toB - toC;
          // Uv doesn't grow evenly on the page, so it is weighted by nearness. Halfway between w =
          // 1 with u = 0 and w = 3 with u = 1, it is 0.25 and not 0.5.
          const u = (toA * az * a[3] + toB * bz * b[3] + toC * cz * c[3]) / near;
          const v = (toA * az * a[4] + toB * bz * b[4] + toC * cz * c[4]) / near;
          // Holes are skipped before anything is written, so what lies behind keeps the cell.
          if (mask && map && !opaqueAt(mask, map.matrix, map.flipY, u, v)) continue;
          if (round && uvs && beyond(uvs, u, v)) continue;
        }
        rank[cell] = mine;
        who[cell] = id;
      }
    }
  }
}

/** Outside of the disc in a square. */
function beyond(uvs: ArrayLike<number>, u: number, v: number): boolean {
  // Relies on the order of a plane's corners: top left, top right, bottom left.
  const [left = 0, top = 0, right = 1, , , bottom = 0] = Array.from(uvs);
  // Both parts run from -1 to 1 across the square. For uvs from 0 to 1, the corner at 1, 1 gives
  // 1.41 and is outside, while 0.5, 1 gives exactly 1 and is inside.
  return Math.hypot((2 * u - left - right) / (right - left), (2 * v - top - bottom) / (top - bottom)) > 1;
}
