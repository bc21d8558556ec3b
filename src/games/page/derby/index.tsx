/*
 * Starts the derby page: opens the frame with the game, then keeps one race model in step with it
 * for both the 3D scene and the flat view. State flows from the frame into the model through an
 * effect, and the views read from there. The 3D scene may arrive late or not at all, so each use
 * of it allows for its absence.
 */
import { openPage } from '../frame';
import './derby.css';
import { computed, effect } from '@preact/signals';
import { render } from 'preact';
import { range } from '../../../common/numbers';
import { Stage } from '../../show/stage';
import { Main } from '../frame/main';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { derby, horseNames } from './game';
import { HORSES } from './logic';
import { PAGE } from './page';
import { Race } from './race';
import type { DerbyScene } from './scene';
import { FlatRace } from './view/flat-race';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const stage = new Stage<DerbyScene>((error) => console.warn('[Derby] 3D failed to load', error));
const page = openPage(PAGE, derby, declareProperties({}));
const { frame } = page;
/**
 * Shared by the scene and the flat view, so switching between them keeps the horses where they
 * are.
 */
const race = new Race();

/** Who rides what: in the race, or as chosen so far. */
const entrants = computed(() => {
  // Before a race there are no runners, so the list is built from the seats and names of the setup
  // screen.
  const { runners } = frame.screen.value;
  if (runners.length) return runners;
  return range(0, frame.lineUp.count.value - 1).map((seat) => ({
    player: '',
    horse: horseNames.value[seat]?.trim() || (HORSES[seat] ?? ''),
  }));
});

// Reads the scene's signal as well, so a scene that finishes loading later is given the names at
// once.
effect(() => {
  race.show(frame.screen.value, frame.lineUp.count.value);
  stage.scene.value?.name(entrants.value);
});
frame.onShown(({ type }) => type === 'over' && stage.scene.value?.honour());
frame.onInterrupted(() => stage.scene.value?.clear());

/**
 * Imported on demand, which keeps the 3D code out of the first load.
 */
async function openCourse(mount: HTMLElement): Promise<DerbyScene> {
  const { createDerby } = await import('./scene');
  return createDerby(mount, race);
}

const Screen = () => (
  <Main
    frame={frame}
    look="db pg-veiled"
    staged
    world={
      <World stage={stage} open={openCourse}>
        <FlatRace race={race} />
      </World>
    }
    setup={() => <Setup page={page} />}
    play={(state) => <Hud page={page} state={state} />}
    over={(state) => <End page={page} state={state} />}
  />
);

render(<Screen />, document.body);
