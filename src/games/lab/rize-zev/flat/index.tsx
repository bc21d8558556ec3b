/*
 * Puts the flat screen together: the patient with the call, the panel beside him, and the effects
 * of the latest moment. The state says what is to be hit, the view what has been shown so far, and
 * the two meet here. A moment's kind picks the effect, and its id is the key of lamp, flash and
 * flight, so a second one of the same kind mounts anew and plays from its start. Once the picture
 * has failed, the drawn patient takes its place.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { classes } from '../../../../ui/classes';
import { Confetti } from '../../kit/confetti';
import { colorOf } from '../../kit/players';
import type { KitContext } from '../../kit/types';
import { DrawnPatient } from '../drawn/patient';
import { current } from '../logic';
import { ACCENT, isVital, KIND_COLOR } from '../looks';
import { SLOTS } from '../slots';
import type { WardState } from '../state';
import type { WardView } from '../view';
import { Flight } from './flight';
import { useMonitor } from './monitor';
import { Panel } from './panel';
import { Patient } from './patient';
import { pictureFailed } from './pictures';

/** A call in the patient's upper half, which a banner at the top would cover on a phone. */
const liesHigh = (id: string | undefined): boolean => SLOTS.some(({ part, y }) => part === id && y < HIGH_ABOVE);
/**
 * In the units of the slots, where y grows downwards: 300 lies high, 320 no longer does. It is
 * read only when liesHigh is called, so it may stand below it.
 */
const HIGH_ABOVE = 320;

/** Starts the jolt afresh when he is jolted again, without drawing his picture anew. */
function useReplayed(moment: number | undefined) {
  const stage = useRef<HTMLDivElement>(null);
  // When one buzz follows another the class "jolt" stays on, and an animation that has run
  // wouldn't run again by itself. Setting its time back to 0 replays it. Browsers without
  // getAnimations just skip this.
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
  // The beat follows the state's part rather than the target below, which is null while the view
  // is still at the patient before.
  useMonitor(ctx, !state.over, isVital(part));
  // The next patient may have come in while this one is still being patched up.
  const target = state.patientNo === view.patientNo ? part : null;
  const buzzed = moment?.kind === 'buzz';
  const saved = moment?.kind === 'saved';
  // Undefined for every other kind of moment, which then mounts no flight.
  const lifted = moment?.kind === 'lifted' ? moment.part : undefined;
  const patient = useReplayed(moment?.id);
  return (
    <div
      class={classes(
        'lk-between rz-flat',
        isVital(target) && 'vital',
        liesHigh(target?.id) && 'high',
        saved && 'saved',
      )}
    >
      {buzzed && <i key={moment.id} class="rz-lamp" />}
      <div ref={patient} class="rz-stage">
        {target && (
          <p class="rz-call" style={{ '--kind': KIND_COLOR[target.kind] }}>
            {target.name} · <b>{target.tag}</b>
          </p>
        )}
        {pictureFailed.value ? (
          <DrawnPatient parts={parts} target={target?.id} lifted={lifted} jolted={buzzed} />
        ) : (
          <Patient
            parts={parts}
            target={target?.id}
            moment={moment}
            jolted={buzzed}
            glad={parts.every(({ out }) => out)}
          />
        )}
      </div>
      <Panel state={state} view={view} />
      {lifted && <Flight key={moment?.id} id={lifted} />}
      {buzzed && <i key={moment.id} class="rz-flash" />}
      {saved && <Confetti color={state.mode === 'party' ? colorOf(state, state.winner ?? 0) : ACCENT} />}
    </div>
  );
}
