/*
 * Puts one game on the page and connects it to its host. The runner gets everything it needs from
 * outside through one object of surroundings, then the page is drawn, a 3D scene is loaded or
 * given up, and darts, undo and turns are routed to the runner. Rendering precedes the lookup of
 * the mount element, so that an element drawn by the page can be found.
 */
import { acceptDarts, closing, fromHost, hostSeed, PlixStats, postToHost, soundSwitchOn } from '../../bridge';
import './page/kit.css';
import { render } from 'preact';
import { dayKey } from '../../../common/calendar';
import { urlParam } from '../../../common/device';
import { launchStorage, storage } from '../../../common/storage';
import { MAX_DPR, MAY_USE_3D, WEAK } from '../../scene/device';
import { playSound } from '../../sound/synth';
import type { KitContext, KitScene, LabGame, LabState } from '../kit/types';
import { createDebug } from './context';
import { markRoot } from './page/marks';
import { Page } from './page/page';
import { Runner } from './runner';
import { stageScreenshot } from './screenshot';
import type { Surroundings } from './surroundings';

const ROSTER_MS = 100;

/**
 * Functions are asked anew at each use, so a host's pause or a switched-off sound counts from the
 * next call. The plain values are read once, as the module loads.
 */
const surroundings: Surroundings = {
  bridge: PlixStats,
  // A seed of 0 counts as offline, whatever the bridge says.
  online: () => PlixStats.online && hostSeed() !== 0,
  paused: () => document.hidden || !!fromHost((host) => host.plixPaused?.()),
  throwerOf: (seat) => fromHost((host) => host.plixThrower?.(seat)),
  hostSeed,
  post: postToHost,
  sound: (recipe) => soundSwitchOn() && playSound(recipe),
  store: launchStorage,
  keep: storage,
  // Taken from the clock at each call, so a page left open past midnight gets the new day.
  today: () => dayKey(Date.now()),
  weak: WEAK,
  shot: urlParam('shot'),
};

/** Makes a game the whole page. */
function run<State extends LabState, Scene extends KitScene, View>(
  game: LabGame<State, Scene, View>,
): KitContext<State, Scene, View> {
  const runner = new Runner(game, surroundings);
  const { ctx, stage } = runner;
  const debug = createDebug(runner);
  markRoot(runner);
  render(<Page runner={runner} />, document.body);

  const { engine } = game;
  const mount = document.getElementById('lk-m');
  if (engine && mount && MAY_USE_3D) {
    const load = () => stage.load(() => engine(mount, { light: WEAK, maxDpr: MAX_DPR }, ctx));
    // The roster is on its way, and may start a game that needs no scene.
    if (game.uses3D) setTimeout(load, ROSTER_MS);
    else load();
  } else stage.goFlat();
  // A persisted page may come back from the browser's cache, so it keeps its scene; one that goes
  // for good gives it up.
  window.addEventListener('pagehide', ({ persisted }) => persisted || stage.goFlat());

  // An online match that goes on after a restart brings its darts as soon as they are accepted.
  const loading = game.loading?.();
  const listen = () => acceptDarts((dart) => runner.intake.take(dart));
  if (loading) void loading.then(listen);
  else listen();
  document.addEventListener('visibilitychange', () => runner.hide(document.hidden));
  closing.on(() => runner.handOver());
  window.plixUndo = () => {
    // Has to be read before the undo, which may take that very end back.
    const endedVisit = !!runner.latestEnd;
    // An error is how a page tells the bridge that it has not undone.
    if (!runner.undo()) throw new Error('This step cannot be undone');
    return endedVisit;
  };
  window.plixEndVisit = () => runner.endVisitAgain();
  window.plixTurn = () => runner.turn();
  window.plixLabDebug = debug;
  // Set only for games that have the hook, so its presence tells the host whether there is
  // anything to ask.
  if (game.best) window.plixBest = (readings) => runner.best(readings);
  // Comes after the page and the window hooks are in place, since a roster may start a game.
  PlixStats.onRoster((roster) => runner.takeRoster(roster, PlixStats.options));
  if (ctx.shot !== null) stageScreenshot(runner, debug);
  return ctx;
}

export const LabKit = { run };
