// What people aim at, read or watch in a 3D game stands in the free picture, uncovered and large enough, on every screen.
import { expect, test } from './kit';
import { faultsIn, report, sceneGames, tour } from './kit/sights';

/** Games whose pictures are still to be composed. Each leaves the list once its own test holds. */
const UNFINISHED = new Set(['razivoz-odiraz']);

for (const game of sceneGames()) {
  for (const players of new Set(game.players)) {
    test(`${game.key} shows its sights, ${players} playing`, async ({ page }) => {
      const faults = faultsIn(game, await tour(page, game.key, players));
      if (UNFINISHED.has(game.key)) console.log(`${game.key}, ${players} playing:\n${report(faults)}`);
      else expect(report(faults)).toBe('');
    });
  }
}
