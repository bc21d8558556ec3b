/*
 * Binds the harbour's rules, events, HUD and two pictures into one game for the lab. The logic
 * produces states and events, `play` turns the events into a show, and `hud` and `flat` draw from
 * state and view together. The 3D scene is optional: hooks that use it reach it with `?.`, and its
 * callbacks supply the sounds. `restore` sets the scene straight from a state, without playing
 * events.
 */
import { points, worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { withSessions } from '../kit/sessions';
import { sounding } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { classify, litBerths, worth } from './berths';
import { play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { cpuAim, lightsShown, Vuvir32Logic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { HarbourScene } from './scene';
import type { HarbourState } from './state';
import { record } from './stats';
import { colorOf, type HarbourView, restingView, sumHidden } from './view';

const OPENING_MS = 300;
const DEMO_FIRST_MS = 300;
const DEMO_DART_MS = 2500;
const DEMO_DARTS = [
  [20, 19],
  [5, 1, 3, 7, 9],
];

export default {
  meta,
  logic: Vuvir32Logic,
  dartsPerVisit: ({ allowed }) => allowed,
  // The end of the game is tested by itself, so it ends the visit even if `vid` stays the same.
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  offers: ({ over }) => (over ? [] : [{ type: 'anchor' }]),
  cpu: (state) => ({ seat: state.cur, aim: cpuAim(state) }),
  // Rates each reading by the score it leaves and the darts still to come after it: with 3 allowed
  // and 1 thrown, that is 1.
  best: (readings, { rem, allowed, visit, fav }) =>
    worthMost(readings, (dart) => worth(rem - points(dart), allowed - visit.length - 1, fav)),
  kept: {
    key: 'plix-vuvir-32',
    after: (before, state) =>
      withSessions(
        before,
        state.players.map((player) => ({ name: player.name, record: record(state, player) })),
      ),
  },
  results,

  async engine(mount, options, ctx) {
    // Loaded on demand, so the scene's code is not fetched until an engine is wanted.
    const { createHarbour } = await import('./scene');
    const sound = sounding(ctx);
    return createHarbour(mount, {
      ...options,
      onBell: sound('bell'),
      onChug: sound('tick'),
      onLights: sound('chime'),
      onAnchor: sound('drum'),
      onSplash: sound('splash'),
      onRope: sound('whoosh'),
      onTie: (_, result) => result === 'bronze' && ctx.sfx('coin'),
      onHorn(result) {
        ctx.sfx('horn');
        // The fanfare follows 350 ms later, so it does not drown the horn.
        if (result === 'gold') ctx.later(350, () => ctx.sfx('fanfare'));
      },
      onGull: sound('dive'),
      onScrape: sound('sunk'),
      onStamp: sound('thud'),
      onFirework: sound('pop'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, { players }) {
    scene?.play(players.length);
    return scene ? OPENING_MS : 0;
  },
  play,
  question: ({ round, tide }) => `${round} ${tide}`,
  // An empty list is sent too, so lights from the score before do not stay on.
  call: ({ scene }, state) => scene?.lights(lightsShown(state) ? litBerths(state.rem, state.fav) : []),
  restore({ scene }, state) {
    const { tide, cur, over, moored, rem, fav, players, order, sudden } = state;
    // The scene gets the Tide in place of a hidden score, or a restored boat would show it.
    const left = sumHidden(state) ? tide : rem;
    // A moored boat keeps its berth, the thrower's boat lies at its score, and the others get
    // null.
    const boats = players.map((_, seat) => moored[seat] ?? (seat === cur && !over ? { left } : null));
    scene?.restore(tide, cur, boats, !over && lightsShown(state) ? litBerths(rem, fav) : [], sudden?.ids ?? order);
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: colorOf,

  shotPlayers: 2,
  shotOpts: { lights: 'on' },
  /** Leaves the visit open, with the lights on. */
  async demo(debug) {
    await sleep(DEMO_FIRST_MS);
    for (const choices of DEMO_DARTS) {
      const { rem = 0, fav = 'both' } = debug.state() ?? {};
      // Gold or aground would end the visit. From 60, a 20 leaves the Gold 40, so 19 is thrown. If
      // no choice will do, a single 1 is.
      const stays = (segment: number) => !['gold', 'aground'].includes(classify(rem - segment, fav));
      debug.dart({ segment: choices.find(stays) ?? 1, multiplier: 1 });
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<HarbourState, HarbourScene, HarbourView>;
