import { range } from '../../../common/numbers';
import { type Recipe, tone } from '../../sound/recipe';
import type { Sound } from '../kit/effects';
import type { DartKind } from './state';

/** Block on block, so many times. */
const knocks = (count: number, gap: number): Recipe =>
  range(0, count - 1).flatMap((knock) => {
    const at = knock * gap;
    return [
      tone(420, 0.09, 'triangle', 0.22, { at, glideHz: 252 }),
      tone(190, 0.12, 'sine', 0.18, { at, glideHz: 114 }),
    ];
  });

export const KNOCK = knocks(1, 0);

/** What is heard as the dart strikes. */
export const BLOWS: Readonly<Record<DartKind, readonly Sound[]>> = {
  single: [KNOCK],
  double: [knocks(3, 0.09)],
  treble: ['boom', 'drum'],
  bull: [knocks(5, 0.07)],
  bullseye: ['boom'],
  miss: ['oops'],
  ricochet: ['ping'],
};

const SCALE = [523, 659, 784, 988, 1175, 1319, 1568, 1760].map(
  (hz): Recipe => [tone(hz, 0.5, 'sine', 0.14), tone(3 * hz, 0.18, 'sine', 0.04)],
);

/** A xylophone climbs with the chain, whose first step is 1. */
export const chainNote = (step: number): Recipe => SCALE[Math.min(step, SCALE.length) - 1] ?? [];
