import { openPage } from '../frame';
import './shanghai.css';
import { render } from 'preact';
import { Main } from '../frame/main';
import { PAGES } from '../frame/pages';
import { declareProperties } from '../frame/properties';
import { shanghai } from './game';
import { Board } from './view/board';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const page = openPage(PAGES.shanghai, shanghai, declareProperties({}));
const { frame } = page;

const Screen = () => (
  <Main
    frame={frame}
    look="sg"
    world={frame.screen.value.phase !== 'play' && <Board fills state={frame.screen.value} />}
    setup={() => <Setup page={page} />}
    play={(state) => <Hud page={page} state={state} />}
    over={(state) => <End page={page} state={state} />}
  />
);

render(<Screen />, document.body);
