// What is photographed for the menus and for the 2D view.
import type { Object3D } from 'three';
import type { RuneScene } from '../scene';
import { EMPTY } from '../view';

export const STILLS: readonly string[] = [
  ...['chest-shut', 'chest-open'],
  ...['wizard-idle', 'wizard-look', 'wizard-cheer', 'wizard-slump'],
];

export function pose(scene: RuneScene, name: string): Object3D[] | undefined {
  // Down to his belt: the name lies below.
  if (name === 'logo') return poseOne(scene, 'wizard-cheer', true);
  if (STILLS.includes(name)) return poseOne(scene, name);
  poseSurprise(scene, name === 'hero');
  return undefined;
}

function stand(
  { camera }: RuneScene,
  from: readonly [x: number, y: number, z: number],
  x: number,
  y: number,
  fov = 38,
) {
  camera.from(...from).towards(x, y, 0, fov);
  camera.snap();
}

/** The lid has just flown open. */
function poseSurprise(scene: RuneScene, hero: boolean): void {
  scene.setLayout({ count: 3 });
  scene.play();
  // By then it has found the room's shape, and moves nobody any more.
  scene.update(0);
  const { gems, scroll, stones, wizard } = scene.props;
  scroll.open = false;
  gems.visible = stones.visible = hero;
  wizard.position.set(hero ? 0.4 : 0.85, 0, 0);
  scene.advance(0.8);
  scene.open([20, 6, 2]);
  scene.advance(1.5);
  if (hero) stand(scene, [-0.3, 2.3, 8.2], -0.2, 2.2);
  else stand(scene, [-0.4, 2.2, 7], -0.55, 1);
}

/** The chest or the wizard alone. */
function poseOne(scene: RuneScene, name: string, bust = false): Object3D[] {
  scene.setLayout({ count: 1 });
  scene.play();
  scene.update(0);
  const { chest, wizard } = scene.props;
  wizard.position.set(0, 0, 0);
  const [who, how] = name.split('-');
  if (who === 'chest') {
    scene.setState(0, { dials: [EMPTY, EMPTY, EMPTY], rows: [], open: how === 'open', code: null });
    scene.advance(0.4);
    stand(scene, [0, 3.1, 8], 0, 1.5);
    return [chest];
  }
  wizard.act(how === 'idle' || how === 'look' || how === 'slump' ? how : 'cheer');
  scene.advance(0.6);
  if (bust) stand(scene, [-2.95, 2, 7], -2.95, 1.78, 20);
  else stand(scene, [-0.6, 2, 9], -2.95, 1.4);
  return [wizard];
}
