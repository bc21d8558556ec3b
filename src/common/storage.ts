import { attempt } from './guard';

export interface Store {
  /** Null when absent or unreadable. */
  get(key: string): string | null;
  /** Undefined when absent or unreadable. The caller checks the shape: any version may have written it. */
  getJson(key: string): unknown;
  /** False when the write failed. */
  set(key: string, text: string): boolean;
  setJson(key: string, value: unknown): boolean;
  remove(key: string): void;
}

/** Even naming the platform's storage can throw, so `open` runs inside every guard. */
export function guardedStore(open: () => Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>): Store {
  const get = (key: string) => attempt(() => open().getItem(key)) ?? null;
  const set = (key: string, text: string) =>
    attempt(() => {
      open().setItem(key, text);
      return true;
    }) ?? false;
  return {
    get,
    set,
    getJson: (key) => attempt(() => JSON.parse(get(key) ?? '')),
    setJson: (key, value) => set(key, JSON.stringify(value)),
    remove: (key) => attempt(() => open().removeItem(key)),
  };
}

export const storage = guardedStore(() => localStorage);

/** Lasts until the app is closed. */
export const launchStorage = guardedStore(() => sessionStorage);

/** A store that forgets with the page, for tests. */
export function memoryStore(): Store {
  const items = new Map<string, string>();
  return guardedStore(() => ({
    getItem: (key) => items.get(key) ?? null,
    setItem: (key, text) => void items.set(key, text),
    removeItem: (key) => void items.delete(key),
  }));
}
