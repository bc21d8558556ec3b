import { computed, type ReadonlySignal, signal } from '@preact/signals';

const covers = signal<readonly ReadonlySignal<unknown>[]>([]);

/** Something lies over the game and has the player's attention: no key scores meanwhile, and no picture lies over it. */
export const gameCovered = computed(() => covers.value.some((cover) => !!cover.value));

/** Everything that the app lays over a whole game says so here, by a signal that is truthy while it shows. */
export function coversGame<Shown extends ReadonlySignal<unknown>>(shown: Shown): Shown {
  covers.value = [...covers.peek(), shown];
  return shown;
}
