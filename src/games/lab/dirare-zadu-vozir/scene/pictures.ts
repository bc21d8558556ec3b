// What is photographed for the menus and for the 2D view.
import type { Object3D } from 'three';
import type { QuizScene } from '../scene';
import { SIDE_COLORS } from '../view';
import type { Act } from './host';
import { ZAVUD } from './layout';

/** Zavud as the 2D view shows him. */
const ACTS: Record<string, Act> = {
  'zavud-quiz': 'quiz',
  'zavud-ask': 'card',
  'zavud-ring': 'ring',
  'zavud-hold': 'hold',
  'zavud-slump': 'slump',
  'zavud-dance': 'dance',
};

export const STILLS: readonly string[] = Object.keys(ACTS);

export function pose(scene: QuizScene, name: string): Object3D[] | undefined {
  const { host, panel } = scene.cast;
  const act = ACTS[name];
  if (!act && name !== 'logo') return poseHeart(scene, name);
  scene.lobby();
  host.act(act ?? 'ring');
  scene.advance(act ? 0.5 : 0.4);
  if (act) scene.camera.from(ZAVUD.x, 2.3, ZAVUD.z + 11).towards(ZAVUD.x, 2.3, ZAVUD.z, 32);
  // Down to his waist: the name lies below.
  else scene.camera.from(ZAVUD.x, 2.9, 7.4).towards(ZAVUD.x, 2.9, 0, 19);
  scene.camera.snap();
  return act ? [host, panel] : [host];
}

/** The best answer that there is, and Zavud dances to it. */
function poseHeart(scene: QuizScene, kind: string): undefined {
  const question = { q: 'Which bird can fly backwards?', topic: 'Animals and Nature', level: 'hard' as const };
  scene.setSides({ names: ['The Owls', 'The Foxes'], colors: SIDE_COLORS });
  scene.play();
  scene.score(0, 90, { snap: true });
  scene.score(1, 70, { snap: true });
  scene.question({ ...question, answers: ['Kestrel', 'Swan', 'Albatross', 'Hummingbird'], snap: true });
  scene.advance(1);
  scene.heart('D');
  scene.advance(kind === 'card' ? 2 : 1.7);
  if (kind === 'card') scene.camera.from(0, 2.5, 6.1).towards(0, 2.35, 0, 38);
  else scene.camera.from(0.5, 2.6, 7.2).towards(0.5, 2.75, 0, 38);
  scene.camera.snap();
}
