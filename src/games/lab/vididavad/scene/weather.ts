/*
 * Lights the scene and colours its distant picture anywhere between full day and dusk. A caller
 * picks a tint to ease to or to jump to, and update turns the current tint into colours; fitTo
 * then lines the picture up with the camera. Both write into the Waters object given to the
 * constructor, so the ocean takes its daylight and its fade from here.
 */
import { Color, DirectionalLight, Group, HemisphereLight, type PerspectiveCamera, type Texture, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { type Backdrop, backdrop } from '../../../scene/backdrop';
import { approach } from '../../../scene/easing';
import { placed } from '../../../scene/shapes';
import { OCEAN_RADIUS, type Waters } from './water';

export const SKY_PICTURE = 'backdrop.webp';
const HEIGHT = 106;
const DISTANCE = 150;
/** How much of the day is left in a last stand and in Sudden Death. */
export const TINT = { day: 1, duel: 0.88, lastStand: 0.82 };
const SKY = { day: new Color('#e6f6ff'), dusk: new Color('#ffb07a') };
const PICTURE = { day: new Color('#fff'), dusk: new Color('#ffb58f') };

/**
 * Scratch vector that fitTo overwrites on every call, so nothing may be kept in it.
 */
const sight = new Vector3();

function farSea(map: Texture): Backdrop {
  const mesh = backdrop(map, { height: HEIGHT }, 5);
  mesh.material.depthTest = false;
  mesh.frustumCulled = false;
  return mesh;
}

/** Light and sky, from fair weather to dusk. */
export class Weather extends Group {
  readonly #ambient = new HemisphereLight(SKY.day, '#5fb6bd', 1.7);
  readonly #backdrop: Backdrop | undefined;
  readonly #waters: Waters;
  #tint = TINT.day;
  #target = TINT.day;

  constructor(picture: Texture | undefined, waters: Waters) {
    super();
    this.#waters = waters;
    this.#backdrop = picture && farSea(picture);
    if (this.#backdrop) this.add(this.#backdrop);
    this.add(this.#ambient, placed(new DirectionalLight('#fff0d2', 2.3), 5, 11, 9));
    this.add(placed(new DirectionalLight('#ffd9a8', 1.1), 9, 5, -10));
  }

  turnTo(tint: number): void {
    this.#target = tint;
  }

  /**
   * Sets both values, so no easing is left to do. The colours themselves change only at the next
   * update.
   */
  set(tint: number): void {
    this.#tint = this.#target = tint;
  }

  update(dt: number): void {
    this.#tint = approach(this.#tint, this.#target, 2, dt);
    // Maps tints 0.82 to 1 onto 0 to 1. A duel's 0.88 gives 0.06 / 0.18, a third, so dusk is two
    // thirds.
    const light = (this.#tint - 0.82) / 0.18;
    const dusk = clamp(1 - light, 0, 1);
    this.#waters.daylight.setRGB(1, 0.8 + 0.2 * light, 0.66 + 0.34 * light);
    this.#ambient.color.lerpColors(SKY.day, SKY.dusk, dusk);
    this.#backdrop?.material.color.lerpColors(PICTURE.day, PICTURE.dusk, dusk);
  }

  /** Keeps the picture square to the camera, its horizon near the top, and melts the ocean into it. */
  fitTo(camera: PerspectiveCamera): void {
    const down = -Math.asin(camera.getWorldDirection(sight).y);
    // The angle from the middle of the view up to the horizon. Dividing by 360 halves the field of
    // view as well as converting it: with fov 50 the limit is 0.8 of 25 degrees, so 20. A camera
    // tilted down by less than that gets the true horizon.
    const raised = Math.min(down, (0.8 * camera.fov * Math.PI) / 360);
    const { eye, fade } = this.#waters;
    eye.set(camera.position.x, camera.position.z);
    // The distance at which a line of sight just below the horizon meets the water. The angle
    // never drops under 0.05, which keeps the division finite for a level camera.
    const horizon = camera.position.y / Math.tan(Math.max(0.02, down - raised) + 0.03);
    const farthest = Math.min(horizon, OCEAN_RADIUS - eye.length());
    fade.set(0.6 * farthest, farthest);
    if (!this.#backdrop) return;
    this.#backdrop.quaternion.copy(camera.quaternion);
    // The offset is in camera space, so it has to be rotated before the camera's position is
    // added; the other way round it would swing about the world's origin.
    this.#backdrop.position
      .set(0, DISTANCE * Math.tan(raised) + 0.048 * HEIGHT, -DISTANCE)
      .applyQuaternion(camera.quaternion)
      .add(camera.position);
  }
}
