import type { TargetCamera } from '../../../scene/camera';
import type { Poster } from '../../../scene/lab-scene';
import { pushWay } from './layout';
import type { Show } from './show';

const CLOSE_FOV = 22.2;

export function aimCamera(camera: TargetCamera, { mode, t, hush, winner, smashed, run }: Show): void {
  const way = pushWay(winner ?? 0);
  if (mode === 'lobby') {
    const drift = Math.sin(0.16 * t);
    camera.from(2.2 * drift, 9.3, 32).towards(0.3 * drift, 1.75, 0);
  } else if (mode === 'play') {
    camera
      .from(0.3 * run.x * hush, 9.6 - 1.6 * hush, 32 - 4.5 * hush)
      .towards(0.5 * run.x * hush, 1.75 + 0.3 * hush, 0);
  } else if (mode === 'smash') {
    camera.from(2.6 * way, 7, 24.5).towards(6 * way, 2.6, 0, CLOSE_FOV);
  } else if (smashed) {
    camera.from(2 * way, 7.8, 27).towards(4.8 * way, 2.9, 0, CLOSE_FOV);
  } else {
    camera.from(0.5 * run.x, 7.2, 24.5).towards(0.75 * run.x, 2.5, 0, CLOSE_FOV);
  }
}

export function aimForPoster(camera: TargetCamera, kind: Poster, ramX: number): void {
  if (kind === 'card') camera.from(ramX + 1, 2.6, 11.5).towards(ramX - 0.4, 1, 0, 36);
  else if (kind === 'hero') camera.from(-1.5, 7, 24).towards(0.2, 2.9, 0, 31);
  else camera.from(ramX, 1.6, 30).towards(ramX, 1.3, 0, 16);
  camera.snap();
}
