/*
 * Builds the spark coil and the room around it, and drives their light. The coil's update eases
 * its level towards activity, fades any flash, may throw a stray spark through the given
 * Lightning, and returns the flash that remains. The room's update takes such a number to brighten
 * its ambient light, so the coil has to go first for both to show the same frame.
 */
import {
  DirectionalLight,
  Group,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  SphereGeometry,
  type Texture,
  Vector3,
} from 'three';
import { approach, happens, luck, randomIn } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import type { Lightning } from '../../../scene/lightning';
import { keyLight } from '../../../scene/lights';
import { blobShadow } from '../../../scene/painting';
import { placed, shadowed } from '../../../scene/shapes';
import { BALL, COIL_BLUE, COIL_Z } from './layout';

const { exp, min } = Math;
const HALF_WIDTH = 0.6;
const AMBIENT = 1.15;

/** The ball on its column of copper, which throws the lightning. */
export class SparkCoil extends Group {
  /** Its middle, in the world. */
  readonly ball = new Vector3(0, BALL.y, COIL_Z);
  /** 0 to 1: how near the thrower's Charge is to the Target. */
  activity = 0.25;
  readonly #sphere: Mesh<SphereGeometry, MeshStandardMaterial>;
  readonly #glow = glow(COIL_BLUE, 2.2, 0.35);
  readonly #burst = glow('#e8f6ff', 6, 0);
  readonly #light = new PointLight('#6fd0ff', 6, 9, 1.6);
  /**
   * These two vectors are reused, so a spark needs no new ones.
   */
  readonly #strayFrom = new Vector3();
  readonly #strayTo = new Vector3();
  /**
   * Follows activity smoothly, so a sudden change of charge does not make the light jump.
   */
  #level = 0.25;
  #flash = 0;
  #sputtersS = 0;

  constructor(column: Object3D | undefined, mirror: Texture) {
    super();
    const steel = { color: '#cfd8e6', metalness: 1, roughness: 0.22, envMap: mirror, emissive: '#5fc8ff' };
    this.#sphere = new Mesh(new SphereGeometry(BALL.radius, 28, 18), new MeshStandardMaterial(steel));
    this.#sphere.castShadow = true;
    if (column) this.add(shadowed(column));
    const high = [this.#sphere, this.#glow, this.#burst, this.#light];
    // Ball, glows and light share one height, while the column keeps its own place.
    for (const piece of high) piece.position.y = BALL.y;
    this.add(...high, blobShadow(3.2 * HALF_WIDTH, 2.8 * HALF_WIDTH));
    this.position.z = COIL_Z;
  }

  standAt(x: number): void {
    // The ball's point is stored apart from the group, so both must move together or bolts would
    // leave from the old place.
    this.position.x = this.ball.x = x;
  }

  flash(strength: number): void {
    // A weaker flash does not cut short a stronger one that is still fading.
    this.#flash = Math.max(this.#flash, strength);
  }

  sputter(seconds: number): void {
    this.#sputtersS = seconds;
  }

  settle(): void {
    // Ends flash and sputter at once. The level is left to ease on.
    this.#flash = this.#sputtersS = 0;
  }

  /** Answers how much light the flash throws into the room. */
  update(dt: number, lightning: Lightning): number {
    // Runs on below zero without harm, since only a value above 0 counts.
    this.#sputtersS -= dt;
    const sputters = this.#sputtersS > 0;
    this.#level = approach(this.#level, sputters ? 0.02 : this.activity, 3, dt);
    // Faded before use, so the returned flash is the one shown in this frame. It halves in about
    // 0.12 s.
    this.#flash *= exp(-6 * dt);
    // Drawn anew each frame while sputtering: mostly 0.05, now and then 0.6.
    const power = sputters ? (luck() < 0.3 ? 0.6 : 0.05) : 1;
    // At level 1 with no flash this is 12 before the jitter, and a flash of 1 adds 30.
    this.#light.intensity = (3 + 9 * this.#level + 30 * this.#flash) * power * randomIn(0.8, 1);
    this.#glow.material.opacity = (0.2 + 0.5 * this.#level) * power;
    this.#glow.scale.setScalar(1.6 + 1.4 * this.#level + 1.5 * this.#flash);
    this.#sphere.material.emissiveIntensity = 0.1 + 0.4 * this.#level + this.#flash;
    this.#burst.material.opacity = min(1, 0.7 * this.#flash);
    this.#burst.scale.setScalar(3 + 6 * this.#flash);
    // More likely as the level rises: the first argument is 2.15 at level 0.25 and 7.4 at level 1.
    if (happens(0.4 + 7 * this.#level, dt)) this.#crackle(lightning);
    return this.#flash;
  }

  /** A short spark into the air. */
  #crackle(lightning: Lightning): void {
    // Measured from the ball's middle, so the ball's radius is added to let the spark end clear of
    // its surface.
    const reach = BALL.radius + 0.35 + luck() * (0.4 + 0.6 * this.#level);
    // A direction that leans upwards. It is the stored vector itself, which the next line turns
    // into a point in the world.
    const way = this.#strayTo.set(randomIn(-0.5, 0.5), randomIn(-0.2, 0.7), randomIn(-0.5, 0.5)).normalize();
    way.multiplyScalar(reach).add(this.ball);
    this.#strayFrom.copy(this.ball);
    const seconds = randomIn(0.08, 0.2);
    lightning.strike(this.#strayFrom, way, { seconds, width: 0.025 + 0.03 * this.#level, strays: 0.25 });
  }
}

const plain = (color: string, width: number, height: number) =>
  new Mesh(new PlaneGeometry(width, height), new MeshStandardMaterial({ color, roughness: 0.9 }));

/** The room, its lamps and its light. */
export class Workshop extends Group {
  readonly #sky = new HemisphereLight('#a8c4ff', '#4a3428', AMBIENT);
  readonly #gears: Object3D[];

  constructor(room: Object3D | undefined, light: boolean) {
    super();
    const key = keyLight({
      color: '#ffe2bc',
      intensity: 2.1,
      position: new Vector3(-3.5, 7.5, 6),
      reach: { x: 5.5, y: 4.5 },
      shadowTexels: 1024,
    });
    const lamps = [-2.6, 2.6].flatMap((x) => {
      const lamp = placed(new PointLight('#ffb466', 8, 9, 1.6), x, 3.7, -1);
      const shine = placed(glow('#ffb15a', 1.5, 0.5), x, 3.9, -0.95);
      // When light is true the two point lights are left out and only their glows hang there.
      return light ? [shine] : [lamp, shine];
    });
    const rim = placed(new DirectionalLight('#5fb8ff', 1.4), 2, 5, -7);
    this.add(this.#sky, key, rim, ...lamps);
    if (room) this.add(shadowed(room, false));
    else {
      // With no room model, a plain wall and floor stand in for it.
      this.add(placed(plain('#2c3a5e', 30, 12), 0, 6, -5.4));
      this.add(plain('#3d4860', 30, 20).rotateX(-Math.PI / 2));
    }
    // A part that is not found adds nothing, and without a room the list is empty, so update turns
    // nothing.
    this.#gears = ['gear', 'cog'].flatMap((name) => room?.getObjectByName(name) ?? []);
  }

  update(dt: number, flash: number): void {
    // Set from the constant each time, so flashes do not add up.
    this.#sky.intensity = AMBIENT + 0.5 * flash;
    for (let gear = 0; gear < this.#gears.length; gear++) {
      const wheel = this.#gears[gear];
      // The first wheel turns one way and the next the other, and faster, as meshed gears of
      // unequal size do.
      if (wheel) wheel.rotation.z += (gear ? -0.65 : 0.4) * dt;
    }
  }
}
