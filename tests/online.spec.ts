// Two browsers play whole games against each other over a line that loses messages and breaks.
import { MISS, shotLabel } from '../src/common/dart';
import { mulberry32 } from '../src/common/random';
import { sleep } from '../src/common/time';
import type { GameRecord } from '../src/contract/record';
import { startTestBoard } from './board/test-board';
import { expect, titleOf } from './kit';
import { button, expectToast, openFix, padKey } from './kit/app';
import { linkBoard } from './kit/board';
import { labState } from './kit/lab';
import { goTo, tile } from './kit/menus';
import { meetAndStart, type Online, type Player, test } from './kit/online';
import { expectRingOn, MOMENT_MS, steerTo } from './kit/remote';

// Whole games are played here, with lost messages to make up for and, in some tests, a restart on
// the way.
test.setTimeout(240_000);

const played = ({ players, darts }: GameRecord) => ({
  players: players.map(({ name, placed, score }) => ({ name, placed, score })),
  darts,
});

/** Both games ended alike, the host alone uploaded, and the service heard each player's own result. */
async function expectOneResult({ ann, bob, service }: Online): Promise<void> {
  const record = await ann.game.record();
  expect(played(await bob.game.record())).toEqual(played(record));
  // Two results but one record: each player's own result arrives, while the game itself is
  // uploaded once, with the host in the first seat.
  await expect.poll(() => service.online.results.length).toBe(2);
  await expect
    .poll(() => service.records.map(({ players }) => players.map(({ player_id }) => player_id)))
    .toEqual([[ann.id, bob.id]]);
  const results = Object.fromEntries(service.online.results.map((result) => [result.player, result]));
  for (const [player, opponent, seat] of [
    [ann, bob, 1],
    [bob, ann, 2],
  ] as const) {
    // Seats count from 1 in a record but the players array from 0, so Bob's seat 2 is players[1].
    // turn() and expectUp count seats from 0.
    expect(results[player.id]).toMatchObject({
      opponent_id: opponent.id,
      darts: record.darts.filter((dart) => dart.seat === seat).length,
      won: record.players[seat - 1]?.placed === 1,
    });
  }
}

/**
 * Waits for both devices, since a visit reaches the other one later. rem is left out where only
 * the turn matters.
 */
const expectBothUp = (players: Player[], seat: number, rem?: number) =>
  Promise.all(players.map(({ game }) => game.expectUp(seat, rem)));

/** One in three messages of the match gets lost. */
function loseSome(realtime: Online['realtime']): void {
  // The fixed seed gives the same series of draws in each run. random() is called for match topics
  // alone, so invitations get through and do not advance the series.
  const random = mulberry32(3);
  realtime.loses = (_, topic) => topic.startsWith('plix-m-') && random() < 1 / 3;
}

test('501 to the end over a line that loses messages and breaks, through an undo and a restart', async ({ online }) => {
  const { ann, bob, realtime } = online;
  const both = [ann, bob];
  loseSome(realtime);
  await goTo(ann.page, 'Match');
  await button(ann.page, '1 leg').click();
  await button(ann.page, 'Choose players for 501').click();
  // Ann's first visit is thrown long before Bob's device has the game.
  await bob.page.route('**/x01.html*', (route) => sleep(10_000).then(() => route.continue()), { times: 1 });
  // Left pending while Bob's device is held up, so that Ann can type her 180 in the meantime. Her
  // game is not there at once, hence the ?. in the poll.
  const started = meetAndStart(online, 'Start 501');
  await expect.poll(() => ann.game?.turn()).toMatchObject({ seat: 0, rem: 501 });
  await ann.type(180);
  await started;
  await expectBothUp(both, 1, 501);
  // The line breaks just before Bob's 100, which leaves him 401, and still both devices get it.
  // His 60 after that is out of turn and must not count, as the 401 further down shows.
  realtime.cut();
  await bob.type(100);
  await expectBothUp(both, 0, 321);
  await bob.type(60);
  await expectToast(bob.page, 'Ann’s turn');

  await ann.type(140);
  await expectBothUp(both, 1, 401);
  // Takes back Ann's 140 on both devices, from 181 to 321. The 180 typed in its place leaves her
  // 141, the score she finishes from.
  await openFix(ann.page);
  await expectBothUp(both, 0, 321);
  await ann.type(180);
  await expectBothUp(both, 1, 401);
  await bob.restart();
  await expectBothUp(both, 1, 401);
  // Ann has thrown already, and begins to enter it by remote.
  await steerTo(padKey(ann.page, '8'));
  await bob.type(26);
  await expectBothUp(both, 0, 141);
  // Bob's visit has arrived in the meantime and must not move the ring from the key that Ann had
  // steered to.
  await expectRingOn(padKey(ann.page, '8'));
  // Her connection goes with the last dart, and comes back.
  const connected = (on: boolean) =>
    ann.page.evaluate((value) => {
      // configurable lets the second call define the property again; without it, coming back
      // online would throw.
      Object.defineProperty(navigator, 'onLine', { value, configurable: true });
      if (value) dispatchEvent(new Event('online'));
    }, on);
  await connected(false);
  // She wins while offline, so at first the service has Bob's result alone. Hers waits and follows
  // after the online event.
  await ann.type(141);
  await expect.poll(() => online.service.online.results.map(({ player }) => player)).toEqual([bob.id]);
  await connected(true);
  await expectOneResult(online);
});

/** Plays on until the record, each dart by whoever is up: at what the game names, or some other number. */
async function playOn({ ann, bob, realtime }: Online, aimed = 1): Promise<void> {
  const random = mulberry32(5);
  const players = [ann, bob];
  // A device that has restarted plays the darts before it again.
  const counted = () => Promise.all(players.map(async ({ game }) => (await game.heard('plix:dart')).length));
  const shown = ({ game }: Player) => game.frame.evaluate(() => window.plixLabDebug?.idle() ?? true);
  // The cap ends the loop even if the game never does; the checks that follow playOn then fail for
  // want of a record.
  for (let darts = 1; darts < 150; darts++) {
    await expect.poll(() => shown(ann), { timeout: 40_000 }).toBe(true);
    if ((await ann.game.heard('plix:record')).length > 0) return;
    const { seat = 0, aim = MISS } = (await ann.game.turn()) ?? {};
    await bob.game.expectUp(seat);
    if (darts === 3) realtime.cut();
    if (darts === 5) await bob.restart();
    const label = shotLabel(aim).replace('BULL', 'B').replace('MISS', 'M');
    // With aimed at 1 the condition holds for each draw, as draws stay below 1. At 0.3 about three
    // darts in ten go where the game asks, and the rest at a number up to 20: a draw of 0.37 gives
    // 7.4, rounded up to 8.
    await players[seat]?.type(random() < aimed ? label : Math.ceil(random() * 20));
    // Keeps the devices in step: the next dart waits until both have counted this one. A restart
    // does not upset the count, because the earlier darts are replayed.
    await expect.poll(counted).toEqual([darts, darts]);
  }
}

test('a page game to the end, and on into a rematch by the host’s bull', async ({ online }) => {
  const { ann, bob, realtime, service } = online;
  loseSome(realtime);
  await goTo(ann.page, 'Games');
  await tile(ann.page, titleOf('connect')).click();
  await ann.page.getByRole('group', { name: 'First to' }).getByRole('button', { name: '1 game' }).click();
  await meetAndStart(online, `Start ${titleOf('connect')}`);
  await playOn(online);

  // Taken back, the end counts for nothing; the next one goes out with the rematch.
  await openFix(bob.page);
  const both = (type: 'plix:reopened' | 'plix:record') =>
    expect.poll(() => Promise.all([ann, bob].map(async ({ game }) => (await game.heard(type)).length)));
  await both('plix:reopened').toEqual([1, 1]);
  const { seat, aim = MISS } = (await ann.game.turn()) ?? {};
  await (seat === 0 ? ann : bob).type(shotLabel(aim));
  await both('plix:record').toEqual([2, 2]);
  // The first end was taken back, and the second is held until the rematch begins, so nothing has
  // gone to the service yet. expectOneResult later finds one result per player, not two.
  expect([service.records, service.online.results]).toEqual([[], []]);

  const board = ({ game }: Player) => game.frame.getByRole('img', { name: /^Columns/ }).getAttribute('aria-label');
  const last = await board(ann);
  // Only the host's bull starts the rematch. Bob's is refused, and the columns change on both
  // devices after Ann's.
  await bob.type('B');
  await expectToast(bob.page, 'Ann’s turn');
  await ann.type('B');
  await expect.poll(() => board(ann)).not.toBe(last);
  await expect.poll(() => board(bob)).toBe(await board(ann));
  await expectOneResult(online);
});

test('a lab game to the end', async ({ online }) => {
  const { ann, bob, realtime } = online;
  loseSome(realtime);
  await goTo(ann.page, 'Games');
  await tile(ann.page, 'Dazirererede').click();
  await ann.page.getByRole('group', { name: 'Track length' }).getByRole('button', { name: '10' }).click();
  await meetAndStart(online, 'Start Dazirererede');
  await playOn(online, 0.3);
  expect(await labState(bob.game)).toEqual(await labState(ann.game));
  // His device may still show the last dart.
  await bob.game.record();
  await bob.game.leave();
  await expectToast(ann.page, 'Bob left the game');
  await expectOneResult(online);
});

test('a winner who leaves before the last dart has arrived leaves the other one the result', async ({ online }) => {
  const { ann, bob, realtime } = online;
  await goTo(ann.page, 'Match');
  await button(ann.page, '1 leg').click();
  await button(ann.page, 'Choose players for 501').click();
  await meetAndStart(online, 'Start 501');
  for (const total of [180, 180]) {
    await ann.type(26);
    await expectBothUp([ann, bob], 1);
    await bob.type(total);
    await expectBothUp([ann, bob], 0);
  }
  await ann.type(26);
  await expectBothUp([ann, bob], 1, 141);
  // From here Ann gets nothing of the match. Bob's 141 wins and he leaves before the line is whole
  // again, yet her device must still end with the same record as his.
  realtime.loses = (_, topic) => topic.startsWith('plix-m-');
  await bob.type(141);
  await bob.game.record();
  await bob.game.leave();
  realtime.loses = () => false;
  await expectToast(ann.page, 'Bob left the game');
  await expectOneResult(online);
});

test('who taps Fix for a dart that the board may have thrown away takes none back from the other player', async ({
  online,
}) => {
  const { ann, bob } = online;
  const board = await startTestBoard();
  await goTo(ann.page, 'Games');
  await tile(ann.page, titleOf('x01')).click();
  await meetAndStart(online, `Start ${titleOf('x01')}`);
  await ann.page.evaluate(() => localStorage.setItem('plix-board-mode', 'doza'));
  await linkBoard(ann.page, board);
  // In place of a misread dart she types the right one, not the visit.
  board.throw('T20');
  await ann.game.expectUp(0, 441);
  await openFix(ann.page);
  await expectToast(ann.page, 'Online game: last dart undone for both players');
  // The misread T20 is off again, so this counts from 501, as a single dart of 20.
  await ann.type(20);
  await ann.game.expectUp(0, 481);
  board.bounceOut();
  await expectToast(ann.page, 'Bounce-out? Tap MISS to count it');
  for (let dart = 0; dart < 2; dart++) await ann.type(20);
  await expectBothUp([ann, bob], 1, 501);
  await bob.type(45);
  await expectBothUp([ann, bob], 0, 441);

  board.takeout();
  board.throw('S5');
  await expectToast(ann.page, 'Ignored a reading as the darts came out — tap Fix if it was a real dart');
  // Ann has no dart in this visit yet, and the last score in the game is Bob's 45. Fix must leave
  // that alone: she is still up with 441, and the typed 5 makes it 436.
  await button(ann.page.locator('#qtoast'), 'Fix').click();
  await expect(ann.page.locator('#qmanual')).not.toHaveAttribute('inert');
  await ann.type(5);
  await expectBothUp([ann, bob], 0, 436);
  await board.close();
});

test('who has only the screen begins the next leg and the rematch with one tap, and the other reads who is to', async ({
  online,
}) => {
  const { ann, bob, realtime } = online;
  const both = [ann, bob];
  const goOn = async (label: string, player: Player, other: Player) => {
    await expect(other.game.frame.getByText(`Waiting for ${player.name}`)).toBeVisible();
    await expect(button(other.game.frame, new RegExp(label))).toBeHidden();
    // A second dart would count.
    await button(player.game.frame, new RegExp(label)).evaluate((element: HTMLElement) => {
      // Both clicks land in one evaluate, so no round trip to the test separates them.
      element.click();
      element.click();
    });
  };
  await goTo(ann.page, 'Match');
  await button(ann.page, '3 legs').click();
  await button(ann.page, 'Choose players for 501').click();
  await meetAndStart(online, 'Start 501');
  // Before the other device has agreed to an undo, a second one leaves its player's visit alone, and a typed score waits.
  realtime.delayMs = () => 300;
  await ann.type(100);
  await expectBothUp(both, 1);
  await bob.type(45);
  await expectBothUp(both, 0);
  await ann.type(26);
  await expectBothUp(both, 1);
  // The first undo takes back Ann's 26 and leaves her 401; the second must not reach Bob's 45. Her
  // 60 then makes 341, with Bob still at 456.
  for (let tap = 0; tap < 2; tap++) await ann.page.evaluate(() => window.plixUndoDart?.());
  await ann.type(60);
  await expect.poll(() => bob.game.turn()).toMatchObject({ seat: 1, rem: 456, ctx: { oppRem: 341 } });
  // Nor does a doubled press on a fast line reach it.
  realtime.delayMs = () => 0;
  // Runs inside the frame, so that the second press follows about 200 ms after the first has taken
  // effect, without the test's round trips. Only the 60 goes back, and typing it again restores
  // 341.
  await ann.game.frame.evaluate(async () => {
    window.top?.plixUndoDart?.();
    while (window.plixTurn?.()?.seat !== 0) await new Promise(requestAnimationFrame);
    await new Promise((done) => setTimeout(done, 200));
    window.top?.plixUndoDart?.();
  });
  await ann.type(60);
  await expectBothUp(both, 1, 456);
  for (const seat of [0, 1, 0]) {
    // Spaced out like this, the undos count as separate ones. They take back Ann's 60, Bob's 45
    // and Ann's 100, which puts seats 0, 1 and 0 up in turn.
    await ann.page.waitForTimeout(2 * MOMENT_MS);
    await openFix(ann.page);
    await expectBothUp(both, seat);
  }
  for (const leg of [1, 2, 3]) {
    // The start alternates: legs 1, 2 and 3 begin with seats 0, 1 and 0. Ann wins each from 501 by
    // way of 321 and 141, while Bob scores 0 and has one visit more when he begins.
    const first = (leg - 1) % 2;
    await expectBothUp(both, first, 501);
    if (first === 1) await bob.type(0);
    await expectBothUp(both, 0);
    for (const left of [321, 141]) {
      await ann.type(180);
      await expectBothUp(both, 1);
      await bob.type(0);
      await expectBothUp(both, 0, left);
    }
    await ann.type(141);
    // Whoever did not begin this leg begins the next and alone has the button: Bob after leg 1,
    // Ann after leg 2.
    if (leg < 3) await goOn('NEXT LEG', ...(first === 0 ? ([bob, ann] as const) : ([ann, bob] as const)));
  }
  await goOn('PLAY AGAIN', ann, bob);
  await expectBothUp(both, 0, 501);
  // Had the second click counted as a dart, it would show here.
  expect(await ann.game.turn()).toMatchObject({ darts: 0 });
});
