/*
 * Draws a counter in its seat's colours, where any seat but 0 takes side 1.
 */
import { shaded } from '../../frame/duel';
import { SIDES } from '../look';

export function Counter({ seat }: { seat: number }) {
  return <i class="c4-counter" style={shaded(SIDES[seat ? 1 : 0])} />;
}
