/*
 * Ties the rules, the 2D view, the HUD, the fog clock and the optional 3D scene together into the
 * one object that the lab runs. The logic decides what happens, play and the scene show it, and
 * restingView gives the view when nothing is moving. Scene hooks do nothing without a scene, so
 * the game also runs flat.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { nameOf } from '../kit/players';
import { playSounds } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { aimOf } from './aim';
import { play } from './events';
import { FlatView } from './flat';
import { fogClock } from './fog';
import { hud } from './hud';
import { DuduzAvuredevLogic, visit } from './logic';
import meta from './meta.json';
import { nights, prepare, tonight } from './nights';
import { results } from './results';
import type { LampScene } from './scene';
import { rematch } from './session';
import { SOUNDS } from './sounds';
import type { LampState } from './state';
import { colorOf, type LampView, restingView } from './view';

const HEAVY_PLAYERS = 6;
const OPENING_MS = 300;
const DEMO = ['D1', 'S4', 'S20', 'S13', '25', 'T10'];
const DEMO_DART_MS = 2500;

/**
 * Brings the scene in line with a state without replaying events; both a fresh start and a restore
 * go through here.
 */
function setScene(scene: LampScene, state: LampState): void {
  const { heroes, baron, need, lamps, vi, plan, phase } = state;
  scene.play(
    heroes.map((seat) => ({ name: nameOf(state, seat), color: colorOf(state, seat) })),
    nameOf(state, baron),
    need,
  );
  scene.setLamps(lamps);
  scene.setClock(vi, plan.length);
  const now = visit(state);
  // The scene knows a Lamplighter by place among the heroes, not by seat. In a throw-off the plan
  // has run out, so nobody is called up.
  if (now && phase === 'play') scene.turn(now.side === 'baron' ? now.side : now.hero);
}

export default {
  meta,
  logic: DuduzAvuredevLogic,
  prepare,
  kept: nights.kept,
  tonight,
  rematch,
  dartsPerVisit: ({ phase }) => (phase === 'throwoff' ? 1 : VISIT_DARTS),
  // The visit number stands still in a throw-off, where one dart is a whole visit, so there a
  // change of thrower marks the end.
  visitEnded: (previous, next) =>
    next.over ||
    next.vi !== previous.vi ||
    next.phase !== previous.phase ||
    (next.phase === 'throwoff' && next.cur !== previous.cur),
  clock: fogClock,
  cpu: (state) => ({ seat: state.cur, aim: aimOf(state) }),
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  // The scene is imported on demand, so its code isn't loaded until an engine is asked for.
  async engine(mount, options, ctx) {
    const { createBaron } = await import('./scene');
    return createBaron(mount, { ...options, onSound: (name) => playSounds(ctx, SOUNDS[name]) });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, state) {
    if (!scene) return 0;
    setScene(scene, state);
    return OPENING_MS;
  },
  play,
  restore({ scene }, state) {
    if (scene) setScene(scene, state);
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 4,
  // Looks before each dart whether the game is over, and otherwise throws the six at 2.5 seconds
  // apart.
  async demo(debug) {
    for (const dart of DEMO) {
      if (debug.state()?.over) return;
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<LampState, LampScene, LampView>;
