import { CylinderGeometry, type Mesh, MeshStandardMaterial, SphereGeometry } from 'three';
import { lumpy, painted } from '../../../scene/loft';
import { merged, shadowed } from '../../../scene/shapes';
import { ringPoint } from './layout';

/** On the ring, before the end wall of the row of houses. */
const TURN = 2.02;
/** Distances from the middle, and heights. */
const TREES = [
  [12.9, 3.1],
  [13.8, 3.9],
  [14.7, 3.5],
  [15.5, 4.1],
] as const;

/** Slim ones, which close the town at both ends, where wide pictures see it. */
export function trees(): Mesh {
  const shapes = TREES.flatMap(([radius, height], tree) =>
    [-TURN, TURN].flatMap((turn) => {
      const { x, z } = ringPoint(turn, radius);
      const trunk = new CylinderGeometry(0.09, 0.12, 0.5, 6).translate(x, 0.25, z);
      const crown = lumpy(new SphereGeometry(1, 12, 12), 0.12, tree).scale(0.62, height / 2, 0.62);
      return [painted(trunk, '#2c2030'), painted(crown.translate(x, 0.3 + height / 2, z), '#12283a', '#3d7a78')];
    }),
  );
  return shadowed(merged(shapes, new MeshStandardMaterial({ vertexColors: true, roughness: 0.9 })));
}
