import './board.css';
import { noBoard } from '../host/board-state';
import { gameName } from '../host/game-table';
import { dartEnteredByHand } from '../host/pad/entry';
import { setManual } from '../host/pad/state';
import { plixCpuTurn } from '../host/seats';
import { gameKey, gameReset, inGame, onBreak } from '../host/session';
import { toast } from '../host/toast';
import { plixLog } from '../service/activity-log';
import { classes } from '../ui/classes';
import { BoardHealth, type Trouble, WATCH_MS } from './health';
import { askOnly, board } from './link';

const health = new BoardHealth(board, {
  watching: (everConnected) =>
    inGame() && !noBoard() && (everConnected || !askOnly()) && !plixCpuTurn() && !onBreak.value,
  mayPause: () => gameKey.value === 'practice',
  log(detail) {
    const cameUp = detail.kind && detail.kind !== 'ok';
    const link = { game: gameName(gameKey.value ?? ''), rtt: board.stats?.rtt, transport: board.stats?.transport };
    plixLog('board_health', cameUp ? { ...detail, ...link } : detail);
  },
  toast,
});

const ACTIONS = {
  Reconnect: () => health.reconnect(),
  'Use Tap score'() {
    health.dismiss('silent', 'lost');
    setManual(true);
  },
  Dismiss: () => health.dismiss('silent'),
};

const BANNERS: Record<Trouble, { text: string; failed?: boolean; buttons?: (keyof typeof ACTIONS)[] }> = {
  reconnecting: { text: 'Lost the board. Getting it back…' },
  lost: {
    text: 'Can’t reach the board. Check it’s switched on and on the same Wi-Fi as this device.',
    failed: true,
    buttons: ['Reconnect', 'Use Tap score'],
  },
  reclaiming: { text: 'Getting the board back…' },
  contended: {
    text: 'Something keeps taking the board. Close the board’s own app (Dart Counter) on its tablet and any other device running Plix, then unplug the board for 10 seconds.',
    failed: true,
    buttons: ['Reconnect', 'Use Tap score'],
  },
  silent: {
    text: 'Darts aren’t coming from the board. Another app (Dart Counter, or Plix on another device) may be holding it: close it there, or unplug the board for 10 seconds.',
    buttons: ['Reconnect', 'Dismiss'],
  },
};

export function HealthBanner() {
  const shown = health.banner.value;
  if (!shown) return null;
  const { text, failed, buttons } = BANNERS[shown.kind];
  return (
    <div id="ghealth" class={classes('g-strip', failed && 'failed')} role="alert">
      <i class="board-dot" />
      <p>{shown.asked ? 'Reconnecting to the board…' : text}</p>
      {buttons?.map((label, index) => (
        <button key={label} type="button" class={classes('pl-btn', index > 0 && 'ghost')} onClick={ACTIONS[label]}>
          {label}
        </button>
      ))}
    </div>
  );
}

export function startWatchdog(): void {
  gameReset.on((why) => health.gameReset(why === 'start'));
  board.thrown.on(() => health.boardDart());
  dartEnteredByHand.on(() => health.handDart());
  setInterval(() => health.tick(), WATCH_MS);
}
