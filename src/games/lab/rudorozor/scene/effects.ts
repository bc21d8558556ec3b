/*
 * Runs the passing effects around the chest: sparks, paper, flash, light, answer gems and flying
 * signs. Methods such as `blaze`, `answer` and `send` start something once, while `lock`,
 * `shining` and `seam` are targets that this class only reads, and `update` eases the visible
 * light towards them. Sprites are built once and then shown or hidden; for a flyer, being hidden
 * also means being free. `update` has to run every frame, or lights, gems and particles stand
 * still.
 */
import {
  AdditiveBlending,
  ConeGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PointLight,
  type Sprite,
  type Texture,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { approach, happens, randomAround, smoothStep } from '../../../scene/easing';
import { fly } from '../../../scene/flights';
import { Flash, glow } from '../../../scene/glow';
import { card, tex, withStops } from '../../../scene/painting';
import { type ParticleKind, ParticlePool } from '../../../scene/particles';
import { placed } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import type { GlyphKey } from '../glyphs';
import { RUNES, runeColor } from '../runes';
import { mark, sign } from './drawings';
import { answerAt, GOLD, LID, VIOLET } from './layout';

const PAPER = [GOLD, VIOLET, '#ffffff', '#3bd66a'];
/**
 * The base that `burst`, `trail`, `blaze`, `send` and the smoke spread and then override, so a
 * change here reaches them wherever they don't set the value themselves.
 */
const SPARK: ParticleKind = { color: GOLD, speed: 2.4, lifeS: 0.9, size: 0.13, gravity: -2.5, drag: 1.6, upSpeed: 0.6 };
const MOTE: ParticleKind = {
  color: '#ffd88a',
  color2: '#b9c8ff',
  speed: 0.05,
  lifeS: 4,
  size: 0.06,
  gravity: 0.02,
  drag: 0.2,
  upSpeed: 0.1,
  jitter: 9,
};
const SMOKE: ParticleKind = { ...SPARK, color: '#8a84a8', speed: 0.2, size: 0.16, lifeS: 1.4, gravity: 0.15 };
const OVERHEAD = new Vector3(0, 5.6, 0.5);
const ROOM = new Vector3(0, 2.6, 0);
const FLYERS = 4;
/** On the shield of the chest on the plinth. */
const SOCKETS = { y: 1.48, z: 0.92 };

interface AnswerGem {
  icon: Sprite;
  halo: Sprite;
  /**
   * Set to 1 when the gem appears and fading towards 0; meanwhile it swells the icon.
   */
  pop: number;
}

/** All that flies, glitters and shines. */
export class Effects extends Group {
  readonly #sparks: ParticlePool;
  readonly #paper: Confetti;
  readonly #flash = new Flash();
  readonly #light = placed(new PointLight('#ffb84a', 0, 9, 1.6), 0, 1.5, 1.5);
  readonly #ray: Mesh<ConeGeometry, MeshBasicMaterial>;
  readonly #answers: AnswerGem[];
  readonly #marks: Record<'glow' | 'flicker', Texture>;
  readonly #signs: ReadonlyMap<GlyphKey, Texture>;
  readonly #flyers: { sprite: Sprite; halo: Sprite }[];
  /** What leaks out under the lid, and a light in each socket of the lock. */
  readonly #leak = glow('#ffb84a', 3.2, 0);
  readonly #bar = glow('#ffcf70', 1, 0);
  /**
   * From left to right at x -0.18, 0 and 0.18, in the same order as the entries of `lock`.
   */
  readonly #sockets = range(0, 2).map((pos) => placed(glow('#ffd870', 0.5, 0), 0.18 * (pos - 1), SOCKETS.y, SOCKETS.z));
  /** How brightly each of them shines. */
  readonly lock = [0, 0, 0];
  /** How much light comes out of the chest: now, and soon. */
  #shine = 0;
  shining = 0;
  /** How far the shut chest glows at its seam. */
  seam = 0;

  constructor(light: boolean) {
    super();
    this.#sparks = new ParticlePool(light ? 200 : 520);
    this.#paper = new Confetti(light ? 80 : 220, { colors: PAPER });
    this.#leak.position.set(0, 1.4, 1);
    this.#bar.position.set(0, 1.42, 0.85);
    this.#bar.scale.set(2.9, 0.42, 1);
    const beams = tex(16, 128, (pen, width, height) => {
      pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
        [0, 'rgba(255, 220, 130, 0)'],
        [1, 'rgba(255, 220, 130, 0.9)'],
      ]);
      pen.fillRect(0, 0, width, height);
    });
    // Wide above and narrow at the chest.
    const cone = new ConeGeometry(1.9, 4.4, 28, 1, true).rotateX(Math.PI);
    // Light is added to what lies behind, and without depth writing the ray can't blot out
    // transparent things drawn after it. Both sides are drawn because the cone is open and its
    // inner wall shows.
    const paint = { map: beams, transparent: true, opacity: 0, blending: AdditiveBlending, depthWrite: false };
    this.#ray = new Mesh(cone, new MeshBasicMaterial({ ...paint, side: DoubleSide, fog: false }));
    // The cone is 4.4 high around this point, so it reaches from 0.9, below the rim of the chest,
    // up to 5.3.
    this.#ray.position.set(0, 3.1, -0.1);

    const gem = (kind: 'glow' | 'flicker') => tex(96, 96, (pen) => mark(pen, 48, 48, 40, kind));
    this.#marks = { glow: gem('glow'), flicker: gem('flicker') };
    this.#answers = range(0, 2).map((index) => {
      // This picture only fills the card until `answer` puts in one of the shared textures of
      // `#marks`.
      const icon = card(gem('glow'), 0.46, true);
      const halo = glow(GOLD, 1.1, 0);
      icon.position.copy(answerAt(index));
      halo.position.copy(icon.position);
      icon.visible = halo.visible = false;
      return { icon, halo, pop: 0 };
    });

    const picture = (key: GlyphKey, color: string) => tex(128, 128, (pen) => sign(pen, key, 64, 64, 50, color, 4));
    const signs = RUNES.map(({ key }) => [key, picture(key, '#fffdf4')] as const);
    this.#signs = new Map<GlyphKey, Texture>([...signs, ['star', picture('star', '#fff2a8')]]);
    this.#flyers = range(1, FLYERS).map(() => {
      const sprite = card(picture('star', '#fff'), 0.75, true);
      const halo = glow('#fff', 1.5, 0.8);
      sprite.visible = halo.visible = false;
      return { sprite, halo };
    });
    this.add(this.#sparks, this.#paper, this.#flash, this.#light, this.#ray, this.#leak, this.#bar, ...this.#sockets);
    for (const { icon, halo } of this.#answers) this.add(halo, icon);
    for (const { sprite, halo } of this.#flyers) this.add(halo, sprite);
  }

  burst(at: Vector3, count: number, color: string, speed = 2.4): void {
    this.#sparks.emit(at, count, { ...SPARK, color, speed });
  }

  /** Falls off a chest on its way. */
  trail({ position, scale }: Object3D, color: string): void {
    // The strip over which sparks fall narrows with the chest's scale, so a chest drawn small
    // doesn't shed them beside itself.
    mote.set(position.x + randomAround(0.8 * scale.x), position.y + 0.15, position.z + 0.4);
    this.#sparks.emit(mote, 1, { ...SPARK, color, speed: 0.1, upSpeed: -0.4, gravity: -0.5, lifeS: 0.7 });
  }

  smoke(at: Vector3): void {
    this.#sparks.emit(at, 6, SMOKE);
  }

  confetti(count: number): void {
    this.#paper.rain(OVERHEAD, 4.5, count);
  }

  /** The lid bursts open. */
  blaze(): void {
    this.flash(1);
    // Gold stands twice, so of the 90 sparks 60 are gold and 30 pale. They fit even into the small
    // pool of 200.
    for (const color of [GOLD, GOLD, '#fff6d0']) {
      this.#sparks.emit(LID, 30, { ...SPARK, color, speed: 1.5, upSpeed: 4.6, gravity: -3.2, lifeS: 1.8, jitter: 0.9 });
    }
  }

  flash(strength: number): void {
    this.#flash.burst(LID, strength);
  }

  /** Sends a rune or a star to where it belongs. */
  send(clock: SceneClock, key: GlyphKey, from: Vector3, to: Vector3, seconds: number, lands: () => void): void {
    // A hidden sprite is a free one. With all four under way, the first is used again.
    const flyer = this.#flyers.find(({ sprite }) => !sprite.visible) ?? this.#flyers[0];
    const map = this.#signs.get(key);
    // Without a picture for the key nothing flies and `lands` isn't called, so whoever waits for
    // it must pass a key of `RUNES` or 'star'.
    if (!flyer || !map) return;
    const { sprite, halo } = flyer;
    const color = key === 'star' ? '#ffe680' : runeColor(key);
    sprite.material.map = map;
    sprite.position.copy(from);
    halo.position.copy(from);
    halo.material.color.set(color);
    sprite.visible = halo.visible = true;
    fly(clock, sprite, {
      to,
      seconds,
      height: 0.5,
      ease: smoothStep,
      passes: (at, share) => {
        halo.position.copy(at);
        // Over the flight the sign shrinks from 0.8 to 0.55 and unwinds from 2.5 radians to none,
        // so it arrives upright.
        sprite.scale.setScalar(0.8 - 0.25 * share);
        sprite.material.rotation = 2.5 * (1 - share);
        this.#sparks.emit(at, 1, { ...SPARK, color, speed: 0.2, upSpeed: 0, gravity: 0, size: 0.12, lifeS: 0.45 });
      },
      lands: () => {
        // Hidden before the callback runs, so that a `lands` which sends the next sign finds this
        // flyer free.
        sprite.visible = halo.visible = false;
        lands();
      },
    });
  }

  answer(gem: number, kind: 'glow' | 'flicker'): void {
    const shown = this.#answers[gem];
    if (!shown) return;
    const { icon, halo } = shown;
    // The texture doubles as the record of the kind: `update` compares it with `#marks.flicker` to
    // decide whether the gem flickers.
    icon.material.map = this.#marks[kind];
    halo.material.color.set(kind === 'glow' ? GOLD : VIOLET);
    halo.material.opacity = kind === 'glow' ? 0.65 : 0.35;
    icon.visible = halo.visible = true;
    shown.pop = 1;
    this.burst(icon.position, kind === 'glow' ? 12 : 6, kind === 'glow' ? GOLD : VIOLET, 1.6);
  }

  hideAnswers(): void {
    for (const { icon, halo } of this.#answers) icon.visible = halo.visible = false;
  }

  /** Nothing of a moment that was taken back stays. */
  sweepUp(): void {
    this.hideAnswers();
    // Hiding them also hands them back to `send` as free.
    for (const { sprite, halo } of this.#flyers) sprite.visible = halo.visible = false;
    this.#paper.removeAll();
    this.#flash.level = 0;
  }

  update(t: number, dt: number): void {
    // The flash moves on first, because the light below reads its level for this frame.
    this.#flash.update(dt);
    this.#shine = approach(this.#shine, this.shining, 3, dt);
    this.#ray.material.opacity = this.#shine * (0.24 + 0.03 * Math.sin(3.1 * t));
    this.#ray.visible = this.#shine > 0.01;
    this.#ray.rotation.y = 0.3 * t;
    // Three sources add up in one lamp. A flash level of 1 with a shine of 0.5 and no seam gives
    // 36 + 4.5 = 40.5, so a flash outshines the rest.
    this.#light.intensity = 9 * this.seam + 36 * this.#flash.level + 9 * this.#shine;
    // The opacity itself holds the state here: the next frame goes on from it, with no field
    // beside it.
    this.#leak.material.opacity = approach(this.#leak.material.opacity, 0.6 * this.seam, 4, dt);
    this.#bar.material.opacity = approach(this.#bar.material.opacity, this.seam, 4, dt);
    for (let pos = 0; pos < this.#sockets.length; pos++) {
      const socket = this.#sockets[pos];
      if (socket) socket.material.opacity = approach(socket.material.opacity, this.lock[pos] ?? 0, 6, dt);
    }
    // Glitter needs far more shine than the ray, which shows from 0.01, so it stops well before a
    // fading ray is gone.
    if (this.#shine > 0.3 && happens(14, dt)) {
      mote.set(randomAround(0.65), 1.6, 0.2 + randomAround(0.25));
      this.#sparks.emit(mote, 1, { ...MOTE, color2: GOLD, upSpeed: 1.2, size: 0.1, lifeS: 1.6, jitter: 0 });
    }
    if (happens(5, dt)) this.#sparks.emit(ROOM, 1, MOTE);
    for (let gem = 0; gem < this.#answers.length; gem++) {
      const shown = this.#answers[gem];
      if (!shown?.icon.visible) continue;
      // An exponential decay comes out the same at any frame rate: two steps of half the time
      // multiply to one whole step. About 37% is left after a sixth of a second.
      shown.pop *= Math.exp(-6 * dt);
      const { icon, halo } = shown;
      icon.scale.setScalar(0.46 * (1 + 0.9 * shown.pop));
      // The halo never bobs, so its height serves as the resting height. Adding to the icon's own
      // height would let it drift away.
      icon.position.y = halo.position.y + 0.03 * Math.sin(2 * t + 2 * gem);
      icon.material.opacity = icon.material.map === this.#marks.flicker ? 0.75 + 0.25 * Math.sin(9 * t) : 1;
    }
    // Stepped last, so that what was emitted above already moves in this frame.
    this.#sparks.step(dt);
    this.#paper.step(dt);
  }
}

/**
 * Scratch vector for `trail` and `update`, which set it afresh before each use. It may stand below
 * the class because neither the constructor nor a field reads it.
 */
const mote = new Vector3();
