/*
 * Shows the robots in a 3D workshop and plays each event of the game as a timed move. A move
 * starts tweens and delayed calls, returns roughly how many milliseconds it needs, and calls
 * `lands` at the moment its news may show; for a seat without a robot it returns 0 and `lands`
 * stays uncalled. setup makes the robots and has to come before moves that name a seat. restore
 * jumps straight to a position, after #clear has dropped whatever was still running. Moves set
 * targets for darkness and zoom, which animate approaches frame by frame.
 */
import { Quaternion, Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import { approach, easeOutCubic, happens, lerp, smoothStep } from '../../scene/easing';
import { fly } from '../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { Lightning } from '../../scene/lightning';
import { reflections } from '../../scene/reflections';
import { GOLD, LEGS, type Part, type Robot as RobotState, SHINY } from './robot';
import { Effects } from './scene/effects';
import { BELT, SHELF, shelfX, TABLE } from './scene/layout';
import { Magnet, Spanner, Tray } from './scene/props';
import { Robot } from './scene/robot';
import type { Fitted } from './scene/wardrobe';
import { Wardrobe } from './scene/wardrobe';
import { Workshop } from './scene/workshop';
import { shineColor } from './view';

/**
 * Each entry lists the arguments of its call. A phase splits a move that is heard twice, such as
 * the rattle before the ding.
 */
type OdezCalls = {
  /** A part has snapped on. */
  onClank: [];
  onSwap: [];
  onShiny: [];
  onGold: [];
  onBolt: [];
  onSpare: [phase: 'rattle' | 'ding'];
  onSpanner: [];
  onZap: [];
  onJetpack: [phase: 'clamp' | 'whoosh'];
  onAlive: [phase: 'hum' | 'eyes'];
  onParade: [];
  onFirework: [];
};

/** Tells the page that what happened may show. */
type Lands = () => void;

export interface Entry {
  name: string;
  color: string;
}

/** A robot as the rules know it. */
export type Standing = Pick<RobotState, 'slots' | 'jetpack' | 'done'> & { bolts: number };

/** Of the camera, in degrees. */
const FOV = 34;
/**
 * The angle and the least aspects also feed #fromAfar, so a change here moves the parade's camera
 * too.
 */
const LENS = { fov: FOV, near: 0.1, far: 100, rate: 2.6, minAspect: 1.5, minUprightAspect: 1.22 };
const SETTING: Setting = {
  base: './darod-odez-assets/',
  models: [],
  pictures: [],
  exposure: 1.18,
  haze: '#14393c',
  fog: { near: 14, far: 40 },
  lens: LENS,
};

/**
 * Indexes into the slots, in the order of SLOT_KEYS.
 */
const [HEAD, CHEST] = [0, 3];
const FROM_NEAR = { height: 1.78, distance: 5.1, look: 1.36 };
/** In a low, wide room the robot keeps its size, and the window goes behind the bars. */
const LOW = { fov: 30.5, look: -0.02 };
/**
 * The distance is a minimum, which #fromAfar raises for a long row.
 */
const FROM_AFAR = { height: 1.7, distance: 6.2, look: 1.2 };
/** Where the robots strut, and how far each goes to either side. */
const PARADE = { z: 1.35, reach: 5, gap: 1.15, strut: 0.4, size: 0.62 };
/** How far the turntable turns to and fro, with whoever stands on it. */
const SWINGS = { lobby: 0.5, play: 0, parade: 0, win: 0.28 };
/**
 * setThrower returns the same time, written out in milliseconds.
 */
const MOVE_S = 1.1;
/**
 * The part is above its slot until `arrives`, snaps on at `lands`, and the move counts as over
 * after `seconds`, which leaves 0.55 seconds to look at it.
 */
const DROP = { seconds: 1.55, arrives: 0.85, lands: 1 };
/** From where the crane brings a part to its slot, in the world. */
const APPROACH = [
  new Vector3(0, 0.16, 0),
  new Vector3(0, 0.16, 0),
  new Vector3(0, 0.04, 0.75),
  new Vector3(0, 0, 0.72),
  new Vector3(0, 0.16, 0),
];
/** The magnet lets whatever isn't a head float down from here, or it would hide the robot that it serves. */
const OVERHEAD = 2.85;
/**
 * The first one takes the turntable and the others the shelf. There has to be a colour for each,
 * since setState passes over a seat without a robot.
 */
const LOBBY: readonly [Standing, Standing, Standing] = [
  {
    slots: [
      { style: 1, shine: 2 },
      { style: 10, shine: 3 },
      { style: 17, shine: 1 },
      { style: 8, shine: 2 },
      { style: 9, shine: 1 },
    ],
    jetpack: true,
    done: { round: 1, dart: 1 },
    bolts: 0,
  },
  {
    slots: [{ style: 20, shine: 1 }, { style: 6, shine: 3 }, { style: 15, shine: 2 }, { style: 7, shine: 1 }, null],
    jetpack: false,
    done: null,
    bolts: 0,
  },
  {
    slots: [{ style: 18, shine: 2 }, null, { style: 2, shine: 1 }, { style: 16, shine: 1 }, { style: 11, shine: 2 }],
    jetpack: false,
    done: null,
    bolts: 0,
  },
];
const LOBBY_COLORS = ['#33b4ff', '#ff4d6d', '#ffd400'];

const BOLT = { width: 0.1, strays: 0.28, color: '#8fd4ff' };

/**
 * Four robots keep the full gap of 1.15, as 5 / 4 is more; six close up to 5 / 6, about 0.83.
 */
const paradeGap = (count: number): number => Math.min(PARADE.gap, PARADE.reach / count);
/**
 * Scratch space, overwritten by the next user. A position that a delayed call still needs goes
 * into a vector of its own.
 */
const spot = new Vector3();
/** Where the spanner works, seen from the slot. */
const BESIDE = new Vector3(0.18, 0, 0.34);
const turn = new Quaternion();
const ms = (seconds: number): number => Math.round(1000 * seconds);

/** A toy workshop: every player's robot on a shelf, and the thrower's on the turntable below the crane. */
export class OdezScene extends GameScene<OdezCalls> {
  readonly #workshop = new Workshop();
  readonly #magnet = new Magnet();
  readonly #effects: Effects;
  readonly #wardrobe: Wardrobe;
  readonly #tray: Tray;
  /**
   * Field initialisers run after the base constructor, so the clock has to exist by then.
   */
  readonly #spanner = new Spanner(this.clock);
  readonly #lightning = new Lightning(2);
  /** Knocked off, and still to be seen. */
  readonly #flying: Fitted['group'][] = [];
  /**
   * Indexed by seat.
   */
  #robots: Robot[] = [];
  #thrower: Robot | null = null;
  #view: 'lobby' | 'play' | 'parade' | 'win' = 'lobby';
  /**
   * What is shown now; the field ending in T is the target that it glides towards. The same goes
   * for the darkness.
   */
  #zoom = 0;
  #zoomT = 0;
  #dark = 0;
  #darkT = 0;
  #over = false;

  constructor(stage: Stage<OdezCalls>) {
    super(stage);
    this.#effects = new Effects(!!stage.options.light);
    const mirror = reflections(stage.renderer, (pen, width, height) => {
      for (const [y, color] of [
        [0, '#fff6e0'],
        [0.3, '#9fc9d8'],
        [0.5, '#3d5a60'],
        [0.62, '#a9713f'],
        [0.85, '#4a2f1a'],
      ] as const) {
        pen.fillStyle = color;
        // Each band is painted past the bottom edge and the next one covers its lower part, so the
        // colours have to run from top to bottom.
        pen.fillRect(0, y * height, width, height);
      }
      pen.fillStyle = '#ffffff';
      for (const x of [0.1, 0.35, 0.6, 0.85]) pen.fillRect(x * width, 0.12 * height, 0.1 * width, 0.16 * height);
    });
    this.#wardrobe = new Wardrobe(mirror);
    this.#tray = new Tray(this.clock, mirror);
    this.world.add(this.#workshop, this.#magnet, this.#tray, this.#spanner, this.#lightning, this.#effects);
    // Last, because setup and #clear already use the wardrobe, the tray and the effects.
    this.lobby();
  }

  /** Three robots show what can be built. */
  lobby(): void {
    this.setup(LOBBY_COLORS.map((color) => ({ name: '', color })));
    this.#workshop.label([]);
    // Set after setup, whose #clear has just switched the view to play.
    this.#view = 'lobby';
    for (const [seat, standing] of LOBBY.entries()) this.setState(seat, standing);
    const [first, ...others] = this.#robots;
    if (first) this.#putOnTable(first);
    // One stands to either side: place 0 at -1.9, place 1 at 1.9.
    for (const [place, robot] of others.entries()) robot.stand(this.#shelf(robot, place ? 1.9 : -1.9), SHELF.size);
    first?.actor.act('wave');
  }

  setup(players: readonly Entry[]): void {
    // Stops the old robots' moves before they leave.
    this.#clear();
    for (const robot of this.#robots) robot.leave();
    this.#robots = players.map(({ color }, seat) => new Robot(seat, color, this.#wardrobe));
    for (const robot of this.#robots) {
      robot.stand(this.#shelf(robot, shelfX(robot.seat, players.length)), SHELF.size);
      this.world.add(robot.actor);
    }
    this.#workshop.label(players.map((player, seat) => ({ ...player, x: shelfX(seat, players.length) })));
  }

  /**
   * Without anybody on the turntable, as in the parade, the robot is undefined.
   */
  override get sights() {
    return { robot: this.#thrower?.actor };
  }

  /** Straight to a position, without a sound. */
  restore(standings: readonly Standing[], thrower: number): void {
    // Moves still running would otherwise go on changing the robots after they have been put in
    // place.
    this.#clear();
    // #clear only marks the robots as being on the shelf; this moves them there.
    for (const robot of this.#robots) robot.stand(robot.home, SHELF.size);
    for (const [seat, standing] of standings.entries()) this.setState(seat, standing);
    const robot = this.#robots[thrower];
    if (robot) this.#putOnTable(robot, standings[thrower]?.bolts);
  }

  setState(seat: number, { slots, jetpack, done }: Standing): void {
    const robot = this.#robots[seat];
    if (!robot) return;
    robot.wake(!!done);
    // Empty slots are passed on too, as null.
    for (const [slot, part] of slots.entries()) robot.fit(slot, part);
    robot.jetpack = jetpack;
    robot.settle();
  }

  setThrower(seat: number, bolts: number): number {
    const robot = this.#robots[seat];
    // Calling the same robot again costs no time and doesn't restart its leap.
    if (!robot || robot === this.#thrower) return 0;
    if (this.#thrower) this.#sendHome(this.#thrower);
    this.#thrower = robot;
    this.#tray.show(bolts);
    this.#move(robot, 'table', TABLE, 1);
    return 1100;
  }

  fit(seat: number, slot: number, part: Part, lands: Lands): number {
    const robot = this.#robots[seat];
    if (!robot) return 0;
    // The part belongs to the robot at once; #crane then hides it and shows it coming down.
    robot.fit(slot, part);
    return this.#crane(robot, slot, 0, lands);
  }

  swap(seat: number, slot: number, part: Part, lands: Lands): number {
    const robot = this.#robots[seat];
    if (!robot) return 0;
    // Before the new part is fitted, since it takes the old one out of the slot.
    this.#knockOff(robot, slot);
    robot.fit(slot, part);
    this.cb('onSwap');
    // The turntable's top and the robot share one angle, so the robot seems to stand still on it.
    const turnTo = (yaw: number) => void (this.#workshop.top.rotation.y = robot.actor.rotation.y = yaw);
    this.clock.tween({
      seconds: 0.8,
      step: (share) => turnTo(2 * Math.PI * smoothStep(share)),
      end: () => turnTo(0),
    });
    // The wait gives the old part time to fly clear. The move takes 0.35 + 1.55 seconds, or 1900
    // milliseconds.
    return this.#crane(robot, slot, 0.35, lands);
  }

  shine(seat: number, slot: number, shine: number, lands: Lands): number {
    const robot = this.#robots[seat];
    // A slot holds a list of fitted pieces; the first tells the style. An empty slot has nothing
    // to polish.
    const [old] = robot?.slots[slot] ?? [];
    if (!robot || !old) return 0;
    const gold = shine === GOLD;
    this.later(0.2, () => {
      // Fitted anew in the same style, only with the new shine.
      robot.fit(slot, { style: old.style, shine });
      robot.squash = 0.6;
      robot.spot(slot, spot);
      this.#effects.spark(spot, gold ? 44 : 20, shineColor(shine), gold ? 2.2 : 1.4);
      this.#effects.flash(spot, shineColor(shine), gold ? 1 : 0.6);
      if (gold) this.camera.jolt(0.05);
      this.cb(gold ? 'onGold' : 'onShiny');
      lands();
    });
    return gold ? 1200 : 900;
  }

  bolt(bolts: number, lands: Lands): number {
    this.#tray.drop(bolts, (at) => {
      this.#effects.spark(at, 6, '#fff', 0.7);
      this.cb('onBolt');
      lands();
    });
    return 700;
  }

  sparePart(seat: number, slot: number, lands: Lands): number {
    const robot = this.#robots[seat];
    if (!robot) return 0;
    // Read before the bolts are spent, because the time returned depends on how many there were:
    // three give 1250 + 390 = 1640.
    const { shown } = this.#tray;
    const to = robot.spot(slot, new Vector3());
    this.cb('onSpare', 'rattle');
    this.#tray.spend(to, (last) => {
      this.#effects.spark(to, 10, '#cfe3ff', 1.1);
      // Each arrival sparks, but only the last one brings the ding and the news.
      if (!last) return;
      robot.squash = 0.5;
      this.cb('onSpare', 'ding');
      lands();
    });
    // Its news can be read before the part comes.
    return 1250 + 130 * shown;
  }

  /** The outer bull tightens a slot; the bullseye strikes it. */
  spanner(seat: number, slot: number, kind: 'spanner' | 'bullseye', lands: Lands): number {
    const robot = this.#robots[seat];
    if (!robot) return 0;
    const at = robot.spot(slot, new Vector3());
    if (kind === 'bullseye') {
      this.#darkT = 0.75;
      this.later(0.25, () => {
        // A copy of where the magnet is now, as the magnet itself keeps moving.
        this.#lightning.strike(this.#magnet.position.clone(), at, { ...BOLT, seconds: 0.6 });
        this.#effects.spark(at, 40, '#ff8fc2', 2.4);
        this.camera.jolt(0.12);
        robot.squash = 1;
        this.cb('onZap');
        lands();
      });
      // Light returns shortly after the bolt, which strikes at 0.25 and lasts 0.6 seconds.
      this.later(0.85, () => (this.#darkT = 0));
      return 1150;
    }
    // Cloned, because add changes its vector and the sparks below still need the slot's own place.
    this.#spanner.work(at.clone().add(BESIDE));
    this.later(0.4, () => {
      this.#effects.spark(at, 14);
      this.cb('onSpanner');
      lands();
    });
    this.later(0.9, () => this.#effects.spark(at, 10));
    return 1350;
  }

  jetpack(seat: number, lands: Lands): number {
    const robot = this.#robots[seat];
    if (!robot) return 0;
    robot.jetpack = true;
    this.clock.tween({
      seconds: 0.4,
      // The pack starts 1.3 above its place and comes down to 0.
      step: (share) => (robot.packAbove = 1.3 * (1 - easeOutCubic(share))),
      end: () => {
        robot.squash = 0.5;
        this.cb('onJetpack', 'clamp');
      },
    });
    this.later(0.55, () => {
      this.cb('onJetpack', 'whoosh');
      lands();
    });
    this.clock.tween({
      delayS: 0.6,
      seconds: 1.8,
      step: (share) => {
        // Up during the first quarter, down again from 0.78 on. Both arguments run outside 0 to 1,
        // so this counts on the easings holding their end values there.
        const height = easeOutCubic(4 * share) * (1 - smoothStep((share - 0.78) / 0.22));
        robot.hover = 0.42 * height;
        robot.flame = height;
        robot.floats = height > 0.05;
        // One full turn between shares 0.15 and 0.8; the end sets the angle back to 0, which looks
        // the same.
        robot.actor.rotation.y = 2 * Math.PI * smoothStep((share - 0.15) / 0.65);
        if (height > 0.1) this.#effects.exhaust(robot.spot(LEGS, spot));
      },
      end: () => {
        robot.land();
        robot.squash = 0.9;
        robot.actor.rotation.y = 0;
        this.#effects.dust(TABLE);
        this.camera.jolt(0.06);
      },
    });
    return 2500;
  }

  /** The lights go down, the lightning strikes, and it opens its eyes. */
  alive(seat: number, lands: Lands): number {
    const robot = this.#robots[seat];
    if (!robot) return 0;
    this.cb('onAlive', 'hum');
    this.#darkT = 1;
    this.#zoomT = 0.45;
    const head = robot.spot(HEAD, new Vector3());
    this.later(0.45, () => {
      this.#lightning.strike(this.#magnet.position.clone(), head, { ...BOLT, seconds: 0.75 });
      this.camera.jolt(0.1);
      robot.squash = 1;
    });
    for (const after of [0.5, 0.75, 1]) {
      // The chest is looked up when each spark flies, since the shared vector won't keep its value
      // until then.
      this.later(after, () => this.#effects.spark(robot.spot(CHEST, spot), 22, '#bfe6ff', 2.2));
    }
    this.later(1.2, () => {
      robot.wake(true);
      robot.actor.character.party = true;
      this.#darkT = 0;
      this.#effects.party();
      // The value of ALIVE_POINTS, written out.
      this.#effects.figures.rise('+3', head, { color: '#ffcf5a', size: 0.6 });
      for (const other of this.#robots) if (other !== robot) other.actor.act('clap', 2.2);
      this.cb('onAlive', 'eyes');
      lands();
    });
    this.later(3.3, () => {
      robot.actor.character.party = false;
      // Once the winners are being celebrated, the zoom belongs to celebrate.
      if (!this.#over) this.#zoomT = 0;
    });
    return 3400;
  }

  /** First Spark: those robots dance for a moment, wherever they are. */
  dance(seats: readonly number[]): void {
    for (const { seat, actor } of this.#robots) if (seats.includes(seat)) actor.character.cheerT = 2.2;
  }

  /** All jump down from the shelf and strut along the bench. */
  parade(): number {
    this.#view = 'parade';
    this.#tray.show(0);
    this.#thrower = null;
    const count = this.#robots.length;
    const gap = paradeGap(count);
    this.cb('onParade');
    for (const [place, robot] of this.#robots.entries()) {
      // Centred on the middle of the bench: three robots stand at -1.15, 0 and 1.15.
      const at = new Vector3((place - (count - 1) / 2) * gap, 0.1, PARADE.z);
      const aside = at.clone().setX(at.x + PARADE.strut);
      const back = at.clone().setX(at.x - PARADE.strut);
      // One after another. A leap and three walks take 1.1 + 1.7 seconds, so the sixth robot, 0.8
      // seconds late, is done at 3.6, within the 4.2 returned.
      this.later(0.16 * place, () => {
        this.#move(robot, 'floor', at, PARADE.size);
        robot.actor.walk(aside, { seconds: 0.5 }).walk(back, { seconds: 0.8 }).walk(at, { seconds: 0.4 });
        robot.actor.call(() => {
          robot.face();
          robot.actor.character.party = true;
        });
      });
    }
    return 4200;
  }

  celebrate(winners: readonly number[]): number {
    // Ends moves that are still under way, which is why each robot is landed below.
    this.clock.clear();
    this.#over = true;
    this.#view = 'win';
    this.#thrower = null;
    this.#tray.show(0);
    this.#darkT = 0;
    this.#effects.party();
    // One winner stands at full size, two at 0.8, and more at 0.62 to fit on the table.
    const size = [1, 0.8][winners.length - 1] ?? 0.62;
    const reach = winners.length > 2 ? 0.6 : 0.5;
    for (const robot of this.#robots) {
      robot.land();
      const place = winners.indexOf(robot.seat);
      if (place < 0) {
        // A robot already on the shelf, or leaping there, needs no second move.
        if (robot.place !== 'shelf') this.#sendHome(robot);
        robot.actor.call(() => robot.actor.act('clap'));
        continue;
      }
      // Spread evenly: two stand at -0.5 and 0.5, three at -0.6, 0 and 0.6. A lone winner stands
      // in the middle, where the formula would divide by 0.
      const x = winners.length > 1 ? reach * ((2 * place) / (winners.length - 1) - 1) : 0;
      this.#move(robot, 'table', new Vector3(x, TABLE.y, 0), size);
      robot.actor.call(() => {
        // A robot can win without having come alive, and opens its eyes here all the same.
        robot.wake(true);
        robot.actor.character.party = true;
      });
    }
    this.#zoomT = 0.25;
    return 2500;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { effects: this.#effects, robots: this.#robots };
  }

  protected animate(dt: number): void {
    const { t } = this;
    const party = this.#over || this.#view === 'parade';
    this.#dark = approach(this.#dark, this.#darkT, 9, dt);
    this.#workshop.daylight = 1 - this.#dark;
    this.#workshop.update(dt, t, party);
    const swings = SWINGS[this.#view];
    const { rotation } = this.#workshop.top;
    // In play and in the parade the swing is 0 and the angles are left alone, so that the turns of
    // a swap or a jetpack aren't overwritten.
    if (swings) rotation.y = swings * Math.sin(0.45 * t);
    for (const robot of this.#robots) {
      if (swings) robot.actor.rotation.y = robot.place === 'table' ? rotation.y : 0;
      robot.update(dt, t);
      this.#gleam(robot, dt);
    }
    this.#magnet.update(dt, t);
    if (this.#over && happens(1.6, dt)) {
      this.#effects.firework();
      this.cb('onFirework');
    }
    if (this.#over && happens(14, dt)) this.#effects.rain();
    this.#lightning.step(dt);
    this.#effects.update(dt);
    this.#aim(dt);
  }

  #aim(dt: number): void {
    const { t } = this;
    this.#zoom = approach(this.#zoom, this.#zoomT, 1.8, dt);
    const zoom = this.#zoom;
    const view = this.#view;
    const swing = view === 'lobby' ? 0.5 * Math.sin(0.17 * t) : view === 'win' ? 0.35 * Math.sin(0.25 * t) : 0;
    const { height, distance, look } = view === 'parade' ? this.#fromAfar : FROM_NEAR;
    // From 0 at a shape of 1.9 to 1 at 2.6. Halfway, at 2.25, the lens is at 32.25 degrees.
    const low = view === 'play' ? clamp((this.camera.shape - 1.9) / 0.7, 0, 1) : 0;
    // Upright, the board on the left would hide the turntable.
    const aside = this.camera.upright && view === 'play' ? -0.25 : 0;
    this.camera
      .from(swing + aside, height - 0.15 * zoom, distance - 1.5 * zoom)
      .towards(aside, look + LOW.look * low, 0, lerp(FOV, LOW.fov, low));
  }

  /** The whole parade is in the picture, however many there are. */
  get #fromAfar(): typeof FROM_AFAR {
    const count = this.#robots.length;
    // From the middle to the outer edge of the last robot, with its strut and half its size.
    const halfWidth = (paradeGap(count) * (count - 1)) / 2 + PARADE.strut + PARADE.size / 2;
    const aspect = this.camera.upright ? LENS.minUprightAspect : LENS.minAspect;
    // Half the lens angle in radians, then its tangent: the half width in view for each unit of
    // distance.
    const slope = Math.tan((FOV * Math.PI) / 360) * aspect;
    // Six robots need about 2.79 to either side; divided by 0.459 and with the row's own 1.35
    // added, that puts the camera at about 7.4. A short row stays at 6.2.
    return { ...FROM_AFAR, distance: Math.max(FROM_AFAR.distance, PARADE.z + halfWidth / slope) };
  }

  #gleam(robot: Robot, dt: number): void {
    for (let slot = 0; slot < robot.slots.length; slot++) {
      const shine = robot.slots[slot]?.[0]?.shine ?? 0;
      // Empty and plain slots don't gleam. Gold does so more often than shiny, and a small robot
      // less than a big one.
      if (shine < SHINY || !happens((shine === GOLD ? 7 : 2.2) * robot.size, dt)) continue;
      this.#effects.gleam(robot.spot(slot, spot), robot.size, shine === GOLD);
    }
  }

  #shelf(robot: Robot, x: number): Vector3 {
    // Changes the robot's own home and returns that same vector, so #sendHome later finds the new
    // place.
    return robot.home.set(x, SHELF.top + 0.03, SHELF.z);
  }

  #putOnTable(robot: Robot, bolts = 0): void {
    robot.place = 'table';
    robot.casts = true;
    // At once, where #move would leap.
    robot.stand(TABLE, 1);
    this.#thrower = robot;
    this.#tray.show(bolts);
  }

  #move(robot: Robot, place: Robot['place'], to: Vector3, size: number): void {
    const { actor, size: from } = robot;
    // Names the goal from the start of the leap, so whoever asks on the way already gets the new
    // place.
    robot.place = place;
    robot.casts = place !== 'shelf';
    actor.stop().leap(to, { seconds: MOVE_S, height: 0.6, soft: true, flails: true });
    robot.face();
    this.clock.tween({
      seconds: MOVE_S,
      step: (share) => (robot.size = from + (size - from) * smoothStep(share)),
      end: () => {
        robot.squash = 0.8;
        this.#effects.dust(to);
      },
    });
  }

  #sendHome(robot: Robot): void {
    this.#move(robot, 'shelf', robot.home, SHELF.size);
  }

  /** The crane lowers what has just been fitted, and it snaps on. */
  #crane(robot: Robot, slot: number, delayS: number, lands: Lands): number {
    const fitted = robot.slots[slot] ?? [];
    // The resting places are noted before the tween starts to shift the pieces.
    const rests = fitted.map(({ group }) => group.position.clone());
    const from = APPROACH[slot] ?? BESIDE;
    const way = new Vector3();
    // Hidden until the tween's first step, so that during a delay the part doesn't show in its
    // slot; the outline marks the place meanwhile.
    for (const { group } of fitted) group.visible = false;
    robot.showOutline(slot, true);
    const put = () => {
      for (const [side, { group }] of fitted.entries()) {
        const rest = rests[side];
        const { parent } = group;
        if (!rest || !parent) continue;
        // The way is the world's; the part hangs from a joint that has its own turn and size.
        parent.getWorldQuaternion(turn).invert();
        // Undoes the robot's size and the joint's turn: at size 0.5, a way of 0.75 in the world is
        // 1.5 at the joint.
        group.position.copy(way).divideScalar(robot.size).applyQuaternion(turn).add(rest);
      }
    };
    this.clock.tween({
      delayS,
      seconds: DROP.lands,
      step: (share) => {
        const s = share * DROP.lands;
        for (const { group } of fitted) group.visible = true;
        // Starts 1.7 up and reaches 0 at 0.85 seconds.
        const above = 1.7 * (1 - easeOutCubic(s / DROP.arrives));
        // Stays 0 until the part has arrived, then runs to 1 in the last 0.15 seconds and closes
        // the sideways gap.
        const home = Math.max(0, (s - DROP.arrives) / (DROP.lands - DROP.arrives));
        way.copy(from).multiplyScalar(1 - home ** 2);
        way.y += above;
        put();
        // The magnet lets go as soon as the part starts to close that gap.
        this.#magnet.held = home === 0;
        robot.spot(slot, this.#magnet.target).add(way);
        // The magnet hangs 0.42 above the part, but for slots other than the head no lower than
        // OVERHEAD.
        this.#magnet.target.y = Math.max(this.#magnet.target.y + 0.42, slot === HEAD ? 0 : OVERHEAD);
      },
      end: () => {
        // Leaves the pieces exactly at rest, whatever the last step came to.
        way.set(0, 0, 0);
        put();
        this.#magnet.rest();
        robot.showOutline(slot, false);
        robot.squash = 1;
        this.camera.jolt(0.05);
        robot.spot(slot, spot);
        const shine = fitted[0]?.shine ?? 1;
        this.#effects.spark(spot, 24, '#ffd15a', 2.2);
        if (shine > 1) this.#effects.spark(spot, shine === GOLD ? 34 : 16, shineColor(shine), 1.8);
        this.cb('onClank');
        lands();
      },
    });
    return ms(delayS + DROP.seconds);
  }

  /** The old part flies off and rides away on the belt. */
  #knockOff(robot: Robot, slot: number): void {
    for (const { group } of robot.slots[slot] ?? []) {
      // Attaching keeps the group where it is seen while it changes from the robot's parent to the
      // world.
      this.world.attach(group);
      const to = new Vector3(BELT.near, BELT.y + 0.12, BELT.z);
      const away = new Vector3(BELT.x + 2.2, BELT.y + 0.12, BELT.z);
      const spin = new Vector3(3, 2, -9);
      // The second leg starts when the first lands; only at its end does the group leave the
      // scene.
      const rides = () => fly(this.clock, group, { to: away, seconds: 2.6, lands: () => group.removeFromParent() });
      // Lets #clear remove a part whose flight was cut short. One that has already ridden away is
      // simply removed again, to no effect.
      this.#flying.push(group);
      fly(this.clock, group, { to, seconds: 0.75, height: 0.9, spin, lands: rides });
    }
    // The group now belongs to the world, so the robot has to forget it.
    robot.slots[slot] = null;
  }

  #clear(): void {
    // First, so that nothing still running can undo the resets below.
    this.clock.clear();
    for (const group of this.#flying.splice(0)) group.removeFromParent();
    this.#effects.removeAll();
    this.#magnet.rest(true);
    this.#lightning.sweepUp();
    this.#spanner.visible = this.#over = false;
    this.#thrower = null;
    this.#tray.show(0);
    // Darkness ends at once, but #zoom itself is left, so the camera glides back.
    this.#zoomT = this.#darkT = this.#dark = 0;
    this.#view = 'play';
    this.#workshop.top.rotation.y = 0;
    for (const robot of this.#robots) {
      // Only the mark changes; setup and restore see to where the robots stand.
      robot.place = 'shelf';
      robot.casts = false;
    }
  }
}

export const createOdezScene = (mount: HTMLElement, options: SceneOptions<OdezCalls>): Promise<OdezScene> =>
  openScene(mount, options, SETTING, (stage) => new OdezScene(stage));
