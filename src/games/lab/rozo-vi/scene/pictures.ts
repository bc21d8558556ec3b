// What is photographed for the menus.
import { type Object3D, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { luck } from '../../../scene/easing';
import type { RozoViScene } from '../scene';
import { SIDE_COLS } from '../view';
import { LIME } from './layout';

/**
 * From left to right, against the target of 49 set below: one short, exact, and three times too
 * much.
 */
const SIDES = [
  { charge: 48, locked: false, flat: false },
  { charge: 49, locked: true, flat: false },
  { charge: 147, locked: false, flat: false },
];

/** The robot in the middle has it exactly. */
export function pose(scene: RozoViScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const { robots, coil, lightning, signs, burst } = scene.cast;
  scene.setup([SIDE_COLS[0], SIDE_COLS[1], SIDE_COLS[3]]);
  scene.restore({ start: 7, target: 49, sides: SIDES });
  scene.advance(0.4);
  const [left, hero, right] = robots;
  if (!left || !hero || !right) return undefined;
  left.look('sad', 'slump');
  right.look('alarmed', 'look');
  hero.look('glad', 'six');
  if (kind === 'logo') {
    // The logo needs only the middle robot, so it leaves before any sparks, lightning or camera
    // work. The other kinds return undefined.
    scene.advance(0.3);
    return [hero];
  }
  burst(hero.tip, 40, { color: '#ffffff', speed: 2.6 });
  burst(hero.chest, 60, { color: LIME, speed: 4, upSpeed: 1 });
  // Gives the sparks 0.35 s to spread before the lightning starts.
  scene.advance(0.35);
  lightning.strike(coil.ball, hero.tip, { seconds: 2, width: 0.13, strays: 0.3 });
  lightning.strike(coil.ball, hero.tip, { seconds: 2, width: 0.07, strays: 0.5 });
  for (const arm of range(0, 5)) {
    const angle = 0.5 * arm - 0.3;
    const stray = new Vector3(Math.cos(angle), Math.sin(angle) + 0.2, 0.3).setLength(1.1 + 0.5 * luck());
    // The offset is moved to the ball in place, which makes it an end point in the world. Each
    // bolt lasts 2 s, so it is still there after the 0.07 s below.
    lightning.strike(coil.ball, stray.add(coil.ball), { seconds: 2, width: 0.05, strays: 0.3 });
  }
  coil.flash(0.6);
  scene.advance(0.07);
  if (kind === 'card') {
    // The game's name hides what is low, so the sign comes down.
    for (const { position } of signs) position.y = 3.45;
    camera.from(0.3, 1.75, 5.9).towards(0.1, 0.92, 0, 46);
  } else camera.from(0.4, 1.7, 6.4).towards(0.1, 1.75, 0, 38);
  // Comes last, once either branch has placed the camera.
  camera.snap();
  return undefined;
}
