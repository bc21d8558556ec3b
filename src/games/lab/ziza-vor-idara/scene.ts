import { DoubleSide, type Group, MeshLambertMaterial, Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import { dartModel } from '../../scene/dart';
import { approach, happens, luck, randomAround } from '../../scene/easing';
import { fly } from '../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { placed } from '../../scene/shapes';
import { GOLDEN } from './logic';
import { Crate } from './scene/basket';
import { type Bush, Bushes } from './scene/bushes';
import { type Cast, chase, chaseS, endChase, planRun } from './scene/chase';
import { Effects } from './scene/effects';
import { Gardener, type Picker } from './scene/gardener';
import { Runner, Sitters } from './scene/geese';
import { daylight, ground, hedge, LILY_Y, lily, plates, water } from './scene/ground';
import { CAMERA, CRATE, HOME, PATH, PICKING, polar, SKY, SKY_PICTURE } from './scene/layout';

type OrchardCalls = {
  onDart: [];
  onRustle: [number: number, apples: number];
  /** One more apple lands in the basket. */
  onApple: [count: number];
  onGolden: [number: number];
  onFeather: [number: number];
  onWindfall: [number: number];
  onHonk: [number?: number];
  onFlap: [];
  onSplash: [kind: 'bull' | 'outer'];
  onSpotted: [number: number];
  onMiss: [];
  onFullBasket: [];
  onBank: [total: number];
  onTurn: [seat: number];
  onRound: [];
  onWin: [seat: number];
};

export type Seat = Picker & { total: number };

/** Where everybody and everything is, for a scene that goes there at once. */
export interface Standing {
  turn: number;
  basket: number;
  picked: Readonly<Record<number, number>>;
  feathers: readonly number[];
  revealed: readonly number[];
}

const SETTING: Setting = {
  base: './ziza-vor-idara-assets/',
  models: ['apple-bush', 'gardener', 'goose'],
  pictures: [SKY_PICTURE],
  exposure: 1.08,
  haze: SKY,
  fog: { near: 24, far: 60 },
  lens: { fov: 35, near: 0.1, far: 300, rate: 1.5, minAspect: 1.5, minUprightAspect: 1.62 },
};

type View = 'play' | 'chase' | 'win' | 'lobby';
type Aim = readonly [from: Vector3, look: Vector3, fov?: number];
const VIEWS: Record<View, Aim> = {
  play: [CAMERA, new Vector3(0, 0.3, 1), 33],
  // The numbers can wait.
  chase: [new Vector3(0, 8, 11.6), new Vector3(0, 0.8, 0.4), 28],
  win: [new Vector3(0.5, 6.6, 8.9), new Vector3(0.45, 0.8, 2.7)],
  lobby: [new Vector3(0, 6.2, 13.6), new Vector3(0, 0.6, -0.4)],
};
/** From further above the orchard is rounder, and fills a picture that is higher than wide. */
const UPRIGHT_VIEWS: Partial<Record<View, Aim>> = {
  play: [new Vector3(0, 11.6, 9.2), new Vector3(0, 0.4, 0.6), 32],
  chase: [new Vector3(0, 11, 9.2), new Vector3(0, 0.5, 0.3), 28],
};
/** On a phone on its side the height is short: seen from further down the orchard is flatter, and so larger. */
const LOW_ROOM = 2.8;
const LOW_VIEW: Aim = [new Vector3(0, 8.2, 13.3), new Vector3(0, 0.3, 1.6), 25.5];
const DART = { flightS: 0.42, from: new Vector3(1.2, 6.5, 11.5) };
const BANKING = 'bank';
const LEAST_WALK_S = 0.45;
const CRATE_SIZE = 1.25;
const LOBBY = { firstBeatS: 2.5, beatS: 4.2, strollS: 6, lapS: 4.2, peekS: 1.6, apples: 6 };
const NOBODY: Seat = { name: '', color: '#ff4b3e', wellies: true, total: 0 };

const ms = (seconds: number): number => Math.round(1000 * seconds);

/** Twenty bushes round a pond, one gardener and one goose. */
export class OrchardScene extends GameScene<OrchardCalls> {
  readonly #cast: Cast;
  readonly #crate = new Crate();
  readonly #crateTop: Vector3;
  readonly #lily = lily();
  readonly #basketTop = new Vector3();
  readonly #flights = new MeshLambertMaterial({ side: DoubleSide });
  readonly #darts = [0, 1, 2].map(() => dartModel(this.#flights));
  #thrown = 0;
  #players: readonly Seat[] = [NOBODY];
  #totals: number[] = [];
  #seat = 0;
  #mode: 'play' | 'lobby' = 'play';
  #view: View = 'play';
  #won = false;
  /** Counts what a visit has brought home, until that has been done. */
  #banking: (() => void) | undefined;
  #lobby = { t: 0, next: 0, beats: 0 };

  constructor(stage: Stage<OrchardCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    const model = (name: string) => {
      const found = models.get(name);
      // Without any one of them, the 2D view is the better game.
      if (!found) throw new Error(`The orchard has no ${name}`);
      return found;
    };
    const bushes = new Bushes(model('apple-bush'));
    const runner = new Runner(model('goose'));
    const sitters = new Sitters(model('goose'));
    const gardener = new Gardener(model('gardener'));
    const effects = new Effects(this.clock, !!options.light);
    this.#cast = { clock: this.clock, bushes, effects, gardener, runner, sitters };
    this.#crateTop = polar(CRATE.angle, CRATE.radius, 0.8);
    placed(this.#crate, this.#crateTop.x, 0, this.#crateTop.z, 0.1);
    for (const dart of this.#darts) dart.scale.setScalar(1.5);
    const trees = hedge(pictures.get(SKY_PICTURE));
    if (trees) this.world.add(trees);
    this.world.add(...daylight(), ...ground(), water(), plates(bushes.width), bushes, sitters);
    this.world.add(gardener, runner, effects, this.#crate, this.#lily, ...this.#darts);
    this.lobby();
  }

  setPlayers(players: readonly Seat[]): void {
    this.#players = players;
    this.#totals = players.map(({ total }) => total);
  }

  lobby(): void {
    this.#clear('lobby');
    this.#dress(0);
    this.#crate.visible = false;
    const { gardener } = this.#cast;
    gardener.basket.load = LOBBY.apples;
    gardener.stand(0.9 * Math.PI);
    this.#lobby = { t: 0, next: LOBBY.firstBeatS, beats: 0 };
  }

  play(): void {
    this.#clear('play');
    this.#dress(0);
  }

  /** Straight there, without a sound. */
  set({ turn, basket, picked, feathers, revealed }: Standing): void {
    this.#clear('play');
    this.#dress(turn);
    const { bushes, gardener, sitters } = this.#cast;
    for (const [number, apples] of Object.entries(picked)) {
      for (const bush of this.#bushes([Number(number)])) bushes.pick(bush, apples, true);
    }
    for (const bush of this.#bushes(feathers)) bushes.hangFeather(bush, true);
    for (const bush of this.#bushes(revealed)) sitters.seat(bush, 1);
    gardener.basket.load = basket;
  }

  newRound(): number {
    this.#banking?.();
    endChase(this.#cast);
    this.clock.clear();
    const { bushes, effects, gardener, sitters } = this.#cast;
    const touched = bushes.all.some(({ look, taken }) => look !== 'full' || taken);
    this.#won = false;
    this.#view = 'play';
    gardener.act('catch');
    sitters.sink();
    this.later(0.8, () => sitters.leave());
    for (const [index, bush] of bushes.all.entries()) {
      const { at, look, feather } = bush;
      if (feather) effects.feathers(at.x, 1.6, at.z, 3);
      bushes.strip(bush);
      this.later(0.15 + 0.04 * index, () => {
        bushes.refill(bush);
        bushes.rustle(bush, 0.3, 2);
        if (look === 'full') return;
        bush.pop = 0.25;
        effects.leaves(at.x, 1, at.z, 5, 0.6);
      });
    }
    this.#hideDarts();
    this.cb('onRound');
    return touched ? 1200 : 1000;
  }

  turn(seat: number, { total }: { total: number }): number {
    this.#banking?.();
    const { gardener, effects } = this.#cast;
    this.#hideDarts();
    Object.assign(gardener.character, { flailT: 0, cheerT: 0, act: 'catch' });
    const walk = gardener.goTo(HOME, PATH, 1.2);
    this.later(walk, () => {
      const { x, z } = gardener.at;
      effects.leaves(x, 0.6, z, 22);
      this.#totals[seat] = total;
      this.#dress(seat);
      gardener.character.cheerT = 0.5;
      gardener.faceCamera();
      gardener.act('wave');
      this.cb('onTurn', seat);
    });
    this.later(walk + 1.3, () => gardener.endAct('wave'));
    return ms(walk + 1);
  }

  pick(number: number, apples: number, { feather, basket }: { feather: boolean; basket: number }): number {
    const { bushes, gardener, effects } = this.#cast;
    const bush = bushes.of(number);
    if (!bush) return 0;
    const { at } = bush;
    const golden = apples >= GOLDEN;
    const there = this.#goPick(bush);
    this.later(there + 0.05, () => {
      bushes.rustle(bush, 0.9, 2.6);
      effects.leaves(at.x, 1, at.z, 16);
      this.cb('onRustle', number, apples);
    });
    this.later(there + 0.35, () => {
      bushes.pick(bush, apples);
      gardener.act('catch');
      if (!golden) return;
      effects.sparkle(at.x, 1.1, at.z, 40, '#ffe27a', 1);
      this.cb('onGolden', number);
    });
    const hanging = () =>
      new Vector3(0.97 * at.x + randomAround(0.25), 1.16 + randomAround(0.15), 0.97 * at.z + randomAround(0.25));
    let end = this.#collect(apples, basket, { delayS: there + 0.35, gapS: 0.2, seconds: 0.42, height: 0.6 }, hanging);
    if (golden) {
      this.later(end, () => gardener.act('pump'));
      this.later(end + 1, () => gardener.endAct('pump'));
      end += 1;
    }
    if (feather) {
      this.later(end, () => {
        bushes.hangFeather(bush);
        effects.feathers(at.x, 1.4, at.z, 4);
        gardener.act('look');
        this.cb('onFeather', number);
      });
      this.later(end + 1.1, () => gardener.endAct('look'));
      end += 1.1;
    }
    return ms(end);
  }

  windfall(number: number, { basket }: { basket: number }): number {
    const { bushes, gardener, effects } = this.#cast;
    const bush = bushes.of(number);
    if (!bush) return 0;
    const { at } = bush;
    const there = this.#goPick(bush);
    this.later(there, () => {
      bushes.rustle(bush, 0.5, 2.4);
      effects.leaves(at.x, 0.9, at.z, 6);
    });
    const lands = () => {
      gardener.basket.load = basket;
      gardener.act('catch');
      this.cb('onWindfall', number);
    };
    const fallen = new Vector3(0.96 * at.x, 0.25, 0.96 * at.z);
    this.later(there + 0.3, () => effects.apple(fallen, this.#basketTop, 0.45, 0.9, lands));
    return ms(there + 1);
  }

  goosed(number: number, { keep }: { keep: number }): number {
    const { bushes, gardener } = this.#cast;
    const bush = bushes.of(number);
    if (!bush) return 0;
    const there = this.#goPick(bush);
    const starts = there + 0.45;
    const end = starts + chaseS(planRun(bush.angle, bush.angle));
    this.later(there, () => bushes.rustle(bush, 0.7, 4));
    this.later(starts, () => {
      gardener.act('catch');
      this.#view = 'chase';
      this.camera.jolt(0.22);
      chase(this.#cast, bush, { keep, honks: () => this.cb('onHonk', number), flaps: () => this.cb('onFlap') });
    });
    this.later(end - 0.6, () => {
      this.#view = 'play';
      gardener.act('slump');
      gardener.faceCamera();
    });
    this.later(end + 1.2, () => gardener.endAct('slump'));
    return ms(end + 0.6);
  }

  bull(kind: 'bull' | 'outer', found: { reveal: readonly number[]; apples: number; basket: number }): number {
    const { bushes, gardener, effects, sitters } = this.#cast;
    const bullseye = kind === 'bull';
    const at = polar(randomAround(Math.PI), bullseye ? 0 : 1.2 + 0.4 * luck(), 0.1);
    this.#throw(at);
    gardener.face(at.x, at.z);
    this.later(DART.flightS, () => {
      effects.splash(at.x, at.z, bullseye ? 34 : 20);
      if (bullseye) {
        effects.sparkle(0, 0.3, 0, 30, '#fff1c4');
        this.#lily.position.y = LILY_Y - 0.1;
      }
      this.cb('onSplash', kind);
    });
    const flight = { delayS: 0.6, gapS: 0.16, seconds: 0.55, height: 1.5 };
    const end = this.#collect(found.apples, found.basket, flight, () => at) + 0.1;
    const spotted = this.#bushes(found.reveal);
    this.later(end, () => gardener.act(spotted.length ? 'look' : 'clap'));
    for (const [index, bush] of spotted.entries()) {
      this.later(end + 0.75 * index, () => {
        if (bush.taken) return;
        sitters.seat(bush);
        bushes.rustle(bush, 0.4, 2);
        effects.leaves(bush.at.x, 1.2, bush.at.z, 6, 0.5);
        this.cb('onSpotted', bush.number);
      });
    }
    const last = end + (spotted.length ? 0.75 * spotted.length + 0.5 : 0.4);
    this.later(last, () => gardener.act('catch'));
    return ms(last);
  }

  miss(): number {
    const { gardener, effects } = this.#cast;
    const at = polar(HOME + randomAround(0.9), 6.6 + 0.5 * luck(), 0.05);
    this.#throw(at);
    gardener.face(at.x, at.z);
    this.later(DART.flightS, () => {
      effects.leaves(at.x, 0.1, at.z, 8, 0.6);
      gardener.act('slump');
      this.cb('onMiss');
    });
    this.later(1.2, () => {
      gardener.endAct('slump');
      gardener.faceCamera();
    });
    return 1300;
  }

  fullBasket({ basket }: { basket: number }): number {
    const { gardener, effects } = this.#cast;
    const { x, z } = gardener.at;
    gardener.faceCamera();
    gardener.character.cheerT = 1.3;
    effects.sparkle(x, 1.5, z, 30, '#d9ff9a');
    effects.leaves(x, 1, z, 16);
    this.cb('onFullBasket');
    const above = new Vector3(x, 4.2, z);
    const falls = { delayS: 0.2, gapS: 0.2, seconds: 0.5, height: 0 };
    this.#collect(basket - gardener.basket.load, basket, falls, () => above);
    return 1600;
  }

  bank(total: number): number {
    const { gardener, effects } = this.#cast;
    const { basket } = gardener;
    const seat = this.#seat;
    const apples = Math.min(24, basket.load);
    const walk = gardener.goTo(HOME, PATH, 1.3);
    const counted = walk + 0.55 + 0.07 * apples + 0.4;
    const at = (seconds: number, step: () => void) => this.clock.later(seconds, step, BANKING);
    // The next thrower may be up before the last apple has landed, and must not be given the count.
    this.#banking = () => {
      this.#banking = undefined;
      this.clock.clear(BANKING);
      gardener.tip = basket.load = 0;
      this.#totals[seat] = this.#crate.total = total;
      this.cb('onBank', total);
    };
    at(walk, () => gardener.face(this.#crateTop.x, this.#crateTop.z));
    const tips = (share: number) => (gardener.tip = -1.1 * share);
    this.clock.tween({ tag: BANKING, delayS: walk + 0.25, seconds: 0.35, step: tips });
    for (let apple = 0; apple < apples; apple++) {
      at(walk + 0.55 + 0.07 * apple, () => {
        basket.load--;
        effects.apple(this.#basketTop, this.#crateTop, 0.4, 0.5);
      });
    }
    at(counted, () => {
      this.#banking?.();
      effects.sparkle(this.#crateTop.x, 1, this.#crateTop.z, 14);
      gardener.act('clap');
      this.clock.tween({
        seconds: 0.35,
        step: (share) => this.#crate.scale.setScalar(CRATE_SIZE + 0.13 * (1 - share)),
      });
    });
    this.later(counted + 1, () => gardener.endAct('clap'));
    return ms(counted + 1);
  }

  celebrate({ player, total }: { player: number; total: number }): number {
    const { gardener, runner, effects } = this.#cast;
    this.#clear('play');
    this.#totals[player] = total;
    this.#dress(player);
    this.#crate.fill();
    this.#won = true;
    this.#view = 'win';
    gardener.basket.visible = false;
    gardener.character.party = true;
    const beside = polar(HOME + 0.36, PATH + 0.1);
    runner.visible = runner.running = true;
    runner.position.set(beside.x - 3, 0, beside.z - 2);
    fly(this.clock, runner, { to: beside, seconds: 1.4, delayS: 0.3, lands: () => (runner.running = false) });
    for (const atS of [2, 3.6, 5.2, 6.8]) {
      this.later(atS, () => {
        runner.honk = runner.flap = 1;
        effects.feathers(runner.position.x, 1.2, runner.position.z, 4);
        this.cb('onHonk');
      });
    }
    effects.sparkle(gardener.at.x, 1.4, gardener.at.z, 40, '#fff1c4', 1.2);
    this.cb('onWin', player);
    return 6000;
  }

  protected animate(dt: number): void {
    const { t } = this;
    const { bushes, gardener, runner, sitters, effects } = this.#cast;
    const lobby = this.#mode === 'lobby';
    if (lobby) this.#stroll(dt);
    gardener.update(dt, t);
    gardener.character.ring.visible = !lobby;
    this.#basketTop.copy(gardener.basket.position).y += 0.3;
    if (this.#won) {
      runner.face(gardener.at);
      if (happens(22, dt)) effects.rain();
    }
    runner.update(dt, t);
    sitters.update(dt, t);
    bushes.update(dt, t);
    this.#crate.update(dt);
    this.#lily.rotation.y = 0.15 * Math.sin(0.3 * t);
    this.#lily.position.y = approach(this.#lily.position.y, LILY_Y, 5, dt);
    if (happens(8, dt)) this.#glitter();
    effects.update(dt);
    const [from, look, fov] = this.#shot();
    const drift = lobby ? 1 : 0.25;
    this.camera.from(from.x + 0.5 * drift * Math.sin(0.11 * t), from.y + 0.12 * drift * Math.sin(0.17 * t), from.z);
    this.camera.towards(look.x, look.y, look.z, fov);
  }

  #shot(): Aim {
    if (this.#view === 'play' && this.camera.shape > LOW_ROOM) return LOW_VIEW;
    return (this.camera.upright && UPRIGHT_VIEWS[this.#view]) || VIEWS[this.#view];
  }

  /** Nobody hears the lobby. */
  protected override cb<Name extends keyof OrchardCalls>(name: Name, ...args: OrchardCalls[Name]): void {
    if (this.#mode === 'play') super.cb(name, ...args);
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { ...this.#cast, rest: () => (this.#lobby.next = Number.POSITIVE_INFINITY) };
  }

  /** Over a golden bush. */
  #glitter(): void {
    const { bushes, effects } = this.#cast;
    const golden = bushes.all.find(({ look }) => look === 'gold');
    if (golden) effects.sparkle(golden.at.x, 1, golden.at.z, 1, '#ffe27a', 0.8);
  }

  #bushes(numbers: readonly number[]): Bush[] {
    return numbers.flatMap((number) => this.#cast.bushes.of(number) ?? []);
  }

  /** Drops all that is under way, and every apple goes back to its bush. */
  #clear(mode: 'play' | 'lobby'): void {
    const { bushes, gardener, runner, sitters, effects } = this.#cast;
    this.clock.clear();
    this.#mode = this.#view = mode;
    this.#won = false;
    this.#banking = undefined;
    sitters.leave();
    bushes.reset();
    effects.sweepUp();
    runner.visible = runner.running = false;
    runner.scale.setScalar(1);
    gardener.rest();
    gardener.stand();
    gardener.basket.visible = this.#crate.visible = true;
    this.#crate.scale.setScalar(CRATE_SIZE);
    this.#hideDarts();
    this.camera.shake = 0;
  }

  #dress(seat: number): void {
    this.#seat = clamp(seat, 0, this.#players.length - 1);
    const player = this.#players[this.#seat] ?? NOBODY;
    const { gardener } = this.#cast;
    gardener.wear(player);
    gardener.basket.load = 0;
    this.#flights.color.set(player.color);
    this.#crate.belongTo(player, this.#totals[this.#seat] ?? 0);
  }

  #hideDarts(): void {
    this.#thrown = 0;
    for (const dart of this.#darts) dart.visible = false;
  }

  #throw(at: Vector3): void {
    const dart = this.#darts[this.#thrown++ % this.#darts.length] as Group;
    dart.visible = true;
    dart.position.copy(DART.from).x += 0.3 * at.x;
    fly(this.clock, dart, { to: at, seconds: DART.flightS, height: 0.8, nosed: true });
    this.cb('onDart');
  }

  /** A dart into the bush, and the gardener after it. Answers when the picking can start. */
  #goPick({ angle, at }: Bush): number {
    const { gardener } = this.#cast;
    this.#throw(new Vector3(0.97 * at.x, 1.12, 0.97 * at.z + 0.42));
    const there = Math.max(LEAST_WALK_S, gardener.goTo(angle, PICKING, 1.3));
    this.later(there, () => {
      gardener.face(at.x, at.z);
      gardener.act('look');
    });
    return there;
  }

  /** Apples into the basket, one after another. Answers when all are in. */
  #collect(
    apples: number,
    basket: number,
    { delayS, gapS, seconds, height }: { delayS: number; gapS: number; seconds: number; height: number },
    from: () => Vector3,
  ): number {
    const { gardener, effects } = this.#cast;
    for (let apple = 1; apple <= apples; apple++) {
      const lands = () => {
        gardener.basket.load = Math.min(basket, gardener.basket.load + 1);
        this.cb('onApple', apple);
      };
      this.later(delayS + gapS * (apple - 1), () => effects.apple(from(), this.#basketTop, seconds, height, lands));
    }
    const end = delayS + gapS * apples + 0.5;
    this.later(end, () => (gardener.basket.load = basket));
    return end;
  }

  /** Behind the setup screen: a picker on tiptoe, bushes that stir, and now and then the reason why. */
  #stroll(dt: number): void {
    const { bushes, effects, gardener, runner, sitters } = this.#cast;
    const lobby = this.#lobby;
    const hunted = runner.visible;
    lobby.t += dt;
    if (!gardener.walking && !hunted) {
      Object.assign(gardener.character, { bT: 0.3, style: 'shimmy' });
      gardener.stroll(-0.55 * Math.PI, LOBBY.strollS);
    }
    if (happens(0.4, dt)) effects.driftingFeather();
    const any = bushes.all[Math.floor(luck() * bushes.all.length)] as Bush;
    if (happens(0.6, dt)) bushes.rustle(any, 0.25, 1.4);
    if (lobby.t < lobby.next) return;
    lobby.next = lobby.t + LOBBY.beatS;
    if (++lobby.beats % 3 === 0 && !hunted) {
      const ahead = Math.round(((gardener.angle - 0.9) * 10) / Math.PI) % 20;
      gardener.halt();
      Object.assign(gardener.character, { bT: 0, style: 'walk' });
      gardener.basket.load = LOBBY.apples;
      const options = { keep: 0, lobby: true, lapS: LOBBY.lapS, honks() {}, flaps() {} };
      lobby.next = lobby.t + 1.5 + chase(this.#cast, bushes.all.at(ahead) as Bush, options);
    } else if (!any.taken && any.at.distanceTo(gardener.at) > 2.5) {
      sitters.seat(any);
      this.later(LOBBY.peekS, () => sitters.sink(any));
      this.later(LOBBY.peekS + 0.9, () => sitters.leave(any));
    }
  }
}

export const createGoose = (mount: HTMLElement, options: SceneOptions<OrchardCalls> = {}): Promise<OrchardScene> =>
  openScene(mount, options, SETTING, (stage: Stage<OrchardCalls>) => new OrchardScene(stage));
