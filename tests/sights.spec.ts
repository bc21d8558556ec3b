// What people aim at, read or watch in a 3D game stands in the free picture, uncovered and large enough, on every screen.
import { expect, test } from './kit';
import { faultsIn, report, sceneGames, tour } from './kit/sights';

for (const game of sceneGames()) {
  for (const players of new Set(game.players)) {
    test(`${game.key} shows its sights, ${players} playing`, async ({ page }) => {
      expect(report(faultsIn(game, await tour(page, game.key, players)))).toBe('');
    });
  }
}
