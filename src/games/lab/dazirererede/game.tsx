import { BULLSEYE, VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import type { LabGame } from '../kit/types';
import { HEAVE_SOUNDS, play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { DazirereredeLogic, teamOf } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { GateScene } from './scene';
import type { GateState } from './state';
import { COLOR, type GateView, inFinalHeave, restingView } from './view';

const HEAVY_PLAYERS = 7;
const LIGHT_DPR = 1.5;
const OPENING_MS = 300;
const DEMO_DART_MS = 2600;

export default {
  meta,
  logic: DazirereredeLogic,
  dartsPerVisit: ({ phase }) => (phase === 'sudden' ? 1 : VISIT_DARTS),
  visitEnded: (_, next) => next.over || next.visitDart === 0,
  cpu: ({ cur, phase, centre }) => ({
    seat: cur,
    aim: phase === 'sudden' || centre === null ? { ...BULLSEYE } : { segment: centre, multiplier: 3 },
  }),
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  async engine(mount, { light, maxDpr }, { sfx }) {
    const { createGate } = await import('./scene');
    return createGate(mount, {
      light,
      maxDpr: light ? Math.min(maxDpr, LIGHT_DPR) : maxDpr,
      onHeave: (size) => sfx(HEAVE_SOUNDS[size]),
      onSlip: () => sfx('oops'),
      onSmash: () => sfx('sunk', 'boom'),
      onDrum: () => sfx('thud'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, { track, near }) {
    scene?.play({ track, near, first: 0 });
    return scene ? OPENING_MS : 0;
  },
  play,
  restore({ scene }, state) {
    scene?.setTrack(state.track);
    scene?.set({ pos: state.pos, turn: state.team, final: inFinalHeave(state), sudden: state.phase === 'sudden' });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: (seat) => COLOR[teamOf(seat)],

  shotPlayers: 4,
  async demo(debug) {
    const centre = debug.state()?.centre ?? 20;
    const opposite = LabCommon.ORDER.find((number) => LabCommon.ringDist(number, centre) === 10);
    for (const dart of [`T${centre}`, `D${opposite}`, 'MISS', 'BULL', `S${opposite}`]) {
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<GateState, GateScene, GateView>;
