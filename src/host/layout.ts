import { PLIX_GAMES } from 'virtual:catalogue';
import { computed, effect, signal } from '@preact/signals';
import { DRILL_PAGES } from '../contract/games';
import { picture } from './camera-state';
import { gameKey, inDrill } from './session';

const BESIDE_PICTURE_PX = 12;

const measure = () => ({ width: window.innerWidth, height: window.innerHeight });
export const windowSize = signal(measure());

export const windowIsTall = computed(() => windowSize.value.height > windowSize.value.width);

const UPRIGHT = new Set([...PLIX_GAMES.filter(({ upright }) => upright), ...DRILL_PAGES].map(({ key }) => key));
/** Only the phone's menus turn the phone; elsewhere a game takes the screen as it is. */
export const playsUpright = (key: string): boolean => !window.plixPhoneOn || UPRIGHT.has(key);

/** The phone has yet to be turned for the game. */
export const waitsForTurn = computed(() => !!gameKey.value && windowIsTall.value && !playsUpright(gameKey.value));

/** A phone held sideways, or about to be. */
export const isPhone = computed(() => windowSize.value.height < 500 || waitsForTurn.value);
/** A game is on an upright screen. */
export const portraitGame = computed(() => !!gameKey.value && windowIsTall.value && !waitsForTurn.value);

export function startLayout(): void {
  window.addEventListener('resize', () => (windowSize.value = measure()));
  effect(() => {
    const { classList } = document.documentElement;
    classList.toggle('q-playing', !!gameKey.value);
    classList.toggle('qp-game-p', portraitGame.value);
    classList.toggle('qp-x01', gameKey.value === 'x01');
    classList.toggle('qp-drill', inDrill.value);
  });
  effect(() => {
    const { classList, style } = document.documentElement;
    const { place, area } = picture.value ?? {};
    classList.toggle('qp-cam', place === 'top');
    classList.toggle('qp-cam-side', place === 'side');
    style.setProperty('--camw', `${place === 'side' ? (area?.width ?? 0) + BESIDE_PICTURE_PX : 0}px`);
    style.setProperty('--camh', `${place === 'top' ? (area?.height ?? 0) : 0}px`);
  });
}
