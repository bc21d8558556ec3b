import type { Dart } from '../contract/dart';
import { gameKey } from './session';

/** A dart from keys that can't tell a number's two singles apart: the larger bed, unless the game's page is to choose. */
export function keyed(dart: Dart): Dart {
  if (gameKey.value !== 'captain') return dart;
  const { ring, ...bare } = dart;
  return bare;
}
