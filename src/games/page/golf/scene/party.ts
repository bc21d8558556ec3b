// The players on the course: one at the ball, the others round the green, and all at the pin in the end.
import { BoxGeometry, CylinderGeometry, Group, Mesh, MeshLambertMaterial, type Object3D, Vector3 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { goldCup } from '../../../scene/cup';
import { lerp } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { Tint } from '../../../scene/materials';
import { blobShadow } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import { hold } from '../../../scene/rig/hands';
import { type Course, GREEN, SHIRTS, SHOT_S, type Spot } from '../course';
import type { Rel } from '../state';

const MOST = 5;
/** Against a person's own height, so that they match the flag and the balls. */
const SIZE = 1.7;
const GLOW = 0.14;
/** From the ball to the feet of whoever plays it, who looks over it at right angles to the shot. */
const STANCE = { x: -1.45, z: 0.1, yaw: 0 };
const TO_CAMERA = -Math.PI / 2;
/** Since the dart: the club is up, meets the ball, has swung through; then they watch, and show what they think of it. */
const SWING = { upS: 0.09, hitS: 0.18, throughS: 0.42, watchesS: 0.95, reactsS: 2.35 };
const ANGLES = { up: -1.9, through: 2 };
const WALK_S = 0.9;
const HOP = 0.28;

function club(): Mesh {
  const shaft = painted(new CylinderGeometry(0.012, 0.016, 0.86, 6).translate(0, -0.4, 0), '#d8dde4', '#2b2f38');
  const head = painted(new BoxGeometry(0.05, 0.07, 0.16).translate(0, -0.84, 0.05), '#f4f6fa', '#9aa3b2');
  return new Mesh(mergeGeometries([shaft, head]), new MeshLambertMaterial({ vertexColors: true }));
}

/** Where the others stand to applaud, from the pin: by the one who has won, or by several. */
const BESIDE = { one: [2.4, -2.8, 3.6, -3.9], several: [2.7, -2.7, 0.1, 4] };

class Golfer extends Actor {
  /** At the ball, club down. */
  plays = false;
  hops = false;
  #swingS = Number.POSITIVE_INFINITY;
  readonly #club = club();
  readonly #cup = goldCup(0.5);

  constructor(model: Object3D, seat: number) {
    const character = buildRigCharacter(model, seat);
    super(character, SIZE);
    new Tint(at(SHIRTS, seat), GLOW).applyTo(character.mesh);
    character.ring.visible = false;
    // Held by its foot in a raised hand.
    this.#cup.rotation.x = Math.PI;
    hold(character, 1, this.#club);
    hold(character, 1, this.#cup);
    this.add(blobShadow(1.1, 0.9));
  }

  swing(): void {
    this.plays = true;
    this.#swingS = 0;
  }

  award(cup: boolean): void {
    this.#cup.visible = cup;
  }

  override update(dt: number, t: number): void {
    this.#swingS += dt;
    this.character.golf = this.plays ? this.#angle(t) : null;
    this.#club.visible = this.plays;
    super.update(dt, t);
    this.position.y = this.hops ? HOP * Math.abs(Math.sin(4.6 * t + this.character.seed)) : 0;
  }

  #angle(t: number): number {
    const s = this.#swingS;
    const { upS, hitS, throughS, watchesS } = SWING;
    if (s < upS) return lerp(0, ANGLES.up, s / upS);
    if (s < hitS) return lerp(ANGLES.up, 0, (s - upS) / (hitS - upS));
    if (s < throughS) return lerp(0, ANGLES.through, (s - hitS) / (throughS - hitS));
    return s < watchesS ? ANGLES.through : 0.07 * Math.sin(2.4 * t);
  }
}

export class Party extends Group {
  readonly #golfers: readonly Golfer[];
  #hole = -1;
  #teeing = true;
  #players = 0;
  #ended = false;
  /** The seat at the ball, and the shot that its player has swung at and shown a feeling about. */
  #atBall = 0;
  #shot = 0;
  #reacted = 0;
  readonly #spot = new Vector3();

  constructor(
    models: ReadonlyMap<string, Object3D>,
    private readonly course: Course,
  ) {
    super();
    this.#golfers = range(0, MOST - 1).map((seat) => {
      const model = models.get(seat % 2 ? 'rival' : 'golfer');
      if (!model) throw new Error('No golfer');
      return new Golfer(model, seat);
    });
    this.add(...this.#golfers);
  }

  get atBall(): Object3D | undefined {
    return this.course.players && !this.#ended ? this.#golfers[this.#atBall] : undefined;
  }

  step(dt: number, t: number): void {
    const { hole, teeing, players, winners, count } = this.course;
    const ended = winners.length > 0;
    const elsewhere = hole.index !== this.#hole || players !== this.#players || ended !== this.#ended;
    // Back to the tee, or back in time.
    if (elsewhere || (teeing && !this.#teeing) || count < this.#shot) this.#gather();
    else if (!ended && players) this.#play();
    this.#teeing = teeing;
    for (const golfer of this.#golfers) if (golfer.visible) golfer.update(dt, t);
  }

  /** Everybody to their places, at once. */
  #gather(): void {
    const { hole, players, winners, up, count } = this.course;
    this.#hole = hole.index;
    this.#players = players;
    this.#ended = winners.length > 0;
    this.#atBall = up;
    this.#shot = this.#reacted = count;
    for (const [seat, golfer] of this.#golfers.entries()) {
      golfer.visible = seat < players;
      golfer.plays = false;
      golfer.award(false);
      golfer.hops = false;
      golfer.stop().act('idle');
      if (this.#ended) this.#celebrate(golfer, seat);
      else if (seat === up) this.#address(golfer);
      else this.#wait(golfer, seat);
    }
  }

  #play(): void {
    const { count, atBall, shotS, shotRel } = this.course;
    if (atBall !== this.#atBall) this.#change(atBall, count > this.#shot);
    const golfer = at(this.#golfers, atBall);
    if (count > this.#shot) {
      this.#shot = count;
      // From where the ball was, which the next one may no longer be.
      this.#address(golfer, this.course.shotFrom);
      golfer.swing();
    } else if (this.#reacted < count && shotS > SWING.watchesS) {
      if (golfer.plays) {
        golfer.plays = false;
        golfer.act('look', SWING.reactsS - SWING.watchesS);
        if (this.course.shotFrom !== this.course.ballAt) {
          for (const [seat, other] of this.#golfers.entries()) if (other !== golfer) this.#wait(other, seat);
          this.#enter(golfer);
        }
      }
      if (shotS > SWING.reactsS) this.#react(golfer, shotRel);
    } else if (shotS > SHOT_S && !golfer.plays && !golfer.busy) this.#address(golfer);
  }

  #react(golfer: Golfer, rel: Rel): void {
    this.#reacted = this.course.count;
    if (rel < 0) golfer.character.cheerT = 1.1;
    else golfer.act(rel === 2 ? 'slump' : 'pump', 1.1);
    if (rel < 0) for (const other of this.#golfers) if (other !== golfer) other.act('clap', 1.5);
  }

  /** One leaves the ball to the next, who comes in from beside the camera: the pond may lie further on. */
  #change(seat: number, atOnce: boolean): void {
    const last = at(this.#golfers, this.#atBall);
    const leaver = this.#atBall;
    this.#atBall = seat;
    last.plays = false;
    const { x, z } = this.course.ballAt;
    if (atOnce) this.#wait(last.stop(), leaver);
    else {
      last
        .stop()
        .run(new Vector3(x - 4, 0, z + 8), { seconds: WALK_S })
        .call(() => this.#wait(last, leaver));
      this.#enter(at(this.#golfers, seat));
    }
  }

  #enter(golfer: Golfer): void {
    const { x, z } = this.course.ballAt;
    golfer.stand(new Vector3(x - 6, 0, z + 6), 0);
    golfer.run(new Vector3(x + STANCE.x, 0, z + STANCE.z), { seconds: WALK_S });
  }

  #address(golfer: Golfer, { x, z }: Spot = this.course.ballAt): void {
    golfer.stand(this.#spot.set(x + STANCE.x, 0, z + STANCE.z), STANCE.yaw);
    golfer.plays = true;
  }

  #wait(golfer: Golfer, seat: number): void {
    const { teeing, players, hole } = this.course;
    if (teeing) this.#spot.set(2.5 + 0.65 * seat, 0, 0.2 - 1.7 * seat);
    else this.#spot.set(hole.green.x + 2.3 * (seat - (players - 1) / 2), 0, hole.green.z - GREEN.fringe - 0.9);
    golfer.stand(this.#spot, teeing ? Math.PI : TO_CAMERA);
  }

  #celebrate(golfer: Golfer, seat: number): void {
    const { winners, players, hole } = this.course;
    const { x, z } = hole.pin;
    const place = winners.indexOf(seat);
    if (place >= 0) {
      const last = winners.length - 1;
      const aside = last ? Math.min(2, 3.6 / last) * (place - last / 2) : -1.15;
      golfer.stand(this.#spot.set(x + aside, 0, z + 1.4 - (last > 2 ? 1.6 * (place % 2) : 0)), TO_CAMERA);
      golfer.award(winners.length === 1);
      golfer.act(winners.length === 1 ? 'out' : 'six');
      golfer.hops = true;
    } else {
      const rank = range(0, players - 1).filter((other) => other < seat && !winners.includes(other)).length;
      const beside = winners.length > 1 ? BESIDE.several : BESIDE.one;
      golfer.stand(this.#spot.set(x + at(beside, rank), 0, z - 1.1 - 0.4 * rank), TO_CAMERA);
      golfer.act('clap');
    }
  }
}
