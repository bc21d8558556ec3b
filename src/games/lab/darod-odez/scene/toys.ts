// Toys put together from simple bodies. Each body has a role, which gives it its colour.
import {
  BoxGeometry,
  BufferAttribute,
  type BufferGeometry,
  CapsuleGeometry,
  CatmullRomCurve3,
  Color,
  type ColorRepresentation,
  CylinderGeometry,
  LatheGeometry,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { painted } from '../../../scene/loft';

const PLAIN = {
  body: '#25ad9f',
  accent: '#ff7424',
  metal: '#b8c1cb',
  dark: '#41464e',
  red: '#e8362c',
  yellow: '#ffc928',
  white: '#f3f0e6',
  wood: '#b9783e',
  pink: '#ff6fae',
};
const GOLD: Record<keyof typeof PLAIN, string> = {
  body: '#ffc232',
  accent: '#f2a51e',
  metal: '#ffd25a',
  dark: '#c98a14',
  red: '#f0a020',
  yellow: '#ffd04a',
  white: '#ffd970',
  wood: '#e6a82a',
  pink: '#ffc84a',
};
/** What no polish changes. */
const FIXED = {
  rubber: '#25262b',
  screen: '#1d3c46',
  water: '#1f9cf0',
  deep: '#155f8f',
  weed: '#3ddc84',
  fish: '#ff8a1a',
  sclera: '#ffffff',
  pupil: '#1d2733',
  lamp1: '#ff4d4d',
  lamp2: '#ffd400',
  lamp3: '#3ddc84',
  lamp4: '#33b4ff',
};

export type Role = keyof typeof PLAIN | 'player';
type FixedRole = keyof typeof FIXED;
export type Bit = readonly [role: Role | FixedRole, shape: BufferGeometry];

const isFixed = (role: string): role is FixedRole => role in FIXED;

/** The lower half of a body is a little darker, as if the light came from above. */
function coloured(shape: BufferGeometry, color: ColorRepresentation): BufferGeometry {
  const top = new Color(color);
  const loose = shape.index ? shape.toNonIndexed() : shape;
  return painted(loose, top.clone().multiplyScalar(0.78), top);
}

/** How much of each is seen. */
const CLEAR: Partial<Record<string, number>> = { water: 0.6, sclera: 0.2 };

/** See-through bodies, each as much as its role is. */
export function glassy(bits: readonly Bit[]): BufferGeometry {
  return mergeGeometries(
    bits.map(([role, shape]) => {
      const solid = coloured(shape, isFixed(role) ? FIXED[role] : '#fff');
      const { array, count } = solid.getAttribute('color');
      const seen = new Float32Array(4 * count);
      for (let corner = 0; corner < count; corner++) {
        for (let part = 0; part < 3; part++) seen[4 * corner + part] = array[3 * corner + part] ?? 1;
        seen[4 * corner + 3] = CLEAR[role] ?? 0.4;
      }
      return solid.setAttribute('color', new BufferAttribute(seen, 4));
    }),
  );
}

interface Dress {
  gold?: boolean;
  player?: ColorRepresentation;
}

/** One shape of all bits that take a polish, and one of those that never do. */
export function assemble(bits: readonly Bit[], { gold = false, player = '#fff' }: Dress = {}) {
  const polished: BufferGeometry[] = [];
  const fixed: BufferGeometry[] = [];
  for (const [role, shape] of bits) {
    if (isFixed(role)) fixed.push(coloured(shape, FIXED[role]));
    else if (role === 'player') polished.push(coloured(shape, gold ? GOLD.body : player));
    else polished.push(coloured(shape, (gold ? GOLD : PLAIN)[role]));
  }
  const joined = (shapes: BufferGeometry[]) => (shapes.length ? mergeGeometries(shapes) : null);
  return { polished: joined(polished), fixed: joined(fixed) };
}

/** Too small an edge to be seen as round. */
const SHARP = 0.02;

export const box = (width: number, height: number, depth: number, radius = 0.03): BufferGeometry =>
  radius < SHARP
    ? new BoxGeometry(width, height, depth)
    : new RoundedBoxGeometry(width, height, depth, 2, Math.min(radius, width / 2, height / 2, depth / 2));
export const ball = (radius: number): BufferGeometry =>
  new SphereGeometry(radius, radius < 0.06 ? 10 : 18, radius < 0.06 ? 7 : 12);
export const rod = (top: number, bottom: number, height: number, around = 18): BufferGeometry =>
  new CylinderGeometry(top, bottom, height, around);
export const pill = (radius: number, length: number): BufferGeometry => new CapsuleGeometry(radius, length, 4, 12);
/** Lies flat. */
export const hoop = (radius: number, thickness: number): BufferGeometry =>
  new TorusGeometry(radius, thickness, 6, 24).rotateX(Math.PI / 2);
/** Stands upright and faces +z. `arc` starts at its right end. */
export const bow = (radius: number, thickness: number, arc = Math.PI): BufferGeometry =>
  new TorusGeometry(radius, thickness, 7, 18, arc);
/** Turned on a lathe from radius and height, from the bottom up, or only a slice of that. */
export const turned = (
  outline: readonly (readonly [radius: number, y: number])[],
  around = 22,
  from = 0,
  angle = 2 * Math.PI,
): BufferGeometry => {
  const points = outline.map(([radius, y]) => new Vector2(radius, y));
  return new LatheGeometry(points, around, from, angle);
};
export const wire = (
  points: readonly (readonly [x: number, y: number, z: number])[],
  thickness: number,
  steps = 24,
): BufferGeometry =>
  new TubeGeometry(new CatmullRomCurve3(points.map((point) => new Vector3(...point))), steps, thickness, 5);
