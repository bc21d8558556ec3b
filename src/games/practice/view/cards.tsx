// What the guided modes show beside the board.
import { mean, range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Tool } from '../../../ui/tool';
import { attempt, stopTrainer, tally } from '../checkouts/controller';
import { progressText, tallyText } from '../checkouts/trainer';
import { gapsOf, totalOf } from '../coach/visit';
import { visitCard } from '../coach/visit-coach';
import { labelOf } from '../log/log';
import { run, stopRun } from '../sight/controller';
import { GROUP_DARTS, stagesOf } from '../sight/run';

/**
 * Draws one mark for each dart allowed and lights those up to the number thrown: with 2 of 3, the
 * first two are lit. A count of 0 lights none.
 */
function Pips({ thrown, of }: { thrown: number; of: number }) {
  return (
    <span class="pr-pips">
      {range(1, of).map((dart) => (
        <i key={dart} class={classes(dart <= thrown && 'on')} />
      ))}
    </span>
  );
}

/**
 * Works out the stage afresh from the plan, so the run itself stores just an index. Nothing is
 * drawn without a run, or when that index has no stage.
 */
export function SightCard() {
  if (!run.value) return null;
  const { plan, darts, shown } = run.value;
  const stage = stagesOf(plan)[shown];
  if (!stage) return null;
  // Counted from the stage on the card, not from the last full group. With three darts and stage 0
  // still shown, this is 3 and all pips stay lit through the pause; once stage 1 is shown it drops
  // to 0.
  const thrown = darts.length - shown * GROUP_DARTS;
  return (
    <section class="pr-card pr-call" aria-label="Sight test">
      <p class="pl-kicker">SIGHT TEST · AIM HERE</p>
      <h2 key={shown} class={classes(plan.mode === 'setup' && 'long')}>
        {stage.title}
      </h2>
      <p class="pr-where">{stage.where}</p>
      <p class="pr-progress">
        <Pips thrown={thrown} of={GROUP_DARTS} />
        {stage.progress(thrown)}
      </p>
      <Tool label="STOP TEST" closes onClick={stopRun} />
    </section>
  );
}

/**
 * The number of pips follows the checkout, not a fixed three: a two-dart checkout gets two. The
 * outcome doubles as a class name, so the styles can depend on it. Keying the heading by target
 * makes a new element for each new number.
 */
export function CheckoutCard() {
  if (!attempt.value) return null;
  const { cat, target, route, used, outcome } = attempt.value;
  return (
    <section class={classes('pr-card pr-call pr-checkout', outcome)} aria-label="Checkout trainer">
      <p class="pl-kicker">{cat}-DART CHECKOUT</p>
      <h2 key={target}>{target}</h2>
      <p class="pr-where">{route.join('  →  ')}</p>
      <p class="pr-progress">
        <Pips thrown={used} of={cat} />
        {progressText(attempt.value)}
      </p>
      <p class="pr-tally">{tallyText(tally.value)}</p>
      <Tool label="STOP" closes onClick={stopTrainer} />
    </section>
  );
}

/**
 * Shows the reading of one visit. The average is tested against null and not for truth, so an
 * average of 0 is still shown.
 */
export function VisitCard() {
  if (!visitCard.value) return null;
  const { number, visit, avg3, reading, stale } = visitCard.value;
  const seconds = mean(gapsOf(visit) ?? [0]);
  return (
    <section class={classes('pr-card pr-reading', stale && 'stale')} aria-label="3 Dart Coach">
      <p class="pr-reading-top">
        <span>
          VISIT {number} · {visit.map(labelOf).join(' ')} · <b>{totalOf(visit)}</b>
          {avg3 !== null && ` (today ${avg3.toFixed(1)})`}
        </span>
        {seconds > 0 && <span>{seconds.toFixed(1)} s/dart</span>}
      </p>
      <h2>{reading.h}</h2>
      {reading.tries.map((text) => (
        <p key={text} class="pr-line pr-try">
          {text}
        </p>
      ))}
    </section>
  );
}
