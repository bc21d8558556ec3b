/*
 * Grows trees, bushes and grass as instanced meshes, one for each planting. A shape is modelled
 * once in pale vertex colours, and `Planted` sets copies of it on the given spots, each with its
 * own turn, size and hue. three multiplies a copy's colour with the vertex colours, which is why
 * the shapes stay pale. Chance comes from the `random` passed in, so an equal source repeats the
 * same planting.
 */
import {
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  ConeGeometry,
  CylinderGeometry,
  DoubleSide,
  Euler,
  IcosahedronGeometry,
  InstancedMesh,
  Matrix4,
  MeshLambertMaterial,
  PlaneGeometry,
  Quaternion,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { Random } from '../../../common/random';
import { lerp } from '../easing';
import { lumpy, painted, type Wind } from '../loft';

/** Where something grows, and how big it is there. */
export interface Spot {
  x: number;
  z: number;
  /**
   * On the ground plane, 0, unless told; `size` is 1 unless told.
   */
  y?: number;
  size?: number;
}

/** A belt of trees across the picture, from `z` backwards. */
export const belt = (z: number, count: number, width: number, size: number, random: Random): Spot[] =>
  Array.from({ length: count }, (_, tree) => ({
    x: ((tree + 0.2 + 0.6 * random()) / count - 0.5) * width,
    z: z - 5 * random(),
    size: size * (0.8 + 0.4 * random()),
  }));

/**
 * Merging needs all shapes indexed or none. Cylinders, cones and planes have an index and
 * icosahedra don't, so it is dropped everywhere. The shapes must also agree on having vertex
 * colours, so paint all of them before joining, or none.
 */
const join = (...shapes: BufferGeometry[]): BufferGeometry =>
  mergeGeometries(shapes.map((shape) => (shape.index ? shape.toNonIndexed() : shape)));

function crown(x: number, y: number, z: number, radius: number, seed: number): BufferGeometry {
  return lumpy(new IcosahedronGeometry(1, 1), 0.16, seed)
    .scale(radius, radius * 0.86, radius)
    .translate(x, y, z);
}

/**
 * A cylinder is centred on its middle. Raised by half its height it stands on 0, so scaling a tree
 * keeps its foot on the ground.
 */
const trunk = (height: number, radius: number): BufferGeometry =>
  painted(new CylinderGeometry(radius * 0.6, radius, height, 6).translate(0, height / 2, 0), '#6b4a32', '#8a6344');

/** One unit wide or so, their crowns pale: each tree gives them its own green. */
const SHAPES = {
  // The three crowns are joined before painting, so that the shading runs over them as one.
  round: () =>
    join(
      trunk(1.1, 0.13),
      painted(
        join(crown(0, 1.75, 0, 0.95, 1), crown(0.62, 1.4, 0.2, 0.6, 2), crown(-0.6, 1.45, -0.1, 0.62, 3)),
        '#7f8f86',
        '#ffffff',
      ),
    ),
  // Tiers are 1.25 high but only 0.72 apart, so they overlap by 0.53, while their radii shrink
  // from 0.86 to 0.64 and 0.42. Turning each by its number in radians keeps their edges from
  // lining up.
  pine: () =>
    join(
      trunk(0.6, 0.12),
      ...[0, 1, 2].map((tier) =>
        painted(
          new ConeGeometry(0.86 - 0.22 * tier, 1.25, 8).rotateY(tier).translate(0, 1.1 + 0.72 * tier, 0),
          '#a8b5aa',
          '#ffffff',
        ),
      ),
    ),
  poplar: () =>
    join(trunk(0.8, 0.1), painted(crown(0, 0, 0, 0.5, 4).scale(1, 3.1, 1).translate(0, 2, 0), '#b0bcb0', '#ffffff')),
  bush: () => painted(join(crown(0, 0.35, 0, 0.55, 5), crown(0.45, 0.25, 0.1, 0.4, 6)), '#a8b5aa', '#ffffff'),
};

/**
 * Scratch values shared by all plantings and overwritten for each copy, so nothing may hold on to
 * them.
 */
const place = { at: new Vector3(), turn: new Quaternion(), size: new Vector3(), spin: new Euler() };

/** Copies of one shape, each turned and sized by chance and coloured between two, drawn in one call. */
export class Planted extends InstancedMesh<BufferGeometry, MeshLambertMaterial> {
  /**
   * Each copy's place between the two colours, from 0 to 1. Kept so that `paint` can recolour the
   * planting, for another season say, without shuffling which copies are lighter.
   */
  readonly #hues: number[] = [];

  constructor(
    shape: BufferGeometry,
    material: MeshLambertMaterial,
    spots: readonly Spot[],
    colours: readonly [ColorRepresentation, ColorRepresentation],
    random: Random,
  ) {
    super(shape, material, spots.length);
    const matrix = new Matrix4();
    for (const [index, { x, z, y = 0, size = 1 }] of spots.entries()) {
      place.at.set(x, y, z);
      place.turn.setFromEuler(place.spin.set(0, 2 * Math.PI * random(), 0));
      // The height varies on its own, then the whole copy: at a size of 1 the height ends up
      // between about 0.75 and 1.36. Each spot takes four numbers from `random`, for turn, height,
      // size and hue; another order would change the planting.
      place.size.set(1, lerp(0.88, 1.18, random()), 1).multiplyScalar(size * lerp(0.85, 1.15, random()));
      this.setMatrixAt(index, matrix.compose(place.at, place.turn, place.size));
      this.#hues.push(random());
    }
    this.paint(colours);
    // Has to follow the matrices, as the sphere spans all the copies and decides when the planting
    // is culled.
    this.computeBoundingSphere();
  }

  /** Gives each copy its own colour between the two. */
  paint(colours: readonly [ColorRepresentation, ColorRepresentation]): void {
    const [from, to] = colours.map((colour) => new Color(colour)) as [Color, Color];
    for (const [index, hue] of this.#hues.entries()) this.setColorAt(index, new Color().lerpColors(from, to, hue));
    // The first `setColorAt` creates this attribute, so without any spots there is none.
    if (this.instanceColor) this.instanceColor.needsUpdate = true;
  }
}

export function trees(
  kind: keyof typeof SHAPES,
  spots: readonly Spot[],
  colours: readonly [ColorRepresentation, ColorRepresentation],
  random: Random,
): Planted {
  const material = new MeshLambertMaterial({ vertexColors: true, flatShading: true });
  return new Planted(SHAPES[kind](), material, spots, colours, random);
}

/** A tuft of bent blades, one unit high. */
function tuft(blades: number, spread: number): BufferGeometry {
  return join(
    ...Array.from({ length: blades }, (_, blade) => {
      const angle = (2 * Math.PI * blade) / blades;
      // Three segments give rows at 0, 1/3, 2/3 and 1, enough to bend the blade.
      const leaf = new PlaneGeometry(0.16, 1, 1, 3).translate(0, 0.5, 0);
      const corners = leaf.getAttribute('position');
      // Narrows and bends by the square of the height: two thirds up, a blade keeps about 58% of
      // its width, and at the tip 5%, pushed out by the full `spread`.
      for (let i = 0; i < corners.count; i++) {
        const y = corners.getY(i);
        corners.setX(i, corners.getX(i) * (1 - y * y * 0.95));
        corners.setZ(i, spread * y * y);
      }
      // The turn takes the bend towards the same side as the shift, so blades lean outwards from
      // the middle.
      leaf.rotateY(angle).translate(0.12 * Math.sin(angle), 0, 0.12 * Math.cos(angle));
      // Heights differ from blade to blade, between half and full.
      leaf.scale(1, 0.75 + 0.25 * Math.cos(2.4 * blade), 1);
      return painted(leaf, '#6f7f5a', '#ffffff');
    }),
  );
}

/** Grass that moves with the wind. `size` of a spot is its height. */
export function grass(
  spots: readonly Spot[],
  colours: readonly [ColorRepresentation, ColorRepresentation],
  wind: Wind,
  random: Random,
): Planted {
  const material = wind.blow(new MeshLambertMaterial({ vertexColors: true, side: DoubleSide }), 0.09);
  const shape = tuft(6, 0.42);
  // Lit from above on both sides, as a lawn is, or half the blades would be black.
  const normals = shape.getAttribute('normal');
  for (let i = 0; i < normals.count; i++) normals.setXYZ(i, 0, 1, 0.2);
  return new Planted(shape, material, spots, colours, random);
}
