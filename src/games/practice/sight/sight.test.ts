/*
 * Checks how a run moves between stages and how finished groups turn into scores, verdicts and
 * tables. Most cases hand-build a group and change just the figures under test, so a result can be
 * traced to the numbers beside it. The stepping and bed-hit cases go through logOf instead, which
 * makes real log entries. Many values sit close to either side of a threshold, so a changed limit
 * or a swapped comparison shows up here.
 */
import { expect, test } from 'vitest';
import { MINUTE_MS } from '../../../common/calendar';
import { calibrate } from '../geometry';
import { logOf, type Thrown } from '../test-darts';
import {
  ageText,
  bedHits,
  changeDetail,
  changeVerdict,
  fixVerdict,
  type Group,
  isImproving,
  measured,
  setupResult,
  sightMap,
  stOff,
} from './results';
import { type Run, step } from './run';

/**
 * Measuring one dart at the origin supplies every field of a Group. The figures are spread last,
 * so they override both that measurement and the zeroed dx and dy.
 */
const group = (figures: Partial<Group>, key = 'BULL'): Group => ({
  ...stOff([{ x: 0, y: 0 }], key),
  dx: 0,
  dy: 0,
  ...figures,
});

test('a dart during the pause already counts for the next target', () => {
  // Steps a run that already holds this many darts by one more. The log is made one dart longer:
  // its first entry becomes the new dart and the rest are those thrown before.
  const stepped = (darts: number) => {
    const [dart, ...thrown] = logOf(Array(darts + 1).fill('BULL')).darts;
    const run: Run = { plan: { mode: 'test' }, darts: thrown, shown: 0 };
    return dart && step(run, dart);
  };
  // The third dart fills the bull stage, so the next prompt comes back while the card still shows
  // stage 0.
  expect(stepped(2)).toMatchObject({ run: { shown: 0 }, next: { prompt: 'Good. Now, treble twenty', pauseMs: 600 } });
  // With three darts in and the card still at 0, step first catches up to floor(3 / 3) = 1. The
  // fourth dart then leaves 4 % 3 = 1, a stage just begun, so there is no prompt.
  expect(stepped(3)).toMatchObject({ run: { shown: 1 }, next: null });
});

test.each([
  [10, 20, 64],
  [50, 40, 0],
])('groups %i mm off and %i mm wide score %i', (off, sd, score) => {
  expect(sightMap([group({ off, sd })], null, 0).run.score).toBe(score);
});

test.each([
  [-9, 9, 'bunched'],
  [-11, 0, 'dropped'],
  [-9, 0, null],
])('%i mm at the top and %i mm at the bottom is %s', (top, bottom, fault) => {
  // Both groups are equally far off, so the weakest is a tie, which goes to the first.
  const map = sightMap([group({ dy: top, off: 9 }, 'T20'), group({ dy: bottom, off: 9 }, 'T3')], null, 0);
  expect([map.heightFault, map.weakest.key]).toEqual([fault, 'T20']);
});

test('runs are compared with some slack', () => {
  const run = (pull: number) => ({ at: 0, score: 0, pull, targets: {} });
  // Against 8.2, a pull 0.4 higher still passes and one 0.6 higher does not.
  expect([8.6, 8.8].map((pull) => isImproving(run(pull), run(8.2)))).toEqual([true, false]);
  expect([59, 90, 59 * 60].map((minutes) => ageText(minutes * MINUTE_MS))).toEqual([
    '59 min ago',
    '2 hr ago',
    '2 days ago',
  ]);
  // From 14 mm off, a change of 3 mm is still the same, while 4 mm either way counts.
  expect([11, 10, 18].map((off) => fixVerdict(group({ off: 14 }), group({ off })))).toEqual([
    'same',
    'better',
    'worse',
  ]);
  const normal = group({ off: 20, sd: 10 });
  expect([16, 15.9, 25].map((off) => changeVerdict(normal, { ...normal, off }))).toEqual(['same', 'better', 'worse']);
  expect(changeDetail(normal, group({ off: 20.2, sd: 13 }))).toBe('Group 3 mm looser, and the same distance.');
});

test('a setup that only ties with the normal one is not recommended', () => {
  const result = (offs: number[]) =>
    setupResult(
      'Tempo',
      ['normal', 'slow', 'quick'],
      offs.map((off) => group({ off })),
    );
  expect(result([5, 5, 9])).toMatchObject({ best: { option: 'normal' }, gain: null });
  // The gain is the normal option's distance less the best one's: 9 - 5 = 4.
  expect(result([9, 7, 5])).toMatchObject({
    best: { option: 'quick' },
    gain: 4,
    ranked: [{ off: 5 }, { off: 7 }, { off: 9 }],
  });
});

test('tapped darts only show the bed they hit, misses included; a tapped miss leaves the rest measured', () => {
  const fit = calibrate(
    logOf([
      [0, 103],
      [103, 0],
      [0, -103],
    ]).darts,
  );
  const at = (...thrown: Thrown[]) => ({ key: 'T11', darts: logOf(thrown, { aim: 'T11' }).darts });
  const tapped = at('S11', 'MISS', 'T11');
  // A single tapped bed hit rules out measuring the whole run, even though the other group has a
  // position.
  expect(measured([at([-103, 0]), tapped], fit)).toBeNull();
  expect(bedHits(tapped)).toEqual({ key: 'T11', hits: 1, darts: 3 });
  // The miss is left out, so two darts remain. Their mean of -103 is the middle of treble 11,
  // hence 0 off, and each lies 3 mm from that mean.
  expect(measured([at([-100, 0], 'MISS', [-106, 0])], fit)).toMatchObject([
    { darts: 2, off: expect.closeTo(0), sd: expect.closeTo(3) },
  ]);
});
