/*
 * Ties the rules, the scene, the flat view, the hud and the stored record into the one object that
 * the lab's kit works with. The logic decides what happens, and the hooks here pass the resulting
 * state on to the scene. Hooks that touch the scene allow for there being none, so a match can
 * also run on the flat view alone. The clock's key joins the visit and the number of its darts,
 * and so changes with each dart.
 */
import { dartOf } from '../../../common/checkout';
import { points, worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import type { Effect } from '../kit/effects';
import { colorOf } from '../kit/players';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat';
import { levelIndex } from './house';
import { hud } from './hud';
import { bullRank, busts, DidorArozurivLogic } from './logic';
import meta from './meta.json';
import { honoursOf, KEY, withMatch } from './record';
import { results } from './results';
import type { ChampionScene } from './scene';
import type { ChampionState } from './state';
import { type ChampionView, nextShot, restingView, slateOf, target } from './view';

const OPENING_MS = 400;
/** The house answers after the third dart. */
const DEMO_DARTS = [
  ['T20', 2600],
  ['T20', 2600],
  ['S20', 7000],
  ['T19', 2600],
  ['S19', 2600],
  ['S7', 2600],
] as const;

export default {
  meta,
  logic: DidorArozurivLogic,
  /** Two devices would not run out of time at the same moment. */
  onlineOpts: { clock: 0 },
  dartsPerVisit: ({ phase }) => (phase === 'bull' ? 1 : 3),
  // The end of the match is asked for as well, so that a last visit counts as ended even if no new
  // vid follows it.
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  cpu: (state) => ({ seat: state.cur, aim: dartOf(nextShot(state)) }),
  best: (readings, { players, cur, phase }) =>
    worthMost(readings, (dart) => {
      if (phase === 'bull') return bullRank(dart);
      // A bust ranks at -1, below a dart worth nothing. With 45 left, a single 20 is therefore
      // chosen over a treble 20.
      return busts(players[cur]?.rem ?? 0, dart) ? -1 : points(dart);
    }),
  clock: {
    // Every dart has the whole time.
    limit: ({ clock, phase, vid, visit }) =>
      clock && phase === 'play' ? { key: `${vid} ${visit.length}`, seconds: clock } : null,
    // Sounds through the last five seconds; left is null when no time is running.
    tick: (ctx, left) => void (left !== null && left <= 5 && ctx.sfx('tick')),
    timeOut: () => ({ type: 'clock' }),
  },
  kept: { key: KEY, after: withMatch },
  results,

  async engine(mount, options, ctx) {
    // Loaded only when a scene is wanted. The import at the top is of a type alone and vanishes
    // when compiled; a plain import there would load the scene along with the game.
    const { createChampion } = await import('./scene');
    // Returns a handler, so the effect plays when the scene calls it and not while the options are
    // being built.
    const sound = (effect: Effect) => () => ctx.sfx(effect);
    return createChampion(mount, {
      ...options,
      onThud: sound('thud'),
      onBeat: sound('thud'),
      onThrow: sound('whoosh'),
      onChalk: sound('sparkle'),
    });
  },
  lobby({ scene, choices, kept }) {
    scene?.setHouse(levelIndex(choices.opts.house));
    scene?.setHonours(honoursOf(kept.now));
    scene?.setScores(null);
    scene?.lobby();
  },
  chosen: ({ scene, choices }) => void scene?.setHouse(levelIndex(choices.opts.house)),
  start({ scene, kept }, state) {
    scene?.setHouse(state.house.idx);
    scene?.setHonours(honoursOf(kept.now));
    scene?.play();
    scene?.setScores(slateOf(state, restingView(state)));
    // The opening pause is asked for only where there is a scene to show it.
    return scene ? OPENING_MS : 0;
  },
  play,
  restore({ scene, kept }, state) {
    scene?.setHouse(state.house.idx);
    // Unlike lobby and start, which read kept.now, this takes the honours from kept.before; the
    // two are not interchangeable.
    scene?.setHonours(honoursOf(kept.before));
    scene?.play();
    scene?.setScores(slateOf(state, restingView(state)));
    // Puts the darts of an unfinished visit back in the thrower's colour, then the aim and the
    // tension that go with this state, since no events are played here to bring them about.
    scene?.stick(state.visit, colorOf(state, state.cur));
    scene?.aimAt(target(state));
    scene?.tension(state.house.onFinish && state.phase === 'play');
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 1,
  shotOpts: { first: 'players', house: 60 },
  async demo(debug) {
    // One dart at a time, each waiting out its pause, so that the order holds. The six make two
    // visits, of 140 and 83.
    for (const [code, ms] of DEMO_DARTS) {
      debug.dart(code);
      await sleep(ms);
    }
  },
} satisfies LabGame<ChampionState, ChampionScene, ChampionView>;
