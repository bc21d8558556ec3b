// The Coach panel's reading of today's darts at one target.
import { mean } from '../../../common/numbers';
import { beyond, deviation, type Grouping, mm, type Offset, offsetFrom } from '../geometry';
import type { VisitHabits } from '../log/figures';
import type { Hand } from '../log/log';
import { aimPoint, FREE } from '../target';

/** From this many darts the coaches trust what they see. */
export const ENOUGH_DARTS = 15;
/**
 * The cut takes the first tips, so their order in `coachTips` is their priority.
 */
const MOST_TIPS = 3;
/**
 * Height of the spread over its width: from 0.7 to 1.4 the group passes as round and gets no tip
 * on its shape.
 */
const TALL_RATIO = 1.4;
const WIDE_RATIO = 0.7;
const OFF_AIM_MM = 8;
const TIGHT_MM = 14;
/**
 * Both places need five darts. With a first dart averaging 40, the third has to fall below 30.
 */
const THIRD_DART = { least: 5, share: 0.75 };
/**
 * The deviation is measured against the mean gap, so a slow thrower is allowed more variation in
 * seconds than a quick one.
 */
const RHYTHM = { leastGaps: 6, rushedSeconds: 1.6, unevenShare: 0.6 };

export interface Tip {
  title: string;
  body: string;
}

export interface Throwing {
  target: string;
  hand: Hand;
  group: Grouping | null;
  habits: VisitHabits;
  /** Whether the board has measured any of the darts. */
  measured: boolean;
}

/** Whether a miss of `dx` mm, when beyond the limit, goes across the body or out to the throwing side. */
export const sideOf = (dx: number, limit: number, hand: Hand) =>
  beyond(hand === 'right' ? dx : -dx, limit, 'across' as const, 'out' as const);

/**
 * The keys are the words that `beyond` and `sideOf` give back, so the advice is looked up
 * directly. Low and high hold for both hands. The sides go by the throwing hand: a group 10 mm
 * left is `across` for a right-hander and `out` for a left-hander.
 */
const OFF_AIM = {
  low: 'Low darts usually mean the elbow is dropping as you throw, or the arm stops early. Keep the elbow up and still, and finish with your arm extended and fingers pointing at the target.',
  high: 'High darts usually mean letting go late or flicking the wrist. Release a fraction earlier and keep the wrist relaxed rather than snapping it.',
  out: 'A steady miss to your throwing side often means the elbow is swinging out ("chicken wing") or the shoulder is turning. Keep the elbow in line under the dart. If the group is tight, you can also just shuffle your feet slightly the other way.',
  across:
    'A steady miss across your body often means pulling the arm across as you release, or lining up with the wrong eye. Check your throwing eye, dart and target line up, and follow through straight at the target.',
};

const firstTip = (measured: boolean): Tip => ({
  title: `Throw at least ${ENOUGH_DARTS} darts at one target`,
  body: measured
    ? 'Pick a target above and keep throwing at it. Tips appear once there are enough darts with a board position to read your grouping.'
    : 'Tips need the exact board position of each dart, which comes from the Doza. Darts entered with Tap score only show the bed.',
});

/**
 * This tip doesn't hold back the others: a group of 9 darts is asked for 6 more and still has its
 * shape and aim read.
 */
function moreDartsTip({ n }: Grouping): Tip | null {
  if (n >= ENOUGH_DARTS) return null;
  return {
    title: `${ENOUGH_DARTS - n} more darts for sharper tips`,
    body: 'The more darts at one target, the more reliable this gets.',
  };
}

function shapeTip({ sdx, sdy }: Grouping, hand: Hand): Tip | null {
  // The floor of 1 mm avoids dividing by zero when the darts stand in a vertical line. A height of
  // 30 mm over a width of 14 gives 2.1, which is tall.
  const ratio = sdy / Math.max(1, sdx);
  if (ratio > TALL_RATIO) {
    return {
      title: 'Your darts spread up and down',
      body: `Vertical spread (${mm(sdy)}) is bigger than side to side (${mm(sdx)}). That usually comes from the release point changing. Keep your elbow still as the hub, let go at the same point every time, and follow through with your hand finishing towards the target.`,
    };
  }
  // Exactly 0.7 still passes as round; 14 over 30 gives 0.47 and goes on to the tip below.
  if (ratio >= WIDE_RATIO) return null;
  return {
    title: 'Your darts spread side to side',
    body: `Side-to-side spread (${mm(sdx)}) is bigger than up and down (${mm(sdy)}). That usually means the elbow is drifting out to the ${hand} or your body is swaying. Keep the elbow pointing at the board, stay still from the hips down, and keep your throwing eye, dart and target in one line.`,
  };
}

/**
 * Height and side are judged apart, so a group can get two tips, or two nulls when it is within 8
 * mm both ways. The titles name the side of the board, left or right, while the advice depends on
 * the hand.
 */
function offAimTips({ dx, dy }: Offset, hand: Hand): (Tip | null)[] {
  const height = beyond(dy, OFF_AIM_MM, 'low' as const, 'high' as const);
  const side = sideOf(dx, OFF_AIM_MM, hand);
  return [
    height && { title: `Your group sits ${mm(Math.abs(dy))} ${height}`, body: OFF_AIM[height] },
    side && { title: `Your group sits ${mm(Math.abs(dx))} ${dx > 0 ? 'right' : 'left'}`, body: OFF_AIM[side] },
  ];
}

function thirdDartTip({ places }: VisitHabits): Tip | null {
  // A place with under five darts becomes null, as does one that isn't there, and the second dart
  // is skipped.
  const [first = null, , third = null] = places.map(({ darts, mean }) => (darts < THIRD_DART.least ? null : mean));
  // Null is tested by itself because an average of 0 is a valid figure.
  if (first === null || third === null || third >= THIRD_DART.share * first) return null;
  return {
    title: 'Your third dart drops off',
    body: `Your 3rd dart averages ${third.toFixed(1)} against ${first.toFixed(1)} for your 1st. Darts in the board can put you off, or you may be rushing to finish the visit. Reset your stance and take the same time over the third dart.`,
  };
}

function rhythmTip({ gaps }: VisitHabits): Tip | null {
  if (gaps.length < RHYTHM.leastGaps) return null;
  const seconds = mean(gaps);
  // Rushing is judged first, so quick darts at an uneven pace get this tip and not the one on
  // rhythm.
  if (seconds < RHYTHM.rushedSeconds) {
    return {
      title: 'You may be rushing',
      body: `About ${seconds.toFixed(1)} s between darts. Take a breath and settle your aim before each one.`,
    };
  }
  // Gaps averaging 2.3 s have to deviate by more than about 1.4 s.
  if (deviation(gaps) <= RHYTHM.unevenShare * seconds) return null;
  return {
    title: 'Your rhythm varies a lot',
    body: 'Some darts follow quickly, others after a long pause. A steady routine, the same every dart, makes the throw more repeatable.',
  };
}

const tightTip = ({ sd }: Grouping, target: string): Tip => ({
  title: `Tight grouping, ${mm(sd)}`,
  body:
    target === FREE
      ? 'Your throw is consistent. Pick a target above to see which way you miss it.'
      : 'Your darts land consistently, so the next step is moving the group onto the target rather than changing your throw.',
});

const NOTHING_STANDS_OUT: Tip = {
  title: 'Nothing stands out',
  body: 'Your spread and aim look balanced. Keep going: tips update with every dart.',
};

export function coachTips({ target, hand, group, habits, measured }: Throwing): Tip[] {
  // Without a group there is nothing to measure, so the one tip explains how to get one; its text
  // depends on whether the board has measured darts.
  if (!group) return [firstTip(measured)];
  // Free throwing has no aim point, which leaves out the tips on where the group sits.
  const aim = aimPoint(target);
  // Helpers return null where their tip doesn't apply, and the filter takes those out.
  const tips = [
    moreDartsTip(group),
    shapeTip(group, hand),
    ...(aim ? offAimTips(offsetFrom(aim, group), hand) : []),
    thirdDartTip(habits),
    rhythmTip(habits),
  ].filter((tip) => tip !== null);
  // Praise for a tight group fills up a short list. With two tips already there it is left out,
  // however tight the group.
  if (group.sd < TIGHT_MM && tips.length < 2) tips.push(tightTip(group, target));
  // The list is never empty: when no tip applies, the player is told that nothing stands out.
  return tips.length > 0 ? tips.slice(0, MOST_TIPS) : [NOTHING_STANDS_OUT];
}
