// What the host knows of the player's board. The link itself lives in ../board and writes these.
import { computed, signal } from '@preact/signals';
import { clamp } from '../common/numbers';
import { storage } from '../common/storage';
import { BOARD_MODE_KEY, type BoardState } from '../contract/dart';
import { cameraBlind, cameraRunning } from './camera-state';
import { coversGame } from './covers';

type BoardMode = 'doza' | 'manual';
type BoardBrand = 'doza' | 'plix';

export const boardState = signal<BoardState>('idle');
export const boardConnected = computed(() => boardState.value === 'connected');

/** The setup wizard or the connection panel covers the app. */
export const boardSetupOpen = coversGame(signal(false));

// Game documents read and write these keys too, so storage is the truth; this only tells the screens to look again.
const settingsChanged = signal(0);

function readSetting(key: string): string | null {
  void settingsChanged.value;
  return storage.get(key);
}

function writeSetting(key: string, text: string): void {
  storage.set(key, text);
  settingsChanged.value++;
}

/** Null until the player has chosen. */
export function boardMode(): BoardMode | null {
  const mode = readSetting(BOARD_MODE_KEY);
  return mode === 'doza' || mode === 'manual' ? mode : null;
}

export function storeBoardMode(mode: BoardMode): void {
  storage.set('plix-onboarded', '1');
  writeSetting(BOARD_MODE_KEY, mode);
}

/** The player scores by hand. A running camera counts as a board. */
export const noBoard = (): boolean => boardMode() === 'manual' && !(cameraRunning.value && !cameraBlind.value);

export const boardBrand = (): BoardBrand => (readSetting('plix-board-brand') === 'doza' ? 'doza' : 'plix');
/** The player has said which board they have. */
export const boardChosen = (): boolean => readSetting('plix-board-brand') !== null;
export const setBoardBrand = (brand: BoardBrand): void => writeSetting('plix-board-brand', brand);
export const boardName = (): string => (boardBrand() === 'doza' ? 'Doza' : 'Plix Games ring');

/** The "Darts out" preference of hand scoring, in seconds. */
export const plixTakeout = {
  get: (): number => clamp(Number(readSetting('plix-takeout') ?? 5) || 0, 0, 30),
  set: (seconds: number): void => writeSetting('plix-takeout', String(seconds)),
};

/** Requests for the board's own screens, which ../board answers. */
export const boardScreens = {
  /** The wizard at calibration when a board is connected, else at connecting one. */
  calibrate(): void {},
  /** What a tap on the menus' board pill opens. */
  open(): void {},
};
