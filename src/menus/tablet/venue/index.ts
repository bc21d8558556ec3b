/*
 * Gathers the venue's screens and shared pieces behind one entry, so that a single dynamic import
 * in door.ts brings them in together.
 */
import type { ComponentType } from 'preact';
import type { VenueScreen } from '../navigation';
import { BookingScreen } from './booking';
import { LeagueScreen, OrderScreen, PairScreen } from './league';
import { NightScreen } from './night';
import { AdScreen, OffersScreen } from './offers';
import { OwnerScreen, StaffScreen } from './staff';

export { VENUE } from './content';
export { LeagueCard } from './league';
export { SAMPLE, SampleCard } from './profile';
export { TopBar } from './top-bar';

/**
 * The Record type makes the compiler ask for a component for each VenueScreen, so a name added in
 * navigation needs its entry here.
 */
export const VENUE_CONTENT: Record<VenueScreen, ComponentType> = {
  league: LeagueScreen,
  pair: PairScreen,
  setup: OrderScreen,
  night: NightScreen,
  venue: OffersScreen,
  book: BookingScreen,
  ad: AdScreen,
  staff: StaffScreen,
  owner: OwnerScreen,
};
