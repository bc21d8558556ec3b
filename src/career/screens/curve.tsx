// The player's average in every match, against each stage's.
import { oneDecimal } from '../../common/wording';
import { curve } from '../engine/player';
import type { CareerState } from '../state';
import { Heading, Panel } from './parts';

/**
 * Drawing units. The SVG is stretched to fill its box, so they set no proportions on screen.
 */
const WIDTH = 600;
const HEIGHT = 150;
/**
 * In points of average, added below the lowest value and above the highest.
 */
const MARGIN = 5;

export function Curve({ state }: { state: CareerState }) {
  const points = curve(state);
  // The horizontal scale divides by the number of points less one, so a single match would give 0
  // / 0.
  if (points.length < 2) {
    return (
      <Panel kind="curve">
        <Heading note="Across the career">Your average</Heading>
        <p class="rir-note">
          Your average in every career match shows here, against each stage’s target. Play two matches to see it.
        </p>
      </Panel>
    );
  }
  // Targets count towards the range too, or a stage far above the player's average would fall
  // outside the plot.
  const values = points.flatMap(({ avg, target }) => [avg, target]);
  // The margins keep the range at least 10 wide, so `y` never divides by zero even when all values
  // are equal. Values from 40 to 60 give 35 to 65, and 50 lands at 75, half the height.
  const [low, high] = [Math.min(...values) - MARGIN, Math.max(...values) + MARGIN];
  const x = (index: number) => (index / (points.length - 1)) * WIDTH;
  const y = (value: number) => HEIGHT - ((value - low) / (high - low)) * HEIGHT;
  const line = points.map(({ avg }, index) => `${x(index).toFixed(1)},${y(avg).toFixed(1)}`).join(' ');
  // Draws a staircase: along at the old target up to the match's x, then straight to the new one.
  // Three matches give a path like "M0,90.0H300.0V60.0H600.0V60.0".
  const steps = points.map(
    ({ target }, index) =>
      `${index === 0 ? 'M0' : `H${x(index).toFixed(1)}`}${index === 0 ? ',' : 'V'}${y(target).toFixed(1)}`,
  );
  // The dots are HTML elements placed in per cent over the SVG, because its uneven stretching
  // would turn circles into ellipses.
  return (
    <Panel kind="curve">
      <Heading note={`${points.length} matches · last ${oneDecimal(points.at(-1)?.avg ?? null)}`}>Your average</Heading>
      <div class="rir-plot">
        <svg
          viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
          preserveAspectRatio="none"
          role="img"
          aria-label="Your average across the career against each stage target"
        >
          <polygon points={`0,${HEIGHT} ${line} ${WIDTH},${HEIGHT}`} />
          <path d={`${steps.join('')}H${WIDTH}`} />
          <polyline points={line} />
        </svg>
        {points.map(({ avg, won }, index) => (
          <i
            key={index}
            class={won ? 'won' : undefined}
            style={{ left: `${(x(index) / WIDTH) * 100}%`, top: `${(y(avg) / HEIGHT) * 100}%` }}
          />
        ))}
      </div>
      <ul class="rir-legend">
        <li>Your match average</li>
        <li class="target">Stage target</li>
        <li class="win">Win</li>
      </ul>
    </Panel>
  );
}
