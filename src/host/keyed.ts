import type { Dart } from '../contract/dart';
import { gameEntry } from './session';

/** A dart from keys that can't tell a number's two singles apart: the larger bed, unless the game's page is to choose. */
export function keyed(dart: Dart): Dart {
  if (gameEntry.value?.singles !== 'chosen') return dart;
  const { ring, ...bare } = dart;
  return bare;
}
