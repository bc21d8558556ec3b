/*
 * Puts the game together for the host: the rules, the wording of the HUD, and two ways to show it,
 * a 3D scene and FlatView. The scene's code is imported only when `engine` runs. The other hooks
 * may find no scene, so they call it with `?.` and do nothing without one. Seats and sides are
 * different numbers here, since five or more players sit in pairs, and colours go by side.
 */
import { points, VISIT_DARTS, worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { pairedSides } from '../kit/sides';
import { playSounds } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { apply } from './charge';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { cpuAim, RozoViLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { RozoViScene } from './scene';
import { SOUNDS } from './sounds';
import type { RozoViState } from './state';
import { bestShot, colorOf, isFlat, type RozoViView, restingView } from './view';

const OPENING_MS = 300;
const DEMO_FIRST_MS = 300;
const DEMO_SECOND_MS = 2600;

export default {
  meta,
  logic: RozoViLogic,
  dartsPerVisit: ({ phase }) => (phase === 'shoot' ? 1 : VISIT_DARTS),
  // `vid` rises with each call to the throw, so it tells visits apart even when a solo player
  // follows himself. The end of the game calls nobody up and needs its own check.
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  offers: ({ phase }) => (phase === 'play' ? [{ type: 'next' }] : []),
  cpu: (state) => ({ seat: state.cur, aim: cpuAim(state) }),
  best: (readings, { phase, sides, curSide, target, opts }) =>
    worthMost(readings, (dart) => {
      if (phase === 'shoot') return points(dart);
      // The nearest reading has to be worth most, hence the minus sign. At 20 with a Target of 30,
      // S1 makes 21 and is worth -9; landing on the Target is worth 0, the highest there is.
      return -Math.abs(apply(sides[curSide]?.charge ?? 0, target, dart, opts.bull).after - target);
    }),
  results,

  async engine(mount, options, ctx) {
    const { createRozoVi3D } = await import('./scene');
    // Gives back a function, so the sound plays when the scene calls it and not while the options
    // are built.
    const sound = (moment: keyof typeof SOUNDS) => () => playSounds(ctx, SOUNDS[moment]);
    return createRozoVi3D(mount, {
      ...options,
      onNeon: sound('neon'),
      onDialsSet: sound('dials'),
      // The kind itself picks the sound, so SOUNDS needs an entry for each kind that the scene
      // reports.
      onZip: (_, kind) => playSounds(ctx, SOUNDS[kind]),
      onClunk: sound('clunk'),
      onHum: sound('pull'),
      onClick: sound('pulled'),
      onMiss: sound('miss'),
      onRozoVi: sound('lock'),
      onFizzle: sound('soClose'),
      onPowerDown: sound('flat'),
      onAlarm: sound('alarm'),
      onSteam: sound('steam'),
      onCelebrate: sound('party'),
    });
  },
  lobby({ scene }) {
    scene?.lobby();
  },
  start({ scene }, { sides }) {
    scene?.setup(sides.map((_, side) => colorOf(side)));
    return scene ? OPENING_MS : 0;
  },
  play,
  // Stays the same through the visits of a round, such as "play 2", and changes with the round or
  // the phase.
  question: ({ round, phase }) => `${phase} ${round}`,
  call: ({ scene }, { curSide }) => scene?.setThrower(curSide),
  restore({ scene }, state) {
    const { start, target, sides, shoot } = state;
    scene?.restore({
      start,
      target,
      sides: sides.map(({ charge, locked }) => ({ charge, locked, flat: isFlat(charge, start) })),
    });
    // `shoot` stays set after a shoot-off is won, so a restored final screen shows the best dart
    // too.
    if (shoot) scene?.showBest(bestShot(restingView(state)));
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  // With five seats, seats 0 and 1 share the first colour and seat 4 has the third.
  seatColor: (seat, { n }) => colorOf(pairedSides(n).findIndex((members) => members.includes(seat))),

  shotPlayers: 2,
  shotOpts: { hint: 'on' },
  async demo(debug) {
    await sleep(DEMO_FIRST_MS);
    debug.dart('S20');
    await sleep(DEMO_SECOND_MS);
    debug.dart('D5');
  },
} satisfies LabGame<RozoViState, RozoViScene, RozoViView>;
