// What is photographed for the menus.
import type { TargetCamera } from '../../../scene/camera';
import type { Poster } from '../../../scene/lab-scene';
import type { Race } from '../race';

/** A close race, every horse at another beat of its stride. */
export function poseField(race: Race): void {
  for (const mount of race.mounts) {
    mount.place([11.6, 13, 11, 10][mount.seat] ?? 6);
    mount.phase = 0.7 + 1.35 * mount.seat;
  }
  race.parading = false;
}

export function aimPoster(kind: Poster, camera: TargetCamera): void {
  camera.from(10.5, 2, 9.4).towards(1.8, kind === 'card' ? 0.5 : 1.7, -0.5);
  camera.snap();
}
