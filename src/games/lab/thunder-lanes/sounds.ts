import { range } from '../../../common/numbers';
import { burst, fading, noise, type Recipe, tone } from '../../sound/recipe';
import type { Sound } from '../kit/effects';

/** A heavy ball on a wooden lane. */
const RUMBLE: Recipe = [fading('lowpass', 240, 1.15, 0.3), fading('bandpass', 90, 1.15, 0.25)];

/** Maple on maple: one knock for each pin, closer together the more there are. */
const clatter = (pins: number): Recipe =>
  range(0, pins - 1).flatMap((pin) => {
    const at = (0.3 * pin) / (pins + 2) + 0.013 * ((pin * 7) % 5);
    const hz = 620 + 90 * ((pin * 3) % 7);
    return [tone(hz, 0.09, 'triangle', 0.1, { at, glideHz: 0.8 * hz }), burst(2.6 * hz, 0.05, 0.12, { at })];
  });

const CRASHES = range(0, 10).map((pins): Recipe => [...clatter(pins), noise(0.05 + 0.03 * pins, 0.1)]);

export const ROLL: readonly Sound[] = ['drone', RUMBLE];

/** The ball among so many pins. */
export function crash(pins: number): readonly Sound[] {
  if (!pins) return [];
  return [CRASHES[pins] ?? [], ...(pins >= 6 ? (['boom', 'drum'] as const) : (['hit'] as const))];
}
