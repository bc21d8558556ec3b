/*
 * Opens the cricket page and draws it, with a 3D ground once that has loaded and a flat one to
 * stand in. Darts change the frame's state, the Coverage turns the resulting events into films,
 * and the ground calls back as each ball is bowled, hit and decided. Two effects keep the ground's
 * players and scoreboard in step with the state.
 */
import { openPage } from '../frame';
import './cricket.css';
import { effect } from '@preact/signals';
import { render } from 'preact';
import { at } from '../../../common/lists';
import { Stage } from '../../show/stage';
import { Main } from '../frame/main';
import { declareProperties } from '../frame/properties';
import { World } from '../frame/world';
import { Coverage } from './coverage';
import { cricket, firstBat, venue } from './game';
import { batter, scoreOf, target } from './logic';
import { PAGE } from './page';
import type { CricketScene } from './scene';
import type { State } from './state';
import { FlatGround } from './view/flat-ground';
import { Hud } from './view/hud';
import { End, LegResult, Setup } from './view/sheets';

const stage = new Stage<CricketScene>((error) => console.warn('[ZizoVovurad] 3D failed to load', error));
const coverage = new Coverage();
const page = openPage(PAGE, cricket(coverage), declareProperties({}));
const { frame } = page;

async function openGround(mount: HTMLElement): Promise<CricketScene> {
  // Loaded on demand, so that the page itself does not wait for the 3D code.
  const { createCricket } = await import('./scene');
  // These are arrow functions, so they keep their Coverage when taken off it.
  const { bowl, hit, outcome } = coverage.moments;
  return createCricket(mount, { onBowl: bowl, onHit: hit, onOutcome: outcome });
}

effect(() => {
  const scene = stage.scene.value;
  coverage.ground = scene;
  scene?.setVenue(venue.chosen.value);
  // Peeked at, so that a new state does not run this effect again: bat() would cut short the ball
  // being shown.
  const { phase } = frame.state.peek();
  if (phase === 'setup') scene?.lineUp(firstBat.chosen.value);
  else if (phase === 'play') scene?.bat(batter(frame.state.peek()));
});

effect(() => {
  const now = frame.state.value;
  // Once a match runs, the board's state is preferred, because it lags behind the real one until
  // the ball has been seen.
  const { state, side } = (now.phase !== 'setup' && coverage.board.value) || { state: now, side: batter(now) };
  const line = state.innings ? `TARGET ${target(state)}` : `LEG ${state.leg + 1}`;
  stage.scene.value?.tell(at(state.names, side) ?? 'PLIX', scoreOf(state, side), line);
});

/** The sides celebrate above the sheet, where there is a ground to do it on. */
const result = (state: State, Result: typeof End) =>
  coverage.seenOut.value ? (
    <div class="ck-end">
      <div class="scene-room" />
      <Result page={page} state={state} />
    </div>
  ) : (
    <Hud page={page} state={state} />
  );

const Screen = () => (
  <Main
    frame={frame}
    look="ck pg-veiled pg-outlined pg-cornered"
    world={
      <World stage={stage} open={openGround}>
        <FlatGround state={frame.screen.value} ended={coverage.seenOut.value} />
      </World>
    }
    setup={() => <Setup page={page} />}
    play={(state) => <Hud page={page} state={state} />}
    between={(state) => result(state, LegResult)}
    over={(state) => result(state, End)}
  />
);

render(<Screen />, document.body);
