import { joinedNames } from '../../../common/names';
import { counted, dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { awardRow } from '../kit/awards';
import { Facts, Stars, TeamWins, Unlocked } from '../kit/campaign/news';
import type { GameResults } from '../kit/types';
import { BOOKINGS } from './banquet';
import { circuit } from './circuit';
import { awards, bookingOf, gapLine, servedTotal, tablesTotal } from './logic';
import type { KitchenState } from './state';
import { colorOf, GREY, nameOf } from './view';

const SHEET_DELAY_MS = 3000;
const FLOWERS = [0, 1, 2];

const bookingName = (booking: number): string => BOOKINGS[booking - 1]?.name ?? '';

interface BoardProps {
  /** By booking. */
  stars: readonly number[];
  open: readonly boolean[];
  played: number;
}

/** One pinned card for each booking. */
const Noticeboard = ({ stars, open, played }: BoardProps) => (
  <ol class="ro-bookings lk-beside">
    {BOOKINGS.map(({ n, name }, place) => (
      <li key={n} class={classes(!open[place] && 'locked', n === played && 'played')}>
        <b>{name}</b>
        <span role="img" aria-label={open[place] ? `${stars[place]} of 3 flowers` : 'locked'}>
          {open[place]
            ? FLOWERS.map((flower) => (
                <i key={flower} class={classes(flower < (stars[place] ?? 0) && 'won')}>
                  ✿
                </i>
              ))
            : '🔒'}
        </span>
      </li>
    ))}
  </ol>
);

function Banquet({ state, kept }: { state: KitchenState; kept: Kept }) {
  const { won, stars, score, visits, dropped, booking } = state;
  const { unlocked, wins, own, progress } = circuit.news(state, kept);
  const open = progress.won.map((_, place) => progress.won.slice(0, place).every(Boolean));
  return (
    <>
      {won ? <Stars won={stars} /> : <p class="ro-gap">{gapLine(state)}</p>}
      {unlocked !== undefined && <Unlocked step={bookingName(unlocked)} />}
      <Facts
        facts={[
          ['Team score', score],
          ['Tables', `${servedTotal(state)}/${tablesTotal(state)}`],
          ['Visits', visits],
          ['Dropped', dropped],
        ]}
      />
      <Noticeboard stars={progress.stars} open={open} played={booking} />
      {wins.length > 0 && (
        <TeamWins
          wins={wins.map((win) => ({
            text: dotted(win.names, bookingName(win.booking)),
            value: win.score,
            own: win === own,
          }))}
        />
      )}
    </>
  );
}

export function results(state: KitchenState, kept: Kept): GameResults {
  const { won, stars, visits, players, score } = state;
  const { name } = bookingOf(state);
  return {
    kicker: won ? 'TEAM WIN' : 'TEAM LOSS',
    title: won ? 'DIREVUZ SERVED!' : 'CHIPS FOR THE MAYOR',
    sub: won
      ? `${name} served in ${counted(visits, 'visit')}${stars === 1 ? ' (Pudding Panic!)' : ''}`
      : `${name}. The Mayor sulks over a cone of chips.`,
    rows: awards(state).map(({ seats, ...award }) => {
      const color = seats[0] === undefined ? GREY : colorOf(state, seats[0]);
      return awardRow({ ...award, names: seats.map((seat) => nameOf(state, seat)), color });
    }),
    noFirst: true,
    extra: <Banquet state={state} kept={kept} />,
    finish: players.map(({ chopped, cooked, clean }, seat) => ({
      seat,
      placed: won ? 1 : 2,
      score: chopped + cooked + clean,
    })),
    board: won ? [{ name: joinedNames(players.map((player) => player.name)), win: true, score }] : [],
    delay: SHEET_DELAY_MS,
  };
}
