/*
 * Builds the cake box from a carton, a stack of trays and a striped lid, and plays its timed
 * motions: popping up, being shut, and flying off. The motions run as tweens on the shared scene
 * clock, while update() is called per frame for the wobble and the trays. One shake value links
 * the parts: the trays raise it through a callback, close() sets it when the lid lands, and
 * update() lets it fade. reset() undoes what close() and flyTo() leave behind, so it has to come
 * before the box is used again.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { clamp, range } from '../../../../common/numbers';
import { easeOutBack, lerp, smoothStep } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { heavyText, tex } from '../../../scene/painting';
import { fit, merged, placed, shadowed } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import type { Effects } from './effects';
import { BOX_AT, CREAM } from './layout';
import { type TrayCalls, Trays } from './trays';

const WIDTH = 1.34;
const DEPTH = 0.92;
const WALL_TOP = 0.45;
/** How high the lid is once it has been pressed down. */
const LID = 0.34;
const RIBBON = '#ff4f93';

/**
 * Returns loose geometries with their colours painted in, so that the lid can merge them into one
 * mesh with a single vertex-coloured material. The side, -1 or 1, mirrors each loop and tail.
 */
function bow(): BufferGeometry[] {
  const loop = (side: number) =>
    painted(new TorusGeometry(0.13, 0.05, 10, 20).scale(1, 0.8, 0.6), RIBBON)
      .rotateZ(0.5 * side)
      .translate(0.15 * side, 0.1, 0.02);
  const tail = (side: number) =>
    painted(new BoxGeometry(0.09, 0.02, 0.28), '#ff7fb0')
      .rotateY(0.4 * side)
      .translate(0.09 * side, 0.02, 0.17);
  return [
    loop(-1),
    loop(1),
    tail(-1),
    tail(1),
    painted(new SphereGeometry(0.06, 12, 10), '#ff7fb0').translate(0, 0.07, 0),
  ];
}

function rosette(): Mesh {
  const map = tex(256, 256, (pen) => {
    pen.translate(128, 128);
    for (const petal of range(0, 17)) {
      // Eighteen turns of 20 degrees make a full circle, so the pen is upright again when the text
      // is written. Another number of petals needs another angle.
      pen.rotate(Math.PI / 9);
      pen.fillStyle = petal % 2 ? '#ffffff' : '#ffd84a';
      pen.beginPath();
      pen.ellipse(0, 82, 24, 44, 0, 0, 2 * Math.PI);
      pen.fill();
    }
    pen.fillStyle = '#e0262f';
    pen.beginPath();
    pen.arc(0, 0, 74, 0, 2 * Math.PI);
    pen.fill();
    heavyText(pen, '1st', 0, 5, 78, '#fff', false);
  });
  const paint = new MeshBasicMaterial({ map, transparent: true, side: DoubleSide, toneMapped: false });
  // The lid's front is at 1.05 * 0.92 / 2 = 0.483 and its ribbon at 0.492, so 0.52 puts the disc
  // just before both.
  const disc = placed(new Mesh(new PlaneGeometry(0.56, 0.56), paint), 0.36, -0.16, 0.52);
  disc.rotation.x = -0.1;
  return disc;
}

/** The lid hangs from its top edge, so its height can change under the bow. */
class Lid extends Group {
  readonly rosette = rosette();
  /**
   * Only this group is stretched. The bow and the rosette stay outside it and keep their shape
   * while the lid is pressed.
   */
  readonly #sides: Group;

  constructor() {
    super();
    const stripes = tex(256, 64, (pen) => {
      for (const stripe of range(0, 15)) {
        pen.fillStyle = stripe % 2 ? '#fff6ee' : '#ff9cc4';
        pen.fillRect(16 * stripe, 0, 16, 64);
      }
      pen.fillStyle = '#ff6fa8';
      pen.fillRect(0, 58, 256, 6);
    });
    const [side, top] = [new MeshLambertMaterial({ map: stripes }), new MeshLambertMaterial({ color: '#fff6ee' })];
    // The carton is one unit high, so its scale is its height. The six materials go +x, -x, +y,
    // -y, +z, -z, which leaves the top and the bottom plain.
    const carton = new Mesh(new BoxGeometry(1.05 * WIDTH, 1, 1.05 * DEPTH), [side, side, top, top, side, side]);
    // Slightly larger than the carton, so that the two surfaces do not flicker through each other.
    const ribbon = merged(
      [new BoxGeometry(0.15, 1.01, 1.07 * DEPTH), new BoxGeometry(1.07 * WIDTH, 1.01, 0.15)],
      new MeshLambertMaterial({ color: RIBBON, emissive: '#40101f' }),
    );
    this.#sides = new Group().add(placed(shadowed(carton), 0, -0.5, 0), placed(ribbon, 0, -0.495, 0));
    this.add(
      this.#sides,
      merged(bow(), new MeshLambertMaterial({ vertexColors: true, emissive: '#2a0a14' })),
      this.rosette,
    );
    this.visible = false;
  }

  /**
   * The lower edge lies this far below the lid's position, so whoever changes the height must move
   * the lid as well to keep its foot still.
   */
  set height(height: number) {
    this.#sides.scale.y = height;
  }
}

/** The cake box on the counter, with its trays, its lid, and its way to the customer. */
export class CakeBox extends Group {
  readonly trays: Trays;
  /** Wobbles, and calms down. */
  shaking = 0;
  readonly #lid = new Lid();
  readonly #flap: Object3D | undefined;

  constructor(
    models: ReadonlyMap<string, Object3D>,
    private readonly clock: SceneClock,
    private readonly effects: Effects,
    calls: Omit<TrayCalls, 'shakes'>,
  ) {
    super();
    const model = models.get('cakebox');
    // Without a model a plain box of the same width and wall height stands in, and there is no
    // flap to switch.
    const carton = model && fit(model, WIDTH);
    this.#flap = carton?.getObjectByName('flap');
    const plain = new MeshLambertMaterial({ color: CREAM });
    this.add(carton ?? placed(new Mesh(new BoxGeometry(WIDTH, WALL_TOP, DEPTH), plain), 0, WALL_TOP / 2, 0));
    // Takes the larger value, so a weak shake never cuts a strong one short: 0.3 during 0.8 leaves
    // 0.8.
    const shakes = (amount: number) => void (this.shaking = Math.max(this.shaking, amount));
    this.trays = new Trays(models, WALL_TOP, clock, effects, { ...calls, shakes });
    this.add(this.trays, this.#lid);
    this.position.copy(BOX_AT);
  }

  /**
   * True from the moment that close() begins, while the lid is still falling.
   */
  get lidded(): boolean {
    return this.#lid.visible;
  }

  /** Open and empty, back at its place. */
  reset(pops = false): void {
    this.trays.fill([]);
    this.#open(true);
    // This also straightens the box, because the next update() works out the tilt from it.
    this.shaking = 0;
    this.position.copy(BOX_AT);
    this.scale.setScalar(1);
    if (pops) this.#pop();
  }

  /** For the winners. */
  showOff(): void {
    this.clock.later(0.2, () => this.close());
    this.clock.later(0.9, () => {
      // Has to come after close() has started, since that hides the rosette.
      this.#lid.rosette.visible = true;
      this.effects.sparkle(BOX_AT.x, BOX_AT.y + 1.1, BOX_AT.z + 0.4, 60, '#ffe27a', 1.2);
    });
  }

  /** The lid falls onto the trays, and presses them down. */
  close(): void {
    const lid = this.#lid;
    // With trays up to 1.0 this gives 0.61, and with the foot at 0.40 the lid's top comes to 1.01,
    // just over them. Below a tray top of 0.63 the minimum of 0.24 holds, and the lid then grows
    // to its final 0.34 instead of shrinking.
    const high = Math.max(0.24, this.trays.top + 0.06 - WALL_TOP);
    const foot = WALL_TOP - 0.05;
    lid.visible = true;
    lid.rosette.visible = false;
    lid.height = high;
    lid.position.y = foot + high + 2.2;
    this.clock.tween({
      seconds: 0.4,
      // The square makes it speed up like a falling thing: halfway through the time it still has
      // 1.65 of the 2.2 to go.
      step: (share) => lid.position.setY(foot + high + 2.2 * (1 - share * share)),
      end: () => {
        // The trays go as the lid lands, or they would stick out through it once it is pressed
        // lower than they are.
        this.trays.hide();
        this.#open(false);
        this.effects.puff(BOX_AT.x, BOX_AT.y + foot + high, BOX_AT.z + 0.3, 9, '#fff4e6', 0.8, 0.25);
        this.shaking = 0.5;
        this.clock.tween({
          seconds: 0.35,
          step: (share) => {
            // The easing overshoots, so the lid dips past its final height and springs back.
            // Height and position change together, which keeps the lower edge at the foot.
            const now = lerp(high, LID, easeOutBack(share, 3));
            lid.height = now;
            lid.position.y = foot + now;
          },
          end: () => this.effects.puff(BOX_AT.x, BOX_AT.y + WALL_TOP, BOX_AT.z + 0.55, 8, '#fff4e6', 0.9, 0.25),
        });
      },
    });
  }

  /** Into somebody's arms. */
  flyTo(x: number, y: number, z: number, lands: () => void): void {
    // A copy, because the position itself changes with every step.
    const start = this.position.clone();
    this.clock.tween({
      seconds: 0.6,
      step: (share) => {
        const now = smoothStep(share);
        this.position.set(
          lerp(start.x, x, now),
          lerp(start.y, y, now) + 0.5 * Math.sin(Math.PI * share),
          lerp(start.z, z, now),
        );
        this.scale.setScalar(lerp(1, 0.55, now));
      },
      end: () => {
        // Almost nothing rather than zero, as a zero scale has no inverse matrix. The box stays
        // this small until reset().
        this.scale.setScalar(0.001);
        lands();
      },
    });
  }

  update(t: number, dt: number): void {
    // Exponential, so the fading does not depend on the frame rate: after one second about 3% is
    // left. The two sines differ in pace, which keeps the rocking from looking regular.
    this.shaking *= Math.exp(-3.5 * dt);
    this.rotation.set(0.015 * this.shaking * Math.sin(17 * t), 0, 0.035 * this.shaking * Math.sin(22 * t));
    this.trays.update(t, dt);
  }

  #open(open: boolean): void {
    // Closing does not show the lid here, because close() has already done so for the fall.
    if (open) this.#lid.visible = false;
    if (this.#flap) this.#flap.visible = open;
  }

  #pop(): void {
    this.scale.setScalar(0.001);
    this.clock.tween({
      seconds: 0.45,
      // The lower limit keeps the scale off zero at the start. The easing goes past 1 before it
      // settles there.
      step: (share) => this.scale.setScalar(clamp(easeOutBack(share, 1.9), 0.001, 2)),
    });
  }
}
