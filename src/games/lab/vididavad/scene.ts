/*
 * Stages the sea battle: it holds the scene's parts and turns the game's events into timed
 * animation and callbacks. Setters cut straight to a state and cancel whatever was pending, while
 * moments start an animation and answer how long the page should wait. Shells and delayed steps
 * run on one clock, and most landings come back through one method that records the result before
 * showing it. The shooter decides which sea is on view, always the other side's. Each frame
 * updates the parts from the shared attention object and aims the camera last.
 */
import { Vector3 } from 'three';
import { approach, happens, lerp, randomIn } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { Effects, PUFFS } from '../../scene/sea/effects';
import { BORDER_RADIUS, berthOf, laneAt } from './berth';
import { other, SIDES } from './logic';
import { Admiral } from './scene/admiral';
import { Island } from './scene/island';
import { Lagoon, SWEPT_S } from './scene/lagoon';
import { cellPoint, HAZE, inWorld, type Mode, placeTowers, SIDE_COLOR, wayTo } from './scene/layout';
import { Plane } from './scene/plane';
import { Shells } from './scene/shells';
import { Signs } from './scene/signs';
import { Towers } from './scene/towers';
import { type Attention, aimCamera, narrowness } from './scene/views';
import { SKY_PICTURE, TINT, Weather } from './scene/weather';
import { freshSea } from './sea';
import type { BySide, Cell, Landing, Sea, SeaState, Ship, ShipType, Side } from './state';

/**
 * What the page can listen to, with the arguments of each call. The side passed with a hit or a
 * miss is the owner of the sea, not the shooter.
 */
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

const SETTING: Setting = {
  base: './vididavad-assets/',
  models: ['admiral', 'flagship', 'battleship', 'destroyer', 'submarine', 'plane'],
  pictures: [SKY_PICTURE],
  exposure: 1,
  haze: HAZE,
  fog: { near: 30, far: 62 },
  lens: { fov: 30, near: 0.1, far: 300, rate: 2.2, minAspect: 1.96, minUprightAspect: 1.45 },
};
/** How long the page waits for each moment. A torpedo's also takes its run. */
const MS = {
  turn: 950,
  shot: 1700,
  short: 1400,
  vididavad: 2400,
  torpedo: 700,
  spot: 3600,
  airStrike: 3200,
  airStrikeWithoutPlane: 600,
  sunk: 3400,
  lastStand: 2600,
  suddenDeath: 1600,
  duel: 1800,
  victory: 2600,
};
/**
 * Three guns fire at 0, 0.2 and 0.4 s and, with 1.05 s of flight, land by 1.45 s, inside the 2.4 s
 * of the moment.
 */
const BROADSIDE_GAP_S = 0.2;
/**
 * Shorter than the 3.4 s of a sinking, so the view begins to ease back before the moment is over.
 */
const FOCUS_S = 2.6;
const FIREWORKS = ['#ffb22e', '#ff5fa8', '#3ddc84', '#ff7a1a', '#c77dff'];

/** The sea being fired at, a tower with an admiral on either side of it and the weather over them. */
export class SeaScene extends GameScene<SeaCalls> {
  readonly #effects: Effects;
  readonly #lagoon: Lagoon;
  readonly #weather: Weather;
  readonly #shells: Shells;
  readonly #plane: Plane;
  readonly #admirals: BySide<Admiral>;
  readonly #island = new Island();
  /**
   * Moved in place every frame and shared with the towers, the admirals and the attention object,
   * so these vectors must never be replaced. They also have to be declared before the fields below
   * that take them.
   */
  readonly #places: BySide<Vector3> = { red: new Vector3(), blue: new Vector3() };
  readonly #towers = new Towers(this.#places);
  readonly #signs = new Signs();
  /**
   * The one object that tells the camera what to look at. Moments write into it, and each frame
   * reads it.
   */
  readonly #attention: Attention = {
    mode: 'lobby',
    t: 0,
    winner: null,
    closeUp: null,
    focus: new Vector3(),
    focused: 0,
    towers: this.#places,
  };
  #fleets: BySide<readonly Ship[]> = { red: [], blue: [] };
  /**
   * The scene's own record of both seas, written to as shots land. The lagoon is given the same
   * object for the sea on view, so changes made in place reach it.
   */
  #seas: BySide<Sea> = { red: freshSea(), blue: freshSea() };
  #shooter: Side = 'red';
  /**
   * Seconds left of looking at a sunk ship. It runs on below zero, since only its sign matters.
   */
  #focusS = 0;

  constructor(stage: Stage<SeaCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    // Made first, because the lagoon, the shells and the plane all draw on these same effects.
    const effects = (this.#effects = new Effects(!!options.light));
    const admiral = (side: Side) => new Admiral(models.get('admiral'), side, this.#places[side]);
    this.#lagoon = new Lagoon(models, effects);
    this.#weather = new Weather(pictures.get(SKY_PICTURE), this.#lagoon.waters);
    this.#shells = new Shells(this.clock, effects);
    this.#plane = new Plane(models.get('plane'), effects);
    this.#admirals = { red: admiral('red'), blue: admiral('blue') };
    this.world.add(this.#weather, this.#lagoon, this.#island, this.#towers, this.#shells, this.#plane);
    this.world.add(this.#admirals.red, this.#admirals.blue, effects, this.#signs);
    // Comes last, because the reset inside it touches every part made above.
    this.lobby();
  }

  get #target(): Side {
    return other(this.#shooter);
  }

  // ---- Setters ----

  lobby(): void {
    // The reset puts both admirals at idle, so their greetings have to follow it.
    this.#reset('lobby');
    this.#lagoon.open('both');
    this.#plane.circle('red');
    this.#admirals.red.act('wave');
    this.#admirals.blue.act('salute');
  }

  play({ first, fleets }: { first: Side; fleets: BySide<readonly Ship[]> }): void {
    this.#reset('play');
    this.#fleets = fleets;
    this.#seas = { red: freshSea(), blue: freshSea() };
    this.#showSeaOf(first);
  }

  setState({ fleets, seas, side, phase, sd }: Pick<SeaState, 'fleets' | 'seas' | 'side' | 'phase' | 'sd'>): void {
    const duel = phase === 'sudden';
    // Clears the clock first, so that shells and delayed steps of an undone moment can't land in
    // the state being restored.
    this.#reset(duel ? 'duel' : 'play');
    this.#fleets = { red: fleets.red ?? [], blue: fleets.blue ?? [] };
    // Copies, because the scene goes on writing into them.
    this.#seas = structuredClone(seas);
    this.#showSeaOf(side);
    if (phase === 'laststand') this.#weather.set(TINT.lastStand);
    if (!duel) return;
    this.#weather.set(TINT.duel);
    for (const each of SIDES) {
      this.#admirals[each].act('grip');
      const value = sd?.vals[each];
      // Compares with undefined, so that a figure of 0 is shown too.
      if (value !== undefined) this.#signs.showDuel(each, value, this.#over(each));
    }
  }

  unspot(number: number, side: Side): void {
    // Changes the sea object itself, which the lagoon already holds if this sea is on view, so no
    // new call to show it is needed.
    const sea = this.#seas[side];
    sea.spotted = sea.spotted.filter((lane) => lane !== number);
  }

  // ---- Moments: each answers its length in ms. The next player may have thrown before a shot shows, and have the
  // other sea on view by then: it still belongs to its own. ----

  turn(side: Side): number {
    this.#towers.lit = side;
    // The side is already at the guns, as after play has started with it, so there is nothing to
    // wait for.
    if (side === this.#shooter) return 0;
    this.#lagoon.sweep();
    // The shooter changes only when the sweep has covered the sea. Until then the target is still
    // the old one, and shots thrown in between resolve against it.
    this.later(SWEPT_S, () => {
      this.#showSeaOf(side);
      this.#admirals[side].act('point', 1.2);
    });
    return MS.turn;
  }

  /**
   * The default is taken when the shot is thrown, not when it lands, so a turn that changes during
   * the flight can't move the hit to the other sea.
   */
  shot(landing: Landing, sea = this.#target): number {
    this.#admirals[this.#shooter].act('point', 1.2);
    this.#fire(cellPoint(landing.cell, 0.15), 0.95, undefined, () => this.#resolve(landing, sea));
    return MS.shot;
  }

  short(): number {
    const narrow = narrowness(this.camera);
    // Short of the playing area on the shooter's side: 7.4 out at narrowness 0, but 4.6 out and 2
    // further along z at narrowness 1. The shell skips the usual landing step, so no cell is
    // recorded.
    const splash = new Vector3(wayTo(this.#shooter) * lerp(7.4, 4.6, narrow), 0.1, randomIn(3.6, 4.6) + 2 * narrow);
    this.#fire(splash, 0.8, 2.2, () => {
      this.#effects.splash(splash, 0.7);
      this.cb('onShort');
    });
    return MS.short;
  }

  vididavad(landings: readonly Landing[], sea = this.#target): number {
    this.cb('onVididavad');
    this.#admirals[this.#shooter].act('point', 2.2);
    this.camera.jolt(0.06);
    for (const [index, landing] of landings.entries()) {
      // With three landings, the gun numbers run -1, 0, 1, one for each gun behind the tower.
      this.later(index * BROADSIDE_GAP_S, () =>
        this.#fire(cellPoint(landing.cell, 0.15), 1.05, 2.4, () => this.#resolve(landing, sea), index - 1),
      );
    }
    return MS.vididavad;
  }

  torpedo(landings: readonly Landing[], sea = this.#target): number {
    this.cb('onTorpedo');
    this.#admirals[this.#shooter].act('point', 2);
    // Answers the seconds that the torpedoes take. A run of 1.135 s gives 700 + 1135 = 1835 ms.
    const seconds = this.#shells.torpedoes(landings, (landing) => this.#resolve(landing, sea));
    return MS.torpedo + Math.round(1000 * seconds);
  }

  spot(number: number, sea = this.#target): number {
    const flareAt = inWorld(laneAt(number, BORDER_RADIUS), 0.45);
    // Holds on to the list of this sea from the start, so the flare marks the right one even if
    // the view has changed by the time it falls.
    const { spotted } = this.#seas[sea];
    const mark = () => {
      // A lane that is already marked isn't entered twice, but the callback still goes out.
      if (!spotted.includes(number)) spotted.push(number);
      this.cb('onSpotted');
    };
    // Without the plane's model the lane is marked at once, and the page has nothing to wait for.
    if (!this.#plane.exists) {
      mark();
      return 0;
    }
    this.cb('onSpotter');
    this.#admirals[this.#shooter].act('look', 2.5);
    this.#plane.fly(this.#shooter, new Vector3(-17, 5.5, -9), flareAt.clone().setY(3), new Vector3(17, 6, -3), {
      seconds: 3.2,
      bank: 0.3,
      dropsAt: 0.5,
      // The mark is made when the flare comes down, 1.1 s after the drop, not when the plane lets
      // go of it.
      drop: (from) =>
        this.#shells.launch(from, flareAt, 1.1, 0, () => {
          this.#effects.firework(flareAt, '#ffd23a', '#fff3b0', 24);
          mark();
        }),
    });
    return MS.spot;
  }

  airStrike(cell: Cell, sea = this.#target): number {
    // An air strike is always a hit, so only the cell is asked for. The size of 1.6 enlarges the
    // blast and shakes the camera by 0.256 instead of 0.16.
    const strike = () => this.#resolve({ cell, result: 'hit' }, sea, 1.6);
    if (!this.#plane.exists) {
      strike();
      return MS.airStrikeWithoutPlane;
    }
    this.cb('onAirStrike');
    this.#admirals[this.#shooter].act('point', 2.6);
    this.#plane.fly(this.#shooter, new Vector3(-15, 10, -16), cellPoint(cell, 2.2), new Vector3(15, 8, 8), {
      seconds: 2.6,
      bank: -0.5,
      dropsAt: 0.47,
      drop: (from) => this.#shells.launch(from, cellPoint(cell, 0.1), 0.55, 0.2, strike),
    });
    return MS.airStrike;
  }

  sunk(type: ShipType, side: Side): number {
    // Recorded even for the sea that is out of sight, so that it is right when that sea is next
    // shown. Only the display below is skipped.
    this.#seas[side].sunk.push(type);
    if (side !== this.#target) return 0;
    this.cb('onSunk');
    const ship = this.#lagoon.reveal(type, false);
    const { focus } = this.#attention;
    // The vector is shared with the attention object. Without a ship to show, it stays at the
    // centre and the camera is not drawn to it.
    focus.set(0, 0, 0);
    let depth = 0;
    if (ship) {
      const { length, heading, ...at } = berthOf(ship);
      focus.copy(inWorld(at));
      // Half the ship's length as far as it runs along the z axis: a length of 2 gives 1 at
      // heading 0 and next to nothing at a right angle.
      depth = Math.abs(Math.cos(heading)) * 0.5 * length;
      this.#focusS = FOCUS_S;
      this.#effects.ripples.spread(focus, 0.6 * length);
      this.#effects.splash(focus, 0.8);
    }
    this.#signs.nameSunk(type, side, focus, depth);
    this.#admirals[this.#shooter].act('cheer', 2.6);
    this.#admirals[side].act('slump', 2.8);
    return MS.sunk;
  }

  lastStand(side: Side): number {
    this.#weather.turnTo(TINT.lastStand);
    this.#attention.closeUp = side;
    // Ends the close-up together with the 2600 ms of the moment. A reset in between drops this
    // step and clears the close-up itself.
    this.later(2.6, () => (this.#attention.closeUp = null));
    this.#admirals[side].act('grip', 3.2);
    this.#admirals[other(side)].act('look', 2.6);
    this.cb('onLastStand');
    return MS.lastStand;
  }

  suddenDeath(): number {
    // Writes into the existing object, because its towers and focus have to stay the same vectors.
    Object.assign(this.#attention, { mode: 'duel', closeUp: null });
    this.#weather.turnTo(TINT.duel);
    this.#signs.hide();
    for (const side of SIDES) this.#admirals[side].act('grip');
    this.cb('onSuddenDeath');
    return MS.suddenDeath;
  }

  duel(side: Side, value: number): number {
    const { x, z } = this.#places[side];
    // Fixed at launch, so that the shell's end, the burst and the figure share one point even if
    // the towers shift meanwhile.
    const burst = this.#over(side);
    this.#admirals[side].act('point', 1.6);
    this.cb('onFire');
    this.#shells.launch(new Vector3(x, 2.25, z), burst, 0.8, 1.2, () => {
      this.#effects.firework(burst, SIDE_COLOR[side], '#ffd23a');
      this.#signs.showDuel(side, value, burst);
      this.cb('onDuel');
    });
    return MS.duel;
  }

  /** The fog comes down once more, and lifts over the winner's fleet. */
  celebrate(side: Side): number {
    // Set before anything else lands: shells still in the air are not cancelled, but in this mode
    // their landings are recorded without being shown.
    Object.assign(this.#attention, { mode: 'final', winner: side, closeUp: null });
    this.#weather.turnTo(TINT.day);
    this.#towers.lit = side;
    this.#towers.flyFor(side);
    this.#signs.hide();
    this.#lagoon.sweep();
    // Waits for the sweep to cover the sea, so that the change to the winner's fleet isn't seen.
    this.later(SWEPT_S, () => {
      this.#lagoon.open(side);
      this.#plane.circle(side);
    });
    this.#admirals[side].grown = true;
    this.#admirals[side].act('salute', 2);
    // Takes over as the two-second salute runs out, and then holds until the next reset.
    this.later(2, () => this.#admirals[side].act('cheer'));
    this.#admirals[other(side)].act('slump');
    this.cb('onVictory');
    return MS.victory;
  }

  /**
   * Imported on demand, so the module loads only when someone asks for the pictures.
   */
  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { admirals: this.#admirals, effects: this.#effects, lagoon: this.#lagoon, plane: this.#plane };
  }

  // ---- Every frame ----

  protected animate(dt: number): void {
    const { t } = this;
    const attention = this.#attention;
    attention.t = t;
    // Comes first, because the towers and admirals updated below stand on these points. It runs
    // every frame, so they follow a change in the shape of the view.
    placeTowers(this.#places, narrowness(this.camera));
    this.#focusS -= dt;
    // Eases towards 1 while a sunk ship holds the view and back to 0 afterwards, so the camera
    // glides instead of jumping.
    attention.focused = approach(attention.focused, this.#focusS > 0 ? 1 : 0, 2.2, dt);
    this.#lagoon.marks.clearing = this.#focusS > 0 ? attention.focus : null;
    this.#weather.update(dt);
    this.#lagoon.update(t, dt, attention.mode !== 'duel' && !attention.closeUp);
    this.#island.update(t);
    this.#plane.update(t, dt);
    this.#towers.update(t, dt);
    this.#admirals.red.update(t, dt);
    this.#admirals.blue.update(t, dt);
    this.#signs.update(t, dt);
    if (attention.mode === 'final' && happens(3.5, dt)) this.#firework();
    this.#effects.update(dt);
    // Comes last, so that the camera is aimed with this frame's tower places and focus.
    aimCamera(this.camera, attention);
  }

  override update(dt: number): void {
    // The base class has to finish its frame first, because the next step measures from the
    // camera's resulting place.
    super.update(dt);
    this.#follow();
  }

  /** What depends on where the camera has got to. */
  #follow(): void {
    // Three.js would otherwise refresh this matrix only on rendering, and the numbers and sky
    // would be fitted to the previous frame's camera.
    this.camera.updateMatrixWorld();
    this.#lagoon.fitNumbers(this.t, this.camera, this.heightPx);
    this.#weather.fitTo(this.camera);
  }

  #firework(): void {
    const at = new Vector3(randomIn(-6.5, 6.5), randomIn(3.8, 6.4), randomIn(-4, -1));
    // The winner's colour joins the five fixed ones, so each of the two picks has six to draw from
    // and may repeat the other.
    const colors = [SIDE_COLOR[this.#attention.winner ?? 'red'], ...FIREWORKS];
    const pick = () => colors[Math.floor(randomIn(0, colors.length))] ?? '#fff';
    this.#effects.firework(at, pick(), pick());
    this.cb('onFirework');
  }

  #reset(mode: Mode): void {
    // Drops every pending step before the parts are put back, or an old one could still change
    // them later. Callers set their own poses, weather and sea after this, since it returns all of
    // them to rest.
    this.clock.clear();
    Object.assign(this.#attention, { mode, winner: null, closeUp: null, focused: 0 });
    this.#focusS = this.camera.shake = 0;
    this.#weather.set(TINT.day);
    this.#lagoon.stopSweep();
    this.#lagoon.vessels.parade = null;
    this.#signs.hide();
    this.#shells.hideAll();
    this.#effects.sweepUp();
    this.#plane.stop();
    this.#towers.flyFor(null);
    this.#towers.lit = null;
    for (const side of SIDES) {
      this.#admirals[side].grown = false;
      this.#admirals[side].act('idle');
    }
  }

  /** Where a side's shot in a duel bursts, and its figure stands. */
  #over(side: Side): Vector3 {
    const { x, z } = this.#places[side];
    // Pulled in to 0.55 of the tower's distance from the middle, high above it and a little
    // behind.
    return new Vector3(0.55 * x, 5.6, z - 1.2);
  }

  /** The sea that this side fires at. */
  #showSeaOf(shooter: Side): void {
    // Must come before the sea is shown, because the target is worked out from the shooter.
    this.#shooter = shooter;
    this.#towers.lit = shooter;
    this.#lagoon.show(this.#target, this.#seas[this.#target], this.#fleets[this.#target]);
  }

  /** From one of the shooter's three guns, out of sight behind his tower. */
  #fire(target: Vector3, seconds: number, arc: number | undefined, land: () => void, gun = 0): void {
    // Gun 0 stands 14.5 out at z 3. Guns -1 and 1 stand 14.1 out, at z 1.2 and 4.8.
    const muzzle = new Vector3(wayTo(this.#shooter) * (14.5 - 0.4 * Math.abs(gun)), 2.6, 3 + 1.8 * gun);
    this.#effects.puff(PUFFS.muzzle, 10, muzzle);
    this.cb('onFire');
    this.#shells.launch(muzzle, target, seconds, arc, land);
  }

  /** On a slow device, the turn may have changed or the game be over before a shell comes down. */
  #resolve(landing: Landing, sea: Side, size = 1): void {
    const { cell, result } = landing;
    const at = cellPoint(cell);
    // A repeated shot is left out, so the cell keeps its first result. The rest is recorded even
    // if the landing isn't shown, for when this sea comes back into view.
    if (result !== 'already') this.#seas[sea].fired[cell] = result;
    if (sea !== this.#target || this.#attention.mode === 'final') return;
    this.#lagoon.land(landing);
    const shooter = this.#admirals[this.#shooter];
    if (result === 'hit') {
      this.#effects.boom(at, size);
      this.camera.jolt(0.16 * size);
      shooter.act('cheer', 1.3);
      this.#admirals[sea].act('slump', 1.4);
      this.cb('onHit', cell, sea);
    } else if (result === 'miss') {
      this.#effects.splash(at);
      // A miss doesn't break off a cheer, so a hit early in a broadside is still celebrated while
      // later shells splash.
      if (!shooter.cheering) shooter.act('look', 1);
      this.cb('onMiss', cell, sea);
    } else {
      this.#effects.splash(at, 0.35);
      this.cb('onAlready');
    }
  }
}

export const createVididavad = (mount: HTMLElement, options: SceneOptions<SeaCalls> = {}): Promise<SeaScene> =>
  openScene(mount, options, SETTING, (stage: Stage<SeaCalls>) => new SeaScene(stage));
