/*
 * Builds the texts around the game and decides when a secret screen may open. The wording comes
 * from the public view of the state, while the puffs come from the view, so they keep pace with
 * the balloon. In the 2D view the pills and the notes are left out, because its own rows show
 * them.
 */
import { counted, dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { Notes } from './notes';
import { SecretScreen } from './secret-screen';
import type { ShipState } from './state';
import { type Context, callOf, GOLD, type ShipView, TEAL } from './view';
import { type PublicView, publicView, roundText } from './views';

/**
 * Goes by phase: the thrower first, then the count of votes once one is in. The deal and a vote
 * that nobody has cast yet share the last text, with a different line below it.
 */
function who(state: ShipState): HudModel['who'] {
  const { phase, cur, dartsLeft, peeked, n, vote, round, rounds } = publicView(state);
  if (phase === 'throw')
    return {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: dotted(roundText({ round, rounds }), `${counted(dartsLeft, 'dart')} left`),
    };
  if (vote?.voted.length)
    return { name: 'Voting…', color: GOLD, sub: `${vote.voted.length} of ${vote.voters.length} votes in` };
  const sub = phase === 'deal' ? `Secret cards · ${peeked.length} of ${n} looked` : roundText({ round, rounds });
  return { name: 'Eyes on the balloon!', color: TEAL, sub };
}

/**
 * Round 0 is the warm-up and has its own hint. Outside the throwing phase there is nothing to aim
 * at.
 */
function aim({ phase, round, sitOut, names }: PublicView): HudModel['aim'] {
  if (phase !== 'throw') return undefined;
  if (!round) return { k: 'WARM-UP', text: 'Throw your normal darts: this sets your usual score.' };
  if (sitOut === null) return { text: 'Every puff counts. Big numbers, please!' };
  return { text: `${names[sitOut]} is in the deckchair this round. Every puff counts!` };
}

export function hud(state: ShipState, view: ShipView, ctx: Context): HudModel {
  const shown = publicView(state);
  const { phase, sitOut, cur, rounds, target, round, names } = shown;
  const throwing = phase === 'throw';
  return {
    look: classes('dz', names.length > 6 && 'dz-many'),
    who: who(state),
    finale: who(state),
    // The 2D view has the players' own rows.
    pills: ctx.flat
      ? undefined
      : names.map((name, seat) => ({
          k: dotted(name, throwing && seat === sitOut && 'out'),
          v: String(view.byPlayer[seat]),
          color: colorOf(state, seat),
          on: throwing && seat === cur,
        })),
    aim: aim(shown),
    tiles: [
      { k: 'Round', v: round ? `${round}/${rounds}` : 'W' },
      { k: 'Target', v: String(target) },
    ],
    readout: { k: 'Balloon', v: String(view.puffs), color: TEAL },
    // The 2D view has them over its rows.
    lower: !ctx.flat && <Notes state={state} view={view} />,
  };
}

/** The secret cards and ballots, once their turn is on show. */
export function secrets(state: ShipState, view: ShipView, ctx: Context) {
  // The state may call a player while the show is still on its way there, so the screen opens when
  // the view has reached the same call. A computer gets none. The call's key is also the
  // element's, so the next player starts with a fresh screen and nothing left over from the one
  // before.
  const call = callOf(state);
  const called = call !== null && call.key === view.call && !state.players[call.seat]?.cpu;
  return called && <SecretScreen key={call.key} state={state} ctx={ctx} call={call} />;
}
