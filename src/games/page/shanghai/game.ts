import { signal } from '@preact/signals';
import type { PageGame, Step } from '../frame/types';
import { aim, begin, endVisit, finishNow, lobby, play, results } from './logic';
import { film } from './show';
import type { Event, State } from './state';

/** The stones that the lanterns are seen on, by seat: they follow the rules hop by hop. */
export const lanterns = signal<readonly number[]>([]);

/** All that a step shows, one thing after another. */
type Reel = readonly Event[];

const reeled = ({ events = [], next, ...step }: Step<State, Event>): Step<State, Reel> => ({
  ...step,
  events: [events],
  next: next && { ...next, step: () => reeled(next.step()) },
});

const settle = ({ players }: State) => (lanterns.value = players.map(({ stone }) => stone));

export const shanghai: PageGame<State, Reel> = {
  lobby,
  begin: (names) => reeled(begin(names)),
  turn: aim,
  play: (state, dart, random) => reeled(play(state, dart, random)),
  endVisit: (state, random) => reeled(endVisit(state, random)),
  finishNow: (state) => reeled(finishNow(state)),
  results,
  undone: (_, state) => void settle(state),
  show(events, state, out) {
    if (events[0]?.type === 'start') settle(state);
    const put = (seat: number, stone: number) =>
      (lanterns.value = Object.assign([...lanterns.value], { [seat]: stone }));
    out.film(async ({ wait }) => {
      for (const event of events) await film(event, state, out, put, wait);
      settle(state);
    });
  },
};
