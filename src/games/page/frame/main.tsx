import type { ComponentChildren } from 'preact';
import { Banner } from '../../../ui/banner';
import { classes } from '../../../ui/classes';
import type { Frame } from './frame';
import type { PageState } from './types';

interface MainProps<State extends PageState> {
  frame: Pick<Frame<State, unknown>, 'screen'>;
  /** The class under which the game's style sheet dresses the page. */
  look: string;
  /** What lies behind every screen. */
  world: ComponentChildren;
  setup(): ComponentChildren;
  play(state: State): ComponentChildren;
  /** Between two legs. */
  between?(state: State): ComponentChildren;
  over(state: State): ComponentChildren;
}

/** The page: its world, the screen of the phase that it is in, and the banner. */
export function Main<State extends PageState>({ frame, look, world, ...screens }: MainProps<State>) {
  const state = frame.screen.value;
  return (
    <main class={classes(look, state.phase)}>
      {world}
      {screens[state.phase]?.(state)}
      <Banner />
    </main>
  );
}
