import type { ReadonlySignal } from '@preact/signals';

/** Asks about `subject` as soon as it changes and then every `ms`, never twice at once, and not while it is null. */
export function poll<Subject>(
  ms: number,
  subject: ReadonlySignal<Subject | null>,
  ask: (about: Subject) => Promise<void>,
) {
  let waiting = false;
  async function turn(): Promise<void> {
    if (waiting || subject.value === null) return;
    waiting = true;
    await ask(subject.value).finally(() => (waiting = false));
  }
  subject.subscribe(turn);
  setInterval(turn, ms);
}
