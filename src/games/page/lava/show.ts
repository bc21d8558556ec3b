/*
 * Turns game events into the banners and sounds that players notice. One function handles each
 * event as it comes, using the state for names and lives. The other waits for a burn that starts
 * sudden death and announces it later, so that its banner follows the burn's own.
 */
import { at } from '../../../common/lists';
import { counted } from '../../../common/wording';
import type { Frame } from '../frame/frame';
import type { Presenter } from '../frame/types';
import { SIDES, SOUNDS } from './look';
import { type Event, other, PERMANENT, type State } from './state';

const SUDDEN_DEATH_AFTER_MS = 1500;

export function show(event: Event, { names, lives }: State, out: Presenter): void {
  // The seat comes from the event and not from state.turn, which may already have passed to the
  // other player.
  const { seat } = event;
  const name = at(names, seat);
  const { colour } = SIDES[seat];
  switch (event.type) {
    case 'start':
      out.banner(name.toUpperCase(), 'throws first · don’t touch the lava', colour, 2000);
      break;
    case 'miss':
      out.sound(SOUNDS.miss);
      break;
    case 'claim': {
      // A count of 99 or more reads as permanent; below that the number of rounds is spelled out.
      const time = event.left >= PERMANENT ? 'permanent' : counted(event.left, 'round');
      // The banner names the other seat, since that is the player who must avoid the number.
      out.banner(`${event.number} IS LAVA`, `for ${names[other(seat)]} · ${time}`, colour, 1300);
      out.sound(SOUNDS.claim);
      break;
    }
    case 'erupt':
      out.banner('ERUPTION!', 'All lava cleared', '#ffd36b', 1900);
      out.sound(SOUNDS.eruption);
      break;
    case 'burn':
      out.banner('LAVA!', `${name} loses a life · ${lives[seat]} left`, '#ff3b1f', 1800);
      out.sound(SOUNDS.burn);
      break;
    case 'win':
      // A win plays the burn sound together with its own and shows no banner here.
      out.sound(SOUNDS.burn);
      out.sound(SOUNDS.win);
  }
}

/** Lets the burn be seen first, and says nothing if the game has ended by then. */
export function announceSuddenDeath(frame: Frame<State, Event>): void {
  frame.onShown((event) => {
    if (event.type !== 'burn' || !event.startsSuddenDeath) return;
    frame.later(SUDDEN_DEATH_AFTER_MS, () => {
      // The phase is read when the timer fires, not when the burn was shown, so a game that ended
      // in between stays quiet.
      if (frame.state.value.phase !== 'play') return;
      frame.banner('SUDDEN DEATH', 'All lava is permanent now', '#ff2a14', 2600);
      frame.sound(SOUNDS.suddenDeath);
    });
  });
}
