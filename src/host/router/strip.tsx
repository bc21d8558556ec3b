/*
 * Draws the takeout notice from the router's `removing` value and sends a tap back as a
 * `darts-out` event.
 */
import { Hand } from 'lucide';
import { Notice } from '../notice';
import { removing, route } from './router';

/**
 * `over` changes only the wording; the button does the same either way.
 */
export function TakeoutNotice() {
  if (!removing.value) return null;
  return (
    <Notice
      id="gremove"
      icon={Hand}
      title="Remove your darts"
      line={
        removing.value.over
          ? 'Game over · clear the board, or tap Darts out'
          : 'Clears when the darts are out — or tap Darts out'
      }
      button={{ label: 'Darts out →', press: () => route({ type: 'darts-out' }) }}
    />
  );
}
