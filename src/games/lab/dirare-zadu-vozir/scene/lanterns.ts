/*
 * Shows the four answers as lanterns whose colours, sign and glow follow from one light state
 * each. Setting a light repaints the face at once, while brightness, swing and knock are only
 * targets or impulses that update works off frame by frame. The outer group addresses the lanterns
 * by quarter and sets their levels against each other, so that the ones that matter stand out.
 */
import {
  BoxGeometry,
  type Color,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  type Sprite,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { approach, luck } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { heavyText, Painting, type Pen, plate, textBlock, withStops } from '../../../scene/painting';
import { placed, shadowed } from '../../../scene/shapes';
import { LETTERS, QUARTERS } from '../logic';
import type { Quarter } from '../state';
import { type Mark, SIDE_COLORS, SIGNS } from '../view';
import { BEAM, LANTERNS } from './layout';

export type Light = Mark | 'off' | 'idle';

interface Look {
  centre: string;
  edge: string;
  ink: string;
  shine: string;
}

/**
 * The face is a gradient from centre to edge, ink colours the answer and the sign, and shine tints
 * the halo and, except when out, the glass.
 */
const LOOKS: Record<Light, Look> = {
  off: { centre: '#f7d79a', edge: '#b8732a', ink: '#4a2c12', shine: '#ffb455' },
  idle: { centre: '#fff4d2', edge: '#f0ae48', ink: '#3a200c', shine: '#ffc066' },
  locked: { centre: '#ffffff', edge: '#ffd257', ink: '#2e1a06', shine: '#fff0b0' },
  right: { centre: '#d4ffd8', edge: '#2fc25a', ink: '#06341a', shine: '#55ff7a' },
  wrong: { centre: '#ffd0c6', edge: '#e23b26', ink: '#4a0b04', shine: '#ff4a2e' },
  reveal: { centre: '#d8ffd8', edge: '#3ab45c', ink: '#06341a', shine: '#62f084' },
  out: { centre: '#4a3f33', edge: '#1d1712', ink: '#7a6c5a', shine: '#000000' },
  knows: { centre: '#fffbe0', edge: '#ffc01e', ink: '#3a2400', shine: '#ffe04a' },
};
/**
 * Halo strength by light; those not listed get 0.7 in update. The zero for out survives because
 * the fallback there is ??, not ||.
 */
const HALOS: Partial<Record<Light, number>> = { out: 0, off: 0.22, idle: 0.32 };
const FACE = { width: 256, height: 320 };
const BODY = { hangs: -0.99, stands: 0.56 };
const LINK = 0.09;

function drawFace(pen: Pen, quarter: Quarter, light: Light, text: string): void {
  const { width, height } = FACE;
  const { centre, edge, ink } = LOOKS[light];
  const out = light === 'out';
  pen.fillStyle = withStops(pen.createRadialGradient(128, 176, 20, 128, 160, 198), [
    [0, centre],
    [1, edge],
  ]);
  pen.fillRect(0, 0, width, height);
  const framed = light === 'locked' || light === 'knows';
  pen.lineWidth = framed ? 22 : 6;
  pen.strokeStyle = light === 'locked' ? '#ffffff' : framed ? '#fff2a0' : 'rgba(40, 20, 5, 0.35)';
  pen.strokeRect(3, 3, width - 6, height - 6);
  // Large enough to be read in a small picture, where the answer isn't.
  const drop = text ? 76 : 160;
  pen.beginPath();
  // An angle of 7 is more than 2π, so the arc closes to a full circle.
  pen.arc(128, drop, 62, 0, 7);
  pen.fillStyle = out ? '#2a221c' : '#1c0e02';
  pen.fill();
  heavyText(pen, at(LETTERS, quarter), 128, drop + 5, 92, out ? '#5a5048' : QUARTERS[quarter].color, false);
  const sign = light !== 'off' && light !== 'idle' && SIGNS[light];
  if (sign) {
    pen.beginPath();
    pen.arc(212, 46, 40, 0, 7);
    pen.fillStyle = '#ffffff';
    pen.fill();
    heavyText(pen, sign, 212, 50, 72, ink, false);
  }
  if (!text) return;
  textBlock(pen, text, 128, 222, { px: 62, lines: 3, width: 230, leading: 1.02, fill: ink });
  // An answer that is out gets a bar from y 216 to 228, straight through the text's centre at 222.
  if (!out) return;
  pen.fillStyle = 'rgba(20, 14, 10, 0.85)';
  pen.fillRect(22, 216, 212, 12);
}

/** One of the four answers. */
class Lantern extends Group {
  light: Light = 'off';
  text = '';
  /** How bright it burns: below 1 while another one matters. */
  level = 1;
  /**
   * Where effects can aim: just in front of the body, in the parent's coordinates. It is set once
   * and doesn't follow the swing.
   */
  readonly point = new Vector3();
  readonly #body = new Group();
  readonly #face = new Painting(FACE.width, FACE.height);
  readonly #front: Mesh<PlaneGeometry, MeshBasicMaterial>;
  readonly #glass = new MeshBasicMaterial({ transparent: true, side: DoubleSide, fog: false });
  readonly #halo: Sprite;
  readonly #pins: Mesh<CylinderGeometry, MeshStandardMaterial>[];
  readonly #hangs: boolean;
  /**
   * The brightness now shown; update eases it towards level, and settle makes it jump there.
   */
  #burning = 1;
  #swing = 0;
  #speed = 0;
  #knock = 0;

  constructor(
    readonly quarter: Quarter,
    model: Object3D | undefined,
  ) {
    super();
    const { x, y, z } = LANTERNS[quarter];
    this.#hangs = !('stands' in LANTERNS[quarter]);
    this.position.set(x, y, z);
    this.#body.position.y = this.#hangs ? BODY.hangs : BODY.stands;
    this.point.set(x, y + this.#body.position.y, z + 0.4);
    const panes = [-0.37, 0.37].map((side) => new PlaneGeometry(0.5, 0.94).rotateY(Math.PI / 2).translate(side, 0, 0));
    const glass = new Mesh(
      mergeGeometries([...panes, new PlaneGeometry(0.76, 0.94).translate(0, 0, -0.25)]),
      this.#glass,
    );
    this.#front = plate(this.#face, 0.95);
    this.#front.position.z = 0.275;
    this.#halo = glow('#ffc066', 2.2, 0.4);
    // Each pin has its own material, since pin recolours it. Slots 0 to 3 sit at -0.36, -0.12,
    // 0.12 and 0.36, centred under the answer.
    this.#pins = SIDE_COLORS.map((color, slot) => {
      const paint = new MeshStandardMaterial({ color, emissive: color, emissiveIntensity: 0.6, roughness: 0.4 });
      const pin = new Mesh(new CylinderGeometry(0.105, 0.105, 0.05, 18).rotateX(Math.PI / 2), paint);
      return placed(pin, 0.24 * (slot - 1.5), -0.64, 0.32);
    });
    // Cloned because an object can have only one parent, and all four lanterns are built from the
    // same model.
    if (model) this.#body.add(shadowed(model.clone()));
    this.#body.add(glass, this.#front, this.#halo, ...this.#pins);
    this.add(this.#body);
    // The chain hangs on the outer group, not on the body: it sways along with the lantern but
    // doesn't swell when a knock scales the body.
    if (this.#hangs) this.add(this.#chain(y));
    this.hidePins();
    this.paint();
  }

  /**
   * Without a text the present answer stays, so a change of light alone needs only the first
   * argument.
   */
  set(light: Light, text = this.text): void {
    this.light = light;
    this.text = text;
    this.paint();
  }

  paint(): void {
    this.#face.show(`${this.light} ${this.text}`, (pen) => drawFace(pen, this.quarter, this.light, this.text));
    const { shine } = LOOKS[this.light];
    this.#glass.color.set(this.light === 'out' ? '#2a2018' : shine);
    this.#halo.material.color.set(shine);
  }

  /**
   * Adds to the speed, so quick knocks build up or cancel out, each in a random direction. The
   * swelling starts in full whatever the strength.
   */
  knock(strength = 1): void {
    this.#speed += 1.6 * strength * (luck() < 0.5 ? -1 : 1);
    this.#knock = 1;
  }

  /**
   * Without a colour the pin keeps the one it had last, at first that of its slot.
   */
  pin(slot: number, color: string | undefined): void {
    const pin = at(this.#pins, slot);
    if (color) for (const paint of [pin.material.color, pin.material.emissive] as Color[]) paint.set(color);
    pin.visible = true;
  }

  hidePins(): void {
    for (const pin of this.#pins) pin.visible = false;
  }

  /** No easing: after an undo. */
  settle(): void {
    this.#burning = this.level;
  }

  update(t: number, dt: number, flicker: number): void {
    const { light, quarter } = this;
    // A damped spring: the pull back grows with the swing and the drag with the speed, which gives
    // a period of about 1.26 s. The speed is updated before the swing that uses it; the other
    // order would feed energy into the motion.
    this.#speed += (-26 * this.#swing - 2.2 * this.#speed) * dt;
    this.#swing += this.#speed * dt;
    this.#knock *= Math.exp(-5 * dt);
    this.#burning = approach(this.#burning, this.level, 5, dt);
    // A hanging lantern also sways gently by itself, out of step with the others through its
    // quarter; a standing one only rocks a little when knocked.
    this.rotation.z = this.#hangs ? 0.22 * this.#swing + 0.02 * Math.sin(0.9 * t + 1.7 * quarter) : 0.05 * this.#swing;
    this.#body.scale.setScalar(1 + 0.12 * this.#knock);
    const pulse =
      light === 'locked' ? 0.75 + 0.25 * Math.sin(16 * t) : light === 'knows' ? 0.85 + 0.15 * Math.sin(5 * t) : 0.95;
    const loud = light === 'right' || light === 'knows' || light === 'locked';
    // An idle lantern at full level, with no knock and a flicker of 1, comes to 0.32 × 0.95 =
    // 0.304.
    this.#halo.material.opacity = (HALOS[light] ?? 0.7) * pulse * this.#burning * flicker * (1 + 0.6 * this.#knock);
    this.#halo.scale.setScalar(2.2 + 1.2 * this.#knock + (loud ? 0.9 : 0));
    // A lantern that is out has a fixed brightness whatever its level. Another dimmed to 0.45
    // settles at 0.3 + 0.7 × 0.45 = 0.615, and any flicker below 1 takes a further 30% off.
    const shown = (light === 'out' ? 0.7 : 0.3 + 0.7 * this.#burning) * (flicker < 1 ? 0.7 : 1);
    this.#front.material.color.setScalar(shown);
    this.#glass.opacity = 0.4 + 0.4 * this.#burning;
  }

  #chain(y: number): Object3D {
    // From a lantern at 4.2 the chain has 1.27 to cover, which at 0.09 a link rounds up to 15, so
    // it reaches the beam. Every other link is turned a quarter, as in a real chain.
    const links = range(0, Math.max(0, Math.ceil((BEAM.y - 0.15 - y) / LINK))).map((link) => {
      const shape = new BoxGeometry(0.05, LINK * 0.8, 0.018);
      return shape.rotateY((link % 2) * (Math.PI / 2)).translate(0, link * LINK + 0.02, 0);
    });
    return new Mesh(mergeGeometries(links), new MeshStandardMaterial({ color: '#2e2620', roughness: 0.5 }));
  }
}

/** The four answers, round the chalkboard as on the dartboard. */
export class Lanterns extends Group {
  /**
   * Built in order of quarter, so the index is the quarter; of relies on this.
   */
  readonly all: readonly Lantern[];

  constructor(model: Object3D | undefined) {
    super();
    this.all = ([0, 1, 2, 3] as const).map((quarter) => new Lantern(quarter, model));
    this.add(...this.all);
  }

  of(quarter: Quarter): Lantern {
    return at(this.all, quarter);
  }

  turnOff(): void {
    for (const lantern of this.all) {
      lantern.set('off', '');
      lantern.level = 1;
      lantern.hidePins();
    }
  }

  /** These burn on; those still in play step back. */
  dimAllBut(quarters: readonly Quarter[], level: number): void {
    // A lantern that is out and not named keeps the level it has.
    for (const lantern of this.all) {
      if (quarters.includes(lantern.quarter)) lantern.level = 1;
      else if (lantern.light !== 'out') lantern.level = level;
    }
  }

  /** Levels that follow from the lights alone. */
  settle(): void {
    // With one answer decided, it burns at 1, those off or idle at 0.45 and those out at 0.35.
    // With none decided all burn at 1, even those out. The levels are then taken over without
    // easing.
    const decided = (light: Light) => light !== 'off' && light !== 'idle' && light !== 'out';
    const any = this.all.some(({ light }) => decided(light));
    for (const lantern of this.all) {
      lantern.level = any && !decided(lantern.light) ? (lantern.light === 'out' ? 0.35 : 0.45) : 1;
      lantern.settle();
    }
  }

  update(t: number, dt: number, flicker: number): void {
    for (const lantern of this.all) lantern.update(t, dt, flicker);
  }
}
