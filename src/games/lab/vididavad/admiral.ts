/*
 * Chooses the darts of a computer opponent at three levels, one function for firing at a sea and
 * one for a duel. Both try the bullseye first and roll for a treble later, with odds from
 * `LEVELS`. All chance comes from the `Rng` passed in, so the order of the draws is part of the
 * result.
 */
import { BULLSEYE, MISS } from '../../../common/dart';
import type { Rng } from '../../show/common';
import type { LabDart } from '../kit/types';
import { ALL_CELLS, parseCell } from './fleet';
import { besideBurning } from './sea';
import type { AdmiralLevel, Cell, Sea, Ship } from './state';

export const LEVELS: Record<AdmiralLevel, { treble: number; bullseye: number; hunts: boolean }> = {
  cadet: { treble: 0.15, bullseye: 0, hunts: false },
  captain: { treble: 0.25, bullseye: 0, hunts: true },
  admiral: { treble: 0.35, bullseye: 0.05, hunts: true },
};

const callsAirStrike = (level: AdmiralLevel, source: Rng): boolean => {
  const { bullseye } = LEVELS[level];
  // Levels without a bullseye draw nothing from the source here.
  return bullseye > 0 && source.chance(bullseye);
};

/** The Admiral's next dart at this sea. It lands exactly as chosen. */
export function admiralDart(
  level: AdmiralLevel,
  sea: Sea,
  fleet: Ship[],
  source: Rng,
): { dart: LabDart; aimed?: Cell } {
  if (callsAirStrike(level, source)) return { dart: { ...BULLSEYE } };
  const unfired = ALL_CELLS.filter((cell) => !sea.fired[cell]);
  const chased = LEVELS[level].hunts ? besideBurning(sea, fleet) : [];
  // Cells beside a burning ship come first; without any, or for a level that does not hunt, every
  // unfired cell is a candidate.
  const aimed = source.pick(chased.length ? chased : unfired);
  if (!aimed) return { dart: { ...MISS } };
  const { zone, number: segment } = parseCell(aimed);
  if (source.chance(LEVELS[level].treble)) return { dart: { segment, multiplier: 3 }, aimed };
  return { dart: { segment, multiplier: 1, ring: zone === 'I' ? 'inner' : 'outer' }, aimed };
}

export function admiralDuelDart(level: AdmiralLevel, source: Rng): LabDart {
  if (callsAirStrike(level, source)) return { ...BULLSEYE };
  const segment = 1 + source.int(20);
  return { segment, multiplier: source.chance(LEVELS[level].treble) ? 3 : 1 };
}
