import { grouped } from '../../../common/wording';

/** What the boxes hold, in pence: ten small amounts, which are blue, then ten red ones. */
export const VALUES: readonly number[] = [
  1, 10, 50, 100, 500, 1000, 5000, 10_000, 25_000, 50_000, 100_000, 300_000, 500_000, 1_000_000, 2_000_000, 3_500_000,
  5_000_000, 7_500_000, 10_000_000, 25_000_000,
];
export const RED_FROM = 100_000;
const POUND = 100;

export const isRed = (pence: number): boolean => pence >= RED_FROM;

/** "50p" or "£250,000". */
export const label = (pence: number): string =>
  pence < POUND ? `${pence}p` : `£${grouped(Math.round(pence / POUND))}`;

/** An offer may carry pence: "£1.50". */
export const money = (pence: number): string =>
  pence >= POUND && pence % POUND ? `£${(pence / POUND).toFixed(2)}` : label(pence);

/** Rounded to two significant figures, halves upwards. */
export function sig2(value: number): number {
  if (value <= 0) return 0;
  const unit = 10 ** (Math.floor(Math.log10(value)) - 1);
  return Math.round(value / unit) * unit;
}
