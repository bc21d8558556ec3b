/*
 * Checks playedOnline for two games kept to one device and one shared.
 */
import { expect, it } from 'vitest';
import { playedOnline } from './game-table';

it('offers no game to two devices whose records or secrets belong to one', () => {
  expect(['vivizaz', 'dezore-zedo', 'dazirererede'].map(playedOnline)).toEqual([false, false, true]);
});
