import { Group } from 'three';
import { Confetti, type ConfettiOptions } from './confetti';
import { ParticlePool } from './particles';
import { PuffPool } from './puffs';

/** How many of each there can be at once. */
interface Supply extends ConfettiOptions {
  sparks: number;
  puffs: number;
  paper: number;
}

const LIGHT_SHARE = 0.4;

/** Sparks, puffs and paper: what most scenes celebrate with. A game's own effects build on it. */
export class PartyEffects extends Group {
  readonly sparks: ParticlePool;
  readonly puffs: PuffPool;
  readonly paper: Confetti;

  constructor(light: boolean, { sparks, puffs, paper, ...strips }: Supply) {
    super();
    const many = (count: number) => Math.round(count * (light ? LIGHT_SHARE : 1));
    this.sparks = new ParticlePool(many(sparks));
    this.puffs = new PuffPool(many(puffs));
    this.paper = new Confetti(many(paper), strips);
    this.add(this.sparks, this.puffs, this.paper);
  }

  /** Nothing of an undone moment stays in the air. */
  removeAll(): void {
    for (const pool of [this.sparks, this.puffs, this.paper]) pool.removeAll();
  }

  update(dt: number): void {
    this.sparks.step(dt);
    this.puffs.step(dt);
    this.paper.step(dt);
  }
}
