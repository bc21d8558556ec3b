/*
 * Joins the golf rules to the frame: the three choices are read once at tee-off and kept in the
 * game's state, while darts, ended visits and events go on to the rules and the presenter. Results
 * are the card's totals, ranked.
 */
import { withPlaces } from '../../../common/places';
import { Choice } from '../frame/choice';
import type { PageGame } from '../frame/types';
import { aim, begin, endVisit, lobby, play, totals } from './logic';
import { show } from './show';
import type { Event, State } from './state';

/** The lowest total first, equals in the order of their seats. */
export const standings = (state: State) =>
  withPlaces(
    totals(state).map((score, seat) => ({ seat, score })),
    (a, b) => a.score - b.score,
  ).map(({ item, placed }) => ({ ...item, placed }));

export const holes = new Choice('holes', [9, 18], 9);
export const dpd = new Choice('dpd', [1, 3], 3);
export const rule = new Choice<State['rule']>('rule', ['best', 'last'], 'best');

export const golf: PageGame<State, Event> = {
  choices: [holes, dpd, rule],
  lobby,
  begin: (names) => begin(names, { holes: holes.chosen.value, dpd: dpd.chosen.value, rule: rule.chosen.value }),
  turn: aim,
  // A single without a ring still counts: on hole 7 a plain 7 comes to +1, as an outer single
  // does, and the warning changes nothing.
  play(state, dart) {
    if (dart.segment === state.hole + 1 && dart.multiplier === 1 && !dart.ring)
      console.warn('[VadeZari] Single without inner/outer info, scored as large segment (+1):', dart);
    return play(state, dart);
  },
  endVisit,
  results: standings,
  show,
};
