// Quiz night on two devices. Each moves on to the next question by itself, and one may be behind when a dart comes.
import { expect } from './kit';
import { openFix } from './kit/app';
import { labState } from './kit/lab';
import { goTo, tile } from './kit/menus';
import { meetAndStart, type Player, test } from './kit/online';

test.setTimeout(180_000);

interface Quiz {
  over: boolean;
  phase: string;
  visitId: number;
  q: { correct: number };
  events: unknown;
}

/**
 * The quiz state's q.correct is an index into this list. With correct 2 the right answer is typed
 * as 3, and the wrong one, at (2 + 1) % 4 = 3, as 11.
 */
const HEARTS = [20, 6, 3, 11];

test('both devices ask the same, through an undo and a restart', async ({ online }) => {
  const { ann, bob } = online;
  const quiz = async ({ game }: Player) => (await labState(game)) as unknown as Quiz;
  // Blanks events, so the comparison at the end covers the rest of the quiz state and not how each
  // device got there.
  const result = async (player: Player) => ({ ...(await quiz(player)), events: null });
  const answer = async (player: Player, knows: boolean) => {
    const { correct } = (await quiz(player)).q;
    await player.type(String(HEARTS[(correct + (knows ? 0 : 1)) % 4]));
  };
  const expectBoth = async (phase: string, visitId: number) => {
    for (const player of [ann, bob]) await expect.poll(() => quiz(player)).toMatchObject({ phase, visitId });
  };

  await goTo(ann.page, 'Games');
  await tile(ann.page, "Dirar'e Zadu Vozir").click();
  await ann.page.getByRole('group', { name: 'Questions each' }).getByRole('button', { name: '3' }).click();
  await meetAndStart(online, "Start Dirar'e Zadu Vozir");
  // Three questions each for two players make six visits, Ann's odd and Bob's even.
  for (let visit = 1; visit <= 6; visit++) {
    const up = visit % 2 ? ann : bob;
    // Polls the visit and the pause together: a dart typed while the last answer is still showing
    // would not count for this visit.
    const asked = async () => [(await quiz(up))?.visitId, (await up.game.turn())?.pause];
    await expect.poll(asked, { timeout: 30_000 }).toEqual([visit, undefined]);
    // Bob must have seen the wrong answer before Ann undoes it, so that his device has something
    // to take back. Visit 3 is then answered again below.
    if (visit === 3) {
      await answer(ann, false);
      await expect.poll(async () => (await quiz(bob)).phase).toBe('done');
      await openFix(ann.page);
      await expectBoth('play', 3);
    }
    await answer(up, up === ann);
    if (visit === 4) await bob.restart();
  }
  await expectBoth('over', 6);
  expect(await result(bob)).toEqual(await result(ann));
});
