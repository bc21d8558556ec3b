// What a robot's face shows, in 2D as in 3D: strokes on a screen of 88 × 50 whose corner is at 66, 44.
import { isFlat, type Moment, type RozoViView } from './view';

export type Mood = 'idle' | 'zapped' | 'glad' | 'sad' | 'puzzled' | 'alarmed' | 'empty';

const DOTS = 'M90 64v.1M130 64v.1';
export const FACES: Readonly<Record<Mood, readonly [eyes: string, mouth: string]>> = {
  idle: [DOTS, 'M98 80q12 6 24 0'],
  zapped: [DOTS, 'M99 78q11 14 22 0z'],
  glad: ['M80 68q10-14 20 0M120 68q10-14 20 0', 'M96 77q14 16 28 0z'],
  sad: ['M80 62q10 8 20 2M120 64q10 6 20-2', 'M99 84q11-8 22 0'],
  puzzled: ['M90 60v.1M130 60v.1', 'M106 81h9'],
  alarmed: ['M83 57l14 14m0-14l-14 14M123 57l14 14m0-14l-14 14', 'M98 81l6-5 6 5 6-5 6 5'],
  empty: ['M82 67h16M122 67h16', 'M101 82h18'],
};
/** Round eyes are dots of this width; any other line is `LINE` wide. */
export const EYE = 17;
export const LINE = 5.5;

export const hasRoundEyes = (mood: Mood): boolean => ['idle', 'zapped', 'puzzled'].includes(mood);
export const laughs = (mood: Mood): boolean => mood === 'zapped' || mood === 'glad';

const MOODS: Readonly<Record<Moment, Mood>> = {
  up: 'zapped',
  double: 'zapped',
  treble: 'zapped',
  magnet: 'zapped',
  drain: 'sad',
  miss: 'puzzled',
  lock: 'glad',
  overload: 'alarmed',
  flat: 'empty',
  soClose: 'sad',
};

export function moodOf(start: number, { moment, locked, winners, charges }: RozoViView, side: number): Mood {
  if (locked[side] || winners.includes(side)) return 'glad';
  if (moment?.side === side) return MOODS[moment.what];
  return isFlat(charges[side] ?? 0, start) ? 'empty' : 'idle';
}
