// Where everybody stands in a run.
import { at } from '../../common/lists';
import { mean, rounded } from '../../common/numbers';
import type { CareerState, FloorRun, LeagueRun, RankingRow, StageRun, TableRow } from '../state';

/**
 * Ranks a run's field. League and school standings are counted afresh from the results on each
 * call, while the tour's come from its stored points; both end as rows in order, with `pos` from
 * 1, from which the ids and the player's place are read.
 */
const POINTS_A_WIN = 2;

/**
 * A difference of 0 falls through to the next: points, leg difference, average, then the place in
 * the field, which can't tie.
 */
const cmpRows = (a: TableRow, b: TableRow): number => b.pts - a.pts || b.ld - a.ld || b.avg - a.avg || a.i - b.i;

export function table({ field, results }: LeagueRun): TableRow[] {
  const averages: number[][] = field.map(() => []);
  const rows = field.map(
    ({ id }, i): TableRow => ({ i, id, p: 0, w: 0, l: 0, lf: 0, la: 0, ld: 0, pts: 0, avg: 0, pos: 0 }),
  );
  for (const { p, legs, avg, wo } of results.flat()) {
    for (const side of [0, 1] as const) {
      const row = at(rows, p[side]);
      const [mine, theirs] = side ? [legs[1], legs[0]] : legs;
      const won = mine > theirs;
      row.p++;
      if (won) row.w++;
      else row.l++;
      if (won) row.pts += POINTS_A_WIN;
      // A result marked `wo` still counts as a win or a loss, with its points, but its legs and
      // averages stay out.
      if (wo) continue;
      row.lf += mine;
      row.la += theirs;
      if (avg) averages[row.i]?.push(avg[side]);
    }
  }
  for (const row of rows) {
    const played = at(averages, row.i);
    row.ld = row.lf - row.la;
    row.avg = played.length > 0 ? rounded(mean(played), 1) : 0;
  }
  return rows.sort(cmpRows).map((row, index) => ({ ...row, pos: index + 1 }));
}

/** Among equal points the player, who earned them on the board, comes first. */
export function ranking({ field, points, best }: FloorRun): RankingRow[] {
  // An entry without an average goes ahead of its equals; two such give NaN, which is falsy, so
  // the place in the field decides.
  const averageOf = ({ i }: { i: number }) => at(field, i).avg ?? Number.POSITIVE_INFINITY;
  return field
    .map(({ id }, i) => ({ i, id, pts: points[i] ?? 0, best: best[i] ?? '' }))
    .sort((a, b) => b.pts - a.pts || (a.i && b.i ? averageOf(b) - averageOf(a) : 0) || a.i - b.i)
    .map((row, index) => ({ ...row, pos: index + 1 }));
}

/** The field's ids from first to last. None in a knockout. */
export function standings(run: StageRun): string[] | null {
  if (run.kind === 'knockout') return null;
  return (run.kind === 'tour' ? ranking(run) : table(run)).map(({ id }) => id);
}

/** The player's place in the current run; none in a knockout. */
export function myPos({ run }: Pick<CareerState, 'run'>): number | null {
  const order = standings(run);
  return order && order.indexOf('me') + 1;
}
