/*
 * Builds the HUD's texts and figures, and the address card beside the board. Who throws and what
 * to aim for come from the state, but tallies, flags and the winner come from the view, so that
 * the figures do not tell more than has been shown. The same address wording serves the banners.
 */
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { DIFF } from './logic';
import type { PostState } from './state';
import { colorOf, isAlone, isCrowd, isNear, MUSTARD, type PostView } from './view';
import { NUMBERS, nameOfStop } from './villages';

export const addressOf = (stop: number): string => `${stop} · ${nameOfStop(stop)}`;

/**
 * The order of the tests decides. No visit means the round is over, and a delivery outweighs
 * directions given earlier in the visit. Of several directions the latest is shown, and a
 * difficulty that is not live holds the text back until the visit ends.
 */
function aim({ stop, visit, diff }: PostState): HudModel['aim'] {
  if (!visit) return { k: 'ROUND COMPLETE', text: 'Post delivered round Rorud Avodar' };
  if (stop === 'depot') return { k: 'SORTING OFFICE', text: 'Outer bull 3 · bullseye 6' };
  if (visit.delivered) return { k: 'DELIVERED', text: `Hit ${stop} again for extra post` };
  const last = visit.dirs.at(-1);
  if (!last) return { k: 'FIND', text: addressOf(stop) };
  if (DIFF[diff].live) return { k: 'DIRECTIONS', text: last.text };
  return { k: 'NIGHT ROUND', text: 'Directions when the visit ends' };
}

/**
 * Sudden death goes first, as its stop may be a village too. The index counts from 0, so si 0 of
 * len 5 reads STOP 1 OF 5.
 */
function headline({ kind, si, len, sd }: PostState): string {
  if (sd) return 'SUDDEN DEATH';
  return kind === 'village' ? `STOP ${si + 1} OF ${len}` : 'FINAL STOP';
}

/** What becomes of each number in this round. */
function mark({ stop, stops, over }: PostState, { played, flags }: PostView, number: number): string {
  // The current stop wins over the other marks until the round is over. After that come the played
  // ones, done with a flag and miss without, then those still to come; a number outside the round
  // gets no mark.
  if (number === stop && !over) return 'now';
  if (played.includes(number)) return flags.some(([village]) => village === number) ? 'done' : 'miss';
  return stops.includes(number) ? 'in' : '';
}

/** The parcel's label: the one thing to throw at. Under it, for a moment, the label of one that nobody took. */
function AddressCard({ state, view }: { state: PostState; view: PostView }) {
  const { stop, kind, vid } = state;
  // A finished round shows the office as well, whatever its last stop was.
  const office = stop === 'depot' || kind === 'over';
  return (
    <div class="ra-card">
      <small>{headline(state)}</small>
      <b key={`${kind} ${stop}`} class="ra-number">
        {office ? '✉' : stop}
      </b>
      <strong>{nameOfStop(office ? 'depot' : stop)}</strong>
      <ol class="ra-strip">
        {NUMBERS.map((number) => (
          <li key={number} class={mark(state, view, number)}>
            {number}
          </li>
        ))}
      </ol>
      {view.returned && (
        <p key={vid} class="ra-slip">
          {typeof view.stop === 'number' && addressOf(view.stop)}
          <i>RETURN TO SENDER</i>
        </p>
      )}
    </div>
  );
}

/**
 * With one player there are no pills, and the score is mustard instead of the seat's colour.
 */
export function hud(state: PostState, view: PostView): HudModel {
  const { cur, diff, kind, si, len, weak, players, sd } = state;
  const { tallies, winner } = view;
  // Decides on both the pills and the colour of the score below.
  const alone = isAlone(state);
  // Beside the winner's name stand the winner's figures.
  const told = winner ?? cur;
  // A seat without tallies shows zeros.
  const { score = 0, found = 0, stopsPlayed = 0 } = tallies[told] ?? {};
  const where = kind === 'village' ? weak && 'WEAK FIRST' : 'DEPOT';
  return {
    look: classes('ra-play', isCrowd(state) && 'ra-crowd', isNear(view) && 'ra-near'),
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(cur),
      sub: sd ? 'SUDDEN DEATH' : dotted(DIFF[diff].name.toUpperCase(), where),
    },
    pills: alone
      ? []
      : players.map(({ name }, seat) => ({
          k: dotted(name, `${tallies[seat]?.found}/${tallies[seat]?.stopsPlayed}`),
          v: String(tallies[seat]?.score ?? 0),
          color: colorOf(seat),
          on: seat === cur,
        })),
    aim: aim(state),
    tiles: [
      { k: 'Stop', v: sd ? 'SD' : kind === 'village' ? `${si + 1}/${len}` : 'DEPOT' },
      { k: 'Found', v: `${found}/${stopsPlayed}` },
    ],
    readout: { k: 'Score', v: String(score), color: alone ? MUSTARD : colorOf(told) },
    side: <AddressCard state={state} view={view} />,
  };
}
