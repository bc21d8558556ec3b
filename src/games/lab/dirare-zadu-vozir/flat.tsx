import { classes } from '../../../ui/classes';
import { Confetti } from '../kit/confetti';
import { Card } from './card';
import { LETTERS } from './logic';
import type { QuizState } from './state';
import { colorOf, type QuizView } from './view';

/** The pub corner: the card in its middle, Zavud on the left. */
export function FlatView({ state, view }: { state: QuizState; view: QuizView }) {
  const { host, pop } = view;
  return (
    <div class="qz-flat">
      <Card state={state} view={view} />
      <div key={host.id} class={classes('qz-host', host.act)} />
      {pop && (
        <b key={pop.id} class={classes('qz-pop', pop.at === null ? 'at-host' : `at-${LETTERS[pop.at]}`)}>
          {pop.text}
        </b>
      )}
      {state.winner !== null && view.phase === 'over' && <Confetti color={colorOf(state.winner)} />}
    </div>
  );
}
