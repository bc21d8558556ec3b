/*
 * Lays valley, mountain, sign and board over each other for the 2D view. The sign prefers the
 * question just solved to the state's own, and gets null once there are winners, which brings up
 * its closing words.
 */
import { Confetti } from '../../kit/confetti';
import { colorOf } from '../../kit/players';
import type { GoatsState } from '../state';
import type { MountainView } from '../view';
import { AnswerBoard } from './answer-board';
import { VALLEY } from './land';
import { Mountain } from './mountain';
import { Sign } from './sign';

export function FlatView({ state, view }: { state: GoatsState; view: MountainView }) {
  const { solved, won } = view;
  return (
    <div class="lk-between tm-flat">
      {VALLEY}
      <Mountain state={state} view={view} />
      <Sign q={solved ?? (won ? null : state.q)} solved={!!solved} />
      <AnswerBoard state={state} view={view} />
      {won && <Confetti color={colorOf(state, won[0] ?? 0)} />}
    </div>
  );
}
