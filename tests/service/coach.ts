// One player's coach: it keeps their practice days, and answers from the figures alone.
import { recordOf, recordsOf, textOf } from '../../src/common/fields';

export class Coach {
  /**
   * By day. A day that is synced again replaces its earlier summary.
   */
  readonly #days = new Map<string, Record<string, unknown>>();

  days(): object {
    return { days: [...this.#days].map(([day, summary]) => ({ day, summary })) };
  }

  /** Null for an action that it does not know. */
  answer({ action, days, day, summary, question }: Record<string, unknown>): object | null {
    const today = recordOf(summary);
    if (action === 'debrief') return { debrief: this.#debrief(textOf(day), today) };
    if (action === 'ask')
      return { answer: `After ${today.darts} darts, my answer to “${question}” is: keep throwing.` };
    if (action !== 'sync') return null;
    // Days that are not in the request stay as they were, so the app may send just a part of them.
    for (const sent of recordsOf(days)) this.#days.set(textOf(sent.day), recordOf(sent.summary));
    return {};
  }

  #debrief(day: string, { darts, avg3, treble_pct }: Record<string, unknown>): object {
    // The days are compared and sorted as text, so they need a form in which text order is date
    // order. The comparison is strict: a day that is already synced is not taken for its own
    // predecessor.
    const earlier = [...this.#days.keys()].filter((kept) => kept < day).sort();
    const lastTime = this.#days.get(earlier.at(-1) ?? '');
    return {
      headline: `${darts} darts at ${avg3}`,
      debrief: `${treble_pct}% of today’s darts found a treble.`,
      trend: lastTime && `Last time you averaged ${lastTime.avg3}.`,
      tips: [{ title: 'One routine', detail: 'Take the same breath before every dart.' }],
      drill: { title: 'Thirty at the 20', steps: ['Throw ten visits at treble 20.', 'Count the darts in the bed.'] },
    };
  }
}
