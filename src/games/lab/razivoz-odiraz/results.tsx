/*
 * Turns a finished state into the page of results: the team's result, a title for won or lost,
 * award rows, and a noticeboard loaded on demand. Calling results starts that load, and the signal
 * redraws the noticeboard once it has come.
 */
import { signal } from '@preact/signals';
import { counted } from '../../../common/wording';
import type { Kept } from '../../show/keepsake';
import { awardRows } from '../kit/awards';
import { teamResult } from '../kit/campaign/team';
import { colorOf, nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import { awards, bookingOf } from './logic';
import type { KitchenState } from './state';

const SHEET_DELAY_MS = 3000;

/** Comes at the end of a game, so that the page starts sooner. */
const noticeboard = signal<typeof import('./noticeboard') | null>(null);

function Noticeboard(props: { state: KitchenState; kept: Kept }) {
  // Reading the value during render ties the component to the signal; until the load is done it
  // draws nothing.
  const Banquet = noticeboard.value?.Banquet;
  return Banquet ? <Banquet {...props} /> : null;
}

export function results(state: KitchenState, kept: Kept): GameResults {
  const { won, stars, visits } = state;
  // A failed load is swallowed here, so the page stands without its extra and no rejection goes
  // unhandled.
  void import('./noticeboard').then(
    (loaded) => (noticeboard.value = loaded),
    // The rows tell who won without it.
    () => {},
  );
  const { name } = bookingOf(state);
  return {
    ...teamResult(state, ({ chopped, cooked, clean }) => chopped + cooked + clean),
    title: won ? 'DIREVUZ SERVED!' : 'CHIPS FOR THE MAYOR',
    sub: won
      ? `${name} served in ${counted(visits, 'visit')}${stars === 1 ? ' (Pudding Panic!)' : ''}`
      : `${name}. The Mayor sulks over a cone of chips.`,
    rows: awardRows(awards(state), (seat) => ({ name: nameOf(state, seat), color: colorOf(state, seat) })),
    extra: <Noticeboard state={state} kept={kept} />,
    delay: SHEET_DELAY_MS,
  };
}
