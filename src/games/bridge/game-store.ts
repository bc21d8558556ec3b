import type { Store } from '../../common/storage';

/** Holds writes back until `flush`, the last one for each key. `schedule` is asked for one when the first is held. */
export function heldBack(store: Store, schedule: (flush: () => void) => void) {
  const held = new Map<string, unknown>();

  function flush(): void {
    for (const [key, value] of held) store.setJson(key, value);
    held.clear();
  }

  return {
    flush,
    getJson(key: string): unknown {
      flush();
      return store.getJson(key);
    },
    setJson(key: string, value: unknown): void {
      const first = held.size === 0;
      held.set(key, value);
      if (first) schedule(flush);
    },
    remove(key: string): void {
      held.delete(key);
      store.remove(key);
    },
  };
}

export type GameStore = Omit<ReturnType<typeof heldBack>, 'flush'>;
