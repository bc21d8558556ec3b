/*
 * Shows the square and acts out what happens in it. Some calls set a lasting state, such as
 * `play`, `setLamps` and `turn`; others start a moment, which books its steps on the scene's clock
 * and answers its length in ms at once. The steps set goals for lamps, sky and figures, and
 * `animate` moves these along every frame. Callers name lamps by number, while the inner methods
 * use positions in the ring, with `positionOf` and `numberAt` between them. A new state or an
 * ending clears the clock first, so that no step of an earlier moment comes late.
 */
import { PointLight, Vector3 } from 'three';
import { clamp, range } from '../../../common/numbers';
import { happens, lerp, luck, randomAround, smoothStep } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { LightBeam, lightPool } from '../../scene/glow';
import { blobShadow } from '../../scene/painting';
import { type ParticleKind, ParticlePool } from '../../scene/particles';
import { type PuffKind, PuffPool } from '../../scene/puffs';
import { shadowed } from '../../scene/shapes';
import { burns } from './logic';
import { Baron } from './scene/baron';
import { cobbles } from './scene/ground';
import { Lamplighter, type Someone } from './scene/lamplighter';
import { Lamps } from './scene/lamps';
import { angleAt, BARON_HOME, BARON_REACH, numberAt, PLACES, positionOf, ringPoint } from './scene/layout';
import { Cat, Moths } from './scene/pests';
import { Sign } from './scene/sign';
import { Sky } from './scene/sky';
import { Tower } from './scene/tower';
import { trees } from './scene/trees';
import { litWindows, type Windows } from './scene/windows';
import type { SoundName } from './sounds';
import { type Blow, DARK, type GustStep, type Lamp, LIT, SHIELD, WEB } from './state';
import { BARON } from './view';

type LampCalls = { onSound: [name: SoundName] };
/**
 * Picks the camera's view from `VIEWS` and gates what belongs to one mood: the lobby's
 * demonstration, the clock's pull on the sky, the Baron's spotlight and the embers at sunrise.
 */
type Mode = 'lobby' | 'play' | 'dash' | 'sun' | 'black';
/** Who is up: the Baron, one of the Lamplighters by their order, or nobody. */
type Up = 'baron' | number | null;

const SKY_PICTURE = 'night.webp';
const SETTING: Setting = {
  base: './duduz-avuredev-assets/',
  models: ['streetlamp', 'clocktower', 'street', 'bellows', 'baron', 'lamplighter', 'cat'],
  pictures: [SKY_PICTURE],
  exposure: 1.1,
  haze: '#1d2050',
  fog: { near: 42, far: 78 },
  lens: { fov: 24, near: 0.5, far: 300, rate: 2.2, minAspect: 1.62, minUprightAspect: 1.5 },
};
const MOST_FIGURES = 4;
const FIGURES = { light: 2, full: MOST_FIGURES };
const CREW = ['#ffd400', '#33b4ff', '#ff5fa8', '#3ddc84'];
const USUAL_NEED = 11;
/**
 * Twelve lamps, one more than `USUAL_NEED`, so the lobby opens with the town just ahead.
 */
const LOBBY_LAMPS = [20, 18, 6, 15, 3, 7, 11, 9, 2, 14, 13, 17];
/**
 * These must be in `LOBBY_LAMPS` too, as `lobby` looks here only while it goes through that list.
 * The demonstration blows at bare lamps only, so these two keep burning.
 */
const LOBBY_SHIELDS = [6, 11];
const DANCERS_APART = 1.7;
/** The Baron enjoys his work before he makes way. */
const STAYS_S = 1.1;
/**
 * `reachesS` is shorter than `everyS`, so a blow lands before the next one starts. Three blows
 * start at 0, 0.48 and 0.96 s and land at 0.3, 0.78 and 1.26 s.
 */
const GUST = { everyS: 0.48, reachesS: 0.3 };
/** Azimuth's sway, elevation, distance and the height looked at. */
const VIEWS: Record<Mode, readonly [sway: number, elevation: number, distance: number, lookY: number]> = {
  lobby: [4, 20, 29.5, 2],
  play: [0.5, 21, 29.5, 1.9],
  dash: [0, 20.5, 28.6, 2],
  sun: [2, 17, 22.5, 2.5],
  black: [0, 14, 17.5, 2.9],
};
/**
 * The distance is a factor and `lookY` is added. At full effect the view of `play` goes from 29.5
 * to about 25.1 away, and looks at 1.15 instead of 1.9.
 */
const LOW = { distance: 0.85, lookY: -0.75 };
/** Until the results may come. The rest goes on behind them. */
const ENDING_MS = { black: 5200, sun: 4800 };
const DEGREE = Math.PI / 180;

/**
 * `CHIPS` and `STARS` are spread from this, so a change here reaches them wherever they don't set
 * their own value.
 */
const SPARKS: ParticleKind = {
  color: '#ffd070',
  speed: 2.4,
  lifeS: 0.85,
  size: 0.24,
  gravity: -5,
  drag: 1.6,
  upSpeed: 1,
};
const CHIPS: ParticleKind = { ...SPARKS, color: '#bff4ff', speed: 3.4 };
const STARS: ParticleKind = { ...SPARKS, color: '#ffe27a', speed: 3.6, size: 0.34, lifeS: 1.1, upSpeed: 2.6 };
const EMBERS: ParticleKind = {
  color: '#ffe9a8',
  color2: '#ffc27a',
  speed: 0.4,
  lifeS: 1.6,
  size: 0.2,
  gravity: 0.6,
  drag: 0.4,
  upSpeed: 1.4,
};
/**
 * The speed is a placeholder: `#blowAt` replaces it to suit the distance. The life is a little
 * longer than `GUST.reachesS`, so the wind does not fade before it gets to the lamp.
 */
const WIND: ParticleKind = {
  color: '#ffffff',
  color2: '#cfe4ff',
  speed: 1,
  lifeS: 0.36,
  size: 0.62,
  gravity: 0,
  drag: 0.2,
  spread: 0.05,
};
const SMOKE: PuffKind = {
  color: '#7c81ab',
  speed: 0.55,
  up: 2.6,
  lifeS: 1.2,
  size: 0.42,
  spread: 0.22,
  opacity: 0.5,
};
const DUST: PuffKind = { color: '#c9cde6', speed: 1.2, lifeS: 0.7, size: 0.4, spread: 0.2, gravity: 0.6 };
const BREATH: PuffKind = {
  color: '#f2f7ff',
  speed: 0.5,
  up: 0.2,
  lifeS: 0.5,
  size: 0.8,
  spread: 0.22,
  growth: 1.2,
  opacity: 0.85,
};

/** A town square at night: twenty lamps in a ring, one who blows them out, and those who light them again. */
export class LampScene extends GameScene<LampCalls> {
  readonly #lamps: Lamps;
  readonly #sky: Sky;
  readonly #tower: Tower;
  readonly #sign = new Sign();
  /**
   * Undefined when his model is not there. The moments then still keep their times and call back,
   * only without him.
   */
  readonly #baron: Baron | undefined;
  readonly #figures: Lamplighter[];
  readonly #moths = new Moths();
  readonly #cat: Cat;
  readonly #sparks = new ParticlePool(420);
  readonly #puffs = new PuffPool(150);
  readonly #spot = new LightBeam('#b9c8ff', { lamp: 0.5, spot: 2.4 });
  readonly #spotPool = lightPool('#c8d4ff', 3.2, 0);
  readonly #rim = new PointLight('#dfe4ff', 0, 13, 1.2);
  /**
   * The tower and the street are both given this very object, so a new brightness is written into
   * `value`.
   */
  readonly #windows: Windows = { value: 1.5 };
  /**
   * `#point` and `#way` are scratch vectors which the next user overwrites. What a delayed step
   * needs must be cloned first, as `#blowAt` does for its breath.
   */
  readonly #point = new Vector3();
  readonly #way = new Vector3();
  #heroes: readonly Someone[] = [];
  /** Figures on show. */
  #shown = 0;
  #mode: Mode = 'lobby';
  /**
   * The scene time after which the lobby shows its next bit of work. Infinity stops it.
   */
  #demoAt = 0;
  #demoStep = 0;
  /**
   * Seconds since the Baron took flight. Below 0 he isn't fleeing.
   */
  #fleesS = -1;

  /**
   * A model may be missing, so the Baron, the figures and the street are made only if theirs is
   * there. `lobby` has to come last, as it uses nearly everything made before it.
   */
  constructor({ models, pictures, options, ...stage }: Stage<LampCalls>) {
    super({ models, pictures, options, ...stage });
    this.#lamps = new Lamps(models.get('streetlamp'));
    this.#sky = new Sky(pictures.get(SKY_PICTURE), this.haze);
    this.#tower = new Tower(models.get('clocktower'), this.#windows);
    this.#cat = new Cat(models.get('cat'));
    const [baron, lamplighter, street] = ['baron', 'lamplighter', 'street'].map((name) => models.get(name));
    this.#baron = baron && new Baron(baron, models.get('bellows'));
    const count = lamplighter ? FIGURES[options.light ? 'light' : 'full'] : 0;
    this.#figures = range(0, count - 1).flatMap((index) => (lamplighter ? new Lamplighter(lamplighter, index) : []));
    if (street) this.world.add(shadowed(litWindows(street, this.#windows), false));
    this.#tower.position.set(-5.6, 0, -10.6);
    this.#tower.rotation.y = 0.22;
    this.#sign.position.set(5, 0, -10.2);
    this.#sign.rotation.y = -0.13;
    this.world.add(
      trees(),
      cobbles(!!options.light),
      this.#sky,
      this.#tower,
      this.#sign,
      this.#lamps,
      this.#cat,
      this.#moths,
    );
    this.world.add(this.#sparks, this.#puffs, this.#spot, this.#spotPool, this.#rim, ...this.#figures);
    if (this.#baron) this.world.add(this.#baron);
    if (options.light)
      for (const one of [...this.#figures, ...(this.#baron ? [this.#baron] : [])]) one.add(blobShadow(0.95, 0.8));
    this.#sky.hangOn(this.camera);
    // Three draws what hangs on a camera only if the camera itself is in the scene.
    this.world.add(this.camera);
    this.lobby();
  }

  // ---- States, without a show ----

  /** The set-up screen's: the Baron and the Lamplighters at work. */
  lobby(): void {
    // The reset goes first: it clears the clock, and with it what an earlier game still had
    // booked. All twenty lamps are then darkened before the lobby's own are lit, so none is left
    // over from that game.
    this.#reset('lobby');
    this.#sign.begin(USUAL_NEED);
    this.#cast(CREW.map((color) => ({ name: '', color })));
    this.#baron?.tag.show('', BARON);
    for (const position of range(0, PLACES - 1)) this.#lamps.set(position, DARK);
    for (const number of LOBBY_LAMPS) {
      this.#lamps.set(positionOf(number), LOBBY_SHIELDS.includes(number) ? SHIELD : LIT);
    }
    this.#sky.dawnT = this.#tower.hoursT = 0;
    this.#demoAt = this.t + 1.2;
    this.#demoStep = 0;
  }

  /** A game's people, and the lamps that they need. */
  play(heroes: readonly Someone[], baron: string, need: number): void {
    // Lamps, dawn and tower clock stay as they were: `setLamps` and `setClock` bring them up to
    // date. They should follow this call, since `setClock` moves the sky only in the mode set
    // here.
    this.#reset('play');
    this.#cast(heroes);
    this.#baron?.tag.show(baron, BARON);
    this.#sign.begin(need);
  }

  /** The lamp of number 1 stands first. */
  setLamps(lamps: readonly Lamp[]): void {
    // A list shorter than the ring leaves the other lamps as they are.
    for (const [place, lamp] of lamps.entries()) this.#lamps.set(positionOf(place + 1), lamp);
  }

  /**
   * Asking for the figure also dresses it as this hero, which matters where several share one.
   * With null nobody is active, and the Baron stays where he is.
   */
  turn(up: Up): void {
    const figure = typeof up === 'number' ? this.#figureFor(up) : undefined;
    for (const one of this.#figures) one.active = one === figure;
    const baron = this.#baron;
    if (!baron) return;
    // Whether he is active is asked again when the delay is over, so a Baron whose turn has come
    // back within 1.1 s is not sent home.
    baron.active = up === 'baron';
    // Where he blew he may hide a number.
    if (typeof up === 'number') this.later(STAYS_S, () => baron.active || this.#retire(baron));
  }

  /**
   * At home already, he need not move. Otherwise `hurryTo` answers the seconds he takes, and he
   * looks out on arrival unless his turn has begun meanwhile.
   */
  #retire(baron: Baron): void {
    if (baron.position.distanceTo(BARON_HOME) < 0.1) return;
    this.later(baron.hurryTo(BARON_HOME), () => baron.active || baron.lookOut());
  }

  /**
   * Ends whatever is going on, whichever state comes next. Clearing the clock drops the booked
   * steps, and the lines after it undo what such steps would have put right themselves, such as
   * the moths and the flight. The lamps' states are left to the caller.
   */
  #reset(mode: Mode): void {
    this.clock.clear();
    this.#mode = mode;
    this.#fleesS = -1;
    this.#lamps.hideNumbers(false);
    Object.assign(this.#sky, { blackoutT: 0, fogT: 0 });
    this.#baron?.reset();
    this.#moths.visible = false;
    this.#cat.sweepUp();
    this.camera.shake = 0;
  }

  /**
   * All heroes are kept, even those without a figure of their own, so that `#figureFor` can dress
   * one for them later. Five heroes and four figures show four; two heroes leave two figures
   * hidden.
   */
  #cast(heroes: readonly Someone[]): void {
    this.#heroes = heroes;
    this.#shown = Math.min(this.#figures.length, heroes.length);
    for (const [index, figure] of this.#figures.entries()) {
      figure.visible = index < this.#shown;
      const hero = heroes[index];
      if (!hero || !figure.visible) continue;
      figure.serve(hero);
      figure.enter(index, this.#shown);
    }
  }

  /** With more Lamplighters than figures, several share one. */
  #figureFor(hero: number): Lamplighter | undefined {
    // With four on show, hero 4 gets figure 0. The `Math.max` keeps an empty cast from dividing by
    // zero, which would give NaN as an index.
    const figure = this.#figures[hero % Math.max(1, this.#shown)];
    const someone = this.#heroes[hero];
    if (someone) figure?.serve(someone);
    return figure;
  }

  // ---- Moments. Each answers its length in ms. ----

  /** For a bull's further lamps the others lend a hand: `helper` counts them. */
  light(number: number, hero: number, shielded: boolean, land?: () => void, helper = 0): number {
    // Runs when the figure has reached the lamp, not when `light` is called. `land` comes last, so
    // the caller hears of it after the lamp has changed and the sounds have gone out.
    const works = (position: number) => {
      this.#lamps.set(position, shielded ? SHIELD : LIT, 1);
      this.#burst(position, SPARKS, 22);
      const head = this.#lamps.heads[position];
      if (head) this.#baron?.rageAt(head);
      this.cb('onSound', 'light');
      if (shielded) {
        this.#burst(position, CHIPS, 14);
        this.cb('onSound', 'shield');
      }
      land?.();
    };
    return this.#work(number, hero, works, helper);
  }

  shield(number: number, hero: number, land?: () => void): number {
    return this.#work(number, hero, (position) => {
      this.#lamps.set(position, SHIELD, 0.6);
      this.#burst(position, CHIPS, 20);
      this.cb('onSound', 'shield');
      land?.();
    });
  }

  /** Leaves the lamp dark. */
  sweep(number: number, hero: number, land?: () => void): number {
    return this.#work(number, hero, (position) => {
      this.#lamps.set(position, DARK);
      this.#puff(position, DUST, 10);
      this.cb('onSound', 'sweep');
      land?.();
    });
  }

  /**
   * Sends a figure to the lamp and answers the time until it lands plus 350 ms: 0.9 s of work
   * gives 1250. With four on show, hero 2 and helper 3 send figure 1, as (2 + 3) % 4 is 1; a
   * helper that is a multiple of those on show falls back to the hero's own figure. A number
   * without a position answers 0, and `works` never runs.
   */
  #work(number: number, hero: number, works: (position: number) => void, helper = 0): number {
    const position = positionOf(number);
    if (position < 0) return 0;
    const figure = helper % this.#shown ? this.#figures[(hero + helper) % this.#shown] : this.#figureFor(hero);
    // Without figures the lamp still changes and the caller is still told, after a tenth of a
    // second.
    if (!figure) {
      this.later(0.1, () => works(position));
      return 300;
    }
    return Math.round(1000 * figure.work(this.t, position, () => works(position)) + 350);
  }

  /** Blows at one lamp after another. `lands` is told of each by its place. */
  gust(steps: readonly GustStep[], lands?: (step: number) => void): number {
    // Without steps there is nothing to wait for: the answer is 0 and `lands` is never called.
    const [first] = steps;
    if (!first) return 0;
    const baron = this.#baron;
    // He runs once, to the first lamp, and blows at the others from there. The seconds he takes
    // push back everything booked below.
    const startS = baron?.hurryTo(ringPoint(angleAt(positionOf(first[0])), BARON_REACH)) ?? 0;
    for (const [step, [number, blow]] of steps.entries()) {
      const position = positionOf(number);
      const puffsAt = startS + GUST.everyS * step;
      this.later(puffsAt, () => {
        this.#blowAt(position);
        if (!step && steps.length > 2) this.camera.jolt(0.14);
      });
      // The lamp is struck before `lands` is told, so a caller finds it changed.
      this.later(puffsAt + GUST.reachesS, () => {
        this.#strike(position, blow);
        lands?.(step);
      });
    }
    // With no way to run, three steps end at 0.48 * 2 + 0.3 = 1.26 s, which answers 1610 ms. His
    // gloating lasts until 2.66 s and so goes on after the moment is over; it takes at least one
    // snuffed lamp to please him.
    const lastS = startS + GUST.everyS * (steps.length - 1) + GUST.reachesS;
    const pleased = steps.some(([, blow]) => blow === 'snuff');
    this.later(lastS + 0.15, () => {
      if (!baron) return;
      baron.lookOut();
      baron.gloats = pleased;
    });
    this.later(lastS + 1.4, () => {
      if (baron) baron.gloats = false;
    });
    return Math.round(1000 * lastS + 350);
  }

  #blowAt(position: number): void {
    const head = this.#lamps.heads[position];
    if (!head) return;
    this.#baron?.blowAt(head);
    const from = this.#baron?.nozzle(this.#point) ?? this.#point.set(0, 2, 0);
    // The length is read before `normalize` makes it 1. Divided by `reachesS` it gives a speed
    // that brings the wind to the lamp just as `#strike` is due: 6 units away need 20 a second.
    const way = this.#way.subVectors(head, from);
    const speed = way.length() / GUST.reachesS;
    this.#sparks.emit(from, 30, { ...WIND, speed, direction: way.normalize().clone() });
    // The breath follows the same timing: the puff at 0.4 of the way comes after 0.4 of the 0.3 s.
    for (const share of [0.15, 0.4, 0.65, 0.9]) {
      const at = from.clone().lerp(head, share);
      this.later(share * GUST.reachesS, () => this.#puffs.puff(at, 3, BREATH));
    }
    this.cb('onSound', 'puff');
  }

  /**
   * A blow that does nothing raises some dust and leaves before the sound. The others change the
   * lamp and then use their own name as the sound's. A crack leaves the lamp lit, without its
   * shield.
   */
  #strike(position: number, blow: Blow): void {
    if (blow === 'none') {
      this.#puff(position, DUST, 5);
      return;
    }
    if (blow === 'snuff') {
      this.#lamps.set(position, DARK);
      this.#puff(position, SMOKE, 9);
    } else if (blow === 'crack') {
      this.#lamps.set(position, LIT, 0.7);
      this.#burst(position, CHIPS, 26);
    } else {
      this.#lamps.set(position, WEB);
      this.#puff(position, DUST, 8);
    }
    this.cb('onSound', blow);
  }

  /** Knocks the glass off a lamp. */
  moth(number: number, land?: () => void): number {
    // A number without a lamp answers 0 and `land` is never called. Otherwise the glass breaks
    // after 0.7 s, and the moths are gone by the end of the 1100 ms.
    const position = positionOf(number);
    const head = this.#lamps.heads[position];
    if (!head) return 0;
    this.#moths.come(head, 0.35);
    this.cb('onSound', 'moths');
    this.later(0.7, () => {
      this.#strike(position, 'crack');
      land?.();
    });
    this.later(1.1, () => (this.#moths.visible = false));
    return 1100;
  }

  miss(who: 'baron' | number): number {
    const someone = who === 'baron' ? this.#baron : this.#figureFor(who);
    someone?.act('slump', 0.9);
    return 700;
  }

  /**
   * The sky brightens more slowly than the hands turn: halfway through, the hands are at 2.8 of
   * 5.6, but the dawn is at about 0.13 of 0.34. Only `play` lets the clock move the sky, so a call
   * during the dash doesn't darken it again. A total of 0 is taken as 1.
   */
  setClock(done: number, total: number): number {
    const share = done / Math.max(1, total);
    this.#tower.hoursT = 5.6 * share;
    this.#tower.pop = 1;
    if (this.#mode === 'play') this.#sky.dawnT = 0.34 * share ** 1.4;
    return 800;
  }

  fog(on: boolean): void {
    this.#sky.fogT = on ? 1 : 0;
  }

  dawnDash(): number {
    // The dash goes just past what `setClock` reaches, 0.42 against 0.34 for the sky and 5.75
    // against 5.6 for the hands, and stays short of the ending's 6. Lamps that burn are set to the
    // state they already have, so none changes. After 1.8 s only the mode goes back, not the sky.
    this.#mode = 'dash';
    this.#sky.dawnT = 0.42;
    this.#tower.hoursT = 5.75;
    this.#tower.pop = 1;
    for (const figure of this.#figures) figure.character.cheerT = 1.3;
    this.#baron?.act('slump', 1.6);
    for (const position of range(0, PLACES - 1)) {
      const lamp = this.#lamps.stateOf(position);
      if (burns(lamp)) this.#lamps.set(position, lamp, 0.6);
    }
    this.cb('onSound', 'dash');
    this.later(1.8, () => {
      if (this.#mode === 'dash') this.#mode = 'play';
    });
    return 1800;
  }

  /**
   * The clock is cleared before the ending books its own steps; later it would drop those too. The
   * sign is frozen before the lamps go out in `#blackout`, and the figures are freed before they
   * are told to slump or dance.
   */
  celebrate(winner: 'heroes' | 'baron'): number {
    this.clock.clear();
    this.turn(null);
    this.#sign.frozen = true;
    this.#sky.fogT = 0;
    this.#tower.hoursT = 6;
    for (const figure of this.#figures) figure.free();
    this.#lamps.hideNumbers(true);
    return winner === 'baron' ? this.#blackout() : this.#sunrise();
  }

  /** He has the square to himself, but for the cat. */
  #blackout(): number {
    // The lamps go out round the ring, the last at 0.25 + 0.07 * 19 = 1.58 s. Each is looked at
    // when its time comes, and a dark one is passed over without smoke. They are set directly and
    // not through `#strike`, so no sound of snuffing mixes with the cackle.
    this.#mode = 'black';
    Object.assign(this.#sky, { dawnT: 0.05, blackoutT: 1 });
    for (const position of range(0, PLACES - 1)) {
      this.later(0.25 + 0.07 * position, () => {
        if (!burns(this.#lamps.stateOf(position))) return;
        this.#lamps.set(position, DARK);
        this.#puff(position, SMOKE, 4);
      });
    }
    for (const figure of this.#figures) figure.act('slump');
    const baron = this.#baron;
    if (!baron) return ENDING_MS.black;
    baron.hurryTo(new Vector3(0, 0, 1.6));
    const { character } = baron;
    // Times count from the start of the ending, not from the act before. The cat sets off at 2.9
    // s, ahead of the fall at 3.7 s, and its path is taken from where the Baron stands at that
    // moment.
    const acts: readonly (readonly [atS: number, act: () => void])[] = [
      [
        0.8,
        () => {
          baron.dropBellows();
          baron.lookOut().act('six');
          baron.gloats = true;
          this.cb('onSound', 'cackle');
        },
      ],
      [1.9, () => Object.assign(baron.face(-3, 12).act('four'), { bowT: 1, gloats: false })],
      [2.8, () => Object.assign(baron.face(2, 20).act('six'), { bowT: 0, gloats: true })],
      [2.9, () => this.#cat.run(baron.position.z + 0.9)],
      [
        3.7,
        () => {
          baron.gloats = false;
          character.flailT = 0.8;
          character.fallT = 1;
          this.camera.jolt(0.3);
          this.#point.copy(baron.position).setY(1.2);
          this.#sparks.emit(this.#point, 30, STARS);
          this.cb('onSound', 'trip');
        },
      ],
      [4.7, () => baron.act('wave')],
    ];
    for (const [atS, act] of acts) this.later(atS, act);
    return ENDING_MS.black;
  }

  /** The sun comes up, and the moths have a word with him. */
  #sunrise(): number {
    this.#mode = 'sun';
    Object.assign(this.#sky, { dawnT: 1, blackoutT: 0 });
    this.#tower.pop = 1;
    this.cb('onSound', 'dawn');
    // Spreads the dancers evenly about the middle: four stand at -2.55, -0.85, 0.85 and 2.55.
    for (const [index, figure] of this.#figures.entries())
      figure.dance(DANCERS_APART * (index - (this.#shown - 1) / 2));
    const baron = this.#baron;
    if (!baron) return ENDING_MS.sun;
    baron.hurryTo(new Vector3(0, 0, 1.5));
    baron.rest = 'slump';
    this.later(1, () => {
      baron.dropBellows();
      baron.lookOut();
      baron.character.flailT = 1.5;
      this.#moths.come(baron.position);
      this.cb('onSound', 'moths');
    });
    // From here `#flee` moves him, frame by frame, until he is hidden at 6.2 s. The results may
    // come at 4.8 s, so the end of his flight can run behind them.
    this.later(2.2, () => {
      this.#fleesS = 0;
      baron.sizeT = this.#moths.size = 0.25;
    });
    this.later(6.2, () => {
      baron.visible = this.#moths.visible = false;
      this.#fleesS = -1;
    });
    return ENDING_MS.sun;
  }

  /**
   * An active Baron goes before an active Lamplighter. With nobody up, `thrower` is undefined.
   */
  override get sights() {
    return { thrower: this.#baron?.active ? this.#baron : this.#figures.find(({ active }) => active) };
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return {
      baron: this.#baron,
      figures: this.#figures,
      /** The lobby's people, who stop work for it. */
      pose: () => {
        // `lobby` sets the time of the next demonstration itself, so it must run before that time
        // is put out of reach.
        this.lobby();
        this.#demoAt = Number.POSITIVE_INFINITY;
        this.advance(1);
      },
      blowAt: (number: number) => this.#blowAt(positionOf(number)),
      snuff: (number: number) => this.#strike(positionOf(number), 'snuff'),
    };
  }

  // ---- Every frame ----

  protected animate(dt: number): void {
    // The order matters. The camera is aimed before the sky is handed it, the lamps are updated
    // before the sign gets their count, and `#flee` moves the Baron before he is shown and before
    // `#light` follows him.
    const { t } = this;
    if (this.#mode === 'lobby' && t > this.#demoAt) this.#demonstrate();
    this.#aim();
    const sky = this.#sky;
    sky.update(t, dt, this.camera, this.#lamps.sum, this.#mode === 'sun');
    // At night the windows stand at 1.5. A full blackout takes 35 percent off, which leaves 0.975,
    // and the dawn dims them further.
    this.#windows.value = (1.5 - 1.25 * smoothStep(1.3 * sky.dawn)) * (1 - 0.35 * sky.blackout);
    this.#lamps.update(t, dt, 1 - sky.fog, sky.dawn);
    // In fog the sign gets null instead of the count, so it doesn't give away what the fog hides.
    // A change of lead in the lobby makes neither sparks nor sound.
    const crossed = this.#sign.show(sky.fogT ? null : this.#lamps.lit);
    if (crossed && this.#mode !== 'lobby') this.#tip(crossed);
    this.#sign.update(dt, sky.dawn, sky.blackout);
    this.#tower.update(dt);
    this.#flee(dt);
    for (const figure of this.#figures) if (figure.visible) figure.show(t, dt);
    this.#baron?.show(t, dt);
    this.#moths.update(t, dt);
    this.#cat.update(dt);
    this.#light();
    if (this.#mode === 'sun' && happens(30, dt)) {
      this.#sparks.emit(this.#point.set(randomAround(8), 0.3, randomAround(6)), 1, EMBERS);
    }
    this.#sparks.step(dt);
    this.#puffs.step(dt);
  }

  #tip(way: 'ahead' | 'behind'): void {
    if (way === 'ahead') {
      this.#point.copy(this.#sign.position).setY(3.2).z += 0.8;
      this.#sparks.emit(this.#point, 40, { ...STARS, jitter: 4 });
    }
    this.cb('onSound', way);
  }

  #aim(): void {
    const [sway, elevation, distance, lookY] = VIEWS[this.#mode];
    const { camera } = this;
    // A squarer room has height to spare: from higher up the ring fills it.
    const upright = clamp((1.62 - camera.shape) * 26, 0, 22);
    // In a low, wide room the roofs may go behind the bars, but not the lamps.
    const low = clamp((camera.shape - 1.8) / 0.8, 0, 1);
    // The sway is a slow sine, about 35 s there and back. With a camera shape of 1.2, `upright`
    // adds 0.42 * 26, or about 11 degrees, and the view of `play` rises from 21 to 32. From 1.62
    // on it adds nothing, and `low` starts at 1.8, so the two never work together.
    const [turn, rise] = [sway * Math.sin(0.18 * this.t) * DEGREE, (elevation + upright) * DEGREE];
    const away = distance * lerp(1, LOW.distance, low);
    const y = lookY + LOW.lookY * low;
    const across = away * Math.cos(rise);
    camera.from(across * Math.sin(turn), y + away * Math.sin(rise), 1 + across * Math.cos(turn));
    camera.towards(0, y, 0.6);
  }

  #light(): void {
    const { blackout, dawn } = this.#sky;
    const baron = this.#baron;
    // The spotlight waits until the blackout has passed 0.3 and is full at 0.8. The rim light
    // grows with it from 16 to 66 at night, and a full dawn leaves a fifth of it.
    const share = this.#mode === 'black' ? smoothStep((blackout - 0.3) / 0.5) : 0;
    this.#spot.visible = this.#spotPool.visible = share > 0 && !!baron;
    this.#spot.strength.value = 0.4 * share;
    this.#spotPool.material.opacity = 0.6 * share;
    if (!baron) return;
    const { x, z } = baron.position;
    this.#spot.aim(this.#point.set(x, 12, z), this.#way.set(x, 0, z));
    this.#spotPool.position.set(x, 0.06, z);
    this.#rim.position.set(x + 0.8, 6, z + 3.5);
    this.#rim.intensity = (16 + 50 * share) * (1 - 0.8 * dawn);
  }

  /** Round and round the square, and off to the left. */
  #flee(dt: number): void {
    // For 2.6 s he chases a point that runs nearly twice round an oval, then one far to the left.
    // He covers at most 9 units a second: with 3 to go and a frame of 0.02 s, that is 0.18 / 3, or
    // 6 percent of the way. The 1 keeps him from overshooting, and the 0.01 from dividing by zero
    // on arrival. His flailing is set anew every frame, so it lasts as long as he runs.
    const baron = this.#baron;
    if (this.#fleesS < 0 || !baron) return;
    const s = (this.#fleesS += dt);
    const to =
      s < 2.6 ? this.#point.set(3.2 * Math.sin(4.6 * s), 0, 1 + 2.2 * Math.cos(4.6 * s)) : this.#point.set(-17, 0, 3);
    const { position, character } = baron;
    const way = this.#way.subVectors(to, position).setY(0);
    const step = Math.min(1, (9 * dt) / Math.max(0.01, way.length()));
    baron.face(to.x, to.z);
    position.addScaledVector(way, step);
    character.phase += 14 * dt;
    character.flailT = 0.2;
  }

  #demonstrate(): void {
    // Blowing and lighting take turns, and the counts keep the ring from going all dark or all
    // bright. He blows only while more than six bare lamps burn; otherwise one is lit, or two when
    // more than eight are dark. The lobby opens with ten bare and eight dark, so he begins.
    this.#demoAt = this.t + 2.6;
    const step = this.#demoStep++;
    const places = range(0, PLACES - 1);
    const bare = places.filter((position) => this.#lamps.stateOf(position) === LIT);
    const dark = places.filter((position) => !burns(this.#lamps.stateOf(position)));
    const anyOf = (from: readonly number[]) => from[Math.floor(luck() * from.length)] ?? 0;
    if (step % 2 === 0 && bare.length > 6) {
      const position = anyOf(bare);
      // The last position's neighbour is the first, as the lamps stand in a ring. A neighbour that
      // is dark or shielded is left out.
      const next = (position + 1) % PLACES;
      const blown = bare.includes(next) ? [position, next] : [position];
      this.gust(blown.map((at) => [numberAt(at), 'snuff'] as const));
    } else if (dark.length) {
      this.light(numberAt(anyOf(dark)), step, false);
      // The next step number picks another figure, if more than one is on show.
      if (dark.length > 8) this.light(numberAt(anyOf(dark)), step + 1, false);
    }
  }

  #burst(position: number, kind: ParticleKind, count: number): void {
    const head = this.#lamps.heads[position];
    if (head) this.#sparks.emit(this.#point.copy(head), count, kind);
  }

  #puff(position: number, kind: PuffKind, count: number): void {
    const head = this.#lamps.heads[position];
    if (head) this.#puffs.puff(this.#point.copy(head), count, kind);
  }
}

export const createBaron = (mount: HTMLElement, options: SceneOptions<LampCalls> = {}): Promise<LampScene> =>
  openScene(mount, options, SETTING, (stage) => new LampScene(stage));
