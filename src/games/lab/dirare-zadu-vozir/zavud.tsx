/*
 * Stacks a portrait for each act and marks the current one with `on`; a new `host.id` changes its
 * key, so the image is made afresh and a repeated act can start over. Points belonging to no
 * answer rise here.
 */
import { classes } from '../../../ui/classes';
import { HOST_ACTS, type QuizView } from './view';

const portrait = (act: string): string => `./dirare-zadu-vozir-assets/zavud-${act}.webp`;

/** The quizmaster in the 2D view, photographed from the scene. */
export const Zavud = ({ view: { host, pop } }: { view: QuizView }) => (
  <div class="qz-host">
    {HOST_ACTS.map((act) => (
      <img
        key={act === host.act ? `${act} ${host.id}` : act}
        class={classes(act, act === host.act && 'on')}
        src={portrait(act)}
        alt=""
      />
    ))}
    {pop && pop.at === null && (
      <b key={pop.id} class="qz-pop">
        {pop.text}
      </b>
    )}
  </div>
);
