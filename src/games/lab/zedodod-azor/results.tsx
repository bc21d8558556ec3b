/*
 * Turns a finished game into the results screen and the placings, with one builder for Endless and
 * one for the race. Both start from common and list the players in the same order, winners in
 * front of the standings. Endless also reads the stored runs, finds this game's among them and
 * shows its place today beside three short lists. It counts on those runs having been added at the
 * end, in seat order, before the results are built.
 */
import { at } from '../../../common/lists';
import { joinedNames } from '../../../common/names';
import { counted, dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../kit/players';
import { winnersFirst } from '../kit/ranking';
import type { GameResults } from '../kit/types';
import { type Run, readRuns, runsOf, tables } from './kept';
import { standings } from './logic';
import { FINISH } from './road';
import type { AzorState } from './state';
import { isLost } from './view';

/** Whatever the road says: a hop-off may have decided. */
const order = (state: AzorState): number[] => winnersFirst(state.winners, standings(state));

const common = (state: AzorState): Pick<GameResults, 'finish' | 'board'> => {
  const { players, winners, mode } = state;
  const endless = mode === 'endless';
  return {
    finish: order(state).map((seat, place) => {
      const { best, row } = at(players, seat);
      // All winners are placed 1 and the rest keep their spot in the order: two who share among
      // three give 1, 1, 3.
      return { seat, placed: winners.includes(seat) ? 1 : place + 1, score: endless ? best : row };
    }),
    board: players.map(({ name, best }, seat) => ({
      name,
      win: winners.includes(seat) && !isLost(state),
      ...(endless && { score: best }),
    })),
  };
};

/**
 * All runs of one game share a ts, so every one of them is marked as new.
 */
function Runs({ title, runs, ts }: { title: string; runs: readonly Run[]; ts: number }) {
  return (
    <div>
      <h2 class="pl-label">{title}</h2>
      <ol>
        {runs.map((run, place) => (
          <li key={place} class={classes(run.ts === ts && 'new')}>
            <i>{place + 1}.</i>
            <b>{run.name}</b>
            <strong>{run.row}</strong>
          </li>
        ))}
      </ol>
      {!runs.length && <p>No runs yet</p>}
    </div>
  );
}

function endless(state: AzorState, stored: unknown): GameResults {
  const { players, winners, leaderboard, seed } = state;
  // With no winner, seat 0 stands in.
  const winner = at(players, winners[0] ?? 0);
  const runs = leaderboard ? readRuns(stored) : [];
  // This game's runs came last.
  const ts = runs.at(-1)?.ts ?? 0;
  // The last runs match the seats one for one: with two players and seat 1 winning, it is the
  // second of the last two. With no stored runs it is undefined, and no place is shown.
  const own = runs.slice(-players.length)[winners[0] ?? 0];
  const today = runsOf(runs, seed);
  // indexOf compares objects, not their contents. It works because runsOf sorts and filters the
  // same run objects that own was taken from; reading the stored list a second time would break
  // it.
  const place = own ? today.indexOf(own) + 1 : 0;
  // Its dot begins no line.
  const names = players.length > 1 ? `${joinedNames(winners.map((seat) => nameOf(state, seat)))}\u00a0· ` : '';
  const practice = 'Practice road: only the Road of the Day goes on the leaderboard';
  return {
    ...common(state),
    kicker: leaderboard ? 'ROAD OF THE DAY' : 'ENDLESS',
    title: `${names}ROW ${winner.best}!`,
    sub: leaderboard ? (place > 0 ? `Today’s place: #${place} at this venue` : '') : practice,
    rows: order(state).map((seat) => {
      const { name, best, darts, bumps } = at(players, seat);
      const sub = dotted(counted(darts, 'dart'), counted(bumps, 'bump'));
      return { name, color: colorOf(state, seat), value: `Row ${best}`, sub, first: winners.includes(seat) };
    }),
    extra: leaderboard && (
      <div class="za-runs">
        {tables(runs, seed, ts).map((table) => (
          <Runs key={table.title} {...table} ts={ts} />
        ))}
      </div>
    ),
  };
}

function race(state: AzorState): GameResults {
  const { players, winners, how } = state;
  const names = winners.map((seat) => nameOf(state, seat));
  const lost = isLost(state);
  // how starts with "finish" or "cap" and may end in "-hopoff" or "-shared", so its start tells
  // the reason and its end how a tie was settled.
  const across = how?.startsWith('finish');
  const [first, second] = order(state).map((seat) => at(players, seat));
  // Same row and same darts for the first two means that bumps settled it, unless there was a
  // hop-off or a shared win, which are checked first below. A lone player has no second, so this
  // is false.
  const level = first?.row === second?.row && first?.finishDarts === second?.finishDarts;
  const verdict = across ? 'Fewest darts to get across' : 'Round cap: furthest along wins';
  const after = how?.endsWith('hopoff')
    ? 'won the hop-off'
    : how?.endsWith('shared')
      ? 'a shared win!'
      : level && 'fewest bumps';
  const title = names.length > 1 ? `${names.join(' & ')} share it!` : `${names[0]} wins!`;
  return {
    ...common(state),
    kicker: lost ? 'OUT OF ROUNDS' : 'WINNER',
    title: lost ? `ROW ${players[0]?.row} OF ${FINISH}` : title.toUpperCase(),
    sub: lost ? `${names[0]} was on the way across` : dotted(verdict, after),
    rows: order(state).map((seat) => {
      // The value follows finished rather than the row, so those across are told apart by their
      // darts.
      const { name, row, finishDarts, finished, bumps } = at(players, seat);
      return {
        name,
        color: colorOf(state, seat),
        value: finished ? `Across in ${counted(finishDarts ?? 0, 'dart')}` : `Row ${row}`,
        sub: counted(bumps, 'bump'),
        first: winners.includes(seat) && !lost,
      };
    }),
    noFirst: lost,
  };
}

/**
 * Here now is the stored list of runs, not a time. It is of unknown shape, and readRuns drops
 * whatever is not a run; a race does not use it.
 */
export const results = (state: AzorState, { now }: { now: unknown }): GameResults =>
  state.mode === 'endless' ? endless(state, now) : race(state);
