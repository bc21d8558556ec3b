/*
 * Works out how a village lies from the number hit, as a kind, a count of doors and a sentence.
 * The ring of the board is the measure, taken the shorter way round. The wording of the way stands
 * apart, so that banners can use it without the sentence.
 */
import { BOARD_ORDER } from '../../../common/board';
import { BULL } from '../../../common/dart';
import { counted } from '../../../common/wording';
import { LabCommon } from '../../show/common';
import type { Direction } from './state';
import { nameOfStop } from './villages';

const ROUND = BOARD_ORDER.length;
const ACROSS = ROUND / 2;

/** How to get from the number hit to a village. */
export function direction(stop: number, hit: number): Direction {
  if (hit === BULL || LabCommon.idx(hit) < 0) return { kind: 'coast', hit, text: 'Back on the coast road' };
  // Adding ROUND keeps the remainder from going below zero. From 1 to 20 it is (0 - 1 + 20) % 20 =
  // 19, which is then told as 1 door anticlockwise.
  const clockwise = (LabCommon.idx(stop) - LabCommon.idx(hit) + ROUND) % ROUND;
  if (!clockwise) return { kind: 'here', hit, doors: 0, text: '' };
  const kind = clockwise === ACROSS ? 'across' : clockwise < ACROSS ? 'cw' : 'acw';
  const doors = Math.min(clockwise, ROUND - clockwise);
  const way = kind === 'across' ? 'straight across the island' : wayOf({ kind, doors });
  return { kind, hit, doors, text: `You hit ${hit}. ${nameOfStop(stop)} is ${way}.` };
}

/** "2 doors clockwise". */
export function wayOf({ kind, doors = 0 }: Pick<Direction, 'kind' | 'doors'>): string {
  if (kind === 'coast') return 'back on the coast road';
  if (kind === 'across') return 'straight across';
  return `${counted(doors, 'door')} ${kind === 'cw' ? 'clockwise' : 'anticlockwise'}`;
}
