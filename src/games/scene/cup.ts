import { LatheGeometry, Mesh, MeshStandardMaterial, TorusGeometry, Vector2 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';

/** From the foot up the outside, over the rim and down inside: radius and height. */
const PROFILE = [
  [0, 0],
  [0.2, 0],
  [0.21, 0.07],
  [0.1, 0.12],
  [0.05, 0.2],
  [0.05, 0.32],
  [0.11, 0.38],
  [0.23, 0.52],
  [0.29, 0.74],
  [0.31, 1],
  [0.27, 1],
  [0.24, 0.72],
  [0, 0.45],
] as const;

/** A winner's cup with two handles, standing on its origin. */
export function goldCup(height: number): Mesh {
  const bowl = new LatheGeometry(
    PROFILE.map(([radius, y]) => new Vector2(radius, y)),
    20,
  );
  const handles = [0, Math.PI].map((turn) =>
    new TorusGeometry(0.17, 0.035, 7, 14, Math.PI)
      .rotateZ(-Math.PI / 2)
      .translate(0.25, 0.72, 0)
      .rotateY(turn),
  );
  const gold = new MeshStandardMaterial({
    color: '#ffc93c',
    emissive: '#8a5200',
    metalness: 0.35,
    roughness: 0.3,
    side: 2,
  });
  const cup = new Mesh(mergeGeometries([bowl, ...handles]).scale(height, height, height), gold);
  cup.castShadow = true;
  return cup;
}
