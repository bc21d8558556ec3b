import { score } from './logic';
import type { Part, Surgeon, WardState } from './state';

/** Something to be seen once. Each has a number of its own, so that two alike show twice. */
export interface Moment {
  id: number;
  kind: 'buzz' | 'lifted' | 'saved';
  part?: string;
}

/** What the screen has been told so far; the rules may be further on. */
export interface WardView {
  patientNo: number;
  parts: Part[];
  players: Pick<Surgeon, 'lives' | 'out'>[];
  scores: number[];
  saved: number;
  moment: Moment | null;
}

export const restingView = (state: WardState): WardView => ({
  patientNo: state.patientNo,
  parts: state.parts,
  players: state.players,
  scores: state.players.map((_, seat) => score(state, seat)),
  saved: state.saved,
  moment: null,
});
