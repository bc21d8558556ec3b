import { mulberry32 } from '../../common/random';

/**
 * Gives both devices of an online match the same `Math.random`. Draws inside an animation frame (particles, camera
 * shake) stay local, since the devices draw different numbers of frames.
 */
export function shareRandom(seed: number): void {
  const shared = mulberry32(seed);
  const local = Math.random;
  const requestFrame = window.requestAnimationFrame.bind(window);
  let framesDeep = 0;
  window.requestAnimationFrame = (callback) =>
    requestFrame((time) => {
      framesDeep++;
      try {
        callback(time);
      } finally {
        framesDeep--;
      }
    });
  Math.random = () => (framesDeep > 0 ? local() : shared());
  window.plixOnlineRandom = true;
}
