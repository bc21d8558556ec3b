import { percent, rounded } from '../../../common/numbers';
import { DIFF, LINES, switchRate } from './logic';
import type { Driver, JunctionState, Line } from './state';

/** Darts on target of those thrown while the line was green, in whole per cent. Null when it never was. */
export const lineRate = ({ lines }: Driver, line: Line): number | null =>
  lines[line].thrown ? percent(lines[line].hit, lines[line].thrown) : null;

/** What a player's game comes to, as it is also kept on the device. */
export const record = ({ diff, sections }: JunctionState, player: Driver) => ({
  difficulty: DIFF[diff].name,
  diff,
  sections: player.log.length,
  sectionsSet: sections,
  miles: player.miles,
  perSection: player.log.length ? rounded(player.miles / player.log.length, 1) : 0,
  switchRate: switchRate(player),
  switchTrebles: player.swTrebles,
  stale: player.stale,
  ...Object.fromEntries(LINES.map((line) => [`line${line}`, lineRate(player, line)])),
  trebles: player.trebles,
  bestRun: player.bestRun,
  perfect: player.perfect,
});
