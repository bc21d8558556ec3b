/*
 * Joins the cricket rules to the page's frame: it offers the options, turns the chosen ones into
 * terms, and hands each call of the frame to the rules or to the Coverage. The rules return new
 * states and events. The events are shown by the Coverage, which is also told of every undo so
 * that it can drop what was running.
 */
import { range } from '../../../common/numbers';
import { withPlaces } from '../../../common/places';
import { Choice } from '../frame/choice';
import type { PageGame } from '../frame/types';
import type { Coverage } from './coverage';
import { aim, begin, endVisit, lobby, nextLeg, play } from './logic';
import { desk } from './sounds';
import type { Event, Seat, State, Terms } from './state';

/** Most legs first, equals in the order of their seats. */
export const standings = ({ legs }: State) =>
  withPlaces(
    ([0, 1] as const).map((seat) => ({ seat, score: legs[seat] })),
    (a, b) => b.score - a.score,
  ).map(({ item, placed }) => ({ ...item, placed }));

export const base = new Choice(
  'base',
  range(0, 34).map((step) => 5 * step),
  40,
);
export const wktLimit = new Choice('wktLimit', [1, 2, 3, 5, 10], 3);
export const bestOf = new Choice('bestOf', [1, 3, 5, 7], 3);
export const firstBat = new Choice<Seat>('firstBat', [0, 1], 0);
/** The village green or the stadium under lights. */
export const venue = new Choice('venue', [0, 1], 0);

/**
 * Read afresh for each lobby and each start. The state then carries its own copy, so a later
 * choice does not alter a running match. The venue is left out, as it changes no score.
 */
const terms = (): Terms => ({
  base: base.chosen.value,
  wktLimit: wktLimit.chosen.value,
  bestOf: bestOf.chosen.value,
  firstBat: firstBat.chosen.value,
});

export const cricket = (coverage: Coverage): PageGame<State, Event> => ({
  desk,
  choices: [base, wktLimit, bestOf, firstBat, venue],
  lobby: (_, last) => lobby(terms(), last),
  begin: (names, _, last) => begin(names, terms(), last),
  turn: aim,
  play,
  moveOn: nextLeg,
  endVisit,
  results: standings,
  // The event that led here is not replayed; the Coverage just goes back to this state.
  undone: (_, state) => coverage.restore(state),
  show: (event, state, out) => coverage.show(event, state, out),
});
