/*
 * Stages the duel in three.js as a series of timed shows. The public methods that set off a show
 * return its length in milliseconds at once, while its later steps wait on the scene's clock and
 * report through named callbacks. A lobby, a new duel, a jump or a celebration first clears what
 * was under way, so no step of an old show runs into the new one. Between these calls, animate
 * moves the parts on frame by frame and aims the camera by the current shot. The astronauts may be
 * missing when models fail to load, and the shows then run without them.
 */
import { Fog, type Object3D } from 'three';
import { clamp, range } from '../../../common/numbers';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { reflections } from '../../scene/reflections';
import { shadowed } from '../../scene/shapes';
import { Alarm } from './scene/alarm';
import type { Astronaut } from './scene/astronaut';
import { Cast } from './scene/cast';
import { Crown, spotlight } from './scene/crown';
import { Effects, PUFFS, SPARKS } from './scene/effects';
import { Jets, MOST_PIPS, Pips, ThrowerRing } from './scene/gear';
import { Hatch } from './scene/hatch';
import { FORWARD, OFF_STAGE_X } from './scene/layout';
import { Plaque } from './scene/plaque';
import { doubleSign, Scores } from './scene/scores';
import { paintBay } from './scene/suits';
import { aimCamera, type Shot } from './scene/views';
import type { BySide, Mode, Ring, Side } from './state';

/**
 * What the scene tells its owner, with the arguments of each call. They come at the moment
 * something is seen, which can be seconds after the method that set it off has returned.
 */
type VivizazCalls = {
  /** A Challenger enters. */
  onApproach: [];
  onHeadStart: [pip: number, pips: number];
  /** A bullseye lifts its thrower off the deck. */
  onBlast: [side: Side];
  onDecompression: [];
  onStillChamp: [];
  onNewChampion: [];
  /** The crown is on. */
  onCrown: [];
  onVivizaz: [door: 'open' | 'close'];
  onYell: [];
  onHallOfFame: [];
};

/**
 * All that setDuel needs to build a moment of a duel without playing what led to it.
 */
interface Standing {
  mode: Mode;
  scores: BySide<number>;
  thrower: Side;
  decompression: boolean;
  headStart: number;
}

const SETTING: Setting = {
  base: './vivizaz-assets/',
  models: ['airlockdoor', 'bay', 'championastronaut', 'challengerastronaut'],
  pictures: ['space.webp'],
  exposure: 1.08,
  haze: '#10141f',
  fog: { near: 12, far: 30 },
  lens: { fov: 37, near: 0.1, far: 200, rate: 1.6, minAspect: 1.6, minUprightAspect: 1.2 },
};
const LIFE_OF_PIP_S = 0.22;
const POINTS_A_PIP = 5;
/**
 * Seconds from the opening of the hatch: the loser is pulled off at 0.63, the rush of air ends at
 * 5.13, the hatch shuts at 5.53, and the show is over at 6.43. The order must hold, as result goes
 * by lasts to bring the camera back after the hatch has shut.
 */
const AIRLOCK = { pulls: 0.63, calms: 5.13, shuts: 5.53, lasts: 6.43 };
const CELEBRATION_MS = 7600;

const toMs = (seconds: number): number => Math.round(1000 * seconds);

/** How long a dart shows, by its score. */
function dartMs(score: number, ring: Ring): number {
  // The ring is asked before the score, so a bull that counts double for 100 still gets its 1700
  // ms, and a miss is settled first.
  if (ring === 'miss' || !score) return 1300;
  if (ring === 'bull') return 1700;
  if (score >= 100) return 1400;
  if (score >= 50) return 1200;
  return score >= 20 ? 1100 : 800;
}

/** A spaceship's airlock bay, with two astronauts who both want the crown. */
export class VivizazScene extends GameScene<VivizazCalls> {
  readonly #alarm = new Alarm();
  readonly #hatch: Hatch;
  readonly #crown: Crown;
  readonly #spotlight = spotlight();
  readonly #plaque: Plaque;
  readonly #scores = new Scores();
  readonly #x2 = doubleSign();
  readonly #pips = new Pips();
  readonly #jets = new Jets();
  readonly #ring = new ThrowerRing();
  readonly #effects: Effects;
  readonly #cast: Cast;
  #shot: Shot = 'lobby';
  /**
   * The scene time at which the current shot began; the camera's path is worked out from the time
   * since then.
   */
  #shotSince = 0;

  constructor(stage: Stage<VivizazCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    const mirrored = reflections(this.renderer, paintBay);
    this.#cast = new Cast(models, mirrored);
    this.#effects = new Effects(!!options.light);
    this.#hatch = new Hatch(models.get('airlockdoor'), pictures.get('space.webp'));
    this.#crown = new Crown(mirrored);
    this.#plaque = new Plaque(mirrored);
    const bay: Object3D | undefined = models.get('bay');
    if (bay) this.world.add(shadowed(bay, false));
    this.world.add(this.#alarm, this.#hatch, this.#crown, this.#spotlight, this.#plaque, this.#effects);
    this.world.add(this.#scores, this.#x2, this.#cast, this.#ring);
    // Comes last, because the lobby already uses the hatch, the crown, the cast and the plaque
    // made above.
    this.lobby({ vacant: true });
  }

  /**
   * If the cast hands back a Champion he wears the crown, and otherwise it waits for an owner. It
   * takes 0 ms, so nothing has to be waited for.
   */
  lobby({ vacant }: { vacant: boolean }): number {
    this.#clear();
    const champion = vacant ? this.#cast.covet() : this.#cast.wait();
    if (champion) this.#crown.crown(champion);
    else this.#crown.wait();
    this.#crown.flare(0.55);
    this.#film('lobby');
    return 0;
  }

  /** The Champion, if there is one, for the end of the evening. */
  close(): void {
    const [champion] = this.#cast.sides;
    champion?.go(0, 0.5, FORWARD);
    champion?.call(() => champion.cheer(Number.POSITIVE_INFINITY));
    this.#crown.flare(1.6);
    this.#film('closing');
  }

  /**
   * The two walk in, then those entering point and the scores appear. The 1.9 s after the walk
   * leave room for the 1.8 s of pointing.
   */
  startDuel(mode: Mode): number {
    const walkS = this.#meet(mode);
    this.cb('onApproach');
    this.#effects.puff(PUFFS.air, 16, OFF_STAGE_X - 0.8, 0.7, 0.1, -2);
    this.#alarm.flash = 3;
    this.later(walkS, () => {
      for (const man of this.#cast.entering) man.call(() => man.act('point', 1.8));
      this.#alarm.flash = 2;
      this.#scores.on = true;
    });
    return toMs(walkS + 1.9);
  }

  /**
   * Lights the pips one by one while side 1's score climbs with them. 40 points give 8 pips and
   * steps of 5; 12 points give 2 pips, and the score goes to 6 and then 12. Because each step is a
   * share of the points, the last one lands on the full head start even where rounding or
   * MOST_PIPS changed the number of pips.
   */
  headStart(points: number): number {
    const pips = Math.min(MOST_PIPS, Math.round(points / POINTS_A_PIP));
    if (!pips) return 0;
    // The pips hang on the chest of side 1 and move with it; they aren't part of the world by
    // themselves.
    this.#cast.sides[1]?.chest.add(this.#pips);
    for (const pip of range(0, pips - 1)) {
      this.later(LIFE_OF_PIP_S * pip, () => {
        this.#pips.light(pip + 1);
        this.#scores.set(0, Math.round((points * (pip + 1)) / pips));
        this.cb('onHeadStart', pip, pips);
      });
    }
    this.later(LIFE_OF_PIP_S * pips, () => this.#cast.sides[1]?.act('pump', 1));
    return toMs(LIFE_OF_PIP_S * pips + 0.6);
  }

  /**
   * Also ends the clock warning, which belonged to the visit before.
   */
  setThrower(side: Side): number {
    this.#cast.giveThrow(side);
    this.clockWarning(false);
    return 600;
  }

  /**
   * Shows one dart. The score is the counted one, after doubling, so a doubled 50 that isn't a
   * bull gets the cheer and hop of 100. Without an astronaut on that side there is nothing to
   * show, and 0 ms are returned.
   */
  dart(side: Side, score: number, ring: Ring): number {
    const man = this.#cast.sides[side];
    if (!man) return 0;
    const { x, z } = man.position;
    if (ring === 'miss' || !score) {
      man.act('shake', 1.3);
      this.#effects.pop(side, '0', '#aab2c4');
      return dartMs(score, ring);
    }
    this.#effects.pop(side, `+${score}`, this.#cast.color(side));
    if (ring === 'bull') {
      this.#jets.fire(man, 1.5);
      man.hop(0.5, 1.5);
      man.cheer(1.5);
      this.camera.jolt(0.1);
      this.cb('onBlast', side);
      this.#effects.spark(SPARKS.blast, 50, x, 0.1, z);
      this.#effects.puff(PUFFS.air, 10, x, 0.15, z);
    } else if (score >= 100) {
      man.cheer(1.4);
      man.hop(0.35, 0.6);
      this.#effects.spark(SPARKS.gold, 30, x, 1.7, z);
    } else if (score >= 50) man.cheer(1.1);
    else man.act('pump', score >= 20 ? 1.1 : 0.7);
    return dartMs(score, ring);
  }

  setScores(last: number, first: number): number {
    this.#scores.set(last, first);
    return 0;
  }

  /**
   * Sets the lasting alarm on three parts at once. Switching it on also flashes and is reported;
   * switching it off is silent and takes no time.
   */
  decompression(on: boolean): number {
    this.#alarm.on = this.#hatch.alarm = this.#scores.alarm = on;
    if (!on) return 0;
    this.cb('onDecompression');
    this.#alarm.flash = 4;
    return 1500;
  }

  /** False, or the seconds left. */
  clockWarning(left: number | false): number {
    // Grows as time runs out: 10 seconds left give 1, 3 give 8 and 0 gives 11. More than 10 stay
    // at 1, so 0 is kept for no warning.
    this.#alarm.warning = left === false ? 0 : clamp(11 - left, 1, 11);
    return 0;
  }

  /**
   * The whole ending: a defence or a coronation, then the airlock for the loser, then back to the
   * duel's view. The airlock waits until 2.2 s after the start for a defence and 3.2 s for a new
   * Champion, since the coronation is longer.
   */
  result(winner: Side): number {
    const cast = this.#cast;
    const keeps = cast.mode === 'title' && winner === 0;
    const loser = cast.sides[winner ? 0 : 1];
    // Must come before the later calls below, or it would drop the very steps of this show.
    this.clock.clear();
    this.clockWarning(false);
    this.#scores.on = false;
    this.#pips.light(0);
    cast.partWays(winner);
    if (keeps) this.later(0.4, () => this.#defend());
    else this.later(0.3, () => this.#crownWinner(winner));
    const middle = keeps ? 2.2 : 3.2;
    if (loser) this.later(middle, () => this.#blowOut(loser));
    // With no loser on stage the airlock is left out, and its 6.43 s with it.
    const end = middle + (loser ? AIRLOCK.lasts : 0);
    this.later(end, () => {
      cast.settleChampion();
      this.#film('duel');
    });
    return toMs(end + 1.6);
  }

  /**
   * Lowers the plaque and lets the crown rise to it. With a visible Champion he first steps aside,
   * salutes and leaves at 4 s; without one the crown rises sooner, at 1.6 s. Both ways return the
   * same length.
   */
  celebrate({ name, wins }: { name: string; wins: number }): number {
    this.#clear();
    this.#plaque.engrave(name, wins);
    this.#plaque.lowered = true;
    this.cb('onHallOfFame');
    this.#film('fame');
    this.later(1.4, () => {
      const { x, z } = this.#plaque.position;
      this.#effects.spark(SPARKS.gold, 90, x, 2.1, z + 0.4);
      this.#effects.puff(PUFFS.flash, 1, x, 2.1, z + 0.4);
    });
    const hero = this.#cast.champion;
    this.#cast.makeRoom();
    if (!hero?.visible) {
      this.later(1.6, () => this.#crown.rise(this.#plaque.top, 1.4));
      return CELEBRATION_MS;
    }
    hero.go(-1.25, 0.3, FORWARD, 'idle', 1.2);
    this.later(1.5, () => hero.act('salute', 2.2));
    this.later(2.4, () => this.#crown.rise(this.#plaque.top, 1.4));
    this.later(4, () => {
      hero.go(-OFF_STAGE_X, 0.05, Math.PI, 'idle', 1.5);
      this.#effects.puff(PUFFS.air, 12, -OFF_STAGE_X + 0.6, 0.7, 0.1, 1.4);
    });
    // Lies beyond the 7.6 s returned, so a show that clears the clock before then keeps the camera
    // for itself.
    this.later(8, () => this.#film('duel'));
    return CELEBRATION_MS;
  }

  /** Jumps to a moment of a duel. */
  setDuel({ mode, scores, thrower, decompression, headStart }: Standing): number {
    this.#meet(mode);
    this.#cast.giveThrow(thrower, true);
    this.#scores.on = true;
    this.#scores.set(...scores);
    this.#alarm.on = this.#hatch.alarm = this.#scores.alarm = decompression;
    // Set directly, because animate shows the x2 sign only while red is above 0.5.
    this.#alarm.red = decompression ? 1 : 0;
    this.#cast.sides[1]?.chest.add(this.#pips);
    this.#pips.light(Math.round(headStart / POINTS_A_PIP));
    return 0;
  }

  override get sights() {
    const [left, right] = this.#cast.sides;
    return { left, right };
  }

  /**
   * Imported when called, so the module isn't loaded with the scene.
   */
  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { sides: this.#cast.sides, crown: this.#crown, hatch: this.#hatch, scores: this.#scores };
  }

  /**
   * The order carries data within a frame: the cast moves first, the hatch is updated before the
   * alarm that takes its opening, and the x2 sign comes after the alarm whose red it reads.
   */
  protected animate(dt: number): void {
    const { t } = this;
    this.#cast.animate(dt, t);
    // Brings the world matrices up to the poses just set, so that the parts updated below can read
    // this frame's positions.
    this.world.updateMatrixWorld();
    this.#crown.update(t, dt);
    this.#spotlight.visible = this.#crown.waiting;
    this.#hatch.update(t, dt);
    this.#alarm.opening = this.#hatch.opening;
    this.#alarm.update(t, dt, this.world.fog instanceof Fog ? this.world.fog : null);
    this.#plaque.update(dt);
    this.#scores.update(this.#cast, dt);
    this.#x2.visible = this.#alarm.red > 0.5 && this.#scores.on;
    // Twice as wide as high, and pulsing between 0.94 and 1.06 of its size about once a second.
    this.#x2.scale.set(2, 1, 1).multiplyScalar(1 + 0.06 * Math.sin(6 * t));
    this.#ring.update(this.#cast, t);
    this.#jets.update(dt);
    this.#effects.update(dt);
    aimCamera(this.camera, this.#shot, t - this.#shotSince);
  }

  #film(shot: Shot): void {
    // Asking for the shot that is already on leaves its start time alone, so the camera's movement
    // doesn't begin again.
    if (shot !== this.#shot) this.#shotSince = this.t;
    this.#shot = shot;
  }

  /** The two of a duel, who are still on their way. */
  #meet(mode: Mode): number {
    this.#clear();
    const walkS = this.#cast.enter(mode);
    this.#scores.set(0, 0);
    if (mode === 'title' && this.#cast.champion) this.#crown.crown(this.#cast.champion);
    else this.#crown.wait();
    this.#film('duel');
    return walkS;
  }

  /** Ends whatever was under way, and with it the alarm. */
  #clear(): void {
    // The steps put off with later go first; left in place, they would still move the parts reset
    // below and call back for a show that is gone.
    this.clock.clear();
    this.#hatch.shut();
    this.#alarm.calm();
    this.#scores.on = this.#scores.alarm = false;
    this.#pips.light(0);
    this.#effects.sweepUp();
    this.#plaque.stow();
    this.camera.shake = 0;
  }

  /**
   * The callback and the crown's twirl come before the check, so a defence is reported even when
   * there is no astronaut to cheer.
   */
  #defend(): void {
    const { champion } = this.#cast;
    this.cb('onStillChamp');
    this.#crown.twirl();
    if (!champion) return;
    champion.cheer(1.1);
    champion.hop(0.25, 0.5);
    this.#effects.spark(SPARKS.gold, 40, champion.position.x, 2, champion.position.z);
  }

  #crownWinner(winner: Side): void {
    const man = this.#cast.sides[winner];
    this.cb('onNewChampion');
    if (!man) return;
    this.#film('crown');
    // The rest waits until the crown has arrived. Only then does the cast make the winner
    // Champion, and if enthrone returns a figure, the crown, the cheer and the sparks go by that
    // one and not by man.
    this.#crown.crown(man, 1.6, () => {
      const champion = this.#cast.enthrone(winner) ?? man;
      const { x, z } = champion.position;
      this.cb('onCrown');
      this.#crown.crown(champion);
      this.#crown.flare(1.5);
      champion.cheer(2);
      this.#effects.puff(PUFFS.flash, 1, x, 1.8, z + 0.3);
      this.#effects.spark(SPARKS.gold, 70, x, 1.9, z);
      this.#effects.celebrate(x);
    });
  }

  /**
   * Opens the hatch with a rush of air and leaves the rest to the times in AIRLOCK. The yell is
   * called by the astronaut on his way out, not by the clock here.
   */
  #blowOut(loser: Astronaut): void {
    const hatch = this.#hatch;
    hatch.open = hatch.rush = true;
    this.#alarm.flash = 5;
    this.#film('airlock');
    this.cb('onVivizaz', 'open');
    this.later(AIRLOCK.pulls, () => {
      const { x, z } = loser.position;
      this.#effects.puff(PUFFS.dust, 12, x, 0.3, z);
      loser.blowOut(this.camera.position, () => this.cb('onYell'));
    });
    this.later(AIRLOCK.calms, () => (hatch.rush = false));
    this.later(AIRLOCK.shuts, () => {
      // Shutting the hatch also ends an alarm that decompression had switched on.
      hatch.open = hatch.alarm = this.#alarm.on = false;
      this.cb('onVivizaz', 'close');
    });
  }
}

/**
 * Resolves to the scene once openScene has made its stage from SETTING; the constructor itself
 * needs the loaded models and can't load them.
 */
export const createVivizaz = (mount: HTMLElement, options: SceneOptions<VivizazCalls> = {}): Promise<VivizazScene> =>
  openScene(mount, options, SETTING, (stage: Stage<VivizazCalls>) => new VivizazScene(stage));
