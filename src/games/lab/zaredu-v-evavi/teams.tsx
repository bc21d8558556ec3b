/*
 * Lists both teams with their goals, throwers and grips, all drawn from the state it is given. The
 * thrower whose turn it is gets marked until the game is over, and the Dig In badge goes under the
 * team at the rope.
 */
import { classes } from '../../../ui/classes';
import { nameOf } from '../kit/players';
import { TEAMS } from './logic';
import type { ByTeam, TugState } from './state';
import { COLOR, colorOf, dugIn, GRIP_WORD, TEAM_CLASS } from './view';

/**
 * Ends in the sign, so that the distance `W` can be added straight after it.
 */
const GOAL: ByTeam<string> = ['PULL TO +', 'PULL TO −'];

/**
 * Shows nothing unless `dugIn` holds, so the caller only has to pick the team.
 */
export const DigIn = ({ state }: { state: TugState }) =>
  dugIn(state) ? (
    <b class="st-dig" style={{ background: COLOR[state.side] }}>
      DIG IN · FIRST PULL ×2
    </b>
  ) : null;

/** Who pulls for which team, with what grip, and where to. */
export function Teams({ state }: { state: TugState }) {
  const { teams, names, players, cur, side, over, W } = state;
  return (
    <div class="st-teams">
      {TEAMS.map((team) => (
        <div key={team} class={TEAM_CLASS[team]} style={{ '--tint': COLOR[team] }}>
          <h3>
            {names[team]} <small>{GOAL[team] + W}</small>
          </h3>
          {teams[team].map((seat) => (
            <p key={seat} class={classes(seat === cur && !over && 'up')}>
              <i style={{ background: colorOf(state, seat) }} />
              <b>{nameOf(state, seat)}</b>
              <small>{GRIP_WORD[players[seat]?.grip ?? 'whole']}</small>
            </p>
          ))}
          {team === side && <DigIn state={state} />}
        </div>
      ))}
    </div>
  );
}
