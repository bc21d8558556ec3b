/*
 * Joins the rules, the 3D scene, the 2D view, the HUD and the sounds into the one object that the
 * kit runs. The logic makes states, play and restore bring them to the scene, and view, hud and
 * flat turn them into what is drawn. The hooks that receive a scene allow for there being none.
 */
import { BULLSEYE } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { colorOf } from '../kit/players';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { DarodOdezLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import { SPARE, upgradeSlot } from './robot';
import type { OdezScene } from './scene';
import { type MomentSound, sound } from './sounds';
import type { OdezState } from './state';
import { type OdezView, restingView } from './view';

const HEAVY_PLAYERS = 5;
const OPENING_MS = 300;
const DEMO_DART_MS = 2500;

export default {
  meta,
  logic: DarodOdezLogic,
  // Aims at the slot that upgradeSlot picks. An empty one gets a single at its spare number; a
  // filled one gets a treble at the number it already holds, so a shiny 14 is answered with treble
  // 14. With no slot left, the bullseye remains.
  cpu({ cur, players }) {
    const { slots } = players[cur] ?? { slots: [] };
    const slot = upgradeSlot({ slots });
    if (slot === null) return { seat: cur, aim: BULLSEYE };
    const part = slots[slot];
    const aim = part ? { segment: part.style, multiplier: 3 } : { segment: SPARE[slot] ?? 0, multiplier: 1 };
    return { seat: cur, aim };
  },
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  async engine(mount, options, ctx) {
    // Imported on demand, so the scene's code loads only when an engine is really wanted.
    const { createOdezScene } = await import('./scene');
    const plays = (moment: MomentSound) => () => sound(ctx, moment);
    return createOdezScene(mount, {
      ...options,
      onClank: plays('clank'),
      onSwap: plays('swap'),
      onShiny: plays('shiny'),
      onGold: plays('gold'),
      onBolt: plays('bolt'),
      onSpare: (phase) => sound(ctx, phase),
      onSpanner: plays('spanner'),
      onZap: plays('zap'),
      // The jetpack's 'whoosh' plays under the name 'jet'; its other phases are sound names
      // already.
      onJetpack: (phase) => sound(ctx, phase === 'whoosh' ? 'jet' : phase),
      onAlive: (phase) => sound(ctx, phase),
      onParade: plays('parade'),
      onFirework: plays('firework'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, { players }) {
    scene?.setup(players.map(({ name }, seat) => ({ name, color: colorOf({ players }, seat) })));
    // Without a scene there is no opening to wait for.
    return scene ? OPENING_MS : 0;
  },
  play,
  call: ({ scene }, { players, cur }) => scene?.setThrower(cur, players[cur]?.bolts ?? 0),
  restore({ scene }, { players, cur }) {
    scene?.restore(players, cur);
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 3,
  async demo(debug) {
    for (const shot of ['T1', 'D13', { segment: 17, multiplier: 1, ring: 'outer' }]) {
      // Checked before each dart, as the game may end during the wait; a missing state stops the
      // demo too.
      if (debug.state()?.over !== false) return;
      debug.dart(shot);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<OdezState, OdezScene, OdezView>;
