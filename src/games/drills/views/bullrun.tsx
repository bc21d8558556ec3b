/*
 * Draws Bull Run, a streak kept alive by scoring 25 or more on the bull each visit. The go ends by
 * clock, by lives or at the first short visit, and that choice decides the tag, the corner, the
 * card's warning and one of the stats. The streak is the live score, but the best streak is the
 * result.
 */
import { BULL } from '../../../common/dart';
import { clock, grouped } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { type BullRun, LIVES, left, MILESTONES } from '../rules/bullrun';
import { Dial, Pips, useNow } from './card-parts';
import { Bar } from './progress-parts';
import { type DrillView, ringKeys, thisVisit } from './view';

const WARNING_MS = 30_000;
/**
 * The streak that fills the bar. Milestones are placed on the same scale, so one at 500 would
 * stand at 50%.
 */
const FULL_BAR = 1000;
/** The last label is pulled in from the bar's end, to fit. */
const LAST_LABEL_PERCENT = 88;

/**
 * Keyed by the end setting, whereas END_HEADS is keyed by what did end the go.
 */
const SHORT_VISIT = {
  off: 'Come up short and the run is over.',
  lives: 'Come up short and you lose a life: the streak starts again.',
  timer: 'Come up short and the streak starts again. Best streak when the time is up wins.',
};
const END_HEADS = { time: 'TIME UP · BEST STREAK', lives: 'OUT OF LIVES · BEST STREAK', miss: 'RUN OVER · STREAK' };

/**
 * A component of its own, so the timer in useNow redraws just the clock and not the whole view. A
 * null time counts as 0, and the warning starts below 30 seconds, not at it.
 */
function Countdown({ state }: { state: BullRun }) {
  const ms = left(state, useNow()) ?? 0;
  return <span class={classes('drill-clock', ms < WARNING_MS && 'warning')}>{clock(ms)}</span>;
}

export const bullrun: DrillView<BullRun> = {
  // The clock is tested first. With neither minutes nor lives set, one short visit ends the run.
  tag({ mins, lives }) {
    if (mins !== null) return `BULL · ${mins} MINUTES · BEST STREAK`;
    return lives === null ? 'BULL · KEEP THE STREAK ALIVE' : `BULL · ${LIVES} LIVES · BEST STREAK`;
  },
  corner(state) {
    if (state.end === 'timer') return ['TIME LEFT', <Countdown key="clock" state={state} />];
    return state.lives === null ? null : ['LIVES', <Pips key="lives" lit={state.lives} of={LIVES} />];
  },
  score: ({ streak }) => streak,
  card: ({ streak, end }) => (
    <>
      <Dial inside kicker="STREAK" figure={streak} target={{ segment: BULL }} />
      <p>
        Score <em>25 or more</em> on the bull every visit. <br />
        {SHORT_VISIT[end]}
      </p>
    </>
  ),
  figure: thisVisit,
  // The label of a milestone at the bar's full length would start at 100%, so it is held at 88%
  // and goes without the mark.
  progress: ({ streak }) => (
    <div class="drill-meter drill-milestones">
      <Bar share={streak / FULL_BAR}>
        {MILESTONES.map(({ at, name }) => (
          <span
            key={at}
            class={classes(at < FULL_BAR && 'marked', streak >= at && 'lit')}
            style={{ left: `${Math.min(LAST_LABEL_PERCENT, (at / FULL_BAR) * 100)}%` }}
          >
            {name}
          </span>
        ))}
      </Bar>
    </div>
  ),
  // Finding the next milestone relies on MILESTONES rising. At a streak of 180 with the next at
  // 250, the figure is 70. The stored best may lack this go, so the larger of the two is shown.
  stats({ streak, end, visits, best }, storedBest = 0) {
    const next = MILESTONES.find(({ at }) => at > streak);
    return [
      next ? [`TO ${next.at}`, next.at - streak] : ['LEGEND', '✓'],
      end === 'off' ? ['VISITS', visits] : ['BEST THIS GO', best],
      ['BEST STREAK', Math.max(best, storedBest)],
    ];
  },
  keys: () => ringKeys(BULL),
  // visits counts the good ones only, so the short ones are added for the total: 12 good and 3
  // short read "12 of 15".
  end: ({ endedBy, best, visits, fails }) => ({
    head: END_HEADS[endedBy ?? 'miss'],
    result: grouped(best),
    third: ['VISITS 25+', `${visits} of ${visits + fails}`],
  }),
  // The last two choices leave bullMins out. The session merges a change into its settings, so the
  // minutes chosen earlier are kept.
  settings: () => [
    {
      label: 'Session ends',
      choices: [
        ['5 min', { bullEnd: 'timer', bullMins: 5 }],
        ['10 min', { bullEnd: 'timer', bullMins: 10 }],
        ['3 lives', { bullEnd: 'lives' }],
        ['Off · one life', { bullEnd: 'off' }],
      ],
      note: 'Best streak at the end is your score.',
    },
  ],
};
