/*
 * Mounts Shanghai with two boards that can stand in for each other: the 3D valley while its scene
 * is there, the painted scroll otherwise. One staged game serves both and asks for the current
 * board at each call. When the scene changes, the effects bring the new board to the stones shown
 * so far and to the current pace, while the subscription passes on each state of the frame.
 */
import { openPage } from '../frame';
import './shanghai.css';
import { effect, untracked } from '@preact/signals';
import { render } from 'preact';
import { WEAK } from '../../scene/device';
import { Stage } from '../../show/stage';
import { Main } from '../frame/main';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { createGame } from './game';
import { PAGE } from './page';
import type { ValleyScene } from './scene';
import { Board } from './view/board';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const stage = new Stage<ValleyScene>((error) => console.warn('3D failed to load', error));
const properties = declareProperties({
  bloom: { section: 'Game', editor: 'boolean', default: true },
  sponsorText: { section: 'Venue', editor: 'text', default: '' },
});
/**
 * `peek` reads the scene without subscribing, so code that calls the board inside an effect does
 * not come to depend on it.
 */
const shanghai = createGame(() => stage.scene.peek());
const page = openPage(PAGE, shanghai.game, properties);
const { frame } = page;

/** Whichever view is on, it starts from what has been shown. */
effect(() => (stage.scene.value ?? shanghai.scroll).restore(untracked(() => shanghai.seen(frame.screen.value))));
// Depends on the scene as well as the pace, so a valley that arrives late still gets the speed in
// force.
effect(() => {
  (stage.scene.value ?? shanghai.scroll).speed = frame.pace.value;
});
frame.screen.subscribe((state) => {
  // Back at the setup, the valley is empty.
  if (state.phase === 'setup') shanghai.restore(state);
  // Needed in every phase: it also marks the state as the current one for the show's `isPast`.
  shanghai.call(state);
});

/**
 * The scene's code is imported when the stage opens it, not with the page. `bloom` is read once,
 * and a weak device goes without it whatever the property says.
 */
async function openValley(mount: HTMLElement): Promise<ValleyScene> {
  const { createValley } = await import('./scene');
  return createValley(mount, { light: WEAK, bloom: properties.peek().bloom && !WEAK });
}

const Screen = () => {
  const flat = !stage.scene.value;
  const { phase, players } = frame.screen.value;
  const names = players.map(({ name }) => name);
  return (
    <Main
      frame={frame}
      look="sg"
      world={
        <World stage={stage} open={openValley}>
          {phase !== 'play' && <Board fills scroll={shanghai.scroll} names={names} />}
        </World>
      }
      setup={() => <Setup page={page} />}
      play={(state) => (
        <Hud
          page={page}
          game={shanghai}
          state={shanghai.seen(state)}
          sponsor={properties.value.sponsorText}
          flat={flat}
        />
      )}
      over={(state) => (
        <>
          <div class="sg-podium scene-room" />
          <End page={page} state={state} />
        </>
      )}
    />
  );
};

render(<Screen />, document.body);
