/*
 * Draws a thought bubble on canvas textures and moves it as one group of halo, cloud, flag, jelly
 * and puffs. The calls that pop, shrink or light it only set a few numbers. `update` must then run
 * on every frame to turn them into scale, wobble and colour. `hide` alone takes effect at once,
 * and the constructor ends with it, so the cloud starts unseen. The flag drawing is exported for
 * other scenery to use.
 */
import { DoubleSide, Group, type Mesh, type MeshBasicMaterial, type Object3D, type PlaneGeometry } from 'three';
import { easeOutBack, sineBump } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { card, heavyText, Painting, type Pen, plate, softDisc, tex, trace } from '../../../scene/painting';
import { fit } from '../../../scene/shapes';

const { sin, max, min } = Math;
/**
 * Each is x as a share of the width, then y and radius as shares of the height.
 */
const LUMPS = [
  [0.5, 0.34, 0.24],
  [0.3, 0.42, 0.2],
  [0.7, 0.42, 0.2],
  [0.17, 0.56, 0.15],
  [0.83, 0.56, 0.15],
  [0.34, 0.66, 0.2],
  [0.64, 0.67, 0.2],
  [0.5, 0.56, 0.28],
] as const;
const POPS_IN_S = 0.45;

function cumulus(pen: Pen, width: number, height: number): void {
  // `drop` and `grow` are in pixels. The lilac pass is 10 lower and 4 larger, so it shows as a
  // shaded rim once the white covers it. An arc to 7 exceeds a full turn, which closes the circle.
  const lumps = (fill: string, drop: number, grow = 0) => {
    pen.fillStyle = fill;
    for (const [x, y, radius] of LUMPS) {
      pen.beginPath();
      pen.arc(x * width, y * height + drop, radius * height + grow, 0, 7);
      pen.fill();
    }
  };
  lumps('#b99be0', 10, 4);
  lumps('#ffffff', 0);
  softDisc(pen, 0.6 * width, 0.72 * height, 0.3 * width, '255, 170, 215', 0.28);
}

/** A flag with a notch. */
export function pennant(pen: Pen, width: number, height: number, text: string, ink = '#6a1f9a'): void {
  const notch = 0.135 * width;
  trace(pen, [10, 10, width - 10, 10, width - notch, height / 2, width - 10, height - 10, 10, height - 10]);
  pen.fillStyle = '#fffaf0';
  pen.fill();
  pen.lineWidth = 0.036 * width;
  pen.lineJoin = 'round';
  pen.strokeStyle = '#ffb81c';
  pen.stroke();
  // Centred left of the middle, as the notch takes room on the right. Longer texts are set
  // smaller: on a height of 288, about 204 instead of 239.
  heavyText(pen, text, 0.45 * width, 0.54 * height, (text.length > 1 ? 0.71 : 0.83) * height, ink, false);
}

/** What he thinks of: a jelly, whose flag has the number that he fancies. */
export class ThoughtCloud extends Group {
  readonly #flag = new Painting(384, 288);
  readonly #treat = new Group();
  readonly #cloud = card(tex(512, 400, cumulus), 2.5);
  readonly #halo = glow('#ffd23a', 4.4, 0);
  readonly #puffs = [0.2, 0.13].map((size) =>
    card(
      tex(64, 64, (pen) => softPuff(pen)),
      2 * size,
    ),
  );
  #on = false;
  /** Seconds since it began to pop in. */
  #s = 0;
  #size = 0;
  #gold = 0;

  constructor(jelly: Object3D | undefined) {
    super();
    const flag: Mesh<PlaneGeometry, MeshBasicMaterial> = plate(this.#flag, 1.16);
    flag.material.side = DoubleSide;
    flag.position.set(0.12, 0.34, 0.3);
    this.#treat.add(flag);
    if (jelly) {
      const sweet = fit(jelly, 0.95);
      sweet.position.set(0, -0.98, 0);
      this.#treat.add(sweet);
    }
    this.#treat.position.z = 0.4;
    this.#halo.position.z = -0.3;
    this.add(this.#halo, this.#cloud, this.#treat, ...this.#puffs);
    this.#puffs[0]?.position.set(1.35, -0.95, 0.1);
    this.#puffs[1]?.position.set(1.68, -1.2, 0.1);
    this.hide();
  }

  /** An empty text for none yet. */
  write(text: string): void {
    this.#flag.show(text, (pen, width, height) => pennant(pen, width, height, text));
  }

  hide(): void {
    this.#on = this.visible = false;
    this.#size = this.#gold = 0;
  }

  /**
   * Keeps the size, so that `update` can let it dwindle from there.
   */
  shrink(): void {
    this.#on = false;
  }

  /**
   * A positive `at` starts part of the way in.
   */
  pop(at = 0): void {
    this.#on = true;
    this.#s = at;
  }

  /** He has had it. */
  glow(): void {
    this.#gold = 1;
  }

  update(t: number, dt: number): void {
    this.#s += dt;
    // Shrinking multiplies by a decay that doesn't depend on the frame rate: from 1 to the 0.01
    // where it vanishes takes about 0.38 s.
    if (this.#on) this.#size = easeOutBack(this.#s / POPS_IN_S);
    else this.#size *= Math.exp(-12 * dt);
    this.visible = this.#size > 0.01;
    if (!this.visible) return;
    this.scale.setScalar(max(0.01, this.#size));
    this.#treat.rotation.set(0, 0.16 * sin(0.8 * t), 0.03 * sin(2.3 * t));
    // A slow wobble that stays, plus a quick shake during the first second. Height gets the
    // opposite sign, so it flattens as it widens.
    const wobble = 0.025 * sin(5 * t) + 0.08 * sineBump(min(1, this.#s)) * sin(20 * t);
    this.#treat.scale.set(1 + wobble, 1 - wobble, 1 + wobble);
    this.#gold *= Math.exp(-1.8 * dt);
    this.#halo.material.opacity = 0.9 * this.#gold;
    // At full gold this is (1, 0.88, 0.5), and it returns to white as the gold fades.
    this.#cloud.material.color.setRGB(1, 1 - 0.12 * this.#gold, 1 - 0.5 * this.#gold);
  }
}

function softPuff(pen: Pen): void {
  pen.fillStyle = '#ffffff';
  pen.beginPath();
  pen.arc(32, 32, 29, 0, 7);
  pen.fill();
}
