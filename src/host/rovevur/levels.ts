// Who plays with a bigger board. A level belongs to a name and follows it into every game.
import { signal } from '@preact/signals';
import { oneOf } from '../../common/fields';
import { isRecord } from '../../common/guard';
import { storage } from '../../common/storage';
import { nameAt } from '../seats';

const KEY = 'plix-assist';

/** The board's size in percent; 0 is off. */
export const LEVELS = [0, 150, 200] as const;
export type Level = (typeof LEVELS)[number];

function storedLevels(): Map<string, Level> {
  const stored = storage.getJson(KEY);
  const entries = isRecord(stored) ? Object.entries(stored) : [];
  return new Map(entries.map(([name, value]) => [name, oneOf(value, LEVELS) ?? 0]));
}

const levels = signal<ReadonlyMap<string, Level>>(storedLevels());

/** Seats count from 0. */
export const levelFor = (seat: number): Level => levels.value.get(nameAt(seat).toLowerCase()) ?? 0;

export function setLevel(seat: number, level: Level): void {
  const next = new Map(levels.value).set(nameAt(seat).toLowerCase(), level);
  levels.value = next;
  storage.setJson(KEY, Object.fromEntries([...next].filter(([, kept]) => kept > 0)));
}
