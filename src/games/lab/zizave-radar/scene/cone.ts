/*
 * Keeps a paper cone floating beside a gull and throws chips from it. hover sets the target place
 * and size, update eases towards them and tips the cone for as long as pourS lasts, and toss sends
 * single chips on timed flights. Tipping and tossing are separate: pourS moves only the cone, and
 * a chip needs its own toss. The chips aren't children of the cone, because their positions are
 * world ones.
 */
import { BoxGeometry, Group, MeshLambertMaterial, type Object3D, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, lerp, luck, randomAround, randomIn, smoothStep } from '../../../scene/easing';
import { fly } from '../../../scene/flights';
import { PiecePool } from '../../../scene/pieces';
import { fit } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import type { Gull } from './gull';
import { RAIL_Y } from './layout';

const HEIGHT = 0.85;
const CHIPS = 120;
const GOLDEN = ['#f6c453', '#f2b13c', '#ffd770', '#e9a531', '#ffdf8a'] as const;
const REACH = 3.45;

const spin = () => new Vector3(randomIn(2, 6), randomAround(4), randomIn(1, 5));

/** Hangs in the air beside whoever is fed, and pours. */
export class ChipCone extends Group {
  readonly chips: PiecePool;
  shown = false;
  pourS = 0;
  readonly #tilt = new Group();
  readonly #to = new Vector3(0, 3, 0.45);
  #size = 1;
  #side = -1;
  #pour = 0;
  #poured = 0;

  constructor(
    cone: Object3D | undefined,
    private readonly clock: SceneClock,
  ) {
    super();
    if (cone) {
      const paper = fit(cone, HEIGHT, { along: 'y' });
      paper.position.y = -HEIGHT / 2;
      this.#tilt.add(paper);
    }
    this.add(this.#tilt);
    this.chips = new PiecePool(new BoxGeometry(), new MeshLambertMaterial({ emissive: '#7a4a00' }), CHIPS, () => {});
  }

  /** Glides to a gull, or is there at once. */
  hover({ bird, home, height, base, full }: Gull, atOnce = false): void {
    const { x, y, z } = bird.position;
    this.#side = home.x > 0.3 ? 1 : -1;
    // A full gull is measured from where the bird is, any other from the rail, so a hop under way
    // doesn't raise the target.
    const over = full ? y + 0.95 * height : RAIL_Y + 1.02 * height;
    const beside = clamp(x + this.#side * (0.62 * height + 0.12), -REACH, REACH);
    this.#to.set(beside, over + 0.2, 0.45 + (full ? z : 0));
    this.#size = clamp(base / 1.3, 0.72, 1.25);
    if (!atOnce) return;
    this.position.copy(this.#to);
    this.scale.setScalar(this.#size);
  }

  /** Sends a chip from the cone's mouth. Its landing counts even when none is free to fly. */
  toss(delayS: number, to: Vector3, size: number, lands: () => void, lob = false): void {
    this.clock.later(delayS, () => {
      const seconds = lob ? 1.3 : randomIn(0.42, 0.5);
      // The piece is taken for 0.1 seconds longer than its flight, so that landing ends it and not
      // its age.
      const chip = this.chips.take(seconds + 0.1);
      if (!chip) {
        this.clock.later(0.5, lands);
        return;
      }
      // The mouth in the tilted cone's own space, turned into world coordinates. This runs after
      // the delay, so the chip leaves from wherever the cone points by then.
      this.#tilt.localToWorld(chip.position.set(0, 0.42 * HEIGHT, 0));
      chip.position.x += randomAround(0.06);
      chip.position.y += randomAround(0.04);
      chip.rotation.set(6 * luck(), 6 * luck(), 0);
      chip.color.set(GOLDEN[this.#poured++ % GOLDEN.length] ?? '#f6c453');
      fly(this.clock, chip, {
        to,
        seconds,
        height: lob ? 1.1 : 0.3,
        spin: spin(),
        passes(_, share) {
          // An ordinary chip shrinks away over the last 15% of its flight: at share 0.94 it has
          // 0.4 of its size left. A lobbed one keeps its size.
          const left = lob ? 1 : clamp((1 - share) / 0.15, 0, 1);
          chip.scale.set(0.06, 0.06, 0.26).multiplyScalar(size * left);
        },
        lands() {
          chip.lifeS = 0;
          lands();
        },
      });
    });
  }

  still(): void {
    this.chips.removeAll();
    this.pourS = this.#pour = 0;
  }

  update(t: number, dt: number): void {
    this.visible = this.shown;
    this.position.x = approach(this.position.x, this.#to.x, 7, dt);
    this.position.y = approach(this.position.y, this.#to.y, 7, dt);
    this.position.z = approach(this.position.z, this.#to.z, 7, dt);
    this.scale.setScalar(approach(this.scale.x, this.#size, 7, dt));
    this.pourS = Math.max(0, this.pourS - dt);
    // Tips over in about 0.14 seconds and rights itself in 0.25.
    this.#pour = clamp(this.#pour + (this.pourS > 0 ? 7 : -4) * dt, 0, 1);
    const shake = this.#pour > 0.9 ? 0.05 * Math.sin(30 * t) : 0;
    this.#tilt.position.y = 0.05 * Math.sin(2.4 * t);
    // At full pour the tilt is 2.05 radians, past the horizontal, so the mouth points down. #side
    // flips the sign so that it tips towards the gull from either side.
    this.#tilt.rotation.z = this.#side * lerp(0.35, 2.05, smoothStep(this.#pour)) + 0.05 * Math.sin(1.7 * t) + shake;
    this.#tilt.rotation.x = 0.15;
    this.chips.step(dt);
  }
}
