// The copy of the running match that outlives the page, for Resume.

import { recordOf } from '../../common/fields';
import { isFiniteNumber, isRecord } from '../../common/guard';
import { liveMatchKey } from '../../common/live-keys';
import type { RosterEntry } from '../../contract/launch';
import type { LiveMatchCopy, MatchStep } from '../../contract/x01';
import type { GameStore } from '../bridge/game-store';
import { legWon, type Match, membersOf } from './rules/match';
import { DEFAULT_SETTINGS, type Settings, withOptions, withPlayers } from './rules/settings';

type Copy = LiveMatchCopy<Settings, Match>;
export type Steps = MatchStep<Match>[];

/** The copy is written after every dart, so it holds a visit's worth. */
const STEPS_KEPT = 3;

export interface Saved {
  settings: Settings;
  match: Match;
  roster?: RosterEntry[];
  steps: Steps;
}

/**
 * The controller calls this whenever an offline match changes, once a dart has been thrown. It
 * replaces the stored copy as a whole, or removes it when there is nothing to resume.
 */
export function writeLiveCopy(store: GameStore, { settings, match, roster, steps }: Saved): void {
  // A career match is stored by its career's key, so readLiveCopy finds it only when given the
  // same key.
  const key = liveMatchKey(settings.career?.key);
  // Nor is there anything to go on with once the only dart has been taken back.
  if (match.over || match.players.every(({ darts }) => darts === 0)) {
    // Merely skipping the write would leave the previous copy behind, and that one could still be
    // resumed.
    store.remove(key);
    return;
  }
  const summary = {
    title: String(settings.x01),
    unit: settings.unit,
    names: match.sides.map((side) =>
      membersOf(match, side)
        .map(({ name }) => name)
        .join(' & '),
    ),
    score: match.sides.map((side) => side[settings.unit]).join('–'),
  };
  // This counts steps, not darts: a typed visit is one step even if it covers three darts. After a
  // resume, undo can go back no further than these.
  const latest = steps.slice(-STEPS_KEPT);
  const copy: Copy = {
    at: Date.now(),
    S: settings,
    G: match,
    betweenLegs: legWon(match),
    summary,
    roster,
    steps: latest,
  };
  store.setJson(key, copy);
}

type Check = (value: unknown) => boolean;

/**
 * Without a length the list is compared with its own, so a list of any size passes, even an empty
 * one.
 */
const isListOf = (value: unknown, check: Check, length?: number): value is unknown[] =>
  Array.isArray(value) && value.every(check) && value.length === (length ?? value.length);

const withNumbers = (value: unknown, ...fields: string[]): value is Record<string, unknown> =>
  isRecord(value) && fields.every((field) => isFiniteNumber(value[field]));

/**
 * For an array, "in" asks whether that index exists: with two sides, 0 and 1 pass, while 2, -1 and
 * 0.5 fail.
 */
const indexOf = (list: unknown[]) => (value: unknown) => isFiniteNumber(value) && value in list;

const isPlayer: Check = (value) =>
  withNumbers(value, 'darts', 'points', 'f9pts', 'f9darts', 'dblAtt', 'coHits', 'hiCo', 'hiVisit') &&
  typeof value.name === 'string' &&
  isRecord(value.heat);

const isVisitDart: Check = (value) => withNumbers(value, 'v') && withNumbers(value.d, 'segment', 'multiplier');

/**
 * Players are checked first, since each side lists its members as indexes into them; then the
 * sides, whose number sets the length of rem, legDarts and inYet. It does not look at whether the
 * match is over, which is left to readLiveCopy.
 */
function isMatch(value: unknown): value is Match {
  if (!withNumbers(value, 'set', 'leg', 'legInSet', 'visitStart')) return false;
  const { players, sides } = value;
  if (!isListOf(players, isPlayer)) return false;
  const isSide: Check = (side) =>
    withNumbers(side, 'sets', 'legs', 'legsTotal', 'next') &&
    isListOf(side.members, indexOf(players)) &&
    side.members.length > 0;
  return (
    isListOf(sides, isSide) &&
    [value.cur, value.starter].every(indexOf(sides)) &&
    [value.rem, value.legDarts].every((list) => isListOf(list, isFiniteNumber, sides.length)) &&
    isListOf(value.inYet, (checkedIn) => typeof checkedIn === 'boolean', sides.length) &&
    isListOf(value.pLeg, isFiniteNumber, players.length) &&
    isListOf(value.visit, isVisitDart)
  );
}

const isStep: Check = (value) => withNumbers(value, 'darts') && isMatch(value.before);

/** The stored match, or a career's, whatever its age; null when there is none that can be played on. */
export function readLiveCopy(store: GameStore, career?: string): Saved | null {
  const copy = store.getJson(liveMatchKey(career));
  if (!isRecord(copy)) return null;
  const match = { vDbl: 0, setJustWon: false, ...(isRecord(copy.G) && copy.G) };
  if (!isMatch(match) || match.over) return null;
  const stored = recordOf(copy.S);
  // The settings hold as count what withOptions takes as legs, hence the renaming. Names come from
  // the match itself, so the two cannot disagree.
  const settings = withPlayers(
    withOptions(DEFAULT_SETTINGS, { ...stored, legs: stored.count }),
    match.players.map(({ name }) => name),
  );
  // A damaged roster or step list does not prevent a resume: the controller then keeps the roster
  // it has, or starts with nothing to undo. One bad step discards the whole list.
  return {
    settings,
    match,
    roster: isListOf(copy.roster, isRecord) ? (copy.roster as RosterEntry[]) : undefined,
    steps: isListOf(copy.steps, isStep) ? (copy.steps as Steps) : [],
  };
}
