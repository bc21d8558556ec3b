// Shows the screen in a browser: one state held still, or somebody setting a camera up, over and over.
import { Timer } from '../../common/time';
import { COVERED, fixedScene, loopScene, noBoard, type Scene } from './demo';
import { inDemo } from './host';
import { demoButton, endLost, loseBoard, ring } from './lost';
import { closeScreen, drawFrom, enlarge, finished, openScreen } from './screen';
import { open, still } from './shown';

const PLAYS_MS = 2500;
const again = new Timer();

function loop(): void {
  const startMs = performance.now();
  // Scene time counts from the start of this round, so each round plays from 0.
  drawFrom((ms, upright) => loopScene(ms - startMs, upright));
  openScreen();
}

// A lock outside the demo, or in a state held still, starts no new round.
finished.on(() => {
  if (!inDemo.peek() || still.peek()) return;
  demoButton.value = true;
  ring();
  again.start(PLAYS_MS, () => {
    demoButton.value = false;
    loop();
  });
});

export function showDemo(name = 'loop'): void {
  inDemo.value = true;
  // A round still waiting to start would otherwise replace what is asked for now.
  again.cancel();
  // Set before the screen opens, because openScreen draws at once and reads it.
  still.value = name !== 'loop';
  if (name === 'loop') loop();
  else if (name === 'lost' || name === 'game') showGame(name === 'lost');
  else showState(name);
}

function showGame(lost: boolean): void {
  if (open.peek()) closeScreen('demo');
  demoButton.value = !lost;
  endLost();
  if (lost) loseBoard();
}

function showState(name: string): void {
  const blocked = name === 'denied' || name === 'unsupported' ? name : undefined;
  const covered: Scene = { ...noBoard(false), picture: COVERED };
  // The time is ignored, so each frame gets the same moment. The source must be set before
  // openScreen draws its first frame.
  drawFrom((_, upright) => (blocked ? covered : fixedScene(name, upright)));
  openScreen({ state: blocked });
  if (name === 'position') enlarge(true);
}
