/*
 * Puts the game's colours and the runner's display state on the root element, where style sheets
 * can read them. The colours are set once; the screen name and the two scene classes follow their
 * signals.
 */
import { effect } from '@preact/signals';
import type { KitScene, LabState } from '../../kit/types';
import type { Runner } from '../runner';

/**
 * For #ff4b3e this gives "255 75 62", the form that rgb() takes with an opacity of its own. It
 * needs six digits after the hash.
 */
const channels = (hex: string): string => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16)).join(' ');

/** Keeps the root element's marks, on which the kit's and the games' styles hang. */
export function markRoot<State extends LabState, Scene extends KitScene, View>(runner: Runner<State, Scene, View>) {
  const root = document.documentElement;
  const { accent, ink } = runner.game.meta;
  root.style.setProperty('--lk-accent', accent);
  root.style.setProperty('--pl-accent-rgb', channels(accent));
  root.style.setProperty('--pl-ink', ink);
  // Runs at once and again when one of the signals it reads changes, without a redraw of the page.
  effect(() => {
    root.dataset.lk = runner.display.screen.value;
    root.classList.toggle('lk-is-flat', runner.stage.flat.value);
    root.classList.toggle('lk-has-scene', runner.stage.scene.value !== null);
  });
}
