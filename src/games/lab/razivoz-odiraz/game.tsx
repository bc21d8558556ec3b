/*
 * Ties the rules, the 2D page, the 3D scene, the HUD and the campaign into one game object for the
 * lab. Most entries are small adapters that read the phase: while stations are being picked the
 * scene shows its lobby and no darts are accepted, and afterwards the kitchen takes over.
 */
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import { playSounds } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { STATIONS } from './banquet';
import { circuit } from './circuit';
import { play } from './events';
import { FlatView } from './flat';
import { hud, Stations } from './hud';
import { hasPlace, openTables, RazivozOdirazLogic, stationOf } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { KitchenScene } from './scene';
import { SOUNDS } from './sounds';
import type { KitchenState } from './state';
import { aimOf } from './task';
import { type KitchenView, restingView } from './view';

const DEMO = { darts: 8, wobbles: 7, dartMs: 2500 };

export default {
  meta,
  logic: RazivozOdirazLogic,
  prepare: circuit.prepare,
  kept: circuit.kept,
  // Nobody picks stations by tapping for the other device.
  onlineOpts: { pick: 'auto' },
  // While picking, the seat is the one choosing; a negative `pick` counts as seat 0.
  seat: ({ phase, pick, cur }) => (phase === 'pick' ? Math.max(0, pick) : cur),
  accepts: ({ phase }) => phase === 'play' || phase === 'panic',
  // Lists the actions open to a player who picks. Stations without a free place are left out.
  offers: (state) =>
    state.phase === 'pick'
      ? [
          ...STATIONS.filter((station) => hasPlace(state, station)).map((station) => ({ type: 'pick', station })),
          { type: 'autoJobs' },
        ]
      : [],
  // A dart count back at 0 means that the next visit has begun.
  visitEnded: (_, next) => next.over || next.dart === 0,
  cpu: (state) => (state.phase === 'pick' ? null : { seat: state.cur, aim: aimOf(state) }),
  results,

  async engine(mount, options, ctx) {
    // Imported on demand, so the scene's code loads only when an engine is asked for.
    const { createKitchen } = await import('./scene');
    return createKitchen(mount, { ...options, onImpact: (impact) => playSounds(ctx, SOUNDS[impact]) });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, { phase }) {
    if (phase === 'pick') scene?.lobby();
  },
  play,
  // Puts the scene straight into the given state, without playing the events that led there.
  restore({ scene }, state) {
    if (state.phase === 'pick') scene?.lobby();
    else scene?.kitchen(state);
  },

  view: restingView,
  hud,
  layer: (state, _, ctx) => state.phase === 'pick' && <Stations state={state} ctx={ctx} />,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 4,
  shotOpts: { pick: 'auto', tableSeed: 1, booking: 1 },
  async demo(debug) {
    for (let dart = 1; dart <= DEMO.darts; dart++) {
      const state = debug.state();
      if (!state || state.over) return;
      const [table] = openTables(state);
      // The seventh dart is aimed beside a table to show a wobbly delivery. That takes two
      // portions: with one cooked the plate would be dropped instead.
      const wobbles = dart === DEMO.wobbles && stationOf(state) === 'serve' && state.cooked > 1;
      debug.dart(wobbles && table ? { segment: LabCommon.left(table), multiplier: 1 } : aimOf(state));
      await sleep(DEMO.dartMs);
    }
  },
} satisfies LabGame<KitchenState, KitchenScene, KitchenView>;
