import { BULL, VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import type { LabGame } from '../kit/types';
import { playOrchardEvents } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { view, ZizaVorIdaraLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { OrchardScene } from './scene';
import type { OrchardState } from './state';
import { restingView, type Shown } from './view';

const HEAVY_PLAYERS = 6;
const DEMO_DART_MS = 2500;

export default {
  meta,
  logic: ZizaVorIdaraLogic,
  dartsPerVisit: ({ phase }) => (phase === 'playoff' ? 1 : VISIT_DARTS),
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  offers: (state) => (view(state).canBank ? [{ type: 'bank' }] : []),
  /** A windfall is safe; so is the bull. The computer never banks. */
  cpu(state) {
    const [segment = BULL] = Object.keys(view(state).picked).map(Number);
    return { seat: state.cur, aim: { segment, multiplier: 1 } };
  },
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  play: playOrchardEvents,

  view: restingView,
  hud,
  flat: (_, shown) => <FlatView view={shown} />,

  shotPlayers: 3,
  shotOpts: { wellies: 1 },
  async demo(debug) {
    const { patch } = debug.state()?.orchard ?? { patch: [20] };
    for (const shot of [`S${LabCommon.left(patch[0] ?? 20)}`, '25']) {
      const state = debug.state();
      if (!state || state.over) return;
      debug.dart(shot);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<OrchardState, OrchardScene, Shown>;
