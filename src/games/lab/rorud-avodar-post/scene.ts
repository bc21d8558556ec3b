/*
 * Draws an island with one village for each number, vans for the players and a postie who carries
 * the parcels. A caller sets up the players and the stop, then sets off moments, which answer in
 * milliseconds how long to wait. A moment starts its first movements at once and puts later ones
 * on a shared clock; clearing that clock is how a new stop, a new thrower or a restored state
 * drops what was still to come. The current stop, mode and view decide what animate moves in a
 * frame and where the camera goes.
 */
import { type Object3D, Vector3 } from 'three';
import { BED_RADIANS } from '../../../common/board';
import { range } from '../../../common/numbers';
import { Confetti } from '../../scene/confetti';
import { approach, happens, randomAround, wrapAngle } from '../../scene/easing';
import { RisingFigures } from '../../scene/figures';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { glow } from '../../scene/glow';
import { blobShadow } from '../../scene/painting';
import { Effects } from '../../scene/sea/effects';
import { placed, shadowed } from '../../scene/shapes';
import { Flags, Parcels, parcelModel } from './scene/deliveries';
import { Goose } from './scene/goose';
import { Highlights } from './scene/highlights';
import { daylight, HAZE, Island } from './scene/island';
import { alongRoad, angleAt, LANE, laneOut, PORCH, polar, ROAD, stopAngle, VILLAGES } from './scene/layout';
import { Offshore } from './scene/offshore';
import { Postman } from './scene/postman';
import type { Van } from './scene/van';
import { VanQueue } from './scene/van-queue';
import { type PlateLook, Villages } from './scene/villages';
import type { Flag, Stop } from './state';
import { COLORS, GREEN, MUSTARD, ORANGE } from './view';

type PostCalls = {
  onDrive: [];
  onParcel: [kind: 'first' | 'delivered' | 'extra'];
  onFlag: [];
  onKnock: [];
  onPuff: [];
  onSplash: [];
  onStamp: [];
  onGoose: [];
  onFlourish: [];
  onBell: [];
  onCheer: [];
};

interface Standing {
  /** Null once the round is over. */
  stop: Stop | null;
  order: readonly number[];
  /** Whose visit it is, by place in the order. */
  pos: number;
  /**
   * The side of the stop on which the van and the gate are, used as a sign on the angle.
   */
  way: 1 | -1;
  flags: readonly Flag[];
  played: readonly number[];
  lit: boolean;
}

const SETTING: Setting = {
  base: './rorud-avodar-post-assets/',
  models: ['van', 'postie', 'goose', 'office', 'chapel', 'mill', 'row'],
  pictures: [],
  exposure: 1.05,
  haze: HAZE,
  fog: { near: 60, far: 190 },
  lens: { fov: 38, near: 0.5, far: 400, rate: 2, minAspect: 1.3, minUprightAspect: 0.95 },
};
/**
 * The common look of the sparks. Moments spread it and change the colour, speed or size.
 */
const GOLD = {
  color: '#ffd54a',
  color2: '#fff6c8',
  speed: 2.2,
  upSpeed: 2,
  lifeS: 1,
  size: 0.2,
  gravity: -3,
  drag: 1.4,
};
const DUST = { color: '#f4e6c2', speed: 1.3, size: 0.34, lifeS: 0.8, spread: 0.25, growth: 1.4, opacity: 0.75 };
const EXHAUST = { color: '#f4ecd8', speed: 0.25, size: 0.16, lifeS: 0.6, spread: 0.05, growth: 1.5, opacity: 0.55 };
const LETTERS = ['#ffffff', '#fff4d8', '#ffe9b0', '#dfeeff', '#ffd0c4'];
const BELFRY = new Vector3(0, 3.9, 0);
const OFFICE = { x: 0, y: 1.05, z: -0.45 };
/**
 * Set from the office, so the light moves along when the building is placed elsewhere.
 */
const CLOCK = { y: OFFICE.y + 2.06, z: OFFICE.z + 0.6 };
const CLOCK_FLASH_S = 2.6;
const HOME = new Vector3(0, 20.5, 14.2);
const CENTRE = new Vector3(0, -0.3, 0.95);
/** How near the camera comes to a stop, as a share of the way to the whole island. */
const NEAR = 0.57;
/** So much wider than high, as over the results. */
const LOW_ROOM = 2.5;
/** From the stop to the villages beside it that are in the picture, as an angle. */
const IN_VIEW = 2.5 * BED_RADIANS;
/**
 * Long enough for the camera to draw back, show the far village and stay a moment.
 */
const FAR_LOOK_S = 1.8;
const GEESE = 3;
const LAP_S = 11;

/**
 * A scratch vector shared by many methods, which saves making new ones in each frame. Its value
 * lasts only until the next write, so nothing may keep hold of it.
 */
const spot = new Vector3();

/** An island laid out as a dartboard, with a van for each player and one postie for all. */
export class PostScene extends GameScene<PostCalls> {
  /** The address to throw at: always the newest, however far the vans have got. */
  address: () => Stop | null = () => this.#stop;
  readonly #queue: VanQueue;
  readonly #island: Island;
  readonly #villages: Villages;
  readonly #parcels = new Parcels();
  readonly #flags = new Flags(COLORS, 1);
  readonly #highlights = new Highlights();
  readonly #postman: Postman;
  readonly #geese: readonly Goose[];
  readonly #effects: Effects;
  readonly #figures = new RisingFigures(4);
  readonly #confetti = new Confetti(220, { colors: LETTERS, size: { width: 0.24, height: 0.16 } });
  readonly #bell: Object3D | undefined;
  readonly #clockLight = glow('#fff0b8', 3.2, 0);
  readonly #offshore = new Offshore();
  #stop: Stop | null = null;
  /**
   * Says what is going on, while the view below says where the camera looks. In the final mode
   * letters keep falling.
   */
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /** The island turns in the lobby. */
  #spin = 0;
  #view: 'lobby' | 'home' | 'stop' | 'depot' | 'lap' = 'lobby';
  /**
   * Seconds left in which the camera shows the whole island although the view is a single stop.
   */
  #highS = 0;
  /**
   * How far the bell swings. A moment sets it and animate lets it die away.
   */
  #swing = 0;
  #clockS = 0;

  /**
   * Players are set before the lobby, because the lobby shares its flags out among the vans and
   * needs their number.
   */
  constructor(stage: Stage<PostCalls>) {
    super(stage);
    const { models, options } = stage;
    const light = !!options.light;
    this.#queue = new VanQueue(models.get('van'));
    this.#island = new Island(light);
    this.#villages = new Villages(['chapel', 'mill', 'row'].map((name) => models.get(name)));
    this.#postman = new Postman(models.get('postie'), parcelModel());
    this.#geese = range(1, GEESE).map((seed) => new Goose(models.get('goose'), seed));
    this.#effects = new Effects(light);
    // A clone, so that placing the office leaves the loaded model as it was. The bell is looked up
    // in this copy, as a bell from the original would swing unseen.
    const office = models.get('office')?.clone();
    this.#bell = office?.getObjectByName('bell');
    if (office) this.world.add(placed(shadowed(office), OFFICE.x, OFFICE.y, OFFICE.z));
    this.world.add(
      ...daylight(),
      this.#queue,
      this.#island,
      this.#villages,
      this.#parcels,
      this.#flags,
      this.#highlights,
    );
    this.#clockLight.position.set(OFFICE.x, CLOCK.y, CLOCK.z);
    this.world.add(...this.#geese, this.#effects, this.#figures, this.#confetti, this.#clockLight, this.#offshore);
    if (this.#postman.actor) this.world.add(this.#postman.actor);
    if (light) this.#postman.actor?.add(blobShadow(0.9, 0.9));
    this.setPlayers(2);
    this.lobby();
  }

  /**
   * The postie is offered only during play, since in the lobby and at the end there is no visit to
   * follow.
   */
  override get sights() {
    return { van: this.#thrower, postie: this.#mode === 'play' ? this.#postman.actor : undefined };
  }

  // ---- Setters ----

  setPlayers(count: number): void {
    this.#queue.setPlayers(count);
    this.#flags.setPlayers(COLORS, count);
    this.#reset('play');
    this.#queue.park();
    this.#postman.stand(PORCH, 'wave');
    this.#view = 'home';
  }

  lobby(): void {
    this.#reset('lobby');
    this.#queue.park();
    // Ten villages with flags and parcels as decoration. The remainder deals them out to the vans
    // in turn.
    for (const [at, village] of [20, 1, 6, 11, 3, 17, 14, 9, 13, 2].entries()) {
      this.#flags.raise([village, at % this.#queue.vans.length], true);
      this.#parcels.lay(village);
    }
    this.#postman.stand(PORCH, 'wave');
    for (const [at, goose] of this.#geese.entries())
      goose.stand(new Vector3(1.15 + 0.62 * at, 0, 2.2 + 0.2 * at), 0.5 - 0.4 * at);
    this.#view = 'lobby';
  }

  /** The island as a state has it, with nothing moving and nothing heard. */
  restore({ stop, order, pos, way, flags, played, lit }: Standing): void {
    // Comes first, as timers still waiting from an undone dart would otherwise act on the restored
    // island.
    this.#reset('play');
    for (const flag of flags) {
      this.#flags.raise(flag, true);
      this.#parcels.lay(flag[0]);
    }
    this.#queue.lineUp(order, pos);
    this.#setStop(stop);
    this.mark(flags, played);
    if (typeof stop === 'number') {
      const at = stopAngle(stop);
      // The van is put in place with its side before the gate is worked out, because the gate
      // reads the side from the queue.
      this.#queue.standAt(stop, way);
      this.#postman.stand(this.#gate(at));
      // The same spot that the goose returns to after a chase, so a restored visit looks like a
      // played one.
      this.#geese[0]?.stand(polar(at - 0.11, 7.1));
      this.#highlights.lit = lit;
    } else {
      this.#queue.park();
      this.#postman.stand(PORCH);
    }
    this.#aim();
    // Jumps to the view instead of gliding there from wherever the camera was.
    this.camera.snap();
  }

  /** Which villages have their post, and which have been left without. */
  mark(flags: readonly Flag[], played: readonly number[]): void {
    const found = new Set(flags.map(([village]) => village));
    // Villages outside the played list get no mark, even if the flags contain them.
    const looks = played.map((village): [number, PlateLook] => [village, found.has(village) ? 'found' : 'missed']);
    this.#villages.mark(new Map(looks));
  }

  // ---- Moments: each answers its length in ms ----

  gotoStop(stop: Stop, order: readonly number[]): number {
    // Whatever the last visit still had planned is dropped before the vans leave.
    this.clock.clear();
    this.#mode = 'play';
    // Ends the strong wind that the halfway moment leaves on.
    this.#flags.wind = 1;
    this.#queue.lineUp(order);
    this.#highlights.lit = false;
    this.#postman.getIn();
    this.#setStop(stop);
    this.cb('onDrive');
    return typeof stop === 'number' ? this.#driveTo(stop) : this.#driveHome();
  }

  setThrower(seat: number): number {
    // Read before the next van is called up, because that changes who the thrower is. The postie
    // has to walk to the old van's door.
    const before = this.#thrower;
    const van = this.#queue.callUp(seat);
    // Without such a van the moment ends here, before anything under way is cancelled.
    if (!van) return 0;
    this.clock.clear();
    // At the sorting office the vans are parked, so the postie just walks along the porch to a
    // place in front of the next one.
    if (typeof this.#stop !== 'number') {
      this.#postman.actor?.stop().run(PORCH.clone().setX(0.7 * van.position.x), { seconds: 0.4 });
      this.later(0.45, () => this.#postman.faceUs());
      return 400;
    }
    // The postie reaches the old van and gets in at 0.3 seconds, the vans move up, and at 1.2
    // seconds the postie steps out of the new one. The answer leaves a little more for the walk to
    // the gate.
    if (before) this.#postman.actor?.stop().run(before.door(new Vector3()), { seconds: 0.3 });
    this.later(0.3, () => this.#postman.getIn());
    this.#queue.moveUp(this.#stop);
    this.later(1.2, () => this.#stepOut());
    return 1500;
  }

  glow(mode: boolean | 'flash'): number {
    const village = typeof this.#stop === 'number';
    // A flash is not a lasting light, so it switches this off and plays once. Away from a village
    // neither of them shows.
    this.#highlights.lit = mode === true && village;
    if (mode !== 'flash' || !village) return 0;
    this.#highlights.flash();
    return 900;
  }

  /**
   * The dart is an index, so 0 is the first. The effects wait in the callback until the parcel
   * arrives at the village.
   */
  deliver(seat: number, dart: number): number {
    const first = dart === 0;
    return this.#hand(1, 0.62, (village, at) => {
      this.#effects.puff(DUST, 8, at);
      this.cb('onParcel', first ? 'first' : 'delivered');
      // Repeats the points of the rules by index: 0 shows +5, 1 shows +3 and 2 shows +2. The two
      // lists have to be changed together.
      this.#tell(`+${[5, 3, 2][dart] ?? 0}`, at, first ? MUSTARD : GREEN);
      // Raising the flag answers the place of its top, where the sparks go half a second later.
      const top = this.#flags.raise([village, seat]);
      this.later(0.5, () => {
        this.#effects.spark({ ...GOLD, color: first ? GOLD.color : this.#colorOf(seat) }, first ? 40 : 18, top);
        this.cb('onFlag');
      });
      if (first) {
        this.#villages.hop(village, 0.45);
        this.#effects.spark(GOLD, 34, at);
        this.#confetti.cannon(spot.copy(at), new Vector3(0, 1, 0.1), 26, { speed: 4.5, spread: 0.8 });
        this.#postman.cheer(1.4);
      } else this.#postman.act('wave', 1.2);
      return first ? 2200 : 1800;
    });
  }

  extraPost(seat: number): number {
    // Smaller and quicker than a delivery, and it raises no flag, because the village has one by
    // now.
    return this.#hand(0.75, 0.5, (_, at) => {
      this.#effects.puff(DUST, 5, at);
      this.#effects.spark({ ...GOLD, color: this.#colorOf(seat), speed: 1.2 }, 12, at);
      this.cb('onParcel', 'extra');
      this.#tell('+1', at, GREEN);
      return 1100;
    });
  }

  /** Somebody opens the door next to it. */
  nextDoor(hit: number): number {
    this.#villages.hop(hit, 0.5);
    this.#villages.blink(hit, 'flash', 1.1);
    this.#tell('+1', polar(stopAngle(hit), VILLAGES, 0.6), ORANGE);
    this.cb('onKnock');
    this.#showWay(hit);
    // The postie first turns to the village of the stop and then points, and after 1.35 seconds
    // faces the player again.
    this.#postman.faceTo(polar(stopAngle(this.#stop), VILLAGES));
    this.#postman.act('point', 1.3);
    this.later(1.35, () => this.#postman.faceUs());
    return 1300;
  }

  /** `hit` is 0 for a miss and 25 for a bull. */
  wrong(hit: number, arrow: boolean): number {
    const at = stopAngle(this.#stop);
    this.#postman.act('look', 1);
    // A miss lands in the sea, at a distance of 12 and a little to either side of the stop.
    if (!hit) {
      this.#effects.splash(polar(at + randomAround(0.2), 12), 1.1);
      this.cb('onSplash');
      return 1000;
    }
    this.cb('onPuff');
    // Numbers end at 20, so this is the bull, and its dust rises in the middle of the island.
    if (hit > 20) {
      this.#effects.puff(DUST, 14, spot.set(0, 1.3, 1.1));
      return 900;
    }
    this.#effects.puff(DUST, 18, polar(stopAngle(hit), VILLAGES - 0.6, 0.3));
    // Wrapping gives the shorter way round. From 20 the 18 is two beds off and still in the
    // picture; the 3 is ten beds off, so the camera draws back.
    const far = Math.abs(wrapAngle(stopAngle(hit) - at)) > IN_VIEW;
    if (far) this.#highS = FAR_LOOK_S;
    // A far village waits 0.4 seconds with its hop, and hops higher, so that it can be seen once
    // the camera is on its way out.
    this.later(far ? 0.4 : 0, () => this.#villages.hop(hit, far ? 0.5 : 0.22));
    this.#villages.blink(hit, 'hit', far ? FAR_LOOK_S : 0.8);
    if (arrow) this.#showWay(hit);
    return 1000;
  }

  /** Nobody took the parcel, and the goose sees the postie off. */
  returnToSender(seat: number): number {
    const van = this.#queue.vans[seat];
    const { actor } = this.#postman;
    const goose = this.#geese[0];
    if (!van || typeof this.#stop !== 'number') return 0;
    const at = stopAngle(this.#stop);
    const home = polar(at, 7.5, 0.4);
    this.cb('onStamp');
    this.#postman.act('scratch', 0.5);
    this.#parcels.sendBack(this.clock, home, van.position.clone().setY(0.8));
    // The run starts at 0.45 seconds and takes 1.5, which brings the postie to the door at 1.95,
    // just when getIn is due. Changing one of these times means changing the others.
    this.later(0.45, () => {
      this.cb('onGoose');
      if (!actor) return;
      // Once round the van, and in at the door.
      const door = van.door(new Vector3());
      // Five angles beside the van, matched by place with five distances, lead round its inner
      // side and back out again.
      const round = [0.2, 0.24, -0.02, -0.2, -0.16].map((aside, leg) =>
        polar(van.angle + aside, [6.6, 5.5, 5.3, 5.5, 6.6][leg] ?? 6.6),
      );
      actor.stop().follow([...round, door], { seconds: 1.5, phasePerS: 24 });
      actor.character.flailT = 1.5;
      // The goose is given the postie's own position vector, not a copy, so its target moves as
      // the postie runs.
      if (goose) Object.assign(goose, { target: actor.position, angry: true });
      this.#effects.puff(DUST, 8, actor.position);
    });
    this.later(1.95, () => this.#postman.getIn());
    this.later(2.2, () => {
      // A new vector ends the chase and sends the goose back beside the stop.
      if (goose) Object.assign(goose, { target: polar(at - 0.11, 7.1), angry: false });
    });
    return 2400;
  }

  /** `ring` is 2 for the bullseye, 1 for the outer bull. */
  depot(seat: number, ring: number): number {
    // Anything but a bull is a miss here: some dust and a look round, without a bell.
    if (ring < 1) {
      this.#effects.puff(DUST, 10, spot.set(randomAround(1.2), 1.1, 2.7));
      this.#postman.act('look', 1);
      return 700;
    }
    const bullseye = ring > 1;
    this.#swing = bullseye ? 1.15 : 0.55;
    // The same 6 and 3 points as in the rules.
    this.#tell(bullseye ? '+6' : '+3', PORCH, this.#colorOf(seat));
    if (!bullseye) {
      this.cb('onBell');
      this.#effects.spark(GOLD, 16, BELFRY);
      this.#postman.act('wave', 1.2);
      return 1600;
    }
    // Both ends are included, so there are four peals, the last of them at 1.35 seconds.
    for (const peal of range(0, 3)) {
      this.later(0.45 * peal, () => {
        this.cb('onBell');
        this.#effects.spark({ ...GOLD, speed: 3, size: 0.3 }, 36, BELFRY);
        // All the island's letters at once.
        this.#confetti.cannon(BELFRY, new Vector3(0, 1, 0.25), 34, { speed: 6, spread: 1.5 });
      });
    }
    this.#clockS = CLOCK_FLASH_S;
    this.#postman.cheer(2.2);
    this.camera.jolt(0.1);
    return 2400;
  }

  halfway(): number {
    // As long as the moment itself, so the camera goes back to the stop when it ends.
    this.#highS = 3;
    // Until the next stop.
    this.#flags.wind = 2.2;
    this.cb('onFlourish');
    this.#sparkleFlags(0.4);
    return 3000;
  }

  /** A lap of honour, and the geese come too. */
  celebrate(winner: number): number {
    // Also ends the laps of an earlier celebration, which would otherwise keep starting new ones.
    this.clock.clear();
    this.#mode = 'final';
    this.#highlights.calm();
    this.#flags.wind = 2.4;
    this.cb('onCheer');
    const van = this.#queue.callUp(winner);
    if (van) {
      const { parked, position } = van;
      // A van at the sorting office joins the road at the lane, while one still at a village
      // starts where it stands and needs the others out of its way.
      const start = parked ? LANE : van.angle;
      // Straight on first, past the vans beside it.
      const out = parked ? [new Vector3(position.x, 0, 3), ...laneOut().slice(3)] : [];
      if (!parked) this.#queue.makeWay();
      // The end lies just short of the start, which makes it one nearly full turn in a single
      // direction.
      van.drive([...out, ...alongRoad(start, start - 0.02, 1)], LAP_S);
      // And again, for as long as anybody looks at the results.
      const lap = () => {
        van.drive(alongRoad(van.angle, van.angle - 0.02, 1), LAP_S);
        this.later(LAP_S, lap);
      };
      this.later(LAP_S, lap);
      // In single file, once the road behind it is free.
      let ahead = position;
      for (const [at, goose] of this.#geese.entries()) {
        // Fixed for this goose, as ahead has moved on to the next one by the time the timer runs.
        const target = ahead;
        goose.stand(polar(start - 0.3 * (at + 1), parked ? ROAD.middle : 7.1));
        // The first goose keeps a larger distance, since it walks behind a van and not behind
        // another goose.
        Object.assign(goose, { near: at ? 1.4 : 1.9, angry: true });
        this.later(parked ? 2.4 : 1.2, () => Object.assign(goose, { target }));
        ahead = goose.position;
      }
    }
    this.#postman.stand(PORCH);
    this.#postman.cheer(Number.POSITIVE_INFINITY);
    this.#view = 'lap';
    this.#sparkleFlags(0);
    // Six fireworks at steps of 0.7 seconds, the last at 3.5, within the 4.2 that are answered.
    for (const burst of range(0, 5)) {
      this.later(0.7 * burst, () => {
        const at = polar(2.4 * burst, 5, 5.5);
        this.#effects.firework(at, COLORS[winner] ?? MUSTARD, '#fff2b0');
        this.#rain(34);
      });
    }
    return 4200;
  }

  // ---- Pieces of moments ----

  /** Behind the winner's van, so that no letter falls right before the camera. */
  #rain(letters: number): void {
    spot.copy(this.#thrower?.position ?? PORCH);
    this.#confetti.rain(spot.set(spot.x, 4.5, spot.z - 1.5), 3, letters);
  }

  get #thrower(): Van | undefined {
    return this.#queue.thrower;
  }

  #colorOf(seat: number): string {
    return COLORS[seat % COLORS.length] ?? COLORS[0];
  }

  #gate(stop: number): Vector3 {
    // Set off a little from the village towards the side where the van stands.
    return polar(stop + 0.13 * this.#queue.way, 6.72);
  }

  #tell(text: string, at: Vector3, color: string): void {
    // Works on a copy in the scratch vector, because the place handed in may belong to something
    // that is still in use.
    this.#figures.rise(text, spot.copy(at).setY(at.y + 0.7), { color, size: 1.25, seconds: 1.5, by: 0.9 });
  }

  #showWay(hit: number): void {
    // A dart in the stop itself needs no way shown, and without a village there is nothing to
    // point to.
    if (typeof this.#stop === 'number' && hit !== this.#stop) this.#highlights.point(hit, this.#stop);
  }

  /** The postie hands over a parcel; `lands` answers how long all of it takes. */
  #hand(size: number, seconds: number, lands: (village: number, at: Vector3) => number): number {
    const village = this.#stop;
    if (typeof village !== 'number') return 0;
    const { actor } = this.#postman;
    // Copied, since the postie may move during the next 0.2 seconds while the parcel should leave
    // from here.
    const from = (actor?.position ?? this.#gate(stopAngle(village))).clone();
    this.#postman.act('give', 0.5);
    this.#postman.carry(true);
    // The parcel is in the postie's hand for 0.2 seconds. It is then taken away in the same moment
    // as the flying one appears, so that there are never two.
    this.later(0.2, () => {
      this.#postman.carry(false);
      this.#parcels.send(this.clock, from.setY(0.9), village, size, seconds, (at) => void lands(village, at));
    });
    // Told apart by size: extra post with 0.75 takes 1100, a delivery with 1 takes 1500.
    return size < 1 ? 1100 : 1500;
  }

  #stepOut(): void {
    // Looked up when the timer runs, so the postie leaves the van that is in front by then.
    const van = this.#thrower;
    if (van && typeof this.#stop === 'number') {
      this.#postman.stepOut(van.door(new Vector3()), this.#gate(stopAngle(this.#stop)));
    }
  }

  /**
   * Keeps the stop and the camera's view in step. A number gives the view of a village, "depot"
   * that of the sorting office and null the whole island.
   */
  #setStop(stop: Stop | null): void {
    this.#stop = stop;
    const village = typeof stop === 'number' ? stop : 0;
    if (village) this.#highlights.aim(village);
    this.#view = village ? 'stop' : stop ? 'depot' : 'home';
  }

  #driveTo(village: number): number {
    const seconds = this.#queue.driveTo(village);
    const at = stopAngle(village);
    // The postie waits in the van until it has arrived. The goose sets out at once from further
    // off and walks to the other end of its path meanwhile.
    this.later(seconds, () => this.#stepOut());
    const goose = this.#geese[0];
    goose?.stand(polar(at - 0.11, 7.9));
    if (goose) goose.target = polar(at - 0.11 * this.#queue.way, 7);
    return (seconds + 0.5) * 1000;
  }

  #driveHome(): number {
    const seconds = this.#queue.driveHome();
    this.later(seconds, () => this.#postman.stepOut(new Vector3(0.3, 1.05, 0.3), PORCH));
    // The answer is capped at 3 seconds, however long the vans take. The postie still steps out
    // when they have arrived.
    return Math.min(3000, (seconds + 0.4) * 1000);
  }

  #sparkleFlags(delayS: number): void {
    for (const [at, { foot, seat }] of this.#flags.all.entries()) {
      const color = this.#colorOf(seat);
      // Each flag sparkles 0.03 seconds after the one before it, so the last of twenty comes 0.57
      // seconds after the first.
      this.later(delayS + 0.03 * at, () =>
        this.#effects.spark({ ...GOLD, color, speed: 1.1 }, 8, foot.clone().setY(1.6)),
      );
    }
  }

  /**
   * Brings the island back to a bare state that setPlayers, lobby and restore build upon. It
   * leaves the camera's view alone, so each of them has to set one.
   */
  #reset(mode: 'lobby' | 'play'): void {
    // Before everything else, so that no waiting moment can raise a flag or move a goose on the
    // cleared island.
    this.clock.clear();
    this.#mode = mode;
    this.#villages.plates = mode === 'lobby' ? 0.62 : 1;
    this.#stop = null;
    this.#highS = this.#swing = this.#clockS = 0;
    this.camera.shake = 0;
    this.#flags.wind = 1;
    this.#flags.sweepUp();
    this.#parcels.sweepUp();
    this.#highlights.calm();
    this.#villages.calm();
    this.#villages.mark(new Map());
    this.#effects.sweepUp();
    this.#figures.sweepUp();
    this.#confetti.removeAll();
    for (const [at, goose] of this.#geese.entries()) goose.stand(polar(LANE + 0.35 * (at - 1) + 0.5, 3.2), 0.4 * at);
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return {
      vans: this.#queue.vans,
      postman: this.#postman,
      geese: this.#geese,
      confetti: this.#confetti,
      // Turns on the falling letters without moving the vans or the camera's view.
      party: () => (this.#mode = 'final'),
    };
  }

  // ---- Every frame ----

  protected animate(dt: number): void {
    const { t } = this;
    // The lobby turns slowly on. Afterwards the angle goes back to 0 by the shorter way, so a long
    // wait doesn't unwind as many turns.
    this.#spin = this.#mode === 'lobby' ? this.#spin + 0.08 * dt : approach(wrapAngle(this.#spin), 0, 3, dt);
    this.#island.update(t);
    // Asked for in each frame and not stored, so the marked village can be that of a newer state
    // than the one the vans are driving to.
    const address = this.#mode === 'play' ? this.address() : null;
    this.#villages.stop = typeof address === 'number' ? address : 0;
    this.#highlights.mark(address);
    this.#offshore.update(t);
    this.#villages.update(t, dt);
    for (const van of this.#queue.vans) {
      van.update(t, dt);
      if (van.moving) this.#effects.mayPuff(EXHAUST, 14, dt, van.position);
    }
    this.#postman.update(t, dt);
    for (const goose of this.#geese) goose.update(t, dt);
    // With a single van there is nobody to tell apart, so no spotlight is given.
    const shown = this.#mode === 'play' && this.#queue.vans.length > 1 ? this.#thrower : undefined;
    this.#highlights.spot(shown?.position, shown?.color);
    this.#highlights.update(t, dt);
    this.#parcels.step(dt);
    this.#flags.update(t, dt);
    // Depends on the time passed and not on the number of frames: after one second about 55
    // percent of the swing is left.
    this.#swing *= Math.exp(-0.6 * dt);
    if (this.#bell) this.#bell.rotation.x = this.#swing * Math.sin(7 * t);
    this.#clockS = Math.max(0, this.#clockS - dt);
    // Blinks at full strength and fades out over the last second, when the time left falls below
    // 1.
    this.#clockLight.material.opacity = 0.9 * (0.5 + 0.5 * Math.sin(14 * t)) * Math.min(1, this.#clockS);
    this.#effects.update(dt);
    this.#figures.update(dt);
    this.#confetti.step(dt);
    if (this.#mode === 'final' && happens(2.5, dt)) this.#rain(5);
    this.#highS = Math.max(0, this.#highS - dt);
    // Comes after the vans have moved, so the lap view uses where the winner is in this frame.
    this.#aim();
  }

  /**
   * The first view that fits wins. The lobby and the lap are tested before the seconds of the wide
   * view, so those can only interrupt the view of a stop or the sorting office.
   */
  #aim(): void {
    const { t } = this;
    const sway = 0.25 * Math.sin(0.21 * t);
    if (this.#view === 'lobby') {
      this.camera.from(7 * Math.sin(this.#spin), 9.4, 19.2).towards(0, 0.3, 0.7, 38);
    } else if (this.#view === 'lap' && this.#thrower) {
      const { position } = this.#thrower;
      // As far ahead as the camera lags behind.
      const { x, z } = polar(angleAt(position) + 0.28, Math.hypot(position.x, position.z), 0, spot);
      // On the far side it looks over the sorting office, from as much further away as its lens is longer.
      const far = Math.max(0, -z / ROAD.middle);
      // On the near side the lens stays at 28, or 17 for a very wide picture. At far 1 it narrows
      // by 27 percent, to about 20.4 or 12.4, which makes up for the camera standing higher.
      const fov = (this.camera.shape > LOW_ROOM ? 17 : 28) * (1 - 0.27 * far);
      this.camera.from(0.9 * x + sway, 4.6 + 5.4 * far, z + 7.4).towards(0.95 * x, 0.7, z, fov);
    } else if (this.#view === 'home' || this.#highS > 0) {
      this.camera.from(HOME.x + sway, HOME.y, HOME.z).towards(CENTRE.x, CENTRE.y, CENTRE.z, 45);
    } else {
      const village = typeof this.#stop === 'number';
      // The distance looked at grows from 6.1 to 8.3 as the cosine of the stop's angle goes from 0
      // to 1, and stays at 6.1 for the other half of the island.
      if (village)
        polar(stopAngle(this.#stop), 6.1 + 2.2 * Math.max(0, Math.cos(stopAngle(this.#stop))), -0.3, spot).add(CENTRE);
      else spot.set(0, 1.5, 0.5);
      // A share of the way out to the home view: the smaller it is, the closer the camera. The
      // sorting office is shown from nearer than a village.
      const near = village ? NEAR : 0.44;
      this.camera
        .from(spot.x + near * HOME.x + sway, spot.y + near * HOME.y, spot.z + near * (HOME.z - CENTRE.z))
        .towards(spot.x, spot.y, spot.z, 38);
    }
  }
}

/**
 * Resolves once openScene has built the scene, so callers don't use the constructor themselves.
 */
export const createRorudAvodar = (mount: HTMLElement, options: SceneOptions<PostCalls> = {}): Promise<PostScene> =>
  openScene(mount, options, SETTING, (stage: Stage<PostCalls>) => new PostScene(stage));
