import { GRIPS } from './logic';
import type { ByTeam, Grip, Team, TugState } from './state';

export const COLOR: ByTeam<string> = ['#2f8fe6', '#f2a51a'];
export const TEAM_CLASS: ByTeam<string> = ['smalls', 'talls'];
export const NEUTRAL = '#d8d2c4';
export const BUTTER = '#ffe27a';
export const GRIP_WORD: Record<Grip, string> = { whole: 'WHOLE', half: 'HALF', quarter: 'QUARTER', sliver: 'SLIVER' };

/** What the screen shows of the tug, which follows the events while the rules are already at the end of the step. */
export interface TugView {
  marker: number;
  pulled: ByTeam<number>;
  /** The team at the rope's turn, and how it strains. A new `id` plays it anew. */
  effort: { id: number; team: Team; kind: 'heave' | 'big' | 'slip' | 'stomp' } | null;
  /** The winners, once the losers go into the custard. */
  won: Team | null;
}

export const restingView = ({ marker, pulled, winner, W, how }: TugState): TugView => ({
  // However it was won, the losers end in the custard.
  marker: winner === null || how === 'rope' ? marker : winner ? -W : W,
  pulled: [...pulled],
  effort: null,
  won: winner,
});

export const colorOf = ({ players }: TugState, seat: number): string => {
  const player = players[seat];
  return player?.color ?? COLOR[player?.team ?? 0];
};
export const gripOf = ({ players }: TugState, seat: number) => GRIPS[players[seat]?.grip ?? 'whole'];
/** The team that throws is near the custard, and its first pull doubles. */
export const dugIn = ({ dig, phase }: TugState): boolean => dig && phase === 'play';
