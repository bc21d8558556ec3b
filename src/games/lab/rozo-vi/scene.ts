/*
 * Shows a darts game as robots being charged by a spark coil. The game calls one method for each
 * step; it starts the movement, queues the later parts on the scene's clock, reports sounds
 * through callbacks and, where the step takes time, returns its length in milliseconds. Setup
 * fixes how many robots are in play and has to come before the steps of a game. Steps that begin
 * afresh go through #clear, which drops whatever is still queued. Every frame, animate reads the
 * mode, target, thrower and focus that the steps left behind and moves the coil, lights, particles
 * and camera to suit.
 */
import { PointLight, Vector3 } from 'three';
import { clamp, range } from '../../../common/numbers';
import { Confetti } from '../../scene/confetti';
import { happens, luck, randomAround, randomIn } from '../../scene/easing';
import { RisingFigures } from '../../scene/figures';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { Lightning } from '../../scene/lightning';
import { type ParticleKind, ParticlePool } from '../../scene/particles';
import { type PuffKind, PuffPool } from '../../scene/puffs';
import { reflections } from '../../scene/reflections';
import { tryRigCharacter } from '../../scene/rig/builder';
import { COIL_BLUE, coilX, LIME, MOST_SIDES, NEON, padX, padZ, SIGN, VIEWS } from './scene/layout';
import { ChargeRobot } from './scene/robot';
import { ChalkBoard, NeonSign } from './scene/signs';
import { SparkCoil, Workshop } from './scene/workshop';
import type { ChargeKind, SideIndex } from './state';
import { KIND_COLOR, SIDE_COLS } from './view';

type RozoViCalls = {
  onNeon: [target: number];
  onDialsSet: [start: number];
  onZip: [side: SideIndex, kind: 'up' | 'drain'];
  /** Each hit of a double or treble, from 1. */
  onClunk: [side: SideIndex, hit: number];
  onHum: [side: SideIndex];
  onClick: [side: SideIndex];
  onMiss: [side: SideIndex];
  onRozoVi: [side: SideIndex];
  onFizzle: [side: SideIndex];
  onPowerDown: [side: SideIndex];
  onAlarm: [side: SideIndex];
  onSteam: [side: SideIndex];
  onCelebrate: [winners: readonly SideIndex[]];
};

/** A round as the rules know it. */
interface Standing {
  /**
   * Start goes on the chalk board and target on the sign; sides are in the order of the robots.
   */
  start: number;
  target: number;
  sides: readonly { charge: number; locked: boolean; flat: boolean }[];
}

const SETTING: Setting = {
  base: './rozo-vi-assets/',
  models: ['robot', 'charging-pad', 'spark-coil', 'workshop'],
  pictures: [],
  exposure: 1.12,
  haze: '#1b2134',
  fog: { near: 16, far: 40 },
  lens: { fov: 40, near: 0.1, far: 80, rate: 2.2, minAspect: 1.5, minUprightAspect: 0.8 },
};
/** Its width for its height: what lies above the signs and before the pads may go. */
const LOW_ROOM = 2.4;
/**
 * Seconds from one hit of a double or treble to the next; the length of the whole step is worked
 * out from it.
 */
const HIT_S = 0.32;
const LOBBY_SIGN_S = 2.4;
const LOBBY_TARGETS = [147, 49, 88, 132, 360, 57];
const PARTY_COLORS = [COIL_BLUE, LIME, NEON, '#ffffff'];

/**
 * What #burst starts from: a caller passes just the looks that differ, and they override these.
 */
const SPARK: ParticleKind = {
  color: COIL_BLUE,
  color2: '#ffffff',
  speed: 1.8,
  lifeS: 0.8,
  size: 0.1,
  gravity: -5,
  drag: 1.4,
  upSpeed: 0.5,
};
const STEAM: PuffKind = {
  color: '#e4ebf8',
  speed: 1.1,
  lifeS: 1.2,
  size: 0.22,
  spread: 0.08,
  growth: 2,
  gravity: -0.8,
  opacity: 0.55,
};

/**
 * One scratch point for many methods, good until the next set or copy. Queued steps fill it when
 * they run, not when they are queued, or another step would have moved it by then.
 */
const at = new Vector3();
/** From a robot's chest to what lights it. */
const BEFORE = new Vector3(0, 0.3, 0.9);
const ms = (seconds: number): number => Math.round(1000 * seconds);

/** A robot workshop: the nearer a robot's Charge comes to the Target, the fiercer the coil. */
export class RozoViScene extends GameScene<RozoViCalls> {
  readonly #workshop: Workshop;
  readonly #coil: SparkCoil;
  /** Puts the dials on the round's Start, while that is still to come. */
  #setDials: (() => void) | null = null;
  readonly #sign = new NeonSign();
  readonly #chalk = new ChalkBoard();
  readonly #robots: readonly ChargeRobot[];
  readonly #lightning = new Lightning(12);
  readonly #figures = new RisingFigures();
  readonly #sparks: ParticlePool;
  readonly #steam: PuffPool;
  readonly #confetti: Confetti;
  /** On the robot whose Charge has just changed. */
  readonly #spot = new PointLight('#fff', 0, 5, 1.8);
  /**
   * Outlives the step that set it, so that the light stays on a moving robot while it fades.
   */
  #lit: ChargeRobot | undefined;
  /** Where beams start. */
  readonly #lamp = new Vector3(0, SIGN.at.y - SIGN.height / 2, SIGN.at.z + 0.1);
  /**
   * Decides what animate adds and how the camera moves. #clear sets 'play', so lobby and celebrate
   * set their own mode after it.
   */
  #mode: 'lobby' | 'play' | 'won' = 'lobby';
  #count = 1;
  #target: number | null = null;
  /**
   * The index of a robot, or -1 for nobody, as with #focus: looking up -1 in the robots gives
   * undefined, which the readers take as no robot.
   */
  #thrower = -1;
  #focus = -1;
  /**
   * Seconds left of the close view of #focus. It may run below zero, as just its sign matters;
   * after a win the mode holds the view instead.
   */
  #focusS = 0;
  #winners: readonly SideIndex[] = [];
  #lobbyS = 0;

  constructor(stage: Stage<RozoViCalls>) {
    super(stage);
    const { models, renderer, options } = stage;
    const light = !!options.light;
    // Each colour fills from its own height downwards and the next one paints over the lower part,
    // which leaves bands. The warm one, for example, stays visible from 0.3 to 0.36 of the height,
    // so the order of the list matters.
    const mirror = reflections(renderer, (pen, width, height) => {
      for (const [from, color] of [
        [0, '#20294a'],
        [0.3, '#ffb466'],
        [0.36, '#3a4a78'],
        [0.6, '#5a6480'],
        [0.8, '#2a2f40'],
      ] as const) {
        pen.fillStyle = color;
        pen.fillRect(0, from * height, width, height);
      }
    });
    this.#workshop = new Workshop(models.get('workshop'), light);
    this.#coil = new SparkCoil(models.get('spark-coil'), mirror);
    // Robots for the largest game are made once, and setup shows as many as it needs. Each has its
    // own clone of the pad, since an object in three.js can have just one parent.
    this.#robots = range(1, MOST_SIDES).map(
      () => new ChargeRobot(tryRigCharacter(models.get('robot'), 0), models.get('charging-pad')?.clone()),
    );
    this.#sparks = new ParticlePool(light ? 350 : 800);
    this.#steam = new PuffPool(light ? 60 : 140);
    this.#confetti = new Confetti(light ? 90 : 240, { colors: PARTY_COLORS });
    this.world.add(this.#workshop, this.#coil, this.#sign, this.#chalk, ...this.#robots);
    // On a light device the lamp stays out of the world. #light still sets it, with nothing to
    // see.
    if (!light) this.world.add(this.#spot);
    this.world.add(this.#lightning, this.#figures, this.#sparks, this.#steam, this.#confetti);
    // Comes last because it goes through #clear, which reaches for the sign, coil, lightning,
    // figures and confetti.
    this.lobby();
  }

  lobby(): void {
    this.setup([SIDE_COLS[0]]);
    // Has to follow setup, which leaves the mode on 'play'.
    this.#mode = 'lobby';
    this.#lobbyS = 0;
    this.#robots[0]?.look('glad', 'wave');
  }

  /** One robot for each colour. */
  setup(colors: readonly string[]): void {
    this.#clear();
    // Kept from 1 to MOST_SIDES, so no colours at all still show one robot and extra colours are
    // ignored. The places of the coil and the pads below depend on this number.
    this.#count = clamp(colors.length, 1, MOST_SIDES);
    this.#target = null;
    this.#sign.write('BANG ON');
    this.#chalk.write('');
    this.#coil.standAt(coilX(this.#count));
    for (const [side, robot] of this.#robots.entries()) {
      robot.visible = side < this.#count;
      robot.position.set(padX(side, this.#count), 0, padZ(side, this.#count));
      robot.wears(colors[side] ?? SIDE_COLS[side] ?? '#fff');
      robot.rest(0);
      robot.dial.target = null;
    }
    this.setThrower(-1);
  }

  /** Straight to a round, with nothing moving and nothing heard. */
  restore({ start, target, sides }: Standing): void {
    // Drops the queued steps first; otherwise a sound or a dial from a step that was taken back
    // would still arrive. The number of robots stays as setup left it, and the thrower has to be
    // set again afterwards.
    this.#clear();
    this.#aimFor(target);
    this.#chalk.write(String(start));
    for (const [side, { charge, ...state }] of sides.entries()) this.#robots[side]?.rest(charge, state);
    this.setThrower(-1);
    for (const robot of this.#robots) robot.settle();
  }

  /**
   * The sign changes at once, the chalk at 0.35 s and the dials at 0.75 s, all within the 1600 ms
   * returned. Until then the dials are blank.
   */
  targetSet(start: number, target: number): number {
    this.#clear();
    this.#aimFor(target);
    this.#sign.flicker(0.7);
    for (const robot of this.#shown()) {
      robot.calm();
      robot.dial.blank = true;
      robot.dial.locked = false;
    }
    this.cb('onNeon', target);
    this.later(0.35, () => {
      this.#chalk.write(String(start));
      this.#chalk.pop();
      this.#steam.puff(at.copy(this.#chalk.position).setZ(this.#chalk.position.z + 0.2), 10, {
        ...STEAM,
        size: 0.12,
        spread: 0.4,
        gravity: 0.6,
      });
    });
    this.#setDials = () => {
      // Forgets itself before doing anything, so that the Start is set once, whether the timer or
      // an early dart gets here first.
      this.#setDials = null;
      for (const robot of this.#shown()) {
        robot.rest(start);
        robot.dial.whirl(1, 0.6);
        this.#burst(robot.chest, 10, { speed: 1.2, color: robot.code });
      }
      this.cb('onDialsSet', start);
    };
    this.later(0.75, () => this.#setDials?.());
    return 1600;
  }

  /** In a shoot-off, the sign has the dart to beat. */
  showBest(dart: string): void {
    this.#sign.write(dart, 'BEST DART');
  }

  /** -1: nobody. */
  setThrower(side: SideIndex): void {
    this.#thrower = side;
    for (const [index, robot] of this.#robots.entries()) robot.throws = index === side;
  }

  /**
   * Shows one dart and returns its length in milliseconds, or 0 for a locked robot, which stays as
   * it is. The rules have already worked out after, the Charge to end on; nothing is added up
   * here. A gain, when given, rises beside the head in the colour of its kind.
   */
  charge(side: SideIndex, kind: ChargeKind, after: number, gain = ''): number {
    // A slow device can get here first, and would then put this robot back on the Start.
    this.#setDials?.();
    const robot = this.#robot(side);
    if (!robot || robot.dial.locked) return 0;
    robot.calm();
    if (gain) this.#tell(robot, gain, KIND_COLOR[kind]);
    if (kind === 'up') return this.#zip(side, robot, after);
    if (kind === 'drain') return this.#drain(side, robot, after);
    if (kind === 'double' || kind === 'treble') return this.#multiply(side, robot, after, kind === 'double' ? 2 : 3);
    if (kind === 'magnet') return this.#pull(side, robot, after);
    // What is left is a miss: the sparks fly above the coil and the dial keeps its Charge, so
    // after goes unused.
    robot.look('puzzled', 'look', 1);
    this.#burst(at.copy(this.#coil.ball).setY(this.#coil.ball.y + 0.5), 8, { color: '#8fa8c0', color2: '#8fa8c0' });
    this.cb('onMiss', side);
    return 500;
  }

  /** Bang on the Target. */
  rozoVi(side: SideIndex): number {
    // Clamping in #robot means that a side out of range lands on the nearest robot in play: with
    // two robots, side 5 gives the second.
    const robot = this.#robot(side);
    if (!robot) return 2600;
    const { dial, tip } = robot;
    const target = this.#target ?? dial.charge;
    // Brings the dial to the Target before the lock at 0.15 s. With no Target set, the robot locks
    // on the Charge that it has.
    dial.countTo(target, 0, 0.1);
    robot.look('zapped', 'six', 0.3);
    this.#coil.flash(1.4);
    this.camera.jolt(0.14);
    this.#focus = side;
    // As long as the step itself, so the camera draws back when the 2600 ms are over.
    this.#focusS = 2.6;
    this.#light(robot, LIME, 2);
    this.#lightning.strike(this.#coil.ball, tip, { seconds: 1.3, width: 0.13, strays: 0.35 });
    this.later(0.1, () => this.#lightning.strike(this.#coil.ball, tip, { seconds: 1, width: 0.07, strays: 0.55 }));
    this.later(0.15, () => {
      // The lock takes hold here, not at the start of the step; from now on charge returns 0 for
      // this robot.
      dial.set(target, { locked: true });
      robot.pulse(true);
      this.#burst(robot.chest, 40, { color: LIME, speed: 3.4, upSpeed: 1 });
      this.#burst(tip, 26, { color: '#ffffff', speed: 2.6 });
      this.cb('onRozoVi', side);
    });
    this.later(0.25, () => robot.dance());
    return 2600;
  }

  soClose(side: SideIndex): number {
    const robot = this.#robot(side);
    this.#coil.sputter(1.4);
    robot?.look('sad', 'slump', 2);
    robot?.dial.quiver(1.8);
    // Both ends of the range count: 18 drops, 0.06 s apart, the last at 1.02 s. The colour
    // alternates between blue and orange.
    for (const drop of range(0, 17)) {
      this.later(0.06 * drop, () => {
        at.set(randomAround(0.25), 0.1, 0.35).add(this.#coil.ball);
        this.#sparks.emit(at, 1, { ...SPARK, color: drop % 2 ? '#7fb8ff' : '#ffb15a', speed: 0.4, upSpeed: -0.2 });
      });
    }
    this.cb('onFizzle', side);
    return 1800;
  }

  flatBattery(side: SideIndex): number {
    const robot = this.#robot(side);
    if (!robot) return 1800;
    robot.dial.countTo(0, 0, 0.5);
    // Set at once, while the dial still has its way down to 0; the steam and the sound follow at
    // 0.3 s.
    robot.dial.flat = true;
    robot.look('empty', 'slump');
    this.later(0.3, () => {
      this.#steam.puff(robot.tip, 6, STEAM);
      this.cb('onPowerDown', side);
    });
    return 1800;
  }

  overload(side: SideIndex): number {
    const robot = this.#robot(side);
    if (!robot) return 2200;
    robot.dial.countTo(999, 0, 0.3);
    robot.alarm(4.3);
    robot.look('alarmed', 'look', 2.4);
    this.camera.jolt(0.08);
    this.cb('onAlarm', side);
    // Seven jets, from 0.15 s to 0.15 + 0.28 × 6 = 1.83 s, so the last comes before the 2200 ms
    // are up. Each jet blows from both ears, and the first alone reports the sound.
    for (const jet of range(0, 6)) {
      this.later(0.15 + 0.28 * jet, () => {
        for (const way of [-1, 1]) {
          const ear = at.set(robot.tip.x + 0.33 * way, robot.tip.y - 0.35, robot.tip.z);
          this.#steam.puff(ear, 5, STEAM, 1.6 * way);
        }
        if (!jet) this.cb('onSteam', side);
      });
    }
    return 2200;
  }

  celebrate(winners: readonly SideIndex[]): number {
    // Has to come before the mode, winners, blinking and focus are set, as it resets all four.
    this.#clear();
    this.#mode = 'won';
    this.#winners = winners;
    this.#sign.write('BANG ON');
    this.#sign.blinks = true;
    this.#coil.flash(1.2);
    this.setThrower(-1);
    // A single winner gets the close view. Shared wins leave it on -1, so the camera keeps its
    // distance and shows them all.
    this.#focus = winners.length === 1 ? (winners[0] ?? -1) : -1;
    for (const [place, side] of winners.entries()) {
      const robot = this.#robot(side);
      robot?.party();
      if (robot) {
        const strike = () =>
          this.#lightning.strike(this.#coil.ball, robot.tip, { seconds: 1.2, width: 0.12, strays: 0.4 });
        // Winners are struck one after another: the first at 0 s, the second at 0.2 s, the third
        // at 0.4 s.
        this.later(0.2 * place, strike);
      }
    }
    this.cb('onCelebrate', winners);
    return 3000;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return {
      robots: this.#robots,
      coil: this.#coil,
      lightning: this.#lightning,
      signs: [this.#sign, this.#chalk],
      burst: (from: Vector3, count: number, looks: Partial<ParticleKind>) => this.#burst(from, count, looks),
    };
  }

  /**
   * Order matters within a frame: the coil gets its activity before its update, whose result goes
   * on to the workshop, and the lightning and particles step after the calls here that may add to
   * them.
   */
  protected animate(dt: number): void {
    const { t } = this;
    if (this.#mode === 'lobby') this.#cycleSign(dt);
    this.#sign.update(dt, t);
    this.#chalk.update(dt);
    this.#coil.activity = this.#nearness();
    this.#workshop.update(dt, this.#coil.update(dt, this.#lightning));
    for (const robot of this.#robots) if (robot.visible) robot.update(dt, t);
    // Fades by time rather than by frame, so a slow device sees the same: from 10 it is down to
    // about 0.8 after one second.
    this.#spot.intensity *= Math.exp(-2.5 * dt);
    if (this.#lit) this.#spot.position.copy(this.#lit.chest).add(BEFORE);
    if (this.#mode === 'won') this.#party(dt);
    if (happens(4, dt)) this.#mote();
    this.#lightning.step(dt);
    this.#figures.update(dt);
    this.#sparks.step(dt);
    this.#steam.step(dt);
    this.#confetti.step(dt);
    this.#aim(dt);
  }

  #robot(side: SideIndex): ChargeRobot | undefined {
    return this.#robots[clamp(side, 0, this.#count - 1)];
  }

  #shown(): ChargeRobot[] {
    return this.#robots.slice(0, this.#count);
  }

  /**
   * Ends whatever is under way, and so comes first in setup, restore, targetSet and celebrate.
   * Target and thrower are kept. Sparks and steam are left to run out by themselves.
   */
  #clear(): void {
    this.clock.clear();
    this.#setDials = null;
    this.#mode = 'play';
    this.#focus = -1;
    this.#focusS = 0;
    this.#winners = [];
    this.#sign.blinks = false;
    this.#coil.settle();
    this.#spot.intensity = 0;
    this.#lightning.sweepUp();
    this.#figures.sweepUp();
    this.#confetti.removeAll();
    for (const robot of this.#robots) {
      // A robot that is celebrating would go on doing so; it comes to rest on the Charge that its
      // dial shows.
      if (robot.parties) robot.rest(robot.dial.charge);
    }
  }

  #aimFor(target: number): void {
    this.#target = target;
    this.#sign.write(String(target), 'TARGET');
    // Robots out of sight get the Target too, which does no harm, as setup takes it from all of
    // them.
    for (const robot of this.#robots) robot.dial.target = target;
  }

  #zip(side: SideIndex, robot: ChargeRobot, after: number): number {
    this.#lightning.strike(this.#coil.ball, robot.tip, { seconds: 0.5, width: 0.09 });
    robot.dial.countTo(after, 0.15, 0.7);
    robot.look('zapped', 'six', 1.3);
    this.#light(robot, COIL_BLUE, 1);
    this.#coil.flash(0.5);
    // The flash on the robot, the sparks and the sound come together, just after the bolt has set
    // off.
    this.later(0.12, () => {
      robot.pulse(true);
      this.#burst(robot.tip, 14);
      this.cb('onZip', side, 'up');
    });
    return 950;
  }

  #drain(side: SideIndex, robot: ChargeRobot, after: number): number {
    robot.dial.countTo(after, 0.1, 0.75);
    robot.look('sad', 'slump', 1.3);
    this.later(0.05, () => {
      robot.pulse(false);
      this.cb('onZip', side, 'drain');
    });
    this.later(0.25, () => this.#steam.puff(at.copy(robot.tip).setZ(robot.tip.z + 0.15), 6, STEAM));
    return 950;
  }

  /**
   * The strikes come HIT_S apart and the dial moves to its new Charge after the last one. For a
   * treble they fall at 0, 0.32 and 0.64 s, the dial is given 0.74 s, and the step lasts 3 × 0.32
   * + 0.6 s, or 1560 ms.
   */
  #multiply(side: SideIndex, robot: ChargeRobot, after: number, hits: number): number {
    for (const hit of range(0, hits - 1)) {
      this.later(HIT_S * hit, () => {
        this.#coil.flash(1);
        this.camera.jolt(0.06);
        this.#lightning.strike(this.#coil.ball, robot.tip, { seconds: 0.22, width: 0.1, strays: 0.3 });
        for (const _ of [1, 2]) {
          // A random direction, sideways or up, stretched to 1.1, so that each stray bolt ends
          // equally far from the ball.
          const stray = new Vector3(randomAround(0.5), 0.6 * luck(), randomAround(0.5)).setLength(1.1);
          this.#lightning.strike(this.#coil.ball, stray.add(this.#coil.ball), { seconds: 0.15, width: 0.04 });
        }
        this.#burst(robot.tip, 10, { color: '#bfe8ff' });
        // Grows with the multiple: 1.4 for a double, 2.1 for a treble.
        this.#light(robot, '#cfe8ff', 0.7 * hits);
        this.cb('onClunk', side, hit + 1);
      });
    }
    robot.dial.whirl(hits - 1, HIT_S * hits + 0.3);
    robot.dial.countTo(after, HIT_S * (hits - 1) + 0.1, 0.25);
    robot.look('zapped', 'six', HIT_S * hits + 0.9);
    return ms(HIT_S * hits + 0.6);
  }

  /**
   * The beam comes from the lower edge of the sign, not from the coil, and has no strays. The hum
   * starts with it, and the click waits until 0.95 s, near the end of the step.
   */
  #pull(side: SideIndex, robot: ChargeRobot, after: number): number {
    this.#lightning.strike(this.#lamp, robot.chest, { seconds: 1, width: 0.06, strays: 0, color: LIME });
    robot.dial.countTo(after, 0.2, 0.75);
    robot.look('puzzled', 'look', 1.2);
    this.cb('onHum', side);
    this.later(0.95, () => {
      robot.pulse(true);
      this.cb('onClick', side);
    });
    return 1150;
  }

  /** Beside the head, on the outer side, where it hides neither the coil nor the Target. */
  #tell(robot: ChargeRobot, gain: string, color: string): void {
    // Left of the coil the figure goes to the left; a robot level with the coil or beyond it has
    // its figure on the right.
    const outer = robot.position.x < this.#coil.position.x ? -1 : 1;
    at.set(robot.tip.x + 0.72 * outer, robot.tip.y - 0.45, robot.tip.z);
    this.#figures.rise(gain, at, { color, size: 0.5, by: 0.3, seconds: 1.3 });
  }

  /**
   * There is one lamp, so lighting a second robot takes it away from the first.
   */
  #light(robot: ChargeRobot, color: string, strength: number): void {
    this.#lit = robot;
    this.#spot.color.set(color);
    this.#spot.intensity = 10 * strength;
  }

  #burst(from: Vector3, count: number, looks: Partial<ParticleKind> = {}): void {
    this.#sparks.emit(from, count, { ...SPARK, ...looks });
  }

  /** How fierce the coil is. */
  #nearness(): number {
    if (this.#mode === 'won') return 1;
    const robot = this.#robots[this.#thrower];
    if (!robot || this.#target === null) return 0.25;
    if (robot.dial.locked) return 0.4;
    // Runs from just above 0.2 far off to 1 on the Target, alike from below and above. With a
    // Target of 40 the scale is 8: a Charge of 20 gives about 0.27, and 38 about 0.82. The floor
    // of 8 keeps small Targets from making the coil jump from calm to fierce within a few points.
    return 0.2 + 0.8 * Math.exp(-Math.abs(robot.dial.charge - this.#target) / Math.max(8, 0.2 * this.#target));
  }

  /** Before a game, the sign shows what it can. */
  #cycleSign(dt: number): void {
    // Frame times build up until the sign has stood for LOBBY_SIGN_S, and the sum then starts
    // again from 0.
    if ((this.#lobbyS += dt) < LOBBY_SIGN_S) return;
    const shows = Math.floor(this.t / LOBBY_SIGN_S);
    this.#lobbyS = 0;
    this.#sign.flicker(0.4);
    if (shows % 2) this.#sign.write('BANG ON');
    else this.#sign.write(String(LOBBY_TARGETS[shows % LOBBY_TARGETS.length]), 'TARGET');
  }

  #party(dt: number): void {
    if (happens(14, dt)) this.#confetti.rain(at.set(0, 4.4, 0.8), 3.5, 2, 4);
    // A new winner is drawn at each call, so shared wins take turns at random. With no winners the
    // lookup ends at -1, and no bolt is struck.
    const winner = this.#robots[this.#winners[Math.floor(luck() * this.#winners.length)] ?? -1];
    if (winner && happens(2.5, dt)) this.#lightning.strike(this.#coil.ball, winner.tip, { seconds: 0.3, width: 0.07 });
  }

  /** Dust in the light of the lamps. */
  #mote(): void {
    at.set(randomAround(5), randomIn(0.3, 4.3), randomIn(-3, 1));
    const color = luck() < 0.6 ? '#ffc98a' : '#a8d8ff';
    // Goes past #burst on purpose of its looks: slow, small and nearly weightless, it would gain
    // nothing from the defaults for sparks.
    this.#sparks.emit(at, 1, { color, speed: 0.08, lifeS: 4, size: 0.045, gravity: 0.02, drag: 0.2 });
  }

  /**
   * Picks a robot to follow, if there is one, and shifts the camera and its aim towards it by a
   * share of its x. The lobby has its own slow sway and leaves early.
   */
  #aim(dt: number): void {
    const { t, camera } = this;
    if (this.#mode === 'lobby') {
      const sway = Math.sin(0.2 * t);
      camera.from(0.1 + 0.8 * sway, 1.62, 5.4).towards(0.1 + 0.25 * sway, 1.68, 0);
      return;
    }
    this.#focusS -= dt;
    const { distance, height, look } = VIEWS[this.#count] ?? VIEWS[1];
    const near = this.#focusS > 0 || this.#mode === 'won' ? this.#robots[this.#focus] : undefined;
    // An upright screen has no room for all of them, so it goes along with the thrower.
    const followed = near ?? (camera.upright ? this.#robots[this.#thrower] : undefined);
    // A robot playing alone needs no shift to the side, so x stays 0.
    const x = followed && this.#count > 1 ? followed.position.x : 0;
    const closer = near ? (this.#count > 1 ? 0.9 : 0.6) : 0;
    // The camera moves less than its aim in a close view on a wide screen, 0.55 against 0.75 of x,
    // which turns it slightly towards the robot. An upright screen takes 0.9 to keep the robot in
    // its narrow frame.
    const share = camera.upright ? 0.9 : near ? 0.55 : 0;
    const low = camera.shape > LOW_ROOM;
    camera.from(share * x, height, distance - closer);
    camera.towards((near ? 0.75 : share) * x, look + (low ? 0.1 : 0), 0, low ? 35 : 40);
  }
}

/**
 * The scene is built once openScene calls the function given here with a stage, so callers wait
 * for the promise before they set anything up.
 */
export const createRozoVi3D = (mount: HTMLElement, options: SceneOptions<RozoViCalls> = {}): Promise<RozoViScene> =>
  openScene(mount, options, SETTING, (stage: Stage<RozoViCalls>) => new RozoViScene(stage));
