import { useLayoutEffect, useRef } from 'preact/hooks';
import { classes } from '../../../../ui/classes';
import type { KitContext } from '../../kit/types';
import { DrawnPatient } from '../drawn/patient';
import { current } from '../logic';
import { isVital, KIND_COLOR } from '../looks';
import type { WardState } from '../state';
import type { WardView } from '../view';
import { Flight } from './flight';
import { useMonitor } from './monitor';
import { Panel } from './panel';
import { Patient } from './patient';
import { pictureFailed } from './pictures';

/** Starts the jolt afresh when he is jolted again, without drawing his picture anew. */
function useReplayed(moment: number | undefined) {
  const stage = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    for (const element of stage.current?.querySelectorAll('.jolt, .jolt > .shocked') ?? []) {
      for (const animation of element.getAnimations?.() ?? []) animation.currentTime = 0;
    }
  }, [moment]);
  return stage;
}

interface FlatProps {
  state: WardState;
  view: WardView;
  ctx: KitContext<WardState, never, WardView>;
}

export function FlatView({ state, view, ctx }: FlatProps) {
  const { moment, parts } = view;
  const part = current(state);
  useMonitor(ctx, !state.over, isVital(part));
  // The next patient may have come in while this one is still being patched up.
  const called = state.patientNo === view.patientNo ? part : null;
  const buzzed = moment?.kind === 'buzz';
  const lifted = moment?.kind === 'lifted' ? moment.part : undefined;
  const patient = useReplayed(moment?.id);
  return (
    <div class={classes('rz-flat', isVital(called) && 'vital')}>
      {buzzed && <i key={moment.id} class="rz-lamp" />}
      <div ref={patient} class="rz-stage">
        {called && (
          <p class="rz-call" style={{ '--kind': KIND_COLOR[called.kind] }}>
            {called.name} · <b>{called.tag}</b>
          </p>
        )}
        {pictureFailed.value ? (
          <DrawnPatient parts={parts} called={called?.id} lifted={lifted} jolted={buzzed} />
        ) : (
          <Patient
            parts={parts}
            called={called?.id}
            moment={moment}
            jolted={buzzed}
            glad={parts.every(({ out }) => out)}
          />
        )}
      </div>
      <Panel state={state} view={view} />
      {lifted && <Flight key={moment?.id} id={lifted} />}
      {buzzed && <i key={moment.id} class="rz-flash" />}
    </div>
  );
}
