// A page of its own, beside the app: the page games, a board, and its darts in whichever game is open.
import '../host/host.css';
import '../board/setup/setup.css';
import './launcher.css';
import { computed, signal } from '@preact/signals';
import { Settings } from 'lucide';
import { calibrateBoard } from '../board/calibrate';
import { board, linkBoard, searchBoard, storedAddress } from '../board/link';
import { AddressRow, Button } from '../board/setup/parts';
import { Timer } from '../common/time';
import type { BoardState } from '../contract/dart';
import { postToGame, setFrame } from '../host/frame';
import { FILE, gameName, listedIn } from '../host/game-table';
import { Panel } from '../host/panel';
import { Toast, toast } from '../host/toast';
import { Icon } from '../ui/icon';
import { mount } from '../ui/mount';
import { PlixBackend } from './backend';

const STATUS: Record<BoardState, string> = {
  idle: 'No board',
  connecting: 'Connecting…',
  connected: 'Board ready',
  disconnected: 'Reconnecting…',
};
/**
 * The numbers under which the cameras report themselves; the panel waits for all four.
 */
const CAMERAS = [1, 2, 3, 4];
const CAMERA_PATIENCE_MS = 7000;

/**
 * A copy of the link's state that the components can follow; only follow writes it.
 */
const status = signal<BoardState>('idle');
/**
 * The key of the open game, or null while the menu shows.
 */
const game = signal<string | null>(null);
const settingsOpen = signal(false);
const searching = signal(false);
/** What the search for the board has to say. */
const news = signal('');
const address = signal('');
/** The cameras that see the board since it was found, and whether the rest have had their time. */
const found = signal<{ ready: number[]; waited: boolean } | null>(null);
const patience = new Timer();
/**
 * Whether the panel for a found board has been shown for this connection, so that it does not pop
 * up again for the same one.
 */
let greeted = false;

const connected = computed(() => status.value === 'connected');
/**
 * A search runs before there is any link, so an idle status is shown as connecting meanwhile. Any
 * other state of the link is shown as it is.
 */
const shownStatus = computed(() => (searching.value && status.value === 'idle' ? 'connecting' : status.value));

/**
 * Runs on each change of the link. On the first connected state it opens the panel, gives the
 * cameras their time and calibrates.
 */
function follow(state: BoardState): void {
  status.value = state;
  // The settings panel prefers news to the status, so old search text would hide that the board is
  // connected.
  if (state === 'connected') news.value = '';
  // Going through "connecting" keeps the mark, while "idle" and "disconnected" clear it, so a
  // board that was really lost is greeted again.
  if (state !== 'connected') greeted = state === 'connecting' && greeted;
  if (state !== 'connected' || greeted) return;
  greeted = true;
  found.value = { ready: [], waited: false };
  patience.start(CAMERA_PATIENCE_MS, () => {
    // The player may have closed the panel by now, and setting a value would open it again.
    if (found.value) found.value = { ...found.value, waited: true };
  });
  // Comes after found is set, because camera reports are dropped while it is null.
  board.calibrate();
}

function open(key: string): void {
  const file = FILE.get(key);
  // A game without a file is only announced, and the menu stays as it is.
  if (!file) {
    toast('Coming soon');
    return;
  }
  game.value = key;
  setFrame(encodeURI(file));
  // With no board connected the game still opens, just without telling a board.
  if (board.connected) board.startGame();
}

function backToMenu(): void {
  game.value = null;
  setFrame(null);
}

/**
 * Scans for a board and links the first result. The button and the start of the page both come
 * here, so a second call during a scan returns at once.
 */
async function search(): Promise<void> {
  if (searching.value) return;
  searching.value = true;
  news.value = 'Scanning your Wi-Fi for the board…';
  // The callback rewrites the news as the scan goes on, which the open settings panel shows live.
  const ip = await searchBoard((percent, subnet) => (news.value = `Scanning ${subnet}x — ${percent}%`));
  searching.value = false;
  if (!ip) {
    news.value = 'No board found. Check it’s switched on and on the same Wi-Fi, or enter the IP below.';
    return;
  }
  news.value = `✓ Found your board at ${ip}`;
  // Fills the address field too, so the player sees what was found.
  address.value = ip;
  linkBoard(ip);
  toast('Board found — connecting');
}

function connect(ip: string): void {
  // Clears the outcome of an earlier search, so the panel shows the state of this link instead.
  news.value = '';
  linkBoard(ip);
  toast(`Connecting to ${ip}`);
}

function disconnect(): void {
  board.disconnect();
  toast('Disconnected');
}

function calibrate(): void {
  toast('Calibrating…');
  void calibrateBoard();
}

function openSettings(): void {
  // Prefers the address of the current link, then the stored one, then an empty field.
  address.value = board.ip || (storedAddress() ?? '');
  // The progress of a running search is kept, but the result of a finished one is not shown again.
  if (!searching.value) news.value = '';
  settingsOpen.value = true;
}

/**
 * Stays mounted and is merely hidden while a game is open.
 */
const Menu = () => (
  <main class="l-menu" hidden={game.value !== null}>
    {listedIn('launcher').map(({ key, title, players, card }) => (
      <button key={key} type="button" onClick={() => open(key)}>
        <img src={card} alt="" />
        <small>{players.toUpperCase()}</small>
        <b>{title}</b>
      </button>
    ))}
  </main>
);

/**
 * Shown from the first connection until closed. Its text changes once all cameras are ready or
 * their time is up.
 */
function BoardFound() {
  if (!found.value) return null;
  const { ready, waited } = found.value;
  const all = CAMERAS.every((camera) => ready.includes(camera));
  // With cameras 1, 2 and 4 ready after 7 seconds, this is true while all is false, so the player
  // may go on but is told that one is missing.
  const over = all || waited;
  const result = all
    ? 'Your Doza is connected and calibrated.'
    : 'Your Doza is connected, but not every camera has answered. Calibrate again if a dart scores wrong.';
  return (
    <Panel id="l-found" title={over ? 'Ready to play!' : 'Board found'} close={() => (found.value = null)}>
      <p>{over ? result : 'Calibrating your Doza… Checking the four cameras…'}</p>
      <p class="l-cameras">
        {CAMERAS.map((camera) => (
          <span key={camera} class={ready.includes(camera) ? 'on' : ''}>
            CAM {camera}
          </span>
        ))}
      </p>
      {all && <p>Ring light on · board clear · throw away</p>}
      {over && <Button label="Let’s play" onClick={() => (found.value = null)} />}
    </Panel>
  );
}

/**
 * Used both as the hint beside the field and in the complaint about a bad address.
 */
const EXAMPLE = '192.168.1.236';

/**
 * Yields false while closed, which renders nothing. Calibrate and Disconnect appear only with a
 * connected board.
 */
const BoardSettings = () =>
  settingsOpen.value && (
    <Panel id="l-settings" title="Board" close={() => (settingsOpen.value = false)}>
      <p role="status">{news.value || (connected.value ? `Connected to ${board.ip}` : STATUS[status.value])}</p>
      <AddressRow
        example={EXAMPLE}
        typed={address}
        connect={connect}
        complain={() => toast(`Enter a valid IP like ${EXAMPLE}`)}
      />
      <Button label={searching.value ? 'Searching…' : 'Search'} onClick={search} />
      {connected.value && <Button ghost label="Calibrate" onClick={calibrate} />}
      {connected.value && <Button ghost label="Disconnect" onClick={disconnect} />}
    </Panel>
  );

/**
 * The menu and the game slot are both in the page at all times, and game decides which of them is
 * hidden.
 */
const Launcher = () => (
  <div class="l-page">
    <header>
      {game.value && (
        <button type="button" class="pl-btn ghost" onClick={backToMenu}>
          Back
        </button>
      )}
      <h1>{game.value ? gameName(game.value) : 'Plix Games'}</h1>
      <span class={shownStatus.value}>{STATUS[shownStatus.value]}</span>
      {game.value && connected.value && (
        <button type="button" class="pl-btn ghost" onClick={() => void calibrateBoard(true)}>
          Calibrate
        </button>
      )}
      <button type="button" class="pl-round" aria-label="Board" onClick={openSettings}>
        <Icon of={Settings} />
      </button>
    </header>
    <Menu />
    <div id="gslot" hidden={game.value === null} />
    <BoardFound />
    <BoardSettings />
    <Toast />
  </div>
);

// Makes the client a global, for scripts that do not import it.
Object.assign(window, { PlixBackend });
// The handlers are set before the link is made below, or its first states could be missed.
board.status.on(follow);
board.thrown.on((dart) => postToGame({ type: 'dart', dart }));
board.camera.on((camera, ready) => {
  // A new object is needed, as a signal does not notice a change inside its value. A camera that
  // reports twice is listed twice, which does not matter to includes().
  if (ready && found.value) found.value = { ...found.value, ready: [...found.value.ready, camera] };
});
mount(<Launcher />);

/**
 * A board from an earlier visit is linked straight away; the network is scanned only when none is
 * stored.
 */
const known = storedAddress();
if (known) linkBoard(known);
else void search();
