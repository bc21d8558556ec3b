// On Foggy Night the lamps hide three seconds into each visit, for whoever remembers them. The rules know nothing of it.
import type { LabGame } from '../kit/types';
import { FOGGY } from './logic';
import type { LampScene } from './scene';
import type { LampState } from './state';
import type { LampView } from './view';

const CLEAR_S = 3;

/** The visit in which they hide, or -1. */
let hiddenIn = -1;

export const foggy = ({ vi }: LampView): boolean => vi === hiddenIn;

export const fogClock: NonNullable<LabGame<LampState, LampScene, LampView>['clock']> = {
  limit: ({ night, phase, vi }) =>
    // Nobody's visit ends by it.
    night === FOGGY && phase === 'play' ? { key: vi, seconds: CLEAR_S, grace: Number.POSITIVE_INFINITY } : null,
  tick({ called, scene }, left) {
    hiddenIn = left === 0 && called ? called.vi : -1;
    scene?.fog(left === 0);
  },
  timeOut: () => ({ type: 'next' }),
};
