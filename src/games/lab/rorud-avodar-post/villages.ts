/*
 * Gives the stops of the round their names and numbers, and tells which numbers are neighbours on
 * the board.
 */
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import type { Stop } from './state';

/**
 * A village's number is its place here plus one, so a new order would rename villages.
 */
const NAMES = [
  ...['Onewick', 'Twobury', 'Threeford', 'Fourstones', 'Fivehead', 'Sixmile', 'Sevenstiles', 'Eightash', 'Ninebarrow'],
  ...['Tenfold', 'Elevenacre', 'Twelvetrees', 'Thirteen Steps', 'Fourteen Oaks', 'Fifteen Arches', 'Sixteen Sails'],
  ...['Seventeen Wells', 'Eighteen Elms', 'Nineteen Bridges', 'Twenty Chimneys'],
];

export const NUMBERS: readonly number[] = range(1, NAMES.length);

/**
 * A number without a village, such as 0, gets an empty name.
 */
export const nameOfStop = (stop: Stop): string => (stop === 'depot' ? 'Sorting Office' : (NAMES[stop - 1] ?? ''));

export const isNeighbour = (stop: number, number: number): boolean => LabCommon.neighbours(stop).includes(number);
