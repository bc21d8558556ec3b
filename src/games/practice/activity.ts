// What the page tells the app's activity log. Loaded first, so that it hears of any error in the rest.
import { fromHost } from '../bridge/host-link';

const MESSAGE_LENGTH = 200;

export function plixPLog(step: string, extra: object = {}): void {
  fromHost((host) => host.plixLog?.('practice', { ...extra, step }));
}

export const windowSize = () => ({ w: window.innerWidth, h: window.innerHeight });

Object.assign(window, { plixPLog });
plixPLog('head', windowSize());
window.addEventListener('error', ({ message, lineno, colno }) =>
  plixPLog('error', { msg: String(message).slice(0, MESSAGE_LENGTH), line: lineno, col: colno }),
);
