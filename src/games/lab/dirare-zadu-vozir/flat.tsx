import { Confetti } from '../kit/confetti';
import type { QuizState } from './state';
import { colorOf, type QuizView } from './view';

/** The pub. Zavud and the card stand in front of it, between the page's bars. */
export const FlatView = ({ state, view }: { state: QuizState; view: QuizView }) => (
  <div class="qz-flat">{state.winner !== null && view.won && <Confetti color={colorOf(state.winner)} />}</div>
);
