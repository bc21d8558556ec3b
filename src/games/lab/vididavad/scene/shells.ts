import { CapsuleGeometry, Group, Mesh, MeshBasicMaterial, MeshLambertMaterial, SphereGeometry, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import type { Landing } from '../state';
import { type Effects, PUFFS } from './effects';
import { cellPoint } from './layout';

const SHELLS = 8;
const TORPEDOES = 5;
const TORPEDO_SPEED = 4.8;
const TORPEDO_START = 7.6;
const TORPEDO_GAP_S = 0.12;

interface Flight {
  from: Vector3;
  to: Vector3;
  arc: number;
  seconds: number;
  elapsedS: number;
  land(): void;
}

interface Run {
  start: Vector3;
  way: Vector3;
  /** Before the run begins. */
  waitS: number;
  distance: number;
  stops: { at: number; landing: Landing }[];
  resolve(landing: Landing): void;
}

const ahead = new Vector3();

function along({ from, to, arc }: Flight, share: number, out: Vector3): Vector3 {
  return out.lerpVectors(from, to, share).setY(out.y + arc * Math.sin(Math.min(1, share) * Math.PI));
}

/** What is in the air and under the water. */
export class Shells extends Group {
  readonly #shells: { mesh: Mesh; flight: Flight | null }[];
  readonly #torpedoes: { mesh: Mesh; run: Run | null }[];

  constructor(private readonly effects: Effects) {
    super();
    const slug = new SphereGeometry(0.19, 12, 10).scale(1, 1, 1.7);
    const hot = new MeshBasicMaterial({ color: 0xfff0b8 });
    const cigar = new CapsuleGeometry(0.09, 0.5, 4, 10).rotateX(Math.PI / 2);
    const steel = new MeshLambertMaterial({ color: 0x30363f });
    this.#shells = range(1, SHELLS).map(() => ({ mesh: new Mesh(slug, hot), flight: null }));
    this.#torpedoes = range(1, TORPEDOES).map(() => ({ mesh: new Mesh(cigar, steel), run: null }));
    this.add(...this.#shells.map(({ mesh }) => mesh), ...this.#torpedoes.map(({ mesh }) => mesh));
    this.sweepUp();
  }

  launch(from: Vector3, to: Vector3, seconds: number, arc: number | undefined, land: () => void): void {
    const shell = this.#shells.find(({ flight }) => !flight) ?? this.#shells[0];
    if (shell) shell.flight = { from, to, arc: arc ?? 1.6 + 0.08 * from.distanceTo(to), seconds, elapsedS: 0, land };
  }

  /** Down the lanes of these cells, one torpedo for each number. The seconds until the last one has arrived. */
  torpedoes(landings: readonly Landing[], resolve: (landing: Landing) => void): number {
    const lanes = new Map<string, Landing[]>();
    for (const landing of landings) {
      const number = landing.cell.slice(1);
      lanes.set(number, [...(lanes.get(number) ?? []), landing]);
    }
    const runs = [...lanes.values()].map((lane, index) => {
      const outwards = cellPoint(lane[0]?.cell ?? 'O20').normalize();
      const stops = lane
        .map((landing) => ({ at: TORPEDO_START - cellPoint(landing.cell).length(), landing }))
        .sort((a, b) => a.at - b.at);
      const run: Run = {
        start: outwards.clone().multiplyScalar(TORPEDO_START),
        way: outwards.negate(),
        waitS: index * TORPEDO_GAP_S,
        distance: 0,
        stops,
        resolve,
      };
      const torpedo = this.#torpedoes.find((each) => !each.run) ?? this.#torpedoes[0];
      if (torpedo) torpedo.run = run;
      return run.waitS + (stops.at(-1)?.at ?? 0) / TORPEDO_SPEED;
    });
    return Math.max(0, ...runs);
  }

  sweepUp(): void {
    for (const shell of this.#shells) shell.flight = null;
    for (const torpedo of this.#torpedoes) torpedo.run = null;
    for (const { mesh } of [...this.#shells, ...this.#torpedoes]) mesh.visible = false;
  }

  update(dt: number): void {
    for (const shell of this.#shells) {
      const { mesh, flight } = shell;
      mesh.visible = flight !== null;
      if (!flight) continue;
      flight.elapsedS += dt;
      const share = flight.elapsedS / flight.seconds;
      along(flight, share, mesh.position);
      mesh.lookAt(along(flight, share + 0.02, ahead));
      this.effects.puff(PUFFS.trail, 1, mesh.position);
      this.effects.spark({ color: 0xff9a2e, speed: 0.15, lifeS: 0.3, size: 0.26, gravity: 0, drag: 1 }, 2, mesh.position);
      if (share < 1) continue;
      shell.flight = null;
      mesh.visible = false;
      flight.land();
    }
    for (const torpedo of this.#torpedoes) {
      const { run } = torpedo;
      torpedo.mesh.visible = run !== null && run.waitS <= 0;
      if (run && this.#swim(torpedo.mesh, run, dt)) torpedo.run = null;
    }
  }

  /** Whether it has passed its last stop. */
  #swim(mesh: Mesh, run: Run, dt: number): boolean {
    if (run.waitS > 0) {
      run.waitS -= dt;
      return false;
    }
    run.distance += TORPEDO_SPEED * dt;
    mesh.position.copy(run.start).addScaledVector(run.way, run.distance).setY(0.05);
    mesh.lookAt(ahead.copy(mesh.position).add(run.way));
    this.effects.puff(PUFFS.wake, 2, mesh.position);
    const [next] = run.stops;
    if (next && run.distance >= next.at) {
      run.stops.shift();
      run.resolve(next.landing);
    }
    return run.stops.length === 0;
  }
}
