/*
 * Fills the drill screen for a three-part test whose score is turned into a skill level. What
 * testTarget gives for the current state decides the dial, the explanation and the by-hand buttons
 * together, so the three stay in step. Part 2 is the special case, with one dart at each double
 * and then the bull.
 */
import { BULL } from '../../../common/dart';
import { readSkill, skillLevel } from '../../../common/practice-store';
import { grouped } from '../../../common/wording';
import { doubleLabel } from '../rules/labels';
import { type LevelTest, PART_TARGETS, testTarget } from '../rules/leveltest';
import { Dial } from './card-parts';
import { Bar, ChipGrid, Stages } from './progress-parts';
import { type DrillView, hitKey, orNone, ringKeys } from './view';

const PARTS = ['1 · TRIPLE CROWN 10-15', '2 · DOUBLES ROUND', '3 · TRIPLE CROWN 15-20'];

/**
 * The bull in part 2 does not count as a double here, because its outer ring scores too and needs
 * a button of its own.
 */
const atDouble = (state: LevelTest): boolean => state.part === 2 && testTarget(state) !== BULL;

function Explanation({ state }: { state: LevelTest }) {
  if (atDouble(state)) {
    return (
      <p>
        <b class="drill-pill">+50</b> for the double. No second go. <br />
        <span class="drill-grey">Double {state.idx + 1} of 20, then the bull</span>
      </p>
    );
  }
  // Doubles have returned above, so part 2 at this point means the bull.
  return state.part === 2 ? (
    <p>
      Bullseye <em>+50</em>, outer bull <em>+25</em>. Last dart of part 2.
    </p>
  ) : (
    <p>
      Every dart in the number scores number × ring. <em>Single, double and treble</em> in one visit is a Triple Crown:
      +100.
    </p>
  );
}

/**
 * Progress comes as a percentage while Bar takes a share from 0 to 1, so 40 becomes 0.4. At the
 * top level next is null and the hint is left out.
 */
function LevelBox({ points }: { points: number }) {
  const { level, next, progress } = skillLevel(points);
  return (
    <div class="drill-level">
      <span class="pl-badge">{level}</span>
      <p>
        <b>Skill level {level}</b> {next !== null && <span class="drill-grey">{`Level ${level + 1} at ${next}`}</span>}
      </p>
      <Bar share={progress / 100} />
    </div>
  );
}

export const leveltest: DrillView<LevelTest> = {
  card(state) {
    const segment = testTarget(state);
    const target = { segment, multiplier: atDouble(state) ? 2 : undefined };
    return (
      <>
        {state.part === 2 ? (
          <Dial kicker="ONE DART AT" figure={doubleLabel(segment)} target={target} />
        ) : (
          <Dial kicker="THREE DARTS AT THE" figure={`${segment}s`} target={target} />
        )}
        <Explanation state={state} />
      </>
    );
  },
  figure: ({ score }) => ['SCORE', score],
  countsOn: true,
  // The bull has no chip of its own, so none is lit as current while it is the target.
  progress: ({ part, idx, score }) => (
    <>
      <Stages labels={PARTS} now={part} />
      <ChipGrid
        columns={part === 2 ? 10 : 6}
        chips={PART_TARGETS[part]
          .filter((number) => number !== BULL)
          .map((label, index) => ({ label, look: index < idx && 'done', now: index === idx }))}
      />
      <LevelBox points={score} />
    </>
  ),
  stats: ({ score, crowns }) => [
    ['SCORE SO FAR', score],
    ['TRIPLE CROWNS', crowns],
    ['LAST TEST', orNone(readSkill()?.score, String)],
  ],
  // A double gets one hit button. Anything else gets a button for each ring, which for the bull
  // means bullseye and outer bull.
  keys: (state) => (atDouble(state) ? hitKey(testTarget(state), 2) : ringKeys(testTarget(state))),
  // The level is worked out from this score only when the go counts.
  end: ({ score, crowns, counts }) => ({
    head: 'LEVEL TEST · POINTS',
    result: grouped(score),
    line: counts ? `Skill level ${skillLevel(score).level}` : 'Practice go · your Skill level stays as it was',
    third: ['CROWNS', crowns],
  }),
};
