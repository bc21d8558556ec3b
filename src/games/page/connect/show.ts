/*
 * Turns a game event into the banner and sound that announce it. Names and colours come from the
 * seat whose turn it is in the state passed along, so event and state must belong together.
 * Everything goes out through the presenter, and nothing is kept between calls.
 */
import type { Presenter } from '../frame/types';
import { other } from './grid';
import { FLIP_MS, FOUR_SHOWN_MS } from './logic';
import { LIGHT_BLUE, SIDES, SOUNDS, WHITE } from './look';
import meta from './meta.json';
import type { Event, State } from './state';

const FANFARE_AFTER_MS = 500;

/** An event's banner and sound. The board follows the state by itself. */
export function show(event: Event, { names, turn, game }: State, out: Presenter): void {
  const name = names[turn] ?? '';
  const { colour } = SIDES[turn];
  switch (event.type) {
    case 'flipping':
      out.banner('COIN FLIP…', 'Who throws first?', WHITE, FLIP_MS);
      break;
    case 'flip-won':
      out.banner(`${name.toUpperCase()} WINS THE FLIP`, 'Throws first', colour, 1900);
      break;
    case 'drop-in':
      out.banner('DROP IN', `${name} throws first`, colour, 1700);
      break;
    case 'new-game':
      // Gives no time of its own, as does the shuffle banner, so how long it stays is left to the
      // presenter.
      out.banner(`GAME ${game}`, `${name} throws first`, colour);
      break;
    case 'shuffle':
      out.banner('SHUFFLE!', 'New numbers on every column', LIGHT_BLUE);
      out.sound(SOUNDS.whoosh);
      break;
    case 'column-full':
      out.sound(SOUNDS.columnFull);
      break;
    case 'miss':
      out.sound(SOUNDS.miss);
      break;
    case 'pop':
      // The turn still belongs to the player who popped, so the lost counter is of the other seat.
      out.banner('POP!', `Knocked out a ${SIDES[other(turn)].name.toLowerCase()} counter`, colour, 1300);
      out.sound(SOUNDS.pop);
      break;
    case 'double-drop':
      out.banner('DOUBLE DROP', `Two counters in the ${event.number}`, colour, 1300);
      break;
    case 'board-full':
      out.banner('BOARD FULL', 'Nobody connects. Replay the game', WHITE, 2200);
      break;
    case 'four': {
      const taken = event.takesMatch ? 'wins the match' : `takes game ${game}`;
      out.banner(`${meta.title.toUpperCase()}!`, `${name} ${taken}`, colour, FOUR_SHOWN_MS);
      // The fanfare follows half a second after the banner, through the presenter's own timer.
      out.later(FANFARE_AFTER_MS, () => out.sound(SOUNDS.fanfare));
    }
  }
}
