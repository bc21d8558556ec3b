// What outlives a session on this device: the Champion, the longest reign and the Hall of Fame.
import { urlParam } from '../../../common/device';
import { attempt, isFiniteNumber, isRecord } from '../../../common/guard';
import { storage } from '../../../common/storage';
import { twoDigits } from '../../../common/wording';
import type { DatedReign, Legend, Reign, VivizazState } from './state';

const KEY = 'plix-airlock';
const SAMPLE_CHAMPION: Reign = { name: 'Maya', reign: 3 };

export interface Records {
  champ: Reign | null;
  allTime: DatedReign | null;
  hof: Legend[];
}

const staged = (): boolean => attempt(() => urlParam('shot')) != null;

const text = (value: unknown): string => (typeof value === 'string' ? value : '');

function readReign(stored: unknown): DatedReign | null {
  if (!isRecord(stored) || !text(stored.name) || !isFiniteNumber(stored.reign)) return null;
  return { name: text(stored.name), reign: stored.reign, date: text(stored.date) };
}

function readLegend(stored: unknown): Legend[] {
  if (!isRecord(stored) || !text(stored.name) || !isFiniteNumber(stored.wins)) return [];
  return [{ name: text(stored.name), wins: stored.wins, date: text(stored.date) }];
}

export function readRecords(): Records {
  const stored = storage.getJson(KEY);
  const { champ, allTime, hof } = isRecord(stored) ? stored : {};
  const champion = readReign(champ);
  return {
    champ: champion ? { name: champion.name, reign: champion.reign } : staged() ? SAMPLE_CHAMPION : null,
    allTime: readReign(allTime),
    hof: Array.isArray(hof) ? hof.flatMap(readLegend) : [],
  };
}

/** Between duels and at the close. A session without a duel leaves the stored Champion as he was. */
export function saveRecords({ phase, duels, champ, saved, allTime, hof }: VivizazState): void {
  if (staged() || (phase !== 'idle' && phase !== 'closed')) return;
  const champion = phase === 'closed' ? saved : duels ? champ : readRecords().champ;
  storage.setJson(KEY, { allTime, hof, champ: champion });
}

/** Year-month-day, by the device's own clock. */
export function today(): string {
  const date = new Date();
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
}
