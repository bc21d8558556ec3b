/*
 * Shows the state of the board link and lets the player search, type an address, re-calibrate,
 * disconnect or play by hand. The state lives in module signals, not in the component, so a search
 * outlasts a closed panel. Two effects follow the link: one clears old complaints once it is up,
 * the other offers help when connecting takes too long.
 */
import { computed, effect, signal } from '@preact/signals';
import { Timer } from '../../common/time';
import { boardConnected, boardName, boardState, noBoard } from '../../host/board-state';
import { toast } from '../../host/toast';
import { calibrateBoard, cameraReport } from '../calibrate';
import { board, linkBoard, searchBoard, setNoBoard } from '../link';
import { AddressRow, Button, CONNECT_PATIENCE_MS, Link, NotFoundHelp } from './parts';
import { goTo, panel } from './state';

const CLOSE_AFTER_MS = 1400;

/**
 * Also serves as a mark: while `message` holds this text, a calibration started here is under way.
 */
const RECALIBRATING = 'Re-calibrating…';

const message = signal('');
/** Kept while the panel looks for the board, so that a slip can be put right. */
const typed = signal('');
const searching = signal(false);
const closing = new Timer();

/**
 * Cancels a close still pending from an earlier success, which would shut the panel just opened.
 */
export function showPanel(notFound: boolean): void {
  closing.cancel();
  message.value = '';
  panel.value = { notFound };
}

function close(): void {
  panel.value = null;
}

/**
 * Does nothing to a closed panel, so a search that ends late can't open it again. `peek` keeps the
 * effect that calls this from subscribing to `panel`.
 */
function markNotFound(notFound: boolean): void {
  if (panel.peek()) panel.value = { notFound };
}

effect(() => {
  if (!boardConnected.value) return;
  markNotFound(false);
  // It may say that the board can't be reached. A calibration goes on through a short break of the link.
  if (message.peek() !== RECALIBRATING) message.value = '';
});

/**
 * Being a computed yes or no, it changes only when waiting begins or ends. Moves between other
 * link states don't restart the patience timer.
 */
const waiting = computed(
  () =>
    !!panel.value && !panel.value.notFound && !searching.value && !boardConnected.value && boardState.value !== 'idle',
);
const patience = new Timer();

// A board that has moved to another address is never met by the link, which keeps to the old one.
effect(() => {
  // Closing the panel, starting a search or connecting stops the timer.
  if (waiting.value) patience.start(CONNECT_PATIENCE_MS, () => markNotFound(true));
  else patience.cancel();
});

/**
 * The toast carries the news while the panel stays for 1.4 s more.
 */
function succeed(text: string): void {
  message.value = '';
  toast(text);
  closing.start(CLOSE_AFTER_MS, close);
}

async function search(): Promise<void> {
  // Searching means the player wants a board again, so hand scoring is switched off first.
  setNoBoard(false);
  markNotFound(false);
  searching.value = true;
  message.value = `Looking for your ${boardName()} on the Wi-Fi…`;
  const found = await searchBoard((percent) => (message.value = `Searching… ${percent}%`));
  searching.value = false;
  message.value = '';
  // The player may have chosen to play by hand during the search; the board found is then left
  // unlinked.
  if (noBoard()) return;
  if (!found) return markNotFound(true);
  // Only begins the link: the toast speaks of a board found, not connected.
  linkBoard(found);
  succeed(`${boardName()} found`);
}

async function connectTyped(address: string): Promise<void> {
  setNoBoard(false);
  markNotFound(false);
  message.value = `Connecting to ${address}…`;
  // Stores the address as well, before it is known to answer.
  linkBoard(address);
  if (await board.waitConnected(CONNECT_PATIENCE_MS)) return succeed(`${boardName()} connected`);
  // Stays up beside the help, and `typed` still holds the address for correcting.
  message.value = `Couldn’t reach ${address}. Check it’s right and on the same Wi-Fi.`;
  markNotFound(true);
}

function playByHand(): void {
  // Also disconnects the board, through `stopLooking`.
  setNoBoard(true);
  close();
  toast('Tap to score · no board');
}

async function recalibrate(): Promise<void> {
  message.value = RECALIBRATING;
  const result = await cameraReport(() => calibrateBoard(true));
  // If anything else has written a message in the meantime, the result is dropped so as not to
  // cover it.
  if (message.value === RECALIBRATING) message.value = result;
}

function disconnect(): void {
  // The scoring mode isn't changed, so the panel goes on to offer a search.
  board.disconnect();
  message.value = '';
  toast('Disconnected');
}

function changeScorer(): void {
  close();
  goTo('choose', 'choose');
}

/** The not-found help outranks "connecting": a link keeps retrying a dead address for ever. */
function statusOf(notFound: boolean): { tone: string; line: string; sub: string; action?: string } {
  const name = boardName();
  const action = `Find my ${name}`;
  // The order of these cases matters, as several can hold at once. Only the connected and the
  // looking states have no action, and so no search button.
  if (boardConnected.value)
    return { tone: 'green', line: `${name} connected`, sub: 'Calibrated and scoring your darts' };
  if (notFound) {
    const sub = `Make sure your ${name} is switched on and on the same Wi-Fi.`;
    return { tone: 'red', line: 'Couldn’t find it', sub, action: 'Search again' };
  }
  if (boardState.value !== 'idle')
    return { tone: 'amber', line: `Looking for your ${name}…`, sub: 'This takes a few seconds' };
  // Reached only when the link is idle, so hand scoring never hides a connection in progress.
  if (noBoard())
    return { tone: 'blue', line: 'No board', sub: 'You’re tapping scores in. Connect a board any time.', action };
  return { tone: 'red', line: 'Not connected', sub: '', action };
}

export function Panel() {
  if (!panel.value) return null;
  const connected = boardConnected.value;
  // A connected board overrules a flag that hasn't been cleared yet.
  const notFound = panel.value.notFound && !connected;
  const { tone, line, sub, action } = statusOf(notFound);
  // Comparing the two targets lets a click on the backdrop close the panel, while clicks inside
  // the dialog don't.
  return (
    <div id="qconn" onClick={({ target, currentTarget }) => target === currentTarget && close()}>
      <section role="dialog" aria-modal="true" aria-label={boardName()}>
        <header>
          <h1>{boardName()}</h1>
          <button type="button" class="pl-round bs-round" aria-label="Close" data-close onClick={close}>
            ×
          </button>
        </header>
        <div class="bs-status" style={{ '--tone': `var(--pl-${tone})` }}>
          <i class="board-dot" />
          <p>
            <b>{line}</b>
            {sub}
          </p>
        </div>
        {searching.value ? <Button label="Searching…" /> : action && <Button label={action} onClick={search} />}
        <p class="bs-message" role="status" hidden={!message.value}>
          {message.value}
        </p>
        {connected && (
          <>
            <div class="bs-actions">
              <Button label="Re-calibrate" onClick={recalibrate} />
              <Button ghost label="Disconnect" onClick={disconnect} />
            </div>
            <Link label="Change auto scorer" onClick={changeScorer} />
          </>
        )}
        <Link
          label={noBoard() ? '✓ Playing without a board (tap to score)' : 'Play without a board (tap to score)'}
          onClick={playByHand}
        />
        {notFound && (
          <>
            <NotFoundHelp />
            <AddressRow
              typed={typed}
              example="192.168.3.42"
              connect={connectTyped}
              complain={(text) => (message.value = text)}
            />
          </>
        )}
        {!connected && !notFound && (
          <p class="bs-tip">Make sure your auto scorer is switched on and on the same Wi-Fi as this tablet.</p>
        )}
      </section>
    </div>
  );
}
