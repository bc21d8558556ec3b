import './review.css';
import { classes } from '../../../ui/classes';
import { hasHeat } from '../rules/heat';
import type { Match } from '../rules/match';
import { review } from '../rules/review';
import type { Settings } from '../rules/settings';
import { HeatMap } from './heat-map';
import { sideColour, sideName } from './side';

const NO_HEAT = 'Heat map shows when each dart is scored (board or dartboard tap), not visit totals.';

export function Review({ settings, match }: { settings: Settings; match: Match }) {
  const { sides, players, teams } = match;
  const mapped = players.filter(hasHeat);
  return (
    <div
      class={classes(
        'x01-review',
        sides.length === 2 && 'duel',
        sides.length > 2 && 'crowd',
        sides.length <= 4 && mapped.length > 0 && 'beside',
      )}
    >
      <div class="x01-table">
        <table style={{ '--sides': sides.length }}>
          <thead>
            <tr>
              <td />
              {sides.map((side, index) => (
                <th key={index} scope="col" class={classes(sideColour(match, side), index === match.cur && 'winner')}>
                  {teams ? `Team ${side.letter}` : sideName(match, side)}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {review(settings, match).map(({ label, cells }) => (
              <tr key={label}>
                <th scope="row">{label}</th>
                {cells.map(({ text, best, share }, index) => (
                  <td key={index} class={classes(best && 'best')} style={{ '--share': share }}>
                    {text}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
      <div class="x01-maps">
        <h2 class="pl-kicker">HEAT MAP *</h2>
        {mapped.map((player, index) => (
          <HeatMap key={index} player={player} />
        ))}
        {mapped.length === 0 && <p class="pl-lede">{NO_HEAT}</p>}
      </div>
    </div>
  );
}
