/*
 * Stages the game in a 3D studio. The public methods start timed moves and set targets: the shot,
 * the house light, the spotted point and the boxes that are featured or in the duel. `animate`
 * then eases light and camera towards these in every frame, so a new moment can take over from an
 * old one by setting them anew. `#stand` stops everything and lays the wall out from given slots,
 * and `#base` returns to the usual view. Moves that report a length give the milliseconds of the
 * full show, before the tempo.
 */
import { HemisphereLight, MathUtils, PointLight, Vector3 } from 'three';
import { at } from '../../../../common/lists';
import { Confetti } from '../../../scene/confetti';
import { WEAK } from '../../../scene/device';
import { approach, lerp, sineBump, smoothStep } from '../../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { ParticlePool } from '../../../scene/particles';
import { Copies, fit, placed, shadowed } from '../../../scene/shapes';
import type { WallSlot } from '../state';
import type { Studio, StudioCalls } from '../studio';
import { Banker } from './banker';
import { Box, type Home } from './boxes';
import { BANKER, COMPACT, DUEL, OFFER, PHONE, SLOTS, STAND, WALL } from './layout';
import { OfferDesk } from './offer';
import { Beams, block, curtain, floor, Ticker, Tower, wallBulbs } from './set';
import { COMPACT_SHOTS, SHOTS, type Shot } from './shots';

const SETTING: Setting = {
  base: 'page/steal/steal-assets/',
  models: ['box', 'lid', 'shelf', 'tower', 'podium', 'phone', 'handset', 'banker'],
  exposure: 1.05,
  haze: '#16051f',
  fog: { near: 30, far: 90 },
  // Every shot says itself what must be in it.
  lens: { fov: 30, near: 0.3, far: 120, rate: 3.2, minAspect: 0.01 },
};
const MAX_DPR = 1.5;
/**
 * Has to cover the flight home, which starts at 3 seconds and takes 0.6.
 */
const OPENING_S = 3.6;
const REVEAL_S = 1.7;
const SWAP_S = 2.8;
const CALL_S = 2.8;
/**
 * Names the delayed raising of the offer, so that `offerEnd` can cancel it.
 */
const CALL = 'call';
const SIZE = { wall: 1.22, stand: 1.3, duel: 1.75 };
const HEARTBEAT_S = 1.05;
const GOLD = '#f5c542';
const BURST = { speed: 4.5, lifeS: 1.3, size: 0.28, gravity: -5, drag: 0.8 };

/** The television studio: the wall of boxes, the money in lights, and the banker on his telephone. */
export class StealStudio extends GameScene<StudioCalls> implements Studio {
  /**
   * A tempo of 2 plays the timed moments in half the time.
   */
  tempo = 1;
  readonly #boxes = SLOTS.map((slot, index) => new Box(index + 1, { at: slot, size: SIZE.wall }));
  readonly #bodies: Copies;
  readonly #lids: Copies;
  readonly #towers: readonly Tower[];
  readonly #ticker = new Ticker();
  readonly #bulbs = wallBulbs();
  readonly #beams = new Beams();
  readonly #offer = new OfferDesk();
  readonly #banker: Banker;
  readonly #sparks = new ParticlePool(500);
  readonly #confetti = new Confetti(260, { colors: [GOLD, '#ffffff', '#ff5fa8', '#33b4ff', '#3ddc84'] });
  readonly #halo = glow('#ffb24a', 13, 0.4);
  readonly #shine = glow('#ffd98a', 4, 0);
  readonly #sky = new HemisphereLight('#ffd9e6', '#5a1a3a', 1.5);
  readonly #key = keyLight({
    color: '#fff0dc',
    intensity: 2.1,
    position: new Vector3(4, 13, 14),
    reach: { x: 11, y: 9 },
    shadowTexels: 1024,
  });
  /** On whatever everybody looks at. */
  readonly #spot = new PointLight('#fff0cc', 0, 12, 2);
  readonly #spotted = new Vector3(0, 4, 4);
  readonly #above = new Vector3();
  /** The house lights, 0 to 1, and where they are going. */
  #house = 1;
  #houseT = 1;
  #shot: Shot = SHOTS.whole;
  #featured: readonly Box[] = [];
  #duel: readonly Box[] = [];
  #lobby = true;

  constructor(stage: Stage<StudioCalls>) {
    super(stage);
    const { models, mount, options } = stage;
    const copies = (name: string, width: number, height: number, depth: number) => {
      const made = new Copies(fit(models.get(name) ?? block(width, height, depth, '#f2ab24'), width), SLOTS.length);
      // One object draws all the boxes, which fly about the stage, so it is kept out of culling,
      // which would drop them all together.
      made.frustumCulled = false;
      return made;
    };
    this.#bodies = copies('box', 0.9, 0.6, 0.66);
    this.#lids = copies('lid', 0.98, 0.18, 0.74);
    this.#towers = [false, true].map((red) => new Tower(models.get('tower'), red));
    this.#banker = new Banker({
      banker: models.get('banker'),
      phone: models.get('phone'),
      handset: models.get('handset'),
    });
    this.#halo.position.set(0, WALL.middleY, -1.5);
    this.#spot.position.set(0, 6, 9);
    const podium = models.get('podium');
    // Each place needs a clone of its own, as one object can't stand in two.
    const podiums = podium ? [STAND, PHONE].map(({ x, z }) => placed(shadowed(podium.clone()), x, 0, z)) : [];
    const shelf = models.get('shelf');
    this.world.add(
      floor(),
      curtain(),
      this.#halo,
      ...(shelf ? [shadowed(shelf)] : []),
      ...podiums,
      ...this.#towers,
      this.#ticker,
      this.#bulbs,
      this.#beams,
      this.#banker,
      this.#offer,
      this.#bodies,
      this.#lids,
      ...this.#boxes,
      this.#shine,
      this.#sparks,
      this.#confetti,
      this.#sky,
      this.#key,
      this.#spot,
    );
    // Clicks are listened to only when somebody wants the answers.
    if (options.onAnswer) mount.addEventListener('click', (event) => this.#tap(event));
  }

  override get sights() {
    return { opening: this.#featured[0] };
  }

  lobby(): void {
    // Goes first, because it ends in `#base`, which sets the usual shot and turns the lobby off.
    this.#stand(() => null);
    this.#shot = SHOTS.lobby;
    this.#lobby = true;
  }

  ticker(text: string): void {
    this.#ticker.show(text);
  }

  setBoxes(slots: readonly WallSlot[], color: string, mine: string): void {
    this.#stand((index) => slots[index] ?? null, color, mine);
    this.#lobby = false;
  }

  /**
   * Expects `setBoxes` to have given the box its new home already, and shows the flight there from
   * the wall. On a compact screen the box stays in its slot, so there is nothing to fly.
   */
  claim(number: number): void {
    const box = at(this.#boxes, number - 1);
    const { slot, home } = box;
    if (home === slot) return;
    this.#moment(1.3, (t) => this.#fly(box, slot, home, smoothStep(t / 1.1), 1.6));
    this.#burst(home.at, GOLD, 30);
  }

  showFinal(mine: number, other: number): void {
    const pair = [at(this.#boxes, mine - 1), at(this.#boxes, other - 1)] as const;
    // The old homes are kept before the loop overwrites them, since the flight starts from there.
    const from = pair.map(({ home }) => home);
    this.#duel = pair;
    for (const [index, box] of pair.entries()) {
      box.home = { at: index ? DUEL.other : DUEL.mine, size: SIZE.duel };
      box.rest();
    }
    this.#moment(1.6, (t) => {
      for (const [index, box] of pair.entries()) this.#fly(box, at(from, index), box.home, smoothStep(t / 1.5), 0.8);
    });
    // Comes after `#duel` is set, which makes it choose the duel's shot and its darkness.
    this.#base();
  }

  open(number: number, label: string, red: boolean): number {
    const box = at(this.#boxes, number - 1);
    const { home } = box;
    // Compared by identity: a box on the wall has its slot as its home. From there it comes to the
    // front and halfway to the middle, so x = 4 becomes 2; a box that stands elsewhere only moves
    // up a little.
    const onWall = home === box.slot;
    const hero: Home = onWall
      ? { at: new Vector3(0.5 * home.at.x, 3.6, 5.2), size: 1.9 }
      : { at: home.at.clone().add(new Vector3(-0.08 * home.at.x, 0.25, 0.5)), size: 1.25 * home.size };
    let revealed = false;
    this.#featured = [box];
    this.#houseT = 0.32;
    this.#shot = {
      from: new Vector3(0.6 * hero.at.x, hero.at.y + 0.9, hero.at.z + 8),
      look: hero.at.clone().add(new Vector3(0, 0.65, 0)),
      wide: 5.4,
      high: 3.5,
    };
    this.#spotted.copy(hero.at);
    this.#moment(
      OPENING_S,
      (t) => {
        // Rises from 0 to 1 in the first 0.6 seconds, holds, and falls back between 3 and 3.6.
        const lift = smoothStep(t / 0.6) - smoothStep((t - 3) / 0.6);
        this.#fly(box, home, hero, lift, 0);
        // The trembling grows from about 0.15 at 0.6 seconds to 1 just before the reveal.
        const fear = t > 0.6 && t < REVEAL_S ? (t - 0.4) / 1.3 : 0;
        // Added after `#fly`, which sets the position anew each frame, so the trembling doesn't
        // pile up.
        box.position.x += 0.035 * fear * Math.sin(70 * t);
        box.rotation.z = 0.06 * fear * Math.sin(55 * t);
        // The step runs in every frame, but the lid, the sparks and the banker's mood must be set
        // off once.
        if (revealed || t < REVEAL_S) return;
        revealed = true;
        this.#reveal(box, label, red);
      },
      () => {
        box.rest();
        // The next moment may have begun.
        if (this.#featured.includes(box)) this.#base();
      },
    );
    return OPENING_S * 1000;
  }

  swap(mine: number, other: number): number {
    const [a, b] = [at(this.#boxes, mine - 1), at(this.#boxes, other - 1)];
    // Held on to for the whole flight; the boxes get their new homes only at the end.
    const [from, to] = [a.home, b.home];
    a.tag(null, '');
    this.#moment(
      SWAP_S,
      (t) => {
        const way = smoothStep((t - 0.3) / 1.5);
        // One box arcs over and the other dips under, so they don't pass through each other. Both
        // have arrived after 1.8 seconds, and the rest is a pause.
        this.#fly(a, from, to, way, 1.1);
        this.#fly(b, to, from, way, -0.7);
        a.rotation.y = 2 * Math.PI * way;
        b.rotation.y = -2 * Math.PI * way;
      },
      () => {
        a.home = to;
        b.home = from;
        for (const box of [a, b]) {
          box.rest();
          this.#burst(box.position, GOLD, 30);
        }
        this.camera.jolt(0.15);
      },
    );
    return SWAP_S * 1000;
  }

  setOffer(amount: string, line: string): void {
    this.#offer.write(amount, line);
  }

  offer(): number {
    // He lets it ring for half the call and then picks up. The tempo is divided in by hand here,
    // as these times don't go through `#moment`.
    this.#banker.ring((0.5 * CALL_S) / this.tempo);
    this.#featured = [];
    this.#houseT = 0.45;
    this.#shot = SHOTS.phone;
    // `copy` returns the vector itself, so the height is changed on the spot's target and not on
    // `BANKER`.
    this.#spotted.copy(BANKER).y = 2;
    this.clock.later(CALL_S / this.tempo, () => this.#raiseOffer(), CALL);
    return CALL_S * 1000;
  }

  /**
   * The end state of `offer` without the call, for a view that joins while an offer stands: the
   * camera jumps there instead of gliding.
   */
  standOffer(): void {
    this.#banker.pickUp();
    this.#offer.stand();
    this.#raiseOffer();
    this.camera.snap();
  }

  offerEnd(accepted: boolean): void {
    // An answer may come before the desk is up, and the pending call would then raise it again.
    this.clock.clear(CALL);
    this.#offer.close(accepted);
    this.#banker.hangUp();
    // After `hangUp`, which stops the actor and sends him back to idling.
    this.#banker.feel(accepted ? 'clap' : 'slump', 2.5);
    if (accepted) this.#burst(new Vector3(0, 3, 5), GOLD, 120);
    this.#base();
  }

  celebrate(color: string): void {
    // A power above 1 keeps `animate` from tying bulbs and beams to the house light, until
    // `#stand` sets it back.
    this.#bulbs.power = this.#beams.power = 2;
    this.#featured = [];
    this.#houseT = 0.12;
    this.#shot = SHOTS.end;
    this.#spotted.copy(BANKER).y = 1.6;
    this.#burst(new Vector3(0, 4, 3), color, 90);
    for (const side of [-1, 1]) {
      this.#confetti.cannon(new Vector3(0.7 + side * 4.6, 0.5, 4.6), new Vector3(-0.3 * side, 1, -0.15), 110, {
        speed: 15,
        spread: 0.5,
      });
    }
    this.#banker.feel('slump', 60);
  }

  protected animate(dt: number): void {
    const { t, camera } = this;
    // Asked in every frame, so a change of screen size takes effect at once.
    const compact = COMPACT.matches;
    this.#house = approach(this.#house, this.#houseT, 3, dt);
    const house = this.#house;
    this.#sky.intensity = lerp(0.25, 1.9, house);
    this.#key.intensity = lerp(0.15, 2.4, house);
    // The spot works against the house light: it is out at full light and grows as the room
    // darkens.
    this.#spot.intensity = 75 * (1 - house);
    this.#above.set(0.5 * this.#spotted.x, this.#spotted.y + 2.6, this.#spotted.z + 3.6);
    // The exponential makes the glide equally fast at any frame rate.
    this.#spot.position.lerp(this.#above, 1 - Math.exp(-5 * dt));
    this.#halo.material.opacity = 0.12 + 0.3 * house;
    if (this.#bulbs.power <= 1) this.#bulbs.power = this.#beams.power = 0.25 + 0.75 * house;
    for (const tower of this.#towers) {
      tower.visible = !compact;
      tower.step(dt, this.#offer.live);
    }
    this.#ticker.visible = !compact && this.#shot !== SHOTS.end;

    // Before the loop, because the drawn copies follow the boxes there and have to get this
    // frame's scale.
    this.#beat(t);
    // A box being opened takes the light even from the duel.
    const special = this.#featured.length > 0 ? this.#featured : this.#duel;
    for (const [index, box] of this.#boxes.entries()) {
      box.step(dt);
      box.dim(special.includes(box) ? 1 : Math.max(0.14, house), dt);
      this.#bodies.follow(index, box.body);
      this.#lids.follow(index, box.lid);
    }
    this.#shine.material.opacity = approach(this.#shine.material.opacity, 0, 1.1, dt);
    this.#bulbs.step(t);
    this.#beams.step(t);
    this.#banker.step(dt, t);
    this.#offer.step(dt);
    // Nearer shots would cut it off.
    this.#ticker.step(dt, !this.#offer.live && !special.length);
    this.#sparks.step(dt);
    this.#confetti.step(dt);

    const { from, look, wide, high } = (compact && COMPACT_SHOTS.get(this.#shot)) || this.#shot;
    const sway = this.#lobby ? 2.4 * Math.sin(0.22 * t) : 0.25 * Math.sin(0.3 * t);
    // Both the height and the width of the shot must fit. For 5.4 wide and 3.5 high, a screen
    // twice as wide as high needs only the 3.5, but one half as wide as high needs 5.4 / 0.5 =
    // 10.8. The angle then follows from half that height and the distance.
    const half = Math.max(high, wide / camera.shape) / 2;
    const fov = 2 * MathUtils.radToDeg(Math.atan(half / from.distanceTo(look)));
    camera.from(from.x + sway, from.y + 0.1 * Math.sin(0.4 * t), from.z).towards(look.x, look.y, look.z, fov);
  }

  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return {
      boxes: this.#boxes,
      banker: this.#banker,
      shine: this.#shine,
      lay: (box: Box, label: string, red: boolean) => this.#lay(box, label, red),
      /** Puts the box in the light, and this picture around it. */
      feature: (box: Box, framed: Shot) => {
        this.#featured = [box];
        this.#spotted.copy(box.position);
        this.#shot = framed;
        // Both the light and its target are set, so a picture doesn't begin with a fade.
        this.#house = this.#houseT = 0.5;
      },
      sparkle: (where: Vector3) => this.#burst(where, GOLD, 26),
    };
  }

  /** Everything at rest: each box as `slotOf` says, or sealed in its place. */
  #stand(slotOf: (index: number) => WallSlot | null, color = '', own = ''): void {
    // The clock is cleared first, or a flight still under way would go on moving boxes that have
    // just been put back.
    this.clock.clear();
    this.#sparks.removeAll();
    this.#confetti.removeAll();
    this.#duel = [];
    this.#bulbs.power = 1;
    this.#offer.close(null);
    this.#banker.hangUp();
    // The towers are reset before the loop, in which `#lay` takes away the amounts that are gone.
    for (const tower of this.#towers) tower.reset();
    for (const [index, box] of this.#boxes.entries()) {
      const slot = slotOf(index);
      const mine = !!slot?.seat;
      // On a compact screen the player's own box stays on the wall, where `claim` recognises it by
      // its slot.
      box.home = mine && !COMPACT.matches ? { at: STAND, size: SIZE.stand } : box.slot;
      box.rest();
      box.shut();
      // An open box gets no tag, since revealing it hides the tag.
      if (slot?.open) this.#lay(box, slot.label, slot.red);
      else if (mine) box.tag(own, color);
      else box.tag(slot?.holder?.name ?? null, slot?.holder?.color ?? '');
    }
    this.#base();
  }

  #lay(box: Box, label: string, red: boolean): void {
    box.reveal(label, red, true);
    for (const tower of this.#towers) tower.lose(label);
  }

  #reveal(box: Box, label: string, red: boolean): void {
    const color = red ? '#ff3a50' : '#4a9cff';
    box.reveal(label, red);
    for (const tower of this.#towers) tower.lose(label);
    this.#shine.position.copy(box.position).y += 0.9;
    this.#shine.material.color.set(color);
    this.#shine.material.opacity = 1;
    this.#burst(box.position, color, 70);
    this.camera.jolt(red ? 0.22 : 0.1);
    this.#banker.feel(red ? 'clap' : 'slump', 2.2);
  }

  #raiseOffer(): void {
    this.#offer.live = true;
    this.#shot = SHOTS.offer;
    this.#spotted.copy(OFFER).y = 2.5;
    this.#houseT = 0.4;
  }

  /**
   * Leaves `#duel` as it is, so opening a box in the final returns to the duel's view; only
   * `#stand` ends that.
   */
  #base(): void {
    this.#featured = [];
    this.#lobby = false;
    const inDuel = this.#duel.length > 0;
    this.#shot = inDuel ? SHOTS.duel : SHOTS.whole;
    this.#houseT = inDuel ? 0.12 : 1;
    this.#spotted.set(0, 3, 4);
    this.#spot.color.set(inDuel ? '#ffd0b0' : '#fff0cc');
  }

  /** Two hearts, one for each box. */
  #beat(t: number): void {
    const beat = (t % HEARTBEAT_S) / HEARTBEAT_S;
    // Two beats within 1.05 seconds, the second starting at 0.22 of the time and only 0.7 as
    // strong.
    const pulse = sineBump(beat / 0.2) + 0.7 * sineBump((beat - 0.22) / 0.2);
    // The parent of the body is the box itself. Its scale is worked out from the home size each
    // time, so the pulse can't make it grow.
    for (const box of this.#duel) if (!box.isOpen) box.body.parent?.scale.setScalar(box.home.size * (1 + 0.05 * pulse));
  }

  #fly(box: Box, from: Home, to: Home, share: number, height: number): void {
    box.position.lerpVectors(from.at, to.at, share);
    // The arc is zero at both ends, so a flight starts and lands exactly at its homes; a negative
    // height makes it dip.
    box.position.y += height * Math.sin(Math.PI * share);
    box.scale.setScalar(lerp(from.size, to.size, share));
  }

  #burst(where: Vector3, color: string, count: number): void {
    // Works on a clone, because callers pass in vectors that are in use, such as the place of a
    // home.
    this.#sparks.emit(where.clone().add(new Vector3(0, 0.7, 0)), count, {
      ...BURST,
      color,
      color2: '#fff3c0',
      upSpeed: 2,
    });
  }

  /** Its times are those of the full show, which the tempo shortens. */
  #moment(seconds: number, step: (t: number) => void, end?: () => void): void {
    // The step still sees the full show's seconds: at tempo 2 the opening lasts 1.8 seconds, while
    // its `t` runs up to 3.6.
    this.clock.tween({ seconds: seconds / this.tempo, step: (share) => step(share * seconds), end });
  }

  #tap({ offsetX, offsetY, currentTarget }: MouseEvent): void {
    const { clientWidth, clientHeight } = currentTarget as HTMLElement;
    // Turns pixels into the range -1 to 1 with y pointing up, so the top left corner is (-1, 1)
    // and the centre (0, 0).
    const answer = this.#offer.answerAt((2 * offsetX) / clientWidth - 1, 1 - (2 * offsetY) / clientHeight, this.camera);
    if (answer !== null) this.cb('onAnswer', answer);
  }
}

/**
 * The caller's options are spread last and so win over the light and pixel ratio given here.
 */
export const createSteal = (mount: HTMLElement, options: SceneOptions<StudioCalls> = {}) =>
  openScene<StudioCalls, StealStudio>(
    mount,
    { light: WEAK, maxDpr: MAX_DPR, ...options },
    SETTING,
    (stage) => new StealStudio(stage),
  );
