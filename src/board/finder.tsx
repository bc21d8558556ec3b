// What happens about the board when the app opens.
import { isHomeEdition } from '../common/edition';
import { storage } from '../common/storage';
import { sleep } from '../common/time';
import { boardMode, boardSetupOpen, noBoard } from '../host/board-state';
import { inGame } from '../host/session';
import { toast } from '../host/toast';
import { isNative } from '../native/platform';
import { servedNetwork } from './discovery';
import { askOnly, board, finderText, linkBoard, searchBoard, storedAddress } from './link';
import { openConn, openWizard } from './screens';

const LOOKING = 'Looking for your board…';
const CONNECT_MS = 9000;
const SEARCH_MS = 20_000;
const PROMPT_CHECK_MS = 1000;
const FIRST_ASK_CHECK_MS = 800;

async function connectOrSearch(address: string | null): Promise<void> {
  if (address) {
    linkBoard(address);
    if (await board.waitConnected(CONNECT_MS)) return;
  }
  const found = await searchBoard((percent) => {
    if (finderText.value && !board.connected) finderText.value = `${LOOKING} ${percent}%`;
  }, SEARCH_MS);
  if (board.connected || !found || noBoard()) return;
  linkBoard(found);
  await board.waitConnected(CONNECT_MS);
}

async function promptWhenFree(): Promise<void> {
  const needed = () => !board.connected && !noBoard();
  while (needed() && (inGame() || window.plixScreen?.() === 'login')) await sleep(PROMPT_CHECK_MS);
  if (!needed()) return;
  if (isHomeEdition()) openWizard('search');
  else openConn(true);
}

/** A venue's tablet links its board by itself. */
export async function findBoard(): Promise<void> {
  if (noBoard() || askOnly() || (isHomeEdition() && boardMode() !== 'doza')) return;
  const address = storedAddress() ?? (isNative() ? null : (await servedNetwork()).board);
  finderText.value = LOOKING;
  await connectOrSearch(address);
  finderText.value = null;
  if (board.connected) toast('✓ Board connected');
  else await promptWhenFree();
}

/** Asks a new player how they want to score, once they are free to answer. */
export async function askOnFirstLaunch(): Promise<void> {
  const unasked = () => isHomeEdition() && !boardMode() && !storage.get('plix-onboarded');
  const busy = () => (window.plixScreen?.() ?? 'login') === 'login' || inGame() || boardSetupOpen.value;
  while (unasked() && busy()) await sleep(FIRST_ASK_CHECK_MS);
  if (unasked()) openWizard();
}

export function FinderPill() {
  if (!finderText.value) return null;
  return (
    <div id="qfind" role="status">
      <i />
      <span id="qfind-t">{finderText.value}</span>
    </div>
  );
}
