/*
 * Runs the checkout trainer around the rules in trainer.ts. `startTrainer` loads the tally and
 * draws a target, then `countForCheckout` takes the logged darts one by one until the attempt has
 * an outcome. That outcome is tallied, stored and spoken, and a timer draws the next target.
 */
import { computed, signal } from '@preact/signals';
import { storage } from '../../../common/storage';
import { Timer } from '../../../common/time';
import { speak } from '../../sound/speech';
import { plixPLog } from '../activity';
import { switchOffVisitCoach } from '../coach/visit-coach';
import { hitOf, type LoggedDart } from '../log/log';
import { type Attempt, drawAttempt, readTally, tallied, throwAt } from './trainer';

const TALLY_KEY = 'plix-checkout-v1';
const RESULT_MS = 1900;

/** Null while the trainer is off. */
export const attempt = signal<Attempt | null>(null);
export const trainerOn = computed(() => attempt.value !== null);
export const tally = signal(readTally(null));
const resultShown = new Timer();

function nextCheckout(): void {
  attempt.value = drawAttempt(Math.random);
  speak(`Checkout. ${attempt.value.target}`);
}

export function startTrainer(): void {
  tally.value = readTally(storage.getJson(TALLY_KEY));
  switchOffVisitCoach();
  nextCheckout();
  plixPLog('checkout', { phase: 'start' });
}

export function stopTrainer(): void {
  // A draw still pending would set a new attempt and so switch the trainer on again.
  resultShown.cancel();
  attempt.value = null;
}

export function countForCheckout(dart: LoggedDart): void {
  // A finished attempt stays up while its result shows, and darts thrown in those 1900 ms don't
  // count.
  if (!attempt.value || attempt.value.outcome) return;
  const thrown = throwAt(attempt.value, hitOf(dart));
  attempt.value = thrown;
  if (!thrown.outcome) return;

  const hit = thrown.outcome === 'hit';
  tally.value = tallied(tally.value, thrown);
  storage.setJson(TALLY_KEY, tally.value);
  speak(hit ? 'Checkout!' : 'Missed.');
  plixPLog('checkout', { target: thrown.target, cat: thrown.cat, hit });
  resultShown.start(RESULT_MS, nextCheckout);
}
