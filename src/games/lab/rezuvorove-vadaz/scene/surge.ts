import { BufferGeometry, Color, DoubleSide, Float32BufferAttribute, Mesh, MeshLambertMaterial } from 'three';
import { CASTLE } from './layout';

const SIDES = 44;
/** To both sides of straight out to sea, in radians. */
export const SPAN = 1.02;
/** Across the wave, its crest curling towards where it goes: forwards, up, and the colour. */
const PROFILE: readonly (readonly [number, number, string])[] = [
  [-1.7, 0, '#4fd0d6'],
  [-1.1, 0.3, '#2fb4cf'],
  [-0.5, 0.75, '#2aa3cc'],
  [0, 1, '#7fe6ea'],
  [0.3, 1.04, '#ffffff'],
  [0.46, 0.86, '#ffffff'],
  [0.28, 0.6, '#a8f2f2'],
  [0.16, 0.3, '#49c9d8'],
  [0.5, 0.06, '#ffffff'],
  [0.95, 0.02, '#ffffff'],
];

/** A wave in an arc about the castle, as wide as all four lanes. */
export class Surge extends Mesh<BufferGeometry, MeshLambertMaterial> {
  readonly #places: Float32BufferAttribute;

  constructor() {
    const rows = PROFILE.length;
    const colors: number[] = [];
    const index: number[] = [];
    for (let side = 0; side <= SIDES; side++) {
      for (const [row, [, , code]] of PROFILE.entries()) {
        const { r, g, b } = new Color(code);
        colors.push(r, g, b);
        if (side === SIDES || row === rows - 1) continue;
        const at = side * rows + row;
        index.push(at, at + 1, at + rows, at + 1, at + rows + 1, at + rows);
      }
    }
    const places = new Float32BufferAttribute(new Float32Array(3 * rows * (SIDES + 1)), 3);
    const shape = new BufferGeometry().setAttribute('position', places).setIndex(index);
    shape.setAttribute('color', new Float32BufferAttribute(colors, 3));
    super(
      shape,
      new MeshLambertMaterial({ vertexColors: true, side: DoubleSide, transparent: true, emissive: '#1a5a66' }),
    );
    this.#places = places;
    this.position.copy(CASTLE);
    this.frustumCulled = false;
    this.visible = false;
  }

  /** `ahead` is -1 on its way in, and 1 on its way out to sea. */
  set(radius: number, height: number, ahead: number, t: number): void {
    let at = 0;
    for (let side = 0; side <= SIDES; side++) {
      const share = (2 * side) / SIDES - 1;
      const angle = SPAN * share;
      const tall = height * (1 - share ** 6) * (0.88 + 0.16 * Math.sin(9 * angle + 5 * t));
      for (const [forwards, up] of PROFILE) {
        const reach = Math.max(
          0.2,
          radius + ahead * forwards * (0.35 + 0.65 * height) + 0.1 * Math.sin(13 * angle + 3 * t),
        );
        this.#places.setXYZ(at++, reach * Math.sin(angle), 0.04 + up * tall, -reach * Math.cos(angle));
      }
    }
    this.#places.needsUpdate = true;
    this.geometry.computeVertexNormals();
  }
}
