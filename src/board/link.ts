// The app's one board, and the player's choices about it.
import { signal } from '@preact/signals';
import { isOwnDevice } from '../common/edition';
import { storage } from '../common/storage';
import { boardState, noBoard, storeBoardMode } from '../host/board-state';
import { gameAnswered } from '../host/frame';
import { DozaBoard } from './client';
import type { Progress } from './discovery';

export const CONNECT_MS = 9000;
const SEARCH_MS = 20_000;

export const board = new DozaBoard(gameAnswered);

/** The text of the pill shown while the board is looked for at start-up. */
export const finderText = signal<string | null>(null);

/** On a player's own device the app never looks for a board by itself. */
export const askOnly = isOwnDevice;

export const storedAddress = (): string | null => storage.get('plix-board-ip');

export function linkBoard(ip: string): void {
  storage.set('plix-board-ip', ip);
  board.connect(ip);
}

export const searchBoard = (onProgress?: Progress, maxMs?: number): Promise<string | null> =>
  board.discover(onProgress, storedAddress(), maxMs);

/** Links the board wherever it is now: the Wi-Fi may have given it another address. */
export async function searchAndLink(onProgress?: Progress): Promise<boolean> {
  const found = await searchBoard(onProgress, SEARCH_MS);
  if (board.connected || !found || noBoard()) return board.connected;
  linkBoard(found);
  return board.waitConnected(CONNECT_MS);
}

export function stopLooking(): void {
  board.disconnect();
  finderText.value = null;
}

export function tellMenus(): void {
  const state = boardState.value;
  window.plixBoardChanged?.(state !== 'connected' && noBoard() ? 'manual' : state);
}

export function setNoBoard(on: boolean): void {
  storeBoardMode(on ? 'manual' : 'doza');
  if (on) stopLooking();
  tellMenus();
}
