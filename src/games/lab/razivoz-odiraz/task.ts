/*
 * Works out what the current dart is for and where a computer aims it. taskOf starts from the
 * station and falls back along the chain of work: a cook with an empty crate chops, and a server
 * with nothing cooked cooks or, failing that, chops. aimOf builds on that result, so computers
 * lend a hand by the same rules.
 */
import { OUTER_BULL } from '../../../common/dart';
import type { Hit } from '../../../contract/dart';
import { CHOP_MAX, heatNums, locked, openTables, stationOf } from './logic';
import type { KitchenState, Station } from './state';

/** What the dart in hand is for. */
interface Task {
  /** What it does to what it hits, also where a station without work helps another. */
  kind: Station;
  caption: string;
  /** Empty where any will do. */
  numbers: readonly number[];
  note: string;
}

export function taskOf(state: KitchenState): Task {
  const { chopped, cooked, cookMax, phase, over } = state;
  const station = stationOf(state);
  if (station === 'chop') {
    const note = chopped === CHOP_MAX ? 'Crate full: chopping now is wasted' : 'Treble or bullseye chops 3';
    return { kind: 'chop', caption: 'CHOP · HIT', numbers: [], note };
  }
  if (station === 'cook' && chopped) {
    const note = cooked === cookMax ? 'Shelf full: cooking does nothing' : 'Heat quarter, or a bull · treble cooks 3';
    return { kind: 'cook', caption: 'COOK · HIT', numbers: heatNums(state), note };
  }
  if (station === 'cook') {
    return { kind: 'chop', caption: 'LEND A HAND · HIT', numbers: [], note: 'Nothing to cook yet: any dart chops 1' };
  }
  // After the end the task stays `serve` even with an empty shelf, so nobody is asked to lend a
  // hand in a finished game.
  if (!cooked && !over) {
    return chopped
      ? {
          kind: 'cook',
          caption: 'LEND A HAND · HIT',
          numbers: heatNums(state),
          note: 'Nothing cooked: heat quarter or a bull cooks 1',
        }
      : { kind: 'chop', caption: 'LEND A HAND · HIT', numbers: [], note: 'Nothing to serve: any dart chops 1' };
  }
  const top = locked(state);
  return {
    kind: 'serve',
    caption: phase === 'panic' ? 'PUDDING PANIC · HIT' : 'SERVE · HIT',
    numbers: openTables(state),
    note: `A table number serves that table${top === null ? '' : ` · ${top} last`}`,
  };
}

const TREBLE_20: Hit = { segment: 20, multiplier: 3 };

/** Where a computer throws. */
export function aimOf(state: KitchenState): Hit {
  const { kind, numbers } = taskOf(state);
  // Any number will do here, so it takes a treble for the most pieces.
  if (kind === 'chop') return TREBLE_20;
  // Aims at the treble of the third heat number, with 20 as the fallback for a shorter list.
  if (kind === 'cook') return { segment: numbers[2] ?? 20, multiplier: 3 };
  // Goes for the first open table with a single; with none open it throws at the outer bull.
  return numbers[0] === undefined ? { ...OUTER_BULL } : { segment: numbers[0], multiplier: 1 };
}
