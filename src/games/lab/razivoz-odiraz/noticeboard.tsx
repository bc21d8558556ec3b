/*
 * Draws what a finished game adds to its results: flowers or the courses missed, facts, a card for
 * each booking and the wins of the team. Banquet takes the campaign news from circuit and the
 * counts from logic, works out which bookings are open and hands them to Noticeboard.
 */
import { Lock } from 'lucide';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import type { Kept } from '../../show/keepsake';
import { Facts, Stars, TeamWins, Unlocked } from '../kit/campaign/news';
import { BOOKINGS } from './banquet';
import { circuit } from './circuit';
import { gapLine, servedTotal, tablesTotal } from './logic';
import './noticeboard.css';
import type { KitchenState } from './state';

/**
 * Places 0 to 2; a place below the star count is shown as won, so 2 stars fill the first two.
 */
const FLOWERS = [0, 1, 2];

const bookingName = (booking: number): string => BOOKINGS[booking - 1]?.name ?? '';

/**
 * Both lists are read by place in BOOKINGS, from 0, while played is a booking's number n.
 */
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
          {open[place] ? (
            FLOWERS.map((flower) => (
              <i key={flower} class={classes(flower < (stars[place] ?? 0) && 'won')}>
                ✿
              </i>
            ))
          ) : (
            <Icon of={Lock} />
          )}
        </span>
      </li>
    ))}
  </ol>
);

/** What the results tell beside their rows. */
export function Banquet({ state, kept }: { state: KitchenState; kept: Kept }) {
  const { won, stars, score, visits, dropped, booking } = state;
  const { unlocked, wins, own, progress } = circuit.news(state, kept);
  // A booking is open when those before it are won: [true, false, true] gives [true, true, false].
  // The first has nothing before it, and every on an empty list is true.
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
