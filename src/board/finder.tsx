// What happens about the board when the app opens.
import { isHomeEdition } from '../common/edition';
import { storage } from '../common/storage';
import { sleep } from '../common/time';
import { boardMode, boardSetupOpen, noBoard } from '../host/board-state';
import { inGame } from '../host/session';
import { toast } from '../host/toast';
import { isNative } from '../native/platform';
import { servedNetwork } from './discovery';
import { askOnly, board, CONNECT_MS, finderText, linkBoard, searchAndLink, storedAddress } from './link';
import { loadSetup } from './screens';

const LOOKING = 'Looking for your board…';
const OFFER_CHECK_MS = 800;

async function connectOrSearch(address: string | null): Promise<void> {
  if (address) {
    linkBoard(address);
    if (await board.waitConnected(CONNECT_MS)) return;
  }
  await searchAndLink((percent) => {
    if (finderText.value && !board.connected) finderText.value = `${LOOKING} ${percent}%`;
  });
}

/** Screens on which a player is in the middle of something. */
const BUSY_SCREENS = ['login', 'link', 'players'];
const busy = (): boolean => BUSY_SCREENS.includes(window.plixScreen?.() ?? 'login') || inGame() || boardSetupOpen.value;

/** Brings up one of the board's screens unasked, once the player is free; its code can take a while to arrive. */
async function offer(needed: () => boolean, show: (setup: typeof import('./setup')) => void): Promise<void> {
  while (needed()) {
    const setup = busy() ? null : await loadSetup().catch(() => null);
    if (setup && needed() && !busy()) return show(setup);
    await sleep(OFFER_CHECK_MS);
  }
}

const offerWhenNotFound = (): Promise<void> =>
  offer(
    () => !board.connected && !noBoard(),
    (setup) => (isHomeEdition() ? setup.showWizard('search') : setup.showPanel(true)),
  );

/** A venue's tablet links its board by itself. */
export async function findBoard(): Promise<void> {
  if (noBoard() || askOnly() || (isHomeEdition() && boardMode() !== 'doza')) return;
  const address = storedAddress() ?? (isNative() ? null : (await servedNetwork()).board);
  finderText.value = LOOKING;
  await connectOrSearch(address);
  finderText.value = null;
  if (board.connected) toast('✓ Board connected');
  else await offerWhenNotFound();
}

/** Asks a new player how they want to score, once they are free to answer. */
export const askOnFirstLaunch = (): Promise<void> =>
  offer(
    () => isHomeEdition() && !boardMode() && !storage.get('plix-onboarded'),
    (setup) => setup.showWizard('choose'),
  );

export function FinderPill() {
  if (!finderText.value) return null;
  return (
    <div id="qfind" role="status">
      <i />
      <span id="qfind-t">{finderText.value}</span>
    </div>
  );
}
