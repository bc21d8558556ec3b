/*
 * Ties the rules, the 3D scene, the sounds, the HUD and the flat view together into one game for
 * the lab's runner. The runner calls these hooks as play goes on; those that touch the scene use
 * optional chaining, so they do nothing when there is none. State comes from the logic, and what
 * is drawn is derived from it here.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { colorOf } from '../kit/players';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { ZareviVavedideLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { CaveScene } from './scene';
import { clink, type MomentSound, sound } from './sounds';
import type { CaveState } from './state';
import { type CaveView, restingView } from './view';
import { opposite, zoneNext, zoneNow } from './zone';

const OPENING_MS = 300;
const DEMO_DART_MS = 2500;

export default {
  meta,
  logic: ZareviVavedideLogic,
  dartsPerVisit: ({ phase }) => (phase === 'off' ? 1 : VISIT_DARTS),
  // Offered only in play, the one phase in which the rules accept a stop; a tiptoe-off dart has to
  // be thrown.
  offers: ({ phase }) => (phase === 'play' ? [{ type: 'stop' }] : []),
  // Aims as far from the tail as the board allows, at the treble for the most gems.
  cpu: ({ cur, creaky }) => ({ seat: cur, aim: { segment: opposite(creaky), multiplier: 3 } }),
  results,

  async engine(mount, options, ctx) {
    // Imported on demand, so the scene's code is loaded only when an engine is wanted.
    const { createCave } = await import('./scene');
    const plays = (moment: MomentSound) => () => sound(ctx, moment);
    return createCave(mount, {
      ...options,
      // The tail stays silent until ctx.called is set.
      onTail: () => ctx.called && sound(ctx, 'shhh'),
      onClink: () => sound(ctx, clink(ctx.view?.k ?? 1)),
      onBank: plays('away'),
      onCreak: plays('creak'),
      onWake: plays('ahh'),
      onSneeze: plays('achoo'),
      onEgg: plays('egg'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  // Returns how long the opening lasts, which is no time at all without a scene.
  start({ scene }, { players }) {
    scene?.setup(players.map(({ name }, seat) => ({ name, color: colorOf({ players }, seat) })));
    return scene ? OPENING_MS : 0;
  },
  play,
  call: ({ scene }, state) => scene?.widen(zoneNow(state), zoneNext(state)),
  // Puts the scene straight into the given state, with thrower, sack, sign and both zones at once.
  restore({ scene }, state) {
    const { cur: seat, sack, phase, round, rounds } = state;
    const sign = phase === 'off' ? (['TIPTOE', 'OFF'] as const) : (['ROUND', `${round} / ${rounds}`] as const);
    scene?.restore({ seat, sack, sign, zone: zoneNow(state), next: zoneNext(state) });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 3,
  async demo(debug) {
    for (const [steps, multiplier] of [
      [0, 1],
      [1, 2],
    ] as const) {
      // Read afresh for each dart, since the tail may have moved or the game ended during the
      // sleep.
      const state = debug.state();
      if (!state || state.over) return;
      debug.dart({ segment: opposite(state.creaky, steps), multiplier });
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<CaveState, CaveScene, CaveView>;
