/*
 * Plays an effect's sound, asking the sound switch afresh at every call.
 */
import { soundSwitchOn } from '../../bridge';
import { playSound } from '../../sound/synth';
import { type Effect, SFX } from './effects';

export function sfx(effect: Effect): void {
  if (soundSwitchOn()) playSound(SFX[effect]);
}
