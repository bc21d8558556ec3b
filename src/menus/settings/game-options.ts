// What each game says of itself in the Add players window, and what can be set for it.
import { counted } from '../../common/wording';
import type { LabEntry, OptionChoice, OptionRow } from '../../contract/lab';

export interface GameOptions {
  about: string;
  rows: readonly OptionRow[];
}

/** Choices that are their own labels. */
export const plain = <const Value>(...values: Value[]) => values.map((value) => [value, String(value)] as const);

export const countsOf = (word: string, values: number[]) => values.map((n) => [n, counted(n, word)] as const);

const words = (texts: Record<string, string>): OptionChoice[] => Object.entries(texts);

const THROWS_FIRST: OptionRow = ['Throws first', 'first', 'SEATS', 0];

const FIXED_OPTIONS: Record<string, GameOptions> = {
  x01: { about: 'Count down to zero. Go below zero, or leave 1 on a double out, and it’s bust.', rows: [] },
  steal: {
    about:
      '20 sealed boxes, numbered like the board. Throw to pick your box, then open the others round by round. The banker rings with an offer: steal it or no steal? Everyone plays their own boxes, taking turns. Most money wins. Play money only.',
    rows: [],
  },
  clock: {
    about: 'Hit 1 to 20 in order, then the bull. Three darts a visit. Fewest darts wins.',
    rows: [['Count', 'clock', words({ Singles: 'Any hit', Doubles: 'Doubles', Trebles: 'Trebles' }), 'Singles']],
  },
  'shanghai-classic': {
    about:
      'Round the board, 1 to 20. Each hit scores the number × the bed, round 8 scores double. Miss with all three and your total halves. Single, double and treble in one visit is a Shanghai: instant win.',
    rows: [],
  },
  derby: {
    about:
      'Race round the clock. Each horse starts on 1 and runs while you hit it: single +1, double +2, treble +3. After 20 comes the outer bull, then the bullseye to cross the line.',
    rows: [
      ['Finish', 'finish', words({ outer: 'Outer + bull', bull: 'Bull only' }), 'outer'],
      ['Race ends', 'ends', words({ round: 'Finish the round', first: 'First past post' }), 'round'],
    ],
  },
  duck: {
    about:
      'Ducks fly up carrying numbers. Hit a duck’s number to fire the shotgun. Doubles and trebles score more, and hits in a row build a streak multiplier. Hit with all 3 darts and you get another 3.',
    rows: [],
  },
  golf: {
    about:
      'Hole 1 means aim for 1. Treble is −2, double −1, the small inner single is par, the big outer single is +1 and missing the number is +2. Lowest total after the last hole wins.',
    rows: [
      ['Holes', 'holes', countsOf('hole', [9, 18]), 9],
      ['Darts a hole', 'dpd', countsOf('dart', [1, 3]), 3],
      ['Which counts', 'rule', words({ best: 'Best dart', last: 'Last dart' }), 'best', { dpd: 3 }],
    ],
  },
  shanghai: {
    about:
      'Twenty rounds, aiming at the round’s number. Every hit moves your lantern along the jade stones toward the temple. Hit single, double and treble in one visit for Shanghai.',
    rows: [],
  },
  balloon: {
    about:
      'Hit a number with a balloon on it. It pops and splats your colour over that bit of the board. Most of the board at the end wins.',
    rows: [THROWS_FIRST],
  },
  captain: {
    about:
      'Hit an enemy boat to damage it; hit your own and the parrot will never let you forget it. Every 4 rounds the Kraken drags one boat from each side to the deep. Sink the enemy fleet to win.',
    rows: [THROWS_FIRST],
  },
  lava: {
    about:
      'Every number you hit turns to lava for your opponent. Hit the bull to blast every lava number off the board. Both on 1 life: sudden death.',
    rows: [THROWS_FIRST],
  },
  cricket: {
    about:
      'The batter’s three darts score runs for everything over the base. The bowler aims for the bull: outer bull takes one wicket, bullseye takes two. When the batter is all out, swap. Most runs wins the leg.',
    rows: [
      ['Base score', 'base', plain(20, 30, 40, 50, 60, 80), 40],
      ['Wickets', 'wktLimit', plain(1, 2, 3, 5, 10), 3],
      ['Best of', 'bestOf', countsOf('leg', [1, 3, 5, 7]), 3],
      ['Bats first', 'firstBat', 'SEATS', 0],
    ],
  },
  connect: {
    about:
      'Every column has a number on top. Hit that number and your counter drops in, 3 darts a turn. Bull or outer puts new numbers on every column. First to line up four wins.',
    rows: [
      ['First to', 'bestOf', countsOf('game', [1, 2, 3]), 2],
      ['Throws first', 'firstPick', 'SEATS_FLIP', 'flip'],
    ],
  },
};

export const optionsTable = (lab: readonly LabEntry[]): ReadonlyMap<string, GameOptions> =>
  new Map([
    ...Object.entries(FIXED_OPTIONS),
    ...lab.map(({ key, about, line, opts }) => [key, { about: about || line || '', rows: opts ?? [] }] as const),
  ]);
