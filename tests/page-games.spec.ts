// Every page game that is built, in both views, from its launch to its record.
import { existsSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { range } from '../src/common/numbers';
import { mulberry32 } from '../src/common/random';
import { anyDart } from '../src/games/lab/kit/test-bench';
import { gameEntry } from '../tools/build/documents';
import { readGames } from '../tools/build/games';
import { expect, hostGame, test } from './kit';
import { hurry, stopPainting } from './kit/lab';

/**
 * This is a bound on the darts, not a target: the loop in the page returns as soon as it has heard
 * a record.
 */
const MOST_STEPS = 3000;
const STEPS_BETWEEN_UNDOS = 7;
const NAMES = ['Mohammed', 'Alexandra'];

// Without a graphics card, a small window draws much sooner.
test.use({ viewport: { width: 560, height: 340 } });

// Whether a game has a 3D view is read off the disk: a folder named scene beside its entry adds
// the second test.
for (const { key, title, folder } of readGames()) {
  if (!folder.startsWith('page/') || !existsSync(gameEntry(folder))) continue;
  const hasScene = existsSync(join(dirname(gameEntry(folder)), 'scene'));
  for (const view of hasScene ? ['2D', '3D'] : ['2D']) {
    test(`${key} plays to its record in ${view}`, async ({ page }) => {
      const complaints: string[] = [];
      page.on('console', (message) => {
        // A text that starts with a bracketed word, such as "[name] ...", counts as a complaint
        // whatever its level.
        if (message.type() === 'error' || /^\[\w+\]/.test(message.text())) complaints.push(message.text());
      });
      await page.addInitScript(stopPainting);
      const game = await hostGame(page, key, NAMES, {}, { query: view === '2D' ? 'flat' : '' });
      if (view === '3D') await expect(game.frame.locator('canvas').first()).toBeAttached({ timeout: 60_000 });
      else await expect(game.frame.locator('canvas[data-engine]')).toHaveCount(0);

      await hurry(game);
      // The fixed seed gives both views and each later run the same throws, so a failure can be
      // repeated.
      const random = mulberry32(11);
      // The throws are drawn beforehand, because the random function cannot cross into the page
      // and plain data can. Steps 7, 14, 21 and so on carry an undo.
      const throws = range(1, MOST_STEPS).map((step) => ({
        dart: anyDart(random),
        aimed: random() < 0.6,
        undo: step % STEPS_BETWEEN_UNDOS === 0,
      }));
      await game.frame.evaluate(async (all) => {
        const over = () => window.parent.heard.some(({ type }) => type === 'plix:record');
        for (const { dart, aimed, undo } of all) {
          while (!over() && !window.plixTurn?.()) {
            // A leg's result waits for a tap. The game's own has a record, which may still be on its way.
            const button = document.querySelector<HTMLElement>('.pl-sheet .pl-btn');
            await new Promise((resolve) => setTimeout(resolve, button ? 2000 : 0));
            if (!over()) button?.click();
          }
          if (over()) return;
          // An aimed dart hits what the game asks for, which brings even a demanding game to its
          // end. Without an aim, the random dart stands in.
          window.onDart?.((aimed && window.plixTurn?.()?.aim) || dart);
          // Once the dart has ended the turn or the game there is no turn to ask about, and the
          // undo is left out.
          if (undo && window.plixTurn?.()) window.plixUndo?.();
          // Giving way to other tasks lets a posted record arrive before the next look at over().
          await new Promise((resolve) => setTimeout(resolve));
        }
      }, throws);

      const record = await game.record();
      const players = NAMES.map((name) => ({ name, placed: expect.any(Number), score: expect.any(Number) }));
      expect(record).toMatchObject({ game_key: key, game_title: title, players });
      const [counted, undone] = [await game.heard('plix:dart'), await game.heard('plix:undo')];
      // An undo takes one dart back: 20 darts heard and 2 undos must leave 18 in the record.
      expect(record.darts).toHaveLength(counted.length - undone.length);
      await expect(game.frame.locator('.pl-result')).toHaveCount(NAMES.length);
      // Whoever has won reads their name in one piece.
      const broken = await game.frame
        .locator('.pg-winner')
        .evaluateAll((all) => all.filter((text) => text.getClientRects().length > text.textContent.split(' ').length));
      // Inline text has one rectangle for each line it covers, so a one-word name with two
      // rectangles was broken inside the word.
      expect(broken).toEqual([]);
      // And everybody finds theirs among the scores, however small the screen.
      const lost = await game.frame.locator('.pl-result b').evaluateAll((all) =>
        all.flatMap((name) => {
          // At a font size of 10 px, a name 30 px wide passes and one of 29 px is reported with
          // its width.
          const size = Number.parseFloat(getComputedStyle(name).fontSize);
          return size < 7 || name.clientWidth < 3 * size ? [`${name.textContent}: ${name.clientWidth} px`] : [];
        }),
      );
      expect(lost).toEqual([]);
      expect(complaints).toEqual([]);
    });
  }
}
