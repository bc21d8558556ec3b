import type { Seat } from '../grid';
import { SIDES } from '../look';

/** A seat's three shades, for the style sheet. */
export function shades(seat: Seat) {
  const { colour, light, dark } = SIDES[seat];
  return { '--side': colour, '--side-light': light, '--side-dark': dark };
}

export function Counter({ seat }: { seat: number }) {
  return <i class="c4-counter" style={shades(seat ? 1 : 0)} />;
}
