/*
 * Ties the rules, the 3D scene, the flat view and the texts together into one game for the lab's
 * kit. The logic alone decides what happens; the hooks here pass its states on to the scene, which
 * may be absent, so each of them also has to work without one. Scene callbacks turn into sounds
 * and read-out jokes.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import type { Effect } from '../kit/effects';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { loadJokes } from './jokes';
import { baseTreat, seasonOf, target, treatsIn, ZaruzureRidodezLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { StockingScene } from './scene';
import { hideSlip, readJoke } from './slip';
import type { RidodezState } from './state';
import { colorOf, type RidodezView, restingView } from './view';

const DEMO_DART_MS = 2500;
const OPENING_MS = 300;

const ownersOf = (state: RidodezState) =>
  state.players.map(({ name, size }, seat) => ({ name, size, color: colorOf(state, seat) }));

export default {
  meta,
  logic: ZaruzureRidodezLogic,
  // The rules read no clock, so the day that picks the season is handed in here. A date already
  // among the options comes later in the spread and wins.
  prepare: (config, { today }) => ({ ...config, opts: { date: today, ...config.opts } }),
  dartsPerVisit: ({ phase }) => (phase === 'lc' ? 1 : VISIT_DARTS),
  // A new round opens a visit too, so its event needs no test of its own.
  visitEnded: (_, next) => next.over || next.events.some(({ t }) => t === 'visit' || t === 'lcVisit'),
  cpu: (state) => ({
    seat: state.cur,
    aim: state.phase === 'lc' ? { segment: 25, multiplier: 2 } : { segment: target(state), multiplier: 1 },
  }),
  results,

  // Only Christmas has a fireplace.
  uses3D: ({ opts }) => seasonOf(opts) === 'christmas',
  heavy: ({ players }) => players.length > 6,
  async engine(mount, options, ctx) {
    // Imported on demand, so the scene's code is fetched only when an engine is really built.
    const { createZaruzureRidodez } = await import('./scene');
    const sound =
      (...effects: Effect[]) =>
      () =>
        void (ctx.called && ctx.sfx(...effects));
    return createZaruzureRidodez(mount, {
      ...options,
      onTinkle: sound('chime'),
      onJingle: sound('bell'),
      onThump: sound('thud'),
      onHoHo: sound('horn'),
      onWhoosh: sound('whoosh'),
      onRustle: sound('short'),
      onTwinkle(bullseye) {
        ctx.sfx('sparkle');
        if (bullseye) ctx.later(250, () => ctx.sfx('chime'));
      },
      onBells: sound('bell', 'cheer'),
      onCrackerUp: sound('slide'),
      onSnap: sound('boom'),
      onPrize: sound('coin'),
      onJoke: (joke) => readJoke(ctx, joke),
      onCrown: sound('cheer'),
      onFanfare: sound('victory'),
    });
  },
  lobby({ scene }) {
    hideSlip();
    scene?.lobby();
  },
  start({ scene }, state) {
    hideSlip();
    // A failed load must not stop the game: jokeOf then answers with an empty joke.
    loadJokes(state.skin).catch(() => {});
    scene?.setPlayers(ownersOf(state));
    scene?.play();
    return scene ? OPENING_MS : 0;
  },
  play,
  restore({ scene }, state) {
    hideSlip();
    if (!scene) return;
    scene.play();
    // After a restore the scene has seen no events, so wreath and stockings are set straight from
    // the state.
    scene.newWreath(state.layout, true);
    for (const [seat, player] of state.players.entries()) scene.setStocking(seat, treatsIn(player));
  },
  call({ scene }, { cur, players, phase }) {
    const thrower = players[cur];
    // Treats play no part in the Last Cracker, so the thrower is shown there with an empty list.
    scene?.turn(cur, thrower && phase === 'play' ? treatsIn(thrower) : []);
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 3,
  shotOpts: { little: 1, big: 1 },
  async demo(debug) {
    const { layout } = debug.state() ?? {};
    if (!layout) return;
    const [first = 1, ...others] = LabCommon.ORDER.filter((number) => number !== layout.star);
    // A second number with the same treat always exists: each treat lies on four, and the Star
    // covers one number at most of them.
    const twin = others.find((number) => baseTreat(layout, number) === baseTreat(layout, first));
    // From a fresh game the first dart brings a new treat, the second hits one already held, and
    // the third hits the Star. That ends the visit, so both bulls belong to the next player.
    for (const shot of [`S${first}`, `T${twin}`, `S${layout.star}`, 'BULL', '25']) {
      if (!debug.state() || debug.state()?.over) return;
      debug.dart(shot);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<RidodezState, StockingScene, RidodezView>;
