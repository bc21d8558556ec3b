/*
 * Runs short scripts against the queue that holds darts, takeouts and undos during a correction,
 * and compares what got through, and in which order, with an expected string. The frame, the
 * router and the seat lookup are mocked, largely from one `world` object that the script changes
 * as it goes, while the session's signals are the real ones. The queue is module state that
 * outlives a test, so a script has to end with nothing held back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Thrower } from '../../contract/launch';
import { gameTurn } from '../frame';
import { fixBusy, fixOpen, gameReset, running } from '../session';
import { afterFix, startHolding } from './held';

/**
 * Hoisted because vi.mock factories move above the imports and read it.
 */
const world = vi.hoisted(() => ({ up: 1, inTurn: 0, passed: [] as string[] }));
vi.mock('../frame', () => ({ gameAnswered: async () => {}, gameTurn: vi.fn(), onGameMessage() {} }));
vi.mock('./seat-up', () => ({ seatUp: async () => world.up }));
vi.mock('./keeper', () => ({ playerName: () => '' }));
vi.mock('../router/router', () => ({
  throwerOf: (seat: number): Thrower => (seat === 9 ? 'computer' : 'person'),
  turn: {
    get value() {
      return { seat: 1, count: world.inTurn, ended: false };
    },
  },
}));

// Run once for all the tests: it subscribes to the signals, and a second call would subscribe
// again.
startHolding();
beforeEach(() => {
  Object.assign(world, { up: 1, inTurn: 0, passed: [] });
  running.value = { key: 'x01', title: '501', roster: [], options: {} };
  // `up` counts seats from 1, the game's hint from 0.
  vi.mocked(gameTurn).mockImplementation(() => ({ seat: world.up - 1 }));
});

async function undo(word: string): Promise<void> {
  // Holds the queue as a correction does, so what arrives during the timeout lines up behind it.
  fixBusy.value = true;
  await new Promise((resolve) => setTimeout(resolve));
  world.passed.push(word);
  fixBusy.value = false;
}

/**
 * "busy" and "done": a correction replays; "open" and "shut": its panel; "up2": seat 2 is up; "gone": the game is
 * closed. Any other word comes in: "d…" a dart, "t…" a takeout, "tc" the camera's, "<…" an undo, which takes a moment.
 */
async function after(script: string): Promise<string> {
  for (const word of script.split(' ')) {
    if (word === 'busy' || word === 'done') fixBusy.value = word === 'busy';
    else if (word === 'open' || word === 'shut') fixOpen.value = word === 'open';
    else if (word === 'gone') gameReset.emit('close');
    else if (word.startsWith('up')) world.up = Number(word.slice(2));
    else if (word[0] === '<') afterFix('undo', () => undo(word));
    else {
      const kind = word[0] === 'd' ? 'dart' : word[0] === 't' ? 'takeout' : 'other';
      // A stray shows in parentheses, and `tc` alone passes true for `endsVisit`.
      afterFix(kind, (_, stray) => void world.passed.push(stray ? `(${word})` : word), word === 'tc');
    }
    // After busy, done or an undo the next word comes in the same tick, so it can catch the queue
    // midway.
    if (word !== 'busy' && word !== 'done' && word[0] !== '<') await new Promise((resolve) => setTimeout(resolve));
  }
  await new Promise((resolve) => setTimeout(resolve, 5));
  return world.passed.join(' ');
}

// In the third row the takeout follows darts of seat 1, so it clears the thrower and d2 counts for
// seat 2. In the fourth no dart was in when the correction began: t clears nothing, and d1 is
// still seat 1's and strays.
test.each([
  ['everything waits, and keeps its order', 0, 'd0 busy d1 x d2 t done d3', 'd0 d1 x d2 t d3'],
  ['a dart whose thrower is up no longer is a stray', 2, 'busy d1 up2 done', '(d1)'],
  ['the next visit’s darts go to whoever is up', 2, 'busy d1 t d2 up2 done', '(d1) t d2'],
  ['so they do though the visit before is still in the board', 0, 'busy t d1 up2 done', 't (d1)'],
  ['nobody throws for the computer', 0, 'up9 busy d1 up1 done', ''],
  ['an open panel keeps them waiting', 0, 'open busy d1 done d2 shut', 'd1 d2'],
  ['it alone does so to a camera’s takeout, and the next visit', 2, 'open t d1 tc d2 busy up2 done shut', 't d1 tc d2'],
  ['a second correction does too', 0, 'busy d1 d2 done busy d3 done', 'd1 d2 d3'],
  ['an undo takes its place among them', 0, 'x <1 <2 y <3 d1', 'x <1 <2 y <3 d1'],
  ['the panel’s own doesn’t wait until it is shut', 0, 'open <1 d1 <2 d2 shut', '<1 <2 d1 d2'],
  ['a closed game gets no dart, but the board’s takeout counts', 0, 'busy d1 t gone done', 't'],
])('%s', async (_, inTurn, script, passed) => {
  Object.assign(world, { inTurn });
  expect(await after(script)).toBe(passed);
});
