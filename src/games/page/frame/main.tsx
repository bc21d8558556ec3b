import type { ComponentChildren } from 'preact';
import { Banner } from '../../../ui/banner';
import { classes } from '../../../ui/classes';
import type { Frame } from './frame';
import type { PageState } from './types';

interface MainProps<State extends PageState> {
  frame: Pick<Frame<State, unknown>, 'screen'>;
  /** The class under which the game's style sheet dresses the page. */
  look: string;
  /** The results leave room for a picture of the winner: beside them, or above on an upright screen. */
  staged?: boolean;
  /** What lies behind every screen. */
  world: ComponentChildren;
  setup(): ComponentChildren;
  play(state: State): ComponentChildren;
  /** Between two legs. */
  between?(state: State): ComponentChildren;
  over(state: State): ComponentChildren;
}

/** The page: its world, the screen of the phase that it is in, and the banner. */
export function Main<State extends PageState>({ frame, look, staged, world, ...screens }: MainProps<State>) {
  const state = frame.screen.value;
  return (
    <main class={classes(look, staged && 'pg-staged', state.phase)}>
      {world}
      {staged && state.phase === 'over' && <div class="pg-stage scene-room" />}
      {screens[state.phase]?.(state)}
      <Banner />
    </main>
  );
}
