/*
 * Draws the pub in three dimensions: the board with its darts, the house player among the
 * regulars, slate, sign and honours board. Callers set a moment going through methods such as
 * houseVisit, cheer or celebrate, most of which answer in milliseconds how long it takes. Those
 * methods set a mode and a view and put later steps on the scene's clock, while animate moves
 * everything frame by frame, reports landings and heartbeats, and points the camera at the current
 * view. Starting a house visit or calling play or lobby drops the steps still waiting, so an old
 * visit cannot go on into a new one.
 */
import { CircleGeometry, Mesh, MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import { VISIT_DARTS } from '../../../common/dart';
import { clamp, range } from '../../../common/numbers';
import { Confetti } from '../../scene/confetti';
import { happens, heading, randomAround } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { tex } from '../../scene/painting';
import { type PuffKind, PuffPool } from '../../scene/puffs';
import { type ParsedSeg, splitVisit } from './darts';
import { FACES, HOUSE } from './house';
import { Aim } from './scene/aim';
import { drawBoard, HonoursBoard, honoursRowY, Sign, Slate } from './scene/boards';
import { BoardDart } from './scene/dart-set';
import { ASIDE, BOARD, HOME, HONOURS, SLATE, THROWS_FROM, WATCHING } from './scene/layout';
import { Patron, Pint } from './scene/patron';
import { Room } from './scene/room';
import { HOUSE_COLOR, type SlateModel } from './view';

type PubCalls = {
  onThud: [who: 'house' | 'player', seg: ParsedSeg];
  onThrow: [dart: number];
  onBeat: [];
  onChalk: [house: number];
  onHouseDone: [];
};

/**
 * In the order of FACES; a face beyond the list gets 1.74.
 */
const HEIGHTS = [1.56, 1.84, 1.74, 1.68, 1.74];
const SETTING: Setting = {
  base: './didor-arozuriv-assets/',
  models: ['pub', ...FACES],
  pictures: [],
  exposure: 1,
  haze: '#140b07',
  fog: { near: 9, far: 18 },
  lens: { fov: 37, near: 0.1, far: 40, rate: 2.4, minAspect: 1.25, minUprightAspect: 0.82 },
};
/** In a sudden death each of the four players may have a dart in the board. The house's come after these. */
const OURS = 4;
const HOUSE_FLIGHTS = '#2fa35a';
const PLAYER_FLIGHTS = '#e23b3b';
const CONFETTI = [HOUSE_COLOR, '#f4f1e6', '#d2322d', '#1f9a50', '#ffe9a8'];
const CHALK_DUST: PuffKind = { color: '#f4f1e6', speed: 0.35, size: 0.05, lifeS: 0.7, spread: 0.3, gravity: 0.3 };
const FLUFF: PuffKind = { color: '#e9dcb8', speed: 0.5, size: 0.03, lifeS: 0.45, spread: 0.02, gravity: 1.2 };
const GOLD_DUST: PuffKind = { color: HOUSE_COLOR, speed: 0.7, size: 0.05, lifeS: 0.9, spread: 0.05, additive: true };
/**
 * Speeds, not times: 3.5 of distance at 1.75 takes 2 seconds.
 */
const WALK = { there: 1.75, back: 1.6 };
/**
 * LandsS runs from throwDart to the dart in the board and includes flightS, so the hand must let
 * go about 0.46 s after throwDart for houseVisit's answer to hold.
 */
const THROW = { firstS: 0.35, gapS: 0.95, landsS: 0.76, flightS: 0.3 };
/**
 * Seconds for cheer levels 1, 2 and 3.
 */
const CHEER_S = [1.8, 2.4, 3.2];

/** Position, then what it looks at, then the field. */
type View = readonly [readonly [number, number, number], readonly [number, number, number], number];
const VIEWS = {
  house: [[-1.35, 1.7, 6], [0.15, 1.4, 0.3], 37],
  crowd: [[-0.35, 1.66, 5.3], [-0.1, 1.45, 0], 39],
  honours: [[1.75, 1.76, 2.5], [2.45, 1.72, 0.1], 30],
  win: [[-0.5, 1.7, 6.2], [-0.1, 1.45, 0.5], 39],
  react: [[-0.9, 1.5, 5.4], [0.45, 1.35, 2], 34],
  houseWin: [[0.3, 1.5, 3.5], [1.05, 1.22, 0.6], 34],
} satisfies Record<string, View>;
/**
 * Play has no fixed entry in VIEWS, because it depends on the shape of the picture.
 */
type ViewName = keyof typeof VIEWS | 'play';
/** From the slate to the sign, however wide the room: beyond them others stand, whom its edge would cut in half. */
const widePlay = (shape: number): View => [[-0.14, 1.62, 3.75], [-0.14, 1.58, 0], 63.5 / shape];
/** A room that is hardly wider than high shows the board and whoever stands beside it: the page has the scores too. */
const UPRIGHT_PLAY: View = [[0.32, 1.62, 4.1], [0.32, 1.5, 0], 37];
/** With a little more width the slate would be cut in half. */
const NARROW_PLAY: View = [[0.62, 1.62, 3.95], [0.6, 1.57, 0], 30];
/** On its side it has little height, which the board needs. */
const LOW_PLAY: View = [[-0.12, 1.68, 3.75], [-0.12, 1.7, 0], 28];
/**
 * Between these two shapes widePlay is used: its field is about 42 at 1.5 and 28 at 2.3, narrower
 * as the picture widens.
 */
const NARROW_SHAPE = 1.5;
const LOW_SHAPE = 2.3;

/**
 * Given darts go before total; left and checkout matter only when the total has to be split into
 * darts.
 */
interface HouseVisit {
  darts?: readonly string[];
  total?: number;
  left?: number;
  checkout?: boolean;
  react?: 'cap' | 'glass' | undefined;
}

/** Steps that a new house visit, an undo or the lobby drops. The crowd always comes to rest. */
const STEPS = 'steps';

/** Whence a player throws. */
const HANDS = new Vector3(0, 1.6, 3);

/**
 * The mode says what is going on and the view what the camera shows. They are kept apart because
 * steps that come due later check them first, so they do not pull the camera away from something
 * newer.
 */
export class ChampionScene extends GameScene<PubCalls> {
  readonly #room: Room;
  readonly #face = new Mesh(
    new CircleGeometry(BOARD.radius, 72),
    new MeshStandardMaterial({ map: tex(1024, 1024, drawBoard), roughness: 0.85 }),
  );
  readonly #slate = new Slate();
  readonly #sign = new Sign();
  readonly #honours = new HonoursBoard();
  /**
   * By the house player's number, with null where a model was not there; whatever uses one must
   * allow for that.
   */
  readonly #people: (Patron | null)[];
  readonly #pint = new Pint();
  readonly #aimed = new Aim();
  /**
   * One pool in two parts: the first OURS are the players' darts, the rest the house's. A dart's
   * index alone tells whose it is.
   */
  readonly #darts = range(1, OURS + VISIT_DARTS).map(() => new BoardDart());
  readonly #puffs = new PuffPool(90);
  readonly #confetti = new Confetti(220, { colors: CONFETTI, size: { width: 0.045, height: 0.08 } });
  readonly #light: boolean;
  #house = 1;
  #mode: 'lobby' | 'play' | 'honours' | 'final' = 'play';
  #winner: 'house' | 'player' = 'player';
  #view: ViewName = 'play';
  /**
   * The current house visit's darts, kept because each is needed only when the hand lets go.
   */
  #codes: readonly string[] = [];

  constructor(stage: Stage<PubCalls>) {
    super(stage);
    const { models, options } = stage;
    this.#light = !!options.light;
    this.#room = new Room(models.get('pub'));
    // Must stand before setHouse and play below, which give everybody a place.
    this.#people = FACES.map((name, idx) => this.#patron(models.get(name), idx));
    this.#face.position.set(BOARD.x, BOARD.y, BOARD.z);
    this.#face.receiveShadow = true;
    this.world.add(
      this.#room,
      this.#face,
      this.#slate.mesh,
      this.#sign.mesh,
      this.#honours.mesh,
      this.#pint,
      this.#aimed,
    );
    this.world.add(...this.#darts, this.#puffs, this.#confetti);
    this.setScores(null);
    this.setHonours([]);
    this.setHouse(1);
    this.play();
  }

  #patron(model: Object3D | undefined, idx: number): Patron | null {
    if (!model) return null;
    const patron = new Patron(model, HEIGHTS[idx] ?? 1.74, HOUSE_FLIGHTS);
    // The patron decides when the dart leaves the hand; the scene then sends one of its own darts
    // off from there.
    patron.letsGo = (from) => this.#release(from);
    this.world.add(patron);
    return patron;
  }

  get #player(): Patron | null {
    return this.#people[this.#house] ?? null;
  }

  /** The others, as far as there is room for them. */
  get #regulars(): Patron[] {
    // Counts on from the house player and round again: with house 3 and five faces the order is 4,
    // 0, 1, 2. The light setting keeps only the first.
    const others = [1, 2, 3, 4].map((step) => this.#people[(this.#house + step) % FACES.length]);
    return others.filter((one) => !!one).slice(0, this.#light ? 1 : WATCHING.length);
  }

  override get sights() {
    // Outside play neither the board nor the house player is offered.
    const plays = this.#mode === 'play';
    return { board: plays ? this.#face : undefined, house: plays ? (this.#player ?? undefined) : undefined };
  }

  // ---- What stands there ----

  setHouse(index: number): void {
    // Anything that is no number becomes 0, and the rest is kept within HOUSE.
    this.#house = clamp(Math.trunc(index) || 0, 0, HOUSE.length - 1);
    // Throws still waiting belong to the former house player.
    this.clock.clear(STEPS);
    this.#sign.name(this.#house);
    // Hides everybody first, because seating shows only the player and as many regulars as there
    // is room for.
    for (const patron of this.#people) if (patron) patron.visible = false;
    this.#seat();
  }

  setScores(model: SlateModel | null): void {
    // Chalk dust only when the slate answers that there is something to show for it, and only
    // during play.
    if (this.#slate.write(model) && this.#mode === 'play') {
      this.#puffs.puff(new Vector3(SLATE.x, SLATE.y, SLATE.z + 0.06), 5, CHALK_DUST);
    }
  }

  /** Null while nobody is to throw. */
  aimAt(code: string | null): void {
    this.#aimed.at(code);
  }

  setHonours(names: readonly string[]): void {
    this.#honours.names = names;
    this.#honours.draw();
  }

  /** Everybody to their places, at rest. */
  #seat(): void {
    this.#player?.take(HOME, this.#mode === 'lobby' ? 'wave' : 'fold');
    if (this.#player) this.#player.visible = true;
    for (const [place, regular] of this.#regulars.entries()) {
      regular.visible = true;
      regular.take(WATCHING[place] ?? WATCHING[0], 'idle');
    }
    this.#pint.reset();
    this.#pint.drinker = this.#player;
  }

  #rest(mode: 'lobby' | 'play'): void {
    this.#mode = mode;
    // Not limited to STEPS, so the crowd's own return to rest goes too; seating them below does
    // that at once. It comes before the darts are cleared, or a waiting throw could put one back.
    this.clock.clear();
    this.#room.calm();
    this.#aimed.at(null);
    this.#clearDarts();
    this.#confetti.removeAll();
    this.#seat();
  }

  lobby(): void {
    this.#rest('lobby');
    // With a flight of 0 the darts are in the board at once.
    for (const [index, code] of ['T20', 'T20', 'S20'].entries()) {
      this.#darts[index]?.dye(PLAYER_FLIGHTS).throwAt(code, HANDS, 0);
    }
    this.#look('win');
  }

  play(): void {
    this.#rest('play');
    this.#look('play');
  }

  // ---- Moments ----

  gameOn(): number {
    this.#mode = 'play';
    this.#look('play');
    this.#clearDarts();
    this.#room.calm();
    this.#room.hush = 1;
    this.#crowd('idle');
    const player = this.#player;
    // A house player who is under way is not stopped for a nod.
    if (player && !player.busy) player.act('nod', 1);
    return 1200;
  }

  /** The visit's darts so far, in the board at once. */
  stick(codes: readonly string[], color: string): void {
    this.#clearDarts();
    for (const [index, code] of codes.entries()) this.#darts[index]?.dye(color).throwAt(code, HANDS, 0);
  }

  /** A visit's first finds the board empty. */
  dart(code: string, { color = PLAYER_FLIGHTS, first = false }: { color?: string; first?: boolean } = {}): number {
    const ours = this.#darts.slice(0, OURS);
    // Also clears when all four places are taken, so there is a free dart to find below.
    if (first || ours.every(({ state }) => state !== 'off')) this.#clearDarts();
    const { x, y, z } = this.camera.position;
    // Starts a little below and to the right of the camera, as if from the viewer's own hand, with
    // a little scatter.
    const from = new Vector3(x + 0.16 + randomAround(0.05), y - 0.34, z - 0.5);
    ours
      .find(({ state }) => state === 'off')
      ?.dye(color)
      .throwAt(code, from, THROW.flightS);
    return 1000 * THROW.flightS;
  }

  /** The house player walks up, throws and goes back. Answers when the last dart lands. */
  houseVisit({ darts, total = 0, left, checkout, react }: HouseVisit): number {
    // Never more than three, the number of darts kept for the house.
    const codes = (darts?.length ? darts : splitVisit(total, { left, checkout })).slice(0, 3);
    const player = this.#player;
    this.#codes = codes;
    this.#mode = 'play';
    // Steps first, then the darts: release takes the first house dart that is off, so the visit
    // must begin with all of them out of the board.
    this.clock.clear(STEPS);
    this.#clearDarts();
    if (!player) return this.#throwUnseen(codes);

    this.#look('house');
    const there = player.position.distanceTo(THROWS_FROM) / WALK.there;
    const first = there + THROW.firstS;
    // For three darts this is the walk plus 0.35 + 2 × 0.95 + 0.76, so 3.01 s after reaching the
    // line.
    const last = first + (codes.length - 1) * THROW.gapS + THROW.landsS;
    // Changes him to throwing on the spot where he stands, as he may still be on his way back from
    // the last visit.
    player.take({ at: player.position.clone(), yaw: player.character.yaw }, 'throw');
    player.dartsLeft = codes.length;
    player.walk(THROWS_FROM, { seconds: there }).call(() => player.face(0.2, 0.2));
    for (const dart of codes.keys()) this.#after(first + dart * THROW.gapS, () => player.throwDart());
    this.#after(last, () => this.cb('onHouseDone'));
    // A moment after the landing, so he reacts to a dart that is already in the board.
    this.#after(last + 0.12, () => this.#react(player, react));
    return Math.round(1000 * last);
  }

  /**
   * Without a model there is no hand to let go, so the darts come from a fixed point, three of
   * them at 0.3, 0.8 and 1.3 s.
   */
  #throwUnseen(codes: readonly string[]): number {
    for (const [index, code] of codes.entries()) {
      const dart = this.#darts[OURS + index];
      this.#after(0.3 + 0.5 * index, () =>
        dart?.dye(HOUSE_FLIGHTS).throwAt(code, new Vector3(1.2, 1.5, 3.2), THROW.flightS, 1),
      );
    }
    return 600 + 500 * codes.length;
  }

  #release(from: Vector3): void {
    // The first free house dart has the same place as its code, since they are used in order. With
    // none free the index is -1, which finds no code, and nothing is thrown.
    const index = this.#darts.slice(OURS).findIndex(({ state }) => state === 'off');
    const code = this.#codes[index];
    if (!code) return;
    this.#darts[OURS + index]?.dye(HOUSE_FLIGHTS).throwAt(code, from, THROW.flightS, 1);
    this.cb('onThrow', index);
  }

  /** Pleased or not, then back to the pint. */
  #react(player: Patron, react: HouseVisit['react']): void {
    // How long he stays at the line before walking back: longest for the cap, shortest for a plain
    // nod.
    const holdS = react === 'cap' ? 2.4 : react === 'glass' ? 1.3 : 0.9;
    player.character.yawT = heading(-1.7, 2.62);
    player.act(react === 'glass' ? 'pump' : (react ?? 'nod'));
    if (react) this.#look('react');
    this.#after(holdS, () => {
      player.rest = 'idle';
      player.stop().walk(HOME.at, { speed: WALK.back });
      player.call(() => {
        player.character.yawT = HOME.yaw;
        // Asked only when he is back, because the match may have been decided while he walked.
        const won = this.#mode === 'final' && this.#winner === 'house';
        player.act(won ? 'pump' : react === 'glass' ? 'glass' : 'fold');
      });
      // Moves the camera on only if it still shows this visit; a cheer or the honours board keeps
      // its own view.
      if (this.#view === 'house' || this.#view === 'react') {
        this.#look(this.#mode !== 'final' ? 'play' : this.#winner === 'house' ? 'houseWin' : 'win');
      }
      // Puts the glass down later, unless he has begun something else by then.
      if (react === 'glass') this.#after(holdS + 3.6, () => player.character.act === 'glass' && player.act('fold'));
    });
  }

  cheer(level: number): number {
    // Levels are held to 1 to 3, and anything unreadable counts as 1.
    const step = clamp(Math.trunc(level) || 1, 1, 3);
    const seconds = CHEER_S[step - 1] ?? 1.8;
    this.#crowd(step > 1 ? 'roar' : 'cheer', seconds);
    this.#look('crowd');
    this.#stand(step === 3 ? 'slump' : 'clap', seconds);
    if (step > 1) {
      this.camera.jolt(step > 2 ? 0.05 : 0.025);
      // Level 2 gives two bursts of 9; level 3 gives five of 16, the last after 1.12 s.
      for (let burst = 0; burst < (step > 2 ? 5 : 2); burst++) {
        this.#after(0.28 * burst, () => this.#shower(step > 2 ? 16 : 9));
      }
    }
    // Back to play only if nothing else has taken the camera in the meantime.
    this.#after(seconds, () => this.#view === 'crowd' && this.#look('play'));
    return 1000 * seconds;
  }

  groan(): number {
    this.#crowd('slump', 1.6);
    this.#stand('hip', 1.6);
    this.#room.hush = 0.7;
    return 1600;
  }

  tension(on: boolean): number {
    this.#room.tensionT = Number(on);
    return 600;
  }

  celebrate(who: 'house' | 'player'): number {
    this.#mode = 'final';
    this.#winner = who;
    this.#room.tensionT = 0;
    const player = this.#player;
    if (who === 'house') {
      // While he is still throwing or walking the camera stays with him; the react view lets
      // #react change to houseWin when he sets off back.
      this.#look(player?.busy || player?.throws ? 'react' : 'houseWin');
      if (player && !player.busy) player.act('pump');
      this.#crowd('clap');
    } else {
      this.#look('win');
      if (player && !player.throws) player.act('clap');
      this.#crowd('roar');
    }
    return 5000;
  }

  /** A new name in gold on the honours board. */
  champion(house: number, name: string): number {
    const idx = clamp(Math.trunc(house) || 0, 0, HOUSE.length - 1);
    const names = [...this.#honours.names];
    // An empty name keeps the one already there, and a row without any gets CHAMPION.
    names[idx] = name || names[idx] || 'CHAMPION';
    this.#honours.names = names;
    // Drawn with a share of 0 first, so that the tween below can write the name in.
    this.#honours.draw({ idx, share: 0 });
    this.#mode = 'honours';
    this.#look('honours');
    this.#crowd('cheer', 4.2);
    this.#player?.act('clap');
    // Whoever stands before it makes way.
    this.#regulars[1]?.stop().run(ASIDE, { seconds: 0.7 });
    this.clock.tween({
      seconds: 1.3,
      delayS: 0.9,
      tag: STEPS,
      step: (share) => this.#honours.draw({ idx, share }),
      end: () => this.#honours.draw(),
    });
    this.#after(0.9, () => this.cb('onChalk', idx));
    const y = honoursRowY(idx);
    // Six sparks along the row, 0.11 apart, from 0.95 to 2.05 s, to follow the writing.
    for (let spark = 0; spark < 6; spark++) {
      const at = new Vector3(HONOURS.x - 0.25 + 0.11 * spark, y, 0.2);
      this.#after(0.95 + 0.22 * spark, () => this.#puffs.puff(at, 5, GOLD_DUST));
    }
    // A new game or the lobby has changed the mode by then, and keeps its view.
    this.#after(4.4, () => {
      if (this.#mode !== 'honours') return;
      this.#mode = 'final';
      this.#look('win');
    });
    return 4400;
  }

  #after(seconds: number, action: () => void): void {
    this.clock.later(seconds, action, STEPS);
  }

  /** What the house player makes of it, unless under way. */
  #stand(act: string, seconds: number): void {
    const player = this.#player;
    // A mood must not break off a walk or a throw, on which the visit's timing rests.
    if (!player || player.busy || player.throws || player.character.act === 'throw') return;
    player.rest = 'fold';
    player.act(act, seconds);
  }

  #crowd(mood: 'idle' | 'cheer' | 'roar' | 'clap' | 'slump', seconds = 0): void {
    for (const [place, regular] of this.#regulars.entries()) {
      // At a cheer every other regular, from the first, parties and the rest clap; at a roar all
      // of them party.
      const cheers = mood === 'roar' || (mood === 'cheer' && place % 2 === 0);
      regular.character.party = cheers;
      regular.act(cheers || mood === 'idle' ? 'idle' : mood === 'cheer' ? 'clap' : mood);
    }
    // Drops the return set by an earlier mood, which would cut this one short. It has a tag of its
    // own, so clearing STEPS leaves the crowd to calm down by itself. Without seconds the mood
    // stays until the next.
    this.clock.clear('crowd');
    if (seconds) this.clock.later(seconds, () => this.#crowd('idle'), 'crowd');
  }

  #clearDarts(): void {
    for (const dart of this.#darts) dart.take();
  }

  #shower(count: number): void {
    this.#confetti.rain(new Vector3(randomAround(1.2), 2.5, 1.6), 1.2, count, 4);
  }

  /**
   * Only notes the view; the camera gets it from #aim in the next frame.
   */
  #look(view: ViewName): void {
    this.#view = view;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return {
      people: this.#people,
      pint: this.#pint,
      slate: this.#slate.mesh,
      throwAt: (index: number, code: string) => this.#darts[index]?.dye(PLAYER_FLIGHTS).throwAt(code, HANDS, 0),
      shower: () => this.#shower(40),
    };
  }

  protected override animate(dt: number): void {
    const { t, camera } = this;
    if (this.#room.update(dt, t)) this.cb('onBeat');
    for (const patron of this.#people) if (patron?.visible) patron.update(dt, t);
    this.#pint.update(dt);
    this.#aimed.update(t);
    for (const dart of this.#darts) {
      // Goes on only in the frame in which update reports a landing, so each dart gives one thud.
      if (!dart.update(dt, t) || !dart.seg) continue;
      const { seg, target } = dart;
      const house = this.#darts.indexOf(dart) >= OURS;
      const big = seg.ring === 'treble' || seg.ring === 'bull';
      this.#puffs.puff(target, big ? 9 : 6, FLUFF);
      // A player's treble or bull shakes the picture a little; the house's does not.
      if (big && !house) camera.jolt(0.012);
      this.cb('onThud', house ? 'house' : 'player', seg);
    }
    // Confetti keeps falling after the match, thicker for a player's win than for the house's.
    if (this.#mode === 'final' && happens(this.#winner === 'player' ? 7 : 1.5, dt)) this.#shower(2);
    this.#puffs.step(dt);
    this.#confetti.step(dt);
    // Last, so that a view changed by a callback in this frame is shown at once.
    this.#aim(t);
  }

  #aim(t: number): void {
    const { upright, shape } = this.camera;
    // An upright picture is settled first; the shape then parts narrow, low and wide ones.
    const play = upright
      ? UPRIGHT_PLAY
      : shape < NARROW_SHAPE
        ? NARROW_PLAY
        : shape > LOW_SHAPE
          ? LOW_PLAY
          : widePlay(shape);
    const [from, to, fov] = this.#view === 'play' ? play : VIEWS[this.#view];
    // In the lobby the camera drifts from side to side, once in about 29 s; its target moves less,
    // so the room seems to turn.
    const sway = this.#mode === 'lobby' ? Math.sin(0.22 * t) : 0;
    this.camera.from(from[0] + 1.1 * sway, from[1], from[2]).towards(to[0] + 0.25 * sway, to[1], to[2], fov);
  }
}

export const createChampion = (mount: HTMLElement, options: SceneOptions<PubCalls> = {}): Promise<ChampionScene> =>
  openScene(mount, options, SETTING, (stage) => new ChampionScene(stage));
