/*
 * Builds the backdrop behind the hatch, the kitchen's lights and the dog's tail. The backdrop is a
 * still plane, while Firelight and Tail are moved by calling update each frame. Their owner sets
 * the public fields `panic`, `gloom` and `joyS`, and update turns these into brightness, colour
 * and wagging.
 */
import {
  Group,
  HemisphereLight,
  type Light,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  type Texture,
  Vector3,
} from 'three';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import type { Larder } from './larder';
import { DEN, HOB } from './layout';

/** As far behind the hatch, and as wide, as the camera that took the picture stood and saw. */
const PICTURE = { width: 9.6, x: 5.4, y: 2.05, z: -6.6 };

export function guests(map: Texture | undefined): Object3D {
  const image = map?.image as { width: number; height: number } | undefined;
  // Without a loaded image, or with a zero side, 16:9 is used, which makes the plane 9.6 wide and
  // 5.4 high.
  const ratio = image?.width && image.height ? image.width / image.height : 16 / 9;
  // A basic material ignores the lights, so the picture keeps its brightness when the kitchen
  // throbs or dims.
  const paint = new MeshBasicMaterial(map ? { map, toneMapped: false, fog: false } : { color: '#7a3a30' });
  const wall = new Mesh(new PlaneGeometry(PICTURE.width, PICTURE.width / ratio), paint);
  wall.position.set(PICTURE.x, PICTURE.y, PICTURE.z);
  return wall;
}

/** Warm, with a fire that flickers; it throbs in a panic and dims when all is lost. */
export class Firelight extends Group {
  panic = false;
  gloom = 0;
  #gloom = 0;
  readonly #sky = new HemisphereLight('#ffe9c8', '#8a5a38', 1.7);
  readonly #sun: Light = keyLight({
    color: '#ffe6c2',
    intensity: 2.3,
    position: new Vector3(-3.5, 9, 8.5),
    reach: { x: 8, y: 5.5 },
    shadowTexels: 1024,
  });
  readonly #fire = new PointLight('#ff9a4a', 5, 3.2, 1.6);
  readonly #hall = new PointLight('#ffd49a', 16, 12, 1.5);
  readonly #lamp = glow('#ffb45a', 1.1, 0.4);

  constructor() {
    super();
    this.#fire.position.set(HOB.x, HOB.y + 0.5, HOB.z + 0.1);
    this.#hall.position.set(4.3, 3.3, -3.2);
    this.#lamp.position.set(HOB.x, HOB.y + 0.1, HOB.z - 0.1);
    this.add(this.#sky, this.#sun, this.#fire, this.#hall, this.#lamp);
  }

  /**
   * Jumps to the wanted gloom, where update alone would ease towards it over several frames.
   */
  settle(): void {
    this.#gloom = this.gloom;
  }

  update(dt: number, t: number, flame: number): void {
    this.#gloom = approach(this.#gloom, this.gloom, 2, dt);
    // In a panic the light swings between 0.62 and 1 of its strength; the absolute value gives two
    // beats for each turn of the sine.
    const throb = this.panic ? 0.62 + 0.38 * Math.abs(Math.sin(7 * t)) : 1;
    // Two sines of unrelated speed keep the flicker from looking regular; it stays between 0.71
    // and 0.99.
    const flicker = 0.85 + 0.08 * Math.sin(13 * t) + 0.06 * Math.sin(31 * t);
    this.#sky.intensity = 1.7 * (1 - 0.3 * this.#gloom) * throb;
    this.#sky.color.setRGB(1, this.panic ? 0.62 : 0.83, this.panic ? 0.45 : 0.62);
    this.#sun.intensity = 2.3 * (1 - 0.35 * this.#gloom) * throb;
    this.#fire.intensity = (2 + 9 * flame) * flicker;
    // Opacity must not pass 1. A flame of 1 gives 0.69 at most, so the cap only matters above a
    // flame of about 1.6.
    this.#lamp.material.opacity = Math.min(1, (0.2 + 0.5 * flame) * flicker);
  }
}

/** All that is ever seen of the dog. */
export class Tail extends Group {
  /** Seconds of joy left. */
  joyS = 0;

  constructor(larder: Larder) {
    super();
    this.add(larder.take('tail'));
    this.position.set(DEN.x + 0.1, 0.02, -0.08);
  }

  update(dt: number, t: number): void {
    this.joyS = Math.max(0, this.joyS - dt);
    this.rotation.x = this.joyS > 0 ? 0.15 : 0.45;
    this.rotation.z = this.joyS > 0 ? 0.75 * Math.sin(24 * t) : 0.16 * Math.sin(2.5 * t);
  }
}
