/*
 * Watches the board's connection during a game and tells the player when something is wrong. One
 * BoardHealth gets the game's state through callbacks, and darts, resets and clock ticks through
 * startWatchdog. It answers through its banner signal, from which HealthNotice draws a short
 * notice and HealthPanel the longer help. The panel needs helpOpen as well, which the notice's
 * Help button sets.
 */
import './board.css';
import { signal } from '@preact/signals';
import { Unplug } from 'lucide';
import { noBoard } from '../host/board-state';
import { cameraScores } from '../host/camera-state';
import { Layer } from '../host/chrome/layer';
import { coversGame } from '../host/covers';
import { isFilling } from '../host/fill-visit';
import { askGame } from '../host/frame';
import { gameName } from '../host/game-table';
import { Notice } from '../host/notice';
import { dartEnteredByHand } from '../host/pad/entry';
import { setManual } from '../host/pad/state';
import { plixCpuTurn } from '../host/seats';
import { gameKey, gameReset, inGame, onBreak } from '../host/session';
import { toast } from '../host/toast';
import { plixLog } from '../service/activity-log';
import { classes } from '../ui/classes';
import { BoardHealth, type Trouble as TroubleKind, WATCH_MS } from './health';
import { askOnly, board, searchAndLink } from './link';

const health = new BoardHealth(board, {
  // The board is watched only in a running game that expects darts from it: not while the camera
  // scores, a computer player throws or there is a break. Under askOnly it must also have been
  // connected before.
  watching: (everConnected) =>
    inGame() && !noBoard() && !cameraScores.value && (everConnected || !askOnly()) && !plixCpuTurn() && !onBreak.value,
  // Outside practice the game itself must answer null for plixTurn. A game without that method
  // gives undefined, which doesn't count.
  mayPause: () => gameKey.value === 'practice' || askGame((game) => game.plixTurn?.() === null) === true,
  search: searchAndLink,
  log(detail) {
    // Only a report of trouble carries the game and the link's figures; an 'ok', or a detail
    // without a kind, is logged as it is.
    const cameUp = detail.kind && detail.kind !== 'ok';
    const link = { game: gameName(gameKey.value ?? ''), rtt: board.stats?.rtt, transport: board.stats?.transport };
    plixLog('board_health', cameUp ? { ...detail, ...link } : detail);
  },
  toast,
});

const helpOpen = coversGame(signal(false));
const closeHelp = (): void => void (helpOpen.value = false);

/**
 * The keys are also the labels on the buttons. Trouble.buttons is typed by them, so renaming one
 * here makes the compiler point out the entries below.
 */
const ACTIONS = {
  Reconnect: () => health.reconnect(),
  'Use Tap score'() {
    health.dismiss('silent', 'lost');
    setManual(true);
  },
  Dismiss: () => health.dismiss('silent'),
};

interface Trouble {
  title: string;
  /**
   * Without it the notice has no Help button and the panel stays away, as with 'reconnecting'.
   */
  help?: string;
  failed?: boolean;
  buttons?: (keyof typeof ACTIONS)[];
}

/**
 * The Record type demands an entry for every kind of trouble that BoardHealth can report.
 */
const TROUBLES: Record<TroubleKind, Trouble> = {
  reconnecting: { title: 'Lost the board. Getting it back…' },
  lost: {
    title: 'Can’t reach the board',
    help: 'Check it’s switched on and on the same Wi-Fi as this device.',
    failed: true,
    buttons: ['Reconnect', 'Use Tap score'],
  },
  reclaiming: { title: 'Getting the board back…' },
  contended: {
    title: 'Something keeps taking the board',
    help: 'Close the board’s own app (Dart Counter) on its tablet and any other device running Plix, then unplug the board for 10 seconds.',
    failed: true,
    buttons: ['Reconnect', 'Use Tap score'],
  },
  silent: {
    title: 'Darts aren’t coming from the board',
    help: 'Another app (Dart Counter, or Plix on another device) may be holding it: close it there, or unplug the board for 10 seconds.',
    buttons: ['Reconnect', 'Dismiss'],
  },
};

export function HealthNotice() {
  const shown = health.banner.value;
  if (!shown) return null;
  // For a reconnect that was asked for, the notice replaces this title but keeps the look and the
  // help of the kind.
  const { title, help, failed } = TROUBLES[shown.kind];
  return (
    <Notice
      id="ghealth"
      icon={Unplug}
      look={failed ? 'failed' : 'warning'}
      title={shown.asked ? 'Reconnecting to the board…' : title}
      button={help ? { label: 'Help', press: () => (helpOpen.value = true) } : undefined}
    />
  );
}

/** What to do about the trouble, for whoever asks. */
export function HealthPanel() {
  const shown = health.banner.value;
  const { title, help, buttons } = shown ? TROUBLES[shown.kind] : {};
  // A change from 'lost' to 'reconnecting' hides the panel but leaves helpOpen set, so it returns
  // if 'lost' does.
  if (!helpOpen.value || !title || !help) return null;
  const choose = (label: keyof typeof ACTIONS) => {
    closeHelp();
    ACTIONS[label]();
  };
  return (
    <Layer id="ghealth-help" label={title} close={closeHelp}>
      <h2 class="centred">{title}</h2>
      <p class="ch-text centred">{help}</p>
      <div class="ch-answers">
        {buttons?.map((label, index) => (
          <button
            key={label}
            type="button"
            class={classes('pl-btn', index > 0 && 'ghost')}
            onClick={() => choose(label)}
          >
            {label}
          </button>
        ))}
      </div>
    </Layer>
  );
}

/**
 * To be called once: the listeners and the interval are never taken down, so a second call would
 * report each dart twice.
 */
export function startWatchdog(): void {
  gameReset.on((why) => {
    health.gameReset(why === 'start');
    closeHelp();
  });
  // Trouble that has passed leaves no open question behind.
  health.banner.subscribe((shown) => shown || closeHelp());
  board.thrown.on(() => health.boardDart());
  // Darts entered while a visit is being filled up don't count as entered by hand.
  dartEnteredByHand.on(() => isFilling() || health.handDart());
  setInterval(() => health.tick(), WATCH_MS);
}
