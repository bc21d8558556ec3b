/*
 * Stages the game in 3D: treats fly from the wreath into stockings, two elves pull crackers, and
 * the winner gets a crown. Public moments start animations and mostly return how many milliseconds
 * they need, so a caller can wait before the next one. Their later steps are timers and flights on
 * the shared clock, which report sounds and news through callbacks as they happen. Each frame,
 * animate moves everything on and then aims the camera at the current focus. Starting play or the
 * lobby clears the clock, so nothing pending carries over.
 */
import { Group, Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import { Confetti } from '../../scene/confetti';
import { easeInOutQuad, happens, luck, randomAround } from '../../scene/easing';
import { type Flight, fly } from '../../scene/flights';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { Flash } from '../../scene/glow';
import { type ParticleKind, ParticlePool } from '../../scene/particles';
import { Actor } from '../../scene/rig/actor';
import { tryRigCharacter } from '../../scene/rig/builder';
import type { Joke } from './jokes';
import { Cracker } from './scene/cracker';
import { crown, GiftTag, paperHat } from './scene/finery';
import { GOLD, SEAT_COLORS, SHELF_Y, TREAT_COLORS, TREAT_SIZE, UNDER_TREE, WREATH } from './scene/layout';
import { Room } from './scene/room';
import { Stocking } from './scene/stocking';
import { TreatShop } from './scene/treats';
import { Wreath } from './scene/wreath';
import type { Layout, Size, Treat } from './state';

type FiresideCalls = {
  onTinkle: [];
  onJingle: [];
  onThump: [];
  onHoHo: [];
  onWhoosh: [];
  onRustle: [];
  onTwinkle: [bullseye: boolean];
  onBells: [];
  onCrackerUp: [];
  onSnap: [];
  onPrize: [];
  onJoke: [joke: Joke];
  onCrown: [];
  onFanfare: [];
};

/**
 * A missing, null or empty colour falls back to the seat's own, and to gold past the end of that
 * list.
 */
interface Owner {
  name: string;
  color?: string | null;
  size: Size;
}

/**
 * The framing sums in #leftEdge and #closeness read these same numbers, so the lens and the sums
 * change together.
 */
const LENS = { fov: 40, near: 0.1, far: 100, rate: 2, minAspect: 1.25, minUprightAspect: 1.14 };
const SETTING: Setting = {
  base: './zaruzure-ridodez-assets/',
  models: ['stocking', 'elf', 'cracker'],
  pictures: [],
  exposure: 1.05,
  haze: '#3a1c22',
  fog: { near: 18, far: 40 },
  lens: LENS,
};
const HOME = { y: 3.05, z: 8.6 };
/**
 * Owners beyond this many get no stocking; moments for such a seat have to cope with finding none.
 */
const MOST = 8;
/** By the number of players. */
const HEIGHTS = [1.42, 1.42, 1.42, 1.42, 1.42, 1.32, 1.22, 1.08, 0.98];
/**
 * home is how far each elf stands from the middle when idle, and grip how far from the cracker's
 * middle each one pulls.
 */
const ELF = { size: 1.25 / 1.74, home: 3.3, z: 0.3, speed: 2.6, grip: 0.66 };
/** How far from the middle the wreath, a stocking and a full row of them reach. */
const WREATH_REACH = 2.2;
const STOCKING_REACH = 0.95;
const WIDEST_REACH = 3.6;
/**
 * The wreath gives up its treat at this moment, and first legs that carry one wait equally long,
 * so the flying copy sets off just as the original goes.
 */
const LEAVES_S = 0.22;
/**
 * Marks the cracker's timers and flights, so they can be cancelled without touching a treat still
 * in the air.
 */
const CRACKER_TAG = 'cracker';
const LOBBY_LAYOUT: Layout = { order: [0, 1, 2, 3, 4], offset: 0, star: 6 };
const LOBBY: (Owner & { treats: Treat[] })[] = [
  { name: 'Maya', size: 3, treats: [0, 3] },
  { name: 'Tom', size: 4, treats: [1] },
  { name: 'Priya', size: 5, treats: [2, 4, 0] },
  { name: 'Joe', size: 4, treats: [3, 1] },
];
/** Over a stocking's mouth. */
const HAT = new Vector3(0, 0.42, 0.2);
const EMBER: ParticleKind = {
  color: '#ff8a30',
  speed: 0.15,
  upSpeed: 0.6,
  lifeS: 1.2,
  size: 0.08,
  gravity: 0.2,
  drag: 0.4,
};
const SPARK = { lifeS: 0.8, size: 0.13, gravity: -2.5, drag: 1.6, jitter: 0.1 };

/**
 * Scratch vector for the per-frame work, overwritten at each use, so don't hold on to it across
 * calls. Several methods have a local of the same name that hides it.
 */
const at = new Vector3();

/** A fireplace on Christmas Eve: the wreath is the board, and everybody's stocking hangs from the mantel. */
export class StockingScene extends GameScene<FiresideCalls> {
  readonly #models: Stage<FiresideCalls>['models'];
  readonly #shop = new TreatShop();
  readonly #room = new Room();
  /**
   * Fields are initialised in the order written, so the shop has to stand above the wreath that is
   * given it.
   */
  readonly #wreath = new Wreath(this.#shop);
  readonly #air = new Group();
  readonly #sparks: ParticlePool;
  readonly #paper: Confetti;
  readonly #cracker: Cracker;
  readonly #tag = new GiftTag();
  readonly #crown = crown();
  readonly #hat = paperHat();
  readonly #flash = new Flash();
  readonly #elves: Actor[];
  #socks: Stocking[] = [];
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /**
   * near is the weight of the close-up, from 0 for the resting view to 1, and until is the scene
   * time at which it lapses.
   */
  #focus: { x: number; y: number; near: number; until: number } = { x: 0, y: 3, near: 0, until: 0 };
  #hopAt = 1;
  /** Whose stocking wears the crown, and for how long it has. */
  #crowned: Stocking | null = null;
  #crownedS = 0;
  /** Whose stocking the cracker empties. */
  #pulling: Stocking | null = null;

  constructor(stage: Stage<FiresideCalls>) {
    super(stage);
    const { models, options } = stage;
    this.#models = models;
    this.#sparks = new ParticlePool(options.light ? 200 : 600);
    this.#paper = new Confetti(options.light ? 100 : 300, {
      colors: ['#e8142c', '#2fa04a', GOLD, '#ffffff', '#2f7dff'],
      floorAt: () => -0.2,
    });
    this.#cracker = new Cracker(models.get('cracker'));
    // A model that can't be rigged yields no elf, so the list may be short or empty and other code
    // reaches into it with care.
    this.#elves = [0, 1].flatMap((index) => {
      const character = tryRigCharacter(models.get('elf'), 0);
      if (!character) return [];
      character.ring.visible = false;
      character.seed = index * 4;
      return new Actor(character, ELF.size);
    });
    this.world.add(
      this.#room,
      this.#wreath,
      this.#air,
      this.#sparks,
      this.#paper,
      this.#cracker,
      this.#cracker.slip,
      this.#tag.sprite,
      this.#crown,
      this.#hat,
      this.#flash,
      ...this.#elves,
    );
    // Comes last because it lays the wreath, fills stockings and poses the elves, all of which
    // must exist by now.
    this.lobby();
  }

  /**
   * Replaces the row of stockings but leaves the clock, #pulling and #crowned alone. Those may
   * still refer to discarded stockings until #reset runs, as it does right after this in lobby.
   */
  setPlayers(owners: readonly Owner[]): void {
    for (const sock of this.#socks) discard(sock);
    const count = Math.min(owners.length, MOST);
    // Neighbours hang 2.3 apart until the row is 6 wide: two players hang at -1.15 and 1.15, four
    // at -3, -1, 1 and 3. A single one hangs in the middle, which also avoids dividing by zero
    // below.
    const spread = Math.min(6, 2.3 * (count - 1));
    this.#socks = owners.slice(0, MOST).map(({ name, color, size }, seat) => {
      const x = count > 1 ? spread * (seat / (count - 1) - 0.5) : 0;
      const tint = color || (SEAT_COLORS[seat] ?? GOLD);
      return new Stocking(this.#models.get('stocking'), this.#shop, name, tint, size, HEIGHTS[count] ?? 1, x);
    });
    this.world.add(...this.#socks);
  }

  lobby(): void {
    this.setPlayers(LOBBY);
    // Resetting empties the stockings and calms the elves, so the treats, the wave and the dance
    // have to come after it.
    this.#reset('lobby');
    this.#wreath.lay(LOBBY_LAYOUT, this.t, true);
    for (const [seat, { treats }] of LOBBY.entries()) this.setStocking(seat, treats);
    this.#elves[0]?.act('wave');
    if (this.#elves[1]) this.#elves[1].character.dance = true;
  }

  play(): void {
    this.#reset('play');
  }

  /** Straight there, with nothing moving and nothing heard. */
  setStocking(seat: number, treats: readonly Treat[]): void {
    const sock = this.#socks[seat];
    sock?.empty();
    for (const treat of treats) sock?.put(treat, true);
  }

  override get sights() {
    return { stocking: this.#socks.find(({ throwing }) => throwing) };
  }

  /** Who throws, and the treats that are of no use to them. */
  turn(seat: number, held: readonly Treat[] = []): void {
    this.#wreath.hold(held);
    // The held treats above are refreshed even when the turn stays put, but the stocking is not
    // kicked a second time.
    if (this.#socks[seat]?.throwing) return;
    // A seat that matches nobody, such as the -1 from celebrate, leaves no stocking throwing.
    for (const [at, sock] of this.#socks.entries()) sock.throwing = at === seat;
    this.#socks[seat]?.kick(1.6);
  }

  newWreath(layout: Layout, atOnce = false): number {
    this.#wreath.lay(layout, this.t, atOnce);
    if (atOnce) return 0;
    // The star's place is looked up when the timer fires, not when the wreath starts to change.
    this.later(0.95, () => this.#burst(this.#wreath.spot(new Vector3(), layout.star), 26, '#ffe680'));
    this.cb('onTinkle');
    return 1400;
  }

  hit(number: number): number {
    this.#wreath.hit(number, this.t);
    return 450;
  }

  inItGoes(seat: number, number: number, treat: Treat): number {
    this.#elfNear(seat)?.act('look', 1.2);
    // Lands at 0.22 + 0.75 = 0.97 s, inside the 1150 ms returned below.
    this.#leave(number, treat, [{ ...this.#into(seat, treat), seconds: 0.75, height: 0.9, delayS: LEAVES_S }]);
    return 1150;
  }

  secretSanta(from: number, to: number, number: number, treat: Treat): number {
    const distance = Math.abs((this.#socks[from]?.middleX ?? 0) - (this.#socks[to]?.middleX ?? 0));
    // The farther apart the two stockings, the longer the flight. From -1.15 to 1.15 is 2.3, so
    // 0.93 s, and the whole moment returns 1000 * (1.68 + 0.93) = 2610 ms.
    const seconds = 0.7 + 0.1 * distance;
    const over = {
      to: this.#over(from),
      seconds: 0.65,
      height: 0.6,
      delayS: LEAVES_S,
      lands: () => {
        this.#socks[from]?.kick(-1.4);
        this.#elfNear(from)?.act('wave', 1.4);
        const { label = '', color = GOLD } = this.#socks[to] ?? {};
        this.#tag.address(label, color);
        this.#tag.follow(this.#over(from));
        this.cb('onHoHo');
        this.later(0.55, () => this.cb('onWhoosh'));
      },
    };
    const into = this.#into(to, treat);
    const onward = {
      ...into,
      seconds,
      height: 0.2,
      delayS: 0.56,
      passes: (at: Vector3) => this.#tag.follow(at),
      // Replaces the landing that came with the spread, so it has to call that one itself;
      // otherwise the treat would never go into the stocking.
      lands: () => {
        this.#tag.hide();
        into.lands?.();
      },
    };
    this.#leave(number, treat, [over, onward]);
    return Math.round(1000 * (1.68 + seconds));
  }

  underTree(seat: number, number: number, treat: Treat): number {
    const over = {
      to: this.#over(seat),
      seconds: 0.65,
      height: 0.6,
      delayS: LEAVES_S,
      lands: () => {
        this.#socks[seat]?.kick(0.8);
        this.#elfNear(seat)?.act('slump', 1.2);
        this.later(0.3, () => this.cb('onRustle'));
      },
    };
    // On a narrow picture the tree's spot may lie outside the left edge, so the treat then lands
    // half a unit inside it. The edge is taken from where the camera is now, not at landing.
    const tree = UNDER_TREE.clone().setX(Math.max(UNDER_TREE.x, this.#leftEdge(UNDER_TREE.z) + 0.5));
    const away = {
      to: tree,
      seconds: 1,
      height: 0.9,
      delayS: 0.3,
      spin: new Vector3(0, 5, 2),
      lands: () => this.#burst(tree, 16, '#ffe680'),
    };
    this.#leave(number, treat, [over, away]);
    return 2350;
  }

  star(seat: number, number: number, bullseye: boolean, treat: Treat): number {
    // A bullseye waits longer and flies slower, landing at 0.65 + 1.25 = 1.9 s of its 2.5; a plain
    // star lands at 1.3 s of its 1.6.
    const [waitS, seconds] = bullseye ? [0.65, 1.25] : [0.35, 0.95];
    const from = this.#wreath.spot(new Vector3(), number);
    this.#burst(from, bullseye ? 70 : 36, GOLD, bullseye ? 4.2 : 3);
    this.#flash.burst(from, bullseye ? 0.8 : 0.45);
    this.cb('onTwinkle', bullseye);
    if (bullseye) {
      this.camera.jolt(0.08);
      this.#look(0, 3.62, 0.35, 2.2);
      for (const elf of this.#elves) elf.act('pump', 2);
    }
    const way = {
      ...this.#into(seat, treat),
      seconds,
      height: bullseye ? 1.3 : 0.8,
      delayS: waitS,
      spin: new Vector3(0, 12, 0),
      passes: (at: Vector3) => this.#sparks.emit(at, 1, { ...SPARK, color: '#ffe680', speed: 0.2, lifeS: 0.6 }),
    };
    this.#leave(number, 'star', [way]);
    return bullseye ? 2500 : 1600;
  }

  miss(seat: number): number {
    this.#elfNear(seat)?.act('slump', 1);
    const side = luck() < 0.5 ? -1 : 1;
    this.#burst(new Vector3(side * 2.6, 3 + 1.6 * luck(), -0.2), 12, '#a8806a', 0.8);
    return 500;
  }

  full(seat: number): number {
    const sock = this.#socks[seat];
    if (!sock) return 0;
    sock.full = true;
    sock.bulge(1.6);
    sock.kick(2.4);
    this.#burst(sock.mouth, 44, GOLD, 3);
    this.#flash.burst(sock.mouth, 0.3);
    for (const elf of this.#elves) elf.act('clap', 1.6);
    this.cb('onBells');
    return 1500;
  }

  /** The elves walk up and pull; the stocking is emptied as it snaps, and the joke stays up for `holdS`. */
  cracker(seat: number, prize: number, joke: Joke, holdS: number): number {
    // A cracker still under way is finished first, which also empties its stocking if it had not
    // snapped yet.
    this.#endCracker(true);
    const sock = this.#socks[seat];
    if (!sock) return 0;
    // Keeps both elves on the shelf near the picture: with grip added, neither goes beyond 3.56
    // from the middle.
    const x = clamp(sock.middleX, -2.9, 2.9);
    const grips = [-1, 1].map((side) => new Vector3(x + side * ELF.grip, SHELF_Y, ELF.z));
    const ways = this.#elves.map((elf, index) => Math.abs(elf.position.x - (grips[index]?.x ?? 0)));
    // The cracker appears once the elf with the longer way has arrived. For a stocking at -1.15
    // the right elf goes from 3.3 to -0.49, so 3.79 / 2.6 + 0.15 is about 1.61 s. The leading 0
    // keeps the result finite when there are no elves.
    const shownS = Math.max(0, ...ways) / ELF.speed + 0.15;
    const snapS = shownS + 1.75;
    const at = new Vector3(x, SHELF_Y + 0.62, 0.6);
    // While this is set, #elfNear finds nobody, so other moments can't pull an elf away from the
    // cracker.
    this.#pulling = sock;
    this.#look(x, 2.7, 0.5, shownS + 2.6);
    for (const [index, elf] of this.#elves.entries()) {
      const grip = grips[index] ?? elf.position;
      elf
        .stop()
        .walk(grip, { speed: ELF.speed })
        .call(() => elf.face(x, ELF.z));
    }
    // Every step below goes through here to carry the tag; a step put on the clock without it
    // would outlive an early end.
    const then = (seconds: number, action: () => void) => this.clock.later(seconds, action, CRACKER_TAG);
    then(shownS, () => {
      this.#cracker.position.copy(at);
      this.#cracker.show();
      this.#burst(at, 18, GOLD, 1.8);
      for (const elf of this.#elves) elf.act('catch');
      this.cb('onCrackerUp');
    });
    then(snapS, () => {
      this.camera.jolt(0.14);
      this.#cracker.snap(prize);
      this.#burst(at, 70, '#ff5a5a', 4);
      this.#flash.burst(at, 0.9);
      this.#paper.cannon(at, new Vector3(0, 1, 0.4), 40, { speed: 4, spread: 1.2 });
      // It sends both of them reeling.
      for (const elf of this.#elves) elf.character.fallT = 0.5;
      then(0.45, () => {
        for (const elf of this.#elves) elf.act('clap').character.fallT = 0;
      });
      // Also lets go of #pulling, so ending the joke later won't empty the stocking a second time.
      this.#emptied();
      this.#hat.visible = true;
      this.#hat.position.copy(at);
      const drift = { seconds: 1.6, height: 0.5, spin: new Vector3(0, 5, 0), tag: CRACKER_TAG };
      fly(this.clock, this.#hat, { to: this.#onTop(sock), ease: easeInOutQuad, ...drift });
      this.cb('onSnap');
    });
    then(snapS + 0.3, () => this.cb('onPrize'));
    then(snapS + 0.9, () => {
      this.#cracker.tell(joke);
      this.#look(0, 2.9, 0.12, holdS + 1);
      this.cb('onJoke', joke);
    });
    // The slip is up from 0.9 s after the snap, so it stays for holdS and 0.7 s more. The total
    // returned leaves 0.6 s after that for clearing up, the same as clearJoke.
    then(snapS + 1.6 + holdS, () => this.#endCracker());
    return Math.round(1000 * (snapS + 2.2 + holdS));
  }

  /**
   * Works before the snap as well: the remaining steps are dropped and the stocking is emptied at
   * once, without the snap or the joke being reported.
   */
  clearJoke(): number {
    this.#endCracker();
    return 600;
  }

  celebrate(seat: number): number {
    // Has to come before the close-up below, because ending a cracker also ends the camera's
    // focus.
    this.#endCracker(true);
    this.#mode = 'final';
    this.turn(-1);
    const sock = this.#socks[seat];
    for (const elf of this.#elves) {
      this.#goHome(elf);
      elf.call(() => elf.act('pump'));
      elf.character.party = true;
    }
    this.cb('onFanfare');
    if (!sock) return 0;
    // Has no end of its own; the close-up lasts until something sets #focus.until back to 0.
    this.#look(sock.middleX, SHELF_Y, 1, Number.POSITIVE_INFINITY);
    this.#crown.visible = true;
    this.#crown.scale.setScalar(1.3);
    this.#crown.position.set(sock.middleX, 6.4, 0.9);
    fly(this.clock, this.#crown, {
      to: this.#onTop(sock),
      seconds: 1.1,
      // Squaring the share makes the crown start slowly and gather speed, like something falling.
      ease: (share) => share * share,
      spin: new Vector3(0.15, 2 * Math.PI, 0),
      lands: () => {
        sock.full = true;
        sock.kick(2);
        this.#burst(sock.mouth, 60, GOLD, 3.5);
        this.#flash.burst(sock.mouth, 0.6);
        // Set only on landing. From then on #wearCrown places the crown each frame, which would
        // fight with the flight if it began sooner.
        this.#crowned = sock;
        this.#crownedS = 0;
        this.cb('onCrown');
      },
    });
    return 2200;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { elves: this.#elves, wreath: this.#wreath };
  }

  protected animate(dt: number): void {
    const { t } = this;
    this.#room.update(t);
    this.#wreath.update(t, dt);
    for (const sock of this.#socks) {
      sock.update(t, dt);
      if ((sock.full || sock.throwing) && happens(sock.full ? 12 : 7, dt)) this.#sparkle(sock);
    }
    // Runs after the stockings have moved, so the crown sits on this frame's mouth and not the
    // last one's.
    this.#wearCrown(dt);
    if (happens(8, dt)) this.#sparks.emit(at.set(randomAround(1.4), 0.5, 0.2), 1, EMBER);
    for (const elf of this.#elves) elf.update(dt, t);
    this.#cracker.update(t, dt);
    this.#holdJoke();
    this.#flash.update(dt);
    this.#sparks.step(dt);
    this.#paper.step(dt);
    if (this.#mode === 'final' && happens(9, dt)) this.#paper.rain(new Vector3(randomAround(3.5), 6, 1), 1.2, 3);
    if (this.#mode === 'lobby' && t > this.#hopAt) {
      // The next spot lights up 1.1 to 1.9 s later, on a random number from 1 to 20.
      this.#hopAt = t + 1.1 + 0.8 * luck();
      const number = 1 + Math.floor(20 * luck());
      this.hit(number);
      this.#burst(this.#wreath.spot(at, number), 10, '#fff3c0', 1.5);
    }
    this.#aim();
  }

  #reset(mode: 'lobby' | 'play'): void {
    // Drops pending timers and flights without running their landings. Treats caught in the air
    // are therefore not removed by their own flight, and #air has to be cleared below.
    this.clock.clear();
    this.#mode = mode;
    this.#wreath.hold([]);
    this.#air.clear();
    this.#paper.removeAll();
    this.#pulling = this.#crowned = null;
    this.#flash.level = 0;
    this.#cracker.end(true);
    this.#tag.hide();
    this.#crown.visible = this.#hat.visible = false;
    this.#crown.rotation.set(0, 0, 0);
    this.#hat.rotation.set(0, 0, 0);
    this.#focus.until = 0;
    this.#hopAt = this.t + 1;
    this.camera.shake = 0;
    // Stockings come out of this empty, so a caller restoring a position fills them again
    // afterwards with setStocking.
    for (const sock of this.#socks) {
      sock.empty();
      sock.settle();
      sock.throwing = false;
    }
    for (const [index, elf] of this.#elves.entries()) {
      elf.act('idle').stand(this.#homeOf(index), this.#yawOf(index));
      elf.character.dance = false;
    }
  }

  #homeOf = (index: number): Vector3 => new Vector3(index ? ELF.home : -ELF.home, SHELF_Y, ELF.z);
  /** Out into the room, a little towards the middle. */
  #yawOf = (index: number): number => (index ? -1.95 : -1.19);

  #goHome(elf: Actor): void {
    const index = this.#elves.indexOf(elf);
    elf
      .act('idle')
      .stop()
      .walk(this.#homeOf(index), { speed: ELF.speed })
      .call(() => {
        // Queued behind the walk, so the elf turns to the room only after it has arrived.
        elf.character.yawT = this.#yawOf(index);
      });
  }

  #elfNear(seat: number): Actor | undefined {
    if (this.#pulling) return undefined;
    // A stocking in the exact middle, or a seat without one, goes to the right-hand elf.
    return this.#elves[(this.#socks[seat]?.middleX ?? 0) < 0 ? 0 : 1];
  }

  #over(seat: number): Vector3 {
    // Vector3.add changes the vector it is called on; without the clone the shared WREATH.at would
    // drift with each use.
    return (this.#socks[seat]?.mouth ?? WREATH.at).clone().add(new Vector3(0, 0.5, 0.3));
  }

  /** Where a hat sits on a stocking. */
  #onTop({ mouth }: Stocking): Vector3 {
    return mouth.clone().add(HAT);
  }

  /** It bounces, and then turns slowly. */
  #wearCrown(dt: number): void {
    if (!this.#crowned) return;
    const seconds = (this.#crownedS += dt);
    this.#crown.position.addVectors(this.#crowned.mouth, HAT);
    // Each bounce is lower than the last: the crown first touches down after pi / 7, about 0.45 s,
    // and by one second the height is below 0.004.
    this.#crown.position.y += 0.2 * Math.abs(Math.sin(7 * seconds)) * Math.exp(-4 * seconds);
    this.#crown.rotation.y += 0.6 * dt;
  }

  /** In its owner's colour, or gold. */
  #sparkle({ mouth, full, color }: Stocking): void {
    at.set(mouth.x + randomAround(0.35), mouth.y - luck(), mouth.z + 0.32);
    this.#sparks.emit(at, 1, { ...EMBER, color: full ? '#ffe680' : color });
  }

  /**
   * Gives only the goal and the landing; callers add the timing. Without a stocking the treat
   * flies to the wreath's place and lands in silence.
   */
  #into(seat: number, treat: Treat): Pick<Flight, 'to' | 'lands'> {
    const sock = this.#socks[seat];
    return {
      to: sock?.mouth ?? WREATH.at,
      lands: () => {
        if (!sock) return;
        sock.put(treat);
        this.#burst(sock.mouth, 20, TREAT_COLORS[treat] ?? GOLD, 2.2);
        this.cb('onJingle');
        this.cb('onThump');
      },
    };
  }

  /** A treat leaves the wreath and flies its legs, one after another. */
  #leave(number: number, treat: Treat | 'star', legs: Flight[]): void {
    this.hit(number);
    // Only treats are taken off the wreath; a star sends a larger copy flying and stays where it
    // is.
    if (treat !== 'star') this.clock.later(LEAVES_S, () => this.#wreath.take(number, this.t));
    const flyer = this.#shop.make(treat, TREAT_SIZE * (treat === 'star' ? 1.4 : 1));
    this.#wreath.spot(flyer.position, number);
    // Brings the copy in front of the one on the wreath, where it waits out the first delay.
    flyer.position.z += 0.2;
    this.#air.add(flyer);
    const next = (): void => {
      // Uses up the array it was given, so callers pass a fresh one each time. When no leg is
      // left, the flyer is taken out of the scene.
      const leg = legs.shift();
      if (!leg) {
        flyer.removeFromParent();
        return;
      }
      const lands = () => {
        leg.lands?.();
        next();
      };
      // The order of the spreads matters: a leg may override the default ease and spin, but the
      // wrapped landing comes last, or the chain would stop after one leg.
      fly(this.clock, flyer, { ease: easeInOutQuad, spin: new Vector3(0, 0, 2 * Math.PI), ...leg, lands });
    };
    next();
  }

  #emptied(): void {
    const sock = this.#pulling;
    if (!sock) return;
    this.#burst(sock.mouth, 24, GOLD, 2);
    sock.empty();
    sock.kick(2);
    this.#pulling = null;
  }

  /** Early or not, the stocking is empty afterwards and nothing of the cracker is still to come. */
  #endCracker(atOnce = false): void {
    this.clock.clear(CRACKER_TAG);
    // Still set only if the cracker has not snapped, so treats won since the snap are kept.
    this.#pulling?.empty();
    this.#pulling = null;
    this.#cracker.end(atOnce);
    this.#hat.visible = false;
    this.#focus.until = 0;
    for (const [index, elf] of this.#elves.entries()) {
      // An elf within 0.05 of home just goes idle; one farther off walks back.
      if (Math.abs(elf.position.x - this.#homeOf(index).x) > 0.05) this.#goHome(elf);
      else elf.act('idle');
    }
  }

  #burst(at: Vector3, count: number, color: string, speed = 2.2): void {
    this.#sparks.emit(at, count, { ...SPARK, color, color2: '#fff3c0', speed, upSpeed: 0.4 });
  }

  #look(x: number, y: number, near: number, seconds: number): void {
    this.#focus = { x, y, near, until: this.t + seconds };
  }

  /** Of what is in the picture so far away. */
  #leftEdge(z: number): number {
    // Half the visible width is the distance times the tangent of half the lens angle times the
    // aspect; dividing by 360 halves the angle and turns it into radians. With the camera at x 0
    // and z 8.6, depth 0 and aspect 1.25, the edge is at about -3.91.
    const { shape, upright, position } = this.camera;
    const aspect = Math.max(shape, upright ? LENS.minUprightAspect : LENS.minAspect);
    return position.x - (position.z - z) * Math.tan((LENS.fov * Math.PI) / 360) * aspect;
  }

  /** An upright screen comes as near as the wreath and the stockings let it, side by side and one over the other. */
  #closeness(): number {
    const { shape, upright } = this.camera;
    // Stockings are laid out from left to right, so the last one reaches farthest from the middle.
    const outermost = this.#socks.at(-1)?.middleX ?? 0;
    // Two players reach 2.1, less than the wreath's 2.2, giving 0.61; four reach 3.95, giving
    // 1.10, which moves the camera back instead.
    const across = Math.max(WREATH_REACH, outermost + STOCKING_REACH) / WIDEST_REACH;
    return upright ? Math.max(across, shape / LENS.minUprightAspect) : 1;
  }

  /** As large in a picture taken from nearer, and there too between the wreath and the bars. */
  #holdJoke(): void {
    const size = this.#closeness();
    this.#cracker.slip.scale.setScalar(size);
    // At size 1 the slip hangs at 1.1; at 0.61 it rises to about 1.65.
    this.#cracker.slip.position.set(0, 2.5 - 1.4 * size, 0.95);
  }

  /** In a narrow room the news has its line over the wreath. */
  #headroom(): number {
    // Nothing from a shape of 1.9 upwards, the full 0.32 at 1.6 and below, and 0.16 halfway at
    // 1.75.
    return 0.32 * clamp((1.9 - this.camera.shape) / 0.3, 0, 1);
  }

  #aim(): void {
    const { t } = this;
    const { x, y, near, until } = this.#focus;
    // Once the time is up the weight is 0, which cancels every focus term below and leaves the
    // resting view with its slow sway.
    const k = t < until ? near : 0;
    if (this.#mode === 'final' && k) {
      // The winner's stocking, and the elves who dance on the shelf over it.
      this.camera.from(0.5 * x + 0.12 * Math.sin(0.13 * t), 2.3, 5.5).towards(0.75 * x, SHELF_Y - 0.15, 0.3);
      return;
    }
    const sway = this.#mode === 'lobby' ? 0.25 : 0.12;
    // A full close-up brings the camera from 8.6 to 6 before #closeness scales it. The sideways
    // move is half the focus's x, while the aim below goes 0.7 of the way, so the view turns
    // towards the stocking as well.
    const from = {
      x: 0.5 * x * k + sway * Math.sin(0.13 * t),
      y: HOME.y + 0.35 * (y - 3) * k,
      z: (HOME.z - 2.6 * k) * this.#closeness(),
    };
    this.camera.from(from.x, from.y, from.z).towards(0.7 * x * k, 3 + 0.6 * (y - 3) * k + this.#headroom(), 0);
  }
}

/**
 * The stage handed to the builder already carries the models and options that the constructor
 * reads straight away.
 */
export const createZaruzureRidodez = (
  mount: HTMLElement,
  options: SceneOptions<FiresideCalls> = {},
): Promise<StockingScene> =>
  openScene(mount, options, SETTING, (stage: Stage<FiresideCalls>) => new StockingScene(stage));
