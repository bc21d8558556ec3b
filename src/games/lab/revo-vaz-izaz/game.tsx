/*
 * Ties the game's pieces into the one object the lab runs: logic, computer player, scene, flat
 * view, texts and demo. The scene is optional: each hook that drives it does nothing without one,
 * while the flat view draws from state and view alone. Sounds go the other way, as the scene calls
 * back at its moments and the context plays them.
 */
import { worthMost } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { ClassNote, classNote } from '../kit/class/page';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { COLOURS, DiroZodIvovLogic, judge, validate } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { StallMoments } from './scene/moments';
import type { StallState } from './state';
import { restingView, type StallView } from './view';

const OPENING_MS = 400;
const DEMO_DART_MS = 2600;
/** What a dart at one number can bring. */
const MOST_LOTS = 3;
const HIGHEST = 20;

/** Whole parts while they fit one dart, else what is missing, else one part. */
function bestDart({ order, box }: StallState) {
  // With no order any dart will do, so it aims at the top single.
  if (!order) return { segment: HIGHEST, multiplier: 1 };
  const missing = order.a - box;
  const lots = missing / order.u;
  // With 15 missing in parts of 5 this is a treble 5. Four parts are more than one dart holds and
  // go on to the next line.
  if (Number.isInteger(lots) && lots <= MOST_LOTS) return { segment: order.u, multiplier: lots };
  // 20 missing in parts of 5 becomes a single 20; 27 missing in parts of 10 becomes a single 10,
  // to be worked off over several darts.
  return { segment: missing <= HIGHEST ? missing : order.u, multiplier: 1 };
}

export default {
  meta,
  logic: DiroZodIvovLogic,
  // The computer plays for the team whose turn it is.
  cpu: (state) => ({ seat: state.team, aim: bestDart(state) }),
  best: (readings, { order, box, pure }) =>
    order && worthMost(readings, (dart) => judge(order, box, pure, dart).points),
  results,

  async engine(mount, { light, maxDpr }, ctx) {
    // Imported here, so the scene's code loads only when an engine is asked for.
    const { createDiroZodIvov } = await import('./scene');
    return createDiroZodIvov(mount, {
      light,
      maxDpr: light ? Math.min(maxDpr, 1.5) : maxDpr,
      onBell: () => ctx.sfx('bell'),
      onTray: () => ctx.sfx('thud'),
      onBoing: () => ctx.sfx('oops'),
      onTada: () => ctx.sfx('sparkle'),
      // From the third in a row of calls upward, by nth, the sound changes.
      onPerfect: (nth) => ctx.sfx(nth > 2 ? 'sparkle' : 'chime'),
      onServe: () => ctx.sfx('coin'),
      onCheer: () => ctx.sfx('cheer'),
      onFanfare: () => ctx.sfx('fanfare'),
      onShutter: () => ctx.sfx('slide'),
      onMiss: () => ctx.sfx('already'),
      onReveal: () => ctx.sfx('ping'),
    });
  },
  lobby: ({ scene }) => void scene?.lobby(),
  start({ scene }, { players }) {
    scene?.setTeams({ names: players.map(({ name }) => name), colors: players.map(({ color }) => color) });
    scene?.play();
    // Time for the scene to open; without one there is nothing to wait for.
    return scene ? OPENING_MS : 0;
  },
  play,

  restore({ scene }, { team, order, revealed, trays, box }) {
    // The scene's name for the box's content is total.
    scene?.setState({ team, order, revealed, trays, total: box });
  },
  // Changes with the round, the team or the order, so two turns on equal orders still differ.
  question: ({ order, team, round }) => `${round} ${team} ${order?.key}`,
  call: ({ scene }, { team, order }) => order && scene?.setTask(team, order),

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: (seat) => COLOURS[seat] ?? '',
  setupNote(choices) {
    // A refusal comes back as text and turns the note into a warning; otherwise the usual class
    // note is shown.
    const refused = validate(choices.opts);
    const note = refused ? { text: `${refused} (The game will use Fractions.)`, warn: true } : classNote(choices);
    return <ClassNote {...note} />;
  },

  shotPlayers: 4,
  async demo(debug) {
    // Functions rather than fixed darts, as the first two depend on the order and box at the
    // moment of throwing.
    const shots = [
      ({ order }: StallState) => ({ segment: order?.u, multiplier: 1, ring: 'outer' }),
      bestDart,
      () => 'T20',
      () => '25',
    ];
    for (const shot of shots) {
      // Waits before reading the state, so each shot sees what the one before it did.
      await sleep(DEMO_DART_MS);
      const state = debug.state() as StallState | null;
      // Without an order the demo ends early.
      if (!state?.order) return;
      debug.dart(shot(state));
    }
  },
} satisfies LabGame<StallState, StallMoments, StallView>;
