import { openPage } from '../frame';
import './lava.css';
import { signal } from '@preact/signals';
import { render } from 'preact';
import { Main } from '../frame/main';
import { PAGES } from '../frame/pages';
import { declareProperties } from '../frame/properties';
import { createGame, PROPERTIES } from './game';
import { announceSuddenDeath } from './show';
import { type Blast, Crater } from './view/crater';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const properties = declareProperties(PROPERTIES);
const lava = createGame(properties);
const page = openPage(PAGES.lava, lava.game, properties);
const { frame } = page;
const blast = signal<Blast | null>(null);

announceSuddenDeath(frame);
frame.onShown(({ type }) => {
  if (type === 'burn' || type === 'erupt' || type === 'win') blast.value = { id: (blast.peek()?.id ?? 0) + 1, type };
});

const Screen = () => (
  <Main
    frame={frame}
    look="lv"
    world={<Crater blast={blast.value} suddenDeath={frame.screen.value.suddenDeath} />}
    setup={() => <Setup page={page} lava={lava} state={frame.screen.value} />}
    play={(state) => <Hud page={page} state={state} />}
    over={(state) => <End page={page} state={state} />}
  />
);

render(<Screen />, document.body);
