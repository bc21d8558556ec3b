// What is photographed for the menus.
import { type Object3D, Vector3 } from 'three';
import type { OdezScene, Standing } from '../scene';

/**
 * Shared by both side robots; only `slots` differs.
 */
const WHOLE: Omit<Standing, 'slots'> = { jetpack: false, done: { round: 1, dart: 1 }, bolts: 0 };
/**
 * Slots go head, right arm, legs, chest, left arm, in the order of the groups in `RECIPES`: 20 is
 * a head, 6 a right arm, 15 legs. A style from another group would be built for the wrong joint.
 */
const LEFT: Standing = {
  ...WHOLE,
  slots: [
    { style: 20, shine: 1 },
    { style: 6, shine: 3 },
    { style: 15, shine: 2 },
    { style: 7, shine: 1 },
    { style: 14, shine: 1 },
  ],
};
const RIGHT: Standing = {
  ...WHOLE,
  slots: [
    { style: 18, shine: 2 },
    { style: 13, shine: 1 },
    { style: 2, shine: 1 },
    { style: 16, shine: 1 },
    { style: 11, shine: 2 },
  ],
};

/** The lobby's three robots, whole and in one row. */
export function pose(scene: OdezScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  scene.lobby();
  scene.restore([], 0);
  scene.setState(1, LEFT);
  scene.setState(2, RIGHT);
  const { effects, robots } = scene.cast;
  const [first, left, right] = robots;
  if (!first || !left || !right) return undefined;
  left.casts = right.casts = true;
  left.stand(new Vector3(-1.42, 0.1, 0.75), 0.95);
  right.stand(new Vector3(1.42, 0.1, 0.75), 0.95);
  for (const robot of [first, right]) robot.actor.character.party = true;
  for (const robot of [first, left]) robot.actor.act('wave');
  // Lets the wave get under way before the picture; without it the robots would be caught at its
  // start.
  scene.advance(0.9);
  if (kind === 'logo') {
    camera.from(0, 1.9, 3).towards(0, 1.72, 0);
    camera.snap();
    // The logo shows one robot, so only its actor is returned, before any paper is fired.
    return [first.actor];
  }
  // Fired from z = -0.8, behind the robots, then given 0.55 seconds to spread.
  effects.party(-0.8);
  scene.advance(0.55);
  if (kind === 'card') camera.from(0, 1.6, 4.75).towards(0, 0.98, 0);
  else camera.from(0.3, 1.7, 5.6).towards(0.3, 1.4, 0);
  // Shake is cleared before the camera snaps, so it can't displace the picture.
  camera.shake = 0;
  camera.snap();
  return undefined;
}
