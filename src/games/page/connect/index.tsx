/*
 * Starts the page and draws it. The settings are declared first because the game reads them, and
 * the page is then opened with both.
 */
import { openPage } from '../frame';
import './connect.css';
import { render } from 'preact';
import { Banner } from '../../../ui/banner';
import { classes } from '../../../ui/classes';
import { declareProperties } from '../frame/properties';
import { createGame, PROPERTIES } from './game';
import { PAGE } from './page';
import { Board } from './view/board';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const properties = declareProperties(PROPERTIES);
const connect = createGame(properties);
const page = openPage(PAGE, connect.game, properties);

function Screen() {
  // Reading the signal here redraws the screen when it changes. This is the picture's state, which
  // can lag behind the rules, so a winning line stays up while the next game is already set.
  const state = page.frame.screen.value;
  return (
    <main class={classes('c4 pg-duel', state.phase, page.frame.screen.value.winLine && 'won')}>
      <div class="pl-hud c4-hud">
        <Board frame={page.frame} />
        {state.phase === 'play' && <Hud page={page} state={state} />}
      </div>
      {state.phase === 'setup' && <Setup page={page} connect={connect} />}
      {state.phase === 'over' && <End page={page} state={state} />}
      <Banner />
    </main>
  );
}

render(<Screen />, document.body);
