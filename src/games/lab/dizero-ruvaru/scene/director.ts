/*
 * Builds a folding chair with a figure and a megaphone on it, and moves the figure by cues. A call
 * to cue stores a pose and its duration; update then turns the pose into target numbers each
 * frame. Turn and calling strength glide towards their targets, while tilt, bounce and size are
 * applied directly. The calling strength also drives the megaphone's tip and the dashes flying out
 * of it. The outer group holds the place on stage and the inner one the pose, so squeeze and the
 * cues do not disturb each other.
 */
import {
  type BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { card, Painting, type Pen } from '../../../scene/painting';
import { fit, merged } from '../../../scene/shapes';
import { CREAM, DIRECTOR_AT, WOOD } from './layout';

export type Cue = 'idle' | 'call' | 'point' | 'wave' | 'flap' | 'fluster' | 'clap';

const SIDES = [-1, 1] as const;
const REST_YAW = -0.62;
const FOREVER_S = 1e8;
const { sin, abs, min, PI } = Math;

const up = new Vector3(0, 1, 0);
/**
 * Scratch space that each call of rod overwrites, so nothing should rely on its value between
 * calls.
 */
const way = new Vector3();

/** A round bar between two points. */
export function rod(from: readonly number[], to: readonly number[], radius: number): BufferGeometry {
  const [a, b] = [new Vector3(...from), new Vector3(...to)];
  way.subVectors(b, a);
  // The length has to be read here, because normalize on the next line shrinks the same vector to
  // 1.
  const bar = new CylinderGeometry(radius, radius, way.length(), 8);
  const turned = new Mesh().quaternion.setFromUnitVectors(up, way.normalize());
  return bar.applyQuaternion(turned).translate((a.x + b.x) / 2, (a.y + b.y) / 2, (a.z + b.z) / 2);
}

function chair(): Mesh {
  // Half the width, half the depth and the height of the seat. The first two rods of each side run
  // from front foot to back edge and the reverse, so they cross like the legs of a folding chair.
  const [wide, deep, seat] = [0.4, 0.3, 1.36];
  const rods = SIDES.flatMap((side) => {
    const x = wide * side;
    return [
      rod([x, 0, -deep], [x, seat, deep], 0.035),
      rod([x, 0, deep], [x, seat, -deep], 0.035),
      rod([x, seat, -deep], [x, 2.1, -deep - 0.05], 0.035),
      rod([x, seat, deep], [x, 1.62, deep], 0.035),
      rod([x, 1.62, -deep], [x, 1.62, deep], 0.04),
      rod([-wide, 0.45, 0.21 * side], [wide, 0.45, 0.21 * side], 0.03),
      rod([-wide, seat, deep * side], [wide, seat, deep * side], 0.035),
    ];
  });
  const canvas = [
    new PlaneGeometry(2 * wide, 2 * deep).rotateX(-PI / 2).translate(0, seat, 0),
    new PlaneGeometry(2 * wide, 0.34).translate(0, 1.9, -deep - 0.04),
  ];
  return merged(
    [...rods.map((bar) => painted(bar, WOOD, '#d89a58')), ...canvas.map((cloth) => painted(cloth, '#b3231f'))],
    new MeshStandardMaterial({ vertexColors: true, roughness: 0.65, side: DoubleSide }),
  );
}

/** Its mouth looks along -x. */
function megaphone(): Mesh {
  // The quarter turn brings the cylinder's top, the wide end, to -x. The horn is 0.5 long, so its
  // mouth lies at -0.25, just where the ring is placed.
  const along = (shape: BufferGeometry, x: number) => shape.rotateZ(PI / 2).translate(x, 0, 0);
  return merged(
    [
      painted(along(new CylinderGeometry(0.22, 0.06, 0.5, 20, 1, true), 0), '#d8322a'),
      painted(new TorusGeometry(0.22, 0.026, 8, 24).rotateY(PI / 2).translate(-0.25, 0, 0), '#f0c050'),
      painted(along(new CylinderGeometry(0.06, 0.05, 0.12, 12), 0.3), '#f0c050'),
      painted(new CylinderGeometry(0.022, 0.022, 0.17, 8).translate(0.1, -0.12, 0), '#f0c050'),
    ],
    new MeshStandardMaterial({ vertexColors: true, roughness: 0.4, side: DoubleSide }),
  );
}

const dash = (pen: Pen) => {
  pen.fillStyle = CREAM;
  pen.roundRect(2, 3, 60, 10, 5);
  pen.fill();
};

/** He sits at the right of the stage and cues everything through his megaphone. */
export class Director extends Group {
  readonly #bird = new Group();
  readonly #megaphone = megaphone();
  /**
   * Each dash gets a card of its own, since #stream gives each a different opacity and rotation.
   */
  readonly #lines = range(1, 3).map(() => card(new Painting(64, 16).paint(dash), 0.08));
  #cue: Cue = 'idle';
  #leftS = 0;
  #ageS = 0;
  #yaw = REST_YAW;
  #call = 0;

  constructor(model: Object3D | undefined) {
    super();
    // Without a model a plain ball takes its place, raised so that it rests just above the seat.
    const body = model
      ? fit(model, 1.16, { along: 'y' })
      : new Mesh(new SphereGeometry(0.4, 16, 12).translate(0, 0.42, 0), new MeshStandardMaterial({ color: '#c8402a' }));
    this.#megaphone.position.set(-0.32, 0.66, 0.34);
    const seat = new Group().add(this.#bird.add(body, this.#megaphone), ...this.#lines);
    seat.position.set(0, 1.4, 0.06);
    this.add(chair(), seat);
    this.position.set(DIRECTOR_AT.x, DIRECTOR_AT.y, DIRECTOR_AT.z);
    this.rotation.y = DIRECTOR_AT.yaw;
  }

  /** For so long, or until another cue. */
  cue(cue: Cue, seconds = FOREVER_S): void {
    this.#cue = cue;
    this.#leftS = seconds;
    // Starting the age at 0 makes the bounce of a call begin from rest, even when the same cue is
    // given again.
    this.#ageS = 0;
  }

  /** Nearer to the middle and smaller, by the same share. */
  squeeze(share: number): void {
    // Worked out from DIRECTOR_AT and not from the present place, so repeated calls do not add up:
    // 0.8 given twice is still 0.8.
    this.position.x = DIRECTOR_AT.x * share;
    this.scale.setScalar(share);
  }

  /** Where the megaphone is, in the world. */
  mouth(out: Vector3): Vector3 {
    // Fills the given vector and returns that same one, so no new vector is made.
    return this.#megaphone.getWorldPosition(out);
  }

  update(t: number, dt: number): void {
    this.#ageS += dt;
    // The time is counted down inside the condition, and not at all for a cue without an end. Once
    // it runs out, idle stays until the next cue.
    if (this.#leftS < FOREVER_S && (this.#leftS -= dt) <= 0) this.#cue = 'idle';
    const a = this.#ageS;
    // These are the idle values; a cue overrides just those it needs. The bob keeps its slow
    // breathing, to which most cues add their own bounce.
    let [yaw, pitch, roll, bob, size, call] = [REST_YAW, 0, 0, 0.012 * sin(2.2 * t), 1, 0];
    switch (this.#cue) {
      case 'call':
        [pitch, call] = [0.22, 1];
        bob += 0.03 * abs(sin(8 * a));
        size += 0.03 * abs(sin(8 * a));
        break;
      case 'point':
        [yaw, pitch, call] = [-0.95, 0.15, 0.6];
        break;
      case 'wave':
        [yaw, roll] = [-0.45, 0.12 * sin(4 * t)];
        break;
      case 'flap':
        [roll, call] = [0.06 * sin(9 * t), 0.5];
        bob += 0.16 * abs(sin(9 * t));
        break;
      case 'fluster':
        [yaw, roll, call] = [REST_YAW + 0.1 * sin(23 * t), 0.07 * sin(31 * t), 1];
        bob += 0.05 * abs(sin(13 * t));
        break;
      case 'clap':
        roll = 0.05 * sin(5.5 * t);
        bob += 0.04 * abs(sin(11 * t));
    }
    // The cap of 1 stops a long frame from carrying the turn past its target. At 60 frames a
    // second a twelfth of the gap is covered each time.
    this.#yaw += (yaw - this.#yaw) * min(1, 5 * dt);
    this.#call += (call - this.#call) * min(1, 6 * dt);
    // The chair has its own turn already.
    this.#bird.rotation.set(pitch, this.#yaw - DIRECTOR_AT.yaw, roll);
    this.#bird.position.y = bob;
    this.#bird.scale.setScalar(size);
    this.#megaphone.rotation.set(0, -0.5, -0.12 - 0.25 * this.#call);
    for (let index = 0; index < this.#lines.length; index++) this.#stream(index, t);
  }

  /** Dashes that fly out of the megaphone while he calls. */
  #stream(index: number, t: number): void {
    const line = this.#lines[index];
    if (!line) return;
    // Runs from 0 to 1 and starts over, 2.6 times a second. The three dashes are about a third of
    // a round apart, so they leave one after another.
    const far = (2.6 * t + 0.33 * index) % 1;
    const aside = index - 1;
    line.visible = this.#call > 0.3;
    line.material.opacity = (1 - far) * this.#call;
    line.material.rotation = 0.5 * aside - 0.2;
    // Aside is -1, 0 or 1, and the gap between dashes grows from 0.1 to 0.22 on the way, so they
    // fan out as they fade.
    line.position.set(-0.75 - 0.4 * far, 0.8 + 0.14 * far + aside * (0.1 + 0.12 * far), 0.62);
  }
}
