/*
 * Turns a part's style and shine into a group of up to five meshes: body, fixed bits, a moving
 * bit, glass and eyes. Recipes supply the bits, `assemble` and `glassy` merge them, and the merged
 * shape goes into one map under a key, so that the next part of the same look takes it from there.
 * Materials are shared as well, so changing one shows on each part that wears it. `look` later
 * swaps the eye shape of a finished part, out of the same map.
 */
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
import { shadowed } from '../../../scene/shapes';
import { GOLD, type Part, SHINY } from '../robot';
import { robotBody } from './body';
import { PIVOTS, RECIPES, type Recipe } from './parts';
import { assemble, type Bit, box, glassy, hoop, pill, rod } from './toys';

type Eyes = NonNullable<Recipe['eyes']>;

/**
 * Each eye is a stack of flat discs, each a little further forward in z so that it covers the one
 * behind. Asleep, the pupil and its glint drop, and a half disc of radius 1.14 hides the top half
 * of the 1.12 rim. The tilt comes before the move, so each eye leans about its own middle.
 */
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

/** Where a jetpack's two tanks are: seen from the front, over the shoulders. */
const SIDES = [-0.34, 0.34];

/** From the nozzle down, in every colour. */
const FIRE = ['#ffffff', '#b06cff', '#33b4ff', '#3ddc84', '#ffd400', '#ff4d4d'];
const FIRE_LENGTH = 0.45;

function flame(x: number): BufferGeometry[] {
  // Six colours make five bands of 0.09 each, narrowing from 0.073 to 0.005. A band starts in the
  // colour the one above ended with, so no seam shows. The top lies at y = 0, so scaling y
  // stretches the flame downwards from the nozzle.
  const bands = FIRE.length - 1;
  const width = (band: number) => 0.005 + 0.068 * (1 - band / bands);
  return FIRE.slice(1).map((color, band) => {
    const shape = rod(width(band), width(band + 1), FIRE_LENGTH / bands, 10).toNonIndexed();
    return painted(shape.translate(x, (-FIRE_LENGTH * (band + 0.5)) / bands, 0), color, FIRE[band]);
  });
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
  /**
   * By key. Null is remembered too and means that the style has no such shape; undefined means
   * that nobody has asked yet.
   */
  readonly #shapes = new Map<string, BufferGeometry | null>();
  /**
   * Indexed by a part's shine. The first two entries are the same material.
   */
  readonly #polish: readonly Material[];
  readonly #matt = new MeshStandardMaterial({ vertexColors: true, roughness: 0.7 });
  readonly #eyes = new MeshBasicMaterial({ vertexColors: true, toneMapped: false });
  /**
   * Glass writes no depth, so it can't hide what is drawn after it, such as something behind or
   * inside it.
   */
  readonly #glass = new MeshStandardMaterial({
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    roughness: 0.08,
  });

  /** A disc in its robot's own paint. */
  readonly stand = painted(rod(0.44, 0.48, 0.05, 32).toNonIndexed().translate(0, -0.026, 0), '#fff');
  readonly #pack = assemble([
    ...SIDES.flatMap((x): Bit[] => [
      ['red', pill(0.1, 0.32).translate(x, 0.06, 0)],
      ['yellow', hoop(0.1, 0.024).translate(x, 0.19, 0)],
      ['metal', rod(0.05, 0.085, 0.08).translate(x, -0.17, 0)],
    ]),
    ['dark', box(0.66, 0.07, 0.06).translate(0, 0.08, 0.02)],
  ]).polished;
  readonly #fire = mergeGeometries(SIDES.flatMap(flame));
  readonly #flame = new MeshBasicMaterial({ vertexColors: true, toneMapped: false });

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

  /** Hidden until it has been won. */
  jetpack(): { pack: Group; flames: Mesh } {
    // The nozzles end at -0.21, so the fire begins just inside them.
    const flames = new Mesh(this.#fire, this.#flame);
    flames.position.y = -0.2;
    const pack = new Group().add(flames);
    if (this.#pack) pack.add(shadowed(new Mesh(this.#pack, this.#polish[SHINY])));
    pack.visible = false;
    return { pack, flames };
  }

  make({ style, shine }: Part, player: string, awake: boolean): Fitted {
    const gold = shine === GOLD;
    let recipe: Recipe | undefined;
    // Runs the recipe at most once in a call of `make`, and not at all when the map has every
    // shape. An unknown style gives no bits and so an empty group.
    const cook = () => (recipe ??= RECIPES[style]?.() ?? { bits: [] });
    // Gold replaces the player's colour, so all gold parts of a style share one shape. Other
    // shines differ by material alone and need no key of their own.
    const key = `${style} ${gold ? 'gold' : player}`;
    const group = new Group();
    const add = (shape: BufferGeometry | null, material: Material) => {
      if (!shape) return undefined;
      const mesh = new Mesh(shape, material);
      // `Robot.fit` reads `receiveShadow` as the sign that a mesh may cast, so glass and eyes must
      // stay without it.
      mesh.castShadow = mesh.receiveShadow = material !== this.#glass && material !== this.#eyes;
      group.add(mesh);
      return mesh;
    };
    const dressed = (bits: readonly Bit[] = [], layer: 'polished' | 'fixed') => assemble(bits, { gold, player })[layer];
    const material = this.#polish[shine] ?? this.#matt;
    add(
      this.#shape(`${key} body`, () => dressed(cook().bits, 'polished')),
      material,
    );
    // No player or gold in this key, because fixed roles have the same colours on each robot.
    add(
      this.#shape(`${style} fixed`, () => dressed(cook().bits, 'fixed')),
      this.#matt,
    );
    const moved = this.#shape(`${key} moving`, () => dressed(cook().moving, 'polished'));
    const swims = this.#shape(`${style} swims`, () => dressed(cook().moving, 'fixed'));
    // One mesh moves: the polished bits if there are any, otherwise the fixed ones.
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
    // Only the geometry changes hands. The old one stays in the map for other heads, so it must
    // not be disposed of here.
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
