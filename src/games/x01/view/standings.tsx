/*
 * Lists the sides between two legs, best first, with their members' averages and their tally. The
 * order comes from standings, which puts the side that has just won ahead of its equals, so the
 * first item is the leader and is marked as such. Figures are worked out per player, in teams as
 * well.
 */
import { oneDecimal } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { type Match, membersOf, type Player } from '../rules/match';
import type { Settings } from '../rules/settings';
import { average, firstNine, longRateText, standings } from '../rules/stats';
import { sideColour, sideName, Tally } from './side';

function Figure({ label, text }: { label: string; text: string }) {
  return (
    <span class="x01-figure">
      {label} <b>{text}</b>
    </span>
  );
}

/**
 * In a team, everything goes on one line after the player's name. A single player's name is
 * already the heading, so it is left out and the checkout rate gets its own line.
 */
function Figures({ player, inTeam, coRate }: { player: Player; inTeam: boolean; coRate: boolean }) {
  const averages = (
    <>
      <Figure label="AVG" text={oneDecimal(average([player]))} />
      {' · '}
      <Figure label="9-DART" text={oneDecimal(firstNine([player]))} />
    </>
  );
  // Built even if coRate is off; the branches below decide whether it is shown.
  const rate = <Figure label={inTeam ? 'CO' : 'CHECKOUT'} text={longRateText(player)} />;
  if (inTeam) {
    return (
      <p>
        <b>{player.name}</b> {averages}
        {coRate && <> · {rate}</>}
      </p>
    );
  }
  return (
    <>
      <p>{averages}</p>
      {coRate && <p>{rate}</p>}
    </>
  );
}

/** How the match stands between two legs. */
export function Standings({ settings, match }: { settings: Settings; match: Match }) {
  const inTeam = match.teams > 0;
  return (
    <ol class={classes('x01-standings', match.sides.length > 4 && 'many', inTeam && 'teams')}>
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
