/*
 * Draws a dartboard and moves a sausage model between its numbers. The face is a canvas painting
 * with one sector picked out. show places the sausage directly, while hop only records a start and
 * an end, and update then carries it across frame by frame. During a hop the old sector stays lit
 * until the landing. The sausage's position and visibility change only in update, so that has to
 * run every frame.
 */
import {
  CircleGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  TorusGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { lerp, sineBump, smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { heavyText, Painting, type Pen } from '../../../scene/painting';
import { fit, merged } from '../../../scene/shapes';
import { LabCommon } from '../../../show/common';
import type { Effects } from './effects';
import { GOLD, INK, NAVY, RED } from './layout';

const PX = 1024;
const FACE = 0.94;
/** The treble ring, where the sausage lies. */
const TREBLE = 0.45 * FACE;
const HOP_S = 0.6;
const SECTOR = Math.PI / 10;
/**
 * Shares of the face's radius, from the outside in. Each wedge is filled from the centre, so a
 * later, smaller one covers the inside of the one before and leaves only a band: 0.72 over 0.78
 * leaves a ring 0.06 wide.
 */
const BANDS = [
  [0.78, true],
  [0.72, false],
  [0.5, true],
  [0.44, false],
] as const;

/**
 * Moves the origin to the middle of the canvas and doesn't put it back, so the pen must arrive
 * with its origin in the top left corner. With null no number matches and no sector is lit.
 */
function drawFace(pen: Pen, sausage: number | null): void {
  const radius = 0.992 * (PX / 2);
  const disc = (share: number, color: string) => {
    pen.beginPath();
    pen.arc(0, 0, share * radius, 0, 2 * Math.PI);
    pen.fillStyle = color;
    pen.fill();
  };
  pen.translate(PX / 2, PX / 2);
  disc(1, '#14202e');
  for (const [place, number] of LabCommon.ORDER.entries()) {
    // Canvas angles start at the right and grow clockwise, so a quarter turn less puts place 0 at
    // the top. Place 5 comes to 0, the right.
    const angle = place * SECTOR - Math.PI / 2;
    const lit = number === sausage;
    for (const [out, ring] of BANDS) {
      pen.beginPath();
      pen.moveTo(0, 0);
      pen.arc(0, 0, out * radius, angle - SECTOR / 2, angle + SECTOR / 2);
      const plain = ring ? ['#e0262f', '#1f9d55'] : ['#1c1c1c', '#f3e6c4'];
      pen.fillStyle = lit ? (ring ? '#ffb000' : '#ffe07a') : (plain[place % 2] ?? '');
      pen.fill();
    }
  }
  pen.lineWidth = 3;
  pen.strokeStyle = 'rgba(200, 200, 200, 0.5)';
  for (const [out] of BANDS) {
    pen.beginPath();
    pen.arc(0, 0, out * radius, 0, 2 * Math.PI);
    pen.stroke();
  }
  disc(0.1, '#1f9d55');
  disc(0.045, '#e0262f');
  for (const [place, number] of LabCommon.ORDER.entries()) {
    const angle = place * SECTOR - Math.PI / 2;
    const [x, y] = [0.88 * radius * Math.cos(angle), 0.88 * radius * Math.sin(angle)];
    if (number !== sausage) {
      heavyText(pen, String(number), x, y + 4, 92, '#fff', false);
      continue;
    }
    pen.beginPath();
    // Out along the wide arc and back along the narrow one, so the closed path outlines just this
    // sector.
    pen.arc(0, 0, 0.79 * radius, angle - SECTOR / 2, angle + SECTOR / 2);
    pen.arc(0, 0, 0.1 * radius, angle + SECTOR / 2, angle - SECTOR / 2, true);
    pen.closePath();
    pen.strokeStyle = '#fff6c0';
    pen.lineWidth = 14;
    pen.stroke();
    pen.beginPath();
    pen.arc(x, y, 78, 0, 2 * Math.PI);
    pen.fillStyle = GOLD;
    pen.fill();
    heavyText(pen, String(number), x, y + 5, 108, INK, false);
  }
}

/**
 * Clockwise from the top, 18 degrees a place: an index of 5 gives 90 degrees, which #place turns
 * into x = TREBLE and y = 0.
 */
const spoke = (number: number): number => LabCommon.idx(number) * SECTOR;

/** The big board over the pier. The battered sausage lies on the number that earns it. Its radius is 1. */
export class SausageBoard extends Group {
  readonly #face = new Painting(PX, PX);
  readonly #sausage = new Group();
  readonly #glow = glow('#ffd24a', 0.66, 0.4);
  readonly #from = new Vector3();
  readonly #to = new Vector3();
  #number: number | null = null;
  /**
   * Seconds into the hop. At HOP_S or more the sausage is at rest.
   */
  #hopS = HOP_S;
  /**
   * A kick of 1 swells the sausage by 0.3, and update lets it die away.
   */
  bounce = 0;

  constructor(
    sausage: Object3D | undefined,
    private readonly effects: Effects,
  ) {
    super();
    const rim = range(0, 7).map((stripe) =>
      painted(new TorusGeometry(1.01, 0.095, 12, 9, Math.PI / 4), stripe % 2 ? '#ffffff' : RED).rotateZ(
        (stripe * Math.PI) / 4,
      ),
    );
    const back = painted(new CylinderGeometry(0.98, 0.98, 0.06, 40).rotateX(Math.PI / 2).translate(0, 0, -0.05), NAVY);
    const face = new MeshBasicMaterial({ map: this.#face, toneMapped: false });
    this.add(merged([...rim, back], new MeshLambertMaterial({ vertexColors: true })));
    this.add(new Mesh(new CircleGeometry(FACE, 64), face));
    if (sausage) {
      const thing = fit(sausage, 0.5);
      thing.position.y = -thing.size.y / 2;
      this.#sausage.add(thing);
    }
    this.add(this.#glow, this.#sausage);
    this.show(null);
  }

  /** Straight to where it lies. */
  show(number: number | null): void {
    this.#number = number;
    this.#hopS = HOP_S;
    this.bounce = 0;
    if (number !== null) this.#place(this.#to, number);
    this.#light(number);
  }

  /**
   * Returns 0 when nothing changes or the board is cleared, 300 when the sausage just appears and
   * 700 for a real flight. With no number on one side there is no path to fly, so show takes over.
   */
  hop(number: number | null): number {
    const before = this.#number;
    if (number === before) return 0;
    if (number === null || before === null) {
      this.show(number);
      return number === null ? 0 : 300;
    }
    // From where it is now, not from the old number, so a hop asked for in mid-flight carries on
    // without a jump.
    this.#from.copy(this.#sausage.position);
    this.#place(this.#to, number);
    this.#number = number;
    this.#hopS = 0;
    return 700;
  }

  /** In the world. */
  sausageAt(out: Vector3): Vector3 {
    return this.#sausage.getWorldPosition(out);
  }

  update(t: number, dt: number): void {
    this.#sausage.visible = this.#glow.visible = this.#number !== null;
    if (this.#number === null) return;
    const { position, rotation, scale } = this.#sausage;
    if (this.#hopS < HOP_S) {
      this.#hopS += dt;
      const share = Math.min(1, this.#hopS / HOP_S);
      position.lerpVectors(this.#from, this.#to, smoothStep(share)).z += 0.45 * sineBump(share);
      rotation.z += 9 * dt;
      // Reached once a hop: the step that brings share to 1 also takes #hopS to HOP_S, so the next
      // frame goes to the resting branch.
      if (share === 1) this.#land();
    } else {
      position.copy(this.#to);
      rotation.z = Math.PI / 2 - spoke(this.#number) + 0.06 * Math.sin(3 * t);
    }
    this.bounce *= Math.exp(-4 * dt);
    scale.setScalar(1 + 0.04 * Math.sin(4 * t) + 0.3 * this.bounce);
    this.#glow.position.copy(position).z -= 0.03;
    this.#glow.material.opacity = lerp(0.2, 0.4, 0.5 + 0.5 * Math.sin(4 * t));
  }

  #land(): void {
    this.#light(this.#number);
    this.effects.burst(this.sausageAt(new Vector3()), 14, 1.6);
  }

  #light(number: number | null): void {
    this.#face.show(String(number), (pen) => drawFace(pen, number));
  }

  #place(out: Vector3, number: number): void {
    out.set(TREBLE * Math.sin(spoke(number)), TREBLE * Math.cos(spoke(number)), 0.12);
  }
}
