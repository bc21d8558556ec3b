/*
 * Starts the page and joins the frame's events to the studio, the sounds and whichever board is on
 * view. Each state goes from the frame to the studio, which an animation loop steps in seconds. A
 * popped balloon tears at once and its splat follows after the flight time. The 3D scene and the
 * flat board draw from the same studio, so one can replace the other in the middle of a game.
 */
import { openPage } from '../frame';
import './balloon.css';
import { render } from 'preact';
import { classes } from '../../../ui/classes';
import { Stage } from '../../show/stage';
import { Main } from '../frame/main';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { createGame, PROPERTIES } from './game';
import { SOUNDS } from './look';
import { PAGE } from './page';
import type { BalloonScene } from './scene';
import { Board } from './view/board';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';
import { Sparks } from './view/sparks';

const properties = declareProperties(PROPERTIES);
const balloon = createGame(properties);
const { studio } = balloon;
const sparks = new Sparks();
const stage = new Stage<BalloonScene>((error) => console.warn('[ZevuruvAvavo] 3D failed to load', error));
/**
 * Looked up at each call, since the scene may arrive between a balloon's tearing and its splat.
 */
const splashes = () => stage.scene.value ?? sparks;
const undone: typeof balloon.game.undone = (out, state) => {
  balloon.game.undone?.(out, state);
  splashes().clear();
};
const page = openPage(PAGE, { ...balloon.game, undone }, properties);
const { frame } = page;

frame.state.subscribe((state) => studio.follow(state));
studio.gust.subscribe((gust) => gust && frame.sound(SOUNDS.gust));
frame.onShown((event) => {
  // A pop for which the studio hands back no balloon has nothing to tear, so it ends here.
  const popped = event.type === 'pop' && studio.pop(event);
  if (!popped) return;
  splashes().tear(popped, event);
  frame.later(event.flightMs, () => splashes().splat(popped, event));
});

let last = performance.now();
requestAnimationFrame(function step(now) {
  // Asked for first, so that an error in the step below doesn't end the loop.
  requestAnimationFrame(step);
  // A frame's timestamp can lie a little before the first `performance.now()`, hence the floor at
  // 0.
  studio.step(Math.max(0, now - last) / 1000, balloon.supply(), frame.state.peek());
  last = now;
});

async function openStudio(mount: HTMLElement): Promise<BalloonScene> {
  // Imported on demand, so the page can start without the scene's code.
  const { createBalloon } = await import('./scene');
  const scene = await createBalloon(mount, studio);
  frame.screen.subscribe((state) => scene.show(state));
  return scene;
}

const board = () =>
  stage.scene.value ? <div class="bl-board scene-room" /> : <Board studio={studio} sparks={sparks} />;

const Screen = () => (
  <Main
    frame={frame}
    look="bl pg-duel pg-beside"
    world={
      <World stage={stage} open={openStudio}>
        <div class="bl-world" />
      </World>
    }
    setup={() => (
      <>
        <div class="bl-stage">{board()}</div>
        <Setup page={page} balloon={balloon} state={frame.screen.value} />
      </>
    )}
    play={(state) => <Hud page={page} state={state} studio={studio} board={board()} />}
    over={(state) => (
      <>
        <div class="bl-stage">{board()}</div>
        <div class={classes(state.winner === 1 && 'bl-green')}>
          <End page={page} state={state} />
        </div>
      </>
    )}
  />
);

render(<Screen />, document.body);
