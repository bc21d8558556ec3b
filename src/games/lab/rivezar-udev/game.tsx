/*
 * Joins the rules, HUD, flat view, scene, sounds and saved progress into the one object that the
 * lab kit runs. While the phase is 'roles', the seat, the offers, the layer and the scene's lobby
 * serve the choice of roles; in 'play', darts are accepted and computers get an aim. The callbacks
 * read the phase from the state they are given, so none has to remember it.
 */
import { BULLSEYE } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { playSounds } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat';
import { hud, Roles } from './hud';
import { MAX_BLOCKS, RivezarUdevLogic, ROLES, roleCount, weakNums } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { BeastieScene } from './scene';
import { soundsOf } from './sounds';
import type { BeastieState } from './state';
import { trail } from './trail';
import { type BeastieView, restingView } from './view';

const HEAVY_PLAYERS = 7;
const DEMO = ['T20', 'S5', 'D15', 'BULL'];
const DEMO_DART_MS = 2600;

/** A Warden goes for the block and the stun, anybody else for whatever hurts most. */
function aimOf(state: BeastieState) {
  // With three blocks in store a Warden can gain no more, and aims for damage too.
  const guards = state.players[state.cur]?.role === 'warden' && state.blocks.length < MAX_BLOCKS;
  // The bullseye is copied, so changing the returned aim leaves the shared constant alone. A sore
  // spot is preferred to a weak point, though both pay 2 × the multiplier.
  return guards ? { ...BULLSEYE } : { segment: state.sore[0] ?? weakNums(state)[0] ?? 20, multiplier: 3 };
}

export default {
  meta,
  logic: RivezarUdevLogic,
  prepare: trail.prepare,
  kept: trail.kept,
  // Nobody picks roles by tapping for the other device.
  onlineOpts: { roles: 'auto' },
  // The rules set pick to -1 when the battle begins, which is no seat.
  seat: ({ phase, pick, cur }) => (phase === 'roles' ? Math.max(0, pick) : cur),
  accepts: ({ phase }) => phase === 'play',
  offers: (state) =>
    state.phase === 'roles'
      ? [
          ...ROLES.filter((role) => roleCount(state, role) < state.roleCap).map((role) => ({ type: 'pick', role })),
          { type: 'autoRoles' },
        ]
      : [],
  // The test for dart 0 catches a lone player, whose seat stays the same from one visit to the
  // next.
  visitEnded: (previous, next) => next.over || next.cur !== previous.cur || next.dart === 0,
  cpu: (state) => (state.phase === 'play' ? { seat: state.cur, aim: aimOf(state) } : null),
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  async engine(mount, options, ctx) {
    // Loaded on demand: the import at the top is for types alone and brings in no scene code.
    const { createBeastie } = await import('./scene');
    return createBeastie(mount, { ...options, onImpact: (impact) => playSounds(ctx, soundsOf(impact)) });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, { phase }) {
    if (phase === 'roles') scene?.lobby();
  },
  play,
  restore({ scene }, state) {
    if (state.phase === 'roles') scene?.lobby();
    else scene?.battle(state);
  },

  view: restingView,
  hud,
  layer: (state, _, ctx) => state.phase === 'roles' && <Roles state={state} ctx={ctx} />,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 4,
  shotOpts: { roles: 'auto', start: 'fixed', seedPos: 0, beastie: 0 },
  async demo(debug) {
    for (const dart of DEMO) {
      // An ended battle takes no more darts, so the demo stops early.
      if (debug.state()?.over) return;
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<BeastieState, BeastieScene, BeastieView>;
