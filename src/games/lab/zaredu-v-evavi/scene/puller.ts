/*
 * Moves and poses one player through holding, slipping, stomping, winning and going into the
 * custard. Each frame `update` fills one shared `Aim` with the plain holding stance, lets digging,
 * the heave and the current act change it in that order, then eases it onto the character and puts
 * the hands on the rope last. The acts run as small chains that `begin` restarts: slip and stomp
 * go back to hold, haul leads to gather and cheer, drag to fly and in. Bumps, jolts and splashes
 * are reported back through the `Tug`.
 */
import { Group, Mesh, MeshStandardMaterial, type Object3D, SphereGeometry, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, happens, lerp, luck, randomIn, sineBump, smoothStep } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow } from '../../../scene/painting';
import { buildRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { mountOn, reach } from '../../../scene/rig/hands';
import { poseRigCharacter } from '../../../scene/rig/poser';
import type { ByTeam, Team } from '../state';
import { type Effects, PUFFS } from './effects';
import { CUSTARD, FRONT, GRIP_Y, HEIGHT, POOL, ROPE_Z, sideOf } from './layout';
import type { Rope } from './rope';

/**
 * Hauling and dragging are begun from outside this class; from there `#finish` moves on by itself.
 */
export type Act = 'hold' | 'slip' | 'stomp' | 'haul' | 'gather' | 'cheer' | 'drag' | 'fly' | 'in';

export interface Heave {
  team: Team;
  amount: number;
  big: boolean;
  /** Negative winds up. */
  strain: number;
  progress: number;
}

export interface Win {
  team: Team;
  /** Seconds since the losers began to go in; negative while the rope is hauled to its end. */
  t: number;
  gapS: number;
  endS: number;
}

/** The tug as its pullers see it in this frame. */
export interface Tug {
  t: number;
  ropeX: number;
  heave: Heave | null;
  win: Win | null;
  dug: ByTeam<boolean>;
  /** On the pool's rim. */
  atEdge: [boolean, boolean];
  rope: Rope;
  effects: Effects;
  jolt(amount: number): void;
  bumped(team: Team): void;
  stamped(): void;
  splashed(slot: number): void;
}

const RIG_HEIGHT = 1.74;
const LEAN: ByTeam<number> = [0.4, 0.3];
const GLOW = 0.22;
const WALK_S = 0.85;
/**
 * Seconds since the slip began: on the ground at 0.3, sitting until 1.05, up again at 1.45. `ms`
 * runs slightly longer, so a caller waiting for it finds the puller holding again.
 */
const SLIP = { downS: 0.3, satS: 1.05, endsS: 1.45, ms: 1500 };
const STOMP = { landsS: 0.34, endsS: 0.75 };
const FLIGHT_S = 0.55;
const CHEER_GAP: ByTeam<number> = [0.52, 0.62];
const CROWN_Y: ByTeam<number> = [0.52, 0.44];

/**
 * Scratch vectors shared by all pullers. Nothing may keep a reference to them past the call.
 */
const hand = new Vector3();
const shoulder = new Vector3();
const velocity = new Vector3();

/** One player at the rope. */
export class Puller extends Group {
  readonly character: RigCharacter;
  readonly dollop: Mesh;
  /** 0 throws. */
  slot = 0;
  back = 0;
  backT = 0;
  act: Act = 'hold';
  actS = 0;
  /** When this one goes into the custard, and where. */
  goS = 0;
  readonly landing = new Vector3();
  /** The hand nearest the pool, while it holds the rope. */
  grip: number | null = null;
  #from = new Vector3();
  #to = new Vector3();
  #walk = 0;
  #lean = 0.16;
  #scuffS = 0;
  /**
   * Makes the events of a landing happen once per act, although the act's method runs each frame.
   */
  #landed = false;
  /** Where this frame wants it. Kept, as a frame must not make objects. */
  readonly #aim: Aim = { x: 0, y: 0, z: 0, lean: 0, bend: 0, sit: 0, roll: 0, hands: 2, flails: false, yaw: 0 };
  readonly #height: number;
  /** Everybody keeps to one side of the rope, or they would walk through it. */
  readonly #lane: number;

  constructor(
    model: Object3D,
    readonly team: Team,
    readonly number: number,
    readonly label: string,
    readonly color: string,
    light: boolean,
  ) {
    super();
    // Gives a fixed spread of up to 4.4% either way by number: 1 keeps the team's height, 2 is
    // 4.4% taller, 3 is 2.2% shorter.
    this.#height = HEIGHT[team] * (1 + (((number * 7) % 5) - 2) * 0.022);
    // Odd numbers stand at 0.62 and even ones at -0.1, with the rope between them at 0.3.
    this.#lane = number % 2 ? 0.62 : -0.1;
    this.character = buildRigCharacter(model, 0);
    new Tint(color, GLOW).applyTo(this.character.mesh);
    this.character.ring.visible = this.character.dance = false;
    this.character.root.scale.setScalar(this.#height / RIG_HEIGHT);
    const custard = new MeshStandardMaterial({
      color: CUSTARD,
      roughness: 0.2,
      emissive: '#ffb300',
      emissiveIntensity: 0.4,
    });
    this.dollop = new Mesh(new SphereGeometry(0.2, 14, 10).scale(1, 0.55, 1), custard);
    this.dollop.position.y = CROWN_Y[team];
    mountOn(this.character, 'Head').add(this.dollop);
    if (light) this.add(blobShadow(0.8 * this.#height, 0.6 * this.#height));
    this.add(this.character.root);
    this.ready();
  }

  get headY(): number {
    // Sitting right down takes away 45% of the height: a child of 1.65 has its head at about 0.91.
    return this.position.y + this.#height * (1 - 0.45 * this.character.sit);
  }

  /** At its place at once, holding on. */
  ready(): void {
    const { character } = this;
    this.act = 'hold';
    this.actS = this.#walk = 0;
    this.back = this.backT;
    this.#lean = 0.3;
    this.dollop.visible = false;
    // Only z counts here; the next `update` works out x from the rope.
    this.position.set(0, 0, this.#lane);
    this.rotation.z = 0;
    const stance = { cheerT: 0, flailT: 0, sit: 0, b: 0, fall: 0, party: false, moving: false, act: 'keep' };
    Object.assign(character, stance, { yaw: this.team ? Math.PI : 0 });
  }

  /**
   * A negative `actS` delays a stomp, as `#stamp` does nothing until the time is above zero.
   */
  begin(act: Act, actS = 0): void {
    this.act = act;
    this.actS = actS;
    this.#landed = false;
    // This is the place shown last frame, since `update` moves the group only near its end.
    this.#from.copy(this.position);
  }

  /** To the front of the rope: round behind the others. */
  walkRound(): void {
    this.#walk = 1;
  }

  slip(): number {
    this.begin('slip');
    return SLIP.ms;
  }

  update(tug: Tug, dt: number): void {
    const { character, team } = this;
    const s = sideOf(team);
    this.actS += dt;
    this.back = approach(this.back, this.backT, 5, dt);
    this.#walk = Math.max(0, this.#walk - dt / WALK_S);
    const walking = this.act === 'hold' && (this.#walk > 0 || Math.abs(this.back - this.backT) > 0.06);
    const aim = this.#aim;
    aim.x = tug.ropeX + s * (FRONT + this.back);
    aim.y = aim.sit = aim.roll = 0;
    // Swings away from the rope and back while `#walk` runs from 1 to 0: the odd lane goes out to
    // 1.17, the even one to -0.65.
    aim.z = this.#lane - Math.sign(0.3 - this.#lane) * 0.55 * Math.sin(Math.PI * this.#walk);
    aim.lean = LEAN[team] + 0.025 * Math.sin(2.3 * tug.t + character.seed);
    aim.bend = 0.08;
    aim.hands = 2;
    aim.flails = false;
    aim.yaw = team ? Math.PI : 0;
    if (tug.dug[team]) this.#digIn(tug, aim, dt);
    if (tug.heave) this.#strain(tug.heave, aim);
    // Comes after digging and strain, because an act may overwrite what they have set.
    this.#play(tug, aim, dt);
    // Only the front puller of a team at the rim teeters, and only while nothing else occupies it.
    // It keeps the hand nearest the pool on the rope.
    const teeters = this.slot === 0 && this.act === 'hold' && !walking && tug.atEdge[team] && !tug.win;
    if (teeters) {
      aim.hands = 1;
      aim.flails = true;
      if (happens(2.2, dt)) {
        velocity.set(0.4 * s, 1.6, 0.4);
        tug.effects.drop(CUSTARD, 0.04, hand.set(aim.x - 0.5 * s, POOL.surface + 0.05, ROPE_Z), velocity);
      }
      aim.lean = -0.16 + 0.2 * Math.sin(5.2 * tug.t);
      aim.roll = 0.1 * Math.sin(2.6 * tug.t);
      aim.y = 0.07 * Math.max(0, Math.sin(5.2 * tug.t + 1));
    }
    character.moving = walking || (this.act === 'gather' && this.actS < 9);
    // Comes after all the aims, so that walking takes the hands off the rope whatever was asked
    // before.
    if (character.moving) {
      character.phase += 12 * dt;
      aim.hands = 0;
      aim.lean = 0;
    }
    const quick = this.act === 'fly' || this.act === 'slip';
    this.#lean = approach(this.#lean, aim.lean, quick ? 30 : 11, dt);
    character.fall = this.#lean / 1.45;
    character.sit = approach(character.sit, aim.sit, 18, dt);
    // The bend fades out once the puller is sitting, so the two poses do not add up.
    character.b = approach(character.b, character.sit > 0.3 ? 0 : aim.bend, 9, dt);
    character.flailT = aim.flails ? 1 : 0;
    // The order decides: sitting in custard wins over hands on the rope, and those win over
    // sitting on the grass.
    character.act = this.act === 'in' ? 'slump' : aim.hands ? 'keep' : character.sit > 0.5 ? null : 'idle';
    character.party = this.act === 'cheer';
    character.yaw = approach(character.yaw, aim.yaw, 6, dt);
    // Set without easing, unlike lean and sit, so each act has to begin where the one before left
    // off.
    this.position.set(aim.x, aim.y, aim.z);
    this.rotation.z = aim.roll;
    poseRigCharacter(character, tug.t);
    // Must follow the posing, as it reads the shoulders from the posed bones and then moves the
    // arms.
    this.#takeHold(tug, aim.hands);
  }

  #digIn(tug: Tug, aim: Aim, dt: number): void {
    aim.lean += 0.17;
    aim.bend = 0.2;
    this.#scuffS -= dt;
    // The lean applies in other acts too, but scuffing waits for a puller who is holding. The
    // timer starts at 0, so the first scuff comes at once.
    if (this.#scuffS > 0 || this.act !== 'hold') return;
    this.#scuffS = randomIn(1.1, 1.6);
    const behind = aim.x + 0.2 * sideOf(this.team);
    tug.effects.puff(PUFFS.dust, 1, behind, 0.06, this.#lane + 0.1);
    tug.effects.footprint(behind, this.#lane + 0.15);
  }

  #strain({ team, amount, big, strain, progress }: Heave, aim: Aim): void {
    const pull = Math.max(0, strain);
    if (team === this.team) {
      // A negative strain makes the team lean less, which is the winding up. At full strain an
      // amount of 2 adds 0.14 + 0.07 = 0.21, a big heave 0.3.
      aim.lean += (big ? 0.3 : 0.14 + 0.035 * amount) * strain;
      aim.bend += 0.1 * pull;
      if (strain > 0) aim.y += 0.05 * Math.abs(Math.sin(Math.PI * progress * (big ? 3 : 2)));
    } else {
      aim.lean -= (0.2 + 0.04 * amount) * pull;
      // The slot shifts the phase, so those being pulled do not hop in step.
      aim.y += 0.06 * Math.abs(Math.sin(3 * Math.PI * progress + this.slot)) * pull;
    }
  }

  #play(tug: Tug, aim: Aim, dt: number): void {
    // A slip or stomp is played to its end even after the tug is won. A puller still in `hold`
    // keeps its stance until it is given another act.
    if (this.act === 'slip') this.#fallOver(tug, aim);
    else if (this.act === 'stomp') this.#stamp(tug, aim);
    else if (tug.win && this.act !== 'hold') this.#finish(tug, tug.win, aim, dt);
  }

  #fallOver(tug: Tug, aim: Aim): void {
    const at = this.actS;
    aim.hands = 0;
    aim.flails = at < 0.5;
    // Goes down with a small hop, 0.22 high halfway, while the sit grows from 0 to 1.
    if (at < SLIP.downS) {
      aim.sit = at / SLIP.downS;
      aim.lean = 0.15 + 0.3 * aim.sit;
      aim.y = 0.22 * Math.sin(Math.PI * aim.sit);
      return;
    }
    if (!this.#landed) {
      this.#landed = true;
      tug.bumped(this.team);
      tug.jolt(0.08);
      tug.effects.puff(PUFFS.thump, 5, aim.x, 0.12, this.#lane + 0.2);
      tug.effects.clods(4, aim.x, this.#lane, sideOf(this.team));
    }
    const rising = smoothStep((at - SLIP.satS) / (SLIP.endsS - SLIP.satS));
    aim.sit = 1 - rising;
    aim.lean = 0.12 + 0.2 * rising;
    // The hands return halfway through getting up, just after 1.25 seconds.
    if (rising > 0.5) aim.hands = 2;
    if (at > SLIP.endsS) this.begin('hold');
  }

  #stamp(tug: Tug, aim: Aim): void {
    if (this.actS <= 0) return;
    if (this.actS < STOMP.landsS) {
      aim.y = 0.26 * Math.sin((Math.PI * this.actS) / STOMP.landsS);
      aim.lean -= 0.1;
    } else if (!this.#landed) {
      this.#landed = true;
      const behind = aim.x + 0.2 * sideOf(this.team);
      tug.effects.puff(PUFFS.dust, 3, behind, 0.06, this.#lane + 0.2);
      tug.effects.clods(4, behind, this.#lane, sideOf(this.team));
      tug.effects.footprint(behind, this.#lane + 0.1);
      // The whole team may stamp, but the front puller alone shakes the scene and reports it, so
      // it counts once.
      if (this.slot === 0) {
        tug.jolt(0.12);
        tug.stamped();
      }
    }
    if (this.actS > STOMP.endsS) this.begin('hold');
  }

  #finish(tug: Tug, win: Win, aim: Aim, dt: number): void {
    const s = sideOf(this.team);
    if (this.act === 'haul') {
      // The 4 keeps the time positive before the win's zero point, as `%` would give a negative
      // share there. Each gap holds one pull.
      aim.lean = 0.2 + 0.2 * sineBump(((win.t + 4) / win.gapS) % 1);
      aim.bend = 0.14;
      if (win.t <= win.endS + 0.25) return;
      this.begin('gather');
      // Replaces what `begin` noted, which is last frame's place; the walk then starts exactly
      // where this frame's haul ended.
      this.#from.set(aim.x, 0, aim.z);
      this.#to.set(s * (2 + this.slot * CHEER_GAP[this.team]), 0, this.number % 2 ? 0.85 : -0.4);
    }
    if (this.act === 'gather' || this.act === 'cheer') {
      // A longer way takes more time, but less than in proportion: 2 units take 0.78 seconds, 4
      // take 1.06.
      const walkS = 0.5 + 0.14 * Math.abs(this.#to.x - this.#from.x);
      const share = this.act === 'cheer' ? 1 : smoothStep(this.actS / walkS);
      aim.x = lerp(this.#from.x, this.#to.x, share);
      aim.z = lerp(this.#from.z, this.#to.z, share);
      aim.lean = aim.hands = 0;
      if (share >= 1 && this.act === 'gather') this.act = 'cheer';
      // Mirrored turns, so that both teams end up facing the same way along z.
      if (this.act === 'cheer') aim.yaw = this.team ? Math.PI + 1.15 : -1.15;
    } else if (this.act === 'drag') this.#drag(tug, win, aim);
    // Separate checks rather than `else`, so a drag that ends in this frame is already posed as a
    // flight, and a finished flight as sitting in the custard.
    if (this.act === 'fly') this.#fly(tug, aim);
    if (this.act === 'in') this.#wallow(tug, aim, dt);
  }

  #drag(tug: Tug, win: Win, aim: Aim): void {
    const share = clamp(win.t / this.goS, 0, 1);
    const lost = this.slot === 0 && win.t >= 0;
    // The one behind closes up slowly at first, then faster: of a `back` of 2, 1.5 is left at half
    // the time, and nothing at `goS`.
    aim.x = tug.ropeX + sideOf(this.team) * (FRONT + this.back * (1 - share * share));
    aim.lean = -0.22 - 0.1 * Math.sin(14 * win.t + this.slot);
    aim.y = 0.05 * Math.abs(Math.sin(11 * win.t + this.slot));
    aim.hands = lost ? 0 : 2;
    aim.flails = lost || share > 0.8;
    if (win.t >= this.goS) this.begin('fly');
  }

  #fly(tug: Tug, aim: Aim): void {
    const share = clamp(this.actS / FLIGHT_S, 0, 1);
    // A rope hauled over by the pool's radius leaves the front place at 2.86 - 1.3 = 1.56, so the
    // leap starts where the drag stopped.
    aim.x = lerp(1.56 * sideOf(this.team), this.landing.x, share);
    aim.z = lerp(this.#lane, this.landing.z, share);
    // An arc that is highest halfway: 1.0 for slot 0, 1.3 for slot 2. It comes down at 0.1.
    aim.y = 4 * (0.95 + 0.15 * (this.slot % 3)) * share * (1 - share) + 0.1 * share;
    aim.hands = 0;
    aim.flails = true;
    aim.lean = this.slot % 2 ? 0.1 + 0.3 * share : -0.25 - 0.75 * share;
    aim.sit = this.slot % 2 ? share : 0;
    if (share < 1) return;
    // Changing the act here lets the splash, the jolt and the report happen only once.
    this.begin('in');
    this.dollop.visible = true;
    tug.effects.splash(this.landing.x, this.landing.z, this.slot === 0);
    tug.jolt(this.slot === 0 ? 0.3 : 0.16);
    tug.splashed(this.slot);
  }

  /** Sits in the custard up to the chest, bobbing, and looks at the camera. */
  #wallow(tug: Tug, aim: Aim, dt: number): void {
    const settled = smoothStep(this.actS / 0.7);
    const { seed } = this.character;
    aim.x = this.landing.x;
    aim.z = this.landing.z;
    aim.hands = 0;
    // The taller team sits right down, while the Smalls stay almost upright, so both show above
    // the custard.
    aim.sit = this.team ? 1 : 0.12;
    aim.lean = lerp(this.slot % 2 ? 0.3 : -0.6, 0.02 + 0.04 * Math.sin(2 * tug.t + seed), settled);
    // Starts 0.3 down from the plunge and comes up to its resting height within 0.7 seconds.
    aim.y = lerp(-0.3, this.team ? 0.02 : -0.12, settled) + 0.02 * Math.sin(2.4 * tug.t + seed);
    aim.flails = this.actS > 0.7 && this.actS < 1.5;
    aim.yaw = (this.team ? 1.5 : -0.5) * Math.PI + (this.slot % 2 ? 0.45 : -0.35);
    if (!happens(0.9, dt)) return;
    velocity.set(luck() - 0.5, 1.2, 0.5);
    tug.effects.drop(CUSTARD, 0.045, hand.set(aim.x, POOL.surface + 0.6, aim.z + 0.3), velocity);
  }

  /** Both hands on the rope, the one nearest the pool further along it; or only that one. */
  #takeHold({ rope, t }: Tug, hands: number): void {
    this.grip = null;
    if (hands === 0) return;
    const { team, character } = this;
    const size = this.#height / RIG_HEIGHT;
    const lead = team ? 0 : 1;
    // Only the front puller of the second team loses grip on a coated rope; from a coating of 0.5
    // the slide is full, creeping by 0.11 either way.
    const slide = team && this.slot === 0 ? Math.min(1, 2 * rope.coating) : 0;
    const slipping = slide * 0.22 * (((1.6 * t + character.seed) % 1) - 0.5);
    for (const side of [0, 1] as const) {
      if (hands === 1 && side !== lead) continue;
      const arm = 0.46 * size * (side === lead ? 0.98 : 0.76);
      character.bones.get(side ? 'RightArm' : 'LeftArm')?.getWorldPosition(shoulder);
      // Squared distance from shoulder to rope across its length, capped at 0.81 of the squared
      // arm. Some reach along the rope is thus left: an arm of 0.45 still gets about 0.2 forward.
      const off = Math.min((0.9 * arm) ** 2, (GRIP_Y[team] - shoulder.y) ** 2 + (ROPE_Z - shoulder.z) ** 2);
      const x = shoulder.x - sideOf(team) * Math.sqrt(Math.max(0.02, arm * arm - off)) + slipping;
      // The place along the rope is found with the team's usual grip height, and only then is the
      // rope's real height taken at that x.
      reach(character, side, hand.set(x, rope.heightAt(x) + 0.015, ROPE_Z));
      if (side === lead) this.grip = x;
    }
  }
}

/**
 * Targets for a single frame. `update` resets them all at its start, so nothing carries over from
 * the act before.
 */
interface Aim {
  x: number;
  y: number;
  z: number;
  /** Back from the pool, in radians. */
  lean: number;
  bend: number;
  sit: number;
  roll: number;
  /** On the rope. */
  hands: number;
  flails: boolean;
  yaw: number;
}
