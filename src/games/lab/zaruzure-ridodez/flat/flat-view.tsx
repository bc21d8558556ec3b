/*
 * Lays out the flat table: backdrop, board, one card per seat, and on top the flying treat and the
 * confetti. The column tables become CSS variables, among which the stylesheet can choose.
 */
import { signal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { Confetti } from '../../kit/confetti';
import { skinOf } from '../logic';
import { Slip } from '../slip';
import type { RidodezState } from '../state';
import { colorOf, type RidodezView } from '../view';
import type { Backdrop } from './backdrop';
import { Card } from './card';
import { Flying } from './flying';
import { TreatList } from './treat-list';
import { Wreath } from './wreath';

/** Cards side by side for 2 to 8 players, by the screen's shape. */
const COLUMNS = {
  wide: [1, 2, 2, 2, 2, 3, 3],
  square: [1, 2, 2, 2, 2, 2, 2],
  beside: [1, 1, 1, 2, 2, 2, 2],
  low: [2, 3, 4, 4, 4, 4, 4],
  upright: [2, 3, 2, 3, 3, 4, 4],
};

/** Comes after the page, which shows the sky's colours meanwhile. */
const backdrop = signal<typeof Backdrop | null>(null);

export function FlatView({ state, view }: { state: RidodezState; view: RidodezView }) {
  const { skin, players, winner } = state;
  const { palette } = skinOf(state);
  // Reading the signal here makes the component render again once the backdrop has loaded. The
  // signal belongs to the module, so a later mount has it at once.
  const Behind = backdrop.value;
  // `void` keeps the promise from being returned as the effect's cleanup.
  useEffect(() => void import('./backdrop').then((module) => (backdrop.value = module.Backdrop)), []);
  const grids = Object.entries(COLUMNS).flatMap(([screen, table]) => {
    // Tables start at two players, and a count outside them falls back to one column. Five players
    // on `wide` get 2 columns and 3 lines, on `low` 4 and 2.
    const columns = table[players.length - 2] ?? 1;
    return [
      [`--${screen}`, columns],
      [`--${screen}-lines`, Math.ceil(players.length / columns)],
    ];
  });
  const style = { '--bg': palette.bg, '--bg2': palette.bg2, ...Object.fromEntries(grids) };
  return (
    <div class="sf-flat" style={style}>
      {Behind && <Behind skin={skin} />}
      <div class="sf-board">
        <Wreath state={state} />
        <TreatList state={state} />
        <Slip />
      </div>
      <div class="sf-cards lk-said">
        {players.map((_, seat) => (
          <Card key={seat} state={state} view={view} seat={seat} />
        ))}
      </div>
      {view.flight && <Flying key={view.flight.id} flight={view.flight} skin={skin} />}
      {view.won && <Confetti color={colorOf(state, winner ?? 0)} />}
    </div>
  );
}
