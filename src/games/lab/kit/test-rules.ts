// What the tests of games' rules share.
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import type { GameConfig, GameEvent, GameOptions, LabState, Logic } from './types';

/** What the last step did, as "dart burp visit". */
export const kinds = ({ events }: Pick<LabState, 'events'>): string => events.map(({ t }) => t).join(' ');

/** The last step's event of this kind. */
export const the = <Event extends GameEvent, Kind extends Event['t']>(
  { events }: { events: readonly Event[] },
  t: Kind,
): Extract<Event, { t: Kind }> | undefined =>
  events.find((event): event is Extract<Event, { t: Kind }> => event.t === t);

/** `arrange` sets up the state for each step, where a test must know what the rules would draw. */
export function rules<State extends LabState>(
  { init, reduce }: Logic<State>,
  arrange = (state: State): State => state,
) {
  return {
    /** `more` completes what the lab would send. */
    game(opts: GameOptions = {}, seats = 2, seed = 5, more: Partial<GameConfig> = {}): State {
      const players = range(1, seats).map((n) => ({ name: `P${n}`, color: '', cpu: null }));
      return init({ players, opts, seed, rematch: null, ...more });
    },
    /** Shot labels; any other word is an action of that type, and "-" gives up the visit. */
    play: (state: State, steps: string): State =>
      steps.split(' ').reduce((now, step) => {
        const [before, dart] = [arrange(now), parse(step)];
        return reduce(before, dart ? { type: 'dart', dart } : { type: step === '-' ? 'next' : step }) ?? before;
      }, state),
  };
}
