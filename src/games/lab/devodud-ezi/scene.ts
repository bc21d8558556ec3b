/*
 * Shows the monster being fed in 3D. Each moment, such as a craving, a dart or a burp, is a method
 * that starts poses, flights and delayed steps on the scene's clock. It calls lands when the score
 * may follow, and answers how many milliseconds to allow for it. The animate method moves
 * everything on each frame and notes where mouth and hand are, which the running steps read. Going
 * straight to a position first clears the clock, so that nothing of an earlier moment comes after
 * it.
 */
import {
  AdditiveBlending,
  Color,
  type Group,
  IcosahedronGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  RingGeometry,
  Vector3,
} from 'three';
import { range } from '../../../common/numbers';
import { happens, lerp, luck, randomAround, randomIn, smoothStep } from '../../scene/easing';
import { fly } from '../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import type { ParticleKind } from '../../scene/particles';
import { PartyEffects } from '../../scene/party';
import { type Piece, PiecePool } from '../../scene/pieces';
import type { PuffKind } from '../../scene/puffs';
import { placed } from '../../scene/shapes';
import type { DartKind } from './craving';
import { ThoughtCloud } from './scene/cloud';
import { CakeRain, Cupcake, jellyDish } from './scene/food';
import { groundAt, HAND, MONSTER, TABLE } from './scene/layout';
import { Monster } from './scene/monster';
import { Room } from './scene/room';
import { biscuit, goldenSpoon, Place, Table } from './scene/table';

/**
 * The sounds that the scene asks for; the empty tuples say that they carry no arguments.
 */
type FeastCalls = {
  onCrave: [];
  onChomp: [];
  onGulp: [];
  onCrumb: [];
  onWobble: [];
  onTing: [];
  onDance: [];
  onBurp: [];
  onSigh: [];
  onPat: [];
  onChuckle: [];
  onBiscuit: [];
  onSpoon: [];
};

const WALL_PICTURE = 'backdrop.webp';
const SETTING: Setting = {
  base: './devodud-ezi-assets/',
  models: ['monster', 'cupcake', 'jelly'],
  pictures: [WALL_PICTURE],
  exposure: 1.15,
  haze: '#3a1f45',
  fog: { near: 14, far: 40 },
  lens: { fov: 36, near: 0.3, far: 80, rate: 3, minAspect: 1, minUprightAspect: 0.92 },
};
/**
 * Of a cake or a jelly in the air. The monster's poses get the same time, to be ready when the
 * food arrives.
 */
const FLIES_S = 0.72;
/**
 * As many as the rules have seats, since a whole table can be level for the spoon.
 */
const SPOONS = 6;
/** Of a room, its width for its height. */
const LOW_ROOM = 2.6;
/**
 * Rooms between the two figures get the usual view.
 */
const NARROW_ROOM = 1.7;
const { min, max, abs, sin, cos, PI } = Math;

const SPARK: ParticleKind = {
  color: '#ffd23a',
  color2: '#fff3b0',
  speed: 2,
  lifeS: 1,
  size: 0.24,
  gravity: -1.2,
  drag: 1,
  upSpeed: 1,
};
const BREATH: PuffKind = {
  color: '#c8ef9a',
  speed: 2.6,
  lifeS: 1.1,
  size: 1,
  spread: 0.5,
  growth: 3,
  up: 0.5,
  opacity: 0.55,
};
/** Off a cherry. */
const GLITTER: ParticleKind = { ...SPARK, color: '#ffe6f0', color2: '#ff8ab8', speed: 0.6, lifeS: 0.6 };
const EMBER: ParticleKind = {
  color: '#ffd94a',
  color2: '#fff0a0',
  speed: 0.1,
  lifeS: 1,
  size: 0.2,
  gravity: 0.2,
  drag: 0.2,
  upSpeed: 0.6,
  jitter: 0.8,
};
const STEAM: PuffKind = { color: '#cdeaa6', speed: 0.6, up: 1, lifeS: 2, size: 0.7, growth: 1.6, opacity: 0.28 };
const ICING = ['#ff7fb0', '#f0c27a', '#fff1d0'] as const;
const DOUGH = ['#d9a25a', '#b97a3a', '#f0c27a'] as const;
const PINK = ['#ff3d8b', '#ff8ab8'] as const;
const PARTY = ['#ff5fa8', '#ffd400', '#7ad7ff', '#ffffff', '#ff9a3c'] as const;

/**
 * Scratch space shared by the whole scene. Fill it right before use and don't keep it: the next
 * step that runs overwrites it.
 */
const at = new Vector3();

/**
 * Moves a crumb under gravity and lets it bounce. One that hits the ground at -4 goes up again at
 * 1, with 0.4 of its speed sideways, so it soon comes to rest. The ground depends on the place, as
 * the table is higher than the floor.
 */
function fall(piece: Piece, dt: number): void {
  const { position, velocity, spin } = piece;
  velocity.y -= 9 * dt;
  const ground = groundAt(position.x, position.z) + 0.02;
  if (position.y > ground) return;
  position.y = ground;
  velocity.set(0.4 * velocity.x, -0.25 * velocity.y, 0.4 * velocity.z);
  spin.multiplyScalar(0.6);
}

/** A big friendly monster at his table, who eats whatever is thrown at him. */
export class FeastScene extends GameScene<FeastCalls> {
  readonly #room: Room;
  readonly #table: Table;
  readonly #place = new Place();
  readonly #monster: Monster;
  readonly #cloud: ThoughtCloud;
  readonly #cakes: readonly Cupcake[];
  readonly #cakeRain: CakeRain | undefined;
  readonly #jelly: Group;
  readonly #biscuit = biscuit();
  readonly #spoons = range(1, SPOONS).map(() => goldenSpoon());
  readonly #effects: PartyEffects;
  readonly #crumbs: PiecePool;
  /** Of a burp. */
  readonly #wave = new Mesh(
    new RingGeometry(0.82, 1, 64),
    new MeshBasicMaterial({ color: '#dcffb0', transparent: true, blending: AdditiveBlending, depthWrite: false }),
  );
  /** Where his mouth and his hand are in this frame. */
  readonly #mouth = new Vector3();
  readonly #grip = new Vector3();
  /**
   * The position of the food itself and not a copy, so his eyes follow it through the air.
   */
  #watched: Vector3 | null = null;
  #colors: readonly string[] = [];
  /**
   * Whoever throws now; the trail behind the food takes its colour from here.
   */
  #seat = 0;
  #mode: 'lobby' | 'play' | 'won' = 'lobby';
  /**
   * How far the camera has moved in on him: 2 brings it from 8.9 to 6.9 in the usual view.
   */
  #push = 0;

  constructor(stage: Stage<FeastCalls>) {
    super(stage);
    const light = !!stage.options.light;
    const { models, pictures } = stage;
    const monster = models.get('monster');
    // He is the one model that the scene can't do without. Without a cupcake there is no cake
    // rain, and the other parts are handed whatever was loaded.
    if (!monster) throw new Error('Nobody is hungry');
    const [cupcake, jelly] = [models.get('cupcake'), models.get('jelly')];
    this.#monster = placed(new Monster(monster), MONSTER.x, MONSTER.y, MONSTER.z);
    this.#room = new Room(pictures.get(WALL_PICTURE), light);
    this.#table = new Table(cupcake);
    this.#cloud = new ThoughtCloud(jelly);
    this.#cakes = range(1, 3).map(() => new Cupcake(cupcake));
    this.#cakeRain = cupcake && new CakeRain(cupcake);
    this.#jelly = jellyDish(jelly);
    const bit = new MeshStandardMaterial({ roughness: 0.8, flatShading: true });
    // A light scene makes do with half the crumbs.
    this.#crumbs = new PiecePool(new IcosahedronGeometry(0.045), bit, light ? 90 : 180, fall);
    this.#effects = new PartyEffects(light, { sparks: 360, puffs: 60, paper: 220, colors: PARTY, floorAt: groundAt });
    const { world } = this;
    world.add(this.#room, this.#table, this.#place, this.#monster, this.#cloud, this.#jelly, this.#biscuit);
    world.add(...this.#cakes, ...this.#spoons.map(({ spoon }) => spoon));
    world.add(this.#crumbs, this.#effects, this.#wave);
    if (this.#cakeRain) world.add(this.#cakeRain);
    // Last, as it resets parts that have to exist by then.
    this.lobby();
  }

  lobby(): void {
    this.setup(['#b98cff']);
    // After setup, which puts the scene into play.
    this.#mode = 'lobby';
  }

  setup(colors: readonly string[]): void {
    // The colours come first, because sitting down looks them up.
    this.#colors = colors;
    this.restore(0);
    this.#sit(0, 0);
  }

  /** Straight to a position, with nothing moving and nothing heard. */
  /** 0: he wants nothing yet. */
  restore(craving: number): void {
    // Clears first, so that no delayed step of an earlier moment can write to the cloud
    // afterwards.
    this.#clear();
    this.#mode = 'play';
    this.#push = 0;
    this.#cloud.hide();
    if (!craving) return;
    this.#cloud.write(String(craving));
    this.#cloud.pop(1);
  }

  /** The next one sits down to it, with the crumbs of the rounds before. */
  visit(seat: number, crumbs: number): void {
    this.#biscuit.visible = false;
    this.#sit(seat, crumbs);
  }

  crave(number: number, lands: () => void): number {
    this.#mode = 'play';
    this.#biscuit.visible = false;
    // The spoons of the last round stay on the table until now.
    this.#takeSpoons();
    this.#monster.act('crave', 1.8);
    this.#monster.warm(0.9);
    this.#cloud.shrink();
    // Gives the old thought time to shrink before the number changes.
    this.later(0.3, () => {
      this.#cloud.write(String(number));
      this.#cloud.pop();
      this.#room.kick(0.06);
      this.cb('onCrave');
      lands();
    });
    return 1300;
  }

  /** `crumbs` is what the thrower has with this dart. */
  feed(kind: DartKind, crumbs: number, lands: () => void): number {
    // There is one jelly dish, apart from the cakes.
    if (kind === 'jelly') return this.#feedJelly(lands);
    // If all three cakes are still on their way, the first is taken back and thrown again.
    const cake = this.#cakes.find(({ busy }) => !busy) ?? (this.#cakes[0] as Cupcake);
    cake.busy = cake.visible = true;
    // Set before the throw, since the trail looks at the cherry to decide on glitter.
    cake.cherry.visible = kind === 'cherry';
    cake.scale.setScalar(1);
    cake.position.copy(HAND);
    cake.rotation.set(0, 0, 0);
    this.#watched = cake.position;
    if (kind === 'miss') return this.#throwWide(cake, lands);
    if (kind === 'crumb') return this.#dropCake(cake, crumbs, lands);
    return this.#feedCake(cake, kind, lands);
  }

  /** The room holds its breath, and then it doesn't. */
  burp(lands: () => void): number {
    this.#monster.act('burp', 2);
    this.#monster.warm(1);
    // The camera goes in close while he holds his breath, half-way back when it bursts out at 0.76
    // s, and home at 1.6 s.
    this.#push = 2;
    this.later(0.76, () => {
      this.cb('onBurp');
      lands();
      this.camera.jolt(0.5);
      this.#room.kick(0.35);
      this.#room.flash(0.35);
      this.#table.rattle();
      this.#push = 1;
      // Off the napkin and at whoever threw them.
      for (const _ of range(1, min(60, this.#place.empty()))) {
        this.#crumb(this.#place.scatter(at, luck), DOUGH, 2.6, 3.2, 1.5).velocity.z += randomIn(1.5, 4);
      }
    });
    this.clock.tween({
      delayS: 0.76,
      seconds: 0.7,
      // A ring that grows from 0.5 to 6.5 while it fades from 0.6 to nothing. It follows his
      // mouth, which moves with the pose.
      step: (share) => {
        this.#wave.visible = share < 1;
        this.#wave.position.copy(this.#mouth).z += 0.4 + 2 * share;
        this.#wave.scale.setScalar(0.5 + 6 * share);
        this.#wave.material.opacity = 0.6 * (1 - share);
      },
    });
    // It rolls out to both sides, so that his mouth stays in sight.
    for (const gust of range(0, 9)) {
      // The gusts change sides and start ever further out: the fifth, number 4, begins 1.9 to the
      // left. The spot is worked out inside the delayed step, because the vector is shared.
      this.later(0.78 + 0.07 * gust, () => {
        const side = gust % 2 ? 1 : -1;
        at.copy(this.#mouth);
        at.x += side * (0.7 + 0.3 * gust);
        at.y += randomAround(0.5);
        at.z += 0.5 + 0.2 * gust;
        this.#effects.puffs.puff(at, 4, gust % 3 ? BREATH : { ...BREATH, color: '#e6d2ff' }, 1.6 * side);
      });
    }
    this.later(1.6, () => {
      this.#push = 0;
    });
    return 2000;
  }

  fullTum(lands: () => void): number {
    this.#monster.act('pat', 2.1);
    this.#monster.warm(1.6);
    this.cb('onSigh');
    lands();
    // Two sounds, for two pats within the pose.
    for (const s of [0.62, 1.2]) this.later(s, () => this.cb('onPat'));
    return 1500;
  }

  butterfingers(lands: () => void): number {
    this.#monster.act('chuckle', 2);
    this.cb('onChuckle');
    lands();
    const { position, scale, rotation } = this.#biscuit;
    this.later(0.85, () => {
      this.#biscuit.visible = true;
      this.cb('onBiscuit');
    });
    this.clock.tween({
      delayS: 0.85,
      seconds: 0.9,
      step: (share) => {
        // Fast at first and then slowing down: half-way through the time it has come three
        // quarters of the way.
        const out = 1 - (1 - share) ** 2;
        position.set(lerp(-0.5, 0.1, out), TABLE.y + 0.03, TABLE.z + lerp(-0.9, 1.05, out));
        // Full size after about a fifth of the way. The biscuit then lies there until the next
        // visit or craving takes it away.
        scale.setScalar(min(1.5, 0.2 + 6 * share));
        rotation.y = 5 * out;
      },
    });
    return 1600;
  }

  goldenSpoons(seats: readonly number[], lands: () => void): number {
    this.#monster.act('spoon', 1.9);
    const middle = (seats.length - 1) / 2;
    // Two spoons stand 0.6 apart, at -0.3 and 0.3. Six are squeezed to 0.44, from -1.1 to 1.1. For
    // a single one the max keeps the division from being by 0.
    const apart = min(0.6, 2.2 / max(1, seats.length - 1));
    for (const [nth, seat] of seats.slice(0, SPOONS).entries()) {
      const { spoon, ring } = this.#spoons[nth] as ReturnType<typeof goldenSpoon>;
      const color = this.#colorOf(seat);
      const x = (nth - middle) * apart;
      ring.color.set(color);
      ring.emissive.set(color).multiplyScalar(0.4);
      spoon.scale.setScalar(1.5);
      spoon.position.set(x, TABLE.y + 4, TABLE.z + 0.6 - 0.08 * abs(x));
      this.clock.tween({
        delayS: 0.12 * nth,
        seconds: 0.5,
        // Shown from its first step on, so that each spoon appears when its turn comes. It gathers
        // speed: half-way through the time it still has 3 of its 4 to fall.
        step: (share) => {
          spoon.visible = true;
          spoon.position.y = TABLE.y + 4 * (1 - share ** 2);
          spoon.rotation.y = 7 * (1 - share);
        },
        end: () => {
          this.cb('onSpoon');
          // Once for all the spoons, with the first. So the list must not be empty, or the score
          // would wait for ever; the rules leave out the event if nobody gets one.
          if (nth === 0) lands();
          this.camera.jolt(0.05);
          this.#table.rattle();
          at.copy(spoon.position).y += 1;
          this.#effects.sparks.emit(at, 24, { ...SPARK, color2: color });
        },
      });
    }
    return 1500;
  }

  /** Without a seat the win is shared. */
  celebrate(seat: number | null): number {
    this.#clear();
    this.#mode = 'won';
    this.#cloud.hide();
    // A shared win keeps whoever sat there last.
    this.#sit(seat ?? this.#seat, 0);
    this.#monster.act('cheer', Number.POSITIVE_INFINITY);
    this.#room.kick(0.2);
    this.#room.flash(0.25);
    this.#cakeRain?.show(true);
    // The winner's colour goes in three times, which makes it three of the eight.
    this.#effects.paper.colors = seat === null ? PARTY : [...PARTY, ...range(1, 3).map(() => this.#colorOf(seat))];
    return 3000;
  }

  override get sights() {
    return { face: this.#monster.head };
  }

  /**
   * Imported when asked for, so that play doesn't have to load it.
   */
  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return {
      monster: this.#monster,
      cakes: this.#cakes,
      jelly: this.#jelly,
      place: this.#place,
      watch: (spot: Vector3) => (this.#watched = spot),
      spark: (spot: Vector3) => this.#effects.sparks.emit(spot, 26, { ...SPARK, speed: 1.2 }),
    };
  }

  protected animate(dt: number): void {
    const { t } = this;
    // He moves first, and mouth and hand are read from the new pose. The other way round, food
    // would trail a frame behind him.
    this.#monster.update(t, dt, this.#mode === 'lobby', this.#watched);
    this.#monster.mouth(this.#mouth);
    this.#monster.hand(this.#grip);
    this.#cloud.update(t, dt);
    this.#place.update(dt);
    this.#table.update(t, dt);
    this.#room.update(t, dt, this.#mode === 'won');
    if (this.#mode === 'won') this.#rain(dt);
    if (happens(7, dt)) this.#effects.sparks.emit(this.#room.pot, 1, EMBER);
    if (happens(2, dt)) this.#effects.puffs.puff(this.#room.pot, 1, STEAM);
    this.#crumbs.step(dt);
    this.#effects.update(dt);
    this.#aim();
  }

  #colorOf(seat: number): string {
    // Seats beyond the colours start again from the first. With no colours the max avoids a
    // remainder by 0, and the violet stands in.
    return this.#colors[seat % max(1, this.#colors.length)] ?? '#b98cff';
  }

  #sit(seat: number, crumbs: number): void {
    this.#seat = seat;
    this.#place.belongsTo(this.#colorOf(seat));
    this.#place.crumbs(crumbs, true);
  }

  #clear(): void {
    // Before the rest, or a delayed step could bring back what is hidden here. The camera's push
    // is left alone: restore resets it, and the winner's view doesn't use it.
    this.clock.clear();
    this.#watched = null;
    for (const cake of this.#cakes) cake.busy = cake.visible = false;
    this.#jelly.visible = this.#biscuit.visible = this.#wave.visible = false;
    this.#takeSpoons();
    this.#cakeRain?.show(false);
    this.#crumbs.removeAll();
    this.#effects.removeAll();
    this.#monster.settle();
  }

  #takeSpoons(): void {
    for (const { spoon } of this.#spoons) spoon.visible = false;
  }

  #done(cake: Cupcake): void {
    cake.busy = cake.visible = false;
    // He may be following a newer throw by now, and that one must keep his eyes.
    if (this.#watched === cake.position) this.#watched = null;
  }

  #crumb(from: Vector3, colors: readonly string[], speed: number, up: number, size = 1): Piece {
    // Takes a piece from the pool, so the number of crumbs has a limit and a great burst may cut
    // short the oldest ones.
    const piece = this.#crumbs.takeOldest(randomIn(0.8, 1.6));
    const [way, fast] = [randomAround(PI), speed * randomIn(0.3, 1)];
    piece.position.copy(from);
    // Out in a circle, a little flattened in depth and shifted towards the viewer, so that more of
    // them can be seen.
    piece.velocity.set(fast * cos(way), up * randomIn(0.4, 1.2), 0.7 * fast * sin(way) + 0.2 * speed);
    piece.rotation.set(randomAround(3), randomAround(3), 0);
    piece.spin.set(randomAround(9), randomAround(9), randomAround(9));
    piece.scale.setScalar(size * randomIn(0.6, 1.5));
    piece.color.set(colors[Math.floor(luck() * colors.length)] ?? '#fff');
    return piece;
  }

  #burst(from: Vector3, count: number, colors: readonly string[], speed: number, up: number): void {
    for (let bit = 0; bit < count; bit++) this.#crumb(from, colors, speed, up);
  }

  /** Sparks in the thrower's colour, and glitter where there is a cherry. */
  #trail(cherry: boolean): (at: Vector3) => void {
    // Looked up once for each throw, so the trail keeps its colour even if the next player sits
    // down meanwhile.
    const color = new Color(this.#colorOf(this.#seat));
    const trail = { ...SPARK, color, color2: color, speed: 0.3, lifeS: 0.5, size: 0.16, upSpeed: 0 };
    return (here) => {
      this.#effects.sparks.emit(here, 1, trail);
      if (cherry) this.#effects.sparks.emit(here, 1, GLITTER);
    };
  }

  /** From the thrower's hand. */
  #toss(cake: Cupcake, to: Vector3, height: number, lands: () => void, seconds = FLIES_S): void {
    const [spin, passes] = [new Vector3(5, 8, 3), this.#trail(cake.cherry.visible)];
    fly(this.clock, cake, { to, seconds, height, spin, passes, lands });
  }

  #throwWide(cake: Cupcake, lands: () => void): number {
    this.#monster.act('watch', 1.5, 0.55);
    this.#toss(cake, new Vector3(-5.4, 4.2, -2.6), 1.2, () => this.#done(cake), 0.95);
    // The miss is told at 0.6 s, while the cake is still flying off until 0.95 s.
    this.later(0.6, lands);
    return 1200;
  }

  #dropCake(cake: Cupcake, crumbs: number, lands: () => void): number {
    this.#monster.act('sad', 2, FLIES_S);
    const to = new Vector3(0.2 + randomAround(0.3), TABLE.y + 0.25, TABLE.z + 0.85);
    // The cake vanishes at the very moment the crumbs fly from the same spot. The napkin gets its
    // new count a little later, when they have had time to fall.
    this.#toss(cake, to, 1.3, () => {
      this.#done(cake);
      this.cb('onCrumb');
      lands();
      this.#burst(to, 44, [...DOUGH, ...ICING], 2.4, 3);
      this.camera.jolt(0.07);
      this.later(0.2, () => this.#place.crumbs(crumbs));
    });
    return 1700;
  }

  #feedCake(cake: Cupcake, kind: DartKind, lands: () => void): number {
    const near = kind === 'nearly';
    const eatsS = near ? 0.7 : 1;
    const bites = near ? 1 : 3;
    this.#monster.act(near ? 'grab' : 'catch', 2.4, FLIES_S);
    // A near one is caught in his hand and needs carrying to his mouth; the others go straight in.
    this.#toss(cake, near ? this.#grip : this.#mouth, 1.4, () => {
      lands();
      if (kind === 'cherry') this.#cherish(cake);
      if (!near) this.#cloud.glow();
      let bitten = 0;
      this.clock.tween({
        seconds: eatsS,
        step: (share) => {
          cake.position.copy(this.#mouth);
          // Travels from hand to mouth in the first 45% of the time. Eating begins at 50%, so the
          // cake doesn't shrink on the way.
          if (near) cake.position.lerp(this.#grip, 1 - smoothStep(share / 0.45));
          const eaten = near ? max(0, 2 * share - 1) : share;
          // Stops just short of 0, as a scale of 0 can't be inverted.
          cake.scale.setScalar(max(0.01, 1 - eaten));
          // With three bites they fall at about 0.2, 0.53 and 0.87 of the cake, and a single one
          // at 0.6. The 0.999 and the 0.4 bring the last bite in before the cake is gone. One step
          // takes one bite at most, and the count makes sure that none is taken twice.
          if (Math.floor(bites * eaten * 0.999 + 0.4) <= bitten) return;
          bitten++;
          this.cb('onChomp');
          this.#burst(this.#mouth, 10, ICING, 1.6, 1.6);
        },
        end: () => {
          this.#done(cake);
          this.#monster.warm(near ? 0.5 : 1);
          this.cb('onGulp');
        },
      });
    });
    // A cherry takes longer because of the dance, which begins 1.15 s after the cake has landed.
    if (kind === 'cherry') return 3100;
    return near ? 1700 : 2000;
  }

  /** The best there is: he can't sit still. */
  #cherish(cake: Cupcake): void {
    this.cb('onTing');
    this.#effects.sparks.emit(cake.position, 34, {
      ...SPARK,
      color: '#ff4d6d',
      color2: '#ffe08a',
      speed: 4,
      size: 0.2,
    });
    this.#push = 0.6;
    // Just after the last bite, as eating takes 1 s.
    this.later(1.15, () => {
      this.#monster.act('dance', 1.6, 1.6);
      this.cb('onDance');
    });
    this.later(2.4, () => {
      this.#push = 0;
    });
  }

  #feedJelly(lands: () => void): number {
    const jelly = this.#jelly;
    jelly.visible = true;
    // All of this is set anew, because the last jelly ended up in his mouth, thin and small.
    jelly.position.copy(HAND);
    jelly.rotation.set(0, 0, 0);
    jelly.scale.setScalar(1);
    this.#watched = jelly.position;
    this.#monster.act('slurp', 3, FLIES_S);
    const rests = new Vector3(-0.1, TABLE.y + 0.01, TABLE.z + 0.2);
    // Apart from the shared vector, since it is used on every frame of the last part.
    const lifted = new Vector3();
    fly(this.clock, jelly, {
      to: rests,
      seconds: FLIES_S,
      height: 1.5,
      passes: this.#trail(false),
      lands: () => {
        this.cb('onWobble');
        lands();
        this.#burst(rests, 14, PINK, 1.8, 2.2);
      },
    });
    this.clock.tween({
      delayS: FLIES_S,
      seconds: 0.85,
      step: (share) => {
        // Swings up to 0.22 and calms down to 0.4 of that. The sides go in as the top goes up, so
        // that it seems to keep its volume.
        const by = 0.22 * sin(26 * share) * (1 - 0.6 * share);
        jelly.scale.set(1 - 0.6 * by, 1 + by, 1 - 0.6 * by);
      },
    });
    // Sucked in, ever longer and thinner.
    this.clock.tween({
      delayS: FLIES_S + 0.85,
      seconds: 0.55,
      step: (share) => {
        // Starts slowly and then shoots up. At the end its width is 0.15 and its height 0.25, so
        // it looks drawn out on the way in. That is at 2.12 s, well within the 2.6 s answered
        // below.
        const by = share * share;
        // His mouth is read on each frame, because he moves while he slurps.
        jelly.position.lerpVectors(rests, lifted.copy(this.#mouth).setZ(this.#mouth.z + 0.1), by);
        jelly.scale.set(1 - 0.85 * by, 1 + 0.5 * share * (1 - share) - 0.75 * by, 1 - 0.85 * by);
      },
      end: () => {
        jelly.visible = false;
        this.#watched = null;
        this.#burst(this.#mouth, 12, PINK, 1.4, 1.2);
        this.#monster.warm(0.8);
        this.cb('onGulp');
      },
    });
    return 2600;
  }

  #rain(dt: number): void {
    this.#cakeRain?.update(dt, (where) => this.#burst(where, 6, ICING, 1.2, 1.2));
    if (happens(26, dt)) this.#effects.paper.rain(at.set(0, 5.6, 0.6), 3.6, 2, 5);
    if (happens(5, dt)) {
      at.set(randomAround(3), randomIn(1.2, 4), randomIn(-0.5, 1));
      this.#effects.sparks.emit(at, 8, SPARK);
    }
  }

  #aim(): void {
    const { t, camera } = this;
    // Gentler in play, where the number in the cloud has to be read.
    const sway = (this.#mode === 'play' ? 0.15 : 0.5) * sin(0.17 * t);
    const { shape } = camera;
    const low = shape > LOW_ROOM;
    const narrow = shape < NARROW_ROOM;
    // A narrow room has no space beside him, so the cloud goes up over his head and the camera
    // looks higher.
    this.#cloud.position.set(narrow ? -1.2 : -2.75, (narrow ? 4.8 : 3.35) + 0.04 * sin(1.3 * t), -0.2);
    if (this.#mode === 'lobby') camera.from(sway, 2.9, 10.5).towards(0, 2.1, 0, 27);
    else if (this.#mode === 'won') camera.from(sway, 2.9, 8.2).towards(0, 2.5, 0, low ? 21 : 28);
    // His thoughts are over his head, or to his right.
    else if (narrow) camera.from(sway, 3.5, 9.8 - this.#push).towards(0, 2.95, 0, 31);
    else camera.from(sway - 0.4, 3, 8.9 - this.#push).towards(-0.5, low ? 2.7 : 2.45, 0, low ? 21 : 25);
  }
}

export const createFeast = (mount: HTMLElement, options: SceneOptions<FeastCalls> = {}): Promise<FeastScene> =>
  openScene(mount, options, SETTING, (stage: Stage<FeastCalls>) => new FeastScene(stage));
