import { classes } from '../../../../ui/classes';
import { useTrailing } from '../../../../ui/trailing';
import { Confetti } from '../../kit/confetti';
import { Guesses } from '../guesses';
import type { RuneState } from '../state';
import { GOLD, type Shown, sideColor } from '../view';
import { ChestPanel } from './chest';
import { Key } from './key';

/** A frame behind the dart, whose own has only its label to show. */
export function FlatView(props: { state: RuneState; view: Shown; thrown: number }) {
  const state = useTrailing(props.state);
  const view = useTrailing(props.view);
  const { chests, dark, over } = view;
  const { dials = [], rows = [] } = chests[state.chest] ?? {};
  const color = state.winner === null ? GOLD : sideColor(state, state.winner);
  return (
    <div class={classes('lk-between ru-flat', dark && 'dark', over && 'over')}>
      <Key dials={over ? [] : dials} />
      <ChestPanel state={state} view={view} thrown={props.thrown} />
      <Guesses state={state} rows={rows} />
      {over && !state.broken && <Confetti color={color} />}
    </div>
  );
}
