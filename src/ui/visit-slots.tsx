import { range } from '../common/numbers';
import { classes } from './classes';

export interface Slot {
  label: string;
  look?: 'hit' | 'miss';
}

/** The darts of the visit so far, with dashed places for those to come. */
export function VisitSlots({ darts, places = 3 }: { darts: readonly Slot[]; places?: number }) {
  return (
    <div class="pl-slots">
      {range(0, places - 1).map((index) => {
        const dart = darts[index];
        const next = index === darts.length;
        return (
          <span key={index} class={classes('pl-slot', dart ? dart.look : 'empty', next && 'next')}>
            {dart?.label ?? (next && '•')}
          </span>
        );
      })}
    </div>
  );
}
