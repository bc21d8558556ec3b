import { twoDigits } from '../../../common/wording';
import { speak } from '../../sound/speech';
import type { KitContext, KitScene, LabState } from './types';

const RATE = 1.1;

/** In the app the announcer's own recordings call a number. A page by itself has only the device's voice. */
export function callNumber<State extends LabState, Scene extends KitScene, View>(
  ctx: KitContext<State, Scene, View>,
  number: number,
  words: string,
): void {
  if (typeof window === 'undefined' || window.parent !== window) ctx.announce(`score-0${twoDigits(number)}`);
  else if (ctx.shot === null) speak(words, RATE);
}
