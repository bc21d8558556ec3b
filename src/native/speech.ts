import { attempt } from '../common/guard';
import { pluginDoor } from './platform';

const speech = pluginDoor<{ stop(): Promise<void> }>('Speech');

/** Silences text that is being read aloud. */
export function stopSpeech(): void {
  const plugin = speech();
  if (plugin) plugin.stop().catch(() => {});
  else attempt(() => speechSynthesis.cancel());
}
