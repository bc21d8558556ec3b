/*
 * Turns a practice game into what the device stores: an entry for the practice log and running
 * totals of tries by kind. The stored value is read as a list whose first three items go through
 * the shared practice store, while the fourth belongs to this game. Where there is nothing to
 * record, the stored value is returned untouched.
 */
import { listOf, recordOf } from '../../../common/fields';
import { isFiniteNumber, isRecord } from '../../../common/guard';
import { PRACTICE_KEYS, type PracticeLogEntry, withPractice } from '../../../common/practice-store';
import { dotted } from '../../../common/wording';
import type { Thrower } from '../../../contract/launch';
import { pct } from './logic';
import type { Kind, Surgeon, Tries, WardState } from './state';

/** In the practice screens' records. */
const NAME = 'rizezev';
const LEAST_DARTS_FOR_BEST = 12;
const KINDS: readonly Kind[] = ['S', 'D', 'T', 'OB', 'B'];

/** The practice screens' entries, and one with the tries at each kind of target since the first session. */
export const KEPT_KEYS = [...PRACTICE_KEYS, 'plix-practice-rizezev'];

export const rateText = (rate: number | null): string => (rate === null ? '—' : `${rate}%`);

/**
 * Missing or broken stored numbers count as 0, so a first session simply starts the totals.
 */
const figure = (value: unknown): number => (isFiniteNumber(value) ? value : 0);

function withTries(stored: unknown, hits: Surgeon['hits']) {
  const before = recordOf(stored);
  const added = (kind: Kind): Tries => {
    const { a, h } = recordOf(before[kind]);
    return { a: figure(a) + hits[kind].a, h: figure(h) + hits[kind].h };
  };
  // Adds to the old totals: 20 tries with 5 hits at doubles, then 8 with 1, are kept as 28 and 6.
  return { sessions: figure(before.sessions) + 1, ...Object.fromEntries(KINDS.map((kind) => [kind, added(kind)])) };
}

function isBest(bests: unknown, rate: number, darts: number): boolean {
  const best = recordOf(bests)[NAME];
  // At least 12 darts and strictly better than before: a stored 40 is beaten by 41, not by another
  // 40. With no record stored, any rate will do.
  return darts >= LEAST_DARTS_FOR_BEST && !(isRecord(best) && figure(best.value) >= rate);
}

/** What the device keeps, as stored, after a practice of the first who threw at it by hand. Other games change nothing. */
export function afterPractice(
  before: unknown,
  state: WardState,
  throwerOf: (seat: number) => Thrower,
  startedAt: number,
): unknown {
  // Only one player is recorded, the lowest seat that is a person. A game without one is not
  // logged.
  const player = state.players.find((_, seat) => throwerOf(seat) === 'person');
  if (state.mode !== 'practice' || !player) return before;
  const rates = pct(player);
  // Without a dart there is no rate, and an empty session would still raise the session count.
  if (!rates.darts) return before;
  const now = Date.now();
  // The tries must stay fourth, both here and in the returned list, to match their place at the
  // end of KEPT_KEYS.
  const [bests, log, total, tries] = listOf(before);
  const result = rates.all ?? 0;
  const entry: PracticeLogEntry & { hits: Surgeon['hits']; saved: number } = {
    game: NAME,
    darts: rates.darts,
    at: now,
    result,
    pb: isBest(bests, result, rates.darts),
    secs: Math.round((now - startedAt) / 1000),
    text: dotted(
      rates.S !== null && `S ${rateText(rates.S)}`,
      `D ${rateText(rates.D)}`,
      `T ${rateText(rates.T)}`,
      `25 ${rateText(rates.OB)}`,
      `Bull ${rateText(rates.B)}`,
    ),
    hits: player.hits,
    saved: state.saved,
  };
  return [...withPractice([bests, log, total], entry), withTries(tries, player.hits)];
}
