/*
 * Stages the quiz in 3D, where each call plays one moment with the lanterns, the host, the
 * hedgehog and the effects. Calls that play a moment return its length in milliseconds and report
 * sounds and events through callbacks. Delayed steps wait on the clock in two groups, 'moment' and
 * 'score', so that a new question can drop the one and let the beads of the other walk on.
 * `animate` then moves everything frame by frame, and the mode, the level and a few countdowns
 * decide what the podium's sign says and where the camera looks.
 */
import type { Object3D } from 'three';
import { Vector3 } from 'three';
import { wear } from '../../scene/chalk';
import { happens } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { fittedText, heavyText, Painting, plate } from '../../scene/painting';
import { TOP } from './logic';
import { Chalkboard, LEVEL_COLORS, type Question } from './scene/chalkboard';
import { Effects } from './scene/effects';
import { Host } from './scene/host';
import { Lanterns, type Light } from './scene/lanterns';
import { BOARD, GOLD, GREEN, OVER_BOARD, quarterOf, RED } from './scene/layout';
import { Pub } from './scene/pub';
import { Abacus, Hedgehog, tensBetween } from './scene/scorekeeper';
import type { Letter, Level } from './state';
import { LEVEL_NAMES, SIDE_COLORS } from './view';

type QuizCalls = {
  onQuestion: [];
  onLock: [letter: Letter];
  onSpotOn: [letter: Letter, pts: number];
  /** Each time that Zavud's bell rings: the first, second or third of a peal. */
  onBell: [ring: number];
  onHeart: [letter: Letter];
  onNotTonight: [locked: Letter, correct: Letter];
  onReveal: [letter: Letter];
  onSnuff: [letter: Letter];
  onHalf: [];
  onKnows: [letter: Letter];
  onLastQuestion: [];
  /**
   * Comes once for each step of a score's walk, so 0 to 30 reports three beads.
   */
  onBead: [side: number];
};

/**
 * `snap` puts the question up at once: no writing time, no callbacks, no acting, and a length of
 * 0.
 */
type Asked = Question & { answers: readonly string[]; snap?: boolean };

const SETTING: Setting = {
  base: './dirare-zadu-vozir-assets/',
  models: ['zavud', 'hedgehog', 'quiz_podium', 'brass_bell', 'lantern', 'easel', 'stump'],
  pictures: ['backdrop.webp'],
  exposure: 1.1,
  haze: '#2a160a',
  fog: { near: 16, far: 34 },
  lens: { fov: 39, near: 0.1, far: 200, rate: 2, minAspect: 1 },
};
/**
 * `width` and `height` are the painting's pixels, while `y` is the sign's height within the
 * podium's group.
 */
const PANEL = { width: 512, height: 256, y: 0.61, units: 0.5 };
/**
 * Seconds for each letter, then the limits for the whole text. Up to 27 letters take the least
 * time, and from 73 on the most.
 */
const WRITING_S = { letter: 0.022, least: 0.6, most: 1.6 };
/** How long the picture stays with an answer that has changed. */
const SEEN_S = 1.7;
/** From this shape on the lobby fits into one picture, and a question's card lies below the scene. */
const WIDE = 1.5;
/** Over a card as wide as the page there is only a strip. From this shape on it shows the chalkboard beside Zavud. */
const STRIP = 2.1;
/**
 * Seconds from the start of `heart` to each ring. The position plus one is the number that
 * `onBell` gets.
 */
const PEAL_S = [0, 0.35, 0.7];
/**
 * A light that isn't listed here gives off no sparkles.
 */
const SPARKLES: Partial<Record<Light, string>> = { right: '#8dffa0', knows: '#ffe04a' };

/** Quiz night at the Hollow Oak: Zavud asks, four lanterns are the answers, and a hedgehog keeps the score. */
export class QuizScene extends GameScene<QuizCalls> {
  readonly #pub: Pub;
  readonly #board = new Chalkboard();
  readonly #lanterns: Lanterns;
  readonly #host: Host;
  readonly #hog: Hedgehog;
  readonly #abacus = new Abacus();
  readonly #effects: Effects;
  readonly #panel = new Painting(PANEL.width, PANEL.height);
  /**
   * Kept and handed over again for each burst of sparks, which saves making a vector while the
   * bell rings.
   */
  readonly #bellAt = new Vector3();
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /**
   * Null between questions, when the sign has no level to name.
   */
  #level: Level | null = null;
  /** Seconds for which the last-orders flicker lasts, and how long the clock's warning has. */
  #flickerS = 0;
  /**
   * Below 0 the warning is off. Once on, it counts up from 0 and stops at 10.
   */
  #warningS = -1;
  /**
   * Blinks so far, with fractions. Adding them up keeps the blinking smooth while its rate
   * changes.
   */
  #warned = 0;
  /** For how much longer the answers matter most. */
  #answersS = 0;

  constructor(stage: Stage<QuizCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    this.#pub = new Pub(models, pictures.get('backdrop.webp'));
    this.#lanterns = new Lanterns(models.get('lantern'));
    this.#host = new Host(models.get('zavud'), models.get('brass_bell'));
    this.#hog = new Hedgehog(models.get('hedgehog'));
    this.#effects = new Effects(!!options.light);
    this.#hangPanel();
    this.world.add(this.#pub, this.#board, this.#lanterns, this.#host, this.#hog, this.#abacus, this.#effects);
    // Sample sides, so that the abacus has rows before the caller names its own.
    this.setSides({ names: ['Maya', 'Tom'], colors: SIDE_COLORS });
    this.lobby();
  }

  lobby(): void {
    this.#reset();
    this.#mode = 'lobby';
    // No side has the index -1, so no row is up and the sign falls back to the quiz's name.
    this.#abacus.turn(-1);
    this.#board.write({ mode: 'lobby' });
    this.#paintPanel();
    // Has to follow `#reset`, which puts the host back to his 'quiz' pose.
    this.#host.act('wave');
  }

  setSides({ names, colors }: { names: readonly string[]; colors: readonly string[] }): void {
    // Steps still waiting belong to the old sides and would move beads on the new rows.
    this.clock.clear('score');
    this.#abacus.setSides(names, colors);
    this.#paintPanel();
  }

  /**
   * Starts a game afresh and is also the way back from the final. `#reset` takes the scores to 0,
   * so a caller that resumes a game has to set them again afterwards.
   */
  play(): void {
    this.#reset();
    this.#mode = 'play';
    this.#abacus.turn(0);
    this.#board.write({ mode: 'blank' });
    this.#paintPanel();
  }

  /** Between two questions. */
  clear(): void {
    // Only the moment's steps go. Beads that are still walking finish, and the totals stay, unlike
    // in `#reset`.
    this.clock.clear('moment');
    this.#effects.sweepUp();
    this.timerWarning(false);
    // Must come before the sign is painted, or it would go on showing the last question's level.
    this.#level = null;
    this.#board.write({ mode: 'blank' });
    this.#host.card('?');
    this.#host.act('quiz');
    this.#hog.act('idle');
    this.#lanterns.turnOff();
    this.#paintPanel();
  }

  turn(side: number): void {
    this.#abacus.turn(side);
    this.#paintPanel();
  }

  /** The beads follow ten by ten. */
  score(side: number, total: number, { snap = false } = {}): number {
    const row = this.#abacus.rows[side];
    // A side without a row is passed over and takes no time.
    if (!row) return 0;
    const from = row.total;
    // The total jumps to its goal at once, and only the beads lag behind. `celebrate` can
    // therefore read it mid-walk, and a second call starts from the goal. 12.7 becomes 12, and -5
    // becomes 0.
    row.total = Math.max(0, Math.trunc(total));
    if (snap) this.clock.clear('score');
    if (snap || from === row.total) {
      this.#abacus.show(side, row.total);
      return 0;
    }
    const steps = tensBetween(from, row.total);
    // Three steps take 0.98 s, with beads at 0.3, 0.46 and 0.62 s. The hedgehog pushes for the
    // whole of it.
    const seconds = 0.5 + 0.16 * steps.length;
    this.#hog.act('slide', seconds);
    for (const [index, shown] of steps.entries()) {
      const step = () => {
        this.#abacus.show(side, shown);
        this.cb('onBead', side);
      };
      this.clock.later(0.3 + 0.16 * index, step, 'score');
    }
    return Math.round(1000 * seconds);
  }

  question({ answers, snap, ...question }: Asked): number {
    const { q, level, number } = question;
    const seconds = Math.min(WRITING_S.most, Math.max(WRITING_S.least, WRITING_S.letter * q.length));
    // Done before anything new is queued, so that a late bell or light of the last answer can't
    // reach this question.
    this.clock.clear('moment');
    this.#mode = 'play';
    this.#level = level;
    this.#board.write({ mode: 'q', question }, snap ? 0 : seconds);
    this.#host.card(number ? `Q${number}` : '?');
    this.#paintPanel();
    for (const lantern of this.#lanterns.all) {
      lantern.hidePins();
      lantern.level = 1;
      const light = () => lantern.set('idle', answers[lantern.quarter] ?? '');
      if (snap) {
        light();
        continue;
      }
      // The lanterns light in turn once half the text is written. With 40 letters that is at 0.94,
      // 1.16, 1.38 and 1.6 s, and the returned 1.84 s leaves the last one a moment to be seen.
      this.#soon(0.5 + seconds / 2 + 0.22 * lantern.quarter, () => {
        light();
        lantern.knock(0.5);
        this.#effects.sparks(lantern.point, 8, 1.2, '#ffd27a');
      });
    }
    if (snap) return 0;
    this.#effects.chalkDust();
    this.cb('onQuestion');
    this.#host.act('card', 2.4);
    // Longer than the longest question's 2.2 s, so the camera stays on the answers until the last
    // has lit up.
    this.#answersS = 2.6;
    return Math.round(1000 * (0.5 + seconds / 2 + 0.9));
  }

  lastQuestion(): number {
    this.#board.write({ mode: 'last' });
    this.#effects.chalkDust();
    this.#host.act('ring', 1.6);
    this.cb('onBell', 1);
    // Queued as part of the moment, so a question asked within 0.6 s drops the second ring.
    this.#soon(0.6, () => this.cb('onBell', 2));
    this.#flickerS = 1.8;
    this.cb('onLastQuestion');
    return 2200;
  }

  lock(letter: Letter): number {
    const lantern = this.#lanterns.of(quarterOf(letter));
    // The answer is in, so the blinking ends here and doesn't run on into the result.
    this.timerWarning(false);
    this.#light(letter, 'locked', 1.4, 0.45);
    this.#host.act('hold', 1.3);
    this.#hog.act('gasp', 1.2);
    this.#effects.sparks(lantern.point, 22, 2.2, '#fff0b0');
    this.camera.jolt(0.04);
    this.cb('onLock', letter);
    return 1300;
  }

  spotOn(letter: Letter, pts: number): number {
    // The other lanterns go on at half brightness. `#light` returns the lantern, whose point is
    // where the effects start.
    const { point } = this.#light(letter, 'right', 1, 0.5);
    this.#host.act('ring', 1.8);
    this.#hog.act('hop', 1.4);
    this.#effects.sparks(point, 34, 2.8, GREEN);
    this.#effects.flash(point, 0.7);
    this.#effects.confetti(50, BOARD.x, 2);
    this.#effects.figure(`+${pts}`, point);
    this.cb('onSpotOn', letter, pts);
    this.cb('onBell', 1);
    return 1800;
  }

  upgrade(letter: Letter, extra: number): number {
    // No brightness for the others is given, so they stay as the moment before left them.
    const { point } = this.#light(letter, 'right', 0.9);
    this.#host.act('ring', 1);
    this.#effects.sparks(point, 26, 2.4, GOLD);
    this.#effects.figure(`+${extra}`, point);
    this.cb('onBell', 1);
    return 1100;
  }

  /** Thirty points: three peals, and Zavud dances. */
  heart(letter: Letter, gained: number = TOP.hard): number {
    const { point } = this.#light(letter, 'right', 1.5, 0.4);
    this.#host.act('ring', 1.1);
    // The dance waits until the 1.1 s of ringing are over, since a new act would replace it.
    this.#soon(1.1, () => this.#host.act('dance', 2.6));
    this.#hog.act('hop', 3.4);
    this.#effects.flash(point);
    this.#effects.figure(`+${gained}`, point, '#ffe066');
    this.#effects.confetti(150, 0, 4.5);
    this.camera.jolt(0.08);
    // Cuts short the 1.7 s that `#light` has just set, so that the camera turns to Zavud as his
    // dance begins.
    this.#soon(1.1, () => (this.#answersS = 0));
    this.cb('onHeart', letter);
    for (const [ring, seconds] of PEAL_S.entries()) {
      this.#soon(seconds, () => {
        // Rings 0 and 2 spark green, and ring 1 gold.
        this.#effects.sparks(point, 30, 3.2, ring % 2 ? GOLD : GREEN);
        this.cb('onBell', ring + 1);
      });
    }
    return 3600;
  }

  notTonight(locked: Letter, correct: Letter): number {
    const both = [quarterOf(locked), quarterOf(correct)];
    const { point } = this.#light(locked, 'wrong', 0.7);
    // Two lanterns must stay bright here, the locked one and the right one. The dimming built into
    // `#light` spares only one.
    this.#lanterns.dimAllBut(both, 0.4);
    // The right answer follows 0.7 s after the wrong one. Its `#light` restarts the time for which
    // the camera stays with the answers.
    this.#soon(0.7, () => {
      const right = this.#light(correct, 'reveal', 0.5);
      this.#effects.sparks(right.point, 14, 1.4, GREEN);
    });
    this.#host.act('slump', 2.2);
    this.#hog.act('gasp', 1.8);
    this.#effects.sparks(point, 16, 1.4, RED);
    this.camera.jolt(0.05);
    this.cb('onNotTonight', locked, correct);
    return 2000;
  }

  reveal(letter: Letter): number {
    this.timerWarning(false);
    const { point } = this.#light(letter, 'reveal', 0.6, 0.4);
    this.#host.act('look', 1.6);
    this.#effects.sparks(point, 14, 1.4, GREEN);
    this.cb('onReveal', letter);
    return 1400;
  }

  halfAndHalf(letters: readonly Letter[], pts: number): number {
    this.cb('onHalf');
    this.#host.act('look', 1.4);
    this.#effects.figure(`+${pts}`, OVER_BOARD, '#ffe9b0');
    // Two lanterns at most, at 0.15 and 0.6 s, both well within the 1.3 s returned.
    for (const [index, letter] of letters.slice(0, 2).entries()) {
      this.#soon(0.15 + 0.45 * index, () => {
        const lantern = this.#light(letter, 'out', 0.6);
        // Has to come after `#light`, which turns the level up to 1.
        lantern.level = 0.35;
        this.#effects.smoke(lantern.point);
        this.cb('onSnuff', letter);
      });
    }
    return 1300;
  }

  zavudKnows(letter: Letter, pts: number): number {
    const { point } = this.#light(letter, 'knows', 0.8);
    this.#host.act('look', 1.6);
    this.#effects.flash(point, 0.6);
    this.#effects.sparks(point, 30, 2.2, '#ffe04a');
    this.#effects.figure(`+${pts}`, OVER_BOARD, '#ffe9b0');
    this.cb('onKnows', letter);
    return 1500;
  }

  /** Where a side has thrown in the tie-break. */
  pin(letter: Letter, side: number): number {
    const lantern = this.#lanterns.of(quarterOf(letter));
    lantern.pin(side % SIDE_COLORS.length, this.#abacus.rows[side]?.color);
    lantern.knock(0.5);
    return 400;
  }

  /** At once, as after an undo. */
  setLantern(letter: Letter, light: Light): void {
    this.#lanterns.of(quarterOf(letter)).set(light);
    this.#lanterns.settle();
  }

  /** The answers blink, faster and faster. */
  timerWarning(on: boolean): void {
    if (!on) this.#warningS = -1;
    else if (this.#warningS < 0) this.#warningS = this.#warned = 0;
  }

  /**
   * Leaves the final running: the mode stays until `play` or `lobby` resets the scene, and
   * `animate` keeps the confetti coming until then. Without `stars` the title is for winners, with
   * them for a solo game, and 0 stars count as given. A side without a row gets an empty name and
   * 0 points.
   */
  celebrate({ side = 0, stars }: { side?: number; stars?: number }): number {
    const { name = '', total = 0 } = this.#abacus.rows[side] ?? {};
    const title = stars === undefined ? 'TONIGHT’S WINNERS' : 'WELL PLAYED';
    this.#mode = 'final';
    this.#abacus.turn(side);
    this.#board.write({ mode: 'win', title, name, score: total, stars });
    this.#paintPanel();
    this.#effects.chalkDust();
    for (const lantern of this.#lanterns.all) {
      lantern.set('knows', '');
      lantern.level = 1;
    }
    this.#host.act('dance');
    this.#hog.act('hop');
    this.cb('onBell', 1);
    return 2500;
  }

  override get sights() {
    // While the answers matter most, Zavud isn't offered as a sight.
    return { Zavud: this.#answersS > 0 ? undefined : this.#host };
  }

  /**
   * Imported only when called, so the module doesn't load along with the scene.
   */
  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { host: this.#host, panel: this.#pub.panel };
  }

  protected animate(dt: number): void {
    const { t } = this;
    // Worked out once a frame, as it moves the countdowns on. Lanterns and pub share the result
    // and so darken together.
    const flicker = this.#flicker(dt);
    // `update` stands first, so the board gets its frame even when no dust is due.
    if (this.#board.update(dt) && happens(8, dt)) this.#effects.chalkDust();
    this.#lanterns.update(t, dt, flicker);
    this.#pub.update(t, flicker);
    this.#abacus.update(dt);
    this.#hog.update(t, dt);
    this.#host.update(t, dt);
    if (this.#host.ringing && happens(12, dt)) this.#effects.sparks(this.#host.bellAt(this.#bellAt), 1, 1, '#ffe9a0');
    // This depends on the mode alone, so leaving 'final' is what stops the supply of paper.
    if (this.#mode === 'final' && happens(14, dt)) this.#effects.confetti(3, 0, 4.5);
    if (happens(3, dt)) this.#effects.ember();
    for (const { light, point } of this.#lanterns.all) {
      const color = SPARKLES[light];
      if (color && happens(light === 'knows' ? 10 : 4, dt)) this.#effects.sparkle(point, color);
    }
    this.#effects.update(dt);
    this.#aim(dt);
  }

  /** The rest of a moment, which the next question must not see. */
  #soon(seconds: number, action: () => void): void {
    this.clock.later(seconds, action, 'moment');
  }

  /**
   * Brings all but the sides' names and colours back to the start. It neither sets the mode nor
   * paints the sign, so `lobby` and `play` do both afterwards.
   */
  #reset(): void {
    this.clock.clear();
    this.timerWarning(false);
    this.#level = null;
    this.#answersS = 0;
    this.#flickerS = 0;
    this.#effects.removeAll();
    this.#lanterns.turnOff();
    this.#host.card('?');
    this.#host.act('quiz');
    this.#hog.act('idle');
    for (const [side, row] of this.#abacus.rows.entries()) {
      // Set directly and not through `score`, so no bead is heard and no step is queued.
      row.total = 0;
      this.#abacus.show(side, 0);
    }
  }

  /** `others`, if given, is how bright those still in play go on burning. */
  #light(letter: Letter, light: Light, knock: number, others?: number) {
    const lantern = this.#lanterns.of(quarterOf(letter));
    lantern.set(light);
    lantern.knock(knock);
    // Undoes an earlier dimming, which `set` is not relied on to do. A caller that wants the
    // lantern darker sets its level afterwards.
    lantern.level = 1;
    this.#answersS = SEEN_S;
    if (others !== undefined) this.#lanterns.dimAllBut([lantern.quarter], others);
    return lantern;
  }

  /**
   * Gives the brightness for this frame, with 1 as full. The last-orders flicker takes it to 0.35
   * and a blink halves it, so both at once leave 0.175.
   */
  #flicker(dt: number): number {
    let flicker = 1;
    this.#flickerS -= dt;
    if (this.#flickerS > 0 && Math.sin(16 * this.t) <= 0.2) flicker = 0.35;
    if (this.#warningS < 0) return flicker;
    // The limit of 10 is what holds the rate at three blinks a second: 1 + 0.2 × 10 = 3.
    this.#warningS = Math.min(10, this.#warningS + dt);
    // From one blink a second to three: any faster would harm some people.
    this.#warned += dt * (1 + 0.2 * this.#warningS);
    // Dark for about two fifths of each blink. A warning starts bright, as the sine is 0 at first
    // and then rises.
    return Math.sin(2 * Math.PI * this.#warned) <= -0.3 ? flicker / 2 : flicker;
  }

  #hangPanel(): void {
    const sign = plate(this.#panel, PANEL.units);
    // Read before the sign is added, since in an empty group the sign itself would become the
    // first child.
    const podium: Object3D | undefined = this.#pub.panel.children[0];
    sign.position.set(0, PANEL.y, podium ? PODIUM_FRONT : 0.5);
    this.#pub.panel.add(sign);
  }

  #paintPanel(): void {
    const side = this.#abacus.rows[this.#abacus.sideUp];
    const level = this.#level;
    // With no side up the sign is the lobby's in any mode, so the other branch can count on
    // `side`.
    const lobby = this.#mode === 'lobby' || !side;
    // Names all that the drawing varies with. Anything new that it shows belongs in the key as
    // well.
    const key = [this.#mode, side?.name, side?.color, level].join();
    this.#panel.show(key, (pen, width, height) => {
      const line = (text: string, y: number, px: number, fill: string) =>
        fittedText(pen, text, width / 2, y, { px, width: 440, fill, outline: false });
      pen.fillStyle = '#28302c';
      pen.fillRect(0, 0, width, height);
      if (lobby) {
        heavyText(pen, 'ZAVUD’S', width / 2, 82, 76, '#f4f2ea', false);
        heavyText(pen, 'QUIZ', width / 2, 176, 76, '#ffd27a', false);
      } else {
        pen.lineWidth = 14;
        pen.strokeStyle = side.color;
        pen.strokeRect(17, 17, width - 34, height - 34);
        line(side.name.toUpperCase(), 88, 90, '#f4f2ea');
        if (this.#mode === 'final') line('WON!', 182, 70, '#ffd27a');
        else if (level) {
          // Easy questions have one fixed worth, while the others name the most that can be won.
          const top = `${level === 'easy' ? '' : 'up to '}${TOP[level]}`;
          line(`${LEVEL_NAMES[level].toUpperCase()} · ${top}`, 182, 60, LEVEL_COLORS[level]);
        } else line('to the plix', 182, 54, '#ffd27a');
      }
      // Comes last, so that the wear lies over the writing as well as the ground.
      wear(pen, width, height, 900);
    });
  }

  /** Beside the card there is room for one thing at a time: who asks and keeps the score, or the answers. */
  #aim(dt: number): void {
    // Counted down only here and left to run below 0, since users of it ask just whether it is
    // above 0.
    this.#answersS -= dt;
    const { camera, t } = this;
    const overCard = camera.shape > WIDE && this.#mode === 'play';
    // The bars and the card would cut them off, and the card tells the same.
    this.#lanterns.visible = !overCard;
    // Tested first, so on a wide page in play neither the answers nor the warning move the camera.
    if (overCard) {
      // A shape of 1.8 looks at -0.95, and one of 2.5 at 0.35, which brings the chalkboard in.
      const x = camera.shape > STRIP ? 0.35 : -0.95;
      camera.from(x - 0.15 + 0.2 * Math.sin(0.25 * t), 2.6, 4.8).towards(x, 2.6, 0);
    } else if (this.#mode === 'final') {
      camera.from(0.62 + 0.4 * Math.sin(0.3 * t), 2.6, 8.8).towards(0.55, 2.8, 0);
    } else if (this.#mode === 'lobby') {
      // A narrow picture can't hold the whole lobby, so it looks further to the left.
      const x = camera.shape < WIDE ? -0.8 : 0.15;
      camera.from(x + 0.3 * Math.sin(0.2 * t), 2.5, 10.2).towards(x, 2.75, 0);
    } else if (this.#answersS > 0 || this.#warningS >= 0) camera.from(1.9, 2.8, 7.7).towards(2.2, 2.75, 0);
    // From the side, so that the card cuts no answer in two.
    else camera.from(2.3 + 0.25 * Math.sin(0.25 * t), 2.5, 7.3).towards(-0.7, 2.4, 0, 33);
  }
}

/**
 * Stands below the class, yet is read only when a scene is built, by which time the module has
 * run.
 */
const PODIUM_FRONT = 0.52;

/**
 * The scene is built inside the callback because its constructor takes the models and pictures
 * straight from the stage.
 */
export const createZazariZida = (mount: HTMLElement, options: SceneOptions<QuizCalls> = {}): Promise<QuizScene> =>
  openScene(mount, options, SETTING, (stage: Stage<QuizCalls>) => new QuizScene(stage));
