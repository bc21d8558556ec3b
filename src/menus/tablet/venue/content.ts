// All that the venue's screens say about the one venue the app carries, and the league night they show as an example.

import { DAY_MS } from '../../../common/calendar';
import type { PlayerProfile } from '../../../service/player-profile';
import { parseProfile } from '../../../service/player-profile';

/**
 * The path has no leading slash, so it resolves against the page's own address:
 * picture('badge.svg') gives assets/venue/badge.svg. It has to stand above the constants below,
 * which call it while the module loads.
 */
const picture = (name: string): string => `assets/venue/${name}`;

/**
 * OFFERS reads the telephone number from here as the module loads, so this must come first. The
 * kitchen's hours are also written out in the texts of KITCHEN and ADVERT, which need changing
 * along with foodHours.
 */
export const VENUE = {
  name: 'The Grelling Oakbury',
  place: 'OAKBURY',
  badge: picture('badge.svg'),
  open: 'Open 7 days a week',
  hours: '9am – 11pm, daily',
  address: '2 Acorn Lane, Oakbury',
  telephone: '01632 960 147',
  web: 'grelling-oakbury.example',
  foodHours: 'Food 9am – 9pm',
  features: 'Garden · Dogs welcome · Free parking',
};

export const KITCHEN = {
  picture: picture('kitchen.webp'),
  kicker: 'FROM OUR KITCHEN',
  title: 'BREAKFAST, LUNCH & DINNER',
  line: 'FOOD SERVED FROM 9AM, 7 DAYS',
  text: 'Beer-battered haddock, hand-cut chips and a proper Sunday roast, cooked here from scratch. Order at the bar and we’ll bring it to the board.',
};

export const OFFERS = [
  {
    kicker: 'STAY WITH US',
    title: 'Stunning bedrooms',
    line: `Eight rooms above the garden, breakfast included. Ask at the bar or ring ${VENUE.telephone}.`,
  },
  {
    kicker: 'GIFT VOUCHERS',
    title: 'Treat someone',
    line: 'Grelling gift vouchers for food and drink, available online.',
  },
];

export const ADVERT = {
  picture: picture('advert.webp'),
  title: 'Hungry after that leg?',
  line: 'Fish & chips and a pint',
  text: 'Order at the bar between games. Our kitchen is open from 9am until 9pm, every day of the week.',
};

export const GARDEN = {
  picture: picture('garden.webp'),
  text: 'Fresh food for breakfast, lunch and dinner, in a traditional pub with a picturesque garden.',
  allergies: 'Allergies: tell the team when you order.',
};

/**
 * The two names serve as keys of LEAGUE and of a match, and as CSS classes on the match night
 * screen, so renaming one reaches the style sheets too.
 */
export type Side = 'home' | 'away';

/**
 * The Record supplies home and away as required names. A match is finished when it has a result
 * and a winner, under way when live is set, and still to be played when it has none of these.
 */
export interface LeagueMatch extends Record<Side, string> {
  format: string;
  /** Of a finished match. */
  result?: string;
  /**
   * Goes together with result: the score at the top of match night counts this field, while the
   * running order prints the result.
   */
  won?: Side;
  /**
   * Meant for one match at a time, since night.tsx takes the first live one as the current game.
   */
  live?: boolean;
}

/**
 * Without a result and a winner the match counts as unplayed. The " · " in the format matters,
 * because the phone picture splits there to show just "501".
 */
const single = (home: string, away: string, result?: string, won?: Side): LeagueMatch => ({
  home,
  away,
  result,
  won,
  format: '501 · BO3',
});

/**
 * The keys home and away match Side, so LEAGUE[side] finds a team's name. TABLE and FIXTURES take
 * the names from here as well, which keeps the test for the venue's own row in the table true
 * after a renaming.
 */
export const LEAGUE = {
  name: 'Vale & Villages League',
  division: 'Division 2',
  week: 'Week 7 of 18',
  home: 'Grelling Arrows',
  away: 'Fox & Anvil',
  organiser: 'Maggie Thorne',
};

/** Position, team, played, won, lost, points. */
export const TABLE: readonly (readonly [number, string, number, number, number, number])[] = [
  [1, 'Mill Lane Club', 6, 5, 1, 10],
  [2, LEAGUE.home, 6, 4, 2, 8],
  [3, LEAGUE.away, 6, 4, 2, 8],
  [4, 'The Lantern B', 6, 3, 3, 6],
  [5, 'Station Social', 6, 1, 5, 2],
  [6, 'Crown & Kettle', 6, 1, 5, 2],
];

/**
 * Dates are left out and reckoned from today by weeksOn, so the fixtures stay in the future
 * whenever the example is shown. The match text is also the list key and has to differ from row to
 * row.
 */
export const FIXTURES = [
  { weeksOn: 1, match: `The Lantern B v ${LEAGUE.home}`, where: 'Away' },
  { weeksOn: 2, match: `${LEAGUE.home} v Mill Lane Club`, where: 'Home' },
  { weeksOn: 3, match: `${LEAGUE.home} v Station Social`, where: 'Home' },
];

/**
 * The order is the order of play, and a match's number is its position plus one. Five are
 * finished, three won by home and two by away, and the live one comes sixth, which gives "GAME 6
 * OF 9". Its two names are repeated in PLAYERS and must agree with them.
 */
export const MATCHES: readonly LeagueMatch[] = [
  single('Tom Hale', 'Ade Brook', '2–0', 'home'),
  single('Priya Nair', 'Lou Sexton', '1–2', 'away'),
  single('Gaz Whitlow', 'Ken Marsh', '2–1', 'home'),
  single('Jo Pickett', 'Sal Dunmore', '2–1', 'home'),
  single('Wes Orchard', 'Bev Carrow', '0–2', 'away'),
  { ...single('Nell Harker', 'Dan Rusk'), live: true },
  { home: 'Hale & Nair', away: 'Brook & Marsh', format: 'PAIRS 501' },
  { home: 'Whitlow & Pickett', away: 'Sexton & Rusk', format: 'PAIRS 501' },
  { home: LEAGUE.home, away: LEAGUE.away, format: 'TEAM 1001' },
];

/** The live match. The first player throws. */
export const PLAYERS = [
  { side: 'home', name: 'Nell Harker', legs: 1, left: 40, average: '58.4', last: 85, note: 'Throwing · checkout D20' },
  { side: 'away', name: 'Dan Rusk', legs: 1, left: 116, average: '54.1', last: 60, note: 'Waiting' },
] as const;

/** What the venue edition's Profile shows. */
export function samplePlayer(now: number): { name: string; nickname: string; chips: string[]; profile: PlayerProfile } {
  const name = 'Robin Tarrant';
  // Builds one raw game record. Sixty darts are 20 visits of three, so average times 20 gives
  // points that fit the average: 57.3 becomes 1146. The score pair holds the player's own figure
  // first, then the opponent's.
  const game = (daysAgo: number, average: number, won: boolean, opponent: string, score: [number, number]) => ({
    game_sessions: { game_key: 'x01', game_title: '501' },
    darts: 60,
    points: average * 20,
    placed: won ? 1 : 2,
    score: score[0],
    created_at: new Date(now - daysAgo * DAY_MS).toISOString(),
    stats: { players: 2, opponents: [{ name: opponent, score: score[1] }] },
  });
  // Averages of eight older games, one a day from 7 to 14 days ago. They follow the four written
  // out in full, so the recent list runs from newest to oldest with twelve games.
  const form = [47.2, 51.8, 44.6, 49.1, 53.7, 46.3, 50.2, 55.4];
  // The sample is written as a raw record and sent through parseProfile, so it ends up as the same
  // PlayerProfile type as any other. The figures have to agree with each other: 41 + 14 + 9 games
  // make the 64 played, 25 + 8 + 5 the 38 won, and 61,400 points from 3570 darts come to 51.6 per
  // three darts.
  const profile = parseProfile({
    player: { id: 'sample', name },
    stats: {
      games_played: 64,
      games_won: 38,
      total_points: 61_400,
      one_eighties: 3,
      three_dart_avg: 51.6,
      co_attempts: 96,
      co_hits: 31,
      highest_checkout: 121,
      best_leg_darts: 17,
      total_darts: 3570,
      misses: 250,
      f9_darts: 864,
      f9_points: 16_560,
      ton_forties: 22,
      tons: 118,
    },
    games: [
      { game_key: 'x01', played: 41, won: 25 },
      { game_key: 'connect', played: 14, won: 8 },
      { game_key: 'clock', played: 9, won: 5 },
    ],
    recent: [
      game(0, 57.3, true, 'Tom Hale', [3, 1]),
      game(1, 48.9, false, 'Jo Pickett', [2, 3]),
      game(3, 54.5, true, 'Ken Marsh', [3, 0]),
      game(5, 52.1, true, 'Priya Nair', [3, 2]),
      ...form.map((average, index) => game(7 + index, average, index % 2 === 0, 'Wes Orchard', [3, 2])),
    ],
  });
  // Narrows the type for the return below. profile.tsx calls this function while its module loads,
  // so a sample that cannot be parsed stops the venue's screens from loading at all.
  if (!profile) throw new Error('The sample player has no profile');
  return { name, nickname: '“The Treehouse”', chips: ['Thursday league', 'Right-handed', 'D16 finisher'], profile };
}
