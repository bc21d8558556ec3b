/*
 * Turns whatever the store holds into a full set of drill options and writes the set back. Loading
 * and changing share one parser, which pairs each option with its list of choices and its default,
 * so a session works from parsed values however they came in.
 */
import { recordOf } from '../../common/fields';
import type { Store } from '../../common/storage';
import { RUN_ENDS, RUN_MINUTES } from './rules/bullrun';
import { CLIMB_STARTS, DARTS_ALLOWED } from './rules/climb';
import { option } from './rules/frame';
import { HIGH_SCORE_DARTS } from './rules/highscore';
import { DARTS_PER_DOUBLE, HITS_TO_LOCK } from './rules/lockdown';
import { playableMode, T9_DARTS, T9_MODES, T9_NUMBERS } from './rules/target99';

const SETTINGS_KEY = 'plix-practice-opts';

/** The defaults are kinder than the rules' own: a first Lockdown locks on one hit, a first Bull Run has a clock. */
export function parseSettings(value: unknown) {
  const stored = recordOf(value);
  // Worked out before the object is built because the mode depends on it: playableMode gets this
  // parsed number, not the raw stored one.
  const t9Num = option(stored.t9Num, T9_NUMBERS, 20);
  return {
    start: option(stored.start, CLIMB_STARTS, 121),
    allowed: option(stored.allowed, DARTS_ALLOWED, 6),
    bullEnd: option(stored.bullEnd, RUN_ENDS, 'timer'),
    bullMins: option(stored.bullMins, RUN_MINUTES, 5),
    ldPer: option(stored.ldPer, DARTS_PER_DOUBLE, 3),
    ldLock: option(stored.ldLock, HITS_TO_LOCK, 1),
    hsDarts: option(stored.hsDarts, HIGH_SCORE_DARTS, 30),
    t9Num,
    t9Darts: option(stored.t9Darts, T9_DARTS, 99),
    t9Mode: playableMode(t9Num, option(stored.t9Mode, T9_MODES, 'all')),
  };
}

/** What the player last chose. */
export type DrillSettings = ReturnType<typeof parseSettings>;

export const readSettings = (store: Store): DrillSettings => parseSettings(store.getJson(SETTINGS_KEY));
/**
 * The result of setJson is dropped, so the caller learns nothing here of how the write went.
 */
export const storeSettings = (settings: DrillSettings, store: Store): void =>
  void store.setJson(SETTINGS_KEY, settings);
