/*
 * Opens the page and draws it. Events that the frame shows go to the flat guns and, once it is
 * loaded, to the 3D scene. The screen state decides which parts appear: the flat sea stands in as
 * long as there is no scene, and setup, play and end each have their own overlay.
 */
import { openPage } from '../frame';
import './captain.css';
import { render } from 'preact';
import { Banner } from '../../../ui/banner';
import { classes } from '../../../ui/classes';
import { WEAK } from '../../scene/device';
import { Stage } from '../../show/stage';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { createGame, PROPERTIES } from './game';
import { SOUNDS } from './look';
import { Lookout } from './lookout';
import { PAGE } from './page';
import type { SeaScene } from './scene';
import { Guns } from './view/guns';
import { Hud } from './view/hud';
import { Sea } from './view/sea';
import { End, Setup } from './view/sheets';

/**
 * The order matters: the game reads the properties, the page is built around the game, and the
 * lookout needs the page's frame.
 */
const properties = declareProperties(PROPERTIES);
const page = openPage(PAGE, createGame(properties), properties);
const { frame } = page;
const guns = new Guns();
const lookout = new Lookout(frame);
const stage = new Stage<SeaScene>((error) => console.warn('[VuvevovUrurodid] 3D failed to load', error));

frame.onShown((event, state) => {
  guns.show(event, state);
  // Without a scene this does nothing, and events from before it loaded are not replayed.
  stage.scene.value?.play(event, state);
});

async function openSea(mount: HTMLElement): Promise<SeaScene> {
  // Imported on demand, so the page can start and be played on the flat sea before the 3D code
  // arrives.
  const { createSea } = await import('./scene');
  const scene = await createSea(mount, { light: WEAK, onThunder: () => frame.sound(SOUNDS.thunder) });
  frame.screen.subscribe((state) => scene.show(state));
  return scene;
}

function Screen() {
  const state = frame.screen.value;
  return (
    <main class={classes('cp pg-duel pg-beside', state.phase, stage.scene.value && 'deep')}>
      <World stage={stage} open={openSea}>
        {null}
      </World>
      <div class="pl-hud cp-hud">
        {stage.scene.value ? <div class="cp-room scene-room" /> : <Sea state={state} guns={guns} lookout={lookout} />}
        {state.phase === 'play' && <Hud page={page} state={state} lookout={lookout} />}
      </div>
      {state.phase === 'setup' && <Setup page={page} />}
      {state.phase === 'over' && <End page={page} state={state} />}
      <Banner />
    </main>
  );
}

render(<Screen />, document.body);
