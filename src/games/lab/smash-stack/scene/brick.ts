/*
 * Builds the wooden and golden bricks and draws all of one kind in a single call. Shapes are
 * modelled once, facing +z with their foot at height 0, and a matrix per brick puts them in place.
 * A frame calls `begin`, then `draw` for each brick, then `end`; the count starts again from zero
 * each time.
 */
import {
  type BufferGeometry,
  Color,
  DynamicDrawUsage,
  ExtrudeGeometry,
  Float32BufferAttribute,
  InstancedMesh,
  type Matrix4,
  MeshStandardMaterial,
  Shape,
  Vector2,
} from 'three';
import { mergeGeometries, toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import { BED_RADIANS } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { tex } from '../../../scene/painting';
import { BRICK } from './layout';

/**
 * The bevel grows outwards from the outline, so the outline is drawn this much smaller on all
 * sides to keep the block at its `BRICK` size.
 */
const EDGE = 0.055;
/**
 * An angle in radians, not a length: it is taken off each block's share of the ring.
 */
const GAP = 0.018;

/** A block of the ring, rounded at every edge, that faces +z. */
function block(): BufferGeometry {
  const half = (BED_RADIANS - GAP) / 2;
  const [inner, outer] = [BRICK.inner + EDGE, BRICK.outer - EDGE];
  const corner = (radius: number, side: number): [number, number] => {
    // Dividing by the radius turns the bevel into an angle, so the inset has the same length on
    // the inner and the outer arc.
    const angle = side * (half - EDGE / radius);
    // The minus makes up for the rotation at the end, which turns the outline's -y into +z and its
    // depth into height.
    return [radius * Math.sin(angle), -radius * Math.cos(angle)];
  };
  const outline = new Shape();
  const arc = (radius: number, from: number, to: number) => {
    for (const step of range(0, 4)) outline.lineTo(...corner(radius, from + ((to - from) * step) / 4));
  };
  outline.moveTo(...corner(outer, -1));
  arc(outer, -1, 1);
  arc(inner, 1, -1);
  // Depth plus two bevels comes to exactly `BRICK.tall`. The bevel starts below zero, so the shape
  // is lifted by `EDGE` first.
  const shape = new ExtrudeGeometry(outline, {
    depth: BRICK.tall - 2 * EDGE,
    bevelSize: EDGE,
    bevelThickness: EDGE,
    bevelSegments: 2,
    steps: 1,
  });
  return toCreasedNormals(shape.translate(0, 0, EDGE).rotateX(-Math.PI / 2), 0.9);
}

function star(): BufferGeometry {
  const outline = new Shape(
    range(0, 9).map((point) => {
      // Even points lie on the outer radius and odd ones on the inner, which gives five tips, the
      // first pointing up.
      const [angle, radius] = [(point * Math.PI) / 5, point % 2 ? 0.1 : 0.22];
      return new Vector2(radius * Math.sin(angle), radius * Math.cos(angle));
    }),
  );
  const shape = new ExtrudeGeometry(outline, {
    depth: 0.02,
    bevelSize: 0.012,
    bevelThickness: 0.012,
    bevelSegments: 1,
  });
  return toCreasedNormals(shape.translate(0, BRICK.tall / 2, BRICK.outer + 0.005), 0.5);
}

function coloured(shape: BufferGeometry, color: string): BufferGeometry {
  const { r, g, b } = new Color(color);
  const { count } = shape.getAttribute('position');
  // Writes one colour per vertex into the given shape itself. Both golden parts need this
  // attribute, as geometries only merge when their attributes match.
  return shape.setAttribute(
    'color',
    new Float32BufferAttribute(
      range(1, count).flatMap(() => [r, g, b]),
      3,
    ),
  );
}

const grain = () => {
  const random = seededRandom(5);
  return tex(256, 256, (pen) => {
    pen.fillStyle = '#fff';
    pen.fillRect(0, 0, 256, 256);
    for (const line of range(1, 70)) {
      const y = 256 * random();
      pen.strokeStyle = line % 3 ? 'rgba(110, 60, 20, 0.13)' : 'rgba(255, 255, 255, 0.5)';
      pen.lineWidth = 1 + 2 * random();
      pen.beginPath();
      pen.moveTo(0, y);
      // Each line ends at the height where it began, so the grain meets itself when the picture is
      // repeated sideways.
      pen.bezierCurveTo(80, y + 14 * random(), 170, y - 14 * random(), 256, y);
      pen.stroke();
    }
  }).tiled();
};

/** Every block of one kind, wherever it is, in one call. */
export class Blocks extends InstancedMesh<BufferGeometry, MeshStandardMaterial> {
  constructor(shape: BufferGeometry, material: MeshStandardMaterial, capacity: number) {
    super(shape, material, capacity);
    this.instanceMatrix.setUsage(DynamicDrawUsage);
    // Creates the colour buffer before the first render, so that the material is compiled with
    // colours per instance.
    this.setColorAt(0, new Color());
    // The bricks move every frame, so bounds worked out once would be out of date and could hide
    // blocks that are in view.
    this.frustumCulled = false;
    this.castShadow = this.receiveShadow = true;
  }

  begin(): void {
    this.count = 0;
  }

  draw(matrix: Matrix4, color: Color): void {
    // `instanceMatrix.count` is the capacity, while `count` is what has been drawn so far. Blocks
    // over the limit are left out without an error.
    if (this.count >= this.instanceMatrix.count) return;
    this.setMatrixAt(this.count, matrix);
    this.setColorAt(this.count++, color);
  }

  end(): void {
    // Without these marks the graphics card would keep showing the matrices and colours of an
    // earlier frame.
    this.instanceMatrix.needsUpdate = true;
    if (this.instanceColor) this.instanceColor.needsUpdate = true;
  }
}

export const woodenBlocks = (capacity: number): Blocks =>
  new Blocks(block(), new MeshStandardMaterial({ map: grain(), roughness: 0.46 }), capacity);

export function goldenBlocks(capacity: number): Blocks {
  const shape = mergeGeometries([coloured(block(), '#ffa408'), coloured(star(), '#fffbe0')]);
  const gold = new MeshStandardMaterial({ vertexColors: true, roughness: 0.28, metalness: 0.2 });
  // White leaves the tint to the vertex colours, which the shader change below multiplies in. The
  // scene varies only the strength.
  gold.emissive.set('#fff');
  // It glows in its own colours, so that the star stays pale.
  gold.onBeforeCompile = (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <emissivemap_fragment>',
      'totalEmissiveRadiance *= vColor.rgb;',
    );
  };
  return new Blocks(shape, gold, capacity);
}
