import { classes } from '../../../../ui/classes';
import { Confetti } from '../../kit/confetti';
import type { GoatsState } from '../state';
import { colorOf, type MountainView } from '../view';
import { AnswerBoard } from './answer-board';
import { VALLEY } from './land';
import { Mountain } from './mountain';
import { Sign } from './sign';

export function FlatView({ state, view }: { state: GoatsState; view: MountainView }) {
  const { solved, won } = view;
  return (
    <div class={classes('tm-flat', state.players.length > 2 && 'several', state.players.length > 4 && 'many')}>
      {VALLEY}
      <Mountain state={state} view={view} />
      <Sign q={solved ?? (won ? null : state.q)} solved={!!solved} />
      <AnswerBoard state={state} view={view} />
      {won && <Confetti color={colorOf(state, won[0] ?? 0)} />}
    </div>
  );
}
