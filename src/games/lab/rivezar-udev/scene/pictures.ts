// What is photographed for the menus and for the 2D view.
import type { Object3D } from 'three';
import { BEASTIES, ROLES } from '../logic';
import type { BeastieScene } from '../scene';
import type { Role } from '../state';

/**
 * The beastie keys come before the roles, and `pose` tries a name in that same order. It also
 * takes 'logo' and 'card', and any other name gives a group picture.
 */
export const STILLS: readonly string[] = [...BEASTIES.map(({ key }) => key), ...ROLES];

/**
 * Returns the object that the picture is about, or undefined for 'card' and the group. Poses are
 * set before `advance`, and the camera snaps last, after it has got its new place.
 */
export function pose(scene: BeastieScene, name: string): Object3D[] | undefined {
  scene.lobby();
  // By then it has found the room's shape, and moves nobody any more.
  scene.update(0);
  const { camera, cast } = scene;
  const { beastie, heroes } = cast;
  const which = BEASTIES.findIndex(({ key }) => key === name);
  if (which >= 0) {
    beastie.become(which);
    scene.advance(0.2);
    camera.from(0, 4.2, 17).towards(0, 2.8, 0, 32);
    camera.snap();
    return [beastie];
  }
  // An unknown name gives index -1, so `hero` is undefined and the group pictures below get their
  // turn.
  const hero = heroes[ROLES.indexOf(name as Role)];
  if (hero) {
    hero.settleIn();
    hero.position.set(0, 0, 12);
    if (hero.role === 'basher') hero.act('pump', 9);
    hero.face(0, 40).settle();
    scene.advance(0.1);
    camera.from(0, 1.7, 20).towards(0, 1.5, 12, 26);
    camera.snap();
    return [hero.character.body];
  }
  for (const each of heroes) {
    each.tagged = false;
    each.settleIn();
  }
  scene.advance(0.5);
  if (name === 'logo') {
    camera.from(0, 3.6, 17).towards(0, 2.8, 0, 32);
    camera.snap();
    return [beastie];
  }
  if (name === 'card') poseFlop(scene);
  else {
    // Seats 0 and 3 pump, seats 1 and 2 do the 'six'.
    for (const [seat, each] of heroes.entries()) each.act(seat % 3 ? 'six' : 'pump', 3);
    scene.advance(0.4);
    camera.from(0, 4.8, 18).towards(0, 3, 0, 38);
  }
  camera.snap();
  return undefined;
}

/** Over the village, with everybody under it. */
function poseFlop(scene: BeastieScene): void {
  const { badges, heroes } = scene.cast;
  badges.show([]);
  scene.beastieTurn({ damage: 2 });
  scene.advance(0.5);
  for (const [seat, hero] of heroes.entries()) {
    // Seats 0 and 3 stand at z 4.4, the middle two nearer at 5.2. A seat without a listed x lands
    // at 0.
    hero.position.set([-5.4, -2.7, 2.9, 5.5][seat] ?? 0, 0, seat % 3 ? 5.2 : 4.4);
    hero.face(3 * hero.position.x, 30).settle();
    hero.character.flailT = 1;
  }
  scene.advance(0.05);
  scene.camera.from(0, 4.4, 20.5).towards(0, 2.9, 0, 42);
}
