/*
 * Opens the golf page and wires its parts together. The frame's screen state drives one Course,
 * which both the 3D scene and the flat view draw, so the two agree on hole and balls. The course
 * reports back when a ball meets sand or cup, which times those sounds to the picture and not to
 * the dart.
 */
import { openPage } from '../frame';
import './golf.css';
import { render } from 'preact';
import { Stage } from '../../show/stage';
import { Main } from '../frame/main';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { Course } from './course';
import { golf } from './game';
import { PAGE } from './page';
import type { GolfScene } from './scene';
import { SOUNDS } from './show';
import { FlatHole } from './view/flat-hole';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const page = openPage(PAGE, golf, declareProperties({}));
const { frame } = page;
const course = new Course();
const stage = new Stage<GolfScene>((error) => console.warn('[VadeZari] 3D failed to load', error));

frame.screen.subscribe((state) => course.show(state));
frame.onShown(({ type }) => type === 'over' && stage.scene.value?.celebrate());
// The scene may not be there, or not yet, hence the optional calls here and above.
frame.onInterrupted(() => stage.scene.value?.clear());
course.listeners.push({
  sand: () => frame.sound(SOUNDS.thud),
  cup: () => frame.sound([...SOUNDS.plink, ...SOUNDS.cheer]),
});

/**
 * Imported only when the world opens its scene, so a page that stays flat never loads the 3D
 * module.
 */
async function openHole(mount: HTMLElement): Promise<GolfScene> {
  const { createGolf } = await import('./scene');
  return createGolf(mount, course);
}

const Screen = () => (
  <Main
    frame={frame}
    look="gf pg-veiled pg-outlined pg-cornered"
    staged
    world={
      <World stage={stage} open={openHole}>
        <FlatHole course={course} />
      </World>
    }
    setup={() => <Setup page={page} />}
    play={(state) => <Hud page={page} state={state} />}
    over={(state) => <End page={page} state={state} />}
  />
);

render(<Screen />, document.body);
