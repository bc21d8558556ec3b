import { soundOn } from '../../../common/sound-setting';
import { onHostMessage } from '../../bridge';
import { playSound } from '../../sound/synth';
import { type Effect, SFX } from './effects';

let muted = !soundOn();
onHostMessage('plix:sound', ({ on }) => (muted = !on));

export function sfx(effect: Effect): void {
  if (!muted) playSound(SFX[effect]);
}
