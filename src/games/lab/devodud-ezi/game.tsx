/*
 * Joins the rules, the table view, the 3D scene, the sounds and the results into the one object
 * that the game kit runs. The rules work without a scene, which is why the hooks here treat it as
 * optional.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import { colorOf } from '../kit/players';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { DevodudEziLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { FeastScene } from './scene';
import { type MomentSound, sound } from './sounds';
import type { FeastState } from './state';
import { type FeastView, restingView } from './view';

const OPENING_MS = 300;
const DEMO_DART_MS = 2500;

export default {
  meta,
  logic: DevodudEziLogic,
  dartsPerVisit: ({ phase }) => (phase === 'off' ? 1 : VISIT_DARTS),
  cpu: ({ cur, craving }) => ({ seat: cur, aim: { segment: craving, multiplier: 1 } }),
  results,

  async engine(mount, options, ctx) {
    // Loaded on demand: above, the scene is imported as a type alone, which leaves nothing behind
    // at run time.
    const { createFeast } = await import('./scene');
    // Builds the callback for one moment in the scene, so that the scene needs to know nothing
    // about sounds.
    const plays = (moment: MomentSound) => () => sound(ctx, moment);
    return createFeast(mount, {
      ...options,
      onCrave: plays('crave'),
      onChomp: plays('chomp'),
      onGulp: plays('gulp'),
      onCrumb: plays('crunch'),
      onWobble: plays('wobble'),
      onTing: plays('ting'),
      onDance: plays('dance'),
      onBurp: plays('burp'),
      onSigh: plays('sigh'),
      onPat: plays('pat'),
      onChuckle: plays('chuckle'),
      onBiscuit: plays('biscuit'),
      onSpoon: plays('spoon'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  // Without a scene there is no opening to wait for.
  start({ scene }, { players }) {
    scene?.setup(players.map((_, seat) => colorOf({ players }, seat)));
    return scene ? OPENING_MS : 0;
  },
  play,
  // Changes with the round, the round of the feed-off and the craving. Before a feed-off the
  // middle part reads undefined, as in "2 undefined 17", which does no harm in a key.
  question: ({ craving, round, off }) => `${round} ${off?.rounds} ${craving}`,
  call: ({ scene }, { cur, players }) => scene?.visit(cur, players[cur]?.crumbs ?? 0),
  restore({ scene }, { craving }) {
    scene?.restore(craving);
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 3,
  async demo(debug) {
    // The second dart lands next door to the same number, so the craving is read once, before the
    // first throw.
    const craving = debug.state()?.craving ?? 20;
    for (const dart of [
      { segment: craving, multiplier: 3 },
      { segment: LabCommon.right(craving), multiplier: 1 },
    ]) {
      // Asked before each dart, since the game may have ended during the wait.
      if (debug.state()?.over) return;
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<FeastState, FeastScene, FeastView>;
