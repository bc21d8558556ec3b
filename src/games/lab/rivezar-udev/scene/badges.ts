import { Color, Group, type Sprite, Vector3 } from 'three';
import { BOARD_ORDER } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { NumberDiscs } from '../../../scene/number-discs';
import type { Beastie } from './beastie';
import { angleOf } from './layout';

const GOLD = new Color('#ffc62e');
const GLIDE_S = 0.9;
const MOST = 4;
const SIZE = 1.5;
const TURN = 2 * Math.PI;
const NOWHERE = new Vector3();

interface Badge {
  position: number | null;
  from: number;
  to: number;
  share: number;
  /** Swells from a blow. */
  pop: number;
  readonly at: Vector3;
  readonly halo: Sprite;
}

/** The dartboard lies over the beastie: the top numbers high on its head, the low ones on its belly. */
function skin(out: Vector3, angle: number, { size }: Beastie): Vector3 {
  const high = Math.max(0, Math.cos(angle));
  const up = Math.min(1.3, -0.12 + 1.5 * high ** 1.5 + 0.25 * Math.abs(Math.sin(angle)));
  // Clear of its eyes, and well before its belly.
  const off = 0.5 + 0.8 * high + 0.45 * Math.max(0, -Math.cos(angle));
  const x = Math.cos(up) * Math.sin(angle);
  const z = -Math.cos(up) * Math.cos(angle);
  return out.set(
    (0.46 * size.x + off) * x,
    0.42 * size.y + (0.52 * size.y + off) * Math.sin(up),
    (0.45 * size.z + off) * z,
  );
}

/** The short way round, but up to three quarters of the way clockwise. */
function turnTo(from: number, to: number): number {
  const turn = (to - from) % TURN;
  const ahead = turn < -0.001 ? turn + TURN : turn;
  return ahead > 0.75 * TURN ? ahead - TURN : ahead;
}

/** The weak points, which glow on its skin under their numbers. */
export class Badges extends Group {
  readonly #discs = new NumberDiscs(true);
  readonly #badges: readonly Badge[] = range(1, MOST).map(() => {
    const halo = glow('#fff06a', 1);
    return { position: null, from: 0, to: 0, share: 1, pop: 0, at: new Vector3(), halo };
  });

  constructor() {
    super();
    this.add(...this.#badges.map(({ halo }) => halo), this.#discs);
    this.#clear();
  }

  /** They glide to their new places, or with nothing there before, pop up. */
  show(positions: readonly number[]): void {
    const fresh = this.#badges.every(({ position }) => position === null);
    this.#clear();
    for (const [index, badge] of this.#badges.entries()) {
      const position = positions[index] ?? null;
      const to = angleOf(position ?? 0);
      if (fresh || badge.position === null) Object.assign(badge, { from: to, to, share: 1, pop: 1 });
      else {
        const from = badge.from + (badge.to - badge.from) * smoothStep(badge.share);
        Object.assign(badge, { from, to: from + turnTo(from, to), share: 0 });
      }
      badge.position = position;
    }
  }

  #clear(): void {
    for (let position = 0; position < BOARD_ORDER.length; position++) this.#discs.place(position, NOWHERE, 0, GOLD);
  }

  /** A weak point's place in the world, where it shows. */
  of(position: number): Badge | undefined {
    return this.visible ? this.#badges.find((badge) => badge.position === position) : undefined;
  }

  update(t: number, dt: number, beastie: Beastie): void {
    const { act } = beastie;
    this.visible = act === 'none' || act === 'belch';
    for (const badge of this.#badges) {
      badge.halo.visible = badge.position !== null;
      if (badge.position === null) continue;
      badge.share = Math.min(1, badge.share + dt / GLIDE_S);
      badge.pop *= Math.exp(-4 * dt);
      const angle = badge.from + (badge.to - badge.from) * smoothStep(badge.share);
      beastie.body.localToWorld(skin(badge.at, angle, beastie));
      const size = SIZE + 0.09 * Math.sin(4 * t + angle) + 0.7 * badge.pop;
      this.#discs.place(badge.position, badge.at, size, GOLD);
      badge.halo.position.copy(badge.at);
      badge.halo.scale.setScalar(size * (1.75 + 0.2 * Math.sin(5 * t + angle)));
      badge.halo.material.opacity = 0.3 + 0.12 * Math.sin(5 * t + angle);
    }
  }
}
