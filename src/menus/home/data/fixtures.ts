// What the tests of Home's figures are built from.
import { DAY_MS } from '../../../common/calendar';
import type { PracticeLogEntry } from '../../../common/practice-store';
import { type PlayerProfile, parseProfile } from '../../../service/player-profile';
import type { DeviceRecords } from './device';

/** A Wednesday, at eight in the morning local time. */
export const NOW = new Date(2025, 9, 15, 8).getTime();

export const daysAgo = (days: number): number => NOW - days * DAY_MS;

/** A recent game as the service sends it: a 501 won against one opponent, unless `more` says otherwise. */
export const played = ({ key = 'x01', title = '', at = NOW, ...more }: Played = {}) => ({
  game_sessions: { game_key: key, game_title: title },
  created_at: new Date(at).toISOString(),
  placed: 1,
  darts: 3,
  points: 60,
  stats: { players: 2 },
  ...more,
});
type Played = { key?: string; title?: string; at?: number } & Record<string, unknown>;

export const profile = (recent: object[] = [], stats: object = {}) =>
  parseProfile({ player: {}, stats, recent }) as PlayerProfile;

export const go = (game: string, more: Partial<PracticeLogEntry> = {}): PracticeLogEntry => ({
  game,
  at: NOW,
  darts: 0,
  result: 0,
  pb: false,
  secs: 0,
  text: '',
  ...more,
});

export const device = (more: Partial<DeviceRecords> = {}): DeviceRecords => ({
  now: NOW,
  log: [],
  bests: new Map(),
  skill: null,
  match: null,
  ...more,
});
