// Which screen shows, and whether the Add players window stands over it.
import { batch, computed, signal } from '@preact/signals';
import { isHomeEdition } from '../../common/edition';
import { Emitter } from '../../common/emitter';
import { setting } from '../../common/settings';
import { Timer } from '../../common/time';
import { mustSignIn } from '../../service/account';
import type { GameChoice } from '../catalogue/tiles';
import { pubMode, staffUnlocked } from './venue/pub';

const SCREENS = ['login', 'link', 'home', 'games', 'match', 'profile'] as const;
const VENUE_SCREENS = ['league', 'pair', 'setup', 'night', 'venue', 'book', 'ad', 'staff', 'owner'] as const;
const PICK_EXIT_MS = 320;

/** Only the venue edition has them. */
export type VenueScreen = (typeof VENUE_SCREENS)[number];
export type Screen = (typeof SCREENS)[number] | VenueScreen;

export const isScreen = (name: string): name is Screen =>
  [...SCREENS, ...(isHomeEdition() ? [] : VENUE_SCREENS)].some((known) => known === name);
export const isSignIn = (name: Screen): boolean => name === 'login' || name === 'link';

/** Null until somebody has gone anywhere. */
const chosen = signal<Screen | null>(null);

function firstScreen(): Screen {
  const name = setting('PLIX_SCREEN') ?? '';
  return isScreen(name) ? name : 'home';
}

/** The screen asked for. A signed-in player never sees sign-in. */
const named = computed<Screen>(() => {
  const name = chosen.value ?? firstScreen();
  return !mustSignIn.value && isSignIn(name) ? 'home' : name;
});

/** A tablet may be set to start on its owner's screen. */
export const staffOpen = computed(() => staffUnlocked.value || (!chosen.value && firstScreen() === 'owner'));

/** The screen shown: in pub mode the staff's own take the place of the player's. */
export const screen = computed<Screen>(() => {
  const name = named.value;
  if (!pubMode.value) return name === 'staff' || name === 'owner' ? 'profile' : name;
  if (name !== 'profile' && name !== 'login' && name !== 'owner') return name;
  return staffOpen.value ? 'owner' : 'staff';
});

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

export const plixScreen = (): string => (pickState.value === 'closed' ? named.value : 'players');
