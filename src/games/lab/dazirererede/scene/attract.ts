/*
 * Plays a repeating list of turns and pushes on the run it is given. `update` acts once its wait
 * is over and no push is under way.
 */
import type { Team } from '../state';
import type { RamRun } from './ram-run';

const SCRIPT: readonly { team: Team; to: number }[] = [
  { team: 0, to: 2 },
  { team: 0, to: 5 },
  { team: 1, to: 3 },
  { team: 1, to: -1 },
  { team: 0, to: 1 },
  { team: 1, to: -3 },
  { team: 1, to: -5 },
  { team: 0, to: -2 },
  { team: 0, to: 0 },
];
const FIRST_WAIT_S = 0.6;
const TURN_WAIT_S = 0.7;
const PUSH_WAIT_S = 1.7;

/** The tussle behind the setup screen. */
export class AttractLoop {
  #step = 0;
  #waitS = FIRST_WAIT_S;

  update(run: RamRun, dt: number): void {
    this.#waitS -= dt;
    const step = SCRIPT[this.#step % SCRIPT.length];
    if (this.#waitS > 0 || run.push || !step) return;
    // A change of turn uses up one wait without advancing the step; on the next try `setTurn`
    // gives 0 and the push starts.
    if (run.setTurn(step.team) > 0) {
      this.#waitS = TURN_WAIT_S;
      return;
    }
    run.startPush(step.team, step.to, { sweet: Math.abs(step.to - run.pos) > 3 });
    this.#step++;
    this.#waitS = PUSH_WAIT_S;
  }
}
