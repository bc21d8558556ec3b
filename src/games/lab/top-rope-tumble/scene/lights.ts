/*
 * Lights the ring and runs the show lights. The constructor sets up fixed lamps, a follow spot and
 * a few visible beams with pools of light on the ground, and collects the colours that are to
 * redden. Each update then blends those colours by the mood's death, sets the key light, and moves
 * spot and beams after the star, if there is one. Most of it is worked out afresh from the time
 * and the mood; only the follow spot and the beams' aim carry on from the frame before.
 */
import { Color, DirectionalLight, Group, HemisphereLight, SpotLight, Vector3 } from 'three';
import { approach } from '../../../scene/easing';
import { LightBeam, lightPool } from '../../../scene/glow';
import { placed } from '../../../scene/shapes';
import { CENTRE, floorAt, RING } from './layout';
import type { Mood } from './show';

/**
 * The order counts: the first lamp is the one that follows a star during play, and weak devices
 * get only the first two.
 */
const LAMPS = [
  { color: '#ffd36b', from: new Vector3(-6, 15, -3) },
  { color: '#ff4fa8', from: new Vector3(6, 15, -6) },
  { color: '#fff2c8', from: new Vector3(-6, 15, 4) },
  { color: '#5b8cff', from: new Vector3(2, 15, -7) },
];
const RED = new Color('#ff2a1a');
const KEY_RED = new Color('#ff4a3a');
const FOG_RED = new Color('#2c0610');
const KEY_INTENSITY = 4.4;

/** A colour that Sudden Death turns red, more or less. */
class Moody {
  /**
   * Kept apart, because turn overwrites the colour itself, which belongs to a light, a beam or the
   * fog.
   */
  readonly #usual: Color;

  constructor(
    private readonly color: Color,
    private readonly share: number,
    private readonly red = RED,
  ) {
    this.#usual = color.clone();
  }

  turn(death: number): void {
    // Blends from the usual colour each time, not from the last result, so nothing adds up and a
    // death of 0 restores it fully. With a share of 0.8, a death of 0.5 goes 40% of the way to
    // red.
    this.color.lerpColors(this.#usual, this.red, this.share * death);
  }
}

/** The key light over the ring, the coloured fills, and the beams that sweep the hall. */
export class Lights extends Group {
  /**
   * A distance and a decay of 0 mean that the light does not weaken on its way down, so its height
   * does not change the brightness.
   */
  readonly #key = new SpotLight('#fff1d6', KEY_INTENSITY, 0, 0.46, 0.5, 0);
  readonly #follow = new SpotLight('#ffd27a', 0, 0, 0.12, 0.55, 0);
  readonly #moody: Moody[];
  readonly #beams: { beam: LightBeam; pool: ReturnType<typeof lightPool>; from: Vector3; at: Vector3 }[];
  readonly #wanted = new Vector3();

  constructor(light: boolean, fog: Color) {
    super();
    const sky = new HemisphereLight('#a898ff', '#3a2054', light ? 1.9 : 1.4);
    const pink = placed(new DirectionalLight('#ff4fa8', 1.6), -9, 5, 1);
    const blue = placed(new DirectionalLight('#3d7bff', 1.5), 2, 6, -10);
    const front = placed(new DirectionalLight('#ffd9b8', 1.1), 9, 7, 9);
    placed(this.#key, 1.2, 17, 2.2).target.position.copy(CENTRE);
    placed(this.#follow, 7, 16, 9);
    this.#key.castShadow = true;
    this.#key.shadow.mapSize.setScalar(1024);
    // The lamp hangs about 16 units from the middle of the mat, so 8 to 24 takes in the ring with
    // room on both sides.
    this.#key.shadow.camera.near = 8;
    this.#key.shadow.camera.far = 24;
    this.#key.shadow.bias = -0.0006;
    this.#key.shadow.radius = 4;
    this.#beams = LAMPS.slice(0, light ? 2 : 4).map(({ color, from }) => {
      const [beam, pool] = [new LightBeam(color), lightPool(color, 1.35, 0.35)];
      // Each beam needs its own point to aim at, since #sweep moves it in place.
      return { beam, pool, from, at: CENTRE.clone() };
    });
    // The fog's colour is changed in place, so it has to be the very object the scene uses. The
    // front light and the follow spot are not listed and keep their colours.
    this.#moody = [
      new Moody(sky.color, 0.8),
      new Moody(this.#key.color, 0.85, KEY_RED),
      new Moody(pink.color, 1),
      new Moody(blue.color, 0.9),
      new Moody(fog, 1, FOG_RED),
      ...this.#beams.flatMap(({ beam, pool }) => [new Moody(beam.color, 1), new Moody(pool.material.color, 1)]),
    ];
    // The targets are added too: three.js aims a spot by its target's world matrix, which is kept
    // up to date only within the scene.
    this.add(sky, this.#key, this.#key.target, this.#follow, this.#follow.target, front, pink, blue);
    this.add(...this.#beams.flatMap(({ beam, pool }) => [beam, pool]));
  }

  /** `star` is whoever the lights are on: the thrower, or the winner. */
  update(t: number, dt: number, mood: Mood, star: Vector3 | undefined): void {
    for (const colour of this.#moody) colour.turn(mood.death);
    // A pulse of up to 0.8 that rests for half of each round and is gone when death is 0.
    const throb = mood.death * Math.max(0, Math.sin(5 * t)) * 0.8;
    this.#key.intensity = KEY_INTENSITY + 6 * mood.flash + throb;
    const won = mood.mode === 'win';
    // Without a star the spot fades out where it last pointed, as its target then stays put.
    this.#follow.intensity = approach(this.#follow.intensity, star ? (won ? 5 : 3.2) : 0, 3.5, dt);
    // Capped at 1, so that a long frame lands on the star and does not shoot past it.
    if (star) this.#follow.target.position.lerp(star, Math.min(1, 5 * dt));
    for (let index = 0; index < this.#beams.length; index++) this.#sweep(index, t, dt, mood, star);
  }

  #sweep(index: number, t: number, dt: number, { mode, boost }: Mood, star: Vector3 | undefined): void {
    const one = this.#beams[index];
    if (!one) return;
    const { beam, pool, from, at } = one;
    const circling = mode === 'win' ? 0.4 : 0;
    // After a win all beams circle the star at 0.4, one radian apart. During play the first one
    // alone goes to the star, and the rest keep roaming.
    if (star && (circling || index === 0)) {
      this.#wanted.set(
        star.x + circling * Math.sin(2 * t + index),
        RING.matY,
        star.z + circling * Math.cos(2 * t + index),
      );
      at.lerp(this.#wanted, Math.min(1, 4 * dt));
    } else at.set(2.4 * Math.sin(0.37 * t + 1.9 * index), RING.matY, 2.4 * Math.cos(0.29 * t + 2.6 * index));
    beam.strength.value = 0.3 + 0.08 * boost;
    beam.aim(from, at);
    // floorAt gives the mat's height inside the ring and the floor's outside. The little extra
    // keeps the pool from flickering against either.
    pool.position.set(at.x, floorAt(at.x, at.z) + 0.015, at.z);
  }
}
