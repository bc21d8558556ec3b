/*
 * Joins the rules, flat view, scene, HUD and sounds into the one object the kit runs, and adds
 * what computers aim at and a scripted demo. The scene is imported only when `engine` is called
 * and may be absent from the context, so the functions here that drive it allow for that.
 */
import { BULLSEYE, OUTER_BULL } from '../../../common/dart';
import { urlParam } from '../../../common/device';
import { range } from '../../../common/numbers';
import { sleep } from '../../../common/time';
import type { Hit } from '../../../contract/dart';
import { colorOf, playerColor } from '../kit/players';
import type { LabGame } from '../kit/types';
import { type Context, play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { cornerOf, dartsPerTurn, inRing, TopRopeTumbleLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { TopRopeScene } from './scene';
import { sound } from './sounds';
import type { RingState } from './state';
import { type RingView, restingView, tagName } from './view';

const HEAVY_PLAYERS = 9;
const DPR = { light: 1, usual: 1.5 };
const SHOT_PLAYERS = 6;
const DEMO_DART_MS = 2500;

/**
 * Undefined for a seat without a corner, so that callers can fall back or stop.
 */
const firstOf = (state: RingState, seat: number, multiplier: number): Hit | undefined => {
  const segment = cornerOf(state, seat)[0];
  return segment === undefined ? undefined : { segment, multiplier };
};

/** What a computer throws at: everybody while there are many, then the weakest. */
function target(state: RingState): Hit {
  if (state.phase === 'tiebreak') return BULLSEYE;
  // In a run-in the multiplier counts as rungs, so a treble climbs 3.
  if (state.kind === 'runin') return { segment: 20, multiplier: 3 };
  const stamina = (seat: number) => state.w[seat]?.stamina ?? 0;
  const others = inRing(state).filter((seat) => seat !== state.cur);
  // Sorts a copy; among equals the lower seat comes first. With nobody else standing it falls back
  // to the thrower.
  const [weakest = state.cur] = [...others].sort((a, b) => stamina(a) - stamina(b));
  // Three or more opponents make the bull worth it, as it hurts them all; with two at 4 and 2
  // Stamina, the treble goes to the one at 2.
  return others.length > 2 && !state.sd ? BULLSEYE : (firstOf(state, weakest, 3) ?? BULLSEYE);
}

function begin({ scene }: Context, state: RingState): number {
  const wrestlers = state.players.map((_, seat) => ({ name: tagName(state, seat), color: colorOf(state, seat) }));
  return scene?.play(wrestlers, state.set) ?? 0;
}

/** As many as are going to play. */
function gather({ scene, choices }: Context): void {
  scene?.lobby(range(0, choices.n - 1).map(playerColor));
}

export default {
  meta,
  logic: TopRopeTumbleLogic,
  dartsPerVisit: dartsPerTurn,
  // `finish` leaves the seat as it was, so a game won in mid-visit shows through `over`, while
  // `endTurn` changes the seat and zeroes the darts.
  visitEnded: (before, next) =>
    next.over || next.cur !== before.cur || next.phase !== before.phase || (next.dart === 0 && before.dart > 0),
  // Copied, so that nobody can change the shared BULLSEYE through the aim.
  cpu: (state) => ({ seat: state.cur, aim: { ...target(state) } }),
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  async engine(mount, { light, maxDpr }, ctx) {
    const { createTopRope } = await import('./scene');
    return createTopRope(mount, {
      light,
      maxDpr: Math.min(maxDpr, light ? DPR.light : DPR.usual),
      onMoment: (moment) => sound(ctx, moment),
    });
  },
  lobby: gather,
  chosen: gather,
  start: begin,
  play,
  // The cast has to be on stage before its state can be set, hence `begin` first; a finished game
  // gets no turn.
  restore(ctx, state) {
    const { scene } = ctx;
    if (!scene) return;
    begin(ctx, state);
    scene.set(state.w, state.sd);
    if (!state.over) scene.turn(state.cur);
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,

  // A parameter that is 0 or no number gives 6.
  get shotPlayers() {
    return Number(urlParam('n')) || SHOT_PLAYERS;
  },
  async demo(debug) {
    // Chosen from the state of the moment, because the corners are dealt by seed. The second throw
    // misses when no number is left for the ropes, as with ten players.
    const throws: ((state: RingState) => Hit | undefined)[] = [
      (state) => firstOf(state, 1, 3),
      ({ ropes: [rope] }) => (rope ? { segment: rope, multiplier: 1 } : { segment: 0, multiplier: 0 }),
      (state) => firstOf(state, 3, 2),
      () => OUTER_BULL,
      (state) => firstOf(state, 4, 1),
    ];
    for (const choose of throws) {
      const state = debug.state();
      const dart = state && !state.over && choose(state);
      if (!dart) return;
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<RingState, TopRopeScene, RingView>;
