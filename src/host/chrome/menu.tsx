/*
 * Puts up the in-game menu: a button opens a sheet whose rows come from `menuGroups`. Both share
 * the `menuOpen` signal, so the button and the sheet can sit in different places of the page.
 * Tapping a row goes through `choose`, which decides whether the sheet stays.
 */
import { signal } from '@preact/signals';
import { Menu } from 'lucide';
import { useReducer } from 'preact/hooks';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { coversGame } from '../covers';
import { gameReset, running } from '../session';
import { Layer } from './layer';
import { type MenuRow, menuGroups } from './menu-rows';
import { noteWhoIsUp } from './next-player';

const menuOpen = coversGame(signal(false));
function openMenu(): void {
  // Has to come first: it reads whose turn the screen shows, which the open menu hides.
  noteWhoIsUp();
  menuOpen.value = true;
}
const closeMenu = (): void => void (menuOpen.value = false);
gameReset.on((why) => why !== 'start' && closeMenu());

export const MenuButton = ({ id }: { id: string }) => (
  <button type="button" id={id} aria-label="Menu" onClick={openMenu}>
    <Icon of={Menu} />
  </button>
);

export function MenuSheet() {
  // Some switches live in storage, which tells nobody of a change.
  const [, redraw] = useReducer<number, void>((count) => count + 1, 0);
  // Returns only after the hook above, since hooks must run in the same order on each render.
  if (!menuOpen.value) return null;

  const choose = ({ on, press }: MenuRow) => {
    // A switch that is off has `on` false, not undefined, so it keeps the sheet open.
    if (on === undefined) closeMenu();
    press();
    redraw();
  };
  const title = running.value?.title || 'Game';
  return (
    <Layer id="ch-sheet" label={title} close={closeMenu}>
      <h2>{title}</h2>
      {menuGroups().map((rows, group) => (
        <div key={group} class="ch-group">
          {rows.map((row) => (
            <button
              key={row.code}
              type="button"
              class={classes('ch-row', row.code === 'quit' && 'red')}
              aria-pressed={row.on}
              onClick={() => choose(row)}
            >
              <Icon of={row.icon} />
              <span>{row.label}</span>
              {row.on !== undefined && <i class="ch-switch" />}
            </button>
          ))}
        </div>
      ))}
    </Layer>
  );
}
