/*
 * Joins the rules, playback, scene, flat picture and figures of this game into the one object that
 * the kit runs. The rules' state is the common source: the scene is set up or restored from it,
 * and the views are derived from it and the events.
 */
import { sleep } from '../../../common/time';
import { sounding } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { withGame } from './kept';
import { cpuAim, target, ZuzAroredLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { JunctionScene } from './scene';
import { BAA, BRAKES, CHUFF, TWO_WHISTLES, WHISTLE } from './sounds';
import type { JunctionState } from './state';
import { closedLine, colorOf, type JunctionView, restingView } from './view';

const OPENING_MS = 200;
const DEMO_FIRST_MS = 600;
const DEMO_NEXT_MS = 2600;

export default {
  meta,
  logic: ZuzAroredLogic,
  // Either sign is enough, so a last visit counts as ended even if no new `vid` follows it.
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  cpu: (state) => ({ seat: state.cur, aim: cpuAim(state) }),
  kept: { key: 'plix-zuz-arored', after: withGame },
  results,

  async engine(mount, options, ctx) {
    // Loaded on demand. The import of scene at the top is for types alone, so flat play does not
    // need its code.
    const { createJunction } = await import('./scene');
    const sound = sounding(ctx);
    const scene = await createJunction(mount, {
      ...options,
      onAllClear: sound(WHISTLE),
      onPoints: sound('thud', 'click'),
      onSurge: sound(CHUFF),
      onClean: sound('ping'),
      onWhistle: (long) => ctx.sfx(long ? TWO_WHISTLES : WHISTLE),
      onStale: sound(BRAKES, BAA),
      onBell: sound('bell'),
      onFlare: sound('fanfare'),
      onDepart: sound('whoosh'),
      onChime: sound('chime'),
    });
    // A function and not a value, so the scene gets the line of the moment whenever it asks.
    scene.signal = () => ctx.called && target(ctx.called);
    return scene;
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, { players }) {
    scene?.setPlayers({ names: players.map(({ name }) => name), miles: players.map(() => 0) });
    return scene ? OPENING_MS : 0;
  },
  play,
  restore({ scene }, state) {
    // Without a target the scene still needs a line to show, and 20 stands in.
    const line = target(state) ?? 20;
    scene?.restore({
      active: state.over ? null : state.cur,
      line,
      closed: closedLine(state, line),
      sectionMiles: state.secMiles,
      miles: state.players.map(({ miles }) => miles),
    });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: colorOf,

  shotPlayers: 2,
  /** A treble, and a single after it. */
  async demo(debug) {
    await sleep(DEMO_FIRST_MS);
    // The target is read again before the second dart, since the first may have moved the signal.
    for (const multiplier of [3, 1]) {
      const state = debug.state();
      debug.dart({ segment: (state && target(state)) ?? 20, multiplier, ring: 'outer' });
      await sleep(DEMO_NEXT_MS);
    }
  },
} satisfies LabGame<JunctionState, JunctionScene, JunctionView>;
