/*
 * Plays one delivery as a film on its own clock: run-up to RELEASE_S, flight to CONTACT_S, then
 * the shot until the ball's outcomeS, and an aftermath until endS. The owner turns real time into
 * film time with paced, hands that to step, and drops the film once over is true. The film mostly
 * sets wishes on the shared players and camera, which the owner then steps. Private flags go from
 * false to true once and keep each turn of the story from happening twice. The script hears of the
 * release, the contact and the outcome, in that order.
 */
import { type Object3D, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import type { TargetCamera } from '../../../scene/camera';
import { heading, smoothStep } from '../../../scene/easing';
import type { PuffPool } from '../../../scene/puffs';
import { type Ball, ballOf, batAngle, CONTACT_S, type Kind, moveBall, RELEASE_S } from '../film';
import type { Delivery } from '../state';
import { CREASE, MARK, type Players } from './players';
import type { Wicket } from './wicket';

interface Set {
  players: Players;
  wicket: Wicket;
  ball: Object3D;
  camera: TargetCamera;
  puffs: PuffPool;
}

/** What the scene does at the turns of a film. */
interface Script {
  /**
   * Called once, after the ball has been put in the hand and made visible.
   */
  bowled(): void;
  /** The ball has met the bat or the stumps. */
  struck(kind: Kind): void;
  /**
   * Called once, when all have taken their poses. A film ended early never calls it.
   */
  outcome(ball: Ball): void;
}

const { sin, max, PI } = Math;
const RUN_UP = { fromMps: 4.4, gainsMps: 5.4, armsFrom: 0.68 };
const FOLLOW_THROUGH_S = 0.55;
/** How long a boundary is watched before the picture goes back to the batter. */
const ON_THE_SHOT_S = 0.5;
/** The film slows down for these many real seconds, to this rate. */
const SLOWED: Partial<Record<Kind, { leftS: number; rate: number }>> = {
  wicket: { leftS: 0.45, rate: 0.4 },
  six: { leftS: 0.07, rate: 0.03 },
  four: { leftS: 0.05, rate: 0.03 },
};
const JOLTS: Record<Kind, number> = { wicket: 0.2, run: 0.04, four: 0.12, six: 0.22, leave: 0 };

/** One ball on the ground, from the bowler's run-up until everybody walks back. */
export class BallFilm {
  over = false;
  readonly #ball: Ball;
  /**
   * Where the flight starts. The bowler's real place replaces this at the release, before moveBall
   * first reads it.
   */
  readonly #hand = new Vector3(0.4, 2.15, -16);
  #seconds = 0;
  #slow = { leftS: 0, rate: 1 };
  #released = false;
  #struck = false;
  #done = false;
  #ran = false;
  #closeUp = false;

  /** Everybody is on their way to their places. */
  constructor(
    delivery: Delivery,
    private readonly set: Set,
    private readonly script: Script,
  ) {
    this.#ball = ballOf(delivery);
    const { bowler, striker, field } = set.players;
    // Anybody still too far from their place is put there at once. This has to come before go,
    // which overwrites the target that snap uses.
    if (bowler.awayFrom(MARK.x, MARK.z) > 1.2) bowler.snap();
    if (striker.awayFrom(CREASE.x, CREASE.z) > 0.3) striker.snap();
    const { x, z } = bowler.character;
    bowler.go(0.6, -16.6, heading(-x, -z)).speed = RUN_UP.fromMps;
    for (const fielder of field) {
      const { to } = fielder;
      // Fielders walk in 1.4 towards the point (0, -1): one posted at (20, -1) goes to (18.6, -1).
      // The step starts from the current target, so places must be set afresh before each film or
      // the field would creep in ball by ball. Nobody may be posted on that point itself, where
      // far is 0.
      const far = Math.hypot(to.x, to.z + 1);
      fielder.go(to.x - (1.4 * to.x) / far, to.z - (1.4 * (to.z + 1)) / far, to.yaw).speed = 1.5;
    }
  }

  /** The film's share of a stretch of real time. */
  paced(real: number): number {
    // Takes the rate before counting down, so the frame in which the slow stretch runs out is
    // still slowed whole. After a wicket, 0.45 real seconds at 0.4 show about 0.18 seconds of
    // film.
    const { leftS, rate } = this.#slow;
    this.#slow.leftS = max(0, leftS - real);
    return leftS > 0 ? real * rate : real;
  }

  step(dt: number): void {
    const { set } = this;
    const ball = this.#ball;
    // One long step may pass several marks. The checks below stand in the order of the story, so
    // release, contact and outcome still happen in turn within it.
    const now = (this.#seconds += dt);
    if (now < RELEASE_S) this.#runUp(now / RELEASE_S);
    else if (!this.#released) this.#release();
    if (this.#released) this.#followThrough((now - RELEASE_S) / FOLLOW_THROUGH_S);
    this.#swingBat();
    // What has knocked over the stumps still has to come to rest.
    if (this.#released && (!this.#done || ball.kind === 'wicket')) moveBall(set.ball.position, ball, this.#hand, now);
    // The argument to smoothStep is 0 at 45% of the flight and 1 at 95%.
    if (this.#released && !this.#struck)
      set.players.riseBehind(smoothStep(2 * ((now - RELEASE_S) / (CONTACT_S - RELEASE_S) - 0.45)));
    if (now >= CONTACT_S && !this.#struck) this.#contact();
    if (this.#struck && !this.#done && ball.kind !== 'leave' && ball.kind !== 'wicket') this.#chase();
    if (now >= ball.outcomeS && !this.#done) {
      // Settling comes first, so the poses stand when the script hears of it. It also sets #done,
      // so a listener that ends this film at once doesn't settle it twice.
      this.#settle();
      this.script.outcome(ball);
    }
    this.#comeNear();
    if (now >= ball.endS) this.end();
  }

  /** Whatever it still had to show is settled unseen. */
  end(): void {
    // May be called again without harm, and early, when the next ball is bowled before this one is
    // over. The batters change ends only if they had set off.
    if (this.over) return;
    if (!this.#done) this.#settle();
    if (this.#ran) this.set.players.swapEnds();
    this.over = true;
  }

  #runUp(share: number): void {
    const { bowler } = this.set.players;
    const { character } = bowler;
    // Speeds up from 4.4 to 9.8, with the argument reaching 1 at 87% of the run-up.
    bowler.speed = RUN_UP.fromMps + RUN_UP.gainsMps * smoothStep(1.15 * share);
    character.fwd = 0.12 + 0.2 * share;
    // Half a sine wave: off the ground at 60% of the run-up, 0.2 high at 73%, down again at 86%.
    bowler.hop = share > 0.6 && share < 0.86 ? 0.2 * sin((PI * (share - 0.6)) / 0.26) : 0;
    if (share <= RUN_UP.armsFrom) return;
    character.act = 'bowl';
    // Goes from 0.15 to 0.65, exactly where #followThrough takes it on towards 1. Change one and
    // the arm would jump at the release.
    character.bowl = 0.15 + 0.5 * smoothStep((share - RUN_UP.armsFrom) / (1 - RUN_UP.armsFrom));
    character.fwd = 0.3;
    bowler.stiff = 34;
  }

  #release(): void {
    const { players, ball } = this.set;
    const { x, z } = players.bowler.character;
    this.#released = true;
    // Fixed once. The whole flight is reckoned from here, while the bowler runs on.
    this.#hand.set(x - 0.25, 2.15, z + 0.4);
    ball.position.copy(this.#hand);
    ball.visible = true;
    players.runner.go(1.5, -14, heading(-1.5, 14)).speed = 2.2;
    this.script.bowled();
  }

  #followThrough(share: number): void {
    const { bowler } = this.set.players;
    const { character } = bowler;
    // The act is no longer 'bowl' once the arm is down or #settle has given another pose, which
    // must not be overwritten.
    if (character.act !== 'bowl') return;
    if (share >= 1) {
      character.act = 'idle';
      character.fwd = 0.08;
      bowler.speed = 2;
      bowler.stiff = 12;
      return;
    }
    // Quick at first, then easing out: halfway through, the arm is already at 0.91.
    character.bowl = 0.65 + 0.35 * (1 - (1 - share) ** 2);
    character.fwd = 0.42 - 0.2 * share;
    bowler.hop = 0;
    bowler.to.z = -13.6;
    bowler.speed = 5.5 - 3.5 * share;
  }

  #swingBat(): void {
    const { striker } = this.set.players;
    const { character } = striker;
    const { kind } = this.#ball;
    // A run leaves the bat to #run as soon as they set off. After any other outcome #settle has
    // the say.
    if (character.golf === null || this.#ran || (this.#done && kind !== 'run')) return;
    character.golf = batAngle(this.#ball, this.#seconds);
    // Counts from 0.3 seconds before contact, so the stride below is complete (0.3 - 0.1 over 0.2
    // is 1) just as the ball arrives.
    const swung = this.#seconds - (CONTACT_S - 0.3);
    if (kind === 'leave') striker.crouchT = 0.3 - 0.2 * smoothStep((swung + 0.3) / 0.4);
    else if (swung > 0) {
      const into = smoothStep((swung - 0.1) / 0.2);
      striker.stiff = 60;
      striker.stride = 0.6 * into;
      striker.crouchT = 0.42 + 0.15 * into - 0.2 * smoothStep((swung - 0.5) / 0.4);
    }
  }

  #contact(): void {
    const { kind, wickets } = this.#ball;
    const { camera, wicket } = this.set;
    // Set before the return for a leave, or #contact would be called again on each step.
    this.#struck = true;
    if (kind === 'leave') return;
    if (kind === 'wicket') wicket.fall();
    else this.#sendFielder();
    this.#dust(kind === 'wicket' ? '#e9cf9a' : '#ffffff', kind === 'wicket' ? 12 : 6);
    camera.jolt(JOLTS[kind] + (wickets > 1 ? 0.1 : 0));
    // A fresh object each time: paced counts leftS down in it and would otherwise wear out the
    // shared SLOWED entry. A run has no entry and stays at full speed.
    this.#slow = { leftS: 0, rate: 1, ...SLOWED[kind] };
    this.script.struck(kind);
  }

  #sendFielder(): void {
    const { field } = this.set.players;
    const { kind, end } = this.#ball;
    if (kind === 'six') {
      for (const { character } of field) character.act = 'look';
      return;
    }
    // Sorts a copy, since sort works in place and others rely on the order of the field. Distance
    // is from where fielders are now, not from their posts.
    const nearest = [...field].sort((a, b) => a.awayFrom(end.x, end.z) - b.awayFrom(end.x, end.z))[0];
    // A ball ending at x 55 is chased only to 38, inside the rope's radius of 40.
    if (nearest) nearest.go(clamp(end.x, -38, 38), clamp(end.z, -46, 30), nearest.to.yaw).speed = 7;
  }

  /** The camera and the runners, while a shot is on its way. */
  #chase(): void {
    const { ball: flying, camera, puffs } = this.set;
    const { kind, way, end, arc, count, outcomeS } = this.#ball;
    const at = flying.position;
    const share = clamp((this.#seconds - CONTACT_S) / (outcomeS - CONTACT_S), 0, 1);
    puffs.puff(at, 1, { color: '#ff6a55', speed: 0.05, spread: 0.02, size: 0.2, growth: 0.2, lifeS: 0.5 });
    if (kind === 'run') {
      // They set off 0.2 seconds after contact, and #ran keeps it to once.
      if (!this.#ran && this.#seconds > CONTACT_S + 0.2) this.#run();
      return;
    }
    const high = kind === 'six' ? arc : 0;
    // Sixes are followed from behind and above, further back the higher they go: an arc of 20
    // gives 16 units. Fours take turns by count, the even ones followed like this and the odd ones
    // seen from a fixed high place.
    if (high || count % 2 === 0) {
      const back = 8 + 0.4 * high;
      // The view moves from a quarter to three quarters of the way between ball and landing place.
      const ahead = 0.25 + 0.5 * share * share;
      camera
        .from(at.x - way.x * back + 1.5, max(3, 0.5 * at.y + 3.2 + 0.1 * high), at.z - way.z * back)
        .towards(at.x + (end.x - at.x) * ahead, at.y + (end.y - at.y) * ahead, at.z + (end.z - at.z) * ahead, 48);
    } else {
      camera
        .from(2 - 6 * way.x, 14, 9)
        .towards(at.x + (end.x - at.x) * 0.4, at.y * 0.6, at.z + (end.z - at.z) * 0.4, 46);
    }
  }

  #run(): void {
    const { striker, runner } = this.set.players;
    this.#ran = true;
    for (const [one, x, z] of [
      [striker, -0.95, -14.7],
      [runner, 1.5, -1.3],
    ] as const) {
      one.go(x, z, one.to.yaw);
      one.speed = 7.4;
      one.stride = 0;
      one.crouchT = 0.08;
      one.stiff = 22;
      one.character.golf = 0.45;
      one.character.fwd = 0.32;
    }
  }

  /** Everybody takes it as it is. */
  #settle(): void {
    const { players, ball } = this.set;
    const { kind } = this.#ball;
    const { striker, bowler, keeper, umpire } = players;
    this.#done = true;
    striker.stride = 0;
    striker.stiff = 9;
    // Batters who are running keep the running pose, with its slight crouch.
    if (!this.#ran) striker.crouchT = 0;
    if (kind === 'wicket') {
      players.appeal();
      striker.character.golf = null;
      striker.character.act = 'slump';
      striker.character.fwd = 0.25;
    } else if (kind === 'four' || kind === 'six') {
      striker.character.golf = null;
      striker.character.act = 'pump';
      striker.character.fwd = 0;
      bowler.character.act = 'slump';
      bowler.character.fwd = 0.2;
      // The umpire's signals bear the same names as the kinds, so a renamed kind needs its act
      // renamed too.
      umpire.character.act = kind;
    } else if (kind === 'leave') {
      keeper.character.act = 'catch';
      // Caught by the keeper. The ball isn't moved after this, so it would hang in the air if
      // still drawn.
      ball.visible = false;
    }
  }

  /** On the broken stumps, and on a batter who has hit a boundary. */
  #comeNear(): void {
    const { camera } = this.set;
    const { kind, outcomeS } = this.#ball;
    // Runs after #chase in the same step, so its camera wish is the one that counts.
    if (kind === 'wicket' && this.#struck) camera.from(2.5, 1.2, 2.5).towards(-0.1, 0.95, -0.5, 46);
    else if ((kind === 'four' || kind === 'six') && this.#seconds > outcomeS + ON_THE_SHOT_S) {
      camera.from(2.6, 1.9, 2.2).towards(-0.4, 1.1, -1.2, 40);
      // A cut, as on television: on its way back the camera would brush past the fielders' heads.
      if (!this.#closeUp) camera.snap();
      this.#closeUp = true;
    }
  }

  #dust(color: string, count: number): void {
    const { puffs, ball } = this.set;
    puffs.puff(ball.position, count, {
      color,
      speed: 2.4,
      spread: 0.1,
      size: 0.14,
      growth: 1.6,
      lifeS: 0.7,
      gravity: 3,
    });
  }
}
