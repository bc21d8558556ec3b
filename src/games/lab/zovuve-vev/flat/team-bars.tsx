import { cutName } from '../../../../common/names';
import { classes } from '../../../../ui/classes';

export const TEAM_BARS = { width: 516, height: 130 };
const BAR = { foot: 104, most: 74, wide: 52 };
const LONGEST_NAME = 6;

interface Props {
  teams: readonly { color: string; name?: string }[];
  light: readonly number[];
  /** The team that throws. */
  active?: number;
}

/** Each team's light, side by side and not ranked. */
export function TeamBars({ teams, light, active }: Props) {
  const most = Math.max(1, ...light);
  const gap = TEAM_BARS.width / teams.length;
  return (
    <g class="bb-teams">
      {teams.map(({ color, name }, seat) => {
        const own = light[seat] ?? 0;
        const height = 6 + (BAR.most - 6) * (own / most);
        return (
          <g key={seat} class={classes(seat === active && 'on')} transform={`translate(${(seat + 0.5) * gap} 0)`}>
            <g class="bar" style={{ transform: `translateY(${BAR.foot - height}px)` }}>
              <rect x={-BAR.wide / 2} width={BAR.wide} height={height} rx="7" fill={color} />
              <rect x={-BAR.wide / 2} width={BAR.wide} height="6" rx="3" fill="#fff" opacity=".5" />
              <text y="-7">{own}</text>
            </g>
            {name && (
              <text class="name" y={BAR.foot + 23}>
                {cutName(name, LONGEST_NAME)}
              </text>
            )}
          </g>
        );
      })}
    </g>
  );
}
