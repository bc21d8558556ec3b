// Draws the ring, frame by frame.
import { Group, PCFShadowMap, PerspectiveCamera, Scene, Vector3, WebGLRenderer } from 'three';
import { prefersReducedMotion } from '../common/device';
import { WEAK } from '../games/scene/device';
import { MATERIALS, type Part } from './model';
import {
  type Around,
  approach,
  eased,
  HERO,
  idleStepBack,
  NARROW_HERO,
  offsetOf,
  SHOTS,
  SHOW_SECONDS,
  shotAt,
  stepBack,
  towards,
  turnOf,
  type View,
  wholeTurn,
} from './shots';
import { RING_RADIUS } from './sizes';
import { halo, haloStrength, lamps, stand } from './studio';

/**
 * Caps the step after a stall or a hidden tab, so that the ring does not jump.
 */
const LONGEST_FRAME_S = 0.05;
/** Shadows and the mirrored stand, where they can be paid for and seen. */
const DETAILED = !WEAK && Math.min(window.innerWidth, window.innerHeight) >= 320;
const NARROW_PX = 760;
const TALL_ASIDE = 0.17;
/**
 * The ring spends half of each cycle whole and half apart. `left` is the share of the way that
 * remains after a second.
 */
const IDLE = { spin: 0.18, cycleS: 9, left: 0.002, stepBack: 1.2 };

interface ShowEvents {
  /** Another shot has begun. */
  shot(index: number, flash: boolean): void;
  /** From 0 to 1. */
  progress(share: number): void;
}

/**
 * Runs one loop with two states: idling while #show is null, and the showcase otherwise. Both set
 * goals for camera, spin and parts, and each frame covers a share of the way there, so a change of
 * state needs no transition of its own.
 */
export class Stage {
  paused = false;
  readonly #renderer: WebGLRenderer;
  readonly #scene = new Scene();
  readonly #camera = new PerspectiveCamera(28, 1, 5, 9000);
  readonly #spinning = new Group();
  readonly #stand = stand(DETAILED);
  /**
   * A copy, because #look changes it in place and HERO is shared.
   */
  readonly #target = HERO.target.clone();
  #parts: Part[] = [];
  #lastMs = 0;
  /** Since the page opened, without the time in which nothing was drawn. */
  #seconds = 0;
  /** Since the showcase began; null without one. */
  #show: number | null = null;
  /**
   * The last shot announced. -1 makes the next frame announce the first one, also when a show
   * starts again.
   */
  #shot = -1;
  #aside = 0;

  constructor(
    canvas: HTMLCanvasElement,
    private readonly events: ShowEvents,
  ) {
    this.#renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true });
    this.#renderer.shadowMap.enabled = DETAILED;
    this.#renderer.shadowMap.type = PCFShadowMap;
    this.#scene.add(...lamps(), this.#spinning, this.#stand);
    this.#spinning.add(halo());
    this.#camera.position.copy(HERO.position);
    this.#fit();
    window.addEventListener('resize', () => this.#fit());
  }

  /**
   * Nothing is drawn before this, so the parts are there by the first frame.
   */
  start(model: Group, parts: Part[]): void {
    this.#parts = parts;
    this.#spinning.add(model);
    this.#renderer.setAnimationLoop((ms) => this.#frame(ms));
  }

  startShow(): void {
    this.paused = false;
    this.#show = 0;
    this.#shot = -1;
  }

  /**
   * Puts back what idling does not touch: the pods' light, the inlays' brightness and the parts'
   * visibility. Camera and parts find their own way back.
   */
  endShow(): void {
    this.#show = null;
    MATERIALS.pod.emissive.set(0);
    MATERIALS.inlay.emissiveIntensity = 1;
    for (const { mesh } of this.#parts) mesh.visible = true;
  }

  #fit(): void {
    const { innerWidth: width, innerHeight: height, devicePixelRatio } = window;
    this.#renderer.setPixelRatio(Math.min(1.25, devicePixelRatio));
    this.#renderer.setSize(width, height);
    this.#camera.aspect = width / height;
    // Also brings the new aspect into effect, since setting the view offset updates the
    // projection. The picture then eases aside again.
    this.#stepAside(0);
  }

  /** Shows the ring beside the words rather than behind them; in a tall window, above them. */
  #stepAside(share: number): void {
    const { innerWidth: width, innerHeight: height } = window;
    // Moves the window over the picture, so the ring goes the other way: a share of 0.1 in a
    // window 1200 wide puts it 120 pixels to the right.
    const [x, y] = width > height ? [-share * width, 0] : [0, share * height];
    this.#aside = share;
    this.#camera.setViewOffset(width, height, x, y, width, height);
  }

  #frame(ms: number): void {
    const dt = Math.min(LONGEST_FRAME_S, (ms - this.#lastMs) / 1000);
    // Kept up to date during a pause too, so the time spent paused is not counted afterwards.
    this.#lastMs = ms;
    if (this.paused || document.hidden) return;
    this.#seconds += dt;
    if (this.#show === null) this.#idle(dt);
    else this.#showcase(dt, (this.#show += dt));
    this.#renderer.render(this.#scene, this.#camera);
  }

  #idle(dt: number): void {
    const still = prefersReducedMotion();
    // Depends on the time passed, not on the number of frames: at 60 frames a second each covers
    // about a tenth. With reduced motion everything is in place at once.
    const share = still ? 1 : approach(IDLE.left, dt);
    const apart = !still && this.#seconds % IDLE.cycleS >= IDLE.cycleS / 2;
    const { position, target } = window.innerWidth < NARROW_PX ? NARROW_HERO : HERO;
    const back = idleStepBack(this.#camera.aspect) * (apart ? IDLE.stepBack : 1);
    // `back` is 1 or more, so this goes on past the position along the same line of sight. At
    // aspect 0.5 it is 0.8 / 0.5 = 1.6, and 1.92 with the ring apart.
    this.#look({ position: target.clone().lerp(position, back), target }, share);
    if (this.#aside !== 0) this.#stepAside(towards(this.#aside, 0, share));
    this.#spin(still ? 0 : IDLE.spin, dt, share);
    this.#move(apart ? 'exploded' : 'whole', 0, still ? 1 : Math.min(1, 1.4 * share));
  }

  #showcase(dt: number, seconds: number): void {
    const still = prefersReducedMotion();
    const { index, u } = shotAt(seconds);
    const shot = SHOTS[index];
    if (!shot) return;
    // Compared with the last shot, so the event comes once per shot and not in every frame.
    if (index !== this.#shot) this.events.shot(index, !!shot.flash && !still);
    this.#shot = index;
    this.events.progress(Math.min(1, seconds / SHOW_SECONDS));

    const share = still ? 1 : approach(shot.easing, dt);
    const view = shot.view(u, eased(u), this.#around());
    const back = stepBack(this.#camera.aspect, shot.fitsTall);
    // Scales the distance from the target, which keeps the angle of view.
    view.position.sub(view.target).multiplyScalar(back).add(view.target);
    this.#look(view, share);
    // Comes after #look, which would otherwise smooth it away. It starts at 0.12 * 90 = 10.8 mm
    // each way and dies out by 12% of the shot.
    if (shot.flash && !still && u < 0.12) this.#shake((0.12 - u) * 90);
    this.#spin(still ? 0 : shot.spin, dt, share);

    const aside = this.#camera.aspect > 1 || shot.fitsTall ? (shot.aside ?? 0) : TALL_ASIDE;
    this.#stepAside(towards(this.#aside, aside, share));

    const bursts = shot.mode === 'burst' && u < 0.3;
    // The burst's first 30% covers the way much faster, so the parts fly apart rather than drift.
    this.#move(shot.mode, u, still ? 1 : approach(bursts ? 0.00001 : 0.01, dt));
    // Set for all parts in every frame, so the pods return as soon as the duct's shot is over.
    for (const { mesh, kind } of this.#parts) mesh.visible = shot.mode !== 'duct' || kind !== 'pod';
    const pulse = shot.mode === 'four' ? 0.5 + 0.5 * Math.sin(5 * this.#seconds) : 0;
    MATERIALS.pod.emissive.setRGB(0.25 * pulse, 0.4 * pulse, 0);
    const { inlay } = MATERIALS;
    inlay.emissiveIntensity = towards(inlay.emissiveIntensity, shot.mode === 'light' ? 3.2 : 1, Math.min(1, 3 * dt));
  }

  /**
   * The station's middle includes its offset and the spin, so the close-up follows it. `outwards`
   * stays as partOf found it, without the spin.
   */
  #around(): Around {
    const station = this.#parts.find(({ name }) => name === 'podbox_1');
    const narrow = window.innerWidth < NARROW_PX;
    if (!station) return { station: new Vector3(), outwards: new Vector3(0, 1, 0), narrow };
    return { station: station.mesh.localToWorld(station.centre.clone()), outwards: station.outwards, narrow };
  }

  #look({ position, target }: View, share: number): void {
    this.#camera.position.lerp(position, share);
    this.#target.lerp(target, share);
    this.#camera.lookAt(this.#target);
  }

  #shake(most: number): void {
    const some = () => (Math.random() * 2 - 1) * most;
    this.#camera.position.add(new Vector3(some(), some(), some()));
  }

  #spin(speed: number, dt: number, share: number): void {
    const { rotation } = this.#spinning;
    // Without speed the ring goes on or back to the nearest whole turn, so its face comes to the
    // front by the shorter way.
    rotation.y = speed > 0 ? rotation.y + speed * dt : towards(rotation.y, wholeTurn(rotation.y), share);
  }

  #move(mode: Parameters<typeof offsetOf>[1], u: number, share: number): void {
    for (const part of this.#parts) {
      const { mesh, centre, offset, hangs, turn } = part;
      offset.lerp(offsetOf(part, mode, this.#seconds), share);
      turn.slerp(turnOf(part, mode, u), share);
      mesh.quaternion.copy(hangs).multiply(turn);
      // A mesh turns about its own origin. This shift makes up for it, so the part's middle stays
      // where it was and the part turns on the spot.
      const swung = centre.clone().sub(centre.clone().applyQuaternion(turn)).applyQuaternion(hangs);
      mesh.position.copy(offset).add(swung);
    }
    // The halo fades as the inlays leave the ring and is gone at 30 mm. At the light shot's 26 mm,
    // 1 - 26 / 30 leaves about 0.13.
    const apart = Math.max(...this.#parts.map(({ kind, offset }) => (kind === 'inlay' ? offset.length() : 0)));
    haloStrength.value = Math.max(0, 1 - apart / 30);
    this.#stand.rotation.y = this.#spinning.rotation.y;
    // The ring stands on its lowest part, wherever that has moved to.
    this.#stand.position.y = Math.min(...this.#parts.map(({ offset }) => offset.y)) - RING_RADIUS;
  }
}
