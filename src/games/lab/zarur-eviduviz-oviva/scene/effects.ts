/*
 * Throws the scene's particles: puffs for dust, sparks for stars, glitter and grass, and paper for
 * the winners. Each method shifts the given spot a little and hands it to an emitter of
 * PartyEffects with one of the recipes below.
 */
import { type ColorRepresentation, Vector3 } from 'three';
import { randomAround, randomIn } from '../../../scene/easing';
import { PartyEffects } from '../../../scene/party';
import { COLOURS } from '../logic';

/**
 * One vector reused by all the methods, so that no call makes a new one and the goat's own
 * position, often passed in, is not changed.
 */
const at = new Vector3();

const STARS = { speed: 4, lifeS: 0.9, size: 0.5, gravity: -5, drag: 1.4, upSpeed: 1.4, jitter: 0.4 };
const SPARKS = { color: '#fff2a0', color2: '#ffffff', speed: 2, lifeS: 0.6, size: 0.34, gravity: -2, drag: 1.5 };
const DUST = { color: '#f3ead6', speed: 1.5, size: 0.75, lifeS: 0.6, spread: 0.35, up: 0.3, opacity: 0.8 };
const GRASS = {
  color: '#6fd12e',
  color2: '#a8ec5a',
  speed: 1.2,
  lifeS: 0.6,
  size: 0.2,
  gravity: -4,
  drag: 1,
  upSpeed: 1,
};

/** Dust, stars, grass and paper. */
export class Effects extends PartyEffects {
  constructor(light: boolean) {
    super(light, { sparks: 260, puffs: 60, paper: 360, colors: COLOURS, size: { width: 0.2, height: 0.36 } });
  }

  dust(spot: Vector3, big = false): void {
    // Slightly towards the viewer, or the goat would hide its own dust.
    this.puffs.puff(at.copy(spot).setZ(spot.z + 0.4), big ? 9 : 5, DUST);
  }

  stars(spot: Vector3, up: number, color: ColorRepresentation, count = 22): void {
    this.sparks.emit(at.copy(spot).setY(spot.y + up), count, { ...STARS, color, color2: '#ffe45c' });
  }

  glitter(spot: Vector3, count: number): void {
    this.sparks.emit(at.copy(spot).setY(spot.y + 0.3), count, SPARKS);
  }

  grass(spot: Vector3): void {
    this.sparks.emit(at.copy(spot).setZ(spot.z + 0.6), 6, GRASS);
  }

  /** Over a winner, wherever on the mountain. */
  rain({ x, y, z }: Vector3): void {
    // One piece per call, up to 8 units to either side and 4 to 6 above; the scene calls it again
    // and again.
    this.paper.rain(at.set(x + randomAround(8), y + randomIn(4, 6), z + randomIn(1, 4)), 1, 1);
  }
}
