/*
 * Ties the rules, the 3D scene, the flat picture, the HUD and the results together into one game
 * object for the lab kit. The logic decides what a dart does, and the events module shows it. The
 * scene reports its knocks, chain steps and gold back through callbacks, which drive the sounds
 * and the moving figures. Calls to the scene are optional, so the same object also serves a game
 * without one.
 */
import { points, VISIT_DARTS, worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { colorOf, nameOf } from '../kit/players';
import type { LabGame } from '../kit/types';
import { callChain, callGold, knockOff, play } from './events';
import { hud } from './hud';
import { cpuAim, SmashStackLogic } from './logic';
import meta from './meta.json';
import { FlatView } from './panels';
import { results, solo } from './results';
import type { StackScene } from './scene';
import { BLOWS, KNOCK } from './sounds';
import type { StackState } from './state';
import { strike } from './tower';
import { restingView, type StackView } from './view';

/**
 * Milliseconds. Without a scene the opening takes 600; a scene's own time counts up to 2600, so
 * 2240 stays as it is and 3000 would be cut.
 */
const OPENING_MS = { flat: 600, most: 2600 };
const DEMO_DART_MS = 2600;

export default {
  meta,
  logic: SmashStackLogic,
  // A solo game is ranked by darts, where fewer is better.
  scoreOrder: ({ solo: alone }) => (alone ? 'low' : 'high'),
  dartsPerVisit: ({ phase }) => (phase === 'playoff' ? 1 : VISIT_DARTS),
  cpu: (state) => ({ seat: state.cur, aim: cpuAim(state) }),
  // During play a reading is worth what it would score at the present tower, bounce and soft start
  // included. An empty column can thus make a treble worth less than a single next to it.
  best: (readings, state) =>
    worthMost(readings, (dart) =>
      state.phase === 'play' ? strike(state, dart, state.players[state.cur]?.soft).points : points(dart),
    ),
  results,
  solo,

  async engine(mount, options, ctx) {
    // The scene module is loaded only when an engine is asked for, so the flat game does without
    // it.
    const { createStack } = await import('./scene');
    return createStack(mount, {
      ...options,
      onDart: (kind) => ctx.sfx(...BLOWS[kind]),
      // The scene reports one brick at a time, so the figures fall with the bricks on screen.
      onKnock: (column, cause) => knockOff(ctx, [[column, 1]], cause),
      onChain: (step, steps) => callChain(ctx, step, steps, 1100),
      onRicochet: () => ctx.sfx(...BLOWS.ricochet),
      onGold: () => callGold(ctx, 1300),
      onCleared: () => ctx.sfx(KNOCK, 'thud', 'fanfare'),
    });
  },
  lobby({ scene }) {
    scene?.lobby();
  },
  start(ctx, state) {
    const { golds, h, solo: alone } = state;
    const color = colorOf(state, 0);
    ctx.scene?.play();
    const ms = ctx.scene?.setTower(h, golds, true) ?? OPENING_MS.flat;
    const title = alone ? 'CLEAR THE TOWER' : `${nameOf(state, 0)} throws first`;
    ctx.banner(title, golds.length ? `${golds.length} gold bricks: ${golds.join(', ')}` : '', color, 1800);
    return Math.min(ms, OPENING_MS.most);
  },
  play,
  call: ({ scene }, state) => scene?.setPlayer(colorOf(state, state.cur)),
  // Puts back any state without its show; setTower gets false here where the opening passes true.
  restore({ scene }, state) {
    scene?.play();
    scene?.setTower(state.h, state.golds, false);
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 2,
  async demo(debug) {
    for (const dart of ['T20', 'D6', '25', 'S13']) {
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<StackState, StackScene, StackView>;
