/*
 * Draws the HUD's action button and decides whether a press counts. The button and the visit are
 * read through useTrailing, so press compares the drawn visit's id with the live one before it
 * hands the button to runner.press. The label, or null while nothing can be pressed, is posted to
 * the surroundings. window.plixPress clicks the same element, so a press from outside passes the
 * same checks.
 */
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { classes } from '../../../../ui/classes';
import { useTrailing } from '../../../../ui/trailing';
import type { HudButton, KitScene, LabState } from '../../kit/types';
import type { PageProps } from './props';

/** Long enough for a tap that was meant for the last visit's button. Whoever has thrown can press at once. */
const SETTLE_MS = 1500;

type Props<State extends LabState, Scene extends KitScene, View> = PageProps<State, Scene, View> & {
  button: HudButton | undefined;
};

export function ActionButton<State extends LabState, Scene extends KitScene, View>(props: Props<State, Scene, View>) {
  const { runner } = props;
  const button = useTrailing(props.button);
  const { id: visit, darts, closed } = useTrailing(runner.display.visit.value);
  const offered = !!button && (!button.endsVisit || runner.ctx.thrower === 'person');
  const shown = offered && !(button.endsVisit && closed);
  const element = useRef<HTMLButtonElement>(null);
  // Restarts with each visit id, so the settling time counts from the render that first had this
  // visit.
  const begunAt = useMemo(() => performance.now(), [visit]);
  // One latch for each visit and each showing of the button, which stops a double tap from taking
  // two steps.
  const turn = useMemo(() => ({ used: false }), [visit, shown]);
  const label = shown ? button.label : null;
  useLayoutEffect(() => runner.around.post({ type: 'plix:button', label }), [label]);
  useLayoutEffect(() => {
    window.plixPress = () => element.current?.click();
  }, []);
  if (!offered) return null;

  const press = () => {
    // With no dart thrown, a press 900 ms into the visit is ignored and one at 1600 ms counts.
    const settles = button.endsVisit && !darts.length && performance.now() - begunAt < SETTLE_MS;
    if (!shown || turn.used || settles || visit !== runner.display.visit.peek().id) return;
    // A refused press returns false and leaves the latch open for another try.
    turn.used = runner.press(button);
  };
  return (
    <button
      ref={element}
      type="button"
      id="lk-act"
      class={classes('pl-btn', !button.lit && 'ghost')}
      // Its room stays until the call.
      style={{ visibility: shown ? undefined : 'hidden' }}
      data-main={button.lit ? (button.endsVisit ? 'last' : true) : undefined}
      onClick={press}
    >
      {button.label}
      {button.note && <small>{button.note}</small>}
    </button>
  );
}
