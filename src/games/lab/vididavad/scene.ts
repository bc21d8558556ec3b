import {
  Color,
  DirectionalLight,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MirroredRepeatWrapping,
  PlaneGeometry,
  type Texture,
  Vector3,
} from 'three';
import { clamp } from '../../../common/numbers';
import { approach, happens, randomIn } from '../../scene/easing';
import { LabScene, openScene, type Poster, type SceneOptions, type Setting, type Stage } from '../../scene/lab-scene';
import { placed } from '../../scene/shapes';
import { BORDER_RADIUS, berthOf, laneAt } from './berth';
import { ALL_CELLS, TYPES } from './fleet';
import { other, SIDES } from './logic';
import { Admiral } from './scene/admiral';
import { Buoys } from './scene/buoys';
import { Effects, PUFFS } from './scene/effects';
import { island } from './scene/island';
import { cellIndex, cellPoint, HAZE, inWorld, type Mode, SIDE_COLOR, TOWER, wayTo } from './scene/layout';
import { Marks } from './scene/marks';
import { Numbers } from './scene/numbers';
import { Plane } from './scene/plane';
import { Shells } from './scene/shells';
import { Badges } from './scene/signs';
import { Towers } from './scene/towers';
import { Vessels } from './scene/vessels';
import { type Attention, aimCamera, aimForPoster } from './scene/views';
import { OCEAN_RADIUS, Waters } from './scene/water';
import { freshSea } from './sea';
import type { BySide, Cell, Landing, Sea, Ship, ShipType, Side } from './state';

type SeaCalls = {
  onFire: [];
  onHit: [cell: Cell, sea: Side];
  onMiss: [cell: Cell, sea: Side];
  onAlready: [];
  onShort: [];
  onVididavad: [];
  onTorpedo: [];
  onSpotter: [];
  onSpotted: [];
  onAirStrike: [];
  onSunk: [];
  onLastStand: [];
  onSuddenDeath: [];
  onDuel: [];
  onVictory: [];
  onFirework: [];
};

const BACKDROP = 'backdrop.webp';
const BACKDROP_HEIGHT = 106;
const SETTING: Setting = {
  base: './vididavad-assets/',
  models: ['admiral', 'flagship', 'battleship', 'destroyer', 'submarine', 'plane'],
  pictures: [BACKDROP],
  exposure: 1,
  haze: HAZE,
  fog: { near: 30, far: 62 },
  // A slow device must not fall behind the shots that the page reports.
  maxStepS: 0.12,
  lens: { fov: 30, near: 0.1, far: 300, rate: 2.2, minAspect: 1.96, minUprightAspect: 1.45 },
};
/** How the 2D view's admirals stand. */
const STILL_ACTS = ['idle', 'point', 'cheer', 'slump', 'salute'] as const;
const SHOT_MS = {
  single: 1700,
  short: 1400,
  vididavad: 2400,
  torpedo: 700,
  spot: 3600,
  air: 3200,
  airWithoutPlane: 600,
};
const TURN_MS = 950;
const MS = { sunk: 3400, lastStand: 2600, sudden: 1600, duel: 1800, victory: 2600 };
const SWEEP_S = 0.95;
const SHELL_GAP_S = 0.2;
const FIREWORKS = ['#ffb22e', '#ff5fa8', '#3ddc84', '#ff7a1a', '#c77dff'];
const DAYLIGHT = {
  sky: new Color('#e6f6ff'),
  dusk: new Color('#ffb07a'),
  white: new Color('#fff'),
  glow: new Color('#ffb58f'),
};

interface Restored {
  fleets: BySide<Ship[] | null>;
  seas: BySide<Sea>;
  side: Side;
  phase: string;
}

/** The sea being fired at, a tower with an admiral on either side of it and the weather over them. */
export class SeaScene extends LabScene<SeaCalls> {
  readonly #waters = new Waters();
  readonly #buoys = new Buoys();
  readonly #numbers = new Numbers();
  readonly #towers = new Towers();
  readonly #badges = new Badges();
  readonly #effects: Effects;
  readonly #marks: Marks;
  readonly #vessels: Vessels;
  readonly #shells: Shells;
  readonly #plane: Plane;
  readonly #admirals: BySide<Admiral>;
  readonly #sky = new HemisphereLight(DAYLIGHT.sky, '#5fb6bd', 1.7);
  readonly #backdrop: Mesh<PlaneGeometry, MeshBasicMaterial> | undefined;
  readonly #attention: Attention = {
    mode: 'lobby',
    t: 0,
    winner: null,
    closeUp: null,
    focus: new Vector3(),
    focused: 0,
  };
  #fleets: BySide<readonly Ship[]> = { red: [], blue: [] };
  #seas: BySide<Sea> = { red: freshSea(), blue: freshSea() };
  #shooter: Side = 'red';
  /** 1 by day, less towards dusk. */
  #tint = 1;
  #tintTarget = 1;
  #sweepS = 0;
  #focusS = 0;

  constructor(stage: Stage<SeaCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    const picture = pictures.get(BACKDROP);
    this.#effects = new Effects(!!options.light);
    this.#marks = new Marks(this.#effects);
    this.#vessels = new Vessels(models, this.#effects);
    this.#shells = new Shells(this.clock, this.#effects);
    this.#plane = new Plane(models.get('plane'), this.#effects);
    const admiral = (side: Side) => new Admiral(models.get('admiral'), side);
    this.#admirals = { red: admiral('red'), blue: admiral('blue') };
    this.#backdrop = picture && backdrop(picture);
    if (this.#backdrop) this.world.add(this.#backdrop);
    this.world.add(this.#sky, placed(new DirectionalLight('#fff0d2', 2.3), 5, 11, 9));
    this.world.add(placed(new DirectionalLight('#ffd9a8', 1.1), 9, 5, -10));
    this.world.add(this.#waters, this.#buoys, island(), this.#towers, this.#marks, this.#vessels, this.#shells);
    this.world.add(this.#plane, this.#admirals.red, this.#admirals.blue, this.#effects, this.#numbers, this.#badges);
    this.lobby();
  }

  get #mode(): Mode {
    return this.#attention.mode;
  }

  /** Before and after a game there is nothing to hide. */
  get #isOpen(): boolean {
    return this.#mode === 'lobby' || this.#mode === 'final';
  }

  get #target(): Side {
    return other(this.#shooter);
  }

  // ---- Setters ----

  lobby(): void {
    this.#reset('lobby');
    this.#vessels.parade = 'both';
    this.#plane.circle('red');
    this.#buildView();
    this.#admirals.red.act('wave');
    this.#admirals.blue.act('salute');
  }

  play({ first, fleets }: { first: Side; fleets: BySide<readonly Ship[]> }): void {
    this.#reset('play');
    this.#fleets = fleets;
    this.#shooter = first;
    this.#buildView();
  }

  setState({ fleets, seas, side, phase }: Restored): void {
    this.#reset(phase === 'sudden' ? 'duel' : 'play');
    this.#fleets = { red: fleets.red ?? [], blue: fleets.blue ?? [] };
    // Copies, because the scene goes on writing into them.
    this.#seas = { red: structuredClone(seas.red), blue: structuredClone(seas.blue) };
    this.#shooter = side;
    if (phase === 'sudden') this.#tint = this.#tintTarget = 0.88;
    if (phase === 'sudden') for (const each of SIDES) this.#admirals[each].act('grip');
    this.#buildView();
  }

  unspot(number: number): void {
    for (const side of SIDES) {
      const sea = this.#seas[side];
      sea.spotted = sea.spotted.filter((lane) => lane !== number);
    }
  }

  // ---- Moments: each answers its length in ms ----

  turn(side: Side): number {
    this.#towers.lit = side;
    if (side === this.#shooter) return 0;
    this.#sweepS = SWEEP_S;
    this.later(0.45, () => {
      this.#shooter = side;
      this.#buildView();
      this.#admirals[side].act('point', 1.2);
    });
    return TURN_MS;
  }

  shot(landing: Landing): number {
    this.#admirals[this.#shooter].act('point', 1.2);
    const sea = this.#target;
    this.#fire(cellPoint(landing.cell, 0.15), 0.95, undefined, () => this.#resolve(landing, sea));
    return SHOT_MS.single;
  }

  short(): number {
    const splash = new Vector3(wayTo(this.#shooter) * 7.4, 0.1, randomIn(3.6, 4.6));
    this.#fire(splash, 0.8, 2.2, () => {
      this.#effects.splash(splash, 0.7);
      this.cb('onShort');
    });
    return SHOT_MS.short;
  }

  vididavad(landings: readonly Landing[]): number {
    this.cb('onVididavad');
    this.#admirals[this.#shooter].act('point', 2.2);
    this.camera.jolt(0.06);
    const sea = this.#target;
    for (const [index, landing] of landings.entries()) {
      this.later(index * SHELL_GAP_S, () =>
        this.#fire(cellPoint(landing.cell, 0.15), 1.05, 2.4, () => this.#resolve(landing, sea), index - 1),
      );
    }
    return SHOT_MS.vididavad;
  }

  torpedo(landings: readonly Landing[]): number {
    this.cb('onTorpedo');
    this.#admirals[this.#shooter].act('point', 2);
    const sea = this.#target;
    const seconds = this.#shells.torpedoes(landings, (landing) => this.#resolve(landing, sea));
    return SHOT_MS.torpedo + Math.round(1000 * seconds);
  }

  spot(number: number): number {
    const flareAt = inWorld(laneAt(number, BORDER_RADIUS), 0.45);
    const { spotted } = this.#seas[this.#target];
    const mark = () => {
      if (!spotted.includes(number)) spotted.push(number);
      this.cb('onSpotted');
    };
    if (!this.#plane.exists) {
      mark();
      return 0;
    }
    this.cb('onSpotter');
    this.#admirals[this.#shooter].act('look', 2.5);
    const over = flareAt.clone().setY(3);
    this.#plane.fly(this.#shooter, new Vector3(-17, 5.5, -9), over, new Vector3(17, 6, -3), {
      seconds: 3.2,
      bank: 0.3,
      dropsAt: 0.5,
      drop: (from) =>
        this.#shells.launch(from, flareAt, 1.1, 0, () => {
          this.#effects.firework(flareAt, '#ffd23a', '#fff3b0', 24);
          mark();
        }),
    });
    return SHOT_MS.spot;
  }

  airStrike(cell: Cell): number {
    const sea = this.#target;
    const strike = () => this.#resolve({ cell, result: 'hit' }, sea, 1.6);
    if (!this.#plane.exists) {
      strike();
      return SHOT_MS.airWithoutPlane;
    }
    this.cb('onAirStrike');
    this.#admirals[this.#shooter].act('point', 2.6);
    this.#plane.fly(this.#shooter, new Vector3(-15, 10, -16), cellPoint(cell, 2.2), new Vector3(15, 8, 8), {
      seconds: 2.6,
      bank: -0.5,
      dropsAt: 0.47,
      drop: (from) => this.#shells.launch(from, cellPoint(cell, 0.1), 0.55, 0.2, strike),
    });
    return SHOT_MS.air;
  }

  sunk(type: ShipType, side: Side): number {
    this.#seas[side].sunk.push(type);
    if (side !== this.#target) return 0;
    this.cb('onSunk');
    const ship = this.#reveal(type, false);
    if (ship) {
      const { length, ...at } = berthOf(ship);
      this.#attention.focus.copy(inWorld(at));
      this.#focusS = 2.6;
      this.#effects.ripples.spread(this.#attention.focus, 0.6 * length);
      this.#effects.splash(this.#attention.focus, 0.8);
    }
    this.#admirals[this.#shooter].act('cheer', 2.6);
    this.#admirals[side].act('slump', 2.8);
    return MS.sunk;
  }

  lastStand(side: Side): number {
    this.#tintTarget = 0.82;
    this.#attention.mode = 'play';
    this.#attention.closeUp = side;
    this.later(2.6, () => (this.#attention.closeUp = null));
    this.#admirals[side].act('grip', 3.2);
    this.#admirals[other(side)].act('look', 2.6);
    this.cb('onLastStand');
    return MS.lastStand;
  }

  suddenDeath(): number {
    this.#attention.mode = 'duel';
    this.#attention.closeUp = null;
    this.#tintTarget = 0.88;
    this.#badges.hide();
    for (const side of SIDES) this.#admirals[side].act('grip');
    this.cb('onSuddenDeath');
    return MS.sudden;
  }

  duel(side: Side, value: number): number {
    const way = wayTo(side);
    const burst = new Vector3(0.55 * way * TOWER.x, 5.6, TOWER.z - 1.2);
    this.#admirals[side].act('point', 1.6);
    this.cb('onFire');
    this.#shells.launch(new Vector3(way * TOWER.x, 2.25, TOWER.z), burst, 0.8, 1.2, () => {
      this.#effects.firework(burst, SIDE_COLOR[side], '#ffd23a');
      this.#badges.show(side, value, burst);
      this.cb('onDuel');
    });
    return MS.duel;
  }

  celebrate(side: Side): number {
    Object.assign(this.#attention, { mode: 'final', winner: side, closeUp: null });
    this.#tintTarget = 1;
    this.#towers.lit = side;
    this.#towers.flyFor(side);
    this.#badges.hide();
    this.#admirals[side].grown = true;
    this.#admirals[side].act('salute', 2);
    this.later(2, () => this.#admirals[side].act('cheer'));
    // The fog comes down once more, and lifts over the winner's fleet.
    this.#sweepS = SWEEP_S;
    this.later(0.45, () => {
      this.#buildView();
      this.#marks.sweepUp();
      this.#vessels.hideAll();
      this.#vessels.parade = side;
      this.#plane.circle(side);
    });
    this.#admirals[other(side)].act('slump');
    this.cb('onVictory');
    return MS.victory;
  }

  // ---- Pictures ----

  override get stills(): readonly string[] {
    return SIDES.flatMap((side) => [...STILL_ACTS, ...TYPES, 'plane'].map((name) => `${side}_${name}`));
  }

  /** A battle at close quarters, the red flagship having the better of it. */
  protected override poster(kind: Poster): void {
    this.lobby();
    this.#vessels.parade = null;
    this.#vessels.hideAll();
    // A setup screen shows only the middle of the hero, so the flagship is there.
    const x = kind === 'hero' ? -0.7 : -2.5;
    const flagship = this.#vessels.moor('red', 'flagship', { x, y: -3, heading: 1.3, length: 6 });
    if (kind === 'logo') {
      this.camera.from(-6, 4.2, 20).towards(-2.6, 0.9, 2.5, 22);
      this.camera.snap();
      if (flagship) this.cutOut(flagship);
      return;
    }
    const rival = new Vector3(x + 6, 0, kind === 'hero' ? -0.4 : 0.9);
    this.#vessels.moor('blue', 'battleship', { x: rival.x, y: -rival.z, heading: -1.9, length: 4.6 });
    this.#vessels.moor('blue', 'destroyer', { x: x + 3.4, y: 3.5, heading: -1.4, length: 3.4 });
    this.advance(1.2);
    const burning: Cell = kind === 'hero' ? 'O6' : 'O10';
    this.#marks.put(burning, 'hit', false);
    this.#marks.cover([burning], false);
    this.#admirals.red.act('point');
    this.#admirals.blue.act('slump');
    this.#effects.splash(new Vector3(x + 4.1, 0, 4.1), 1);
    this.#effects.splash(new Vector3(x + 8.2, 0, 2.2), 0.9);
    this.#effects.boom(rival.clone().add(new Vector3(0.4, 0.7, 0)), 1.3);
    for (const gun of [0, 1]) {
      const muzzle = new Vector3(x + 3 - 0.5 * gun, 1.05 + 0.2 * gun, 2.2);
      this.#effects.puff({ ...PUFFS.fireball, size: 0.62, spread: 0.1 }, 3, muzzle);
      this.#effects.puff({ ...PUFFS.muzzle, speed: 1.4 }, 5, muzzle);
    }
    this.advance(0.22);
    this.#plane.pose('red').fromAbove(new Vector3(kind === 'hero' ? -1 : 0.5, kind === 'card' ? 4 : 5, -2));
    aimForPoster(this.camera, kind);
    this.#frame();
    this.render();
  }

  /** Things from above, their bows to the right; the admirals face to face. */
  protected override still(name: string): void {
    const [side = 'red', what = ''] = name.split('_') as [Side, string];
    const act = STILL_ACTS.find((each) => each === what);
    this.lobby();
    this.#vessels.parade = null;
    if (act) {
      const admiral = this.#admirals[side];
      admiral.act(act);
      this.advance(act === 'cheer' ? 0.62 : 0.4);
      const { x, z } = admiral.position;
      this.camera.from(x * 0.86, 3.6, z + 22).towards(x, 2.75, z, 12);
      this.camera.snap();
      this.cutOut(admiral);
      return;
    }
    this.#vessels.hideAll();
    const berth = { x: 0, y: 0, heading: Math.PI / 2, length: 7 };
    const subject = what === 'plane' ? this.#plane.pose(side) : this.#vessels.moor(side, what as ShipType, berth);
    this.camera.from(0, 24, 0.2).towards(0, 0, 0, 20);
    this.camera.snap();
    if (subject) this.cutOut(subject);
  }

  // ---- Every frame ----

  protected animate(dt: number): void {
    const { t } = this;
    const attention = this.#attention;
    attention.t = t;
    this.#focusS -= dt;
    attention.focused = approach(attention.focused, this.#focusS > 0 ? 1 : 0, 2.2, dt);
    this.#weather(dt);
    this.#easeCells(dt);
    this.#buoys.update(t);
    this.#marks.update(t, dt);
    this.#vessels.update(t, dt);
    this.#plane.update(t, dt);
    this.#towers.update(t, dt);
    for (const side of SIDES) this.#admirals[side].update(t, dt);
    this.#badges.update(dt);
    if (attention.mode === 'final' && happens(3.5, dt)) this.#firework();
    this.#effects.update(dt);
    aimCamera(this.camera, attention);
    this.#numbers.opacity = approach(this.#numbers.opacity, attention.closeUp || this.#isOpen ? 0 : 1, 5, dt);
  }

  override update(dt: number): void {
    super.update(dt);
    this.#frame();
  }

  /** What depends on where the camera has got to. */
  #frame(): void {
    const { camera } = this;
    camera.updateMatrixWorld();
    this.#numbers.update(this.t, camera, camera.aspect);
    const down = -Math.asin(camera.getWorldDirection(sight).y);
    const half = (camera.fov * Math.PI) / 360;
    const raised = Math.min(down, 0.8 * half);
    const horizon = camera.position.y / Math.tan(Math.max(0.02, down - raised) + 0.03);
    this.#waters.eye.set(camera.position.x, camera.position.z);
    const farthest = Math.min(horizon, OCEAN_RADIUS - this.#waters.eye.length());
    this.#waters.fade.set(0.6 * farthest, farthest);
    if (!this.#backdrop) return;
    this.#backdrop.quaternion.copy(camera.quaternion);
    this.#backdrop.position
      .set(0, 150 * Math.tan(raised) + 0.048 * BACKDROP_HEIGHT, -150)
      .applyQuaternion(camera.quaternion)
      .add(camera.position);
  }

  #weather(dt: number): void {
    this.#tint = approach(this.#tint, this.#tintTarget, 2, dt);
    const light = (this.#tint - 0.82) / 0.18;
    const dusk = clamp((1 - this.#tint) / 0.18, 0, 1);
    this.#waters.daylight.setRGB(1, 0.8 + 0.2 * light, 0.66 + 0.34 * light);
    this.#sky.color.lerpColors(DAYLIGHT.sky, DAYLIGHT.dusk, dusk);
    this.#backdrop?.material.color.lerpColors(DAYLIGHT.white, DAYLIGHT.glow, dusk);
    if (this.#sweepS > 0) this.#sweepS = Math.max(0, this.#sweepS - dt);
    this.#waters.sweep.value = 0.95 * Math.sin((this.#sweepS / SWEEP_S) * Math.PI);
  }

  #easeCells(dt: number): void {
    const sea = this.#seas[this.#target];
    const open = this.#isOpen;
    for (const cell of ALL_CELLS) {
      const look = this.#waters.cells[cellIndex(cell)];
      if (!look) continue;
      const lane = !open && sea.spotted.includes(Number(cell.slice(1)));
      const result = sea.fired[cell];
      const wrecked = result === 'hit' && this.#wrecked.has(cell);
      look.flash *= Math.exp(-3 * dt);
      look.fog = approach(look.fog, open || result ? 0 : 1, 2.5, dt);
      look.hit = approach(look.hit, open ? 0 : wrecked ? 1 : result === 'hit' ? 0.5 : 0, 3, dt);
      look.spot = approach(look.spot, lane ? 1 : 0, 3, dt);
    }
    for (const [position, glow] of this.#numbers.lit.entries()) {
      void glow;
      this.#numbers.lit[position] = this.#waters.cells[position]?.spot ?? 0;
    }
    this.#waters.update(this.t);
  }

  readonly #wrecked = new Set<Cell>();

  #firework(): void {
    const at = new Vector3(randomIn(-6.5, 6.5), randomIn(3.8, 6.4), randomIn(-4, -1));
    const colors = [SIDE_COLOR[this.#attention.winner ?? 'red'], ...FIREWORKS];
    const pick = () => colors[Math.floor(randomIn(0, colors.length))] ?? '#fff';
    this.#effects.firework(at, pick(), pick());
    this.cb('onFirework');
  }

  // ---- The sea on view ----

  #reset(mode: Mode): void {
    this.clock.clear();
    Object.assign(this.#attention, { mode, winner: null, closeUp: null, focused: 0 });
    this.#tint = this.#tintTarget = 1;
    this.#sweepS = this.#focusS = this.camera.shake = 0;
    this.#seas = { red: freshSea(), blue: freshSea() };
    this.#badges.hide();
    this.#shells.hideAll();
    this.#effects.sweepUp();
    this.#plane.stop();
    this.#vessels.parade = null;
    this.#towers.flyFor(null);
    for (const side of SIDES) {
      this.#admirals[side].grown = false;
      this.#admirals[side].act('idle');
    }
  }

  /** Shows the sea being fired at as it stands. */
  #buildView(): void {
    const sea = this.#seas[this.#target];
    this.#towers.lit = this.#attention.winner ?? (this.#mode === 'lobby' ? null : this.#shooter);
    this.#vessels.hideAll();
    this.#wrecked.clear();
    this.#marks.sweepUp();
    for (const cell of ALL_CELLS) {
      const result = sea.fired[cell];
      if (result) this.#marks.put(cell, result, false);
      const look = this.#waters.cells[cellIndex(cell)];
      if (look) Object.assign(look, { fog: result || this.#isOpen ? 0 : 1, hit: result === 'hit' ? 0.5 : 0, flash: 0 });
    }
    for (const type of sea.sunk) this.#reveal(type, true);
  }

  #reveal(type: ShipType, settled: boolean): Ship | undefined {
    const ship = this.#fleets[this.#target].find((each) => each.type === type);
    if (!ship || !this.#vessels.reveal(this.#target, ship, settled)) return undefined;
    this.#marks.cover(ship.cells, settled);
    for (const cell of ship.cells) this.#wrecked.add(cell);
    return ship;
  }

  /** From one of the shooter's three guns, out of sight behind his tower. */
  #fire(target: Vector3, seconds: number, arc: number | undefined, land: () => void, gun = 0): void {
    const muzzle = new Vector3(wayTo(this.#shooter) * (14.5 - 0.4 * Math.abs(gun)), 2.6, 3 + 1.8 * gun);
    this.#effects.puff(PUFFS.muzzle, 10, muzzle);
    this.cb('onFire');
    this.#shells.launch(muzzle, target, seconds, arc, land);
  }

  /** On a slow device, the turn may have changed before a shell comes down. */
  #resolve({ cell, result }: Landing, sea: Side, size = 1): void {
    const at = cellPoint(cell);
    if (result !== 'already') this.#seas[sea].fired[cell] = result;
    if (sea !== this.#target) return;
    if (result === 'already') {
      this.#effects.splash(at, 0.35);
      this.cb('onAlready');
      return;
    }
    this.#marks.put(cell, result, true);
    const look = this.#waters.cells[cellIndex(cell)];
    if (look) Object.assign(look, { fog: Math.min(look.fog, 0.6), flash: result === 'hit' ? 1 : 0.5 });
    const shooter = this.#admirals[this.#shooter];
    if (result === 'hit') {
      this.#effects.boom(at, size);
      this.camera.jolt(0.16 * size);
      shooter.act('cheer', 1.3);
      this.#admirals[sea].act('slump', 1.4);
      this.cb('onHit', cell, sea);
    } else {
      this.#effects.splash(at);
      if (!shooter.cheering) shooter.act('look', 1);
      this.cb('onMiss', cell, sea);
    }
  }
}

const sight = new Vector3();

/** Far behind everything, and always square to the camera. Its edges carry on, for screens that see more. */
function backdrop(map: Texture) {
  const { width, height } = map.image as { width: number; height: number };
  map.wrapS = MirroredRepeatWrapping;
  map.repeat.set(3, 5);
  map.offset.set(-1, -2);
  const paint = new MeshBasicMaterial({ map, fog: false, toneMapped: false, depthWrite: false, depthTest: false });
  const mesh = new Mesh(new PlaneGeometry((3 * BACKDROP_HEIGHT * width) / height, 5 * BACKDROP_HEIGHT), paint);
  mesh.renderOrder = -1;
  mesh.frustumCulled = false;
  return mesh;
}

export const createVididavad = (mount: HTMLElement, options: SceneOptions<SeaCalls> = {}): Promise<SeaScene> =>
  openScene(mount, options, SETTING, (stage: Stage<SeaCalls>) => new SeaScene(stage));
