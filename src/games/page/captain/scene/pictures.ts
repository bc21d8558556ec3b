// What is photographed for the menus.
import { mulberry32 } from '../../../../common/random';
import type { Poster } from '../../../scene/lab-scene';
import { placeFleets, SEATS } from '../fleet';
import type { Boat, Seat } from '../state';
import type { View } from '.';
import type { Galleon } from './galleon';
import type { Kraken } from './kraken';
import type { Weather } from './weather';

interface Cast {
  galleons: readonly Galleon[];
  kraken: Kraken;
  weather: Weather;
  anchor(ships: readonly Boat[]): void;
  fire(by: Seat, ships: readonly Boat[]): void;
  advance(seconds: number): void;
  frame(view: View): void;
}

const FLEETS = 5;
const BOLT_X = -34;
const VIEWS: Readonly<Record<'hero' | 'card', View>> = {
  hero: { from: [0.9, 4.1, 15.6], look: [0, 2.5, -1], fov: 42.5 },
  card: { from: [0.6, 5.0, 15.6], look: [0, -0.25, -1], fov: 43 },
};

/** The Kraken rises over a battle, before its lightning. */
export function posePoster(kind: Poster, cast: Cast): void {
  const { galleons, kraken, weather, advance } = cast;
  const ships = placeFleets(mulberry32(FLEETS)).map((boat) => ({ ...boat, hits: boat.id % 3 ? 0 : boat.hp - 1 }));
  cast.anchor(ships);
  cast.frame(VIEWS[kind === 'card' ? 'card' : 'hero']);
  for (const galleon of galleons) galleon.cheer(9);
  kraken.pose(1);
  for (let step = 0; step < 40; step++) advance(1 / 30);
  for (const seat of SEATS) cast.fire(seat, ships);
  for (let step = 0; step < 3; step++) advance(1 / 30);
  weather.strike(0.28, BOLT_X);
  advance(0.02);
}
