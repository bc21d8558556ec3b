/*
 * Shows a tread on the pump as a squashed bellows and a lump that runs through the hose and up to
 * the ship. A tread only sets a spring's velocity and starts a lump; the frame update moves both
 * and stretches the riser to the ship's current height.
 */
import {
  CatmullRomCurve3,
  Group,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  SphereGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { fit, shadowed } from '../../../scene/shapes';
import { PUMP, SHIP_Z } from './layout';
import { Spring } from './spring';

const INLET = new Vector3(0.9, 0.09, SHIP_Z + 1);
const WAY_S = 0.6;

interface Bulge {
  lump: Mesh;
  /** Its share of the way; below 0 it waits. */
  at: number;
  big: boolean;
}

/** The foot pump, and the hose through which every puff can be seen on its way to the ship. */
export class Pump extends Group {
  /**
   * 1 is the bellows at rest, and less is pressed down.
   */
  readonly squash = new Spring(1, 220, 11);
  readonly #bellows = new Group();
  readonly #hose = new CatmullRomCurve3([
    new Vector3(PUMP.x - 0.62, 0.22, PUMP.z),
    new Vector3(PUMP.x - 1.15, 0.09, PUMP.z - 0.6),
    new Vector3(-1.3, 0.09, 2.6),
    new Vector3(0.5, 0.09, 1.2),
    INLET,
  ]);
  /**
   * Its curve is exactly 1 high, so its y scale is its height in world units.
   */
  readonly #riser: Mesh;
  readonly #bulges: Bulge[];

  constructor(model: Object3D | undefined) {
    super();
    const rubber = new MeshLambertMaterial({ color: '#d2382e' });
    const rise = new CatmullRomCurve3([
      new Vector3(0, 0, 0),
      new Vector3(0.2, 0.25, 0.05),
      new Vector3(-0.15, 0.62, -0.05),
      new Vector3(-0.3, 1, -0.5),
    ]);
    this.#riser = new Mesh(new TubeGeometry(rise, 20, 0.085, 8), rubber);
    this.#riser.position.copy(INLET);
    this.#bulges = range(1, 3).map(() => {
      const lump = new Mesh(new SphereGeometry(0.19, 12, 8), rubber);
      lump.visible = false;
      return { lump, at: -1, big: false };
    });
    if (model) this.#bellows.add(fit(model, 1.2));
    this.#bellows.position.copy(PUMP);
    this.add(this.#bellows, shadowed(new Mesh(new TubeGeometry(this.#hose, 48, 0.085, 8), rubber)), this.#riser);
    this.add(...this.#bulges.map(({ lump }) => lump));
  }

  size(size: number): void {
    this.#bellows.scale.setScalar(size);
  }

  tread(amount: number): void {
    // Set rather than added, so quick treads don't pile up speed.
    this.squash.velocity = -5.5;
    if (!amount) return;
    // With no lump waiting, the first one is taken back to the start of the hose.
    const bulge = this.#bulges.find(({ at }) => at < 0) ?? this.#bulges[0];
    if (bulge) Object.assign(bulge, { at: 0, big: amount >= 40 });
  }

  unplug(off: boolean): void {
    this.#riser.visible = !off;
  }

  still(): void {
    this.squash.rest(1);
    for (const bulge of this.#bulges) {
      bulge.at = -1;
      bulge.lump.visible = false;
    }
  }

  update(dt: number, shipY: number): void {
    this.squash.step(dt);
    const [bellows] = this.#bellows.children;
    // The swing is held between 0.6 and 1.2. At 0.6 the bellows also widens to 1.1.
    const low = Math.min(1.2, Math.max(0.6, this.squash.value));
    bellows?.scale.set(1 + 0.25 * (1 - low), low, 1 + 0.25 * (1 - low));
    this.#riser.scale.y = Math.max(0.05, shipY + 0.25);
    for (const bulge of this.#bulges) {
      if (bulge.at < 0) continue;
      // At 1 the lump reaches the inlet after 0.6 seconds. From there to 1.15 it climbs to shipY,
      // being halfway up at 1.075, and then waits again.
      bulge.at += dt / WAY_S;
      bulge.lump.visible = bulge.at < 1.15;
      if (!bulge.lump.visible) bulge.at = -1;
      else if (bulge.at <= 1) this.#hose.getPoint(bulge.at, bulge.lump.position);
      else bulge.lump.position.copy(INLET).setY(((bulge.at - 1) / 0.15) * shipY);
      bulge.lump.scale.setScalar(bulge.big ? 1.9 : 1.4);
    }
  }
}
