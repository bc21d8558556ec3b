import { VISIT_DARTS } from '../common/dart';
import { range } from '../common/numbers';
import { classes } from './classes';
import { useTrailing } from './trailing';

export interface Slot {
  label: string;
  look?: 'hit' | 'miss';
  /** Makes the slot a button. */
  tap?: { tip: string; action(): void };
}

/** The darts of the visit so far, with dashed places for those to come. */
export function VisitSlots({ darts, places = VISIT_DARTS }: { darts: readonly Slot[]; places?: number }) {
  const painted = useTrailing(darts.length);
  return (
    <div class="pl-slots">
      {range(0, places - 1).map((index) => {
        const dart = darts[index];
        const next = index === darts.length;
        const landed = dart && index < painted;
        const look = classes('pl-slot', dart ? dart.look : 'empty', next && 'next', landed && 'landed');
        return landed && dart.tap ? (
          <button key={index} type="button" class={look} title={dart.tap.tip} onClick={dart.tap.action}>
            {dart.label}
          </button>
        ) : (
          <span key={index} class={look}>
            {dart?.label ?? (next && '•')}
          </span>
        );
      })}
    </div>
  );
}
