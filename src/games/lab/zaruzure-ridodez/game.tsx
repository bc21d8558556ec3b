import { VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import type { LabGame } from '../kit/types';
import { playRidodezEvents } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { baseTreat, target, ZaruzureRidodezLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import { hideSlip } from './slip';
import type { RidodezState } from './state';
import { type RidodezView, restingView } from './view';

const DEMO_DART_MS = 2500;

export default {
  meta,
  logic: ZaruzureRidodezLogic,
  prepare: (config, { today }) => ({ ...config, opts: { date: today, ...config.opts } }),
  dartsPerVisit: ({ phase }) => (phase === 'lc' ? 1 : VISIT_DARTS),
  visitEnded: (_, next) => next.over || next.events.some(({ t }) => t === 'visit' || t === 'lcVisit'),
  cpu: (state) => ({
    seat: state.cur,
    aim: state.phase === 'lc' ? { segment: 25, multiplier: 2 } : { segment: target(state), multiplier: 1 },
  }),
  results,

  start() {
    hideSlip();
    return 0;
  },
  play: playRidodezEvents,
  restore: hideSlip,

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 3,
  shotOpts: { little: 1, big: 1 },
  async demo(debug) {
    const { layout } = debug.state() ?? {};
    if (!layout) return;
    const [first = 1, ...others] = LabCommon.ORDER.filter((number) => number !== layout.star);
    const twin = others.find((number) => baseTreat(layout, number) === baseTreat(layout, first));
    for (const shot of [`S${first}`, `T${twin}`, `S${layout.star}`, 'BULL', '25']) {
      if (!debug.state() || debug.state()?.over) return;
      debug.dart(shot);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<RidodezState, never, RidodezView>;
