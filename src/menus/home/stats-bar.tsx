/*
 * Draws the bar above the cards: the recent average with its change, a small line chart of form,
 * the level and a quick start. It works from the `stats` part of the Ziro data and keeps no state
 * of its own. Guests and players without games get words in place of figures. The narrow bar
 * leaves out the greeting, the three extra figures and the streak.
 */
import { Flame, Play } from 'lucide';
import { hasService } from '../../common/api';
import { firstName } from '../../common/names';
import { counted, NO_FIGURE, percentText } from '../../common/wording';
import { Icon } from '../../ui/icon';
import { FORM_GAMES, type HomeStats } from './data/stats';
import { Change, ProgressRing } from './parts';
import type { ZiroR3 } from './ziro';

/**
 * In units of the SVG's viewBox, where y grows downwards: `base` is the y of the scale's bottom,
 * and `rise` how far above it the top of the scale lies.
 */
const CHART = { width: 358, height: 70, base: 64, rise: 56 };
/** A smaller change in the average reads "steady". */
const LEAST_CHANGE = 0.1;

/**
 * Needs two averages at least, because one point makes no line and the x positions divide by the
 * count less one.
 */
export function FormChart({ avgs, name }: HomeStats) {
  const toGuest = hasService() ? 'Sign up to track your form' : 'Playing as a guest';
  if (avgs.length < 2) return <p class="z-form">{name ? 'Your form shows here after two games' : toGuest}</p>;
  // The scale runs from 8 below the lowest average, but not under 0, to 4 above the highest.
  // Averages of 40, 50 and 60 give a bottom of 32 and a span of 32. The margins also keep the span
  // above zero when the averages are equal.
  const bottom = Math.max(0, Math.min(...avgs) - 8);
  const span = Math.max(...avgs) + 4 - bottom;
  // With those averages the heights are 50, 32.5 and 15: a better average has a smaller y.
  const heights = avgs.map((avg) => CHART.base - ((avg - bottom) / span) * CHART.rise);
  // The points are spread evenly over the width, so the example becomes M0 50L179 32.5L358 15. The
  // filled area reuses this path and closes it along the bottom edge.
  const line = `M${heights.map((y, index) => `${(index / (avgs.length - 1)) * CHART.width} ${y}`).join('L')}`;
  // `--last` is the height of the newest point as a share of the chart, here 15 / 70 or about
  // 0.21, so that the styles can place something there however the chart is stretched.
  return (
    <div class="z-form z-chart" style={{ '--last': (heights.at(-1) ?? 0) / CHART.height }}>
      <svg viewBox={`0 0 ${CHART.width} ${CHART.height}`} preserveAspectRatio="none" role="img" aria-label="Your form">
        <linearGradient id="z-tint" x2="0" y2="1">
          <stop stop-color="currentColor" stop-opacity="0.35" />
          <stop offset="1" stop-color="currentColor" stop-opacity="0" />
        </linearGradient>
        <path d={`${line}V${CHART.height}H0Z`} fill="url(#z-tint)" />
        <path
          d={line}
          fill="none"
          stroke="currentColor"
          stroke-width="2.5"
          stroke-linejoin="round"
          vector-effect="non-scaling-stroke"
        />
      </svg>
    </div>
  );
}

/**
 * The label counts the games there are, or names the full number when there are none. A missing
 * change and one of 0.04 both end in the plain text, which reads steady once there are games.
 */
function Average({ avg, avgs, delta, name }: HomeStats) {
  const none = name ? 'no games yet' : 'not kept for guests';
  const still = <em>{avgs.length > 0 ? 'steady' : none}</em>;
  return (
    <p class="z-average">
      <small>AVG · LAST {avgs.length || FORM_GAMES}</small>
      <b>{avg ? avg.toFixed(1) : NO_FIGURE}</b>
      {delta && Math.abs(delta) >= LEAST_CHANGE ? <Change by={delta} text={Math.abs(delta).toFixed(1)} /> : still}
    </p>
  );
}

function Figures({ checkout, m180, last10, lastN }: HomeStats) {
  // The month is the current one by the device's clock. `??` replaces only a missing `last10`, so
  // a 0 would still be shown.
  const figures = [
    ['Checkout', percentText(checkout)],
    [`180s · ${new Date().toLocaleDateString('en-GB', { month: 'short' })}`, m180],
    [`Last ${lastN || FORM_GAMES}`, last10 ?? NO_FIGURE],
  ];
  return figures.map(([label, value]) => (
    <p key={label} class="z-figure">
      <b>{value}</b>
      <small>{label}</small>
    </p>
  ));
}

export function StatsBar({ ziro, wide }: { ziro: ZiroR3; wide: boolean }) {
  // `level`, `pct` and `skill` belong together: the ring and its label show a Skill level when
  // `skill` is set, else the ordinary level.
  const { stats } = ziro.data.value;
  const { part, name, level, pct, skill, streak } = stats;
  return (
    <header class="z-bar">
      {wide && (
        <p class="z-greeting">
          <span>{name ? `${part}, ${firstName(name)}` : part}</span>
          <b>Ready to throw?</b>
        </p>
      )}
      <Average {...stats} />
      <FormChart {...stats} />
      {wide && <Figures {...stats} />}
      <button
        type="button"
        class="z-level"
        aria-label={`Level ${level}, ${pct}% to the next`}
        onClick={() => ziro.open('training')}
      >
        <ProgressRing percent={pct}>{level}</ProgressRing>
        <span>
          <small>{skill ? 'SKILL' : 'LEVEL'}</small>
          {pct}%
        </span>
      </button>
      {wide && streak > 0 && (
        <p class="z-streak">
          <Icon of={Flame} />
          {counted(streak, 'day')}
        </p>
      )}
      <button type="button" class="pl-btn" onClick={() => ziro.adapter.act({ act: 'quick501' })}>
        <Icon of={Play} />
        {wide ? 'Quick 501' : '501'}
      </button>
    </header>
  );
}
