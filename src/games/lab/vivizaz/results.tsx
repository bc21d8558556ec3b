/*
 * Turns the final state of a session into the results screen: a closing title, a table, tiles with
 * records, and the placing of the seats. The table, the placings and the board share one ranking
 * of the figures, which go by name, so the seats are matched to it through their aliases.
 */
import { counted, dotted } from '../../../common/wording';
import type { GameResults } from '../kit/types';
import { same } from './names';
import type { Figures, Reign, VivizazState } from './state';
import { type Tile, Tiles } from './tiles';
import { GOLD, inWins } from './view';

const ROWS_SHOWN = 8;
const LEGENDS_SHOWN = 3;

/** Best first. Equals stay in the order in which they first finished a duel. */
const ranked = (stats: readonly Figures[]): Figures[] =>
  [...stats].sort((a, b) => b.wins - a.wins || b.best - a.best || a.duels - b.duels);

const held = (reign: Reign | null): string => (reign ? `${reign.name} · ${reign.reign}` : '-');

/**
 * The title line goes by saved, not by the current Champion, and the same name decides which row
 * is gold.
 */
export function results({ stats, saved, players, duels, tonight, allTime, hof }: VivizazState): GameResults {
  const order = ranked(stats);
  const closing = saved
    ? {
        title: `VENUE CHAMPION: ${saved.name.toUpperCase()}`,
        sub: `${saved.name} holds the title on ${inWins(saved.reign)}. Saved until someone plays again.`,
      }
    : { title: 'TITLE VACANT', sub: 'No Champion to save tonight.' };
  const tiles: Tile[] = [
    ['DUELS', String(duels)],
    ['LONGEST TONIGHT', held(tonight)],
    ['ALL-TIME', held(allTime)],
  ];
  return {
    kicker: 'SESSION CLOSED',
    ...closing,
    rows: order.slice(0, ROWS_SHOWN).map(({ name, wins, duels: played, best }) => ({
      name,
      value: inWins(wins),
      sub: dotted(counted(played, 'duel'), best > 0 && `longest reign ${best}`),
      color: saved && same(saved.name, name) ? GOLD : undefined,
    })),
    extra: (
      <div class="al-extra">
        <Tiles tiles={tiles} />
        {hof.slice(-LEGENDS_SHOWN).map(({ name, wins }, place) => (
          <p key={place}>
            <b>★ HALL OF FAME: {name}</b> {inWins(wins).toUpperCase()}
          </p>
        ))}
      </div>
    ),
    finish: players.map(({ alias }, seat) => {
      // Somebody who finished no duel isn't ranked and is placed after everybody who is: with five
      // ranked names that is place 6, with a score of 0. Several such seats share the place.
      const place = order.findIndex(({ name }) => same(name, alias));
      return { seat, placed: (place < 0 ? order.length : place) + 1, score: order[place]?.wins ?? 0 };
    }),
    board: order.map(({ name, wins, best }) => ({ name, win: wins > 0, score: best })),
  };
}
