/*
 * Checks that the game holds together between two devices online and between the app and a real
 * board's darts. The online test sends darts from alternating devices and compares what lies
 * behind the show on both. The board test counts the darts that reach the game, which tells
 * whether a throw was taken or held back until the darts were pulled.
 */
import { expect, launchGame, openApp, titleOf } from './kit';
import { button, expectToast, openFix } from './kit/app';
import { test as atBoard, BOARD_OWNER, boardSettled, linkBoard, pullDarts } from './kit/board';
import { refuse3D } from './kit/lab';
import { goTo, tile } from './kit/menus';
import { meetAndStart, type Player, test } from './kit/online';

test.setTimeout(120_000);

const TITLE = titleOf('steal');

/** Who is called up is each device's own show, so only what lies behind it must agree. */
const table = ({ game }: Player) =>
  game.frame.evaluate(() => {
    // Before the game has any state the fields come out undefined, so a poll can go on asking
    // instead of failing.
    const { boxes, open, cur, darts, players } = window.plixStealDebug?.state() ?? {};
    return { boxes, open, cur, darts, players };
  });

test('two devices open the same boxes, through an undone answer and a restart, to one result', async ({ online }) => {
  const { ann, bob } = online;
  // Sends the shots one by one. Each waits for the end of any pause and must then show up on both
  // devices, so the next one never starts from tables that differ. The full comparison comes after
  // the last shot.
  const type = async (player: Player, ...shots: string[]) => {
    for (const shot of shots) {
      const { darts = 0 } = await table(ann);
      await expect.poll(async () => (await player.game.turn())?.pause).toBeFalsy();
      await player.type(shot);
      for (const each of [ann, bob]) await expect.poll(async () => (await table(each)).darts).toBe(darts + 1);
    }
    expect(await table(bob)).toEqual(await table(ann));
  };
  await goTo(ann.page, 'Games');
  await tile(ann.page, TITLE).click();
  await meetAndStart(online, `Start ${TITLE}`);

  await type(ann, '5', 'T20', '19', 'M', '18');
  await bob.game.expectUp(1);
  await openFix(ann.page);
  // Bob was up, and the correction hands the turn back to Ann on both devices. Her own box has to
  // survive it.
  await ann.game.expectUp(0);
  await bob.game.expectUp(0);
  for (const { game } of [ann, bob]) await expect(game.frame.locator('.st-box.own')).toHaveText('5Ann');
  await type(ann, 'M', 'B');
  // Bob's device starts anew in mid-game and has to throw next, so it must first have caught up
  // with the game.
  await bob.restart();
  await type(bob, '6', '1', 'M', '2', '8');
  await type(ann, '5', '10', '11', '3');
  // The records come from separate devices, so only the scores and places are held against each
  // other.
  const [here, there] = [await ann.game.record(), await bob.game.record()];
  expect(there.players.map(({ score, placed }) => [score, placed])).toEqual(
    here.players.map(({ score, placed }) => [score, placed]),
  );
  // A bull after the result starts another game, seen here as a dart count of 0 on both sides.
  await ann.type('B');
  for (const each of [ann, bob]) await expect.poll(async () => (await table(each)).darts).toBe(0);
  expect(await table(bob)).toEqual(await table(ann));
});

atBoard(
  'at the board, darts stay in until a box is picked, a visit is over or an offer answered',
  async ({ page, board }) => {
    await page.addInitScript(refuse3D);
    await page.clock.install();
    await openApp(page, { stored: BOARD_OWNER });
    await linkBoard(page, board);
    const game = await launchGame(page, 'steal', ['Ann']);
    // Returns the number of darts the game has received since it began, not just those of this
    // throw. The expected values therefore run on: 2, 2, 5, 6, 8.
    const counted = async (shots: string) => {
      board.throw(shots);
      await boardSettled(page, board);
      return (await game.heard('plix:dart')).length;
    };
    const player = () => game.frame.evaluate(() => window.plixStealDebug?.state()?.players[0]);

    expect(await counted('S25 S5')).toBe(2);
    expect(await player()).toMatchObject({ own: 5, phase: 'open' });
    // The count stays at 2: the box is picked, and the S7 is not passed on while the darts are
    // still in the board. The same throw counts once they are pulled.
    expect(await counted('S7')).toBe(2);
    await pullDarts(page, board);
    expect(await counted('S7 S8 S5')).toBe(5);
    expect(await player()).toMatchObject({ phase: 'offer' });
    await pullDarts(page, board);
    await game.expectUp(0);
    // A single S20 leads out of the offer and is already the first dart of round 2. With S1 and
    // S18 the round has its three darts, and the next offer comes.
    expect(await counted('S20')).toBe(6);
    expect(await player()).toMatchObject({ phase: 'open', round: 2, thrown: 1 });
    expect(await counted('S1 S18')).toBe(8);
    expect(await player()).toMatchObject({ phase: 'offer' });

    await pullDarts(page, board);
    await button(game.frame, /DECLINE/).click();
    // The corrected dart was thrown before the offer was declined. The answer has to stand, so the
    // game stays in round 3.
    await page.evaluate(() => window.plixFixDart?.(1, { segment: 17, multiplier: 1 }));
    await expectToast(page, 'Fixed: Ann’s S18 is now S17');
    expect(await player()).toMatchObject({ phase: 'open', round: 3 });
  },
);
