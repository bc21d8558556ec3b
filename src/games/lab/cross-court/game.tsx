/*
 * Joins the rules, the scene, the HUD, the flat view and the results into the one object that the
 * lab kit runs. The rules advance the state and the view functions read from it, while lobby,
 * start and restore drive the scene directly. What happens in the scene comes back as sounds
 * through the callbacks given to createCourt. A scene has to enter the court before it is made
 * ready, because entering wipes whatever it showed.
 */
import { BULLSEYE } from '../../../common/dart';
import { sleep } from '../../../common/time';
import type { Effect } from '../kit/effects';
import type { LabGame } from '../kit/types';
import { aimOf, sideOf } from './court';
import { play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { CrossCourtLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { CourtScene, Player } from './scene';
import type { CourtState } from './state';
import { type CourtView, colorOf, isLongNext, nameOf, restingView } from './view';

const OPENING_MS = 400;
/**
 * With two players, S3 serves to 20, S5 lies in that zone and sends 17, S2 sends 12, and D9 is a
 * line shot that leaves only a 3 wide zone around 15.
 */
const DEMO = { darts: ['S3', 'S5', 'S2', 'D9'], everyMs: 2400 };

/**
 * The pair is in court order, so its index is the side in the scene and not the seat number.
 */
const playersOf = (state: CourtState): [Player, Player] => {
  const player = (seat: number) => ({ name: nameOf(state, seat).toUpperCase(), color: colorOf(state, seat) });
  return [player(state.court[0]), player(state.court[1])];
};

const enterCourt = (scene: CourtScene, state: CourtState): void =>
  scene.play({ solo: state.mode === 'solo', players: playersOf(state) });

export default {
  meta,
  logic: CrossCourtLogic,
  dartsPerVisit: () => 1,
  // The vid moves on with each pass and each new serve, even a second one by the same player. The
  // winning point ends the game before that happens, hence the test of over.
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  // Good ones would hit every zone for ever, so they lose patience.
  cpu: (state) => ({
    seat: state.cur,
    aim: isLongNext(state) ? { ...BULLSEYE } : { segment: state.ball?.T ?? 20, multiplier: 1 },
  }),
  results,

  async engine(mount, options, ctx) {
    const { createCourt } = await import('./scene');
    // The lobby's endless rally is silent.
    const sound = (effect: Effect) => ctx.called && ctx.sfx(effect);
    return createCourt(mount, {
      ...options,
      onHit: (_, quality) => sound(quality === 1 ? 'hit' : 'pop'),
      onBounce: (_, line) => line && sound('sparkle'),
      onNet: () => sound('thud'),
      onOut: () => sound('thud'),
      onFire: () => sound('pop'),
      onGulp: () => sound('click'),
      onBreak: () => sound('sunk'),
      onEnter: () => sound('slide'),
      onPoint: () => sound('cheer'),
      onWin: () => sound('victory'),
    });
  },
  lobby({ scene }) {
    scene?.lobby();
  },
  start({ scene }, state) {
    if (!scene) return 0;
    enterCourt(scene, state);
    return OPENING_MS;
  },
  play,
  restore({ scene }, state) {
    if (!scene) return;
    const { server, cur, phase, ball } = state;
    enterCourt(scene, state);
    // Ready puts the ball in the server's hand and hides the zone, so a waiting return has to be
    // set up after it.
    scene.ready(sideOf(state, server));
    if (phase === 'return' && ball) {
      scene.await(sideOf(state, cur), { width: ball.w, labels: ball.zone, aim: aimOf(ball.T) });
    }
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 2,
  async demo(debug) {
    for (const dart of DEMO.darts) {
      debug.dart(dart);
      await sleep(DEMO.everyMs);
    }
  },
} satisfies LabGame<CourtState, CourtScene, CourtView>;
