/*
 * Moves and draws one player's engine, which is off the scene, on a line or waiting in the siding.
 * `run`, `wait` and `finish` go through `#reset` and then set the place. From there `update` does
 * the work of each frame: the driver, then `#idle` or `#drive`, then the lamps and `#blow`, which
 * sends smoke and sparks to the `Steam` it was given. On a line a spring pulls `distance` towards
 * `target`, and position, heading and rods follow from that distance and from how far a crossing
 * has got.
 */
import { BoxGeometry, Group, Mesh, MeshLambertMaterial, type Object3D, type Sprite, Vector3 } from 'three';
import { cutName } from '../../../../common/names';
import { clamp } from '../../../../common/numbers';
import { approach, happens, randomIn, smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Tint } from '../../../scene/materials';
import { card, fittedText, heavyText, Painting, plate } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { tryRigCharacter } from '../../../scene/rig/builder';
import { shadowed } from '../../../scene/shapes';
import type { Line } from '../state';
import { TRACKS } from '../view';
import { pointOn, RAIL_Y, waitingAt } from './layout';
import { PUFFS, SPARKS, type Steam } from './steam';

type Place = 'off' | 'line' | 'siding';

/** Of a name on its boards, where it gets smaller the longer it is. */
const MOST_LETTERS = 12;
/**
 * Stiffness of the pull towards `target`: the softer one lets an engine gather way slowly as it
 * leaves.
 */
const SPRING = { near: 7, leaving: 2.2 };
const TOP_SPEED = 34;
/**
 * Past this distance a leaving train is hidden. Its target of -40 lies far beyond, so the spring
 * has not yet braked it when it goes.
 */
const GONE = -9;
const SMALL = 0.7;
const CHIMNEY = new Vector3(0, 3.3, 2.5);
const LAMPS = [
  [0, 2.62],
  [-0.7, 1.2],
  [0.7, 1.2],
] as const;
/** On the footplate beside the boiler, where we can see him. */
const DRIVER = { at: new Vector3(0.98, 1.06, 0.2), size: 1.08, ahead: -Math.PI / 2 };
const CRANK = 0.17;

/**
 * Scratch vectors shared by all trains, to save making new ones in each frame. Their values hold
 * only until the next use.
 */
const here = new Vector3();
const there = new Vector3();
const ahead = new Vector3();
const spot = new Vector3();

/** A player's engine. Distances count down as it comes towards us. */
export class Train extends Group {
  place: Place = 'off';
  /** Where it is bound for. */
  target = 90;
  distance = 90;
  speed = 0;
  leaving = false;
  flare = 0;
  /**
   * This and the next two are seconds left of an effect; `#blow` counts them down to 0.
   */
  plumeS = 0;
  sparksS = 0;
  brakesS = 0;
  party = false;
  readonly #body = new Group();
  readonly #rods: Object3D | undefined;
  readonly #rodsAt = new Vector3();
  readonly #lamps: readonly Sprite[];
  readonly #label: Sprite;
  readonly #sign = new Painting(384, 112);
  readonly #driver: Actor | undefined;
  #from: Line = 20;
  #to: Line = 20;
  /** The share of the way from one line to the other. */
  #crossed = 1;
  #crossS = 1;
  #lean = 0;
  #smokeS = 0;
  #grown = 1;
  #lurch = 0;

  constructor(
    readonly seat: number,
    readonly color: string,
    readonly driver: string,
    models: ReadonlyMap<string, Object3D>,
    private readonly steam: Steam,
  ) {
    super();
    // A clone, because each train tints and moves its own. Without the model a plain box in the
    // player's colour stands in, and there are no rods to turn.
    const engine = models.get('engine')?.clone();
    if (engine) new Tint(color, 0.2).applyTo(engine);
    const box = new Mesh(
      new BoxGeometry(2, 2.6, 7).translate(0, 1.4, 0),
      new MeshLambertMaterial({ color, emissive: color, emissiveIntensity: 0.15 }),
    );
    this.#rods = engine?.getObjectByName('rods');
    // The rods' place at rest, around which `#drive` swings them.
    if (this.#rods) this.#rodsAt.copy(this.#rods.position);
    this.#lamps = LAMPS.map(([x, y], index) => {
      const lamp = glow('#ffe9b0', 1);
      lamp.position.set(x, y, index ? 3.3 : 3.2);
      return lamp;
    });
    const board = plate(this.#nameBoard(), 0.44);
    board.position.set(0, 2.05, 3.1);
    board.material.fog = false;
    this.#body.add(shadowed(engine ?? box), board, ...this.#lamps);
    const character = tryRigCharacter(models.get('driver'), 0);
    if (character) {
      character.ring.visible = false;
      new Tint(color, 0.12).applyTo(character.mesh);
      this.#driver = new Actor(character, DRIVER.size).stand(DRIVER.at, DRIVER.ahead);
      this.#body.add(this.#driver);
    }
    this.#label = card(this.#sign, 1.15, true);
    this.#label.visible = false;
    // The label hangs on the train and not on `#body`, so it does not rock with the engine.
    this.add(this.#body, this.#label);
    this.visible = false;
  }

  #nameBoard(): Painting {
    const name = cutName(this.driver, MOST_LETTERS).toUpperCase();
    return new Painting(288, 80).paint((pen) => {
      pen.fillStyle = '#171a26';
      pen.beginPath();
      pen.roundRect(0, 0, 288, 80, 18);
      pen.fill();
      pen.fillStyle = '#fff4d6';
      pen.beginPath();
      pen.roundRect(7, 7, 274, 66, 13);
      pen.fill();
      fittedText(pen, name, 144, 43, { px: 56, width: 246, fill: '#171a26', outline: false });
    });
  }

  show(miles: number): void {
    const name = cutName(this.driver, MOST_LETTERS);
    this.#sign.show(`${miles}`, (pen, width, height) => {
      pen.fillStyle = this.color;
      pen.beginPath();
      pen.roundRect(2, 2, width - 4, height - 4, 28);
      pen.fill();
      pen.fillStyle = '#14162a';
      pen.beginPath();
      pen.roundRect(9, 9, width - 18, height - 18, 22);
      pen.fill();
      fittedText(pen, name, 130, height / 2 + 3, { px: 48, width: 210, fill: '#fff', outline: false });
      heavyText(pen, String(miles), width - 72, height / 2 + 3, 62, this.color, false);
    });
  }

  /** For pictures on a clear ground. */
  putOutLamps(): void {
    for (const lamp of this.#lamps) lamp.visible = false;
  }

  act(name: string, seconds?: number): void {
    this.#driver?.act(name, seconds);
  }

  cheer(seconds: number): void {
    if (this.#driver) this.#driver.character.cheerT = seconds;
  }

  hide(): void {
    this.place = 'off';
    this.visible = false;
  }

  /** On a line at once, bound for `target`. */
  run(line: Line, distance: number, target = distance, speed = 0): void {
    // The reset comes first, as it sets the speed to 0. With the default `target` the spring has
    // nothing to pull, and the train stands still unless it is given a speed.
    this.#reset('line');
    Object.assign(this, { distance, target, speed });
    this.#from = this.#to = line;
    this.#label.visible = false;
    // A step of no time puts the train in its place at once, before the next frame.
    this.update(0, 0);
  }

  /** Among the trains that wait; `at` counts from the front. */
  wait(at: number, instant: boolean): void {
    // Has to be read before `#reset`, which overwrites both `place` and `#grown`. A train that is
    // new to the siding grows from 0, and one that already waits there keeps its full size as it
    // moves up.
    const grown = instant || this.place === 'siding' ? 1 : 0;
    this.#reset('siding');
    this.#grown = grown;
    this.#stand(at);
  }

  /** The end of the journey: on a line, or beside them. */
  finish(line: Line | null, distance: number, target: number): void {
    this.#reset(line ? 'line' : 'siding');
    // Rolls in at 10 towards us. In the siding these values move nothing, because `#idle` does not
    // read them.
    Object.assign(this, { distance, target, speed: -10 });
    if (line) this.#from = this.#to = line;
    else this.#stand(0);
    // On the lines, only the winner's has room.
    this.#label.visible = false;
  }

  /**
   * Comes after `finish`, which would clear the party and the plume and hide the label again.
   */
  win(): void {
    this.party = this.#label.visible = true;
    this.plumeS = 4;
    this.cheer(Number.POSITIVE_INFINITY);
  }

  #stand(at: number): void {
    const { place, yaw } = waitingAt(at);
    this.position.copy(place);
    this.rotation.y = yaw;
  }

  #reset(place: Place): void {
    Object.assign(this, { place, visible: true, leaving: false, party: false });
    this.speed = this.flare = this.plumeS = this.sparksS = this.brakesS = this.#lean = this.#lurch = 0;
    this.#crossed = this.#grown = 1;
    this.#driver?.stand(DRIVER.at, DRIVER.ahead);
  }

  /** Over the points, from whichever line it is nearer to. */
  switchTo(line: Line): void {
    this.#from = this.#crossed < 0.5 ? this.#from : this.#to;
    this.#to = line;
    this.#crossed = 0;
    // The further apart the lines lie, the longer it takes: 0.95 s to a neighbour, 1.2 s from 19
    // to 18, which have 20 between them. The sparks fly for just as long.
    this.#crossS = 0.7 + 0.25 * Math.abs(TRACKS.indexOf(this.#from) - TRACKS.indexOf(line));
    this.sparksS = this.#crossS;
  }

  /** Towards the line that has just closed, and back. */
  lurch(side: number): void {
    this.#lurch = side;
  }

  leave(): void {
    this.leaving = true;
    this.target = -40;
  }

  /**
   * Returns the shared `spot`, which the next chimney or wheel spark overwrites. Copy it to keep
   * it.
   */
  get chimney(): Vector3 {
    return this.#body.localToWorld(spot.copy(CHIMNEY));
  }

  /** Who waits carries a label where the picture is `wide` enough for it. */
  update(t: number, dt: number, wide = true): void {
    if (!this.visible) return;
    this.#driver?.update(dt, t);
    if (this.place === 'siding') this.#idle(t, dt, wide);
    else this.#drive(t, dt);
    // Asked again because `#drive` may just have hidden a train that has left; it then blows no
    // more smoke.
    if (!this.visible) return;
    for (const [index, lamp] of this.#lamps.entries()) {
      lamp.material.opacity = this.place === 'siding' ? 0.4 : 0.65;
      lamp.scale.setScalar((index ? 0.8 : 1.3) * (1 + 0.9 * this.flare));
    }
    // Fades by the same share per second at any frame rate, to about half in 1.2 s.
    this.flare *= Math.exp(-0.6 * dt);
    this.#blow(dt);
  }

  #idle(t: number, dt: number, wide: boolean): void {
    this.#grown = Math.min(1, this.#grown + 2.5 * dt);
    // Full size is reached after 0.4 s. The floor of 0.001 avoids a scale of 0, which has no
    // inverse matrix.
    this.scale.setScalar(Math.max(0.001, SMALL * smoothStep(this.#grown)));
    this.#body.rotation.set(0, 0, 0);
    this.#body.position.y = RAIL_Y + 0.015 * Math.abs(Math.sin(2 * t + this.seat));
    this.#label.visible = wide;
    // The further off, the higher: so none hides another.
    this.#label.position.y = 4.1 - 0.06 * this.position.z;
    this.#label.scale.set(4.3, 1.25, 1);
  }

  #drive(t: number, dt: number): void {
    this.scale.setScalar(1);
    const stiff = this.leaving ? SPRING.leaving : SPRING.near;
    // With a damping of twice the root of the stiffness, a train from rest settles on its target
    // without swinging past. At distance 20 with target 10, a step of 0.01 s gives a speed of -0.7
    // and a distance of 19.993.
    this.speed += (stiff * (this.target - this.distance) - 2 * Math.sqrt(stiff) * this.speed) * dt;
    if (this.leaving) this.speed = Math.max(this.speed, -TOP_SPEED);
    this.distance += this.speed * dt;
    if (this.leaving && this.distance < GONE) {
      this.hide();
      return;
    }
    this.#crossed = Math.min(1, this.#crossed + dt / this.#crossS);
    const share = smoothStep(this.#crossed);
    // Both lines are sampled at the same distance and blended. `there` serves twice, so this blend
    // must be done before the next one starts. `ahead` lies one unit nearer to us and gives the
    // heading.
    pointOn(this.#from, this.distance, here).lerp(pointOn(this.#to, this.distance, there), share);
    pointOn(this.#from, this.distance - 1, ahead).lerp(pointOn(this.#to, this.distance - 1, there), share);
    // 0 at both ends of a crossing and largest in the middle, with the sign of its direction, so
    // the engine turns and leans into it and straightens again.
    const side = Math.sin(Math.PI * this.#crossed) * Math.sign(TRACKS.indexOf(this.#to) - TRACKS.indexOf(this.#from));
    this.#lurch = approach(this.#lurch, 0, 2.4, dt);
    // Starts without a jump: at a lurch of 1 the sine is 0, at 0.5 the pull is 0.5 and moves the
    // train by 0.45, and then it dies away with the lurch.
    const pull = this.#lurch * Math.sin(Math.PI * Math.min(1, Math.abs(this.#lurch)));
    this.position.set(here.x + 0.9 * pull, 0, here.z);
    this.rotation.y = Math.atan2(ahead.x - here.x, ahead.z - here.z) + 0.2 * side + 0.14 * pull;
    this.#lean = approach(this.#lean, -0.12 * side - 0.1 * pull, 8, dt);
    const fast = Math.abs(this.speed);
    const { rotation, position } = this.#body;
    rotation.z = this.#lean + 0.005 * (1 + 0.3 * Math.min(fast, 12)) * Math.sin(9 * t + this.seat);
    // Braking tips the engine by up to 0.035, which fades over the last second of `brakesS`.
    // Otherwise the tilt follows the speed and is full from 5 on.
    rotation.x = this.brakesS > 0 ? 0.035 * Math.min(1, this.brakesS) : clamp(0.004 * this.speed, -0.02, 0.02);
    position.y = RAIL_Y + 0.012 * (0.5 + 0.3 * Math.min(fast, 12)) * Math.abs(Math.sin(11 * t + this.seat));
    // The angle of wheels with a radius of 0.5, one turn in about 3.14 units. As it comes from the
    // distance and not from time, the rods stop when the train does.
    const turn = this.distance / 0.5;
    this.#rods?.position.set(
      this.#rodsAt.x,
      this.#rodsAt.y + CRANK * Math.sin(turn),
      this.#rodsAt.z + CRANK * Math.cos(turn),
    );
    this.#label.position.y = 4.4;
    this.#label.scale.set(3.26, 0.95, 1);
  }

  #blow(dt: number): void {
    this.plumeS = Math.max(0, this.plumeS - dt);
    this.sparksS = Math.max(0, this.sparksS - dt);
    this.brakesS = Math.max(0, this.brakesS - dt);
    // At most one puff a frame: every 0.05 s in a plume, 0.1 s when moving, 0.5 s at rest. In the
    // siding the timer runs on, but nothing is blown.
    this.#smokeS -= dt;
    if (this.#smokeS <= 0) {
      const busy = this.plumeS > 0 || Math.abs(this.speed) > 2;
      this.#smokeS = this.plumeS > 0 ? 0.05 : busy ? 0.1 : 0.5;
      const kind = this.plumeS > 0 ? PUFFS.plume : busy ? PUFFS.chuff : PUFFS.idle;
      if (this.place !== 'siding') this.steam.puff(kind, 1, this.chimney);
    }
    const grinds = this.sparksS > 0 || this.brakesS > 0;
    if (!grinds || !happens(60, dt)) return;
    for (const side of [-1, 1]) {
      // At the wheels of either side, somewhere along the engine.
      spot.set(0.62 * side, 0.3, randomIn(-2, 2.8));
      this.steam.spark(SPARKS.wheels, 3, this.localToWorld(spot));
    }
  }
}
