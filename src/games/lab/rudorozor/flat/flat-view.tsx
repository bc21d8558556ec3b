/*
 * Puts the flat screen together: the key to the runes, the chest with its wizard, and the list of
 * earlier guesses, with confetti at a win.
 */
import { classes } from '../../../../ui/classes';
import { useTrailing } from '../../../../ui/trailing';
import { Confetti } from '../../kit/confetti';
import { Guesses } from '../guesses';
import type { RuneState } from '../state';
import { GOLD, type RuneView, sideColor } from '../view';
import { ChestPanel } from './chest';
import { Key } from './key';

/** A frame behind the dart, whose own has only its label to show. */
export function FlatView(props: { state: RuneState; view: RuneView; thrown: number }) {
  const state = useTrailing(props.state);
  const view = useTrailing(props.view);
  const { chests, guess, dark, over, winner } = view;
  // Once there is a winner their chest is shown, even if another side threw last. `??` lets side 0
  // through, which `||` would not.
  const chest = winner ?? state.chest;
  const { rows = [] } = chests[chest] ?? {};
  const color = winner === null ? GOLD : sideColor(state, winner);
  return (
    <div class={classes('lk-between ru-flat', dark && 'dark', over && 'over')}>
      <Key guess={over ? [] : guess} />
      <ChestPanel state={state} chest={chest} view={view} thrown={props.thrown} />
      <Guesses state={state} rows={rows} />
      {over && !state.broken && <Confetti color={color} />}
    </div>
  );
}
