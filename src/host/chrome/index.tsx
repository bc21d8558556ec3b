import './chrome.css';
import { soundOn } from '../../common/sound-setting';
import { portraitGame } from '../layout';
import { thrower } from '../router/router';
import { inDrill, inGame } from '../session';
import { toggleFs } from './full-screen';
import { startGameSettings } from './game-settings';
import { MenuSheet } from './menu';
import { askToQuit } from './questions';
import { Rail, ScoreTab } from './rail';

/** What is drawn round a game on a landscape screen. An upright game has the game bar instead, a drill its own. */
export function Chrome() {
  return (
    <>
      {inGame() && !portraitGame.value && !inDrill.value && (
        <>
          <Rail />
          <ScoreTab />
        </>
      )}
      <MenuSheet />
    </>
  );
}

export function startChrome(): void {
  startGameSettings();
  window.plixChrome = { thrower, quit: askToQuit, soundOn };
  window.plixFullscreen = toggleFs;
}
