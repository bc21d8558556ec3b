/*
 * Draws the whole flat picture from one state and one view: stage, chart and cast list, with a
 * dartboard that depends on neither and so is made once for all renders. Confetti goes over them
 * for winners and for a Bang on.
 */
import { classes } from '../../../../ui/classes';
import { BoardSVG } from '../../kit/board-svg';
import { Confetti } from '../../kit/confetti';
import { colorOf } from '../../kit/players';
import type { PlacesState } from '../state';
import { DIGIT_COLORS, type StageView, WILD } from '../view';
import { CastList } from './cast-list';
import { Chart } from './chart';
import { Stage } from './stage';

/**
 * The share is how much of the digit's colour goes in, the rest being a dark red. Number 14 shows
 * digit 4, at 100% in zones D and T and at 62% elsewhere.
 */
const digitColor = (digit: number, share: number) => `color-mix(in srgb, ${DIGIT_COLORS[digit]} ${share}%, #1b0a0a)`;

/** Every number shows the digit that it makes, in that digit's colour. */
const BOARD = (
  <BoardSVG
    rim="#3a0d10"
    cell={(number, zone) => ({ fill: digitColor(number % 10, 'DT'.includes(zone) ? 100 : 62) })}
    num={(number) => ({ text: number % 10, color: '#ffe7a6', size: 15 })}
    bull={(ring) => (ring === 'B' ? { fill: '#f5c84a', text: '★' } : { fill: '#e2b450' })}
  />
);

export function FlatView({ state, view }: { state: PlacesState; view: StageView }) {
  // The Bang on confetti is keyed by round and team, so another team's hit starts a new burst.
  const { won, bang, card, team } = view;
  // Needs a card too, so the class is absent before the first card comes and once the game is
  // over.
  const chart = state.chart && !!card && !state.over;
  return (
    <div class={classes('lk-between pp-flat', chart && 'charted')}>
      <Stage state={state} view={view} />
      <Chart state={state} view={view} />
      <CastList state={state} view={view} />
      <div class="pp-board">{BOARD}</div>
      {won && <Confetti color={colorOf(state, won[0] ?? 0)} />}
      {bang && <Confetti key={`${card?.round} ${team}`} color={WILD} />}
    </div>
  );
}
