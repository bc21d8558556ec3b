/*
 * Ties the game's rules, events, 2D view, 3D scene and secret screens together for the kit. Darts
 * count in the throwing phase; in between, the offers list the looks and votes that are open to
 * the player called. The scene is loaded on demand and plays its sounds through callbacks. It can
 * be rebuilt from a state at any point, the cards of a running deal included.
 */
import { sleep } from '../../../common/time';
import { playSounds } from '../kit/sounds';
import type { GameConfig, LabGame } from '../kit/types';
import { lineUp, play } from './events';
import { FlatView } from './flat/flat-view';
import { hud, secrets } from './hud';
import { canUndo, DezoreZedoLogic, validate } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { ShipScene } from './scene';
import { type MomentSound, SOUNDS } from './sounds';
import type { ShipState } from './state';
import { callOf, GREY, restingView, type ShipView } from './view';

const HEAVY_PLAYERS = 7;
const WARM_UP = 'S20 S5 S1 T19 S7 S3 S20 S20 MISS S18 S4 S13 S12 D9 S14';
const DEMO = ['T20', 'BULL', 'S5'];
const DEMO_DART_MS = 2500;

/** Two Fizzlers among too few players would be no game: it takes the usual number, and says so. */
function init(config: GameConfig): ShipState {
  // A refused wish does not stop the game. Two Fizzlers for five players end up as one, and the
  // notice joins the reason to the number in play.
  const refusal = validate(config);
  if (!refusal) return DezoreZedoLogic.init(config);
  const state = DezoreZedoLogic.init({ ...config, opts: { ...config.opts, fizzlers: 'auto' } });
  return { ...state, notice: `${refusal}: playing with ${state.nFizz}` };
}

/**
 * In the deal and the vote the current seat still has its old value, so nobody is passed on as
 * being up.
 */
const crewOf = ({ phase, cur, sitOut }: ShipState) => ({ up: phase === 'throw' ? cur : null, sits: sitOut });

export default {
  meta,
  logic: { init, reduce: DezoreZedoLogic.reduce },
  accepts: ({ phase }) => phase === 'throw',
  // A look is the single offer during the deal. In a vote a player cannot choose themselves, and
  // the timeout stays last in the list, where a caller can find it without knowing the choices.
  offers(state) {
    const call = callOf(state);
    if (!call) return [];
    const { kind, seat } = call;
    if (kind === 'deal') return [{ type: 'peek', id: seat }];
    const others = state.vote?.choices.filter((choice) => choice !== seat) ?? [];
    return [...others.map((choice) => ({ type: 'vote', voter: seat, choice })), { type: 'voteTimeout', voter: seat }];
  },
  // A card that has been seen cannot be unseen, so undo needs the view's word as well as the
  // rules'.
  undoRefusal: (state, view) =>
    canUndo(state) && !view?.seen ? null : ['NO UNDO HERE', 'Undo only takes back darts in this round', GREY, 1400],
  dartsPerVisit: ({ dpv }) => dpv,
  visitEnded: (previous, next) =>
    next.over || next.phase !== 'throw' || next.cur !== previous.cur || next.round !== previous.round,
  // While cards and ballots go round nobody is up, whoever threw last.
  cpu: ({ phase, cur }) => (phase === 'throw' ? { seat: cur, aim: { segment: 20, multiplier: 3 } } : null),
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  async engine(mount, options, ctx) {
    // Imported when an engine is asked for, so a game in the 2D view does not have to load the
    // scene.
    const { createShip } = await import('./scene');
    const plays = (moment: MomentSound) => () => playSounds(ctx, SOUNDS[moment]);
    return createShip(mount, {
      ...options,
      onPump: plays('pump'),
      onInflate: plays('inflate'),
      onLeak: plays('leak'),
      onPatch: plays('patch'),
      onThud: plays('thud'),
      onCard: plays('card'),
      onBallot: plays('card'),
      // A null result means that nobody sits out.
      onResult: (out) => playSounds(ctx, SOUNDS[out === null ? 'nobody' : 'chair']),
      onLaunch: plays('launch'),
      onRaspberry: plays('raspberry'),
      onReveal: plays('reveal'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, state) {
    lineUp(scene, state);
    scene?.restore({ puffs: 0, target: state.target, sits: null, up: null });
  },
  play,
  question: ({ round }) => round,
  call: ({ scene }, state) => scene?.callUp(crewOf(state)),
  restore({ scene }, state) {
    if (!scene) return;
    const { phase, puffs, target, peeked } = state;
    lineUp(scene, state);
    scene.restore({ puffs, target, ...crewOf(state) });
    // During the deal the cards are put out again, with a tick for those who have already looked.
    if (phase !== 'deal') return;
    scene.deal();
    for (const seat of peeked) scene.tick(seat);
  },

  view: restingView,
  hud,
  layer: secrets,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 5,
  async demo(debug) {
    for (const dart of WARM_UP.split(' ')) debug.dart(dart);
    // Takes the first offer until none is left, which after the warm-up means that everybody looks
    // at their card.
    for (let call = debug.offers()[0]; call; call = debug.offers()[0]) debug.act(call);
    // Waits for the show to catch up, so the demo darts are seen one at a time.
    while (!debug.idle()) await sleep(100);
    for (const dart of DEMO) {
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<ShipState, ShipScene, ShipView>;
