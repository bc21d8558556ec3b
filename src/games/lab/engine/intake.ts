import { BULL, VISIT_DARTS } from '../../../common/dart';
import { isRecord } from '../../../common/guard';
import { parse } from '../../show/parse';
import type { GameAction, LabDart, LabGame, LabState } from '../kit/types';
import type { Runner } from './runner';

/** The runner, whatever its scene and view. */
type Target<State extends LabState> = Pick<
  Runner<State>,
  | 'around'
  | 'call'
  | 'display'
  | 'endVisit'
  | 'guard'
  | 'isOver'
  | 'rematch'
  | 'running'
  | 'seatOf'
  | 'start'
  | 'state'
  | 'step'
> & { game: Pick<LabGame<State>, 'accepts' | 'movesOn' | 'offers' | 'visitEnded'> };

/** Online, a game's own action comes down the dart channel. */
const isRouted = (input: unknown): input is { act: unknown } => isRecord(input) && !!input.act;

const isOwnAction = (action: unknown): action is GameAction =>
  isRecord(action) && typeof action.type === 'string' && action.type !== 'dart';

/** Decides what a dart does: press a button, count, wait or nothing. */
export class Intake<State extends LabState> {
  /** Online, inputs that came while the game could take no dart. Both apps must play them at the same point. */
  #held: unknown[] = [];

  constructor(private readonly runner: Target<State>) {}

  take(input: unknown): void {
    if (this.#held.length && this.runner.around.online()) this.#held.push(input);
    else this.#play(input);
  }

  /** One of the game's own actions, on this app alone. */
  act(action: unknown): State | null {
    return isOwnAction(action) ? this.runner.step(action) : null;
  }

  discardHeld(): void {
    this.#held = [];
  }

  flushSoon(): void {
    if (!this.#held.length) return;
    queueMicrotask(() => {
      while (this.#held.length && (this.#accepting() || isRouted(this.#held[0]))) this.#play(this.#held.shift());
      if (!this.runner.running) this.discardHeld();
    });
  }

  #accepting(): boolean {
    const { runner } = this;
    const state = runner.running;
    return !!state && (!runner.game.accepts || !!runner.guard('accepts', () => runner.game.accepts?.(state)));
  }

  #play(input: unknown): void {
    if (isRouted(input)) {
      this.#playRouted(input.act);
      return;
    }
    const dart = parse(input);
    if (!dart || this.#usedAsButton(dart)) return;
    const state = this.runner.running;
    if (!state) return;
    if (this.#accepting()) this.#playDart(this.#movedOn(state), dart);
    else if (this.runner.around.online()) this.#held.push(input);
  }

  /** Outside play a dart closes the how-to sheet, and a bull starts the next game. */
  #usedAsButton(dart: LabDart): boolean {
    const { runner } = this;
    const { helpOpen, screen } = runner.display;
    const bull = dart.segment === BULL;
    const closedHelp = helpOpen.value;
    helpOpen.value = false;
    // Sheets open and close on each app by itself, so online only the rules' state may decide.
    if (runner.around.online()) {
      if (runner.running) return false;
      if (bull) runner.rematch();
      return true;
    }
    if (closedHelp) return true;
    if (screen.value === 'play') return false;
    if (bull && screen.value === 'setup') runner.start();
    else if (bull) runner.rematch();
    return true;
  }

  /** Online, whoever throws where a game has yet to move on has done so already, and this app is behind. */
  #movedOn(state: State): State {
    const { runner } = this;
    if (!runner.around.online()) return state;
    const offers = runner.guard('offers', () => runner.game.offers?.(state)) ?? [];
    const move = offers.find(({ type }) => runner.game.movesOn?.includes(type));
    return (move && runner.step(move)) ?? state;
  }

  #playDart(previous: State, dart: LabDart): void {
    const { runner } = this;
    const seat = runner.seatOf(previous);
    const state = runner.step({ type: 'dart', dart });
    if (!state) return;
    runner.around.bridge.dart(seat, dart);
    runner.call.landed(dart);
    if (this.#endsVisit(previous, state)) runner.endVisit();
  }

  #playRouted(action: unknown): void {
    const { runner } = this;
    const previous = runner.running;
    const state = this.act(action);
    if (previous && state && this.#endsVisit(previous, state)) runner.endVisit();
  }

  #endsVisit(previous: State, state: State): boolean {
    const { runner } = this;
    const answer = runner.guard('visitEnded', () => runner.game.visitEnded?.(previous, state));
    const newVisit = state.visitDart === 0 || state.dartsLeft === VISIT_DARTS;
    return answer ?? (newVisit || runner.seatOf(state) !== runner.seatOf(previous) || runner.isOver(state));
  }
}
