/*
 * Opens the page and ties the game to what is drawn. One flock follows the state on screen, and
 * the 3D scene, the flat meadow and the HUD all read it, so they agree on where the ducks are.
 * Events set off the effects as they are shown: a flash and a shot, or a celebration at the end.
 */
import { openPage } from '../frame';
import './duck.css';
import { signal } from '@preact/signals';
import { render } from 'preact';
import { storage } from '../../../common/storage';
import { PlixStats } from '../../bridge';
import { Stage } from '../../show/stage';
import { Main } from '../frame/main';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { Flock } from './flock';
import { duck } from './game';
import { PAGE } from './page';
import type { MeadowScene } from './scene';
import type { State } from './state';
import { TopTen } from './top-ten';
import { FlatMeadow } from './view/flat-meadow';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const flock = new Flock();
/**
 * While ducks still rise, their numbers can't be read, so the hint is marked as showing. It must
 * follow the spread below to replace the game's own turn.
 */
const turn = (state: State) => {
  const hint = duck.turn(state);
  return hint && flock.rising ? { ...hint, showing: true } : hint;
};
const page = openPage(PAGE, { ...duck, turn }, declareProperties({}));
const { frame } = page;
const top = new TopTen(storage);
const stage = new Stage<MeadowScene>((error) => console.warn('[VizoZezuz] 3D failed to load', error));
/**
 * Serves as the key of the flash, so that a further shot mounts a new element instead of keeping
 * the old one.
 */
const shots = signal(0);

frame.screen.subscribe((state) => flock.show(state));
// Only a finished game enters the table, and not while PlixStats reports it as counted.
frame.state.subscribe(({ phase, players }) => phase === 'over' && !PlixStats.counted() && top.add(players));
frame.onShown(({ type }) => {
  if (type === 'over') stage.scene.value?.celebrate();
  if (type !== 'shot') return;
  shots.value++;
  stage.scene.value?.shot();
});
frame.onInterrupted(() => stage.scene.value?.clear());

async function openMeadow(mount: HTMLElement): Promise<MeadowScene> {
  const { createMeadow } = await import('./scene');
  return createMeadow(mount, flock);
}

const Screen = () => (
  <Main
    frame={frame}
    look="dk pg-veiled pg-outlined"
    staged
    world={
      <>
        <World stage={stage} open={openMeadow}>
          <FlatMeadow flock={flock} />
        </World>
        {shots.value > 0 && <i key={shots.value} class="dk-flash" />}
      </>
    }
    setup={() => <Setup page={page} top={top} />}
    play={(state) => <Hud page={page} flock={flock} state={state} />}
    over={(state) => <End page={page} top={top} state={state} />}
  />
);

render(<Screen />, document.body);
