import { openPage } from '../frame';
import './captain.css';
import { render } from 'preact';
import { Banner } from '../../../ui/banner';
import { classes } from '../../../ui/classes';
import { PAGES } from '../frame/pages';
import { declareProperties } from '../frame/properties';
import { createGame, PROPERTIES } from './game';
import { Guns } from './view/guns';
import { Hud } from './view/hud';
import { Sea } from './view/sea';
import { End, Setup } from './view/sheets';

const properties = declareProperties(PROPERTIES);
const page = openPage(PAGES.captain, createGame(properties), properties);
const { frame } = page;
const guns = new Guns();
frame.onShown((event, state) => guns.show(event, state));

function Screen() {
  const state = frame.screen.value;
  return (
    <main class={classes('cp', state.phase)}>
      <div class="pl-hud cp-hud">
        <Sea state={frame.picture.value} guns={guns} />
        {state.phase === 'play' && <Hud page={page} state={state} />}
      </div>
      {state.phase === 'setup' && <Setup page={page} />}
      {state.phase === 'over' && <End page={page} state={state} />}
      <Banner />
    </main>
  );
}

render(<Screen />, document.body);
