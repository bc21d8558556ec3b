/*
 * Provides the moving props round the turntable: the magnet that brings parts, the tray of nuts
 * and the spanner. The magnet is driven frame by frame through `update`, following a target and a
 * flag that others set. Tray and spanner instead start tweens on the shared scene clock and move
 * only as it runs. The tray's tweens carry the tag 'bolt', by which `show` stops them before it
 * puts the nuts back.
 */
import { Group, Mesh, MeshBasicMaterial, MeshStandardMaterial, type Texture, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { approach, lerp, sineBump, smoothStep } from '../../../scene/easing';
import { fly } from '../../../scene/flights';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { merged } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import { MAGNET_HOME, nutSpot } from './layout';
import { assemble, type Bit, box, hoop, rod } from './toys';

const { PI, sin } = Math;
const NUTS = 4;

/** Hangs over the turntable and brings the parts. */
export class Magnet extends Group {
  /** Where it is bound for; none while it rests. */
  readonly target = new Vector3();
  /**
   * While true, `update` sets the magnet right on `target`; otherwise it glides there.
   */
  held = false;
  readonly #rope: Mesh;
  readonly #light = glow('#ffd98a', 0.9, 0);

  constructor() {
    super();
    // Six bands, red first, stacked 0.055 apart. The top one ends at 0.3525, where it meets the
    // lower edge of the steel hoop.
    const bands = range(0, 5).map((band) =>
      painted(rod(0.3, 0.3, 0.055, 28).translate(0, 0.05 + 0.055 * band, 0), band % 2 ? '#fff1dc' : '#e8362c'),
    );
    const steel = [
      painted(rod(0.27, 0.29, 0.05, 28), '#9aa7af'),
      painted(
        hoop(0.09, 0.02)
          .rotateX(PI / 2)
          .translate(0, 0.43, 0),
        '#9aa7af',
      ),
    ];
    // One unit long with its lower end at the origin, so scaling y lengthens it upwards only.
    this.#rope = new Mesh(rod(0.014, 0.014, 1, 6).translate(0, 0.5, 0), new MeshBasicMaterial({ color: '#20282c' }));
    this.#rope.position.y = 0.5;
    this.#light.position.y = -0.05;
    this.add(merged([...bands, ...steel], new MeshStandardMaterial({ vertexColors: true, roughness: 0.45 })));
    this.add(this.#rope, this.#light);
    this.rest(true);
  }

  /**
   * Without `atOnce` only the target changes, and later updates bring the magnet home.
   */
  rest(atOnce = false): void {
    this.held = false;
    this.target.copy(MAGNET_HOME);
    if (atOnce) this.position.copy(MAGNET_HOME);
  }

  update(dt: number, t: number): void {
    // The exponential makes the glide independent of the frame rate: 0.1 seconds covers 1 - e^-0.3
    // = 26% of the way, in one step or in several.
    if (this.held) this.position.copy(this.target);
    else this.position.lerp(this.target, 1 - Math.exp(-3 * dt));
    this.rotation.z = 0.02 * sin(1.3 * t);
    // Keeps the rope's upper end at one height, about 6.5: at y = 3.3 the length is 2.7, and 3.3 +
    // 0.5 + 2.7 = 6.5. The minimum of 0.5 stops it from shrinking away or turning over when the
    // magnet is high.
    this.#rope.scale.y = Math.max(0.5, 6 - this.position.y);
    const { material } = this.#light;
    material.opacity = approach(material.opacity, this.held ? 0.9 : 0.12, 8, dt);
  }
}

/** The thrower's bolts, on the turntable's rim. */
export class Tray extends Group {
  shown = 0;
  readonly #nuts: readonly Mesh[];

  constructor(
    private readonly clock: SceneClock,
    mirror: Texture,
  ) {
    super();
    const steel = new MeshStandardMaterial({ vertexColors: true, envMap: mirror, metalness: 0.9, roughness: 0.25 });
    const hex = rod(0.1, 0.1, 0.07, 6).rotateX(PI / 2);
    // Not a real hole but a dark plug, 0.005 longer than the nut, so it shows on both faces.
    const hole = rod(0.045, 0.045, 0.075, 12).rotateX(PI / 2);
    this.#nuts = range(1, NUTS).map(() =>
      merged([painted(hex.clone(), '#e3eaee'), painted(hole.clone(), '#1a2024')], steel),
    );
    this.add(...this.#nuts);
    this.show(0);
  }

  show(bolts: number): void {
    // Comes first, as a drop or flight still running would move the nuts again after they are put
    // back.
    this.clock.clear('bolt');
    this.shown = bolts;
    for (const [index, nut] of this.#nuts.entries()) {
      nut.visible = index < bolts;
      nut.position.copy(nutSpot(index));
      nut.rotation.set(0, 0, 0);
      nut.scale.setScalar(1);
    }
  }

  /**
   * `bolts` is the new count, so nut `bolts - 1` is the one that falls. For 0, or more than the
   * tray holds, nothing happens and `lands` is not called.
   */
  drop(bolts: number, lands: (at: Vector3) => void): void {
    const nut = this.#nuts[bolts - 1];
    if (!nut) return;
    this.show(bolts);
    const rest = nutSpot(bolts - 1);
    const step = (share: number) => {
      // Falls from 1.3 with growing speed, 0.975 at half the fall, and touches down at share 0.7;
      // the rest is one small hop.
      const bounce = share < 0.7 ? 1.3 * (1 - (share / 0.7) ** 2) : 0.09 * sineBump((share - 0.7) / 0.3);
      nut.position.y = rest.y + bounce;
      nut.rotation.z = 6 * (1 - share);
    };
    // `show` has just put the nut at rest, so it is raised at once rather than seen lying there
    // for a frame.
    step(0);
    this.clock.tween({ seconds: 0.45, tag: 'bolt', step, end: () => lands(rest) });
  }

  /** Every nut flies off, one after another. */
  spend(to: Vector3, lands: (last: boolean) => void): void {
    // The count is kept before the reset, since the landings come later and need it to tell the
    // last nut. With none shown, `lands` is never called.
    const { shown } = this;
    this.shown = 0;
    for (const [index, nut] of this.#nuts.slice(0, shown).entries()) {
      const ends = () => {
        nut.visible = false;
        lands(index === shown - 1);
      };
      const spin = new Vector3(0, 0, 18);
      // Nuts start 0.13 seconds apart: the third leaves at 0.26 and lands at 0.86.
      fly(this.clock, nut, { to, seconds: 0.6, height: 0.5, delayS: 0.13 * index, spin, lands: ends, tag: 'bolt' });
    }
  }
}

/** A chrome spanner that comes, tightens and goes. */
export class Spanner extends Group {
  constructor(private readonly clock: SceneClock) {
    super();
    const bits: Bit[] = [
      ['metal', box(0.07, 0.5, 0.035, 0.015).translate(0, 0.3, 0)],
      ['red', box(0.09, 0.26, 0.05, 0.02).translate(0, 0.42, 0)],
      ['metal', box(0.2, 0.09, 0.04, 0.02).translate(0, 0.05, 0)],
      ['metal', box(0.06, 0.12, 0.04, 0.015).translate(-0.075, -0.03, 0)],
      ['metal', box(0.06, 0.12, 0.04, 0.015).translate(0.075, -0.03, 0)],
    ];
    const { polished } = assemble(bits);
    if (polished) this.add(new Mesh(polished, new MeshStandardMaterial({ vertexColors: true, roughness: 0.3 })));
    this.scale.setScalar(1.5);
    this.visible = false;
  }

  /**
   * `at` is read again in each step, so it must not change while the spanner works.
   */
  work(at: Vector3): void {
    const [from, to] = [new Vector3(3.2, 2.6, 1), new Vector3(3.4, 0.6, 1)];
    this.visible = true;
    const step = (share: number) => {
      // Share turned into seconds, for three phases: in until 0.38, tightening until 1.1, then out
      // until 1.45.
      const s = 1.45 * share;
      if (s < 0.38) {
        // Cubic ease-out: halfway through the phase it has already covered 1 - 0.5 ** 3 = 0.875 of
        // the way.
        this.position.lerpVectors(from, at, 1 - (1 - s / 0.38) ** 3);
        this.rotation.z = lerp(2.5, -0.4, s / 0.38);
      } else if (s < 1.1) {
        this.position.copy(at);
        // The absolute sine gives strokes to one side only. 13 * 0.72 is just under 3 * PI, so
        // three strokes fit and the last ends near -0.4, where the way out begins.
        this.rotation.z = -0.4 + 0.7 * Math.abs(sin(13 * (s - 0.38)));
      } else {
        const share = smoothStep((s - 1.1) / 0.35);
        this.position.lerpVectors(at, to, share);
        this.rotation.z = lerp(-0.4, -2.2, share);
      }
    };
    step(0);
    this.clock.tween({ seconds: 1.45, step, end: () => (this.visible = false) });
  }
}
