import { sleep } from '../../../common/time';
import type { LabGame } from '../kit/types';
import { aimOf, sideOf } from './court';
import { playCourtEvents } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { CrossCourtLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { CourtScene, Player } from './scene';
import type { CourtState } from './state';
import { colorOf, nameOf, restingView, type Shown } from './view';

const OPENING_MS = 400;
const DEMO = { darts: ['S3', 'S5', 'S2', 'D9'], everyMs: 2400 };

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
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  cpu: ({ cur, ball }) => ({ seat: cur, aim: { segment: ball?.T ?? 20, multiplier: 1 } }),
  results,

  async engine(mount, { light, maxDpr }, { sfx }) {
    const { createCourt } = await import('./scene');
    return createCourt(mount, {
      light,
      maxDpr,
      onHit: (_, quality) => sfx(quality === 1 ? 'hit' : 'pop'),
      onBounce: (_, line) => line && sfx('sparkle'),
      onNet: () => sfx('thud'),
      onOut: () => sfx('thud'),
      onFire: () => sfx('pop'),
      onGulp: () => sfx('click'),
      onBreak: () => sfx('sunk'),
      onEnter: () => sfx('slide'),
      onPoint: () => sfx('cheer'),
      onWin: () => sfx('victory'),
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
  play: playCourtEvents,
  restore({ scene }, state) {
    if (!scene) return;
    const { server, cur, phase, ball } = state;
    enterCourt(scene, state);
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
} satisfies LabGame<CourtState, CourtScene, Shown>;
