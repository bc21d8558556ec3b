/*
 * Reads the practice log, bests, skill and saved match from the store together and returns them
 * with the `now` they were read for, so that all figures worked out from one record measure time
 * from the same moment.
 */
import {
  type PracticeBest,
  type PracticeLogEntry,
  readBests,
  readPracticeLog,
  readSkill,
  type SkillRecord,
} from '../../../common/practice-store';
import type { SavedMatch } from '../../../common/saved-match';
import type { Store } from '../../../common/storage';
import { matchToResume } from '../../resume';

/** What the device holds at one moment. */
export interface DeviceRecords {
  now: number;
  log: PracticeLogEntry[];
  bests: Map<string, PracticeBest>;
  skill: SkillRecord | null;
  match: SavedMatch | null;
}

export const readDevice = (store: Store, now: number): DeviceRecords => ({
  now,
  log: readPracticeLog(store),
  bests: readBests(store),
  skill: readSkill(store),
  match: matchToResume(store, now),
});
