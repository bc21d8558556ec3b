// The 3 Dart Coach: its switches, and its card after every visit.
import { computed, signal } from '@preact/signals';
import { VISIT_DARTS } from '../../../common/dart';
import { countOf } from '../../../common/lists';
import { hush, speak } from '../../sound/speech';
import { plixPLog } from '../activity';
import { onLatestDay } from '../log/days';
import { summary } from '../log/figures';
import { type LoggedDart, lastVisit, type Reading } from '../log/log';
import { calibration, choose, commit, hand, log, target, today } from '../state';
import { aimedAt } from '../target';
import { toast } from '../toast';
import { readVisit, totalOf, type Visit } from './visit';

const SPEECH_RATE = 1.05;

interface VisitCard {
  /** Which of today's full visits it was. */
  number: number;
  visit: Visit;
  avg3: number | null;
  reading: Reading;
  /** The next visit has begun. */
  stale: boolean;
}

export const visitCoachOn = computed(() => !!log.value.c3);
export const voiceOn = computed(() => !!log.value.voice);
export const visitCard = signal<VisitCard | null>(null);

export function switchOffVisitCoach(): void {
  choose('c3', false);
  visitCard.value = null;
}

export function toggleVisitCoach(): void {
  if (visitCoachOn.value) switchOffVisitCoach();
  else choose('c3', true);
  toast(visitCoachOn.value ? '3 Dart Coach on: a tip after every visit' : '3 Dart Coach off');
}

export function toggleVoice(): void {
  choose('voice', !voiceOn.value);
  toast(voiceOn.value ? 'The coach will read each tip out' : 'Voice off');
}

/** `dart` was no dart: what has been said of the visit that it ended is void. */
export function takeBackReading(dart: LoggedDart): void {
  const last = visitCard.value?.visit[2];
  if (last?.v !== dart.v || last.k !== dart.k) return;
  visitCard.value = null;
  hush();
}

/** Follows each dart once it is on the screen. It is the last of `darts`, though another may have landed since. */
export function coach3(darts: readonly LoggedDart[]): void {
  if (!visitCoachOn.value) return;
  const dartsToday = onLatestDay(darts, today.value);
  if (darts.at(-1)?.k === 1 && visitCard.value) visitCard.value = { ...visitCard.value, stale: true };
  const [first, second, third] = lastVisit(dartsToday);
  if (!first || !second || !third) return;

  const visit: Visit = [first, second, third];
  const reading = readVisit(visit, target.value, hand.value, calibration.value);
  const number = countOf(dartsToday, ({ k }) => k === VISIT_DARTS);
  const { avg3 } = summary(dartsToday.filter(aimedAt(target.value)));
  visitCard.value = { number, visit, avg3, reading, stale: false };
  commit({ type: 'reading', reading });
  const headline = reading.h.replaceAll(' mm', ' millimetres');
  if (voiceOn.value) speak(`${totalOf(visit)}. ${headline}. ${reading.tries[0]}`, SPEECH_RATE);
  plixPLog('coach3', { head: reading.h });
}
