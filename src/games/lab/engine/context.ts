/*
 * Wraps a runner in two plain objects: the context handed to a game's hooks, and a handle for
 * driving the game from outside. Getters read the runner's live state at each access, while
 * actions, banners, sounds and waits pass on to the part of the runner that owns them. Neither
 * object keeps state of its own.
 */
import { LabCommon } from '../../show/common';
import { waitOut } from '../../show/timeline';
import { SFX, type Sound } from '../kit/effects';
import type { KitContext, KitScene, LabDebug, LabState } from '../kit/types';
import type { Runner } from './runner';

/** What a game's hooks may see and do. Its functions work detached, so hooks can take them apart. */
export function createContext<State extends LabState, Scene extends KitScene, View>(
  runner: Runner<State, Scene, View>,
): KitContext<State, Scene, View> {
  const { around, called, display, intake, stage, timeline, view } = runner;
  // Null means that nothing was played, because the input was no action of the game or the step
  // gave no state. Hooks get that as false.
  const actLocal = (action: unknown) => intake.act(action) !== null;
  const sfx = (...sounds: Sound[]) => {
    if (runner.quiet) return;
    for (const sound of sounds) around.sound(typeof sound === 'string' ? SFX[sound] : sound);
  };
  return {
    // A getter, since a plain property would freeze the value at creation. Whoever destructures it
    // gets the value of that instant.
    get called() {
      return called.value;
    },
    get scene() {
      return stage.scene.value;
    },
    get flat() {
      return stage.flat.value;
    },
    get idle() {
      return timeline.idle;
    },
    get behind() {
      return timeline.behind;
    },
    get helpOpen() {
      return display.helpOpen.value;
    },
    get paused() {
      return runner.paused;
    },
    // Before the first call no state is on the screen, and seat 0 stands in.
    get thrower() {
      return runner.throwerOf(called.value ? runner.seatOf(called.value) : 0);
    },
    get secondsLeft() {
      return runner.clock.left;
    },
    get choices() {
      return runner.setup.choices.value;
    },
    get kept() {
      return runner.memory.kept;
    },
    get view() {
      return view.value;
    },
    light: around.weak,
    shot: around.shot,
    ready: stage.ready,
    // A shallow merge: { vi: 3 } on { vi: 2, moment: null } leaves the moment alone. Before there
    // is a view, changes are dropped.
    setView(changes) {
      if (view.value) view.value = { ...view.value, ...changes };
    },
    beside: (showing) => void runner.beside.push(Promise.resolve(waitOut(showing, timeline))),
    // Waits for what is in the list at this instant; a showing added later is not waited for.
    allSeen: () => Promise.all(runner.beside),
    glance: () => runner.call.glance(),
    read: (state) => runner.call.read(state),
    // Speaks of the new state from here on, even if its task is already up. An ended game has no
    // next task, so it is left to finish.
    call: (state) => void (runner.isOver(state) || runner.call.makeTold(state)),
    async finish(state, named) {
      if (!runner.isOver(state)) return;
      await runner.call.read(state);
      runner.finish(state, named);
    },
    banner: (...banner) => void (runner.call.outdated || runner.call.tell(...banner)),
    cover(content, onTap) {
      display.cover.value = content ? { content, onTap } : null;
    },
    sfx,
    flatSfx: (...sounds) => void (stage.scene.peek() || sfx(...sounds)),
    announce: (...clips) => around.post({ type: 'plix:announce', clips }),
    say: (text) => around.post({ type: 'plix:say', text }),
    wait: (ms) => timeline.wait(ms),
    later: (ms, action) => timeline.later(ms, action),
    render: () => display.redraw(),
    // Online the action is only posted, and is played when it comes back down the dart channel.
    // False then means not played yet, rather than refused.
    act(action) {
      if (!around.online()) return actLocal(action);
      around.post({ type: 'plix:act', act: LabCommon.clone(action) });
      return false;
    },
    actLocal,
    visitEnd: () => runner.endVisit(),
  };
}

export function createDebug<State extends LabState, Scene extends KitScene, View>(
  runner: Runner<State, Scene, View>,
): LabDebug<State> {
  const { ctx, game } = runner;
  return {
    state: () => runner.state.value,
    idle: () => ctx.idle,
    called: () => runner.called.value === runner.state.value,
    dart: (dart) => runner.intake.take(dart),
    act: ctx.actLocal,
    offers: () => (runner.running && game.offers?.(runner.running)) ?? [],
    undo: () => void runner.undo(),
    start: () => runner.start(),
    flat: () => ctx.flat,
    // Resolves to false at once on a flat page, and otherwise once the stage has settled with or
    // without a scene.
    ready: async () => !ctx.flat && (await ctx.ready) !== null,
  };
}
