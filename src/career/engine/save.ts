// One saved career for each player of a device.
import { isFiniteNumber, isRecord } from '../../common/guard';
import type { Store } from '../../common/storage';
import type { CareerState } from '../state';
import { SCHEMA } from './create';
import { rulesOf, STAGES } from './stages';

type Save = Record<string, unknown>;
type Migrations = Readonly<Record<number, (save: Save) => Save>>;

/** By the version that each replaces. */
const MIGRATIONS: Migrations = {};

const areRecords = (list: unknown): list is Save[] => Array.isArray(list) && list.every(isRecord);
const areNumbers = (list: unknown): boolean => Array.isArray(list) && list.every(isFiniteNumber);
const areNumberLists = (list: unknown): boolean => Array.isArray(list) && list.every(areNumbers);

function isRun(run: unknown): boolean {
  if (!isRecord(run) || !isFiniteNumber(run.stage) || !STAGES[run.stage]) return false;
  const { kind, size } = rulesOf(run.stage);
  if (run.kind !== kind || !areRecords(run.field) || run.field.length !== size) return false;
  if (!isFiniteNumber(run.round) || !isFiniteNumber(run.attempt) || !Array.isArray(run.results)) return false;
  if (!run.results.every(areRecords)) return false;
  if (kind === 'knockout') return areNumbers(run.draw) && areNumbers(run.alive);
  if (kind !== 'tour') return Array.isArray(run.rounds) && run.rounds.every(areNumberLists);
  const { events, points, best, eventLog } = run;
  const drawn = areRecords(events) && events.every(({ draw }) => areNumbers(draw));
  return drawn && areNumbers(points) && Array.isArray(best) && areRecords(eventLog);
}

/** Whether everything that the engine reads is there. */
function isCareer(save: Save): boolean {
  const { id, me, owned, stage, startTier, coins, earned, seq, matches, history, story, nickOptions, trophies } = save;
  return (
    typeof id === 'string' &&
    [stage, startTier, coins, earned, seq].every(isFiniteNumber) &&
    [matches, history, story].every(areRecords) &&
    Array.isArray(nickOptions) &&
    isRecord(trophies) &&
    isRecord(me) &&
    typeof me.name === 'string' &&
    isRecord(owned) &&
    [owned.frame, owned.walkon, owned.flair].every(Array.isArray) &&
    (save.mode !== 'real' || isRecord(save.real)) &&
    isRun(save.run)
  );
}

/** An upgraded copy of a save; null when this build can't read it. */
export function migrate(saved: unknown, migrations = MIGRATIONS, target = SCHEMA): Save | null {
  if (!isRecord(saved) || !isFiniteNumber(saved.v) || !saved.v) return null;
  let copy: Save = structuredClone(saved);
  for (let v = saved.v; v < target; v++) {
    const upgrade = migrations[v];
    if (!upgrade) return null;
    copy = { ...upgrade(copy), v: v + 1 };
  }
  return copy.v === target ? copy : null;
}

/** Null when there is no career under the key, or none that can be read. */
export function read(store: Store, saveKey: string): CareerState | null {
  const save = migrate(store.getJson(saveKey));
  return save && isCareer(save) ? (save as unknown as CareerState) : null;
}

/** False when the storage refused; what it held before stays. */
export const write = (store: Store, saveKey: string, state: CareerState): boolean => store.setJson(saveKey, state);
