import { voicePlugin } from '../../native/voice';
import { voiceSwitch } from './switch';

/** Only a native app can listen, so only there is the rest loaded. */
export function startVoice(): void {
  const plugin = voicePlugin();
  window.plixVoice = {
    ...voiceSwitch,
    available: !!plugin,
    glow: (state, text) => void import('./glow').then(({ glow }) => glow(state, text)),
  };
  if (plugin) void import('./scoring').then(({ scoreByVoice }) => scoreByVoice(plugin));
}
