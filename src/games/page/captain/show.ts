/*
 * Turns one game event into banners and sounds on the presenter, some at once and some through its
 * later timer. Boats are looked up by id in the state passed along, which must already include the
 * event, since the hits left and the sinkings are read from it. Delays are built on FLIGHT_MS, so
 * that the noise of a landing follows the noise of its gun.
 */
import { counted } from '../../../common/wording';
import type { Presenter } from '../frame/types';
import { KINDS, other } from './fleet';
import { FLIGHT_MS } from './logic';
import { AMBER, GOLD, KRAKEN_GREEN, SIDES, SOUNDS } from './look';
import type { Boat, Event, State } from './state';

/**
 * Counted from the shot, as are the other delays in a case, because later is called while the
 * event is being handled and not from inside another timer.
 */
const SQUAWK_MS = 950;
const KRAKEN_MS = 1750;
/** A broadside's balls leave one after another. */
export const BROADSIDE = { firstMs: 600, gapMs: 350 };

/** An event's banner and sounds. The sea shows the rest. */
export function show(event: Event, { names, ships }: State, out: Presenter): void {
  const { by } = event;
  const { colour } = SIDES[by];
  // A null id matches no boat and gives undefined, which the rum case uses for a tot with nothing
  // to repair.
  const boatOf = (id: number | null): Boat | undefined => ships.find((boat) => boat.id === id);
  const typeOf = (boat?: Boat) => (boat ? KINDS[boat.type].name : '');
  switch (event.type) {
    case 'sail':
      out.banner('RUN OUT THE GUNS', `${names[by]} fires first`, colour, 2000);
      break;
    case 'splash':
      out.sound(SOUNDS.boom);
      out.later(FLIGHT_MS, () => out.sound(SOUNDS.splash));
      break;
    case 'hit': {
      const boat = boatOf(event.target.boat);
      const type = typeOf(boat);
      // Own goals are tested before sinkings, so sinking one's own boat still gives the own goal
      // banner, though with the big boom.
      const own = boat?.owner === by;
      out.sound(SOUNDS.boom);
      out.later(FLIGHT_MS, () => {
        out.sound(event.sunk ? SOUNDS.bigBoom : SOUNDS.boom);
        if (own) out.banner('OWN GOAL!', `Squawk! ${names[by]} shot their own ${type.toLowerCase()}`, GOLD, 2200);
        else if (event.sunk) {
          out.banner('☠ SUNK! ☠', `${names[other(by)]}'s ${type} goes to Davy Jones`, colour, 2200);
        } else out.banner('HIT!', `${type} · ${boat ? boat.hp - boat.hits : 0} to go`, colour, 1100);
      });
      if (own) out.later(SQUAWK_MS, () => out.sound(SOUNDS.squawk));
      break;
    }
    case 'treasure': {
      const count = event.boats.length;
      const text = count ? `Full broadside on ${counted(count, 'burning boat')}` : 'Gold! But no burning boats to hit';
      out.sound(SOUNDS.treasure);
      out.banner('TREASURE!', text, GOLD, 2300);
      event.boats.forEach((id, index) => {
        // The third ball has index 2 and fires at 600 + 2 × 350 = 1300 ms, then lands FLIGHT_MS
        // later. The view's guns use the same BROADSIDE numbers, so a change there moves sound and
        // picture together.
        const firedMs = BROADSIDE.firstMs + BROADSIDE.gapMs * index;
        const boat = boatOf(id);
        out.later(firedMs, () => out.sound(SOUNDS.boom));
        // The event does not say which boats sank, so it is read from the boat: hits equal to hp
        // means this ball finished it.
        out.later(firedMs + FLIGHT_MS, () => out.sound(boat?.hits === boat?.hp ? SOUNDS.bigBoom : SOUNDS.boom));
      });
      break;
    }
    case 'rum': {
      const boat = boatOf(event.boat);
      out.sound(SOUNDS.rum);
      out.banner('RUM!', boat ? `${typeOf(boat)} patched up` : 'A tot for the crew, nothing to repair', AMBER, 1600);
      break;
    }
    case 'kraken': {
      // Worked out before the delay, so the banner tells of the losses in this state whatever
      // happens while it waits.
      const lost = event.boats.map(boatOf).map((boat) => boat && `${names[boat.owner]} loses a ${typeOf(boat)}`);
      out.later(KRAKEN_MS, () => {
        out.sound(SOUNDS.kraken);
        out.banner('THE KRAKEN!', lost.join(' · '), KRAKEN_GREEN, 3000);
      });
      break;
    }
    case 'won':
      out.sound(SOUNDS.win);
  }
}
