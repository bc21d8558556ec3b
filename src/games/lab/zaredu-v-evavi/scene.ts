/*
 * Animates the tug of war in 3D and tells its caller how long each moment lasts. Methods such as
 * pull, butter and celebrate only start something and return milliseconds; animate then carries it
 * forward frame by frame. A frame first moves the marker through the running heave or win, then
 * derives the rope's place from it, and lets the pullers, rope, effects, pool, pegs, name tag and
 * camera follow. The pullers share one #tug object, from which they read the moment and through
 * which they report bumps, stamps and splashes. A win stays until lobby, play or restore resets
 * the scene.
 */
import type { Object3D, Sprite } from 'three';
import { cutName } from '../../../common/names';
import { clamp } from '../../../common/numbers';
import { mownLawn } from '../../scene/countryside/lawn';
import { easeOutBack, happens, lerp, luck, randomIn, sineBump, smoothStep } from '../../scene/easing';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { card, fittedText, Painting } from '../../scene/painting';
import { placed } from '../../scene/shapes';
import { heading, other } from './logic';
import { Effects, PUFFS } from './scene/effects';
import { daylight, fete, PegLine, Pool } from './scene/ground';
import { POOL, SKY, SKY_PICTURE, sideOf, stepFor, TEAM_COLORS, TEAM_DEPTH } from './scene/layout';
import { type Heave, Puller, type Tug } from './scene/puller';
import { Rope } from './scene/rope';
import type { ByTeam, Team } from './state';

type TugCalls = {
  /** A heave leaves its wind-up. */
  onHeave: [team: Team, amount: number, big: boolean];
  /** Somebody sits down hard. */
  onBump: [team: Team];
  /** The butter dish lands on the rope. */
  onSquelch: [count: number];
  /**
   * Comes from a puller that stamps while its team digs in.
   */
  onThud: [];
  /** A loser lands in the custard; the front one, slot 0, first. */
  onSplash: [slot: number];
  /**
   * Sent once in each win, after the last loser has gone in.
   */
  onCheer: [winners: Team];
};

interface Entry {
  name?: string;
  color?: string | null;
}

interface Position {
  /**
   * Counted as in the rules: above zero towards the Smalls, below towards the Talls.
   */
  marker: number;
  butter: number;
  /**
   * The id is the player's index in the team list given to play, not a seat in the game.
   */
  thrower: readonly [team: Team, id: number];
  dug: ByTeam<boolean>;
}

interface RunningHeave extends Heave {
  /**
   * Seconds since the heave was asked for, wind-up included.
   */
  t: number;
  leadS: number;
  pullS: number;
  from: number;
  to: number;
  /**
   * Keeps onHeave, the jolt and the dust to a single time.
   */
  begun: boolean;
}

interface RunningWin {
  team: Team;
  /**
   * Starts at -preS and passes zero when the marker reaches the end, so the other times count from
   * there.
   */
  t: number;
  gapS: number;
  endS: number;
  preS: number;
  from: number;
  to: number;
  ms: number;
  cheered: boolean;
}

const SETTING: Setting = {
  base: './zaredu-v-evavi-assets/',
  models: ['small', 'lass', 'tall', 'aunt', 'custard-pool', 'tug-rope', 'butter-dish', 'peg'],
  pictures: [SKY_PICTURE],
  exposure: 1.08,
  haze: SKY,
  fog: { near: 150, far: 400 },
  lens: { fov: 17, near: 1, far: 300, rate: 2.4 },
};
/**
 * For players without a colour of their own, picked by id and repeating after four.
 */
const TINTS: ByTeam<readonly string[]> = [
  ['#33b4ff', '#ff5fa8', '#3ddc84', '#b06bff'],
  ['#ff7a1a', '#ffd400', '#e5484d', '#17b8a6'],
];
const LOBBY_NAMES: readonly Entry[] = [{}, {}, {}];
/**
 * Entries past this many are not drawn, and setThrower answers 0 for their ids.
 */
const MOST_A_SIDE = 7;
const GAP: ByTeam<number> = [0.58, 0.62];
const STEP_FORWARD_MS = 900;
const STAMP_MS = 900;
/**
 * The countdown stands still during a heave, so this is the rest between two heaves and not their
 * rhythm.
 */
const LOBBY_HEAVE_S = 2.3;
const NAME_LETTERS = 12;
/** Half the picture's width at distance 1. */
const HALF_WIDTH = Math.tan((SETTING.lens.fov * Math.PI) / 360) * (16 / 9);

/** A village fete: two teams on one rope, and a paddling pool of custard between them. */
export class TugScene extends GameScene<TugCalls> {
  readonly #effects: Effects;
  readonly #pool: Pool;
  readonly #pegs: PegLine;
  readonly #rope: Rope;
  readonly #tagMap = new Painting(512, 160);
  readonly #tag: Sprite;
  readonly #tug: Tug;
  readonly #models: ByTeam<readonly Object3D[]>;
  readonly #light: boolean;
  #teams: [Puller[], Puller[]] = [[], []];
  #tagged: Puller | null = null;
  /** Whose name the tag shows. */
  #painted: Puller | null = null;
  #mode: 'lobby' | 'play' | 'win' = 'lobby';
  #end = 10;
  #marker = 0;
  #heave: RunningHeave | null = null;
  #win: RunningWin | null = null;
  #lobbyS = 1.2;

  constructor(stage: Stage<TugCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    // A model that failed to load is left out, and the other one of that team then serves for
    // everybody.
    const people = (...names: string[]) => names.map((name) => models.get(name)).filter((model) => !!model);
    this.#models = [people('small', 'lass'), people('tall', 'aunt')];
    this.#light = !!options.light;
    this.#effects = new Effects(this.#light);
    this.#pool = new Pool(models.get('custard-pool'));
    this.#pegs = new PegLine(models.get('peg'));
    // The rope calls this later, when the dish lands, so the count is read at that moment.
    this.#rope = new Rope(models.get('tug-rope'), models.get('butter-dish'), this.#effects, () =>
      this.cb('onSquelch', this.#rope.butter),
    );
    this.#tag = card(this.#tagMap, 0.68, true);
    const sky = pictures.get(SKY_PICTURE);
    if (sky) this.world.add(fete(sky));
    this.world.add(
      ...daylight(),
      placed(mownLawn(), 0, 0, -3),
      this.#pool,
      this.#pegs,
      this.#rope,
      this.#effects,
      this.#tag,
    );
    // One object for the whole life of the scene; animate and the methods below change its fields,
    // and every puller gets it on each update.
    this.#tug = {
      t: 0,
      ropeX: 0,
      heave: null,
      win: null,
      dug: [false, false],
      atEdge: [false, false],
      rope: this.#rope,
      effects: this.#effects,
      jolt: (amount) => this.camera.jolt(amount),
      bumped: (team) => this.cb('onBump', team),
      stamped: () => this.cb('onThud'),
      splashed: (slot) => this.cb('onSplash', slot),
    };
    // Comes last because setting up a lobby needs the pegs, rope, pool and #tug.
    this.lobby();
  }

  lobby(): void {
    this.#setUp(this.#end, [LOBBY_NAMES, LOBBY_NAMES]);
    this.#mode = 'lobby';
    this.#lobbyS = 1.2;
  }

  play({ smalls = [{}], talls = [{}], rope = 10 }: { smalls?: Entry[]; talls?: Entry[]; rope?: number } = {}): void {
    this.#setUp(rope, [smalls, talls]);
    this.#mode = 'play';
  }

  /** Straight to a position, with nothing moving and nothing heard. */
  restore({ marker, butter, thrower, dug }: Position): void {
    // Slots are dealt before #reset makes the pullers ready, and walkRound is not called, so
    // nobody walks. The dug flags must wait until after #reset, which clears them.
    this.#arrange(...thrower);
    this.#reset(marker, butter);
    this.#mode = 'play';
    this.#tug.dug = [...dug];
  }

  setThrower(team: Team, id: number): number {
    const moved = this.#arrange(team, id);
    moved?.walkRound();
    return moved ? STEP_FORWARD_MS : 0;
  }

  pull(team: Team, pull: number, marker: number, { big = false } = {}): number {
    if (this.#win) return 0;
    // The amount shapes only effort and time; where the rope goes is decided by marker alone. A
    // pull of 0 still counts as 1.
    const amount = clamp(pull || 1, 1, 6);
    const leadS = big ? 0.3 : 0.16;
    const pullS = big ? 1 : 0.62 + 0.09 * Math.min(amount, 4);
    const to = clamp(marker, -this.#end, this.#end);
    // Takes the place of a heave still running and starts from wherever the marker is now.
    this.#heave = {
      team,
      amount,
      big,
      t: 0,
      leadS,
      pullS,
      from: this.#marker,
      to,
      begun: false,
      strain: 0,
      progress: 0,
    };
    // The heave ends at 1.15 of pullS, at most 0.15 s past it, so the extra 0.25 s covers it. An
    // amount of 2 gives 0.8 + 0.16 + 0.25 s, or 1210.
    return Math.round(1000 * (pullS + leadS + 0.25));
  }

  slip(team: Team): number {
    const front = this.#win ? undefined : this.#front(team);
    if (!front) return 0;
    this.#rope.slack[team] = 1;
    return front.slip();
  }

  butter(count: number): number {
    return this.#rope.spread(clamp(Math.floor(count), 0, 2));
  }

  digIn(team: Team, on = true): number {
    const was = this.#tug.dug[team];
    this.#tug.dug = team ? [this.#tug.dug[0], on] : [on, this.#tug.dug[1]];
    // Letting go, or digging in twice, takes no time and starts no stamping.
    if (!on || was) return 0;
    // Each slot starts 0.07 s after the one before it, so the stamp runs down the line. Anybody
    // busy with something else is left alone.
    for (const puller of this.#teams[team]) if (puller.act === 'hold') puller.begin('stomp', -0.07 * puller.slot);
    return STAMP_MS;
  }

  /** The losers are hauled to the pool and go in one by one; then the winners line up and cheer. */
  celebrate(team: Team): number {
    if (this.#win) return this.#win.ms;
    const to = heading(team) * this.#end;
    const way = Math.abs(to - this.#marker);
    // From marker 4 to an end at 10 the haul takes 0.5 + 0.54 = 1.04 s, and never more than 1.5.
    // At the end already, it is left out.
    const preS = way < 0.01 ? 0 : Math.min(1.5, 0.5 + 0.09 * way);
    const losers = [...this.#teams[other(team)]].sort((a, b) => a.slot - b.slot);
    const gapS = losers.length > 4 ? 0.4 : 0.5;
    // Three losers give 0.75 + 2 * 0.5 + 0.6 = 2.35 s. The 0.75 has to match the first goS below.
    const endS = 0.75 + Math.max(0, losers.length - 1) * gapS + 0.6;
    const side = sideOf(other(team));
    for (const [place, loser] of losers.entries()) {
      // Spreads the landings round an oval in the pool; somebody alone goes into its middle.
      const angle = (place * 2 * Math.PI) / losers.length + 0.5;
      const out = losers.length > 1 ? 1 : 0;
      loser.landing.set(-side * 0.56 * out * Math.cos(angle), 0, 0.4 * out * Math.sin(angle));
      loser.goS = 0.75 + place * gapS;
      loser.begin('drag');
    }
    for (const winner of this.#teams[team]) winner.begin('haul');
    this.#heave = null;
    this.#mode = 'win';
    this.#tug.dug = [false, false];
    this.#tagged = null;
    const ms = Math.round(1000 * (endS + preS));
    // The negative start holds the losers' own times back until the rope has been hauled in.
    this.#win = { team, t: -preS, preS, gapS, endS, from: this.#marker, to, ms, cheered: false };
    return ms;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { teams: this.#teams, pegs: this.#pegs, pool: this.#pool };
  }

  protected animate(dt: number): void {
    const tug = this.#tug;
    if (this.#mode === 'lobby') this.#tugAlone(dt);
    // The marker has to move before anything below reads it; otherwise rope, pullers and pegs
    // would lag a frame behind.
    if (this.#heave) this.#moveHeave(this.#heave, dt);
    if (this.#win) this.#moveWin(this.#win, dt);
    // A slight sway keeps a resting rope alive; it stops for a win.
    const wander = this.#win ? 0 : 0.035 * Math.sin(1.9 * this.t) + 0.015 * Math.sin(3.1 * this.t + 1);
    tug.t = this.t;
    // A marker above zero moves the rope towards negative x.
    tug.ropeX = -this.#marker * stepFor(this.#end) + wander;
    // The spare hundredth lets a marker of 9 on a rope of 10 count as the edge despite rounding.
    // Each team stands there when the others are one step from winning.
    const edge = this.#end - 1.01;
    tug.atEdge[0] = !this.#win && this.#marker <= -edge;
    tug.atEdge[1] = !this.#win && this.#marker >= edge;
    for (const team of this.#teams) for (const puller of team) puller.update(tug, dt);
    // Needs the hands where the pullers have just put them, and must come before the rope is
    // updated.
    this.#gripRope();
    this.#rope.update(this.t, dt, tug.ropeX, !!this.#heave);
    this.#effects.update(dt);
    this.#pool.update(this.t, dt, this.#effects, !!this.#win);
    this.#pegs.update(this.t, dt, this.#marker, !this.#win || this.#win.t < this.#win.endS + 0.3);
    this.#placeTag();
    this.#aim();
  }

  #setUp(end: number, entries: ByTeam<readonly Entry[]>): void {
    this.#end = end;
    this.#pegs.setLength(end);
    for (const puller of this.#teams.flat()) discard(puller);
    const team = (side: Team) =>
      entries[side].slice(0, MOST_A_SIDE).map(({ name = '', color }, id) => {
        // The player's own colour first, then a tint by id.
        const tint = color ?? TINTS[side][id % 4] ?? TEAM_COLORS[side];
        const model = this.#models[side][id % this.#models[side].length];
        if (!model) throw new Error('A tug of war needs both teams');
        return new Puller(model, side, id, name, tint, this.#light);
      });
    this.#teams = [team(0), team(1)];
    this.world.add(...this.#teams.flat());
    for (const side of [0, 1] as const) this.#arrange(side, 0);
    // #arrange has just tagged a front player; no name is to show until setThrower or restore
    // chooses one.
    this.#tagged = null;
    this.#reset(0, 0);
  }

  /** Puts one of a team in front and the others, in their order, behind. Answers who had to move. */
  #arrange(team: Team, id: number): Puller | null {
    const pullers = this.#teams[team];
    const first = pullers.find((puller) => puller.number === id);
    if (!first) return null;
    const moves = first.slot !== 0;
    // Those behind keep their order: bringing 2 to the front of 0, 1, 2 gives 2, 0, 1. The number
    // decides at first, when slots may be equal.
    const rest = pullers.filter((puller) => puller !== first).sort((a, b) => a.slot - b.slot || a.number - b.number);
    // A large team stands closer, so that its depth stays within TEAM_DEPTH.
    const gap = Math.min(GAP[team], TEAM_DEPTH / Math.max(1, pullers.length - 1));
    for (const [slot, puller] of [first, ...rest].entries()) {
      puller.slot = slot;
      puller.backT = slot * gap;
    }
    this.#tagged = first.label ? first : null;
    return moves ? first : null;
  }

  #reset(marker: number, butter: number): void {
    this.clock.clear();
    // Whatever was running is dropped before the pullers are made ready, so no heave or win can
    // move the marker afterwards.
    this.#heave = this.#win = null;
    this.#marker = clamp(marker, -this.#end, this.#end);
    this.#tug.dug = [false, false];
    this.#tug.heave = this.#tug.win = null;
    this.camera.shake = 0;
    this.#rope.reset(butter);
    this.#effects.sweepUp();
    this.#pool.still();
    for (const puller of this.#teams.flat()) puller.ready();
  }

  #front(team: Team): Puller | undefined {
    return this.#teams[team].find(({ slot }) => slot === 0);
  }

  /** In the lobby the rope goes to and fro. */
  #tugAlone(dt: number): void {
    if (this.#heave) return;
    this.#lobbyS -= dt;
    if (this.#lobbyS > 0) return;
    this.#lobbyS = LOBBY_HEAVE_S;
    const at = Math.round(this.#marker);
    // From 4 steps out the other team has to pull, which keeps the lobby rope near the middle.
    const team: Team = at >= 4 ? 1 : at <= -4 ? 0 : luck() < 0.5 ? 0 : 1;
    const amount = 1 + Math.floor(2.4 * luck());
    this.pull(team, amount, clamp(at + heading(team) * amount, -5, 5));
  }

  #moveHeave(heave: RunningHeave, dt: number): void {
    const { team, amount, big, leadS, pullS, from, to } = heave;
    heave.t += dt;
    // Below zero during the wind-up, 0 as the pull starts and 1 when its time is up.
    const progress = (heave.t - leadS) / pullS;
    if (progress >= 0 && !heave.begun) {
      heave.begun = true;
      this.cb('onHeave', team, amount, big);
      this.camera.jolt(big ? 0.14 : 0.03 * amount);
      for (const puller of this.#teams[team]) {
        const { x, z } = puller.position;
        this.#effects.puff(PUFFS.dust, big ? 2 : 1, x, 0.08, z);
        if (big || puller.slot === 0) this.#effects.clods(big ? 3 : 2, x, z, sideOf(team));
      }
    }
    this.#marker = progress < 0 ? from : lerp(from, to, easeOutBack(progress, 1.9));
    // Negative while they wind up, then rising and falling once, and back at the end by a progress
    // of about 0.87.
    const strain = progress < 0 ? -0.35 * sineBump(heave.t / leadS) : sineBump(Math.min(1, 1.15 * progress));
    heave.strain = strain;
    heave.progress = clamp(progress, 0, 1);
    this.#tug.heave = heave;
    if (progress < 1.15) return;
    // The easing may overshoot, so the marker is set to its exact goal at the end.
    this.#marker = to;
    this.#heave = this.#tug.heave = null;
  }

  #moveWin(win: RunningWin, dt: number): void {
    win.t += dt;
    const { t, preS, endS, team } = win;
    // As t runs from -preS to 0, the fraction runs from 0 to 1. The test on preS avoids a division
    // by zero.
    this.#marker = preS > 0 && t < 0 ? lerp(win.from, win.to, smoothStep(1 + t / preS)) : win.to;
    this.#tug.win = win;
    this.#tug.heave = null;
    this.#rope.hauledTo = t > 0 ? sideOf(team) : 0;
    this.#rope.dropped = t > endS + 0.25;
    // After this point every frame passes, so cheered keeps the call to one while the rain goes
    // on.
    if (t < endS + 0.6) return;
    if (!win.cheered) this.cb('onCheer', team);
    win.cheered = true;
    if (happens(5, dt)) this.#effects.rain(sideOf(team) * randomIn(1.5, 5.5));
  }

  /** The rope goes through whatever hands are on it. Those who have let go leave its end where it was. */
  #gripRope(): void {
    for (const team of [0, 1] as const) {
      const side = sideOf(team);
      let nearest = Number.POSITIVE_INFINITY;
      let last = 0;
      for (const { grip } of this.#teams[team]) {
        if (grip === null) continue;
        // Times side, a grip becomes a distance from the middle, and the same minimum and maximum
        // serve both teams.
        nearest = Math.min(nearest, side * grip);
        last = Math.max(last, side * grip);
      }
      // With no hand on the rope last is still 0 and nearest infinite, which must not reach the
      // rope.
      if (last > 0) {
        this.#rope.front[team] = side * nearest;
        this.#rope.back[team] = side * (last + 0.22);
      } else if (this.#win && this.#win.team !== team) {
        this.#rope.front[team] = 0.2 * side;
        this.#rope.back[team] = 0.5 * side;
      }
    }
  }

  #placeTag(): void {
    const tagged = this.#tagged;
    this.#tag.visible = !!tagged;
    if (!tagged) return;
    const { x, z } = tagged.position;
    // Over the head of somebody who leans back.
    this.#tag.position.set(x + 0.3 * sideOf(tagged.team), tagged.headY + 0.5 + 0.03 * Math.sin(3 * this.t), z + 0.3);
    // Painting the name is needed only when the tag changes hands; its place is set on every
    // frame.
    if (tagged === this.#painted) return;
    this.#painted = tagged;
    const name = cutName(tagged.label, NAME_LETTERS).toUpperCase();
    this.#tagMap.paint((pen) => {
      pen.font = '64px "Archivo Black", sans-serif';
      const width = clamp(pen.measureText(name).width + 56, 120, 472);
      pen.fillStyle = tagged.color;
      pen.beginPath();
      pen.roundRect(256 - width / 2, 10, width, 96, 30);
      pen.moveTo(230, 104);
      pen.lineTo(282, 104);
      pen.lineTo(256, 150);
      pen.fill();
      fittedText(pen, name, 256, 60, { px: 64, width: 452 });
    });
  }

  /** Everybody in the picture, the pool in its middle as far as that goes; at the end the winners and the pool. */
  #aim(): void {
    let low = -1.6;
    let high = 1.6;
    for (const team of this.#teams) {
      for (const { position, act } of team) {
        // Whoever is in the air or in the pool no longer widens the picture.
        if (act === 'fly' || act === 'in') continue;
        low = Math.min(low, position.x - 0.45);
        high = Math.max(high, position.x + 0.45);
      }
    }
    let middle = (low + high) / 2;
    // An upright picture has no width to spare, and goes with the teams.
    const follow = this.camera.upright ? 1 : 0.35;
    // The view must also cover the part of the offset that the camera does not follow. With people
    // from -4 to 2 the middle is -1 and follow 0.35, so reach is 3 + 0.65 + 0.25 = 3.9 round
    // -0.35.
    let reach = (high - low) / 2 + (1 - follow) * Math.abs(middle) + 0.25;
    middle *= follow;
    const win = this.#win;
    // Once the splashing is over, the frame runs from behind the winners to the far rim of the
    // pool.
    if (win && win.t > win.endS + 0.2) {
      const winners = sideOf(win.team) * (2.6 + this.#teams[win.team].length * 0.6);
      const rim = -sideOf(win.team) * (POOL.radius + 0.6);
      middle = (winners + rim) / 2;
      reach = Math.abs(winners - rim) / 2 + 0.4;
    }
    if (this.#mode === 'lobby') middle += 0.5 * Math.sin(0.25 * this.t) - 0.2;
    // Half of it is behind the setup sheet, and a rope that nobody pulls is no picture.
    if (this.#mode === 'lobby') reach *= 1.75;
    // Dividing by 0.88 leaves a margin at the sides, and the limits keep the camera from coming
    // too near or going too far.
    const distance = clamp(reach / 0.88 / HALF_WIDTH, 16, 70);
    // The zone board hangs in the sky.
    const look = ((this.camera.upright ? 2.5 : 1.85) * distance) / 20.9;
    // Height grows with distance, so the camera looks down at the same angle however far off it
    // is.
    this.camera.from(middle, look + (2.5 * distance) / 20.9, distance).towards(middle, look, 0);
  }
}

/**
 * The scene arrives with its lobby already set up, as the constructor ends by calling it.
 */
export const createTug = (mount: HTMLElement, options: SceneOptions<TugCalls> = {}): Promise<TugScene> =>
  openScene(mount, options, SETTING, (stage: Stage<TugCalls>) => new TugScene(stage));
