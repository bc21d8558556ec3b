/*
 * Ties the parts of the game into the one object the kit runs: rules, event playing, view,
 * figures, results and practice log. It adds what needs the rules' judgement directly: where the
 * computer aims, which of several readings of a dart counts, and a short demo.
 */
import { worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { Trailing } from '../../../ui/trailing';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { aimFor, current, judge, RizeZevLogic, targetOf } from './logic';
import meta from './meta.json';
import { afterPractice, KEPT_KEYS } from './practice';
import { results } from './results';
import type { Part, Verdict, WardState } from './state';
import type { WardView } from './view';
import { restingView } from './view';

const DEMO_DART_MS = 2600;
/**
 * The position is the worth: 0 for a buzz, 1 for a miss, 2 for a hit. Reordering it changes which
 * reading is taken.
 */
const WORST_FIRST: readonly Verdict[] = ['buzz', 'miss', 'hit'];

let startedAt = 0;

/** A single that touches the edge, or at least lies beside it. */
function besides({ kind, n }: Part) {
  // A double 16 gives single 16, on its edge. For the other kinds it takes single 20, or single 1
  // if the number itself is 20.
  const segment = kind === 'D' || kind === 'T' || kind === 'B' ? n : n === 20 ? 1 : 20;
  return { segment, multiplier: 1 };
}

export default {
  meta,
  logic: RizeZevLogic,
  cpu: (state) => ({ seat: state.cur, aim: aimFor(state) }),
  best(readings, state) {
    const part = current(state);
    return part && worthMost(readings, (dart) => WORST_FIRST.indexOf(judge(part, dart, state.rule)));
  },
  // The next game starts one seat further on: of three players, seat 2 is followed by seat 0.
  rematch: ({ first, players }) => ({ first: (first + 1) % players.length }),
  kept: { key: KEPT_KEYS, after: (before, state, throwerOf) => afterPractice(before, state, throwerOf, startedAt) },
  results,

  start() {
    startedAt = Date.now();
  },
  play,
  question: ({ patientNo }) => patientNo,
  view: restingView,
  hud,
  flat: (state, view, ctx) => (
    <Trailing>
      <FlatView state={state} view={view} ctx={ctx} />
    </Trailing>
  ),

  async demo(debug) {
    const aims = [targetOf, besides, () => ({ segment: 20, multiplier: 3 })];
    // One dart that lifts, one that touches or lies beside, and one at treble 20. The state is
    // read again after each wait, as the dart before may have changed the target.
    for (const [index, aim] of aims.entries()) {
      if (index) await sleep(DEMO_DART_MS);
      const state = debug.state();
      const part = state && current(state);
      if (part) debug.dart(aim(part));
    }
  },
} satisfies LabGame<WardState, never, WardView>;
