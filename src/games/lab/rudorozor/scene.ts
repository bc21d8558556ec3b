/*
 * Runs the 3D stage of the game: callers tell it what happened, and it moves chests, stones, gems,
 * scroll and wizard to match. Methods such as `cast`, `solve`, `answer` and `open` start a moment,
 * queue its later steps on the clock and mostly return how many milliseconds it takes. What is
 * known about a chest lives in its `shown` view, which is replaced and never edited in place,
 * while `#now` says which chest stands on the plinth. `animate` then eases light, lid and camera
 * towards that state on each frame. `setLayout`, `lobby` and `play` wipe all chests, so known
 * guesses must be given again through `setState`.
 */
import { Group, Vector3 } from 'three';
import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { approach, happens } from '../../scene/easing';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { placed } from '../../scene/shapes';
import { RUNES, type RuneKey, runeNamed, runeOf } from './runes';
import { Candles } from './scene/candles';
import { ChestFigure, type Owner, PLINTH, type Place } from './scene/chest';
import { Effects } from './scene/effects';
import { Gems } from './scene/gems';
import { faceAt, GOLD, gemAt, SCROLL, SHELF, STEPS_IN } from './scene/layout';
import { Scroll } from './scene/scroll';
import { Stones } from './scene/stones';
import { Study } from './scene/study';
import { FOR_GOOD, Wizard } from './scene/wizard';
import type { Answered, Guess, Mark } from './state';
import { type ChestView, type Dial, EMPTY, guessed, NUMERALS, revealed } from './view';

type RuneCalls = {
  /** A rune comes to rest on its stone, or an empty guess fizzles out. */
  onCast: [pos: number, rune: RuneKey | null];
  onGlow: [gem: number];
  /**
   * Gems are numbered across both kinds: two glows and one flicker report glow 0, glow 1 and
   * flicker 2.
   */
  onFlicker: [gem: number];
  onNothing: [];
  onSolve: [pos: number, star: boolean];
  onOpen: [part: 'bolts' | 'lid'];
  onFocus: [chest: number];
  onGutter: [];
  onSnuff: [candle: number];
};

/**
 * `num` may be left out when only the rune is known, and `solve` then stores null.
 */
interface SolvedRune {
  rune: RuneKey;
  num?: Guess;
  star?: boolean;
}

type Told = Pick<Answered, 'nums' | 'glows' | 'flickers' | 'marks'>;

const SETTING: Setting = {
  base: './rudorozor-assets/',
  models: ['chest', 'wizard', 'rune_stone', 'star_globe'],
  pictures: ['backdrop.webp'],
  exposure: 1.12,
  haze: '#150c2c',
  fog: { near: 14, far: 34 },
  lens: { fov: 36.5, near: 0.1, far: 200, rate: 2.2, minAspect: 1.29, minUprightAspect: 1.04 },
};
/**
 * Keyed by the number of all chests. One of them is on the plinth, so each list has one place
 * fewer than its key.
 */
const SHELF_PLACES: Record<number, { xs: readonly number[]; size: number }> = {
  2: { xs: [2.2], size: 0.52 },
  3: { xs: [-2.2, 2.2], size: 0.52 },
  4: { xs: [-3.13, -2.04, 2.15], size: 0.44 },
};
const WIDE = 1.6;
/** A picture of these shapes and sizes has no place for the scroll beside the plinth, so the page lists the guesses. */
const LISTED = { upToAspect: 1.2, upToPx: 500 };
/**
 * All chests share this one object after a reset, which works only because `#change` builds a new
 * view and leaves the old one alone.
 */
const UNLOCKED: ChestView = { dials: [EMPTY, EMPTY, EMPTY], rows: [], open: false, code: null };
/**
 * Wait before the first gem, step from gem to gem, and rest after the last step.
 */
const GEM = { firstS: 0.35, eachS: 0.42, restS: 0.7 };
/**
 * The tag that `#soon` puts on the steps it queues.
 */
const MOMENT = 'moment';
const NOTHING = () => {};

const overhead = new Vector3();
/**
 * Sums of fractions such as 0.42 can be off by a hair, so rounding gives callers whole
 * milliseconds.
 */
const ms = (seconds: number): number => Math.round(1000 * seconds);

/** A wizard's study by night, with one chest on the plinth and the others on the shelf. */
export class RuneScene extends GameScene<RuneCalls> {
  readonly #study: Study;
  readonly #candles = new Candles();
  readonly #gems = new Gems();
  readonly #stones: Stones;
  readonly #scroll = new Scroll();
  readonly #wizard: Wizard;
  readonly #effects: Effects;
  readonly #shelf = new Group();
  /**
   * Kept because `setLayout` builds new chests from it at any time, not just at the start.
   */
  readonly #model;
  #chests: ChestFigure[] = [];
  /**
   * Index of the chest on the plinth. Guesses, lids and scroll all go by it through `#chest`.
   */
  #now = 0;
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /**
   * The target, 0 or 1; `animate` eases the study's own darkness towards it.
   */
  #darkness = 0;
  #room: keyof typeof STEPS_IN = 'wide';
  /** Seconds for which the camera stays close to the open chest. */
  #closeS = 0;

  constructor(stage: Stage<RuneCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    this.#model = models.get('chest');
    this.#study = new Study(models.get('star_globe'), pictures.get('backdrop.webp'));
    this.#stones = new Stones(models.get('rune_stone'));
    this.#wizard = new Wizard(models.get('wizard'));
    this.#effects = new Effects(!!options.light);
    this.world.add(this.#study, this.#candles, this.#gems, this.#stones, this.#scroll, this.#wizard, this.#shelf);
    this.world.add(this.#effects);
    placed(this.#scroll, SCROLL.x, SCROLL.y, SCROLL.z, SCROLL.yaw);
    this.#arrange();
    // There are no chests before this call, and `lobby` needs one on the plinth, so the order
    // matters.
    this.setLayout({ count: 3 });
    this.lobby();
  }

  /** A chest for each owner; without owners they are everybody's locks. */
  setLayout({ count, owners }: { count: number; owners?: readonly Owner[] }): void {
    // Steps queued for the old chests must not run against the new ones.
    this.clock.clear();
    // The shelf holds the chests and also the name plates that they add to it, so both go here.
    // The list is copied so that the walk doesn't depend on what `discard` does to the live
    // children.
    for (const part of [...this.#shelf.children]) discard(part);
    this.#chests = range(0, count - 1).map((index) => {
      const owner = owners?.[index] ?? { name: `Lock ${NUMERALS[index]}`, color: GOLD };
      // With four chests the plates are narrower, as two places on the left are close together.
      const chest = new ChestFigure(this.#model, owner, this.#shelf, count > 3 ? 1.05 : 1.6);
      this.#shelf.add(chest);
      return chest;
    });
    // Also brings `#now` back to 0, which an index from a larger layout could otherwise exceed.
    this.#reset();
  }

  lobby(): void {
    // Has to come first, since it sets the chest's level back to 0 and the wizard to idle, both of
    // which are changed below.
    this.#reset();
    this.#mode = 'lobby';
    this.#scroll.open = false;
    // The game's name and its settings cover most of the room.
    this.#gems.visible = this.#stones.visible = false;
    this.#arrange();
    // Somebody ought to open it.
    this.#chest.level = 0.8;
    this.#wizard.act('wave');
  }

  play(): void {
    this.#reset();
    // Set before `#arrange`, which places the wizard by the mode.
    this.#mode = 'play';
    this.#scroll.open = this.#gems.visible = this.#stones.visible = true;
    this.#arrange();
  }

  /** Brings a chest to the plinth. */
  focus(index: number, { snap = false } = {}): number {
    // The chest is there already, so nothing moves, nothing sounds and the caller need not wait.
    // `snap` goes on regardless, to put everything in place again.
    if (index === this.#now && !snap) return 0;
    // Changed before any `#placeOf` call, because the places of all chests depend on which one is
    // in front.
    this.#now = index;
    this.#effects.hideAnswers();
    this.#effects.shining = 0;
    if (snap) {
      for (const [other, chest] of this.#chests.entries()) chest.stand(this.#placeOf(other));
      this.#refresh();
      return 0;
    }
    for (const [other, chest] of this.#chests.entries()) {
      const own = other === index;
      const lands = () => {
        this.camera.jolt(0.05);
        this.#effects.burst(faceAt(1), 14, '#c9b8ff', 2);
      };
      // The chosen chest starts 0.25 s later and flies for 1 s, so it lands at 1.25 s, just inside
      // the 1300 ms returned. Only that landing shakes the camera.
      chest.moveTo(this.clock, this.#placeOf(other), own ? 1 : 0.85, own ? 0.25 : 0, own ? lands : undefined);
    }
    this.#stones.hide(true);
    // The stones are hidden while their dials change from the old chest's to the new one's.
    this.#soon(0.6, () => {
      this.#stones.hide(false);
      this.#refresh();
    });
    this.#wizard.act('look', 1.4);
    this.cb('onFocus', index);
    return 1300;
  }

  /** A new guess: what is solved stays. */
  clearGuess(): void {
    const chest = this.#chest;
    this.#change({ dials: chest.shown.dials.map((dial) => (dial.solved ? dial : EMPTY)) });
    // Drops the light gained from glows: with one dial solved, a level of 1 goes back to 1/3.
    chest.level = this.#solved / 3;
    this.#effects.hideAnswers();
    if (!chest.moving) this.#stones.show(chest.shown.dials);
  }

  /** Which position the next dart is for. */
  callFor(pos: number | null): void {
    this.#stones.callFor(pos);
  }

  /**
   * A number with a rune sends it flying from its gem; anything else fizzles on the spot. View,
   * callback and `lands` wait for the arrival, so the return value covers the flight.
   */
  cast(pos: number, num: Guess, lands: () => void = NOTHING): number {
    const rune = runeOf(num);
    const dial = guessed(num);
    const chest = this.#chest;
    const arrive = () => {
      // Checked on arrival and not at the throw, since the dial may be solved in between. A solved
      // dial keeps its rune, but the burst and the callback still come.
      if (!chest.shown.dials[pos]?.solved) this.#set(pos, dial, rune ? 1 : 0.6);
      this.#effects.burst(faceAt(pos), rune ? 16 : 10, rune ? (runeNamed(rune)?.color ?? GOLD) : '#7a6ea8', 2.2);
      this.cb('onCast', pos, rune);
      lands();
    };
    if (!rune) {
      this.#soon(0.25, arrive);
      this.#wizard.act('slump', 1.2);
      return 600;
    }
    // The gem is found by its rune's position in `RUNES`. If `pulse` gives no starting point, the
    // rune leaves from gem place 2.
    const from = this.#gems.pulse(RUNES.findIndex(({ key }) => key === rune)) ?? gemAt(2);
    this.#effects.send(this.clock, rune, from, faceAt(pos), 0.55, arrive);
    this.#wizard.act('cast', 1.2);
    return 750;
  }

  /** A position is solved for good; a star falls onto those that a bull has solved. */
  solve(pos: number, { rune, num = null, star = false }: SolvedRune, lands: () => void = NOTHING): number {
    const reveal = () => {
      this.#set(pos, { rune, num, mark: 'glow', solved: true }, 1.4);
      this.#effects.burst(faceAt(pos), star ? 46 : 24, GOLD, star ? 4 : 2.8);
      if (star) this.#effects.flash(0.35);
      // Never dims the chest: with a level of 2/3 from two glows and one dial solved, it stays at
      // 2/3.
      this.#chest.level = Math.max(this.#chest.level, this.#solved / 3);
      this.cb('onSolve', pos, star);
      lands();
    };
    this.#wizard.act('clap', star ? 1.8 : 1.4);
    // Without a star the dial changes and `lands` runs before this method returns; only a star has
    // a flight to wait for.
    if (!star) {
      reveal();
      return 800;
    }
    // The star starts above its own dial: positions 0, 1 and 2 give x of -1.6, 0 and 1.6.
    this.#effects.send(this.clock, 'star', overhead.set(1.6 * (pos - 1), 6.2, 0.5), faceAt(pos), 0.6, reveal);
    return 1300;
  }

  /** Gems appear over the chest one by one, the glows first, and the guess goes onto the scroll. */
  answer({ nums, glows, flickers, marks }: Told): number {
    // Glows come before flickers, and `places` is built in the same order, so gem and dial match
    // by index. Marks of flicker, dark, glow give places 2 and 0: gem 0 lights dial 2 as a glow,
    // and gem 1 lights dial 0 as a flicker.
    const gems = [...Array(glows).fill('glow'), ...Array(flickers).fill('flicker')] as ('glow' | 'flicker')[];
    // Without marks the list is empty, so the gems appear but no dial gives away which of them was
    // meant.
    const placesOf = (kind: Mark) => (marks ? [...marks.keys()].filter((pos) => marks[pos] === kind) : []);
    const places = [...placesOf('glow'), ...placesOf('flicker')];
    const chest = this.#chest;
    this.#effects.hideAnswers();
    for (const [gem, kind] of gems.entries()) {
      this.#soon(GEM.firstS + GEM.eachS * gem, () => {
        this.#effects.answer(gem, kind);
        const pos = places[gem];
        if (pos !== undefined) this.#mark(pos, kind);
        if (kind === 'glow') {
          // Three glows fill the chest's light; the cap holds when solved dials had raised it
          // before.
          chest.level = Math.min(1, chest.level + 1 / 3);
          if (pos !== undefined) this.#effects.burst(faceAt(pos), 14, GOLD);
          this.cb('onGlow', gem);
        } else this.cb('onFlicker', gem);
      });
    }
    // One step after the last gem: 0.35 + 3 × 0.42 = 1.61 s for three, or 0.35 s when there are
    // none.
    const told = GEM.firstS + GEM.eachS * gems.length;
    this.#soon(told, () => {
      for (const pos of placesOf('dark')) this.#mark(pos, 'dark');
      // The row is added to a copy, because the empty list of `UNLOCKED` is shared by all chests.
      this.#change({ rows: [...chest.shown.rows, { nums, glows, flickers, marks }] });
      this.#writeScroll(true);
      if (glows) this.#wizard.act(glows > 1 ? 'pump' : 'clap', 2);
      else if (flickers) this.#wizard.act('look', 2);
      else {
        this.camera.jolt(0.07);
        this.#wizard.act('slump', 2.4);
        this.cb('onNothing');
      }
    });
    return ms(told + GEM.restS);
  }

  /** The bolts slide, and the lid flies open. */
  open(code: readonly number[], lands: () => void = NOTHING): number {
    const chest = this.#chest;
    // A chest that is shown open stays as it is, and neither callback nor `lands` is called.
    if (chest.shown.open) return 0;
    chest.level = 1;
    this.camera.jolt(0.1);
    this.cb('onOpen', 'bolts');
    // Slightly longer than the 2.9 s returned, so the camera doesn't pull back before the moment
    // ends.
    this.#closeS = 3.2;
    this.#soon(0.75, () => {
      // The true code replaces whatever the dials showed, in the same step that opens the lid.
      for (const [pos, num] of code.entries()) this.#set(pos, revealed(num), 1);
      this.#change({ open: true, code });
      this.#effects.hideAnswers();
      this.#effects.blaze();
      this.#effects.shining = 1;
      this.camera.jolt(0.22);
      this.#wizard.act('cheer', 2.4);
      this.cb('onOpen', 'lid');
      lands();
    });
    // Settles at the shine that `#refresh` gives an open chest. The minimum keeps it from lighting
    // up again if it was already lower, as after a focus elsewhere.
    this.#soon(2.6, () => (this.#effects.shining = Math.min(this.#effects.shining, 0.55)));
    return 2900;
  }

  lastCandle(): void {
    this.gutter(true);
    // Only this method sounds; `gutter` alone sets the flames silently, which suits restoring a
    // state.
    this.cb('onGutter');
  }

  gutter(on: boolean): void {
    this.#candles.guttering = on;
  }

  /**
   * The room starts to darken at once, while the candles go one by one. With ten, the last goes at
   * 1.32 s, just after the wizard slumps at 1.2 s.
   */
  broken(): number {
    this.#stones.callFor(null);
    this.#snuffAll();
    for (const candle of range(0, this.#candles.number - 1)) {
      this.#soon(0.15 + 0.13 * candle, () => {
        const smokes = this.#candles.snuff(candle);
        if (smokes) this.#effects.smoke(smokes);
        this.cb('onSnuff', candle);
      });
    }
    this.#soon(1.2, () => this.#wizard.act('slump'));
    return 2200;
  }

  /** `side` owns the chest that is shown. */
  celebrate(side = this.#now): number {
    this.#stones.callFor(null);
    // Is 0 when the winner's chest is in front already, so the whole takes 600 ms, or 1900 ms with
    // the move.
    const focusMs = this.focus(side);
    this.#mode = 'final';
    this.#relight();
    this.#soon(focusMs / 1000 + 0.1, () => {
      this.#chest.level = 1;
      // An unopened chest can win too, on a best guess, and gets no shine.
      this.#effects.shining = this.#chest.shown.open ? 0.8 : 0;
      this.#wizard.act('cheer', FOR_GOOD);
      this.#effects.confetti(60);
    });
    return focusMs + 600;
  }

  /** At once, as after an undo. */
  setState(index: number, shown: ChestView): void {
    const chest = this.#chests[index];
    if (!chest) return;
    chest.shown = shown;
    // Two solved dials give 2/3; an open chest is full whatever its dials say.
    chest.level = shown.open ? 1 : shown.dials.filter(({ solved }) => solved).length / 3;
    chest.settle();
    if (index === this.#now) this.#refresh();
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get props() {
    return {
      chest: this.#chest,
      gems: this.#gems,
      scroll: this.#scroll,
      stones: this.#stones,
      wizard: this.#wizard,
    };
  }

  protected animate(dt: number): void {
    const { t } = this;
    const chest = this.#chest;
    const { open, dials } = chest.shown;
    // Seam and dial lights belong to a closed chest standing on the plinth, so they stay dark
    // while it hops or once it is open.
    const settled = !chest.moving;
    for (const [index, each] of this.#chests.entries()) {
      each.update(dt, index === this.#now);
      if (each.moving && happens(40, dt)) this.#effects.trail(each, each.owner.color);
    }
    this.#study.darkness = approach(this.#study.darkness, this.#darkness, 1.6, dt);
    // Breathes between 0.64 and 0.8 of the chest's level.
    this.#effects.seam = settled && !open ? chest.level * (0.72 + 0.08 * Math.sin(2.3 * t)) : 0;
    for (let pos = 0; pos < this.#effects.lock.length; pos++) {
      const dial = dials[pos];
      const lit = dial?.solved || dial?.mark === 'glow' ? 0.9 : dial?.mark === 'flicker' ? 0.3 : 0;
      this.#effects.lock[pos] = settled && !open ? lit : 0;
    }
    if (this.#mode === 'final' && happens(12, dt)) this.#effects.confetti(2);
    this.#stones.update(t, dt);
    this.#gems.update(t, dt);
    // Runs before the study's update, which takes the light that the candles work out here.
    this.#candles.update(t, dt);
    this.#study.update(t, this.#candles.light);
    this.#scroll.update(t, dt);
    this.#wizard.update(t, dt);
    this.#effects.update(t, dt);
    // Keeps falling below zero, which does no harm as `#aim` only asks whether it is above.
    this.#closeS -= dt;
    const { upright, shape, aspect } = this.camera;
    this.#scroll.visible = aspect > LISTED.upToAspect && this.heightPx > LISTED.upToPx;
    const room = upright ? 'upright' : shape < WIDE ? 'narrow' : 'wide';
    // The wizard is moved only when the class of picture changes, not on each frame.
    if (room !== this.#room) this.#arrange(room);
    this.#aim();
  }

  get #chest(): ChestFigure {
    return at(this.#chests, this.#now);
  }

  get #solved(): number {
    return this.#chest.shown.dials.filter(({ solved }) => solved).length;
  }

  /**
   * Copies the view before changing it, which keeps `UNLOCKED` and views handed to `setState`
   * untouched.
   */
  #change(changes: Partial<ChestView>): void {
    this.#chest.shown = { ...this.#chest.shown, ...changes };
  }

  /**
   * Changes the view and the stone together, so that the two don't drift apart.
   */
  #set(pos: number, dial: Dial, pop: number): void {
    this.#change({ dials: this.#chest.shown.dials.map((other, index) => (index === pos ? dial : other)) });
    this.#stones.set(pos, dial, pop);
  }

  /**
   * Solved dials keep their glow, and a miss or an empty dial has no rune to mark.
   */
  #mark(pos: number, mark: Mark): void {
    const dial = this.#chest.shown.dials[pos];
    if (dial && !dial.solved && dial.mark !== 'miss' && dial.mark !== 'empty') this.#set(pos, { ...dial, mark }, 1);
  }

  /** The rest of a moment, which an undo drops. */
  #soon(seconds: number, action: () => void): void {
    this.clock.later(seconds, action, MOMENT);
  }

  #writeScroll(lit = false): void {
    const { owner, shown } = this.#chest;
    this.#scroll.write(owner.name.toUpperCase(), owner.color, shown.rows, lit);
  }

  /**
   * Draws everything that depends on the chest in front. Needed after a change of chest or a view
   * set from outside.
   */
  #refresh(): void {
    const { owner, shown } = this.#chest;
    this.#stones.show(shown.dials);
    this.#writeScroll();
    this.#study.belongTo(owner.color);
    this.#effects.shining = shown.open ? 0.55 : 0;
  }

  #placeOf(index: number): Place {
    if (index === this.#now) return PLINTH;
    // Counts without an entry take the places for two chests, the lowest key.
    const { xs, size } = SHELF_PLACES[this.#chests.length] ?? at(Object.values(SHELF_PLACES), 0);
    // Closes the gap left by the chest in front: of four with 1 on the plinth, chests 0, 2 and 3
    // take places 0, 1 and 2.
    const before = index - Number(index > this.#now);
    return { at: new Vector3(xs[before] ?? xs.at(-1) ?? 0, SHELF.y, SHELF.z), size };
  }

  #relight(): void {
    this.#darkness = 0;
    this.gutter(false);
    this.#candles.relight();
  }

  /**
   * Sets only the room's darkness and ends the guttering; the flames themselves go out one at a
   * time in `broken`.
   */
  #snuffAll(): void {
    this.#darkness = 1;
    this.gutter(false);
  }

  #reset(): void {
    // First of all, so that no queued step can change what is reset below.
    this.clock.clear();
    this.#relight();
    this.#effects.sweepUp();
    this.#closeS = 0;
    this.#stones.hide(false);
    this.#stones.callFor(null);
    for (const chest of this.#chests) {
      Object.assign(chest, { shown: UNLOCKED, level: 0 });
      // Needs the new view, as it sets the lid by `shown.open`.
      chest.settle();
    }
    this.#wizard.act('idle');
    // Without `snap` this would return early when chest 0 is in front. It also stands each chest
    // in place, which ends the `moving` of a hop whose tween was cleared.
    this.focus(0, { snap: true });
  }

  #arrange(room = this.#room): void {
    this.#room = room;
    // The lobby uses the upright step whatever the room, but the room is still remembered for
    // `play`.
    this.#wizard.position.set(STEPS_IN[this.#mode === 'lobby' ? 'upright' : room], 0, 0);
  }

  /**
   * The first case that fits wins: lobby and final drift slowly, then comes the close look at an
   * opened chest, then small pictures, then the view for the room.
   */
  #aim(): void {
    const { t, camera } = this;
    if (this.#mode === 'lobby') camera.from(0.6 * Math.sin(0.22 * t) - 0.8, 2.3, 9).towards(-0.9, 1.35, 0);
    else if (this.#mode === 'final') camera.from(0.9 * Math.sin(0.3 * t) - 0.2, 2.4, 8.7).towards(-0.1, 2, 0);
    else if (this.#closeS > 0) camera.from(0, 2.4, 8.1).towards(0, 2, 0);
    else if (this.heightPx <= LISTED.upToPx) camera.from(0.45, 2.55, 9.2).towards(0.45, 2.2, 0, 31);
    else {
      const x = this.#room === 'narrow' ? 0.25 : 0;
      camera.from(x, 2.55, 9.2).towards(x, this.#room === 'upright' ? 2.7 : 2.05, 0);
    }
  }
}

export const createRudorozor = (mount: HTMLElement, options: SceneOptions<RuneCalls> = {}): Promise<RuneScene> =>
  openScene(mount, options, SETTING, (stage: Stage<RuneCalls>) => new RuneScene(stage));
