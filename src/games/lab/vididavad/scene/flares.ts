/*
 * Hangs a bobbing light over each board number and lets only those in the list handed to `update`
 * show and throw sparks. The flares are built once and stay in the group, so spotting a lane
 * merely switches visibility and no objects come and go.
 */
import { Group } from 'three';
import { BOARD_ORDER } from '../../../../common/board';
import { happens } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import type { ParticleKind } from '../../../scene/particles';
import type { Effects } from '../../../scene/sea/effects';
import { BORDER_RADIUS, laneAt } from '../berth';
import { inWorld } from './layout';

const FLOATS_AT = 0.45;
const GLITTER: ParticleKind = {
  color: '#fff3b0',
  speed: 0.1,
  upSpeed: 0.8,
  lifeS: 1.5,
  size: 0.12,
  gravity: 0.1,
  drag: 0.5,
};

/** What the spotter plane has dropped: one burns in each spotted lane. */
export class Flares extends Group {
  readonly #light = glow('#ffd23a', 1.3);
  readonly #core = glow('#fff6d0', 0.42);
  readonly #flares = BOARD_ORDER.map((number) => {
    const flare = new Group().add(this.#light.clone(), this.#core.clone());
    flare.position.copy(inWorld(laneAt(number, BORDER_RADIUS), FLOATS_AT));
    return { number, flare };
  });

  constructor(private readonly effects: Effects) {
    super();
    // Over the fog that they lie in.
    for (const { flare } of this.#flares) for (const part of flare.children) part.renderOrder = 6;
    this.add(...this.#flares.map(({ flare }) => flare));
  }

  update(t: number, dt: number, spotted: readonly number[]): void {
    // `clone` shares the material, so this one write makes every halo flicker together, between
    // 0.45 and 0.95, while the cores keep their strength.
    this.#light.material.opacity = 0.7 + 0.25 * Math.sin(6 * t);
    for (const { number, flare } of this.#flares) {
      flare.visible = spotted.includes(number);
      if (!flare.visible) continue;
      // Reckoned from the fixed height, not the current one, so the bob cannot drift.
      flare.position.y = FLOATS_AT + 0.05 * Math.sin(2 * t);
      if (happens(6, dt)) this.effects.spark(GLITTER, 1, flare.position);
    }
  }
}
