// What is photographed for the menus.
import type { TargetCamera } from '../../../scene/camera';
import type { Poster } from '../../../scene/lab-scene';
import type { Race } from '../race';

/** A close race, every horse at another beat of its stride. */
export function poseField(race: Race): void {
  for (const mount of race.mounts) {
    mount.place([14.6, 12.8, 11.4, 10][mount.seat] ?? 6);
    mount.phase = 0.7 + 1.35 * mount.seat;
  }
  race.parading = false;
}

export function aimPoster(kind: Poster, camera: TargetCamera): void {
  camera.from(9.6, 1.8, 8.4).towards(-0.6, kind === 'card' ? 0.9 : 1.9, -0.8, 36);
  camera.snap();
}
