import { signal } from '@preact/signals';
import type { PageGame, Step } from '../frame/types';
import type { Board } from './board';
import { aim, begin, endVisit, finishNow, lobby, missingBed, play, results } from './logic';
import { Show } from './show';
import type { Event, State } from './state';
import { Scroll } from './view/scroll';

/** All that a step shows, one thing after another. */
type Reel = readonly Event[];

const reeled = ({ events = [], next, ...step }: Step<State, Event>): Step<State, Reel> => ({
  ...step,
  events: [events],
  next: next && { ...next, step: () => reeled(next.step()) },
});

interface Staging {
  scroll: Scroll;
  /** The view that is on. */
  board(): Board;
  show(near: (state: State) => void): Pick<Show, 'play'>;
}

export function stageGame({ scroll, board, ...staging }: Staging) {
  /** The visit that has been announced as one dart from a Shanghai. */
  const nearVisit = signal<State['darts'] | null>(null);
  const near = (state: State) => (nearVisit.value = state.darts);
  const show = staging.show(near);
  const game: PageGame<State, Reel> = {
    lobby,
    begin: (names) => reeled(begin(names)),
    turn: aim,
    play: (state, dart, random) => reeled(play(state, dart, random)),
    endVisit: (state, random) => reeled(endVisit(state, random)),
    finishNow: (state) => reeled(finishNow(state)),
    results,
    undone(_, state) {
      board().restore(state);
      if (missingBed(state)) near(state);
    },
    show(events, state, out) {
      if (events[0]?.type === 'start') board().restore(state);
      out.film(({ wait }) => show.play(events, state, out, wait));
    },
  };
  return { game, scroll, nearVisit };
}

/** The game in its 3D valley, or on the scroll without one. */
export function createGame(valley: () => Board | null) {
  const scroll = new Scroll();
  const board = () => valley() ?? scroll;
  return stageGame({ scroll, board, show: (near) => new Show(board, near) });
}

export type ShanghaiGame = ReturnType<typeof createGame>;
