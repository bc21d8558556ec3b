import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import type { Bed, Point } from '../../../common/board';
import { BULL } from '../../../common/dart';
import { Dartboard } from '../../../ui/dartboard';
import { aimOf, FREE } from '../target';

const RIM_MM = 198;
const GOLD = '#f2c14e';
const GOLD_TINT = { dark: '#4a3c16', light: '#6e5c28', bull: '#a08a34' };

/** Far dimmer than a real board, so that the darts stand out on every bed. */
function plainColour({ segment, multiplier, dark }: Bed): string {
  if (segment !== BULL && multiplier === 1) return dark ? '#141716' : '#3a3d37';
  return dark ? '#b8323a' : '#187f50';
}

function highlighted(target: string) {
  const aim = aimOf(target);
  const fill = (bed: Bed) => {
    if (bed.segment !== aim?.segment) return plainColour(bed);
    if (bed.multiplier > 1) return bed.multiplier === aim.multiplier ? GOLD : plainColour(bed);
    return GOLD_TINT[bed.segment === BULL ? 'bull' : bed.dark ? 'dark' : 'light'];
  };
  const numberFill = (segment: number) => (segment === aim?.segment ? GOLD : '#c9cdc4');
  return <Dartboard rim={RIM_MM} wire="#6b706a" fill={fill} numberFill={numberFill} />;
}

/** The marks lie in a drawing of their own, so that a dart never redraws the board under them. Their y runs upwards. */
export function BoardPicture({ target = FREE, children }: { target?: string; children: ComponentChildren }) {
  const board = useMemo(() => highlighted(target), [target]);
  return (
    <div class="pr-board">
      {board}
      <svg viewBox={`${-RIM_MM} ${-RIM_MM} ${2 * RIM_MM} ${2 * RIM_MM}`} aria-hidden="true">
        <g transform="scale(1 -1)">{children}</g>
      </svg>
    </div>
  );
}

export const Stroke = ({ from, to }: { from: Point; to: Point }) => (
  <line x1={from.x} y1={from.y} x2={to.x} y2={to.y} />
);
