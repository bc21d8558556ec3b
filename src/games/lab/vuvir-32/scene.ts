/*
 * Shows the harbour game in 3D: boats come in as scores fall, then tie up, drift or run aground,
 * while lamps, gulls and the master react. Setters put the whole harbour into a standing at once;
 * moments start moves and answer their length, so that a caller can wait for them. What comes
 * later within a moment is queued on the clock, and a reset clears that queue. `animate` moves
 * everything on and picks the camera's view last, from the mode, the close-up and the shape of the
 * screen.
 */
import { Vector3 } from 'three';
import { range } from '../../../common/numbers';
import { Confetti } from '../../scene/confetti';
import { luck, randomIn } from '../../scene/easing';
import { RisingFigures } from '../../scene/figures';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { LightBeam } from '../../scene/glow';
import { Effects } from '../../scene/sea/effects';
import { POINTS } from './berths';
import { Bay } from './scene/bay';
import { Boat } from './scene/boat';
import { Gulls } from './scene/gulls';
import { Harbourmaster } from './scene/harbourmaster';
import { Lamps } from './scene/lamps';
import {
  ADRIFT,
  ARRIVAL,
  ARRIVAL_HEADING,
  AT_ANCHOR,
  BASIN,
  DECK_Y,
  ENTRANCE,
  GOLD_POSTS,
  HAZE,
  lanePoint,
  mooringHeading,
  POSTS,
  progress,
  quayPoint,
  STRANDED,
} from './scene/layout';
import { evening, quay, sundown } from './scene/quay';
import { Water } from './scene/water';
import type { Berth, Mooring } from './state';
import { COLORS, RESULT_COLOR } from './view';

/**
 * For each sound or sign, the arguments that its listener gets.
 */
type HarbourCalls = {
  onBell: [tide: number];
  onChug: [seat: number];
  onLights: [berths: readonly number[]];
  onAnchor: [seat: number];
  onSplash: [seat: number];
  onRope: [seat: number];
  onTie: [seat: number, result: Berth];
  onHorn: [result: Berth];
  onGull: [seat: number];
  onScrape: [seat: number];
  onStamp: [stamp: number];
  onFirework: [];
};

/** How a boat stands: at rest with a result, or under way with so much of the Tide left. */
type Standing = Mooring | { left: number };

const SKY_PICTURE = 'backdrop.webp';
const SETTING: Setting = {
  base: './vuvir-32-assets/',
  models: ['tugboat', 'skipper', 'harbourmaster', 'lanternpost'],
  pictures: [SKY_PICTURE],
  exposure: 1,
  haze: HAZE,
  fog: { near: 45, far: 125 },
  lens: { fov: 46, near: 0.1, far: 400, rate: 2.2, minAspect: 1.7, minUprightAspect: 1.05 },
};
const LOBBY_TIDE = 32;
const INSET = 1.3;
/**
 * The room between boats at one berth. Together with INSET it puts them 1.3, 3.5 and 5.7 inside
 * the edge of the basin.
 */
const RAFT = 2.2;
/** What a mooring takes after the boat has come alongside. */
const TIE_S: Partial<Record<Berth, number>> = { gold: 2, silver: 1.5, bronze: 1 };
const STAMP_GAP_S = 0.75;
const FIREWORKS = ['#ffd05a', '#ff7a62', '#fff0cf', '#7cc8ff', '#ff86b8'];
/** So much wider than high, as on a phone on its side, a room shows the basin alone. */
const LOW_ROOM = 2.6;
/** Beside the score pad the quay stands higher, clear of the little board. */
const NARROW = 1.45;
const WARM = '#ffe2b0';
const BESIDE_LAMPS = 4;

/**
 * Seats beyond the list start again at its beginning: with four spots, seat 5 takes the second.
 * The list must not be empty.
 */
const spotOf = <Spot>(spots: readonly Spot[], seat: number): Spot => spots[seat % spots.length] as Spot;

/** An evening harbour: a boat for each player, a lamp for each good berth, and a master who sees everything. */
export class HarbourScene extends GameScene<HarbourCalls> {
  readonly #models: Stage<HarbourCalls>['models'];
  readonly #effects: Effects;
  readonly #confetti = new Confetti(160, { colors: FIREWORKS, size: { width: 0.12, height: 0.2 } });
  readonly #figures = new RisingFigures(4);
  readonly #water = new Water();
  readonly #bay = new Bay();
  readonly #lamps: Lamps;
  readonly #gulls = new Gulls();
  readonly #master: Harbourmaster;
  readonly #beam = new LightBeam(WARM, { lamp: 0.3, spot: 2.4 });
  /**
   * A boat's place in this list is its seat. `#launch` keeps that true by adding and removing at
   * the end.
   */
  #boats: Boat[] = [];
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /** Where the camera looks for a while, instead of at the whole harbour. */
  #closeUp: { from: Vector3; to: Vector3; fov: number } | null = null;
  /**
   * Seconds left of the close-up, counted down in `#aim`.
   */
  #closeUpS = 0;
  #fireworkS = 0;

  constructor(stage: Stage<HarbourCalls>) {
    super(stage);
    const { models, pictures, options } = stage;
    const light = !!options.light;
    this.#models = models;
    this.#effects = new Effects(light);
    this.#effects.puffs.daylight.set('#ffd9c4');
    this.#lamps = new Lamps(models.get('lanternpost'), light);
    this.#master = new Harbourmaster(models.get('harbourmaster'));
    const sky = pictures.get(SKY_PICTURE);
    if (sky) this.world.add(sundown(sky));
    this.#beam.visible = false;
    this.#beam.strength.value = 0.16;
    this.world.add(...evening(), this.#water, quay(), this.#bay, this.#lamps, this.#gulls, this.#master);
    this.world.add(this.#effects, this.#confetti, this.#figures, this.#beam);
    // Comes last, since the lobby needs the bay, the lamps and the master made above.
    this.lobby();
  }

  override get sights() {
    return { boat: this.#boats.find(({ active, visible }) => active && visible) };
  }

  // ---- Setters ----

  lobby(): void {
    this.#launch(COLORS.length);
    this.#reset('lobby');
    for (const boat of this.#boats) {
      const [x, z, heading] = spotOf(AT_ANCHOR, boat.seat);
      boat.place('anchor', x, z, heading);
    }
    this.#bay.show(LOBBY_TIDE);
    for (const berth of GOLD_POSTS) this.#post(berth, (post) => (post.lit = 0.6));
    this.#master.act('wave');
  }

  play(players: number): void {
    this.#launch(players);
    this.#reset('play');
    this.#bay.show(null);
    // Boats start hidden, and `newTide` places each one as its visit begins.
    for (const boat of this.#boats) boat.hide();
  }

  /** The harbour as a state has it, with nothing moving and nothing heard. `order` is the round's. */
  restore(
    tide: number,
    active: number,
    boats: readonly (Standing | null)[],
    lit: readonly number[],
    order: readonly number[] = [...boats.keys()],
  ): void {
    // Goes through the reset, which drops the steps still queued. Otherwise an undone dart could
    // throw its rope or sound its scrape after the harbour had gone back.
    this.play(boats.length);
    this.#bay.show(tide);
    // At one berth the earlier boat gets the inner place, so boats must be placed in the order in
    // which they came.
    for (const seat of order) {
      const boat = this.#boats[seat];
      const standing = boats[seat];
      // A seat with null has nothing to show yet and stays hidden.
      if (!boat || !standing) continue;
      boat.active = boat.seat === active;
      if ('result' in standing) this.#rest(boat, standing);
      else {
        const share = progress(standing.left, tide);
        const { x, z } = lanePoint(share);
        boat.place('sail', x, z, share === 1 ? 0.06 : ARRIVAL_HEADING);
      }
    }
    this.#lamps.light(lit);
    // No time passes here: this sets the view that suits the new standing, and the snap then takes
    // it at once.
    this.#aim(this.t, 0);
    this.camera.snap();
  }

  // ---- Moments: each answers its length in ms ----

  clearRound(): number {
    const afloat = this.#boats.filter((boat) => boat.afloat);
    for (const boat of afloat) boat.sink();
    // The posts are left alone, as those of the next round may be lit already. Without a boat
    // afloat there is nothing to wait for.
    for (const slot of this.#lamps.bronze) slot.show(null);
    this.#gulls.leave();
    return afloat.length ? 1000 : 0;
  }

  newTide(tide: number, seat: number): number {
    this.#mode = 'play';
    this.#closeUp = null;
    // The seats of a round share a Tide, so the bell rings for the first of them. This has to be
    // asked before the bay is dealt the new one.
    const changed = tide !== this.#bay.tide;
    if (changed) {
      this.#bay.deal(tide);
      this.cb('onBell', tide);
    }
    const boat = this.#call(seat);
    if (!boat) return changed ? 1100 : 0;
    this.#gulls.leave(boat);
    boat.place('sail', ENTRANCE.x, ENTRANCE.z, 0);
    boat.arrive();
    // 1.7 s under way fits into the 1800 ms answered below.
    boat.go(ARRIVAL.x, ARRIVAL.z, { heading: ARRIVAL_HEADING, seconds: 1.7 });
    this.#master.act('look', 1.8);
    return 1800;
  }

  lights(berths: readonly number[]): number {
    // Nothing newly lit means no sound and no wait.
    if (!this.#lamps.light(berths)) return 0;
    this.cb('onLights', berths);
    return 600;
  }

  /** `left` is null while the sum is hidden: the boat would give it away. */
  sail(seat: number, left: number | null, tide: number): number {
    const boat = this.#boats[seat];
    if (!boat) return 0;
    this.cb('onChug', seat);
    // With the sum hidden the boat puffs where it is, for 700 ms.
    if (left === null) {
      boat.steam(1.2);
      return 700;
    }
    boat.steam(0.8);
    // 0 is the start of the lane, with the full Tide left, and 1 its end.
    const share = progress(left, tide);
    const { x, z } = lanePoint(share);
    // A side step of its own for each score.
    const aside = 1.1 * (1 - share) * Math.sin(1.7 * left);
    // The side step is scaled by the way still to go, so it shrinks to 0 at the end of the lane,
    // where the boat gets a fixed heading. Before that the heading is left to `go`.
    const heading = share === 1 ? 0.06 : undefined;
    const seconds = boat.go(x + aside, z, { heading, seconds: Math.min(1.4, 1 + 0.3 * share) });
    // Even a short hop is given 600 ms.
    return Math.round(Math.max(seconds, 0.6) * 1000);
  }

  dropAnchor(seat: number): number {
    const boat = this.#boats[seat];
    if (!boat) return 0;
    boat.stop();
    boat.skipper.act('pump', 1);
    this.cb('onAnchor', seat);
    this.later(0.35, () => {
      this.#effects.splash(boat.bow, 1.1);
      this.cb('onSplash', seat);
    });
    return 900;
  }

  finish(seat: number, result: Berth, berth: number): number {
    const boat = this.#call(seat);
    if (!boat) return 0;
    if (result === 'aground') return this.#runAground(boat);
    if (result === 'open') return this.#drift(boat);
    return this.#moor(boat, result, berth);
  }

  celebrate(winner: number, stamps: number): number {
    this.#mode = 'final';
    // A close-up goes before the view of the winner, so one left from the last berth has to go.
    this.#closeUp = null;
    for (const post of this.#lamps.posts.values()) post.set(true);
    this.#call(winner);
    // Three stamps begin at 1, 1.75 and 2.5 s. The spark, the jolt and the sound follow 0.28 s
    // after each.
    const stamping = range(0, stamps - 1).map((stamp) => 1 + STAMP_GAP_S * stamp);
    this.#master.stamp(stamping);
    // For three stamps this view lasts 3.45 s, just until the master starts to cheer below. After
    // that the camera turns to the winner.
    if (stamps) this.#look(new Vector3(0, 3.4, 5.6), new Vector3(0, 2, 0.5), 40, 1.2 + STAMP_GAP_S * stamps);
    for (const [stamp, at] of stamping.entries()) {
      this.later(at + 0.28, () => {
        this.camera.jolt(0.05);
        this.#effects.spark({ ...SPARKS, speed: 1.5, lifeS: 0.6 }, 24, this.#master.pad);
        this.cb('onStamp', stamp);
      });
    }
    this.later(1.2 + STAMP_GAP_S * stamps, () => this.#master.cheer(Number.POSITIVE_INFINITY));
    this.#fireworkS = 0.4;
    const boat = this.#boats[winner];
    if (boat) {
      // `#aim` finds the winner's boat by this flag.
      boat.party = true;
      boat.skipper.cheer();
      this.later(0.6, () => this.#confetti.rain(boat.position.clone().setY(4), 2.4, 70));
    }
    // 4850 ms with three stamps, 2600 without any.
    return Math.round((2.6 + STAMP_GAP_S * stamps) * 1000);
  }

  // ---- How a visit ends ----

  #moor(boat: Boat, result: Berth, berth: number): number {
    // The spot depends on the boats already at this berth. Setting `mooring` right below, and not
    // on arrival, claims it, so that the next boat counts this one.
    const spot = this.#mooringFor(boat, result, berth);
    boat.state = 'moor';
    boat.mooring = spot.key;
    // Seconds for the trip, from which the steps below are timed: a bronze lamp at 60 % of the
    // way, the rope just after arrival and the knot 0.6 s after it.
    const takes = boat.go(spot.at.x, spot.at.z, { heading: spot.heading });
    if (result === 'bronze') this.later(0.6 * takes, () => this.#lamps.bronze[spot.slot]?.show(berth, true));
    this.later(takes + 0.05, () => {
      boat.throwRope(spot.rope);
      this.cb('onRope', boat.seat);
    });
    this.later(takes + 0.6, () => this.#tie(boat, result, berth));
    if (result === 'gold') {
      this.later(takes, () => this.#master.cheer(2.6));
      this.later(0.6 * takes, () => {
        // Puts the camera on the side of the quay where the berth lies. An angle of 0 keeps it in
        // the middle.
        const side = Math.sign(spot.angle);
        const [height, fov] = this.camera.shape < NARROW ? [1.6, 33] : [2, 42];
        this.#look(new Vector3(4.2 * side, 4, 6), new Vector3(1.9 * side, height, -2), fov, 3.4);
      });
      this.later(takes + 0.7, () =>
        this.#confetti.cannon(spot.rope, new Vector3(0, 1, 0), 40, { speed: 7, spread: 1 }),
      );
    } else this.#master.act(result === 'silver' ? 'wave' : 'clap', result === 'silver' ? takes + 2 : 1.6);
    // A trip of 2 s makes 4000 ms for gold, 3500 for silver and 3000 for bronze. The knot comes at
    // 2.6 s, so there is time left to see it.
    return Math.round((takes + (TIE_S[result] ?? 1)) * 1000);
  }

  #tie(boat: Boat, result: Berth, berth: number): void {
    const noble = result !== 'bronze';
    // Bronze has no post to light: its lamp at the bollard came on under way, and it gets no horn.
    if (noble) {
      this.#post(berth, (post) => {
        post.set(true);
        post.flare = result === 'gold' ? 1.4 : 0.8;
        const sparks = { ...SPARKS, color: post.color };
        this.#effects.spark(sparks, result === 'gold' ? 46 : 24, post.lantern);
      });
    }
    this.cb('onTie', boat.seat, result);
    if (noble) this.cb('onHorn', result);
    boat.whistle(result === 'gold' ? 10 : 5);
    if (result === 'gold') boat.skipper.cheer();
    else boat.skipper.act(noble ? 'wave' : 'clap', 2.4);
    this.#score(boat, result);
  }

  #runAground(boat: Boat): number {
    const [x, z, heading] = spotOf(STRANDED, boat.seat);
    boat.state = 'sail';
    boat.go(x, z, { heading, seconds: 1.5 });
    // Three quarters of the 1.5 s trip, so the boat strikes while it is still moving. Until then
    // it counts as sailing.
    this.later(1.125, () => {
      boat.state = 'aground';
      boat.heel();
      this.camera.jolt(0.16);
      this.#effects.puff(SAND, 26, boat.position);
      boat.skipper.goOverboard((at) => this.#effects.splash(at, 0.9));
      this.cb('onScrape', boat.seat);
      this.#score(boat, 'aground');
    });
    this.#master.act('slump', 3.7);
    const fov = this.camera.upright ? 50 : 42;
    // This view would hold until 3.4 s, past the 2800 ms answered. The next visit or the final
    // cuts it short.
    this.later(0.5, () => this.#look(new Vector3(-2.6, 3, -7.6), new Vector3(-2.7, 1.7, -15), fov, 2.9));
    return 2800;
  }

  #drift(boat: Boat): number {
    const [x, z] = spotOf(ADRIFT, boat.seat);
    boat.state = 'open';
    // Odd and even seats turn opposite ways. `#rest` uses the same headings, so a restored boat
    // lies as it did.
    boat.go(x, z, { heading: boat.seat % 2 ? -1.2 : 1.2, seconds: 2 });
    boat.skipper.act('slump');
    this.#master.act('look', 2.2);
    this.later(0.4, () => {
      this.#gulls.visit(boat);
      this.cb('onGull', boat.seat);
    });
    // Built from the place where the boat will end up, as it is still on its way when the view
    // changes.
    this.later(0.6, () => this.#look(new Vector3(0.7 * x, 3.7, z + 8), new Vector3(x, 2.2, z), 40, 2.2));
    this.later(1.4, () => this.#score(boat, 'open'));
    return 2600;
  }

  #score(boat: Boat, result: Berth): void {
    boat.skipper.face(this.camera.position);
    const points = POINTS[result];
    // A copy, since `setY` on the position itself would lift the boat.
    const at = boat.position.clone().setY(2);
    this.#figures.rise(points ? `+${points}` : '0', at, {
      color: RESULT_COLOR[result],
      size: 1.5,
      seconds: 1.7,
      by: 1,
    });
  }

  /** The same, at once. */
  #rest(boat: Boat, { result, berth }: Mooring): void {
    // Uses the same spots that the moves above head for, but calls no listener and lets no points
    // rise.
    if (result === 'aground') {
      const [x, z, heading] = spotOf(STRANDED, boat.seat);
      boat.place('aground', x, z, heading);
      boat.skipper.swim();
    } else if (result === 'open') {
      const [x, z] = spotOf(ADRIFT, boat.seat);
      boat.place('open', x, z, boat.seat % 2 ? -1.2 : 1.2);
    } else {
      const spot = this.#mooringFor(boat, result, berth);
      boat.place('moor', spot.at.x, spot.at.z, spot.heading);
      boat.mooring = spot.key;
      boat.tieUp(spot.rope);
      if (result === 'bronze') this.#lamps.bronze[spot.slot]?.show(berth);
    }
  }

  /** Boats at one berth lie side by side, outwards from the quay. */
  #mooringFor(boat: Boat, result: Berth, berth: number) {
    const slot = this.#lamps.slotFor(berth);
    const bollard = this.#lamps.bronze[slot]?.angle ?? 0;
    // Bronze passes over the posts and takes the bollard of its slot. Two bronze berths with one
    // slot therefore share a key and lie side by side.
    const named = result === 'bronze' ? undefined : POSTS.get(berth);
    const angle = named?.mooring ?? bollard;
    const key = named ? `berth ${berth}` : `bollard ${slot}`;
    // The boat itself is not counted, so the first at a berth gets 0. The third gets 2 and lies
    // 4.4 further in than the first.
    const raft = this.#boats.filter((other) => other !== boat && other.mooring === key).length;
    return {
      key,
      slot,
      angle,
      at: quayPoint(angle, BASIN.radius - INSET - RAFT * raft),
      heading: mooringHeading(angle),
      rope: quayPoint(named?.post ?? bollard, BASIN.radius + 0.4, DECK_Y + 0.45),
    };
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { boats: this.#boats, effects: this.#effects, master: this.#master };
  }

  // ---- Every frame ----

  protected animate(dt: number): void {
    const { t } = this;
    this.#water.update(t);
    this.#bay.update(t, dt);
    this.#lamps.update(t, dt, this.#mode === 'final');
    for (const boat of this.#boats) boat.update(t, dt);
    this.#gulls.update(t, dt);
    // Looked up after the boats have moved, so that the master and the beam follow this frame's
    // place and not the last one's.
    const active = this.#boats.find((boat) => boat.active && boat.visible);
    // In the final no boat is passed on, just the usual place of the camera.
    this.#master.watch(this.#mode === 'final' ? null : (active?.position ?? null), EYE);
    this.#master.update(t, dt);
    this.#shine(active);
    // The mode is tested first, so the countdown runs in the final alone. `#firework` then sets
    // the wait for the next one.
    if (this.#mode === 'final' && (this.#fireworkS -= dt) <= 0) this.#firework();
    this.#effects.update(dt);
    this.#confetti.step(dt);
    this.#figures.update(dt);
    this.#aim(t, dt);
  }

  #shine(boat: Boat | undefined): void {
    this.#beam.visible = this.#mode === 'final' && !!boat;
    if (!boat) return;
    const { x, z } = boat.position;
    // SKY is one shared vector, written anew here to spare a new one per frame.
    this.#beam.aim(SKY.set(0.6 * x, 14, z - 3), boat.position);
  }

  #firework(): void {
    const pick = () => FIREWORKS[Math.floor(luck() * FIREWORKS.length)] ?? WARM;
    this.#effects.firework(new Vector3(randomIn(-9, 9), randomIn(7, 11), randomIn(-30, -22)), pick(), pick());
    this.#fireworkS = randomIn(0.7, 1.3);
    this.cb('onFirework');
  }

  #look(from: Vector3, to: Vector3, fov: number, seconds: number): void {
    this.#closeUp = { from, to, fov };
    this.#closeUpS = seconds;
  }

  #aim(t: number, dt: number): void {
    // Runs on in every frame. Once the time is up, the close-up gives way to the views further
    // down, which are tried in order, the winner's first.
    this.#closeUpS -= dt;
    if (this.#closeUpS <= 0) this.#closeUp = null;
    const { camera } = this;
    const low = camera.shape > LOW_ROOM;
    // False outside the final, so `party` plays no part during a game.
    const winner = this.#mode === 'final' && this.#boats.find(({ party }) => party);
    if (this.#closeUp) {
      const { from, to, fov } = this.#closeUp;
      camera.from(from.x, from.y, from.z).towards(to.x, to.y, to.z, fov);
    } else if (winner) {
      const { x, z } = winner.position;
      // Past the lamps in the quay's middle, which would stand before a boat at their berths.
      const aside = Math.abs(x) < BESIDE_LAMPS ? 1.3 : 0.3;
      // On an upright screen, whoever swims beside the boat would be outside the picture.
      const overboard = camera.upright && winner.state === 'aground';
      // Added to the camera and to its target alike, so the picture moves sideways without
      // turning.
      const right = overboard ? 0.8 : 0;
      camera.from(aside * x + right, 4.5, z + 8.7).towards(x + right, 2, z, low ? 30 : overboard ? 46 : 38);
    } else if (low) camera.from(0, 6.6, 8.4).towards(0, 0.3, -9, 36);
    else if (camera.upright) camera.from(0, 10, 11.5).towards(0, 1.6, -8.5, 42);
    else if (this.#mode === 'lobby') {
      // A slow sway by 1 to either side, with the target following by 0.4.
      camera.from(Math.sin(0.15 * t), 6, 7).towards(0.4 * Math.sin(0.15 * t), 0.2, -10);
    } else if (camera.shape < NARROW) camera.from(0, 6.8, 4.5).towards(0, -0.9, -9.2, 46);
    else camera.from(0, 6.1, 6).towards(0, -0.2, -9.8, 45);
  }

  #post(berth: number, change: (post: NonNullable<ReturnType<Lamps['posts']['get']>>) => void): void {
    // A berth without a post is passed over.
    const post = this.#lamps.posts.get(berth);
    if (post) change(post);
  }

  /** Puts the light on one boat. */
  #call(seat: number): Boat | undefined {
    // Takes the light from the others too, so at most one boat is active. An unknown seat leaves
    // none.
    for (const boat of this.#boats) boat.active = boat.seat === seat;
    return this.#boats[seat];
  }

  #launch(count: number): void {
    // `splice` cuts the list down to `count` and hands over what was cut. The rope was added to
    // the world beside its boat, not within it, so it is thrown away separately.
    for (const boat of this.#boats.splice(count)) {
      discard(boat);
      discard(boat.rope);
    }
    // Adds just the seats that are missing. Boats that were there already are used again.
    for (const seat of range(this.#boats.length, count - 1)) {
      const boat = new Boat(seat, spotOf(COLORS, seat), this.#models, this.clock, this.#effects);
      this.#boats.push(boat);
      this.world.add(boat, boat.rope);
    }
  }

  #reset(mode: 'lobby' | 'play'): void {
    // Drops the steps queued with `later`, which would otherwise act on the new harbour.
    this.clock.clear();
    this.#mode = mode;
    this.#closeUp = null;
    this.camera.shake = 0;
    // `lights` answers 0 for lamps that burn already, so they have to be dark for the next Tide to
    // light them.
    this.#lamps.putOut();
    this.#gulls.leave();
    this.#effects.sweepUp();
    this.#confetti.removeAll();
    this.#figures.sweepUp();
    this.#master.act('idle');
    for (const boat of this.#boats) boat.active = false;
  }
}

/**
 * Declared below the class but read inside its methods, which run once the module has loaded. The
 * same goes for the constants that follow.
 */
const SAND = {
  color: 0xf0cd8e,
  speed: 2.4,
  size: 0.55,
  lifeS: 1.2,
  spread: 1,
  growth: 1.4,
  gravity: 3,
  opacity: 0.85,
  up: 1.4,
};
const SPARKS = {
  color: '#ffcf5a',
  color2: '#fff3d6',
  speed: 2.6,
  upSpeed: 1.6,
  lifeS: 1.2,
  size: 0.15,
  gravity: -3.2,
  drag: 1.2,
};
const SKY = new Vector3();
/** Where the camera usually is. */
const EYE = new Vector3(0, 6, 6.8);

/**
 * The scene is made in the callback, which gets the stage with the models and pictures that
 * SETTING names.
 */
export const createHarbour = (mount: HTMLElement, options: SceneOptions<HarbourCalls> = {}): Promise<HarbourScene> =>
  openScene(mount, options, SETTING, (stage: Stage<HarbourCalls>) => new HarbourScene(stage));
