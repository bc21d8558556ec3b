// What is photographed for the menus.
import type { DerbyScene } from '.';

/** A close race, every horse at another beat of its stride. */
export function pose(scene: DerbyScene, kind: string): undefined {
  const { camera } = scene;
  const { race, field, spot } = scene.cast;
  for (const mount of race.mounts) {
    mount.place([14.6, 12.8, 11.4, 10][mount.seat] ?? 6);
    mount.phase = 0.7 + 1.35 * mount.seat;
  }
  race.parading = false;
  for (let step = 0; step < 90; step++) scene.update(1 / 30);
  field.hideTags();
  spot.visible = false;
  camera.from(9.6, 1.8, 8.4).towards(-0.6, kind === 'card' ? 0.9 : 1.9, -0.8, 36);
  camera.snap();
}
