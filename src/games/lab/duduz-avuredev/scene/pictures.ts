// What is photographed for the menus and for the 2D view.
import { type Object3D, Vector3 } from 'three';
import type { LampScene } from '../scene';
import type { Baron } from './baron';
import type { Lamplighter } from './lamplighter';

/**
 * Arranges the scene for a photograph chosen by name. The cast is put in its pose first, then
 * figures are placed and settled, the scene is advanced by a fixed time to catch the right
 * instant, and the camera comes last. The result lists the objects to cut out, while undefined
 * means that there are none to cut out, as with the views of the whole square.
 */
export const STILLS: readonly string[] = ['baron', 'puff', 'sulk', 'lamplighter'];

/** Across, towards the camera and the act. */
const POSED = [
  [-5.4, 3.2, 'out'],
  [-3.4, 4.6, 'six'],
  [2.4, 4.8, 'six'],
  [4.4, 3.4, 'look'],
] as const;
const SNUFFED = [15, 10] as const;
/** Who is cut out has more light than the night gives. */
const EXPOSURE = 1.9;

export function pose(scene: LampScene, name: string): Object3D[] | undefined {
  const { camera, cast } = scene;
  const { baron, figures } = cast;
  cast.pose();
  if (!baron) return undefined;
  // Without any Lamplighter the subject is undefined, and the still comes back as an empty list.
  if (STILLS.includes(name)) return poseStill(scene, name, name === 'lamplighter' ? figures[0] : baron);
  if (name !== 'logo') return poseSquare(scene, name, baron);
  baron.position.set(0, 0, 4);
  baron.face(4, 9).settle();
  scene.advance(0.1);
  camera.from(0, 4.45, 18).towards(0, 4, 4, 17.2);
  return alone(scene, baron);
}

function poseStill(scene: LampScene, name: string, subject: Baron | Lamplighter | undefined): Object3D[] {
  const { baron, figures } = scene.cast;
  if (!subject) return [];
  subject.position.set(0, 0, 4);
  subject.face(4, 9).settle();
  if (name === 'lamplighter') figures[0]?.serve({ name: '', color: '#f2e4c8' });
  if (name === 'sulk') {
    baron?.dropBellows();
    subject.act('slump');
  }
  scene.advance(0.4);
  if (name === 'puff') {
    // The breath starts only after the longer advance, and 0.04 s more catches it at its
    // beginning.
    baron?.blowAt(new Vector3(8, 0, 7));
    subject.settle();
    scene.advance(0.04);
  }
  // The Lamplighter is aimed at lower down and with a narrower angle, so that he too fills the
  // picture.
  const [height, fov] = name === 'lamplighter' ? [1.9, 25] : [2.75, 32];
  scene.camera.from(0, height + 1, 18).towards(0, height, 4, fov);
  return alone(scene, subject);
}

function alone({ camera, renderer }: LampScene, { character }: Baron | Lamplighter): Object3D[] {
  character.ring.visible = false;
  renderer.toneMappingExposure = EXPOSURE;
  // Comes after the camera has been given its place and aim, as it does for the square.
  camera.snap();
  return [character.root];
}

/** For once he is a giant, and two lamps go out at one breath. */
function poseSquare(scene: LampScene, kind: string, baron: Baron): undefined {
  const { camera, cast } = scene;
  for (const [index, [x, z, act]] of POSED.entries()) {
    const figure = cast.figures[index];
    figure?.position.set(x, 0, z);
    figure
      ?.face(index % 2 ? 0 : 2, -3)
      .act(act)
      .settle();
    figure?.face(0.4 * x, 20).settle();
  }
  baron.sizeT = 1.26;
  baron.position.set(-0.9, 0, 0.4);
  baron.face(4.4, 6).settle();
  scene.advance(4);
  // The breath goes to the first lamp, and both lamps are put out 0.24 s later. Blowing once more
  // and settling brings the Baron back into the act for the last 0.17 s before the picture.
  const [first] = SNUFFED;
  cast.blowAt(first);
  scene.advance(0.24);
  for (const number of SNUFFED) cast.snuff(number);
  cast.blowAt(first);
  baron.settle();
  scene.advance(0.17);
  if (kind === 'card') camera.from(0, 8.6, 24).towards(0, 1.3, 0, 27);
  else camera.from(0, 8.6, 25).towards(0, 2.7, 0, 27);
  camera.snap();
}
