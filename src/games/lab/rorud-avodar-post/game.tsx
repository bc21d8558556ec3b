/*
 * Ties the parts of the game together for the lab: rules, events, scene, flat view, HUD and what
 * is kept between games. Before a game, kept data is turned into config; after it, the result is
 * folded back into the same store. The scene reports its sounds through callbacks, and the flat
 * view is drawn from state and view alone.
 */
import { isRecord } from '../../../common/guard';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import { playSounds, sounding } from '../kit/sounds';
import type { LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { mapOf, withGame } from './kept';
import { cpuAim, type PostConfig, RorudAvodarLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { PostScene } from './scene';
import { HONK, KNOCKS, STAMP, TOOT } from './sounds';
import type { PostState } from './state';
import { colorOf, type PostView, restingView } from './view';

const OPENING_MS = 600;
const PARCEL_SOUND = { first: 'chime', delivered: 'pop', extra: 'coin' } as const;
const DEMO_FIRST_MS = 600;
const DEMO_NEXT_MS = 2500;

export default {
  meta,
  logic: RorudAvodarLogic,
  // A last visit may end the game without a new vid, so over counts as well.
  visitEnded: (previous, next) => next.over || next.vid !== previous.vid,
  cpu: (state) => ({ seat: state.cur, aim: cpuAim(state) }),
  prepare(config, { kept, online }): PostConfig {
    const rates = mapOf(kept, config.players[0]?.name ?? '');
    // The carry is what the last finished game left for the next one; rates come from the first
    // player's map only.
    return { ...config, online, carry: isRecord(kept) ? kept.carry : undefined, rates };
  },
  kept: { key: 'plix-rorud-avodar-post', after: withGame },
  results,

  async engine(mount, options, ctx) {
    // Loaded on demand, as the other import from the scene is only a type.
    const { createRorudAvodar } = await import('./scene');
    const sound = sounding(ctx);
    const scene = await createRorudAvodar(mount, {
      ...options,
      onDrive: sound(TOOT),
      onParcel: (kind) => ctx.sfx(PARCEL_SOUND[kind]),
      onFlag: sound('sparkle'),
      onKnock: () => playSounds(ctx, KNOCKS),
      onPuff: sound('already'),
      onSplash: sound('splash'),
      onStamp: sound(STAMP),
      onGoose: sound(HONK),
      onFlourish: sound('fanfare'),
      onBell: sound('bell'),
      onCheer: sound('cheer'),
    });
    // A function, so that the scene reads the latest called state at each call; there is no
    // address once the round is over.
    scene.address = () => (ctx.called && !ctx.called.over ? ctx.called.stop : null);
    return scene;
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, { players }) {
    scene?.setPlayers(players.length);
    return scene ? OPENING_MS : 0;
  },
  play,
  restore({ scene }, state) {
    // Puts the scene straight to a state, as after an undo, without playing events. The way is not
    // in the state and is worked out by the resting view.
    const { stop, order, pos, played, visit, over, cur } = state;
    const { way } = restingView(state);
    // The rules count a delivery when its visit ends; its flag flies already.
    const flags = visit?.delivered ? [...state.flags, [Number(stop), cur] as const] : state.flags;
    scene?.restore({ stop: over ? null : stop, order, pos, way, flags, played, lit: !!visit?.glow });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: colorOf,

  shotPlayers: 2,
  /** Next door, and then the parcel is delivered. */
  async demo(debug) {
    // Read once before the first dart, so that the second still goes to the same village.
    const stop = Number(debug.state()?.stop);
    await sleep(DEMO_FIRST_MS);
    debug.dart({ segment: LabCommon.right(stop), multiplier: 1, ring: 'outer' });
    await sleep(DEMO_NEXT_MS);
    debug.dart({ segment: stop, multiplier: 1, ring: 'outer' });
  },
} satisfies LabGame<PostState, PostScene, PostView>;
