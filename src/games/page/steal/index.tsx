/*
 * Builds the one game of the page and joins it to its host. Darts and the roster flow into it
 * through the bridge, and the host calls the functions set on window to undo, to answer again and
 * to ask who throws. The game changes signals, and the screen draws itself again from those it
 * reads.
 */
import { acceptDarts, closing, fromHost, hostSeed, PlixStats, postToHost, soundSwitchOn } from '../../bridge';
import '../frame/frame.css';
import './steal.css';
import { render } from 'preact';
import { launchStorage, storage } from '../../../common/storage';
import { Banner } from '../../../ui/banner';
import { classes } from '../../../ui/classes';
import { playSound } from '../../sound/synth';
import { World } from '../frame/world';
import { Game } from './game';
import { bestReading } from './logic';
import type { StealState } from './state';
import type { Studio } from './studio';
import { Hud } from './view/hud';
import { End, Help, Setup } from './view/sheets';

declare global {
  interface Window {
    /** For automated play. */
    plixStealDebug?: { state(): StealState | null; idle(): boolean };
  }
}

const game = new Game({
  bridge: PlixStats,
  // Both devices deal from the shared seed, so a seed of zero counts as not online.
  online: () => PlixStats.online && hostSeed() !== 0,
  hostSeed,
  // A host without plixPaused counts as not paused.
  paused: () => document.hidden || !!fromHost((host) => host.plixPaused?.()),
  post: postToHost,
  sound: (recipe) => soundSwitchOn() && playSound(recipe),
  tonight: launchStorage,
  device: storage,
});
const { display, stage } = game;

async function openStudio(mount: HTMLElement): Promise<Studio> {
  // Loads the 3D code only when a studio is opened.
  const { createSteal } = await import('./scene');
  return createSteal(mount, { onAnswer: (deal) => game.answer(deal) });
}

function Screen() {
  // This is the state whose show has finished, which can trail game.state.
  const state = display.state.value;
  const screen = display.screen.value;
  return (
    <main class={classes('st', screen, stage.scene.value && 'studio')}>
      <World stage={stage} open={openStudio}>
        <div class="st-lights" />
      </World>
      {screen === 'setup' && <div class="st-beside scene-room" />}
      {screen === 'setup' && <Setup game={game} />}
      {screen === 'play' && state && <Hud game={game} state={state} />}
      {screen === 'over' && state && <End game={game} state={state} />}
      {display.helpOpen.value && <Help game={game} />}
      <Banner />
    </main>
  );
}

render(<Screen />, document.body);

acceptDarts((dart) => game.handleDart(dart));
window.plixUndo = () => game.undo();
window.plixEndVisit = () => game.answerAgain();
window.plixTurn = () => game.turn();
window.plixBest = bestReading;
window.plixStealDebug = { state: () => game.state, idle: () => game.timeline.idle };
document.addEventListener('visibilitychange', () => game.hide(document.hidden));
// Does nothing in mid-game or for a game already counted.
closing.on(() => game.report());
PlixStats.onRoster((roster) => game.takeRoster(roster, PlixStats.options));
