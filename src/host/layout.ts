import { computed, effect, signal } from '@preact/signals';
import { gameKey } from './session';

const measure = () => ({ width: window.innerWidth, height: window.innerHeight });
const windowSize = signal(measure());

/** A phone held sideways. */
export const isPhone = computed(() => windowSize.value.height < 500);
/** A game is on an upright screen. */
export const portraitGame = computed(() => !!gameKey.value && windowSize.value.height > windowSize.value.width);

export function startLayout(): void {
  window.addEventListener('resize', () => (windowSize.value = measure()));
  effect(() => {
    const { classList } = document.documentElement;
    classList.toggle('q-playing', !!gameKey.value);
    classList.toggle('qp-game-p', portraitGame.value);
    classList.toggle('qp-x01', gameKey.value === 'x01');
  });
}
