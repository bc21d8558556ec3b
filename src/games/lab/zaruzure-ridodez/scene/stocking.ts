/*
 * Builds a stocking that hangs from the mantel, swings like a damped spring, swells and glows,
 * with a toy peeping out for each treat it holds. Calls such as put(), kick() and bulge() just set
 * speeds and countdowns, and the public full and throwing flags are set from outside; update()
 * turns it all into movement. The groups are nested: the swing turns about the loop, and the bulge
 * inside it stretches cloth, name band and toys together.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  CapsuleGeometry,
  Color,
  CylinderGeometry,
  Group,
  type Material,
  type Mesh,
  MeshStandardMaterial,
  type Object3D,
  Mesh as Solid,
  SphereGeometry,
  Vector3,
} from 'three';
import { cutName } from '../../../../common/names';
import { clamp } from '../../../../common/numbers';
import { approach, easeOutBack, randomAround } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Tint } from '../../../scene/materials';
import { fittedText, plate, tex } from '../../../scene/painting';
import { fit, merged } from '../../../scene/shapes';
import { TREATS } from '../logic';
import type { Size, Treat } from '../state';
import { HOOKS } from './layout';
import type { TreatShop } from './treats';

/** In shares of its height, from the loop that it hangs by. */
const MOUTH = { x: 0.18, y: -0.12 };
const MIDDLE_X = 0.27;
const NAME_LETTERS = 12;
/**
 * Factors on the height passed in, by size.
 */
const SIZES: Record<Size, number> = { 3: 0.84, 4: 0.94, 5: 1.04 };
const FULL_COLOR = new Color('#ffd860');

interface Peek {
  mesh: Mesh<BufferGeometry, Material>;
  treat: Treat;
  pop: number;
}

/** Of brass, over the shelf's edge. */
const hook = (): Object3D =>
  merged(
    [
      new BoxGeometry(0.1, 0.24, 0.03).translate(0, 0.02, -0.16),
      new CylinderGeometry(0.025, 0.025, 0.2, 8).rotateX(Math.PI / 2).translate(0, -0.02, -0.06),
      new SphereGeometry(0.045, 10, 8).translate(0, 0, 0.05),
    ],
    new MeshStandardMaterial({ color: '#e0ae4a', roughness: 0.3, metalness: 0.4 }),
  );

/** Hangs from the mantel, swings when something drops in, and shows what it holds. */
export class Stocking extends Group {
  /** In the world, wherever it swings. */
  readonly mouth = new Vector3();
  full = false;
  throwing = false;
  readonly #swing = new Group();
  readonly #bulge = new Group();
  readonly #peeks: Peek[];
  readonly #halo;
  readonly #light: Color;
  readonly #marker = new Group();
  readonly #high: number;
  #angle = 0;
  #speed = 0;
  #pop = 0;

  constructor(
    model: Object3D | undefined,
    shop: TreatShop,
    readonly label: string,
    readonly color: string,
    size: Size,
    height: number,
    readonly middleX: number,
  ) {
    super();
    const high = height * SIZES[size];
    this.#high = high;
    // The group's origin is the loop, so it is shifted left to bring the stocking's middle to
    // middleX. With height 1 and size 4 that is 0.27 * 0.94, about 0.25.
    this.position.set(middleX - MIDDLE_X * high, HOOKS.y, HOOKS.z);
    this.#bulge.add(this.#cloth(model, high));
    const name = cutName(label, NAME_LETTERS).toUpperCase();
    const band = plate(
      tex(320, 96, (pen) => {
        pen.beginPath();
        pen.roundRect(8, 8, 304, 80, 26);
        pen.fillStyle = '#2a0f08';
        pen.fill();
        pen.strokeStyle = color;
        pen.lineWidth = 9;
        pen.stroke();
        fittedText(pen, name, 160, 51, { px: 62, width: 262 });
      }),
      0.22 * high,
    );
    band.position.set(MOUTH.x * high, -0.245 * high, 0.2 * high);
    // All toys are made at once and hidden. put() finds them by index, so TREATS must list the
    // treats in order from 0.
    this.#peeks = TREATS.map((treat) => {
      const mesh = shop.make(treat);
      // Fans the toys out around treat 2, which stands upright; treat 0 gets -2, to the left and
      // tilted by 0.4 radians.
      const lean = treat - 2;
      mesh.position.set(
        (MOUTH.x + 0.07 * lean) * high,
        (MOUTH.y + 0.06 + 0.04 * (treat % 2)) * high,
        (treat % 2 ? -0.06 : 0.05) * high,
      );
      mesh.rotation.z = -0.2 * lean;
      mesh.visible = false;
      return { mesh, treat, pop: 0 };
    });
    this.#marker.position.set(MOUTH.x * high, MOUTH.y * high, 0);
    this.#halo = glow(color, 2.3 * high, 0);
    this.#light = new Color(color);
    this.#halo.position.set(MIDDLE_X * high, -0.45 * high, -0.3);
    this.#bulge.add(band, this.#marker, ...this.#peeks.map(({ mesh }) => mesh));
    this.add(this.#swing.add(this.#bulge), this.#halo, hook());
  }

  /**
   * A toy's visibility is the sole record of what is held, so a treat counts once however often it
   * is put in.
   */
  get held(): Treat[] {
    return this.#peeks.filter(({ mesh }) => mesh.visible).map(({ treat }) => treat);
  }

  kick(speed: number): void {
    this.#speed += speed;
  }

  bulge(amount = 1): void {
    this.#pop = amount;
  }

  /**
   * With atOnce the toy appears at full size, without the swing and the bulge.
   */
  put(treat: Treat, atOnce = false): void {
    const peek = this.#peeks[treat];
    if (!peek) return;
    peek.mesh.visible = true;
    peek.pop = atOnce ? 0 : 1;
    if (atOnce) return;
    this.#pop = 1;
    this.kick(randomAround(1) > 0 ? 1.2 : -1.2);
  }

  empty(): void {
    for (const { mesh } of this.#peeks) mesh.visible = false;
    this.full = false;
  }

  settle(): void {
    this.#angle = this.#speed = this.#pop = 0;
  }

  update(t: number, dt: number): void {
    // A spring with damping, swinging about once in 1.2 seconds. The speed is updated before the
    // angle, which keeps the swing from gaining energy at ordinary frame times.
    this.#speed += (-26 * this.#angle - 2.2 * this.#speed) * dt;
    this.#angle = clamp(this.#angle + this.#speed * dt, -0.5, 0.5);
    this.#swing.rotation.z = this.#angle + (this.throwing ? 0.035 * Math.sin(2.4 * t) : 0);
    this.#pop = Math.max(0, this.#pop - 2.2 * dt);
    let held = 0;
    for (const { mesh } of this.#peeks) if (mesh.visible) held++;
    // Three treats add 0.066. The sine makes a full bulge start and end at nothing and peak
    // halfway through its 0.45 seconds.
    const fat = 0.022 * held + (this.full ? 0.1 + 0.025 * Math.sin(7 * t) : 0) + 0.09 * Math.sin(Math.PI * this.#pop);
    this.#bulge.scale.set(1 + fat, 1 + 0.35 * fat, 1 + fat);
    for (const peek of this.#peeks) {
      peek.pop = Math.max(0, peek.pop - 2.4 * dt);
      // Pop counts down from 1 to 0, so the toy grows as it falls. The floor avoids a scale of
      // zero.
      peek.mesh.scale.setScalar(Math.max(0.001, 0.3 * this.#high * easeOutBack(1 - peek.pop, 1.9)));
    }
    // Being full outranks throwing. The opacity eases towards this value, while the colour below
    // changes at once.
    const light = this.full ? 1 : this.throwing ? 0.42 + 0.1 * Math.sin(4 * t) : 0;
    this.#halo.material.opacity = approach(this.#halo.material.opacity, light, 5, dt);
    this.#halo.material.color.copy(this.full ? FULL_COLOR : this.#light);
    this.#halo.scale.setScalar(this.#high * (this.full ? 3.2 + 0.2 * Math.sin(5 * t) : 2.3));
    // Read last, so that it includes this frame's swing and bulge; until the first update, mouth
    // is still at the origin.
    this.#marker.getWorldPosition(this.mouth);
  }

  #cloth(model: Object3D | undefined, high: number): Object3D {
    if (!model) {
      const wool = new MeshStandardMaterial({ color: this.color, roughness: 0.85 });
      // Without a model a capsule takes its place, reaching from 0.09 to 0.95 of the height below
      // the loop.
      const tube = new Solid(new CapsuleGeometry(0.18 * high, 0.5 * high, 4, 14), wool);
      tube.position.set(MOUTH.x * high, -0.52 * high, 0);
      return tube;
    }
    const sock = fit(model, high, { along: 'y' });
    new Tint(this.color, 0.12).applyTo(sock);
    sock.position.set(MIDDLE_X * high, -high, 0);
    return sock;
  }
}
