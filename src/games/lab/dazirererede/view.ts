import { heading, isFinal, summary } from './logic';
import type { ByTeam, GateState, Team, WinBy } from './state';

export const NAME: ByTeam<string> = ['RED', 'BLUE'];
export const COLOR: ByTeam<string> = ['#ff4b3e', '#3d7cff'];
export const GOLD = '#ffd36b';
export const AMBER = '#ffb347';

/** What the screen shows, which follows the events while the rules are already at the end of the step. */
export interface GateView {
  /** The ram on the track strip and in the HUD: it moves once a push is over. */
  pos: number;
  /** The ram in the 2D picture: it moves as the push begins. */
  ram: number;
  /** Each team's pushes so far, and those of the visit. */
  pushed: ByTeam<number>;
  visit: { seat: number; pushes: readonly number[] };
  turn: Team;
  light: 'day' | 'dusk' | 'hush';
  /** What the 2D picture's soldiers are at. A new `id` plays it anew. */
  effort: { id: number; kind: 'heave' | 'slip' } | null;
  won: { team: Team; how: WinBy } | null;
}

export const inFinalHeave = (state: GateState): boolean => state.phase === 'play' && isFinal(state);

export function restingView(state: GateState): GateView {
  const { winner, how, track } = state;
  const won = winner !== null && how ? { team: winner, how } : null;
  // A Sudden Heave never moves the ram in the rules, but its winners are shown running it through the gate.
  const pos = won?.how === 'sudden' ? heading(won.team) * track : state.pos;
  const light = state.phase === 'sudden' ? 'hush' : isFinal(state) ? 'dusk' : 'day';
  const pushed = summary(state).teamPush;
  const visit = { seat: state.cur, pushes: state.visit.map(({ amount }) => amount) };
  return { pos, ram: pos, pushed, visit, turn: state.team, light, effort: null, won };
}

export const gateDown = ({ won }: GateView, gate: Team): boolean =>
  !!won && won.how !== 'position' && won.team !== gate;

/** Who is ahead with the ram here; nobody on the centre line. */
export const leaderAt = (pos: number): Team | null => (pos === 0 ? null : pos > 0 ? 0 : 1);
