// Match night: the live match beside the running order.
import './night.css';
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { LEAGUE, type LeagueMatch, MATCHES, PLAYERS, type Side } from './content';
import { SoonButton, VenuePage } from './page';

/**
 * Best of three is won with two legs. This sets how many leg marks a player gets and the total
 * that is read out, as in "1 of 2 legs".
 */
const LEGS_TO_WIN = 2;

/**
 * Live and unplayed matches have no winner and so count for neither side. The example comes to 3
 * for home and 2 for away.
 */
const wins = (side: Side): number => MATCHES.filter(({ won }) => won === side).length;
/**
 * Worked out once as the module loads. The live match has index 5, which makes it game 6; with no
 * live match findIndex gives -1 and this would be 0.
 */
const liveGame = MATCHES.findIndex(({ live }) => live) + 1;

/**
 * The side picks the name and the count, and is the CSS class as well.
 */
const Team = ({ side }: { side: Side }) => (
  <p class={`v-team ${side}`}>
    <b>{LEAGUE[side]}</b>
    <strong>{wins(side)}</strong>
  </p>
);

/**
 * The note decides who is marked as throwing: a player is 'up' unless it reads exactly 'Waiting',
 * so that wording in PLAYERS cannot change alone. Leg marks fill from the left, and with one leg
 * won the first is filled and the second empty.
 */
function Player({ side, name, legs, left, average, last, note }: (typeof PLAYERS)[number]) {
  return (
    <li class={classes('v-player', side, note !== 'Waiting' && 'up')}>
      <p>
        <b>{name}</b>
        <span class="v-legs" role="img" aria-label={`${legs} of ${LEGS_TO_WIN} legs`}>
          {Array.from({ length: LEGS_TO_WIN }, (_, leg) => (
            <i key={leg} class={classes(leg < legs && 'won')} />
          ))}
        </span>
      </p>
      <small>{LEAGUE[side]}</small>
      <strong>{left}</strong>
      <p class="v-figures">
        <span>
          AVG <b>{average}</b>
        </span>
        <span>
          LAST <b>{last}</b>
        </span>
      </p>
      <em>{note}</em>
    </li>
  );
}

/**
 * The last column shows LIVE before anything else, then the result, and for an unplayed match the
 * first word of its format, so "PAIRS 501" reads "PAIRS". The winning side's name becomes the
 * row's class.
 */
function Line({ match, number }: { match: LeagueMatch; number: number }) {
  const { home, away, format, result, won, live } = match;
  return (
    <li class={classes(won, live && 'live', !result && !live && 'unplayed')}>
      <i>{number}</i>
      <span>
        {home} v {away}
      </span>
      <b>{live ? 'LIVE' : (result ?? format.split(' ')[0])}</b>
    </li>
  );
}

/**
 * Everything here comes from fixed content, so the screen holds no state and does not move on by
 * itself. Both buttons below the running order are disabled.
 */
export function NightScreen() {
  return (
    <VenuePage label="Match night" class="v-night">
      <header class="m-card v-score">
        <Team side="home" />
        <p>
          <b>
            <i>●</i> LIVE · GAME {liveGame} OF {MATCHES.length}
          </b>
          <small>{dotted(LEAGUE.name, LEAGUE.week)}</small>
        </p>
        <Team side="away" />
      </header>
      <div class="v-columns">
        <section class="m-card v-live">
          <header>
            <h2 class="q-label">SINGLES · 501 · BEST OF 3</h2>
            <small>Board 1 · Doza scoring</small>
          </header>
          <ul>
            {PLAYERS.map((player) => (
              <Player key={player.name} {...player} />
            ))}
          </ul>
        </section>
        <div>
          <section class="m-card v-running">
            <h2 class="q-label">RUNNING ORDER</h2>
            <ol>
              {MATCHES.map((match, index) => (
                <Line key={index} match={match} number={index + 1} />
              ))}
            </ol>
          </section>
          <p class="v-buttons">
            <SoonButton>Pause night</SoonButton>
            <SoonButton>Call next match</SoonButton>
          </p>
        </div>
      </div>
    </VenuePage>
  );
}
