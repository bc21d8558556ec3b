/*
 * Animates projectiles from two fixed pools of meshes, with the scene's clock driving each flight.
 * A mesh's visibility doubles as its busy mark: taking one shows it, and landing or `hideAll`
 * hides it and so frees it. Shells report once on landing, while a torpedo reports each cell of
 * its lane as it passes.
 */
import {
  CapsuleGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  SphereGeometry,
  type Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { fly } from '../../../scene/flights';
import { type Effects, PUFFS, SPARKS } from '../../../scene/sea/effects';
import type { SceneClock } from '../../../scene/timers';
import { parseCell } from '../fleet';
import type { Landing } from '../state';
import { cellPoint } from './layout';

const TORPEDO = { speed: 4.8, startsAt: 7.6, gapS: 0.12 };

/** What is in the air and under the water. */
export class Shells extends Group {
  readonly #shells: Mesh[];
  readonly #torpedoes: Mesh[];

  constructor(
    private readonly clock: SceneClock,
    private readonly effects: Effects,
  ) {
    super();
    const slug = new SphereGeometry(0.19, 12, 10).scale(1, 1, 1.7);
    const hot = new MeshBasicMaterial({ color: 0xfff0b8 });
    // A capsule stands along y; the turn lays it along z, the axis on which the slug is stretched
    // too.
    const cigar = new CapsuleGeometry(0.09, 0.5, 4, 10).rotateX(Math.PI / 2);
    const steel = new MeshLambertMaterial({ color: 0x30363f });
    this.#shells = range(1, 8).map(() => new Mesh(slug, hot));
    this.#torpedoes = range(1, 5).map(() => new Mesh(cigar, steel));
    this.add(...this.#shells, ...this.#torpedoes);
    this.hideAll();
  }

  /** For when the scene's clock has dropped their flights. */
  hideAll(): void {
    for (const shell of this.children) shell.visible = false;
  }

  launch(from: Vector3, to: Vector3, seconds: number, arc: number | undefined, lands: () => void): void {
    const shell = this.#idle(this.#shells);
    shell.position.copy(from);
    fly(this.clock, shell, {
      to,
      seconds,
      height: arc ?? 1.6 + 0.08 * from.distanceTo(to),
      nosed: true,
      passes: (at) => {
        this.effects.puff(PUFFS.trail, 1, at);
        this.effects.spark(SPARKS.tracer, 2, at);
      },
      lands: () => {
        // Hidden first, so a launch from within `lands` can already take this shell again.
        shell.visible = false;
        lands();
      },
    });
  }

  /** Down the lanes of these cells, one torpedo for each number. The seconds until the last has arrived. */
  torpedoes(landings: readonly Landing[], resolve: (landing: Landing) => void): number {
    // Numbers keep the order of their first landing: 3, 3, 7 gives two torpedoes, the second 0.12
    // s later. No landings give 0 seconds.
    const numbers = [...new Set(landings.map(({ cell }) => parseCell(cell).number))];
    const arrivals = numbers.map((number, index) => {
      const lane = landings.filter(({ cell }) => parseCell(cell).number === number);
      return this.#run(lane, index * TORPEDO.gapS, resolve);
    });
    return Math.max(0, ...arrivals);
  }

  #run(lane: readonly Landing[], delayS: number, resolve: (landing: Landing) => void): number {
    // `at` is the way run from the start ring to the cell, so outer cells come first. Cells 5 and
    // 3 from the centre give 2.6 and 4.6; the run ends at 4.6, after about 0.96 s.
    const stops = lane
      .map((landing) => ({ landing, at: TORPEDO.startsAt - cellPoint(landing.cell).length() }))
      .sort((a, b) => a.at - b.at);
    const distance = stops.at(-1)?.at ?? 0;
    const outwards = cellPoint(lane[0]?.cell ?? 'O20').normalize();
    const torpedo = this.#idle(this.#torpedoes);
    torpedo.position.copy(outwards).multiplyScalar(TORPEDO.startsAt).setY(0.05);
    fly(this.clock, torpedo, {
      to: outwards.multiplyScalar(TORPEDO.startsAt - distance).setY(0.05),
      seconds: distance / TORPEDO.speed,
      delayS,
      nosed: true,
      passes: (at, share) => {
        this.effects.puff(PUFFS.wake, 2, at);
        // A long frame may pass several stops, hence the loop; `shift` lets each resolve only
        // once. The last is due just at share 1, where the small margin absorbs rounding.
        while (stops[0] && stops[0].at <= share * distance + 1e-6)
          resolve((stops.shift() as (typeof stops)[0]).landing);
      },
      lands: () => (torpedo.visible = false),
    });
    return delayS + distance / TORPEDO.speed;
  }

  #idle(meshes: readonly Mesh[]): Mesh {
    // When all are in use, the first mesh is taken over rather than a new one made.
    const mesh = meshes.find(({ visible }) => !visible) ?? (meshes[0] as Mesh);
    mesh.visible = true;
    return mesh;
  }
}
