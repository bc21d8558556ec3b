/*
 * Places the ship models of both sides and moves them in one of two ways. With `parade` set,
 * `update` sails ships round the sea; otherwise it advances the sinking of those that `reveal` has
 * shown. Position and heading belong to the vessel, while scale, height and list belong to the
 * hull inside it, so foam set out from the vessel stays level with the water. Ending a parade
 * hides nobody: that takes `hideAll`.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { randomAround, smoothStep } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { type Effects, PUFFS } from '../../../scene/sea/effects';
import { fit } from '../../../scene/shapes';
import { type Berth, berthOf, LANE } from '../berth';
import { TYPES } from '../fleet';
import type { BySide, Ship, ShipType, Side } from '../state';
import { inWorld, SIDE_COLOR } from './layout';

/**
 * Later than the last stage of `sink`, which ends at 3.2 s, and than the foam, which stops at 3.4
 * s. A ship that starts here appears in its final pose.
 */
const SETTLED_S = 9;
const GLOW = 0.12;

/** One ship of one side: parading in the lobby, or giving itself away as it sinks. */
class Vessel extends Group {
  readonly #hull: Group;
  readonly #heightPerLength: number;
  /** Seconds since it has come up to sink; null while it is afloat. */
  sinkingS: number | null = null;
  reach = 1;

  constructor(model: Object3D, side: Side) {
    super();
    const fitted = fit(model, 1);
    // Brings the model to length 1, so that the hull's scale can be the ship's length itself.
    fitted.scale.setScalar(1 / fitted.size.z);
    this.#heightPerLength = fitted.size.y / fitted.size.z;
    new Tint(SIDE_COLOR[side], GLOW).applyTo(fitted);
    this.#hull = new Group().add(fitted);
    this.add(this.#hull);
    this.visible = false;
  }

  lieAt({ x, y, heading, length }: Berth): void {
    this.position.copy(inWorld({ x, y }));
    this.rotation.y = Math.PI - heading;
    this.reach = length;
    this.#hull.scale.setScalar(length);
    // Undoes the height and list that sailing or an earlier sinking left on the hull.
    this.#hull.position.y = 0;
    this.#hull.rotation.set(0, 0, 0);
  }

  /** Rises out of the water, lists and settles. */
  sink(t: number, sinkingS: number): void {
    const height = this.#heightPerLength * this.reach;
    const listing = smoothStep((sinkingS - 1.3) / 0.9);
    const risen = smoothStep(sinkingS / 0.7);
    const settling = smoothStep((sinkingS - 1.6) / 1.6);
    const bob = sinkingS > 3.4 ? 0.02 * Math.sin(0.9 * t + height) : 0;
    // For a height of 1 the hull starts at -1.1, wholly under water, reaches 0 after 0.7 s and
    // lies at -0.16 from 3.2 s on. The list sets in between, from 1.3 to 2.2 s.
    this.#hull.position.y = 1.1 * height * (risen - 1) - 0.16 * height * settling + bob;
    this.#hull.rotation.set(0.08 * listing, 0, 0.24 * listing);
  }

  sail(t: number, angle: number, radius: number, length: number, speed: number): void {
    this.reach = length;
    this.position.copy(inWorld({ x: radius * Math.sin(angle), y: radius * Math.cos(angle) }));
    // The heading is a quarter turn from the ship's angle, to the side given by the sign of
    // `speed`, so the bow points along the ring either way.
    this.rotation.y = Math.PI - (angle + Math.sign(speed) * (Math.PI / 2));
    this.#hull.scale.setScalar(length);
    this.#hull.position.y = 0.02 * Math.sin(1.5 * t + angle) - 0.03 * length;
    this.#hull.rotation.set(0.02 * Math.sin(1.1 * t + radius), 0, 0.035 * Math.sin(1.4 * t + length));
  }
}

interface Place {
  type: ShipType;
  radius: number;
  /** Radians a second round the sea. */
  speed: number;
  start: number;
  length: number;
}

/**
 * Ships on one ring share a speed and start half a turn apart, so they never catch up with each
 * other. The inner pair runs the other way, a lap taking about 39 s against 70 s.
 */
const PARADE: readonly Place[] = [
  { type: 'flagship', radius: LANE.O, speed: 0.09, start: 0, length: 3.9 },
  { type: 'battleship', radius: LANE.O, speed: 0.09, start: Math.PI, length: 3.2 },
  { type: 'destroyer', radius: 2.35, speed: -0.16, start: 0.8, length: 2.2 },
  { type: 'submarine', radius: 2.35, speed: -0.16, start: 0.8 + Math.PI, length: 2 },
];
/** Before a game, each side sends two of its ships. */
const LOBBY_SIDES: Record<ShipType, Side> = {
  flagship: 'red',
  battleship: 'blue',
  destroyer: 'blue',
  submarine: 'red',
};

/**
 * Working vector that `localToWorld` overwrites with its result, so it must be set anew before
 * each use.
 */
const wakeAt = new Vector3();

/** Both fleets. A ship shows only in the lobby, or once it has sunk. */
export class Vessels extends Group {
  /** Who sails round the sea: nobody, ships of both sides, or the winner's whole fleet. */
  parade: Side | 'both' | null = null;
  readonly #ships: BySide<Map<ShipType, Vessel>>;
  readonly #all: readonly Vessel[];

  constructor(
    models: ReadonlyMap<string, Object3D>,
    private readonly effects: Effects,
  ) {
    super();
    const fleet = (side: Side) =>
      new Map(
        TYPES.flatMap((type): [ShipType, Vessel][] => {
          // A type without a model gets no entry, and later lookups skip it or report it as
          // missing.
          const model = models.get(type);
          return model ? [[type, new Vessel(model, side)]] : [];
        }),
      );
    this.#ships = { red: fleet('red'), blue: fleet('blue') };
    this.#all = [...this.#ships.red.values(), ...this.#ships.blue.values()];
    for (const vessel of this.#all) this.add(vessel);
  }

  hideAll(): void {
    // This also halts any sinking, as hidden vessels are passed over. While `parade` is set, the
    // next `update` shows its ships again.
    for (const vessel of this.children) vessel.visible = false;
  }

  /** Afloat at this place, for a picture. */
  moor(side: Side, type: ShipType, berth: Berth): Group | undefined {
    const vessel = this.#ships[side].get(type);
    if (!vessel) return undefined;
    vessel.lieAt(berth);
    // Null keeps `update` from sinking it.
    vessel.sinkingS = null;
    vessel.visible = true;
    return vessel;
  }

  /** The ship comes up over its cells and sinks; false without its model. */
  reveal(side: Side, ship: Ship, settled: boolean): boolean {
    const vessel = this.#ships[side].get(ship.type);
    if (!vessel) return false;
    vessel.lieAt(berthOf(ship));
    // The hull lies at the surface until the next `update`, which puts it under water for a fresh
    // sinking or into its final pose for a settled one.
    vessel.sinkingS = settled ? SETTLED_S : 0;
    vessel.visible = true;
    return true;
  }

  update(t: number, dt: number): void {
    if (this.parade) this.#sail(this.parade, t, dt);
    else for (const vessel of this.#all) this.#sink(vessel, t, dt);
  }

  #sink(vessel: Vessel, t: number, dt: number): void {
    if (!vessel.visible || vessel.sinkingS === null) return;
    vessel.sinkingS += dt;
    vessel.sink(t, vessel.sinkingS);
    if (vessel.sinkingS > 1.4 && vessel.sinkingS < 3.4) this.#bubble(vessel, dt);
  }

  #sail(parade: Side | 'both', t: number, dt: number): void {
    for (const { type, radius, speed, start, length } of PARADE) {
      const vessel = this.#ships[parade === 'both' ? LOBBY_SIDES[type] : parade].get(type);
      if (!vessel) continue;
      vessel.visible = true;
      vessel.sail(t, start + speed * t, radius, length, speed);
      // The vessel is not scaled, only its hull, so the distance back to the wake has to be
      // multiplied by the length.
      this.effects.mayPuff(PUFFS.wake, 12, dt, vessel.localToWorld(wakeAt.set(0, 0.06, -0.47 * length)));
    }
  }

  #bubble(vessel: Vessel, dt: number): void {
    const along = randomAround(vessel.reach / 2);
    this.effects.mayPuff(PUFFS.foam, 30, dt, vessel.localToWorld(wakeAt.set(0, 0.05, along)));
  }
}
