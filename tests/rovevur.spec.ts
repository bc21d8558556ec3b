/*
 * Throws darts at a simulated board, a few millimetres or degrees outside a bed, and checks which
 * bed the game counts. The stored `plix-assist` levels decide whose darts are helped, and the
 * score decides which help makes sense. A board has to be linked and settled before its first
 * dart.
 */
import { angleOf, pointAt } from '../src/common/board';
import { shotLabel } from '../src/common/dart';
import { expect, type Game, launchGame, openApp } from './kit';
import { expectToast, storedJson } from './kit/app';
import { BOARD_OWNER, boardSettled, linkBoard, pullDarts, test } from './kit/board';

/**
 * Compares every dart heard so far, in order, so a dart too many fails as surely as a missing one.
 * It polls because a throw reaches the game with a delay.
 */
const expectCounted = (game: Game, labels: string) =>
  expect.poll(async () => (await game.heard('plix:dart')).map(shotLabel).join(' ')).toBe(labels);

/** `degrees` clockwise from the middle of a number's bed. */
const near = (segment: number, rho: number, degrees = 0) => pointAt(rho, angleOf(segment) + (degrees * Math.PI) / 180);

test('a level set in the panel widens the board for that player alone, once its angles are learnt', async ({
  page,
  board,
}) => {
  await page.clock.install();
  // The stored level is JSON cut short; the app has to open all the same and later write a whole
  // object over it.
  await openApp(page, { stored: { ...BOARD_OWNER, 'plix-assist': '[', 'plix-board-cal': '[7, [20]]' } });
  await linkBoard(page, board);
  const game = await launchGame(page, 'clock', ['Ann', ' BOB ']);
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Rovevur' }).click();
  await page.locator('#gbumpers li', { hasText: 'BOB' }).getByRole('button', { name: '150%' }).click();
  await page.locator('#gbumpers').getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('#gbump')).toHaveText('Rovevur · 1');

  await boardSettled(page, board);
  // Ann has no level, so her darts count where they land. A bed spans 9 degrees to either side, so
  // 12 past the middle of the 1 is in the 18; 108 is just outside the treble and 171 just outside
  // the double.
  for (const point of [near(1, 130, 12), near(6, 108), near(19, 171)]) board.throwAt(point);
  await expectCounted(game, 'S18 S6 MISS');
  await pullDarts(page, board);
  board.throwAt(near(1, 130, -11));
  await expectCounted(game, 'S18 S6 MISS S20');
  // Two degrees into the 18, as the dart before was two degrees into the 20, but this one is
  // helped back to the 1.
  board.throwAt(near(1, 130, 11));
  await expectToast(page, 'Bumper 150%: S18 → S1');
  board.bounceOut();
  await expectToast(page, 'Bounce-out, throw again!');
  await expectCounted(game, 'S18 S6 MISS S20 S1');
  expect(await page.evaluate(() => localStorage.getItem('plix-assist'))).toBe('{"bob":150}');
});

test('in 501 the match chooses: no treble that would bust, and the double that finishes', async ({ page, board }) => {
  await openApp(page, { stored: { ...BOARD_OWNER, 'plix-assist': '{"ann":200}' } });
  await linkBoard(page, board);
  const game = await launchGame(page, 'x01', ['Ann'], { x01: 52, legs: 1 });
  await boardSettled(page, board);
  // Just outside the treble, whose 60 would bust 52. The single leaves 32, so the next dart, 3
  // short of the double, is pulled into D16 to finish.
  board.throwAt(near(20, 109));
  await expectCounted(game, 'S20');
  board.throwAt(near(16, 159));
  await expectCounted(game, 'S20 D16');
  expect((await game.record()).players[0]?.placed).toBe(1);
});

test('a record counts only the helped darts since the launch or the rematch', async ({ page, board }) => {
  await openApp(page, { stored: { ...BOARD_OWNER, 'plix-assist': '{"ann":200}' } });
  await linkBoard(page, board);
  const first = await launchGame(page, 'x01', ['Ann'], { x01: 100, legs: 1 });
  await boardSettled(page, board);
  board.throwAt(near(20, 109));
  await expectCounted(first, 'T20');

  // A resumed match announces no start, so only the launch can have emptied the count.
  const game = await launchGame(page, 'x01', ['Ann'], { resume: true });
  await boardSettled(page, board);
  board.throwAt(near(20, 159));
  await game.record();
  expect(await game.heard('plix:start')).toEqual([]);
  // T20 and D20 make the full 100 by themselves, so the BULL is not scored but leads into the
  // rematch. These darts do not come from the board and add no help.
  await game.throw('BULL T20 D20');
  await expect
    .poll(() => storedJson(page, 'plix-records'))
    .toMatchObject([1, 0].map((helped) => ({ players: [{ assisted_darts: helped, assist_level: 200 }] })));
});
