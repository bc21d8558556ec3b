/*
 * Writes a segment as a label, with the bull as a word.
 */
import { BULL } from '../../../common/dart';

export const numberLabel = (segment: number): string => (segment === BULL ? 'BULL' : String(segment));
export const doubleLabel = (segment: number): string => (segment === BULL ? 'BULL' : `D${segment}`);
