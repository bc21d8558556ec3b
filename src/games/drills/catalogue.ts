/*
 * Holds the words, accent and picture that present each drill, looked up by its key. None of it is
 * computed: the rules live elsewhere, and the numbers quoted in the texts are typed in by hand.
 * Whoever changes a drill's rules therefore has to bring its tag, description and instructions
 * into line here, as the compiler cannot notice that they disagree.
 */
import type { DrillKey } from './rules';

/** As the three channels that `--pl-accent-rgb` takes. */
export const ACCENTS = {
  gold: '242 193 78',
  green: '61 220 132',
  red: '255 107 90',
  blue: '79 179 255',
  violet: '195 139 255',
};

/**
 * Every field is required, so a new drill does not compile until it has all of its texts, an
 * accent and a picture.
 */
interface DrillInfo {
  /**
   * The shown name may differ from the key: `switchblade` is shown as Alternative Targets and
   * `target99` as 33 / 66 / 99. A name can be reworded without touching the key. Bob’s 27 is spelt
   * with a curly apostrophe, so a comparison with a straight one fails.
   */
  name: string;
  /** Under the name on the drill screen, unless the drill words its own from its settings. */
  tag: string;
  /**
   * Any string is accepted here, so a misspelt category compiles and simply becomes a category of
   * its own. Five drills share SCORING and three share DOUBLES, and these must match to the letter
   * to belong together. FINISHING and CHECKOUTS are two separate values, although both drills are
   * about checking out.
   */
  category: string;
  /**
   * Has to be a key of ACCENTS, so a new colour must be added there first and a wrong one is a
   * type error. It is chosen for each drill and does not follow from the category: Lockdown is
   * gold and Big Doubles red, yet both are DOUBLES.
   */
  accent: keyof typeof ACCENTS;
  /**
   * The short pitch, against the full rules in `how`. It may quote a number that the menu can
   * change: Checkout Climb says six darts here, while its instructions offer 6 or 9. A change to
   * such a setting touches both texts.
   */
  description: string;
  /** Below assets/cards/. */
  art: string;
  /**
   * One plain string without line breaks or markup, covering how to play, when the go ends, what
   * the score is and, for drills with settings, what the menu offers. The setting names in it,
   * such as Darts per double or Hits to lock, are typed out here, so renaming a setting means
   * changing this text too.
   */
  how: string;
}

/**
 * The Record type demands exactly one entry for each DrillKey, so adding or removing a key there
 * forces a change here. The totals in the texts follow from the rules they describe and need
 * working out again when those change. Bob’s 27 tops out at 27, plus 6 times 210 for three hits on
 * each double from D1 to D20, plus 150 for three bullseyes: 1,437. Assessment has 30 darts of
 * scoring, 30 at doubles, 54 at finishes and 18 of Shanghai: 132.
 */
export const CATALOGUE: Record<DrillKey, DrillInfo> = {
  lockdown: {
    name: 'Lockdown',
    tag: 'DOUBLES · 20 DOWN TO 1',
    category: 'DOUBLES',
    accent: 'gold',
    description: 'Doubles from 20 down to 1. Two hits locks your safe point.',
    art: 'card-lockdown.jpg',
    how: 'Work down the doubles from D20 to D1, three darts a visit, then finish on the bullseye. A visit with a hit moves you on, and enough hits in one visit lock that double as your safe point. Run out of darts at a double and you drop back to your safe point, or to D20 without one. Your score is the darts you threw: the fewer the better. In the menu, Darts per double gives you 3, 6 or 9 darts before the drop, and Hits to lock asks for one hit or two. Expert is 3 darts a double with lock on 2.',
  },
  climb: {
    name: 'Checkout Climb',
    tag: 'FINISHING',
    category: 'FINISHING',
    accent: 'green',
    description: 'Finish 121 in six darts, then 122, then 123. How high can you go?',
    art: 'card-checkout-climb.jpg',
    how: 'Check the number out as you would at the end of a leg: three darts a visit, a double to finish, and a bust puts you back to where the visit began. Finish it and you climb to the next number up. Finish in three darts or fewer and the number is banked. Run out of darts and you drop back to your banked number, or to the start. The go ends after 15 attempts, or when you take out 170, and your score is the highest number you finished. In the menu, Start on sets the first number and Darts allowed gives you 6 or 9 darts an attempt.',
  },
  bullrun: {
    name: 'Bull Run',
    tag: 'BULL · KEEP THE STREAK ALIVE',
    category: 'BULL',
    accent: 'red',
    description: '25 or more on the bull every visit, or the streak is gone.',
    art: 'card-bull-run.jpg',
    how: 'Three darts at the bull every visit: 25 for the outer bull, 50 for the bullseye, nothing for the rest. A visit of 25 or more adds its points to your streak, and a blank one ends the streak. The milestones are at 300, 500 and 1000. Your score is your best streak. In the menu, Session ends decides when you stop: after 5 or 10 minutes from your first dart, after three blank visits with 3 lives, or at your first blank visit with Off.',
  },
  powerplay: {
    name: 'Power Play',
    tag: 'HIT THE NUMBER · THEN SCORE BIG',
    category: 'SCORING',
    accent: 'blue',
    description: 'Hit the number to build a multiplier, then score big.',
    art: 'card-power-play.jpg',
    how: 'Two visits of three darts for each number from 7 to 12. In the first, load up on the number: a single adds 1 to your multiplier, a double 2 and a treble 3. In the second, score as much as you can anywhere on the board, and that visit is multiplied. Load nothing and the number scores 0, with no second visit. The go ends after the 12, and your score is the total of all six numbers.',
  },
  pairs: {
    name: 'Pairs',
    tag: 'GROUPING · AGAINST THE CLOCK',
    category: 'GROUPING',
    accent: 'green',
    description: 'Two darts in the same number, against the clock.',
    art: 'card-pairs.jpg',
    how: 'Clear the numbers from 20 down to 15, three darts a visit, in any ring. Two darts in the number in one visit earn a mark, and all three earn two. Three marks clear the number. The clock starts with your first dart and stops when the 15 is cleared. Your score is your time: the faster the better.',
  },
  leveltest: {
    name: 'Level Test',
    tag: 'SETS YOUR PLIX SKILL LEVEL',
    category: 'ASSESSMENT',
    accent: 'gold',
    description: 'Twenty minutes, three parts. Sets your PLIX Skill level.',
    art: 'card-level-test.jpg',
    how: 'Part 1 is three darts at each number from 10 to 15. Every dart in the number scores what it hit, and a single, a double and a treble in one visit is a Triple Crown, worth 100 more. Part 2 is one dart at each double from D1 to D20 for 50 a hit, then one at the bull: 50 for the bullseye, 25 for the outer bull. Part 3 is played like the first, from 15 to 20, and ends the test. Your points set your Skill level from 1 to 15, a level for every 150. One attempt a week counts towards it, and extra goes are practice.',
  },
  bobs27: {
    name: 'Bob’s 27',
    tag: 'DOUBLES · D1 TO THE BULL',
    category: 'DOUBLES',
    accent: 'gold',
    description: 'Start on 27. Hit doubles to add, blank a round and you lose it.',
    art: 'card-bobs27.svg',
    how: 'You start on 27 points and throw three darts at each double from D1 to D20, then at the bullseye. Every hit adds that double’s value. Miss with all three and its value comes off once. Go below 0 and you are bust: the go ends there and scores nothing. Get past the bull and your score is the points you have, 1,437 at the very most.',
  },
  bigdoubles: {
    name: 'Big Doubles',
    tag: 'DOUBLES · 50 A DOUBLE',
    category: 'DOUBLES',
    accent: 'red',
    description: 'D4 to D20: 50 a double. First-dart hits let you score up to 170.',
    art: 'card-bigdoubles.svg',
    how: 'Three darts each at D4, D8, D10, D12, D16, D18 and D20. Hitting the double is worth 50, once a round. Hit it with your first dart and the other two are free: they score whatever they land in, so a round can make 170. The go ends after D20, and your score is the total of the seven rounds.',
  },
  switchblade: {
    name: 'Alternative Targets',
    tag: 'SWITCHBLADE · 20 AND ONE MORE',
    category: 'SCORING',
    accent: 'blue',
    description: 'Switchblade. Two at the 20, then switch: 19, 18, 17, 16, 15 and the bull.',
    art: 'card-switchblade.svg',
    how: 'Seven rounds of three darts. In the first, all three go at the 20. After that, two go at the 20 and the third switches: to the 19, 18, 17, 16, 15 and lastly the bull. A dart scores what it hit, doubles and trebles included, but only in its own target. The go ends after round 7, and your score is the total.',
  },
  highscore: {
    name: 'High Score',
    tag: 'SCORING · AS MANY AS YOU CAN',
    category: 'SCORING',
    accent: 'green',
    description: '15 or 30 darts. Score as many as you can; see your 3-dart average.',
    art: 'card-highscore.svg',
    how: 'Throw three darts a visit and score as many as you can: every dart counts for what it hit. Next visit gives up the rest of a visit, and those darts still count against your limit and your average. The go ends with your last dart, and your score is the total, shown with your 3-dart average. In the menu, Darts sets the limit to 15 or 30.',
  },
  target99: {
    name: '33 / 66 / 99',
    tag: 'SCORING · ONE NUMBER',
    category: 'SCORING',
    accent: 'violet',
    description: 'Pick a number and 33, 66 or 99 darts. Single 1, double 2, treble 3.',
    art: 'card-target99.svg',
    how: 'Every dart goes at one number, three a visit. A single is 1 point, a double 2 and a treble 3; on the bull, the outer is 1 and the bullseye 2. The go ends with your last dart, and your score is your points. In the menu, Number picks the target and Darts gives you 33, 66 or 99. What counts can narrow it to trebles only or doubles only, at a point each.',
  },
  trebles: {
    name: 'Trebles Practice',
    tag: 'SCORING · T10 TO T20',
    category: 'SCORING',
    accent: 'red',
    description: 'Three darts at every treble from T10 to T20. A point a treble.',
    art: 'card-trebles.svg',
    how: 'Three darts at each treble from T10 up to T20, 33 darts in all. Every dart in the treble is a point, and nothing else scores. The go ends after T20, and your score is the trebles you hit out of 33.',
  },
  randomco: {
    name: 'Random Checkout',
    tag: 'CHECKOUTS · 30 FINISHES',
    category: 'CHECKOUTS',
    accent: 'green',
    description: 'Ten rounds of an easy, a medium and a hard odd checkout.',
    art: 'card-randomco.svg',
    how: 'Ten rounds of three odd numbers, drawn afresh for every go: an easy one from 21 to 39, a medium one from 41 to 59 and a hard one from 61 to 79. You have one visit of three darts at each and must finish on a double; a bust ends the attempt. Every checkout is a point. The go ends after the last number, and your score is your checkouts out of 30.',
  },
  assessment: {
    name: 'Assessment',
    tag: 'ASSESSMENT · 132 DARTS',
    category: 'ASSESSMENT',
    accent: 'gold',
    description: 'Four rounds, 132 darts: scoring, doubles, finishes and Shanghai.',
    art: 'card-assessment.svg',
    how: 'Four rounds, three darts a visit. Round 1 is 30 darts of scoring, and your 3-dart average is your points. Round 2 is a visit each at D2, D4, D8, D10, D12, D14, D16, D18, D20 and the bullseye, a point a hit. Round 3 is three fresh visits each at finishing 25, 42, 48, 56, 65 and 72 on a double, a point a finish. Round 4 is Shanghai from 15 to 20: single 1, double 2, treble 3. That ends the go, and your score is the four rounds added up.',
  },
};
