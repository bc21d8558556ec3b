/*
 * Plugs the rules into the lab's game kit: the object below tells the kit how long a visit lasts,
 * what may be done, how the computer aims and how the screen is made. The rules stay in
 * `ZizaVorIdaraLogic`. The scene gets its seats and the public part of the state from here, and
 * answers through callbacks that play sounds or flash the HUD. It is loaded on demand and may be
 * absent, so whatever uses it has to do without.
 */
import { BULL, VISIT_DARTS, worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import { colorOf } from '../kit/players';
import { sounding } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { view, ZizaVorIdaraLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { OrchardScene, Seat } from './scene';
import type { OrchardState } from './state';
import { type OrchardView, restingView } from './view';

const HEAVY_PLAYERS = 6;
const OPENING_MS = 300;
const DEMO_DART_MS = 2500;

const seats = (state: OrchardState): Seat[] =>
  state.players.map(({ name, wellies, bank }, seat) => ({ name, color: colorOf(state, seat), wellies, total: bank }));

export default {
  meta,
  logic: ZizaVorIdaraLogic,
  dartsPerVisit: ({ phase }) => (phase === 'playoff' ? 1 : VISIT_DARTS),
  // `vid` goes up with every new visit or play-off turn, so a change marks the end even when the
  // same seat throws again. `over` is checked as well, since the last visit is followed by no
  // other.
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  offers: (state) => (view(state).canBank ? [{ type: 'bank' }] : []),
  /** A windfall is safe; so is the bull. The computer never banks. */
  cpu(state) {
    // Keys come in ascending order, so the aim is the lowest picked number, for one more windfall
    // apple. With nothing picked in this orchard the bull is the default.
    const [segment = BULL] = Object.keys(view(state).picked).map(Number);
    return { seat: state.cur, aim: { segment, multiplier: 1 } };
  },
  /** A bull before any bush, and a bush before a miss. Which of two bushes is better, only the shown goose tells. */
  best: (readings, { revealed }) =>
    worthMost(readings, ({ segment, multiplier }) => {
      // A shown goose bush scores -1, below the 0 of a miss. Any other bush gives 1, the outer
      // bull 2 and the bullseye 3.
      if (revealed.includes(segment)) return -1;
      return segment === BULL ? 1 + multiplier : Math.sign(segment);
    }),
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  async engine(mount, options, ctx) {
    const { createGoose } = await import('./scene');
    const sound = sounding(ctx);
    // Leaves the view alone while no game is called.
    const flash = (by: OrchardView['flash']) => ctx.called && ctx.setView({ flash: by });
    return createGoose(mount, {
      ...options,
      onDart: sound('tick'),
      onRustle: sound('already'),
      onApple: sound('thud'),
      onFeather: sound('ping'),
      onGolden() {
        ctx.sfx('sparkle');
        flash('golden');
      },
      onWindfall: sound('pop'),
      onHonk() {
        ctx.sfx('horn');
        flash('goose');
      },
      onFlap: sound('whoosh'),
      onSplash: sound('splash'),
      onSpotted: sound('dive'),
      onMiss: sound('already'),
      onFullBasket: sound('cheer'),
      onBank: sound('click', 'thud'),
      onTurn: sound('click'),
      onRound: sound('chime'),
      onWin: sound('victory'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, state) {
    scene?.setPlayers(seats(state));
    scene?.play();
    return scene ? OPENING_MS : 0;
  },
  play,
  restore({ scene }, state) {
    // `view` here is the imported function that strips the secrets, not the `view` property below.
    const { cur: turn, basket, picked, feathers, revealed } = view(state);
    scene?.setPlayers(seats(state));
    scene?.set({ turn, basket, picked, feathers, revealed });
  },

  view: restingView,
  hud,
  flat: (_, moving) => <FlatView view={moving} />,

  shotPlayers: 3,
  shotOpts: { wellies: 1 },
  async demo(debug) {
    const { patch } = debug.state()?.orchard ?? { patch: [20] };
    for (const shot of [`S${LabCommon.left(patch[0] ?? 20)}`, '25']) {
      // Read afresh for each dart, because the game may have ended or gone during the sleep.
      const state = debug.state();
      if (!state || state.over) return;
      debug.dart(shot);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<OrchardState, OrchardScene, OrchardView>;
