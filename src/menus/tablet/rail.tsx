import { House, type IconNode, LayoutGrid, Settings, Target, UserRound } from 'lucide';
import { boardScreens } from '../../host/board-state';
import { FullScreenButton } from '../../host/chrome/full-screen';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { Wordmark } from '../../ui/wordmark';
import { boardStatus } from './board-status';
import { go, type Screen, screen } from './navigation';
import { LevelRing } from './parts';

const ITEMS: readonly (readonly [Screen, string, IconNode])[] = [
  ['home', 'Home', House],
  ['games', 'Games', LayoutGrid],
  ['match', 'Match', Target],
  ['profile', 'Profile', UserRound],
];

export function Rail() {
  const slot = ITEMS.findIndex(([name]) => name === screen.value);
  const { colour, rail } = boardStatus.value;
  return (
    <nav class="m-rail" aria-label="Main">
      <Wordmark />
      <div class="m-rail-items" style={{ '--slots': ITEMS.length + (window.plixSettings ? 1 : 0) }}>
        <i class={classes('m-rail-pill', slot < 0 && 'off')} style={{ '--slot': Math.max(slot, 0) }} />
        {ITEMS.map(([name, label, icon]) => (
          <button key={name} type="button" aria-current={name === screen.value && 'page'} onClick={() => go(name)}>
            <Icon of={icon} />
            {label}
          </button>
        ))}
        {window.plixSettings && (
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
      <button type="button" class="m-rail-player" aria-label="Your level" onClick={() => go('profile')}>
        <LevelRing />
      </button>
    </nav>
  );
}
