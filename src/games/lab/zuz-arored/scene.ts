/*
 * Shows the game as moving trains, signals and figures, one moment at a time. setPlayers, lobby,
 * restore and celebrate first reset whatever was under way; the other moments build on the active
 * seat and the current line. Each moment starts its motion, puts its later parts on the clock and
 * answers its length in milliseconds, so that a caller can time the next. animate then moves
 * everything on frame by frame. The lamps follow the `signal` callback, while the trains follow
 * #line, which may lag behind it.
 */
import { Vector3 } from 'three';
import { range } from '../../../common/numbers';
import { happens } from '../../scene/easing';
import { RisingFigures } from '../../scene/figures';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { LightBeam } from '../../scene/glow';
import { HAZE, STOP } from './scene/layout';
import { Moor, night } from './scene/moor';
import { Sheep } from './scene/sheep';
import { SignalBox } from './scene/signal-box';
import { Signals } from './scene/signals';
import { PUFFS, SPARKS, Steam } from './scene/steam';
import { Tracks } from './scene/tracks';
import { Train } from './scene/train';
import type { Line, Shot } from './state';
import { AMBER, COLORS, RED, TRACKS } from './view';

/**
 * The calls tell the caller when something happens in the scene. A surge passes the mile counted
 * from 0, and a whistle passes true when the treble was also a clean switch.
 */
type JunctionCalls = {
  onAllClear: [line: Line];
  onPoints: [line: Line];
  onSurge: [mile: number];
  onClean: [];
  onWhistle: [long: boolean];
  onStale: [];
  onBell: [];
  onFlare: [];
  onDepart: [];
  onChime: [];
};

/** What a player's engine looks like. */
interface Crew {
  names: readonly string[];
  miles: readonly number[];
}

interface Standing {
  /** Null when nobody throws. */
  active: number | null;
  line: Line;
  /** A line that is closed, for the sheep. */
  closed: Line;
  /**
   * Can be below 0, when a stale throw took a mile won in an earlier section; restore then leaves
   * the train at its stop.
   */
  sectionMiles: number;
  miles: readonly number[];
}

const SKY_PICTURE = 'backdrop.webp';
const SETTING: Setting = {
  base: './zuz-arored-assets/',
  models: ['engine', 'gantry', 'signalbox', 'sheep', 'signaller', 'driver'],
  pictures: [SKY_PICTURE],
  exposure: 1.05,
  haze: HAZE,
  fog: { near: 40, far: 150 },
  lens: { fov: 40, near: 0.3, far: 400, rate: 2.2, minAspect: 1.5, minUprightAspect: 0.92 },
};
/**
 * How far one mile moves a train. dart and restore share it, so a restored train stands where its
 * darts had brought it: 3 miles are 0.9 past the stop.
 */
const CREEP = 0.3;
/**
 * Seconds between two surges. The length that dart answers counts 320 ms a mile and has to agree
 * with this.
 */
const MILE_S = 0.32;
const COMES_FROM = STOP + 34;
/** No stale throw pushes it back further. */
const FURTHEST = STOP + 2;
const STROBE_S = 1.3;
/** Where the trains line up at the end, the winner first. */
const PODIUM: readonly (Line | null)[] = [20, 19, 18, null];
const GREY = '#c3c8dc';
const FINAL_FOV = 27;
/** So much wider than high, as on a phone on its side. */
const LOW_ROOM = 2.6;

/** A junction on the moor by night: three lines under a signal gantry, and an engine for each player. */
export class JunctionScene extends GameScene<JunctionCalls> {
  /** The line that shows green: always the newest, however far the trains have got. */
  signal: () => Line | null = () => null;
  readonly #models: Stage<JunctionCalls>['models'];
  readonly #steam: Steam;
  readonly #moor: Moor;
  readonly #tracks = new Tracks();
  readonly #signals: Signals;
  readonly #box: SignalBox;
  readonly #sheep: Sheep;
  readonly #figures = new RisingFigures(4);
  readonly #beam = new LightBeam('#ffedb8', { lamp: 0.16, spot: 2.1 });
  /**
   * Indexed by seat, as #active and the order given to celebrate are.
   */
  #trains: Train[] = [];
  /**
   * Keeps everybody's miles, so that a section can change one seat's figure and show them all
   * again.
   */
  #crew: Crew = { names: [], miles: [] };
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  #active: number | null = null;
  #line: Line = 20;
  /**
   * The line that was green before the current one; a stale throw flashes its lamp.
   */
  #closed: Line = 18;
  /** Seconds left of the view along a train that leaves. */
  #departureS = 0;

  constructor(stage: Stage<JunctionCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    const light = !!options.light;
    this.#models = models;
    this.#steam = new Steam(light);
    this.#moor = new Moor(pictures.get(SKY_PICTURE));
    this.#signals = new Signals(models.get('gantry'), light);
    this.#box = new SignalBox(models, this.#steam);
    this.#sheep = new Sheep(models.get('sheep'), this.clock);
    this.#beam.strength.value = 0.05;
    this.world.add(...night(), this.#moor, this.#tracks, this.#signals, this.#box, this.#sheep);
    this.world.add(this.#steam, this.#figures, this.#beam);
    this.setPlayers({ names: COLORS.map(() => 'MAIL'), miles: [] });
    this.lobby();
  }

  override get sights() {
    return { engine: this.#train?.visible ? this.#train : undefined };
  }

  // ---- Setters ----

  setPlayers({ names, miles }: Crew): void {
    // The reset comes first because steps waiting on the clock may still hold the trains that are
    // about to be discarded.
    this.#reset('lobby', null);
    for (const train of this.#trains) discard(train);
    this.#crew = { names, miles };
    this.#trains = names.map((name, seat) => {
      const train = new Train(seat, COLORS[seat % COLORS.length] ?? COLORS[0], name, this.#models, this.#steam);
      train.show(miles[seat] ?? 0);
      return train;
    });
    this.world.add(...this.#trains);
  }

  lobby(): void {
    this.#reset('lobby', null);
    for (const train of this.#trains) train.hide();
    this.#trains[0]?.run(20, STOP + 0.4);
    this.#trains[0]?.act('wave');
    this.#sheep.stand(18);
    this.#box.act('wave');
  }

  /** The junction as a state has it, with nothing moving and nothing heard. */
  restore({ active, line, closed, sectionMiles, miles }: Standing): void {
    this.#reset('play', active);
    this.#line = line;
    this.#closed = closed;
    this.#show(miles);
    for (const train of this.#trains) train.hide();
    const at = STOP - CREEP * Math.max(0, sectionMiles);
    if (active !== null) this.#trains[active]?.run(line, at);
    this.#layOutSiding(true);
    this.#sheep.stand(closed);
    // The camera is given its aim before it snaps, so that it jumps to the view of this state and
    // not of the one before.
    this.#aim(this.t);
    this.camera.snap();
  }

  // ---- Moments: each answers its length in ms ----

  startSection(seat: number, line: Line, miles: number): number {
    // Has to be read before mode and seat are overwritten below. Only on coming from the lobby do
    // the waiting engines take their places at once.
    const first = this.#active === null && this.#mode === 'lobby';
    // Drops what is left of the last section, above all the delayed step of endSection, which
    // would set the new player's seat back to null.
    this.clock.clear();
    this.#mode = 'play';
    this.#departureS = 0;
    this.#active = seat;
    this.#line = line;
    this.#show(this.#crew.miles.map((each, at) => (at === seat ? miles : each)));
    // A train that still stands on the line would be in the way of the one coming in.
    for (const train of this.#trains) if (train.seat !== seat && train.place === 'line') train.hide();
    const train = this.#trains[seat];
    train?.run(line, COMES_FROM, STOP, -14);
    train?.act('wave', 1.6);
    this.#layOutSiding(first);
    this.#keepClear(line, false);
    this.#box.act('wave', 1.6);
    this.later(0.05, () => this.cb('onAllClear', line));
    return 1800;
  }

  /** The train takes the points to the line that has just opened. */
  setSignal(line: Line): number {
    // The signal often stays the same between darts, and then nothing moves and no time is taken.
    if (line === this.#line) return 0;
    // The old line must be saved before it is overwritten: #keepClear sends the sheep there, and a
    // stale throw warns with its lamp.
    this.#closed = this.#line;
    this.#line = line;
    this.cb('onPoints', line);
    this.#signals.flashUp(line);
    const train = this.#train;
    if (!train) return 300;
    train.switchTo(line);
    this.#keepClear(line, true);
    return 1050;
  }

  /**
   * The order of the cases matters. A bell brings no miles, and a stale throw may cost none, so
   * both have to be caught before the plain miss. Without an active train the answer is 0.
   */
  dart({ miles, clean, treble, stale, bell }: Pick<Shot, 'miles' | 'clean' | 'treble' | 'stale' | 'bell'>): number {
    const train = this.#train;
    if (!train) return 0;
    if (bell) {
      this.#box.ring();
      train.act('look', 1.2);
      this.cb('onBell');
      return this.#tell(train, 'BELL', AMBER, 1100);
    }
    if (stale) return this.#runStale(train, miles);
    if (miles <= 0) {
      train.act('slump', 1);
      this.#steam.puff(PUFFS.idle, 5, train.chimney);
      return this.#tell(train, '0', GREY, 600);
    }
    // Two miles surge at 0 and 0.32 s. The steps wait on the clock, so a reset stops those that
    // have not run.
    for (const mile of range(0, miles - 1)) {
      this.later(MILE_S * mile, () => {
        train.target -= CREEP;
        train.speed -= 3.2;
        this.#steam.puff(PUFFS.chuff, 4, train.chimney);
        this.cb('onSurge', mile);
      });
    }
    if (clean) {
      this.#signals.flashUp(this.#line);
      this.later(0.1, () => {
        train.speed -= 3;
        this.#steam.spark(SPARKS.lamp, 24, train.chimney);
        this.cb('onClean');
      });
    }
    if (treble) {
      train.plumeS = clean ? 2.4 : 1.4;
      if (clean) train.sparksS = 1.8;
      train.cheer(1.6);
      this.#box.act('pump', 1.6);
      this.cb('onWhistle', clean);
    } else train.act('pump', 0.9);
    // A clean treble of 4 miles takes 320 * 4 + 500 + 400 = 2180 ms.
    return this.#tell(train, `+${miles}`, clean ? '#5dffa4' : '#ffffff', 320 * miles + 500 + (treble ? 400 : 0));
  }

  perfect(): number {
    const train = this.#train;
    if (!train) return 0;
    train.flare = 1;
    train.plumeS = 2.5;
    train.cheer(3);
    this.#signals.flare = 1;
    this.#box.cheer(3);
    this.#sheep.cheer();
    this.#steam.paper.cannon(new Vector3(-3.4, 3.6, 1), new Vector3(0.3, 1, 0.2), 40, { speed: 7, spread: 0.9 });
    this.#steam.paper.cannon(new Vector3(3.4, 3.6, 1), new Vector3(-0.3, 1, 0.2), 40, { speed: 7, spread: 0.9 });
    this.cb('onFlare');
    // The train leaves during the celebration, and endSection sees by its `leaving` that it need
    // not send it off again.
    this.later(0.8, () => this.#depart(train));
    // Holds the view along the train for as long as the moment lasts.
    this.#departureS = 3.2;
    return 3200;
  }

  endSection(miles: number): number {
    const train = this.#train;
    if (!train) return 0;
    this.#show(this.#crew.miles.map((each, seat) => (seat === train.seat ? miles : each)));
    // Read before #depart, which starts the train off. A train already gone needs 400 ms here and
    // not 2200.
    const left = train.leaving;
    if (!left) this.#depart(train);
    // The seat stays active until the train has had time to leave, because beam and camera work
    // from it. Only then does the engine join the siding.
    this.later(left ? 0.2 : 2, () => {
      this.#active = null;
      this.#layOutSiding(false);
    });
    return left ? 400 : 2200;
  }

  /** `order` has every seat, the winner first. */
  celebrate(order: readonly number[], miles: readonly number[]): number {
    this.#reset('final', null);
    this.#show(miles);
    this.#signals.all = true;
    this.#signals.flare = 1;
    // The starts are staggered by 4 so that the trains arrive one after another: the winner sets
    // out from COMES_FROM - 4, the second from COMES_FROM. The winner also stops 3.8 beyond the
    // others.
    for (const [place, seat] of order.entries()) {
      const train = this.#trains[seat];
      train?.finish(PODIUM[place] ?? null, COMES_FROM + 4 * place - 4, place ? STOP + 1.6 : STOP - 2.2);
      if (!place) train?.win();
    }
    this.#sheep.stand(this.#trains.length > 2 ? 18 : 19);
    this.#box.cheer(Number.POSITIVE_INFINITY);
    this.later(1.2, () => {
      this.#steam.paper.rain(new Vector3(0, 8, 0), 5, 120);
      this.#sheep.cheer();
      this.cb('onChime');
    });
    return 4000;
  }

  // ---- Pieces of moments ----

  get #train(): Train | undefined {
    return this.#active === null ? undefined : this.#trains[this.#active];
  }

  /** The old line's lamp flares red, the brakes scream, and the sheep has seen enough. */
  #runStale(train: Train, miles: number): number {
    // From the stop the first stale throw pushes the train back 1.2, but a second brings it only
    // to 2, not 2.4.
    train.target = Math.min(train.target + 1.2, FURTHEST);
    train.speed = 6;
    train.brakesS = 1.1;
    // Only the side matters: the sign is -1 or 1, by where the old line lies from the green one in
    // TRACKS.
    train.lurch(Math.sign(TRACKS.indexOf(this.#closed) - TRACKS.indexOf(this.#line)));
    train.act('look', 1.4);
    this.camera.jolt(0.18);
    this.#signals.warn(this.#closed, STROBE_S);
    this.#steam.puff(PUFFS.brakes, 12, train.position.clone().setY(0.5));
    this.#sheep.startle();
    this.#box.act('slump', 1.6);
    this.cb('onStale');
    // A stale throw that cost nothing rises as 0, though the rest of the scene is the same.
    return this.#tell(train, miles < 0 ? String(miles) : '0', RED, 1500);
  }

  #tell(train: Train, text: string, color: string, ms: number): number {
    // The position is cloned because add changes its vector in place and would shift the train
    // itself.
    const at = train.position.clone().add(new Vector3(0.2, 2.4, 4));
    this.#figures.rise(text, at, { color, size: 1.7, seconds: 1.5, by: 1.1 });
    return ms;
  }

  #depart(train: Train): void {
    train.leave();
    train.sparksS = 1.5;
    this.cb('onDepart');
  }

  /** The sheep goes to a line that no train takes now. */
  #keepClear(line: Line, over: boolean): void {
    // For an arriving train the sheep moves only if it stands on that line. When the points change
    // it is sent to the line just closed: from 20 to 19 it goes to 20. The second argument of hop
    // tells whether it stood in the way.
    if (this.#sheep.line !== line && !over) return;
    const free = over ? this.#closed : TRACKS.find((track) => track !== line);
    if (free) this.#sheep.hop(free, over && this.#sheep.line === line);
  }

  #show(miles: readonly number[]): void {
    this.#crew = { ...this.#crew, miles };
    for (const train of this.#trains) train.show(miles[train.seat] ?? 0);
  }

  #layOutSiding(instant: boolean): void {
    // Counts the engines that wait, not the seats, so the active one leaves no gap: with seat 1
    // throwing, seats 0, 2 and 3 take places 0, 1 and 2.
    let at = 0;
    for (const train of this.#trains) {
      if (train.seat === this.#active) continue;
      // Who drives alone waits out of sight.
      if (this.#trains.length > 1) train.wait(at++, instant);
      else train.hide();
    }
  }

  /**
   * The common start of every fresh picture. Clearing the clock keeps delayed steps of the former
   * moment from acting on the new one; positions of trains and sheep are left to the caller.
   */
  #reset(mode: 'lobby' | 'play' | 'final', active: number | null): void {
    this.clock.clear();
    this.#mode = mode;
    this.#active = active;
    this.#departureS = 0;
    this.camera.shake = 0;
    this.#signals.calm();
    this.#box.calm();
    this.#steam.removeAll();
    this.#figures.sweepUp();
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { train: this.#train, box: this.#box };
  }

  // ---- Every frame ----

  protected animate(dt: number): void {
    const { t } = this;
    // Outside play no line is green, whatever the callback would say.
    const green = this.#mode === 'play' ? this.signal() : null;
    this.#signals.update(dt, green);
    // The signals are updated first, since the tracks take the open lines and the flare from them.
    this.#tracks.update(dt, this.#signals.isOpen, this.#signals.flare);
    this.#moor.update(t);
    for (const train of this.#trains) train.update(t, dt, this.#mode === 'play' && !this.camera.upright);
    this.#sheep.update(t, dt);
    this.#box.update(t, dt);
    // Comes after the trains have moved, so that the beam starts from where the engine is in this
    // frame.
    this.#shine();
    this.#steam.update(dt);
    this.#figures.update(dt);
    if (this.#mode === 'final' && happens(3, dt)) this.#steam.paper.rain(LAMP.set(0, 8, 0), 5, 4);
    this.#departureS = Math.max(0, this.#departureS - dt);
    this.#aim(t);
  }

  #shine(): void {
    const train = this.#mode === 'lobby' ? this.#trains[0] : this.#train;
    // An engine that waits or is hidden throws no light.
    this.#beam.visible = !!train?.visible && train.place === 'line';
    if (!train || !this.#beam.visible) return;
    const { x, z } = train.position;
    this.#beam.aim(LAMP.set(x, 2.9, z + 3.1), AHEAD.set(x, 0.2, z + 9));
  }

  /** From the signals' numbers down to the sheep's feet. */
  #aim(t: number): void {
    // The final comes first, then the lobby, then a train leaving, and the play view is what
    // remains. The sine lets the camera sway: in the final its x runs between 0.6 and 3.4.
    const { shape } = this.camera;
    // Between bars that leave their middle free, the picture may go on behind them.
    const fov = shape > LOW_ROOM ? 28 : 33;
    // The engines, their crews and the winner's name: the signals have had their say.
    if (this.#mode === 'final') this.camera.from(2 + 1.4 * Math.sin(0.2 * t), 4.9, 15).towards(0.4, 2.5, 0, FINAL_FOV);
    else if (this.#mode === 'lobby') this.camera.from(1 + 1.4 * Math.sin(0.18 * t), 5.4, 15.5).towards(0, 2.9, -3, 36);
    else if (this.#departureS > 0) this.camera.from(0.6, 6.4, 16.5).towards(0, 2.6, -3, fov + 2);
    else this.camera.from(2.2, 6.3, 15).towards(0, shape > LOW_ROOM ? 2.9 : 2.5, -3, fov);
  }
}

/**
 * Both vectors are overwritten on each use, which spares new ones every frame; nothing may rely on
 * their values from one call to the next. They can stand below the class because its methods run
 * only after the module has loaded.
 */
const LAMP = new Vector3();
const AHEAD = new Vector3();

export const createJunction = (mount: HTMLElement, options: SceneOptions<JunctionCalls> = {}): Promise<JunctionScene> =>
  openScene(mount, options, SETTING, (stage: Stage<JunctionCalls>) => new JunctionScene(stage));
