import { counted } from '../../../common/wording';
import type { LampState } from './state';
import type { LampView } from './view';

const VERDICTS = new Map([
  ['saved', 'TOWN SAVED'],
  ['blackout', 'BLACKOUT'],
]);

export function dawnHeading({ plan, phase, vi }: LampState, { moment }: LampView): string {
  const left = plan.length - vi;
  if (left > 1) return `${counted(left, 'VISIT').toUpperCase()} TO DAWN`;
  if (phase === 'throwoff') return 'BARON OF THE NIGHT THROW-OFF';
  // The last dart still shows until the verdict does.
  return VERDICTS.get(moment?.kind ?? '') ?? 'DAWN DASH';
}

/** The sun's way to the horizon, which it reaches with the verdict. */
export const Dawn = ({ state, view }: { state: LampState; view: LampView }) => (
  <div class="da-dawn" style={{ '--share': VERDICTS.has(view.moment?.kind ?? '') ? 1 : state.vi / state.plan.length }}>
    <b>{dawnHeading(state, view)}</b>
    <span>
      <i />
    </span>
  </div>
);
