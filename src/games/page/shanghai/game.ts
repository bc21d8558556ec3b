import { signal } from '@preact/signals';
import type { PageGame, Step } from '../frame/types';
import type { Board } from './board';
import { aim, begin, endVisit, finishNow, lobby, missingBed, play, results } from './logic';
import { type News, Show } from './show';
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
  show(news: News): Pick<Show, 'play'>;
}

export function stageGame({ scroll, board, ...staging }: Staging) {
  /** The visit that has been announced as one dart from a Shanghai. */
  const nearVisit = signal<State['darts'] | null>(null);
  /** Where the lanterns have come to so far. */
  const stones = signal<readonly number[]>([]);
  let task: State | null = null;
  const near = (state: State) => (nearVisit.value = state.darts);
  const show = staging.show({
    near,
    stands: (seat, stone) => (stones.value = stones.value.map((old, index) => (index === seat ? stone : old))),
    isPast: (state) => state !== task,
  });
  const restore = (state: State): void => {
    stones.value = state.players.map(({ stone }) => stone);
    board().restore(state);
  };
  const game: PageGame<State, Reel> = {
    lobby,
    begin: (names) => reeled(begin(names)),
    turn: aim,
    play: (state, dart, random) => reeled(play(state, dart, random)),
    endVisit: (state, random) => reeled(endVisit(state, random)),
    finishNow: (state) => reeled(finishNow(state)),
    results,
    undone(_, state) {
      restore(state);
      if (missingBed(state)) near(state);
    },
    show(events, state, out) {
      if (events[0]?.type === 'start') restore(state);
      out.film(({ wait }) => show.play(events, state, out, wait));
    },
  };
  return {
    game,
    scroll,
    nearVisit,
    restore,
    /** With every lantern where it is seen. */
    seen: (state: State): State => ({
      ...state,
      players: state.players.map((player, seat) => ({ ...player, stone: stones.value[seat] ?? player.stone })),
    }),
    /** The board goes over to this state's player and round. */
    call(state: State): void {
      task = state;
      if (state.phase !== 'play') return;
      board().turn(state.turn);
      board().round(state.round);
    },
  };
}

/** The game in its 3D valley, or on the scroll without one. */
export function createGame(valley: () => Board | null) {
  const scroll = new Scroll();
  const board = () => valley() ?? scroll;
  return stageGame({ scroll, board, show: (news) => new Show(board, news) });
}

export type ShanghaiGame = ReturnType<typeof createGame>;
