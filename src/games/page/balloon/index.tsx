import { openPage } from '../frame';
import './balloon.css';
import { render } from 'preact';
import { Main } from '../frame/main';
import { PAGES } from '../frame/pages';
import { declareProperties } from '../frame/properties';
import { createGame, PROPERTIES } from './game';
import { GOLD, SIDES } from './look';
import { Board } from './view/board';
import { Hud } from './view/hud';
import { End, Setup } from './view/sheets';
import { Sparks } from './view/sparks';

const properties = declareProperties(PROPERTIES);
const balloon = createGame(properties);
const { studio } = balloon;
const page = openPage(PAGES.balloon, balloon.game, properties);
const { frame } = page;
const sparks = new Sparks();

frame.state.subscribe((state) => studio.follow(state));
frame.onShown((event) => {
  if (event.type !== 'pop') return;
  const popped = studio.sky.pop(event.balloon);
  if (!popped) return;
  const { kind, seat } = event;
  const skin = popped.owner === 'gold' ? GOLD : SIDES[popped.owner];
  const { colour, dark } = SIDES[seat];
  sparks.burst(popped, [skin.colour, skin.light], kind === 'gold' ? 86 : 26, 150);
  if (kind !== 'pop') studio.slow = kind === 'own' ? 0.9 : 1.5;
  frame.later(kind === 'pop' ? 90 : 260, () => sparks.burst(popped, [colour, dark], kind === 'pop' ? 70 : 140, 260));
});

let last = performance.now();
requestAnimationFrame(function step(now) {
  requestAnimationFrame(step);
  studio.step(Math.max(0, now - last) / 1000, balloon.supply(), frame.state.peek());
  last = now;
});

const Screen = () => (
  <Main
    frame={frame}
    look="bl"
    world={
      <div class="bl-world">
        <Board studio={studio} sparks={sparks} />
      </div>
    }
    setup={() => <Setup page={page} balloon={balloon} state={frame.screen.value} />}
    play={(state) => <Hud page={page} state={state} studio={studio} />}
    over={(state) => <End page={page} state={state} />}
  />
);

render(<Screen />, document.body);
