/*
 * Plays the game's state and events as a sea battle. `play` stages an event with shots, the kraken
 * or the ending, and `show` then brings boats, galleons and water in line with the new state,
 * dropping whatever is pending if the game went back. `animate` moves everything each frame and
 * finally picks the camera. `#vessels`, keyed by boat id, links these paths. Delays and ball
 * flights run on the scene's clock, so `#calm` can cancel them together.
 */
import { Color, DirectionalLight, HemisphereLight, MeshStandardMaterial, SphereGeometry, Vector3 } from 'three';
import { prefersReducedMotion } from '../../../../common/device';
import { lerp, randomIn } from '../../../scene/easing';
import { fly } from '../../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { keyLight } from '../../../scene/lights';
import { PiecePool } from '../../../scene/pieces';
import { Effects, PUFFS } from '../../../scene/sea/effects';
import { Flames } from '../../../scene/sea/flames';
import { noiseTile } from '../../../scene/sea/noise';
import { landing } from '../berths';
import { other, SEATS } from '../fleet';
import { dartsThrown, FLIGHT_MS } from '../logic';
import { SIDES } from '../look';
import { BROADSIDE } from '../show';
import type { Boat, Event, Seat, State, Target } from '../state';
import { shipPicture } from './cloth';
import { Galleon } from './galleon';
import { HEAD, Kraken } from './kraken';
import { GALLEONS, inWorld } from './layout';
import { Shore } from './shore';
import { Vessel } from './vessel';
import { Water } from './water';
import { Weather } from './weather';

type Calls = { onThunder: [] };

/**
 * Goes both to the scene's setting and to the sky values, so the two agree on one colour.
 */
const HAZE = '#8a6a5c';
const SETTING: Setting = {
  base: 'page/captain/captain-assets/',
  models: ['pirate'],
  exposure: 1.12,
  haze: HAZE,
  fog: { near: 26, far: 130 },
  lens: { fov: 33, near: 0.3, far: 400, rate: 2.6, minAspect: 1.12, minUprightAspect: 0.98 },
};
const MAX_DPR = 1.5;
const FLIGHT = { seconds: FLIGHT_MS / 1000, height: 3.2 };
/**
 * Size of the ball pool; a shot that finds it empty still lands on time, only without a visible
 * ball.
 */
const BALLS = 24;
/** Many at once would hide the boats. */
const BROADSIDE_BLAST = 0.6;
/**
 * Falls while the first boat's arms stand fully up, which they do from 1.55 s to 2.25 s after
 * waking.
 */
const KRAKEN_SPLASH_S = 1.6;
/**
 * The captain's walk, pause and leap take 3.2 + 0.75 = 3.95 s, which leaves about 1.4 s on the
 * water before the camera turns to the winner.
 */
const PLANK_SHOT_S = 5.4;

const NARROW_SHAPE = 1.35;

export interface View {
  from: readonly [number, number, number];
  look: readonly [number, number, number];
  fov?: number;
}

const VIEWS = {
  setup: { from: [-1.5, 7.8, 19.5], look: [0, 1.3, -0.4], fov: 46 },
  play: { from: [0, 18.4, 12.8], look: [0, 0, 0.6], fov: 28.5 },
  /** In a room that is about as high as wide the board fills it, seen from further above. */
  above: { from: [0, 20.2, 9.6], look: [0, 0, 0.5], fov: 31 },
  kraken: { from: [0, 9.6, 18.4], look: [0, 1.2, -1.8], fov: 42 },
  over: { from: [1.5, 6.4, 19], look: [0, 1.6, 0], fov: 46 },
} satisfies Record<string, View>;

/** The camera leans towards what a ball has hit: how far, and for how long. */
const CLOSE_UP = { hit: { share: 0.04, seconds: 0.8 }, sunk: { share: 0.16, seconds: 1.4 } };

const FOAM = { ...PUFFS.foam, speed: 0.5, size: 0.95, lifeS: 1.1, spread: 0.6, opacity: 0.8 };

/**
 * Scratch vector: `#shoot` keeps the gun's mouth in it and `#land` reuses it for the blast, so
 * nothing may hold on to it.
 */
const muzzle = new Vector3();
const churned = new Vector3();

export class SeaScene extends GameScene<Calls> {
  /**
   * One object handed to both water and weather; change its `value` and never replace the object,
   * or they would stop seeing the time.
   */
  readonly #time = { value: 0 };
  readonly #flash = { value: 0 };
  readonly #water: Water;
  readonly #weather: Weather;
  readonly #shore = new Shore();
  readonly #kraken = new Kraken();
  readonly #effects: Effects;
  readonly #flames = new Flames();
  readonly #balls = new PiecePool(
    new SphereGeometry(0.12, 12, 9),
    new MeshStandardMaterial({ color: '#23252c', roughness: 0.35, metalness: 0.4 }),
    BALLS,
    () => {},
  );
  /**
   * One material for each side, shared by its galleon and its boats, and looked up by seat number.
   */
  readonly #pictures = SEATS.map(
    (seat) => new MeshStandardMaterial({ map: shipPicture(seat), roughness: 0.72, side: 2 }),
  );
  readonly #galleons: readonly Galleon[];
  #vessels = new Map<number, Vessel>();
  /**
   * Key of the fleets now built, compared in `#anchor`.
   */
  #layout = '';
  #thrown = 0;
  #turn: Seat = 0;
  #phase: State['phase'] = 'setup';
  /** For a picture. */
  #view: View | undefined;
  /**
   * The running close-up: where, how strongly, and the seconds left.
   */
  readonly #close = { at: new Vector3(), share: 0, leftS: 0 };
  /** Whose captain walks the plank before the camera. */
  #walker: Seat | null = null;
  #winner: Seat | null = null;

  constructor(stage: Stage<Calls>) {
    super(stage);
    const light = !!stage.options.light;
    const sky = {
      noise: { value: noiseTile() },
      time: this.#time,
      flash: this.#flash,
      haze: { value: new Color(HAZE) },
    };
    this.#water = new Water(sky);
    this.#weather = new Weather(sky, light, prefersReducedMotion(), () => this.cb('onThunder'));
    this.#effects = new Effects(light);
    this.#galleons = SEATS.map(
      (seat) => new Galleon(seat, this.#pictures[seat] as MeshStandardMaterial, stage.models.get('pirate')),
    );
    const sun = keyLight({
      color: '#ffe9cf',
      intensity: 2.5,
      position: new Vector3(-7, 15, 10),
      reach: { x: 10, y: 10 },
      shadowTexels: 2048,
    });
    const glowing = new DirectionalLight('#ff9a4a', 1.7);
    glowing.position.set(3, 5, -14);
    this.world.add(
      this.#weather,
      this.#water,
      this.#shore,
      ...this.#galleons,
      this.#kraken,
      this.#balls,
      this.#flames,
      this.#effects,
      sun,
      glowing,
      new HemisphereLight('#c9dcf0', '#2c6b78', 1.5),
    );
  }

  /**
   * While the game is over this is the loser's ship as long as he walks the plank, then the
   * winner's; before that, the ship of the side to throw.
   */
  override get sights() {
    const seat = this.#phase === 'over' ? (this.#walker ?? this.#winner) : this.#turn;
    return { ship: seat === null ? undefined : this.#galleons[seat] };
  }

  /** Called whenever the state changes, after its events. An undo puts everything where it was, at once. */
  show(state: State): void {
    const { ships, turn, phase, winner } = state;
    const thrown = dartsThrown(state);
    // Has to be worked out before the fields below are overwritten. Fewer darts than before means
    // an undo: 7 known and 6 in the new state, say. Leaving any phase but play counts too, while
    // play to over does not, so the ending begun by `play` survives.
    const back = thrown < this.#thrown || (this.#phase !== 'play' && phase !== this.#phase) || phase === 'setup';
    this.#thrown = thrown;
    this.#phase = phase;
    this.#winner = winner;
    if (back) this.#calm();
    // May replace the vessels, so it comes before they are looked up.
    this.#anchor(ships);
    for (const boat of ships) this.#vessels.get(boat.id)?.show(boat, back);
    for (const galleon of this.#galleons) galleon.active = phase === 'play' && galleon.seat === turn;
    // Set before `#chart`, which passes it on to the water.
    this.#turn = turn;
    this.#chart();
  }

  play(event: Event, { ships }: State): void {
    const { by } = event;
    switch (event.type) {
      case 'sail':
        this.#calm();
        break;
      case 'splash':
      case 'hit':
        this.#fire(by, event.target, ships);
        break;
      case 'treasure':
        this.#shore.island.open();
        this.#galleons[by]?.cheer(2);
        for (const [index, boat] of event.boats.entries()) {
          const vessel = this.#vessels.get(boat);
          // Raised at once for each boat named, though its shot leaves only after the delay, so
          // the `show` that follows this event already finds it counted.
          if (vessel) vessel.incoming++;
          // The boats are shot at one after another: the third, index 2, waits `firstMs` plus two
          // gaps.
          const delayS = (BROADSIDE.firstMs + BROADSIDE.gapMs * index) / 1000;
          this.clock.later(delayS, () => this.#shoot(by, { boat }, ships, BROADSIDE_BLAST));
        }
        break;
      case 'rum':
        this.#galleons[by]?.cheer();
        break;
      case 'kraken':
        this.#wake(event.boats);
        break;
      case 'won':
        this.#end(by);
    }
  }

  protected animate(dt: number): void {
    const { t } = this;
    this.#time.value = t;
    this.#weather.update(dt, t);
    this.#kraken.update(dt, t);
    const alongside = this.#phase === 'play' && !this.#view && this.camera.aspect < NARROW_SHAPE;
    for (const galleon of this.#galleons) {
      galleon.alongside = alongside;
      galleon.update(dt, t);
    }
    // Brackets the vessels' updates, which are handed the flames to add to; a vessel updated
    // outside `begin` and `end` would miss the frame.
    this.#flames.begin(t);
    for (const vessel of this.#vessels.values()) vessel.update(dt, t, this.#effects, this.#flames);
    this.#flames.end();
    this.#churn(dt);
    this.#balls.step(dt);
    this.#effects.update(dt);
    this.#shore.island.update(dt, t);
    // Aiming is open only in play, with no fixed view set and the kraken asleep.
    this.#shore.aimedAt = this.#phase === 'play' && !this.#view && !this.#kraken.awake;
    this.#close.leftS -= dt;
    this.#frame(t);
  }

  /**
   * The fireworks after the plank do not count, although they go on by themselves.
   */
  protected override get busy(): boolean {
    return this.#kraken.awake || this.#walker !== null || [...this.#vessels.values()].some(({ busy }) => busy);
  }

  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return {
      galleons: this.#galleons,
      kraken: this.#kraken,
      weather: this.#weather,
      // Sets up a still scene: all boats are shown as if the game had gone back, and the given
      // view then replaces the usual choice of camera.
      begin: (ships: readonly Boat[], view: View) => {
        this.#calm();
        this.#phase = 'play';
        this.#anchor(ships);
        for (const boat of ships) this.#vessels.get(boat.id)?.show(boat, true);
        this.#chart();
        this.#view = view;
      },
      // With no target there is no vessel, so this shot ends in a splash.
      fire: (by: Seat, ships: readonly Boat[]) => this.#shoot(by, null, ships),
    };
  }

  /** The sea boils about whatever comes out of it. */
  #churn(dt: number): void {
    const { loom } = this.#kraken;
    if (loom < 0.05) return;
    for (const at of this.#kraken.wounds) this.#effects.mayPuff(FOAM, 16 * loom, dt, at);
    for (let spray = 0; spray < 4; spray++) {
      // Within 1.5 radians either side of +z, so the foam lies along the head's front, towards the
      // board: at angle 0 it is at z = -9.6 + 3.1 = -6.5.
      const angle = randomIn(-1.5, 1.5);
      churned.set(HEAD.size * Math.sin(angle), 0, HEAD.z + HEAD.size * Math.cos(angle));
      this.#effects.mayPuff(FOAM, 18 * loom, dt, churned);
    }
  }

  /**
   * Cases in order of rank. The plank and then the winner's portrait return early, so a fixed view
   * and the close-up do not touch them. After that a fixed view wins over the kraken's, which wins
   * over the one for the phase or the picture's shape.
   */
  #frame(t: number): void {
    if (this.#phase === 'over' && this.#walker !== null) {
      const { x, z } = GALLEONS[this.#walker];
      // Mirrors the shot, so that either ship is seen from the matching side.
      const inwards = this.#walker ? -1 : 1;
      this.camera.from(x + 2.6 * inwards, 2.6, z + 6.8).towards(x - 0.4 * inwards, 0.95, z + 0.5, 36);
      return;
    }
    if (this.#phase === 'over' && this.#winner !== null) {
      const { x, z } = GALLEONS[this.#winner];
      const inwards = this.#winner ? -1 : 1;
      const drift = 0.7 * Math.sin(0.2 * t);
      this.camera.from(x + 2.2 * inwards + drift, 2.1, z + 8.2).towards(x + 0.3 * inwards, 1.9, z, 40);
      return;
    }
    const kraken = this.#kraken.awake && this.#phase !== 'setup';
    const view: View =
      this.#view ??
      VIEWS[
        kraken
          ? 'kraken'
          : this.#phase === 'over' || this.#phase === 'setup'
            ? this.#phase
            : this.camera.shape < NARROW_SHAPE
              ? 'above'
              : 'play'
      ];
    // Outside play the camera sways up to 3.4 units to each side, about once in 45 s; in play it
    // holds still.
    const drift = this.#phase === 'play' ? 0 : Math.sin(0.14 * t);
    const [x, y, z] = view.from;
    this.camera.from(x + 3.4 * drift, y, z).towards(...view.look, view.fov);
    const { at, share, leftS } = this.#close;
    if (leftS > 0 && !this.#view && !kraken && this.#phase !== 'over') this.camera.lean(at, share);
  }

  /** Drops all that was still to come. */
  #calm(): void {
    // Also drops balls' landings, broadside shots not yet fired and the next firework, so nothing
    // from the old state arrives after the reset.
    this.clock.clear();
    this.#effects.sweepUp();
    this.#balls.removeAll();
    this.#kraken.rest();
    this.#shore.island.shut();
    this.#walker = null;
    this.#close.leftS = 0;
    for (const galleon of this.#galleons) galleon.rest();
  }

  /** New boats only where the fleets lie differently. */
  #anchor(ships: readonly Boat[]): void {
    // Only these five fields count; a change in any other field of a boat keeps its vessel and
    // goes through `show` instead.
    const layout = ships.map(({ id, owner, type, nums, ring }) => [id, owner, type, nums, ring]).join('|');
    if (layout === this.#layout) return;
    this.#layout = layout;
    for (const vessel of this.#vessels.values()) vessel.leave();
    this.#vessels = new Map(
      ships.map((boat) => [boat.id, new Vessel(boat, this.#pictures[boat.owner] as MeshStandardMaterial)]),
    );
    this.world.add(...this.#vessels.values());
  }

  /** The zones of the fleets, as the boats now look. */
  #chart(): void {
    // Takes what each vessel shows, not the state, so it has to be called again whenever a landing
    // or the kraken changes a boat's look.
    this.#water.show(
      [...this.#vessels.values()].map(({ seen }) => seen),
      this.#turn,
    );
  }

  #fire(by: Seat, target: Target, ships: readonly Boat[]): void {
    const vessel = target && 'boat' in target ? this.#vessels.get(target.boat) : undefined;
    // Counted here and not in `#shoot`, because a broadside counts its boats before the delay and
    // would otherwise count them twice.
    if (vessel) vessel.incoming++;
    this.#shoot(by, target, ships);
  }

  #shoot(by: Seat, target: Target, ships: readonly Boat[], blast = 1): void {
    const vessel = target && 'boat' in target ? this.#vessels.get(target.boat) : undefined;
    // The deck is cloned, so the aim stays fixed while the ball is in the air.
    const to = vessel ? vessel.deck.clone() : inWorld(landing(target, ships));
    const galleon = this.#galleons[by];
    if (!galleon) return;
    // Fills `muzzle`, which the smoke and the ball below start from.
    galleon.fire(to, muzzle);
    this.#effects.puff(PUFFS.muzzle, 9, muzzle);
    this.#effects.puff({ ...PUFFS.fireball, size: 0.7, lifeS: 0.22, speed: 0.6 }, 4, muzzle);
    // Taken for 0.02 s longer than the flight, so the ball is not gone before it lands.
    const ball = this.#balls.take(FLIGHT.seconds + 0.02);
    if (!ball) {
      // The hit must still reach the vessel, at the moment the ball would have come down.
      this.clock.later(FLIGHT.seconds, () => this.#land(by, vessel, to, blast));
      return;
    }
    ball.position.copy(muzzle);
    // `fly` alone is to carry the ball, though the pool is stepped every frame as well.
    ball.velocity.set(0, 0, 0);
    ball.scale.setScalar(1);
    ball.color.set('#fff');
    // The callback gets no time step, so 1/60 s is assumed.
    const passes = (at: Vector3) => this.#effects.mayPuff(PUFFS.trail, 40, 1 / 60, at);
    fly(this.clock, ball, { to, ...FLIGHT, passes, lands: () => this.#land(by, vessel, to, blast) });
  }

  #land(by: Seat, vessel: Vessel | undefined, at: Vector3, blast: number): void {
    if (!vessel) {
      this.#effects.splash(at, 0.8);
      return;
    }
    // Comes first: the close-up, blast, jolt and cheer below all depend on whether this shot sank
    // the boat.
    vessel.struck();
    this.#chart();
    const { share, seconds } = CLOSE_UP[vessel.sunk ? 'sunk' : 'hit'];
    this.#close.at.copy(vessel.position);
    this.#close.share = share;
    this.#close.leftS = seconds;
    const own = vessel.owner === by;
    // In front of its sails.
    muzzle.copy(at).z += 0.4 * vessel.reach;
    // A sinking shot in a broadside comes to 1.35 * 0.6 = 0.81, a mere hit to 0.75 * 0.6 = 0.45.
    this.#effects.boom(muzzle, (vessel.sunk ? 1.35 : 0.75) * blast);
    this.camera.jolt(vessel.sunk ? 0.22 : 0.09);
    this.#galleons[vessel.owner]?.sulk();
    // Hitting a boat of one's own side brings no cheer.
    if (!own) this.#galleons[by]?.cheer(vessel.sunk ? 2.2 : 1.2);
  }

  #wake(boats: readonly number[]): void {
    // Ids without a vessel drop out here.
    const prey = boats.flatMap((id) => this.#vessels.get(id) ?? []);
    // Marked straight away, because the new state is shown long before `taken` runs with the
    // splash 1.6 s later.
    for (const vessel of prey) vessel.spared = true;
    this.#kraken.wake(prey);
    this.#weather.strike(0.8, randomIn(-14, 14));
    this.camera.jolt(0.16);
    this.clock.later(KRAKEN_SPLASH_S, () => {
      for (const vessel of prey) {
        vessel.taken();
        this.#chart();
        this.#effects.boom(vessel.position, 1);
        this.#effects.splash(vessel.position, 1.7);
      }
      this.camera.jolt(0.3);
    });
  }

  #end(winner: Seat): void {
    const loser = other(winner);
    // Points the camera at the loser once `show` has set the phase to over; clearing it below
    // hands the picture to the winner.
    this.#walker = loser;
    this.#galleons[winner]?.celebrate();
    this.#galleons[loser]?.walkThePlank((at) => {
      this.#effects.splash(at, 1.5);
      this.camera.jolt(0.12);
    });
    this.clock.later(PLANK_SHOT_S, () => {
      this.#walker = null;
      this.#salute(winner);
    });
  }

  /** Fireworks over the winner's fleet for as long as the results are up. */
  #salute(winner: Seat): void {
    const { colour, light } = SIDES[winner];
    const { x, z } = GALLEONS[winner];
    const at = new Vector3(x + randomIn(-2.6, 2.6), randomIn(3.2, 5), z - randomIn(1, 4));
    this.#effects.firework(at, colour, light, 50);
    // Queues itself again after 0.8 to 1.8 s, without end; clearing the clock in `#calm` is what
    // stops it.
    this.clock.later(lerp(0.8, 1.8, randomIn(0, 1)), () => this.#salute(winner));
  }
}

/**
 * The caller's options are spread last, so a `maxDpr` given there replaces the default.
 */
export const createSea = (mount: HTMLElement, options: SceneOptions<Calls> = {}) =>
  openScene<Calls, SeaScene>(mount, { maxDpr: MAX_DPR, ...options }, SETTING, (stage) => new SeaScene(stage));
