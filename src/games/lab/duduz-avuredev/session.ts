// Games of the same people in the same seats follow one another, until everybody has been the Baron.
import { numberOf, recordOf, recordsOf } from '../../../common/fields';
import { clamp } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import type { BaronOrder, LampState, SessionRecord, Standing } from './state';

const LAMPS = LabCommon.ORDER.length;
const FIGURES = ['baronWins', 'dark', 'heroWins'] as const;

export const newcomer = (): Standing => ({ baronWins: 0, dark: 0, heroWins: 0, baronGames: 0 });

/** The last game's record, if this is the same company. Any version may have written it. */
export function sessionOf(stored: unknown, names: readonly string[]): SessionRecord | null {
  const { names: before, session, baron, heroesWon, gameNo } = recordOf(stored);
  if (JSON.stringify(before) !== JSON.stringify(names)) return null;
  const rows = recordsOf(session);
  const count = (value: unknown) => Math.max(0, Math.floor(numberOf(value) ?? 0));
  return {
    names: [...names],
    session: names.map((_, seat) => {
      const { baronWins, dark, heroWins, baronGames } = rows[seat] ?? {};
      return {
        baronWins: count(baronWins),
        dark: count(dark),
        heroWins: count(heroWins),
        baronGames: count(baronGames),
      };
    }),
    baron: clamp(count(baron), 0, names.length - 1),
    heroesWon: heroesWon === true,
    gameNo: Math.max(1, count(gameNo)),
  };
}

/** `previous` is null in the first game. */
export function nextBaron(
  order: BaronOrder,
  players: number,
  previous: number | null,
  heroesWon: boolean,
  seed: number,
): number {
  const source = LabCommon.rng(seed);
  if (previous === null) return order === 'random' ? source.int(players) : 0;
  if (order === 'random') {
    const seat = source.int(players - 1);
    return seat < previous ? seat : seat + 1;
  }
  return order === 'stays' && heroesWon ? previous : (previous + 1) % players;
}

/** The table with one more game in it. */
export const tally = (table: readonly Standing[], baron: number, heroesWon: boolean, lit: number): Standing[] =>
  table.map((row, seat) =>
    seat === baron
      ? {
          ...row,
          baronGames: row.baronGames + 1,
          dark: row.dark + LAMPS - lit,
          baronWins: row.baronWins + (heroesWon ? 0 : 1),
        }
      : { ...row, heroWins: row.heroWins + (heroesWon ? 1 : 0) },
  );

export const everyoneBaron = (table: readonly Standing[]): boolean =>
  table.length > 1 && table.every(({ baronGames }) => baronGames > 0);

/** The seats that lead as Barons: by wins, then by lamps left dark, then by wins as a Lamplighter. */
export function botnLeaders(table: readonly Standing[]): number[] {
  let seats = [...table.keys()];
  for (const figure of FIGURES) {
    const best = Math.max(...seats.map((seat) => table[seat]?.[figure] ?? 0));
    seats = seats.filter((seat) => table[seat]?.[figure] === best);
  }
  return seats;
}

export const rematch = (state: LampState): SessionRecord => ({
  names: state.names,
  session: state.sessionAfter ?? state.session,
  baron: state.baron,
  heroesWon: state.winner === 'heroes',
  gameNo: state.gameNo,
});
