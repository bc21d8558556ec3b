import type { KitScene, LabState } from '../../kit/types';
import type { Runner } from '../runner';

export interface PageProps<State extends LabState, Scene extends KitScene, View> {
  runner: Runner<State, Scene, View>;
}

/** For buttons that would set the two apps of an online match apart. */
export const offline = (runner: Pick<Runner<LabState>, 'around'>, action: () => void) => (): void => {
  if (!runner.around.online()) action();
};
