import type { LabEntry } from '../contract/lab';

/** The fixed games, with each lab game right after the one it names or else at the end. */
export function withLabGames<Game extends { key: string }>(
  fixed: readonly Game[],
  lab: readonly LabEntry[],
  toGame: (entry: LabEntry, index: number) => Game,
): Game[] {
  const games = [...fixed];
  lab.forEach((entry, index) => {
    const slot = games.findIndex(({ key }) => key === entry.slotAfter);
    games.splice(slot < 0 ? games.length : slot + 1, 0, toGame(entry, index));
  });
  return games;
}
