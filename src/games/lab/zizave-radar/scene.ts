/*
 * Shows the game as a row of gulls on a pier that are fed by a moving cone. Calls such as turn,
 * feed, full and celebrate set targets on the gulls, queue the later steps on the clock and return
 * how many milliseconds the moment takes, or 0 for a seat that does not exist. Callbacks tell the
 * caller when something is seen to happen, which is often later than the call. animate then moves
 * everything a frame further and aims the camera by the current mode, king and close-up. play,
 * lobby and restore pass through #reset, which drops whatever is still queued.
 */
import { Group, NormalBlending, type Object3D, Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import { happens, lerp, luck } from '../../scene/easing';
import { fly } from '../../scene/flights';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { LightBeam } from '../../scene/glow';
import { fit } from '../../scene/shapes';
import { BIG, BONUS } from './logic';
import { SausageBoard } from './scene/board';
import { ChipCone } from './scene/cone';
import { Effects, PUFFS } from './scene/effects';
import { Gull, type GullEntry } from './scene/gull';
import { BACKDROP, CHAIRS_Z, GOLD, LARGEST_BOARD, NARROWEST, RAIL_Y, rowOf, SKY, VIEW } from './scene/layout';
import { bay, daylight, Pier } from './scene/pier';
import { scarf } from './view';

/**
 * The tuples are the arguments that each callback receives.
 */
type RadarCalls = {
  onTurn: [seat: number];
  /** The last chip is down. */
  onChips: [seat: number, chips: number];
  onSausage: [seat: number];
  onGulp: [seat: number];
  onSplash: [seat: number];
  onBell: [];
  onFull: [seat: number, step: 'burp' | 'flop' | 'collapse'];
  onPeck: [];
  onKing: [seat: number];
};

/**
 * Only chips is required. Without fill the tummy stays as it is, bonus falls back to BONUS, and
 * big follows from BIG.
 */
interface Meal {
  chips: number;
  /** The tummy after it. */
  fill?: number;
  sausage?: boolean;
  bonus?: number;
  doubled?: boolean;
  big?: boolean;
}

/**
 * fills and full are indexed by seat, while helpings and pecking are lists of seat numbers. A null
 * pecking means that no play-off is on.
 */
interface Position {
  fills: readonly number[];
  full: readonly boolean[];
  helpings: readonly number[];
  pecking: readonly number[] | null;
}

const SETTING: Setting = {
  base: './zizave-radar-assets/',
  models: ['gull', 'chip-cone', 'battered-sausage'],
  pictures: [BACKDROP],
  exposure: 1.05,
  haze: SKY,
  fog: { near: 60, far: 200 },
  lens: { fov: VIEW.fov, near: 0.5, far: 200, rate: 2.2, minAspect: NARROWEST, minUprightAspect: 1.48 },
};
const MISS_MS = 2200;
const FULL_MS = 3300;
const CRUMB = { color: '#f6c453', color2: '#e9a531', size: 0.07, lifeS: 0.5 };
/**
 * #feedAlone goes round these with a fixed 6, so a change in length has to be made there too. None
 * is zero, which would lead to miss and its callback.
 */
const LOBBY_CHIPS = [6, 12, 20, 9, 15, 40];
const LOBBY_FILLS = [0.45, 0.75, 0.25, 0.6, 0.35, 0.85, 0.5, 0.3];
const LOBBY: readonly GullEntry[] = (['chick', 'gull', 'big', 'gull'] as const).map((appetite, seat) => ({
  name: '',
  appetite,
  color: scarf(null, seat),
}));
/**
 * Sausages that can be in the air at once. They are used in turn, so a fifth within one flight
 * would take over the first.
 */
const FLYERS = 4;
/** A gull beyond it has no room on its right in a narrow picture. */
const LAST_X = 2.6;

/**
 * Scratch vectors shared by the whole module. A value in them holds only until the next use, so
 * none may be kept for a later frame.
 */
const at = new Vector3();
const foot = new Vector3();

/** A sunny pier: one gull for each player on its railing, and a paper cone that feeds them. */
export class RadarScene extends GameScene<RadarCalls> {
  readonly #effects: Effects;
  readonly #pier = new Pier();
  readonly #board: SausageBoard;
  readonly #cone: ChipCone;
  readonly #beam = new LightBeam('#fff0b8', { lamp: 0.15, spot: 0.8 });
  readonly #flyers: readonly Group[];
  /**
   * Kept after the constructor, because #setUp builds new gulls for each game.
   */
  readonly #models: Stage<RadarCalls>['models'];
  #gulls: Gull[] = [];
  #row = rowOf(LOBBY.length);
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /**
   * At -1 nobody is up: the lookup finds no gull and the beam goes out.
   */
  #active = -1;
  #king: Gull | null = null;
  #near: Gull | null = null;
  /**
   * Seconds that the close-up still has to run.
   */
  #nearS = 0;
  #lobbyS = 0;
  #lobbyStep = 0;
  #flown = 0;

  constructor(stage: Stage<RadarCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    this.#models = models;
    this.#effects = new Effects(!!options.light);
    const sausage = models.get('battered-sausage');
    this.#board = new SausageBoard(sausage, this.#effects);
    this.#cone = new ChipCone(models.get('chip-cone'), this.clock);
    this.#flyers = Array.from({ length: FLYERS }, () => {
      const flyer = new Group();
      // Without the model the flyer stays an empty group, and flights and callbacks run all the
      // same.
      if (sausage) flyer.add(fit(sausage, 0.5));
      flyer.visible = false;
      return flyer;
    });
    const far = pictures.get(BACKDROP);
    if (far) this.world.add(bay(far));
    this.world.add(...daylight(), this.#pier, this.#board, this.#cone, this.#cone.chips, ...this.#flyers);
    this.world.add(this.#beam, this.#effects);
    // Added to a blue sky, warm light would turn cold.
    this.#beam.material.blending = NormalBlending;
    // Last, since it uses the board, the cone and the flyers made above.
    this.lobby();
  }

  /** The gulls are fed by themselves. */
  lobby(): void {
    // Comes first, because it empties all tummies and hides the cone and the board's number.
    this.#setUp(LOBBY);
    this.#mode = 'lobby';
    for (const [seat, gull] of this.#gulls.entries()) gull.settle(LOBBY_FILLS[seat] ?? 0.5, false);
    this.#board.show(1 + Math.floor(20 * luck()));
    this.#lobbyS = 1.2;
    this.#lobbyStep = 0;
    this.#cone.shown = true;
    if (this.#gulls[0]) this.#cone.hover(this.#gulls[0], true);
  }

  /**
   * Nobody is up after this; the first setTask, turn or feed chooses a seat.
   */
  play(entries: readonly GullEntry[]): void {
    this.#setUp(entries);
    this.#mode = 'play';
  }

  /** Straight to a position, with nothing moving and nothing heard. */
  restore({ fills, full, helpings, pecking }: Position): void {
    // Keeps the gulls that are there, so play must have seated the same players before. Clearing
    // comes first, or steps already queued would still change the restored position.
    this.#reset();
    this.#mode = 'play';
    for (const [seat, gull] of this.#gulls.entries()) {
      gull.settle(fills[seat] ?? 0, !!full[seat]);
      gull.double(helpings.includes(seat), true);
      gull.grey = !!pecking && !pecking.includes(seat);
      if (pecking?.includes(seat)) gull.feel('ready');
    }
    this.#pier.drum.raised = !!pecking;
  }

  /** The sausage hops to its number, and whoever is up hops for joy. */
  setTask({ seat, sausage, helpings }: { seat: number; sausage: number | null; helpings: readonly number[] }): void {
    this.#board.hop(sausage);
    this.#help(helpings);
    // Only for a change of seat, so that repeating a task for the same gull brings no second hop
    // or onTurn.
    if (seat !== this.#active) this.turn(seat);
  }

  turn(seat: number): number {
    // The seat becomes the active one even if no gull sits there, which hides the cone and the
    // beam.
    const gull = this.#call(seat);
    if (!gull) return 0;
    gull.hop = 1;
    this.cb('onTurn', seat);
    return 600;
  }

  feed(seat: number, meal: Meal): number {
    return this.#serve(seat, meal, false);
  }

  miss(seat: number): number {
    const gull = this.#gulls[seat];
    if (!gull) return 0;
    if (this.#active !== seat) this.turn(seat);
    this.#cone.pourS = 0.6;
    // The chip drops on the side towards the middle of the row. A gull with base 1 at x = 2 has it
    // land at 1.38, one at -2 at -1.38.
    const side = gull.home.x > 0.3 ? -1 : 1;
    const water = new Vector3(gull.home.x + side * 0.62 * gull.base, -0.7, -1.9);
    // Runs when the chip reaches the water, so onSplash comes well after the call.
    const lands = () => {
      this.#effects.splash(water);
      this.camera.jolt(0.03);
      this.cb('onSplash', seat);
    };
    this.#cone.toss(0.25, water, clamp(gull.base / 1.3, 0.8, 1.3), lands, true);
    this.later(0.75, () => gull.feel('sad', 2));
    return MISS_MS;
  }

  #help(seats: readonly number[]): void {
    // Asked before the loop changes any badge. The bell rings for newcomers only, not when
    // helpings stay the same or end.
    const more = seats.some((seat) => !this.#gulls[seat]?.doubled);
    let place = 0;
    // Badges still waiting from an earlier call would otherwise appear on gulls that are no longer
    // helped.
    this.clock.clear('helpings');
    for (const [seat, gull] of this.#gulls.entries()) {
      // place counts newcomers alone, so they follow each other after 0.25, 0.45, 0.65 seconds
      // whatever their seats.
      if (!seats.includes(seat)) gull.double(false);
      else if (!gull.doubled) this.clock.later(0.25 + 0.2 * place++, () => gull.double(true), 'helpings');
    }
    if (!more) return;
    this.#pier.bell.swing = 1;
    this.cb('onBell');
  }

  /** A burp, a deckchair, and what becomes of it. */
  full(seat: number): number {
    const gull = this.#gulls[seat];
    if (!gull || gull.full) return 0;
    // Set at once and not at the collapse, so a second call during the show returns 0 and starts
    // nothing.
    gull.full = true;
    // Chips may still be in the air, but the tummy has to look full from the burp on.
    gull.fillT = Math.max(1, gull.fillT);
    gull.wobble = 1.5;
    gull.gulp = 1;
    // Runs a little longer than FULL_MS, so the camera stays close until the moment is over.
    this.#closeUp(gull, 3.4);
    this.cb('onFull', seat, 'burp');
    this.later(0.15, () => {
      this.#effects.puff(PUFFS.burp, 16, gull.mouth);
      this.#effects.burst(gull.ringAt(at), 30, 2.4);
      gull.pulse = 1;
    });
    // The steps depend on their order: the chair arrives at 0.9 seconds, the gull drops at 1.35,
    // the chair gives way at 2.25 and the gull sinks at 2.5. Changed times must stay in this order
    // and within FULL_MS.
    this.later(0.9, () => gull.bringChair());
    this.later(1.35, () => {
      gull.flop();
      this.cb('onFull', seat, 'flop');
    });
    this.later(2.25, () => {
      gull.collapse();
      this.camera.jolt(0.12);
      this.#effects.puff(PUFFS.dust, 18, at.set(gull.home.x, 0.15, CHAIRS_Z + 0.3));
      this.cb('onFull', seat, 'collapse');
    });
    this.later(2.5, () => {
      gull.sink();
      gull.wobble = 1;
    });
    return FULL_MS;
  }

  peckOff(seats: readonly number[]): number {
    for (const [seat, gull] of this.#gulls.entries()) {
      // Those not in the play-off turn grey and are passed over; the others hop and get ready.
      gull.grey = !seats.includes(seat);
      if (gull.grey) continue;
      gull.hop = 1;
      gull.feel('ready');
    }
    const { drum } = this.#pier;
    drum.raised = true;
    drum.rollS = 1.8;
    this.cb('onPeck');
    return 1900;
  }

  celebrate(seat: number): number {
    const king = this.#gulls[seat];
    if (!king) return 0;
    this.#mode = 'final';
    // From here on animate sends the rain and #aim frames this gull, until #reset takes the king
    // away.
    this.#king = king;
    this.#pier.drum.raised = false;
    this.turn(seat);
    // Must follow turn, which shows the cone again.
    this.#cone.shown = false;
    // An empty list takes all badges off, cancels those still waiting and leaves the bell silent.
    this.#help([]);
    for (const gull of this.#gulls) {
      gull.grey = false;
      gull.feel(gull === king ? 'king' : 'cheer');
    }
    king.crown();
    this.camera.jolt(0.06);
    this.cb('onKing', seat);
    this.later(0.55, () => this.#effects.burst(king.head(at), 60, 3.5));
    return 2600;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { board: this.#board, gulls: this.#gulls };
  }

  protected animate(dt: number): void {
    const { t } = this;
    // Before the gulls are updated, so that a meal begun now already counts in this frame.
    if (this.#mode === 'lobby') this.#feedAlone(dt);
    for (const gull of this.#gulls) gull.update(t, dt);
    this.#cone.update(t, dt);
    this.#board.update(t, dt);
    this.#pier.update(t, dt);
    this.#effects.update(dt);
    if (this.#king) {
      if (happens(24, dt)) this.#effects.rain();
      if (happens(6, dt)) this.#effects.burst(this.#king.head(at), 2, 0.8, { gravity: 0 });
    }
    const gull = this.#gulls[this.#active];
    // Follows the gull's present position and not its home, so the light stays on it while it
    // moves.
    this.#beam.visible = !!gull;
    if (gull) {
      const { x, y, z } = gull.bird.position;
      this.#beam.strength.value = 0.2 + 0.03 * Math.sin(2 * t);
      this.#beam.aim(at.set(0.82 * x, this.camera.upright ? 14 : 5.4, z - 0.5), foot.set(x, y, z - 0.28));
    }
    // Counted down before #aim, which leaves the close-up as soon as this reaches 0.
    this.#nearS = Math.max(0, this.#nearS - dt);
    this.#aim(t);
  }

  #setUp(entries: readonly GullEntry[]): void {
    for (const gull of this.#gulls) gull.retire();
    const row = (this.#row = rowOf(entries.length));
    const [model, cone] = [this.#models.get('gull'), this.#models.get('chip-cone')];
    // Centres the row on x = 0: three gulls stand at -1, 0 and 1 gaps, four at -1.5, -0.5, 0.5 and
    // 1.5.
    this.#gulls = entries.map(
      (entry, seat) => new Gull(model, cone, entry, (seat - (entries.length - 1) / 2) * row.gap, row),
    );
    this.world.add(...this.#gulls);
    // After the new gulls are in place, because it also settles each of them with an empty tummy.
    this.#reset();
    this.#board.show(null);
  }

  #reset(): void {
    // First of all, so that no queued step can reach the gulls once they are settled.
    this.clock.clear();
    this.#active = -1;
    this.#king = this.#near = null;
    this.#nearS = 0;
    this.camera.shake = 0;
    this.#pier.drum.hide();
    this.#pier.bell.swing = 0;
    this.#cone.still();
    this.#cone.shown = false;
    this.#effects.removeAll();
    for (const flyer of this.#flyers) flyer.visible = false;
    for (const gull of this.#gulls) gull.settle(0, false);
  }

  /** Makes a seat the one that throws. */
  #call(seat: number): Gull | undefined {
    this.#active = seat;
    for (const [other, gull] of this.#gulls.entries()) gull.active = other === seat;
    const gull = this.#gulls[seat];
    this.#cone.shown = !!gull;
    if (gull) this.#cone.hover(gull);
    return gull;
  }

  /**
   * A later close-up replaces the one that is running, along with its remaining time.
   */
  #closeUp(gull: Gull, seconds: number): void {
    this.#near = gull;
    this.#nearS = seconds;
  }

  /** Quietly, nobody's turn changes and nothing is called back. */
  #serve(seat: number, meal: Meal, quiet: boolean): number {
    const gull = this.#gulls[seat];
    if (!gull) return 0;
    // Fractions are rounded and negative amounts become 0, which the next line treats as a miss.
    const chips = Math.max(0, Math.round(meal.chips));
    if (!chips) return this.miss(seat);
    const { sausage, doubled, bonus = BONUS, big = chips >= BIG } = meal;
    if (!quiet && this.#active !== seat) this.turn(seat);
    this.#cone.hover(gull);

    const start = gull.fillT;
    // A tummy never shrinks through a meal, even if the given fill is lower than what is shown.
    const target = Math.max(start, meal.fill ?? start);
    // One flying chip stands for two eaten, between 1 and 30: 10 chips fly as 5, 75 as 30. More
    // than 14 follow each other faster, so that large meals do not drag.
    const count = clamp(Math.round(chips / 2), 1, 30);
    const gapS = count > 14 ? 0.03 : 0.045;
    const size = clamp(gull.base / 1.3, 0.7, 1.3);
    let landed = 0;
    const lands = () => {
      landed++;
      gull.gulp = Math.min(1.4, gull.gulp + 0.5);
      // Meals can overlap, each with its own start and target. Taking the larger value keeps a
      // late chip of one meal from undoing the progress of another.
      gull.fillT = Math.max(gull.fillT, lerp(start, target, landed / count));
      if (luck() < 0.5) this.#effects.burst(gull.mouth, 1, 0.8, CRUMB);
    };
    for (let chip = 0; chip < count; chip++) this.#cone.toss(0.32 + chip * gapS, gull.mouth, size, lands);
    this.#cone.pourS = 0.57 + count * gapS;
    gull.look = 1.4;
    if (sausage) this.#sendSausage(gull, seat, bonus, quiet);

    // The last chip is tossed at 0.32 + (count - 1) × gapS, so this falls 0.48 seconds after that
    // toss.
    const endS = 0.8 + (count - 1) * gapS;
    this.later(endS, () => {
      // Brings the tummy to its target even if some chip has not landed by now.
      gull.fillT = Math.max(gull.fillT, target);
      const over = gull.head(at).add(new Vector3(0, 0.12, 0.3));
      this.#effects.figure(`+${chips}`, over, big ? 0.85 : 0.6);
      if (doubled) this.#effects.burst(gull.popBadge(), 12, 1.6);
      // Comes before the callback below, so for a big meal onGulp is heard before onChips.
      if (big) this.#gulped(gull, seat, quiet);
      else gull.wobble = Math.max(0.25, gull.wobble);
      gull.feel('happy', big ? 1.6 : 0.9);
      if (!quiet) this.cb('onChips', seat, chips);
    });
    // The time for a big gulp is longer. 60 chips fly as 30 and give 0.8 + 0.87 + 1.1 seconds, so
    // 2770.
    return Math.round(1000 * (endS + (big ? 1.1 : 0.55)));
  }

  #gulped(gull: Gull, seat: number, quiet: boolean): void {
    gull.wobble = 1;
    gull.gulp = 2;
    gull.pulse = 1;
    this.camera.jolt(0.08);
    this.#closeUp(gull, 1.6);
    this.#effects.burst(gull.mouth, 40, 3.2);
    if (!quiet) this.cb('onGulp', seat);
  }

  /** From the board into the beak. */
  #sendSausage(gull: Gull, seat: number, bonus: number, quiet: boolean): void {
    // The count runs on across games; only its remainder matters.
    const flyer: Object3D | undefined = this.#flyers[this.#flown++ % FLYERS];
    if (!flyer) return;
    this.#board.bounce = 1;
    this.#board.sausageAt(flyer.position);
    flyer.rotation.set(0, 0, 0);
    flyer.visible = true;
    fly(this.clock, flyer, {
      to: gull.mouth,
      seconds: 0.7,
      delayS: 0.15,
      height: 0.6,
      spin: new Vector3(0.3, 6, 4),
      passes: (place, share) => {
        // Grows over the first 15 per cent of the flight and shrinks over the last 10, so at a
        // share of 0.075 or 0.95 it has half its size. The 0.001 keeps the scale off zero, where
        // the matrix could not be inverted.
        flyer.scale.setScalar(0.001 + clamp(gull.base / 1.3, 0.8, 1.3) * Math.min(1, share / 0.15, (1 - share) / 0.1));
        if (luck() < 0.4) this.#effects.burst(place, 1, 0.3, { gravity: 0 });
      },
      lands: () => {
        flyer.visible = false;
        gull.gulp = 1.4;
        gull.wobble = Math.max(0.5, gull.wobble);
        this.#effects.burst(at.copy(gull.mouth), 26, 2.6, { color: GOLD, color2: '#ff8a2a' });
        // The figure goes to the gull's right, but beyond LAST_X to its left and further out. With
        // base 1 that is 0.45 against -0.9.
        const aside = gull.home.x > LAST_X ? -1 - gull.base : gull.base;
        at.add(new Vector3(0.45 * aside, 0.15, 0.3));
        this.#effects.figure(`+${bonus}`, at, 0.55, '#ff9a3a');
        if (!quiet) this.cb('onSausage', seat);
      },
    });
  }

  #feedAlone(dt: number): void {
    this.#lobbyS -= dt;
    if (this.#lobbyS > 0) return;
    this.#lobbyS = 2.8;
    const step = this.#lobbyStep++;
    // With four gulls the seats come up as 1, 0, 3, 2 and then again, so each eats once in four
    // meals.
    const seat = (3 * step + 1) % this.#gulls.length;
    const gull = this.#gulls[seat];
    if (!gull) return;
    let fill = gull.fillT + 0.12;
    // The shown tummy is lowered as well, since #serve does not let a target fall below the
    // present fill.
    if (fill > 1.05) fill = gull.fillT = 0.2;
    this.#serve(seat, { chips: LOBBY_CHIPS[(step + 1) % 6] ?? 6, fill, sausage: (step + 1) % 4 === 3 }, true);
  }

  #aim(t: number): void {
    // 0 while the picture is at least as wide as NARROWEST, rising to 0.6 as it gets narrower.
    const spare = clamp(NARROWEST / this.camera.shape, 1, 1.6) - 1;
    const { y, z } = VIEW;
    const lookY = VIEW.lookY + 1.5 * spare;
    const { board, boardY } = this.#row;
    // The board grows in narrow pictures up to LARGEST_BOARD, but is not made smaller than its row
    // asks for. It is raised below in step with that growth.
    const size = Math.max(board, Math.min(LARGEST_BOARD, board + 2 * spare));
    this.#board.scale.setScalar(size);
    this.#board.position.set(0, boardY + (size - board) * 1.18, -0.32);
    // The first match wins: lobby, then king, then close-up, then the plain view. A close-up still
    // running when the king is crowned therefore has no effect.
    if (this.#mode === 'lobby') {
      this.camera.from(0.6 * Math.sin(0.2 * t), y, z).towards(0.35 * Math.sin(0.2 * t), lookY, 0);
    } else if (this.#king) {
      // Among many, the king is smaller and further from the middle.
      const size = Math.min(1, this.#row.height / 1.75);
      // At full size the camera goes half the way to the king. At a size of 0.6 it goes 0.7 of the
      // way.
      const x = (1 - 0.5 * size) * this.#king.home.x;
      this.camera.from(x + 0.25 * Math.sin(0.3 * t), RAIL_Y + 1.34 * size, 2.2 + 5.4 * size);
      this.camera.towards(x, RAIL_Y + 0.75 * size, 0);
    } else if (this.#near && this.#nearS > 0 && (this.#near.full || spare < 0.1)) {
      const { full, home } = this.#near;
      const x = (full ? 0.32 : 0.15) * home.x;
      this.camera.from(x, 2.5, full ? 8.3 : 9).towards(x, full ? 1.9 : 2.1, 0);
    } else this.camera.from(0, y, z).towards(0, lookY, 0);
  }
}

/**
 * The scene is made inside the callback, because its constructor needs the stage that openScene
 * passes in.
 */
export const createZizaveRadar = (mount: HTMLElement, options: SceneOptions<RadarCalls> = {}): Promise<RadarScene> =>
  openScene(mount, options, SETTING, (stage: Stage<RadarCalls>) => new RadarScene(stage));
