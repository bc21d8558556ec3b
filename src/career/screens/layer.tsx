// The career's full-screen layer, above the menus and below a running game.
import './career.css';
import { signal } from '@preact/signals';
import { classes } from '../../ui/classes';
import { CardScreen } from './card';
import { career } from './career';
import { MapScreen } from './map';
import { picture } from './parts';
import { backdrop } from './pictures';
import { ResultScreen } from './result-screen';
import { SettingsScreen } from './settings';
import { OpenSheet } from './sheets';
import { ShopScreen } from './shop';
import { StageScreen } from './stage';
import { StartScreen } from './start';
import { StoryScreen } from './story';
import { TablesScreen } from './tables';
import { notice } from './toast';
import { view, visit } from './view';
import { WalkOnScreen } from './walkon-screen';

/**
 * From 1000 pixels the layout is wide, from 600 to 999 it is mid, and below that narrow.
 */
const WIDE_PX = 1000;
const MID_PX = 600;

/**
 * One signal and one listener for the page's lifetime. Reading it while rendering is what makes
 * the layer follow a resize.
 */
const width = signal(window.innerWidth);
window.addEventListener('resize', () => (width.value = window.innerWidth));

const widthClass = () => (width.value >= WIDE_PX ? 'wide' : width.value >= MID_PX ? 'mid' : 'narrow');

/**
 * Views with details of their own are handled first. What is left needs no props and is looked up
 * by name, so a new plain view needs an entry in the table.
 */
function Screen() {
  const now = view.value;
  if (now.screen === 'walkon') return <WalkOnScreen step={now.step} />;
  if (now.screen === 'tables') return <TablesScreen tab={now.tab} />;
  if (now.screen === 'stage') return <StageScreen stage={now.stage} />;
  const Plain = {
    start: StartScreen,
    map: MapScreen,
    card: CardScreen,
    result: ResultScreen,
    story: StoryScreen,
    shop: ShopScreen,
    settings: SettingsScreen,
  }[now.screen];
  return <Plain />;
}

/**
 * Closing just hides the layer. It stays mounted, and its screen still reacts to signals.
 */
export const isOpen = signal(false);

export function Layer({ act }: { act(code: string): void }) {
  // One listener serves all the controls. It climbs from the clicked element, so a tap on the text
  // inside a button still finds the button's code, and a tap outside any control does nothing.
  const listen = (event: MouseEvent) => {
    const control = (event.target as Element).closest<HTMLElement>('[data-act]');
    if (control?.dataset.act) act(control.dataset.act);
  };
  // The visit number as key makes Preact build the screen anew when it changes, which drops local
  // state and runs its effects again. The backdrop falls back to stage 0 while there is no career.
  return (
    <div id="rir" class={classes('rir', widthClass())} hidden={!isOpen.value} onClick={listen}>
      <div class="rir-room" style={{ backgroundImage: picture(backdrop(career.value?.stage ?? 0)) }} />
      <div key={visit.value} class="rir-screen">
        <Screen />
      </div>
      <OpenSheet />
      <p class={classes('rir-toast', notice.value.shown && 'on')} role="status">
        {notice.value.text}
      </p>
    </div>
  );
}
