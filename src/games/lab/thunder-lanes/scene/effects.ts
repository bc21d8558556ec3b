/*
 * Runs the short-lived effects: spark bursts, lightning with a white glare, paper cannons and a
 * turkey that struts past. Calls such as thunder, strut and cheer only start something; update
 * ages it, so it has to run every frame. Bolts come from a fixed pool of eight planes, and `glare`
 * sets the opacity of `flash` before it decays. `flash` is not added to this group, so the owner
 * must attach it to the camera. sweepUp ends whatever is running.
 */
import {
  AdditiveBlending,
  Color,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  Sprite,
  SpriteMaterial,
  Vector3,
} from 'three';
import { prefersReducedMotion } from '../../../../common/device';
import { clamp, range } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { happens, lerp, luck, randomAround, randomIn } from '../../../scene/easing';
import { ParticlePool } from '../../../scene/particles';
import { CYAN, floorAt, LANE, PINK, YELLOW } from './layout';
import { boltOf, lightning, turkeyStride } from './surfaces';

const { abs, floor, PI, sin } = Math;
const BOLT_S = 0.32;
export const TURKEY_S = 3.4;
const STRIDE_S = 0.2;
const PARTY_COLORS = [PINK, CYAN, YELLOW, '#7dff5a', '#fff'];

/**
 * A bolt with no time left counts as free for #bolt to take.
 */
interface Bolt {
  mesh: Mesh<PlaneGeometry, MeshBasicMaterial>;
  leftS: number;
}

const at = new Vector3();

/** Sparks, lightning, paper, and the turkey. */
export class Effects extends Group {
  readonly #sparks: ParticlePool;
  readonly #paper = new Confetti(240, { colors: PARTY_COLORS, size: { width: 0.09, height: 0.16 }, floorAt });
  readonly #bolts: Bolt[];
  readonly #pictures = [lightning(), lightning(), lightning()];
  readonly #strides = [turkeyStride(0), turkeyStride(1)] as const;
  /**
   * Field initialisers run from top to bottom, so #strides has to stand above this one.
   */
  readonly #turkey = new Sprite(new SpriteMaterial({ map: this.#strides[0], depthTest: false, depthWrite: false }));
  readonly #calm = prefersReducedMotion();
  /** Hangs before the camera. */
  readonly flash: Mesh<PlaneGeometry, MeshBasicMaterial>;
  readonly color = new Color(PINK);
  /** How white the screen is. */
  glare = 0;
  /**
   * Below zero the turkey is away. #step starts at -1 too, so that stride 0 counts as new and is
   * heard.
   */
  #turkeyS = -1;
  #step = -1;

  constructor(light: boolean) {
    super();
    this.#sparks = new ParticlePool(light ? 80 : 260);
    this.#sparks.material.blending = AdditiveBlending;
    const plane = new PlaneGeometry();
    this.#bolts = range(1, 8).map(() => {
      const look = { map: this.#pictures[0], transparent: true, depthWrite: false, toneMapped: false, fog: false };
      // Each bolt needs a material of its own, since update fades them one by one; the plane is
      // shared.
      const paint = new MeshBasicMaterial({ ...look, blending: AdditiveBlending, side: DoubleSide });
      const mesh = new Mesh(plane, paint);
      mesh.visible = false;
      mesh.renderOrder = 15;
      return { mesh, leftS: 0 };
    });
    const white = { color: '#d8ecff', transparent: true, opacity: 0, depthTest: false, depthWrite: false, fog: false };
    this.flash = new Mesh(new PlaneGeometry(12, 9), new MeshBasicMaterial({ ...white, blending: AdditiveBlending }));
    // One unit ahead, as a camera looks along its negative z. Without a depth test and with a high
    // render order it covers the scene.
    this.flash.position.z = -1;
    this.flash.renderOrder = 99;
    this.#turkey.material.toneMapped = this.#turkey.material.fog = false;
    this.#turkey.renderOrder = 30;
    this.#turkey.scale.setScalar(2);
    this.#turkey.visible = false;
    this.add(this.#sparks, this.#paper, this.#turkey, ...this.#bolts.map(({ mesh }) => mesh));
  }

  sweepUp(): void {
    this.glare = 0;
    this.#turkeyS = -1;
    this.#turkey.visible = false;
    this.#paper.removeAll();
    this.#sparks.removeAll();
    // The bolts are hidden by the next update, not here.
    for (const bolt of this.#bolts) bolt.leftS = 0;
  }

  burst(where: Vector3, color: string | Color, count: number, speed: number, size = 0.075): void {
    this.#sparks.emit(where, count, {
      color,
      speed,
      lifeS: 0.85,
      size,
      gravity: -6,
      drag: 1.5,
      upSpeed: 0.4 + speed / 5,
    });
  }

  trail(where: Vector3): void {
    // Sparks start a little under the ball's middle but never below 0.06, even when it runs down
    // in the gutter.
    at.copy(where).y = Math.max(0.06, where.y - 0.05);
    this.#sparks.emit(at, 1, { color: this.color, speed: 0.05, lifeS: 0.45, size: 0.36, gravity: 0, drag: 0 });
  }

  /** The sky falls on the lane. */
  thunder(ballX: number): void {
    this.glare = 1;
    // Three bolts lie flat on the lane, tipped by -PI / 2, at about z -2.27, -3.3 and -4.33. They
    // lean towards the ball's side by half its x. The two after them stand upright near the pins.
    for (const bolt of [0, 1, 2]) {
      at.set(0.5 * ballX + randomAround(0.3), 0.02, lerp(-1.8, -4.9, bolt / 3 + 0.15));
      this.#bolt(at, 0.9, 2.2, -PI / 2, randomAround(0.2));
    }
    this.#bolt(at.set(-0.7, 1.4, -5.9), 0.9, 3, 0, 0.1);
    this.#bolt(at.set(0.8, 1.5, -6.1), 0.9, 3, 0, -0.15);
  }

  afterThunder(): void {
    // Taking the larger value keeps a brighter glare from being cut down.
    this.glare = Math.max(this.glare, 0.7);
    this.#bolt(at.set(0, 1.6, -5.7), 1.1, 3.4, 0, 0);
  }

  /** Lets the turkey strut across. */
  strut(): void {
    this.#turkeyS = 0;
    this.#step = -1;
  }

  cheer(perfect: boolean): void {
    // The cannons stand left and right and tilt inwards: the right one, at x 1.9, shoots with x
    // -0.35.
    for (const side of [-1, 1]) {
      at.set(1.9 * side, 0.2, -2.4);
      this.#paper.cannon(at, new Vector3(-0.35 * side, 1, 0.25), perfect ? 70 : 45, { speed: 7, spread: 0.5 });
    }
  }

  party(dt: number, perfect: boolean): void {
    if (happens(perfect ? 10 : 4, dt)) {
      at.set(randomAround(2.5), randomIn(2.4, 3.9), -randomIn(2, 5));
      this.burst(at, PARTY_COLORS[floor(luck() * PARTY_COLORS.length)] ?? PINK, 14, 3);
    }
    if (!perfect || !happens(1.2, dt)) return;
    // Turned by about a quarter, the tall plane runs sideways, so the bolt crosses the wall.
    this.#bolt(
      at.set(randomAround(3.5), randomIn(3.4, 4.4), LANE.backZ + 0.4),
      1.6,
      4.2,
      0,
      PI / 2 + randomAround(0.35),
    );
    this.glare = Math.max(this.glare, 0.2);
  }

  /** `struts` hears every second step. */
  update(dt: number, struts: () => void): void {
    this.#sparks.step(dt);
    this.#paper.step(dt);
    for (const bolt of this.#bolts) {
      bolt.leftS -= dt;
      bolt.mesh.visible = bolt.leftS > 0;
      // Flickers at random and fades over the last 0.2 seconds: with 0.1 left, the flicker is
      // halved.
      bolt.mesh.material.opacity = randomIn(0.6, 1) * clamp(5 * bolt.leftS, 0, 1);
    }
    // Opacity is set before the decay, so a new glare of 1 gets a full frame at 0.6. It then drops
    // below 0.01 in about 0.84 seconds. For people who prefer reduced motion it stays at 0.
    this.flash.material.opacity = this.#calm ? 0 : 0.6 * this.glare;
    this.flash.visible = this.flash.material.opacity > 0.005;
    this.glare = this.glare < 0.01 ? 0 : this.glare * Math.exp(-5.5 * dt);
    if (this.#turkeyS >= 0) this.#walk(dt, struts);
  }

  #walk(dt: number, struts: () => void): void {
    this.#turkeyS += dt;
    const share = this.#turkeyS / TURKEY_S;
    this.#turkey.visible = share < 1;
    if (share >= 1) {
      this.#turkeyS = -1;
      return;
    }
    // At 0.5 seconds this is stride 2, which shows the first picture and calls `struts`. The sway
    // peaks there, in the middle of the stride, lifting the bird by 0.1.
    const stride = floor(this.#turkeyS / STRIDE_S);
    const sway = sin((PI * this.#turkeyS) / STRIDE_S);
    if (stride !== this.#step) {
      this.#step = stride;
      this.#turkey.material.map = this.#strides[stride % 2 ? 1 : 0];
      if (stride % 2 === 0) struts();
    }
    this.#turkey.position.set(lerp(-3.4, 3.6, share), 1.32 + 0.1 * abs(sway), 1.6);
    this.#turkey.material.rotation = 0.06 * sway;
    // Fades in over the first eighth of the walk and out over the last: a share of 0.05 gives 0.4.
    this.#turkey.material.opacity = clamp(8 * Math.min(share, 1 - share), 0, 1);
    if (happens(14, dt)) this.burst(at.copy(this.#turkey.position).setY(randomIn(0.6, 1.4)), PINK, 2, 1.2);
  }

  /**
   * Takes the first free bolt, or restarts the first of all when the eight are busy. `where` is
   * copied, so callers may pass the shared `at`. The plane measures one by one, which makes the
   * scale its size.
   */
  #bolt(where: Vector3, width: number, height: number, pitch: number, turn: number): void {
    const bolt = this.#bolts.find(({ leftS }) => leftS <= 0) ?? (this.#bolts[0] as Bolt);
    const { mesh } = bolt;
    bolt.leftS = BOLT_S;
    mesh.material.map = boltOf(this.#pictures) ?? null;
    mesh.position.copy(where);
    mesh.scale.set(width, height, 1);
    mesh.rotation.set(pitch, 0, turn);
  }
}
