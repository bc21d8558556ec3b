import { counted } from '../../../common/wording';
import type { LampState } from './state';
import type { LampView } from './view';

function heading({ plan, phase, winner }: LampState, { vi }: LampView): string {
  const left = plan.length - vi;
  if (left > 1) return `${counted(left, 'VISIT').toUpperCase()} TO DAWN`;
  if (left) return 'DAWN DASH';
  if (phase === 'throwoff') return 'BARON OF THE NIGHT THROW-OFF';
  return winner === 'heroes' ? 'TOWN SAVED' : 'BLACKOUT';
}

/** The sun's way to the horizon. */
export const Dawn = ({ state, view }: { state: LampState; view: LampView }) => (
  <div class="da-dawn" style={{ '--share': view.vi / state.plan.length }}>
    <b>{heading(state, view)}</b>
    <span>
      <i />
    </span>
  </div>
);
