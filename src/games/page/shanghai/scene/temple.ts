/*
 * Stacks the temple from simple shapes and lights it with the hour. The constructor climbs from
 * step to spire, keeping the current height in `foot` and the current breadth in `width`, and
 * sorts the shapes into walls, tiles, gilt and windows, each merged into one mesh with its own
 * material. Later only `light` acts on it, changing the lamp and the windows by the same level.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  LatheGeometry,
  type Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  PointLight,
  SphereGeometry,
  TorusGeometry,
  Vector2,
} from 'three';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { merged } from '../../../scene/shapes';
import type { Daylight } from './daylight';

const STOREYS = 5;
const RED = ['#6d0818', '#b01530'] as const;
const QUARTER = Math.PI / 2;

/** A four-sided roof whose eaves turn up. */
const roof = (reach: number): BufferGeometry =>
  new LatheGeometry(
    [
      [1, 0.14],
      [0.86, 0.02],
      [0.62, 0.2],
      [0.38, 0.52],
      [0.2, 0.95],
    ].map(([radius = 0, y = 0]) => new Vector2(radius * reach, y)),
    4,
  )
    .toNonIndexed()
    .rotateY(QUARTER / 2);

/** Five storeys at the end of the path. */
export class Temple extends Group {
  /** The tip of its spire, over its foot. */
  static readonly TOP = 14.25;
  readonly #windows: Mesh<BufferGeometry, MeshBasicMaterial>;
  readonly #light = new PointLight('#ffc46b', 0, 30, 1.5);

  constructor() {
    super();
    const walls: BufferGeometry[] = [];
    const tiles: BufferGeometry[] = [];
    const gilt: BufferGeometry[] = [];
    const windows: BufferGeometry[] = [];
    // Three steps of half a unit, from 12 by 8 to 8 by 5.2; their top is the 1.5 at which the
    // storeys begin.
    for (const step of range(0, 2)) {
      const block = new BoxGeometry(12 - 2 * step, 0.5, 8 - 1.4 * step);
      walls.push(painted(block, '#b5ab93', '#ddd5bf').translate(0, 0.25 + 0.5 * step, 0));
    }
    let foot = 1.5;
    let width = 6;
    // The storeys stand at 1.5, 4.25, 6.2, 8.15 and 10.1, each 0.8 as wide as the one below, and
    // `foot` ends at 12.05.
    for (const storey of range(0, STOREYS - 1)) {
      const height = storey ? 1.4 : 2.2;
      const top = foot + height;
      const reach = 0.78 * width;
      walls.push(
        painted(new BoxGeometry(0.62 * width, height, 0.62 * width), ...RED).translate(0, foot + height / 2, 0),
      );
      for (const side of range(0, 3)) {
        const turn = side * QUARTER;
        for (const aside of [-1, 0, 1]) {
          // A hair outside the wall, which ends at 0.31 of the width; in one plane the two would
          // flicker.
          const pane = new PlaneGeometry(0.13 * width, 0.55 * height).translate(
            0.19 * width * aside,
            foot + 0.46 * height,
            0.312 * width,
          );
          windows.push(pane.rotateY(turn));
        }
        for (const aside of [-1, 1]) {
          const pillar = new CylinderGeometry(0.022 * width, 0.022 * width, height, 6);
          gilt.push(pillar.translate(0.31 * width * aside, foot + height / 2, 0.31 * width).rotateY(turn));
        }
        // Built on the x axis, then turned an extra eighth of a circle, since the roof's corners
        // lie between the sides.
        const tip = new ConeGeometry(0.1, 0.6, 6).rotateZ(-0.7).translate(reach + 0.12, top + 0.34, 0);
        gilt.push(tip.rotateY(turn + QUARTER / 2));
      }
      tiles.push(roof(reach).translate(0, top - 0.02, 0));
      // Four segments make the ring a square, which is laid flat and turned to match the roof.
      const edge = new TorusGeometry(reach * 0.985, 0.05, 5, 4).rotateX(QUARTER).rotateY(QUARTER / 2);
      gilt.push(edge.translate(0, top + 0.13, 0));
      foot = top + 0.55;
      width *= 0.8;
    }
    // `TOP` is the last `foot`, 12.05, plus the spire's 2.2, so it has to follow any change to the
    // storeys' heights.
    gilt.push(new CylinderGeometry(0.05, 0.12, 2.2, 8).translate(0, Temple.TOP - 1.1, 0));
    for (const [ball, over] of [0.5, 1, 1.4].entries()) {
      gilt.push(new SphereGeometry(0.24 - 0.05 * ball, 10, 8).translate(0, Temple.TOP - 2.2 + over, 0));
    }
    const gold = { color: '#d4a017', metalness: 0.9, roughness: 0.25, emissive: '#3a2a00', emissiveIntensity: 0.4 };
    const plain = (shapes: BufferGeometry[]) => shapes.map((shape) => shape.deleteAttribute('uv'));
    this.#windows = merged(windows, new MeshBasicMaterial());
    this.#windows.castShadow = false;
    this.#light.position.set(0, 4, 4);
    this.add(
      merged(walls, new MeshStandardMaterial({ vertexColors: true, roughness: 0.7 })),
      merged(
        plain(tiles),
        new MeshStandardMaterial({
          color: '#20242a',
          metalness: 0.2,
          roughness: 0.55,
          flatShading: true,
          side: DoubleSide,
        }),
      ),
      merged(plain(gilt), new MeshStandardMaterial(gold)),
      this.#windows,
      this.#light,
    );
  }

  /** Lights its lamps. */
  light({ levels: { temple } }: Daylight): void {
    this.#light.intensity = 6 * temple;
    // `set` comes first, since the scaling works in place and would pile up. The factor runs from
    // 0.35 to 0.9, so the windows stay visible with the lamps out.
    this.#windows.material.color.set('#ffc061').multiplyScalar(0.35 + 0.55 * temple);
  }
}
