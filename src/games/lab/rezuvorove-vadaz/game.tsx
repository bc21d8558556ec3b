/*
 * Puts the rules, the events, both views and the campaign together into one game for the kit. The
 * scene is optional throughout: `start`, `lobby` and `restore` do nothing without it.
 */
import { sleep } from '../../../common/time';
import { playSounds } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { aimOf } from './aim';
import { coast } from './campaign';
import { LANES } from './coast';
import { play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { nearest, RezuvoroveVadazLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { BeachScene } from './scene';
import { SOUNDS } from './sounds';
import type { BeachState } from './state';
import { type BeachView, restingView } from './view';

const MANY = 6;
const DEMO = { multipliers: [1, 2, 0, 2, 2], dartMs: 2500 };

export default {
  meta,
  logic: RezuvoroveVadazLogic,
  prepare: coast.prepare,
  kept: coast.kept,
  // The end of the game counts as well, whether or not `vi` has moved.
  visitEnded: (previous, next) => next.over || next.vi !== previous.vi,
  cpu: (state) => ({ seat: state.cur, aim: aimOf(state) }),
  results,

  heavy: ({ players }) => players.length >= MANY,
  async engine(mount, options, ctx) {
    // Loaded on demand, so a game in the flat view need not fetch the scene.
    const { createBeach } = await import('./scene');
    return createBeach(mount, { ...options, onImpact: (impact) => playSounds(ctx, SOUNDS[impact]) });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, state) {
    // The scene starts with an empty beach, because the opening crabs arrive with their own event.
    scene?.beach({ ...state, crabs: [] });
    return scene ? 300 : 0;
  },
  play,
  restore: ({ scene }, state) => scene?.beach(state),

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 4,
  async demo(debug) {
    for (const multiplier of DEMO.multipliers) {
      const state = debug.state();
      if (!state || state.over) return;
      const crab = nearest(state);
      // Takes the second number of the nearest crab's lane, such as 1 in lane A, or 7 on a clear
      // beach.
      const segment = crab ? LANES[crab.lane]?.nums[1] : 7;
      // A multiplier of 0 stands for a throw at the bull; on a clear beach the others become
      // singles.
      debug.dart(multiplier ? { segment, multiplier: crab ? multiplier : 1 } : { segment: 25, multiplier: 1 });
      await sleep(DEMO.dartMs);
    }
  },
} satisfies LabGame<BeachState, BeachScene, BeachView>;
