import { Group } from 'three';
import { range } from '../../../../common/numbers';
import { approach, easeInOutQuad, heading, lerp, luck, smoothStep, wrapAngle } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow } from '../../../scene/painting';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { planLegs } from '../../../scene/rig/pose';
import { type PoseVariant, poseRigCharacter } from '../../../scene/rig/poser';
import type { Team } from '../state';
import { PUFFS } from './effects';
import { GATE_X, pushWay, RAM_LENGTH } from './layout';
import type { Props, Show } from './show';

const DEPTHS = [-0.25, 0.4, -0.05];
const GLOW = 0.28;
const LEAN_REACH = 2;
const MOVING_FROM = 0.25;
const SLIP = { flailS: 0.5, landsS: 0.32, liesS: 1.15, endsS: 1.6, slide: 0.25, ms: 1700 };
const FACING_CAMERA = -Math.PI / 2;

interface Soldier {
  character: RigCharacter;
  /** 0 is nearest the ram. */
  place: number;
  /** Seconds into a slip. */
  slipS: number | null;
}

/** Running legs under the reaching pose, the arms lifted against the lean so that the hands stay level. */
const shoving: PoseVariant = (pose, character, time) => {
  planLegs(pose, character, time, true);
  if (pose.act === 'catch' && character.flailT === 0) for (const arm of pose.arms) arm.set(0.15, 2.2, 0);
};

/** A soldier in his team's colour, if the model has come. */
export function enlist(props: Props, team: Team, index: number, scale: number): RigCharacter | undefined {
  const character = tryRigCharacter(props.models.get('soldier'), index);
  if (!character) return undefined;
  new Tint(props.colors[team], GLOW).applyTo(character.mesh);
  character.dance = character.ring.visible = false;
  character.root.scale.setScalar(scale);
  if (props.light) character.root.add(blobShadow(1.5 / scale, 1.5 / scale));
  return character;
}

/** One team's soldiers at its end of the ram. */
export class Squad extends Group {
  readonly #props: Props;
  readonly #team: Team;
  readonly #soldiers: Soldier[];
  readonly #onSlip: () => void;

  constructor(props: Props, team: Team, onSlip: () => void) {
    super();
    this.#props = props;
    this.#team = team;
    this.#onSlip = onSlip;
    this.#soldiers = range(0, props.light ? 1 : 2).flatMap((place) => {
      const character = enlist(props, team, (2 * place + team) % 6, place % 2 ? 1.24 : 1.18);
      return character ? [{ character, place, slipS: null }] : [];
    });
    for (const { character } of this.#soldiers) this.add(character.root);
    this.standUp();
  }

  slip(): number {
    const upright = this.#soldiers.filter(({ slipS }) => slipS === null);
    const unlucky = upright[Math.floor(luck() * upright.length)];
    if (!unlucky) return 0;
    unlucky.slipS = 0;
    unlucky.character.flailT = SLIP.flailS;
    return SLIP.ms;
  }

  cheer(seconds: number): void {
    for (const { character } of this.#soldiers) character.cheerT = seconds;
  }

  flail(seconds: number): void {
    for (const { character } of this.#soldiers) character.flailT = seconds;
  }

  standUp(): void {
    for (const soldier of this.#soldiers) {
      soldier.slipS = null;
      Object.assign(soldier.character, { cheerT: 0, flailT: 0, fall: 0, yaw: heading(pushWay(this.#team), 0) });
    }
  }

  update(show: Show, dt: number): void {
    for (const soldier of this.#soldiers) {
      const { character } = soldier;
      character.cheerT = Math.max(0, character.cheerT - dt);
      character.flailT = Math.max(0, character.flailT - dt);
      character.moving = character.party = false;
      character.act = 'idle';
      character.fwd = 0;
      character.yawT = heading(pushWay(this.#team), 0);
      this.#line(soldier, show.run.x);
      if (soldier.slipS !== null) this.#tumble(soldier, soldier.slipS, dt);
      else if (show.winner !== null && (show.run.gateHit || show.mode === 'final')) this.#react(character, show, dt);
      else this.#work(character, show, dt);
      // The feet go back as he leans in, which keeps his head out of the ram.
      character.x += pushWay(this.#team) * LEAN_REACH * Math.min(0, character.fall);
      character.yaw = approach(character.yaw, character.yaw + wrapAngle(character.yawT - character.yaw), 8, dt);
      poseRigCharacter(character, show.t, character.act === 'catch' ? shoving : undefined);
    }
  }

  /** In file behind the ram, or beside it once their own gate leaves no room. */
  #line({ character, place }: Soldier, ramX: number): void {
    const way = pushWay(this.#team);
    const rearX = ramX - (way * RAM_LENGTH) / 2;
    const inFile = 0.7 + 1.1 * place;
    const beside = -0.8 - 1.25 * (this.#soldiers.length - 1 - place);
    const room = GATE_X - 0.9 + way * rearX;
    const squeeze = (inFile + 0.55 - room) / 0.9;
    character.x = rearX - way * lerp(inFile, beside, smoothStep(squeeze));
    // Sideways first, so that nobody walks through the ram.
    character.z = lerp(DEPTHS[place] ?? 0, place % 2 ? -1.4 : 1.4, smoothStep(2 * squeeze));
  }

  #tumble(soldier: Soldier, beforeS: number, dt: number): void {
    const { character } = soldier;
    const slipS = beforeS + dt;
    const rising = Math.min(1, Math.max(0, slipS - SLIP.liesS) / (SLIP.endsS - SLIP.liesS));
    soldier.slipS = slipS < SLIP.endsS ? slipS : null;
    character.fall = Math.min(1, slipS / SLIP.landsS) ** 2 - easeInOutQuad(rising);
    character.x -= pushWay(this.#team) * SLIP.slide * character.fall;
    if (beforeS >= SLIP.landsS || slipS < SLIP.landsS) return;
    this.#props.effects.puff(PUFFS.dust, 5, character.x, 0.2, character.z);
    this.#props.camera.jolt(0.05);
    this.#onSlip();
  }

  #react(character: RigCharacter, { winner }: Show, dt: number): void {
    character.party = winner === this.#team;
    character.act = 'slump';
    character.yawT = FACING_CAMERA + pushWay(this.#team) * (character.party ? 0.25 : 0.6);
    character.fall = approach(character.fall, 0, 6, dt);
  }

  #work(character: RigCharacter, { run, t, hush }: Show, dt: number): void {
    const { push } = run;
    const ours = run.turn === this.#team;
    const pace = Math.abs(run.speed);
    const straining = push?.strain && push.heaved && push.elapsedS < push.windUpS + 0.6 * push.travelS;
    if (ours && (push?.strain ? straining : pace > MOVING_FROM)) {
      character.act = 'catch';
      character.fwd = 0.25;
      character.fallT = -0.3;
      character.phase += Math.min(22, 8 + 3 * pace) * dt;
    } else if (ours && push && !push.heaved) {
      character.act = 'keep';
      character.fallT = push.bonus ? -0.05 : 0.12;
    } else if (!ours && pace > MOVING_FROM) {
      character.moving = true;
      character.fallT = 0.2;
      character.phase -= Math.min(20, 6 + 3 * pace) * dt;
    } else if (ours) {
      character.act = 'keep';
      character.fallT = -0.14 + 0.015 * Math.sin(2.2 * t + character.seed);
    } else {
      character.act = hush > 0.5 ? 'look' : 'idle';
      character.fallT = 0.02;
    }
    character.fall = approach(character.fall, character.fallT, 9, dt);
  }
}
