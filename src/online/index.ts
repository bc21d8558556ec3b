// The door to online play. What lies behind it loads when first needed.
import { effect } from '@preact/signals';
import { hasService } from '../common/api';
import { setting } from '../common/settings';
import { storage } from '../common/storage';
import { liveMatch, ONLINE_MATCH_KEY, onlineMatch } from '../host/online';
import { toast } from '../host/toast';
import { account } from '../service/account';
import { cachedProfile, loadOnline } from '../service/online-profile';

const LISTEN_AFTER_MS = 2500;

export function startOnline(): void {
  const [url, key] = [setting('PLIX_REALTIME_URL'), setting('PLIX_REALTIME_KEY')];
  if (!url || !key || !hasService()) return;

  let loading: ReturnType<typeof import('./core').startCore> | undefined;
  const core = () => {
    loading ??= import('./core').then(({ startCore }) => startCore({ url, key }));
    // Without a connection the code itself can't be had: the next wish tries again.
    loading.catch(() => (loading = undefined));
    return loading;
  };
  const whenSignedIn = (then: (online: Awaited<typeof loading> & object) => void) => {
    if (!account.value) toast('Sign in to play online');
    else core().then(then, () => toast('No internet connection. Check your Wi-Fi and try again.'));
  };

  window.plixOnline = {
    open: (game) => whenSignedIn(({ open }) => open(game)),
    pickName: (then) => whenSignedIn(({ pickName }) => pickName(then)),
    me: cachedProfile,
    refresh: loadOnline,
    live: () => liveMatch() !== null,
    ready: () => onlineMatch.value?.role === 'host' && onlineMatch.value.peerPresent,
    peer: () => onlineMatch.value?.peer ?? null,
  };
  // Whoever is signed in may be invited at any time. An interrupted match can't wait.
  const patience = storage.get(ONLINE_MATCH_KEY) === null ? LISTEN_AFTER_MS : 0;
  setTimeout(() => effect(() => void (account.value && core().catch(() => {}))), patience);
}
