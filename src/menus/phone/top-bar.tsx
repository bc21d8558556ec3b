/*
 * Draws the header with the way home, the board button and the menu button. Both `look` and
 * `label` come from boardFacts, so the board button and the mark on the menu button agree.
 */
import { Menu } from 'lucide';
import { Icon } from '../../ui/icon';
import { Wordmark } from '../../ui/wordmark';
import { boardFacts, connectBoard } from './board';
import { openDrawer } from './drawer';
import { goToTab } from './tab-bar';

export function TopBar() {
  // `look` doubles as a CSS class; only 'off' puts the mark on the menu button.
  const { look, label } = boardFacts.value;
  return (
    <header class="p-top">
      <button type="button" aria-label="PLIX Games" onClick={() => goToTab('home')}>
        <Wordmark />
      </button>
      <button type="button" class={`p-board ${look}`} onClick={connectBoard}>
        <i />
        {label}
      </button>
      <button type="button" class="pl-round p-menu" aria-label="Menu" onClick={openDrawer}>
        <Icon of={Menu} />
        {look === 'off' && <i />}
      </button>
    </header>
  );
}
