import { classes } from '../../../ui/classes';
import { type Match, membersOf, type Player } from '../rules/match';
import type { Settings } from '../rules/settings';
import { average, averageText, firstNine, longRateText, standings } from '../rules/stats';
import { sideColour, sideName, Tally } from './side';

function Figures({ player, inTeam, coRate }: { player: Player; inTeam: boolean; coRate: boolean }) {
  const averages = (
    <>
      AVG <b>{averageText(average([player]))}</b> · 9-DART <b>{averageText(firstNine([player]))}</b>
    </>
  );
  const rate = <b>{longRateText(player)}</b>;
  if (inTeam) {
    return (
      <p>
        <b>{player.name}</b> {averages}
        {coRate && <> · CO {rate}</>}
      </p>
    );
  }
  return (
    <>
      <p>{averages}</p>
      {coRate && <p>CHECKOUT {rate}</p>}
    </>
  );
}

/** How the match stands between two legs. */
export function Standings({ settings, match }: { settings: Settings; match: Match }) {
  const inTeam = match.teams > 0;
  return (
    <ol class={classes('x01-standings', match.sides.length > 4 && 'many')}>
      {standings(match).map((side, index) => (
        <li key={index} class={classes('pl-result', sideColour(match, side), index === 0 && 'first')}>
          <div>
            <h2>
              {inTeam && <em>TEAM {side.letter} · </em>}
              {sideName(match, side)}
            </h2>
            {membersOf(match, side).map((player, member) => (
              <Figures key={member} player={player} inTeam={inTeam} coRate={settings.coRate} />
            ))}
          </div>
          <Tally side={side} sets={settings.unit === 'sets'} />
        </li>
      ))}
    </ol>
  );
}
