/*
 * Ties rules, event telling, HUD, flat picture and 3D scene together into the one object the kit
 * runs. The kit calls these hooks with its context, and the scene in it may be absent: then each
 * hook that drives it does nothing and the flat view carries the game. Sounds come from the
 * scene's callbacks here or from `flatSound` in the events, not from both.
 */
import { VISIT_DARTS, worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import type { LabGame } from '../kit/types';
import { chipSound, play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { chipsFor, fill, isFull, ZizaveRadarLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { RadarScene } from './scene';
import type { RadarState } from './state';
import { colorOf, pecking, type RadarView, restingView } from './view';

const OPENING_MS = 300;
const DEMO_DART_MS = 2500;

const entries = (state: RadarState) =>
  state.players.map(({ name, appetite }, seat) => ({ name, appetite, color: colorOf(state, seat) }));

export default {
  meta,
  logic: ZizaveRadarLogic,
  // In a peck-off the turn passes after one dart.
  dartsPerVisit: ({ phase }) => (phase === 'peck' ? 1 : VISIT_DARTS),
  // The next state alone decides: the start of another visit or peck turn among its events means
  // that the last one is over.
  visitEnded: (_, next) => next.over || next.events.some(({ t }) => t === 'visit' || t === 'peckVisit'),
  // With a sausage out, a big eater goes for its triple and the others for its single. Otherwise a
  // chick aims at S20 and the rest at T20.
  cpu({ cur, phase, sausage, players }) {
    const appetite = players[cur]?.appetite;
    if (phase === 'play' && sausage !== null) {
      return { seat: cur, aim: { segment: sausage, multiplier: appetite === 'big' ? 3 : 1 } };
    }
    return { seat: cur, aim: { segment: 20, multiplier: appetite === 'chick' ? 1 : 3 } };
  },
  // Readings are ranked by chips, not by dart score, so the sausage's bonus can lift a low number
  // above a higher one.
  best: (readings, state) => worthMost(readings, (dart) => chipsFor(state, state.cur, dart).chips),
  results,

  async engine(mount, options, ctx) {
    // Imported on demand, so the 3D code loads only when a scene is wanted; the import at the top
    // is a type and vanishes.
    const { createZizaveRadar } = await import('./scene');
    return createZizaveRadar(mount, {
      ...options,
      onTurn: () => ctx.sfx('click'),
      onChips: (_, chips) => ctx.sfx(chipSound(chips)),
      onSausage: () => ctx.sfx('fanfare'),
      onGulp: () => ctx.sfx('thud', 'slide'),
      onSplash: () => ctx.sfx('splash'),
      onBell: () => ctx.sfx('bell'),
      onFull: (_, step) => ctx.sfx(step === 'burp' ? 'oops' : step === 'flop' ? 'thud' : 'slide'),
      onPeck: () => ctx.sfx('drum'),
      onKing: () => ctx.sfx('victory'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, state) {
    scene?.play(entries(state));
    return scene ? OPENING_MS : 0;
  },
  play,
  restore({ scene }, state) {
    // Sets the scene to where the game stands, with fullness taken from the state and no events
    // played.
    scene?.restore({
      fills: state.players.map(fill),
      full: state.players.map(isFull),
      helpings: state.helpings,
      pecking: pecking(state),
    });
  },
  call({ scene }, state) {
    const { cur, phase, sausage, helpings } = state;
    // The sausage is withheld outside normal play, so a peck-off shows none.
    scene?.setTask({ seat: cur, sausage: phase === 'play' ? sausage : null, helpings });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 3,
  shotOpts: { chick: 1, big: 1 },
  async demo(debug) {
    const shots = [
      ({ sausage }: RadarState) => `S${LabCommon.left(sausage ?? 20)}`,
      () => 'MISS',
      () => 'S20',
      () => 'T20',
      ({ sausage }: RadarState) => `S${sausage ?? 19}`,
    ];
    // The state is read anew before each dart, as the sausage may have moved since the last. The
    // demo ends early if the game is gone or over.
    for (const shot of shots) {
      const state = debug.state();
      if (!state || state.over) return;
      debug.dart(shot(state));
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<RadarState, RadarScene, RadarView>;
