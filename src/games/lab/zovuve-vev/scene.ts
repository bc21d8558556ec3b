/*
 * Draws the harbour scene and plays the game's moments in it. Setters put the scene straight into
 * a state, going through `#reset`; moments start something moving and answer their length in
 * milliseconds, while sparks or the clock call `lands` later, when the light arrives. Between
 * calls, `animate` runs each frame, letting the timers `#nightS`, `#backS` and `#awayS` run down
 * and passing the tower's light on to water, sky and boats. The sounds and other reactions are
 * left to the caller, who hears of them through the callbacks in `BeaconCalls`.
 */
import { Color, DirectionalLight, HemisphereLight, Vector3 } from 'three';
import { clamp, range } from '../../../common/numbers';
import { backdrop } from '../../scene/backdrop';
import { approach, happens, lerp, luck, randomAround, randomIn } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { keyLight } from '../../scene/lights';
import { Effects } from '../../scene/sea/effects';
import { SeaGull } from '../../scene/sea-gull';
import { shadowed } from '../../scene/shapes';
import { BOATS } from './logic';
import { Boat, SAIL_S } from './scene/boat';
import {
  GLOW,
  HAZE,
  LAMP,
  LOW_SEAL,
  LOW_SIGN,
  MEDAL_PAINT,
  ROCK_SEAL,
  SEA_SIGN,
  SEAL,
  SIGN,
  TOWER,
  wallAt,
} from './scene/layout';
import { Lighthouse } from './scene/lighthouse';
import type { HarbourMoments, Lands } from './scene/moments';
import { RuleBoard } from './scene/rule-board';
import { Skipper } from './scene/skipper';
import { Sparks } from './scene/sparks';
import { Water } from './scene/water';
import type { Medal } from './state';

/**
 * What the scene calls out, with the arguments of each call. Boats are numbered from 1 here,
 * though `Boat.index` starts at 0.
 */
type BeaconCalls = {
  onBell: [];
  onBeam: [];
  onSpark: [];
  onOuterBull: [];
  onStormBull: [];
  onNoLight: [];
  onFullBeam: [];
  onBoatSail: [boat: number];
  onBoatHome: [boat: number];
  onMedal: [medal: Medal];
  onParty: [];
};

const SKY_PICTURE = 'backdrop.webp';
const EXPOSURE = 1.05;
const SETTING: Setting = {
  base: './zovuve-vev-assets/',
  models: ['harbour', 'lighthouse', 'lanternboat', 'skipperseal'],
  pictures: [SKY_PICTURE],
  exposure: EXPOSURE,
  haze: HAZE,
  fog: { near: 30, far: 110 },
  lens: { fov: 39, near: 0.1, far: 320, rate: 2, minAspect: 1.72, minUprightAspect: 1.06 },
};
const FIREWORKS = ['#ffd05a', '#ff6a6a', '#6ad0ff', '#ffffff', '#7dff9a'];
/** How dark it gets around a beam. */
const NIGHT = 0.5;
/** So much wider than high, as on a phone on its side, a room shows the tower and the boats alone. */
const LOW_ROOM = 2.6;
const EMBER = { color: 0xffd88a, speed: 0.1, lifeS: 2.5, size: 0.14, gravity: 0.06, drag: 0.3 };
const LANTERN = {
  color: 0xffd88a,
  speed: 0.3,
  lifeS: 1.2,
  size: 0.2,
  gravity: -0.3,
  drag: 1,
  upSpeed: 0.5,
  jitter: 0.3,
};
const CONFETTI = { speed: 0.5, lifeS: 1.4, size: 0.24, gravity: -1.5, drag: 0.8, upSpeed: 1.4 };
const WAKE = { color: 0xcfd8ff, speed: 0.3, size: 0.34, lifeS: 1.1, spread: 0.3, growth: 1.2, opacity: 0.4, up: 0 };

/**
 * One scratch vector for the whole module, overwritten at each use. Don't count on its value after
 * calling another method that may use it.
 */
const at = new Vector3();

/** A harbour at dusk, whose lighthouse shines as far as a class's darts have filled it. */
export class BeaconScene extends GameScene<BeaconCalls> implements HarbourMoments {
  readonly #water = new Water();
  readonly #tower: Lighthouse;
  readonly #board = new RuleBoard();
  readonly #skipper: Skipper;
  readonly #boats: readonly Boat[];
  readonly #gulls = range(0, 3).map(() => new SeaGull());
  readonly #effects: Effects;
  readonly #sparks: Sparks;
  /**
   * Swapped for the backdrop's own material colour once there is a picture, so that scaling it in
   * `animate` dims the sky. Without a picture this stray colour takes the scaling, and no check is
   * needed there.
   */
  #sky = new Color();
  readonly #hemisphere = new HemisphereLight('#b7a4ea', '#4a2c50', 1.9);
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /**
   * Never empty, since `setTeams` ignores an empty list; `#send` takes a remainder by its length.
   */
  #colors: readonly string[] = [GLOW];
  #team = 0;
  /**
   * Needs values from the start, because the constructor ends in `lobby`, which reads the silver
   * goal before `setGoals` can be called.
   */
  #goals: Record<Medal, number> = { bronze: 48, silver: 72, gold: 96 };
  #record = false;
  /** The camera stands back, or looks after a boat, for so long. */
  #backS = 0;
  #awayS = 0;
  /**
   * How far the gulls have come down, eased between 0 and 1.
   */
  #swoop = 0;
  /** The harbour holds its breath: it gets dark for so long, that a beam may shine. */
  #nightS = 0;
  /**
   * The darkness in use, from 0 to 1, which follows `#nightS` softly instead of jumping.
   */
  #night = 0;

  constructor(stage: Stage<BeaconCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    this.#effects = new Effects(!!options.light);
    this.#effects.puffs.daylight.set('#e8c4e0');
    this.#tower = new Lighthouse(models.get('lighthouse'));
    this.#skipper = new Skipper(models.get('skipperseal'));
    this.#boats = range(0, BOATS - 1).map((index) => new Boat(index, models.get('lanternboat')));
    this.#sparks = new Sparks(this.clock, this.#effects, this.#board.position);
    const sky = pictures.get(SKY_PICTURE);
    if (sky) {
      const picture = backdrop(sky, { width: 230 }, 3.2);
      picture.position.set(0, 19, -96);
      this.#sky = picture.material.color;
      this.world.add(picture);
    }
    const harbour = models.get('harbour');
    if (harbour) this.world.add(shadowed(harbour.clone()));
    this.world.add(...this.#lights(), this.#water, this.#tower, this.#board, this.#skipper, ...this.#boats);
    this.world.add(...this.#gulls, this.#effects, this.#sparks);
    for (const gull of this.#gulls) gull.scale.setScalar(1.3);
    // Comes last, as it sets the tower, the board, the skipper, the boats and the effects, which
    // must exist by then.
    this.lobby();
  }

  // ---- Setters ----

  lobby(): number {
    // First in each setter, because it puts the lamp out and sends the boats to sea, undoing
    // whatever was set before it.
    this.#reset('lobby');
    this.#tower.fill(0.85 * this.#goals.silver, true);
    this.#tower.light('bronze');
    this.#tower.turning = 0.55;
    this.#board.show('');
    // For show: two boats lie at the quay, with the tower filled to 61.2 light for a silver goal
    // of 72.
    for (const boat of this.#boats.slice(0, 2)) boat.rest('home');
    return 0;
  }

  play(): number {
    this.#reset('play');
    this.#tower.fill(0, true);
    this.#board.show('');
    return 0;
  }

  setGoals(goals: Record<Medal, number>): void {
    this.#goals = goals;
    this.#tower.setGoals(goals);
  }

  setTeams(colors: readonly string[]): void {
    if (colors.length) this.#colors = colors;
  }

  /**
   * The team chooses the colour of the sparks sent from now on, so this has to be set before that
   * team's darts are played.
   */
  setTask(team: number, rule: string): void {
    this.#team = team;
    this.#board.flipTo(rule);
  }

  /**
   * Jumps to a given state without playing anything, as after an undo. Landings still to come are
   * dropped with the reset, so none can fill the tower again. With `boats` at 2, indices 0 and 1
   * lie at home and the others wait at sea.
   */
  setState({ total, boats, medal }: Parameters<HarbourMoments['setState']>[0]): number {
    this.#reset('play');
    this.#tower.fill(total, true);
    this.#tower.light(medal);
    for (const boat of this.#boats) boat.rest(boat.index < boats ? 'home' : 'out');
    return 0;
  }

  // ---- Moments: each answers its length in ms ----

  newRule(): number {
    this.#skipper.act('look', 1.6);
    this.cb('onBell');
    return 1300;
  }

  /**
   * Light 3, 6 or 9 sends 2, 3 or 4 sparks. The tower fills and `lands` is called with the last of
   * them, at most 1.21 s in, which leaves time for the sweep within the 2.1 s answered. `total` is
   * the total after this dart, not the amount to add.
   */
  beam(light: number, total: number, lands?: Lands): number {
    this.#skipper.act('clap', 2);
    this.#nightS = 1.9;
    this.#send(light / 3 + 1, 0.85, 1.3, () => {
      this.#tower.fill(total);
      this.#shine(0.8, 26);
      this.#tower.sweep();
      this.cb('onBeam');
      lands?.();
    });
    return 2100;
  }

  spark(total: number, lands?: Lands): number {
    this.#send(1, 1, 0.9, () => {
      this.#tower.fill(total);
      this.#shine(0.35, 10);
      this.cb('onSpark');
      lands?.();
    });
    return 1300;
  }

  outerBull(total: number, lands?: Lands): number {
    this.#skipper.act('clap', 1.8);
    this.#send(3, 0.85, 1.3, () => {
      this.#tower.fill(total);
      this.#shine(1, 40);
      this.cb('onOuterBull');
      lands?.();
    });
    return 1700;
  }

  /**
   * A single large spark, which flies faster than the others. The flare it sets off reaches
   * further than the tower: `animate` hands it to the water, the sky's light and the lamps of the
   * boats.
   */
  stormBull(total: number, lands?: Lands): number {
    this.#backS = this.#nightS = 2.6;
    this.#skipper.act('cheer', 2.4);
    this.#send(1, 0.6, 2.4, () => {
      this.#tower.flare = 1;
      this.#tower.fill(total);
      this.#shine(1, 90);
      // `LAMP` is copied before it is raised, as `setY` would otherwise move the lamp's own place
      // for good.
      this.#effects.firework(at.copy(LAMP).setY(LAMP.y + 3), GLOW, '#fff6d8', 50);
      this.camera.jolt(0.12);
      this.cb('onStormBull');
      lands?.();
    });
    return 2600;
  }

  /** The dart's spark falls into the harbour. */
  noLight(): number {
    const { x, z } = this.#board.position;
    this.#skipper.act('slump', 1.5);
    this.#effects.splash(at.set(x + randomIn(1.8, 3), 0, z + 1.2), 0.7);
    this.cb('onNoLight');
    return 900;
  }

  /**
   * The bonus belongs to no single dart, so no sparks fly: the lamp spins at once and the fill
   * follows 0.35 s later on the clock, where a reset can still call it off.
   */
  fullBeam(total: number, lands?: Lands): number {
    this.#tower.spin();
    this.#tower.pulse = 1.2;
    this.#backS = this.#nightS = 2.2;
    this.#skipper.act('cheer', 2);
    this.cb('onFullBeam');
    this.later(0.35, () => {
      this.#tower.fill(total);
      lands?.();
    });
    return 2300;
  }

  boatHome(number: number, lands?: Lands): number {
    const boat = this.#boats[number - 1];
    // Answers 0 for a number without a boat and for one that is sailing or home already, so a
    // repeated call does no harm.
    if (boat?.state !== 'out') return 0;
    this.#tower.pointAt(boat.position);
    // Outlasts the sail by 0.6 s. In that rest the boat is no longer sailing, and `#aim` goes back
    // to its usual view, looking slightly aside.
    this.#awayS = SAIL_S + 0.6;
    this.#skipper.act('wave', SAIL_S);
    this.cb('onBoatSail', number);
    boat.sail();
    // `lands` goes by the clock, while `onBoatHome` is called from `#follow` in the frame in which
    // the boat itself reports its arrival.
    this.later(SAIL_S, () => lands?.());
    return 4100;
  }

  medalRing(medal: Medal): number {
    this.#tower.light(medal, true);
    this.#tower.pulse = 1;
    this.#skipper.act('cheer', 1.8);
    const y = TOWER.rings[medal];
    // Twelve bursts, 30 degrees apart, just outside the wall at the ring's height. The vector is
    // built anew on each turn, because `at.add` below shifts it to the tower's place.
    for (const turn of range(0, 11)) {
      const angle = (turn * Math.PI) / 6;
      at.set(Math.cos(angle), 0, Math.sin(angle)).multiplyScalar(wallAt(y) + 0.1);
      this.#effects.spark(
        { color: MEDAL_PAINT[medal], speed: 2, lifeS: 1.4, size: 0.42, gravity: -1.2, drag: 1.2, upSpeed: 1 },
        5,
        at.add(TOWER.at).setY(TOWER.at.y + y),
      );
    }
    this.cb('onMedal', medal);
    return 1700;
  }

  /**
   * Doesn't reset: tower and boats stay as the game left them, and boats still out ignore `party`.
   * The mode set here keeps the confetti and fireworks going in every frame until a setter resets
   * it.
   */
  celebrate(medal: Medal | null, record: boolean): number {
    this.#mode = 'final';
    this.#record = record;
    this.#tower.light(medal, true);
    this.#tower.turning = 0.75;
    // Raises a weak flare, but doesn't cut short a stronger one that a bull has just lit.
    this.#tower.flare = Math.max(this.#tower.flare, 0.5);
    this.#board.flipTo('');
    for (const boat of this.#boats) boat.party();
    this.#skipper.act('cheer');
    this.cb('onParty');
    return 3000;
  }

  override get sights() {
    return { boat: this.#boats.find(({ state }) => state === 'sailing') };
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return {
      board: this.#board,
      effects: this.#effects,
      skipper: this.#skipper,
      sparks: this.#sparks,
      tower: this.#tower,
    };
  }

  // ---- Every frame ----

  protected animate(dt: number): void {
    const { t } = this;
    const tower = this.#tower;
    // Goes first, since water, sky and boats below read the angle, strength and flare of this same
    // frame.
    tower.update(t, dt, this.camera.position);
    const { time, angle, strength, flare } = this.#water;
    time.value = t;
    angle.value = tower.angle;
    strength.value = tower.strength;
    flare.value = tower.flare;
    this.#hemisphere.intensity = 1.9 + 0.9 * tower.flare;
    this.#nightS -= dt;
    // Falls faster than it lifts, at rates of 5 and 3. At full night `light` is 0.5, so the
    // exposure sinks from 1.05 to 0.525.
    this.#night = approach(this.#night, Number(this.#nightS > 0), this.#nightS > 0 ? 5 : 3, dt);
    const light = 1 - NIGHT * this.#night;
    this.renderer.toneMappingExposure = EXPOSURE * light;
    this.#sky.setScalar(light);
    this.#board.update(dt);
    this.#skipper.update(t, dt);
    for (const boat of this.#boats) this.#follow(boat, t, dt);
    if (this.#mode === 'final') this.#celebrateOn(dt);
    if (happens(3, dt)) {
      at.copy(LAMP).setX(LAMP.x + randomAround(1.4));
      this.#effects.spark(EMBER, 1, at);
    }
    this.#circle(t, dt);
    this.#effects.update(dt);
    // After the boats have moved, so that the camera follows a sailing one by its place in this
    // frame.
    this.#aim(t, dt);
  }

  #follow(boat: Boat, t: number, dt: number): void {
    const { position } = boat;
    // Asked before `update`, which may end the sail in this very frame.
    if (boat.state === 'sailing') {
      this.#effects.mayPuff(WAKE, 22, dt, position);
      if (happens(14, dt)) this.#effects.spark(LANTERN, 1, at.copy(position).setY(2));
    }
    // True in a single frame per trip, so the burst, the cheer and the callback below come once.
    if (!boat.update(t, dt, this.#tower.flare)) return;
    at.copy(position).setY(1.8);
    this.#effects.spark(
      { color: 0xffd88a, speed: 2.6, lifeS: 1.1, size: 0.3, gravity: -2, drag: 1, upSpeed: 1.6 },
      34,
      at,
    );
    this.#skipper.act('cheer', 1.6);
    this.cb('onBoatHome', boat.index + 1);
  }

  #celebrateOn(dt: number): void {
    const pick = () => FIREWORKS[Math.floor(luck() * FIREWORKS.length)] ?? GLOW;
    for (const { state, position } of this.#boats) {
      if (state !== 'home' || !happens(9, dt)) continue;
      // `setY` returns `at` itself, so the addition shifts the shared vector sideways.
      at.copy(position).setY(2.6).x += randomAround(0.5);
      this.#effects.spark({ ...CONFETTI, color: pick() }, 2, at);
    }
    // Fireworks rise more often after a new record, and far behind the boats.
    if (!happens(this.#record ? 3.6 : 2.2, dt)) return;
    this.#effects.firework(at.set(randomIn(-16, 16), randomIn(8, 14), randomIn(-32, -26)), pick(), pick());
  }

  /** Lower while a boat comes home, and at the party. */
  #circle(t: number, dt: number): void {
    const low = approach(this.#swoop, Number(this.#awayS > 0 || this.#mode === 'final'), 1.5, dt);
    this.#swoop = low;
    for (const [index, gull] of this.#gulls.entries()) {
      // Each gull flies 0.8 above the one before. Fully swooped, the lowest comes down from 7 to
      // 4.8 and its circle widens from 4 to 5.2.
      at.set(4, 7 + 0.8 * index - 2.2 * low, -9);
      gull.circle(at, (4 + 1.6 * index) * (1 + 0.3 * low), (0.3 + 0.04 * index) * t + 1.6 * index, t);
    }
  }

  /**
   * Picks one view each frame, the first that applies: a boat coming home, the close view of play
   * and party, an upright screen, a very wide one, then the plain view. Skipper and board are
   * placed anew each time too, because the room's shape may change while the scene runs.
   */
  #aim(t: number, dt: number): void {
    this.#backS -= dt;
    this.#awayS -= dt;
    const { camera } = this;
    // The gentle sway is for lobby and party; in play the view holds still while darts are thrown.
    const sway = this.#mode === 'play' ? 0 : 0.6 * Math.sin(0.18 * t);
    const back = this.#backS > 0 ? 1.4 : 0;
    const aside = this.#awayS > 0 ? 0.7 : 0;
    const comes = this.#awayS > 0 && this.#boats.find(({ state }) => state === 'sailing');
    // In play the tower stands close by, with its keeper on its rock.
    const low = camera.shape > LOW_ROOM;
    const near = this.#mode !== 'lobby' && !low;
    this.#skipper.stand(near ? ROCK_SEAL : low ? LOW_SEAL : SEAL);
    this.#board.stand(near ? SEA_SIGN : low ? LOW_SIGN : SIGN);
    this.#tower.tags(camera.upright ? 1.5 : 1.2);
    // With the lighthouse that shows it the way.
    if (comes) {
      const { x, z } = comes.position;
      camera.from(0.4, 5.2, 11.5).towards(0.6 * x - 1, 2.4, z, 33);
    } else if (near) {
      // The lens widens with the room: 35 degrees up to a shape of 1.4, 37.5 at about 1.57 and 40
      // from about 1.73 on.
      const fov = camera.upright ? 49 : lerp(35, 40, clamp(3 * (camera.shape - 1.4), 0, 1));
      camera.from(-9 + 0.5 * sway, 5.5, 9.5 + back).towards(0.25 + aside, 3.9, -8, fov);
    } else if (camera.upright) camera.from(-0.4 + sway, 7, 17.6 + back).towards(-0.4 + aside, 2.4, -4);
    // The rule stands in the bar below.
    else if (low) camera.from(0.8 + sway, 5.7, 16.6 + back).towards(0.8 + aside, 4.3, -4, 30);
    else camera.from(0.2 + sway, 5.7 + 0.2 * back, 16.6 + back).towards(0.2 + aside, 2.7, -4);
  }

  // ---- Light ----

  #lights() {
    const key = keyLight({
      color: '#ffd6bc',
      intensity: 2.1,
      position: new Vector3(7, 13, 16),
      reach: { x: 14, y: 12 },
      shadowTexels: 1024,
    });
    const sunset = new DirectionalLight('#ff8a5a', 1.5);
    sunset.position.set(12, 5, -30);
    return [this.#hemisphere, key, sunset];
  }

  #shine(pulse: number, sparks: number): void {
    // Keeps the stronger pulse, so that a small spark landing just after a beam doesn't dim it.
    this.#tower.pulse = Math.max(this.#tower.pulse, pulse);
    const burst = { color: 0xffe9a8, speed: 3 + sparks / 30, lifeS: 1.1, size: 0.32, gravity: -2.2, drag: 1.4 };
    this.#effects.spark(burst, sparks, LAMP);
  }

  #send(count: number, seconds: number, size: number, lands: () => void): void {
    // Wraps round when there are more teams than colours.
    const color = this.#colors[this.#team % this.#colors.length] ?? GLOW;
    this.#sparks.send(count, { color, seconds, size, lands });
  }

  #reset(mode: 'lobby' | 'play'): void {
    // The clock is emptied before anything else is put back, or a landing still waiting there
    // could change the tower afterwards.
    this.clock.clear();
    this.#mode = mode;
    this.#backS = this.#awayS = this.#nightS = this.#night = this.camera.shake = 0;
    this.#record = false;
    this.#tower.calm();
    this.#tower.light(null);
    this.#skipper.act('idle');
    this.#effects.sweepUp();
    this.#sparks.sweepUp();
    for (const boat of this.#boats) boat.rest('out');
  }
}

export const createDevudoRod = (mount: HTMLElement, options: SceneOptions<BeaconCalls> = {}): Promise<BeaconScene> =>
  openScene(mount, options, SETTING, (stage: Stage<BeaconCalls>) => new BeaconScene(stage));
