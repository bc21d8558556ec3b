import { Group, type Object3D, Vector3 } from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { wrapAngle } from '../../../scene/easing';
import { discard } from '../../../scene/game-scene';
import { COLORS } from '../view';
import { alongRoad, LANE, laneIn, laneOut, parkSlot, polar, ROAD, shorterWay, stopAngle, VAN_GAP } from './layout';
import { Van } from './van';

/** The players' vans, in the yard of the sorting office or behind each other on the road. */
export class VanQueue extends Group {
  vans: readonly Van[] = [];
  /** Round the island, as they drove last. */
  way: 1 | -1 = 1;
  #order: readonly number[] = [0];
  #pos = 0;

  constructor(private readonly model: Object3D | undefined) {
    super();
  }

  get thrower(): Van | undefined {
    return this.vans[this.#order[this.#pos] ?? -1];
  }

  setPlayers(count: number): void {
    for (const van of this.vans) discard(van);
    this.vans = range(0, count - 1).map((seat) => new Van(seat, COLORS[seat] ?? COLORS[0], this.model));
    this.add(...this.vans);
    this.lineUp(range(0, count - 1));
  }

  /** `pos` is the place of whoever throws. */
  lineUp(order: readonly number[], pos = 0): void {
    this.#order = order;
    this.#pos = pos;
  }

  /** Answers the van of whoever throws from now on: none for a seat that isn't in the queue. */
  callUp(seat: number): Van | undefined {
    const place = this.#order.indexOf(seat);
    if (place >= 0) this.#pos = place;
    return place < 0 ? undefined : this.vans[seat];
  }

  /** Straight to the yard. */
  park(): void {
    for (const [place, van] of this.#places()) {
      van.stand(parkSlot(place, this.vans.length), Math.PI);
      van.parked = true;
      van.rank = place;
    }
  }

  /** Straight to a village, as if they had come that way. */
  standAt(village: number, way: 1 | -1): void {
    this.way = way;
    for (const [place, van] of this.#places()) {
      const angle = this.#slot(stopAngle(village), place - this.#pos);
      van.stand(polar(angle, ROAD.middle), Math.atan2(way * Math.cos(angle), way * Math.sin(angle)));
      van.parked = false;
    }
  }

  /** Whoever throws drives up to the stop, and who has thrown makes room. */
  moveUp(village: number): void {
    for (const [place, van] of this.#places()) {
      const target = this.#slot(stopAngle(village), place - this.#pos);
      const way = shorterWay(van.angle, target);
      if (Math.abs(wrapAngle(target - van.angle)) < 0.01) continue;
      van.drive(alongRoad(van.angle, target, way), 1, { delayS: 0.25, backwards: way !== this.way });
    }
  }

  /** Answers how long the first takes, in seconds. */
  driveTo(village: number): number {
    const at = stopAngle(village);
    const lead = this.thrower;
    const start = !lead || lead.parked ? LANE : lead.angle;
    this.way = shorterWay(start, at);
    const seconds = Math.min(2.4, 1.1 + 0.45 * Math.abs(wrapAngle(at - start))) + (lead?.parked ? 0.6 : 0);
    for (const [place, van] of this.#places()) {
      const target = this.#slot(at, place);
      if (van.parked) {
        const out = [new Vector3(0.4 * van.position.x, 0, 2.35), ...laneOut()];
        const way = shorterWay(LANE, target);
        van.drive([...out, ...alongRoad(LANE, target, way)], seconds, { delayS: 0.4 * place });
      } else {
        const back = wrapAngle(target - van.angle) * this.way;
        const backs = back < 0 && back > -1.3;
        const way = backs ? (-this.way as 1 | -1) : this.way;
        const passes = place < van.rank ? 0.75 : 0;
        const more = { delayS: 0.14 * place, backwards: backs, swerve: backs ? 0.5 : passes };
        van.drive(alongRoad(van.angle, target, way), seconds, more);
      }
      van.parked = false;
      van.rank = place;
    }
    return seconds;
  }

  /** Answers how long the last takes, in seconds. */
  driveHome(): number {
    let longest = 0;
    for (const [place, van] of this.#places()) {
      const slot = parkSlot(place, this.vans.length);
      const way = shorterWay(van.angle, LANE);
      const seconds = 1.8 + 0.35 * Math.abs(wrapAngle(LANE - van.angle));
      const road = [...alongRoad(van.angle, LANE, way), ...laneIn(), new Vector3(0.5 * slot.x, 0, 2.3), slot];
      van.drive(road, seconds, { delayS: 0.35 * place, endYaw: Math.PI });
      van.parked = true;
      van.rank = place;
      longest = Math.max(longest, seconds + (place ? 0 : 0.2));
    }
    return longest;
  }

  /** All but the thrower back off the road, each into a field of its own, and look on. */
  makeWay(): void {
    for (const [, van] of this.#places()) {
      const field = BED_RADIANS * Math.round(van.angle / BED_RADIANS);
      if (van !== this.thrower) van.drive([polar(field, 4.5)], 1, { backwards: true });
    }
  }

  #places(): [place: number, van: Van][] {
    return this.#order.flatMap((seat, place): [number, Van][] => {
      const van = this.vans[seat];
      return van ? [[place, van]] : [];
    });
  }

  /** On the road: 0 is at the stop, and whoever has thrown waits beyond it. */
  #slot(stop: number, place: number): number {
    return stop - this.way * (0.12 + place * VAN_GAP + (place < 0 ? -0.14 : 0));
  }
}
