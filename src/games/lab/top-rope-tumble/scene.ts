/*
 * Runs the ring as one scene and offers the game a method for each thing that can happen in it. A
 * move looks up its seats in the cast, hands the wrestlers to `Bouts` and answers its length in
 * milliseconds, so that the caller knows how long to wait. `#mood` is shared through `#props`:
 * moves push its values up, and `animate` lets them settle and passes them to the hall, lights,
 * crowd, effects and camera. The constructor opens the lobby; `play` then seats the real players,
 * and `set` may follow it to restore a position.
 */
import { Vector3 } from 'three';
import { luck } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { withStops } from '../../scene/painting';
import { reflections } from '../../scene/reflections';
import { Bouts, type SlamOptions, type SweepOptions } from './scene/bouts';
import { Cast, type Player } from './scene/cast';
import { Crowd } from './scene/crowd';
import { Effects } from './scene/effects';
import { BACKDROP, Hall } from './scene/hall';
import { COLORS } from './scene/layout';
import { Lights } from './scene/lights';
import { excite, type Moment, type Mood, type Props } from './scene/show';
import { aimCamera, type Focus } from './scene/views';
import type { Wrestler } from './scene/wrestler';
import type { Wrestler as Figures, Settings } from './state';

type Calls = {
  /** Something lands, flies or rings that should be heard. */
  onMoment: [moment: Moment];
};

const SETTING: Setting = {
  base: './top-rope-tumble-assets/',
  models: ['wrestler', 'wrestlingring', 'ladder'],
  pictures: [BACKDROP],
  exposure: 1.15,
  haze: '#160d36',
  fog: { near: 20, far: 46 },
  lens: { fov: 37, near: 0.1, far: 200, rate: 2.4, minAspect: 1.32, minUprightAspect: 1.05 },
};
const LOBBY_ACTS = ['flex', 'pump', 'wave', 'ready', 'clap', 'out'];
const LOBBY_POSE_S = 3.2;
const OPENING_MS = 600;
const TURN_MS = 600;
const GONE_MS = 900;
const BELL_MS = 400;
const SUDDEN_DEATH_MS = 1600;

/** A wrestling ring in a dark hall, everybody in it a masked wrestler. */
export class TopRopeScene extends GameScene<Calls> {
  /**
   * `#props` holds this same object, so it is changed in place; a replacement would not reach the
   * parts that read it there.
   */
  readonly #mood: Mood = {
    mode: 'lobby',
    boost: 0,
    flash: 0,
    death: 0,
    deathTarget: 0,
    ropes: { strength: 0, axis: 'x' },
    bell: 0,
  };
  readonly #cast: Cast;
  readonly #bouts: Bouts;
  readonly #crowd = new Crowd();
  readonly #effects: Effects;
  readonly #hall: Hall;
  readonly #lights: Lights;
  readonly #props: Props;
  /** Whoever throws, or has won. */
  #star: Wrestler | undefined;
  /**
   * One at a time: a newer look replaces the one before, even if that had time left.
   */
  #focus: Focus | undefined;
  #lobbyS = 0;
  #lobbyPose = 0;

  constructor(stage: Stage<Calls>) {
    super(stage);
    const { models, pictures, options, renderer } = stage;
    const light = !!options.light;
    // The surroundings that shiny materials mirror are painted here, bright above and dark below.
    const shine = reflections(renderer, (pen, width, height) => {
      pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
        [0, '#fff4d8'],
        [0.2, '#b09cff'],
        [0.5, '#ff8ac8'],
        [0.62, '#3a2470'],
        [1, '#140c30'],
      ]);
      pen.fillRect(0, 0, width, height);
    });
    this.#effects = new Effects(light, this.#crowd);
    // Order matters from here on: the effects go into the props, the cast is built from the props,
    // and the bouts need both.
    this.#props = {
      models,
      pictures,
      light,
      shine,
      clock: this.clock,
      effects: this.#effects,
      mood: this.#mood,
      tell: (moment) => this.cb('onMoment', moment),
      jolt: (amount) => this.camera.jolt(amount),
      look: (at, weight, seconds, back = 0) => {
        // The position is cloned because callers pass live ones, such as a victim's, which change
        // as soon as the wrestler moves. `until` is a point in scene time, not a duration.
        this.#focus = { at: at.clone(), weight, until: this.t + seconds, back };
      },
    };
    this.#cast = new Cast(this.#props);
    this.#bouts = new Bouts(this.#cast, this.#props);
    this.#hall = new Hall(this.#props);
    this.#lights = new Lights(light, this.haze);
    this.world.add(this.#hall, this.#crowd, this.#cast, this.#lights, this.#effects);
    // Last, because opening the lobby uses the cast and the effects.
    this.lobby();
  }

  lobby(colors: readonly string[] = COLORS.slice(0, 4)): void {
    this.#open(
      'lobby',
      colors.map((color) => ({ name: '', color })),
      { stamina: 6, rungTarget: 3 },
    );
    this.#mood.deathTarget = 0;
    // With the timer already full, the first frame raises this to 0 and strikes the first pose
    // without a wait.
    this.#lobbyPose = -1;
    this.#lobbyS = LOBBY_POSE_S;
  }

  play(players: readonly Player[], set: Pick<Settings, 'stamina' | 'rungTarget'>): number {
    this.#open('play', players, set);
    this.#mood.deathTarget = 0;
    this.#mood.boost = 1;
    return OPENING_MS;
  }

  /** Puts everybody where the rules have them, at once. Call it right after `play`. */
  set(figures: readonly Figures[], suddenDeath: boolean): void {
    for (const [seat, wrestler] of this.#cast.all.entries()) {
      // A seat without figures stays as `play` left it.
      const one = figures[seat];
      if (one) this.#cast.place(wrestler, one);
    }
    this.#cast.reflow(true);
    this.#mood.boost = 0;
    // Both values are set, so a restored match shows its sudden death at once. `suddenDeath` moves
    // the target alone and lets the look fade in.
    this.#mood.death = this.#mood.deathTarget = suddenDeath ? 1 : 0;
  }

  turn(seat: number): number {
    // The star changes even when the wrestler is not free to act; an unknown seat leaves no star.
    const wrestler = (this.#star = this.#cast.all[seat]);
    if (!wrestler?.free) return TURN_MS;
    if (wrestler.figures.where === 'ring') wrestler.act('ready').act('flex', 1.1);
    else this.#cast.eye(wrestler);
    return TURN_MS;
  }

  gone(seat: number): number {
    const wrestler = this.#cast.all[seat];
    if (!wrestler) return 0;
    this.#cast.retire(wrestler);
    return GONE_MS;
  }

  suddenDeath(): number {
    this.#mood.deathTarget = 1;
    // Three strokes, the last at 0.9 s, well within the 1.6 s answered.
    for (const atS of [0, 0.45, 0.9]) this.later(atS, () => this.#ring());
    excite(this.#mood, 1);
    return SUDDEN_DEATH_MS;
  }

  ringBell(): number {
    this.#ring();
    return BELL_MS;
  }

  slam(by: number, victim: number, options: SlamOptions): number {
    const [attacker, target] = [this.#cast.all[by], this.#cast.all[victim]];
    // An unknown seat, or somebody slamming themselves, plays nothing and answers 0. `lands` is
    // not called then.
    return attacker && target && by !== victim ? this.#bouts.slam(attacker, target, options) : 0;
  }

  clothesline(by: number, victims: readonly number[], options: SweepOptions): number {
    const attacker = this.#cast.all[by];
    return attacker ? this.#bouts.clothesline(attacker, this.#seated(victims), options) : 0;
  }

  bodySplash(by: number, victims: readonly number[], options: SweepOptions): number {
    const attacker = this.#cast.all[by];
    return attacker ? this.#bouts.bodySplash(attacker, this.#seated(victims), options) : 0;
  }

  nothing(by: number): number {
    const wrestler = this.#cast.all[by];
    return wrestler ? this.#bouts.nothing(wrestler) : 0;
  }

  climb(seat: number, rungs: number, target: number, climbs: () => void): number {
    const wrestler = this.#cast.all[seat];
    return wrestler ? this.#bouts.climb(wrestler, rungs, target, climbs) : 0;
  }

  runIn(seat: number, stamina: number, returns: () => void): number {
    const wrestler = this.#cast.all[seat];
    return wrestler ? this.#bouts.runIn(wrestler, stamina, returns) : 0;
  }

  celebrate(seat: number): number {
    const winner = this.#cast.all[seat];
    if (!winner) return 0;
    this.#star = winner;
    // Drops a look left over from the last move.
    this.#focus = undefined;
    // `death` itself is left alone, so the sudden-death look fades over the next frames.
    Object.assign(this.#mood, { mode: 'win', deathTarget: 0 });
    return this.#bouts.celebrate(winner);
  }

  override get sights() {
    return { wrestler: this.#star };
  }

  /**
   * Imported on demand, when this is called.
   */
  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get troupe() {
    return { cast: this.#cast, effects: this.#effects };
  }

  /**
   * The mood settles before the hall, lights, crowd, effects and camera get it, so they agree
   * within a frame.
   */
  protected animate(dt: number): void {
    const { t } = this;
    const mood = this.#mood;
    const { mode } = mood;
    if (mode === 'lobby') this.#pose(dt);
    for (const wrestler of this.#cast.all) {
      wrestler.show(t, dt, mode === 'play' && wrestler === this.#star, mode === 'play');
    }
    // The chance grows with the frame's length, so the rate hardly depends on the frame rate: at
    // 60 frames a second it is 0.05 a frame, about three showers a second.
    if (mode === 'win' && luck() < 3 * dt) this.#effects.confetti.rain(ABOVE, 4.5, 3);
    this.#cast.belt.update(dt);
    this.#cast.ringside.update(dt);
    // Covers a share of the remaining gap: a quarter in a frame of 0.1 s. The cap keeps a frame
    // longer than 0.4 s from overshooting the target.
    mood.death += (mood.deathTarget - mood.death) * Math.min(1, 2.5 * dt);
    // Exponential decay comes out the same however the time is cut into frames. After one second
    // the flash is below 1% and the boost at about 41%.
    mood.flash *= Math.exp(-5 * dt);
    mood.boost *= Math.exp(-0.9 * dt);
    this.#hall.update(t, dt, mood);
    this.#lights.update(t, dt, mood, this.#star?.position);
    this.#crowd.update(t, mood.boost);
    this.#effects.update(dt, mood);
    aimCamera(this.camera, t, mood, this.#focus, mode === 'play' && this.#cast.all.some(isOutside));
    if (mode === 'play') this.#cast.spreadTags(this.camera);
  }

  #seated(seats: readonly number[]): (Wrestler | undefined)[] {
    // Unknown seats stay in the list as undefined. Dropping them would shift the others against
    // `stamina` and `out`, which are matched by index.
    return seats.map((seat) => this.#cast.all[seat]);
  }

  /** Nothing that was under way outlives this. */
  #open(mode: Mood['mode'], players: readonly Player[], set: Pick<Settings, 'stamina' | 'rungTarget'>): void {
    // Cleared before the cast is set up again, so that a blow still pending cannot strike in the
    // new match.
    this.clock.clear();
    this.#effects.sweepUp();
    this.#star = this.#focus = undefined;
    this.camera.shake = 0;
    // `boost`, `death` and `deathTarget` are not reset here; `lobby`, `play` and `set` see to
    // those they need.
    Object.assign(this.#mood, { mode, flash: 0, bell: 0 });
    // Set by itself, because assigning a new `ropes` above would replace the nested object and
    // lose its axis.
    this.#mood.ropes.strength = 0;
    this.#cast.setUp(players, set.stamina, set.rungTarget);
  }

  #ring(): void {
    this.#mood.bell = 1;
    // Fades in `animate`, so ringing again simply starts the flash afresh.
    this.#mood.flash = 0.35;
    this.cb('onMoment', 'bell');
  }

  #pose(dt: number): void {
    this.#lobbyS += dt;
    if (this.#lobbyS < LOBBY_POSE_S) return;
    this.#lobbyS = 0;
    this.#lobbyPose++;
    for (const [index, wrestler] of this.#cast.all.entries()) {
      // Neighbours are one act apart and all move on together: at pose 0 seat 0 flexes and seat 1
      // pumps, at pose 1 seat 0 pumps. A seventh wrestler repeats the first one's act.
      wrestler.act(LOBBY_ACTS[(index + this.#lobbyPose) % LOBBY_ACTS.length] ?? 'ready');
    }
    if (luck() < 0.5) this.#effects.cannon(luck() < 0.5 ? -1 : 1, -1, INTO_THE_RING, 30, 4.5);
  }
}

const isOutside = ({ figures }: Wrestler): boolean => figures.where !== 'ring';
const ABOVE = new Vector3(0, 7, 0);
const INTO_THE_RING = new Vector3(0, 1, 0.3);

export const createTopRope = (mount: HTMLElement, options: SceneOptions<Calls> = {}): Promise<TopRopeScene> =>
  openScene(mount, options, SETTING, (stage: Stage<Calls>) => new TopRopeScene(stage));
