// Which screen of the career shows.
import { batch, signal } from '@preact/signals';
import { plixLog } from '../../service/activity-log';
import type { CareerState, MatchStep, Stage } from '../state';
import { Work } from '../work';
import { career, dropLostMatch, last, nextStep, setCareer } from './career';
import { engine } from './engine';

export type TablesTab = 'table' | 'fx';

export type View =
  | { screen: 'start' | 'map' | 'card' | 'result' | 'story' | 'shop' | 'settings' }
  | { screen: 'walkon'; step: MatchStep }
  | { screen: 'tables'; tab: TablesTab }
  | { screen: 'stage'; stage: Stage };

export const view = signal<View>({ screen: 'start' });
/** Counts up with every screen shown, which draws it anew and from the top. */
export const visit = signal(0);

function applies({ screen }: View, state: CareerState): boolean {
  if (screen === 'card') return nextStep(state).kind === 'match';
  if (screen === 'result') return last.value !== null;
  if (screen === 'story') return state.story.length > 0;
  return screen !== 'start';
}

/** The screen that stands in for one that no longer has anything to show. */
function settled(wanted: View): View {
  if (!career.value) return { screen: 'start' };
  if (wanted.screen !== 'map' && applies(wanted, career.value)) return wanted;
  return { screen: career.value.story.length > 0 ? 'story' : 'map' };
}

/** The career whose missed weeks are being counted. */
let catchingUp: CareerState | null = null;

/** After a long time away it takes a while. */
async function catchUp(state: CareerState): Promise<void> {
  if (catchingUp === state) return;
  catchingUp = state;
  const draft = structuredClone(state);
  await new Work(engine.catchUp(draft, Date.now())).run();
  if (career.value !== state) return;
  setCareer(draft);
  dropLostMatch();
  if (view.value.screen === 'map') show({ screen: 'map' });
}

export function show(wanted: View): void {
  batch(() => {
    view.value = settled(wanted);
    visit.value++;
  });
  const state = career.value;
  if (state && view.value.screen === 'map' && nextStep(state).kind === 'catchup') void catchUp(state);
  plixLog('career_screen', { s: view.value.screen });
}
