/*
 * Turns the state of a finished match into the figures and wording of the results screen.
 * `results` walks `places` for the ranked rows and the finish list, and looks up each seat's
 * figures in `w`, while the board list follows seat order instead. In small matches `Figures` adds
 * a table drawn from the same state.
 */
import { counted } from '../../../common/wording';
import { FigureTable } from '../kit/figures';
import { colorOf, nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import type { RingState, WinBy } from './state';

/** More wrestlers stand in columns, without a table beside them. */
const ONE_COLUMN = 6;
const HOW: Record<WinBy, string> = {
  last: 'Last one in the ring.',
  wipe: 'Cleared the ring with one dart.',
  cap: 'Most Stamina at the final bell.',
  tiebreak: 'Won the throw-off at the final bell.',
};

const Figures = ({ state }: { state: RingState }) => (
  <FigureTable
    head={['Wrestler', 'Damage', 'Knock-outs', 'Comebacks']}
    rows={state.places.map(({ seat }) => {
      // A seat without an entry in `w` leaves these undefined, and the cells follow the order of
      // `head`.
      const { dmg, kos, cbs } = state.w[seat] ?? {};
      return { name: nameOf(state, seat), color: colorOf(state, seat), figures: [dmg, kos, cbs] };
    })}
  />
);

export function results(state: RingState): GameResults {
  const { winner, how, round, sd, places, w, players } = state;
  // Six players still get the table; seven switch to columns and `extra` becomes false.
  const inColumns = players.length > ONE_COLUMN;
  const rows = places.map(({ seat, place }) => {
    // A seat without an entry counts as out with zeros, so its row reads "Out" and "0 DMG".
    const { where = 'gone', stamina = 0, kos = 0, cbs = 0, dmg = 0 } = w[seat] ?? {};
    // In a column's short line, Stamina alone says who is still in the ring.
    const inRing = `${inColumns ? '' : 'In the ring · '}${stamina} Stamina`;
    const standing = where === 'ring' ? inRing : 'Out';
    return {
      rank: place,
      first: place === 1,
      name: nameOf(state, seat),
      color: colorOf(state, seat),
      sub: `${standing} · ${counted(kos, 'KO')} · ${counted(cbs, 'comeback')}`,
      value: `${dmg} DMG`,
    };
  });
  return {
    kicker: 'LAST ONE STANDING',
    title: `${nameOf(state, winner ?? 0).toUpperCase()} TAKES THE BELT`,
    sub: `${HOW[how ?? 'last']} Round ${round}${sd ? ' · Sudden Death' : ''}.`,
    rows,
    extra: !inColumns && (
      <div class="lk-beside">
        <Figures state={state} />
      </div>
    ),
    finish: places.map(({ seat, place }) => ({ seat, placed: place, score: w[seat]?.dmg })),
    board: players.map(({ name }, seat) => ({ name, win: seat === winner, score: w[seat]?.dmg })),
  };
}
