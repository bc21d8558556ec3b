/** Runs `action` in one window of the app after the other; where windows can't wait for each other, at once. */
export const inTurn = <Result>(name: string, action: () => Promise<Result>): Promise<Result> =>
  globalThis.navigator?.locks ? navigator.locks.request(name, action).catch(action) : action();
