import { openPage } from '../frame';
import './golf.css';
import { render } from 'preact';
import { Banner } from '../../../ui/banner';
import { classes } from '../../../ui/classes';
import { Stage } from '../../show/stage';
import { PAGES } from '../frame/pages';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { Course } from './course';
import { golf } from './game';
import type { GolfScene } from './scene';
import { SOUNDS } from './show';
import { FlatHole } from './view/flat-hole';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';

const page = openPage(PAGES.golf, golf, declareProperties({}));
const { frame } = page;
const course = new Course();
const stage = new Stage<GolfScene>((error) => console.warn('[VadeZari] 3D failed to load', error));

frame.state.subscribe((state) => course.show(state));
course.listeners.push({
  sand: () => frame.sound(SOUNDS.thud),
  cup: () => frame.sound([...SOUNDS.plink, ...SOUNDS.cheer]),
});

async function openHole(mount: HTMLElement): Promise<GolfScene> {
  const { createGolf } = await import('./scene');
  return createGolf(mount, course);
}

function Screen() {
  const state = frame.screen.value;
  return (
    <main class={classes('gf', state.phase)}>
      <World stage={stage} open={openHole}>
        <FlatHole course={course} />
      </World>
      {state.phase === 'play' && <Hud page={page} state={state} />}
      {state.phase === 'setup' && <Setup page={page} />}
      {state.phase === 'over' && <End page={page} state={state} />}
      <Banner />
    </main>
  );
}

render(<Screen />, document.body);
