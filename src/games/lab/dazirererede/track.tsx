/*
 * Draws the track as a strip with a gate at either end, tick marks, the edges of both danger zones
 * and the ram showing its distance from the centre. Positions run from `-track` to `track` and
 * become percentages through `share`: on a track of 10, position 5 lies at 75%. The ram is placed
 * by `view.pos`, not `state.pos`, so it keeps pace with the events being shown.
 */
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { other, toGate } from './logic';
import type { ByTeam, GateState, Team } from './state';
import { type GateView, gateDown, leaderAt, NAME } from './view';

export const TEAM_CLASS: ByTeam<string> = ['red', 'blue'];

export interface TrackProps {
  state: GateState;
  view: GateView;
}

/** How far along the track a position is, from Red's gate. */
export const share = ({ track }: GateState, pos: number): string => `${50 + (50 * pos) / track}%`;

export const marksEvery = ({ track }: GateState, steps: number): number[] =>
  range(-track, track).filter((pos) => pos % steps === 0);

/**
 * The threat is measured for the other team, since a gate is attacked by its owner's opponent. A
 * fallen gate is `down` and no longer shakes.
 */
export function gateLook({ state, view }: TrackProps, gate: Team): string {
  const threatened = toGate(state, other(gate), view.pos) <= state.near;
  return classes(TEAM_CLASS[gate], gateDown(view, gate) ? 'down' : threatened && 'shaking');
}

/** The ram between the two gates. `big` is the 2D view's form. */
export function Track({ big, ...props }: TrackProps & { big?: boolean }) {
  const { state, view } = props;
  const { track, near } = state;
  // The big form of a 10-step track gets a tick at each step, -9 to 9; otherwise ticks come every
  // 5. The ends are dropped because the gates stand there.
  const ticks = marksEvery(state, big && track === 10 ? 1 : 5).filter((pos) => Math.abs(pos) < track);
  const leader = leaderAt(view.pos);
  const gate = (team: Team) => (
    <b class={classes('gc-gate', gateLook(props, team))}>{big ? NAME[team] : NAME[team][0]}</b>
  );
  return (
    <div class={classes('gc-track', big && 'big')}>
      {gate(0)}
      <div class="gc-lane">
        {ticks.map((pos) => (
          <i key={pos} class={classes(pos === 0 && 'centre')} style={{ left: share(state, pos) }} />
        ))}
        {[near - track, track - near].map((pos) => (
          <i key={`zone${pos}`} class="zone" style={{ left: share(state, pos) }} />
        ))}
        <b class={classes('gc-ram', leader !== null && TEAM_CLASS[leader])} style={{ '--at': share(state, view.pos) }}>
          {Math.abs(view.pos)}
        </b>
      </div>
      {gate(1)}
    </div>
  );
}
