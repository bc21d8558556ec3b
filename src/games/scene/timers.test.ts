/*
 * Pins down the order in which the scene clock runs timers and tweens, and what clearing drops
 * while a tick is under way. Each test drives its own clock by hand with `tick`, so no real time
 * passes.
 */
import { describe, expect, it, vi } from 'vitest';
import { SceneClock } from './timers';

it('runs due timers by their times, ties as they were set, past one that throws', () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const clock = new SceneClock();
  const ran: string[] = [];
  clock.later(2, () => ran.push('late'));
  clock.later(1, () => ran.push('first'));
  clock.later(1, () => JSON.parse('{'));
  clock.later(1, () => {
    ran.push('second');
    // Set while the clock already stands at 2, so it is due at once, yet it waits for the next
    // tick, even one of 0 seconds.
    clock.later(0, () => ran.push('set meanwhile'));
  });
  clock.tick(0.5);
  expect(ran).toEqual([]);
  clock.tick(1.5);
  expect(ran).toEqual(['first', 'second', 'late']);
  clock.tick(0);
  expect(ran.slice(3)).toEqual(['set meanwhile']);
  expect(logged).toHaveBeenCalledOnce();
});

it('drops even the timers already due when one of them clears it', () => {
  const clock = new SceneClock();
  const stale = vi.fn();
  clock.later(1, () => clock.clear());
  // Due in the same tick as the clearing timer, so it has already left the waiting list when
  // `clear` runs.
  clock.later(1, stale);
  clock.later(2, stale);
  clock.tick(1);
  clock.tick(1);
  expect(stale).not.toHaveBeenCalled();
});

describe('tweens', () => {
  it('runs from its delay to exactly 1, then ends once', () => {
    const clock = new SceneClock();
    const seen: (number | string)[] = [];
    clock.tween({ seconds: 2, delayS: 1, step: (share) => seen.push(share), end: () => seen.push('end') });
    // The clock reads 0.5, 1.5, 2.5, 7.5 and 8.5. The tween starts at 1, so the shares are none
    // yet, 0.25, 0.75, then 3.25 cut to 1, and nothing after the end.
    for (const dt of [0.5, 1, 1, 5, 1]) clock.tick(dt);
    expect(seen).toEqual([0.25, 0.75, 1, 'end']);
  });

  it('drops by tag, timers too, also in the middle of a tick', () => {
    const clock = new SceneClock();
    const ran: string[] = [];
    const note = (name: string) => () => void ran.push(name);
    clock.tween({ seconds: 1, step: () => clock.clear('undone') });
    clock.tween({ seconds: 1, step: note('undone'), end: note('undone'), tag: 'undone' });
    clock.tween({ seconds: 1, step: () => {}, end: note('other'), tag: 'other' });
    clock.later(1, note('undone'), 'undone');
    clock.later(1, note('timer'));
    clock.tick(0.5);
    clock.tick(0.5);
    // A tick runs timers before tweens, so 'timer' comes first although it was set last.
    expect(ran).toEqual(['timer', 'other']);
  });
});
