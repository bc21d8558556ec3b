// Where the horses are and how they stride: one model, which the 3D and the 2D view both draw.
import { clamp } from '../../../common/numbers';
import { approach, lerp } from '../../scene/easing';
import type { State } from './state';
import { STEPS } from './state';

/** Units along the track, which scrolls past at `PACE` a second. */
export const PACE = 17;
const SPREAD = 1.7;
export const HALF = 13;
/** Between neighbouring horses across the track. */
export const LANE = 2.2;
const RUN = { baseS: 0.9, perStepS: 0.38 };
/** The lap of honour: its pace, and how far the others drop back behind the winner. */
const HONOURS = { pace: 0.42, beat: 0.62, behind: 6, apart: 2.4, z: -3 };
const GATE = { perStep: 4.5, inSight: 40 };
/** The last step is seen as so many more, or a horse that is home would stand beside one that needs the bullseye. */
const LAST_STEP = 3.5;
/** And this share of the reach is kept for who is home: far ahead of a slow field, no step more could be seen. */
const HOME = 0.2;

export class Mount {
  /** Its place on the course, fractional while it runs. */
  step = 1;
  to = 1;
  /** The effort of a run, from 0 to 1. */
  surge = 0;
  phase;
  /** Behind or ahead of the pack's middle, from -1 to 1. */
  lead = 0;
  x = 0;
  #from = 1;
  #ranS = 0;

  constructor(readonly seat: number) {
    // No two stride together.
    this.phase = (seat * 2.4) % 6;
  }

  run(to: number): void {
    this.#from = this.step;
    this.#ranS = 0;
    this.to = to;
  }

  place(step: number): void {
    this.step = this.to = this.#from = step;
    this.surge = 0;
  }

  move(dt: number, beat: number): void {
    if (this.step !== this.to) {
      this.#ranS += dt;
      const share = clamp(this.#ranS / (RUN.baseS + RUN.perStepS * (this.to - this.#from)), 0, 1);
      this.step = share === 1 ? this.to : this.#from + (this.to - this.#from) * (1 - (1 - share) ** 3);
      this.surge = Math.sin(Math.PI * share);
    } else this.surge = 0;
    this.phase += dt * beat * (10.5 + 5 * this.surge);
  }
}

export class Race {
  mounts: Mount[] = [];
  active = 0;
  scroll = 0;
  t = 0;
  /** On the setup screen, where the horses only show themselves. */
  parading = true;
  /** The winner's seat, once the race is over and a lap of honour is ridden. */
  winner: number | null = null;
  /** How far from its middle the pack may stretch, and how far apart the lanes are: as the view has room. */
  reach = HALF;
  lane = LANE;
  /** How far in front of the track's middle the view stands, and where along the track. */
  eye = Number.POSITIVE_INFINITY;
  aside = 0;
  /** From a horse's middle to its nose. */
  nose = 2.6;
  readonly onHome: ((seat: number) => void)[] = [];
  #focus = 1;
  #pace = PACE;
  /** How far the winner has come over to the stand, from 0 to 1. */
  #inside = 0;
  /** How far the finish has been left behind since the race ended. */
  #past = 0;

  /** Follows the game, into an undo as well. */
  show({ phase, runners, cur, finishers }: State, entrants: number): void {
    this.winner = phase === 'over' ? (finishers[0] ?? null) : null;
    this.parading = phase === 'setup';
    const count = this.parading ? entrants : runners.length;
    if (count !== this.mounts.length) {
      this.mounts = Array.from({ length: count }, (_, seat) => new Mount(seat));
      this.#focus = 1;
    }
    for (const mount of this.mounts) {
      const pos = this.parading ? 1 : (runners[mount.seat]?.pos ?? 1);
      if (pos > mount.to) mount.run(pos);
      else if (pos < mount.to) mount.place(pos);
    }
    this.active = this.parading ? -1 : cur;
  }

  /** A horse makes its run. */
  get running(): boolean {
    return this.mounts.some(({ step, to }) => step !== to);
  }

  /** How far ahead of the pack's middle a horse on this step is seen, as a share of the reach. */
  ahead(step: number): number {
    const home = Math.max(0, step - (STEPS - 1));
    const seen = step + (LAST_STEP - 1) * home;
    return (1 - HOME) * Math.tanh(((seen - this.#focus) * SPREAD) / Math.sqrt(HALF * this.reach)) + HOME * home;
  }

  /** Where the finish stands, before the noses of all who aren't home; null while it is out of sight. */
  get gate(): number | null {
    if (this.#past > GATE.inSight) return null;
    let toGo = STEPS - 1;
    for (const { step } of this.mounts) toGo = Math.min(toGo, STEPS - 1 - step);
    const line = (this.reach * (this.ahead(STEPS - 1) + this.ahead(STEPS))) / 2 + this.nose;
    const x = line + Math.max(0, toGo) * GATE.perStep;
    return !this.parading && x < GATE.inSight ? x - this.#past : null;
  }

  /** How far the finish is turned, in radians, to be as far from the noses in every lane. */
  get slant(): number {
    const beside = this.aside + this.nose;
    return (1 - this.#inside) * Math.atan((beside - (this.gate ?? beside)) / this.eye);
  }

  /** Across the track, the near side positive. */
  z(seat: number): number {
    const lane = (seat - (this.mounts.length - 1) / 2) * this.lane;
    return seat === this.winner ? lerp(lane, HONOURS.z, this.#inside) : lane;
  }

  /** The width that is seen of a lane, against the middle of the track: less of a near one. */
  width(seat: number): number {
    return 1 - this.z(seat) / this.eye;
  }

  /** Where in its lane a horse is seen above or below this place in the middle of the track. */
  inLane(seat: number, x: number): number {
    return this.aside + (x - this.aside) * this.width(seat);
  }

  step(dt: number): void {
    const honours = this.winner !== null;
    this.#pace = approach(this.#pace, honours ? HONOURS.pace * PACE : PACE, 0.9, dt);
    this.#inside = honours ? approach(this.#inside, 1, 1.5, dt) : 0;
    this.#past = honours ? this.#past + this.#pace * dt : 0;
    this.t += dt;
    this.scroll += this.#pace * dt;
    if (!this.mounts.length) return;
    for (const mount of this.mounts) {
      const home = mount.step >= STEPS;
      mount.move(dt, honours ? HONOURS.beat : 1);
      if (!home && mount.step >= STEPS) for (const tell of this.onHome) tell(mount.seat);
    }
    let steps = 0;
    for (const { step } of this.mounts) steps += step;
    this.#focus += (steps / this.mounts.length - this.#focus) * Math.min(1, 0.8 * dt);
    for (const mount of this.mounts) {
      // Little enough that nobody seems ahead who isn't.
      const drift = 0.03 * Math.sin(0.7 * this.t + 1.7 * mount.seat);
      mount.lead += (this.ahead(mount.step) - mount.lead) * Math.min(1, 6 * dt);
      if (honours) mount.x += (this.#behind(mount.seat) + 8 * drift - mount.x) * Math.min(1, 1.4 * dt);
      else mount.x = this.inLane(mount.seat, this.reach * (mount.lead + drift));
    }
  }

  #behind(seat: number): number {
    return seat === this.winner ? 0 : -HONOURS.behind - HONOURS.apart * (seat % 4);
  }
}
