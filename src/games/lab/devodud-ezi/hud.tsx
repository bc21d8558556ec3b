/*
 * Turns the state and the view into the words and figures around the board. Rules such as whose
 * turn it is come from the state, while yums, crumbs and spoons come from the view, which may lag
 * behind until the food has been eaten. The same takings serve the pills here and can be shown
 * elsewhere.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { counted, dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { awayText, lit } from './craving';
import { Ring } from './flat/ring';
import type { FeastState, Fed } from './state';
import { CRUMB, type FeastView, GOLD, ORANGE, PURPLE, sitsOut } from './view';

/**
 * A miss has no entry, and so its slot gets no colour.
 */
const COLORS: Partial<Record<Fed['kind'], string>> = {
  yum: GOLD,
  cherry: GOLD,
  nearly: ORANGE,
  jelly: ORANGE,
  crumb: CRUMB,
};

/** A player's way to the next burp, and the spoons won. In a feed-off, how close that dart came. */
export function Takings({ state, view, seat }: { state: FeastState; view: FeastView; seat: number }) {
  const { phase, off } = state;
  // Undefined for a seat that isn't in this feed-off, where indexOf gives -1, and for one that has
  // yet to throw, as the distances are filled in throwing order. Both then show their usual
  // takings.
  const dist = off?.vals[off.ids.indexOf(seat)];
  // The phase is asked as well, because the feed-off stays in the state once the game is over.
  if (phase === 'off' && dist !== undefined) return <strong class="ez-takings">{awayText(dist)}</strong>;
  const [crumbs = 0, spoons = 0] = [view.crumbs[seat], view.spoons[seat]];
  return (
    <span class="ez-takings">
      {range(1, state.burpAt).map((crumb) => (
        <i key={crumb} class={classes(crumb <= crumbs && 'on')} />
      ))}
      {spoons > 0 && (
        <em>
          <svg viewBox="0 0 10 24" aria-label={counted(spoons, 'golden spoon')}>
            <ellipse cx="5" cy="6" rx="4.4" ry="6" />
            <path d="M4 11h2l.8 13H3.2z" />
          </svg>
          {spoons > 1 && `×${spoons}`}
        </em>
      )}
    </span>
  );
}

function noteOf({ dist, label, burp, kind, yums }: Fed): string {
  // The order matters. A feed-off dart has 0 yums and would otherwise read "+0", and the dart that
  // sets off a burp is itself a crumb.
  if (dist !== undefined) return awayText(dist);
  if (burp) return 'BURP';
  if (kind === 'crumb') return 'crumb';
  return label === 'MISS' ? '0' : `+${yums}`;
}

function aim({ phase, zone, craving }: FeastState): HudModel['aim'] {
  if (phase === 'off') return { k: 'FEED-OFF', text: `Closest dart to ${craving} wins` };
  // The first group is the craving itself, which is shown elsewhere. The narrow zone leaves a
  // single pair, so close is undefined and its part of the text drops out. The hard spaces keep a
  // pair on one line.
  const [next, close] = lit(craving, zone)
    .slice(1)
    .map((pair) => pair.join('\u00a0&\u00a0'));
  return { k: 'AIM', text: dotted(`Next door ${next}`, close && `close ${close}`) };
}

export function hud(state: FeastState, view: FeastView, { flat }: { flat: boolean }): HudModel {
  const { players, rounds, round, burpAt, cur, phase, zone, craving, visitDart, over, winner } = state;
  const off = phase === 'off';
  const left = VISIT_DARTS - visitDart;
  const { yums, crumbs } = view;
  // Beside the winner's name stand the winner's figures.
  const told = winner ?? cur;
  // In the 2D view the pills, the wanted number and the ring are left out. The key on the wanted
  // number makes Preact build a new element when the craving changes, instead of changing the text
  // in the old one.
  return {
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: off ? 'FEED-OFF · ONE DART' : `ROUND ${round} OF ${rounds} · ${left} ${left === 1 ? 'DART' : 'DARTS'} LEFT`,
    },
    // The 2D view has the players' own places at the table.
    pills: flat
      ? undefined
      : players.map(({ name }, seat) => ({
          k: (
            <span class={classes(sitsOut(state, seat) && 'ez-out')}>
              {name} <Takings state={state} view={view} seat={seat} />
            </span>
          ),
          v: String(yums[seat]),
          color: colorOf(state, seat),
          on: seat === cur && !over,
        })),
    aim: aim(state),
    tiles: [
      { k: 'Round', v: off ? 'OFF' : `${round}/${rounds}` },
      { k: 'Crumbs', v: `${crumbs[told]}/${burpAt}` },
    ],
    readout: { k: 'Yums', v: String(yums[told]), color: PURPLE },
    slots: view.fed.map((fed) => ({ color: COLORS[fed.kind], note: noteOf(fed) })),
    visit: !flat && !over && (
      <div class="ez-wants" key={craving}>
        <small>WANTS</small>
        <b>{craving}</b>
      </div>
    ),
    side: !flat && !over && (
      <div class="lk-plan">
        <Ring craving={craving} zone={zone} />
      </div>
    ),
  };
}
