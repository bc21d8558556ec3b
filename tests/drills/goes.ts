// A whole go of every drill and some rarer moments, with what the screen must read in each of its phases.
import { range } from '../../src/common/numbers';
import type { DrillKey } from '../../src/games/drills/rules';
import type { DrillSettings } from '../../src/games/drills/settings';

/**
 * Stands in for the text of the by-hand number pad. DrillsPage.read gives this back when the text
 * of the keys starts with "Single Double Treble 1 2 3", so a reading with PAD in it holds only
 * while the pad is on screen. Other keys are read as they stand, without a closing "Undo Next
 * visit": "HIT D19 MISS", for example. The spec that plays every drill has these same words
 * written out in a regular expression, for the keys it expects after an undo with a board. Change
 * the words here alone, and the drills that open with the pad fail there.
 */
export const PAD = 'the number pad';

/** The text of each part of the drill screen; `keys` are the by-hand buttons. */
export type Reading = Partial<Record<'tag' | 'card' | 'visit' | 'progress' | 'stats' | 'keys', string | RegExp>>;

/**
 * One whole go of a drill, as playEveryDrill uses it: it opens the tile, presses the setUp buttons
 * in order, then plays each script and compares the screen with the reading beside it. State
 * carries over between phases, even within a visit: Power Play's first script stops after T7 S7 at
 * ×4, and the next begins with that visit's third dart, D7, which makes ×6. A reading checks just
 * the parts it names, so {} checks nothing. A string has to equal the whole text of its part,
 * while a regular expression may match a piece of it.
 */
export interface Go {
  /**
   * Has to be the app's wording to the letter, down to the curly apostrophe in Bob’s 27:
   * DrillsPage.open finds the tile by an image with exactly this alternative text, then waits for
   * the drill's heading to read the same. The key of the entry in GOES does another job: the
   * practice log must hold those keys in the order in which the entries stand. Moving an entry
   * therefore moves its drill in the order of play, and a shift from an even to an odd place also
   * changes which way the phone is turned for it.
   */
  name: string;
  /** Buttons of the setup sheet. */
  setUp?: string[];
  /** Shot labels, ">" for Next visit and "TRY" for the suggested route. The last phase ends the go. */
  phases: [script: string, Reading][];
  /**
   * Text of the result screen, read once the delay after the last dart is over. The goes below
   * give patterns that are fixed at the start and open at the end, with room for values that
   * differ between runs, such as the time played. In Pairs, \1 demands that the time in the
   * headline and the one after RESULT are equal. DARTS counts darts really thrown, not the places
   * of a visit closed early: High Score says 7 there, while its average spreads the 200 points
   * over all 15 darts, 200 / 15 × 3 = 40.0.
   */
  end: string | RegExp;
  /** The hub's tile afterwards. */
  best: string | RegExp;
}

/**
 * Each visit is one MISS and then Next visit, so it adds one dart to the count and not three. The
 * spaces at both ends let the result stand next to other words, and DrillsPage.play drops the
 * empty pieces. The number has to fit what is left of the go. Random Checkout has 30 visits: the
 * first MISS takes one, the route played for TRY another, and the two misses closed by ">" a
 * third, which leaves blank(27). Where a target gets a single dart, as with the doubles of the
 * Level Test, plain misses are needed instead.
 */
export const blank = (visits: number): string => ' MISS > '.repeat(visits);
/**
 * Joins one piece of script per number, in the order given: [20, 19] with a callback that answers
 * "D20" and "D19" makes " D20 D19 ". Closing a visit early is up to the callback. Lockdown's adds
 * ">" after each double, and its range is reversed to run from D18 down to D1. Pairs repeats a
 * single six times without ">", as a visit closes itself after three darts. That is two visits a
 * number, and enough for its three marks: three darts in a visit earn two marks, and two darts of
 * the next visit earn the third.
 */
const each = (numbers: number[], visit: (n: number) => string) => ` ${numbers.map(visit).join(' ')} `;

// biome-ignore format: a phase reads best in few lines
export const GOES: Record<DrillKey, Go> = {
  lockdown: {
    name: 'Lockdown',
    phases: [
      ['D20 > D19 MISS', {
        tag: 'DOUBLES · 3 DARTS A DOUBLE · LOCK ON 1',
        card: 'YOUR TARGET D19 One hit moves you on. Every hit locks it as your safe point. Miss with all three and you drop back to D20.',
        visit: 'D19 MISS HITS 1', stats: 'SAFE POINT D20 DARTS · HIT % 3 · 67% BEST —', keys: 'HIT D19 MISS',
      }],
      [`> ${each(range(1, 18).reverse(), (n) => `D${n} >`)}`, { card: 'YOUR TARGET BULL One bullseye finishes it.', keys: 'HIT BULL MISS' }],
      ['BULL', { visit: 'BULL HITS 1' }],
    ],
    end: /^LOCKDOWN COMPLETE · 3 DARTS A DOUBLE · LOCK ON 1 22 darts New personal best! DARTS 22 TIME \d+m \d+s DOUBLES HIT 95% 21\/22 Play again/,
    best: 'No best yet',
  },
  climb: {
    name: 'Checkout Climb',
    phases: [
      ['T20 T11 D14 S1 > S11', {
        tag: 'FINISHING · 6 DARTS', card: 'CHECK OUT 110 left from 122 TRY T20 · BULL 2 DARTS LEFT', visit: '11 SCORED 11',
        progress: '121 122 123 124 125 126 Finish in 6 darts to climb. Finish in 3 and that score is banked: fail later and you only drop back to it.',
        stats: 'BANKED 121 HIGHEST 121 3-DART FINISHES 1', keys: PAD,
      }],
      ['25', { card: 'CHECK OUT 85 left from 122 No finish with 1 dart · set it up 1 DART LEFT' }],
      [`> ${blank(26)}`, {}],
    ],
    end: /^SESSION OVER · HIGHEST CHECKOUT 121 New personal best! DARTS 32 .* 3-DART 1 Play again/,
    best: 'Highest: 121',
  },
  bullrun: {
    name: 'Bull Run',
    phases: [
      ['BULL 25 MISS MISS > 25', {
        tag: 'BULL · 3 LIVES · BEST STREAK',
        card: 'LIVES STREAK 0 Score 25 or more on the bull every visit. Come up short and you lose a life: the streak starts again.',
        visit: '25 THIS VISIT 25', progress: '300 Club 500 Pro 1000 Legend',
        stats: 'TO 300 300 BEST THIS GO 75 BEST STREAK 75', keys: 'BULL 25 MISS',
      }],
      [`> ${blank(2)}`, {}],
    ],
    end: /^OUT OF LIVES · BEST STREAK 75 New personal best! DARTS 7 .* VISITS 25\+ 2 of 5 Go again/,
    best: 'Best: 75',
  },
  powerplay: {
    name: 'Power Play',
    phases: [
      ['T7 S7', {
        card: 'LOAD UP ON THE 7s Single 1, double 2, treble 3. Your total is the multiplier for the next visit. ×4',
        visit: 'T7 7 MULTIPLIER ×4', stats: 'TOTAL 0 BEST NUMBER — YOUR BEST —', keys: 'S7 D7 T7 MISS',
      }],
      ['D7 T20 T20', { card: 'MULTIPLIER ×6 T7 + 7 + D7 on the 7s × SCORE 120 1 dart to come WORTH 720', visit: 'T20 T20 SCORED 120', keys: PAD }],
      [`T20 ${blank(5)}`, { progress: '7 1,080 8 0 9 0 10 0 11 0 12 0', stats: 'TOTAL 1,080 BEST NUMBER 7 · 1,080 YOUR BEST —' }],
    ],
    end: /^POWER PLAY · TOTAL 1,080 New personal best! DARTS 11 .* RESULT 1,080 points Play again/,
    best: 'Best: 1,080',
  },
  pairs: {
    name: 'Pairs',
    phases: [
      ['S20 D20 T20 S20 S20 > S19', {
        card: /^TIME 00:\d\d GROUP TWO IN THE 19 Two darts in the 19 in one visit earns a mark\. Any ring counts\. Three marks clears the number\.$/,
        visit: '19 IN THE 19 1', progress: '20 ✓ 19 18 17 16 15', stats: 'MARKS 3 of 18 DARTS 6 BEST TIME —', keys: 'S19 D19 T19 MISS',
      }],
      [`> ${each([19, 18, 17, 16, 15], (n) => `S${n} `.repeat(6))}`, { stats: /^MARKS 18 of 18/ }],
    ],
    end: /^ALL SIX CLEARED (\d\d:\d\d) New personal best! DARTS 36 .* RESULT \1 Play again/,
    best: /^Best: \d\d:\d\d$/,
  },
  leveltest: {
    name: 'Level Test',
    phases: [
      ['S10 D10 T10', {
        card: 'THREE DARTS AT THE 11s Every dart in the number scores number × ring. Single, double and treble in one visit is a Triple Crown: +100.',
        progress: '1 · TRIPLE CROWN 10-15 2 · DOUBLES ROUND 3 · TRIPLE CROWN 15-20 10 11 12 13 14 15 2 Skill level 2 Level 3 at 300',
        stats: 'SCORE SO FAR 160 TRIPLE CROWNS 1 LAST TEST —', keys: 'S11 D11 T11 MISS',
      }],
      [`${blank(5)} D1`, { card: 'ONE DART AT D2 +50 for the double. No second go. Double 2 of 20, then the bull', visit: 'D1 SCORE 210', keys: 'HIT D2 MISS' }],
      [each(range(2, 20), (n) => `D${n}`), { card: 'ONE DART AT BULL Bullseye +50, outer bull +25. Last dart of part 2.', keys: 'BULL 25 MISS' }],
      ['25', { card: /^THREE DARTS AT THE 15s/ }],
      [blank(6), {}],
    ],
    end: /^LEVEL TEST · POINTS 1,185 Skill level 8 New personal best! DARTS 35 .* CROWNS 1 Play again/,
    best: 'Skill level 8',
  },
  bobs27: {
    name: 'Bob’s 27',
    phases: [
      [`D1 > ${blank(3)} MISS`, {
        card: 'SCORE 11 ROUND 5 OF 21 D5 Every hit +10. No hit in the round: −10. Go below 0 and it’s over.', visit: 'MISS SCORE 11',
        progress: /^1 \+2 2 −4 3 −6 4 −8 5 6 .* 20 B$/, stats: 'SCORE 11 DOUBLES HIT 1 BEST —', keys: 'HIT D5 MISS',
      }],
      ['>', { card: /Blank this one and you’re bust\.$/ }],
      [blank(1), { card: 'SCORE -11 BUST AT D6 BUST Bust at D6' }],
    ],
    end: /^BOB’S 27 · BUST AT D6 BUST DARTS 6 .* REACHED D6 1 hit Play again/,
    best: 'No best yet',
  },
  bigdoubles: {
    name: 'Big Doubles',
    phases: [
      ['D4', { card: 'TOTAL 0 D4 FIRST DART · FREE DARTS ANY Your next 2 darts score whatever they hit. THIS ROUND 50', keys: PAD }],
      ['T20 T20 MISS', {
        card: 'TOTAL 170 ROUND 2 OF 7 · HIT THE D8 Any dart in D8 is 50. With your first dart, the other two score freely: up to 170. 2 DARTS LEFT',
        progress: 'D4 170 D8 – D10 – D12 – D16 – D18 – D20 –', keys: 'HIT D8 MISS',
      }],
      ['D8', { card: /\+50 this round\. The rest of the visit doesn’t score\. 1 DART LEFT$/, visit: 'MISS D8 THIS ROUND 50', stats: 'TOTAL 170 DOUBLES HIT 2 of 7 BEST —' }],
      [`> ${blank(5)}`, { card: 'TOTAL 220 ALL DONE 220 220 points' }],
    ],
    end: /^BIG DOUBLES · TOTAL 220 New personal best! DARTS 10 .* DOUBLES HIT 2 of 7 Play again/,
    best: 'Best: 220',
  },
  switchblade: {
    name: 'Alternative Targets',
    phases: [
      ['T20 > S20 MISS', {
        card: 'TOTAL 80 ROUND 2 OF 7 · DART 3 AT 19 20 20 19 Only a dart in its own target scores.', visit: '20 MISS THIS ROUND 20',
        progress: '20 60 19 – 18 – 17 – 16 – 15 – B – Darts 1 and 2 at the 20, dart 3 at the switch number.',
        stats: 'TOTAL 80 ROUND 2 of 7 BEST —', keys: 'S19 D19 T19 MISS',
      }],
      [`T19 ${blank(4)} MISS MISS`, { card: /DART 3 AT BULL 20 20 BULL/, keys: 'BULL 25 MISS' }],
      ['BULL', { card: 'TOTAL 187 ALL DONE 187 187 points' }],
    ],
    end: /^ALTERNATIVE TARGETS · TOTAL 187 New personal best! DARTS 11 .* BEST ROUND 77 Play again/,
    best: 'Best: 187',
  },
  highscore: {
    name: 'High Score',
    setUp: ['15 darts', 'Start'],
    phases: [
      ['T20 T20 T20 S20', {
        tag: 'SCORING · 15 DARTS', card: '3-DART AVG 150.0 SCORE AS MANY AS YOU CAN 200 Every dart counts. 15 darts. 11 DARTS LEFT',
        visit: '20 THIS VISIT 20', progress: '180 2 3 4 5 Tons: 1 · 180s: 1', stats: 'TOTAL 200 3-DART AVG 150.0 BEST · 15 DARTS —', keys: PAD,
      }],
      [`> ${blank(3)}`, { card: '3-DART AVG 40.0 ALL DONE 200 200 in 15 · 40.0 avg' }],
    ],
    end: /^HIGH SCORE · 15 DARTS 200 New personal best! DARTS 7 .* 3-DART AVG 40\.0 Play again/,
    best: 'No best yet',
  },
  target99: {
    name: '33 / 66 / 99',
    setUp: ['16', '33', 'Doubles only', 'Start'],
    phases: [
      ['D16 > MISS', {
        tag: '16s · 33 DARTS · DOUBLES ONLY', card: 'POINTS 1 EVERY DART AT D16 Doubles only: a point each. 29 DARTS LEFT OF 33',
        progress: 'Dart 5 of 33 · scoring darts 1 · 50%', stats: 'POINTS 1 DARTS LEFT 29 BEST —', keys: 'HIT D16 MISS',
      }],
      [`> ${blank(9)}`, { card: 'POINTS 1 ALL DONE 1 1 points · D16 · 33 darts' }],
    ],
    end: /^33 \/ 66 \/ 99 · 16s · 33 DARTS · DOUBLES ONLY 1 New personal best! DARTS 11 .* SCORING DARTS 1 9% Play again/,
    best: 'No best yet',
  },
  trebles: {
    name: 'Trebles Practice',
    phases: [
      ['T10 T10 MISS T11', {
        card: 'TREBLES 3/33 2 OF 11 · THREE DARTS AT T11 Every treble is a point. 2 DARTS LEFT', visit: 'T11 TREBLES 1',
        progress: /^10 2 11 – 12 – .* 20 –$/, stats: 'TREBLES 3 of 33 HIT % 75% BEST —', keys: 'HIT T11 MISS',
      }],
      [`> ${blank(9)}`, { card: 'TREBLES 3/33 ALL DONE 3 3 / 33 trebles' }],
    ],
    end: /^TREBLES PRACTICE · HITS OF 33 3\/33 New personal best! DARTS 13 .* HIT % 23% Play again/,
    best: 'Best: 3 / 33',
  },
  randomco: {
    name: 'Random Checkout',
    phases: [
      ['MISS > TRY', {
        card: /^CHECKOUTS 1\/30 ROUND 1 OF 10 · HARD ([67]\d) left from \1 · one visit, finish on a double TRY T\d+ · D\d+ 3 DARTS LEFT$/,
        progress: /^[23]\d EASY ✗ [45]\d MEDIUM ✓ [67]\d HARD 1 1\/3 2 3 /, stats: 'CHECKOUTS 1 of 30 ROUND 1 of 10 BEST —', keys: PAD,
      }],
      ['MISS MISS', { card: /No finish with 1 dart 1 DART LEFT$/ }],
      [`> ${blank(27)}`, { card: 'CHECKOUTS 1/30 ALL DONE 1 1 / 30 checkouts' }],
    ],
    end: /^RANDOM CHECKOUT · CHECKOUTS OF 30 1\/30 New personal best! DARTS 32 .* EASY · MED · HARD 0 · 1 · 0 Play again/,
    best: 'Best: 1 / 30',
  },
  assessment: {
    name: 'Assessment',
    phases: [
      ['T20 S5', {
        card: 'POINTS 97.5 ROUND 1 · SCORING · 3-DART AVERAGE 97.5 Score as much as you can. Your average is your points. 28 DARTS LEFT OF 30',
        progress: '1 · SCORING · 97.5 2 · DOUBLES · – 3 · FINISHES · – 4 · SHANGHAI · – Dart 3 of 30 · 65 scored',
        visit: 'T20 5 SCORED 65', stats: 'TOTAL 97.5 ROUND 1 of 4 BEST —', keys: PAD,
      }],
      [`> ${blank(9)} D2`, { card: 'POINTS 7.5 ROUND 2 · DOUBLES · 1 OF 10 D2 Three darts. A point a hit. 2 DARTS LEFT', visit: 'D2 HITS 1', keys: 'HIT D2 MISS' }],
      [`> ${blank(9)} TRY`, {
        card: 'POINTS 8.5 ROUND 3 · FINISH 25 · VISIT 2 OF 3 25 Exactly, on a double. Every visit starts from 25 again. TRY S9 · D8',
        progress: /25 42 48 56 65 72 V1 1 V2 • V3$/, keys: PAD,
      }],
      [`${blank(17)} T15`, { card: 'POINTS 11.5 ROUND 4 · SHANGHAI · 1 OF 6 15s Single 1, double 2, treble 3. 2 DARTS LEFT', visit: 'T15 MARKS 3', keys: 'S15 D15 T15 MISS' }],
      [`> ${blank(5)}`, { card: 'POINTS 11.5 ALL DONE 11.5 11.5 points' }],
    ],
    end: /^ASSESSMENT · POINTS 11\.5 New personal best! DARTS 46 .* FINISHES 1 of 18 R1 · SCORING 6\.5 R2 · DOUBLES 1 R3 · FINISHES 1 R4 · SHANGHAI 3 25 42 48 56 65 72 V1 1 0 /,
    best: 'Best: 11.5',
  },
};

/** What other settings and better darts bring up. */
// biome-ignore format: a case reads best in few lines
export const MOMENTS: [DrillKey, Partial<DrillSettings>, shots: string, Reading][] = [
  ['lockdown', { ldPer: 6, ldLock: 2 }, 'S1 S1 S1', {
    card: /Two hits locks it as your safe point\. Visit 2 of 2 at this double\. Miss with all 6 and you drop back to D20\.$/,
  }],
  ['lockdown', { ldLock: 2 }, 'D20', { tag: 'DOUBLES · EXPERT', stats: /^SAFE POINT — / }],
  ['bullrun', { bullEnd: 'off' }, 'BULL '.repeat(21), {
    tag: 'BULL · KEEP THE STREAK ALIVE', card: /^STREAK 1050 .* Come up short and the run is over\.$/, stats: 'LEGEND ✓ VISITS 7 BEST STREAK 1050',
  }],
  ['powerplay', {}, 'S7 S1 S1 S20 S20 S20 D8 S1 S1 S10 S10 S10', { stats: /BEST NUMBER 7 · 60 / }],
  ['leveltest', {}, `${each(range(10, 15), (n) => `S${n} D${n} T${n}`)} ${each(range(1, 20), (n) => `D${n}`)} BULL`, { progress: /20 15 Skill level 15$/ }],
  ['target99', { t9Num: 25 }, '25 BULL', {
    tag: 'BULL · 99 DARTS', card: 'POINTS 3 EVERY DART AT BULL Outer bull 1, bullseye 2. 97 DARTS LEFT OF 99', keys: 'BULL 25 MISS',
  }],
];
