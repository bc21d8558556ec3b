import { waitOut } from './timeline';
import type { KitContext, KitScene, LabState, Showing } from './types';

type EventOf<State extends LabState> = State['events'][number];

/** How each kind of event looks and sounds, and for how long. A kind that is left out shows nothing. */
export type EventTable<State extends LabState, Scene extends KitScene, View> = {
  [Kind in EventOf<State>['t']]?: (
    event: Extract<EventOf<State>, { t: Kind }>,
    ctx: KitContext<State, Scene, View>,
    state: State,
  ) => Showing;
};

/** A `play` hook that shows a step's events one after another. An undo stops it at whatever it is waiting for. */
export function playEvents<State extends LabState, Scene extends KitScene, View>(
  table: EventTable<State, Scene, View>,
) {
  type Context = KitContext<State, Scene, View>;
  const shows = table as Record<string, ((event: EventOf<State>, ctx: Context, state: State) => Showing) | undefined>;
  return async (ctx: Context, events: State['events'], state: State): Promise<void> => {
    for (const event of events) await waitOut(shows[event.t]?.(event, ctx, state), ctx);
  };
}
