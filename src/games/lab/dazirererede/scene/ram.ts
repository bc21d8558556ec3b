import {
  BoxGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshLambertMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  SphereGeometry,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, happens, randomAround, smoothStep } from '../../../scene/easing';
import { blobShadow, Painting } from '../../../scene/painting';
import { fit, merged, placed, shadowed } from '../../../scene/shapes';
import type { Team } from '../state';
import { PUFFS } from './effects';
import { GOLD, RAM_LENGTH } from './layout';
import type { Props, Show } from './show';
import { drawFlag, sign } from './signs';

const STAND_IN_HEIGHT = 2.5;
const WHEEL_RADIUS = 0.62;
const THINNEST_FLIP = 0.06;
/** Near a gatehouse the standard swings round to lie along its wall instead of cutting into it. */
const SWING = { fromX: 4.8, overX: 2.4, radians: 0.72 };

function standIn(): Mesh {
  const box = new BoxGeometry(RAM_LENGTH, 1.2, 1.4).translate(0, 0.6, 0);
  return shadowed(new Mesh(box, new MeshLambertMaterial({ color: 0x7a4a24 })));
}

function flagPole(): Group {
  const pole = new CylinderGeometry(0.06, 0.08, 4.2, 8).translate(0, 2.1, -0.18);
  const crossbar = new CylinderGeometry(0.06, 0.06, 3.6, 8).rotateZ(Math.PI / 2).translate(0, 4.1, 0);
  const knob = (radius: number, x: number, y: number, z: number) =>
    new SphereGeometry(radius, 12, 8).translate(x, y, z);
  const knobs = [knob(0.18, 0, 4.3, -0.18), knob(0.11, -1.83, 4.1, 0), knob(0.11, 1.83, 4.1, 0)];
  return new Group().add(
    merged([pole, crossbar], new MeshLambertMaterial({ color: 0x5e3a1c })),
    merged(knobs, new MeshStandardMaterial({ color: GOLD, roughness: 0.35 })),
  );
}

function teamAhead(pos: number): Team | null {
  if (pos === 0) return null;
  return pos > 0 ? 0 : 1;
}

/** The ram, and on top of it the standard that tells how far it has come. */
export class Ram extends Group {
  /** Mirrored along x to face the gate under attack. */
  readonly model = new Group();
  readonly standard = flagPole();
  readonly #props: Props;
  readonly #carriage = new Group();
  readonly #axles: Object3D[];
  readonly #picture = new Painting(384, 256);
  readonly #flag: Mesh;
  #drawnPos = Number.NaN;
  #drawnWinner: Team | null = null;
  #lean = 0;

  constructor(props: Props) {
    super();
    this.#props = props;
    const model = props.models.get('batteringram');
    const fitted = model && fit(model, RAM_LENGTH);
    const cloth = Object.assign(sign(this.#picture), { side: DoubleSide });
    this.#flag = placed(new Mesh(new PlaneGeometry(3.4, 2.27, 20, 8), props.breeze.stir(cloth)), 0, 4.1, 0.04);
    this.#flag.geometry.translate(0, -2.27 / 2, 0);
    this.#flag.castShadow = true;
    this.standard.add(this.#flag).position.y = (fitted?.size.y ?? STAND_IN_HEIGHT) - 0.3;
    this.#axles = ['frontAxle', 'rearAxle'].flatMap((name) => fitted?.getObjectByName(name) ?? []);
    this.add(this.#carriage.add(this.model.add(fitted ?? standIn()), this.standard));
    if (props.light) this.add(blobShadow(6.4, 3.4));
  }

  update(show: Show, dt: number): void {
    const { run, t } = show;
    const rumble = Math.abs(run.speed) > 0.3 ? 1 : 0;
    const facing = run.flip < 0 ? -1 : 1;
    this.position.x = run.x;
    this.#carriage.position.y = 0.45 * (1 - run.flip ** 2) + rumble * 0.025 * Math.abs(Math.sin(23 * t));
    this.#carriage.rotation.z = run.tilt + rumble * 0.008 * Math.sin(17 * t);
    this.model.scale.x = facing * Math.max(THINNEST_FLIP, Math.abs(run.flip));
    for (const axle of this.#axles) axle.rotation.z = (-facing * run.x) / WHEEL_RADIUS;

    this.#lean = approach(this.#lean, clamp(run.speed * 0.025, -0.12, 0.12), 7, dt);
    this.standard.rotation.z = this.#lean + 0.012 * Math.sin(1.3 * t);
    this.standard.rotation.y =
      -Math.sign(run.x) * SWING.radians * smoothStep((Math.abs(run.x) - SWING.fromX) / SWING.overX);
    this.#flag.rotation.set(-0.08 - 0.04 * Math.sin(1.7 * t), 0, -0.15 * this.#lean);
    this.#showPosition(run.shownPos, show.winner);

    if (Math.abs(run.speed) > 0.6 && happens(run.smash ? 30 : 26, dt)) {
      const way = Math.sign(run.speed);
      this.#props.effects.puff(PUFFS.dust, 1, run.x - way * 2, 0.2, randomAround(1.3), -way);
    }
  }

  #showPosition(pos: number, winner: Team | null): void {
    if (pos !== this.#drawnPos || winner !== this.#drawnWinner) this.#repaint(pos, winner);
  }

  #repaint(pos: number, winner: Team | null): void {
    this.#drawnPos = pos;
    this.#drawnWinner = winner;
    this.#picture.paint((pen) => drawFlag(pen, this.#props.colors, Math.abs(pos), winner ?? teamAhead(pos)));
  }
}
