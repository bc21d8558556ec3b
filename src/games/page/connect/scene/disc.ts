import { BufferAttribute, Color, LatheGeometry, MeshPhongMaterial, Vector2 } from 'three';
import type { Seat } from '../grid';
import { SIDES } from '../look';

const RADIUS = 0.38;
const HALF = 0.17 / 2;
const ROUND = 32;

/** Shiny plastic by the cheap lighting model, which a TV stick compiles and draws at once. */
export const GLOSS = { specular: '#555555', shininess: 70 };

/** One face from its centre to the edge: a shallow dome, a groove in the darker shade and a raised lip. */
const FACE: readonly (readonly [radius: number, height: number, dark?: boolean])[] = [
  [0, HALF],
  [0.11, HALF - 0.005],
  [0.2, HALF - 0.022],
  [0.22, HALF - 0.04, true],
  [0.262, HALF - 0.04, true],
  [0.285, HALF - 0.005],
  [0.32, HALF],
  [0.36, HALF - 0.012],
  [RADIUS, HALF - 0.045],
];

/** A counter that faces the camera, its colours in its corners. */
export function discGeometry(seat: Seat): LatheGeometry {
  const profile = [...FACE.map(([radius, height, dark]) => [radius, -height, dark] as const), ...[...FACE].reverse()];
  const points = profile.map(([radius, height]) => new Vector2(radius, height));
  const colours = profile.flatMap(([, , dark]) => new Color(SIDES[seat][dark ? 'dark' : 'colour']).toArray());
  const allRound = new Float32Array(Array.from({ length: ROUND + 1 }, () => colours).flat());
  const geometry = new LatheGeometry(points, ROUND).rotateX(Math.PI / 2);
  return geometry.setAttribute('color', new BufferAttribute(allRound, 3));
}

export const discMaterial = (): MeshPhongMaterial => new MeshPhongMaterial({ vertexColors: true, ...GLOSS });
