// The log as the page holds it, and what follows from it. Each figure is worked out only when its own inputs change.

import { batch, computed, signal } from '@preact/signals';
import { dayKey } from '../../common/calendar';
import { storage } from '../../common/storage';
import { afterPaint } from '../../common/time';
import type { HostMessage, MessageOf } from '../../contract/messages';
import { calibrate, grouping } from './geometry';
import { onDay, onLatestDay } from './log/days';
import { summary, visitHabits } from './log/figures';
import { Journal } from './log/journal';
import { type Change, type Choices, lastVisit } from './log/log';
import { aimedAt } from './target';

export const journal = new Journal(storage);
/**
 * Holds what journal.log was when last shown. Recording in the journal does not change this signal
 * by itself; showLog has to copy it over.
 */
export const log = signal(journal.log);
export const today = signal(dayKey(Date.now()));

export const boardStatus = signal<MessageOf<HostMessage, 'plix:boardstat'> | null>(null);
/** The sheet opened from the foot of the page. */
export const logSheet = signal<'days' | 'board' | null>(null);

export function checkDate(): void {
  today.value = dayKey(Date.now());
}

/**
 * The day and the log change in one batch, so nothing computed from both sees a new log against
 * yesterday's date.
 */
function showLog(): void {
  batch(() => {
    checkDate();
    log.value = journal.log;
  });
}

/**
 * The journal has to record before showLog reads it back, or the page would go on showing the old
 * log.
 */
export function commit(...changes: Change[]): void {
  journal.record(...changes);
  showLog();
}

// Browsers send this event to the other tabs, not to the one that wrote. It brings in what another
// tab stored, and the page is refreshed only when the journal reports that the key concerned it.
window.addEventListener('storage', ({ key }) => journal.follow(key) && showLog());

export function choose<Name extends keyof Choices>(name: Name, value: Choices[Name]): void {
  // Choosing the current value again records nothing.
  if (log.value[name] !== value) commit({ type: 'choice', choices: { [name]: value } });
}

/**
 * A computed signal passes on a change only when its value differs, so a new dart wakes nothing
 * that depends on the aim, hand or name alone.
 */
export const target = computed(() => log.value.aim);
export const hand = computed(() => log.value.hand);
export const playerName = computed(() => log.value.name);

const darts = computed(() => log.value.darts);
const events = computed(() => log.value.ev);
export const calibration = computed(() => calibrate(darts.value));

const dartsToday = computed(() => onLatestDay(darts.value, today.value));
export const visitToday = computed(() => onDay(lastVisit(darts.value), today.value));
const eventsToday = computed(() => onLatestDay(events.value, today.value));

// A dart's own frame shows it in the visit. All else counts it straight after that frame has been painted.
export const countedDarts = signal(dartsToday.value);
/**
 * Lags together with countedDarts, so that groups are not worked out from old darts and a new fit.
 */
export const countedFit = signal(calibration.value);

function countDarts(): void {
  batch(() => {
    countedDarts.value = dartsToday.value;
    countedFit.value = calibration.value;
  });
}

// Subscribing also runs the callback once straight away, so a first count follows the first paint.
visitToday.subscribe(() => afterPaint(countDarts));

export const figuresToday = computed(() => summary(countedDarts.value, eventsToday.value));
/**
 * The target is read live while the darts lag, so picking another target filters again at once.
 */
export const dartsAtTarget = computed(() => countedDarts.value.filter(aimedAt(target.value)));
export const figuresAtTarget = computed(() => summary(dartsAtTarget.value));
export const habitsAtTarget = computed(() => visitHabits(dartsAtTarget.value));
export const groupAtTarget = computed(() => grouping(dartsAtTarget.value, countedFit.value));
