import { VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import type { LabGame } from '../kit/types';
import { playRozoViEvents } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { cpuAim, makeSides, RozoViLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { RozoViScene } from './scene';
import type { RozoViState } from './state';
import { colorOf, restingView, type Shown } from './view';

const DEMO_FIRST_MS = 300;
const DEMO_SECOND_MS = 2600;

export default {
  meta,
  logic: RozoViLogic,
  dartsPerVisit: ({ phase }) => (phase === 'shoot' ? 1 : VISIT_DARTS),
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  offers: ({ phase }) => (phase === 'play' ? [{ type: 'next' }] : []),
  cpu: (state) => ({ seat: state.cur, aim: cpuAim(state) }),
  results,

  play: playRozoViEvents,
  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: (seat, { n }) => colorOf(makeSides(n).findIndex((members) => members.includes(seat))),

  shotPlayers: 2,
  shotOpts: { hint: 'on' },
  async demo(debug) {
    await sleep(DEMO_FIRST_MS);
    debug.dart('S20');
    await sleep(DEMO_SECOND_MS);
    debug.dart('D5');
  },
} satisfies LabGame<RozoViState, RozoViScene, Shown>;
