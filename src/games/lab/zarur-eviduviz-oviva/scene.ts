/*
 * Shows the game as a mountain in 3D and plays its moves. Each public move returns the
 * milliseconds it needs, or 0 where it is done at once, and most of the motion is queued on the
 * goats and carried out by animate frame by frame. lobby and play go through #open, which builds
 * lanes and goats if needed, resets and puts goats at the foot; setState only resets and places,
 * so it relies on goats that are already there. Sounds are left to the callbacks, fired when a
 * goat lands, shakes its head or a flag goes up.
 */
import { ConeGeometry, Group, Mesh, MeshBasicMaterial, type Vector3 } from 'three';
import { mean, range } from '../../../common/numbers';
import { happens, luck } from '../../scene/easing';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { blobShadow } from '../../scene/painting';
import { shadowed } from '../../scene/shapes';
import { COLOURS, makeQ } from './logic';
import { Effects } from './scene/effects';
import { Face, TOP } from './scene/face';
import { Goat } from './scene/goat';
import { Lanes } from './scene/lanes';
import type { Gait, MountainMoments } from './scene/moments';
import { Rope } from './scene/rope';
import { Sign } from './scene/sign';
import { Flag, HAZE, Valley } from './scene/valley';
import { missingAt } from './view';

type MountainCalls = {
  /** A goat has landed on a ledge. */
  onHop: [gait: Gait];
  onShake: [];
  onFlag: [];
};

const FOV = 32.5;
const SETTING: Setting = {
  base: './zarur-eviduviz-oviva-assets/',
  models: ['goat', 'mountain', 'signpost'],
  pictures: [],
  exposure: 1,
  haze: HAZE,
  fog: { near: 60, far: 175 },
  lens: { fov: FOV, near: 0.5, far: 400, rate: 2.2, minAspect: 1.4, minUprightAspect: 1.2 },
};
const HOME = { y: 10.4, z: 32.2, look: 8.2 };
/** High enough for goats on the summit to stand under its sum. */
const SIGN = { y: TOP + 3.4, z: -2.2, goats: 0.85 };
const LOBBY_HEIGHT = 20;
/** How far up the goats of the lobby are. */
const LOBBY_CLIMBS = [0.3, 0.55, 0.15, 0.7, 0.4, 0.25];
const LOBBY_QUESTIONS = [
  makeQ(7, 6, 'mul'),
  makeQ(3, 8, 'div'),
  makeQ(5, 9, 'mul'),
  makeQ(12, 3, 'div'),
  makeQ(8, 4, 'mul'),
];
/**
 * A lobby question stands this long, then its answer as long again, so a new one comes every 5.2
 * seconds.
 */
const LOBBY_STEP_S = 2.6;

/** Points down at whoever throws. */
class Pointer extends Group {
  readonly #paint = new MeshBasicMaterial({ toneMapped: false });

  constructor() {
    super();
    // The half turn below points the cones down and also flips their depth, so this larger dark
    // cone ends up behind the coloured one and shows as its outline.
    const edge = new Mesh(new ConeGeometry(0.56, 0.82, 4), new MeshBasicMaterial({ color: '#1d2b3a' }));
    edge.position.set(0, 0.03, 0.3);
    this.add(new Mesh(new ConeGeometry(0.42, 0.6, 4), this.#paint), edge);
    this.rotation.x = Math.PI;
    this.scale.z = 0.35;
  }

  wear(color: string): void {
    this.#paint.color.set(color);
  }
}

/** The mountain: every team's goat climbs its own ledges towards the sign with the question. */
export class MountainScene extends GameScene<MountainCalls> implements MountainMoments {
  readonly #valley = new Valley();
  readonly #lanes: Lanes;
  readonly #sign: Sign;
  readonly #flag = new Flag();
  readonly #rope = new Rope();
  readonly #pointer = new Pointer();
  readonly #effects: Effects;
  /**
   * Indexed by team, like the colours.
   */
  #goats: Goat[] = [];
  #colors: readonly string[] = [];
  /**
   * The lobby sways the camera, play shows the pointer and the final rains paper.
   */
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  #turn: number | null = null;
  /** On the sign; none while it shows an answer. */
  #question = '';
  #winners: readonly number[] = [];
  /** Where the camera looks for now. */
  #focus: { untilS: number; x: number; y: number } | null = null;

  constructor(private readonly stage: Stage<MountainCalls>) {
    super(stage);
    this.#effects = new Effects(!!stage.options.light);
    const rock = stage.models.get('mountain');
    if (!rock) throw new Error('The mountain is missing');
    // A copy, so the loaded model stays as it was.
    const mountain = shadowed(rock.clone());
    this.#lanes = new Lanes(new Face(mountain));
    this.#sign = new Sign(stage.models.get('signpost'), this.clock);
    this.#sign.position.set(0, SIGN.y, SIGN.z);
    this.world.add(
      this.#valley,
      mountain,
      this.#lanes,
      this.#sign,
      this.#flag,
      this.#rope,
      this.#pointer,
      this.#effects,
    );
    // Comes last, because it already needs the lanes, the sign and everything else set up above.
    this.lobby();
  }

  lobby(): number {
    // #open clears the lobby flag and sends goats to the foot, so both are set again after it. A
    // share of 0.55 on 20 ledges puts a goat on ledge 11.
    this.#open(COLOURS.slice(0, 4), LOBBY_HEIGHT, 'lobby');
    for (const [team, goat] of this.#goats.entries()) {
      goat.lobby = true;
      this.#place(team, Math.round((LOBBY_CLIMBS[team] ?? 0) * LOBBY_HEIGHT));
    }
    this.#showLobbyQuestion(0);
    return 0;
  }

  play({ colors, height }: { colors: readonly string[]; height: number }): number {
    this.#open(colors, height, 'play');
    this.#sign.show('');
    return 500;
  }

  setTask(team: number, question: string): void {
    // The sign turns only for a new text. reveal empties the remembered question, so the same sum
    // can be asked twice running.
    if (question !== this.#question) this.#ask(question);
    if (team === this.#turn) return;
    const goat = this.#point(team);
    // A goat still finishing a climb is left alone, since the greeting would otherwise be queued
    // behind it and come late.
    if (goat && !goat.busy) goat.leap(0.45, { height: 0.45, lands: () => this.#effects.dust(goat.position) });
  }

  #ask(text: string): void {
    this.#question = text;
    this.#sign.turnTo(text, missingAt(text));
  }

  reveal(question: string, fact: string): number {
    this.#question = '';
    // The place to mark is looked up in the question, because the fact has its number filled in
    // and no gap left.
    return this.#sign.turnTo(fact, missingAt(question), true);
  }

  climb(team: number, ledge: number, gait: Gait): number {
    const goat = this.#goats[team];
    if (!goat) return 0;
    // The old ledge is kept here, as #settle overwrites it before the leaps are queued.
    const { ledge: from, size } = goat;
    const effects = this.#effects;
    const stars = () => {
      effects.dust(goat.position, true);
      effects.stars(goat.position, 0.6 * size, goat.color);
      this.camera.jolt(0.1);
    };
    // A goat on the summit that gains more ledges has nowhere to go, so it hops on the spot and
    // onHop is not called.
    if (ledge === from) {
      goat.leap(0.6, { height: 0.8, lands: gait === 'got' ? stars : () => effects.dust(goat.position) });
      return 650;
    }
    const to = (step: number) => this.#lanes.spot(team, step);
    // The target is set before any leap has begun, so a climb called meanwhile goes on from there.
    this.#settle(team, ledge);
    if (gait === 'got') {
      // All ledges in a single somersault: 3 ledges take 0.87 s and rise 1.5 + 3 × 0.25 = 2.25.
      const [far, seconds] = [ledge - from, 0.72 + 0.05 * (ledge - from)];
      const lands = () => {
        stars();
        this.cb('onHop', gait);
      };
      goat.leap(seconds, { height: 1.5 + 0.25 * far, spin: 1, to: to(ledge), lands });
      return Math.round(1000 * seconds) + 120;
    }
    const roped = gait === 'rope';
    if (roped) {
      this.#rope.reach(to(from), to(ledge), size);
      // Queued ahead of the hops, so the goat sets off only when the rope has had 0.55 s to reach
      // the upper ledge.
      goat.wait(0.55);
    }
    const seconds = roped ? 0.36 : 0.44;
    // One hop for each ledge. They are queued together and each starts where the one before it
    // ended, so the callback fires once per ledge.
    for (const step of range(from + 1, ledge)) {
      const lands = () => {
        if (roped) effects.glitter(goat.position, 8);
        else effects.dust(goat.position);
        if (roped && step === ledge) this.#rope.release();
        this.cb('onHop', gait);
      };
      goat.leap(seconds, { height: 0.75, to: to(step), lands });
    }
    // The same seconds as queued above, plus 120 ms to spare. The two must change together, or the
    // caller is told a wrong time.
    return Math.round(1000 * ((roped ? 0.55 : 0) + seconds * (ledge - from))) + 120;
  }

  noClimb(team: number): number {
    const goat = this.#goats[team];
    if (!goat) return 0;
    // One second of shaking and 1.2 of nibbling make the 2200 ms returned.
    goat.shake(1, () => this.cb('onShake')).nibble(1.2, () => this.#effects.grass(goat.position));
    return 2200;
  }

  summit(team: number): number {
    const goat = this.#goats[team];
    if (!goat) return 0;
    const stars = () => this.#effects.stars(goat.position, 0.6 * goat.size, goat.color);
    // A flag that stands is never replaced; later arrivals only get a hop.
    if (this.#flag.visible) {
      goat.leap(0.7, { height: 0.8, lands: stars });
      return 900;
    }
    this.#raise(team);
    const flag = this.#flag;
    // #raise stores the side as the sign of the x scale. It is read before the flag is shrunk and
    // multiplied back in at every step, or a flag on the left would flip over.
    const side = flag.scale.x;
    flag.scale.setScalar(0.01);
    this.clock.tween({
      seconds: 0.6,
      step: (share) => {
        // Grows from 0 to 1 with a wobble that dies away: 0.73 at a fifth of the time, 0.78 at two
        // fifths, 1 at the end. The floor of 0.01 keeps the scale from being zero.
        const grown = Math.max(0.01, 1 + 0.3 * Math.sin(2.5 * Math.PI * share) * (1 - share) - (1 - share) ** 3);
        flag.scale.set(side * grown, grown, grown);
      },
    });
    this.later(0.45, () => {
      this.#effects.dust(flag.position, true);
      this.#effects.stars(flag.position, 2, goat.color, 30);
      this.cb('onFlag');
    });
    // The three leaps last 1.9 s, well within the 2.8 s for which the camera stays on the goat.
    goat.leap(0.7, { height: 1.2, lands: stars }).leap(0.6, { height: 0.8 }).leap(0.6, { height: 0.8 });
    this.#focus = { untilS: this.t + 2.8, x: 0.4 * goat.position.x, y: 1.6 };
    return 2800;
  }

  celebrate(winners: readonly number[], text: string): number {
    this.#mode = 'final';
    this.#point(null);
    // Goats dance only when their queue is empty, so a leap under way is finished first.
    for (const [team, goat] of this.#goats.entries()) goat.party = winners.includes(team) ? 'leap' : 'sway';
    this.#sign.turnTo(text);
    this.#winners = winners;
    this.#effects.paper.colors = [...winners.map((team) => this.#colors[team] ?? '#fff'), '#ffffff', '#ffe45c'];
    const places = winners.flatMap((team) => this.#goats[team]?.position ?? []);
    // Without winners a point in the middle at height 7 stands in, which keeps the mean from
    // dividing by nothing.
    const [x, y] = places.length ? [mean(places.map((at) => at.x)), mean(places.map((at) => at.y))] : [0, 7];
    // Never so low that the sign is cut off.
    this.#focus = { untilS: Number.POSITIVE_INFINITY, x: 0.25 * x, y: Math.max(0, 0.3 * (y + 1.5 - HOME.look)) };
    return 4000;
  }

  setState({ ledges, flag }: Parameters<MountainMoments['setState']>[0]): number {
    // Resetting comes first because it hides the flag, which is then raised again if the position
    // has one.
    this.#reset('play');
    for (const [index, ledge] of ledges.entries()) this.#place(index, ledge);
    if (flag !== null) this.#raise(flag);
    return 0;
  }

  override get sights() {
    return { goat: this.#turn === null ? undefined : this.#goats[this.#turn] };
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { goat: this.#goats[0], sign: this.#sign };
  }

  protected animate(dt: number): void {
    const { t } = this;
    // Goats move first, since the pointer further down reads their position and lift of this
    // frame.
    for (const goat of this.#goats) goat.update(dt, t);
    this.#valley.update(dt);
    this.#flag.update(t);
    this.#rope.update(dt, t);
    if (this.#rope.visible && happens(25, dt)) this.#effects.glitter(this.#rope.tip, 1);
    if (this.#mode === 'final' && happens(40, dt)) this.#effects.rain(this.#winner);
    this.#effects.update(dt);
    this.#movePointer();
    if (this.#focus && this.#focus.untilS < t) this.#focus = null;
    // An upright picture has no width to spare, much sky for a larger sign, and the answer board before the mountain's foot.
    const { upright } = this.camera;
    // An upright picture ignores the focus and lowers the view by 2.3 instead.
    const { x, y } = (!upright && this.#focus) || { x: 0, y: upright ? -2.3 : 0 };
    const sway = this.#mode === 'lobby' ? 2.6 * Math.sin(0.22 * t) : 0;
    const near = this.#focus && !upright ? 3 : 0;
    // The height is added to the camera and to its target alike, so the view shifts without
    // tilting. The sway moves the camera alone, which lets it swing about the mountain.
    this.camera.from(x + sway, HOME.y + y, HOME.z - near).towards(x, HOME.look + y, 0, FOV);
    this.#sign.scale.setScalar(upright ? 1.5 : 1);
  }

  /** Builds the mountain's ledges and goats where others are needed, and puts every goat at the foot. */
  #open(colors: readonly string[], height: number, mode: 'lobby' | 'play'): void {
    this.#colors = colors;
    // Where the lanes can stay as they are, the goats are kept too. Otherwise the old ones are
    // discarded, and the new ones take their size from the lanes just built.
    if (this.#lanes.build(colors, height)) {
      for (const goat of this.#goats) discard(goat);
      const model = this.stage.models.get('goat');
      const { goatHeight, ledgeWidth } = this.#lanes;
      this.#goats = colors.map((color, team) => new Goat(model, color, goatHeight, team, ledgeWidth));
      if (this.stage.options.light) for (const goat of this.#goats) goat.foot.add(blobShadow(0.95 * goatHeight, 0.9));
      this.world.add(...this.#goats);
    }
    // Resetting and placing follow the building, so that new goats are covered as well.
    this.#reset(mode);
    for (const team of this.#goats.keys()) this.#place(team, 0);
  }

  /** One of them. */
  get #winner(): Vector3 {
    // With no winners this is undefined, and the rain falls over the first goat, or the sign if
    // there are no goats.
    const team = this.#winners[Math.floor(luck() * this.#winners.length)];
    return this.#goats[team ?? 0]?.position ?? this.#sign.position;
  }

  /** Drops whatever is under way. */
  #reset(mode: 'lobby' | 'play'): void {
    this.clock.clear();
    this.#mode = mode;
    this.#focus = null;
    this.#question = '';
    this.camera.shake = 0;
    this.#flag.visible = this.#rope.visible = false;
    this.#effects.removeAll();
    this.#point(null);
    for (const goat of this.#goats) goat.lobby = false;
  }

  #showLobbyQuestion(index: number): void {
    const question = LOBBY_QUESTIONS[index % LOBBY_QUESTIONS.length];
    if (!question) return;
    const { text, fact } = question;
    // Two hops per question pass the turn along: with four goats, the first question moves goats 0
    // and 1, the second 2 and 3.
    const hop = (step: number) => {
      const goat = this.#goats[step % this.#goats.length];
      if (goat && !goat.busy) goat.leap(0.6, { height: 0.7, lands: () => this.#effects.dust(goat.position) });
    };
    if (index) this.#ask(text);
    else this.#sign.show(text, missingAt(text));
    hop(2 * index);
    this.later(LOBBY_STEP_S, () => {
      this.reveal(text, fact);
      hop(2 * index + 1);
    });
    // Each question books the next one, and the chain runs on until #reset clears the clock.
    this.later(2 * LOBBY_STEP_S, () => this.#showLobbyQuestion(index + 1));
  }

  /** At once. */
  #place(team: number, ledge: number): void {
    const goat = this.#goats[team];
    // Settling comes first, since stand adopts the share and the rest that it works out.
    this.#settle(team, ledge);
    goat?.stand(this.#lanes.spot(team, ledge), ledge, goat.rest);
  }

  /** Where the goat belongs from now on, and what it looks at there: the next ledge. */
  #settle(team: number, ledge: number): void {
    const goat = this.#goats[team];
    if (!goat) return;
    goat.ledge = ledge;
    goat.share = ledge >= this.#lanes.height ? SIGN.goats : 1;
    const { x } = this.#lanes.spot(team, ledge);
    // If the next ledge lies almost straight above, less than 0.15 aside, the goat looks towards
    // the middle of the mountain instead.
    const onwards = this.#lanes.spot(team, ledge + 1).x - x;
    // Positive is to the viewer's right, so goats on the summit also look inwards.
    if (ledge >= this.#lanes.height) goat.rest = x < 0 ? 0.3 : -0.3;
    else if (Math.abs(onwards) < 0.15) goat.rest = x < 0 ? 0.55 : -0.55;
    else goat.rest = 0.8 * Math.sign(onwards);
  }

  /**
   * Makes one goat ready and the others not; null leaves none ready and hides the pointer at the
   * next frame.
   */
  #point(team: number | null): Goat | undefined {
    this.#turn = team;
    for (const [index, goat] of this.#goats.entries()) goat.ready = index === team;
    this.#pointer.wear(this.#colors[team ?? 0] ?? '#fff');
    return team === null ? undefined : this.#goats[team];
  }

  #movePointer(): void {
    const goat = this.#mode === 'play' && this.#turn !== null ? this.#goats[this.#turn] : undefined;
    this.#pointer.visible = !!goat;
    if (!goat) return;
    const { x, y, z } = goat.position;
    // On the summit the pointer is smaller and hovers lower, because the sign hangs close above.
    const small = goat.ledge >= this.#lanes.height ? 0.6 : 1;
    const bob = 0.62 + 0.22 * Math.abs(Math.sin(4 * this.t));
    // Follows the goat's feet, its leap and its height as it stands there, then adds a bob between
    // 0.62 and 0.84.
    this.#pointer.position.set(x, y + goat.lift + goat.size * goat.share + bob * small, z + 0.2);
    const size = (goat.size / 1.7) * small;
    this.#pointer.scale.set(size, size, 0.35 * size);
  }

  /** The flag stands beside its team's goat. */
  #raise(team: number): void {
    const { x, z } = this.#lanes.spot(team, this.#lanes.height);
    // Outwards, where it hides neither the sign nor a goat on its ledges.
    const side = x < 0 ? -1 : 1;
    const { goatHeight } = this.#lanes;
    this.#flag.wear(this.#colors[team] ?? '#fff');
    this.#flag.position.set(x + 0.5 * side * goatHeight, TOP - 0.15, z - 0.35);
    // A negative width mirrors the flag, so it stretches away from the middle on either side.
    this.#flag.scale.set(side, 1, 1);
    this.#flag.visible = true;
  }
}

export const createMountain = (mount: HTMLElement, options: SceneOptions<MountainCalls> = {}): Promise<MountainScene> =>
  openScene(mount, options, SETTING, (stage: Stage<MountainCalls>) => new MountainScene(stage));
