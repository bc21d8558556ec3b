/*
 * Shows the beach and plays out what happens on it. beach sets a whole standing at once, while
 * calls such as spawn, strike, march and gull set off timed moves on the shared clock, and several
 * of them return their length in milliseconds. The figures in the herd carry the crab data, which
 * the moves update as they land, so the lane signs follow what is seen. animate runs per frame and
 * lets the mode decide on the camera, the gulls and the state of the castle. Setting a beach or
 * the lobby goes through #reset, which first drops whatever is still under way.
 */
import { DirectionalLight, Group, HemisphereLight, Vector3 } from 'three';
import { clamp, range } from '../../../common/numbers';
import { Confetti } from '../../scene/confetti';
import { skyDome } from '../../scene/countryside/sky';
import { approach, easeInOutQuad, happens, lerp, luck, randomAround, randomIn, smoothStep } from '../../scene/easing';
import { fly } from '../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { keyLight } from '../../scene/lights';
import type { ParticleKind } from '../../scene/particles';
import type { PuffKind } from '../../scene/puffs';
import { Effects } from '../../scene/sea/effects';
import { SeaGull } from '../../scene/sea-gull';
import { type Fitted, shadowed } from '../../scene/shapes';
import { HIGH_TIDE, LANE_INDEXES } from './coast';
import { FARTHEST, nearest } from './logic';
import { type Figure, Herd, LOBBY } from './scene/crabs';
import { Flags } from './scene/flags';
import { Flood } from './scene/flood';
import { Ground } from './scene/ground';
import { Skewer, Stars } from './scene/honours';
import { AWAY, bagAt, CASTLE, lanePoint, SURF, stepAt } from './scene/layout';
import { partOf, propOf } from './scene/parts';
import { Picnic } from './scene/picnic';
import { Signs } from './scene/signs';
import type { Impact } from './sounds';
import type { Arrival, BeachState, Crab, Hit } from './state';

type BeachCalls = { onImpact: [impact: Impact] };

const HAZE = '#cdeefb';
const SUN = new Vector3(-9, 15, 9);
const SETTING: Setting = {
  base: './rezuvorove-vadaz-assets/',
  models: ['crab', 'castle', 'props', 'shore'],
  pictures: [],
  exposure: 1.05,
  haze: HAZE,
  fog: { near: 50, far: 190 },
  lens: { fov: 29.5, near: 0.3, far: 400, rate: 2 },
};
const DUST: PuffKind = {
  color: '#f0cd90',
  speed: 1.6,
  size: 0.5,
  lifeS: 0.7,
  spread: 0.25,
  growth: 1.5,
  up: 1,
  opacity: 0.9,
};
const GLINT: ParticleKind = { color: '#fff3a8', speed: 0.6, upSpeed: 1.5, lifeS: 0.6, size: 0.2, gravity: -2, drag: 1 };
const TOP = new Vector3(0, 2.9, CASTLE.z - 0.5);
const FIRST_LEG_S = 0.5;
const NEXT_LEG_S = 0.34;
const MOST_GUESTS = 7;
/** Over the surf. */
const GULLS_AT = new Vector3(0, 5, CASTLE.z - 10);
/** By low tide. The high one takes some of it. */
const DAY = { sky: 1.5, sun: 2.9, dimmed: 0.22 };
/** By how square the room is, from 0 for a wide one to 1. The castle is low enough to see the crabs behind it. */
const SIZES = { castle: { wide: 0.92, square: 1.2 }, crabs: { wide: 1.2, square: 1.5 } };
/** How much higher the signs stand in a square room, over the larger crabs in front of them. */
const SIGNS_UP = 1.3;
/** Where the camera stands and looks: height, distance, how far up the beach, and how wide. */
const VIEWS = {
  wide: { height: 12.4, away: 14.2, lookZ: -0.4, fov: 31 },
  square: { height: 17.6, away: 12, lookZ: -0.6, fov: 33 },
  upright: { height: 17.6, away: 12, lookZ: -0.9, fov: 29.5 },
};

/**
 * The part of the state that is enough to set the beach without playing any events.
 */
type Standing = Pick<BeachState, 'crabs' | 'sandbags' | 'flags' | 'flagsMax' | 'phase' | 'over' | 'won'>;
type Mode = 'lobby' | 'play' | 'won' | 'lost';

/** A sandcastle, four lanes of beach, and the crabs that come up them. */
export class BeachScene extends GameScene<BeachCalls> {
  readonly #ground = new Ground(this.haze, SUN);
  readonly #signs = new Signs();
  readonly #flags = new Flags();
  readonly #herd: Herd;
  readonly #castle = new Group();
  readonly #shore: Fitted;
  readonly #keep: Fitted;
  readonly #spread = new Picnic();
  readonly #ball: Fitted;
  readonly #pail: Fitted;
  readonly #bucket: Fitted;
  readonly #bags: readonly (readonly Fitted[])[];
  readonly #flood: Flood;
  readonly #skewer = new Skewer();
  readonly #stars = new Stars();
  readonly #gulls = range(0, 2).map(() => new SeaGull());
  readonly #effects: Effects;
  readonly #confetti = new Confetti(260, {
    colors: ['#ff3b3b', '#ffd21a', '#2f9bff', '#3ddc84', '#ff6fb5', '#ffffff'],
    size: { width: 0.16, height: 0.26 },
  });
  readonly #daylight = new HemisphereLight('#dcf2ff', '#e2b77a', DAY.sky);
  readonly #sun = keyLight({
    color: '#fff0d2',
    intensity: DAY.sun,
    position: SUN,
    reach: { x: 13, y: 11 },
    shadowTexels: 2048,
  });
  /**
   * Scratch vector, overwritten by the next use. A place that has to last through a flight or a
   * delay gets a vector of its own.
   */
  readonly #point = new Vector3();
  #mode: Mode = 'lobby';
  /** The gull that is at work. */
  #carrier: SeaGull | null = null;
  /**
   * How far the castle is pressed down: 0 is upright, 0.74 is the heap of a lost game.
   */
  #squash = 0;
  #square = 0;
  /**
   * Seconds since a crab last moved in the lobby.
   */
  #stepS = 0;

  constructor(stage: Stage<BeachCalls>) {
    super(stage);
    const { models, options } = stage;
    // Stops the building of the scene at once when a model is absent, and names it.
    const model = (name: string) => {
      const found = models.get(name);
      if (!found) throw new Error(`There is no ${name}`);
      return found;
    };
    const props = model('props');
    this.#effects = new Effects(!!options.light);
    this.#herd = new Herd(model('crab'), props, !!options.light);
    this.#flood = new Flood(this.#herd, this.#effects);
    this.#keep = partOf(model('castle'), 'body');
    this.#shore = shadowed(partOf(model('shore'), 'body'));
    this.#castle.position.copy(CASTLE);
    // Keep, flags and picnic share one group, so they grow together when #castle is scaled to the
    // room.
    this.#castle.add(this.#keep, this.#flags, this.#spread);
    this.#ball = propOf(props, 'ball');
    this.#pail = propOf(props, 'pail');
    // The same prop twice: the small pail makes sandbags, and the one enlarged to 2.6 is the
    // emergency bucket.
    this.#bucket = propOf(props, 'pail');
    this.#bucket.scale.setScalar(2.6);
    // The pies are made here once for each lane, lowest first, and afterwards only shown or
    // hidden.
    this.#bags = LANE_INDEXES.map((lane) =>
      range(0, 2).map((bag) => {
        const pie = propOf(props, 'pie');
        pie.position.copy(bagAt(lane, bag));
        return pie;
      }),
    );
    const sky = skyDome(
      { zenith: '#2f8fe0', middle: '#7cc8f4', horizon: HAZE, sun: '#fff6d8', sunAt: new Vector3(-0.5, 0.32, -0.8) },
      300,
    );
    const fill = new DirectionalLight('#bfe6ff', 0.6);
    fill.position.set(7, 6, -12);
    this.world.add(sky, this.#daylight, this.#sun, fill);
    this.world.add(this.#ground, this.#shore, this.#signs, this.#castle, this.#herd);
    this.world.add(this.#ball, this.#pail, this.#bucket, ...this.#bags.flat(), this.#flood, ...this.#gulls);
    for (const gull of this.#gulls) gull.scale.setScalar(1.4);
    this.world.add(this.#effects, this.#confetti, this.#skewer, this.#stars);
    // Comes last, since the reset in it touches nearly everything made above.
    this.lobby();
  }

  lobby(): void {
    this.#reset('lobby');
    this.#flags.show(5, 5);
    for (const crab of LOBBY) this.#herd.put(crab);
  }

  /** The beach as it stands, with nothing moving and nothing heard. */
  beach(state: Standing): void {
    const { crabs, sandbags, flags, flagsMax, phase, over, won } = state;
    // Must come first: it empties the herd, hides the pies and sets the tide to 1, and the lines
    // below put the real values in.
    this.#reset(over ? (won ? 'won' : 'lost') : 'play');
    this.#flags.show(flagsMax, flags);
    this.#ground.tide(phase, true);
    for (const crab of crabs) this.#herd.put(crab);
    for (const [lane, bags] of this.#bags.entries()) {
      // With 2 sandbags in the lane, the pies 0 and 1 are shown.
      for (const [bag, pie] of bags.entries()) pie.visible = bag < (sandbags[lane] ?? 0);
    }
    // Needs the crabs put above, as they are the first to get a seat at the picnic.
    if (over && !won) this.#picnic();
    if (over && won) this.#herd.leave();
    this.#pointOut();
  }

  spawn(crabs: readonly Crab[]): number {
    for (const [index, crab] of crabs.entries()) {
      // The figure joins the herd when its turn comes, 0.22 s after the one before, so clearing
      // the clock also keeps back those still to come.
      this.later(0.22 * index, () => {
        const from = lanePoint(crab.lane, SURF, randomAround(0.7));
        const figure = this.#herd.put(crab, from);
        figure.rise = 1;
        this.#effects.splash(from, 0.8);
        this.#pointOut();
        // One sound for the whole group, with its first crab.
        if (!index) this.cb('onImpact', 'spawn');
      });
    }
    // Four crabs take 900 + 880 = 1780 ms.
    return 900 + 220 * crabs.length;
  }

  /** One ball for every crab that the dart hit, from one to the next. Without one it lands in the lane, or on the beach. */
  strike(hits: readonly Hit[], lane: number | null, lands?: () => void): number {
    const bull = lane === null;
    const targets = hits.flatMap((hit) => this.#herd.of(hit.id) ?? []);
    if (lane !== null) this.#ground.flash(lane);
    // A bull, which has no lane, gets the larger ball.
    this.#throw(bull ? 0.44 : 0.3);
    // Nobody to hit: the ball drops into the lane, or in front of the castle for a bull, and the
    // move ends with its landing.
    if (!targets.length) {
      const to = lane === null ? new Vector3(0, 0.3, CASTLE.z - 7) : lanePoint(lane, 6).setY(0.3);
      this.#fly(to, FIRST_LEG_S, 2.2, () => {
        this.#effects.puff(DUST, 10, to);
        this.cb('onImpact', 'full');
        this.#ball.visible = false;
        lands?.();
      });
      return 900;
    }
    const struck: Vector3[] = [];
    // A leg starts when the one before has landed. Past the last target there is no figure, and
    // that is where the ball vanishes and lands is called.
    const next = (leg: number): void => {
      const [figure, hit] = [targets[leg], hits[leg]];
      if (!figure || !hit) {
        this.#ball.visible = false;
        lands?.();
        return;
      }
      // A copy of the place at the time of the throw, a little above half the figure's height. The
      // skewer uses it again after the crab has gone.
      const aim = figure.position.clone().setY(0.55 * figure.top);
      this.#fly(aim, leg ? NEXT_LEG_S : FIRST_LEG_S, leg ? 1 : 2.2, () => {
        this.#hit(figure, hit);
        if (hit.removed) struck.push(aim);
        // Exactly 2, so a third crab removed by the same dart doesn't set off another skewer.
        if (hit.removed && struck.length === 2) this.#skewerThrough(struck);
        next(leg + 1);
      });
    };
    next(0);
    // Three targets take 0.5 + 2 × 0.34 + 0.6 seconds, which makes 1780 ms.
    return Math.round(1000 * (FIRST_LEG_S + (targets.length - 1) * NEXT_LEG_S + 0.6));
  }

  miss(lands?: () => void): number {
    this.#throw(0.3);
    // Left or right by chance, 5 to 9 units from the middle, where it ends in a splash.
    const to = new Vector3((luck() < 0.5 ? -1 : 1) * randomIn(5, 9), 0, -9.4);
    this.#fly(to, 0.75, 2.6, () => {
      this.#ball.visible = false;
      this.#effects.splash(to, 1.2);
      this.cb('onImpact', 'splash');
      lands?.();
    });
    return 1000;
  }

  /** The pail comes down upside down, and leaves a pie. */
  sandbag(lane: number, count: number, lands?: () => void): number {
    // count includes the new sandbag, so its pie and its place have the index count - 1.
    const pie = this.#bags[lane]?.[count - 1];
    const at = bagAt(lane, count - 1);
    const pail = this.#pail;
    this.#ground.flash(lane, 0.4);
    pail.visible = true;
    pail.rotation.set(Math.PI, 0, 0);
    pail.position.copy(at).setY(at.y + 3.4);
    const rests = at.clone().setY(at.y + 0.72);
    fly(this.clock, pail, {
      to: rests,
      seconds: 0.36,
      // The square makes the pail gather speed on its way down.
      ease: (share) => share * share,
      lands: () => {
        // The pie appears beneath the pail as it lands, and comes into view when the pail lifts
        // 0.25 s later.
        if (pie) pie.visible = true;
        this.#effects.puff(DUST, 14, at);
        this.camera.jolt(0.05);
        this.cb('onImpact', 'sandbag');
        lands?.();
        fly(this.clock, pail, {
          to: at.clone().setY(at.y + 4),
          seconds: 0.45,
          delayS: 0.25,
          spin: new Vector3(0.9, 0, 0),
          lands: () => (pail.visible = false),
        });
      },
    });
    return 900;
  }

  bigWave(hits: readonly Hit[], lands?: () => void): number {
    // The water decides the order in which figures are reached, so their hits are looked up by id.
    const byId = new Map(hits.map((hit) => [hit.id, hit]));
    this.cb('onImpact', 'wave');
    this.camera.jolt(0.12);
    this.#flood.run({
      seconds: 2.3,
      comes: true,
      reaches: (figure) => {
        const hit = byId.get(figure.crab.id);
        // Everyone whom the wave reaches leaps, including a crab that has no hit in the list.
        figure.leap(4.5);
        if (hit) this.#hit(figure, hit, 'wash');
      },
    });
    // Timed by the clock and not by the figures, so lands is called on an empty beach too.
    this.later(1.25, () => lands?.());
    return 2300;
  }

  march(): void {
    // Changes the steps held by the herd, which emergency reads later: a crab below step 1 is at
    // the wall.
    this.#herd.step(-1, FARTHEST);
    this.#pointOut();
  }

  arrive(id: number, result: Arrival['result']): void {
    const figure = this.#herd.of(id);
    if (!figure) return;
    const { lane } = figure.crab;
    figure.die('bump');
    if (result === 'sandbag') {
      // The last visible pie is the top one, so the pile shrinks from above.
      const pie = this.#bags[lane]?.findLast(({ visible }) => visible);
      if (pie) {
        pie.visible = false;
        this.#effects.puff(DUST, 18, pie.position);
      }
      this.cb('onImpact', 'spent');
    } else {
      // Reached by any result other than 'sandbag', and brings down a flag. Crabs taken by water
      // are dealt with in emergency, which finds them by their step.
      const at = this.#flags.fall(this.#point);
      this.#effects.puff(DUST, 14, at);
      // A short blow: #sink brings the castle back up over the next frames.
      this.#squash = 0.22;
      this.camera.jolt(0.22);
      this.cb('onImpact', 'flag');
    }
    this.#herd.arrange();
  }

  /** A giant pail over the castle: whoever stands at the wall goes, and the others are back a step. */
  emergency(): void {
    const bucket = this.#bucket;
    const rests = new Vector3(0.6, 3.5, CASTLE.z + 0.6);
    bucket.visible = true;
    bucket.position.copy(rests).setY(9);
    bucket.rotation.set(0, 0, 0);
    // The bucket is in place after 0.5 s, tips from 0.55 s to 1.05 s, pours at 1.25 s and is
    // lifted away from 1.9 s on.
    fly(this.clock, bucket, { to: rests, seconds: 0.5, ease: smoothStep });
    this.cb('onImpact', 'tip');
    this.clock.tween({ delayS: 0.55, seconds: 0.5, step: (share) => (bucket.rotation.x = -1.95 * smoothStep(share)) });
    for (const drop of range(0, 15)) {
      this.later(0.85 + 0.05 * drop, () => {
        this.#point.set(rests.x + randomAround(0.7), rests.y + 0.3, rests.z - 1.6);
        this.#effects.splash(this.#point, 0.7);
      });
    }
    this.later(1.25, () => {
      this.cb('onImpact', 'pour');
      this.camera.jolt(0.25);
      this.#flood.run({
        seconds: 1.4,
        comes: false,
        reaches: (figure) => {
          // Counts on march having been called before, as it is the march that takes arriving
          // crabs below step 1.
          if (figure.crab.step < 1) figure.die('wash');
          else figure.leap(4);
        },
        // Waits for the end of the flood, so that nobody at the wall is moved back to step 1
        // before the water has come.
        ends: () => this.#herd.step(1, FARTHEST),
      });
    });
    fly(this.clock, bucket, {
      to: rests.clone().setY(10),
      delayS: 1.9,
      seconds: 0.7,
      ease: (share) => share * share,
      lands: () => (bucket.visible = false),
    });
  }

  tide(phase: number, loud: boolean): number {
    this.#ground.tide(phase);
    // A quiet change colours no time: the ground moves to the new tide and the caller gets 0.
    if (!loud) return 0;
    if (phase < HIGH_TIDE) return 800;
    this.cb('onImpact', 'high');
    for (const splash of range(0, 6)) {
      // The splashes run along the surf from x = -9 in steps of 3, 0.12 s apart.
      this.later(0.12 * splash, () => this.#effects.splash(this.#point.set(3 * splash - 9, 0, -7), 1.5));
    }
    return 1500;
  }

  gull(id: number, lane: number): number {
    const figure = this.#herd.of(id);
    const [gull] = this.#gulls;
    if (!figure || !gull) return 0;
    const from = figure.position.clone();
    // The same step in the new lane, as a gull moves a crab sideways only.
    const to = lanePoint(lane, stepAt(figure.crab.step));
    const grip = figure.top + 0.25;
    // Keeps #soar from hiding this gull while it is at work.
    this.#carrier = gull;
    gull.visible = true;
    gull.position.set(-12, 7, -4);
    this.cb('onImpact', 'gull');
    const above = (at: Vector3) => at.clone().setY(at.y + grip);
    fly(this.clock, gull, {
      to: above(from),
      seconds: 0.9,
      nosed: true,
      ease: smoothStep,
      lands: () => {
        // For the ride, passes below places the figure, hanging by grip beneath the gull. The
        // figure is given back to the herd at the landing.
        figure.free = true;
        // Level, after the dive.
        gull.lookAt(above(to));
        fly(this.clock, gull, {
          to: above(to),
          seconds: 1.1,
          height: 2,
          ease: easeInOutQuad,
          passes: (at) => figure.position.copy(at).setY(at.y - grip),
          lands: () => {
            figure.free = false;
            // Changed at the landing and before arrange and #pointOut, so both go by the new lane.
            figure.crab.lane = lane;
            figure.knock = 1;
            this.#herd.arrange();
            this.#effects.puff(DUST, 10, to);
            this.#pointOut();
            fly(this.clock, gull, {
              to: new Vector3(to.x + 12, 9, to.z - 7),
              seconds: 0.9,
              nosed: true,
              lands: () => {
                gull.visible = false;
                this.#carrier = null;
              },
            });
          },
        });
      },
    });
    // The crab is down after 0.9 + 1.1 = 2 seconds; the gull flies off beyond the time returned.
    return 2200;
  }

  celebrate(won: boolean, stars = 0): number {
    // No crab that is still to come may call the others back.
    this.clock.clear();
    this.#carrier = null;
    this.#flood.stop();
    // The landings that would have hidden these were dropped with the clock, so it is done by
    // hand.
    for (const thing of [this.#ball, this.#pail, this.#bucket, this.#skewer]) thing.visible = false;
    this.#mode = won ? 'won' : 'lost';
    this.#signs.light(undefined);
    this.cb('onImpact', won ? 'castle' : 'picnic');
    if (won) {
      this.#herd.flee(AWAY);
      this.#stars.award(this.clock, stars, (at) => this.#effects.firework(at, '#ffd21a', '#ffffff', 16));
      // From 0.35 s on, one every 0.4 s.
      for (const burst of range(0, 7)) this.later(0.35 + 0.4 * burst, () => this.#firework());
      return 3400;
    }
    this.camera.jolt(0.4);
    this.#effects.puff(DUST, 60, this.#point.copy(CASTLE).setY(0.8));
    // Gives the castle time to sink before the guests take their seats.
    this.later(0.9, () => this.#picnic());
    return 3400;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return {
      bag: this.#bags[0]?.[0],
      castle: this.#castle,
      flags: this.#flags,
      ground: this.#ground,
      gull: this.#gulls[0],
      herd: this.#herd,
      keep: this.#keep,
      pail: this.#pail,
      shore: this.#shore,
      signs: this.#signs,
      spread: this.#spread,
    };
  }

  protected animate(dt: number): void {
    const { t } = this;
    // A room of shape 1.78 or wider gives 0, one of 1.53 or narrower gives 1, and the sizes and
    // the camera slide between the two.
    this.#square = clamp((1.78 - this.camera.shape) / 0.25, 0, 1);
    this.#herd.scaleBy = lerp(SIZES.crabs.wide, SIZES.crabs.square, this.#square);
    this.#castle.scale.setScalar(lerp(SIZES.castle.wide, SIZES.castle.square, this.#square));
    this.#signs.position.y = SIGNS_UP * this.#square;
    this.#ground.update(dt, t);
    // At full tide the light falls to 0.78 of its strength, which takes the sun from 2.9 to about
    // 2.26.
    const light = 1 - DAY.dimmed * this.#ground.high;
    this.#sun.intensity = DAY.sun * light;
    this.#daylight.intensity = DAY.sky * light;
    this.#signs.update(dt, t);
    this.#flags.update(dt, t);
    // Comes before the herd's update, so that a crab sent on its way sets off in the same frame.
    if (this.#mode === 'lobby') this.#wander(dt);
    this.#flood.update(dt, t);
    this.#herd.update(dt, t);
    this.#sink(dt, t);
    this.#soar(t);
    if (this.#mode === 'won' && happens(22, dt)) this.#confetti.rain(this.#point.set(0, 7, CASTLE.z - 2), 5, 3);
    this.#confetti.step(dt);
    this.#effects.update(dt);
    this.#aim();
  }

  #hit(figure: Figure, { hp, removed }: Hit, way: 'pop' | 'wash' = 'pop'): void {
    figure.crab.hp = hp;
    figure.flash = figure.knock = 1;
    figure.leap(2.8);
    this.#effects.puff(DUST, 8, figure.position);
    // A survivor keeps its place, so the herd is not arranged anew and the sign stays where it is.
    if (!removed) {
      this.cb('onImpact', 'knock');
      return;
    }
    figure.die(way);
    this.#herd.arrange();
    this.#pointOut();
    this.cb('onImpact', 'nipped');
  }

  #skewerThrough([from, to]: readonly Vector3[]): void {
    if (!from || !to) return;
    this.#skewer.run(this.clock, from, to);
    for (const spark of range(0, 6)) this.#effects.spark(GLINT, 3, this.#point.lerpVectors(from, to, spark / 6));
    this.camera.jolt(0.16);
    this.cb('onImpact', 'skewer');
  }

  #throw(size: number): void {
    const ball = this.#ball;
    // Drops a flight of the ball that is still going on, by the tag that #fly gives it, so two
    // flights don't pull at one ball.
    this.clock.clear('ball');
    ball.visible = true;
    ball.scale.setScalar(size);
    ball.position.copy(TOP);
  }

  #fly(to: Vector3, seconds: number, height: number, lands: () => void): void {
    // The spin grows with the time in the air: a first leg of 0.5 s turns by -3.5 about x, a next
    // leg of 0.34 s by -2.38.
    fly(this.clock, this.#ball, {
      to,
      seconds,
      height,
      spin: new Vector3(-7 * seconds, 0, 2 * seconds),
      lands,
      tag: 'ball',
    });
  }

  /** The sign of the lane that is most in need. */
  #pointOut(): void {
    // Asks the rules' own nearest about the crabs as they are shown. Outside play, or with no crab
    // left, undefined puts the signs out.
    const crabs = this.#herd.all.map(({ crab }) => crab);
    this.#signs.light(this.#mode === 'play' ? nearest({ crabs })?.lane : undefined);
  }

  #wander(dt: number): void {
    this.#stepS += dt;
    if (this.#stepS < 2.4) return;
    this.#stepS = 0;
    const { all } = this.#herd;
    // An empty herd gives undefined here, and nothing moves.
    const crab = all[Math.floor(luck() * all.length)]?.crab;
    if (!crab) return;
    // A crab walks up as far as step 1 and then begins again at the surf, one lane further, with
    // the last lane followed by lane 0.
    if (crab.step > 1) crab.step--;
    else Object.assign(crab, { step: FARTHEST, lane: (crab.lane + 1) % LANE_INDEXES.length });
    this.#herd.arrange();
  }

  /** The castle jumps at every blow, and at the end it may be a heap. */
  #sink(dt: number, t: number): void {
    const lost = this.#mode === 'lost';
    // Falls to the heap of 0.74 when lost, and otherwise returns to 0 after a blow.
    this.#squash = approach(this.#squash, lost ? 0.74 : 0, lost ? 5 : 3, dt);
    const shake = lost ? 0 : 0.5 * this.#squash * Math.sin(34 * t);
    // At 0.74 the keep is 0.26 of its height and 1.185 times as wide. The shake fades with the
    // squash and is left out of the heap.
    this.#keep.scale.set(1 + 0.25 * this.#squash, 1 - this.#squash + shake, 1 + 0.25 * this.#squash);
    this.#flags.position.y = -1.6 * this.#squash;
  }

  #soar(t: number): void {
    const circling = this.#mode === 'won' || this.#mode === 'lobby';
    let index = 0;
    for (const gull of this.#gulls) {
      // The carrier is moved by its flight, so it just beats its wings here; the others circle in
      // the lobby and after a win, and are hidden otherwise.
      if (gull === this.#carrier) gull.flap(0.75 * Math.sin(16 * t));
      else {
        gull.visible = circling;
        // Each gull has a wider ring than the one before and starts 2.1 further round, which keeps
        // them apart.
        if (circling) gull.circle(GULLS_AT, 5 + index, 0.45 * t + 2.1 * index, t);
      }
      index++;
    }
  }

  #firework(): void {
    const colors = ['#ff3b3b', '#ffd21a', '#2f9bff', '#3ddc84', '#ff6fb5'];
    this.#point.set(randomAround(5), randomIn(3.6, 5.6), -2);
    this.#effects.firework(this.#point, colors[Math.floor(5 * luck())] ?? '#fff', '#ffffff', 44);
  }

  /** Tea on the ruins, for as many as find a place. */
  #picnic(): void {
    this.#spread.visible = true;
    this.#spread.position.y = 0.58;
    this.#flags.fallAll();
    // With 4 crabs left on the beach, 3 guests are added.
    const short = MOST_GUESTS - this.#herd.all.length;
    for (const guest of range(0, short - 1)) {
      const kind = ([1, 2, 1, 3, 1, 2, 1] as const)[guest] ?? 1;
      // Counting down from -100 keeps the guests clear of the real crabs, whose ids start at 1.
      this.#herd.put({ id: -100 - guest, lane: guest % 4, step: 1 + (guest % 3), kind, hp: kind });
    }
    for (const [index, figure] of this.#herd.all.entries()) {
      // The places are taken in the herd's order, and whoever comes after the seventh walks off
      // the beach.
      if (index >= MOST_GUESTS) {
        figure.pace = 1.5;
        lanePoint(figure.crab.lane, AWAY, 0, figure.goal);
        continue;
      }
      // Spreads the seats over half an oval behind the castle, from -0.98 to -0.02 of π, with
      // index 3 in the middle at -0.5.
      const angle = -0.98 * Math.PI + (index / (MOST_GUESTS - 1)) * 0.96 * Math.PI;
      const seat = new Vector3(CASTLE.x + 1.95 * Math.cos(angle), 0.62, CASTLE.z + 1.35 * Math.sin(angle));
      figure.free = figure.dances = true;
      figure.sizeT = 0.85;
      // Goal and flight end at the same seat, so the figure has no way to go after it lands.
      figure.goal.copy(seat);
      fly(this.clock, figure, { to: seat, seconds: 0.7, height: 1.3, delayS: 0.06 * index });
    }
  }

  #aim(): void {
    const { t, camera } = this;
    const mode = this.#mode;
    if (mode === 'won') {
      camera.from(0.8 * Math.sin(0.3 * t), 3.9, CASTLE.z + 9.6).towards(0, 1.95, CASTLE.z, 31);
      return;
    }
    if (mode === 'lost') {
      camera.from(0.5 * Math.sin(0.3 * t), 5.2, 13.2).towards(0, 0.9, CASTLE.z - 0.6, 25);
      return;
    }
    // The camera sways freely in the lobby, but hardly at all in play, where the lanes have to be
    // read.
    const sway = mode === 'lobby' ? 1 : 0.12;
    const x = sway * Math.sin(0.16 * t);
    const { wide } = VIEWS;
    const square = camera.upright ? VIEWS.upright : VIEWS.square;
    const share = this.#square;
    camera.from(x, lerp(wide.height, square.height, share), lerp(wide.away, square.away, share));
    camera.towards(0, 0.2, lerp(wide.lookZ, square.lookZ, share), lerp(wide.fov, square.fov, share));
  }

  #reset(mode: Mode): void {
    // Goes first, so that no landing or delayed call from before can change the beach once it is
    // set.
    this.clock.clear();
    this.#mode = mode;
    this.#flood.stop();
    this.#carrier = null;
    this.#herd.leave();
    this.#effects.sweepUp();
    this.#confetti.removeAll();
    this.#ground.tide(1, true);
    this.#ground.still();
    // A lost beach starts as a heap already, without the castle sinking before the viewer's eyes.
    this.#squash = mode === 'lost' ? 0.74 : 0;
    this.#stepS = this.camera.shake = 0;
    for (const hidden of [this.#ball, this.#pail, this.#bucket, this.#spread, ...this.#bags.flat()]) {
      hidden.visible = false;
    }
    this.#skewer.visible = false;
    this.#stars.hide();
    this.#signs.light(undefined);
  }
}

export const createBeach = (mount: HTMLElement, options: SceneOptions<BeachCalls> = {}): Promise<BeachScene> =>
  openScene(mount, options, SETTING, (stage: Stage<BeachCalls>) => new BeachScene(stage));
