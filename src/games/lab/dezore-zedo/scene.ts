/*
 * Plays out a party game around a balloon in three.js: a crew pumps it up, leaks and patches
 * change its air, cards and votes are shown, and it ends in a launch or a collapse. Public methods
 * are cues; those that return a number give a length in milliseconds and run on through timers.
 * Timers tagged MOMENT belong to the cue on show and are dropped when #reset prepares the next.
 * The running total and target drive both balloon and dial. Each frame, animate moves the ship
 * first, then what depends on it, and aims the camera last, by the current mode.
 */
import { CylinderGeometry, MeshLambertMaterial, type Object3D, Vector3 } from 'three';
import { range } from '../../../common/numbers';
import { Confetti } from '../../scene/confetti';
import { happens, randomAround } from '../../scene/easing';
import { RisingFigures } from '../../scene/figures';
import { fly } from '../../scene/flights';
import { discard, GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { card, heavyText, Painting, tex } from '../../scene/painting';
import { PiecePool } from '../../scene/pieces';
import { type PuffKind, PuffPool } from '../../scene/puffs';
import { fit, placed } from '../../scene/shapes';
import { CARD_PX, type Card, paintCard } from './scene/cards';
import { Dial } from './scene/dial';
import { Kid } from './scene/kid';
import { CHAIR, COLOURS, crewLine, PUMP, SHIP_Z } from './scene/layout';
import { HAZE, meadow } from './scene/meadow';
import { Pump } from './scene/pump';
import { LEAKS, Ship } from './scene/ship';
import type { Counts, ReviewRow } from './state';

/**
 * The arguments each callback passes on. Only onResult carries one: the seat that sits out, or
 * null when nobody does.
 */
type ShipCalls = {
  onPump: [];
  onInflate: [];
  onLeak: [];
  onPatch: [];
  onThud: [];
  onCard: [];
  onBallot: [];
  onResult: [out: number | null];
  onLaunch: [];
  onRaspberry: [];
  onReveal: [];
};

/**
 * Votes for players are counted by seat and votes for nobody apart from them. A null out means
 * that no seat was chosen.
 */
interface VoteResult {
  counts: Counts;
  nobody: number;
  out: number | null;
  last: boolean;
}

/**
 * Read only by #aim, to choose the shot. Since restore sets 'play' itself, a caller that wants
 * another mode must set it after restoring, as lobby does.
 */
type Mode = 'lobby' | 'play' | 'deal' | 'cards' | 'launch' | 'fizzle' | 'reveal';

/**
 * Of these models only crewkid is required: the constructor throws without it, and hands the
 * others on even when they are undefined.
 */
const SETTING: Setting = {
  base: './dezore-zedo-assets/',
  models: ['crewkid', 'gondola', 'sandbag', 'footpump', 'deckchair', 'puffdial'],
  pictures: [],
  exposure: 1.08,
  haze: HAZE,
  fog: { near: 40, far: 130 },
  lens: { fov: 50, near: 0.3, far: 300, rate: 2.4, minAspect: 1.25 },
};
/** At the balloon's skin, out of which they pop. */
const CORK = { speed: 5, up: 3, gravity: 12, lifeS: 3 };
const AIR: PuffKind = { color: '#ffffff', speed: 1.6, lifeS: 0.8, size: 0.5, growth: 2, gravity: -0.6, opacity: 0.85 };
const DUST: PuffKind = { color: '#e9dfb8', speed: 1.8, lifeS: 0.7, size: 0.6, opacity: 0.6 };
/** Where two Fizzlers own up: between the groups and a little behind, so that nobody's name hides another. */
const OWNING_UP = [new Vector3(-0.95, 0, 2), new Vector3(0.95, 0, 2)] as const;
/** Its width for its height. */
const LOW_ROOM = 2.6;
const NARROW_ROOM = 1.5;
/** Before the first ballot flies, between two, and from the last one's start until the result. */
const BALLOTS_S = { first: 0.1, next: 0.12, counted: 0.9 };
/** Tags what belongs to the moment on show: the next one drops it. */
const MOMENT = 'moment';
const { max, min, sin, PI } = Math;

/**
 * Scratch vector for positions that are used up at once. The next user overwrites it, so a target
 * that must last for a whole walk or flight gets a new Vector3 instead.
 */
const at = new Vector3();

const PICK: Card = { kind: 'pick' };

/** A balloon with a face, the crew that pumps it up, and no idea which of them lets the air out again. */
export class ShipScene extends GameScene<ShipCalls> {
  readonly #ship: Ship;
  readonly #pump: Pump;
  readonly #dial: Dial;
  readonly #clouds;
  readonly #puffs = new PuffPool(240);
  readonly #confetti = new Confetti(260, { colors: COLOURS, size: { width: 0.16, height: 0.24 } });
  readonly #figures = new RisingFigures(4);
  /**
   * Velocity loses gravity times dt on each step, and a cork that drops below 0.1 has its life set
   * to 0 so that it ends at the grass instead of falling on through it.
   */
  readonly #corks = new PiecePool(
    new CylinderGeometry(0.16, 0.12, 0.3, 10),
    new MeshLambertMaterial({ color: '#c79a5b' }),
    LEAKS.length,
    (cork, dt) => {
      cork.velocity.y -= CORK.gravity * dt;
      if (cork.position.y < 0.1) cork.lifeS = 0;
    },
  );
  readonly #kidModel: Object3D;
  readonly #chair: Object3D | undefined;
  /**
   * Enough for any number of votes: a flight takes 0.75 s and the next one starts 0.12 s later, so
   * about seven are in the air at once and landed ones are used again.
   */
  readonly #ballots = range(1, 14).map(() => card(ballot(), 0.52, true));
  readonly #patches = range(1, 2).map(() => card(plaster(), 1.1));
  readonly #nobodyMap = new Painting(CARD_PX.width, CARD_PX.height);
  readonly #nobody = card(this.#nobodyMap, 1.2, true);
  #kids: Kid[] = [];
  /**
   * The players as JSON, by which setPlayers tells whether the kids have to be built anew.
   */
  #crew = '';
  #mode: Mode = 'lobby';
  /**
   * Written only by setPuffs, which keeps the total at 0 or more and the target at 1 or more, so
   * their quotient is always a finite share.
   */
  #total = 0;
  #target = 360;
  /**
   * Leaks that are blowing now, by index, with the seconds each has left. #blow counts them down
   * and drops those that have run out.
   */
  #hiss: { leak: number; leftS: number }[] = [];
  /**
   * Set once the ship lifts off and cleared by #reset. A reveal doesn't reset, so confetti goes on
   * raining through it.
   */
  #rains = false;
  #forNobody = 0;
  /** Who pumps. */
  #up: number | null = null;

  constructor(stage: Stage<ShipCalls>) {
    super(stage);
    const { models } = stage;
    const kid = models.get('crewkid');
    if (!kid) throw new Error('crewkid model missing');
    this.#kidModel = kid;
    const { objects, clouds } = meadow();
    this.#clouds = clouds;
    this.#ship = new Ship(models.get('gondola'), models.get('sandbag'), (spot) => this.#thud(spot));
    this.#pump = new Pump(models.get('footpump'));
    this.#dial = new Dial(models.get('puffdial'));
    const chair = models.get('deckchair');
    this.#chair = chair && placed(fit(chair, 1.5), CHAIR.at.x, 0, CHAIR.at.z, CHAIR.yaw);
    const { world } = this;
    world.add(...objects, this.#ship, this.#pump, this.#dial, this.#puffs, this.#confetti, this.#figures, this.#corks);
    if (this.#chair) world.add(this.#chair);
    this.#nobody.position.set(0, 3.3, 3.6);
    for (const sprite of [...this.#ballots, ...this.#patches, this.#nobody]) {
      sprite.visible = false;
      world.add(sprite);
    }
    // Has to come last: it builds the kids and poses ship, pump, dial and sprites, all of which
    // must exist by then.
    this.lobby();
  }

  /** Everybody dances round a full balloon. */
  lobby(): void {
    this.setPlayers(COLOURS.slice(0, 5).map((color) => ({ name: '', color })));
    // A target of 1 with 1 puff makes the share exactly 1, a full balloon. Mode, mood and dancing
    // are set after this, because restoring puts all three back to their defaults.
    this.restore({ puffs: 1, target: 1, sits: null, up: null });
    this.#mode = 'lobby';
    this.#ship.look('happy');
    for (const { character } of this.#kids) character.dance = true;
  }

  setPlayers(players: readonly { name: string; color: string }[]): void {
    const crew = JSON.stringify(players);
    // An unchanged crew keeps its kids, along with where they stand and what they hold.
    if (crew === this.#crew) return;
    this.#crew = crew;
    for (const kid of this.#kids) discard(kid);
    const { homes, size } = crewLine(players.length);
    const half = Math.ceil(players.length / 2);
    this.#kids = players.map(({ name, color }, seat) => {
      // Counts outwards from the middle of the line, and every second place gets the flag. With
      // five players half is 3, so seats 0 to 4 have places 2, 1, 0, 0, 1, and seats 1 and 4 are
      // flagged.
      const place = seat < half ? half - 1 - seat : seat - half;
      return new Kid(this.#kidModel, seat, name, color, homes[seat] ?? new Vector3(), size, place % 2 === 1);
    });
    // The pump follows only half of the kids' change in size: kids at 1.2 give a pump at 1.1.
    this.#pump.size(1 + 0.5 * (size - 1));
    this.world.add(...this.#kids);
  }

  /** Straight to a position, with nothing moving and nothing heard. */
  restore({
    puffs,
    target,
    sits,
    up,
  }: {
    puffs: number;
    target: number;
    sits: number | null;
    up: number | null;
  }): void {
    // Without a tag this drops every timer, not just those of the moment, so that no late pump
    // stroke or leak can change the restored position.
    this.clock.clear();
    // Must precede #reset, which marks the kid whose seat equals #up.
    this.#up = up;
    this.#reset();
    this.#mode = 'play';
    this.#hiss = [];
    this.#figures.sweepUp();
    for (const pool of [this.#puffs, this.#confetti, this.#corks]) pool.removeAll();
    // A plaster is hidden by the last step of its tween. That tween has just been dropped, so the
    // sprites are hidden by hand.
    for (const sprite of [...this.#ballots, ...this.#patches]) sprite.visible = false;
    this.#pump.still();
    this.setPuffs(puffs, target);
    this.#ship.settle();
    this.#ship.look('calm');
    this.#dial.needle.rest();
    for (const kid of this.#kids) {
      // Everybody is sent home first, and then the one for the chair or the pump is moved from
      // there. If both seats are the same, the chair wins.
      kid.goHome(true);
      if (kid.seat === sits) kid.sitDown(true);
      else if (kid.seat === up) {
        kid.where = 'pump';
        kid.stand(this.#atPump(), -PI / 2);
        kid.act('keep');
      }
    }
  }

  /** The task: one walks to the pump, and one may have to sit out. */
  callUp({ up, sits }: { up: number | null; sits: number | null }): void {
    // Turning comes before seating: a kid who was at the pump and now sits out is first released
    // from it, then sent to the chair below.
    if (up !== this.#up) this.turn(up);
    for (const kid of this.#kids) {
      if (kid.where === 'chair' && kid.seat !== sits) kid.goHome();
      if (kid.seat === sits && kid.where !== 'chair') kid.sitDown();
    }
    // From there the chair is in sight.
    if (up !== null) this.#mode = 'play';
  }

  /** Back to the darts: cards away. */
  play(): number {
    this.#reset();
    this.#mode = 'play';
    this.#ship.look('calm');
    return 600;
  }

  /**
   * Leaving out the target keeps the current one. With 270 of 360 the ship is filled to 0.75; a
   * total above the target is passed on as a share above 1.
   */
  setPuffs(total: number, target = this.#target): void {
    this.#total = max(0, total);
    this.#target = max(1, target);
    this.#ship.fill(this.#total / this.#target);
    this.#dial.read(this.#total, this.#target);
  }

  /** The next one walks up to the pump, and the last one home. */
  turn(seat: number | null): number {
    // Two kids may walk at once, one home and one to the pump, so the cue lasts as long as the
    // longer walk, in seconds until it is returned.
    let longest = 0;
    this.#up = seat;
    for (const kid of this.#kids) {
      kid.marked = kid.seat === seat;
      if (kid.where === 'pump' && kid.seat !== seat) longest = max(longest, kid.goHome());
      // Only a kid standing in the line is called up, so one who is already at the pump doesn't
      // set out again.
      if (kid.where !== 'line' || kid.seat !== seat) continue;
      // Set before the walk ends, so that #reset and further turns already treat the kid as the
      // one at the pump.
      kid.where = 'pump';
      longest = max(
        longest,
        kid.go(this.#atPump(), () => kid.act('keep')),
      );
    }
    return Math.round(1000 * longest);
  }

  /**
   * A hop, the tread at 0.2 s and the effect at 0.8 s. An amount of 0 still treads, but raises
   * dust and leaves out the swelling, the figure and onInflate.
   */
  pump(seat: number, amount: number, total: number): number {
    this.#kids[seat]?.hop();
    this.later(0.2, () => {
      this.#pump.tread(amount);
      this.cb('onPump');
      if (!amount) this.#puffs.puff(at.set(PUMP.x - 0.6, 0.4, PUMP.z + 0.2), 6, DUST);
    });
    this.later(0.8, () => {
      this.setPuffs(total);
      if (!amount) return;
      const ship = this.#ship;
      // Bigger strokes shake and swell it more, up to a cap. An amount of 30 wobbles by 1.0, and
      // from 54 on it stays at 1.4; the push on the air stops growing at 63.
      ship.wobble = min(1.4, 0.5 + amount / 60);
      ship.air.velocity += 0.25 + min(0.9, amount / 70);
      ship.altitude.velocity += 0.6;
      ship.look(amount >= 40 ? 'happy' : 'calm');
      this.#rise(`+${amount}`, amount >= 40 ? 1.7 : 1.25);
      this.cb('onInflate');
    });
    return 1300;
  }

  /** Phones for everybody. What is on them stays on them. */
  deal(): number {
    this.#reset();
    this.#mode = 'deal';
    // Sends whoever is at the pump home and takes the mark off that #reset has just renewed from
    // #up.
    this.turn(null);
    for (const kid of this.#kids) {
      if (kid.where === 'line') kid.act('look');
      // One after another by seat: seat 0 at 0.25 s, seat 4 at 0.61 s.
      this.#after(0.25 + 0.09 * kid.seat, () => kid.show({ kind: 'phone', ticked: false }));
    }
    return 900;
  }

  tick(seat: number): void {
    const kid = this.#kids[seat];
    // Only a phone or a ballot can be ticked. A tick that arrives after the cards have changed, or
    // for a kid with a 'pick' card, is ignored.
    if (kid?.holds?.kind !== 'phone' && kid?.holds?.kind !== 'ballot') return;
    kid.show({ ...kid.holds, ticked: true });
    if (kid.where === 'line') kid.act('idle');
  }

  /**
   * At most two leaks open, 0.3 s apart, whatever number comes in. The total changes once, at 0.45
   * s, for all of them together.
   */
  leak(leaks: number, total: number): number {
    const ship = this.#ship;
    ship.look('worried');
    this.camera.jolt(0.1);
    this.cb('onLeak');
    for (const leak of range(0, min(2, leaks) - 1)) {
      this.later(0.3 * leak, () => {
        this.#hiss.push({ leak, leftS: 1.6 });
        this.#popCork(leak);
      });
    }
    this.later(0.45, () => {
      ship.wobble = 1.3;
      ship.air.velocity -= 0.5;
      this.#changeTo(total);
    });
    return 2200;
  }

  patch(patched: number, total: number): number {
    const ship = this.#ship;
    for (const leak of range(0, min(2, patched) - 1)) {
      this.later(0.3 * leak, () => {
        // Stops this leak's hiss early, before its time has run out.
        this.#hiss = this.#hiss.filter((hiss) => hiss.leak !== leak);
        const sprite = this.#patches[leak];
        if (!sprite) return;
        this.clock.tween({
          seconds: 3,
          step: (share) => {
            // The place is asked for again on each step, so the plaster rides along with the
            // moving balloon, 0.12 in front of its skin.
            ship.leakAt(leak, sprite.position).z += 0.12;
            // Slapped on: it starts at 1.54 times its size and is down to normal at a share of
            // 0.06, which is 0.18 s into the three seconds.
            sprite.scale.setScalar(1.1 * (1 + 9 * max(0, 0.06 - share)));
            sprite.visible = share < 1;
          },
        });
        this.#puffs.puff(ship.leakAt(leak, at), 8, { ...AIR, color: '#ffd84a' });
        this.cb('onPatch');
      });
    }
    this.later(0.35, () => {
      ship.wobble = 0.8;
      ship.look('happy');
      this.#changeTo(total);
    });
    return 1500;
  }

  /**
   * The bag drops at once; the upward push and the new total follow half a second later.
   */
  ballast(total: number): number {
    this.#ship.dropBag();
    this.later(0.5, () => {
      this.#ship.altitude.velocity += 3.2;
      this.#ship.wobble = 0.7;
      this.#ship.look('happy');
      this.#changeTo(total);
    });
    return 1900;
  }

  review(rows: readonly ReviewRow[]): number {
    this.#reset();
    this.#mode = 'cards';
    this.turn(null);
    for (const [index, row] of rows.entries()) {
      const kid = this.#kids[row.id];
      if (!kid) continue;
      this.#after(0.45 + 0.2 * index, () => {
        kid.show({ kind: 'review', row, name: kid.called, color: kid.color });
        this.cb('onCard');
      });
    }
    // With five rows the last card comes up at 1.25 s and the cue lasts 1950 ms.
    return 950 + 200 * rows.length;
  }

  /** Everybody has an envelope; when it is between some, those stand out. */
  vote(only: readonly number[] | null): number {
    this.#reset();
    this.#mode = 'cards';
    this.turn(null);
    for (const kid of this.#kids) {
      // With null nobody stands out and everybody gets a ballot. Otherwise the seats in the list
      // are marked and hold the 'pick' card, while the rest look on.
      const up = !!only?.includes(kid.seat);
      kid.marked = up;
      if (!up && kid.where === 'line') kid.act('look');
      this.#after(0.15 + 0.06 * kid.seat, () => kid.show(up ? PICK : { kind: 'ballot', ticked: false }));
    }
    return 800;
  }

  /** After the `last` vote nobody is to sit out, and it has no result of its own. */
  voteResult({ counts, nobody, out, last }: VoteResult): number {
    this.#reset();
    this.#mode = 'cards';
    // One entry per vote: counts of 2 for seat 1 and 1 for seat 3 become 1, 1, 3, and each vote
    // for nobody adds a null. Object keys are strings, hence the Number.
    const forSeats = Object.entries(counts).flatMap(([seat, votes]) => range(1, votes).map(() => Number(seat)));
    const order: (number | null)[] = [...forSeats, ...range(1, nobody).map(() => null)];
    // Shuffled, but the same on every showing.
    for (let last = order.length - 1; last > 0; last--) {
      // A fixed formula takes the place of chance. Four entries a, b, c, d swap 3 with 0, leave 2
      // alone and swap 1 with 0, giving b, d, c, a.
      const other = (7 * last + 3) % (last + 1);
      [order[last], order[other]] = [order[other] ?? null, order[last] ?? null];
    }
    for (const [index, seat] of order.entries())
      this.#after(BALLOTS_S.first + BALLOTS_S.next * index, () => this.#flyBallot(seat));
    this.#forNobody = 0;
    // Five votes give 0.1 + 0.6 + 0.9 = 1.6 s. The last ballot sets off at 0.58 s and lands at
    // 1.33 s, so every count is complete before the result replaces it.
    const resultS = BALLOTS_S.first + BALLOTS_S.next * order.length + BALLOTS_S.counted;
    this.#after(resultS, () => {
      for (const kid of this.#kids) kid.show(kid.seat === out ? { kind: 'out' } : null);
      this.#nobody.visible = false;
      // The counts are cleared even then, but neither the card for nobody nor onResult follows.
      if (last) return;
      if (out === null) {
        this.#sayNobody(null);
        this.#after(2.2, () => {
          this.#nobody.visible = false;
        });
      }
      this.cb('onResult', out);
    });
    return Math.round(1000 * resultS);
  }

  launch(): number {
    this.#reset();
    this.#mode = 'launch';
    this.turn(null);
    // After #reset, which fills the ship to the crew's real share; here it counts as full whatever
    // the total is.
    this.#ship.fill(1);
    this.#ship.look('happy');
    // Only the needle goes to full. The number painted on the dial keeps the real total.
    this.#dial.needle.target = 1;
    this.#after(0.7, () => {
      this.#ship.liftOff();
      this.#pump.unplug(true);
      this.#rains = true;
      for (const { character } of this.#kids) character.party = true;
      this.cb('onLaunch');
    });
    return 5600;
  }

  fizzle(): number {
    // Must come first: it moors the ship and fills it to the current share, which would undo the
    // emptying and the fall set below.
    this.#reset();
    this.#mode = 'fizzle';
    this.turn(null);
    const ship = this.#ship;
    ship.fill(0);
    ship.falls = true;
    ship.wobble = 1.5;
    ship.look('flat');
    this.camera.jolt(0.12);
    this.#hiss = [
      { leak: 0, leftS: 2.6 },
      { leak: 1, leftS: 2.2 },
    ];
    for (const kid of this.#kids) if (kid.where === 'line') kid.act('slump');
    this.cb('onRaspberry');
    return 3800;
  }

  /** The only moment that is told who was who. */
  reveal(fizzlers: readonly { id: number; leak: number }[]): number {
    // Not #reset, which would moor the ship again: the balloon stays as the launch or the collapse
    // left it.
    this.clock.clear(MOMENT);
    this.#mode = 'reveal';
    for (const kid of this.#kids) {
      kid.show(null);
      kid.character.party = false;
      if (kid.where === 'chair') kid.goHome();
      if (!fizzlers.some(({ id }) => id === kid.seat)) kid.act('look');
    }
    for (const [index, { id, leak }] of fizzlers.entries()) {
      const kid = this.#kids[id];
      if (!kid) continue;
      // One stands where everybody pumps.
      const front = (fizzlers.length > 1 && OWNING_UP[index]) || this.#atPump();
      this.#after(1.3 + 0.9 * index, () => {
        kid.go(front, () => {
          kid.character.party = true;
          kid.show({ kind: 'role', leak });
          this.cb('onReveal');
        });
      });
    }
    // With two, they set off at 1.3 s and 2.2 s, the crew's cards follow at 4.0 s, and the cue
    // lasts 4800 ms.
    const crewS = 1.3 + 0.9 * fizzlers.length + 0.9;
    this.#after(crewS, () => {
      for (const kid of this.#kids) {
        if (fizzlers.some(({ id }) => id === kid.seat)) continue;
        kid.act('clap');
        kid.show({ kind: 'role', leak: null });
      }
    });
    return Math.round(1000 * crewS + 800);
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return {
      kids: this.#kids,
      ship: this.#ship,
      leak: (leak: number) => (this.#hiss = [{ leak, leftS: 9 }]),
    };
  }

  protected animate(dt: number): void {
    const { t } = this;
    const ship = this.#ship;
    // First, because the pump, the hissing air and the camera all read where the ship is in this
    // frame.
    ship.update(dt, t);
    this.#pump.update(dt, ship.y);
    this.#dial.update(dt, t);
    for (const kid of this.#kids) kid.update(dt, t);
    this.#blow(dt);
    if (this.#rains && happens(14, dt)) this.#confetti.rain(at.set(randomAround(6), 10, randomAround(3) + 2), 3, 3);
    this.#clouds.step(dt);
    this.#figures.update(dt);
    this.#puffs.step(dt);
    this.#corks.step(dt);
    this.#confetti.step(dt);
    this.#aim();
  }

  /**
   * For steps that must not outlive their cue: the tag lets #reset and reveal drop them.
   */
  #after(seconds: number, action: () => void): void {
    this.clock.later(seconds, action, MOMENT);
  }

  /** Cards down, the ship tied up again, everybody at ease. */
  #reset(): void {
    this.clock.clear(MOMENT);
    this.#rains = false;
    this.#nobody.visible = false;
    // Mooring, plugging the pump in again and refilling undo a launch or a collapse, so any cue
    // can follow any other.
    this.#ship.moor();
    this.#pump.unplug(false);
    this.#ship.fill(this.#total / this.#target);
    for (const kid of this.#kids) {
      kid.show(null);
      kid.marked = kid.seat === this.#up;
      Object.assign(kid.character, { party: false, dance: false });
      // Kids on the chair or at the pump keep their place, and one who is busy isn't interrupted.
      if (kid.where === 'line' && !kid.busy) {
        kid.act('idle');
        kid.goHome();
      }
    }
  }

  #atPump(): Vector3 {
    return new Vector3(PUMP.x + 1.25, 0, PUMP.z - 0.1);
  }

  #popCork(leak: number): void {
    const cork = this.#corks.take(CORK.lifeS);
    const way = LEAKS[leak];
    if (!cork || !way) return;
    this.#ship.leakAt(leak, cork.position);
    // The assignment acts on the y of the vector that multiplyScalar returns, which is the cork's
    // own velocity: outwards at 5 times the leak's direction, plus 3 upwards.
    cork.velocity.copy(way).multiplyScalar(CORK.speed).y += CORK.up;
    cork.spin.set(9, 0, 6);
  }

  #changeTo(total: number): void {
    // Taken before setPuffs overwrites the old total. From 200 to 170 a red -30 rises; with no
    // change nothing does.
    const change = total - this.#total;
    this.setPuffs(total);
    if (change) this.#rise(change > 0 ? `+${change}` : String(change), 1.6, change > 0 ? '#ffd84a' : '#ff8a7a');
  }

  #rise(text: string, size: number, color = '#ffd84a'): void {
    this.#figures.rise(text, at.set(3.3, this.#ship.y + 3.2, SHIP_Z + 2), { color, size, seconds: 1.5, by: 1.3 });
  }

  /**
   * A seat of null flies to the middle, where the card for nobody counts up. If no sprite is free,
   * that vote is neither shown nor counted.
   */
  #flyBallot(seat: number | null): void {
    const sprite = this.#ballots.find(({ visible }) => !visible);
    if (!sprite) return;
    const kid = seat === null ? undefined : this.#kids[seat];
    const to = kid ? new Vector3(kid.position.x, 2.9, kid.position.z) : new Vector3(0, 2.6, 3.6);
    sprite.position.set(randomAround(1.5), 9.5, 4);
    sprite.visible = true;
    fly(this.clock, sprite, {
      to,
      seconds: 0.75,
      height: 0.6,
      tag: MOMENT,
      lands: () => {
        sprite.visible = false;
        this.cb('onBallot');
        if (!kid) {
          this.#sayNobody(++this.#forNobody);
          return;
        }
        // The kid's own card is the tally: the first landing finds no count card and starts at 1,
        // and each later one adds to it.
        const votes = kid.holds?.kind === 'count' ? kid.holds.votes : 0;
        kid.show({ kind: 'count', votes: votes + 1 });
        kid.hop();
      },
    });
  }

  #sayNobody(votes: number | null): void {
    this.#nobodyMap.show(String(votes), (pen) => paintCard(pen, { kind: 'nobody', votes }));
    this.#nobody.visible = true;
  }

  #thud(spot: Vector3): void {
    this.camera.jolt(0.2);
    this.#puffs.puff(at.copy(spot).setY(0.15), 12, DUST);
    this.cb('onThud');
  }

  #blow(dt: number): void {
    if (!this.#hiss.length) return;
    for (const hiss of this.#hiss) {
      hiss.leftS -= dt;
      if (!happens(30, dt)) continue;
      if (!this.#ship.falls) this.#ship.leakAt(hiss.leak, at);
      // What is left of it sputters, from wherever the cloth has got to.
      else if (sin(23 * this.t + hiss.leak) < -0.2) continue;
      else at.set(hiss.leak ? 1.6 : -0.8, 1.6 + 3 * this.#ship.air.value, SHIP_Z + 1.6);
      this.#puffs.puff(at, 2, AIR, hiss.leak ? 3.4 : -3.4);
    }
    // The list is rebuilt only in a frame in which one has run out.
    if (this.#hiss.some(({ leftS }) => leftS <= 0)) this.#hiss = this.#hiss.filter(({ leftS }) => leftS > 0);
  }

  #aim(): void {
    const { camera, t } = this;
    // On a phone held sideways the balloon may reach up behind the bars: the crew would be tiny.
    const near = camera.shape > LOW_ROOM ? 0.8 : 1;
    // What is held up reaches further out than those who hold it.
    const wide = camera.shape < NARROW_ROOM ? 1.2 : near;
    // Stays 0 until the ship is higher than 2.8, so the launch shot holds still at first. At a
    // height of 7.8 climb is 5, and the camera looks at x 0.5 and y 5.3.
    const climb = max(0, this.#ship.y - 2.8);
    switch (this.#mode) {
      case 'lobby':
        // Position and target sway with the same sine but by different amounts, so the view drifts
        // sideways and turns only slightly.
        camera.from(0.9 * sin(0.18 * t), 3.3, 13.7).towards(0.7 * sin(0.18 * t), 3.9, SHIP_Z, 50 * near);
        break;
      case 'deal':
        camera.from(0.6 * sin(0.25 * t), 3, 13).towards(0.45 * sin(0.25 * t), 4.4, SHIP_Z, 50 * near);
        break;
      case 'cards':
        camera.from(0, 3.3, 12.6).towards(0, 3.2, 0, 48 * wide);
        break;
      case 'launch':
        camera.from(0, 3.2, 13.8).towards(min(1.2, 0.1 * climb), 3.8 + min(1.7, 0.3 * climb), SHIP_Z, 47 * near);
        break;
      case 'fizzle':
        camera.from(0.8, 3, 12.6).towards(0.5, 2.6, -1.5, 47 * near);
        break;
      case 'reveal':
        camera.from(0, 3.1, 12.8).towards(0, 3, 0, 46 * wide);
        break;
      default:
        camera.from(0, 3.35, 13.5).towards(0, 3.6, SHIP_Z, 51.5 * near);
    }
  }
}

/**
 * Drawn as an envelope with a seal. The flap is added to the same path after the fill, so a single
 * stroke draws both outline and flap. The constant may stand below the class because it is first
 * read when a scene is built.
 */
const ballot = () =>
  tex(128, 96, (pen) => {
    pen.fillStyle = '#fff8e6';
    pen.strokeStyle = '#3a2a1a';
    pen.lineWidth = 6;
    pen.beginPath();
    pen.roundRect(6, 6, 116, 84, 10);
    pen.fill();
    pen.moveTo(8, 10);
    pen.lineTo(64, 56);
    pen.lineTo(120, 10);
    pen.stroke();
    pen.fillStyle = '#e8473c';
    pen.beginPath();
    pen.arc(64, 56, 11, 0, 2 * PI);
    pen.fill();
  });

const plaster = () =>
  tex(128, 128, (pen) => {
    pen.translate(64, 64);
    for (const turn of [PI / 4, PI / 2]) {
      // Turns add up: the first strip lies at 45 degrees and the second at 135, so they cross at
      // right angles. The plus is drawn in that last turned frame and lies along them.
      pen.rotate(turn);
      pen.fillStyle = '#f6d7b0';
      pen.strokeStyle = '#b98a5a';
      pen.lineWidth = 5;
      pen.beginPath();
      pen.roundRect(-58, -19, 116, 38, 17);
      pen.fill();
      pen.stroke();
    }
    heavyText(pen, '+', 0, 2, 40, '#b98a5a', false);
  });

/**
 * Resolves to the scene once openScene has supplied the stage, which holds the models the
 * constructor asks for.
 */
export const createShip = (mount: HTMLElement, options: SceneOptions<ShipCalls>): Promise<ShipScene> =>
  openScene(mount, options, SETTING, (stage) => new ShipScene(stage));
