import {
  type BufferGeometry,
  CircleGeometry,
  Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Texture,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { painted } from '../../../scene/loft';
import { GOLD, type Part } from '../robot';
import { robotBody } from './body';
import { PIVOTS, RECIPES, type Recipe } from './parts';
import { assemble, type Bit, glassy } from './toys';

type Eyes = NonNullable<Recipe['eyes']>;

function eyeball({ gap, y, z, size, tilt = 0, x = 0 }: Eyes, awake: boolean): BufferGeometry {
  const disc = (radius: number, color: string, [dx, dy, dz]: readonly number[], arc = 2 * Math.PI) =>
    painted(new CircleGeometry(radius * size, 22, 0, arc).toNonIndexed(), color).translate(
      (dx ?? 0) * size,
      (dy ?? 0) * size,
      (dz ?? 0) * size,
    );
  return mergeGeometries(
    [-gap, gap].map((side) =>
      mergeGeometries([
        disc(1.12, '#1d2733', [0, 0, 0]),
        disc(1, '#ffffff', [0, 0, 0.04]),
        disc(0.6, '#1d2733', [0, awake ? -0.05 : -0.3, 0.08]),
        disc(0.2, '#ffffff', [0.2, awake ? 0.18 : -0.2, 0.12]),
        ...(awake ? [] : [disc(1.14, '#8d9aa1', [0, -0.08, 0.16], Math.PI)]),
      ])
        .rotateX(tilt)
        .translate(x + side, y, z),
    ),
  );
}

/** What a fitted part is made of. */
export interface Fitted extends Part {
  group: Group;
  /** Whatever turns or swims in it. */
  moving: Mesh | undefined;
  eyes: Mesh | undefined;
}

/** Makes robot parts. They share their shapes and materials, so that a full workshop stays light. */
export class Wardrobe {
  /** Measured once, since all robots have it. */
  readonly body = robotBody();
  readonly #shapes = new Map<string, BufferGeometry | null>();
  readonly #polish: readonly Material[];
  readonly #matt = new MeshStandardMaterial({ vertexColors: true, roughness: 0.7 });
  readonly #eyes = new MeshBasicMaterial({ vertexColors: true, toneMapped: false });
  readonly #glass = new MeshStandardMaterial({
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    roughness: 0.08,
  });

  constructor(readonly mirror: Texture) {
    const made = (roughness: number, metalness: number, envMapIntensity: number, emissive = '#000') =>
      new MeshStandardMaterial({ vertexColors: true, envMap: mirror, roughness, metalness, envMapIntensity, emissive });
    const plain = made(0.55, 0.04, 0.35);
    this.#polish = [plain, plain, made(0.16, 0.55, 1.3), made(0.2, 1, 1.5, '#4a2c00')];
    this.#glass.envMap = mirror;
  }

  #shape(key: string, make: () => BufferGeometry | null): BufferGeometry | null {
    const known = this.#shapes.get(key);
    if (known !== undefined) return known;
    const shape = make();
    this.#shapes.set(key, shape);
    return shape;
  }

  material(shine: number): Material {
    return this.#polish[shine] ?? this.#matt;
  }

  get matt(): Material {
    return this.#matt;
  }

  make({ style, shine }: Part, player: string, awake: boolean): Fitted {
    const gold = shine === GOLD;
    let recipe: Recipe | undefined;
    const cook = () => (recipe ??= RECIPES[style]?.() ?? { bits: [] });
    const key = `${style} ${gold ? 'gold' : player}`;
    const group = new Group();
    const add = (shape: BufferGeometry | null, material: Material) => {
      if (!shape) return undefined;
      const mesh = new Mesh(shape, material);
      mesh.castShadow = mesh.receiveShadow = material !== this.#glass && material !== this.#eyes;
      group.add(mesh);
      return mesh;
    };
    const dressed = (bits: readonly Bit[] = [], layer: 'polished' | 'fixed') => assemble(bits, { gold, player })[layer];
    const material = this.material(shine);
    add(
      this.#shape(`${key} body`, () => dressed(cook().bits, 'polished')),
      material,
    );
    add(
      this.#shape(`${style} fixed`, () => dressed(cook().bits, 'fixed')),
      this.#matt,
    );
    const moved = this.#shape(`${key} moving`, () => dressed(cook().moving, 'polished'));
    const swims = this.#shape(`${style} swims`, () => dressed(cook().moving, 'fixed'));
    const moving = add(moved ?? swims, moved ? material : this.#matt);
    if (moving) moving.position.y = PIVOTS[style] ?? 0;
    add(
      this.#shape(`${style} glass`, () => {
        const { glass } = cook();
        return glass ? glassy(glass) : null;
      }),
      this.#glass,
    );
    const eyes = add(this.#eyeShape(style, awake), this.#eyes);
    return { style, shine, group, moving, eyes };
  }

  /** Opens or closes a head's eyes. */
  look({ eyes, style }: Fitted, awake: boolean): void {
    const shape = eyes && this.#eyeShape(style, awake);
    if (shape) eyes.geometry = shape;
  }

  #eyeShape(style: number, awake: boolean): BufferGeometry | null {
    return this.#shape(`${style} eyes ${awake}`, () => {
      const eyes = RECIPES[style]?.().eyes;
      return eyes ? eyeball(eyes, awake) : null;
    });
  }
}
