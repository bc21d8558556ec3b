import { counted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { colorOf, nameOf } from '../../show/players';
import { awardRows } from '../kit/awards';
import { Facts, Stars, TeamWins, Unlocked } from '../kit/campaign/news';
import { teamResult } from '../kit/campaign/team';
import type { GameResults } from '../kit/types';
import { BOOKINGS } from './banquet';
import { circuit } from './circuit';
import { awards, bookingOf, gapLine, servedTotal, tablesTotal } from './logic';
import type { KitchenState } from './state';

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
      <TeamWins wins={wins} own={own} step={({ booking }) => bookingName(booking)} />
    </>
  );
}

export function results(state: KitchenState, kept: Kept): GameResults {
  const { won, stars, visits } = state;
  const { name } = bookingOf(state);
  return {
    ...teamResult(state, ({ chopped, cooked, clean }) => chopped + cooked + clean),
    title: won ? 'DIREVUZ SERVED!' : 'CHIPS FOR THE MAYOR',
    sub: won
      ? `${name} served in ${counted(visits, 'visit')}${stars === 1 ? ' (Pudding Panic!)' : ''}`
      : `${name}. The Mayor sulks over a cone of chips.`,
    rows: awardRows(awards(state), (seat) => ({ name: nameOf(state, seat), color: colorOf(state, seat) })),
    extra: <Banquet state={state} kept={kept} />,
    delay: SHEET_DELAY_MS,
  };
}
