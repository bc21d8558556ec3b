/*
 * Shows the short-lived effects of a fight from stock built at the start, so that a blow only
 * restarts or emits something. Calls such as hit, loss, dust and wave set an age to zero or feed a
 * pool, and update then moves everything on by the frame's time. An age at or past its lifetime
 * means idle, which is how the bursts and the wave begin and how sweepUp ends them. Positions are
 * worked out in one shared scratch vector.
 */
import { AdditiveBlending, Group, Mesh, MeshBasicMaterial, RingGeometry, type Sprite, Vector3 } from 'three';
import { clamp, range } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { luck, randomAround, randomIn, smoothStep } from '../../../scene/easing';
import { RisingFigures } from '../../../scene/figures';
import { card, type Pen, tex, trace } from '../../../scene/painting';
import { type ParticleKind, ParticlePool } from '../../../scene/particles';
import { type PuffKind, PuffPool } from '../../../scene/puffs';
import type { Crowd } from './crowd';
import { floorAt, HALL_RADIUS, RING, TO_CAMERA, WRESTLER_SIZE } from './layout';
import type { Mood } from './show';
import type { Wrestler } from './wrestler';

const PAPER = ['#ffd400', '#ff2f8f', '#ffffff', '#ffb02e', '#ff6fc0', '#4fb4ff'];
const DUST: PuffKind = {
  color: 0xc9c0ee,
  speed: 2.4,
  size: 0.3,
  lifeS: 0.9,
  spread: 0.25,
  growth: 1.4,
  opacity: 0.6,
  up: 0.4,
};
/**
 * Colour and speed are left out because each call of spark gives its own.
 */
const SPARK: Omit<ParticleKind, 'color' | 'speed'> = {
  color2: 0xfff6d0,
  lifeS: 0.6,
  size: 0.12,
  gravity: -6,
  drag: 1.6,
  upSpeed: 1,
};
/**
 * No speed, gravity or drag: a flash stays where it was lit until its 0.14 s are over.
 */
const FLASH: ParticleKind = { color: 0xffffff, speed: 0, lifeS: 0.14, size: 0.55, gravity: 0, drag: 0 };
const POW_S = 0.55;
const WAVE_S = 0.8;

/** A ragged burst of comic colours. */
function burst(pen: Pen, size: number): void {
  const star = (inner: number, outer: number, fill: string) => {
    // Twenty-four corners, 15 degrees apart, by turns far out and close in. The remainder makes
    // the outer ones uneven, from 0.85 to 1.05 of their reach, without chance: corner 2 gives 74 %
    // 7 = 4 and so 0.98. All three layers therefore have the same ragged outline.
    const corners = range(0, 23).flatMap((corner) => {
      const reach = size * (corner % 2 ? inner : outer * (0.85 + ((37 * corner) % 7) / 30));
      const angle = 0.1 + (corner * Math.PI) / 12;
      return [size / 2 + reach * Math.cos(angle), size / 2 + reach * Math.sin(angle)];
    });
    trace(pen, corners);
    pen.fillStyle = fill;
    pen.fill();
  };
  // From the largest to the smallest, since each is painted over the one before.
  star(0.22, 0.49, '#ff2f8f');
  star(0.17, 0.4, '#ffd400');
  star(0.1, 0.2, '#fffbe0');
}

/** The bursts, sparks, dust and paper that go with the action. */
export class Effects extends Group {
  readonly confetti: Confetti;
  readonly #figures = new RisingFigures();
  readonly #sparks: ParticlePool;
  readonly #flashes: ParticlePool;
  readonly #dust: PuffPool;
  readonly #pows: { sprite: Sprite; ageS: number; size: number }[];
  readonly #wave: Mesh<RingGeometry, MeshBasicMaterial>;
  /**
   * Scratch, overwritten by the next effect that needs a point.
   */
  readonly #point = new Vector3();
  /**
   * Which burst the next blow takes. They go in turn, so a sixth blow within 0.55 s takes over the
   * oldest one.
   */
  #nextPow = 0;
  #waveS = WAVE_S;

  constructor(
    light: boolean,
    private readonly crowd: Crowd,
  ) {
    super();
    this.confetti = new Confetti(light ? 220 : 480, { colors: PAPER, floorAt });
    this.#sparks = new ParticlePool(light ? 250 : 500);
    this.#flashes = new ParticlePool(light ? 60 : 140);
    this.#dust = new PuffPool(light ? 50 : 110);
    const picture = tex(256, 256, burst);
    this.#pows = range(1, 5).map(() => {
      const sprite = card(picture, 1, true);
      sprite.visible = false;
      return { sprite, ageS: POW_S, size: 1 };
    });
    const glow = { color: '#ffd76a', blending: AdditiveBlending, transparent: true, depthWrite: false, fog: false };
    // Laid flat in the geometry itself, with an outer radius of 1, so that the mesh's scale is the
    // wave's radius.
    this.#wave = new Mesh(new RingGeometry(0.82, 1, 48).rotateX(-Math.PI / 2), new MeshBasicMaterial(glow));
    this.add(this.confetti, this.#figures, this.#sparks, this.#flashes, this.#dust, this.#wave);
    this.add(...this.#pows.map(({ sprite }) => sprite));
    // Over the names.
    this.#figures.renderOrder = 1;
  }

  /** A blow lands on somebody. */
  hit(wrestler: Wrestler, power: number): void {
    const { position, color } = wrestler;
    const pow = this.#pows[this.#nextPow];
    this.#nextPow = (this.#nextPow + 1) % this.#pows.length;
    if (pow) {
      // The powers 0 to 3 pick a size from the list, and any other falls back to 1.
      Object.assign(pow, { ageS: 0, size: [1, 1, 1.2, 1.5][power] ?? 1 });
      // Moved 0.6 towards the camera, so that the burst is in front of the body. addScaledVector
      // returns the position itself, so the height is added to the same vector.
      pow.sprite.position.copy(position).addScaledVector(TO_CAMERA, 0.6).y += 1.6 * WRESTLER_SIZE;
      pow.sprite.material.rotation = randomAround(0.3);
    }
    this.#point.copy(position).y += 1.25 * WRESTLER_SIZE;
    // A blow of power 2 throws 34 sparks at speed 5, in the colour of whoever was hit.
    this.spark(this.#point, 14 + 10 * power, 3 + power, color.getHex());
    wrestler.flash();
  }

  /** Stamina lost, over somebody's head. */
  loss({ position }: Wrestler, points: number): void {
    this.#point.copy(position).addScaledVector(TO_CAMERA, 0.5).y += 1.8 * WRESTLER_SIZE;
    this.#figures.rise(`−${points}`, this.#point, {
      color: points >= 3 ? '#ffd400' : '#fff',
      size: points >= 3 ? 1 : 0.8,
    });
  }

  spark(at: Vector3, count: number, speed: number, color: number | string): void {
    this.#sparks.emit(at, count, { ...SPARK, speed, color });
  }

  dust(at: Vector3, count: number, speed: number): void {
    this.#dust.puff(at, count, speed === DUST.speed ? DUST : { ...DUST, speed });
  }

  wave(at: Vector3): void {
    // There is one wave, so a new one cuts short the last. It lies slightly above the point given,
    // so as not to flicker against the surface there.
    this.#waveS = 0;
    this.#wave.position.copy(at).y += 0.04;
  }

  /** From the top of the corner post at these signs of x and z. */
  cannon(signX: number, signZ: number, way: Vector3, count: number, speed: number): void {
    this.#point.set(signX * (RING.postAt - 0.1), RING.postTopY, signZ * (RING.postAt - 0.1));
    this.confetti.cannon(this.#point, way, count, { speed, spread: 0.65 });
  }

  sweepUp(): void {
    for (const pool of [this.confetti, this.#sparks, this.#flashes, this.#dust]) pool.removeAll();
    this.#figures.sweepUp();
    // Only the ages are set here; the next update hides the sprites and the wave.
    for (const pow of this.#pows) pow.ageS = POW_S;
    this.#waveS = WAVE_S;
  }

  update(dt: number, mood: Mood): void {
    for (const pow of this.#pows) {
      // Moves the age on and takes it as a share of the lifetime in one go. The burst grows during
      // the first third, and stays opaque up to 0.6 before it fades: at 0.8 it is half gone.
      const age = (pow.ageS += dt) / POW_S;
      pow.sprite.visible = age < 1;
      pow.sprite.scale.setScalar((0.5 + 0.9 * smoothStep(3 * age)) * pow.size * 1.15);
      pow.sprite.material.opacity = clamp((1 - age) / 0.4, 0, 1);
    }
    this.#waveS += dt;
    this.#wave.visible = this.#waveS < WAVE_S;
    // From a radius of 0.4 to one of 4 as it fades.
    this.#wave.scale.setScalar(0.4 + 3.6 * (this.#waveS / WAVE_S));
    this.#wave.material.opacity = 0.9 * clamp(1 - this.#waveS / WAVE_S, 0, 1);
    this.#flashInCrowd(dt, mood);
    this.#figures.update(dt);
    this.#sparks.step(dt);
    this.#flashes.step(dt);
    this.#dust.step(dt);
    this.confetti.step(dt);
  }

  #flashInCrowd(dt: number, { mode, boost }: Mood): void {
    // Adding a random fraction before rounding down keeps the average right when a frame is due
    // less than one flash. At 60 frames a second and no boost, 6 per second makes 0.1 a frame, so
    // about one frame in ten gets a flash.
    const count = Math.floor(((mode === 'lobby' ? 9 : 6) + 40 * boost) * dt + luck());
    for (let flash = 0; flash < count; flash++) {
      // A little over half go off above a fan's seat, the others just inside the hall's round
      // wall. With no fans, all of them go there.
      const fan = luck() < 0.55 ? this.crowd.anyone() : undefined;
      const angle = randomIn(0, 2 * Math.PI);
      if (fan) this.#point.copy(fan).y += 1;
      else
        this.#point
          .set(Math.cos(angle), 0, Math.sin(angle))
          .multiplyScalar(HALL_RADIUS - 0.4)
          .setY(randomIn(1.5, 7.5));
      this.#flashes.emit(this.#point, 1, FLASH);
    }
  }
}
