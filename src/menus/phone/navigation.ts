// Which screen shows, and the way back from it.
import { batch, signal } from '@preact/signals';

export type Tab = 'home' | 'games' | 'practice' | 'profile';
type SignInScreen = 'welcome' | 'email' | 'signup' | 'login' | 'code';
export type Screen = Tab | SignInScreen | 'players' | 'match' | 'settings' | 'boardset' | 'help';

/** In the tab bar's order. */
export const TABS: readonly Tab[] = ['home', 'games', 'practice', 'profile'];
const SIGN_IN: readonly Screen[] = ['welcome', 'email', 'signup', 'login', 'code'];

export const screen = signal<Screen>('home');
/** Counts up with each navigation, which draws its screen anew and from the top. */
export const visit = signal(0);
/** The side that the new screen comes in from: -1 left, 1 right, 0 neither. */
export const cameFrom = signal(0);

/** Where Back leads, the nearest last. */
let trail: Screen[] = [];

/** To a screen from which Back leads where it led here. */
export function replace(next: Screen, from = 0): void {
  batch(() => {
    screen.value = next;
    cameFrom.value = from;
    visit.value++;
  });
}

/** To a screen from which Back leads through `behind`, the nearest last, and then Home. */
export function go(next: Screen, behind: Screen[] = [], from = 0): void {
  trail = behind;
  replace(next, from);
}

/** To a screen from which Back leads here. */
export function enter(next: Screen): void {
  trail.push(screen.value);
  replace(next);
}

export const back = (): void => replace(trail.pop() ?? 'home');

export const isSignIn = (name: Screen): boolean => SIGN_IN.includes(name);
export const tabOf = (name: Screen): Tab | undefined => (name === 'match' ? 'home' : TABS.find((tab) => tab === name));

/** For the rest of the app, which knows only the tablet's names. */
export const plixScreen = (): string => (isSignIn(screen.value) ? 'login' : screen.value);
