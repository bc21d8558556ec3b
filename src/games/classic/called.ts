import { signal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { sum } from '../../common/numbers';
import { useLingering } from '../../ui/visit-slots';

interface Turns {
  cur: number;
  round: number;
  visit: readonly unknown[];
  lastVisit: readonly unknown[];
  players: readonly { darts: number }[];
}

/** The screen still shows the visit before, with its thrower. */
export const lastVisitShows = signal(false);

/**
 * The state to show. A finished visit stays for a moment with its thrower and round, so that the screen goes over to the
 * next player as a whole.
 */
export function useCalled<State extends Turns>(state: State): State {
  const lingers = useLingering(sum(state.players.map(({ darts }) => darts)), state.visit);
  useEffect(() => void (lastVisitShows.value = lingers), [lingers]);
  const called = useRef(state);
  if (!lingers) called.current = state;
  const { cur, round } = called.current;
  // One object for as long as it shows: what trails a value would follow a new one for ever.
  return useMemo(() => (lingers ? { ...state, cur, round, visit: state.lastVisit } : state), [state, lingers]);
}
