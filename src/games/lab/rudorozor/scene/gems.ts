/*
 * Draws a gem for every entry of `RUNES`: body and frame as instances of two shared meshes, the
 * picture and the halo as separate objects. The place in `RUNES` ties it all together, as instance
 * index, as index into `#gems` and as the argument of `pulse`. `pulse` only sets a number;
 * `update` lets it fade and derives position, size and glow from it. The constructor places
 * nothing, so `update` must run once before the gems stand where they belong.
 */
import {
  type ColorRepresentation,
  Group,
  InstancedMesh,
  Matrix4,
  MeshStandardMaterial,
  Quaternion,
  SphereGeometry,
  type Sprite,
  TorusGeometry,
  Vector3,
} from 'three';
import { glow } from '../../../scene/glow';
import { heavyText, plate, tex } from '../../../scene/painting';
import { RUNES, type Rune } from '../runes';
import { sign } from './drawings';
import { GEM_COLORS, gemAt } from './layout';

const PICTURE = { width: 256, height: 448, units: 1.9 };
const BODY = new Vector3(0.4, 0.5, 0.13);
const FRONT = 0.18;
const PULSE_DECAY = 3.5;

/** Its sign, and under it the numbers that belong to it. */
const picture = ({ key, nums, color }: Rune) =>
  tex(PICTURE.width, PICTURE.height, (pen, width) => {
    sign(pen, key, width / 2, 126, 42, '#fffaf0', 5);
    // Dark behind them: the moon may be there.
    pen.fillStyle = 'rgba(20, 10, 44, 0.78)';
    pen.beginPath();
    pen.roundRect(4, 270, width - 8, 176, 34);
    pen.fill();
    for (const [index, num] of nums.entries()) {
      // Two numbers to a line: index 3 lands at x 192 and y 318 + 82 = 400.
      heavyText(pen, String(num), width * (index % 2 ? 0.75 : 0.25), 318 + 82 * Math.floor(index / 2), 86, color);
    }
  });

interface Floating {
  at: Vector3;
  front: ReturnType<typeof plate>;
  halo: Sprite;
  pulse: number;
}

const spot = new Matrix4();
const turn = new Quaternion();
const size = new Vector3();
const tint = new MeshStandardMaterial().color;

/** Five gems float over the chest and tell which numbers make which rune. */
export class Gems extends Group {
  readonly #gems: Floating[];
  readonly #bodies = new InstancedMesh(
    new SphereGeometry(1, 24, 16).scale(BODY.x, BODY.y, BODY.z),
    new MeshStandardMaterial({ roughness: 0.25, metalness: 0.1 }),
    RUNES.length,
  );
  readonly #frames = new InstancedMesh(
    new TorusGeometry(1, 0.085, 10, 40).scale(BODY.x, BODY.y, 0.5),
    new MeshStandardMaterial({ color: '#e0a93a', emissive: '#8a5a10', roughness: 0.35, metalness: 0.3 }),
    RUNES.length,
  );

  constructor() {
    super();
    this.add(this.#bodies, this.#frames);
    this.#gems = RUNES.map((rune, index) => {
      const color: ColorRepresentation = GEM_COLORS[rune.key] ?? rune.color;
      // The colour is written into the instance buffer as numbers, so a single `tint` can serve
      // one gem after another.
      this.#bodies.setColorAt(index, tint.set(color));
      const front = plate(picture(rune), PICTURE.units);
      const halo = glow(rune.color, 1.9, 0.3);
      this.add(front, halo);
      return { at: gemAt(index), front, halo, pulse: 0 };
    });
  }

  /** The rune has been hit: it flares, and answers where from. */
  pulse(rune: number): Vector3 | undefined {
    const gem = this.#gems[rune];
    if (gem) gem.pulse = 1;
    // The gem's own resting point without the bobbing, not a copy: whoever changes it moves the
    // gem.
    return gem?.at;
  }

  update(t: number, dt: number): void {
    for (let index = 0; index < this.#gems.length; index++) {
      const gem = this.#gems[index];
      if (!gem) continue;
      const { at, front, halo } = gem;
      gem.pulse *= Math.exp(-PULSE_DECAY * dt);
      const y = at.y + 0.07 * Math.sin(1.3 * t + 1.3 * index);
      const scale = 1 + 0.28 * gem.pulse;
      // `size` carries the position here and `tiny` the scale; `turn` is never changed and means
      // no rotation.
      spot.compose(size.set(at.x, y, at.z), turn, tiny.setScalar(scale));
      this.#bodies.setMatrixAt(index, spot);
      this.#frames.setMatrixAt(index, spot);
      // The offset grows with the scale, so the picture keeps its place on a swollen gem: at a
      // full pulse it is 0.42 * 1.28, about 0.54.
      front.position.set(at.x, y - 0.42 * scale, at.z + FRONT);
      front.scale.setScalar(scale);
      halo.position.set(at.x, y, at.z - 0.2);
      halo.material.opacity = 0.3 + 0.6 * gem.pulse;
    }
    // Without this the graphics card would keep the matrices of an earlier frame.
    this.#bodies.instanceMatrix.needsUpdate = this.#frames.instanceMatrix.needsUpdate = true;
  }
}

const tiny = new Vector3();
