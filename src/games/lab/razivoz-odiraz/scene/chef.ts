/*
 * Stages a cook at one of three stations, together with a tool that is moved apart from the body.
 * The public fields are inputs that update turns into place, soot, bow and pose. The rig is posed
 * first, then the tool is placed, and last the hands are bent to it, so a grip overrides the arms
 * of the pose. While the chef shows a feeling the hands let go; cleaver and pan keep to their
 * posts, but the plates are hidden.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { approach, heading } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { Actor } from '../../../scene/rig/actor';
import type { RigCharacter } from '../../../scene/rig/character';
import { reach } from '../../../scene/rig/hands';
import type { PoseVariant } from '../../../scene/rig/poser';
import type { Station } from '../state';
import type { Larder } from './larder';
import { BOARD, CHEF_Z, HOB, STATION_X } from './layout';

const { abs, sin, max } = Math;

export const FACES_US = heading(0, 1);
/** The rig makes everybody equally tall, hats and all. */
const SIZE: Record<Station, number> = { chop: 1.4, cook: 1.46, serve: 1.22 };
const GLOW = 0.1;
const PLATES = 5;
/** Its handle is longer than the other side. */
const PAN_OFF_CENTRE = 0.17;

/** Further acts, for the staff and for the Mayor. */
export const poses: PoseVariant = (pose, { seed }, t) => {
  // Acts that have no case here leave the pose as it came in.
  const [left, right] = pose.arms;
  switch (pose.act) {
    case 'clutch':
      // The arms are left out because #clutch sets them later, once the head has its place for
      // this frame.
      pose.headPitch = 0.1;
      pose.headYaw = 0.3 * sin(9 * t);
      break;
    case 'shrug':
      left.set(0.75, 0.5, 1.1);
      right.set(0.75, 0.5, 1.1);
      pose.roll = 0.08;
      break;
    case 'tap':
      // The absolute sine gives a tap with a hard stop at 0.9, and the seed shifts its beat from
      // one figure to another.
      right.set(0.35, 0.9, 0.9 + 0.12 * abs(sin(7 * t + seed)));
      left.set(0.35, 0.7, 1.3, 1.1);
      break;
    case 'nod':
      left.set(0.4, 0.9, 1.2);
      right.set(0.4, 0.9, 1.2);
      pose.headPitch = 0.12 + 0.25 * sin(9 * t);
      break;
    case 'fold':
      left.set(0.35, 0.85, 1.55, 1.35);
      right.set(0.35, 0.85, 1.55, 1.35);
      pose.headPitch = 0.32;
      pose.headYaw = 0.25;
      break;
    case 'eat':
      left.set(0.45, 0.8, 1.5);
      right.set(0.55, 1.1, 1.75 + 0.35 * sin(5 * t));
      pose.headPitch = 0.3;
      break;
  }
};

/**
 * Scratch vectors shared by the chefs, so a value holds only until the next call overwrites it.
 */
const hand = new Vector3();
const head = new Vector3();
const OUTWARDS = [new Vector3(1, 0.2, 0.3), new Vector3(-1, 0.2, 0.3)] as const;

/** One of the three who run the kitchen, with a tool that stays at its post. */
export class Chef extends Actor {
  /** In whose colour. */
  readonly tint: Tint;
  working = false;
  /** Seconds of work at the station's own job: chopping, tossing, balancing. */
  busyS = 0;
  /** Plates that sway. */
  wobble = 0;
  /** Black with soot, for so many seconds. */
  sootyS = 0;
  /** Faster in a panic. */
  pace = 1;
  bows = false;
  readonly tool = new Group();
  readonly #plates: Object3D[] = [];
  #time = 0;

  constructor(
    character: RigCharacter,
    readonly station: Station,
    larder: Larder,
    color: string,
  ) {
    super(character, SIZE[station], poses);
    this.tint = new Tint(color, GLOW);
    this.tint.applyTo(character.mesh);
    character.ring.visible = false;
    character.seed = 2.1 * STATION_X[station];
    if (station === 'serve') {
      for (let plate = 0; plate < PLATES; plate++) this.#plates.push(larder.take('plate'));
      this.tool.add(...this.#plates);
    } else if (station === 'cook') {
      const pan = larder.take('pan');
      pan.position.z = -PAN_OFF_CENTRE;
      this.tool.add(pan);
    } else this.tool.add(larder.take('cleaver'));
    // With yaw outermost, the tilt about x turns with the tool, so the pan's yaw of 0.5 also
    // swings the axis it tips about.
    this.tool.rotation.order = 'YXZ';
    this.reset();
  }

  /**
   * Also the last step of construction. The clock runs on, and the soot leaves the tint at the
   * next update, which derives it from sootyS.
   */
  reset(): void {
    this.stand(new Vector3(STATION_X[this.station], 0, CHEF_Z.back), FACES_US);
    Object.assign(this, { working: false, busyS: 0, wobble: 0, sootyS: 0, pace: 1, bows: false });
    this.act('idle');
  }

  /** Both hands are free for what it feels. */
  get #emotes(): boolean {
    // Anything but idle counts, so a new act frees the hands without a change here.
    const { cheerT, party, act } = this.character;
    return cheerT > 0 || party || this.bows || act !== 'idle';
  }

  override update(dt: number): void {
    // Pace stretches the clock that the swings read, while timers and easing run on plain dt: at
    // pace 2 the cleaver strikes twice as fast, yet the job lasts as long.
    const time = (this.#time += dt * this.pace);
    this.busyS = max(0, this.busyS - dt);
    this.sootyS = max(0, this.sootyS - dt);
    // The seconds left double as darkness: 3 s of soot stay at 0.82 until the last 0.82 s, then
    // fade evenly to zero.
    this.tint.darkness.value = Math.min(0.82, this.sootyS);
    this.position.z = approach(this.position.z, this.working ? CHEF_Z.front : CHEF_Z.back, 7, dt);
    this.character.fwd = approach(this.character.fwd, this.bows ? 0.8 : 0, 5, dt);
    super.update(dt, time);
    // Three would otherwise refresh the matrices at render time, and the hands below have to start
    // from this frame's step and pose.
    this.updateWorldMatrix(true, true);
    if (this.station === 'chop') this.#chop(time);
    else if (this.station === 'cook') this.#toss(time);
    else this.#balance(time);
    // Clutching is not idle, so the station's method has already left the arms alone.
    if (this.character.act === 'clutch') this.#clutch();
  }

  #clutch(): void {
    this.character.bones.get('Head')?.getWorldPosition(head);
    for (const side of [0, 1] as const) {
      reach(
        this.character,
        side,
        hand.set(head.x + (side ? -0.36 : 0.36), head.y + 0.4, head.z + 0.16),
        OUTWARDS[side],
      );
    }
  }

  /** The right hand is the one towards −x. */
  #chop(t: number): void {
    const busy = this.busyS > 0;
    // At work about 5.4 strokes a second, since the absolute sine peaks twice per cycle; at rest
    // the blade drifts between 0.07 and 0.17 of its lift.
    const stroke = busy ? abs(sin(17 * t)) : 0.12 + 0.05 * sin(2 * t);
    this.tool.position.set(BOARD.x - 0.06, BOARD.y + 0.16 * stroke, BOARD.z + 0.1);
    this.tool.rotation.set(-1.25 + 0.35 * stroke, -0.35, 0);
    // The cleaver is placed before this return, so it stays at the board while the hands are
    // elsewhere.
    if (this.#emotes) return;
    this.#grip(1, this.tool.position, 0.16, -0.32, 0.1);
    this.#grip(0, BOARD, 0.08, -0.12, 0.2);
  }

  #toss(t: number): void {
    const busy = this.busyS > 0;
    // Cutting off the negative half keeps the pan on the hob for half of each 0.7 s cycle; at the
    // peak it is 0.2 higher.
    const hop = busy ? max(0, sin(9 * t)) : 0;
    this.tool.position.set(HOB.x, HOB.y + 0.02 + 0.2 * hop, HOB.z + 0.04 * hop);
    this.tool.rotation.set(-0.4 * hop, 0.5, 0);
    if (this.#emotes) return;
    this.#grip(1, this.tool.position, 0.14, -0.5, -0.27);
    this.#grip(0, HOB, 0.14, -0.42, 0.42);
  }

  /** A tower of plates on one hand. */
  #balance(t: number): void {
    const { wobble, position } = this;
    // Follows the chef's own x and z, unlike cleaver and pan, so the tower comes along when the
    // chef steps forward.
    this.tool.position.set(position.x - 0.52, 1.72 + 0.02 * sin(2 * t), position.z + 0.22);
    this.tool.rotation.set(0.3 + 0.2 * wobble * sin(11 * t), 0, 0.07 * sin(1.7 * t) + 0.32 * wobble * sin(9 * t));
    let index = 0;
    for (const plate of this.#plates) {
      // Sway grows with height and is nil for the lowest plate: the fifth, index 4, swings 0.048
      // when calm and 0.288 at a wobble of 1.
      const sway = (0.012 + 0.06 * wobble) * index;
      plate.position.set(sway * sin(8 * t + 0.7 * index), 0.075 * index, sway * sin(6 * t + index) * 0.5);
      index++;
    }
    this.tool.visible = !this.#emotes;
    if (this.tool.visible) this.#grip(1, this.tool.position, -0.07, -0.02);
  }

  /**
   * The offsets run along fixed axes, not the tool's own, so a tilting tool does not shift the
   * grip. A negative ahead reaches towards −z.
   */
  #grip(side: 0 | 1, { x, y, z }: Vector3, up: number, ahead: number, aside = 0): void {
    reach(this.character, side, hand.set(x + aside, y + up, z + ahead));
  }
}
