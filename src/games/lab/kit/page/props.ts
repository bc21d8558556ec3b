import type { Runner } from '../runner';
import type { KitScene, LabState } from '../types';

export interface PageProps<State extends LabState, Scene extends KitScene, View> {
  runner: Runner<State, Scene, View>;
}

/** For buttons that would set the two apps of an online match apart. */
export const offline = (runner: Pick<Runner<LabState>, 'around'>, action: () => void) => (): void => {
  if (!runner.around.online()) action();
};

/** Gives an element its own colour, where the style sheet would use the game's accent. */
export const tint = (color: string | undefined) => ({ '--tint': color });
