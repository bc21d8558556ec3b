/*
 * Speaks twice through stubbed globals, then sends pagehide: each call cancels before it speaks,
 * and hush, added twice as the same listener, still runs only once.
 */
import { expect, it, vi } from 'vitest';
import { speak } from './speech';

it('falls silent when its page goes', () => {
  const page = new EventTarget();
  const calls: string[] = [];
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('SpeechSynthesisUtterance', class {});
  vi.stubGlobal('speechSynthesis', { cancel: () => calls.push('cancel'), speak: () => calls.push('speak') });
  speak('60.');
  speak('45.');
  page.dispatchEvent(new Event('pagehide'));
  expect(calls).toEqual(['cancel', 'speak', 'cancel', 'speak', 'cancel']);
});
