/*
 * Builds the apple heaps for the gardener's basket and for the crate at home. Both use one
 * instanced mesh whose spots are stored from the bottom up, so changing the number drawn adds or
 * removes apples at the top. The basket shows a new load at once. The crate keeps a shown count
 * apart from its total, and update() must run each frame to close the gap, redrawing heap and sign
 * together.
 */
import {
  BoxGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  InstancedMesh,
  LatheGeometry,
  Matrix4,
  Mesh,
  MeshLambertMaterial,
  TorusGeometry,
  Vector2,
} from 'three';
import { cutName } from '../../../../common/names';
import { clamp, range } from '../../../../common/numbers';
import { fittedText, heavyText, Painting, plate, tex } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { APPLE_RED, appleShape } from './effects';

type Layer = readonly [count: number, radius: number, y: number];

/** Apples in rings, from the bottom up. */
class Heap extends InstancedMesh {
  constructor(layers: readonly Layer[], depth = 1) {
    const spots = layers.flatMap(([count, radius, y]) =>
      range(0, count - 1).map((apple) => {
        // The height adds to the angle, so rings do not line up: y 0.1 turns a ring by 0.9
        // radians, y 0.2 by 1.8.
        const turn = (apple * 2 * Math.PI) / count + 9 * y;
        // In a ring of more than six every second apple sits at half the radius, filling the
        // middle: twelve at 0.42 become six there and six at 0.21.
        const out = radius * (count > 6 && apple % 2 ? 0.5 : 1);
        return new Matrix4().makeTranslation(out * Math.cos(turn), y, depth * out * Math.sin(turn));
      }),
    );
    super(appleShape(), new MeshLambertMaterial({ color: APPLE_RED, vertexColors: true }), spots.length);
    for (const [index, spot] of spots.entries()) this.setMatrixAt(index, spot);
    this.castShadow = true;
    this.frustumCulled = false;
  }

  show(apples: number): void {
    // Capacity is read from the matrices, since count itself shrinks and could not grow back. Part
    // of an apple shows as a whole one.
    this.count = clamp(Math.ceil(apples), 0, this.instanceMatrix.count);
    this.visible = this.count > 0;
  }
}

/**
 * These rings add up to 24 apples, the same number at which the scene's bank() stops tipping them
 * out one by one.
 */
const BASKET: readonly Layer[] = [
  [1, 0, 0.07],
  [6, 0.14, 0.1],
  [6, 0.17, 0.2],
  [5, 0.13, 0.28],
  [4, 0.09, 0.36],
  [2, 0.05, 0.44],
];
const CRATE: readonly Layer[] = [
  [12, 0.42, 0.3],
  [12, 0.4, 0.44],
  [6, 0.24, 0.57],
  [6, 0.1, 0.68],
];
/**
 * With 36 spots in the crate, a total of 7 shows 5 apples, and from 53 on the heap is full.
 */
const APPLES_A_SPOT = 1.5;

export class Basket extends Group {
  readonly rim = new MeshLambertMaterial({ color: '#fff' });
  readonly #apples = new Heap(BASKET);
  #load = 0;

  constructor() {
    super();
    const weave = tex(256, 64, (pen) => {
      // Two rows of 32 strands, each 8 pixels wide, fill the 256 by 64 tile. Even strands start 4
      // pixels lower than odd ones, which makes the weave: strand 33 is drawn at x 8, y 32.
      for (const strand of range(0, 63)) {
        pen.fillStyle = strand % 2 ? '#b97a38' : '#e0a95e';
        pen.fillRect((strand % 32) * 8, Math.floor(strand / 32) * 32 + (strand % 2 ? 0 : 4), 8, 28);
      }
    }).tiled(2, 1);
    const profile = [new Vector2(0.02, 0), new Vector2(0.18, 0), new Vector2(0.24, 0.1), new Vector2(0.28, 0.22)];
    const bowl = new Mesh(new LatheGeometry(profile, 18), new MeshLambertMaterial({ map: weave, side: DoubleSide }));
    const edge = new Mesh(new TorusGeometry(0.285, 0.034, 8, 20).rotateX(Math.PI / 2), this.rim);
    const cane = new MeshLambertMaterial({ color: '#9a6230' });
    const handle = new Mesh(new TorusGeometry(0.27, 0.022, 6, 16, Math.PI), cane);
    bowl.castShadow = true;
    this.add(bowl, placed(edge, 0, 0.22, 0), placed(handle, 0, 0.22, 0), this.#apples);
    this.scale.setScalar(1.25);
    // Goes through the setter to hide the heap, which starts out with all its apples showing.
    this.load = 0;
  }

  /** The apples in it; more than it can show still count. */
  get load(): number {
    return this.#load;
  }

  set load(apples: number) {
    this.#load = Math.max(0, apples);
    this.#apples.show(this.#load);
  }
}

export interface Owner {
  name: string;
  color: string;
}

/** What has been brought home, under its owner's name. */
export class Crate extends Group {
  total = 0;
  readonly #apples = new Heap(CRATE, 0.6);
  readonly #label = new Painting(512, 224);
  #shown = 0;
  #owner: Owner = { name: '', color: '#fff' };

  constructor() {
    super();
    const plank = (width: number, height: number, depth: number, x: number, y: number, z: number) =>
      new BoxGeometry(width, height, depth).translate(x, y, z);
    const boards = range(0, 2).flatMap((row) => [
      plank(1.05, 0.16, 0.04, 0, 0.1 + 0.18 * row, 0.34),
      plank(1.05, 0.16, 0.04, 0, 0.1 + 0.18 * row, -0.34),
      plank(0.04, 0.16, 0.68, 0.5, 0.1 + 0.18 * row, 0),
      plank(0.04, 0.16, 0.68, -0.5, 0.1 + 0.18 * row, 0),
    ]);
    const post = (x: number, z: number) => new CylinderGeometry(0.045, 0.045, 0.6, 6).translate(x, 0.3, z);
    const posts = [post(0.5, 0.33), post(-0.5, 0.33), post(0.5, -0.33), post(-0.5, -0.33)];
    const wood = new MeshLambertMaterial({ color: '#c8904f' });
    const sign = placed(plate(this.#label, 0.56), 0, 0.3, 0.42);
    sign.rotation.x = -0.25;
    this.add(merged([...boards, ...posts, plank(1, 0.04, 0.66, 0, 0.04, 0)], wood), this.#apples, sign);
  }

  /**
   * Sets both numbers, so a change of owner shows at once. To have it counted up, write total
   * alone.
   */
  belongTo(owner: Owner, total: number): void {
    this.#owner = owner;
    this.total = this.#shown = total;
    this.#draw();
  }

  /**
   * Leaves total and sign as they are. The next redraw would shrink the heap again, so call this
   * after belongTo().
   */
  fill(): void {
    this.#apples.show(Number.MAX_SAFE_INTEGER);
  }

  /** Counts up to the total. */
  update(dt: number): void {
    const gap = this.total - this.#shown;
    if (!gap) return;
    // Fast while the gap is wide, slower near the end, and capped so that a long frame cannot run
    // far past. From 0 to 10 with dt 0.1 it shows 7, 9.1, 9.8, and then snaps to 10. A falling
    // total works the same way.
    const step = Math.max(1, Math.abs(gap)) * Math.min(1, 7 * dt);
    this.#shown = Math.abs(gap) <= 0.5 ? this.total : this.#shown + Math.sign(gap) * step;
    this.#draw();
  }

  #draw(): void {
    const { name, color } = this.#owner;
    const count = Math.round(this.#shown);
    this.#apples.show(this.#shown / APPLES_A_SPOT);
    // The string names all that the sign depends on: owner, colour and the rounded count. The heap
    // above takes the unrounded one.
    this.#label.show(`${name} ${color} ${count}`, (pen) => {
      const sheet = (inset: number, height: number, fill: string) => {
        pen.fillStyle = fill;
        pen.beginPath();
        pen.roundRect(inset, inset, 512 - 2 * inset, height, 24);
        pen.fill();
      };
      // Painted back to front: the brown shows as a 10 pixel border round the cream, and the
      // owner's colour covers the top down to 88, behind the name.
      sheet(0, 224, '#4a2d14');
      sheet(10, 204, '#fff3d3');
      sheet(10, 78, color);
      fittedText(pen, cutName(name, 16).toUpperCase(), 256, 52, { px: 56, width: 450 });
      heavyText(pen, String(count), 256, 154, 112, '#17401a', false);
    });
  }
}
