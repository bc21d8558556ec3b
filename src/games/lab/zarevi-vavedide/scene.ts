/*
 * Stages the whole game in 3D: the sleeping dragon, the tail that marks the zone, the tiptoeing
 * player, flying gems, chest and camera. The game calls one method per moment; it poses the
 * figures, queues timed steps on the shared clock and returns how long the moment takes in
 * milliseconds, while delays inside are in seconds. Callbacks named lands run when the visible
 * result is there, which is before that time is up. The current mode and shot steer animate, which
 * moves everything on each frame and aims the camera last. Anything still pending is cleared
 * before a new visit, a restore or the celebration.
 */
import { type Object3D, Vector3 } from 'three';
import { angleOf, BOARD_ORDER } from '../../../common/board';
import { BULL } from '../../../common/dart';
import { clamp, range } from '../../../common/numbers';
import { Confetti } from '../../scene/confetti';
import { happens, luck, randomAround, randomIn, sineBump, smoothStep, wrapAngle } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { type ParticleKind, ParticlePool } from '../../scene/particles';
import { tryRigCharacter } from '../../scene/rig/builder';
import { type Fitted, fit } from '../../scene/shapes';
import { Cave } from './scene/cave';
import { Dragon } from './scene/dragon';
import { FlyingGems, gemColor, gemsOn, hoard } from './scene/gems';
import { angleAt, CHEST, GLITTER, HEAP, HOME, heapY, SECTOR, SIGN, spot, standOn, WALK_RADIUS } from './scene/layout';
import { MusicNotes } from './scene/music-notes';
import { Planks, spanOf } from './scene/planks';
import { Sneaker, toPlayers } from './scene/sneaker';
import { Tail } from './scene/tail';
import { Chest, GoldenEgg } from './scene/treasure';

type CaveCalls = {
  onTail: [];
  onClink: [];
  onBank: [];
  onCreak: [];
  onWake: [];
  onSneeze: [];
  onEgg: [];
};

/**
 * A position in the game that can be shown at once: seat is an index into the players, sack the
 * gems carried, and zone and next the board numbers open for this dart and the one after.
 */
interface Standing {
  seat: number;
  sack: number;
  zone: readonly number[];
  next: readonly number[];
  sign: readonly [top: string, bottom: string];
}

const WALL_PICTURE = 'cave.webp';
const SETTING: Setting = {
  base: './zarevi-vavedide-assets/',
  models: ['mumbles', 'eyes', 'adventurer', 'gemheap'],
  pictures: [WALL_PICTURE],
  exposure: 1.12,
  haze: '#0f0a2a',
  fog: { near: 24, far: 62 },
  lens: { fov: 46, near: 0.5, far: 200, rate: 2.4, minAspect: 1.25, minUprightAspect: 1.26 },
};
/**
 * Shared by the winning heap and the player who stands on it, so the two stay together.
 */
const WIN_SPOT = new Vector3(-3.1, 0, 6.6);
const LOBBY_HOP_S = 5;
const NOTHING = () => {};
/** Tags what ends a pose. */
const POSE = 'pose';
const { min, max, abs, sin, floor, PI } = Math;

const SPARK: ParticleKind = {
  color: '#fff6d8',
  color2: '#ffd76a',
  speed: 1.6,
  lifeS: 0.9,
  size: 0.26,
  gravity: -3.5,
  drag: 1.2,
  upSpeed: 0.6,
};
const TWINKLE: ParticleKind = { color: '#fff2b0', speed: 0.06, lifeS: 1, size: 0.42, gravity: 0, drag: 0 };

/**
 * Scratch vectors, reused to spare new objects. Their values hold only until the next use, so
 * whatever must last longer takes a clone or a vector of its own.
 */
const at = new Vector3();
const way = new Vector3();

/** A dragon asleep on his treasure, and somebody small on tiptoe round him. */
export class CaveScene extends GameScene<CaveCalls> {
  readonly #cave: Cave;
  readonly #planks = new Planks();
  readonly #dragon: Dragon;
  readonly #tail: Tail;
  readonly #sneaker: Sneaker | undefined;
  readonly #chest = new Chest();
  readonly #egg = new GoldenEgg();
  readonly #notes = new MusicNotes();
  readonly #sparks: ParticlePool;
  readonly #glitter: Confetti;
  readonly #gems: FlyingGems;
  readonly #winHeap: Fitted | undefined;
  #players: readonly { name: string; color: string }[] = [];
  /**
   * The mode picks the idle behaviour and the camera; the shot matters only while playing.
   */
  #mode: 'lobby' | 'play' | 'won' = 'lobby';
  #shot: 'play' | 'wake' = 'play';
  /** What the tail does once it lies: the banner waits for it. */
  #flops = NOTHING;
  #lobbyS = 0;
  #lobbyAt = 3;
  #wonS = 0;

  /**
   * The models may be missing, so the sneaker and the winning heap can be undefined and the rest
   * of the scene has to work without them. The lobby comes last because it poses all the parts
   * made before it.
   */
  constructor(stage: Stage<CaveCalls>) {
    super(stage);
    const light = !!stage.options.light;
    const { models, pictures } = stage;
    const heap = models.get('gemheap');
    this.#cave = new Cave({ wall: pictures.get(WALL_PICTURE), heap, light });
    this.#dragon = new Dragon(models.get('mumbles'), models.get('eyes'));
    // Wrapped in a function so that #flop runs on this scene and reads #flops when the tail lies,
    // not now.
    this.#tail = new Tail(() => this.#flop());
    const character = tryRigCharacter(models.get('adventurer'), 0);
    this.#sneaker = character && new Sneaker(character, light);
    this.#sparks = new ParticlePool(light ? 200 : 520);
    this.#glitter = new Confetti(light ? 90 : 260, { colors: GLITTER, size: { width: 0.2, height: 0.24 } });
    this.#gems = new FlyingGems(this.clock, this.#sparks);
    this.#winHeap = heap && fit(heap, 2.7);
    const { world } = this;
    world.add(this.#cave, this.#planks, hoard(), this.#dragon, this.#tail, this.#chest, this.#egg);
    world.add(this.#notes, this.#gems, this.#sparks, this.#glitter);
    for (const more of [this.#sneaker, this.#winHeap] as (Object3D | undefined)[]) if (more) world.add(more);
    this.#winHeap?.position.set(WIN_SPOT.x, -0.1, WIN_SPOT.z);
    this.lobby();
  }

  /**
   * Setting up goes through restore, which sets the mode to play and brings back the chest and the
   * tags. The lobby's own changes therefore have to follow it.
   */
  lobby(): void {
    this.setup([{ name: '', color: '#ffd400' }]);
    this.#mode = 'lobby';
    this.#lobbyS = 0;
    this.#chest.show(false);
    this.#sneaker?.showTags(false);
    this.#sneaker?.position.copy(spot(WALK_RADIUS, 0.7 * PI));
    this.#creak(this.#lobbyZone());
  }

  /**
   * The players have to be stored before restore, because #hand looks up the name and colour by
   * seat.
   */
  setup(players: readonly { name: string; color: string }[]): void {
    this.#players = players;
    this.restore({ seat: 0, sack: 0, zone: [], next: [], sign: ['TIPTOE', 'TREASURE'] });
  }

  /** Straight to a position, with nothing moving and nothing heard. */
  restore({ seat, sack, zone, next, sign: [top, bottom] }: Standing): void {
    this.#clear();
    this.#mode = 'play';
    this.#cave.sign.write(top, bottom);
    this.#hand(seat);
    this.#sneaker?.goHome();
    this.#sneaker?.carry(sack);
    // First the planks and the tail get their new goal, then settle ends the movement. The other
    // way round they would still be moving after a restore.
    this.#creak(zone, next);
    this.#planks.settle();
    this.#tail.settle();
  }

  sign(top: string, bottom: string): void {
    this.#cave.sign.write(top, bottom);
    this.#cave.sign.swing();
    this.#cave.flare();
    this.#burst(at.copy(SIGN).setY(1.2), 26, { speed: 3, size: 0.4, color2: '#ff7ad0' });
  }

  /**
   * Returns milliseconds, like the other moments: the sign is called and the game gets 0.7 seconds
   * for it to be read.
   */
  round(round: number, total: number): number {
    this.sign('ROUND', `${round} / ${total}`);
    return 700;
  }

  /** The next one comes on tiptoe, while the tail looks for another plank. */
  visit(seat: number, zone: readonly number[], next: readonly number[], lands: () => void): number {
    // On a slow device the last moment may still be under way.
    this.clock.clear();
    this.#gems.removeAll();
    // A lullaby resets this by a timer after 4 seconds, and the clear above may have dropped that
    // timer.
    this.#dragon.happy = false;
    this.#shot = 'play';
    this.#hand(seat);
    const sneaker = this.#sneaker;
    sneaker?.goHome();
    sneaker?.showTags(true);
    sneaker?.carry(0);
    sneaker?.act('wave', 1.1);
    // Has to be read before sleep() below, as it decides how long the visit takes.
    const woken = !this.#dragon.asleep;
    this.#dragon.sleep();
    // Set before #creak starts the tail, so that the flop finds the callback of this visit and not
    // one left from the last.
    this.#flops = lands;
    // The longer of two things that run side by side: 1300 for a dragon that has to lie down
    // again, and 1100 or 500 for the planks and tail.
    return max(woken ? 1300 : 0, this.#creak(zone, next));
  }

  /** The zone for the next dart of a visit, and for the one after it. */
  widen(zone: readonly number[], next: readonly number[]): number {
    // #flops is left alone here: a wider zone has no callback of its own to wait for.
    this.#creak(zone, next);
    return 300;
  }

  miss(): number {
    this.#sneaker?.act('look', 0.8);
    return 500;
  }

  /** `sack` is what it holds with these gems. */
  grab(number: number, gems: number, sack: number, lands: () => void): number {
    const sneaker = this.#sneaker;
    if (!sneaker) return 300;
    this.#straighten();
    // For the bull nobody walks; the gems come from above the top of the heap instead of from a
    // plank.
    const isBull = number === BULL;
    const seconds = isBull ? 0 : sneaker.go(standOn(number));
    const from = isBull ? new Vector3(0.6, HEAP.height + 0.5, 1.6) : gemsOn(number);
    // Queued behind the walk, so he turns and reaches out only once he stands at the plank.
    sneaker.call(() => {
      sneaker.faceHeap().act('catch');
      sneaker.character.fwd = 0.45;
      sneaker.crouch = 0.12;
    });
    // At most nine gems fly, however many were won; the count in the sack below makes up the
    // difference.
    const flying = min(gems, 9);
    // Both ends of the flight share this vector: calling from() writes the sack's current place
    // into it, and so moves the target too. Read here, it would be the place before the walk.
    const mouth = new Vector3();
    for (const gem of range(0, flying - 1)) {
      this.#gems.toss({
        from: () => {
          sneaker.sack.mouth(mouth);
          return from;
        },
        to: mouth,
        color: gemColor(gem + BOARD_ORDER.indexOf(number) + 1),
        delayS: seconds + 0.25 + 0.09 * gem,
        seconds: 0.45,
        height: 1.1 + 0.25 * (gem % 3),
        lands: () => {
          // Counts up from what was there before. For 2 gems and a sack of 5 it shows 4, then 5.
          // With 12 gems in 9 flights from an empty sack, the first shows 1, the fifth 7 and the
          // last 12, so the rounding ends on the true total.
          sneaker.carry(sack - gems + Math.round((gems * (gem + 1)) / flying));
          sneaker.sack.kick();
          this.#burst(sneaker.sack.mouth(at), 5, { size: 0.22, color2: '#ff9be0' });
          this.cb('onClink');
          // The game may go on at the first gem; the others land while it does.
          if (gem === 0) lands();
        },
      });
    }
    // The moment the last gem lands: its delay of 0.25 + 0.09 per gem before it, plus 0.45 in the
    // air. Two gems from the bull are in after 0.79 seconds, and the method returns 1040.
    const over = seconds + 0.7 + 0.09 * max(0, flying - 1);
    // Tagged, so that #straighten at the start of the next moment can cancel it. Untagged, it
    // could stop a walk that has just begun.
    this.clock.later(over + 0.12, () => this.#straighten(), POSE);
    return Math.round(1000 * (over + 0.25));
  }

  lullaby(): number {
    this.#notes.play();
    this.#dragon.happy = true;
    // He goes on smiling after the 1500 returned below; the game need not wait for the end of it.
    this.later(4, () => {
      this.#dragon.happy = false;
    });
    return 1500;
  }

  egg(gems: number, lands: () => void): number {
    this.#egg.rise();
    this.cb('onEgg');
    // The gems count only when the egg has risen, so the chest, the cheer and the callback share
    // this one step, 0.45 seconds before the moment ends.
    this.later(1.75, () => {
      this.#chest.pop();
      this.#chest.countUp(gems, 0.5, 1.5);
      this.#burst(this.#chest.mouth, 40, { speed: 3.4, size: 0.4, color2: '#ffb02a', upSpeed: 1.5 });
      if (this.#sneaker) this.#sneaker.character.cheerT = 0.9;
      lands();
    });
    return 2200;
  }

  /** Home with the sack, and into the chest. */
  bank(gems: number, lands: () => void): number {
    const sneaker = this.#sneaker;
    if (!sneaker) return 300;
    this.#straighten();
    const walkS = sneaker.go(HOME, 'tiptoe', 2.1);
    // At most 14 gems fly. The counting of the chest is stretched with their number, but lasts at
    // least half a second.
    const flying = min(gems, 14);
    const startS = walkS + 0.2;
    const mouth = new Vector3();
    sneaker.call(() => sneaker.face(CHEST.x, CHEST.z).act(gems ? 'catch' : 'idle'));
    if (gems) this.later(startS, () => this.#chest.countUp(gems, max(0.5, 0.08 * flying + 0.3), 1.6));
    for (const gem of range(0, flying - 1)) {
      this.#gems.toss({
        from: () => sneaker.sack.mouth(mouth),
        to: this.#chest.mouth,
        color: gemColor(gem),
        delayS: startS + 0.08 * gem,
        seconds: 0.42,
        height: 0.9,
        size: 0.17,
        lands: () => {
          this.#chest.pop();
          // Empties evenly over the flights: 5 gems leave 4, 3, 2, 1, 0, while 28 gems in 14
          // flights go down by 2 each time. The value can be a fraction when the gems do not
          // divide evenly.
          sneaker.carry(gems * (1 - (gem + 1) / flying));
          this.#burst(this.#chest.mouth, 4, { size: 0.2 });
        },
      });
    }
    // Five gems end 0.85 seconds after the start, just behind the last landing at 0.74. With an
    // empty sack there is no flight to wait for, yet the callbacks below still run.
    const over = startS + (gems ? 0.08 * flying + 0.45 : 0);
    this.later(over, () => {
      sneaker.carry(0);
      sneaker.act('idle');
      if (gems) {
        sneaker.character.cheerT = 1.3;
        sneaker.character.yawT = toPlayers(sneaker.position);
        this.#burst(at.copy(this.#chest.mouth).setY(1.4), 22, {
          speed: 2.6,
          size: 0.34,
          color2: '#ff7ad0',
          upSpeed: 1.2,
        });
      }
      this.cb('onBank');
      lands();
    });
    return Math.round(1000 * (over + (gems ? 1 : 0.2)));
  }

  /** The plank rattles, he sits up and looks round, draws a long breath, and it all goes flying. */
  creak(number: number, keep: number, lands: () => void): number {
    const sneaker = this.#sneaker;
    let walkS = 0;
    if (sneaker) {
      this.#straighten();
      walkS = sneaker.go(standOn(number));
      sneaker.call(() => sneaker.faceHeap().act('six'));
    }
    const angle = angleOf(number);
    this.later(walkS, () => {
      this.#planks.rattle(number);
      this.#burst(spot(4.35, angle, 0.3), 14, { speed: 2.2, size: 0.3, color: '#ffb02a', color2: '#ff5a20' });
      this.camera.jolt(0.1);
      this.cb('onCreak');
    });
    this.later(walkS + 0.45, () => {
      // Changes the angle on the board into the dragon's own turn. Number 3, half way round from
      // 20, gives PI - PI = 0; number 6 at PI / 2 stays at PI / 2.
      this.#dragon.wakeUp(wrapAngle(PI - angle));
      this.#shot = 'wake';
      sneaker?.showTags(false);
      this.cb('onWake');
    });
    this.later(walkS + 1.25, () => this.#dragon.sneeze());
    // The game hears of it before #sneeze empties the sack on screen; the order heard is sneeze,
    // then lands.
    this.later(walkS + 2.15, () => {
      this.cb('onSneeze');
      lands();
      this.#sneeze(keep);
    });
    this.later(walkS + 2.95, () => {
      this.#shot = 'play';
      sneaker?.showTags(true);
      this.#flee(keep);
    });
    // The run home starts only later, in #flee, so its time is estimated here from the way round
    // the circle plus 3 for the rest, at 8.5 a second. More than 1.3 seconds is not waited for.
    const homeS = min(1.3, (abs(wrapAngle(angleAt(HOME) - angle)) * WALK_RADIUS + 3) / 8.5);
    return Math.round(1000 * (walkS + 2.95 + homeS + 0.3));
  }

  badges(gems: number): number {
    // A copy, since the figure may move while the badges are still waiting to fly.
    const from = this.#sneaker?.position.clone() ?? HOME.clone();
    from.y = 2.3;
    this.#burst(from, 24, { speed: 2.4, size: 0.4, color: '#ffd400', upSpeed: 1 });
    for (const badge of range(0, 2)) {
      this.#gems.toss({
        // The three start side by side, at -0.5, 0 and 0.5 from the middle.
        from: () => at.copy(from).setX(from.x + 0.5 * (badge - 1)),
        to: this.#chest.mouth,
        color: '#ffd400',
        delayS: 0.45 + 0.14 * badge,
        seconds: 0.55,
        height: 1,
        size: 0.24,
        lands: () => this.#chest.pop(),
      });
    }
    this.later(1, () => this.#chest.countUp(gems, 0.4, 1.4));
    this.#sneaker?.act('pump', 1.5);
    return 1700;
  }

  celebrate(seat: number): number {
    // Clearing sends the sneaker home and shows the chest again, so the winning pose and the
    // hidden chest have to come after it.
    this.#clear();
    this.#mode = 'won';
    this.#wonS = 0;
    this.#hand(seat);
    // An empty zone: the tail is given no place to point at.
    this.#creak([]);
    this.#dragon.happy = true;
    this.sign('QUIETEST', 'FEET');
    this.#chest.show(false);
    const sneaker = this.#sneaker;
    if (!sneaker) return 4000;
    sneaker.carry(0);
    sneaker.stand(WIN_SPOT, toPlayers(WIN_SPOT));
    sneaker.sack.visible = false;
    sneaker.character.party = true;
    return 4000;
  }

  /**
   * Read afresh each time, so the dragon counts only while the camera is on him awake.
   */
  override get sights() {
    return { sneaker: this.#sneaker, dragon: this.#shot === 'wake' ? this.#dragon.figure : undefined };
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { dragon: this.#dragon, heap: this.#cave.heap, sign: this.#cave.sign, sneaker: this.#sneaker };
  }

  /**
   * The order matters. #roam may hand the sneaker a path before he moves, the tail reads the
   * dragon's waking after the dragon's own update, and #party sets the winner's height after the
   * sneaker's update so that it stands. Sparks step once the emitters have had their turn, and the
   * camera aims last.
   */
  protected animate(dt: number): void {
    const { t } = this;
    this.#roam(dt);
    this.#sneaker?.update(dt, t);
    this.#planks.update(t, dt);
    this.#dragon.update(t, dt);
    // Held between 0 and 1, whatever the dragon's own value does.
    this.#tail.update(t, dt, max(0, min(1, this.#dragon.wake)));
    this.#notes.update(t, dt);
    this.#chest.update(dt);
    if (this.#egg.update(dt, t) && happens(30, dt))
      this.#sparks.emit(this.#egg.position, 1, { ...TWINKLE, jitter: 0.8 });
    this.#cave.update(t, dt);
    this.#gems.step(dt);
    const glint = this.#cave.glints[floor(luck() * this.#cave.glints.length)];
    if (glint && happens(16, dt)) this.#sparks.emit(glint, 1, TWINKLE);
    this.#party(dt);
    this.#sparks.step(dt);
    this.#glitter.step(dt);
    this.#aim();
  }

  #lobbyZone(): number[] {
    // Three neighbouring planks, wrapping at both ends. At 3 they are 18, 4 and 13; at 0 the first
    // index is -1, which at() reads from the end and finds 5.
    return range(-1, 1).map((step) => BOARD_ORDER.at((this.#lobbyAt + step) % BOARD_ORDER.length) ?? 20);
  }

  /** Before the first game, the tail wanders and somebody tiptoes round and round. */
  #roam(dt: number): void {
    if (this.#mode !== 'lobby') return;
    if ((this.#lobbyS += dt) > LOBBY_HOP_S) {
      this.#lobbyS = 0;
      // Steps of 7 share no factor with the 20 numbers, so the tail visits each plank once before
      // it starts over: 3, 10, 17, 4 and so on.
      this.#lobbyAt = (this.#lobbyAt + 7) % BOARD_ORDER.length;
      this.#creak(this.#lobbyZone());
    }
    const sneaker = this.#sneaker;
    // A new path is given only when the last is finished, or he would start afresh on each frame.
    if (!sneaker || sneaker.busy) return;
    const here = angleAt(sneaker.position);
    // Eight short steps of half a sector, four planks in all, keep him on the circle instead of
    // cutting through the heap.
    const path = range(1, 8).map((step) => spot(WALK_RADIUS, here + (step * SECTOR) / 2));
    sneaker.follow(path, { seconds: 3.5, phasePerS: 11 });
  }

  #party(dt: number): void {
    const heap = this.#winHeap;
    if (heap) heap.visible = this.#mode === 'won';
    if (this.#mode !== 'won') return;
    this.#wonS += dt;
    const up = smoothStep(this.#wonS / 0.6);
    // Grows from 0.3 to full size in 0.6 seconds, with a small swell on the way.
    heap?.scale.setScalar(0.3 + 0.7 * up + 0.12 * sineBump(up));
    // The same height as the heap at its present scale, less the 0.1 it is sunk, so the winner
    // rises with it.
    if (this.#sneaker && heap) this.#sneaker.position.y = 0.8 * heap.size.y * heap.scale.y - 0.1;
    if (happens(24, dt)) this.#glitter.rain(at.copy(WIN_SPOT).setY(6.5), 3.2, 2, 5);
  }

  /**
   * Back to a quiet stage. The timers go first, and with them the steps queued by an earlier
   * moment; #flops is reset separately because the tail calls it, not the clock.
   */
  #clear(): void {
    this.clock.clear();
    this.#flops = NOTHING;
    this.#shot = 'play';
    this.#gems.removeAll();
    this.#glitter.removeAll();
    this.#sparks.removeAll();
    this.#notes.hush();
    this.#egg.visible = false;
    this.#chest.settle();
    this.#chest.show(true);
    this.#dragon.settle();
    if (!this.#sneaker) return;
    this.#sneaker.goHome();
    this.#sneaker.showTags(true);
  }

  #hand(seat: number): void {
    // A seat without a player gets no name and the yellow of the lobby, so the scene can be shown
    // before a game.
    const { name, color } = this.#players[seat] ?? { name: '', color: '#ffd400' };
    this.#sneaker?.play(name, color);
    this.#chest.belongsTo(color);
  }

  /**
   * Planks and tail move together: the planks report whether they had to move, and that goes on to
   * the tail and picks the 1100 or 500 returned. With width 0 there is no zone, so centre means
   * nothing and the tail gets null.
   */
  #creak(zone: readonly number[], next: readonly number[] = []): number {
    const { centre, width } = spanOf(zone);
    this.#planks.creakNext(next.length);
    const moves = this.#planks.creakAt(centre, width);
    this.#tail.swingTo(width ? centre : null, moves);
    return moves ? 1100 : 500;
  }

  #flop(): void {
    this.#burst(this.#tail.tip, 10, { size: 0.24 });
    this.cb('onTail');
    // Runs after the tail's own sound. It is then replaced by the empty function, so a later flop
    // does not report the same visit again.
    this.#flops();
    this.#flops = NOTHING;
  }

  #straighten(): void {
    const sneaker = this.#sneaker;
    if (!sneaker) return;
    // Also from the moment before, which a slow device may not have ended yet.
    this.clock.clear(POSE);
    sneaker.stop().act('idle');
    sneaker.crouch = 0;
    // #sneeze drops the sack into the world, so it has to be on his back again before the next
    // pose.
    sneaker.sack.pickUp();
  }

  /** Glitter all over whoever it was, and the sack's gems back onto the heap. */
  #sneeze(keep: number): void {
    const sneaker = this.#sneaker;
    // From the nose to chest height on the player, as a direction of length 1. Without a sneaker
    // it blows towards the home spot.
    const nose = this.#dragon.nose(new Vector3());
    way
      .copy(sneaker?.position ?? HOME)
      .setY(1)
      .sub(nose)
      .normalize();
    this.camera.jolt(0.35);
    this.#glitter.cannon(nose, way, 170, { speed: 11, spread: 0.9, lifeS: 2.6 });
    for (const [nth, color] of GLITTER.entries()) {
      this.#sparks.emit(nose, 14, {
        color,
        speed: 5 + 1.5 * nth,
        direction: way.clone(),
        spread: 0.7,
        lifeS: 1.5,
        size: 0.3,
        gravity: -4,
        drag: 0.8,
      });
    }
    if (!sneaker) return;
    sneaker.act('idle');
    sneaker.character.flailT = 1;
    const { sack } = sneaker;
    // Has to be read before carry(keep) at the end changes the count. A sack of 20 with 1 kept
    // sends 19 flying; beyond 26 no more are shown.
    const lost = min(26, sack.gems - keep);
    // Taken before the sack falls, so the gems start where it was on his back.
    const from = sack.mouth(new Vector3());
    sack.fallInto(this.world);
    for (const gem of range(0, lost - 1)) {
      // The square root spreads the gems evenly over the heap; a plain random radius would crowd
      // them in the middle.
      const radius = HEAP.radius * 0.85 * Math.sqrt(luck());
      this.#gems.toss({
        from: () => from,
        to: spot(radius, randomAround(PI), heapY(radius) + 0.1),
        color: gemColor(gem),
        delayS: 0.035 * gem,
        seconds: randomIn(0.75, 1.1),
        height: randomIn(2.2, 3.6),
      });
    }
    sneaker.carry(keep);
  }

  #flee(keep: number): void {
    const sneaker = this.#sneaker;
    if (!sneaker) return;
    sneaker.stop();
    sneaker.go(HOME, 'run');
    sneaker.call(() => sneaker.faceHeap().act('slump', 2));
    if (!keep) return;
    // Only the kept gems fly, up to eight. The last sets off at 0.9 + 0.56 = 1.46 seconds, and the
    // sack is emptied at 1.6, once all have left it.
    for (const gem of range(0, min(keep, 8) - 1)) {
      this.#gems.toss({
        from: () => at.copy(HOME).setY(1),
        to: this.#chest.mouth,
        color: gemColor(gem),
        delayS: 0.9 + 0.08 * gem,
        seconds: 0.42,
        height: 0.9,
        size: 0.17,
        lands: () => this.#chest.pop(),
      });
    }
    this.later(0.9, () => this.#chest.countUp(keep, 0.6, 1.6));
    this.later(1.6, () => sneaker.carry(0));
  }

  #burst(from: Vector3, count: number, looks: Partial<ParticleKind>): void {
    this.#sparks.emit(from, count, { ...SPARK, ...looks });
  }

  #aim(): void {
    const { t, camera } = this;
    if (this.#mode === 'lobby') camera.from(4.5 * sin(0.2 * t), 4.8, 12.6).towards(0, 1, 0.3);
    else if (this.#mode === 'won') {
      // On a narrow screen the view turns further left, towards the winner at x = -3.1.
      camera.from(0.2 + 0.6 * sin(0.3 * t), 4.4, 14.2).towards(camera.shape < 1.5 ? -2.2 : -1, 1.7, 2.5, 36);
    } else if (this.#shot === 'wake') camera.from(0, 6.6, 11.4).towards(0, 1.9, 0.4, 40);
    else {
      // Steeper where the room is low, so that the planks fill it.
      const low = clamp(2 * camera.shape - 2, 0, 1);
      camera.from(0, 13 + 1.4 * low, 11.2 - 1.8 * low).towards(0, 0, 1.6 - 0.3 * low, 37 - 2.6 * low);
    }
  }
}

export const createCave = (mount: HTMLElement, options: SceneOptions<CaveCalls> = {}): Promise<CaveScene> =>
  openScene(mount, options, SETTING, (stage: Stage<CaveCalls>) => new CaveScene(stage));
