/*
 * Builds the scenery around the ship as a list of objects ready to be added to a scene: sky,
 * lights, clouds, hills, lawn and plants. The clouds are in that list and are also returned by
 * themselves, so a caller can reach them later.
 */
import { HemisphereLight, type Object3D, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { Clouds, hills } from '../../../scene/countryside/land';
import { mownLawn } from '../../../scene/countryside/lawn';
import { trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { lerp, seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { placed } from '../../../scene/shapes';

export const HAZE = '#c4ecec';

/** A meadow above the sea, late in the afternoon. */
export function meadow(): { objects: Object3D[]; clouds: Clouds } {
  // One seeded stream feeds clouds, trees and bushes in turn. An extra draw, or another order,
  // shifts whatever is placed after it.
  const random = seededRandom(7);
  const clouds = new Clouds(7, { halfWidth: 62, low: 13, high: 27, near: -46, far: -70 }, random);
  // Odd ones go right and even ones left, at least 10 from the middle, which leaves the view of
  // the ship open.
  const edge = range(0, 15).map((tree) => ({
    x: (tree % 2 ? 1 : -1) * lerp(10, 34, random()),
    z: lerp(-14, -30, random()),
    size: lerp(1.7, 3, random()),
  }));
  const bushes = range(0, 9).map((bush) => ({
    x: (bush % 2 ? 1 : -1) * lerp(8.6, 13, random()),
    z: lerp(-3, -11, random()),
    size: lerp(0.9, 1.7, random()),
  }));
  // The light falls from the players' side, at positive z, though the sky's sun is drawn far
  // behind at z -60.
  const sun = new Vector3(9, 13, 9);
  return {
    clouds,
    objects: [
      skyDome({ zenith: '#1f8fd0', middle: '#5fc3e6', horizon: HAZE, sun: '#fff0bd', sunAt: new Vector3(34, 30, -60) }),
      new HemisphereLight('#dff4ff', '#8fae45', 1.5),
      keyLight({ color: '#ffe3b0', intensity: 2.5, position: sun, reach: { x: 11, y: 9 }, shadowTexels: 2048 }),
      clouds,
      hills([
        { x: -42, z: -84, width: 64, height: 15, colours: ['#8fcfc0', '#a9dcc0'] },
        { x: 44, z: -88, width: 84, height: 12, colours: ['#93cfc6', '#b4e0c6'] },
        { x: -14, z: -62, width: 60, height: 5.5, colours: ['#7fc062', '#9cd472'] },
        { x: 34, z: -56, width: 52, height: 6.5, colours: ['#74b85a', '#95cf6a'] },
      ]),
      placed(mownLawn(150, 90), 0, 0, -16),
      trees('round', edge, ['#3f9a35', '#8cc044'], random),
      trees('bush', bushes, ['#3f9a35', '#8acb4c'], random),
    ],
  };
}
