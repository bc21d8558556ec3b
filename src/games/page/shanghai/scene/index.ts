/*
 * Shows the board as a valley and plays its events as timed movements. `restore` puts the pieces
 * where a given state has them, while the methods for single moments start tweens on the shared
 * clock and answer how many milliseconds to wait. Tweens that move a lantern write its `foot`, and
 * `animate` lets each lantern derive its drawn place from that in every frame before `#film` sets
 * the camera. Tags keep tweens apart: a new movement of a lantern, or a new camera flight, clears
 * the one before it.
 */
import { ACESFilmicToneMapping, HemisphereLight, Mesh, PointLight, Vector2, Vector3 } from 'three';
import { prefersReducedMotion } from '../../../../common/device';
import { clamp, range } from '../../../../common/numbers';
import {
  approach,
  easeInOutQuad,
  easeOutCubic,
  lerp,
  randomAround,
  randomIn,
  seededRandom,
  sineBump,
  smoothStep,
} from '../../../scene/easing';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { keyLight } from '../../../scene/lights';
import { Wind } from '../../../scene/loft';
import { ParticlePool } from '../../../scene/particles';
import { reflections } from '../../../scene/reflections';
import type { Board } from '../board';
import { SIGN_FONT } from '../signs';
import { BASE_SERPENTS, LADDERS, type State, type Way } from '../state';
import { Daylight, hourOf } from './daylight';
import { Envelope } from './envelope';
import { Ladder } from './ladders';
import { Lantern } from './lanterns';
import { berth, stoneAt } from './path';
import { GreatSerpent, Serpent } from './serpents';
import { Sky, SkyLanterns } from './sky';
import { numberFont, Stones } from './stones';
import { Temple } from './temple';
import { TEMPLE_AT, Valley } from './valley';

type Calls = Record<never, never>;

const SETTING: Setting = {
  exposure: 1.05,
  haze: '#e6dcc4',
  fog: { near: 78, far: 240 },
  lens: { fov: 40, near: 0.5, far: 600, rate: 5, minAspect: 1.1 },
};
const MAX_DPR = 1.5;
const BLOOM = { strength: 0.5, radius: 0.6, threshold: 0.82 };

interface View {
  from: readonly [number, number, number];
  look: readonly [number, number, number];
  fov: number;
}

const VIEWS = {
  title: { from: [16, 20, 30], look: [-4, 6, -14], fov: 52 },
  board: { from: [0, 41, 44], look: [0, 2, -0.8], fov: 39 },
  /** For a room that is about as high as wide: from further above, the path fills it. */
  above: { from: [0, 46, 40], look: [0, 2, -0.5], fov: 43 },
  temple: {
    from: [TEMPLE_AT.x + 17, TEMPLE_AT.y + 9, TEMPLE_AT.z + 34],
    look: [TEMPLE_AT.x + 1, TEMPLE_AT.y + 9, TEMPLE_AT.z],
    fov: 48,
  },
  /** Beside or over the results. */
  spire: {
    from: [TEMPLE_AT.x + 17, TEMPLE_AT.y + 9, TEMPLE_AT.z + 34],
    look: [TEMPLE_AT.x, TEMPLE_AT.y + 10, TEMPLE_AT.z],
    fov: 40,
  },
} satisfies Record<string, View>;

const TITLE_HOUR = 1.15;
/**
 * Below this camera shape, `#stand` swaps a view for its entry in `NARROW`, if it has one.
 */
const NARROW_SHAPE = 1.35;
/** What stands in for a view in a narrow room. */
const NARROW: Partial<Record<keyof typeof VIEWS, keyof typeof VIEWS>> = { board: 'above', temple: 'spire' };
/** How the camera goes along with a lantern: how much nearer, and how long it stays after a call and a landing. */
const CLOSE_UP = { share: 0.46, announcedS: 2.2, landedS: 0.9, perS: 2.4 };
const GOLD = '#ffd866';
const COLOURS = [GOLD, '#ff5b4a', '#6af0bd', '#8ab8ff'];
const FIREWORK = { speed: 11, lifeS: 1.8, size: 0.55, gravity: -6, drag: 1.6 };

export class ValleyScene extends GameScene<Calls> implements Board {
  /**
   * One object handed to the sky lanterns, the valley and the serpents. `animate` changes its
   * `value` in place; a new object here would leave them reading the old one.
   */
  readonly #time = { value: 0 };
  readonly #pixels = { value: 1 };
  readonly #daylight = new Daylight();
  readonly #wind = new Wind();
  readonly #sky: Sky;
  readonly #skyLanterns: SkyLanterns;
  readonly #valley: Valley;
  readonly #stones = new Stones();
  readonly #ladders = LADDERS.map((way) => new Ladder(way));
  readonly #serpents: Serpent[] = [];
  readonly #temple = new Temple();
  readonly #envelope = new Envelope();
  readonly #great = new GreatSerpent();
  readonly #sparks = new ParticlePool(1800);
  readonly #skyLight = new HemisphereLight('#ffffff', '#4a5a2a', 1);
  readonly #sun = keyLight({
    color: '#fff1d6',
    intensity: 2.6,
    position: new Vector3(-30, 50, 30),
    reach: { x: 40, y: 40 },
    shadowTexels: 2048,
  });
  /**
   * A single light for all lanterns: `animate` moves it to the lit one in each frame and leaves it
   * dark if none is lit.
   */
  readonly #lamp = new PointLight('#ffffff', 0, 16, 1.4);
  #lanterns: Lantern[] = [];
  /**
   * The camera's pose before sway and close-up. Flights write it and `#film` reads it, so the sway
   * never builds up in it.
   */
  readonly #view = {
    from: new Vector3(...VIEWS.title.from),
    look: new Vector3(...VIEWS.title.look),
    fov: VIEWS.title.fov,
  };
  readonly #size = new Vector2();
  readonly #calm = prefersReducedMotion();
  /**
   * The view asked for, not its narrow substitute, so that `#film` can choose again when the
   * room's shape changes.
   */
  #standsAt: keyof typeof VIEWS = 'title';
  #narrow = false;
  /** Whom the camera goes along with, for how much longer, and how near it is by now. */
  readonly #close = { seat: 0, leftS: 0, share: 0, at: new Vector3() };

  constructor(stage: Stage<Calls>) {
    super(stage);
    // The sky, its lanterns and the valley share this one seeded generator, so the order in which
    // they are built belongs to the result: swapping two of them can change how both come out.
    const random = seededRandom(8);
    this.#sky = new Sky(random);
    this.#skyLanterns = new SkyLanterns(this.#time, this.#pixels, random);
    this.#valley = new Valley(this.#time, this.#pixels, this.#wind, random);
    this.renderer.toneMapping = ACESFilmicToneMapping;
    this.#temple.position.copy(TEMPLE_AT);
    this.#great.position.set(0, -26, 33);
    this.world.environment = reflections(this.renderer, (pen, width, height) => {
      const sky = pen.createLinearGradient(0, 0, 0, height);
      for (const [at, colour] of [
        [0, '#9fb6d8'],
        [0.42, '#ffe9c8'],
        [0.5, '#ffd0a0'],
        [0.53, '#57603a'],
        [1, '#2c331c'],
      ] as const) {
        sky.addColorStop(at, colour);
      }
      pen.fillStyle = sky;
      pen.fillRect(0, 0, width, height);
    });
    this.world.add(
      this.#sky,
      this.#skyLanterns,
      this.#valley,
      this.#stones,
      ...this.#ladders.map(({ mesh }) => mesh),
      this.#temple,
      this.#envelope,
      this.#great,
      this.#sparks,
      this.#skyLight,
      this.#sun,
      this.#lamp,
    );
    // The order of `#serpents` matters, as `slide` finds a serpent by its index.
    for (const way of BASE_SERPENTS) this.#addSerpent(way);
    this.#daylight.set(TITLE_HOUR);
  }

  override async init(): Promise<this> {
    const scene = await super.init();
    // `animate` calls `#light` only when the daylight's step reports a change, so the first
    // lighting is done here.
    this.#light();
    return scene;
  }

  override get sights() {
    return { lantern: this.#lanterns.find(({ lit }) => lit) };
  }

  // ---- The board as it stands ----

  restore(state: State): void {
    const { phase, players, serpents, envelope, turn, round, winner } = state;
    // Running tweens go first, or they would write over the places and glows set below.
    this.clock.clear();
    this.#stones.level();
    for (const ladder of this.#ladders) ladder.glow(0);
    // Only the counts are compared: with 10 serpents built and 8 in the state, the last two are
    // removed; with 8 built and 10 in the state, two are added. This relies on both lists
    // beginning with the same serpents in the same order.
    for (const serpent of this.#serpents.splice(serpents.length)) remove(serpent);
    for (const way of serpents.slice(this.#serpents.length)) this.#addSerpent(way);
    for (const serpent of this.#serpents) {
      // Growth in `newSerpent` may have been cut short by the cleared clock, which would leave a
      // serpent small and bright.
      serpent.scale.setScalar(1);
      serpent.glow();
    }
    this.#great.visible = false;
    this.#close.leftS = 0;
    this.#envelope.put(envelope);
    // Lanterns keep their names in capitals, so the comparison below needs capitals too. Unchanged
    // names keep their lanterns; any difference rebuilds them all.
    const names = players.map(({ name }) => name.toUpperCase());
    if (names.join('\n') !== this.#lanterns.map(({ named }) => named).join('\n')) this.#hang(names);
    for (const [seat, lantern] of this.#lanterns.entries()) lantern.rest(players[seat]?.stone ?? 0);
    // Needs the stones that `rest` has just set, and places the lanterns without a glide.
    this.#arrange(true);
    // Comes before `#nameWinnerOnly`, which spares whichever lantern is lit at that moment.
    this.turn(phase === 'over' && winner ? winner.seat : turn);
    this.#nameWinnerOnly(phase === 'over');
    if (phase === 'setup') this.#stand('title');
    else this.#stand(phase === 'over' ? 'temple' : 'board');
    this.#daylight.target = phase === 'setup' ? TITLE_HOUR : phase === 'over' ? 2 : hourOf(round);
  }

  turn(seat: number): void {
    // Lights at most one lantern; a seat that no lantern has puts them all out.
    for (const lantern of this.#lanterns) lantern.lit = lantern.seat === seat;
  }

  watch(seat: number): void {
    // Only notes whom to follow and for how long. The camera itself moves in `#film`, which also
    // decides whether a close-up is allowed at all.
    this.#close.seat = seat;
    this.#close.leftS = CLOSE_UP.announcedS;
  }

  envelope(stone: number | null): void {
    this.#envelope.put(stone);
  }

  round(round: number): void {
    this.#daylight.target = hourOf(round);
  }

  // ---- Moments: each answers its length in ms ----

  hop(seat: number, stone: number, hops: number, lands: boolean): number {
    // Long moves take quicker hops: up to 10 hops last 260 ms each, 20 hops 130 ms each, and from
    // 24 hops on the floor of 110 ms holds.
    const ms = Math.max(110, Math.min(260, 2600 / hops));
    this.#arc(seat, stone, ms, 0.9, lands);
    return ms;
  }

  climb(seat: number, index: number): number {
    const ladder = this.#ladders[index];
    const lantern = this.#lanterns[seat];
    if (!ladder || !lantern) return 0;
    this.clock.tween({ seconds: 1.8, step: (share) => ladder.glow(0.9 * sineBump(share)) });
    // The ladder's path ends above the stone, so a short arc follows to set the lantern down. That
    // arc calls `#take` again, which is why it may start only once this tween has ended.
    this.clock.tween({
      seconds: 1.5,
      tag: this.#take(lantern),
      step: (share) => ladder.path.getPointAt(smoothStep(share), lantern.foot),
      end: () => this.#arc(seat, LADDERS[index]?.to ?? 0, 240, 0.5, true),
    });
    // 1500 ms on the ladder and 240 ms for the arc. Changing either duration means changing this
    // sum.
    return 1740;
  }

  slide(seat: number, index: number, to: number): number {
    const serpent = this.#serpents[index];
    const lantern = this.#lanterns[seat];
    if (!serpent || !lantern) return 0;
    this.clock.tween({ seconds: 1.7, step: (share) => serpent.glow(share < 1 ? 1.4 : undefined) });
    this.clock.tween({
      seconds: 1.7,
      tag: this.#take(lantern),
      step: (share) => {
        // Squaring the share makes the slide gather speed: after half the time the lantern has
        // covered a quarter of the body. The curve starts at the head, so no reversal is needed.
        serpent.curve.getPointAt(share * share, lantern.foot).y += 0.45;
        // Nearly five swings in all. The last one may stop at a tilt, which the `#take` within the
        // closing arc sets upright.
        lantern.rock(0.25 * Math.sin(30 * share));
      },
      end: () => this.#arc(seat, to, 220, 0.4, true),
    });
    // 1700 ms along the body and 220 ms for the arc.
    return 1920;
  }

  /** The great serpent rises from the river, takes a lantern and lets it fall on a lower stone. */
  swallow(seat: number, to: number): number {
    // The parts overlap on one timeline, in seconds: the serpent rises from 0 to 1.3, the lantern
    // flies to its mouth from 1.3 to 2, the serpent sinks from 2.4 to 3.5, and the lantern falls
    // from 3.5 to 4.1. A change to one delay has to be carried through the others and the length
    // returned.
    const lantern = this.#lanterns[seat];
    if (!lantern) return 0;
    const great = this.#great;
    const x = clamp(lantern.foot.x, -14, 14);
    const rise = (share: number) => great.position.set(x, lerp(-26, -2, share), 33);
    // A serpent still busy with an earlier lantern is taken over; otherwise two tweens would set
    // its height in turns.
    this.clock.clear('river');
    // At zero, `#film` also no longer prolongs the close-up while the lantern is off its stone.
    this.#close.leftS = 0;
    // While the show has to catch up, the camera stays where it is.
    if (this.speed === 1) {
      this.#fly({ from: [0.5 * x, 14, 52], look: [0.6 * x, 6, 22], fov: 52 }, 0.9);
      this.later(2.7, () => this.#stand('board', 0.9));
    }
    great.visible = true;
    this.clock.tween({
      seconds: 1.3,
      tag: 'river',
      step: (share) => {
        rise(easeOutCubic(share));
        great.nod(-0.3 + 0.2 * Math.sin(Math.PI * share));
      },
    });
    this.clock.tween({
      seconds: 1.1,
      delayS: 2.4,
      tag: 'river',
      // Runs the rise backwards, slow at first: halfway through, the share is still 0.75, a height
      // of -8.
      step: (share) => rise(1 - share * share),
      end: () => (great.visible = false),
    });

    // Called once, before both lantern tweens are queued under its tag. A second call between them
    // would clear the first.
    const tag = this.#take(lantern);
    const from = lantern.foot.clone();
    const mouth = new Vector3();
    this.clock.tween({
      seconds: 0.7,
      delayS: 1.3,
      tag,
      step: (share) => {
        const eased = easeInOutQuad(share);
        // The mouth is looked up anew in each step, so the lantern heads for where it is now and
        // not for where it was at the start.
        lantern.foot.lerpVectors(from, great.mouth(mouth), eased).y += 3 * sineBump(share);
        lantern.shown = 1 - 0.6 * eased;
      },
      end: () => {
        lantern.shown = 0;
        // `mouth` serves as a spare vector here, since the flight that used it is over.
        this.#sparks.emit(mouth.set(x, -0.4, 31), 140, { ...FIREWORK, color: '#bfe6ff' });
      },
    });
    const stone = stoneAt(to);
    this.clock.tween({
      seconds: 0.6,
      delayS: 3.5,
      tag,
      step: (share) => {
        // Brings the lantern back at full size only when the fall begins; until then it stays
        // swallowed.
        lantern.shown = 1;
        // Falls as from rest: 10 above the stone at first, still 7.5 at half time, then 0.
        lantern.foot.copy(stone).y += 10 * (1 - share * share);
      },
      end: () => {
        this.#lands(lantern, to);
        this.#dip(to || 1);
      },
    });
    return 4200;
  }

  flyToTemple(seat: number): number {
    const lantern = this.#lanterns[seat];
    if (!lantern) return 0;
    const spire = new Vector3(0, Temple.TOP + 1.5, 2).add(TEMPLE_AT);
    // Nothing calls `#lands` at the end, so `stone` stays null: up here the lantern takes up no
    // room on any stone and shows no ring.
    this.#carry(lantern, spire, 1600, 8, () => this.#firework(spire, GOLD));
    return 1600;
  }

  newSerpent(way: Way): number {
    // A valley that opened late has it already.
    const serpent = this.#serpents.find((other) => other.way.from === way.from) ?? this.#addSerpent(way);
    this.clock.tween({
      seconds: 1.4,
      step: (share) => {
        const grown = easeOutCubic(share);
        // The floor keeps the scale off zero, where the serpent's matrix could not be inverted.
        serpent.scale.setScalar(Math.max(0.01, grown));
        serpent.glow(lerp(2, 0.4, grown));
      },
    });
    return 1400;
  }

  /** Over a lantern, or without a seat anywhere in the sky before the camera. */
  firework(colour: string, seat?: number): void {
    const lantern = seat === undefined ? undefined : this.#lanterns[seat];
    // The point looked at moves during a flight, so bursts without a seat go where the camera is
    // turning.
    const { x, z } = this.#view.look;
    const at = lantern
      ? lantern.foot.clone().add({ x: 0, y: 6, z: 0 })
      : new Vector3(x + randomAround(15), randomIn(14, 22), z - randomIn(8, 18));
    this.#firework(at, colour);
  }

  celebrate(seat: number): void {
    // The winner must be lit before the other names are hidden, since `#nameWinnerOnly` goes by
    // `lit`.
    this.turn(seat);
    this.#nameWinnerOnly(true);
    this.#close.leftS = 0;
    this.#stand('temple', 2);
    this.#daylight.target = 2;
    const lantern = this.#lanterns[seat];
    // The flight ends 1.5 above `Temple.TOP`, so a lantern that has already arrived is not sent
    // off again.
    if (lantern && lantern.foot.y < TEMPLE_AT.y + Temple.TOP) this.flyToTemple(seat);
    for (const burst of range(0, 9)) {
      // Bursts start after 1.2 s and follow every 0.42 s. The remainder walks through the colours
      // and begins again with gold at burst 4.
      this.later(1.2 + 0.42 * burst, () => {
        const at = new Vector3(randomAround(12), randomIn(14, 24), randomAround(4)).add(TEMPLE_AT);
        this.#firework(at, COLOURS[burst % COLOURS.length] ?? GOLD);
      });
    }
  }

  // ---- What they are made of ----

  protected animate(dt: number): void {
    const { t } = this;
    // Set before the parts are stepped, so that they all see the same time within a frame.
    this.#time.value = this.#wind.time.value = t;
    this.renderer.getDrawingBufferSize(this.#size);
    // How many pixels one unit covers at distance 1. Element 5 of the projection is the cotangent
    // of half the lens angle: at 90 degrees it is 1, so a picture 1000 pixels high gives 500. It
    // is worked out in each frame because flights change the lens.
    this.#pixels.value = 0.5 * this.#size.y * (this.camera.projectionMatrix.elements[5] ?? 1);
    if (this.#daylight.step(dt)) this.#light();
    this.#valley.step(dt);
    for (const serpent of this.#serpents) serpent.step(t);
    const { lantern: level } = this.#daylight.levels;
    // Reset first, so the lamp goes dark when the loop finds no lit lantern.
    this.#lamp.intensity = 0;
    for (const lantern of this.#lanterns) {
      lantern.step(dt, t, level);
      if (!lantern.lit) continue;
      // Read after `lantern.step`, which has just worked out the position for this frame.
      this.#lamp.position.copy(lantern.position).y += 2.2;
      this.#lamp.intensity = 3.2 * level * lantern.shown;
    }
    if (this.#envelope.visible) this.#envelope.step(t);
    this.#sparks.step(dt);
    this.#film(dt);
  }

  #film(dt: number): void {
    const { t } = this;
    const narrow = this.camera.shape < NARROW_SHAPE;
    // Acts only on crossing the limit, and flies only if the present view has a narrow substitute;
    // other views look the same in both shapes.
    if (narrow !== this.#narrow) {
      this.#narrow = narrow;
      if (this.#standsAt in NARROW) this.#stand(this.#standsAt, 0.6);
    }
    const close = this.#close;
    const lantern = this.#lanterns[close.seat];
    // While the lantern is under way the time left is held at 0.9 s or more, so the close-up
    // outlasts the landing by about that much. One that has already run out is not revived.
    if (lantern?.stone === null && close.leftS > 0) close.leftS = Math.max(close.leftS, CLOSE_UP.landedS);
    close.leftS -= dt;
    // Reduced motion, or any speed but 1, brings the wanted share to 0; the camera then eases back
    // out instead of jumping.
    const wanted = lantern && close.leftS > 0 && this.speed === 1 && !this.#calm ? CLOSE_UP.share : 0;
    close.share = approach(close.share, wanted, CLOSE_UP.perS, dt);
    // The further away, the lower in the picture: its banner stands above.
    if (lantern) close.at.copy(lantern.foot).setZ(1.5 * lantern.foot.z - 9);
    const { from, look, fov } = this.#view;
    // The sway is added to a copy of the numbers, up to 0.6 sideways and 0.3 in height.
    this.camera
      .from(from.x + 0.6 * Math.sin(0.15 * t), from.y + 0.3 * Math.sin(0.2 * t), from.z)
      .towards(look.x, look.y, look.z, fov);
    this.camera.lean(close.at, close.share);
  }

  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return { daylight: this.#daylight, lanterns: this.#lanterns };
  }

  #light(): void {
    const { colours, levels, hour } = this.#daylight;
    this.haze.copy(colours.fog);
    this.renderer.toneMappingExposure = levels.exposure;
    this.#skyLight.color.copy(colours.skyLight);
    this.#skyLight.intensity = levels.skyLevel;
    this.#sun.color.copy(colours.sunLight);
    this.#sun.intensity = levels.sunLevel;
    // Across the valley and down until dusk; then the moon takes the same way back.
    const share = hour < 1 ? hour : 2 - hour;
    // At hour 1 both formulas give 1, so the light does not jump: it stands at x 40, height 22. At
    // hour 2 `share` is 0 and `low` is 0.4, so it is back at x -30 but only 38.8 high, not the 50
    // it began with.
    const low = hour < 1 ? hour : 1 - 0.6 * Math.sin((hour - 1) * (Math.PI / 2));
    this.#sun.position.set(lerp(-30, 40, share), lerp(50, 22, low), 30);
    // The constant keeps faint reflections even when the sky gives no light.
    this.world.environmentIntensity = 0.05 + 0.3 * levels.skyLevel;
    this.#stones.jade.emissiveIntensity = levels.stone;
    if (this.bloom) this.bloom.strength = levels.bloom;
    for (const part of [this.#sky, this.#skyLanterns, this.#valley, this.#temple]) part.light(this.#daylight);
  }

  #addSerpent(way: Way): Serpent {
    // The flag alternates from one serpent to the next. It goes by the count before the push, so
    // the first gets false.
    const serpent = new Serpent(way, this.#serpents.length % 2 === 1, this.#time);
    this.#serpents.push(serpent);
    this.world.add(serpent);
    return serpent;
  }

  #hang(names: readonly string[]): void {
    for (const lantern of this.#lanterns) remove(lantern);
    this.#lanterns = names.map((name, seat) => new Lantern(seat, name));
    // With no players there is nothing to add, and three logs an error when `add` is called
    // without an object.
    if (names.length) this.world.add(...this.#lanterns);
  }

  /** Off its stone and into its next movement, even if the last has yet to end. Answers that movement's tag. */
  #take(lantern: Lantern): string {
    const tag = `lantern ${lantern.seat}`;
    this.clock.clear(tag);
    // The movement cut off may have been a slide or a swallowing, which leave a tilt or a shrunken
    // size behind.
    lantern.rock(0);
    lantern.shown = 1;
    if (lantern.stone !== null) {
      // Null before `#arrange`, so those who stay close the gap.
      lantern.stone = null;
      this.#arrange();
    }
    return tag;
  }

  #lands(lantern: Lantern, stone: number): void {
    lantern.stone = stone;
    this.#arrange();
  }

  /** Gives everybody on a stone room. */
  #arrange(atOnce = false): void {
    for (const lantern of this.#lanterns) {
      const { stone } = lantern;
      // A lantern on its way counts as alone, and two of them never share a place though both have
      // null.
      const level = stone === null ? [lantern] : this.#lanterns.filter((other) => other.stone === stone);
      lantern.crowded = level.length > 1;
      // Number 1 stands in for no stone: alone there, a lantern gets no offset, while 0 would put
      // it in the line at the start.
      berth(stone ?? 1, level.indexOf(lantern), level.length, lantern.aside);
      if (atOnce) lantern.settle();
    }
  }

  #arc(seat: number, stone: number, ms: number, height: number, lands: boolean): void {
    const lantern = this.#lanterns[seat];
    if (!lantern) return;
    this.#carry(lantern, stoneAt(stone), ms, height, () => {
      // The stone gives way at each touch, but only the last hop of a move sets `stone`. In
      // between it stays null, so nobody makes room for a lantern passing through.
      this.#dip(stone);
      if (lands) this.#lands(lantern, stone);
    });
  }

  #carry(lantern: Lantern, to: Vector3, ms: number, height: number, end: () => void): void {
    const tag = this.#take(lantern);
    // A copy, since each step writes over `foot` and the path needs a fixed start.
    const from = lantern.foot.clone();
    this.clock.tween({
      seconds: ms / 1000,
      tag,
      step: (share) => {
        lantern.foot.lerpVectors(from, to, easeInOutQuad(share)).y += height * sineBump(share);
      },
      end,
    });
  }

  #dip(stone: number): void {
    // Has no tag, so the stone still finishes its dip when the lantern is taken on to its next
    // hop.
    this.clock.tween({ seconds: 0.32, step: (share) => this.#stones.sink(stone, 0.18 * sineBump(share)) });
  }

  #firework(at: Vector3, colour: string): void {
    this.#sparks.emit(at, 220, { ...FIREWORK, color: colour });
  }

  /** At the temple, the names of those in front would cover the winner. */
  #nameWinnerOnly(only: boolean): void {
    for (const lantern of this.#lanterns) lantern.nameless = only && !lantern.lit;
  }

  #stand(view: keyof typeof VIEWS, seconds = 1.6): void {
    // Keeps the name as asked; in a narrow room `board` flies to `above`, while `title`, without a
    // substitute, flies to itself.
    this.#standsAt = view;
    this.#fly(VIEWS[(this.#narrow && NARROW[view]) || view], seconds);
  }

  #fly({ from, look, fov }: View, seconds: number): void {
    // Starts from wherever the camera is now, so a flight that replaces another goes on without a
    // jump.
    const start = { from: this.#view.from.clone(), look: this.#view.look.clone(), fov: this.#view.fov };
    const [to, at] = [new Vector3(...from), new Vector3(...look)];
    this.clock.clear('camera');
    this.clock.tween({
      seconds,
      tag: 'camera',
      step: (time) => {
        const share = smoothStep(time);
        this.#view.from.lerpVectors(start.from, to, share);
        this.#view.look.lerpVectors(start.look, at, share);
        this.#view.fov = lerp(start.fov, fov, share);
      },
    });
  }
}

/** With its shapes, which are its own. */
function remove(piece: Serpent | Lantern): void {
  piece.traverse((part) => part instanceof Mesh && part.geometry.dispose());
  discard(piece);
}

/** Painted signs and numbers need their typefaces first. */
const typefaces = () =>
  Promise.all([document.fonts.load(numberFont(16)), document.fonts.load(`16px ${SIGN_FONT}`, '福')]).catch(() => null);

export async function createValley(
  mount: HTMLElement,
  { bloom = false, ...options }: SceneOptions<Calls> & { bloom?: boolean } = {},
): Promise<ValleyScene> {
  // Canvas text is drawn with the typefaces at hand at that moment, so they are awaited before
  // anything is painted. A failed load is swallowed and the valley opens with fallback typefaces.
  await typefaces();
  // The caller's options are spread last, so a `maxDpr` among them wins over `MAX_DPR`.
  return openScene<Calls, ValleyScene>(
    mount,
    { maxDpr: MAX_DPR, ...options },
    bloom ? { ...SETTING, shine: BLOOM } : SETTING,
    (stage) => new ValleyScene(stage),
  );
}
