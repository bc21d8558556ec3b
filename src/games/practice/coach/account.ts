// The coach that lives on the player's account: it keeps their days, debriefs them and answers questions.
import { signal } from '@preact/signals';
import { appended } from '../../../common/lists';
import { Timer } from '../../../common/time';
import type { AccountDay } from '../log/tables';
import { log, today } from '../state';
import { daySummary } from './day-summary';
import { type Debrief, type Exchange, failureText, fetchAnswer, fetchDays, fetchDebrief, sync } from './service';
import { ENOUGH_DARTS } from './tips';

const FIRST_SYNC_MS = 4000;
const SYNC_AFTER_VISIT_MS = 60_000;
const CHAT_KEPT = 4;
const SIGN_IN_TEXT = 'Sign in on the home screen to use the AI coach. Your practice is then saved to your account too.';
const TOO_FEW_TEXT = `Throw at least ${ENOUGH_DARTS} darts today first, ideally at one target, so the coach has something to go on.`;

export const accountDays = signal<readonly AccountDay[]>([]);
/** The one message in the AI box. */
export const coachSays = signal<string | Exchange | Debrief | null>(null);

const syncTimer = new Timer();
/**
 * Earlier questions and answers, sent along with the next question so that the coach can refer
 * back to them. They last until the page is reloaded.
 */
let chat: readonly Exchange[] = [];

/**
 * The log is read when the timer fires, so darts thrown during the wait go along too.
 */
export const syncLater = (): void => syncTimer.start(SYNC_AFTER_VISIT_MS, () => sync(log.value));

export function startAccount(): void {
  setTimeout(async () => {
    // Nothing waits for this upload, so the days fetched next may not include it yet.
    sync(log.value);
    accountDays.value = await fetchDays();
  }, FIRST_SYNC_MS);
}

export async function debrief(): Promise<void> {
  const summary = daySummary(log.value, today.value);
  // A day without darts has no summary at all. Either way the service isn't called.
  if (!summary || summary.darts < ENOUGH_DARTS) {
    coachSays.value = TOO_FEW_TEXT;
    return;
  }
  coachSays.value = `The coach is looking at your ${summary.darts} darts…`;
  const reply = await fetchDebrief(today.value, summary);
  coachSays.value = 'error' in reply ? failureText(reply, SIGN_IN_TEXT) : reply;
}

export async function ask(question: string): Promise<void> {
  coachSays.value = { q: question, a: 'Thinking…' };
  const reply = await fetchAnswer(log.value, today.value, question, chat);
  // A failure isn't added to the chat, so error texts don't go back to the coach as answers.
  if (!('error' in reply)) chat = appended(chat, reply, CHAT_KEPT);
  coachSays.value = 'error' in reply ? failureText(reply, SIGN_IN_TEXT) : reply;
}
