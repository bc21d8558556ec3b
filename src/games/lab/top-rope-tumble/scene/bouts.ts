/*
 * Stages the moves wrestlers make, alone or on each other. A move queues steps on the wrestlers,
 * sets timers on the shared clock for the impacts, and returns its length at once, before anything
 * has played. The attacker's queue and the timers run side by side, so their durations have to add
 * up to the same moment. On impact `#hit` supplies the shock and `#react` takes the stamina and
 * chooses between a knock, a flip and a flight out of the ring. The callbacks tell the game when
 * each result becomes visible.
 */
import { Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { heading } from '../../../scene/easing';
import type { Cast } from './cast';
import { CENTRE, INNER, RING, TO_CAMERA, UP, WRESTLER_SIZE, wayTo } from './layout';
import { ringYaw } from './ringside';
import { excite, type Props } from './show';
import type { Wrestler } from './wrestler';

interface Blow {
  /**
   * Below 3 the victim is knocked back, from 3 on flipped over.
   */
  power: number;
  /** The victim's, from now on. */
  stamina: number;
  /**
   * Decided by the caller; stamina of 0 alone throws nobody out.
   */
  out: boolean;
  /** The way it drives the victim. */
  way: Vector3;
}

/** By victim. `lands` is called as each is hit. */
export interface SweepOptions {
  /**
   * Both lists go by position in the victims' list, not by seat.
   */
  stamina: readonly number[];
  out: readonly boolean[];
  lands(index: number): void;
}

export interface SlamOptions {
  mult: number;
  stamina: number;
  out: boolean;
  lands(): void;
}

const toMs = (seconds: number): number => Math.round(1000 * seconds);
/** From the feet to the head, and the poser's angle for lying flat. */
const BODY = 2.2;
const FLAT = 1.45;
const OUT_S = 2.3;
/**
 * Covers the flip in `#react`: 0.62 in the air, 0.9 on the mat and 0.45 getting up make 1.97 s.
 */
const FLIP_S = 2.2;
/**
 * Covers the longer knock in `#react`: 0.28 + 0.55 + 0.45 = 1.28 s.
 */
const KNOCK_S = 1.3;
/** Between the victims of one splash who leave the ring. */
const OUT_APART_S = 0.15;
/** The feet of somebody lying flat on the mat, who turned about the waist. */
const LYING_Y = RING.matY - (0.9 - 0.28) * WRESTLER_SIZE;

/**
 * Sets the present and the wanted angle together, so that there is no turn to watch.
 */
const faceAtOnce = ({ character }: Wrestler, x: number, z: number): void => {
  character.yaw = character.yawT = heading(x, z);
};

/**
 * Limits one coordinate to the ring less a margin, the same on both sides of the centre.
 */
const inside = (value: number, margin: number): number => clamp(value, margin - INNER, INNER - margin);

/** Where the feet of somebody land who will lie flat on the back, so that the head stays in the ring too. */
function lyingPlace(from: Vector3, way: Vector3, driven: number): Vector3 {
  // The head is placed and held inside first, then the feet are measured back from it. With
  // `driven` at 1.1 the head aims 3.3 ahead of `from`. `head` and `feet` are one vector, changed
  // in place.
  const head = from.clone().addScaledVector(way, driven + BODY);
  const feet = head.set(inside(head.x, 0.35), 0, inside(head.z, 0.35)).addScaledVector(way, -BODY);
  return feet.set(inside(feet.x, 0.35), RING.matY, inside(feet.z, 0.35));
}

/** How far somebody can fall back from here before the ropes hold them: 1 is flat. */
function fallRoom({ x, z }: Vector3, way: Vector3): number {
  // Distance to the ropes along one axis: from 1 off the centre it is INNER - 1 going outwards and
  // INNER + 1 going back. A way almost parallel to the ropes would divide by nearly nothing, so it
  // counts as having plenty of room.
  const toRopes = (at: number, along: number) =>
    Math.abs(along) < 0.01 ? INNER : (INNER - at * Math.sign(along)) / Math.abs(along);
  const room = Math.min(toRopes(x, way.x), toRopes(z, way.z));
  // The body leans until the head meets the ropes: 1.1 of room is half a body, an angle of 0.52
  // and so 0.36 of a full fall. With ample room it slightly exceeds 1, and the caller caps it.
  return Math.asin(clamp(room / BODY, 0, 1)) / FLAT;
}

/** What wrestlers do to each other. Every move answers its length in ms. */
export class Bouts {
  constructor(
    private readonly cast: Cast,
    private readonly props: Props,
  ) {}

  slam(by: Wrestler, victim: Wrestler, { mult, stamina, out, lands }: SlamOptions): number {
    const power = clamp(mult, 1, 3);
    const way = wayTo(by.position, victim.position);
    const distance = by.position.distanceTo(victim.position);
    // The run stops 0.8 short of the victim at 6 units a second: from 3.2 away it takes 0.4 s. The
    // limits keep very short and very long runs believable.
    const runS = clamp((distance - 0.8) / 6, 0.22, 0.6);
    const at = victim.position.clone().addScaledVector(way, -0.8).setY(RING.matY);
    by.stop().act('grab').run(at, { seconds: runS });
    by.call(() => {
      by.face(victim.position.x, victim.position.z);
      by.character.fwd = 0.35;
    });
    by.wait(0.49).call(() => {
      by.character.fwd = 0;
      by.act(power === 3 ? 'flex' : 'pump').faceCamera();
    });
    by.wait(0.45).call(() => this.cast.walkHome(by));
    // A tenth of a second after arrival, while the attacker still leans in. `lands` comes last,
    // when the victim's figures already hold the new stamina.
    this.props.clock.later(runS + 0.1, () => {
      this.#hit(victim, power);
      this.#react(victim, { power, stamina, out, way });
      this.props.tell(power === 3 ? 'bodySlam' : 'slam');
      lands();
    });
    this.props.look(victim.position, 0.35 + 0.12 * power, 1.6);
    // For example a run of 0.4 s into a flip: 0.4 + 0.1 + 2.2 gives 2700.
    return toMs(runS + 0.1 + (out ? OUT_S : power === 3 ? FLIP_S : KNOCK_S));
  }

  clothesline(by: Wrestler, victims: readonly (Wrestler | undefined)[], { stamina, out, lands }: SweepOptions): number {
    // A copy, because the whole route is planned now while the real position changes during the
    // run. It hops from victim to victim.
    const from = by.position.clone();
    let runS = 0;
    by.stop().act('line');
    for (const [index, victim] of victims.entries()) {
      if (!victim) continue;
      const way = wayTo(from, victim.position);
      const past = victim.position.clone().addScaledVector(way, -0.45);
      // UP crossed with the way points sideways, so the runner passes beside the victim instead of
      // through them.
      past.addScaledVector(UP.clone().cross(way), 0.35).setY(RING.matY);
      const legS = clamp(from.distanceTo(past) / 6.5, 0.22, 0.55);
      by.run(past, { seconds: legS });
      from.copy(past);
      runS += legS;
      // `runS` is the sum of the legs so far, so legs of 0.3 and 0.4 s hit at 0.3 and 0.7 s.
      this.props.clock.later(runS, () => {
        this.#hit(victim, 2);
        this.props.tell('clothesline');
        // Power 3 gives everybody who stays in the flip, although the shock above is of power 2.
        this.#react(victim, { power: 3, stamina: stamina[index] ?? 0, out: !!out[index], way });
        lands(index);
      });
    }
    by.call(() => by.act('pump').faceCamera()).wait(0.7);
    by.call(() => this.cast.walkHome(by));
    this.props.look(CENTRE, 0.25, 2);
    return toMs(runS + (out.some(Boolean) ? 2.4 : FLIP_S));
  }

  bodySplash(by: Wrestler, victims: readonly (Wrestler | undefined)[], { stamina, out, lands }: SweepOptions): number {
    const { clock, effects, mood, tell, jolt, look } = this.props;
    // Picks the nearer of two opposite corner posts; the other two are not used.
    const side = by.position.x - by.position.z < 0 ? -1 : 1;
    const top = new Vector3(side * RING.postAt, RING.postTopY, -side * RING.postAt);
    const foot = new Vector3(side * 2.25, RING.matY, -side * 2.25);
    const target = new Vector3();
    // Serves to find the target. The loop on impact keeps the full list, whose indexes match
    // `stamina` and `out`.
    const standing = victims.filter((victim) => victim !== undefined);
    // Adds up to 60% of the average position, which pulls the landing towards the centre: victims
    // at x = 1 and x = 2 give 0.9. Without victims it stays at the centre.
    for (const { position } of standing) target.addScaledVector(position, 0.6 / standing.length);
    target.y = RING.matY;
    const runS = clamp(by.position.distanceTo(foot) / 4.5, 0.3, 0.8);
    const axis = UP.clone().cross(wayTo(top, target));

    by.stop().act('ready').run(foot, { seconds: runS }).leap(top, { seconds: 0.45, height: 0.4, soft: true });
    by.call(() => {
      by.face(target.x, target.z).act('flex');
      excite(mood, 1);
      tell('topRope');
    });
    by.wait(0.55).call(() => by.act('six'));
    // A quarter turn on the way down brings the attacker in flat. The turn is about the waist, so
    // the feet have to end at `LYING_Y` for the body to meet the mat.
    by.leap(target.clone().setY(LYING_Y), { seconds: 0.75, height: 1.8, spin: Math.PI / 2, axis });
    by.wait(0.75).lean(0, 0.45, RING.matY);
    by.call(() => by.act('pump').faceCamera()).wait(0.5);
    by.call(() => this.cast.walkHome(by));

    // Run, leap to the post, pose and flight, as queued above. Change a duration there and this
    // has to follow, or the impact misses the landing.
    const impactS = runS + 0.45 + 0.55 + 0.75;
    clock.later(impactS, () => {
      effects.wave(target);
      effects.dust(target, 22, 3.2);
      jolt(0.42);
      excite(mood, 1);
      tell('splash');
      for (const [index, victim] of victims.entries()) {
        if (!victim) continue;
        const thrown = !!out[index];
        const blow = {
          power: 2,
          stamina: stamina[index] ?? 0,
          out: thrown,
          way: wayTo(target, victim.position, TO_CAMERA),
        };
        this.#hit(victim, 1);
        // The shock and `lands` come at once for all victims, but those leaving go 0.15 s apart by
        // index. When `lands` is called, `#react` may therefore not have updated the figures yet.
        clock.later(thrown ? OUT_APART_S * index : 0, () => this.#react(victim, blow));
        lands(index);
      }
    });
    const watching = new Vector3(0.7 * foot.x + 0.3 * target.x, RING.matY + 3.2, 0.7 * foot.z + 0.3 * target.z);
    look(watching, 0.6, impactS - 0.3, 3.2);
    // Takes over just as the first look runs out, 0.3 s before the impact.
    clock.later(impactS - 0.3, () => look(target, 0.35, 1.8));
    const leaving = out.filter(Boolean).length;
    // Allows for the last index even if that victim stays in: with eleven victims, 2.6 + 0.15 * 10
    // = 4.1 s after the impact.
    return toMs(impactS + (leaving ? 2.6 + OUT_APART_S * (victims.length - 1) : 1.8));
  }

  /** A dart that did nothing: off the ropes, or a slump beside the ring. */
  nothing(by: Wrestler): number {
    const { position, character, figures } = by;
    if (!by.free) return 0;
    if (figures.where !== 'ring') {
      by.act('slump', 1.1);
      return 900;
    }
    // The larger offset shows which ropes are nearest, the ring being square.
    const axis = Math.abs(position.x) > Math.abs(position.z) ? 'x' : 'z';
    const side = position[axis] < 0 ? -1 : 1;
    const ropes = position.clone();
    const rebound = position.clone();
    ropes[axis] = side * (INNER - 0.4);
    // Ends 0.25 nearer the centre than the start, so the ropes seem to throw the wrestler back.
    rebound[axis] -= 0.25 * side;
    by.stop().act('grab').run(ropes, { seconds: 0.32 });
    by.call(() => {
      character.fwd = -0.25;
      Object.assign(this.props.mood.ropes, { strength: 1, axis });
      this.props.tell('ropes');
    });
    by.slide(rebound, 0.35).call(() => {
      character.fwd = 0;
      by.act('slump').faceCamera();
    });
    by.wait(0.7).call(() => this.cast.walkHome(by));
    return 1500;
  }

  climb(wrestler: Wrestler, rungs: number, target: number, climbs: () => void): number {
    const { ringside } = this.cast;
    const { slot, character, figures } = wrestler;
    // Climbing takes a place beside the ring; otherwise nothing plays and `climbs` is not called.
    if (!slot || figures.where !== 'side') return 0;
    wrestler.stop().act('hold');
    this.#toLadder(wrestler);
    wrestler.call(() => (character.yawT = ringYaw(slot)));
    // The share of the ladder that is climbed: 1 rung of 3 leads a third of the way up.
    wrestler.leap(ringside.tread(slot, rungs / target), { seconds: 0.4, height: 0.3, soft: true }).call(() => {
      // Counted on arrival, so the figures do not run ahead of what is seen.
      figures.rungs = rungs;
      this.props.effects.spark(wrestler.position.clone().setY(wrestler.position.y + 2.4), 22, 2.2, '#ffd400');
      ringside.show(slot, true);
      this.props.tell('climb');
      climbs();
    });
    wrestler.wait(0.25).call(() => wrestler.act('pump'));
    wrestler.wait(0.5).call(() => this.cast.idle(wrestler));
    return 1300;
  }

  runIn(wrestler: Wrestler, stamina: number, returns: () => void): number {
    const { slot, character, figures } = wrestler;
    const { effects, mood, tell, look } = this.props;
    if (!slot || figures.where !== 'side') return 0;
    const { top, edge, inside } = this.cast.ringside.wayIn(slot);
    figures.rungs = wrestler.rungTarget;
    wrestler.stop().act('hold');
    this.#toLadder(wrestler);
    wrestler.call(() => (character.yawT = ringYaw(slot)));
    wrestler
      .leap(top, { seconds: 0.35, height: 0.25, soft: true })
      .leap(edge, { seconds: 0.35, height: 0.35, soft: true });
    // High enough to clear the top rope by 0.15.
    wrestler.leap(inside, { seconds: 0.55, height: RING.ropeTopY - RING.matY + 0.15, soft: true }).call(() => {
      // Until this landing the wrestler still counts as beside the ring. The figures and the slot
      // have to be settled before `reflow` below deals with the cast.
      Object.assign(figures, { where: 'ring', stamina, rungs: 0 });
      slot.taken = false;
      // The local `slot` still refers to the place that was given up, which the next line needs.
      wrestler.slot = undefined;
      this.cast.ringside.show(slot, false);
      effects.spark(wrestler.position.clone().setY(RING.matY + 1.2), 40, 5, wrestler.color.getHex());
      excite(mood, 1.5);
      for (const x of [-1, 1]) effects.cannon(x, -1, new Vector3(-0.3 * x, 1, 0.3), 70, 5);
      tell('runIn');
      returns();
      character.cheerT = 1.3;
      wrestler.act('ready').faceCamera();
      this.cast.reflow();
    });
    wrestler.wait(1.3).call(() => this.cast.walkHome(wrestler));
    look(inside, 0.35, 2.6);
    return 2700;
  }

  celebrate(winner: Wrestler): number {
    const { clock, effects, mood, tell } = this.props;
    const centre = new Vector3(0, RING.matY, 0.2);
    for (const wrestler of this.cast.all) {
      if (wrestler === winner) continue;
      // Steps of 1.3 radians by seat scatter the others on an arc. The absolute sine below keeps
      // them at z = -0.2 or further back, behind the winner.
      const angle = 0.15 * Math.PI + 1.3 * wrestler.seat;
      const spot = new Vector3(2.1 * Math.cos(angle), RING.matY, -2.1 * Math.abs(Math.sin(angle)) - 0.2);
      wrestler.stop();
      // Somebody may still be in the air, or just climbing.
      if (wrestler.figures.where === 'ring') wrestler.walk(spot, { speed: 2.4 });
      else if (wrestler.slot) wrestler.position.copy(wrestler.slot.stand);
      // Queued, so those who walk turn and clap once they have arrived.
      wrestler.call(() => wrestler.face(centre.x, centre.z).act('clap'));
    }
    winner.stop().act('ready').walk(centre, { speed: 2.8 });
    // The belt, the flash and the `win` moment wait until the winner has reached the centre.
    winner.call(() => {
      winner.faceCamera().act('out');
      this.cast.belt.putOn(winner);
      effects.spark(winner.position.clone().setY(RING.matY + 1.6), 50, 5, '#ffd400');
      mood.flash = 0.5;
      tell('win');
    });
    // Three volleys from all four corners, aimed inwards.
    for (const atS of [0.6, 1.3, 2]) {
      clock.later(atS, () => {
        for (const x of [-1, 1]) {
          for (const z of [-1, 1]) effects.cannon(x, z, new Vector3(-0.35 * x, 1, -0.35 * z), 30, 6.5);
        }
        tell('confetti');
      });
    }
    clock.later(2.6, () => (winner.character.cheerT = 1.6));
    mood.boost = 2;
    return 4200;
  }

  /**
   * The shock alone, without touching the figures. Power 3 shakes the camera by 0.23 and excites
   * the crowd by 1.
   */
  #hit(victim: Wrestler, power: number): void {
    this.props.effects.hit(victim, power);
    this.props.jolt(0.08 + 0.05 * power);
    excite(this.props.mood, 0.4 + 0.2 * power);
  }

  #react(victim: Wrestler, { power, stamina, out, way }: Blow): void {
    const { effects, tell, jolt } = this.props;
    const { character, figures, position } = victim;
    // Taken before the figures are overwritten, since the number shown is the difference; no loss
    // shows no number.
    const lost = figures.stamina - stamina;
    figures.stamina = Math.max(0, stamina);
    if (lost > 0) effects.loss(victim, lost);
    victim.stop().act('ready');
    // Faces against the blow, so being driven along `way` means going backwards.
    faceAtOnce(victim, -way.x, -way.z);
    if (out) {
      this.cast.throwOut(victim, way);
      // From here `throwOut` has the victim; the steps below would send them home into the ring.
      return;
    }
    character.flailT = 0.5;
    const driven = 0.35 + 0.25 * power;
    if (power >= 3) {
      const to = lyingPlace(position, way, driven);
      const axis = UP.clone().cross(way);
      victim.leap(to, { seconds: 0.62, height: 1.5, spin: 2 * Math.PI, axis, flails: true }).call(() => {
        // After a full turn the leap ends upright, so the pose jumps most of the way down on
        // landing and eases over the rest.
        character.fall = 0.8;
        character.fallT = 1;
        effects.dust(to, 14, 2.4);
        jolt(0.3);
        tell('thud');
      });
      victim.wait(0.9);
    } else {
      const to = position.clone().addScaledVector(way, driven);
      to.set(inside(to.x, 0.45), RING.matY, inside(to.z, 0.45));
      // Falls less far near the ropes, so that the head does not go through them.
      character.fallT = Math.min(power === 2 ? 0.75 : 0.45, fallRoom(to, way));
      victim.slide(to, 0.28).wait(power === 2 ? 0.55 : 0.3);
    }
    // Getting up starts here and has 0.45 s before the walk home.
    victim.call(() => (character.fallT = 0)).wait(0.45);
    victim.call(() => this.cast.walkHome(victim));
  }

  /** A step up to the ladder for somebody still on the floor. */
  #toLadder(wrestler: Wrestler): void {
    const { slot, position } = wrestler;
    // Somebody already on a rung stands higher than this and climbs on from there.
    if (!slot || position.y > 0.05) return;
    wrestler.walk(slot.stand.clone().addScaledVector(slot.out, -0.1), { seconds: 0.2 });
  }
}
