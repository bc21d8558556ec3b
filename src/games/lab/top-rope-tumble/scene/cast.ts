/*
 * Builds one pool of wrestlers at the start and uses it again for each party: setUp shows as many
 * as there are players, and reflow shares the ring's spots out among those still in it. Where
 * somebody belongs follows from `figures.where`: a home spot in the ring, or a slot beside it,
 * taken in place or throwOut and kept through retire. Moves are queued on the wrestler as chained
 * steps that end in idle, which picks the resting pose from the same figures. So the figures have
 * to be changed before idle or reflow is called.
 */
import { Group, type PerspectiveCamera, type Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { heading } from '../../../scene/easing';
import type { Wrestler as Figures } from '../state';
import { Belt } from './belt';
import { COLORS, RING, ringSpots, UP, WRESTLER_SIZE, wayTo } from './layout';
import { Ringside, ringYaw, type Slot } from './ringside';
import type { Props } from './show';
import { excite } from './show';
import { Wrestler } from './wrestler';

/**
 * The size of the pool, and so of the largest party shown: setUp slices the pool, and players
 * beyond it get no wrestler.
 */
const MOST = 12;
/** Weak devices play larger parties in the 2D view. */
const MOST_LIGHT = 8;
const GREY = 0.85;
const STROLL = { ring: 2.6, side: 2.2 };
/**
 * Seconds before take-off, on the ground, and getting up. With the flight between them they make
 * up what throwOut returns.
 */
const THROW = { waitS: 0.12, liesS: 0.7, risesS: 0.4 };

const lowestFirst = (a: Wrestler, b: Wrestler): number => a.tagAt.y - b.tagAt.y;

export interface Player {
  name: string;
  color: string;
}

/** Everybody in and round the ring: where they stand, and how they get there. */
export class Cast extends Group {
  readonly belt: Belt;
  readonly ringside: Ringside;
  /** By seat. */
  all: Wrestler[] = [];
  readonly #props: Props;
  /**
   * Everyone ever built, in seat order. `all` is the front part of this that plays in the current
   * party.
   */
  readonly #pool: Wrestler[];
  /**
   * Scratch list for spreadTags, emptied and filled again on each call.
   */
  readonly #tagged: Wrestler[] = [];

  constructor(props: Props) {
    super();
    // The wrestler's model is a must, while the ladder's may be missing: then there is no group of
    // ladders to add.
    const model = props.models.get('wrestler');
    if (!model) throw new Error('wrestler model missing');
    this.#props = props;
    this.belt = new Belt(props.shine);
    this.ringside = new Ringside(props.models.get('ladder'));
    // range includes both ends, hence the minus one: 12 gives seats 0 to 11.
    this.#pool = range(0, (props.light ? MOST_LIGHT : MOST) - 1).map((seat) => new Wrestler(model, seat));
    this.add(...this.#pool, this.belt);
    if (this.ringside.ladders) this.add(this.ringside.ladders);
  }

  /**
   * Needs a mood other than 'win', since the reflow at its end does nothing in that mode and
   * nobody would be stood on a spot.
   */
  setUp(players: readonly Player[], stamina: number, rungTarget: number): void {
    this.ringside.setUp(players.length);
    this.belt.takeOff(this);
    // Hides the whole pool first, so that nobody from a larger party before stays in view.
    for (const wrestler of this.#pool) wrestler.visible = false;
    this.all = this.#pool.slice(0, players.length);
    for (const [seat, wrestler] of this.all.entries()) {
      const { name, color } = players[seat] ?? { name: '', color: '' };
      const figures = { stamina, max: stamina, where: 'ring', rungs: 0 } as const;
      // An empty colour falls back to the palette by seat, starting over when the palette runs
      // out.
      wrestler.enter(name, color || (COLORS[seat % COLORS.length] ?? '#fff'), { ...figures }, rungTarget);
      wrestler.tagSize = players.length > 2 ? 0.85 : 1.1;
      wrestler.crowded = players.length > 8;
      // A full house is a tight fit.
      wrestler.scale.setScalar(WRESTLER_SIZE * (players.length > 9 ? 0.82 : players.length > 6 ? 0.9 : 1));
      wrestler.visible = true;
    }
    this.reflow(true);
  }

  /** Puts one of the cast where the rules have it, at once. */
  place(wrestler: Wrestler, { stamina, max, where, rungs }: Figures): void {
    // Copies the four fields, because throwOut and retire write into the wrestler's figures and
    // must not change the caller's object.
    wrestler.figures = { stamina, max, where, rungs };
    // Spots in the ring depend on how many share it, so reflow gives them out.
    if (where === 'ring') return;
    // A slot already held is kept, so placing the same wrestler again does not use up another.
    const slot = (wrestler.slot ??= this.ringside.take(wrestler.position));
    if (!slot) return;
    const climbing = where === 'side' && rungs > 0;
    this.ringside.show(slot, where === 'side');
    // With 2 rungs done of a target of 5, the feet go to 0.4 of the way up the ladder.
    wrestler.stand(climbing ? this.ringside.tread(slot, rungs / wrestler.rungTarget) : slot.stand);
    // Comes before the two calls below, because it sets the grey and the pose for the new figures.
    this.idle(wrestler);
    wrestler.greyAtOnce();
    wrestler.settle();
  }

  /** Those in the ring share it out anew. */
  reflow(atOnce = false): void {
    // On a slow device the last one out may land after the party has begun.
    if (this.#props.mood.mode === 'win') return;
    // Spots go by order among those left, not by seat. When seat 1 of four is out, seats 2 and 3
    // move up to spots 1 and 2 of the layout for three.
    const inside = this.all.filter(({ figures }) => figures.where === 'ring');
    const spots = ringSpots(inside.length);
    for (const [index, wrestler] of inside.entries()) {
      const spot = spots[index];
      // Written even for somebody busy, who then heads for the new spot at the next walkHome.
      if (spot) wrestler.home.copy(spot);
      if (atOnce) {
        wrestler.stand(wrestler.home);
        this.idle(wrestler);
        wrestler.settle();
      } else if (wrestler.free) this.walkHome(wrestler);
    }
  }

  /** Lifts name tags over those of nearer wrestlers, so that all can be read. */
  spreadTags(camera: PerspectiveCamera): void {
    const shown = this.#tagged;
    shown.length = 0;
    for (const wrestler of this.all) if (wrestler.seeTag(camera)) shown.push(wrestler);
    shown.sort(lowestFirst);
    // Works upwards, so the tags below have their final height by now. With overlapping tags 1
    // high at 0, 0.1 and 0.2, the second rises by 0.9 to 1. The third first rises 0.8 to clear the
    // lowest, then 1 more to clear the second, and ends at 2.
    for (let upper = 1; upper < shown.length; upper++) {
      const one = shown[upper] as Wrestler;
      const { tagAt } = one;
      let rise = 0;
      for (let lower = 0; lower < upper; lower++) {
        const other = (shown[lower] as Wrestler).tagAt;
        const overlaps = Math.abs(other.x - tagAt.x) < (other.width + tagAt.width) / 2;
        const gap = tagAt.y + rise - other.y;
        if (overlaps && gap < other.height) rise += other.height - gap;
      }
      tagAt.y += rise;
      tagAt.liftT = rise / tagAt.unit;
    }
  }

  walkHome(wrestler: Wrestler): void {
    const { figures, slot, home } = wrestler;
    const inRing = figures.where === 'ring';
    // Outside the ring and without a slot there is nowhere to walk to.
    if (!inRing && !slot) return;
    const climbing = slot && figures.where === 'side' && figures.rungs > 0;
    const spot =
      inRing || !slot ? home : climbing ? this.ringside.tread(slot, figures.rungs / wrestler.rungTarget) : slot.stand;
    // The walk gets its own copy of the spot, since reflow may overwrite `home` while it is under
    // way.
    wrestler
      .stop()
      .act('ready')
      .walk(spot.clone(), { speed: inRing ? STROLL.ring : STROLL.side });
    wrestler.strolling = true;
    wrestler.call(() => this.idle(wrestler));
  }

  /** Turns somebody beside the ring to the way back in. */
  eye(wrestler: Wrestler): void {
    if (wrestler.slot) wrestler.act('hold').character.yawT = ringYaw(wrestler.slot);
  }

  /** What somebody does with nothing to do. */
  idle(wrestler: Wrestler): void {
    const { figures, slot, character } = wrestler;
    const { where, rungs } = figures;
    wrestler.strolling = false;
    wrestler.greyT = where === 'gone' ? GREY : 0;
    // Before the choice of pose, because eye sets the yaw anew for somebody on a ladder.
    wrestler.faceCamera();
    if (where === 'ring') wrestler.act('ready');
    else if (where === 'side' && rungs > 0 && slot) this.eye(wrestler);
    else wrestler.act('slump');
    character.sitT = where === 'gone' ? 1 : 0;
  }

  /** Over the top rope, in a somersault, to a ladder beside the ring. */
  throwOut(wrestler: Wrestler, way: Vector3): number {
    const { effects, mood, tell, jolt, look } = this.#props;
    // Asks for a slot near a point two units along the throw. The clone keeps the wrestler's own
    // position as it is. With no slot to be had, nothing has changed yet and the throw takes 0
    // seconds.
    const slot = this.ringside.take(wrestler.position.clone().addScaledVector(way, 2));
    if (!slot) return 0;
    wrestler.slot = slot;
    // Changed before the flight, so that any reflow from here on leaves this wrestler out.
    Object.assign(wrestler.figures, { where: 'side', rungs: 0 });
    const { position, character } = wrestler;
    const flight = wayTo(position, slot.stand);
    const distance = position.distanceTo(slot.stand);
    // Farther throws take longer, within limits: 5 units take 0.75 + 0.4 = 1.15 s, while anything
    // under about 1.9 units takes 0.9 s and over about 6.9 takes 1.3 s.
    const flightS = Math.min(1.3, Math.max(0.9, 0.75 + 0.08 * distance));
    wrestler.stop().act('slump');
    // Faces against the flight, to go over backwards. Yaw and its target are set together, so
    // there is no turn to watch.
    character.yaw = character.yawT = heading(-flight.x, -flight.z);
    wrestler.wait(THROW.waitS).call(() => {
      tell('tumble');
      excite(mood, 1);
    });
    // Level and square to the flight: a positive turn about it tips the head the way the body
    // travels.
    const axis = UP.clone().cross(flight);
    const height = this.#heightOver(position, slot.stand);
    // The ladder appears and the others close up only on landing, so the ring keeps its layout
    // during the flight.
    wrestler.leap(slot.stand, { seconds: flightS, height, spin: 2 * Math.PI, axis, flails: true }).call(() => {
      character.fall = 0.85;
      character.fallT = 1;
      effects.dust(slot.stand, 14, 2.6);
      jolt(0.32);
      tell('land');
      this.ringside.show(slot, true);
      this.reflow();
    });
    wrestler.wait(THROW.liesS).call(() => (character.fallT = 0));
    wrestler.wait(THROW.risesS).call(() => this.idle(wrestler));
    look(slot.stand, 0.4, 2.4);
    // Seconds until the wrestler is up again: a flight of 1.15 s makes 2.37 in all.
    return THROW.waitS + flightS + THROW.liesS + THROW.risesS;
  }

  /** Out for good: beside the ring, with no ladder. */
  retire(wrestler: Wrestler): void {
    const slot: Slot | undefined = wrestler.slot;
    Object.assign(wrestler.figures, { where: 'gone', rungs: 0 });
    if (slot) {
      this.ringside.show(slot, false);
      wrestler.stop();
      // Brings a climber down to the foot of the ladder that has just been hidden. The slot stays
      // with the wrestler.
      wrestler.position.copy(slot.stand);
    }
    this.idle(wrestler);
  }

  /** High enough to clear the top rope where the way leaves the ring. */
  #heightOver(from: Vector3, to: Vector3): number {
    // Tries the straight way in steps of 2% for the first point beyond the ropes on either axis.
    // If none is, the middle of the way counts.
    const crossing = range(0, 50)
      .map((step) => step / 50)
      .find((share) => {
        const [x, z] = [from.x + (to.x - from.x) * share, from.z + (to.z - from.z) * share];
        return Math.max(Math.abs(x), Math.abs(z)) > 3.1;
      });
    const share = crossing ?? 0.5;
    // The leap is taken as an arc of `height * 4 * share * (1 - share)` on top of a straight line
    // down to the floor. From the middle of the mat to x = 6 the ropes are crossed at 0.52, where
    // the line is still 0.62 up, so (3.42 - 0.62) / 0.998 gives about 2.8. The 0.2 keeps a
    // crossing near either end from asking for an enormous leap.
    const clears = RING.ropeTopY + 0.8 - from.y * (1 - share);
    return Math.max(1.6, clears / Math.max(0.2, 4 * share * (1 - share)));
  }
}
