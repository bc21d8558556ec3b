// Which screen shows, and whether the Add players window stands over it.
import { batch, computed, signal } from '@preact/signals';
import { Emitter } from '../../common/emitter';
import { Timer } from '../../common/time';
import { account } from '../../service/account';
import type { GameChoice } from '../catalogue/tiles';

const SCREENS = ['login', 'link', 'home', 'games', 'match', 'profile'] as const;
const PICK_EXIT_MS = 320;

export type Screen = (typeof SCREENS)[number];

export const isScreen = (name: string): name is Screen => SCREENS.some((known) => known === name);
export const isSignIn = (name: Screen): boolean => name === 'login' || name === 'link';

const chosen = signal<Screen>('home');

/** A signed-in player never sees sign-in. */
export const screen = computed<Screen>(() => (account.value && isSignIn(chosen.value) ? 'home' : chosen.value));

/** The game that the Add players window is, or was last, open for. */
export const pickGame = signal<GameChoice | null>(null);
export const pickState = signal<'closed' | 'open' | 'closing'>('closed');
const pickExit = new Timer();

/** Home was asked for, perhaps while it was showing. */
export const homeAsked = new Emitter('[menus] home');

export function openPick(game: GameChoice): void {
  pickExit.cancel();
  batch(() => {
    pickGame.value = game;
    pickState.value = 'open';
  });
}

/** Shows a screen at once, without the window's exit. */
export function show(next: Screen): void {
  pickExit.cancel();
  batch(() => {
    pickState.value = 'closed';
    chosen.value = next;
  });
}

/** Plays the window's exit, then shows `next`. */
export function closePick(next: Screen = screen.value): void {
  if (pickState.value !== 'open') return;
  pickState.value = 'closing';
  pickExit.start(PICK_EXIT_MS, () => show(next));
}

export function go(next: Screen): void {
  if (next === 'home') homeAsked.emit();
  if (pickState.value === 'closed') show(next);
  else closePick(next);
}

export const plixScreen = (): string => (pickState.value === 'closed' ? screen.value : 'players');
