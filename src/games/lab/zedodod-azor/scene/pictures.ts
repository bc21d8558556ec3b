// What is photographed for the menus and for the 2D view.
import { Box3, type Object3D, Vector3 } from 'three';
import { rowInfo } from '../road';
import type { RoadScene } from '../scene';
import type { Row } from '../state';
import type { Hog } from './hedgehog';
import { SUBJECTS } from './subjects';

const COLORS = ['#ff4b4b', '#2f9bff', '#ffd22e', '#3fd47c'];
const MEADOW_SEED = 5;

export const STILLS: readonly string[] = Object.keys(SUBJECTS);

export function pose(scene: RoadScene, name: string): Object3D[] | undefined {
  return SUBJECTS[name] ? poseAlone(scene, SUBJECTS[name](scene.cast.models)) : poseRoad(scene, name);
}

/** One thing alone, from a little above, and as far away as the air is clear. */
function poseAlone({ camera }: RoadScene, subject: Object3D | undefined): Object3D[] {
  if (!subject) return [];
  const { x, y } = new Box3().setFromObject(subject).getSize(new Vector3());
  const halfHeight = 0.6 * Math.max(y + 0.4, x / 1.7);
  camera.from(0, 8, 25).towards(0, y / 2, 0, (360 / Math.PI) * Math.atan(halfHeight / 26));
  camera.snap();
  return [subject];
}

/** A milk round, a train and the rest behind them. */
function rowAt(row: number): Row {
  const lane = { row, dir: 1, level: 1 } as const;
  if (row === 1) return { ...lane, type: 'road', pattern: [0, 3, 5], offset: 1 };
  if (row === 3) return { ...lane, type: 'rail', period: 4, phase: 0 };
  return rowInfo(MEADOW_SEED, row, 'roads');
}

function hang(hog: Hog, x: number, y: number, z: number, looks: Partial<Hog>): void {
  hog.rest();
  hog.busy = true;
  hog.base.set(x, 0.16, z);
  hog.aside.set(0, 0, 0);
  hog.size = 1;
  Object.assign(hog, { air: y, ...looks });
  hog.settle();
}

/** Everything that can happen to a hedgehog, at once: one leaps, one floats, and one has met a milk float. */
function poseRoad(scene: RoadScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  scene.play({ hogs: COLORS.map((color) => ({ name: '', color, shield: 0 })), rowAt, finishRow: null, glow: false });
  const { cells, effects, hogs } = scene.cast;
  for (const [seat, hog] of hogs.entries()) {
    hog.mood = 'lobby';
    cells[seat] = { row: 0, col: seat };
  }
  scene.advance(0.1);
  const [leaper, floater, tumbler, last] = hogs;
  if (!leaper || !floater || !tumbler || !last) return undefined;
  if (kind === 'logo') {
    hang(leaper, 0, 0, 1, { yaw: 0.15 });
    scene.advance(0.7);
    camera.from(0, 1.2, 7).towards(0, 0.9, 0);
    camera.snap();
    return [leaper];
  }
  hang(leaper, -0.15, 1.15, 1.2, { squash: 1.08, lean: -0.16, yaw: 0.12 });
  hang(floater, 2.9, 0.95, -0.2, { shields: 1, yaw: -0.4, lean: 0.12 });
  hang(tumbler, -3.1, 1.15, -0.3, { flip: 0.5, lean: 0.7, hatY: 0.55, yaw: 0.5 });
  hang(last, 4.9, 0, 0.9, { yaw: -0.6 });
  scene.advance(0.8);
  effects.stars(new Vector3(-3.1, 1.9, -0.2), 18);
  scene.advance(0.3);
  if (kind === 'card') camera.from(0.3, 2.2, 6.7).towards(0.05, 0.95, -1, 42);
  else camera.from(0.3, 2.2, 6.1).towards(0.05, 1.3, -1, 42);
  camera.snap();
  return undefined;
}
