/*
 * Draws the game in 3D and plays its moments as timed scenes. The game calls methods such as
 * `curtainUp`, `visit`, `place` and `roundBow`; they set things up or queue steps on the scene's
 * clock, and return the milliseconds to allow for them. `animate` then moves everything frame by
 * frame, and callbacks tell the page when something happens. Performers live in `#troupe`, and the
 * circle a performer stands on points back at it, so both have to change together. A call that
 * jumps to a new position clears the clock first, or old steps would still fire.
 */
import { Vector3 } from 'three';
import { clamp, range } from '../../../common/numbers';
import { happens } from '../../scene/easing';
import { fly } from '../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { reflections } from '../../scene/reflections';
import { COLOURS } from './logic';
import { faces, kitOf, type Part } from './scene/body';
import { type Circle, Circles } from './scene/circles';
import { type Cue, Director } from './scene/director';
import { Effects } from './scene/effects';
import { Hall } from './scene/hall';
import { CANNON_X, CANNON_Z, GOLD, HAZE, LANE_Z, LINE_Z, ON_CIRCLE, WINGS } from './scene/layout';
import type { Entrance, PlacesMoments, ShownCard, ShownEntry } from './scene/moments';
import { type Backstage, Performer } from './scene/performer';
import { bouquet, Cannon, CastBoard, NumberLine, ShowCard } from './scene/props';
import type { Row } from './scene/signs';
import { StandIns } from './scene/stand-ins';
import type { Kind, Size } from './state';

type PlacesCalls = {
  onCurtain: [phase: 'close' | 'open'];
  onCall: [];
  /** A digit stands in its place. */
  onTada: [circle: number, digit: number];
  onTap: [];
  onWild: [];
  onTrip: [];
  onBow: [];
  onCannon: [index: number];
  onApplause: [];
  onPin: [];
  onBouquet: [];
};

const FOV = 35;
const SETTING: Setting = {
  base: './dizero-ruvaru-assets/',
  models: ['robindirector'],
  pictures: [],
  exposure: 1.02,
  haze: HAZE,
  fog: { near: 16, far: 34 },
  lens: { fov: FOV, near: 0.1, far: 60, rate: 2.2, minAspect: 1.3, minUprightAspect: 1.2 },
};
/** The set-up screen leaves the scene half its width. */
const LOBBY_WIDER = 15;
const BOUQUET_SIZE = 1.9;
const FLIGHT_S = 1.1;

/** For the round's last number, which comes up when the next card is due. */
const LAST_LOOK_S = 1;

/**
 * Rounded, because sums of seconds such as 0.8 + 1.9 need not come out exact in floating point.
 */
const inMs = (seconds: number): number => Math.round(1000 * seconds);
/**
 * A scratch vector, reused to avoid making a new one; its value holds for one expression only.
 */
const spot = new Vector3();

/** A little theatre: each digit of a team's number runs on from the wings and takes its place. */
export class PlacesScene extends GameScene<PlacesCalls> implements PlacesMoments {
  readonly #hall = new Hall();
  readonly #circles = new Circles();
  readonly #card = new ShowCard();
  readonly #line = new NumberLine();
  readonly #cast = new CastBoard();
  readonly #cannons = [new Cannon(-CANNON_X), new Cannon(CANNON_X)];
  readonly #bouquet = bouquet();
  readonly #director: Director;
  readonly #effects: Effects;
  readonly #backstage: Backstage;
  readonly #standIns: StandIns;
  readonly #catch = new Vector3();
  /**
   * Everybody in the world, including those on their way out, whose `slot` is -1. `#onStage`
   * leaves these out.
   */
  #troupe: Performer[] = [];
  #teams: { names: readonly string[]; colors: readonly string[] } = { names: [], colors: COLOURS };
  #team = 0;
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /** Built one a frame, so that no first entrance stutters. */
  readonly #unmade: Part[] = ['star', ...range(0, 9), '?'];
  /**
   * Seconds left during which the camera stands 0.8 nearer; `animate` counts them down.
   */
  #pushS = 0;

  constructor(stage: Stage<PlacesCalls>) {
    super(stage);
    const light = !!stage.options.light;
    this.#effects = new Effects(light);
    this.#director = new Director(stage.models.get('robindirector'));
    const effects = this.#effects;
    this.#backstage = {
      faces: faces(),
      light,
      dust: ({ x, y, z }) => effects.puff(x, y, z, 1),
      gleams: ({ x, y, z }) => effects.gleam(x, y + 0.9, z),
      taps: ({ position: { x, y, z } }) => {
        effects.burst(x, y + 0.03, z + 0.15, 3, '#fff4c0', 0.5);
        this.cb('onTap');
      },
    };
    this.#standIns = new StandIns(this.#circles, this.#backstage);
    // Painted in fractions of the picture, so any size works: a dark hall, four bright lamps above
    // and a lighter floor for shiny surfaces to mirror.
    this.world.environment = reflections(this.renderer, (pen, width, height) => {
      pen.fillStyle = '#5a2a1c';
      pen.fillRect(0, 0, width, height);
      pen.fillStyle = '#fff0d0';
      for (const x of [0.12, 0.37, 0.62, 0.87]) pen.fillRect(x * width, 0.14 * height, 0.08 * width, 0.12 * height);
      pen.fillStyle = '#a85a30';
      pen.fillRect(0, 0.6 * height, width, 0.4 * height);
    });
    this.world.environmentIntensity = 0.55;
    this.world.add(this.#hall, this.#circles, this.#card, this.#line, this.#cast, this.#director, this.#effects);
    this.world.add(...this.#cannons, this.#bouquet, this.#standIns);
    this.lobby();
  }

  lobby(): number {
    this.#reset();
    this.#mode = 'lobby';
    this.#hall.settle(0);
    // Clears the stage, so the three digits have to stand after it.
    this.setLayout({ size: 3 });
    this.#card.show({ kind: 'title' });
    this.#cast.show([]);
    for (const [index, digit] of [4, 7, 2].entries()) {
      this.#stand(index, digit, GOLD).strike(index === 2 ? 'wave' : 'idle');
    }
    this.#director.cue('wave');
    return 0;
  }

  setTeams({ names, colors }: { names: string[]; colors: string[] }): number {
    this.#teams = { names, colors };
    return 0;
  }

  /**
   * Performers are taken off before the circles change, since they hold slots in the old
   * arrangement.
   */
  setLayout({ size }: { size: Size }): number {
    this.#clear();
    this.#circles.arrange(size);
    return 0;
  }

  play(): number {
    this.#reset();
    this.#mode = 'play';
    this.#clear();
    this.#cast.show([]);
    this.#circles.wear(GOLD);
    // 1 is shut, which lets the next curtainUp skip the closing.
    this.#hall.settle(1);
    return 0;
  }

  /**
   * Changes the set behind closed curtains. Shut curtains need no lead and give 1900 ms; open ones
   * take 0.8 s to close, 2700 ms; a number line still on show adds a second's look, 3700 ms.
   */
  curtainUp(card: ShownCard): number {
    const shut = this.#hall.curtain > 0.5;
    const stays = !shut && this.#line.visible ? LAST_LOOK_S : 0;
    const lead = shut ? 0 : stays + 0.8;
    this.#mode = 'play';
    // Before the new steps are queued, or it would drop them too.
    this.clock.clear();
    this.later(stays, () => {
      this.#hall.shut = 1;
      if (!shut) this.cb('onCurtain', 'close');
    });
    // The swap comes 0.3 s before the curtains start to open, so nobody sees it.
    this.later(lead + 0.15, () => {
      this.#clear();
      this.#line.settle(4.5);
      this.#card.settle(0);
      this.#card.show(card);
      this.#cast.show([]);
      this.#circles.wear(GOLD);
      this.#standIns.enter(GOLD, true);
    });
    this.later(lead + 0.45, () => {
      this.#hall.shut = 0;
      this.cb('onCurtain', 'open');
      this.#card.push();
      this.#cue('call', 1.6);
      this.#pushS = 1.2;
    });
    return inMs(lead + 1.9);
  }

  visit(team: number): number {
    this.#team = team;
    const leaving = this.#troupe.length > 0;
    // Those with a slot of -1 are already leaving and must not be sent off twice.
    for (const performer of this.#troupe) if (performer.slot >= 0) this.#exit(performer);
    this.#circles.wear(this.#color);
    if (this.#standIns.leave()) this.#standIns.enter(this.#color, true);
    else this.later(leaving ? 0.8 : 0.2, () => this.#standIns.enter(this.#color));
    this.#cue('point', 1.2);
    return leaving ? 900 : 300;
  }

  /**
   * Size 2 has four circles, tens and ones for each try: the first dart fills 0 and 2, the second
   * 1, the third 3.
   */
  place(slot: number, digit: number, entrance: Entrance = {}): number {
    if (this.#circles.size !== 2) return this.#place(slot, digit, entrance);
    if (slot > 0) return this.#place(slot === 1 ? 1 : 3, digit, entrance);
    // Both tries have the tens.
    this.later(0.25, () => this.#place(2, digit, { ...entrance, lands: undefined }, true));
    // Just this one of the two carries the sounds and `lands`; the twin is quiet, so that nothing
    // is reported twice.
    return this.#place(0, digit, entrance);
  }

  secondTry(keep: 0 | 1): number {
    if (this.#circles.size !== 2) return 0;
    const { all } = this.#circles;
    // Circles 0 and 1 are the first try, 2 and 3 the second, which makes `keep` an index into this
    // list.
    const tries = [all.slice(0, 2), all.slice(2)];
    const kept = tries[keep] ?? [];
    const others = tries[1 - keep] ?? [];
    for (const [side, circles] of tries.entries()) {
      for (const { performer } of circles) if (performer) performer.stop().strike('idle').yaw = side ? -0.62 : 0.62;
    }
    this.later(0.7, () => {
      for (const circle of kept) {
        if (circle.performer) circle.performer.strike('bow').yaw = 0;
        circle.shine();
        this.#effects.burst(circle.position.x, circle.top + 1, LINE_Z, 20, GOLD, 1.4);
      }
      for (const { performer } of others) performer?.strike('slump');
      this.cb('onBow');
    });
    // The losing try leaves after 2 s, which frees its circles and dims them; the call ends a
    // second later, at 3000 ms.
    this.later(2, () => {
      for (const circle of others) {
        if (circle.performer) this.#exit(circle.performer);
        circle.dim = true;
      }
      for (const { performer } of kept) performer?.strike('idle');
    });
    return 3000;
  }

  /**
   * The cannons go off 0.12 s apart while everyone with a place cheers, even a digit still on its
   * way in, as it holds its slot from the start.
   */
  rozoVi(): number {
    for (const [index, cannon] of this.#cannons.entries())
      this.later(0.12 * index, () => this.#fire(cannon, index, 110));
    this.camera.jolt(0.12);
    this.#hall.flash(0.5);
    this.#pushS = 2.2;
    for (const performer of this.#onStage()) performer.stop().act('cheer', 2.2).act('idle');
    this.#director.cue('flap', 2.5);
    this.#card.flare();
    return 2600;
  }

  castBoard(entries: readonly ShownEntry[], fresh?: number): number {
    this.#cast.show(this.#rows(entries), fresh);
    // Compared with undefined because team 0 is a valid `fresh`. Without one, as in roundBow, the
    // board is redrawn with no sound or sparks.
    if (fresh === undefined) return 0;
    this.cb('onPin');
    const { x, y, z } = this.#cast.position;
    this.#effects.burst(x + 0.2, y + 2, z + 0.4, 18, this.#colorOf(fresh));
    return 0;
  }

  roundBow({ kind, target, entries }: { kind: Kind; target: number; entries: readonly ShownEntry[] }): number {
    const rows = this.#rows(entries);
    const goal = kind === 'closest' ? target : null;
    this.#line.show(rows, goal, 0);
    this.#card.away = 4.2;
    this.later(0.5, () => {
      this.#line.settle(3.9);
      this.#line.away = 0;
      this.cb('onApplause');
    });
    // Shows one more entry every 0.45 s. With three, the last comes at 2 s and the call gives 2650
    // ms.
    for (const index of rows.keys()) this.later(1.1 + 0.45 * index, () => this.#line.show(rows, goal, index + 1));
    for (const performer of this.#onStage()) performer.stop().wait(0.6).act('bow', 1.3).act('clap');
    this.#director.cue('clap', 3);
    this.castBoard(entries);
    return 1300 + 450 * rows.length;
  }

  celebrate({ team, name, value }: { team: number; name?: string; value: number }): number {
    this.#reset();
    this.#mode = 'final';
    this.#team = team;
    const color = this.#color;
    this.#hall.shut = 0;
    this.#line.away = 4.5;
    this.#card.show({ kind: 'winner', name: name ?? this.#teams.names[team] ?? '', color, value });
    this.#card.settle(3.1);
    this.#card.away = 0;
    this.#clear();
    const { size } = this.#circles;
    // After `leaveOneTry` the winners' two digits stand on circles 1 and 2.
    const first = size === 2 ? 1 : 0;
    if (size === 2) this.#circles.leaveOneTry();
    this.#circles.wear(color);
    // Zeros in front keep one figure for each place: 7 in size 2 shows as 07.
    for (const [index, digit] of [...String(value).padStart(size, '0')].entries()) {
      this.#stand(first + index, Number(digit), color).strike('cheer', 0.2 * index);
    }
    this.#director.cue('flap');
    for (const [index, cannon] of this.#cannons.entries()) {
      this.later(0.3 + 0.15 * index, () => this.#fire(cannon, index, 90));
    }
    this.later(1.1, () => this.#throwBouquet());
    return 3600;
  }

  /**
   * Puts a position up at once, without entrances or callbacks, whatever was playing before.
   */
  setState({ size, team, card, digits, board }: Parameters<PlacesMoments['setState']>[0]): number {
    this.#reset();
    this.#mode = 'play';
    this.setLayout({ size });
    this.#team = team;
    this.#circles.wear(this.#color);
    if (card) this.#card.show(card);
    this.#hall.settle(0);
    for (const [index, digit] of digits.entries()) {
      this.#stand(size === 2 && index === 2 ? 3 : index, digit, this.#color);
      if (size === 2 && index === 0) this.#stand(2, digit, this.#color);
    }
    if (card) this.#standIns.enter(this.#color, true);
    this.#cast.show(this.#rows(board));
    return 0;
  }

  override get sights() {
    return Object.fromEntries(this.#onStage().map((performer) => [`digit ${performer.slot + 1}`, performer]));
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { troupe: this.#troupe };
  }

  protected animate(dt: number): void {
    const { t } = this;
    // Takes from the end, one part a frame. Part 0 is valid, hence the test for undefined.
    const part = this.#unmade.pop();
    if (part !== undefined) kitOf(part);
    for (const performer of this.#troupe) performer.update(dt, t);
    this.#standIns.update(dt, t);
    this.#circles.update(t, dt);
    this.#hall.update(t, dt);
    this.#card.update(t, dt);
    this.#line.update(t, dt);
    this.#cast.update(dt);
    this.#director.update(t, dt);
    for (const cannon of this.#cannons) cannon.update(dt);
    if (this.#mode === 'final' && happens(30, dt)) this.#effects.rain();
    if (happens(4, dt)) this.#effects.mote();
    this.#effects.update(dt);
    this.#pushS = Math.max(0, this.#pushS - dt);
    const sway = this.#mode === 'play' ? 0 : 0.8 * Math.sin(0.24 * t);
    const near = this.#pushS > 0 ? 0.8 : 0;
    // A narrow picture has no room for the sides, and a low one leaves out the arch.
    const inwards = clamp(this.camera.shape / 1.62, 0.84, 1);
    // From a shape of 1.62 up the factor is 1; narrower pictures pull the sides in, down to 0.84
    // at most.
    this.#cast.squeeze(inwards);
    this.#line.squeeze(inwards);
    this.#director.squeeze(inwards);
    // Rises from 0 at a shape of 2 to 1 at 3. There the camera aims 0.2 lower and, outside the
    // lobby, its view is 6.5 narrower.
    const low = clamp(this.camera.shape - 2, 0, 1);
    this.camera
      .from(sway, 2.45 - 0.1 * near, 9.1 - near)
      .towards(0, 2.05 - 0.05 * near - 0.2 * low, 0.3, FOV + (this.#mode === 'lobby' ? LOBBY_WIDER : -6.5 * low));
  }

  get #color(): string {
    return this.#colorOf(this.#team);
  }

  #colorOf(team: number): string {
    return this.#teams.colors[team] ?? GOLD;
  }

  #rows(entries: readonly ShownEntry[]): Row[] {
    return entries.map(({ team, value, rank }) => ({
      team,
      value,
      rank,
      name: this.#teams.names[team] ?? '',
      color: this.#colorOf(team),
    }));
  }

  #onStage(): Performer[] {
    return this.#troupe.filter(({ slot }) => slot >= 0);
  }

  #cue(cue: Cue, seconds: number): void {
    this.#director.cue(cue, seconds);
    if (cue === 'call') this.cb('onCall');
  }

  /** Drops whatever is under way. Who stands on the stage stays. */
  #reset(): void {
    this.clock.clear();
    this.#effects.removeAll();
    this.#pushS = this.camera.shake = 0;
    // The bouquet may be in a catcher's hand. Adding it to the world takes it out of there before
    // the catcher is removed.
    this.world.add(this.#bouquet);
    this.#bouquet.visible = false;
    this.#line.settle(4.5);
    this.#card.settle(0);
    this.#director.cue('idle');
  }

  /**
   * At once, with no run to the wings, and the circles forget their performers.
   */
  #clear(): void {
    this.#standIns.leave();
    for (const performer of this.#troupe) performer.removeFromParent();
    this.#troupe = [];
    for (const circle of this.#circles.all) circle.performer = null;
  }

  #remove(performer: Performer): void {
    performer.removeFromParent();
    // Makes a new array rather than cutting the old one, which `animate` may be looping over when
    // a performer's last step calls this.
    this.#troupe = this.#troupe.filter((other) => other !== performer);
  }

  #enter(part: Part, color: string): Performer {
    const performer = new Performer(part, color, this.#backstage);
    this.#troupe.push(performer);
    this.world.add(performer);
    return performer;
  }

  /** At once. */
  #stand(slot: number, digit: number, color: string): Performer {
    const circle = this.#circles.all[slot] as Circle;
    const performer = this.#enter(digit, color);
    performer.position.set(circle.position.x, circle.top, LINE_Z);
    performer.slot = slot;
    performer.size = circle.scale.x * ON_CIRCLE;
    circle.performer = performer;
    circle.lit = 1;
    return performer.settle();
  }

  #exit(performer: Performer): void {
    const { position, slot } = performer;
    const side = position.x < 0 ? -1 : 1;
    const circle = this.#circles.all[slot];
    // Freed only if this performer still holds it, so that a newcomer keeps the place.
    if (circle?.performer === performer) circle.performer = null;
    // From here on it no longer counts as on stage, though it stays in the troupe until `#remove`.
    performer.slot = -1;
    performer
      .stop()
      .hop(position.x, 0, LANE_Z, 0.4)
      .run(WINGS.leave * side, LANE_Z, { speed: 5.5 })
      .call(() => this.#remove(performer));
  }

  #place(slot: number, digit: number, { wild, bull, dropped, snap, lands }: Entrance, quiet = false): number {
    const circle = this.#circles.all[slot] as Circle;
    if (circle.performer) this.#exit(circle.performer);
    const color = this.#color;
    const { x } = circle.position;
    const y = circle.top;
    const wing = x < 0 ? -1 : 1;
    const makeWay = () => this.#standIns.makeWay(circle);
    if (snap) {
      makeWay();
      circle.shine();
      this.#effects.burst(x, y + 0.8, LINE_Z, 16, color);
      this.#stand(slot, digit, color).strike('tada').wait(0.6).act('idle');
      return 700;
    }
    const performer = this.#enter(wild ? 'star' : digit, color);
    performer.position.set(WINGS.enter * wing, 0, LANE_Z);
    // Slot and circle are taken before the run begins, so a visit that ends early can still find
    // this performer and send it off.
    performer.slot = slot;
    performer.size = circle.scale.x * ON_CIRCLE;
    performer.settle();
    circle.performer = performer;
    const arrives = () => {
      circle.shine();
      this.#effects.burst(x, y + 0.15, LINE_Z, 26, color, 1.5);
      this.#effects.puff(x, y, LINE_Z, 8);
    };
    const stands = () => {
      if (!quiet) this.cb('onTada', slot, digit);
      if (bull) this.later(0.2, () => this.#effects.burst(x, y + 1.8, LINE_Z, 40, GOLD, 2));
      lands?.();
    };

    // A star runs in first and spins; the digit it stands for comes 0.8 s after landing.
    if (wild) {
      performer
        .run(x, LANE_Z, { speed: 5 })
        .call(makeWay)
        .hop(x, y, LINE_Z, 0.42)
        .call(() => {
          arrives();
          performer.strike('spin');
          if (!quiet) this.cb('onWild');
        })
        .wait(0.8)
        .call(() => {
          this.#effects.burst(x, y + 0.9, LINE_Z, 50, GOLD, 2.2);
          this.#hall.flash(0.3);
          this.#remove(performer);
          const star = this.#stand(slot, digit, color);
          star.scale.setScalar(0.2 * star.size);
          star.strike('tada').wait(0.7).act('tap', 0.7).act('idle');
          stands();
        });
      this.#director.cue('flap', 2.4);
      return 4300;
    }
    if (dropped) {
      // The fall comes 45% of the way from the circle back to the wing, so a bit more than half
      // the run is done.
      const trip = x + 0.45 * (WINGS.enter * wing - x);
      performer
        .run(trip, LANE_Z, { speed: 4.8 })
        .call(() => {
          performer.strike('fall');
          if (!quiet) this.cb('onTrip');
        })
        .slide(trip - 0.55 * wing, 0.45)
        .call(() => this.#effects.puff(performer.position.x, 0, LANE_Z, 14))
        .wait(0.35)
        .act('getup', 0.4)
        .act('sheepish')
        .run(x, LANE_Z, { speed: 2.4, shuffles: true })
        .call(makeWay)
        .hop(x, y, LINE_Z, 0.45)
        .call(() => {
          // Half lit, and without the sparks or `onTada` of a proper arrival.
          circle.lit = 0.5;
          this.#effects.puff(x, y, LINE_Z, 6);
          lands?.();
        });
      this.#director.cue('fluster', 2.5);
      return 4600;
    }
    performer
      .run(x, LANE_Z, { speed: 5 })
      .call(makeWay)
      .hop(x, y, LINE_Z, 0.4)
      .call(() => {
        arrives();
        performer.strike('tada');
        stands();
      })
      .wait(0.55)
      .act('tap', 0.8)
      .act('idle');
    if (!quiet) this.#cue('call', 1.2);
    return 2600;
  }

  #fire(cannon: Cannon, index: number, count: number): void {
    cannon.fire();
    this.#effects.cannon(cannon.x, count);
    this.#effects.burst(cannon.x, 0.8, CANNON_Z, 30, GOLD, 1.8);
    this.cb('onCannon', index);
  }

  /** To whoever stands nearest the middle. */
  #throwBouquet(): void {
    // `#onStage` returns a new array, so sorting it leaves the troupe's order alone.
    const [catcher] = this.#onStage().sort((a, b) => Math.abs(a.position.x) - Math.abs(b.position.x));
    if (!catcher) return;
    this.cb('onBouquet');
    const flowers = this.#bouquet;
    this.#director.mouth(flowers.position);
    flowers.rotation.set(0, 0, 0);
    flowers.scale.setScalar(BOUQUET_SIZE);
    flowers.visible = true;
    // A point beside the catcher, worked out once at the throw; it has its own vector because the
    // landing reads it again.
    this.#catch.copy(catcher.position).add(spot.set(0.4, 1.6, 0.3));
    fly(this.clock, flowers, {
      to: this.#catch,
      seconds: FLIGHT_S,
      height: 1.2,
      spin: new Vector3(0, 0, -9),
      lands: () => {
        const { x, y, z } = this.#catch;
        this.#effects.burst(x, y, z, 40, '#ff3d6e', 1.6);
        // Now a child of the hand, so the values below are in the hand's space. `#reset` takes it
        // back.
        catcher.hand.add(flowers);
        flowers.position.set(0, -0.5, 0.05);
        flowers.rotation.set(0, 0, Math.PI);
        flowers.scale.setScalar(BOUQUET_SIZE / 1.3);
      },
    });
  }
}

/**
 * The scene comes in a promise, because the constructor needs a stage with the director's model
 * already in it.
 */
export const createPlaces = (mount: HTMLElement, options: SceneOptions<PlacesCalls> = {}): Promise<PlacesScene> =>
  openScene(mount, options, SETTING, (stage: Stage<PlacesCalls>) => new PlacesScene(stage));
