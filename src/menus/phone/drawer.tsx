// The panel behind the menu button.
import { signal } from '@preact/signals';
import { CircleDot, CircleHelp, Crosshair, Hand, type IconNode, LogOut, Settings, Trophy, X } from 'lucide';
import { useRef } from 'preact/hooks';
import { calibrateBoard } from '../../board/calibrate';
import { hasService } from '../../common/api';
import { initials } from '../../common/names';
import { readSkill } from '../../common/practice-store';
import { Timer } from '../../common/time';
import { boardConnected } from '../../host/board-state';
import { account, signInNotice } from '../../service/account';
import { me } from '../../service/profile';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { Wordmark } from '../../ui/wordmark';
import { playerLevel } from '../level';
import { boardFacts, byHand } from './board';
import { enter, go } from './navigation';
import { signOut, toSignUp } from './sign-in/flow';

/**
 * How long a closing drawer stays rendered after it has been told to go. The exit styling under
 * the "closing" class has to fit into this time, because the elements are removed when it ends.
 */
const EXIT_MS = 280;
const CLOSING_DRAG_PX = 80;
const VERSION_LENGTH = 13;

/**
 * "closing" still renders the whole drawer, with an extra class, so that it can be seen leaving.
 * Only "closed" takes it out of the page.
 */
const state = signal<'closed' | 'open' | 'closing'>('closed');
const exit = new Timer();

export function openDrawer(): void {
  // A drawer opened again within EXIT_MS of closing still has its exit pending. Left running, that
  // would set the state to "closed" under the open panel.
  exit.cancel();
  state.value = 'open';
}

/**
 * Shared by the veil, the close button and a long enough drag. It only marks the drawer; the timer
 * takes it away afterwards.
 */
function close(): void {
  state.value = 'closing';
  exit.start(EXIT_MS, () => (state.value = 'closed'));
}

/** Leaves at once, for wherever `action` leads. */
const leaveFor = (action: () => void) => (): void => {
  // An entry can still be pressed while the panel is on its way out, so the pending exit is
  // dropped before the state jumps straight to "closed".
  exit.cancel();
  state.value = 'closed';
  action();
};

/** The panel follows a finger to the right, and closes when it is let go far enough. */
function useDrag() {
  const panel = useRef<HTMLElement>(null);
  // Where the finger came down, in px from the left. It is a ref, not state, because a change to
  // it needs no redraw.
  const start = useRef<number | null>(null);
  // At the end of a touch the lifted finger is no longer in `touches`, only in `changedTouches`,
  // hence the fallback. From 200 to 300 gives 100; a move to the left gives 0, so the panel can't
  // be pulled the other way.
  const dragged = ({ touches, changedTouches }: TouchEvent): number =>
    Math.max(0, ((touches[0] ?? changedTouches[0])?.clientX ?? 0) - (start.current ?? 0));
  // Writes to the element directly, so that following a finger doesn't render the panel on each
  // event. Null means that no drag is going on; 0 still counts as one and keeps the class.
  function move(by: number | null): void {
    panel.current?.classList.toggle('dragged', by !== null);
    panel.current?.style.setProperty('--dragged', `${by ?? 0}px`);
  }
  function end(event: TouchEvent): void {
    const by = dragged(event);
    move(null);
    // The distance must exceed the limit: 81 px closes, 80 px lets the panel return to its place.
    if (by > CLOSING_DRAG_PX) close();
  }
  return {
    ref: panel,
    onTouchStart: ({ touches }: TouchEvent) => (start.current = touches[0]?.clientX ?? 0),
    onTouchMove: (event: TouchEvent) => move(dragged(event)),
    onTouchEnd: end,
    // A touch that the system takes over puts the panel back and never closes it, however far it
    // had come.
    onTouchCancel: () => move(null),
  };
}

interface Entry {
  icon: IconNode;
  /**
   * Also the key of the entry's button, so it must be unique within its section.
   */
  title: string;
  value?: string;
  look?: string;
  /**
   * Runs through `leaveFor`, so the drawer is already closed when it is called.
   */
  press(): void;
}

/**
 * `false` is allowed among the entries so that a caller can write `condition && {…}`; such an
 * entry draws nothing.
 */
const Entries = ({ title, entries }: { title: string; entries: (Entry | false)[] }) => (
  <section>
    <h2 class="q-label">{title}</h2>
    {entries.map(
      (entry) =>
        entry && (
          <button key={entry.title} type="button" class={entry.look} onClick={leaveFor(entry.press)}>
            <Icon of={entry.icon} />
            <b>{entry.title}</b>
            {entry.value && <small>{entry.value}</small>}
          </button>
        ),
    )}
  </section>
);

function Player() {
  const player = account.value?.player;
  // Without a player or a service there is nothing to sign up to, so the guest gets plain text
  // instead of a button.
  if (!player && !hasService())
    return (
      <p class="p-drawer-player">
        <span class="p-badge">G</span>
        <span>
          <b>Playing as a guest</b>
        </span>
      </p>
    );
  return (
    <button type="button" class="p-drawer-player" onClick={leaveFor(player ? () => go('profile') : toSignUp)}>
      <span class={classes('p-badge', player && 'own')}>{player ? initials(player.name) : 'G'}</span>
      <span>
        <b>{player?.name ?? 'Playing as a guest'}</b>
        <small>
          {signInNotice.value ??
            (player ? `Level ${playerLevel(me.value?.stats).level}` : 'Sign up free to save your stats')}
        </small>
      </span>
    </button>
  );
}

/**
 * Mounted anew whenever the drawer opens from "closed", so the practice level is read again then.
 */
function Panel() {
  const drag = useDrag();
  const { look, label } = boardFacts.value;
  const skill = readSkill();
  return (
    <section class="p-drawer-panel" role="dialog" aria-modal="true" aria-label="Menu" {...drag}>
      <header>
        <Wordmark />
        <button type="button" class="pl-round" aria-label="Close" data-close onClick={close}>
          <Icon of={X} />
        </button>
      </header>
      <Player />
      <Entries
        title="BOARD & SCORING"
        entries={[
          { icon: CircleDot, title: 'Board & scoring', value: label, look, press: () => enter('boardset') },
          boardConnected.value && { icon: Crosshair, title: 'Calibrate board', press: () => void calibrateBoard(true) },
          {
            icon: Hand,
            title: 'Scoring mode',
            value: byHand() ? 'By hand' : 'Board scores',
            press: () => enter('boardset'),
          },
        ]}
      />
      <Entries
        title="YOUR ACCOUNT"
        entries={[
          {
            icon: Trophy,
            title: 'Practice & Level Test',
            value: skill ? `Lv ${skill.level}` : undefined,
            // A tab is reached with `go`, which clears the way back. The screens reached with
            // `enter` lead back to the one under the drawer.
            press: () => go('practice'),
          },
        ]}
      />
      <Entries
        title="APP"
        entries={[
          { icon: Settings, title: 'Settings', press: () => enter('settings') },
          { icon: CircleHelp, title: 'Help & support', press: () => enter('help') },
          account.value !== null && { icon: LogOut, title: 'Sign out', look: 'danger', press: signOut },
        ]}
      />
      <footer>PLIX GAMES {window.PLIX_VERSION?.slice(0, VERSION_LENGTH)} · DARTS FOR EVERYONE</footer>
    </section>
  );
}

export function Drawer() {
  if (state.value === 'closed') return null;
  return (
    <div class={classes('p-drawer', state.value === 'closing' && 'closing')}>
      <div class="p-drawer-veil" onClick={close} />
      <Panel />
    </div>
  );
}
