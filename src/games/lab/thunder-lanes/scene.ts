/*
 * Plays the bowling alley that goes with the match: a caller orders moments such as a roll, a
 * frame's result or a party, and most answer at once with how many milliseconds they take. The
 * picture itself follows in animate, which moves the parts on by one step, while callbacks tell
 * when something is seen or heard. A roll lives in #delivery and its frame's outcome in #result;
 * frameResult must come right after the roll, so that the impact knows what it is showing. #reset
 * brings all parts back to a known start.
 */
import { Vector3 } from 'three';
import { sineBump } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { withStops } from '../../scene/painting';
import { reflections } from '../../scene/reflections';
import { ALL } from './pins';
import { Ball, rollS } from './scene/ball';
import { Bowler, SWING } from './scene/bowler';
import { Effects, TURKEY_S } from './scene/effects';
import { Hall, type Mood } from './scene/hall';
import { PINK, SPOTS } from './scene/layout';
import { PinRain } from './scene/pin-rain';
import { pinShape, Rack } from './scene/rack';
import { Sweep } from './scene/sweep';
import type { Aim, FrameKind, Pin } from './state';

type LanesCalls = {
  /** The ball leaves the hand. */
  onRoll: [aim: Aim];
  onGutter: [];
  onBump: [];
  /** It reaches the pins, and takes so many. */
  onCrash: [pins: number];
  onWobble: [pin: Pin];
  onThunder: [];
  /** The bowler sees what his frame has come to. */
  onResult: [kind: FrameKind];
  onTurkey: [];
  onStrut: [];
  onRollOff: [];
  onCelebrate: [perfect: boolean];
};

interface Position {
  standing: readonly Pin[];
  pinNumbers: boolean;
  /** In the roll-off. */
  dark: boolean;
}

/** A ball on its way, from the swing to the pins. */
interface Delivery {
  /**
   * On the scene's clock, and in the future while the deck is being cleared.
   */
  startsAt: number;
  released: boolean;
  aim: Aim;
  /**
   * Just the pins that were still standing here when the ball was ordered.
   */
  fallen: readonly Pin[];
  lucky: boolean;
}

const SETTING: Setting = {
  base: './thunder-lanes-assets/',
  models: ['bowler'],
  pictures: [],
  exposure: 1.1,
  haze: '#1a0838',
  fog: { near: 16, far: 46 },
  lens: { fov: 19, near: 0.1, far: 200, rate: 2.4, minAspect: 1.5, minUprightAspect: 0.92 },
};
/**
 * The wait added to a ball that finds fallen pins on the deck or the sweep at work.
 */
const DEAD_WOOD_S = 1.15;
const TIDIES_S = 0.25;
const RIPPLE_S = 0.16;
const FRESH_RACK_MS = { swept: 1900, clear: 1000 };
const ROLL_OFF_MS = 1400;
const PARTY_MS = { perfect: 6500, won: 5000 };
/** How the bowler takes it, and for how long in all. */
const REACTIONS: Record<FrameKind, { act: string; actS: number; cheerS: number; allS: number }> = {
  strike: { act: 'pump', actS: 1, cheerS: 1.6, allS: 2.8 },
  spare: { act: 'clap', actS: 0.9, cheerS: 1.2, allS: 2.2 },
  sweep: { act: 'pump', actS: 1.6, cheerS: 0, allS: 2 },
  open: { act: 'look', actS: 1.4, cheerS: 0, allS: 1.4 },
};
/** Where to look so that the panels hide neither pins nor their numbers, by the picture's width over its height. */
const LOOKS = [
  { upTo: 0.6, x: 0, y: 1.1 },
  { upTo: 1, x: -0.34, y: 1.25 },
  { upTo: 1.3, x: -0.1, y: 1.25 },
  { upTo: Number.POSITIVE_INFINITY, x: -0.55, y: 0.95 },
];
const PUSH_S = 1.4;
/**
 * Tags the bowler's queued reactions, so that #pickUp can cancel them and leave other queued steps
 * alone.
 */
const REACTION = 'reaction';

/**
 * Scratch vector shared by the whole module. Its value holds only until the next use.
 */
const at = new Vector3();
const ms = (seconds: number): number => Math.round(1000 * seconds);

/** A neon bowling alley, seen from behind the bowler. */
export class LanesScene extends GameScene<LanesCalls> {
  readonly #mood: Mood = { mode: 'lobby', dim: 0, dimTarget: 0, strobe: 0, chase: 0.5, perfect: false };
  readonly #hall: Hall;
  readonly #rack: Rack;
  readonly #sweep: Sweep;
  readonly #ball: Ball;
  readonly #bowler: Bowler;
  readonly #effects: Effects;
  readonly #rain: PinRain;
  #delivery: Delivery | null = null;
  /** What the frame comes to, told while its last ball is on the way. */
  #result: FrameKind | null = null;
  /**
   * Clock time of the hit. frameResult compares it with now to learn whether the ball is still on
   * its way.
   */
  #hitsAt = 0;
  /** Seconds left of the camera's push towards a strike. */
  #push = 0;

  constructor(stage: Stage<LanesCalls>) {
    super(stage);
    const { models, options, renderer } = stage;
    const light = !!options.light;
    this.world.environment = reflections(renderer, (pen, width, height) => {
      pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
        [0, '#ffffff'],
        [0.12, '#8a6ad0'],
        [0.3, '#2a1050'],
        [0.7, '#1a0a33'],
        [1, '#8a5530'],
      ]);
      pen.fillRect(0, 0, width, height);
      for (const [x, color] of [
        [0, '#1fd0ff'],
        [0.25, '#ff4fd8'],
        [0.5, '#ff2fc8'],
        [0.75, '#7a3cff'],
      ] as const) {
        pen.fillStyle = color;
        pen.fillRect(x * width, 0.32 * height, 0.14 * width, 0.14 * height);
      }
    });
    this.#hall = new Hall(light);
    const shape = pinShape();
    this.#rack = new Rack(light, shape);
    this.#rain = new PinRain(shape);
    this.#sweep = new Sweep(this.#rack);
    this.#ball = new Ball(light);
    this.#bowler = new Bowler(models.get('bowler'));
    this.#effects = new Effects(light);
    // The flash hangs on the camera, which must itself be in the world for three to draw it.
    this.camera.add(this.#effects.flash);
    this.world.add(
      this.camera,
      this.#hall,
      this.#rack,
      this.#sweep,
      this.#ball,
      ...this.#bowler.root,
      this.#effects,
      this.#rain,
    );
    // Last, because the reset behind it touches the parts made above.
    this.lobby();
  }

  lobby(): void {
    this.#reset('lobby');
    this.#mood.chase = 0.5;
    this.setColor(PINK);
  }

  play(): void {
    this.#reset('play');
  }

  setPinNumbers(on: boolean): void {
    this.#rack.labelsOn = on;
  }

  setColor(color: string): void {
    this.#hall.paint(color);
    this.#ball.dye(color);
    this.#bowler.dress(color);
    this.#effects.color.set(color);
  }

  /** Straight to a position, with nothing moving and nothing heard. */
  restore({ standing, pinNumbers, dark }: Position): void {
    // The reset comes first: it sets up all ten pins and turns dimTarget to 0, and would undo the
    // lines below. Setting dim along with its target skips the fade.
    this.#reset(dark ? 'rolloff' : 'play');
    this.#mood.dim = this.#mood.dimTarget = Number(dark);
    this.setPinNumbers(pinNumbers);
    this.#rack.set(standing);
  }

  /** The next thrower finds a fresh rack. */
  newFrame(): number {
    this.#toLane();
    this.#delivery = null;
    this.#pickUp();
    // Read before the sweep starts. An empty deck takes 1 s to fill, one that must first be swept
    // 1.9 s.
    const { bare } = this.#rack;
    this.#sweep.start('full', bare ? 0.9 : 0);
    return bare ? FRESH_RACK_MS.clear : FRESH_RACK_MS.swept;
  }

  /** One dart. Answers when its pins have settled. */
  roll(aim: Aim, fallen: readonly Pin[], lucky: boolean): number {
    this.#toLane();
    // Before the filter below, because it brings down the pins of a ball that was overtaken, and
    // those must not be counted again.
    this.#finishRoll();
    const taken = fallen.filter((pin) => this.#rack.standing(pin));
    const waits = this.#rack.littered || this.#sweep.busy ? DEAD_WOOD_S : 0;
    // A sweep that is already running is left to finish; starting it again would be a second pass.
    if (waits && !this.#sweep.busy) this.#sweep.start('dead');
    this.#pickUp();
    this.#delivery = { startsAt: this.t + waits, released: false, aim, fallen: taken, lucky };
    this.#result = null;
    // Seconds from now, with the wait for the deck included. #hitsAt holds the same moment on the
    // clock.
    const arrives = waits + SWING.releaseS + rollS(aim, lucky);
    this.#hitsAt = this.t + arrives;
    const from = SPOTS[aim === 'gutter' ? 0 : aim - 1]?.at;
    // The distance from the aimed pin to the farthest one that falls. The 0 covers a ball that
    // takes nothing.
    const reach = Math.max(0, ...taken.map((pin) => SPOTS[pin - 1]?.at.distanceTo(from ?? at) ?? 0));
    // The fall spreads at 0.16 s per unit of distance: a pin 2 units away adds 0.32 s to the 1 s
    // of settling. A gutter ball just needs 0.3 s more.
    const settles = arrives + (aim === 'gutter' ? 0.3 : RIPPLE_S * reach + 1 + (lucky ? 0.7 : 0));
    // Held for the callback, which compares it with the delivery of its own time and does nothing
    // if that has changed.
    const delivery = this.#delivery;
    this.later(settles + TIDIES_S, () => this.#tidy(delivery));
    return ms(settles);
  }

  /** Called right after the roll that ends the frame. Answers when the bowler has taken it in. */
  frameResult(kind: FrameKind): number {
    const waits = Math.max(0, this.#hitsAt - this.t);
    // While the ball is still rolling, the outcome is left for #impact, which adds the thunder or
    // the lights at the hit. If the ball has already arrived, they follow here at once.
    if (waits) this.#result = kind;
    else if (kind === 'strike') this.#thunder();
    else if (kind === 'spare') this.#mood.strobe = 0.8;
    const { act, actS, cheerS, allS } = REACTIONS[kind];
    // The last pin teeters first.
    const teeters = waits && kind === 'sweep' ? 0.9 : 0;
    // For a strike 1.67 s away the bowler reacts at 1.92 s; the last pin of a sweep delays him by
    // 0.9 s more.
    const seen = waits + 0.25 + teeters;
    const react = (seconds: number, action: () => void) => this.clock.later(seconds, action, REACTION);
    react(seen, () => {
      // The ball is done with, and #tidy will no longer recognise it.
      this.#delivery = null;
      this.#bowler.act(act, this.t, actS);
      this.cb('onResult', kind);
    });
    if (cheerS) react(seen + actS, () => this.#bowler.act('idle', this.t, cheerS, true));
    // Clears the fallen pins after a sweep, unless the machine is already running.
    if (kind === 'sweep') react(waits + teeters + 1.4, () => this.#sweep.busy || this.#sweep.start('dead'));
    // A strike that hits in 1.67 s gives 1.67 + 1 + 2.8 = 5.47 s.
    return ms(waits + teeters + 1 + allS);
  }

  turkey(): number {
    this.#effects.strut();
    this.cb('onTurkey');
    return ms(TURKEY_S);
  }

  /** The lights go down to one on the pins. */
  rollOff(): number {
    this.#mood.mode = 'rolloff';
    this.#mood.dimTarget = 1;
    this.cb('onRollOff');
    return ROLL_OFF_MS;
  }

  celebrate(color: string, perfect: boolean): number {
    // Drops what the last frame still has queued, so that no late reaction breaks into the party.
    this.clock.clear();
    Object.assign(this.#mood, { mode: 'final', dimTarget: 0, perfect });
    this.setColor(color);
    this.#delivery = null;
    this.#ball.vanish();
    this.#bowler.celebrate(perfect);
    this.#effects.cheer(perfect);
    if (perfect) {
      this.#effects.glare = 0.8;
      this.#rain.begin();
      this.cb('onThunder');
    }
    this.cb('onCelebrate', perfect);
    return perfect ? PARTY_MS.perfect : PARTY_MS.won;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { ball: this.#ball, effects: this.#effects, rack: this.#rack };
  }

  protected override animate(dt: number): void {
    const { t } = this;
    const delivery = this.#delivery;
    // Also true during the wait for the deck, when the difference is negative, so the bowler is in
    // his swing from the moment the ball is ordered.
    const swings = !!delivery && t - delivery.startsAt < SWING.endS;
    if (delivery && swings) this.#swing(delivery);
    this.#bowler.update(dt, t, swings, this.#ball.state === 'hand');
    // Asked after #swing, which may have let go of the ball in this same step.
    if (this.#ball.state === 'hand') {
      this.#bowler.ballAt(this.#ball.at);
      if (this.#mood.mode === 'lobby') this.#ball.twirl(dt);
    }
    this.#ball.update(dt, this.#onBall);
    if (this.#ball.state === 'roll' || this.#ball.state === 'through') this.#effects.trail(this.#ball.at);
    // The pins dread a ball that rolls at them, not one bound for the gutter.
    this.#rack.dread(this.#ball.state === 'roll' && this.#delivery?.aim !== 'gutter' ? 1 : 0, dt);
    this.#rack.update(dt, t, this.#mood.dim);
    this.#sweep.update(dt);
    if (this.#mood.mode === 'final') this.#effects.party(dt, this.#mood.perfect);
    this.#effects.update(dt, this.#onStrut);
    this.#rain.step(dt);
    this.#hall.update(dt, t, this.#mood);
    this.#push = Math.max(0, this.#push - dt);
    this.#aimCamera();
  }

  readonly #onStrut = (): void => this.cb('onStrut');

  readonly #onBall = (moment: 'gutter' | 'bump' | 'pins' | 'gone'): void => {
    const { at: where } = this.#ball;
    if (moment === 'gutter') {
      this.cb('onGutter');
      // Forgotten at once: the swing stops, the slump can take over, and a next ball finds nothing
      // to finish.
      this.#delivery = null;
      this.#bowler.act('slump', this.t, 2);
      this.#effects.burst(at.copy(where).setY(0.05), this.#effects.color, 10, 1.5);
    } else if (moment === 'bump') {
      this.cb('onBump');
      this.#effects.burst(at.set(where.x - 0.1, 0.15, where.z), '#ffd23f', 22, 2.5);
      this.camera.jolt(0.04);
    } else if (moment === 'pins') this.#impact();
    else this.#mood.chase = 0.6;
  };

  #reset(mode: Mood['mode']): void {
    // First, so that nothing queued earlier acts on the fresh scene. The mood's dim and chase are
    // left as they are, which is why restore and lobby set them themselves.
    this.clock.clear();
    Object.assign(this.#mood, { mode, dimTarget: 0, strobe: 0, perfect: false });
    this.#delivery = this.#result = null;
    this.#hitsAt = this.#push = 0;
    this.#effects.sweepUp();
    this.#rain.removeAll();
    this.#hall.dropBumpers();
    this.#rack.set(ALL);
    this.#sweep.rest();
    this.#bowler.ready(true);
    this.#ball.pickUp();
  }

  #toLane(): void {
    // The roll-off is not on the list, so its darkened hall stays as it is from ball to ball.
    if (this.#mood.mode === 'lobby' || this.#mood.mode === 'final') this.play();
  }

  #pickUp(): void {
    this.clock.clear(REACTION);
    this.#bowler.ready();
    if (this.#ball.state !== 'hand') this.#ball.pickUp();
  }

  /** Clears the deck while nobody throws, so that the next ball needn't wait for it. */
  #tidy(after: Delivery | null): void {
    // Holds off if a newer ball has come, if the frame has its result and the bowler's reaction or
    // newFrame will see to the deck, or if there is nothing to clear.
    if (after === this.#delivery && !this.#result && !this.#sweep.busy && this.#rack.littered)
      this.#sweep.start('dead');
  }

  /** A ball that is still on its way arrives at once, for the next one. */
  #finishRoll(): void {
    const delivery = this.#delivery;
    // A ball still in the hand just has its pins toppled, without a crash. One already rolling
    // gets its full impact, calls included.
    if (delivery && !delivery.released) this.#rack.topple(delivery.fallen);
    else if (delivery && this.#ball.state === 'roll' && delivery.aim !== 'gutter') this.#impact();
    // After the impact, which still reads both.
    this.#delivery = this.#result = null;
  }

  #swing(delivery: Delivery): void {
    const since = this.t - delivery.startsAt;
    this.#bowler.swing(since);
    // The flag makes the release happen once, in the first step at or past its moment.
    if (since >= SWING.releaseS && !delivery.released) {
      delivery.released = true;
      this.#ball.release(delivery);
      if (delivery.lucky) this.#hall.raiseBumpers();
      this.#mood.chase = 3;
      this.cb('onRoll', delivery.aim);
    }
  }

  #impact(): void {
    // The fallbacks let an impact without a delivery pass as a ball at pin 1 that takes nothing.
    const { aim = 1, fallen = [], lucky = false } = this.#delivery ?? {};
    const strike = this.#result === 'strike';
    const { x, z } = this.#ball.at;
    // A pin teeters when luck took it or when it is the last of a sweep. The latter is known here
    // only if frameResult was called before the ball arrived.
    const struck = {
      aim: aim === 'gutter' ? 1 : aim,
      fallen,
      strike,
      ballX: x,
      teeters: lucky || this.#result === 'sweep',
    };
    const teetering = this.#rack.strike(struck, this.t);
    if (teetering) this.later(teetering.afterS, () => this.cb('onWobble', teetering.pin));
    at.set(x, 0.35, z - 0.2);
    this.#effects.burst(at, '#fff', strike ? 70 : 26, strike ? 6 : 3.2);
    this.#effects.burst(at, this.#effects.color, strike ? 40 : 12, strike ? 5 : 2.5);
    if (fallen.length) this.camera.jolt(strike ? 0.16 : 0.05);
    // Called even when no pin falls, with 0. It goes ahead of the thunder, so a strike is heard as
    // a crash first.
    this.cb('onCrash', fallen.length);
    if (strike) this.#thunder();
    else if (this.#result === 'spare') this.#mood.strobe = 0.7;
    this.#ball.through();
  }

  #thunder(): void {
    this.#effects.thunder(this.#ball.at.x);
    this.#mood.strobe = 1.8;
    // Starts the camera's push, which animate counts down to 0 over 1.4 s.
    this.#push = PUSH_S;
    this.later(0.12, () => this.#effects.afterThunder());
    this.later(0.3, () => this.#effects.cheer(false));
    this.cb('onThunder');
  }

  #aimCamera(): void {
    const { camera, t } = this;
    const push = 0.45 * sineBump(this.#push / PUSH_S);
    // Takes the first entry whose limit lies above the picture's shape: 1.2 picks x -0.1 and y
    // 1.25, while exactly 1 goes on to that same entry. The last limit is infinite, so a wide
    // picture finds one too.
    const { x = 0, y = 1 } = LOOKS.find(({ upTo }) => camera.aspect < upTo) ?? {};
    // The lobby sways with the clock. A strike's push shows in play and in the roll-off, where it
    // brings the camera nearer to the pins.
    switch (this.#mood.mode) {
      case 'lobby': {
        const sway = Math.sin(0.22 * t);
        camera.from(0.3 + 0.3 * sway, 2.1 + 0.08 * Math.sin(0.17 * t), 6.6).towards(0.1 * sway, 1, -5.2, 22);
        break;
      }
      case 'rolloff':
        camera.from(0.1, 2.2, 6.2 - push).towards(x, y, -5.5, 18);
        break;
      case 'final':
        camera.from(0.4, 1.75, 5.2).towards(-0.9, 1.05, -2.6, 30);
        break;
      default:
        camera.from(0.3, 2.1 - 0.18 * push, 6.6 - push).towards(x, y, -5.2);
    }
  }
}

export const createLanes = (mount: HTMLElement, options: SceneOptions<LanesCalls> = {}): Promise<LanesScene> =>
  openScene(mount, options, SETTING, (stage) => new LanesScene(stage));
