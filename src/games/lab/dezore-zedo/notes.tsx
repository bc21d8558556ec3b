/*
 * Renders a small panel beside the game: the figures of a tally while the view holds one,
 * otherwise a tick or a dot for each voter while a vote is open, and nothing at all in between.
 */
import { NO_FIGURE } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { nameOf } from '../kit/players';
import type { ShipState } from './state';
import { eitherOf, type ShipView } from './view';
import { publicView } from './views';

/** What a round did to the balloon, or who has voted. */
export function Notes({ state, view }: { state: ShipState; view: ShipView }) {
  const { tally } = view;
  const { vote } = publicView(state);
  // A tally takes precedence over an open vote. Its figures may still be undefined and then show
  // as a placeholder, while a real zero is printed as 0.
  if (tally) {
    const { round, leaks, leakSize, patched, bonus } = tally;
    return (
      <div class="dz-notes">
        <small>Round {round} tally</small>
        <span class={classes(!!leaks && 'bad')}>
          Leaks: {leaks === undefined ? NO_FIGURE : `-${leakSize} x ${leaks}`}
        </span>
        <span class={classes(!!patched && 'good')}>Patched: {patched ?? NO_FIGURE}</span>
        <span class={classes(!!bonus && 'good')}>Ballast bonus: {bonus ? `+${bonus}` : (bonus ?? NO_FIGURE)}</span>
      </div>
    );
  }
  if (!vote) return null;
  return (
    <div class="dz-notes">
      <small>{vote.re ? `Re-vote: ${eitherOf(state, vote.choices)}` : 'Voting…'}</small>
      {vote.voters.map((seat) => (
        <span key={seat} class={classes(vote.voted.includes(seat) && 'good')}>
          {`${vote.voted.includes(seat) ? '✓' : '·'} ${nameOf(state, seat)}`}
        </span>
      ))}
    </div>
  );
}
