// A screen that goes dark takes the board's link with it, so it stays lit while anything here needs it.
import { pluginDoor } from './platform';

const plugin = pluginDoor<{ keepAwake(): Promise<void>; allowSleep(): Promise<void> }>('KeepAwake');

type Reason = 'game' | 'online' | 'web';
const reasons = new Set<Reason>();
let lock: WakeLockSentinel | null = null;
let asking = false;

async function apply(): Promise<void> {
  const native = plugin();
  if (native) {
    await (reasons.size > 0 ? native.keepAwake() : native.allowSleep()).catch(() => {});
    return;
  }
  if (reasons.size === 0) {
    await lock?.release();
    lock = null;
  } else if (!asking && (!lock || lock.released) && !document.hidden) {
    asking = true;
    lock = (await navigator.wakeLock?.request('screen').catch(() => null)) ?? null;
    asking = false;
    if (reasons.size === 0) await apply();
  }
}

export function keepAwake(reason: Reason, on: boolean): void {
  if (on === reasons.has(reason)) return;
  if (on) reasons.add(reason);
  else reasons.delete(reason);
  void apply();
}

/** The system takes the lock back whenever the app is out of sight. */
export function startKeepingAwake(): void {
  document.addEventListener('visibilitychange', () => void apply());
}
