// Whose career it is, as it stands, and the match that has just been played.
import { signal } from '@preact/signals';
import { rounded } from '../../common/numbers';
import { discardSavedMatch, type SavedMatch, savedMatch } from '../../common/saved-match';
import { storage } from '../../common/storage';
import type { CareerOptions } from '../../contract/career';
import { readDevice } from '../../menus/home/data/device';
import { homeStats } from '../../menus/home/data/stats';
import { me } from '../../service/profile';
import { ownerOf } from '../owner';
import { saveKeyOf } from '../save-key';
import type { CareerState, DrillAdvice, MatchRecord, MatchStep, NextStep, StageRun } from '../state';
import { engine } from './engine';

export interface Profile {
  name: string;
  player_id: string | null;
  /** The player's three-dart average outside the career. */
  avg: number | null;
}

export interface LastMatch {
  rec: MatchRecord;
  n: MatchStep;
  /** The run's order, by id. The Big One has none. */
  before: string[] | null;
  after: string[] | null;
  run: StageRun;
  drill: DrillAdvice | null;
  shown: boolean;
}

export function profileOf(options: Partial<CareerOptions>): Profile {
  const owner = ownerOf(options);
  const { avg } = homeStats(me.value, owner.name, readDevice(storage, Date.now()));
  return { ...owner, avg: avg > 0 ? rounded(avg, 1) : null };
}

export const profile = signal<Profile>({ name: 'Player', player_id: null, avg: null });
/** Changed as a whole, by `change`. */
export const career = signal<CareerState | null>(null);
/** A match's result, which the layer still has to show or has shown. */
export const last = signal<LastMatch | null>(null);
/** The last write failed: what is in memory is newer than what is stored. */
export const unsaved = signal(false);
/** The save as this window last read or wrote it. */
let seen: string | null = null;

export const saveKey = (): string => saveKeyOf(profile.value);

/** Another window has saved this career since. */
export const isOutdated = (): boolean => storage.get(saveKey()) !== seen;
const look = (): void => void (seen = storage.get(saveKey()));

function save(): void {
  if (!career.value) return;
  unsaved.value = !engine.save(storage, profile.value, career.value);
  look();
}

export function setCareer(state: CareerState): void {
  career.value = state;
  save();
}

/** The engine changes a career in place, and screens look for a new one. */
export function change<Answer>(action: (draft: CareerState) => Answer): Answer | undefined {
  if (!career.value) return undefined;
  const draft = structuredClone(career.value);
  const answer = action(draft);
  setCareer(draft);
  return answer;
}

/** Looks into the save again. What could not be written yet is tried once more, unless another window has saved. */
export function reload(): void {
  if (unsaved.value && !isOutdated()) {
    save();
    return;
  }
  career.value = engine.load(storage, profile.value);
  unsaved.value = false;
  look();
}

/** True when it is another player's turn at the device. */
export function takeProfile(next: Profile): boolean {
  const changed = saveKeyOf(next) !== saveKey();
  if (changed && unsaved.value) reload();
  profile.value = next;
  if (changed) {
    career.value = null;
    last.value = null;
    unsaved.value = false;
  }
  reload();
  return changed;
}

/** The next match, once it has been left part-way. */
export function keptMatch(): SavedMatch | null {
  const kept = savedMatch(saveKey());
  return kept?.career && kept.career.id === career.value?.pending?.id ? kept : null;
}

/** A match that was withdrawn, or whose career is gone, could be resumed but never count. */
export function dropLostMatch(): void {
  if (!keptMatch()) discardSavedMatch(saveKey());
}

export function resetCareer(): void {
  engine.reset(storage, profile.value);
  career.value = null;
  last.value = null;
  unsaved.value = false;
  look();
  dropLostMatch();
}

export const nextStep = (state: CareerState): NextStep => engine.next(state, Date.now());
