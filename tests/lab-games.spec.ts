// Every game of the registry, in both views, from its launch to its record.
import { range } from '../src/common/numbers';
import { mulberry32 } from '../src/common/random';
import { anyDart } from '../src/games/lab/kit/test-bench';
import { readLabRegistry } from '../tools/build/lab-registry';
import { expect, hostGame, test } from './kit';
import { hurry, stopPainting } from './kit/lab';

/**
 * Seeds both the game and the darts, so a failing run can be repeated.
 */
const SEED = 11;
const MOST_STEPS = 3000;
const STEPS_BETWEEN_UNDOS = 9;

// Without a graphics card, a small window draws much sooner.
test.use({ viewport: { width: 560, height: 340 } });

for (const { key, def, title } of readLabRegistry()) {
  for (const view of ['2D', '3D']) {
    test(`${key} plays to its record in ${view}`, async ({ page }) => {
      const complaints: string[] = [];
      // Both listeners must be in place before the game opens, or they would miss what happens
      // while it loads.
      page.on('console', (message) => {
        if (message.type() === 'error' || message.text().startsWith(`[${key}]`))
          complaints.push(`${message.text()} ${message.location().url}`);
      });
      const scripts: string[] = [];
      page.on('request', (request) => request.resourceType() === 'script' && scripts.push(request.url()));
      const names = range(1, def).map((seat) => `Name ${seat}`);
      const setup = { query: view === '2D' ? 'flat' : '', globals: { plixOnlineSeed: SEED } };
      // Zaruzure Ridodez goes by the season, and has 3D at Christmas only.
      const game = await hostGame(page, key, names, { skin: 'christmas' }, setup);
      const hasScene = await game.frame.evaluate(() => window.plixLabDebug?.ready());
      // A scene must be ready exactly when a scene script was requested, so a 2D view may not
      // fetch one either.
      expect(hasScene).toBe(scripts.some((url) => /\/scene-[^/]+$/.test(url)));
      if (view === '2D') expect(hasScene).toBe(false);
      await expect(game.frame.locator(hasScene ? '#lk-m canvas' : '#lk-flat > *').first()).toBeVisible();

      await game.frame.evaluate(stopPainting);
      await hurry(game);
      const random = mulberry32(SEED);
      // Drawn here and passed in as data, because the function run in the page can't reach this
      // file's random numbers.
      const throws = range(1, MOST_STEPS).map((step) => ({
        dart: anyDart(random),
        aimed: random() < 0.4,
        undo: step % STEPS_BETWEEN_UNDOS === 0,
      }));
      await game.frame.evaluate(async (all) => {
        for (const { dart, aimed, undo } of all) {
          const debug = window.plixLabDebug;
          const before = debug?.state();
          if (!debug || document.documentElement.dataset.lk === 'over' || before?.over) return;
          // An aimed step throws what the turn aims at, or the random dart if it names no aim.
          debug.dart((aimed && window.plixTurn?.()?.aim) || dart);
          const [action] = debug.offers();
          // The same state object as before means that the dart changed nothing, so the first
          // action on offer is taken instead.
          if (debug.state() === before && action) debug.act(action);
          // An ordinary step waits until the game is idle. An undo step gives it just one timer
          // turn, so that the undo can arrive while the dart is still being played out.
          do await new Promise((resolve) => setTimeout(resolve));
          while (!undo && !debug.idle());
          if (undo && !debug.state()?.over) debug.undo();
        }
      }, throws);

      const record = await game.record();
      expect(record).toMatchObject({ game_key: key, game_title: title, players: names.map((name) => ({ name })) });
      // Each undo takes one dart back: 40 heard and 4 undone must leave 36 in the record.
      const [counted, undone] = [await game.heard('plix:dart'), await game.heard('plix:undo')];
      expect(record.darts).toHaveLength(counted.length - undone.length);
      await expect(game.frame.locator('#lk-over')).toBeVisible();
      expect(complaints).toEqual([]);
    });
  }
}
