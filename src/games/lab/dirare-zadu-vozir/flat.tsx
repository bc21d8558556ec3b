import { classes } from '../../../ui/classes';
import { Confetti } from '../kit/confetti';
import { Card } from './card';
import { LETTERS } from './logic';
import type { QuizState } from './state';
import { colorOf, HOST_ACTS, type QuizView } from './view';

const portrait = (act: string): string => `./dirare-zadu-vozir-assets/zavud-${act}.webp`;

/** The pub corner: the card in its middle, Zavud on the left. */
export function FlatView({ state, view }: { state: QuizState; view: QuizView }) {
  const { host, pop } = view;
  return (
    <div class="qz-flat">
      <div class="qz-host">
        {HOST_ACTS.map((act) => (
          <img
            key={act === host.act ? `${act} ${host.id}` : act}
            class={classes(act, act === host.act && 'on')}
            src={portrait(act)}
            alt=""
          />
        ))}
      </div>
      <Card state={state} view={view} />
      {pop && (
        <b key={pop.id} class={classes('qz-pop', pop.at === null ? 'at-host' : `at-${LETTERS[pop.at]}`)}>
          {pop.text}
        </b>
      )}
      {state.winner !== null && view.phase === 'over' && <Confetti color={colorOf(state.winner)} />}
    </div>
  );
}
