/*
 * Shows the battle in 3D and announces its sounds. battle and lobby reset everything and put up a
 * whole picture at once; the methods for single moments play on top of that and return their
 * length in milliseconds, so the caller knows how long to wait. Effects due later go through the
 * scene's clock, which a reset clears. Callers speak in board numbers, while the dial, badges and
 * plasters work with positions, and positionOf turns one into the other. Each frame, animate moves
 * the parts on and places the camera last.
 */
import { type Mesh, Vector3 } from 'three';
import { range } from '../../../common/numbers';
import { happens, randomAround } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { blobShadow, withStops } from '../../scene/painting';
import { reflections } from '../../scene/reflections';
import { colorOf } from '../kit/players';
import { neighbourNums, ROLES, stompNums, weakNums } from './logic';
import { DEFLATED_S, SIT } from './scene/acts';
import { Badges } from './scene/badges';
import { Beastie } from './scene/beastie';
import { Dial, type Worth } from './scene/dial';
import { CRUMBS, Effects, HEARTS, JELLY, LID, STARS } from './scene/effects';
import { bunting, Daylight, green, village } from './scene/fete';
import { HealthBar } from './scene/health-bar';
import { Hero } from './scene/hero';
import { positionOf, STALL, standAt, standBefore } from './scene/layout';
import { Notice } from './scene/notice';
import { Plasters } from './scene/plasters';
import { Shield } from './scene/shield';
import { Stall } from './scene/stall';
import { WinStars } from './scene/win-stars';
import type { Impact } from './sounds';
import type { BeastieState, Role } from './state';
import { GOLD } from './view';

/**
 * Maps the callback's name to the list of its arguments, which is what cb is checked against.
 */
type BeastieCalls = { onImpact: [impact: Impact] };

/**
 * damage is the full blow, with the blocked part still in it; what the team feels is damage -
 * blocked. With stunned set the other fields are ignored.
 */
interface Blow {
  stunned?: boolean;
  damage?: number;
  blocked?: number;
  belch?: boolean;
}

interface Villager {
  name: string;
  color: string;
  role: Role;
}

/**
 * Chooses the camera's resting place in #aim. Only in 'lobby' and 'play' may a change of the
 * picture's shape line the heroes up again.
 */
type Mode = 'lobby' | 'play' | 'won' | 'lost';

const SKY_PICTURE = 'village.webp';
const SETTING: Setting = {
  base: './rivezar-udev-assets/',
  models: ['wobblegob', 'villager', 'rollingpin', 'dustbinlid', 'plaster', 'fencepost'],
  pictures: [SKY_PICTURE],
  exposure: 1.08,
  haze: '#bfe3a0',
  fog: { near: 45, far: 120 },
  lens: { fov: 36, near: 0.5, far: 300, rate: 2.6, minAspect: 1.3 },
};
/**
 * Villagers past this number get no figure. The methods that take a seat allow for a seat without
 * a hero.
 */
const MOST_HEROES = 8;
/** Of its width to its height. */
const NARROW = 1.7;
/**
 * All three places are shown after a win with at least one star, whether won or not.
 */
const WIN_STARS = [0, 1, 2];
const CREW = ['#ff4b3e', '#ffd400', '#3d7cff', '#c77dff'];
/** The camera's own cuts, for so many seconds. */
const SHOTS = { cross: 1.5, lastStand: 2 };
/** More names would hide each other, and numbers. */
const MOST_TAGS = 4;

/** A village fete, one giant jelly toad, and those who came for the cakes. */
export class BeastieScene extends GameScene<BeastieCalls> {
  readonly #beastie: Beastie;
  readonly #badges = new Badges();
  readonly #dial: Dial;
  readonly #bar = new HealthBar();
  readonly #notice = new Notice();
  readonly #stall = new Stall();
  readonly #shield: Shield;
  readonly #plasters: Plasters;
  readonly #daylight: Daylight;
  readonly #effects: Effects;
  readonly #winStars = new WinStars();
  /**
   * Heroes by seat, built when a seat is first needed and used again by later casts. Those not in
   * the present cast stay in the world, hidden.
   */
  readonly #pool: Hero[] = [];
  /**
   * Kept after the constructor because #cast builds heroes from its models later on.
   */
  readonly #stage: Stage<BeastieCalls>;
  /** In the light look. */
  readonly #shade: Mesh | undefined;
  /**
   * Scratch vector shared by many methods, and the very object #overBeastie returns. Its value
   * holds only until the next use, so a place that must last needs a vector of its own, like the
   * one #over clones.
   */
  readonly #point = new Vector3();
  /**
   * The present cast, where the index is the seat.
   */
  #heroes: Hero[] = [];
  #mode: Mode = 'lobby';
  /** The picture is no wider than the ring. */
  #narrow = false;
  /**
   * A passing camera cut; until is in seconds of the scene's own time t.
   */
  #shot: { until: number; aim: () => void } | null = null;

  constructor(stage: Stage<BeastieCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    const toad = models.get('wobblegob');
    // The beastie is the one model the scene can't do without. The others may be undefined:
    // without villagers, for one, the cast is simply empty.
    if (!toad) throw new Error('There is no beastie');
    this.#stage = stage;
    // Paints the surroundings mirrored in the jelly: sky down to the middle, then a quick change
    // between 0.5 and 0.54 that reads as a horizon, and grass below.
    const shine = reflections(this.renderer, (pen, width, height) => {
      pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
        [0, '#ffffff'],
        [0.35, '#a9dcff'],
        [0.5, '#f4ffe6'],
        [0.54, '#6fae3c'],
        [1, '#2f5a1c'],
      ]);
      pen.fillRect(0, 0, width, height);
    });
    this.#beastie = new Beastie(toad, shine);
    if (options.light)
      this.world.add((this.#shade = blobShadow(1.25 * this.#beastie.size.x, 1.3 * this.#beastie.size.z)));
    this.#dial = new Dial(models.get('fencepost'));
    this.#shield = new Shield(models.get('dustbinlid'));
    this.#plasters = new Plasters(models.get('plaster'), this.#beastie);
    this.#effects = new Effects(!!options.light, this.clock);
    const picture = village(pictures.get(SKY_PICTURE));
    this.#daylight = new Daylight(picture, this.haze);
    if (picture) this.world.add(picture);
    this.world.add(this.#daylight, green(), bunting(), this.#notice, this.#stall, this.#dial, this.#shield);
    this.world.add(this.#beastie, this.#badges, this.#effects, this.#bar.sprite, this.#winStars, this.#plasters);
    this.lobby();
  }

  lobby(): void {
    this.#reset('lobby');
    this.#beastie.become(0);
    this.#cast(ROLES.map((role, seat) => ({ name: role, color: CREW[seat] ?? '#fff', role })));
    // From here on these are positions, as both the badges and the dial expect, and no longer
    // numbers.
    const weak = [3, 6, 14].map(positionOf);
    this.#badges.show(weak);
    this.#dial.show(
      (position) => (weak.includes(position) ? 'weak' : 'plain'),
      () => false,
    );
    // The waves end one after another: seat 0 after 2.5 s, seat 3 after 5.5 s.
    for (const [seat, hero] of this.#heroes.entries()) hero.face(0, 40).act('wave', 2.5 + seat);
  }

  /** The battle as it stands, with nothing moving and nothing heard. */
  battle(state: BeastieState): void {
    const { players, beastie, hp, maxHp, hearts, heartsMax, blocks, over, enraged, stunned, lastStand, cur } = state;
    // Has to come first: it drops the calls still waiting on the clock, which would otherwise play
    // into the new picture, and clears what the lines below fill in again.
    this.#reset('play');
    this.#beastie.become(beastie);
    // A player who has no role yet is shown as a basher.
    this.#cast(players.map(({ name, role }, seat) => ({ name, color: colorOf(state, seat), role: role ?? 'basher' })));
    this.#bar.set(hp, maxHp, true);
    this.setHearts(hearts, heartsMax);
    this.setBlocks(blocks.length);
    this.#notice.still();
    this.setBoard(state);
    // Set directly and not through enrage and stun, which would add a bounce, a burst and a sound.
    this.#beastie.cross = enraged;
    this.#beastie.stunned = stunned;
    this.#daylight.duskT = lastStand && !over ? 1 : 0;
    // Comes after #cast, which marks every hero as inactive.
    this.setActive(over ? -1 : cur);
    // From here the parts skip to the end of their movements, so this must follow all the setters
    // above.
    for (const hero of this.#heroes) hero.settleIn();
    this.#plasters.settle();
    this.#daylight.settle();
  }

  /** Weak points, sore spots and the Stomp Zone. */
  setBoard(state: BeastieState): void {
    this.#badges.show(weakNums(state).map(positionOf));
    this.setSpots(state, state.marked, state.sore);
  }

  /**
   * Takes the marked and sore numbers apart from the state, so they can differ from what the state
   * holds. Weak points, the Stomp Zone and neighbours still come from the state.
   */
  setSpots(state: BeastieState, marked: readonly number[], sore: readonly number[]): void {
    // Sorted by rank, since the dial takes the first list that has a position. A number both weak
    // and sore shows as 'weak', and 'near' shows only where nothing else applies.
    const worths: readonly (readonly [Worth, readonly number[]])[] = [
      ['weak', weakNums(state)],
      ['sore', sore],
      ['marked', marked],
      // Only a Warden has anything to gain there.
      [state.players[state.cur]?.role === 'warden' ? 'guard' : 'stomp', stompNums(state)],
      ['near', state.glow ? neighbourNums(state) : []],
    ];
    const places = worths.map(([worth, numbers]) => [worth, numbers.map(positionOf)] as const);
    // Asked for separately, so the dial still learns that a position is in the zone when its worth
    // is 'weak' or 'sore'.
    const stomped = stompNums(state).map(positionOf);
    this.#plasters.show(marked.map(positionOf), sore.map(positionOf));
    this.#dial.show(
      (position) => places.find(([, taken]) => taken.includes(position))?.[0] ?? 'plain',
      (position) => stomped.includes(position),
    );
  }

  setHealth(hp: number, maxHp: number): void {
    this.#bar.set(hp, maxHp);
  }

  setHearts(hearts: number, most: number): void {
    this.#notice.setHearts(hearts, most);
  }

  setBlocks(blocks: number): void {
    this.#notice.setBlocks(blocks);
  }

  /** -1 for nobody. */
  setActive(seat: number): void {
    for (const [index, hero] of this.#heroes.entries()) hero.setActive(index === seat);
  }

  /**
   * Without a hero there is nothing to wait for, hence 0.
   */
  miss(seat: number): number {
    const hero = this.#heroes[seat];
    hero?.act('slump', 0.8);
    return hero ? 700 : 0;
  }

  /** A run at the beastie. `number` is the weak point that was hit. */
  bash(seat: number, damage: number, crit: boolean, number: number | null): number {
    const hero = this.#heroes[seat];
    // Handed to the hero to call at the blow, so the effects and the sound wait for the end of the
    // run.
    const hits = () => this.#hit(hero, damage, crit, number);
    // The blow still counts for the eye and ear when nobody can run: it lands at once.
    if (!hero) {
      hits();
      return 600;
    }
    const { size } = this.#beastie;
    // The direction from the beastie's place in the middle to the hero's home, at length 1. It is
    // used up on the next line, before the scratch vector changes again.
    const way = this.#point.copy(hero.home).normalize();
    // Where the hero stops, on the home side of the beastie. A home straight in front gives way
    // (0, 0, 1) and a spot 0.9 beyond half the beastie's depth.
    const beside = new Vector3(way.x * (0.6 * size.x), 0, way.z * (0.5 * size.z + 0.9));
    // hero.bash answers in seconds and 0.9 s is added for what follows: 0.5 s makes 1000 * (0.5 +
    // 0.9) = 1400.
    return Math.round(1000 * (hero.bash(beside, hits, damage > 0 && crit) + 0.9));
  }

  /**
   * Finds the place of the blow in three steps: the badge of the weak point if there is one, else
   * a spot between the hero and the beastie, else the middle of its front.
   */
  #hit(hero: Hero | undefined, damage: number, crit: boolean, number: number | null): void {
    const beastie = this.#beastie;
    const badge = number === null ? undefined : this.#badges.of(positionOf(number));
    const at = new Vector3(0, 0.5 * beastie.size.y, 0.5 * beastie.size.z);
    if (badge) {
      at.copy(badge.at);
      badge.pop = 1;
    } else if (hero) at.set(0.62 * hero.position.x, 2.4, 0.75 * hero.position.z);
    // A blow without damage ends here with a knock and a 'bonk'; no number rises and the camera
    // stays still.
    if (damage <= 0) {
      beastie.bounce -= 0.9;
      this.#effects.puff('knock', at, 5);
      this.cb('onImpact', { kind: 'bonk' });
      return;
    }
    beastie.hit(crit);
    this.#effects.burst('star', at, crit ? 20 : 9, STARS);
    this.#effects.burst('blob', at, crit ? 22 : 10, JELLY);
    this.#point.copy(at).y += 0.8;
    this.#effects.rise(`-${damage}`, this.#point, crit ? GOLD : '#ffffff', crit ? 2.6 : 1.9);
    this.camera.jolt(crit ? 0.3 : 0.12);
    this.cb('onImpact', { kind: 'wallop', damage, crit });
  }

  /**
   * The notice pulses and the sound comes after 0.85 s, the time given to the flying hearts.
   * Mending 1 heart sends 2 * 1 + 1 = 3 of them. Without a hero nothing flies, but the pulse and
   * sound still come.
   */
  mend(seat: number, hearts: number): number {
    const from = this.#over(seat, 'six', 1);
    if (from) this.#effects.send('heart', from, this.#notice.front, 2 * hearts + 1, HEARTS, 0.85);
    this.later(0.85, () => {
      this.#notice.pulse();
      this.cb('onImpact', { kind: 'mend' });
    });
    return 1300;
  }

  /**
   * Unlike in mend, the sound comes at once and only the pulse waits for the lid.
   */
  block(seat: number): number {
    const from = this.#over(seat, 'six', 0.9);
    if (from) {
      this.#effects.send('lid', from, this.#notice.front, 1, LID, 0.8);
      this.#effects.burst('star', from, 7, STARS);
    }
    this.cb('onImpact', { kind: 'block' });
    this.later(0.8, () => this.#notice.pulse());
    return 1200;
  }

  /** Marks a number as a sore spot. */
  reveal(seat: number, number: number): number {
    const position = positionOf(number);
    const plate = this.#dial.plate(position);
    // A position without a plate has nothing to show, so the caller needn't wait.
    if (!plate) return 0;
    const from = this.#over(seat, 'four', 0.9);
    if (from) this.#plasters.toss(this.clock, from, position, 0.6);
    // Timed to the 0.6 s toss. The plate only flashes here; its lasting look comes through
    // setSpots.
    this.later(0.6, () => {
      this.#effects.burst('star', plate, 8, { ...STARS, colors: ['#ff9ac0', '#fff3a0'], speed: 4 });
      this.#dial.flash(position);
      this.cb('onImpact', { kind: 'spot' });
    });
    return 1100;
  }

  stun(on: boolean): number {
    const beastie = this.#beastie;
    // The burst and sound belong to the change only. A second stun(true) is silent, though it
    // still answers 1500.
    if (on && !beastie.stunned) {
      beastie.bounce -= 3;
      this.#effects.burst('star', this.#overBeastie(0.6), 14, STARS);
      this.cb('onImpact', { kind: 'stun' });
    }
    beastie.stunned = on;
    return on ? 1500 : 300;
  }

  /** Its answer to a visit. `lands` is called at the instant of the blow. */
  beastieTurn({ stunned, damage = 0, blocked = 0, belch = false }: Blow, lands?: () => void): number {
    const beastie = this.#beastie;
    // A stunned beastie sleeps through its turn: lands is not called, and after a second it is
    // awake again.
    if (stunned) {
      beastie.bounce += 1.5;
      this.#effects.rise('Zzz', this.#overBeastie(1.2), '#cfe8ff', 2);
      this.later(1, () => this.stun(false));
      return 1300;
    }
    // Damage 3 with 1 blocked leaves hurt 2, so reach is 1.6 and tip 1.2. Damage 2 with 2 blocked
    // leaves 0, and the blow stops short with reach 0.2 and tip 0.7.
    const hurt = damage - blocked;
    const reach = belch ? 0.6 : hurt > 0 ? 1.6 : 0.2;
    const tip = hurt > 0 || !blocked ? 1.2 : 0.7;
    beastie.strike({ belch, reach, tip }, () => {
      lands?.();
      this.#land(belch, hurt, blocked);
    });
    // The shield goes up ahead of the blow and comes down by itself later. If some of the blow
    // gets through, #land lowers it at once.
    if (blocked) {
      this.later(belch ? 0.5 : 0.35, () => (this.#shield.raised = true));
      this.later(belch ? 2.3 : 1.9, () => (this.#shield.raised = false));
    }
    return belch ? 3000 : 2600;
  }

  #land(belch: boolean, hurt: number, blocked: number): void {
    const { x, z } = this.#beastie.position;
    this.camera.jolt(belch ? 0.75 : hurt > 0 ? 0.6 : 0.28);
    if (!belch) {
      // Steps of a seventh of pi, so fourteen puffs close a ring of dust with a radius of 4.4. A
      // belch hits no ground and raises none.
      for (const step of range(0, 13)) {
        const angle = (step * Math.PI) / 7;
        this.#point.set(x + 4.4 * Math.cos(angle), 0.3, z + 1.5 + 4.4 * Math.sin(angle));
        this.#effects.puff('dust', this.#point, 1, 3 * Math.cos(angle));
      }
    }
    if (blocked) {
      this.#shield.ring();
      this.#effects.burst('star', this.#shield.middle, 16, { ...STARS, colors: ['#ffffff', '#bfe2ff', '#ffd21f'] });
      this.#point.copy(this.#shield.middle).y += 3.6;
      this.#effects.rise('CLANG!', this.#point, '#bfe2ff', 2.2);
      this.cb('onImpact', { kind: 'clang' });
    }
    // A blow that gets through knocks everyone down. The hearts that burst are two for each one
    // lost, up to 8: hurt 3 gives 6, hurt 5 gives 8. Otherwise the heroes cheer.
    if (hurt > 0) {
      this.#shield.raised = false;
      for (const hero of this.#heroes) hero.knockDown();
      this.#notice.shake();
      this.#effects.burst('heart', this.#notice.front, Math.min(8, 2 * hurt), HEARTS);
      this.#point.copy(this.#notice.front).y += 1.8;
      this.#effects.rise(`-${hurt}`, this.#point, '#ff6a5e', 2);
    } else for (const hero of this.#heroes) hero.act('pump', 1.1);
    // A flop blocked in full is heard as the clang alone, while a belch is always heard. A partly
    // blocked flop gives both, clang first. Blocking more than the damage is told as 0.
    if (belch || hurt > 0 || !blocked) this.cb('onImpact', { kind: belch ? 'belch' : 'flop', hurt: Math.max(0, hurt) });
  }

  enrage(on: boolean): number {
    const beastie = this.#beastie;
    // Read before cross is overwritten. Only the change from calm to cross gets the bounce, steam,
    // camera cut and sound.
    const turns = on && !beastie.cross;
    beastie.cross = on;
    if (!turns) return on ? 1800 : 400;
    beastie.bounce += 4;
    this.camera.jolt(0.4);
    this.later(0.15, () => this.#effects.puff('steam', this.#overBeastie(0.2), 14));
    this.#cut(SHOTS.cross, () => this.camera.from(0, 5, 15.5).towards(0, 3.7, 0));
    this.cb('onImpact', { kind: 'enrage' });
    return 1800;
  }

  lastStand(seat: number): number {
    this.#daylight.duskT = 1;
    this.setActive(seat);
    for (const [index, hero] of this.#heroes.entries()) hero.act(index === seat ? 'pump' : 'clap', 2);
    const hero = this.#heroes[seat];
    if (hero) {
      const { x } = hero.home;
      // The camera moves half as far sideways as the hero's home and looks slightly further out:
      // for x = 4 it stands at 2 and looks at 2.2.
      this.#cut(SHOTS.lastStand, () => this.camera.from(0.5 * x, 4.4, 16.5).towards(0.55 * x, 2.6, 3, 38));
    }
    this.#beastie.bounce += 2;
    this.cb('onImpact', { kind: 'laststand' });
    return 2200;
  }

  /** The air goes out of it, and what is left wants to play. */
  celebrate(stars: number): number {
    // Clears the aids of play first. The dusk and the cross look are ended here and not in #end,
    // because after a loss the beastie stays cross until it sits.
    this.#end('won');
    this.#daylight.duskT = 0;
    this.#beastie.begin('deflate');
    this.#beastie.cross = false;
    this.cb('onImpact', { kind: 'deflate' });
    this.later(DEFLATED_S, () => {
      this.#beastie.happy = true;
      for (const [seat, hero] of this.#heroes.entries()) hero.celebrate(this.#partyAt(seat));
      this.cb('onImpact', { kind: 'cheer' });
    });
    // celebrate(2) shows the places at 2.3, 2.65 and 3 s. The first two burst and sound, the third
    // appears unlit and silent. With 0 stars no place appears.
    for (const star of stars > 0 ? WIN_STARS : []) {
      this.later(2.3 + 0.35 * star, () => {
        this.#winStars.show(star, star < stars);
        if (star >= stars) return;
        this.#effects.burst('star', this.#winStars.at(star), 12, STARS);
        this.cb('onImpact', { kind: 'star' });
      });
    }
    return 5000;
  }

  /** It has the cake stall to itself. */
  lose(): number {
    this.#end('lost');
    // All that follows hangs on the moment it sits down, and the burp is timed from there, not
    // from the call.
    this.#beastie.sitDown(() => {
      this.#beastie.cross = false;
      this.#stall.flat = 1;
      this.camera.jolt(0.7);
      this.#point.set(STALL.x, 1.2, STALL.z + 0.5);
      this.#effects.burst('blob', this.#point, 40, CRUMBS);
      this.#effects.puff('dust', this.#point, 10);
      // Every second seat gets true, so neighbours don't all despair alike.
      for (const [seat, hero] of this.#heroes.entries()) hero.despair(seat % 2 > 0);
      this.cb('onImpact', { kind: 'sit' });
      this.later(SIT.burpS, () => {
        this.#beastie.bounce -= 2.5;
        this.#point.set(STALL.x - 0.3, 3, STALL.z + 3.4);
        this.#effects.puff('belch', this.#point, 8, -1.5);
        this.cb('onImpact', { kind: 'burp' });
      });
    });
    return 4500;
  }

  override get sights() {
    // Undefined outside play, and in play while nobody's turn is marked.
    return { thrower: this.#mode === 'play' ? this.#heroes.find(({ active }) => active) : undefined };
  }

  /**
   * Imported only when called, so the pictures' code isn't loaded with the scene.
   */
  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { badges: this.#badges, beastie: this.#beastie, heroes: this.#heroes };
  }

  protected animate(dt: number): void {
    const { t } = this;
    const beastie = this.#beastie;
    const playing = this.#mode === 'play' || this.#mode === 'lobby';
    // After a win or loss the heroes have left their places for the ending, and lining them up
    // would call them back.
    if (playing && this.camera.shape < NARROW !== this.#narrow) this.#lineUp();
    beastie.update(t, dt);
    // Done now and not left to the drawing, so that what follows the beastie below can read this
    // frame's pose.
    beastie.updateMatrixWorld();
    this.#shade?.position.set(beastie.position.x, 0.03, beastie.position.z);
    this.#shade?.scale.setScalar(beastie.shape.size);
    this.#puffAway(dt);
    for (const hero of this.#heroes) hero.show(t, dt);
    this.#badges.update(t, dt, beastie);
    this.#plasters.update(t, dt, (position) => this.#dial.width(position));
    this.#dial.update(t, dt);
    // In a narrow picture the heroes stand there, and the same bar is above.
    this.#bar.update(dt, this.#mode === 'play' && beastie.act !== 'flop', beastie.cross);
    // Can only hide the bar; whether it shows at all is settled by the update above.
    this.#bar.sprite.visible &&= !this.#narrow;
    this.#notice.update(t, dt);
    this.#stall.update(dt);
    this.#shield.update(dt);
    this.#daylight.update(dt);
    this.#effects.update(dt);
    this.#winStars.update(t, dt);
    this.#aim();
  }

  /** Steam from a cross head, wind from a full belly, air from a leak. */
  #puffAway(dt: number): void {
    // The act picks the kind of puff. While it deflates, air leaks until DEFLATED_S; after that
    // confetti rains and hearts rise.
    const { act, actS, shape, size, jelly, position } = this.#beastie;
    if (act === 'none' && jelly.rage.value > 0.5 && happens(2.2, dt)) {
      // Shifts the scratch vector itself, which the next line then reads as #point.
      this.#overBeastie(0).x += randomAround(1.5);
      this.#effects.puff('steam', this.#point, 1);
    } else if (act === 'belch' && shape.gape > 0.5) {
      this.#point.set(position.x, 2.4, position.z + 0.5 * size.z + 0.6);
      this.#effects.puff('belch', this.#point, 1, randomAround(7));
      this.camera.jolt(0.12);
    } else if (act === 'deflate') {
      if (actS < DEFLATED_S && happens(30, dt)) this.#effects.puff('knock', this.#overBeastie(-0.4), 1);
      else if (actS > DEFLATED_S) {
        if (happens(16, dt)) this.#effects.confetti.rain(this.#point.set(0, 7.5, 5), 8, 3);
        if (happens(4, dt)) this.#effects.burst('heart', this.#overBeastie(0.2), 1, HEARTS);
      }
    }
  }

  #aim(): void {
    const { camera, t } = this;
    // A cut outranks the resting place of the mode. Once its time is up it is dropped, and the
    // lines below take over again.
    if (this.#shot && t < this.#shot.until) {
      this.#shot.aim();
      return;
    }
    this.#shot = null;
    // The sway is slow: sin(0.22 * t) takes about 29 s to go there and back, and the one after a
    // win about 21 s.
    if (this.#mode === 'lobby') camera.from(1.2 * Math.sin(0.22 * t), 5.6, 18.6).towards(0, 2.9, 0);
    else if (this.#mode === 'won') camera.from(1.2 * Math.sin(0.3 * t), 3.8, 17.4).towards(0, 2.65, 6, 33);
    else if (this.#mode === 'lost') camera.from(2.5, 5.4, 21).towards(3.3, 2.8, 0, 45);
    else if (this.#narrow) camera.from(0, 9, 25).towards(0, 2.1, 0, camera.upright ? 30.5 : 35);
    else camera.from(0, 5.6, 18.6).towards(0, 2.9, 0);
  }

  /**
   * There is room for one cut, so a new one replaces a cut still running.
   */
  #cut(seconds: number, aim: () => void): void {
    this.#shot = { until: this.t + seconds, aim };
  }

  /**
   * Returns the scratch vector, so the place must be used before anything else writes to #point.
   */
  #overBeastie(more: number): Vector3 {
    const { position, top } = this.#beastie;
    return this.#point.set(position.x, top + more, position.z + 0.5);
  }

  /** Has a hero do something, and answers the place over that head. */
  #over(seat: number, act: string, seconds: number): Vector3 | null {
    const hero = this.#heroes[seat];
    if (!hero) return null;
    hero.act(act, seconds);
    // A copy, so the place stays put while the hero moves on and things are still flying from it.
    return hero.position.clone().setY(3.3);
  }

  /**
   * Leaves the clock running, unlike #reset: calls already waiting still come.
   */
  #end(mode: Mode): void {
    this.#mode = mode;
    this.#shield.raised = false;
    this.#beastie.stunned = false;
    this.setActive(-1);
    this.#badges.show([]);
    this.#plasters.show([], []);
    this.#dial.show(
      () => 'plain',
      () => false,
    );
  }

  /** In an arc, at both sides of what is left of the beastie. */
  #partyAt(seat: number): Vector3 {
    // The inner places go to the seats in the middle. With 4 heroes left is 2 and the step 1.6, so
    // x runs -3.5, -1.9, 1.9, 3.5. With 8 the step shrinks to 1, which keeps the outermost at 4.9.
    // The squared term brings the outer ones a little nearer the camera.
    const left = Math.ceil(this.#heroes.length / 2);
    const place = seat < left ? left - 1 - seat : seat - left;
    const away = 1.9 + place * Math.min(1.6, 3 / Math.max(1, left - 1));
    return new Vector3(seat < left ? -away : away, 0, 5 + 0.06 * away * away);
  }

  #cast(villagers: readonly Villager[]): void {
    const model = this.#stage.models.get('villager');
    // Hides the whole pool first, so nobody from a larger cast stays behind.
    for (const hero of this.#pool) hero.visible = false;
    const crew = model ? villagers.slice(0, MOST_HEROES) : [];
    this.#heroes = crew.flatMap(({ name, color, role }, seat) => {
      if (!model) return [];
      // A seat's hero is built once; enter then gives it the new name, colour and role.
      const hero = (this.#pool[seat] ??= new Hero(model, this.#stage.models, seat));
      if (!hero.parent) this.world.add(hero);
      hero.visible = true;
      hero.active = false;
      hero.enter(name, color, role);
      return [hero];
    });
    // Only now, since the places depend on how many heroes there are.
    this.#lineUp();
  }

  #lineUp(): void {
    // Remembered because animate compares it each frame and calls this again only when it flips.
    this.#narrow = this.camera.shape < NARROW;
    this.#notice.moveTo(this.#narrow ? 'narrow' : 'wide');
    const place = this.#narrow ? standBefore : standAt;
    this.#dial.size = this.#narrow ? 1.45 : 1;
    for (const [seat, hero] of this.#heroes.entries()) {
      hero.liveAt(place(seat, this.#heroes.length));
      hero.tagged = !this.#narrow && this.#heroes.length <= MOST_TAGS;
    }
  }

  /**
   * Brings the scene to a bare start without touching the heroes, whom #cast sees to next. Where
   * show or a target is followed by settle, the part jumps there and nothing of the old battle is
   * seen fading.
   */
  #reset(mode: Mode): void {
    this.clock.clear();
    this.#mode = mode;
    this.#shot = null;
    this.camera.shake = 0;
    this.#beastie.reset();
    this.#stall.flat = 0;
    this.#stall.settle();
    this.#shield.settle();
    this.#daylight.duskT = 0;
    this.#effects.sweepUp();
    this.#plasters.show([], []);
    this.#plasters.settle();
    this.#badges.show([]);
    this.#winStars.hide();
  }
}

/**
 * The promise gives the scene once openScene has its stage ready; a missing beastie model makes
 * the constructor throw.
 */
export const createBeastie = (mount: HTMLElement, options: SceneOptions<BeastieCalls> = {}): Promise<BeastieScene> =>
  openScene(mount, options, SETTING, (stage) => new BeastieScene(stage));
