/*
 * Chooses a computer's throw: for the Baron, the triple whose gust catches the most exposed lamps;
 * for the other side, a triple at a dark lamp, then a single at a lit one, and otherwise the bull.
 */
import { BULLSEYE } from '../../../common/dart';
import type { Hit } from '../../../contract/dart';
import { LabCommon } from '../../show/common';
import { exposed, gustSteps, lampOf, visit } from './logic';
import { DARK, type LampState, LIT } from './state';

const { ORDER } = LabCommon;

function whereItBlowsMost(state: LampState): Hit {
  const caught = ORDER.map((number) => gustSteps(state, number, 3).filter((lamp) => exposed(state, lamp)).length);
  // On a tie, indexOf takes the number that comes first in ORDER.
  return { segment: ORDER[caught.indexOf(Math.max(...caught))] ?? 20, multiplier: 3 };
}

/** Where a computer throws. */
export function aimOf(state: LampState): Hit {
  if (state.phase !== 'play') return { segment: 20, multiplier: 3 };
  if (visit(state)?.side === 'baron') return whereItBlowsMost(state);
  const dark = ORDER.find((number) => lampOf(state, number) === DARK);
  if (dark) return { segment: dark, multiplier: 3 };
  const bare = ORDER.find((number) => lampOf(state, number) === LIT);
  return bare ? { segment: bare, multiplier: 1 } : { ...BULLSEYE };
}
