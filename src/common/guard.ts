/** Runs something that may fail without the caller caring why: a hook of another document, a platform call. */
export function attempt<T>(action: () => T): T | undefined {
  try {
    return action();
  } catch {
    return undefined;
  }
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const isFiniteNumber = (value: unknown): value is number => Number.isFinite(value);

/** Empty when what was thrown carries none. */
export const errorMessage = (error: unknown): string => (isRecord(error) ? String(error.message ?? '') : '');
