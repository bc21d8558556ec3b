/*
 * Builds a lantern boat and moves it from its place at sea to its berth. `rest` puts it in either
 * place at once, `sail` starts the trip, and `update` must then be called every frame to carry it
 * along the curve and to rock, scale and light it. The boat goes home by itself at the end of the
 * curve, and `update` answers true in that frame. `party` adds flags and a hop for a boat already
 * home.
 */
import {
  BufferAttribute,
  BufferGeometry,
  CatmullRomCurve3,
  Color,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  type Sprite,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { easeInOutQuad, lerp, smoothStep, wrapAngle } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Tint } from '../../../scene/materials';
import { card, heavyText, tex, trace } from '../../../scene/painting';
import { shadowed } from '../../../scene/shapes';
import { AT_SEA_YAW, GLOW, HOME, HOME_YAW, OUT, wayHome } from './layout';

const HULLS = ['#e8453c', '#2f8fe8', '#f2b21c', '#2fb868', '#9a5be0'];
const FLAGS = ['#ff4d4d', '#ffd23f', '#3fa9ff', '#4ade80', '#ffffff', '#ff8a2a'];
/** Small at sea, and larger where they are looked at. */
const SIZE = { out: 2, home: 1.3 };
/**
 * Shared with the scene, which times the camera, the skipper's wave and the landing by it.
 */
export const SAIL_S = 3.4;

const pennant = (boat: number): Sprite => {
  const map = tex(160, 112, (pen) => {
    trace(pen, [4, 4, 156, 8, 136, 56, 156, 104, 4, 108]);
    pen.fillStyle = '#fff4dc';
    pen.strokeStyle = '#ff8a2a';
    pen.lineWidth = 12;
    pen.lineJoin = 'round';
    pen.fill();
    pen.stroke();
    heavyText(pen, String(boat), 66, 60, 82, '#1c2a4a', false);
  });
  const flag = card(map, 0.72);
  flag.position.set(0.5, 2.35, 0.12);
  // The lamps would bleach it.
  flag.renderOrder = 12;
  return flag;
};

/** Two strings of flags, from the stern over the masthead to the bow. */
function bunting(): Mesh {
  // Each flag is one triangle of three corners, and its colour is pushed three times, once for
  // each corner, so that both buffers stay in step. With x at 0 throughout the strings lie flat
  // along the boat, hence the two-sided material.
  const points: number[] = [];
  const paint: number[] = [];
  const mast = [1.95, 0.12] as const;
  for (const [side, [y, z]] of [
    [0.95, -1.3],
    [0.85, 1.35],
  ].entries()) {
    for (const flag of range(0, 4)) {
      const at = (share: number) => {
        // The string hangs lowest, by 0.14, halfway along, and not at all at its ends.
        const sag = 0.14 * Math.sin(Math.PI * share);
        return [lerp(y ?? 0, mast[0], share) - sag, lerp(z ?? 0, mast[1], share)] as const;
      };
      // Stops short at both sides, which leaves a gap between neighbouring flags.
      const [a, b] = [at((flag + 0.05) / 5), at((flag + 0.95) / 5)];
      points.push(0, ...a, 0, ...b, 0, (a[0] + b[0]) / 2 - 0.3, (a[1] + b[1]) / 2);
      // The second string starts three colours on, so the two don't mirror each other.
      const color = new Color(FLAGS[(flag + 3 * side) % FLAGS.length]);
      for (const _ of range(1, 3)) paint.push(...color.toArray());
    }
  }
  const shape = new BufferGeometry();
  shape.setAttribute('position', new BufferAttribute(new Float32Array(points), 3));
  shape.setAttribute('color', new BufferAttribute(new Float32Array(paint), 3));
  return new Mesh(shape, new MeshBasicMaterial({ vertexColors: true, side: DoubleSide, toneMapped: false }));
}

/** A lantern boat, which waits out at sea until there is light enough to come home by. */
export class Boat extends Group {
  state: 'out' | 'sailing' | 'home' = 'out';
  readonly #rocking = new Group();
  readonly #lamp = glow(GLOW, 1.6, 0.8);
  readonly #bunting = bunting();
  readonly #way: CatmullRomCurve3;
  readonly #next = new Vector3();
  #sailedS = 0;
  #yaw = AT_SEA_YAW;
  #flash = 0;
  #hop = 0;

  constructor(
    /** From 0. */
    readonly index: number,
    model: Object3D | undefined,
  ) {
    super();
    const hull = model?.clone();
    if (hull) {
      new Tint(HULLS[index] ?? GLOW, 0.16).applyTo(hull);
      this.#rocking.add(shadowed(hull));
    }
    this.#lamp.position.set(0, 1.43, 0.85);
    this.#rocking.add(this.#lamp, pennant(index + 1), this.#bunting);
    this.add(this.#rocking);
    this.#way = new CatmullRomCurve3(wayHome(index));
    this.rest('out');
  }

  get #out(): Vector3 {
    return OUT[this.index] as Vector3;
  }

  get #home(): Vector3 {
    return HOME[this.index] as Vector3;
  }

  /** At once. */
  rest(state: 'out' | 'home'): void {
    // Also breaks off a trip under way, since `update` moves the boat along only while the state
    // is `sailing`. The position is copied, so the shared places in the layout aren't moved.
    this.state = state;
    this.position.copy(state === 'home' ? this.#home : this.#out);
    this.#yaw = state === 'home' ? HOME_YAW : AT_SEA_YAW;
    this.#flash = this.#hop = 0;
    this.#bunting.visible = false;
  }

  sail(): void {
    this.state = 'sailing';
    this.#sailedS = 0;
  }

  party(): void {
    if (this.state !== 'home') return;
    this.#bunting.visible = true;
    this.#flash = this.#hop = 1;
  }

  /** True in the moment of its arrival. */
  update(t: number, dt: number, flare: number): boolean {
    // Sails first, so that the heading and state below are those of this frame. The height from
    // the curve is then replaced by the bobbing.
    const arrived = this.state === 'sailing' && this.#sail(dt);
    this.#flash *= Math.exp(-1.4 * dt);
    this.#hop = Math.max(0, this.#hop - 1.1 * dt);
    // Sets the boats apart in their rocking, so that they don't move as one.
    const phase = 1.7 * this.index;
    // Three bounces in about 0.9 s, each lower than the last, because the height shrinks with what
    // is left of `#hop`.
    const hop = Math.abs(Math.sin((1 - this.#hop) * 3 * Math.PI)) * this.#hop * 0.7;
    this.position.y = 0.07 * Math.sin(1.6 * t + phase) + hop;
    this.rotation.y = this.#yaw;
    this.#rocking.rotation.set(0.05 * Math.sin(1.1 * t + 2 * phase), 0, 0.07 * Math.sin(1.3 * t + phase));
    // From 0 at sea to 1 at home, shared by size and lamp: halfway in, the scale is 1.65, between
    // 2 and 1.3.
    const home = this.state === 'out' ? 0 : this.state === 'home' ? 1 : smoothStep(this.#sailedS / SAIL_S);
    this.scale.setScalar(lerp(SIZE.out, SIZE.home, home));
    const light = 0.62 + 0.06 * Math.sin(5 * t + phase) + 0.25 * home + 0.9 * this.#flash + 0.9 * flare;
    this.#lamp.material.opacity = Math.min(1, light);
    this.#lamp.scale.setScalar(1.5 + 0.5 * home + 1.8 * this.#flash + 1.4 * flare);
    return arrived;
  }

  #sail(dt: number): boolean {
    this.#sailedS += dt;
    const share = easeInOutQuad(Math.min(1, this.#sailedS / SAIL_S));
    this.#flash = Math.max(this.#flash, 0.45);
    this.#way.getPoint(share, this.position);
    // A point slightly further along the curve gives the heading. At the very end both points
    // coincide, and the check below keeps the last yaw, where `atan2` would give 0.
    const way = this.#way.getPoint(Math.min(1, share + 0.01), this.#next).sub(this.position);
    if (way.lengthSq() > 1e-6) {
      const ahead = Math.atan2(way.x, way.z);
      // In the second half it turns its bow to the quay.
      this.#yaw = ahead + wrapAngle(HOME_YAW - ahead) * smoothStep(2 * share - 1);
    }
    if (share < 1) return false;
    this.rest('home');
    // After `rest`, which sets both back to 0.
    this.#flash = this.#hop = 1;
    return true;
  }
}
