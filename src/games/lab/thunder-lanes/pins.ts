// The rack, and what a dart does to it.
import { BULL } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import type { Knock, Pin } from './state';

export const ALL: readonly Pin[] = range(1, 10);
/** From the head pin back. */
export const ROWS: readonly (readonly Pin[])[] = [[1], [2, 3], [4, 5, 6], [7, 8, 9, 10]];
/** What the outer bull takes. */
export const POCKET: readonly Pin[] = [1, 2, 3, 5];

const rowOf = (pin: Pin): number => ROWS.findIndex((row) => row.includes(pin));

/** The two pins right behind one. The back row has none. */
export function behind(pin: Pin): Pin[] {
  const row = rowOf(pin);
  return row === ROWS.length - 1 ? [] : [pin + row + 1, pin + row + 2];
}

/** A pin and everything behind it, to the back row. */
export const cone = (pin: Pin): Pin[] =>
  [...new Set([pin, ...behind(pin).flatMap((next) => cone(next))])].sort((a, b) => a - b);

/** Numbers 11 to 20 are the same pins again. */
export const pinOf = (number: number): Pin | null =>
  number >= 1 && number <= 20 ? ((number - 1) % ALL.length) + 1 : null;

export const numbersFor = (pin: Pin): [number, number] => [pin, pin + ALL.length];

function struck(segment: number, multiplier: number): Pick<Knock, 'kind' | 'aim'> & { takes: readonly Pin[] } {
  const pin = pinOf(segment) ?? 1;
  if (segment === BULL && multiplier === 1) return { kind: 'pocket', aim: 1, takes: POCKET };
  if (segment === BULL) return { kind: 'bullseye', aim: 1, takes: ALL };
  if (multiplier === 3) return { kind: 'treble', aim: 1, takes: ALL };
  if (multiplier === 2) return { kind: 'double', aim: pin, takes: cone(pin) };
  return { kind: 'single', aim: pin, takes: [pin, ...behind(pin)] };
}

export function knock(standing: readonly Pin[], thrown: unknown, { lucky = false, bumper = false } = {}): Knock {
  const dart = LabCommon.norm(thrown);
  const label = LabCommon.label(dart);
  const lowest = standing.slice(0, 1);
  if (LabCommon.isMiss(dart)) {
    const saved = bumper && lowest.length > 0;
    const aim = saved ? (lowest[0] ?? 1) : 'gutter';
    return { kind: 'miss', aim, fallen: saved ? lowest : [], lucky: saved, bumper: saved, label };
  }
  const { kind, aim, takes } = struck(dart.segment, dart.multiplier);
  const fallen = standing.filter((pin) => takes.includes(pin));
  const bounced = lucky && !fallen.length && lowest.length > 0;
  if (bounced) return { kind, aim: lowest[0] ?? 1, fallen: lowest, lucky: true, bumper: false, label };
  return { kind, aim, fallen, lucky: false, bumper: false, label };
}

/** The easiest bed that takes all of these pins, as its pin and how much of the board's ring it is. */
export function clearingShot(standing: readonly Pin[]): { pin: Pin; bed: 'single' | 'double' } {
  const backToFront = [...ALL].reverse();
  const covers = (pins: readonly Pin[]) => standing.every((pin) => pins.includes(pin));
  const single = backToFront.find((pin) => covers([pin, ...behind(pin)]));
  if (single) return { pin: single, bed: 'single' };
  return { pin: backToFront.find((pin) => covers(cone(pin))) ?? 1, bed: 'double' };
}
