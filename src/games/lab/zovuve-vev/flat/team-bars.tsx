import { classes } from '../../../../ui/classes';

export const TEAM_BARS = { width: 516, height: 130 };
const BAR = { foot: 104, most: 74, wide: 52 };
/** A whole name, as large as fits. So many columns are too narrow for that: their names stand in two rows. */
const NAME = { most: 23, letter: 0.62, between: 10, row: 25, narrow: 5 };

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
  const rows = teams.length < NAME.narrow ? 1 : 2;
  const sizeOf = (name: string) => Math.min(NAME.most, (rows * gap - NAME.between) / (NAME.letter * name.length));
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
              <text class="name" y={BAR.foot + 23 + NAME.row * (seat % rows)} font-size={sizeOf(name)}>
                {name}
              </text>
            )}
          </g>
        );
      })}
    </g>
  );
}
