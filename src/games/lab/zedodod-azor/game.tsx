/*
 * Ties the game together for the lab: rules, stored runs, the computer's aim, and the scene or
 * flat picture. `prepare` completes the config before a match, `start` hands the road and
 * hedgehogs to the scene, and `play` then shows what the rules report. Scene calls are optional
 * throughout, as the flat view does without one.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { colorOf } from '../kit/players';
import type { LabGame } from '../kit/types';
import { bestDart } from './aim';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { kept, readRuns, runsOf } from './kept';
import { type AzorConfig, ZedododAzorLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import { daySeed, rowAt } from './road';
import type { RoadScene } from './scene';
import type { AzorState } from './state';
import { type AzorView, restingView } from './view';

const HEAVY_PLAYERS = 5;
const DEMO_DARTS = 4;
const DEMO_DART_MS = 2600;

export default {
  meta,
  logic: ZedododAzorLogic,
  /** Two apps of one match may live on different days, so online there is no Road of the Day. */
  prepare(config, { today, online, kept: stored }): AzorConfig {
    if (online) return config;
    // The record is the row of the first run listed for today's road, or 0 when nobody has played
    // it yet.
    return { ...config, day: today, record: runsOf(readRuns(stored), daySeed(today))[0]?.row ?? 0 };
  },
  kept,
  dartsPerVisit: ({ phase }) => (phase === 'hopoff' ? 1 : VISIT_DARTS),
  // A full set of darts is a sign of its own, because a lone player is followed by the same seat.
  visitEnded: (previous, next) =>
    next.over || next.cur !== previous.cur || next.dartsLeft === VISIT_DARTS || next.phase !== previous.phase,
  cpu(state) {
    const treble = { segment: 20, multiplier: 3 };
    const bullseye = { segment: 25, multiplier: 2 };
    // In a hop-off only the biggest hop counts, so it aims at a treble. Otherwise the bullseye is
    // the fallback when `bestDart` finds nothing.
    const aim = state.phase === 'hopoff' ? treble : (bestDart(state)?.dart ?? bullseye);
    return { seat: state.cur, aim };
  },
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  async engine(mount, options, { sfx }) {
    // Loaded only when a scene is wanted; the import at the top is for types alone.
    const { createRoad } = await import('./scene');
    return createRoad(mount, {
      ...options,
      onHop: () => sfx('pop'),
      onLeap: () => sfx('whoosh'),
      onBoing: () => sfx('oops'),
      onSplash: () => sfx('splash'),
      onShield: () => sfx('sparkle'),
      onBubble: () => sfx('chime'),
      onPop: () => sfx('pop'),
      onLights: () => sfx('bell'),
      onTrain: () => sfx('whistle'),
      onFinish: () => sfx('fanfare'),
      onCelebrate: () => sfx('victory'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, state) {
    const { players, finishRow, glow } = state;
    scene?.play({
      hogs: players.map(({ name, shield }, seat) => ({ name, color: colorOf(state, seat), shield })),
      rowAt: (row) => rowAt(state, row),
      finishRow,
      glow,
    });
    return scene?.focus(0, 0) ?? 0;
  },
  play,
  restore({ scene }, { players, cur, phase }) {
    scene?.restore(players, cur, phase !== 'hopoff');
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  async demo(debug) {
    for (let dart = 1; dart <= DEMO_DARTS; dart++) {
      const state = debug.state();
      if (!state || state.over) return;
      // The third dart is a bull, so that the demo also shows a shield.
      debug.dart(dart === 3 ? 'BULL' : (bestDart(state as AzorState)?.dart ?? 'S20'));
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<AzorState, RoadScene, AzorView>;
