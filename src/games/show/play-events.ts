import { waitOut } from './timeline';
import type { Showing } from './types';

interface Shown {
  events: readonly { t: string }[];
}

interface Clock<State> {
  wait(ms: number): Promise<void>;
  glance?(): Promise<void>;
  read?(state: State): Promise<void>;
  call?(state: State): void;
  finish?(state: State, named: boolean): Promise<void>;
}

type EventOf<State extends Shown> = State['events'][number];

/** How each kind of event looks and sounds, and for how long. A kind that is left out shows nothing. */
type EventTable<State extends Shown, Context> = {
  [Kind in EventOf<State>['t']]?: (event: Extract<EventOf<State>, { t: Kind }>, ctx: Context, state: State) => Showing;
};

/**
 * A `play` hook that shows a step's events one after another, with a glance at what each has to say. An undo stops it at
 * whatever it is waiting for. The first event of a kind in `next` already speaks of the next task: once the last news has
 * been read, the screen goes over to that, and then it shows. In a step that ends the game, the last event that shows
 * anything names the winner. From there on nobody is to throw, or already from the first event of a kind in `endings` on.
 * Those in `wordless` begin with something to see, beside which the last news can still be read.
 */
export function playEvents<State extends Shown, Context extends Clock<State>>(
  table: EventTable<State, Context>,
  next: readonly EventOf<State>['t'][] = [],
  endings: readonly EventOf<State>['t'][] = [],
  wordless: readonly EventOf<State>['t'][] = [],
) {
  const shows = table as Record<string, ((event: EventOf<State>, ctx: Context, state: State) => Showing) | undefined>;
  return async (ctx: Context, events: State['events'], state: State): Promise<void> => {
    const finale = events.findLast(({ t }) => shows[t]);
    for (const event of events) {
      if (event === finale || endings.includes(event.t)) await ctx.finish?.(state, event === finale);
      if (next.includes(event.t)) {
        await ctx.read?.(state);
        ctx.call?.(state);
      }
      const show = shows[event.t];
      if (!show) continue;
      if (!wordless.includes(event.t)) await ctx.glance?.();
      await waitOut(show(event, ctx, state), ctx);
    }
  };
}
