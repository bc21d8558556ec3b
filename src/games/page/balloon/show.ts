/*
 * Turns a game event into banners and sounds on the presenter, and changes no state itself.
 * Colours and words come from the seat that the event names, not from whose turn it is. An event
 * of type reveal matches no case and passes silently.
 */
import { at } from '../../../common/lists';
import type { Presenter } from '../frame/types';
import { GOLD, RAIN, SIDES, SOUNDS } from './look';
import { type Event, other, type State } from './state';

/** The last dart's own banner has this much longer. */
const ROUND_AFTER_MS = 300;

export function show(event: Event, { names, rounds }: State, out: Presenter): void {
  const { seat } = event;
  const { colour, word } = SIDES[seat];
  switch (event.type) {
    case 'start':
      out.banner('POP TO PAINT', `${at(names, seat)} throws first`, colour, 1900);
      break;
    case 'miss':
    case 'drip':
      out.sound(SOUNDS[event.type]);
      break;
    case 'rain': {
      // The seat is the one who threw; the rain falls on the other's paint.
      const victim = at(names, other(seat));
      const sub = event.washes ? `Washing away 10% of ${victim}'s paint` : `${victim} has no paint to wash`;
      out.banner('RAIN CLOUD', sub, RAIN, 2200);
      out.sound(SOUNDS.rain);
      break;
    }
    case 'pop': {
      const { kind, number, flightMs } = event;
      out.sound(SOUNDS.pop);
      // The pop sounds at once, the splat only when the paint's flight is over.
      out.later(flightMs, () => out.sound(SOUNDS.splat));
      if (kind === 'gold') out.banner('GOLDEN!', `The whole ${number} goes ${word}`, GOLD.colour, 1900);
      else if (kind === 'mega') out.banner('MEGA SPLAT!', 'Treble on a balloon', colour, 1900);
      else if (kind === 'own') out.banner('DOUBLE SPLAT!', 'Popped your own colour', colour, 1900);
      else out.banner('SPLAT!', `Stole a ${SIDES[other(seat)].word} balloon`, colour, 1000);
      break;
    }
    case 'round': {
      const { round } = event;
      // Waits so that the banner of the dart that ended the round isn't replaced at once.
      out.later(ROUND_AFTER_MS, () =>
        out.banner(`ROUND ${round}`, round === rounds ? 'Final round' : '', '#fff6ea', 1200),
      );
      break;
    }
    case 'over':
      out.sound(SOUNDS.results);
  }
}
