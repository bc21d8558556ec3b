// Logs for tests and the benchmark, made the way the page makes them.
import { hitAt, type Point } from '../../common/board';
import { dartOf } from '../../common/checkout';
import { MISS } from '../../common/dart';
import { range } from '../../common/numbers';
import type { Dart } from '../../contract/dart';
import { apply, entryFor, type FreeThrowLog, LOG_LIMIT } from './log/log';
import { readLog } from './log/stored';

export const NOON = new Date(2025, 2, 3, 12).getTime();

/** A dart that a board measured, its angle running anticlockwise from the 6. */
const measured = ({ x, y }: Point): Dart => ({
  ...hitAt({ x, y }),
  src: 'board',
  pos: { rho: Math.hypot(x, y), theta: Math.atan2(y, x) },
});

/** A shot label that was tapped, or the x and y at which the board saw a dart. */
export type Thrown = string | [x: number, y: number];

export function dartFor(thrown: Thrown): Dart {
  if (typeof thrown !== 'string') return measured({ x: thrown[0], y: thrown[1] });
  return { ...(thrown === 'MISS' ? MISS : dartOf(thrown)), src: 'tap' };
}

export function logOf(darts: readonly Thrown[], { aim = 'free', from = NOON, gapMs = 2000 } = {}): FreeThrowLog {
  return darts.reduce(
    (log, thrown, index) => apply(log, { type: 'dart', dart: entryFor(log, dartFor(thrown), from + index * gapMs) }),
    readLog({ darts: [], aim }),
  );
}

/** As many darts and events as a log holds, the last of them at `until`. */
export function fullLog(until: number, gapMs: number): FreeThrowLog {
  const landings = range(1, LOG_LIMIT).map((n): Thrown => [20 * Math.sin(n), 100 + 20 * Math.cos(n * 0.7)]);
  const empty = logOf([], { aim: 'T20' });
  const darts = landings.map((thrown, index) => ({
    ...entryFor(empty, dartFor(thrown), until - (LOG_LIMIT - 1 - index) * gapMs),
    v: 1 + Math.floor(index / 3),
    k: 1 + (index % 3),
  }));
  return { ...empty, darts, ev: darts.map(({ t }) => ({ t, k: 'takeout', bounce: false })) };
}
