/*
 * Beeps at a steady pace, every 1500 ms or every 520 ms for a vital part, and starts a new timer
 * when that changes or the beats are switched on or off.
 */
import { useEffect } from 'preact/hooks';
import type { KitContext } from '../../kit/types';
import { BEAT, VITAL_BEAT } from '../sounds';
import type { WardState } from '../state';

const BEAT_MS = { calm: 1500, vital: 520 };

/** The heart monitor beeps while darts can be thrown. */
export function useMonitor(
  ctx: Pick<KitContext<WardState>, 'sfx' | 'shot' | 'paused'>,
  beats: boolean,
  vital: boolean,
) {
  useEffect(() => {
    if (!beats || ctx.shot !== null) return;
    // The pause is looked up at each beat, so the timer runs on silently through it.
    const beat = () => void (ctx.paused || ctx.sfx(vital ? VITAL_BEAT : BEAT));
    const timer = setInterval(beat, vital ? BEAT_MS.vital : BEAT_MS.calm);
    return () => clearInterval(timer);
  }, [beats, vital]);
}
