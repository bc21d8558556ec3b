/*
 * Runs VoiceListener on fake time against a scripted stream of recogniser texts and checks which
 * totals and undos come out. Each case is a list of steps that outcome plays through one fresh
 * listener, while a small world object answers its questions about the announcer and the computer.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { VoiceListener } from './listener';

// The listener reads Date.now as well as its timer, and fake timers move both together.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** A number is a wait in ms; a text is the recogniser's whole text so far, final when it ends in a full stop. */
type Step = number | string | { announcer?: boolean; computer?: boolean };

/**
 * Returns what the port was told, in order, so a score that is wrongly counted twice shows up as
 * an extra entry.
 */
function outcome(steps: Step[]): (number | 'undo')[] {
  const done: (number | 'undo')[] = [];
  const world = { announcer: false, computer: false };
  const listener = new VoiceListener({
    // Asked anew at each call, so a step that changes world takes effect from the next text on.
    announcerAudible: () => world.announcer,
    mustWait: () => world.computer,
    hearing() {},
    score: (total) => done.push(total),
    undo: () => done.push('undo'),
  });
  // The extra 800 ms at the end lets a last text without a full stop settle and be judged.
  for (const step of [...steps, 800]) {
    if (typeof step === 'number') vi.advanceTimersByTime(step);
    else if (typeof step === 'string') listener.hear({ text: step.replace('.', ''), final: step.endsWith('.') });
    else Object.assign(world, step);
  }
  return done;
}

const CALLING = { announcer: true };
const QUIET = { announcer: false };

// Times sit on the limits on purpose: after exactly 8000 ms the undo is refused, as the listener
// asks for less than that.
test.each<[string, Step[], (number | 'undo')[]]>([
  ['words count once they stop changing', ['one', 700, 'one forty', 700, 'one forty five'], [145]],
  ['later words are judged alone', ['sixty.', 'sixty nice darts', 900, 'sixty nice darts forty'], [60, 40]],
  ['a reworded text is not judged twice', ['one hundred', 900, '100', 900, '100 sixty'], [100, 60]],
  ['undo works once', ['sixty.', 5000, 'sixty undo.', 'sixty undo undo.'], [60, 'undo']],
  ['undo comes too late after 8 s', ['sixty.', 8000, 'sixty undo.'], [60]],
  ['nobody scores for the computer', [{ computer: true }, 'sixty', 900, { computer: false }, 'sixty.'], []],
  ['the announcer’s call is no visit', ['sixty.', CALLING, 'sixty sixty', 100, QUIET], [60]],
  ['nor is a call whose end is reported late', [CALLING, 'one', 500, QUIET, 'one forty'], []],
  ['a total after the call is one', [CALLING, 'sixty', 900, QUIET, 'sixty forty'], [40]],
  ['undo cuts through the call', ['sixty.', CALLING, 'sixty sixty', 300, 'sixty sixty wrong'], [60, 'undo']],
])('%s', (_, steps, done) => {
  expect(outcome(steps)).toEqual(done);
});
