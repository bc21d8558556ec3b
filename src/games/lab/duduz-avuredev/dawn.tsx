import { counted } from '../../../common/wording';
import type { LampState } from './state';
import type { LampView } from './view';

export function visitsLeft({ plan }: LampState, { vi }: LampView): string {
  const left = plan.length - vi;
  return left <= 1 ? 'DAWN DASH' : `${counted(left, 'VISIT').toUpperCase()} TO DAWN`;
}

/** The sun's way to the horizon. */
export const Dawn = ({ state, view }: { state: LampState; view: LampView }) => (
  <div class="da-dawn" style={{ '--share': view.vi / state.plan.length }}>
    <b>{visitsLeft(state, view)}</b>
    <span>
      <i />
    </span>
  </div>
);
