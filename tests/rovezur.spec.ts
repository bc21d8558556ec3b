// An evening of Rovezur as a pub has it: duels, a queue between them, and a Champion at the end.
import type { Locator } from '@playwright/test';
import { expect, Game, openApp, SCREENS, test } from './kit';
import { button, storedJson } from './kit/app';
import { hurry } from './kit/lab';
import { goTo, tile } from './kit/menus';
import { choose } from './kit/remote';

const WAYS = [
  { way: 'touch', viewport: SCREENS.tablet, userAgent: undefined, press: (target: Locator) => target.tap() },
  { way: 'remote', viewport: SCREENS.tv, userAgent: 'Mozilla/5.0 (Linux; Android TV)', press: choose },
];

// `device` is what remains of the entry, the viewport and the user agent, and goes to the browser
// as it is. `press` stays behind, so that one script serves both ways of playing.
for (const { way, press, ...device } of WAYS) {
  test.describe(`by ${way}`, () => {
    test.use({ ...device, hasTouch: true, contextOptions: { reducedMotion: 'reduce' } });

    test('the loser queues again, and the session closes on a Champion', async ({ page }) => {
      // Played in 2D: without a graphics card a scene takes ages.
      await page.route('**/scene-*.js', (route) => route.abort());
      await openApp(page);
      await goTo(page, 'Games');
      await press(tile(page, 'Rovezur'));
      const game = await Game.open(page, () => press(button(page, 'Start Rovezur')));
      const { frame } = game;
      await hurry(game);

      // Three full visits: the outer two are Player 1's 180s, with Player 2's misses between them.
      await game.throw('T20 T20 T20 MISS MISS MISS T20 T20 T20');
      await expect(frame.getByText('Player 2 is out the airlock. Player 1 takes the crown.')).toBeVisible();
      // Nobody is waiting yet, so there is no duel to start. The button works once Player 2 has
      // queued again.
      await expect(button(frame, /^TAP TO CHALLENGE/)).toBeDisabled();
      await press(button(frame, '+ Player 2'));
      await press(button(frame, /^TAP TO CHALLENGE/));
      await expect(frame.getByText('Player 2 starts 5 up.')).toBeVisible();
      // Eight darts, less the one undone, plus two more make nine: three full visits again. The
      // undo has to come before the last dart, for a decided duel cannot be taken back.
      await game.throw('MISS MISS MISS S20 MISS MISS S1 MISS');
      expect(await game.undo()).toBe(true);
      await game.throw('MISS MISS');
      await expect(frame.getByText('STILL THE CHAMP!')).toBeVisible();
      expect(await game.undo()).toBe(false);

      await hurry(game, 1 / 50);
      // Closing takes two presses, and the button changes its label after the first.
      await press(button(frame, 'CLOSE SESSION'));
      await press(button(frame, 'TAP AGAIN TO CLOSE'));
      await expect(frame.getByRole('heading', { name: 'VENUE CHAMPION: PLAYER 1' })).toBeVisible();
      expect(await game.record()).toMatchObject({
        players: [
          { placed: 1, score: 2 },
          { placed: 2, score: 0 },
        ],
      });
      // Winning the crown and defending it once make a reign of 2, the same as the score in the
      // record.
      expect(await storedJson(page, 'plix-airlock')).toMatchObject({ champ: { name: 'Player 1', reign: 2 } });
    });
  });
}
