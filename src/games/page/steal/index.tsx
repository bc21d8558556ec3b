import { acceptDarts, closing, fromHost, hostSeed, PlixStats, postToHost, soundSwitchOn } from '../../bridge';
import './steal.css';
import { render } from 'preact';
import { launchStorage, storage } from '../../../common/storage';
import { Banner } from '../../../ui/banner';
import { playSound } from '../../sound/synth';
import { Game } from './game';
import type { StealState } from './state';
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
  online: () => PlixStats.online && hostSeed() !== 0,
  hostSeed,
  paused: () => document.hidden || !!fromHost((host) => host.plixPaused?.()),
  post: postToHost,
  sound: (recipe) => soundSwitchOn() && playSound(recipe),
  tonight: launchStorage,
  device: storage,
});
const { display, stage } = game;

function Screen() {
  const state = display.state.value;
  const screen = display.screen.value;
  return (
    <main class="st">
      <div class="st-lights" />
      {screen === 'setup' && <Setup game={game} />}
      {screen === 'play' && state && <Hud game={game} state={state} />}
      {screen === 'over' && state && <End game={game} state={state} />}
      {display.helpOpen.value && <Help game={game} />}
      <Banner />
    </main>
  );
}

render(<Screen />, document.body);
stage.goFlat();

acceptDarts((dart) => game.handleDart(dart));
window.plixUndo = () => game.undo();
window.plixTurn = () => game.turn();
window.plixStealDebug = { state: () => game.state, idle: () => game.timeline.idle };
document.addEventListener('visibilitychange', () => game.hide(document.hidden));
closing.on(() => game.report());
PlixStats.onRoster((roster) => game.takeRoster(roster, PlixStats.options));
