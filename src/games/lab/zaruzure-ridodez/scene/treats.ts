/*
 * Builds five small models and a star from three.js primitives and hands them out as meshes. Each
 * model's function returns a list of coloured parts; the TreatShop constructor merges each list
 * into one geometry, centres it and scales it to a common size. make creates a mesh and lets dress
 * fill it, and dress changes geometry and material together. Meshes from one shop share these
 * geometries and materials, so changing or disposing of one shows on every mesh that wears it.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  CapsuleGeometry,
  CatmullRomCurve3,
  Color,
  ConeGeometry,
  CylinderGeometry,
  ExtrudeGeometry,
  Float32BufferAttribute,
  type Material,
  Mesh,
  MeshStandardMaterial,
  Shape,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { merged } from '../../../scene/shapes';
import type { Treat } from '../state';

const ball = (radius: number, color: string, x = 0, y = 0, z = 0): BufferGeometry =>
  painted(new SphereGeometry(radius, 18, 14), color).translate(x, y, z);
const slab = (width: number, height: number, depth: number, color: string, x = 0, y = 0, z = 0): BufferGeometry =>
  painted(new BoxGeometry(width, height, depth), color).translate(x, y, z);
const hoop = (radius: number, girth: number, color: string): BufferGeometry =>
  painted(new TorusGeometry(radius, girth, 8, 24), color);

const bauble = (): BufferGeometry[] => [
  ball(0.5, '#2a6ff0'),
  hoop(0.49, 0.045, '#f0bf4c').rotateX(Math.PI / 2),
  hoop(0.44, 0.025, '#fff6ea')
    .rotateX(Math.PI / 2)
    .translate(0, 0.21, 0),
  hoop(0.44, 0.025, '#fff6ea')
    .rotateX(Math.PI / 2)
    .translate(0, -0.21, 0),
  painted(new CylinderGeometry(0.12, 0.13, 0.14, 12), '#f0bf4c').translate(0, 0.52, 0),
  hoop(0.07, 0.02, '#f0bf4c').translate(0, 0.64, 0),
];

function cane(): BufferGeometry[] {
  // Nine points lead from the shaft over to the tip: step 0 lies at (-0.22, 0.28), step 4 at (0,
  // 0.5) and step 8 at (0.22, 0.28).
  const bend = range(0, 8).map((step) => {
    const angle = Math.PI * (1 - step / 8);
    return new Vector3(0.22 * Math.cos(angle), 0.28 + 0.22 * Math.sin(angle), 0);
  });
  const way = new CatmullRomCurve3([
    new Vector3(-0.22, -0.6, 0),
    new Vector3(-0.22, -0.2, 0),
    ...bend,
    new Vector3(0.22, 0.14, 0),
  ]);
  const tube = new TubeGeometry(way, 72, 0.1, 12);
  const uv = tube.getAttribute('uv');
  const [red, cream] = [new Color('#e8142c'), new Color('#fff6ea')];
  // uv x runs along the tube and uv y round it, which gives nine red and cream pairs that slant by
  // one pair per turn. At x 0.5 and y 0.25 the sum is 4.75, and its fraction 0.75 means cream.
  // Across the seam y differs by exactly 1, so the stripes meet there.
  const stripes = range(0, uv.count - 1).flatMap((corner) =>
    ((uv.getX(corner) * 9 + uv.getY(corner)) % 1 < 0.5 ? red : cream).toArray(),
  );
  tube.deleteAttribute('uv').setAttribute('color', new Float32BufferAttribute(stripes, 3));
  // The tube is open at both ends; balls of its own radius, 0.1, cap them.
  return [tube, ball(0.1, '#fff6ea', -0.22, -0.6), ball(0.1, '#e8142c', 0.22, 0.14)];
}

function gingerbread(): BufferGeometry[] {
  // Turned while still at the origin and then moved; the other way round, the limb would swing
  // about the origin.
  const limb = (x: number, y: number, turn: number) =>
    painted(new CapsuleGeometry(0.12, 0.26, 4, 10), '#b5622a')
      .rotateZ(turn)
      .translate(x, y, 0);
  const flat = [
    ball(0.24, '#b5622a', 0, 0.38),
    painted(new CapsuleGeometry(0.19, 0.2, 4, 12), '#b5622a').translate(0, -0.02, 0),
  ];
  flat.push(limb(0.26, 0.06, 1.3), limb(-0.26, 0.06, -1.3), limb(0.15, -0.36, 0.35), limb(-0.15, -0.36, -0.35));
  // The flattened body reaches only 0.19 × 0.55, about 0.105, so details set here stand out from
  // it. They are added after the flattening and stay round.
  const front = 0.115;
  return [
    ...flat.map((part) => part.scale(1, 1, 0.55)),
    ball(0.035, '#2a1208', -0.08, 0.42, front),
    ball(0.035, '#2a1208', 0.08, 0.42, front),
    painted(new TorusGeometry(0.09, 0.018, 6, 12, Math.PI), '#fff6ea')
      .rotateZ(Math.PI)
      .translate(0, 0.35, front),
    ball(0.045, '#e8142c', 0, 0.08, front),
    ball(0.045, '#2fa04a', 0, -0.09, front),
    ...[-1, 1].map((side) => slab(0.05, 0.16, 0.04, '#fff6ea', 0.36 * side, 0.09, 0.06)),
  ];
}

/**
 * The leaf is squashed before it is tilted, so it thins along its own axis and not along a slanted
 * one.
 */
const satsuma = (): BufferGeometry[] => [
  painted(new SphereGeometry(0.5, 20, 16), '#e86a00', '#ff9a20').scale(1, 0.88, 1),
  painted(new CylinderGeometry(0.025, 0.035, 0.14, 6), '#5a4a1a').translate(0, 0.48, 0),
  painted(new SphereGeometry(0.17, 10, 6), '#3f9d3a')
    .scale(1.25, 0.14, 0.6)
    .rotateZ(0.35)
    .translate(0.18, 0.5, 0),
];

/**
 * The hoop behind is turned into the side plane like a winding key: with an outer radius of 0.13
 * at z -0.3 it just touches the body's back at -0.17.
 */
const robot = (): BufferGeometry[] => [
  slab(0.52, 0.44, 0.34, '#b9c7d6', 0, -0.08),
  slab(0.4, 0.3, 0.3, '#d5dfe9', 0, 0.32),
  slab(0.3, 0.22, 0.04, '#e8142c', 0, -0.06, 0.18),
  ball(0.045, '#ffd25c', -0.07, -0.06, 0.2),
  ball(0.045, '#ffd25c', 0.07, -0.06, 0.2),
  ball(0.06, '#18c6e6', -0.1, 0.34, 0.15),
  ball(0.06, '#18c6e6', 0.1, 0.34, 0.15),
  painted(new CylinderGeometry(0.015, 0.015, 0.14, 6), '#7e90a3').translate(0, 0.53, 0),
  ball(0.05, '#ff4040', 0, 0.62),
  ...[-1, 1].flatMap((side) => [
    slab(0.12, 0.32, 0.14, '#8ea0b3', 0.34 * side, -0.08),
    ball(0.08, '#e8142c', 0.34 * side, -0.28),
    slab(0.18, 0.16, 0.26, '#e8142c', 0.14 * side, -0.4, 0.03),
  ]),
  hoop(0.1, 0.03, '#d9a640')
    .rotateY(Math.PI / 2)
    .translate(0, -0.05, -0.3),
];

/**
 * It gets no vertex colours, so it goes with starPaint and not with the paint of the treats.
 */
function starShape(): BufferGeometry {
  const outline = new Shape(
    range(0, 9).map((point) => {
      // Tips and notches take turns every 36°, from the top: point 0 is a tip at (0, 0.5), point 1
      // a notch at radius 0.22.
      const radius = point % 2 ? 0.22 : 0.5;
      const angle = Math.PI / 2 + (point * Math.PI) / 5;
      return new Vector2(radius * Math.cos(angle), radius * Math.sin(angle));
    }),
  );
  // Extruding starts at z 0 and goes forward; centring lets the star turn about its own middle.
  return new ExtrudeGeometry(outline, {
    depth: 0.1,
    bevelThickness: 0.06,
    bevelSize: 0.045,
    bevelSegments: 2,
  }).center();
}

/** The five treats and the star, each one shape whose largest side measures 1. */
export class TreatShop {
  /**
   * Indexed by Treat, so the order in the constructor decides which number gets which shape.
   */
  readonly #treats: BufferGeometry[];
  readonly #star = starShape();
  readonly #paint = new MeshStandardMaterial({ vertexColors: true, roughness: 0.38, metalness: 0.08 });
  readonly starPaint = new MeshStandardMaterial({
    color: '#ffc414',
    emissive: '#ff9000',
    emissiveIntensity: 0.4,
    roughness: 0.3,
  });

  constructor() {
    this.#treats = [bauble(), cane(), gingerbread(), satsuma(), robot()].map((parts) => {
      const { geometry } = merged(parts, this.#paint);
      // Centred before scaling, so the middle stays at the origin. The cane is about 1.3 high,
      // which makes its factor about 0.77.
      geometry.center().computeBoundingBox();
      const size = geometry.boundingBox?.getSize(new Vector3()) ?? new Vector3(1, 1, 1);
      const factor = 1 / Math.max(size.x, size.y, size.z);
      return geometry.scale(factor, factor, factor);
    });
  }

  make(treat: Treat | 'star', size = 1): Mesh<BufferGeometry, Material> {
    const mesh = new Mesh<BufferGeometry, Material>(undefined, this.#paint);
    this.dress(mesh, treat);
    // dress leaves the scale alone, so this size outlasts a change of treat.
    mesh.scale.setScalar(size);
    return mesh;
  }

  /** Turns one into another. */
  dress(mesh: Mesh<BufferGeometry, Material>, treat: Treat | 'star'): void {
    mesh.geometry = treat === 'star' ? this.#star : (this.#treats[treat] ?? this.#star);
    mesh.material = treat === 'star' ? this.starPaint : this.#paint;
  }
}

/**
 * Moved up by half its height, so the root is at the origin and a rotation swings the tip.
 */
export const needle = (): BufferGeometry => new ConeGeometry(0.035, 0.3, 5).translate(0, 0.15, 0);
