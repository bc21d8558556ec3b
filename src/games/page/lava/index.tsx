/*
 * Builds the page of the duel and joins it to a 3D scene that loads on its own. Events from the
 * frame go to the scene and to the blast signal, while the screen state reaches the scene through
 * a subscription. Until the scene is there, the stage's signal is empty, and the hud and the end
 * sheet are told to be flat.
 */
import { openPage } from '../frame';
import './lava.css';
import { signal } from '@preact/signals';
import { render } from 'preact';
import { Stage } from '../../show/stage';
import { Main } from '../frame/main';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { createGame, PROPERTIES } from './game';
import { houseOf } from './logic';
import { PAGE } from './page';
import type { LavaScene } from './scene';
import { announceSuddenDeath } from './show';
import { type Blast, Crater } from './view/crater';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const properties = declareProperties(PROPERTIES);
const lava = createGame(properties);
const blast = signal<Blast | null>(null);
const stage = new Stage<LavaScene>((error) => console.warn('[RavovIzEzud] 3D failed to load', error));
const undone = () => {
  blast.value = null;
  stage.scene.value?.clear();
};
const page = openPage(PAGE, { ...lava.game, undone }, properties);
const { frame } = page;

announceSuddenDeath(frame);
frame.onShown((event) => {
  const { type } = event;
  stage.scene.value?.play(event);
  // A fresh id makes two burns in a row two different blasts; peek reads the last one without
  // subscribing to it.
  if (type === 'burn' || type === 'erupt' || type === 'win') blast.value = { id: (blast.peek()?.id ?? 0) + 1, type };
});

async function openCrater(mount: HTMLElement): Promise<LavaScene> {
  const { createLava } = await import('./scene');
  // The setting goes in as a function, so a change reaches a scene that is already open.
  const scene = await createLava(mount, () => properties.value.heatHaze);
  frame.screen.subscribe((state) => scene.show(state));
  return scene;
}

const Screen = () => (
  <Main
    frame={frame}
    look="lv pg-duel pg-beside"
    world={
      <World stage={stage} open={openCrater}>
        <Crater blast={blast.value} suddenDeath={frame.screen.value.suddenDeath} />
      </World>
    }
    setup={() => <Setup page={page} lava={lava} house={houseOf(properties.value)} />}
    play={(state) => <Hud page={page} state={state} flat={!stage.scene.value} />}
    over={(state) => <End page={page} state={state} flat={!stage.scene.value} />}
  />
);

render(<Screen />, document.body);
