// Offers and looks: what sponsors pay, what the shop sells, what stands in the cabinet.
import type { Sponsor, Three } from './types';

/** Offered when the stage is passed; nobody needs one after the last. */
export const SPONSORS: readonly (readonly [Sponsor, Sponsor])[] = [
  [
    { id: 'kettle', name: 'Mrs Tibbot’s Tea Rooms', now: 250, perWin: 0, blurb: '250 coins now' },
    { id: 'chippy', name: 'Netta’s Fish & Chips', now: 0, perWin: 40, blurb: '40 coins a win' },
  ],
  [
    { id: 'shed', name: 'Big Gaz Sheds', now: 600, perWin: 0, blurb: '600 coins now' },
    { id: 'vans', name: 'Trundle & Daughter Vans', now: 100, perWin: 80, blurb: '100 now + 80 a win' },
  ],
  [
    { id: 'flights', name: 'Wren & Starling Flights', now: 900, perWin: 0, blurb: '900 coins now' },
    { id: 'boots', name: 'Clumpworthy Boots', now: 0, perWin: 180, blurb: '180 coins a win' },
  ],
  [
    { id: 'energy', name: 'Wallopade', now: 1500, perWin: 0, blurb: '1,500 coins now' },
    { id: 'telly', name: 'Norman’s Telly Repairs', now: 300, perWin: 300, blurb: '300 now + 300 a win' },
  ],
];

/** A name's offers lie 5 and 11 places apart: the order is part of them. */
export const NICKS = [
  'The Thunderclap',
  'Double Decker',
  'The Lighthouse',
  'Two Sugars',
  'The Woodpecker',
  'Last Orders',
  'The Wrecking Ball',
  'Treble Clef',
  'The Magpie',
  'Lucky Socks',
  'The Drumroll',
  'Marmalade',
  'The Night Bus',
  'Tin Opener',
  'The Cloudburst',
  'Sunday Best',
  'The Corkscrew',
  'Bright Spark',
] as const;

/** New ones with each stage passed. */
export const NICK_UNLOCKS: readonly Three[] = [
  ['Pride of the Pub', 'The Landlord’s Choice', 'The Regular'],
  ['County Thunder', 'The Sheriff', 'The Signpost'],
  ['Top Marks', 'The Prefect', 'Chalk Dust'],
  ['The Headliner', 'First Class', 'The Road Roller'],
];

/**
 * Two walk-ons cost nothing, so there is a choice before anything is bought; the other four go
 * from 300 to 800. The frames and the flair below also open with an entry at cost 0, the plain one
 * and the empty one, so each of the three lists has something for a player who can't pay. `as
 * const` keeps the ids as literal types, so a type taken from the list rejects a misspelt id when
 * compiling. It freezes nothing at run time.
 */
export const WALKONS = [
  { id: 'singalong', name: 'Pub singalong', cost: 0, blurb: 'The whole bar joins in' },
  { id: 'spotlight', name: 'Spotlight', cost: 0, blurb: 'One light, one walk' },
  { id: 'anthem', name: 'Rock anthem', cost: 300, blurb: 'Drums, guitars, noise' },
  { id: 'disco', name: 'Disco lights', cost: 400, blurb: 'Glitterball and bassline' },
  { id: 'brass', name: 'Brass band', cost: 500, blurb: 'Trumpets for a hero' },
  { id: 'fireworks', name: 'Fireworks', cost: 800, blurb: 'Pyro on the stage' },
] as const;

/** `c` is the frame's colour. */
export const FRAMES = [
  { id: 'plain', name: 'Plain', cost: 0, c: 'rgba(243, 239, 230, 0.16)' },
  { id: 'bronze', name: 'Bronze', cost: 200, c: '#c98a3a' },
  { id: 'silver', name: 'Silver', cost: 450, c: '#c9d1d8' },
  { id: 'gold', name: 'Gold', cost: 900, c: '#f2c14e' },
  { id: 'neon', name: 'Neon', cost: 1200, c: '#ff4fd8' },
  { id: 'ice', name: 'Ice blue', cost: 1500, c: '#33b4ff' },
] as const;

/** `t` stands after the nickname. */
export const FLAIR = [
  { id: 'none', name: 'None', cost: 0, t: '' },
  { id: 'star', name: 'Star', cost: 150, t: '★' },
  { id: 'bolt', name: 'Bolt', cost: 250, t: '⚡' },
  { id: 'crown', name: 'Crown', cost: 700, t: '♛' },
  { id: 'flame', name: 'Flame', cost: 400, t: '✹' },
] as const;

/**
 * Stages count from 0, and here each `stage` equals its place in the list, so looking up by field
 * or by index gives the same trophy. Keep the two in step when adding one. There are five trophies
 * but only four entries in `SPONSORS` and `NICK_UNLOCKS`, which have nothing at index 4. Stage 1,
 * for example, goes with the County Cup, the offers of 600 now or 100 now and 80 a win, and the
 * nicknames that begin with County Thunder.
 */
export const TROPHIES = [
  { stage: 0, id: 'pub-shield', name: 'Pub League Shield' },
  { stage: 1, id: 'county-cup', name: 'County Cup' },
  { stage: 2, id: 'school-medal', name: 'Tour Card Medal' },
  { stage: 3, id: 'tour-trophy', name: 'Pro Tour Trophy' },
  { stage: 4, id: 'world-trophy', name: 'The Big One' },
] as const;
