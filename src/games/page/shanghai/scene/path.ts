import { CatmullRomCurve3, Vector3 } from 'three';
import { clamp, range } from '../../../../common/numbers';
import type { Way } from '../state';

const ROW = { stones: 10, depth: 3.9, rise: 0.8 };
const START = new Vector3(-19.5, 0.2, 21);
const UP = new Vector3(0, 1, 0);
/** Points that a ladder's or serpent's line runs through. */
const LADDER_POINTS = range(0, 11).map((point) => point / 11);
const SERPENT_POINTS = range(0, 8).map((point) => point / 8);

/** The valley's floor climbs towards the temple. */
export const groundY = (z: number): number => ROW.rise * clamp((18 - z) / ROW.depth, 0, 10.5);

/** Where a stone lies; before the first it is the start. */
export function stoneAt(stone: number, out = new Vector3()): Vector3 {
  if (stone < 1) return out.copy(START);
  const row = Math.floor((stone - 1) / ROW.stones);
  const along = (stone - 1) % ROW.stones;
  const column = row % 2 ? ROW.stones - 1 - along : along;
  const z = 18 - ROW.depth * row + 0.35 * Math.sin(0.9 * column + 1.7 * row);
  return out.set(-16.2 + 3.6 * column + 0.4 * Math.sin(2.1 * row + 0.7 * column), groundY(z) + 0.42, z);
}

interface Line {
  from: Vector3;
  to: Vector3;
  length: number;
  /** Level, and across the line. */
  side: Vector3;
}

function lineOf({ from, to }: Way, raised = 0): Line {
  const [a, b] = [from, to].map((stone) => stoneAt(stone).addScaledVector(UP, raised)) as [Vector3, Vector3];
  const way = b.clone().sub(a);
  return { from: a, to: b, length: way.length(), side: way.clone().cross(UP).normalize() };
}

/** A bamboo ladder arches over the stones between its ends. */
export class LadderLine {
  readonly line: Line;
  readonly #arch: number;

  constructor(way: Way) {
    this.line = lineOf(way, 0.25);
    this.#arch = Math.min(2.2, 0.12 * this.line.length);
  }

  /** A point a share of the way up, so far to its side and over it. */
  at(share: number, aside = 0, over = 0): Vector3 {
    const { from, to, side } = this.line;
    const point = new Vector3().lerpVectors(from, to, share).addScaledVector(side, aside);
    return point.addScaledVector(UP, Math.sin(Math.PI * share) * this.#arch + over);
  }

  curve(aside = 0, over = 0): CatmullRomCurve3 {
    return new CatmullRomCurve3(LADDER_POINTS.map((share) => this.at(share, aside, over)));
  }
}

/** A serpent's body, from its head's stone to its tail's: one wave that calms towards the tail. */
export function serpentCurve(way: Way): { curve: CatmullRomCurve3; side: Vector3 } {
  const { from, to, length, side } = lineOf(way);
  const swing = Math.min(3.2, 0.28 * length);
  const points = SERPENT_POINTS.map((share) =>
    new Vector3()
      .lerpVectors(from, to, share)
      .addScaledVector(side, swing * Math.sin(2 * Math.PI * share) * (1 - 0.3 * share))
      .addScaledVector(UP, 0.7 + 0.6 * Math.sin(Math.PI * share) - 0.4 * share),
  );
  return { curve: new CatmullRomCurve3(points), side };
}

/** How far a lantern stands from its stone's middle, when so many share the stone. Before the first stone they line up. */
export function berth(stone: number, place: number, sharing: number, out = new Vector3()): Vector3 {
  if (stone < 1) return out.set(2.7 * place + 5.4, 0, 0.3);
  if (sharing === 1) return out.set(0, 0, 0);
  const angle = (2 * Math.PI * place) / sharing + (sharing === 2 ? 0 : Math.PI / 2);
  const reach = [0, 0, 1.05, 1.35, 1.45, 1.6][sharing] ?? 1.6;
  return out.set(-reach * Math.cos(angle), 0, 0.85 * reach * Math.sin(angle));
}
