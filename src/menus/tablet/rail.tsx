/*
 * Draws the navigation bar: the main items, the settings, the board's status and, at the end, the
 * player's level or the staff button. Nothing is kept here: edition, pub mode and the current
 * screen decide on each draw which items appear and which is lit. Taps on items go through `go`,
 * so an open Add players window plays its exit before the screen changes. `screen` may then settle
 * on another screen than the one asked for, and the highlight follows that result. Settings and
 * board status open through their own calls and leave the current screen alone.
 */
import {
  BadgePercent,
  House,
  type IconNode,
  LayoutGrid,
  Lock,
  LockOpen,
  Settings,
  Target,
  Trophy,
  UserRound,
} from 'lucide';
import { isHomeEdition } from '../../common/edition';
import { boardScreens } from '../../host/board-state';
import { FullScreenButton } from '../../host/chrome/full-screen';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { Wordmark } from '../../ui/wordmark';
import { playerLevel } from '../level';
import { boardStatus } from './board-status';
import { go, type Screen, screen, staffOpen } from './navigation';
import { LevelRing } from './parts';
import { shownPlayer } from './shown-player';
import { pubMode } from './venue/pub';

/**
 * The first screen is where a tap leads, and the type insists on at least one. The label doubles
 * as the key in the list, so no two items shown together may share it.
 */
interface Item {
  /** What it opens, and the other screens that it stands for. */
  screens: readonly [Screen, ...Screen[]];
  label: string;
  icon: IconNode;
  /** While another item is active. */
  badge?: string;
}

/**
 * Shown in each edition, in pub mode or not, and always ahead of the rest.
 */
const COMMON: Item[] = [
  { screens: ['home'], label: 'Home', icon: House },
  { screens: ['games'], label: 'Games', icon: LayoutGrid },
  { screens: ['match'], label: 'Match', icon: Target },
];
/**
 * Stays lit on `pair`, `setup` and `night` too, though a tap leads back to `league`.
 */
const LEAGUE: Item = { screens: ['league', 'pair', 'setup', 'night'], label: 'League', icon: Trophy, badge: '8PM' };
const OFFERS: Item = { screens: ['venue', 'book', 'ad'], label: 'Offers', icon: BadgePercent, badge: 'DEAL' };
const PROFILE: Item = { screens: ['profile'], label: 'Profile', icon: UserRound };

/**
 * Unlocking changes both the icon and the target. While locked it asks for `staff`; once
 * `staffOpen` is true it goes straight to `owner`. Either screen marks the button as current.
 */
const StaffButton = () => (
  <button
    type="button"
    class={classes('m-rail-staff', staffOpen.value && 'open')}
    aria-current={(screen.value === 'staff' || screen.value === 'owner') && 'page'}
    onClick={() => go(staffOpen.value ? 'owner' : 'staff')}
  >
    <Icon of={staffOpen.value ? LockOpen : Lock} />
    STAFF
  </button>
);

export function Rail() {
  const inPub = pubMode.value;
  // Outside the home edition League is added, and the last place is Offers in pub mode and Profile
  // otherwise. That makes five items there, and four in a home edition that is not in pub mode.
  const items = [...COMMON, ...(isHomeEdition() ? [] : [LEAGUE]), inPub ? OFFERS : PROFILE];
  // Gives -1 when no item stands for the screen, as on `staff`. The pill is then switched off, and
  // its position is held at 0 so that the style never gets a negative slot.
  const slot = items.findIndex(({ screens }) => screens.includes(screen.value));
  // Missing in pub mode, and where the host has published no settings. When present it takes a
  // slot of its own, so four items make `--slots` 5. It is not in `items`, as it opens a panel and
  // is never the current screen.
  const settings = !inPub && window.plixSettings;
  // `rail` is a list of lines that also serve as their own keys, so they have to differ from each
  // other.
  const { colour, rail } = boardStatus.value;
  return (
    <nav class={classes('m-rail', inPub && 'in-pub')} aria-label="Main">
      <Wordmark />
      <div class="m-rail-items" style={{ '--slots': items.length + (settings ? 1 : 0) }}>
        <i class={classes('m-rail-pill', slot < 0 && 'off')} style={{ '--slot': Math.max(slot, 0) }} />
        {items.map(({ screens, label, icon, badge }, index) => (
          <button key={label} type="button" aria-current={index === slot && 'page'} onClick={() => go(screens[0])}>
            <Icon of={icon} />
            {label}
            {badge && index !== slot && <small>{badge}</small>}
          </button>
        ))}
        {settings && (
          <button type="button" onClick={() => window.plixSettings?.open()}>
            <Icon of={Settings} />
            Settings
          </button>
        )}
      </div>
      <button type="button" class="m-rail-board" style={{ color: colour }} onClick={() => boardScreens.open()}>
        <i />
        {rail.map((line) => (
          <span key={line}>{line}</span>
        ))}
      </button>
      <FullScreenButton />
      {inPub ? (
        <StaffButton />
      ) : (
        <button
          type="button"
          class="m-rail-player"
          aria-label={`Your level: ${playerLevel(shownPlayer.value.profile?.stats).level}`}
          onClick={() => go('profile')}
        >
          <LevelRing />
        </button>
      )}
    </nav>
  );
}
