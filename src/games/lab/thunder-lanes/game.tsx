/*
 * Joins the parts of the game into the one definition that the kit runs: rules, show, head-up
 * display, 2D picture and the optional scene. Throws go to the logic, the resulting events to
 * `play`, and `restore` puts a scene straight to a given state without a show. Sounds have two
 * sources: the scene's callbacks when it draws, and the event handlers when the picture is flat.
 */
import { VISIT_DARTS, worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { colorOf, nameOf } from '../kit/players';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { bestAim, perfectScore, ThunderLanesLogic } from './logic';
import meta from './meta.json';
import { knock } from './pins';
import { results, solo } from './results';
import type { LanesScene } from './scene';
import { crash, ROLL } from './sounds';
import type { LanesState } from './state';
import { type LanesView, restingView } from './view';

const OPENING_MS = 500;
const DEMO_DART_MS = 2600;

export default {
  meta,
  logic: ThunderLanesLogic,
  // A roll-off gives each seat a single dart.
  dartsPerVisit: ({ phase }) => (phase === 'rolloff' ? 1 : VISIT_DARTS),
  // A finished game ends the visit whether or not `vid` has changed.
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  cpu: (state) => ({ seat: state.cur, aim: bestAim(state) }),
  // Each reading is tried on the pins that stand now, with this seat's luck and bumpers, so even a
  // miss can count for one pin.
  best: (readings, { standing, lucky, players, cur }) =>
    worthMost(readings, (dart) => knock(standing, dart, { lucky, bumper: players[cur]?.bumpers }).fallen.length),
  results,
  solo,

  async engine(mount, options, ctx) {
    // Loaded on demand. Other modules import only the scene's types, so a game in 2D does not
    // fetch it.
    const { createLanes } = await import('./scene');
    return createLanes(mount, {
      ...options,
      // The scene calls these as things happen on the lane, so the sounds keep to its timing.
      // `bowl` leaves its scene branch before its own sounds, or each ball would be heard twice.
      onRoll: () => ctx.sfx(...ROLL),
      onCrash: (pins) => ctx.sfx(...crash(pins)),
      onGutter: () => ctx.sfx('oops', 'thud'),
      onBump: () => ctx.sfx('pop'),
      onWobble: () => ctx.sfx('slide'),
      onThunder: () => ctx.sfx('boom', 'sunk'),
      onResult: (kind) =>
        ctx.sfx(...(kind === 'sweep' ? (['whoosh'] as const) : kind === 'open' ? [] : (['cheer'] as const))),
      onTurkey: () => ctx.sfx('horn'),
      onStrut: () => ctx.sfx('pop'),
      onRollOff: () => ctx.sfx('drum'),
      onCelebrate: (perfect) => ctx.sfx('victory', 'cheer', ...(perfect ? (['sparkle'] as const) : [])),
    });
  },
  lobby({ scene }) {
    scene?.lobby();
    // Both numbers are shown in the lobby; `start` then sets what the game's option says.
    scene?.setPinNumbers(true);
  },
  start(ctx, state) {
    ctx.scene?.play();
    ctx.scene?.setPinNumbers(state.pinNumbers);
    const frames = `${state.framesEach} frames`;
    if (state.solo) ctx.banner('BOWL!', `${frames} · chase ${perfectScore(state)}`, colorOf(state, 0), 1600);
    else ctx.banner(`${nameOf(state, 0)} bowls first`, `${frames} each`, colorOf(state, 0), 1600);
    return OPENING_MS;
  },
  play,
  restore({ scene }, state) {
    const { standing, pinNumbers, phase } = state;
    // The dark lane is worked out from the phase, so undoing out of a roll-off brings the light
    // back.
    scene?.restore({ standing, pinNumbers, dark: phase === 'rolloff' });
  },
  call: ({ scene }, state) => scene?.setColor(colorOf(state, state.cur)),

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  setupNote: () => <p class="tl-note">Rovevur: a missed dart still tips over the front pin.</p>,

  shotPlayers: 2,
  async demo(debug) {
    for (const dart of ['T20', 'S1', 'D12']) {
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<LanesState, LanesScene, LanesView>;
