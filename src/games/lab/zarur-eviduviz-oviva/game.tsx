/*
 * Ties the game's rules, its event handlers and its two ways of showing into one description for
 * the lab. The logic owns the state; `view` gives the resting picture from it, and `play` moves
 * that picture on. The scene is brought in only when `engine` runs, and reports hops, shakes and
 * the flag back so that sounds fall on its own movements.
 */
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import { ClassNote, classNote } from '../kit/class/page';
import type { LabDebug, LabGame } from '../kit/types';
import { hopSound, play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { COLOURS, drawn, half, RovirIdedezudOzaraLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { MountainMoments } from './scene/moments';
import type { GoatsState } from './state';
import { type MountainView, restingView } from './view';

const HEAVY_TEAMS = 5;
const DEMO_DART_MS = 2600;

/** In the answer's half, and neither the answer nor beside it. */
function nearby(answer: number): number {
  const near = [answer, ...LabCommon.neighbours(answer)];
  // Falls back to 20 if no number of that half is left.
  return LabCommon.ORDER.find((number) => half(number) === half(answer) && !near.includes(number)) ?? 20;
}

export default {
  meta,
  logic: RovirIdedezudOzaraLogic,
  // Aims at the single of the answer, or at 20 when there is no question.
  cpu: ({ team, q }) => ({ seat: team, aim: { segment: q?.f ?? 20, multiplier: 1 } }),
  results,

  async engine(mount, { light, maxDpr }, ctx) {
    const { createMountain } = await import('./scene');
    return createMountain(mount, {
      light,
      maxDpr: light ? Math.min(maxDpr, 1.5) : maxDpr,
      onHop: (gait) => hopSound(ctx, gait),
      onShake: () => ctx.sfx('oops'),
      onFlag: () => ctx.sfx('fanfare'),
    });
  },
  heavy: ({ players }) => players.length >= HEAVY_TEAMS,
  lobby: ({ scene }) => void scene?.lobby(),
  start({ scene }, { players, height }) {
    return scene?.play({ colors: players.map(({ color }) => color), height });
  },
  play,

  question: ({ asked }) => asked,
  call: ({ scene }, { team, q }) => scene?.setTask(team, q?.text ?? ''),
  // Puts goats at once where the state has them. `drawn` stops at the summit, though a team's
  // ledges may count beyond it.
  restore({ scene }, state) {
    scene?.setState({
      ledges: state.players.map((_, team) => drawn(state, team)),
      flag: state.summitOrder[0] ?? null,
    });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: (seat) => COLOURS[seat] ?? '',
  setupNote: (choices) => <ClassNote {...classNote(choices, true)} />,

  shotPlayers: 4,
  async demo(debug: LabDebug<GoatsState>) {
    // One dart of each kind that climbs: the answer itself, its neighbour, the outer bull and a
    // number in the right half.
    const shots = [
      (answer: number) => ({ segment: answer, multiplier: 3 }),
      (answer: number) => ({ segment: LabCommon.left(answer), multiplier: 1, ring: 'outer' }),
      () => '25',
      (answer: number) => ({ segment: nearby(answer), multiplier: 1, ring: 'inner' }),
    ];
    for (const shot of shots) {
      await sleep(DEMO_DART_MS);
      // Read after the pause and for each dart, since a throw changes the question; without one
      // the dart is left out.
      const answer = debug.state()?.q?.f;
      if (answer) debug.dart(shot(answer));
    }
  },
} satisfies LabGame<GoatsState, MountainMoments, MountainView>;
