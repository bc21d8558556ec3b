import './frame.css';
import type { ComponentType } from 'preact';
import { pickState, type Screen, screen } from './navigation';
import { Rail } from './rail';

/** What fills the column beside the rail. Home and Profile plug in here. */
const CONTENT: Partial<Record<Screen, ComponentType>> = {};

export function TabletApp() {
  const Content = CONTENT[screen.value];
  return (
    <div class="m-app">
      <div class="m-frame" inert={pickState.value !== 'closed'}>
        <Rail />
        <main class="m-column">{Content && <Content />}</main>
      </div>
    </div>
  );
}
