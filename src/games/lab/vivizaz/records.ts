// What outlives a session on this device: the Champion, the longest reign and the Hall of Fame.
import { urlParam } from '../../../common/device';
import { attempt, isFiniteNumber, isRecord } from '../../../common/guard';
import { storage } from '../../../common/storage';
import type { DatedReign, Legend, Reign, VivizazState } from './state';

const KEY = 'plix-airlock';
const SAMPLE_CHAMPION: Reign = { name: 'Nell', reign: 3 };

export interface Records {
  champ: Reign | null;
  allTime: DatedReign | null;
  hof: Legend[];
}

const text = (value: unknown): string => (typeof value === 'string' ? value : '');

function readReign(stored: unknown): DatedReign | null {
  if (!isRecord(stored) || !text(stored.name) || !isFiniteNumber(stored.reign)) return null;
  return { name: text(stored.name), reign: stored.reign, date: text(stored.date) };
}

function readLegend(stored: unknown): Legend[] {
  if (!isRecord(stored) || !text(stored.name) || !isFiniteNumber(stored.wins)) return [];
  return [{ name: text(stored.name), wins: stored.wins, date: text(stored.date) }];
}

function readRecords(stored: unknown): Records {
  const { champ, allTime, hof } = isRecord(stored) ? stored : {};
  const champion = readReign(champ);
  return {
    champ: champion && { name: champion.name, reign: champion.reign },
    allTime: readReign(allTime),
    hof: Array.isArray(hof) ? hof.flatMap(readLegend) : [],
  };
}

/** As a session finds them. Screenshots need somebody to beat. */
export function openingRecords(stored: unknown): Records {
  const records = readRecords(stored);
  const staged = attempt(() => urlParam('shot')) != null;
  return staged ? { ...records, champ: records.champ ?? SAMPLE_CHAMPION } : records;
}

/** Written after every duel and at the close, so that an evening survives the app. */
export const kept = {
  key: KEY,
  due: ({ phase, duels }: VivizazState): boolean => phase === 'idle' && duels > 0,
  after: (_: unknown, { champ, allTime, hof }: VivizazState): Records => ({ champ, allTime, hof }),
};

export const venueChampion = (): Reign | null => readRecords(storage.getJson(KEY)).champ;
