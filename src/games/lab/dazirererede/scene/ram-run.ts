import { clamp } from '../../../../common/numbers';
import { easeOutBack, easeOutCubic, lerp, sineBump, smoothStep } from '../../../scene/easing';
import type { Team } from '../state';
import { pushWay, RAM_TRAVEL } from './layout';

export type HeaveSize = 0 | 1 | 2;

export interface PushOptions {
  /** The distance, when absent. */
  amount?: number;
  sweet?: boolean;
  bonus?: boolean;
}

export interface Push {
  team: Team;
  from: number;
  to: number;
  elapsedS: number;
  windUpS: number;
  travelS: number;
  size: HeaveSize;
  sweet: boolean;
  bonus: boolean;
  /** It has left its wind-up. */
  heaved: boolean;
  /** It goes nowhere: the ram surges and comes back. */
  strain: boolean;
}

interface Smash {
  team: Team;
  from: number;
  to: number;
  runUpS: number;
  elapsedS: number;
}

interface RamWatcher {
  heaved(push: Push): void;
  landed(push: Push): void;
  hitGate(smasher: Team): void;
}

const TURN_MS = 450;
const FLIP_PER_S = 5.5;
const SETTLE_S = 0.3;
const PULL_BACK_S = 0.5;
const DRIVE_S = 0.22;
const SMASH_AFTER_RUN_UP_S = 0.75 + 2.4;
const SMASH_ENDS_S = 3.2;

const toMs = (seconds: number): number => Math.round(seconds * 1000);

function sizeOf(amount: number): HeaveSize {
  if (amount >= 6) return 2;
  return amount >= 3 ? 1 : 0;
}

/** Where the ram is and how it moves. Positions are track steps; nothing here is drawn. */
export class RamRun {
  len = 15;
  near = 3;
  pos = 0;
  turn: Team = 0;
  /** The model's mirror scale: its head is at -x, so Red's turn is -1. */
  flip = -1;
  /** World units on top of the position: pull-back, drive and strain. */
  offset = 0;
  /** World units a second along x. */
  speed = 0;
  /** Radians about z. */
  tilt = 0;
  push: Push | null = null;
  smash: Smash | null = null;
  gateHit = false;
  readonly #watcher: RamWatcher;
  #rock = 0;
  #rockS = 0;

  constructor(watcher: RamWatcher) {
    this.#watcher = watcher;
  }

  /** Where the position alone puts the ram's centre. */
  get trackX(): number {
    return (this.pos * RAM_TRAVEL) / this.len;
  }

  get x(): number {
    return this.trackX + this.offset;
  }

  /** The position as the flag tells it, never beyond a push's target. */
  get shownPos(): number {
    const { push } = this;
    const pos = Math.round(this.pos);
    return push ? clamp(pos, Math.min(push.from, push.to), Math.max(push.from, push.to)) : pos;
  }

  /** Steps past the start of the zone before the gate that `attacker` makes for; negative outside it. */
  intoGateZone(attacker: Team): number {
    return this.pos * pushWay(attacker) - (this.len - this.near);
  }

  jumpTo(pos: number, turn: Team): void {
    this.push = this.smash = null;
    this.offset = this.speed = this.tilt = this.#rock = 0;
    this.gateHit = false;
    this.pos = this.#onTrack(pos);
    this.#face(turn);
  }

  setTurn(team: Team): number {
    if (this.turn === team) return 0;
    this.turn = team;
    return TURN_MS;
  }

  startPush(team: Team, target: number, { amount, sweet = false, bonus = false }: PushOptions): number {
    this.finishPush();
    this.setTurn(team);
    const from = this.pos;
    const to = this.#onTrack(target);
    const distance = Math.abs(to - from);
    const size = sizeOf(amount ?? distance);
    const windUpS = bonus ? 0.5 : 0.2;
    const travelS = 0.5 + 0.05 * Math.min(distance, 14) + 0.1 * size;
    const strain = distance === 0 && (amount ?? 0) > 0;
    this.push = { team, from, to, elapsedS: 0, windUpS, travelS, size, sweet, bonus, heaved: false, strain };
    return toMs(windUpS + travelS + SETTLE_S);
  }

  finishPush(): void {
    if (!this.push) return;
    this.pos = this.push.to;
    this.offset = 0;
    this.push = null;
  }

  startSmash(team: Team): number {
    this.finishPush();
    this.#face(team);
    const to = pushWay(team) * this.len;
    const distance = Math.abs(to - this.pos);
    const runUpS = distance < 0.01 ? 0 : 0.45 + (0.9 * distance) / this.len;
    this.smash = { team, from: this.pos, to, runUpS, elapsedS: 0 };
    this.gateHit = false;
    return toMs(runUpS + SMASH_AFTER_RUN_UP_S);
  }

  update(dt: number): void {
    const before = this.x;
    this.#rockS += dt;
    this.tilt = this.#rock * Math.sin(11 * this.#rockS) * Math.exp(-3.2 * this.#rockS);
    if (this.push) this.#playPush(this.push, dt);
    if (this.smash) this.#playSmash(this.smash, dt);
    this.flip = clamp(this.flip - pushWay(this.turn) * FLIP_PER_S * dt, -1, 1);
    if (dt > 0) this.speed = (this.x - before) / dt;
  }

  #playPush(push: Push, dt: number): void {
    const way = pushWay(push.team);
    push.elapsedS += dt;
    if (push.elapsedS < push.windUpS) {
      this.tilt += way * 0.035 * smoothStep(push.elapsedS / push.windUpS);
      return;
    }
    if (!push.heaved) {
      push.heaved = true;
      this.#startRocking(-way * (0.03 + 0.02 * push.size));
      this.#watcher.heaved(push);
    }
    const progress = (push.elapsedS - push.windUpS) / push.travelS;
    if (progress >= 1) {
      this.finishPush();
      this.#startRocking(way * (0.025 + 0.015 * push.size));
      this.#watcher.landed(push);
    } else if (push.strain) {
      this.offset = way * (0.25 + 0.12 * push.size) * sineBump(progress);
    } else {
      const share = push.sweet || push.bonus ? easeOutBack(progress) : easeOutCubic(progress);
      // An overshoot must not carry the ram through a gate that still stands.
      this.pos = this.#onTrack(lerp(push.from, push.to, share));
    }
  }

  #playSmash(smash: Smash, dt: number): void {
    const way = pushWay(smash.team);
    smash.elapsedS += dt;
    const atGateS = smash.elapsedS - smash.runUpS;
    if (atGateS < 0) {
      this.pos = lerp(smash.from, smash.to, (smash.elapsedS / smash.runUpS) ** 2);
      return;
    }
    const drive = clamp((atGateS - PULL_BACK_S) / DRIVE_S, 0, 1);
    this.pos = smash.to;
    this.offset = way * (-1.5 * smoothStep(atGateS / PULL_BACK_S) + 2.2 * drive ** 2);
    if (drive === 1 && !this.gateHit) {
      this.gateHit = true;
      this.#startRocking(way * 0.07);
      this.#watcher.hitGate(smash.team);
    }
    if (atGateS >= SMASH_ENDS_S) this.smash = null;
  }

  #startRocking(radians: number): void {
    this.#rock = radians;
    this.#rockS = 0;
  }

  #face(team: Team): void {
    this.turn = team;
    this.flip = -pushWay(team);
  }

  #onTrack(pos: number): number {
    return clamp(pos, -this.len, this.len);
  }
}
