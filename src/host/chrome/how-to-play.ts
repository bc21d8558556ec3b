import type { LabEntry } from '../../contract/lab';

const ABOUT = new Map(
  Object.entries({
    x01: 'Count down to zero from 501 or 301. Go below zero, or leave 1 on a double out, and it’s bust: the visit doesn’t count. Finish on a double (or the bull).',
    clock: 'Hit 1 to 20 in order, then the bull. Three darts a visit. Fewest darts wins.',
    practice:
      'Just throw. Every dart is logged with the time and where it landed: your daily log, grouping, which way you miss.',
    'shanghai-classic':
      'Round the board, 1 to 20. Each hit scores the number × the bed; round 8 scores double. Miss with all three and your total halves. Single, double and treble in one visit is a Shanghai: instant win.',
    derby:
      'Race round the clock. Each horse starts on 1 and runs while you hit it: single +1, double +2, treble +3. After 20 comes the outer bull, then the bullseye to cross the line.',
    duck: 'Ducks fly up carrying numbers. Hit a duck’s number to fire. Doubles and trebles score more, and hits in a row build a streak multiplier.',
    golf: 'Hole 1 means aim for 1. Treble is −2, double −1, the small inner single is par, the big outer single +1, missing the number +2. Lowest total wins.',
    shanghai:
      'Twenty rounds, aiming at the round’s number. Every hit moves your lantern toward the temple. Single, double and treble in one visit is a Shanghai.',
    balloon:
      'Hit a number with a balloon on it: it pops and splats your colour over that bit of the board. Most of the board at the end wins.',
    captain:
      'Hit an enemy boat to damage it; hit your own and the parrot never lets you forget it. Every 4 rounds the Kraken takes a boat from each side. Sink the enemy fleet to win.',
    lava: 'Every number you hit turns to lava for your opponent. Hit the bull to clear the lava. Sudden death.',
    cricket:
      'The batter’s three darts score runs over the base. The bowler aims for the bull: outer bull one wicket, bullseye two. All out, swap. Most runs wins the leg.',
    connect:
      'Hit a column’s number and your counter drops in, 3 darts a turn. Bull or outer puts new numbers on every column. First to line up four wins.',
    steal:
      'Pick your box with one dart, then open boxes three darts a visit. After every visit the banker rings: accept, or decline and play on. Most money wins.',
  }),
);

/** A game's rules in short, one paragraph or numbered step a line. */
export function howToPlay(key: string, lab?: Pick<LabEntry, 'how' | 'about'>): string {
  const steps = lab?.how?.map((line, index) => `${index + 1}. ${line}`).join('\n');
  return steps || ABOUT.get(key) || lab?.about || 'Throw at the board; the game scores every dart.';
}
