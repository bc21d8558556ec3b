/*
 * Plays readings through fed and stepped on a made-up clock and checks what comes out: the state,
 * the lock, the taps, the instruction and the zoom. A small simulator holds one live and one time,
 * and both run on from call to call, so the calls within a test form one story and their order
 * counts. Each test starts a simulator of its own. Durations are rounded up to whole frames of 33
 * ms, which is why the tests stay clear of the exact limits.
 */
import { describe, expect, test } from 'vitest';
import { setup } from '../guide';
import { gauges } from './advice';
import { fed, INITIAL, type Live, opened, type Reading, type View } from './live';
import { stepped } from './step';

/**
 * Differs from the browser's view only in native: here the lock waits for the camera's ready and
 * the zoom moves by itself.
 */
const DEVICE: View = { native: true, upright: false, reducedMotion: false, still: false };
const BROWSER: View = { ...DEVICE, native: false };

/**
 * Good by each gauge, so a test overrides just the value that it is about.
 */
const GOOD: Reading = {
  ...setup({ n: 6, stable: 10, luma: 120 }),
  found: true,
  frame: 96,
  frameHint: 'ok',
  centre: 95,
  angleDeg: 44,
  angleSide: 'left',
  heightOffCm: 1,
};
const UNSEEN: Reading = setup({ luma: 120 });
const FRAME_MS = 33;

/** The screen over time: a reading every 200 ms, a frame every 33. */
function watching(view: View, quickStart = false) {
  // Starts at time 0 from INITIAL, so times in a test can be read as milliseconds since opening.
  let live: Live = opened(INITIAL, 0, { forced: null, keepData: false, quickStart });
  let ms = 0;
  const taps: string[] = [];
  const instructions: string[] = [];
  return {
    taps,
    instructions,
    // A getter, because live is replaced with each frame; a plain property would keep the first
    // one.
    get live() {
      return live;
    },
    // The reading is laid over GOOD, and the change goes into live once, before the first frame.
    sees(reading: Partial<Reading>, forMs: number, change: Partial<Live> = {}) {
      live = { ...live, ...change };
      const end = ms + forMs;
      // Each call begins with a fresh reading, whenever the last one came. A call of 100 ms runs
      // four frames, at 0, 33, 66 and 99, and leaves the clock 132 ms on.
      for (let nextMs = ms; ms < end; ms += FRAME_MS) {
        if (ms >= nextMs) {
          live = fed(live, { ...GOOD, ...reading }, ms);
          nextMs += 200;
        }
        const step = stepped(live, ms, FRAME_MS, view);
        live = step.live;
        taps.push(...step.taps);
        const shown = live.instruction?.k ?? '';
        // Notes an instruction only when it differs from the last, so the list shows changes and
        // not frames.
        if (instructions.at(-1) !== shown) instructions.push(shown);
      }
      return live;
    },
  };
}

describe('locking on', () => {
  // 1100 ms make 34 frames, or 1122 ms, which is 93.5% of the 1200; the next three frames complete
  // it.
  test('takes 1.2 s of stillness in the best place, with a tap on the way and one at the end', () => {
    const screen = watching(BROWSER);
    expect(screen.sees({}, 1100)).toMatchObject({ state: 'locking' });
    expect(screen.sees({}, 200)).toMatchObject({ state: 'locked', lock: 100 });
    expect(screen.taps).toEqual(['light', 'light', 'success']);
  });

  test('waits for the camera’s own word on a device', () => {
    const screen = watching(DEVICE);
    // Without ready the lock stops at 99.5, however long the device is held still.
    expect(screen.sees({}, 3000)).toMatchObject({ state: 'locking', lock: 99.5 });
    expect(screen.sees({ ready: true }, 100).state).toBe('locked');
  });

  test('takes the camera’s word for a place that the gauges doubt, and their advice stays', () => {
    const screen = watching(DEVICE);
    screen.sees({ ready: true, angleDeg: 10 }, 1000);
    expect(screen.live.state).toBe('locking');
    expect(gauges(screen.live, false)[2]).toMatchObject({ ok: false, note: 'Go round more' });
    expect(screen.sees({ ready: true, angleDeg: 10 }, 300).state).toBe('locked');
  });

  test('falls twice as fast when the device moves', () => {
    const screen = watching(BROWSER);
    const { lock } = screen.sees({}, 800);
    const moved = screen.sees({ stable: 3 }, 200);
    // The 200 ms take seven frames, or 231 ms. A full lock takes 1200 ms to rise, so twice that
    // speed is 200 per 1200 ms: from 68.75 it falls by 38.5.
    expect((lock - moved.lock) / (7 * FRAME_MS)).toBeCloseTo(200 / 1200);
    // A stable of 4 still lets the lock rise, where 3 made it fall.
    expect(screen.sees({ stable: 4 }, 2000).state).toBe('locked');
  });
});

test('a board that is gone for 900 ms is no board', () => {
  const screen = watching(BROWSER);
  screen.sees({ angleDeg: 10 }, 500);
  expect(screen.sees({ ...UNSEEN }, 100).state).toBe('noboard');
  expect(screen.sees({}, 100).state).not.toBe('noboard');
  // The last reading still has the board, but at 700 ms it was last found 1700 ms ago. stepped
  // alone must notice that, with no new reading to tell it.
  const stale = { ...screen.live, foundMs: -1000 };
  expect(stepped(stale, 700, FRAME_MS, BROWSER).live.state).toBe('noboard');
});

describe('the dark', () => {
  const dark = { ...UNSEEN, dark: true, luma: 20 };

  // The lit reading in the middle starts the wait afresh: 2400 ms of dark are then too few, and
  // 300 more are enough.
  test('shows 3 s after opening, and after 2.5 s without light', () => {
    const screen = watching(DEVICE);
    expect(screen.sees(dark, 2900).state).toBe('noboard');
    expect(screen.sees(dark, 300).state).toBe('dark');
    expect(gauges(screen.live, true)[0]).toMatchObject({ off: true, note: 'Needs light' });
    screen.sees(UNSEEN, 200);
    expect(screen.sees(dark, 2400).state).toBe('noboard');
    expect(screen.sees(dark, 300).state).toBe('dark');
  });

  test('round a lit board doesn’t matter to a camera that can score', () => {
    expect(watching(DEVICE).sees({ dark: true, luma: 40, ready: true }, 4000).state).toBe('locked');
  });
});

test('readings glide to a new value within a second', () => {
  const screen = watching(DEVICE);
  screen.sees({ frame: 50 }, 500);
  // The first reading is taken as it is, with nothing to glide from.
  expect(screen.live.shown?.frame).toBe(50);
  screen.sees({ frame: 70 }, 500);
  expect(screen.live.shown?.frame).toBeGreaterThan(60);
  expect(screen.live.shown?.frame).toBeLessThan(68);
  expect(screen.sees({ frame: 70 }, 700).shown?.frame).toBeGreaterThan(68.5);
});

// A value has to be better to become good than to stay good. A frame of 85 is good and 84 isn't,
// but once good it may sink to 78 and fails at 77. Likewise the angle enters at 60 and may reach
// 63, and the height enters at 5 cm off and may reach 7. The wrong side fails at once.
test.each<[string, Partial<Reading>, Partial<Reading>, boolean]>([
  ['frame', { frame: 84 }, {}, false],
  ['frame', { frame: 85 }, { frame: 78 }, true],
  ['frame', { frame: 85 }, { frame: 77 }, false],
  ['angle', { angleDeg: 61 }, {}, false],
  ['angle', { angleDeg: 60 }, { angleDeg: 63 }, true],
  ['angle', { angleDeg: 45 }, { angleSide: 'right' }, false],
  ['height', { heightOffCm: -6 }, {}, false],
  ['height', { heightOffCm: -5 }, { heightOffCm: -7 }, true],
  ['height', { heightOffCm: -5 }, { heightOffCm: -8 }, false],
])('%s, seen at %j and then %j, is good: %s', (key, first, then, good) => {
  const screen = watching({ ...DEVICE, reducedMotion: true });
  screen.sees(first, 100);
  expect(screen.sees({ ...first, ...then }, 100).good).toMatchObject({ [key]: good });
});

describe('the instruction', () => {
  // Where several things are wrong, the cases show which is said first: the frame before the
  // angle, the angle before the height, the height before the centre. The 3% is a single frame of
  // lock, 33 of 1200 ms, or 2.75.
  test.each<[Partial<Reading>, string, string]>([
    [{ frame: 60, frameHint: 'back', angleDeg: 5 }, 'Move back a little', 'Keep every number in the picture'],
    [{ frame: 60, frameHint: 'closer' }, 'Move closer to the board', 'Let the board fill most of the picture'],
    [{ angleSide: 'right' }, 'Wrong side — move to the 11', 'The camera sees best from the left'],
    [{ angleDeg: 12.4, heightOffCm: -30 }, 'Move further round to the left', 'now 12° · aim for 45°'],
    [{ angleDeg: 70 }, 'Come forward a little', 'now 70° · aim for 45°'],
    [{ heightOffCm: -12, centre: 20 }, 'Raise it to the height of the 11', '12 cm too low'],
    [{ heightOffCm: 9 }, 'Lower it to the height of the 11', '9 cm too high'],
    [{ centre: 60, centreHint: 'up' }, 'Aim a little up', 'Get the bull near the middle'],
    [{ centre: 60 }, 'Aim a little right', 'Get the bull near the middle'],
    [{}, 'Hold still…', 'Locking on · 3%'],
  ])('for %j is "%s"', (reading, ins, sub) => {
    expect(watching(DEVICE).sees(reading, 30).instruction).toMatchObject({ ins, sub });
  });

  test('stays long enough to be read, but the lock shows at once', () => {
    const screen = watching(DEVICE);
    screen.sees({ frame: 60, frameHint: 'closer' }, 1000);
    // This wish lasts only 300 ms while the first text is still fresh, so it is never shown.
    screen.sees({ angleDeg: 10 }, 300);
    screen.sees({ frame: 60, frameHint: 'closer' }, 300);
    expect(screen.instructions).toEqual(['closer']);
    screen.sees({ angleDeg: 10 }, 1800);
    screen.sees({ heightOffCm: -20 }, 700);
    expect(screen.instructions).toEqual(['closer', 'more']);
    screen.sees({ heightOffCm: -20 }, 1700);
    screen.sees({}, 1200);
    expect(screen.instructions).toEqual(['closer', 'more', 'raise', 'lock']);
  });
});

describe('the zoom', () => {
  // Samples the zoom every three frames, 99 ms, and keeps the changes. The first sample has none
  // before it and is always kept, so a zoom that never moves gives a list of one.
  const zooms = (screen: ReturnType<typeof watching>, reading: Partial<Reading>, steps: number) =>
    Array.from({ length: steps }, () => screen.sees(reading, 3 * FRAME_MS).zoom).filter(
      (zoom, index, all) => zoom !== all[index - 1],
    );

  test('looks for the board at 1, 2 and 3', () => {
    const screen = watching(DEVICE);
    expect(screen.sees(UNSEEN, 2200).zoom).toBe(1);
    expect(zooms(screen, UNSEEN, 70)).toEqual([2, 3, 1]);
    // A few points of the board are enough to stop the search where it is.
    expect(zooms(screen, { ...UNSEEN, boardPoints: 3 }, 60)).toEqual([1]);
  });

  test('stays while the board is out of sight for a moment', () => {
    const screen = watching(DEVICE);
    screen.sees({ angleDeg: 10 }, 4000);
    expect(screen.sees(UNSEEN, 2000).zoom).toBe(1);
    // The search leaves homeZoom at 1, and closeScreen goes back to that.
    expect(screen.sees(UNSEEN, 500)).toMatchObject({ zoom: 2, homeZoom: 1 });
  });

  test('brings the board nearer, as far as it goes, and back', () => {
    const screen = watching(DEVICE);
    // Each zoom is the last one times 1.3, rounded to a tenth: 1.3 gives 1.69, so 1.7. From 3.8 it
    // would be 4.94, and it stops at 4. The way back goes by 0.8: 4, 3.2, then 2.56 as 2.6, down
    // to 1.
    expect(zooms(screen, { frame: 50, frameHint: 'closer' }, 130)).toEqual([1.3, 1.7, 2.2, 2.9, 3.8, 4]);
    expect(zooms(screen, { frame: 50, frameHint: 'back' }, 150)).toEqual([3.2, 2.6, 2.1, 1.7, 1.4, 1.1, 1]);
  });

  test('leaves a zoom alone that the player has just chosen', () => {
    const screen = watching(DEVICE);
    // The choice at time 0 holds for about 10 s; then the next step is 2 times 1.3.
    expect(screen.sees({ frame: 50, frameHint: 'closer' }, 9900, { zoom: 2, zoomTapMs: 0 }).zoom).toBe(2);
    expect(screen.sees({ frame: 50, frameHint: 'closer' }, 200).zoom).toBe(2.6);
  });

  test('is the player’s own in a browser', () => {
    expect(watching(BROWSER).sees(UNSEEN, 6000).zoom).toBe(1);
  });
});
