// Bodies built in code: animals, and whatever else is round and has colours of its own.
import {
  BufferAttribute,
  BufferGeometry,
  CatmullRomCurve3,
  Color,
  type ColorRepresentation,
  type MeshLambertMaterial,
  Vector3,
} from 'three';
import { lerp } from './easing';

/** One cross-section of a body: where its middle lies, how wide and high it is, and its colour. */
export type Section = readonly [
  x: number,
  y: number,
  z: number,
  halfWidth: number,
  halfHeight: number,
  colour: ColorRepresentation,
];

interface Fineness {
  around?: number;
  /** Rings between two sections. */
  between?: number;
}

const UP = new Vector3(0, 1, 0);

/** A closed body through its sections, which should run mostly along z, like an animal from tail to nose. */
export function loft(sections: readonly Section[], { around = 10, between = 3 }: Fineness = {}): BufferGeometry {
  const spine = new CatmullRomCurve3(sections.map(([x, y, z]) => new Vector3(x, y, z)));
  const sizes = new CatmullRomCurve3(sections.map(([, , , width, height]) => new Vector3(width, height, 0)));
  const colours = sections.map((section) => new Color(section[5]));
  const rings = (sections.length - 1) * between;
  const positions: number[] = [];
  const paint: number[] = [];
  const [side, up, point, colour] = [new Vector3(1, 0, 0), new Vector3(), new Vector3(), new Color()];
  for (let ring = 0; ring <= rings; ring++) {
    const share = ring / rings;
    const middle = spine.getPoint(share);
    const along = spine.getTangent(share);
    // A spine that points straight up keeps the side that it had.
    if (Math.abs(along.y) < 0.98) side.crossVectors(UP, along).normalize();
    up.crossVectors(along, side);
    const { x: halfWidth, y: halfHeight } = sizes.getPoint(share);
    const from = Math.min(sections.length - 2, Math.floor(ring / between));
    colour.lerpColors(colours[from] as Color, colours[from + 1] as Color, ring / between - from);
    for (let corner = 0; corner < around; corner++) {
      const angle = (2 * Math.PI * corner) / around;
      point
        .copy(middle)
        .addScaledVector(side, Math.max(0, halfWidth) * Math.cos(angle))
        .addScaledVector(up, Math.max(0, halfHeight) * Math.sin(angle));
      positions.push(point.x, point.y, point.z);
      paint.push(colour.r, colour.g, colour.b);
    }
  }
  const index: number[] = [];
  for (let ring = 0; ring < rings; ring++) {
    for (let corner = 0; corner < around; corner++) {
      const a = ring * around + corner;
      const b = ring * around + ((corner + 1) % around);
      index.push(a, b, a + around, b, b + around, a + around);
    }
  }
  for (const [first, turn] of [
    [0, -1],
    [rings * around, 1],
  ] as const) {
    for (let corner = 1; corner < around - 1; corner++) {
      const [b, c] = turn > 0 ? [corner, corner + 1] : [corner + 1, corner];
      index.push(first, first + b, first + c);
    }
  }
  const body = new BufferGeometry().setIndex(index);
  body.setAttribute('position', new BufferAttribute(new Float32Array(positions), 3));
  body.setAttribute('color', new BufferAttribute(new Float32Array(paint), 3));
  body.computeVertexNormals();
  return body;
}

/** Colours a shape, from its foot to its top when two are given. Painted shapes can be `merged`. */
export function painted(shape: BufferGeometry, foot: ColorRepresentation, top = foot): BufferGeometry {
  shape.computeBoundingBox();
  const { min = { y: 0 }, max = { y: 1 } } = shape.boundingBox ?? {};
  const position = shape.getAttribute('position');
  const colours = new Float32Array(3 * position.count);
  const [low, high, mixed] = [new Color(foot), new Color(top), new Color()];
  for (let corner = 0; corner < position.count; corner++) {
    const height = (position.getY(corner) - min.y) / (max.y - min.y || 1);
    mixed.lerpColors(low, high, height).toArray(colours, 3 * corner);
  }
  shape.deleteAttribute('uv');
  return shape.setAttribute('color', new BufferAttribute(colours, 3));
}

/** Pushes every corner of a shape a little in or out, always the same way, so that no two sides look turned on a lathe. */
export function lumpy(shape: BufferGeometry, reach: number, seed = 0): BufferGeometry {
  const position = shape.getAttribute('position');
  const corner = new Vector3();
  for (let i = 0; i < position.count; i++) {
    corner.fromBufferAttribute(position, i);
    const wave =
      Math.sin(corner.x * 5.1 + seed) + Math.sin(corner.y * 6.3 + 2 * seed) + Math.sin(corner.z * 4.7 - seed);
    corner.multiplyScalar(lerp(1 - reach, 1 + reach, (wave + 3) / 6));
    position.setXYZ(i, corner.x, corner.y, corner.z);
  }
  shape.computeVertexNormals();
  return shape;
}

/** Grass, reeds and leaves that lean with the wind, more the higher they stand over their own foot. */
export class Wind {
  readonly time = { value: 0 };

  blow<M extends MeshLambertMaterial>(leaves: M, reach: number): M {
    leaves.onBeforeCompile = (shader) => {
      shader.uniforms.windTime = this.time;
      shader.uniforms.windReach = { value: reach };
      shader.vertexShader = `uniform float windTime, windReach;\n${shader.vertexShader}`.replace(
        '#include <begin_vertex>',
        `#include <begin_vertex>
        #ifdef USE_INSTANCING
        vec2 foot = instanceMatrix[3].xz;
        #else
        vec2 foot = vec2(0.0);
        #endif
        float gust = sin(windTime * 1.7 + foot.x * 0.6 + foot.y * 0.4) + 0.4 * sin(windTime * 4.3 + foot.x * 2.1);
        transformed.x += gust * windReach * position.y * position.y;`,
      );
      // A blade's back is as light as its front.
      shader.fragmentShader = shader.fragmentShader.replace(
        '#include <normal_fragment_begin>',
        'vec3 normal = normalize(vNormal);\nvec3 nonPerturbedNormal = normal;',
      );
    };
    return leaves;
  }
}
