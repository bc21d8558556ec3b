import { Group, type Object3D, type Texture } from 'three';
import type { BySide, Mode, Side } from '../state';
import { Astronaut, type Suit } from './astronaut';
import { BLUE, FACING, FORWARD, GOLD, LINE_Z, OFF_STAGE_X, placeX, WHITE, way } from './layout';
import type { Act } from './poses';

const SIDES: BySide<Side> = [0, 1];
const STEP_SPEED = 1.4;
const EXIT_SPEED = 1.8;

type Station = [x: number, z: number, yaw: number, act: Act];

/** Everybody on stage: two in gold, one in white and one in blue. A model that is missing leaves out its wearers. */
export class Cast extends Group {
  /** Who duels. Between duels the Champion stands as side 0. */
  sides: BySide<Astronaut | undefined> = [undefined, undefined];
  champion: Astronaut | undefined;
  mode: Mode = 'title';
  thrower: Side | null = null;
  readonly #gold: readonly Astronaut[];
  readonly #white: Astronaut | undefined;
  readonly #blue: Astronaut | undefined;
  readonly #everybody: readonly Astronaut[];

  constructor(models: ReadonlyMap<string, Object3D>, mirrored: Texture) {
    super();
    const wearing = (model: string, index: number, suit: Suit): Astronaut[] => {
      const body = models.get(model);
      try {
        return body ? [new Astronaut(body, index, suit)] : [];
      } catch (error) {
        console.warn('scene goes without an astronaut', error);
        return [];
      }
    };
    this.#gold = [0, 5].flatMap((index) => wearing('championastronaut', index, { color: GOLD, mirrored }));
    [this.#white] = wearing('challengerastronaut', 0, { color: WHITE });
    [this.#blue] = wearing('challengerastronaut', 3, { color: BLUE });
    [this.champion] = this.#gold;
    this.#everybody = [...this.#gold, this.#white, this.#blue].filter((man) => man !== undefined);
    for (const man of this.#everybody) this.add(man);
  }

  color(side: Side): string {
    return side ? WHITE : this.mode === 'title' ? GOLD : BLUE;
  }

  empty(): void {
    for (const man of this.#everybody) man.leave();
    this.sides = [undefined, undefined];
    this.thrower = null;
  }

  /** The Champion alone, waiting for somebody to try. */
  wait(): Astronaut | undefined {
    this.empty();
    this.mode = 'title';
    this.champion?.put(-0.95, 0.05, -0.95, 'fold');
    this.sides = [this.champion, undefined];
    return this.champion;
  }

  /** Nobody holds the title: two who would like to. */
  covet(): void {
    this.empty();
    this.#white?.put(0.8, -0.1, FORWARD - 0.55, 'look');
    this.#blue?.put(-0.8, -0.1, FORWARD + 0.55, 'fold');
  }

  /** Brings on a duel's two: a Champion stands there already, the others walk in. Answers how long that takes. */
  enter(mode: Mode): number {
    this.empty();
    this.mode = mode;
    this.sides = [mode === 'title' ? this.champion : this.#blue, this.#white];
    if (mode === 'title') this.champion?.put(...this.#duelling(0));
    const walks = this.entering.map((man) => {
      const side: Side = man === this.sides[1] ? 1 : 0;
      man.put(way(side) * OFF_STAGE_X, LINE_Z.duel, side ? Math.PI : 0);
      return man.go(...this.#duelling(side));
    });
    return Math.max(0, ...walks);
  }

  get entering(): Astronaut[] {
    const [last, first] = this.sides;
    return [first, this.mode === 'vacant' ? last : undefined].filter((man) => man !== undefined);
  }

  /** The thrower steps forward, the other back. */
  giveThrow(thrower: Side, atOnce = false): void {
    this.thrower = thrower;
    for (const side of SIDES) this.#send(side, side === thrower ? this.#throwing(side) : this.#waiting(side), atOnce);
  }

  /** Both back to where they met. */
  partWays(winner: Side): void {
    this.thrower = null;
    for (const side of SIDES) {
      const [x, z, yaw, act] = this.#duelling(side);
      this.#send(side, [x, z, yaw, side === winner ? act : 'slump']);
    }
  }

  /** The crown turns a suit to gold: whoever wears it then is the Champion. */
  enthrone(winner: Side): Astronaut | undefined {
    const man = this.sides[winner];
    const suit = this.#gold.find((other) => !other.visible);
    if (man && suit && !this.#gold.includes(man)) {
      suit.put(man.position.x, man.position.z, man.character.yaw);
      man.leave();
      this.sides[winner] = suit;
    }
    this.champion = this.sides[winner] ?? this.champion;
    this.mode = 'title';
    return this.champion;
  }

  settleChampion(): void {
    this.sides = [this.champion, undefined];
    this.champion?.go(...this.#duelling(0));
  }

  /** Everybody but the Champion walks off. */
  makeRoom(): void {
    for (const man of this.#everybody) {
      if (man === this.champion || !man.upright) continue;
      man.go(OFF_STAGE_X, 0.05, 0, 'idle', EXIT_SPEED);
      man.call(() => man.leave());
    }
  }

  animate(dt: number, t: number): void {
    for (const man of this.#everybody) man.update(dt, t);
  }

  #send(side: Side, station: Station, atOnce = false): void {
    const man = this.sides[side];
    if (!man?.upright) return;
    if (atOnce) man.put(...station);
    else man.go(...station, STEP_SPEED);
  }

  #duelling(side: Side): Station {
    return [placeX(side), LINE_Z.duel, FACING[side], this.#patience(side)];
  }

  #waiting(side: Side): Station {
    return [placeX(side), LINE_Z.waiting, FACING[side], this.#patience(side)];
  }

  #throwing(side: Side): Station {
    return [placeX(side) - 0.15 * way(side), LINE_Z.throwing, FORWARD + 0.25 * way(side), 'aim'];
  }

  #patience(side: Side): Act {
    return side === 0 && this.mode === 'title' ? 'fold' : 'idle';
  }
}
