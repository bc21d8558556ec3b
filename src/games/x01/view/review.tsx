/*
 * Lays out the figures and heat maps of a finished match. Review picks the form by the number of
 * sides: Duel is one table with a column per side, Cards a list with a card per side. Both take
 * their rows from review, whose cells are matched to match.sides by position. Maps stands apart
 * from the figures, except where the cards carry the maps themselves.
 */
import './review.css';
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';
import { hasHeat } from '../rules/heat';
import { type Match, membersOf, type Player, type Side } from '../rules/match';
import { review } from '../rules/review';
import type { Settings } from '../rules/settings';
import { HeatMap } from './heat-map';
import { sideColour, sideName } from './side';

interface ReviewProps {
  settings: Settings;
  match: Match;
}

/**
 * Teams go by their letter here, as their members' names would be long for a column head; Cards
 * adds the names below it.
 */
const titleOf = (match: Match, side: Side): string => (match.teams ? `Team ${side.letter}` : sideName(match, side));

const NO_HEAT = 'Heat map shows when each dart is scored (board or dartboard tap), not visit totals.';

/** Its labels, in the room that a card has. */
const SHORT = ['SCORE', 'AVERAGE', 'FIRST 9', 'CO %', 'DOUBLES', 'HIGH', 'BEST LEG', 'HIGH CO'];

/**
 * Expects players already filtered by hasHeat, so an empty list means that there is nothing to
 * draw, and the note says why.
 */
function Maps({ players }: { players: Player[] }) {
  return (
    <div class="x01-maps">
      <h2 class="pl-kicker">HEAT MAP *</h2>
      {players.map((player, index) => (
        <HeatMap key={index} player={player} />
      ))}
      {players.length === 0 && <p class="pl-lede">{NO_HEAT}</p>}
    </div>
  );
}

function Duel({ settings, match }: ReviewProps) {
  const { sides } = match;
  return (
    <div class="x01-table">
      <table>
        <thead>
          <tr>
            <td />
            {sides.map((side, index) => (
              <th key={index} scope="col" class={classes(sideColour(match, side), index === match.cur && 'winner')}>
                <Fit>{titleOf(match, side)}</Fit>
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
  );
}

/** More than two sides have a card each, in the order of the table at the oche. */
function Cards({ settings, match }: ReviewProps) {
  // SHORT is matched to these rows by index, so a row added or moved in review needs the same
  // change in SHORT, or the cards show wrong labels.
  const rows = review(settings, match);
  return (
    <ol class="x01-cards">
      {match.sides.map((side, index) => {
        const players = membersOf(match, side);
        // Stays undefined when the side has no player with heat, and the card then goes without a
        // map.
        const [only] = players.filter(hasHeat);
        return (
          <li key={index} class={classes(sideColour(match, side), index === match.cur && 'winner')}>
            {!match.teams && only && <HeatMap player={only} />}
            <div>
              <h2>{titleOf(match, side)}</h2>
              {match.teams > 0 && <p>{sideName(match, side)}</p>}
              <dl>
                {rows.map(({ label, cells }, row) => (
                  <div key={label} class={classes(cells[index]?.best && 'best')}>
                    <dt>{SHORT[row]}</dt>
                    <dd>{cells[index]?.text.replace(' darts', '')}</dd>
                  </div>
                ))}
              </dl>
            </div>
          </li>
        );
      })}
    </ol>
  );
}

export function Review({ settings, match }: ReviewProps) {
  const mapped = match.players.filter(hasHeat);
  // A lone side counts as a duel too and gets the table, though the "duel" class is kept for
  // exactly two sides.
  const duel = match.sides.length <= 2;
  const Figures = duel ? Duel : Cards;
  // Without teams, the cards hold their own maps, so Maps is added to them just for its note when
  // nobody has heat. With three single players, one of them with heat, it is left out; team cards
  // have no map, so there it is shown.
  return (
    <div class={classes('x01-review', match.sides.length === 2 && 'duel', duel && 'beside')}>
      <Figures settings={settings} match={match} />
      {(duel || match.teams > 0 || mapped.length === 0) && <Maps players={mapped} />}
    </div>
  );
}
