/*
 * Draws the row of tabs and moves between them. A press goes through goToTab, which shuts `ziro`
 * before it changes the screen, and the shared `screen` signal then decides which tab is lit.
 */
import { Crosshair, House, type IconNode, LayoutGrid, UserRound } from 'lucide';
import { tick } from '../../native/haptics';
import { Icon } from '../../ui/icon';
import { go, screen, TABS, type Tab, tabOf } from './navigation';
import { ziro } from './ziro';

const LOOKS: Record<Tab, [label: string, icon: IconNode]> = {
  home: ['Home', House],
  games: ['Games', LayoutGrid],
  practice: ['Practice', Crosshair],
  profile: ['You', UserRound],
};

export function goToTab(tab: Tab): void {
  const from = TABS.indexOf(screen.value as Tab);
  // Must be read before closeNow(), after which isOpen() could no longer tell. Pressing the
  // current tab with `ziro` open shuts it and goes nowhere.
  const onlyCloses = ziro.isOpen() && tab === screen.value;
  ziro.closeNow();
  if (onlyCloses) return;
  // The direction of travel: slot 0 to slot 2 gives 1, back gives -1. From a screen that is no
  // tab, indexOf gives -1 and the move counts as 0, without a tick.
  const moved = from < 0 ? 0 : Math.sign(TABS.indexOf(tab) - from);
  if (moved) tick();
  go(tab, [], moved);
}

export function TabBar() {
  const lit = tabOf(screen.value);
  return (
    <nav class="p-tabs" aria-label="Main">
      <i class="p-pill" style={{ '--slot': lit ? TABS.indexOf(lit) : 0 }} />
      {TABS.map((tab) => {
        const [label, icon] = LOOKS[tab];
        return (
          <button key={tab} type="button" aria-current={tab === lit && 'page'} onClick={() => goToTab(tab)}>
            <Icon of={icon} />
            {label}
          </button>
        );
      })}
    </nav>
  );
}
