import { type Answer, hasService, NO_CONNECTION } from '../common/api';

export const NO_SERVICE = 'This copy of the app has no accounts. You can still play every game as a guest.';

/** What to tell the player about a call that did not succeed. */
export function failureText(answer: Answer | null): string {
  if (!hasService()) return NO_SERVICE;
  if (!answer) return NO_CONNECTION;
  const { error } = answer.body;
  return typeof error === 'string' && error ? error : 'Something went wrong. Try again.';
}
