/*
 * Runs a 3D scene in which two teams drive a ram along a bridge towards each other's gate. Calls
 * from outside change two shared objects: `run`, which holds the ram's motion, and `show`, which
 * holds mode, winner and light. Each frame `animate` advances `run` first and then passes `show`
 * to the parts, which read both. Going the other way, `run` reports heaves, landings and the gate
 * hit through three callbacks, which turn into jolts, effects and calls to the host. Methods that
 * start a timed move return its length in milliseconds.
 */
import { Color } from 'three';
import { approach, happens, lerp } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { Breeze } from '../../scene/materials';
import { other } from './logic';
import { AttractLoop } from './scene/attract';
import { Drums } from './scene/drums';
import { Effects, PUFFS, SPARKS } from './scene/effects';
import { Gate } from './scene/gate';
import { HAZE, type Mode, pushWay, RAM_LENGTH } from './scene/layout';
import { masonry } from './scene/masonry';
import { Ram } from './scene/ram';
import { type HeaveSize, type Push, type PushOptions, RamRun } from './scene/ram-run';
import { rocks } from './scene/rocks';
import type { Props, Show } from './scene/show';
import { Squad } from './scene/soldiers';
import { Track } from './scene/track';
import { aimCamera, NARROWEST } from './scene/views';
import { SKY_PICTURE, Weather } from './scene/weather';
import type { ByTeam, Team } from './state';

type GateCalls = {
  /** A push leaves its wind-up. */
  onHeave: [size: HeaveSize];
  /** A soldier hits the ground. */
  onSlip: [team: Team];
  onSmash: [smasher: Team];
  onDrum: [];
};

type GateOptions = SceneOptions<GateCalls> & { colors?: ByTeam<string> };

const SETTING: Setting = {
  base: './dazirererede-assets/',
  models: ['batteringram', 'gatehouse', 'bridgesection', 'soldier', 'markerpost', 'wardrum'],
  pictures: [SKY_PICTURE],
  exposure: 1.05,
  haze: HAZE,
  fog: { near: 55, far: 150 },
  lens: { fov: 23, near: 1, far: 400, rate: 2.4, minAspect: NARROWEST },
};
const TEAM_COLORS: ByTeam<string> = ['#c9252d', '#2456c8'];
const HEAVE_SHAKE = [0.05, 0.1, 0.18] as const;
const FINAL_HEAVE_MS = 1600;
const SUDDEN_HEAVE_MS = 1400;
const CELEBRATION_MS = 4000;

/** A bridge over a misty gorge, a gatehouse at each end and a battering ram between them. */
export class GateScene extends GameScene<GateCalls> {
  readonly run = new RamRun({
    heaved: (push) => this.#heaved(push),
    landed: (push) => this.#landed(push),
    hitGate: (smasher) => this.#hitGate(smasher),
  });
  /**
   * One record shared by every part. It holds `run` itself, so the parts read the live position;
   * `run` must therefore be declared above it.
   */
  readonly show: Show = { t: 0, mode: 'play', winner: null, smashed: false, dusk: 0, hush: 0, run: this.run };
  readonly #props: Props;
  readonly #effects: Effects;
  readonly #ram: Ram;
  readonly #track: Track;
  readonly #drums: Drums;
  readonly #weather: Weather;
  readonly #gates: ByTeam<Gate>;
  readonly #squads: ByTeam<Squad>;
  /**
   * `celebrate` writes this and the steady confetti in `animate` reads it, so the winner's colour
   * has to be set before the 'final' rain goes on.
   */
  readonly #confettiColor = new Color();
  #attract = new AttractLoop();
  /**
   * Targets that `animate` eases `show.dusk` and `show.hush` towards. Setting only a target gives
   * a gradual change; `set` writes both for an instant one.
   */
  #duskTarget = 0;
  #hushTarget = 0;

  constructor(stage: Stage<GateCalls>, colors: ByTeam<string>) {
    super(stage);
    const { models, pictures } = stage;
    const light = !!stage.options.light;
    // Made before the props because the props carry it to the gates.
    const effects = (this.#effects = new Effects(light));
    const props = (this.#props = {
      models,
      pictures,
      light,
      colors,
      effects,
      breeze: new Breeze(),
      camera: this.camera,
    });
    const squad = (team: Team) => new Squad(props, team, () => this.cb('onSlip', team));
    this.#ram = new Ram(props);
    this.#track = new Track(props);
    this.#drums = new Drums(props, () => this.cb('onDrum'));
    this.#weather = new Weather(props);
    this.#gates = [new Gate(props, 0), new Gate(props, 1)];
    this.#squads = [squad(0), squad(1)];
    this.world.add(rocks(), masonry(props), this.#ram, this.#track, this.#drums, this.#weather, effects);
    this.world.add(...this.#gates, ...this.#squads);
    // Gives the run and the drawn track the same length from the start.
    this.setTrack();
  }

  lobby(): void {
    this.#reset('lobby', 0, 0);
    // A fresh loop begins its script at the first step, which expects the ram in the middle.
    this.#attract = new AttractLoop();
  }

  play({ track = 15, near = 3, first = 0 }: { track?: number; near?: number; first?: Team } = {}): void {
    // The length has to be settled before the reset, since `jumpTo` clamps the position to it.
    if (track !== this.run.len) this.setTrack(track);
    this.run.near = near;
    this.#reset('play', 0, first);
    // The reset only sets the dusk target to 0. After a dark ending this cuts dusk from 1 to 0.3
    // at once and lets the rest fade; a dusk of 0.1 stays as it is.
    this.show.dusk = Math.min(this.show.dusk, 0.3);
  }

  setTrack(length = 15): void {
    this.run.len = length;
    this.#track.setLength(length);
  }

  set({ pos, turn, final, sudden }: { pos: number; turn: Team; final?: boolean; sudden?: boolean }): void {
    this.#reset('play', pos, turn);
    // Value and target move together, so the restored state appears without a fade. `sudden`
    // brings both dusk and hush, `final` dusk alone.
    this.show.dusk = this.#duskTarget = final || sudden ? 1 : 0;
    this.show.hush = this.#hushTarget = sudden ? 1 : 0;
  }

  /**
   * Gives 0 when the team already has the turn, so there is nothing to wait for.
   */
  setTurn(team: Team): number {
    return this.run.setTurn(team);
  }

  push(team: Team, to: number, options: PushOptions = {}): number {
    if (options.bonus) this.#squads[team].cheer(0.45);
    // The time covers wind-up, travel and settling. A plain push from 0 to 4 is size 1: 0.2 + (0.5
    // + 0.2 + 0.1) + 0.3 seconds, so 1300.
    return this.run.startPush(team, to, options);
  }

  slip(team: Team): number {
    return this.#squads[team].slip();
  }

  finalHeave(on = true): number {
    this.#duskTarget = on ? 1 : 0;
    this.#hushTarget = 0;
    if (!on) return 0;
    this.camera.jolt(0.12);
    this.#track.posts?.flare();
    return FINAL_HEAVE_MS;
  }

  /**
   * Switching it off lifts the hush but leaves the dusk target where it was.
   */
  sudden(on = true): number {
    this.#hushTarget = on ? 1 : 0;
    if (!on) return 0;
    this.#duskTarget = 1;
    return SUDDEN_HEAVE_MS;
  }

  smash(team: Team): number {
    // `show.smashed` is true from here on, while the gate itself breaks later, when the run calls
    // `#hitGate`.
    this.#declare('smash', team, true);
    // The run-up grows with the distance left. On a track of 15, from 5 to 15 it takes 0.45 + 0.6
    // seconds; with the 3.15 that follow, this returns 4200.
    return this.run.startSmash(team);
  }

  celebrate(team: Team, how: 'position' | 'smash'): number {
    this.#declare('final', team, how === 'smash');
    // Puts a push still under way on its target at once, without a landing callback.
    this.run.finishPush();
    this.#effects.rain(40, this.#confettiColor.set(this.#props.colors[team]), 0, 10);
    return CELEBRATION_MS;
  }

  override get sights() {
    const { winner, smashed } = this.show;
    // Compared with null because team 0 is a valid winner and would count as false. After a smash
    // the loser's gate is the sight, otherwise the ram.
    const gate = smashed && winner !== null ? this.#gates[other(winner)] : undefined;
    return { gate, ram: gate ? undefined : this.#ram.model };
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { ram: this.#ram, track: this.#track };
  }

  protected animate(dt: number): void {
    const { show, run } = this;
    show.t = this.#props.breeze.time.value = this.t;
    // Comes before `run.update`, so a push started by the script moves in this same frame.
    if (show.mode === 'lobby') this.#attract.update(run, dt);
    // The ram, track, squads and gates below read the run, so it must move first or they would
    // draw the previous frame's position.
    run.update(dt);
    this.#ram.update(show, dt);
    this.#track.update(show, dt);
    for (const squad of this.#squads) squad.update(show, dt);
    this.#drums.update(show);
    for (const gate of this.#gates) gate.update(show, dt);
    this.#effects.update(dt);
    if (show.mode === 'final' && happens(30, dt)) {
      // After a smash by team 0 the rain centres on x = 5, on the broken gate's side; after a win
      // by position it centres on the ram.
      this.#effects.rain(2, this.#confettiColor, show.smashed ? 5 * pushWay(show.winner ?? 0) : run.x, 9);
    }
    // Eased before the weather, exposure and camera are set, so those use this frame's light.
    show.dusk = approach(show.dusk, this.#duskTarget, 1.6, dt);
    show.hush = approach(show.hush, this.#hushTarget, 1.8, dt);
    this.#weather.update(show, this.haze);
    this.renderer.toneMappingExposure = lerp(SETTING.exposure, 1, show.dusk);
    aimCamera(this.camera, show);
  }

  #reset(mode: Mode, pos: number, turn: Team): void {
    Object.assign(this.show, { mode, winner: null, smashed: false });
    // `show.dusk` and `show.hush` are left alone here, so a caller that wants them changed at once
    // does so after the reset.
    this.#duskTarget = this.#hushTarget = this.camera.shake = 0;
    this.clock.clear();
    // Drops any push or smash without calling back, so no heave or gate hit from the old game can
    // arrive later.
    this.run.jumpTo(pos, turn);
    this.#effects.keepsRubble = false;
    this.#effects.sweepUp();
    for (const gate of this.#gates) gate.mend();
    for (const squad of this.#squads) squad.standUp();
  }

  #declare(mode: Mode, winner: Team, smashed: boolean): void {
    Object.assign(this.show, { mode, winner, smashed });
    this.#hushTarget = 0;
    // From now until the next reset, rubble lying on the deck is allowed to stay.
    this.#effects.keepsRubble = true;
  }

  #heaved({ team, size, sweet, bonus }: Push): void {
    // The head is half a ram's length ahead of the centre: with the ram at 0 it is at 2.6 for team
    // 0 and -2.6 for team 1.
    const headX = this.run.x + (pushWay(team) * RAM_LENGTH) / 2;
    // The lobby's scripted pushes still shake the camera and throw sparks, but the host hears
    // nothing of them.
    if (this.show.mode !== 'lobby') this.cb('onHeave', size);
    this.camera.jolt(HEAVE_SHAKE[size] + (sweet ? 0.08 : 0));
    if (bonus) this.#effects.puff(PUFFS.gleam, 14, this.run.x, 2.6, 0.8);
    if (!sweet) return;
    this.#effects.puff(PUFFS.sparks, 12, headX, 1.4, 0.6, 3 * pushWay(team));
    this.#effects.spark(SPARKS.burst, 30, headX, 1.4, 0.6);
  }

  #landed({ team }: Push): void {
    const into = this.run.intoGateZone(team);
    // The share of the gate zone covered: on a track of 15 with a zone of 3, landing on 14 gives 2
    // / 3. Landing exactly on 12 knocks with 0.
    if (into >= 0 && this.show.mode !== 'lobby') this.#gates[other(team)].knock(into / this.run.near);
  }

  #hitGate(smasher: Team): void {
    // The smasher breaks the other team's gate, and that team's squad is thrown about.
    this.#gates[other(smasher)].breakOpen();
    this.#squads[other(smasher)].flail(0.9);
    this.camera.jolt(0.9);
    this.cb('onSmash', smasher);
  }
}

export const createGate = (mount: HTMLElement, options: GateOptions = {}): Promise<GateScene> =>
  openScene(mount, options, SETTING, (stage: Stage<GateCalls>) => new GateScene(stage, options.colors ?? TEAM_COLORS));
