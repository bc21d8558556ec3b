/*
 * Shows the tower game in 3D: darts fly, bricks leave their columns and roll about as rubble, and
 * the camera and the beaver react. The page calls a method for each event and gets back the
 * milliseconds to wait. Each method queues its steps on the scene clock, beginning where
 * `#busyUntil` says the earlier ones end, so calls made in a row play in order. A knocked brick
 * passes from the tower to the rubble, and every frame draws both into the same two sets of
 * instanced blocks. `setTower` drops whatever is still queued and starts afresh.
 */
import { type ColorRepresentation, DoubleSide, Group, MeshLambertMaterial, Quaternion, Vector3 } from 'three';
import { BED_RADIANS } from '../../../common/board';
import { range } from '../../../common/numbers';
import type { Clouds } from '../../scene/countryside/land';
import { dartModel } from '../../scene/dart';
import { happens, luck, randomAround, randomIn } from '../../scene/easing';
import { fly } from '../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import type { ParticleKind } from '../../scene/particles';
import { PartyEffects } from '../../scene/party';
import type { PuffKind } from '../../scene/puffs';
import { shadowed } from '../../scene/shapes';
import { goldenBlocks, woodenBlocks } from './scene/brick';
import { Foreman } from './scene/foreman';
import { apart, BRICK, outward, PLINTH } from './scene/layout';
import { CallFlag, daylight, HAZE, Pennants, park } from './scene/park';
import { Rubble } from './scene/rubble';
import { awayFrom, nearestToFront, Tower } from './scene/tower';
import type { BoardNumber, Bricks, Cause, DartKind, ToppleStep } from './state';
import { ORDER } from './tower';

type StackCalls = {
  /** The dart strikes, or flies wide. */
  onDart: [kind: DartKind];
  /** A brick leaves the tower. */
  onKnock: [column: BoardNumber, cause: Cause];
  onGold: [];
  /**
   * Sounds when the dart touches the first column's foot; the knock on the other column follows
   * 0.42 seconds later.
   */
  onRicochet: [];
  /** From 1. */
  onChain: [step: number, steps: number];
  onCleared: [];
};

/**
 * The kinds that `hit` and `rubble` accept. Their tables of strengths and gaps are keyed by these,
 * so a new kind needs an entry there.
 */
type Hit = Exclude<DartKind, 'miss' | 'ricochet'>;

const SETTING: Setting = {
  base: './smash-stack-assets/',
  models: ['foremanbeaver', 'plinth'],
  pictures: [],
  exposure: 1.08,
  haze: HAZE,
  fog: { near: 40, far: 150 },
  lens: { fov: 38, near: 0.3, far: 400, rate: 2.6, minAspect: 1.6, minUprightAspect: 0.98 },
};
/**
 * `height` goes for every column, while `golds` lists board numbers, not places in `ORDER`.
 */
const LOBBY = { height: 5, golds: [20, 6, 7] };
/** From the last brick's leaving until the page may go on. */
const ROLLS_S = 1.25;
const CELEBRATES_MS = 5000;
/**
 * Shared by many effects, so it must not be changed; `hit` hands a clone to the dart's flight.
 */
const CENTRE = new Vector3(0, PLINTH.top + 0.2, 0);
const PAPER = ['#e63a2c', '#ffc61f', '#2a7de1', '#3db54b'];

const DUST: PuffKind = {
  color: '#f3e2bd',
  speed: 2.2,
  spread: 0.3,
  lifeS: 0.75,
  size: 0.34,
  opacity: 0.75,
  gravity: 1.2,
};
const GRASS: PuffKind = { ...DUST, color: '#cfe8a8', speed: 1.6, size: 0.26 };
const SPARK: ParticleKind = { color: '#fff3c4', speed: 3, lifeS: 0.55, size: 0.13, gravity: -5, drag: 1.6, upSpeed: 1 };

/**
 * Scratch objects, overwritten by many methods. Use or copy their values before calling something
 * else that writes them, and make a new vector for a value that has to last, as the throws do for
 * their targets.
 */
const point = new Vector3();
const turned = new Quaternion();
const launch = new Vector3();
const ms = (seconds: number): number => Math.round(1000 * seconds);

/** A ring of wooden blocks in a park, and the beaver who is paid to see it fall. */
export class StackScene extends GameScene<StackCalls> {
  readonly #tower = new Tower();
  /**
   * Room for a full tower of wood plus 80 spare. Standing bricks and rubble share it, and blocks
   * beyond the capacity are not drawn.
   */
  readonly #wood = woodenBlocks(ORDER.length * BRICK.most + 80);
  readonly #gold = goldenBlocks(ORDER.length);
  readonly #table = new Group();
  readonly #pennants = new Pennants();
  readonly #flag = new CallFlag();
  readonly #foreman: Foreman;
  readonly #clouds: Clouds;
  readonly #effects: PartyEffects;
  readonly #flights = new MeshLambertMaterial({ color: PAPER[2] as string, side: DoubleSide });
  /**
   * Three darts, as `range` includes both ends, reused in turn. They share one material, so
   * `setPlayer` recolours them together.
   */
  readonly #darts = range(0, 2).map(() => shadowed(dartModel(this.#flights)));
  /**
   * The callbacks read `#effects` only when they are called. That matters because the constructor
   * assigns it after this field has been set up.
   */
  readonly #rubble = new Rubble({
    trails: (at) =>
      this.#effects.sparks.emit(at, 1, { ...SPARK, color: '#ffd76a', speed: 0.4, gravity: -1, jitter: 0.4 }),
    lands: (at, onGrass) => this.#effects.puffs.puff(at, 4, onGrass ? GRASS : DUST),
  });
  #thrown = 0;
  /** The scene time at which the moments already called have done with the tower. */
  #busyUntil = 0;
  /**
   * Narrows the camera's view when positive and widens it when negative; it fades away by itself
   * in `animate`.
   */
  #zoom = 0;
  /**
   * The share by which the exposure is raised for a moment, fading like the zoom but faster.
   */
  #flash = 0;
  #winner: ColorRepresentation = PAPER[0] as string;

  constructor(stage: Stage<StackCalls>) {
    super(stage);
    const { models, options } = stage;
    const light = !!options.light;
    const plinth = models.get('plinth');
    // Without it there is nothing for the tower to stand on.
    if (!plinth) throw new Error('The tower has no plinth');
    this.#foreman = new Foreman(models.get('foremanbeaver'));
    this.#effects = new PartyEffects(light, { sparks: 400, puffs: 320, paper: 260, colors: PAPER });
    const { objects, clouds } = park(light);
    this.#clouds = clouds;
    this.#table.add(shadowed(plinth), this.#pennants);
    for (const dart of this.#darts) {
      dart.scale.setScalar(1.9);
      dart.visible = false;
    }
    this.world.add(...daylight(), ...objects, this.#table, this.#flag, this.#wood, this.#gold, ...this.#darts);
    this.world.add(...this.#foreman.root, this.#effects);
    // Has to come last, because building the lobby's tower uses the darts, the rubble, the effects
    // and the foreman.
    this.lobby();
  }

  lobby(): number {
    this.#enter('lobby');
    this.#foreman.ready('wave');
    return this.setTower(
      ORDER.map(() => LOBBY.height),
      LOBBY.golds,
      true,
    );
  }

  /**
   * Leaves the tower as it is; the page sets the one to play with through `setTower`.
   */
  play(): void {
    this.#enter('play');
    this.#foreman.ready('idle');
  }

  /** The thrower's colour, which their darts wear. */
  setPlayer(color: string): void {
    this.#flights.color.set(color);
  }

  /** In board order. Answers how long the bricks take to drop in. */
  setTower(heights: readonly number[], golds: readonly BoardNumber[], drops: boolean): number {
    // Cancels the throws, knocks and callbacks still waiting, which would otherwise act on the new
    // tower. The busy time goes back to now for the same reason: nothing is left to wait for.
    this.clock.clear();
    this.#busyUntil = this.t;
    this.#rubble.clear();
    this.#effects.removeAll();
    for (const dart of this.#darts) dart.visible = false;
    this.#tower.build(heights, golds, drops);
    // A tower without a single brick gets loose pieces around it, so that `rubble` has something
    // to stir.
    if (!this.#tower.total) this.#rubble.strew();
    this.#pennants.active = -1;
    this.#flag.call(null);
    if (!drops) return 0;
    // Keeps the next dart back until the bricks have dropped in.
    this.#busyUntil = this.t + this.#tower.buildS;
    return ms(this.#tower.buildS);
  }

  /** A dart at a column or, as a bull, into the ring. Answers when its own bricks have rolled away. */
  hit(number: BoardNumber, removed: readonly Bricks[], kind: Hit): number {
    const place = ORDER.indexOf(number);
    const lobbed = kind === 'bull' || kind === 'bullseye';
    const starts = this.#slot;
    // An aimed dart leaves after four fifths of the turning time, so the end of the turn overlaps
    // its flight. A lobbed one needs no column in front and goes almost at once.
    const lead = lobbed ? 0.12 : 0.8 * this.#tower.turnS(place);
    const flight = lobbed ? 0.34 : 0.26;
    const strikes = starts + lead + flight;
    if (!lobbed) this.later(starts, () => this.#call(place));
    // The target is worked out when the dart leaves, not when the call is made, because the tower
    // may have turned or lost bricks by then.
    this.later(starts + lead, () => {
      if (lobbed) this.#throw(CENTRE.clone(), { seconds: flight, height: 2.4 });
      else this.#throw(this.#tower.topOf(place, new Vector3()), { seconds: flight });
    });
    // Queued before the bricks are, since the first brick of a single or double leaves at this
    // same time and `onDart` has to be heard before its `onKnock`.
    this.later(strikes, () => {
      this.cb('onDart', kind);
      this.#impact(kind, place, removed.length > 0);
    });
    const tail = this.#fell(strikes, kind, place, removed);
    return this.#until(strikes + tail, 0.3);
  }

  /** Off an empty column's foot to the one that still stands. */
  ricochet(from: BoardNumber, to: BoardNumber): number {
    const [first, second] = [ORDER.indexOf(from), ORDER.indexOf(to)];
    const between = apart(first, second);
    const starts = this.#slot;
    this.later(starts, () => {
      this.#call(first);
      // Faces the middle between both columns instead of the first one. A column stands in front
      // when the turn is minus its own angle, so for a second column two beds further on, the
      // tower turns to one bed past the first.
      this.#tower.target = -(first * BED_RADIANS + between / 2);
    });
    this.later(starts + 0.55, () => this.#throw(this.#tower.topOf(first, new Vector3()), { seconds: 0.26, stays: 0 }));
    this.later(starts + 0.81, () => {
      const foot = this.#tower.topOf(first, new Vector3());
      this.#effects.sparks.emit(foot, 22, { ...SPARK, color: '#fff', speed: 5 });
      this.#effects.puffs.puff(foot, 6, DUST);
      this.camera.jolt(0.08);
      this.#foreman.act('look', 1.4);
      this.cb('onRicochet');
      // The further apart the columns are, the higher the dart arcs.
      const height = 0.6 + 0.4 * Math.abs(between);
      this.#throw(this.#tower.topOf(second, new Vector3()), { seconds: 0.42, height, from: foot, stays: 0.05 });
    });
    this.later(starts + 1.23, () => {
      // The sign of `between` sends the brick on in the direction in which the dart was
      // travelling.
      this.#pop(second, 0.8 * Math.sign(between), 1, 'ricochet');
      this.#call(second);
    });
    return this.#until(starts + 1.23, 0.32);
  }

  /** Column after column. Called right after the dart's own moment, it starts when that has ended. */
  topple(steps: readonly ToppleStep[]): number {
    // The slot is read once for all steps. They start 0.62 seconds apart, so the third begins 1.24
    // seconds after the first.
    const starts = this.#slot + 0.12;
    for (const [index, { from, off }] of steps.entries()) {
      const at = starts + 0.62 * index;
      const fallen = from.map((column) => ORDER.indexOf(column));
      this.later(at, () => this.#fall(fallen, index, steps.length));
      for (const [column, count] of off) {
        const place = ORDER.indexOf(column);
        // Bricks are pushed to the side that leads away from the fallen columns.
        const side = 1.25 * awayFrom(fallen, place);
        for (const brick of range(0, count - 1)) {
          // Bricks of one column leave 0.09 seconds apart, the top one first. Columns of the same
          // step start together.
          this.later(at + 0.14 + 0.09 * brick, () => this.#pop(place, side, 1.05, 'topple'));
        }
      }
    }
    return this.#until(starts + 0.62 * (steps.length - 1) + 0.3, 0.3);
  }

  /** The last brick has gone. */
  cleared(): number {
    // The pause lets the last bricks get clear before the burst.
    const starts = this.#slot + 0.35;
    this.later(starts, () => {
      this.camera.jolt(0.45);
      this.#zoom = -1.4;
      this.#flash = 0.5;
      this.#effects.puffs.puff(CENTRE, 60, { ...DUST, speed: 6, size: 0.5 });
      this.#effects.paper.cannon(CENTRE, new Vector3(0, 1, 0), 140, { speed: 7, spread: 1.6 });
      this.#rubble.burst(1);
      this.#foreman.act('party', 4);
      // Ends any hold on the tower and puts away the pennant and the flag, as no column is being
      // called any more.
      this.#tower.holdS = 0;
      this.#pennants.active = -1;
      this.#flag.call(null);
      this.cb('onCleared');
    });
    return this.#until(starts, 0.8);
  }

  miss(): number {
    const starts = this.#slot;
    this.later(starts, () => {
      const wide = new Vector3((luck() < 0.5 ? -1 : 1) * randomIn(3.5, 6), randomIn(4, 6), -16);
      this.#throw(wide, { seconds: 0.42, height: 0.6, stays: 0 });
      this.#foreman.act('slump', 1.8);
      this.cb('onDart', 'miss');
    });
    // Sets the busy time itself rather than through `#until`, because no bricks have to roll away:
    // the next moment may start at 0.5 seconds and the page waits 0.8.
    this.#busyUntil = this.t + starts + 0.5;
    return ms(starts + 0.8);
  }

  /** A dart into the bare plinth makes what lies about jump. */
  rubble(kind: Hit): number {
    // Scales everything below. A treble has strength 1, which gives 24 puffs, 18 sparks and a
    // burst of 0.75.
    const strength = { single: 0.3, double: 0.6, bull: 0.6, treble: 1, bullseye: 1 }[kind];
    const starts = this.#slot;
    const to = new Vector3(randomAround(0.8), PLINTH.top + 0.06, randomIn(0.2, 1.2));
    this.later(starts + 0.05, () => this.#throw(to, { seconds: 0.28, stays: 0.5 }));
    this.later(starts + 0.33, () => {
      this.#effects.puffs.puff(to, 8 + 16 * strength, { ...DUST, speed: 2 + 2.5 * strength });
      this.#effects.sparks.emit(to, 6 + 12 * strength, SPARK);
      this.camera.jolt(0.06 + 0.14 * strength);
      this.#rubble.burst(0.25 + 0.5 * strength);
      this.#foreman.act(strength > 0.5 ? 'pump' : 'clap', 1.6);
      this.cb('onDart', kind);
    });
    this.#busyUntil = this.t + starts + 0.6;
    return ms(starts + 1.3);
  }

  /**
   * Starts at once instead of queueing, so the page should call it when the moments before it are
   * over. The foreman's act has no end, and the party goes on each frame until another mode is
   * entered.
   */
  celebrate(color: string): number {
    this.#enter('final');
    this.#winner = color;
    this.#foreman.act('party', Number.POSITIVE_INFINITY);
    this.#effects.paper.rain(point.set(-2, 4.5, 1.5), 3.5, 120);
    this.#rubble.burst(1);
    return CELEBRATES_MS;
  }

  protected override animate(dt: number): void {
    const { t } = this;
    this.#tower.update(dt, this.#onLanding);
    // The plinth and the pennants take over the tower's turn after its update, so that they move
    // with the bricks in the same frame.
    this.#table.rotation.y = this.#tower.turn;
    this.#rubble.update(dt);
    // Both sets of blocks are refilled every frame. Tower and rubble add to the same count, so
    // both must draw between `begin` and `end`, or their bricks would be missing from the picture.
    this.#wood.begin();
    this.#gold.begin();
    this.#tower.draw(this.#wood, this.#gold);
    this.#rubble.draw(this.#wood, this.#gold);
    this.#wood.end();
    this.#gold.end();
    this.#gold.material.emissiveIntensity = 0.45 + 0.2 * Math.sin(4 * t);
    this.#pennants.update(dt, t);
    this.#flag.update(t);
    this.#foreman.update(dt, t);
    this.#clouds.step(dt);
    this.#effects.update(dt);
    if (this.#tower.mode === 'final') this.#party(dt);
    // Decay by `exp` depends on elapsed time and not on the number of frames: a flash of 0.5 is
    // down to about 0.18 after 0.2 seconds.
    this.#flash *= Math.exp(-5 * dt);
    this.#zoom *= Math.exp(-2.2 * dt);
    // Worked out from the fixed setting each frame, so flashes never add up. A gold brick's 0.42
    // lifts 1.08 to about 1.53.
    this.renderer.toneMappingExposure = SETTING.exposure * (1 + this.#flash);
    this.#aimCamera();
  }

  readonly #onLanding = (place: number): void =>
    this.#effects.puffs.puff(this.#tower.footOf(place, point), 2, { ...DUST, speed: 1.4 });

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { foreman: this.#foreman, tower: this.#tower };
  }

  /** Seconds until the moments already called have done with the tower. */
  get #slot(): number {
    // With `#busyUntil` at 10 and the scene at 8.5 this is 1.5; once that time has passed it is 0.
    // Read it before `#until`, which moves the end on.
    return Math.max(0, this.#busyUntil - this.t);
  }

  /** The next moment starts soon after the last brick has gone; the page waits until it has rolled away. */
  #until(ends: number, restS: number): number {
    // Two different waits: `restS` holds back the next moment in the scene, while the page is told
    // the longer `ROLLS_S`. Moments called together therefore follow closely.
    this.#busyUntil = this.t + ends + restS;
    return ms(ends + ROLLS_S);
  }

  /**
   * Drops the turning target, the hold and the camera effects of the former mode, but neither the
   * tower nor the queue.
   */
  #enter(mode: Tower['mode']): void {
    this.#tower.mode = mode;
    this.#tower.target = null;
    this.#tower.holdS = 0;
    this.#zoom = this.#flash = 0;
  }

  /** Brings a column to the front, its number with it. */
  #call(place: number): void {
    this.#tower.show(place);
    this.#pennants.call(place);
    this.#flag.call(ORDER[place] ?? null);
  }

  /**
   * Shakes, puffs and the foreman's reaction at the strike itself. It removes nothing: the bricks
   * are queued by `#fell`. `took` is false when the dart cost the tower no bricks, which changes
   * the reaction to singles and doubles.
   */
  #impact(kind: Hit, place: number, took: boolean): void {
    const { columns } = this.#tower;
    if (kind === 'treble') {
      this.#tower.kick(place, 3.2);
      this.camera.jolt(0.3);
      this.#zoom = 0.5;
      this.#effects.puffs.puff(this.#tower.topOf(place, point), 26, { ...DUST, speed: 4.5 });
      this.#foreman.act('pump', 2.4);
    } else if (kind === 'bullseye') {
      this.camera.jolt(0.6);
      this.#zoom = 0.6;
      for (const each of columns.keys()) {
        this.#tower.kick(each, randomIn(1.5, 3), randomAround(2));
        this.#effects.puffs.puff(outward(each * BED_RADIANS, 2.6, 0.2, point), 5, { ...DUST, speed: 3.5 });
      }
      this.#effects.puffs.puff(CENTRE, 30, { ...DUST, speed: 4 });
      this.#rubble.burst(0.6);
      this.#foreman.act('pump', 2.6);
    } else if (kind === 'bull') {
      this.camera.jolt(0.2);
      this.#effects.puffs.puff(CENTRE, 18, { ...DUST, speed: 3.5 });
      for (const each of columns.keys()) this.#tower.kick(each, 0.8);
      this.#foreman.act('clap', 2);
    } else {
      this.camera.jolt(kind === 'double' ? 0.12 : 0.07);
      if (!took) this.#effects.puffs.puff(this.#tower.topOf(place, point), 8, DUST);
      this.#foreman.act(took ? 'clap' : 'look', 1.7);
    }
  }

  /** Sets off the dart's own bricks, and answers how long they take to leave. */
  #fell(strikes: number, kind: Hit, place: number, removed: readonly Bricks[]): number {
    if (kind === 'single' || kind === 'double') {
      // The column that was struck goes first and the others keep their order. Struck at 20, [[5,
      // 1], [20, 2]] becomes [[20, 2], [5, 1]]. It sorts a copy, as the caller's list is
      // read-only.
      const struckFirst = [...removed].sort(([a], [b]) => Number(ORDER[place] === b) - Number(ORDER[place] === a));
      for (const [entry, [column, count]] of struckFirst.entries()) {
        const other = ORDER.indexOf(column);
        const side = 0.7 * Math.sign(apart(place, other));
        for (const brick of range(0, count - 1)) {
          this.later(strikes + 0.1 * entry + 0.08 * brick, () => this.#pop(other, side, 1, 'hit'));
        }
      }
      return 0.1 * removed.length + 0.08;
    }
    // Seconds between bricks. Zero marks the bullseye, whose bricks all go at random within 0.1 to
    // 0.22 seconds of the strike, inside the 0.3 answered below.
    const gap = { treble: 0.075, bull: 0.11, bullseye: 0 }[kind];
    const force = { treble: 1.25, bull: 1, bullseye: 1.1 }[kind];
    // One entry per brick, so [[20, 2], [5, 1]] becomes the place of 20 twice and then the place
    // of 5.
    const columns = removed.flatMap(([column, count]) => range(1, count).map(() => ORDER.indexOf(column)));
    for (const [brick, other] of columns.entries()) {
      const at = strikes + 0.06 + (gap ? gap * brick : randomIn(0.04, 0.16));
      this.later(at, () => this.#pop(other, 0, force, 'hit'));
    }
    return gap ? 0.06 + gap * columns.length : 0.3;
  }

  #fall(fallen: readonly number[], index: number, steps: number): void {
    for (const place of fallen) {
      this.#tower.footOf(place, point);
      this.#effects.puffs.puff(point, 14, { ...DUST, speed: 3.4 });
      this.#effects.sparks.emit(point, 10, { ...SPARK, speed: 4 });
    }
    const front = nearestToFront(this.#tower, fallen);
    // The first step always turns the tower. Later ones do so only when the nearest fallen column
    // is more than 0.9 radians from the front, which spares the camera a swing at each step.
    if (!index || Math.abs(this.#tower.fromFront(front)) > 0.9) this.#tower.show(front);
    this.camera.jolt(0.1 + 0.05 * index);
    // Grows from 0.3 by 0.15 a step and stays at 1 from the sixth step on.
    this.#zoom = Math.min(1, 0.3 + 0.15 * index);
    this.#foreman.act(index ? 'pump' : 'clap', 2);
    this.cb('onChain', index + 1, steps);
  }

  /** Knocks a column's top brick off. */
  #pop(place: number, side: number, force: number, cause: Cause): void {
    const column = this.#tower.columns[place];
    // An empty column is passed over without a callback, so a knock queued for a brick that has
    // already gone does no harm.
    if (!column?.bricks.length) return;
    // The brick's position is read while it is still in the column, because it is looked up by its
    // index there.
    this.#tower.placeOf(place, column.bricks.length - 1, point, turned);
    const brick = column.bricks.pop();
    if (!brick) return;
    const angle = this.#tower.turn + place * BED_RADIANS;
    const out = brick.gold ? 2.1 : randomIn(0.9, 1.7) * force;
    const across = (2.4 * side + randomAround(1.9)) * (brick.gold ? 0.3 : 1);
    const up = brick.gold ? 8.6 : randomIn(4.2, 6.4) * (0.75 + 0.25 * force);
    // Turns the outward and sideways speeds into world directions for where the column stands now.
    // At angle 0 this is (across, up, out), so the brick flies towards the camera; a quarter turn
    // on, outward points along +x.
    launch.set(out * Math.sin(angle) + across * Math.cos(angle), up, out * Math.cos(angle) - across * Math.sin(angle));
    this.#rubble.add(brick, point, turned, launch);
    // A push without a side still tips the column a little, in a random direction.
    this.#tower.kick(place, 1.4 * force, 0.9 * (side || randomAround(1)));
    this.#effects.puffs.puff(point, 5, DUST);
    this.#effects.sparks.emit(point, 5, SPARK);
    this.cb('onKnock', ORDER[place] ?? 0, cause);
    if (!brick.gold) return;
    this.#flash = 0.42;
    this.camera.jolt(0.12);
    this.#effects.sparks.emit(point, 40, { ...SPARK, color: '#ffd76a', speed: 6 });
    this.#foreman.act('pump', 2.6);
    this.cb('onGold');
  }

  #throw(
    to: Vector3,
    {
      seconds,
      height = 0.45,
      from,
      stays = 0.12,
    }: { seconds: number; height?: number; from?: Vector3; stays?: number },
  ): void {
    // Takes the darts in turn, so a fourth throw reuses the first dart, wherever it is.
    const dart = this.#darts[this.#thrown++ % this.#darts.length];
    if (!dart) return;
    dart.visible = true;
    // Without a starting point the dart comes from just beside and below the camera, which follows
    // the camera's current place. `launch` is only borrowed here and is copied at once.
    dart.position.copy(from ?? launch.set(1.1, -1, -0.6).add(this.camera.position));
    dart.lookAt(to);
    const lands = () => this.later(stays, () => (dart.visible = false));
    // A dart that starts from a given point has bounced, so it tumbles; the others fly nose first.
    const spin = from && new Vector3(14 * seconds, 0, 0);
    fly(this.clock, dart, { to, seconds, height, lands, ...(spin ? { spin } : { nosed: true }) });
  }

  #party(dt: number): void {
    if (happens(5, dt)) this.#effects.paper.rain(point.set(randomIn(-7, 2), 5.5, randomIn(-1, 3)), 1.5, 8);
    if (happens(6, dt)) {
      const strip = { ...SPARK, color: this.#winner, speed: 4, size: 0.2, lifeS: 1 };
      this.#effects.sparks.emit(point.set(randomIn(-6, 2), randomIn(2.5, 4.5), randomIn(-1, 2)), 24, strip);
    }
    if (happens(0.5, dt)) this.#rubble.burst(0.6);
  }

  /**
   * Backs away and rises with the tallest column, so the view closes in as the tower comes down.
   * The party has a fixed view, and the lobby sways slowly from side to side.
   */
  #aimCamera(): void {
    const { camera, t } = this;
    const top = PLINTH.top + BRICK.course * this.#tower.tallest;
    const [y, z, look] = [2.9 + 0.3 * top, 7.6 + 0.66 * top, 0.42 * top + 0.2];
    // A zoom of 0.5 narrows the view from 33 to 31.4 degrees, and the -1.4 at the tower's end
    // widens it to about 37.5.
    const fov = 33 - 3.2 * this.#zoom;
    if (this.#tower.mode === 'final') camera.from(-1.4, 2.1, 7.8).towards(-2.5, 1.25, 0.6, 36);
    else if (this.#tower.mode === 'lobby') camera.from(1.7 * Math.sin(0.2 * t), y + 0.2, z - 0.4).towards(0, look, 0);
    else {
      // Beside the score pad the picture moves over a little, or its edge would cut the beaver in two.
      const x = camera.upright || camera.shape > 1.7 ? 0 : -0.45;
      camera.from(x, y, z).towards(x, look, 0, fov);
    }
  }
}

export const createStack = (mount: HTMLElement, options: SceneOptions<StackCalls> = {}): Promise<StackScene> =>
  openScene(mount, options, SETTING, (stage) => new StackScene(stage));
