/*
 * Shows the darts kitchen in 3D: chefs at their stations, the crate and shelf of stock, the hall's
 * tables and the Mayor. lobby and kitchen set a whole picture at once, while the moment methods,
 * such as chop, cook and serve, start timed movements and return how long they take in
 * milliseconds. Those movements hang on the scene's clock, which #reset clears, and they call
 * lands and onImpact when something visibly arrives. animate moves chefs, fire, beam and camera on
 * by the time passed, toward what the fields say.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { clamp, range } from '../../../common/numbers';
import { approach, happens, luck, randomAround } from '../../scene/easing';
import { fly } from '../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { LightBeam } from '../../scene/glow';
import { Actor } from '../../scene/rig/actor';
import { tryRigCharacter } from '../../scene/rig/builder';
import { Flames } from '../../scene/sea/flames';
import { colorOf, nameOf } from '../kit/players';
import { COURSE_NAMES, STATIONS } from './banquet';
import { courseOf, stationOf } from './logic';
import { Chef, FACES_US, poses } from './scene/chef';
import { CHINA, CRUMBS, Effects, VEG } from './scene/effects';
import { Hall } from './scene/hall';
import { Crate, Larder, Shelf } from './scene/larder';
import { BOARD, CHEF_Z, DEN, EDGE_Z, HATCH_X, HOB, MAYOR, POTS, SILL, STATION_X, TOP_Y } from './scene/layout';
import { Firelight, guests, Tail } from './scene/room';
import { CourseBoard, StationSign } from './scene/signs';
import type { Impact } from './sounds';
import type { CourseKey, KitchenState, ServeKind, Station } from './state';
import { CRATE } from './stock';
import { DOG, GREEN, HEAT, STATION } from './view';

type KitchenCalls = { onImpact: [impact: Impact] };

const HALL_PICTURE = 'hall.webp';
const SETTING: Setting = {
  base: './razivoz-odiraz-assets/',
  models: ['kitchen', 'food', 'chopper', 'cook', 'waiter', 'mayor'],
  pictures: [HALL_PICTURE],
  exposure: 1.06,
  haze: '#3a2414',
  fog: { near: 22, far: 60 },
  lens: { fov: 35, near: 0.3, far: 60, rate: 2.4, minAspect: 1.4, minUprightAspect: 0.95 },
};
/**
 * Model names from SETTING's list; a station without its model goes without a chef, and the
 * moments allow for that.
 */
const CAST: Record<Station, string> = { chop: 'chopper', cook: 'cook', serve: 'waiter' };
/** Of a picture's width to its height: less than the whole kitchen takes. */
const NARROW = 1.6;
const MAYOR_SIZE = 1.62;
/**
 * Some thirty years in seconds: busy for as long as the scene lasts, unless #calm sets it back to
 * 0.
 */
const FOREVER_S = 1e9;
const TUMBLE = new Vector3(8, 0, 5);
/**
 * The scene's test counts on 6 and 4, as the length of a moment follows from the stock held before
 * it.
 */
const LOBBY = { tables: [5, 11, 16], chopped: 6, cooked: 4 };

type Mode = 'lobby' | 'play' | 'won' | 'lost';

interface Player {
  name: string;
  color: string;
}

/** A castle's kitchen, with the hall and a hungry Mayor behind its hatch. */
export class KitchenScene extends GameScene<KitchenCalls> {
  readonly #larder: Larder;
  readonly #crate: Crate;
  readonly #shelf: Shelf;
  readonly #hall: Hall;
  readonly #board = new CourseBoard();
  readonly #signs: Record<Station, StationSign>;
  readonly #chefs = new Map<Station, Chef>();
  readonly #mayor: Actor | undefined;
  readonly #effects: Effects;
  readonly #light = new Firelight();
  readonly #tail: Tail;
  readonly #flames = new Flames();
  readonly #beam = new LightBeam('#fff0c8', { lamp: 0.1, spot: 0.85 });
  readonly #lampAt = new Vector3();
  readonly #spotAt = new Vector3();
  /** What is in the air, or lies about. */
  readonly #loose = new Group();
  readonly #chips: Group;
  /**
   * Scratch vector shared by several methods; its value holds only until the next use, so what a
   * delayed step needs later gets a vector of its own.
   */
  readonly #point = new Vector3();
  #mode: Mode = 'lobby';
  #station: Station | null = null;
  #panic = false;
  #flame = 0;
  /** Where the camera looks, for pictures too narrow for the whole kitchen. */
  #lookX = 0;

  constructor(stage: Stage<KitchenCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    const room = models.get('kitchen');
    // Without the room there is nothing to show; missing characters are tolerated further down.
    if (!room) throw new Error('There is no kitchen');
    room.traverse((part) => (part.receiveShadow = true));
    this.#larder = new Larder(models.get('food'));
    this.#crate = new Crate(this.#larder);
    this.#shelf = new Shelf(this.#larder);
    this.#hall = new Hall(this.#larder, this.clock);
    this.#tail = new Tail(this.#larder);
    this.#effects = new Effects(!!options.light);
    this.#signs = { chop: new StationSign('chop'), cook: new StationSign('cook'), serve: new StationSign('serve') };
    this.#board.position.set(HATCH_X, 3.36, -1.72);
    for (const station of STATIONS) {
      const character = tryRigCharacter(models.get(CAST[station]), 0);
      if (!character) continue;
      const chef = new Chef(character, station, this.#larder, STATION[station].color);
      this.#chefs.set(station, chef);
      this.world.add(chef, chef.tool);
    }
    const mayor = tryRigCharacter(models.get('mayor'), 0);
    if (mayor) {
      mayor.ring.visible = false;
      this.#mayor = new Actor(mayor, MAYOR_SIZE, poses);
      this.world.add(this.#mayor);
    }
    this.#chips = this.#larder.take('chips');
    this.world.add(room, guests(pictures.get(HALL_PICTURE)), this.#light, this.#crate, this.#shelf, this.#hall);
    this.world.add(this.#board, ...Object.values(this.#signs), this.#tail, this.#flames, this.#beam);
    this.world.add(this.#loose, this.#chips, this.#effects);
    // Last, since it goes through #reset and reaches into nearly everything built above.
    this.lobby();
  }

  lobby(): void {
    this.#reset('lobby');
    this.#lay('soup', LOBBY.tables, { served: LOBBY.tables.slice(0, 1) });
    this.#crate.show(LOBBY.chopped, true);
    this.#shelf.show(LOBBY.cooked, true);
    // They work together here, unlike in play, where #callUp puts one to work.
    for (const chef of this.#chefs.values()) Object.assign(chef, { working: true, busyS: FOREVER_S });
  }

  /** The kitchen as it stands, with nothing moving and nothing heard. */
  kitchen(state: KitchenState): void {
    const { chopped, cooked, cur, phase, over, won } = state;
    this.#reset(over ? (won ? 'won' : 'lost') : 'play');
    const { key, tables, served, top } = courseOf(state);
    this.#lay(key, tables, { served, top });
    this.#crate.show(chopped, true);
    this.#shelf.show(cooked, true);
    const station = stationOf(state);
    if (station) this.#callUp(station, { name: nameOf(state, cur), color: colorOf(state, cur) });
    if (phase === 'panic') this.#hurry();
    if (over) this.#settleEnd(won);
    // After #settleEnd, which sets the gloom that the light has to settle on.
    this.#light.settle();
  }

  setCourse(course: CourseKey, tables: readonly number[], top: number | null): number {
    // The last argument asks for a laying that isn't at once; the time grows with the tables, so
    // three take 900 + 540 = 1440 ms.
    this.#lay(course, tables, { top }, false);
    this.#board.pop();
    return 900 + 180 * tables.length;
  }

  setStation(station: Station, player: Player): number {
    // Compared before #callUp overwrites #station; a turn at the same station needs 300 ms instead
    // of 900.
    const same = this.#station === station;
    this.#callUp(station, player);
    this.#signs[station].pop();
    this.cb('onImpact', 'station');
    return same ? 300 : 900;
  }

  /** What doesn't fit into the crate goes over its edge. */
  chop(added: number, chopped: number, lands?: () => void): number {
    const station = this.#station ?? 'chop';
    // Read before held takes the new count, because the pieces below are numbered from the old
    // one.
    const before = this.#crate.held;
    const from = this.#workAt(station);
    this.#work(station, 0.45 + 0.26 * added);
    // The count jumps now and the pieces follow, so a moment that starts meanwhile reckons from
    // the final stock.
    this.#crate.held = chopped;
    for (const piece of range(0, added - 1)) {
      this.later(0.25 + 0.26 * piece, () => {
        const slot = before + piece;
        // With 6 held and 3 added to reach 8, slots 6 and 7 fit and slot 8 drops beside the crate.
        const fits = slot < chopped;
        // The slot of a lost piece may lie past the end of CRATE, hence the remainder.
        const thing = this.#throw(this.#larder.take(CRATE[slot % CRATE.length] ?? 'carrot'), from);
        this.#effects.crumbs(from, 7, VEG);
        const to = fits ? this.#crate.at(slot) : new Vector3(-0.5 + 0.3 * piece, 0.05, 0.95);
        const seconds = fits ? 0.45 : 0.65;
        this.#fly(thing, to, { seconds, height: fits ? 0.6 : 0.9, spin: TUMBLE }, () => {
          thing.removeFromParent();
          if (fits) this.#crate.put(slot, true);
          this.#effects.crumbs(to, 5, VEG, 1);
          this.cb('onImpact', 'chop');
          // Told once, when the last piece is down, not per piece.
          if (piece < added - 1) return;
          lands?.();
          this.#rise(`+${chopped - before}`, this.#crate.at(4), GREEN);
        });
      });
    }
    // Longer than the movement: with three pieces the last starts at 0.77 s and lands by 1.42 s,
    // within 1480 ms.
    return 700 + 260 * added;
  }

  cook(chopped: number, cooked: number, flambe: boolean, lands?: () => void): number {
    // A lend can cook from another station: the cook still works the pan, and whoever threw pumps.
    const station = this.#station ?? 'cook';
    const [stock, plates] = [this.#crate.held, this.#shelf.held];
    const taken = Math.max(0, stock - chopped);
    this.#work('cook', 1.4 + 0.16 * taken);
    if (station !== 'cook') this.#chefs.get(station)?.act('pump', 1);
    this.#crate.held = chopped;
    this.#shelf.held = cooked;
    for (const piece of range(0, taken - 1)) {
      this.later(0.16 * piece, () => {
        // Taken from the top down: 6 held and 2 taken empties slots 5 and 4.
        const slot = stock - 1 - piece;
        this.#crate.put(slot, false);
        const thing = this.#throw(this.#larder.take(CRATE[slot] ?? 'carrot'), this.#crate.at(slot));
        this.#fly(thing, HOB, { seconds: 0.42, height: 0.6, spin: TUMBLE }, () => thing.removeFromParent());
      });
    }
    // Waits for the last piece to reach the hob: with two taken it starts at 0.16 s, flies 0.42 s
    // and lands at 0.58 s, before the sizzle at 0.62 s.
    const sizzlesS = 0.3 + 0.16 * taken;
    this.later(sizzlesS, () => this.#sizzle(flambe));
    for (const plate of range(plates, cooked - 1)) {
      this.later(sizzlesS + 0.45 + 0.2 * (plate - plates), () => {
        this.#shelf.put(plate, true);
        this.#effects.puff('steam', this.#shelf.at(plate), 3);
        if (plate < cooked - 1) return;
        lands?.();
        this.#rise(`+${cooked - plates}`, this.#shelf.at(1), HEAT);
      });
    }
    // Two taken and two plated give 1200 + 320 + 440 = 1960 ms; the last plate is out at 0.62 +
    // 0.45 + 0.2 = 1.27 s.
    return 1200 + 160 * taken + 220 * Math.max(0, cooked - plates);
  }

  /** A treble sets the pan alight, and the cook's face shows it. */
  #sizzle(flambe: boolean): void {
    // #burn lets this fall by 2.4 a second, so a flambe at 2.6 is back at a low of 0.5 after about
    // 0.9 s.
    this.#flame = flambe ? 2.6 : 1;
    // copy returns #point, so the lift goes to the scratch vector and HOB stays as it is.
    this.#point.copy(HOB).y += 0.15;
    this.#effects.spark('fire', this.#point, flambe ? 60 : 26);
    this.#effects.crumbs(this.#point, flambe ? 16 : 8, VEG, flambe ? 2.4 : 1.6);
    this.#effects.puff('steam', this.#point, 5);
    this.camera.jolt(flambe ? 0.14 : 0.03);
    this.cb('onImpact', flambe ? 'flambe' : 'sizzle');
    if (!flambe) return;
    this.#effects.puff('flame', this.#point, 9);
    const cook = this.#chefs.get('cook');
    this.later(0.35, () => {
      if (!cook) return;
      cook.sootyS = 3;
      cook.act('clutch', 1.8);
      this.#effects.puff('smoke', new Vector3(cook.position.x, 2.5, cook.position.z), 7);
    });
  }

  serve(number: number, kind: ServeKind, cooked: number, lands?: () => void): number {
    // An unknown number falls back to the first table, and without tables the plate flies to the
    // Mayor.
    const table = this.#hall.of(number) ?? this.#hall.tables[0];
    const waiter = this.#chefs.get('serve');
    const before = this.#shelf.held;
    this.#shelf.held = cooked;
    // Empties a slot counted back from the stock before this serve, as held is already the new
    // count. With 4 plates, take(0) clears slot 3 and take(1) slot 2; Math.max keeps an empty
    // shelf at slot 0.
    const take = (nth: number): Object3D => {
      const slot = Math.max(0, before - 1 - nth);
      this.#shelf.put(slot, false);
      return this.#throw(this.#shelf.dish(), this.#shelf.at(slot));
    };
    // Runs when a plate reaches its table, for clean and wobbly serves; a dropped one never gets
    // here, so its table stays unserved.
    const arrives = () => {
      if (table) {
        table.served = true;
        table.set(number, true, table.top);
        Object.assign(table, { pop: 1, sparkle: 1 });
        this.#effects.spark('star', table.cardAt, 26);
        this.#effects.puff('steam', table.dishAt, 4);
      }
      this.#mayor?.act(kind === 'clean' ? 'nod' : 'look', 1.6);
      this.cb('onImpact', kind === 'clean' ? 'served' : 'wobbled');
      lands?.();
    };
    const send = (plate: Object3D, seconds: number) => {
      const to = table?.dishAt ?? MAYOR;
      const passes = (at: Vector3) => this.#effects.spark('trail', at, 1);
      this.#fly(plate, to, { seconds, height: 0.75, passes }, () => {
        plate.removeFromParent();
        arrives();
      });
    };
    if (waiter) {
      waiter.wobble = kind === 'clean' ? 0.25 : 1;
      this.later(1.5, () => (waiter.wobble = 0));
    }
    if (kind === 'clean') {
      // take runs inside the delay, so the plate leaves the shelf as it starts to fly.
      this.later(0.2, () => send(take(0), 0.85));
      return 1900;
    }
    const floor = new Vector3(3.25, 0.03, -0.35);
    this.later(0.25, () => {
      const plate = take(0);
      this.#fly(plate, floor, { seconds: 0.75, height: 0.85, spin: TUMBLE }, () => {
        plate.removeFromParent();
        this.#smash(floor, kind === 'dropped');
        // For a wobbly serve lands waits for the second plate, which arrives at 0.5 + 1 = 1.5 s,
        // after the first broke at 1 s.
        if (kind === 'dropped') lands?.();
      });
    });
    if (kind === 'wobbly') this.later(0.5, () => send(take(1), 1));
    return kind === 'wobbly' ? 2300 : 2400;
  }

  /** A room full of people cheers whenever a plate breaks. */
  #smash(at: Vector3, last: boolean): void {
    this.#effects.splat(at, '#e8742a');
    this.#effects.crumbs(at, last ? 34 : 22, CHINA, last ? 3.2 : 2.4, 0.06);
    this.#effects.crumbs(at, 10, CRUMBS, 2);
    this.camera.jolt(last ? 0.14 : 0.07);
    this.cb('onImpact', last ? 'smash' : 'splat');
    // #rise copies its point into #point, which is the very vector passed here; copying a vector
    // onto itself does no harm.
    this.#rise(last ? 'SMASH!' : 'OOPS!', this.#point.copy(at).setY(0.9), '#ff7a5c');
    this.#chefs.get('serve')?.act('clutch', last ? 1.8 : 1);
    if (!last) return;
    this.#mayor?.act('fold', 2);
    this.cb('onImpact', 'drop');
  }

  /** Nobody ever sees more of him than paw prints, and the end that wags. */
  dogHadIt(chopped: number, lands?: () => void): number {
    const before = this.#crate.held;
    this.#crate.held = chopped;
    this.#chefs.get(this.#station ?? 'cook')?.act('clutch', 1.7);
    // Nothing was taken, so the tail wags without a theft and lands isn't called.
    if (before <= chopped) {
      this.#tail.joyS = 1.5;
      return 1900;
    }
    const slot = before - 1;
    this.#crate.put(slot, false);
    const thing = this.#throw(this.#larder.take(CRATE[slot] ?? 'carrot'), this.#crate.at(slot));
    // Called at once, as the crate is already short of its piece; the woof follows after 0.9 +
    // 0.35 = 1.25 s.
    lands?.();
    for (const step of range(0, 9)) {
      // Left and right paws alternate by 0.07; the tenth print comes at 0.81 s.
      const at = new Vector3(-0.45 - 0.22 * step, TOP_Y + 0.012, EDGE_Z - (step % 2 ? 0.07 : 0));
      this.later(0.09 * step, () => this.#effects.paw(at, Math.PI / 2));
    }
    const edge = new Vector3(DEN.x - 0.3, TOP_Y + 0.3, EDGE_Z);
    this.#fly(thing, edge, { seconds: 0.9, height: 0.2, spin: new Vector3(0, 0, 6) }, () => {
      this.#fly(thing, DEN, { seconds: 0.35, height: 0.2 }, () => {
        thing.removeFromParent();
        this.#tail.joyS = 2.6;
        this.#effects.crumbs(DEN, 14, VEG, 1.5);
        this.#rise('WOOF!', this.#point.copy(DEN).setY(0.75), DOG);
        this.cb('onImpact', 'woof');
      });
    });
    // Longer than the moment's 1.9 s, so the prints stay while the next moments play.
    this.clock.later(5, () => this.#effects.wipePaws(), 'paws');
    return 1900;
  }

  nothing(): number {
    const station = this.#station ?? 'chop';
    const chef = this.#chefs.get(station);
    chef?.act('shrug', 1.1);
    this.#effects.puff('flour', this.#point.set(STATION_X[station], 1.35, CHEF_Z.front + 0.3), 4);
    this.cb('onImpact', 'nothing');
    return 1000;
  }

  courseCleared(): number {
    for (const [index, table] of this.#hall.tables.entries()) {
      this.later(0.15 * index, () => {
        Object.assign(table, { sparkle: 1.6, pop: 1 });
        this.#effects.spark('star', table.cardAt, 40);
      });
    }
    for (const chef of this.#chefs.values()) chef.act('pump', 1.6);
    if (this.#mayor) this.#mayor.character.cheerT = 1.6;
    this.#board.pop();
    this.cb('onImpact', 'gong');
    return 1900;
  }

  puddingPanic(): number {
    this.#hurry();
    this.camera.jolt(0.1);
    this.cb('onImpact', 'panic');
    return 1500;
  }

  celebrate(won: boolean): number {
    this.#mode = won ? 'won' : 'lost';
    // Ends panic before the poses of the end, so pace and wobble don't carry over.
    this.#calm();
    this.#callUp(null);
    this.cb('onImpact', won ? 'won' : 'lost');
    if (won) {
      this.#takeABow();
      return 4500;
    }
    this.#chips.visible = true;
    this.#chips.position.set(2.7, SILL.y, SILL.z);
    fly(this.clock, this.#chips, { to: SILL, seconds: 1.4 });
    // The 1.4 s is the slide of the chips, so the Mayor starts to eat at 3.2 s, within the 4200
    // ms.
    this.#settleEnd(false, 1.4);
    return 4200;
  }

  /** They cheer one after another, bow together, and then there is no holding them. */
  #takeABow(): void {
    const chefs = [...this.#chefs.values()];
    for (const [place, chef] of chefs.entries()) {
      chef.working = true;
      // Cheers start at 0.3, 0.55 and 0.8 s with three chefs; the shared bow lasts from 2.8 to 4.3
      // s, and the 4500 ms leave room for it.
      this.later(0.3 + 0.25 * place, () => (chef.character.cheerT = 2.2));
    }
    if (this.#mayor) this.#mayor.character.party = true;
    this.later(2.8, () => {
      for (const chef of chefs) chef.bows = true;
    });
    this.later(4.3, () => {
      for (const chef of chefs) chef.bows = false;
      this.#settleEnd(true);
    });
  }

  #settleEnd(won: boolean, afterS = 0): void {
    this.#light.gloom = won ? 0 : 1;
    for (const chef of this.#chefs.values()) {
      chef.working = true;
      chef.character.party = won;
      if (!won) chef.act('slump');
    }
    if (won) {
      if (this.#mayor) this.#mayor.character.party = true;
      return;
    }
    this.#chips.visible = true;
    // With a delay the chips are still sliding, and a jump to SILL would cut that short; kitchen
    // passes none and wants them in place.
    if (!afterS) this.#chips.position.copy(SILL);
    this.#mayor?.act('fold');
    this.later(afterS + 1.8, () => this.#mayor?.act('eat'));
  }

  override get sights() {
    return { thrower: this.#station ? this.#chefs.get(this.#station) : undefined };
  }

  /**
   * Loaded when asked for, so the module stays out of the scene's own load.
   */
  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    // Tools stand beside their chefs in the world, not inside them, so they must be listed too.
    const staff = [...this.#chefs.values()].flatMap((chef) => [chef, chef.tool]);
    return {
      chefs: this.#chefs as ReadonlyMap<string, Chef>,
      mayor: this.#mayor,
      larder: this.#larder,
      /** Who and what leaves an empty room. */
      company: [...staff, ...(this.#mayor ? [this.#mayor] : []), ...Object.values(this.#signs), this.#flames],
      flare: () => {
        this.#point.copy(HOB).y += 0.2;
        this.#effects.spark('fire', this.#point, 14);
        this.#flame = 1.15;
      },
    };
  }

  protected animate(dt: number): void {
    const { t } = this;
    const panic = this.#panic;
    for (const chef of this.#chefs.values()) chef.update(dt);
    this.#mayor?.update(dt, t);
    this.#crate.update(dt);
    this.#shelf.update(dt);
    this.#hall.update(dt, t);
    this.#board.update(dt);
    for (const station of STATIONS) this.#signs[station].update(dt, t, panic);
    this.#tail.update(dt, t);
    // Before the light, which takes the flame of this frame.
    this.#burn(dt);
    this.#light.panic = panic;
    this.#light.update(dt, t, this.#flame);
    this.#steam(dt);
    this.#effects.update(dt);
    this.#shine(dt);
    this.#aim(dt);
  }

  #burn(dt: number): void {
    // The fire's resting level by mode and station; #flame falls to it and no lower, so the pan
    // doesn't go out.
    const low = this.#mode === 'lobby' ? 0.5 : this.#panic ? 0.9 : this.#station === 'cook' ? 0.5 : 0.16;
    this.#flame = Math.max(low, this.#flame - 2.4 * dt);
    this.#flames.begin(this.t);
    this.#flames.burn(HOB, HOB.y + 0.06, 0.2 + 0.4 * this.#flame, 0);
    this.#flames.end();
  }

  #steam(dt: number): void {
    const effects = this.#effects;
    if (happens(2.2, dt)) effects.puff('steam', POTS[happens(30, dt) ? 0 : 1] ?? HOB);
    if (this.#shelf.held && happens(1.2, dt)) effects.puff('steam', this.#shelf.at(this.#shelf.held - 1));
    if (happens(1.5, dt)) {
      const { tables } = this.#hall;
      // With no tables laid the index finds nothing, and the check below skips the steam.
      const table = tables[Math.floor(luck() * tables.length)];
      if (table?.served) effects.puff('steam', table.dishAt);
    }
    if (this.#panic && happens(7, dt)) effects.puff('flour', this.#point.set(randomAround(2.6), 1.3, -0.3), 2);
    if (this.#mode === 'won' && happens(16, dt)) effects.rain(this.#point.set(randomAround(3) + 1, 3.8, -0.3), 1.2, 3);
  }

  /** A beam on whoever works. */
  #shine(dt: number): void {
    // With nobody called up the beam fades where it is instead of sliding off.
    const x = this.#station ? STATION_X[this.#station] : this.#spotAt.x;
    this.#spotAt.set(approach(this.#spotAt.x, x, 5, dt), TOP_Y, CHEF_Z.front + 0.2);
    this.#lampAt.set(this.#spotAt.x + 0.3, 5.3, 0.5);
    this.#beam.strength.value = approach(this.#beam.strength.value, this.#station ? 0.13 : 0, 4, dt);
    this.#beam.aim(this.#lampAt, this.#spotAt);
  }

  #aim(dt: number): void {
    const { t, camera } = this;
    const sway = this.#mode === 'lobby' ? 0.3 : 0.1;
    // A low room leaves out the floor and the beams, and has the page's board at its right.
    const low = clamp(camera.shape - 1.8, 0, 1.8);
    const narrow = camera.shape < NARROW;
    // Rather square, as beside an open score pad: from further back, all of the kitchen is in it.
    const square = narrow && !camera.upright;
    // Three framings: a fixed one for square pictures, one that follows the station for upright
    // ones, and a wide one that shifts right as the picture gets lower. A shape of 2.3 gives low
    // 0.5 and so 1.15 + 0.3 = 1.45.
    const wanted = square ? 1.45 : narrow ? this.#stationInView() : 1.15 + 0.6 * Math.min(1, low);
    // A frame with no time passed jumps straight to the target, so a still picture is framed
    // right.
    const x = (this.#lookX = dt ? approach(this.#lookX, wanted, 2.5, dt) : wanted);
    camera
      .from(x + sway * Math.sin(0.2 * t), 2.2 + 0.04 * Math.sin(0.23 * t), 6.6)
      .towards(
        x + 0.4 * sway * Math.sin(0.2 * t),
        1.62 + (square ? 0.1 : narrow ? -0.4 : 0.3 * low),
        -1,
        square ? 42 : 35 - 8 * low,
      );
  }

  /** A narrow picture has room for the three stations, or for the waiter, the tables and the Mayor with his chips. */
  #stationInView(): number {
    if (this.#station === 'serve' || this.#mode === 'lost') return 2.9;
    // Its sign, at the edge, has the thrower's name.
    return this.#station === 'chop' ? -0.45 : 0;
  }

  #lay(
    course: CourseKey,
    tables: readonly number[],
    { served, top = null }: { served?: readonly number[]; top?: number | null } = {},
    atOnce = true,
  ): void {
    // served is left out, not passed as undefined, when the caller gave none.
    this.#hall.lay({ course, tables, top, ...(served && { served }) }, atOnce);
    this.#shelf.serve(course);
    this.#board.show(COURSE_NAMES[course]);
  }

  #callUp(station: Station | null, player?: Player): void {
    this.#station = station;
    // Goes over the other posts as well, so the one before loses its player's colour and name; a
    // null station clears all three.
    for (const post of STATIONS) {
      const on = post === station;
      const chef = this.#chefs.get(post);
      if (chef) {
        chef.working = on;
        chef.tint.color.set(on && player ? player.color : STATION[post].color);
      }
      this.#signs[post].show(on && player ? player : null);
    }
  }

  #hurry(): void {
    this.#panic = true;
    for (const chef of this.#chefs.values()) Object.assign(chef, { pace: 1.8, busyS: FOREVER_S, wobble: 0.5 });
  }

  #calm(): void {
    this.#panic = false;
    for (const chef of this.#chefs.values()) Object.assign(chef, { pace: 1, busyS: 0, wobble: 0 });
  }

  #work(station: Station, seconds: number): void {
    const chef = this.#chefs.get(station);
    // The longer time wins, so a short job can't cut off FOREVER_S in the lobby or in panic.
    if (chef) chef.busyS = Math.max(chef.busyS, seconds);
  }

  #workAt(station: Station): Vector3 {
    // The clone keeps BOARD itself out of reach of whoever holds the point.
    return station === 'chop' ? BOARD.clone() : new Vector3(STATION_X[station], 1.25, CHEF_Z.front + 0.35);
  }

  #throw<Thing extends Object3D>(thing: Thing, from: Vector3): Thing {
    thing.position.copy(from);
    // Things in the air belong to #loose, so #reset can remove them even if their flight was cut
    // off.
    this.#loose.add(thing);
    return thing;
  }

  #fly(thing: Object3D, to: Vector3, flight: Omit<Parameters<typeof fly>[2], 'to'>, lands: () => void): void {
    fly(this.clock, thing, { ...flight, to, lands });
  }

  #rise(text: string, at: Vector3, color: string): void {
    this.#effects.rise(text, this.#point.copy(at).add(ABOVE), color);
  }

  #reset(mode: Mode): void {
    // Drops waiting steps, so nothing of an old moment can land in the new picture.
    this.clock.clear();
    this.#mode = mode;
    this.#effects.removeAll();
    this.#loose.clear();
    this.#chips.visible = false;
    this.#calm();
    this.#flame = this.camera.shake = this.#tail.joyS = this.#light.gloom = 0;
    for (const chef of this.#chefs.values()) chef.reset();
    this.#mayor?.stand(MAYOR, FACES_US - 0.25);
    this.#mayor?.act('tap');
    this.#callUp(null);
  }
}

/**
 * Declared below the class, but read when #rise runs, after the module has loaded.
 */
const ABOVE = new Vector3(0, 0.35, 0.2);

export const createKitchen = (mount: HTMLElement, options: SceneOptions<KitchenCalls> = {}): Promise<KitchenScene> =>
  openScene(mount, options, SETTING, (stage: Stage<KitchenCalls>) => new KitchenScene(stage));
