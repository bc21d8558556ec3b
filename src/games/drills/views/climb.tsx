/*
 * Draws the climb, in which each checkout made within the allowed darts leads to a higher one. The
 * card follows the attempt in hand, from target down to rem, while the chips show where that
 * target lies on the ladder and which score is banked.
 */
import { range } from '../../../common/numbers';
import { CLIMB_STARTS, type Climb, DARTS_ALLOWED } from '../rules/climb';
import { DartsLeft, Dial, Pips, Route, routeTarget } from './card-parts';
import { ChipGrid, Tip } from './progress-parts';
import { choicesOf, type DrillView, orNone, scored } from './view';

export const climb: DrillView<Climb> = {
  tag: ({ allowed }) => `FINISHING · ${allowed} DARTS`,
  score: ({ rem }) => rem,
  // Darts left run over the whole attempt, not one visit: 6 allowed and 2 used leave 4. The route
  // helpers cap that at one visit's darts.
  card({ rem, target, allowed, used, over }) {
    const darts = allowed - used;
    return (
      <>
        <Dial kicker="CHECK OUT" figure={rem} target={routeTarget(rem, darts)} />
        <p>
          left from <b>{target}</b>
        </p>
        {!over && <Route rem={rem} darts={darts} advice=" · set it up" />}
        <div class="drill-row">
          <Pips lit={darts} of={allowed} />
          <DartsLeft count={darts} />
        </div>
      </>
    );
  },
  figure: scored,
  // Six chips, starting three below the target but never below the start. From 121, a target of
  // 126 shows 123 to 128, and 122 shows 121 to 126. After a drop back, finishes at or above the
  // target lose their done look, since they must be made again.
  progress({ start, target, banked, done, allowed }) {
    const first = Math.max(start, target - 3);
    return (
      <>
        <ChipGrid
          chips={range(first, first + 5).map((number) => ({
            label: number,
            look: number < target && done.some(({ t, ok }) => ok && t === number) && 'done',
            now: number === target,
            locked: number === banked,
          }))}
        />
        <Tip>
          Finish in {allowed} darts to climb. Finish in 3 and that score is <b>banked</b>: fail later and you only drop
          back to it.
        </Tip>
      </>
    );
  },
  stats: ({ banked, highest, threeDart }) => [
    ['BANKED', orNone(banked)],
    ['HIGHEST', orNone(highest)],
    ['3-DART FINISHES', threeDart],
  ],
  keys: () => 'pad',
  end: ({ highest, threeDart }) => ({
    head: 'SESSION OVER · HIGHEST CHECKOUT',
    result: orNone(highest),
    third: ['3-DART', threeDart],
  }),
  settings: () => [
    { label: 'Start on', choices: choicesOf('start', CLIMB_STARTS) },
    {
      label: 'Darts allowed',
      choices: choicesOf('allowed', DARTS_ALLOWED, (darts) => `${darts} · ${darts === 6 ? 'standard' : 'easier'}`),
    },
  ],
};
