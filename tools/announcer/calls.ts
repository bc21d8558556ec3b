// What the announcer says, and how.
import { range } from '../../src/common/numbers';

/**
 * How a call is spoken. Pitch, swing and stretch are handed to flite as they are, while a hold
 * needs a second, slower reading.
 */
export interface Delivery {
  pitchHz: number;
  /** How far the pitch moves about its mean. */
  swingHz: number;
  /** Above 1 is slower than ordinary speech. */
  stretch: number;
  /** The call's last such vowel (in flite's spelling) is held this many times its length. */
  hold?: { vowel: string; times: number };
}

/**
 * The name becomes the clip's file name, so it must be unique: a second call of the same name
 * would overwrite the first one's clip.
 */
export interface Call extends Delivery {
  name: string;
  text: string;
}

const FLAT: Delivery = { pitchHz: 112, swingHz: 12, stretch: 1.1 };
const PLAIN: Delivery = { pitchHz: 126, swingHz: 18, stretch: 1.05 };
const BRIGHT: Delivery = { pitchHz: 144, swingHz: 22, stretch: 1.15 };
const ROAR: Delivery = { pitchHz: 168, swingHz: 22, stretch: 1.3 };

/**
 * Each word's index is its number, so the order must stay. Splitting on any white space lets the
 * list run over two lines.
 */
const BELOW_TWENTY = `zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen
  sixteen seventeen eighteen nineteen`.split(/\s+/);
const TENS = ['twenty', 'thirty', 'forty', 'fifty', 'sixty', 'seventy', 'eighty', 'ninety'];
/**
 * Finishes up to 170 that three darts can't make with a double at the end.
 */
const NO_CHECKOUT = [159, 162, 163, 165, 166, 168, 169];

/**
 * For whole numbers from 0 to 199. 147 becomes "one hundred and" plus inWords(47), where 47 / 10
 * rounds down to 4, and TENS[4 - 2] is "forty", followed by "seven".
 */
function inWords(n: number): string {
  if (n >= 100) return n === 100 ? 'one hundred' : `one hundred and ${inWords(n - 100)}`;
  return BELOW_TWENTY[n] ?? `${TENS[Math.floor(n / 10) - 2]}${n % 10 ? ` ${inWords(n % 10)}` : ''}`;
}

const call = (name: string, text: string, delivery: Delivery): Call => ({ name, text, ...delivery });
/**
 * Makes a copy, as the four base deliveries are shared by many calls.
 */
const held = (delivery: Delivery, vowel: string, times: number): Delivery => ({ ...delivery, hold: { vowel, times } });
const threeDigits = (n: number): string => String(n).padStart(3, '0');

/**
 * 180 and 140 must be asked about before the general case from 100 up. There the pitch climbs with
 * the total, from 136 Hz at 100 to 155.75 Hz at 179.
 */
function scoreDelivery(total: number): Delivery {
  if (total === 180) return held(ROAR, 'ey', 5);
  if (total === 140) return held(BRIGHT, 'ao', 3);
  if (total >= 100) return { ...BRIGHT, pitchHz: 136 + (total - 100) / 4, stretch: 1.08 };
  return total <= 26 ? FLAT : PLAIN;
}

/**
 * Names ending in -b or -c are other readings of the same words. Scores cover every total from 0
 * to 180, while "you require" leaves out what can't be finished.
 */
export const CALLS: Call[] = [
  ...range(0, 180).map((n) => call(`score-${threeDigits(n)}`, n ? inWords(n) : 'no score', scoreDelivery(n))),
  call('score-100-b', inWords(100), held(BRIGHT, 'ah', 3)),
  call('score-140-b', inWords(140), held({ ...ROAR, pitchHz: 156 }, 'ao', 2)),
  call('score-180-b', inWords(180), held({ ...ROAR, pitchHz: 180, stretch: 1.15 }, 'ey', 7)),
  call('score-180-c', inWords(180), held({ ...ROAR, pitchHz: 158, stretch: 1.6 }, 'ey', 4)),
  ...range(2, 170)
    .filter((n) => !NO_CHECKOUT.includes(n))
    .map((n) => call(`require-${threeDigits(n)}`, `you require ${inWords(n)}`, { ...PLAIN, pitchHz: 118, stretch: 1 })),
  call('best-of-order', 'best of order, please', PLAIN),
  call('bullseye', "bull's eye", held(ROAR, 'uh', 2)),
  call('bust', 'bust', { ...FLAT, stretch: 1.3 }),
  call('deciding-leg', 'deciding leg, game on', BRIGHT),
  call('first-leg', 'first leg, game on', BRIGHT),
  call('four', 'four', held(BRIGHT, 'ao', 2)),
  call('game-on', 'game on', held(BRIGHT, 'ey', 1.6)),
  call('game-shot', 'game shot', held(ROAR, 'ey', 2)),
  call('game-shot-leg', 'game shot, and the leg', held(BRIGHT, 'ey', 2)),
  call('game-shot-match', 'game shot, and the match', held(ROAR, 'ey', 3)),
  call('game-shot-set', 'game shot, and the set', held({ ...ROAR, pitchHz: 156 }, 'ey', 2.4)),
  call('great-darts', 'great darts', BRIGHT),
  call('howzat', 'howzat', held(ROAR, 'ae', 3)),
  call('shanghai', 'shanghai', held(ROAR, 'ay', 3)),
  call('six', 'six', ROAR),
  call('thank-you', 'thank you', PLAIN),
  call('unlucky', 'unlucky', FLAT),
  call('well-played', 'well played', BRIGHT),
  call('wicket', 'wicket', ROAR),
];
