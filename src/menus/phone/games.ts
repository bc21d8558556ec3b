// What a phone says of each game, and which of its settings it offers.
import { PLIX_LAB } from 'virtual:catalogue';
import type { LabEntry, OptionRow } from '../../contract/lab';
import { partyTile } from '../catalogue/catalogue';
import { optionsOf } from '../settings/chosen';
import { countsOf, plain } from '../settings/game-options';

export interface GamePage {
  key: string;
  title: string;
  max: number;
  /** "1–6 PLAYERS", "20 MIN", "PARTY · NERVE", and "NEW" where that is due. */
  chips: string[];
  line: string;
  how: readonly string[];
  rows: readonly OptionRow[];
  picture: string;
  /** Lettering that stands for the title; empty without one. */
  logo: string;
}

type Words = readonly [kind: string, line: string, ...how: string[]];

const WORDS = new Map<string, Words>(
  Object.entries({
    steal: [
      'Party · nerve',
      'Twenty sealed boxes. One banker. How much nerve have you got?',
      'Throw one dart to pick your box. It stays sealed on your stand.',
      'Three darts a visit open the other boxes, any ring.',
      'After every visit the banker rings with an offer: accept, or play on.',
      'Last two standing? Steal the other box or keep your own.',
    ],
    derby: [
      'Party · race',
      'A day at the races, round the clock.',
      'Every player rides a horse starting on 1.',
      'Hit your number to gallop: single +1, double +2, treble +3.',
      'After 20 comes the outer bull, then the bullseye to cross the line.',
    ],
    duck: [
      'Party · arcade',
      'Ducks fly up carrying numbers. Shoot them down.',
      'Hit a duck’s number to fire the shotgun.',
      'Doubles and trebles score more.',
      'Hits in a row build a streak multiplier.',
    ],
    shanghai: [
      'Party · 3D',
      'Twenty rounds, one lantern, a temple at the end.',
      'Aim for the round’s number: hits move your lantern along the jade stones.',
      'Serpents slide you back, ladders lift you up.',
      'Single, double and treble in one visit is a Shanghai: instant win.',
    ],
    golf: [
      'Party · classic',
      'Nine holes on the board. Lowest score wins.',
      'Hole 1 means aim for 1.',
      'Treble −2, double −1, the small single is par.',
      'Miss the number and it’s +2.',
    ],
    captain: [
      '1 v 1 · battle',
      'Pirate fleets, cannon fire and a hungry Kraken.',
      'Hit an enemy boat’s number to damage it.',
      'Hit your own and the parrot never forgets.',
      'Every 4 rounds the Kraken drags a boat from each side under.',
    ],
    balloon: [
      '1 v 1 · paint',
      'Pop balloons, splat paint, own the board.',
      'Hit a number with a balloon on it to pop it.',
      'It splats your colour over that part of the board.',
      'Most of the board at the end wins.',
    ],
    lava: [
      '1 v 1 · sudden death',
      'Every number you hit turns to lava for your opponent.',
      'Hit numbers to turn them to lava.',
      'Your opponent can’t touch lava.',
      'Hit the bull to cool the whole board down.',
    ],
    cricket: [
      '1 v 1 · cricket',
      'Batter scores runs, bowler hunts the bull.',
      'The batter’s three darts score everything over the base.',
      'The bowler aims for the bull: outer one wicket, bullseye two.',
      'All out, swap. Most runs wins the leg.',
    ],
    connect: [
      '1 v 1 · classic',
      'The classic, played with darts.',
      'Hit a column’s number to drop your counter in.',
      'Bull or outer reshuffles every column.',
      'First to line up four wins.',
    ],
    'shanghai-classic': [
      'Party · classic',
      'Round the board, 1 to 20. Simple and brutal.',
      'Each hit scores the number × the bed.',
      'Miss all three and your total halves.',
      'Single, double and treble in one visit: instant win.',
    ],
  } satisfies Record<string, Words>),
);

/** Fewer choices than a tablet has room for. */
const SHORTER_ROWS = new Map<string, readonly OptionRow[]>(
  Object.entries({
    golf: [
      ['Holes', 'holes', countsOf('hole', [9, 18]), 9],
      ['Darts a hole', 'dpd', countsOf('dart', [1, 3]), 3],
    ],
    cricket: [
      ['Base score', 'base', plain(20, 40, 60), 40],
      ['Wickets', 'wktLimit', plain(1, 3, 5), 3],
      ['Best of', 'bestOf', countsOf('leg', [1, 3, 5]), 3],
      [
        'Ground',
        'venue',
        [
          [0, 'Village green'],
          [1, 'Stadium'],
        ],
        0,
      ],
    ],
  } satisfies Record<string, OptionRow[]>),
);

/** Shanghai has one picture for everything. */
const artOf = (key: string) =>
  key === 'shanghai-classic'
    ? { picture: 'assets/cards/shanghai.svg', logo: '' }
    : { picture: `assets/hero-${key}.jpg`, logo: `assets/phone/logo-${key}.webp` };

const wordsOf = (key: string, lab?: LabEntry): Words =>
  lab ? [lab.kind || lab.cat || 'Party', lab.line || '', ...(lab.how ?? [])] : (WORDS.get(key) ?? ['Party', '']);

/** Undefined for a key that is not among the party games. */
export function gamePage(key: string): GamePage | undefined {
  const tile = partyTile(key);
  if (!tile) return undefined;
  const { title, max, players, time, tag } = tile;
  const lab = PLIX_LAB.find((entry) => entry.key === key);
  const [kind, line, ...how] = wordsOf(key, lab);
  return {
    ...{ key, title, max, line, how },
    chips: [players, time, kind.toUpperCase(), ...(tag === 'NEW' ? [tag] : [])],
    rows: SHORTER_ROWS.get(key) ?? optionsOf(key).rows.filter(([, , choices]) => typeof choices !== 'string'),
    ...(lab ? { picture: lab.hero, logo: lab.logo } : artOf(key)),
  };
}
