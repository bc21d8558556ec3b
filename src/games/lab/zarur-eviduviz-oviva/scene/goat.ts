/*
 * Animates one goat from a queue of acts. leap, wait, shake and nibble only add to the queue;
 * update starts the next act, works out the pose from the time passed and writes it to nested
 * groups. When the queue is empty the goat dances, waits its turn or just breathes, depending on
 * its flags. stand throws the queue away and puts the goat down at once.
 */
import { type ColorRepresentation, Group, Mesh, MeshBasicMaterial, type Object3D, RingGeometry, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { lerp, smoothStep } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { fit } from '../../../scene/shapes';

/** Where its neck bends, for a goat one unit high. */
const NECK = new Vector3(0, 0.5, 0.13);
/**
 * Shares of a leap's time: it crouches up to 0.2, flies up to 0.78 and spends the rest recovering.
 */
const CROUCHED = 0.2;
const LANDS = 0.78;
const TURN_RATE_PER_S = 9;
const GROWTH_PER_S = 4;

interface Leap {
  height: number;
  /** Whole turns. */
  spin?: number;
  to?: Vector3;
  lands?(): void;
}

type Act = { seconds: number; starts?(): void } & (
  | ({ kind: 'leap'; from?: Vector3 } & Leap)
  | { kind: 'shake' | 'wait' }
  | { kind: 'nibble'; bites?(): void }
);

/** About the ledge, in its team's colour. */
function ring(color: ColorRepresentation, width: number): Mesh {
  // The ring is made upright, so it is laid flat first and then widened to the ledge.
  const shape = new RingGeometry(0.42, 0.5, 32).rotateX(-Math.PI / 2).scale(1.05 * width, 1, 1.2);
  return new Mesh(shape.translate(0, 0.04, 0), new MeshBasicMaterial({ color, toneMapped: false }));
}

export type Party = 'none' | 'sway' | 'leap';

/** A team's goat: it hops, shakes its head, nibbles and dances, one thing after another. */
export class Goat extends Group {
  /** Where it is going, however long it still needs. */
  ledge = 0;
  party: Party = 'none';
  /** Its team throws. */
  ready = false;
  lobby = false;
  /** Above its ledge. */
  lift = 0;
  /** Where it looks while it stands, to the viewer's right. */
  rest = 0;
  /** How large it stands there, as a share of its size. */
  share = 1;
  /** What lies on the ledge under it, and stays behind when it leaps. */
  readonly foot = new Group();
  /**
   * The body squashes and tilts, the turn inside it looks about and rises, and the neck moves the
   * head. They are nested so that these motions add up without disturbing the foot.
   */
  readonly #body = new Group();
  readonly #turn = new Group();
  readonly #neck = new Group();
  /**
   * Differs by team, so the goats do not move in step.
   */
  readonly #phase: number;
  #acts: Act[] = [];
  #act: Act | undefined;
  #elapsedS = 0;
  #landed = false;
  /**
   * What is shown at the moment; it eases towards share, as the yaw does towards the wanted one.
   */
  #share = 1;
  #yaw = 0.5;
  #wanted = 0.5;

  constructor(
    model: Object3D | undefined,
    readonly color: ColorRepresentation,
    readonly size: number,
    team: number,
    ledgeWidth: number,
  ) {
    super();
    this.#phase = 1.7 * team;
    this.foot.add(ring(color, ledgeWidth));
    this.add(this.#body, this.foot);
    this.#body.add(this.#turn);
    // Without a model only the ring is there, but the queue still runs and calls back.
    if (!model) return;
    const figure = fit(model, size, { along: 'y' });
    new Tint(color, 0.12).applyTo(figure);
    this.#turn.add(figure);
    const head = figure.getObjectByName('head');
    this.#neck.position.copy(NECK).multiplyScalar(size);
    this.#turn.add(this.#neck);
    this.#turn.updateMatrixWorld(true);
    // attach keeps the head where it is while changing its parent, so from now on it nods about
    // the neck.
    if (head) this.#neck.attach(head);
  }

  get busy(): boolean {
    return !!this.#act || this.#acts.length > 0;
  }

  /** Stands there at once. */
  stand(at: Vector3, ledge: number, rest: number): void {
    // Acts dropped here never call lands or bites. The share has to be set beforehand, as it is
    // taken over without easing.
    this.#acts = [];
    this.#act = undefined;
    this.position.copy(at);
    this.ledge = ledge;
    this.#yaw = this.#wanted = this.rest = rest;
    this.party = 'none';
    this.#share = this.share;
  }

  leap(seconds: number, leap: Leap): this {
    return this.#then({ kind: 'leap', seconds, ...leap });
  }

  wait(seconds: number): this {
    return this.#then({ kind: 'wait', seconds });
  }

  shake(seconds: number, starts: () => void): this {
    return this.#then({ kind: 'shake', seconds, starts });
  }

  nibble(seconds: number, bites: () => void): this {
    return this.#then({ kind: 'nibble', seconds, bites });
  }

  update(dt: number, t: number): void {
    // An act starts at the next update, not when it is queued.
    if (!this.#act) this.#begin();
    let [stretch, lift, roll, pitch, spin, headTurn] = [1, 0, 0, 0, 0, 0];
    let nod = 0.05 * Math.sin(1.3 * t + this.#phase);
    const act = this.#act;
    this.foot.visible = true;
    if (act) {
      this.#elapsedS += dt;
      const u = clamp(this.#elapsedS / act.seconds, 0, 1);
      if (act.kind === 'leap') {
        const { from, to } = act;
        // The part of the flight done, 0 on take-off and 1 on landing: at u = 0.49 it is 0.5.
        const m = clamp((u - CROUCHED) / (LANDS - CROUCHED), 0, 1);
        // Between two ledges the ring is hidden, or it would fly along with the goat.
        this.foot.visible = !to || m === 0 || m === 1;
        // Faster at first: halfway through the flight the goat has covered 0.59 of the way.
        if (from && to) this.position.lerpVectors(from, to, 0.35 * m * (2 - m) + 0.65 * m);
        // Sinks to 0.74 of its height before it jumps.
        if (u < CROUCHED) stretch = 1 - 0.26 * Math.sin((u / CROUCHED) * (Math.PI / 2));
        else if (u < LANDS) {
          const arc = Math.sin(m * Math.PI);
          lift = act.height * arc * (to ? 1 - 0.3 * m : 1);
          stretch = 1 + 0.16 * arc;
          pitch = -0.3 * Math.cos(m * Math.PI) * (to ? 1 : 0.3);
          spin = 2 * Math.PI * (act.spin ?? 0) * smoothStep(m);
        } else {
          const rest = (u - LANDS) / (1 - LANDS);
          stretch = 1 - 0.3 * (1 - rest) * Math.cos(1.5 * Math.PI * rest);
          // The last phase spans several frames, so the mark makes sure that lands is called once.
          if (!this.#landed) {
            this.#landed = true;
            act.lands?.();
          }
        }
      } else if (act.kind === 'shake') {
        const m = Math.sin(u * Math.PI);
        headTurn = 0.62 * m * Math.sin(6 * Math.PI * u);
        roll = -0.05 * m * Math.sin(6 * Math.PI * u);
        nod = -0.08 * m;
      } else if (act.kind === 'nibble') {
        const m = smoothStep(4 * u) * smoothStep(4 * (1 - u));
        // The head stays down in the middle of the act and chews with a quick small tremble.
        nod = 0.95 * m + 0.06 * m * Math.sin(30 * u);
        pitch = 0.16 * m;
        if (u > 0.35 && !this.#landed) {
          this.#landed = true;
          act.bites?.();
        }
      }
      // A landing may have given it something else to do.
      if (this.#elapsedS >= act.seconds && this.#act === act) {
        this.#act = undefined;
        // Only an empty queue turns the goat back to its resting look, so it does not swing round
        // between the hops of one climb.
        if (!this.#acts.length) this.#wanted = this.rest;
      }
    } else if (this.party !== 'none') {
      const wins = this.party === 'leap';
      const beat = 0.5 * (wins ? 5.2 : 4.2) * t + this.#phase;
      const bounce = Math.abs(Math.sin(beat));
      lift = wins ? bounce : 0.4 * bounce;
      stretch = 1 + 0.12 * bounce - 0.16 * (1 - bounce) ** 6;
      roll = 0.16 * Math.sin(beat);
      this.#wanted = wins ? 0.9 * Math.sin(1.4 * t + this.#phase) : this.rest / 2;
      headTurn = 0.2 * Math.sin(3 * t + this.#phase);
    } else if (this.ready) {
      stretch = 1 + 0.045 * Math.sin(6 * t + this.#phase);
      lift = 0.14 * Math.abs(Math.sin(3 * t + this.#phase)) ** 3;
      headTurn = 0.18 * Math.sin(1.1 * t);
    } else {
      stretch = 1 + 0.02 * Math.sin(2.6 * t + this.#phase);
      if (this.lobby) headTurn = 0.3 * Math.sin(0.8 * t + 2 * this.#phase);
    }
    // The step is capped at 1, so a long frame reaches the wanted angle but does not overshoot it.
    this.#yaw = lerp(this.#yaw, this.#wanted, Math.min(1, TURN_RATE_PER_S * dt));
    // Published for the pointer, which has to rise with the goat.
    this.lift = lift;
    this.#turn.rotation.y = this.#yaw + spin;
    this.#turn.position.y = lift;
    this.#share = lerp(this.#share, this.share, Math.min(1, GROWTH_PER_S * dt));
    // Width and depth shrink by the root of the stretch, which keeps the volume: squashed to 0.74,
    // the goat is about 1.16 times as wide.
    const across = this.#share / Math.sqrt(stretch);
    this.#body.scale.set(across, this.#share * stretch, across);
    this.#body.rotation.set(pitch, 0, roll);
    this.#neck.rotation.set(nod, headTurn, 0);
  }

  #then(act: Act): this {
    this.#acts.push(act);
    return this;
  }

  #begin(): void {
    const act = this.#acts.shift();
    if (!act) return;
    this.#act = act;
    this.#elapsedS = 0;
    this.#landed = false;
    act.starts?.();
    if (act.kind === 'leap' && act.to) {
      // Taken now and not when the leap was queued, because earlier leaps may have moved the goat
      // in between.
      act.from = this.position.clone();
      const aside = act.to.x - act.from.x;
      // Hops almost straight up keep the present direction.
      if (Math.abs(aside) > 0.15) this.#wanted = 0.95 * Math.sign(aside);
    }
    // Turned towards the middle of the mountain and nearly to the front, so the head can be seen.
    if (act.kind === 'shake' || act.kind === 'nibble') this.#wanted = this.position.x < 0 ? 0.25 : -0.25;
  }
}
