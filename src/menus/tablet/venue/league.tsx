// League night: the league, the organiser's code, and the order of play.
import './league.css';
import { ArrowRight, Smartphone } from 'lucide';
import { useMemo } from 'preact/hooks';
import { WEEK_MS } from '../../../common/calendar';
import { initials } from '../../../common/names';
import { setting } from '../../../common/settings';
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { go } from '../navigation';
import { ScreenHead } from '../parts';
import { CODE_CELLS, codePattern } from './code-pattern';
import { FIXTURES, LEAGUE, MATCHES, TABLE } from './content';
import { Facts, VenuePage } from './page';

/**
 * A string, so that PairScreen can spread it into one box per digit and a leading zero would
 * survive. It is a fixed example and nothing in this file compares it with anything.
 */
const ORGANISER_CODE = '482719';
/**
 * How many of the nine matches fit the picture of the phone. The first five are all singles. Past
 * six the pairs would come in, and their format has no " · " to split at, so it would show whole
 * as "PAIRS 501".
 */
const ON_PHONE = 5;

/**
 * British English dates can put a comma after the weekday, and replace takes out that first one:
 * "Wed, 15 Oct" becomes "Wed 15 Oct".
 */
const day = (at: number): string =>
  new Date(at).toLocaleDateString('en-GB', { weekday: 'short', day: 'numeric', month: 'short' }).replace(',', '');

/**
 * Shared by the card for tonight and by LeagueCard, so both name the teams alike.
 */
const Teams = () => (
  <p class="v-teams">
    <b>{LEAGUE.home}</b>
    <i>v</i>
    <b>{LEAGUE.away}</b>
  </p>
);

/**
 * The sentence about singles, pairs and the team game is written by hand and has to match MATCHES,
 * where 6 + 2 + 1 make nine. Its button starts the set-up, which runs from 'pair' through 'setup'
 * to 'night'.
 */
function Tonight() {
  return (
    <section class="m-card v-tonight">
      <p class="q-label">TONIGHT · 8:00PM · HOME</p>
      <Teams />
      <p class="v-quiet">6 singles, 2 pairs and a team game. Everything scored by the Doza.</p>
      <button type="button" class="pl-btn" onClick={() => go('pair')}>
        Set up tonight
      </button>
    </section>
  );
}

/**
 * The headings follow the order of the figures in a TABLE row, so a new column has to go into both
 * at the same place. The team name, row[1], is the row's key and also decides which row is marked
 * as the venue's own. Points are two for each win, so five wins show 10.
 */
function Table() {
  return (
    <table class="m-card v-table">
      <thead>
        <tr>
          {['#', 'TEAM', 'P', 'W', 'L', 'PTS'].map((head) => (
            <th key={head} scope="col">
              {head}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {TABLE.map((row) => (
          <tr key={row[1]} class={classes(row[1] === LEAGUE.home && 'own')}>
            {row.map((figure, column) => (
              <td key={column}>{figure}</td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/**
 * Fixture dates are worked out at each render by adding whole weeks to the present moment, so they
 * share today's weekday: on a Thursday, weeksOn 2 gives the Thursday after next. Both the set-up
 * button and the organiser code button lead to 'pair'.
 */
export function LeagueScreen() {
  return (
    <VenuePage label="League" class="v-league">
      <ScreenHead kicker="DARTS LEAGUE" title={LEAGUE.name}>
        <p class="v-chips">
          <span>{LEAGUE.division}</span>
          <span>{LEAGUE.week}</span>
        </p>
      </ScreenHead>
      <div class="v-columns">
        <div>
          <Tonight />
          <Table />
        </div>
        <div>
          <section class="m-card v-organise">
            <Icon of={Smartphone} />
            <h2>Running a league?</h2>
            <p class="v-quiet">
              The organiser scans this iPad's code with their phone, picks the players and order of play, and the iPad
              runs the whole night on the Doza.
            </p>
            <button type="button" class="pl-btn ghost" onClick={() => go('pair')}>
              Show organiser code
            </button>
          </section>
          <section class="m-card v-fixtures">
            <h2 class="q-label">COMING UP</h2>
            {FIXTURES.map(({ weeksOn, match, where }) => (
              <p key={match}>
                <small>{day(Date.now() + weeksOn * WEEK_MS)}</small>
                <b>{match}</b>
                <span>{where}</span>
              </p>
            ))}
          </section>
        </div>
      </div>
    </VenuePage>
  );
}

/**
 * Draws all dark cells as one path, which keeps the page to a single element where there could be
 * hundreds. It is hidden from screen readers because the pattern carries no information, and the
 * digits beside it are real text.
 */
function Code() {
  // Cells are numbered row by row, so the remainder is the column and the quotient the row. Cell
  // 44 lies at column 2, row 2, and being dark gives "M2 2h1v1h-1z", a square of one unit. A light
  // cell gives an empty list, which flatMap drops. The pattern starts from a fixed seed and comes
  // out the same each time, so the empty dependency list is enough.
  const dark = useMemo(
    () =>
      codePattern().flatMap((on, cell) => (on ? `M${cell % CODE_CELLS} ${Math.floor(cell / CODE_CELLS)}h1v1h-1z` : [])),
    [],
  );
  // The view box starts at -2 and is 25 wide for 21 cells, which leaves a blank margin of two
  // cells on each side. Crisp edges keep faint seams from showing between neighbouring squares.
  return (
    <svg
      class="v-code"
      viewBox={`-2 -2 ${CODE_CELLS + 4} ${CODE_CELLS + 4}`}
      shape-rendering="crispEdges"
      aria-hidden="true"
    >
      <path d={dark.join('')} />
    </svg>
  );
}

/**
 * A picture of the organiser's phone and not a working one: "Send to iPad" is plain text, with
 * nothing to press. The format is cut at " · ", so "501 · BO3" reads "501" in the narrow column.
 */
function Phone() {
  return (
    <figure class="v-phone">
      <div>
        <p class="q-label">ORGANISER</p>
        <strong>
          {LEAGUE.home} v {LEAGUE.away}
        </strong>
        <small>ORDER OF PLAY</small>
        <ol>
          {MATCHES.slice(0, ON_PHONE).map(({ home, away, format }, index) => (
            <li key={index}>
              <i>{index + 1}</i>
              <span>
                {home}
                <br />v {away}
              </span>
              <small>{format.split(' · ')[0]}</small>
            </li>
          ))}
        </ol>
        <em>Send to iPad</em>
      </div>
      <figcaption>What the organiser sees on their phone</figcaption>
    </figure>
  );
}

/**
 * The first of two steps. Nothing here waits for a phone, despite the waiting line: the demo
 * button stands in for the scan and goes on to 'setup'.
 */
export function PairScreen() {
  // Cuts the scheme, up to and including "://", because the address is there to be read and typed
  // by hand. Without the setting the value is undefined and the line that shows it is left out.
  const site = setting('PLIX_SITE')?.replace(/^\w+:\/\//, '');
  return (
    <VenuePage label="Organiser code" class="v-pair">
      <div>
        <ScreenHead kicker="LEAGUE NIGHT · STEP 1 OF 2" title="Organiser, scan this code" />
        <p class="v-quiet">
          Open the camera or the Plix app on your phone. This iPad stays on the board and runs the night.
        </p>
        <div class="v-scan">
          <Code />
          <div>
            <p class="q-label">OR ENTER THE CODE</p>
            <p class="v-digits">
              {[...ORGANISER_CODE].map((digit, index) => (
                <b key={index}>{digit}</b>
              ))}
            </p>
            {site && <p class="v-quiet">at {site}/league</p>}
            <p class="v-waiting">
              <i />
              Waiting for the organiser…
            </p>
          </div>
        </div>
        <button type="button" class="pl-btn" onClick={() => go('setup')}>
          Demo: organiser scanned →
        </button>
      </div>
      <Phone />
    </VenuePage>
  );
}

/**
 * The second step shows the same MATCHES as the phone picture, but all nine and with the full
 * format. The rows under FORMAT are written by hand, so a change to the number or kind of matches
 * has to be made there too. The start button goes to 'night' and passes nothing along, since that
 * screen reads MATCHES itself.
 */
export function OrderScreen() {
  return (
    <VenuePage label="Order of play" class="v-order">
      <ScreenHead kicker="LEAGUE NIGHT · STEP 2 OF 2" title="Tonight's order of play">
        <p class="v-organiser">
          <b>{initials(LEAGUE.organiser)}</b>
          {LEAGUE.organiser} is organising
        </p>
      </ScreenHead>
      <div class="v-columns">
        <ol class="m-card v-matches">
          {MATCHES.map(({ home, away, format }, index) => (
            <li key={index}>
              <i>{index + 1}</i>
              <b>{home}</b>
              <span>v</span>
              <b>{away}</b>
              <small>{format}</small>
            </li>
          ))}
        </ol>
        <div>
          <section class="m-card v-panel">
            <h2 class="q-label">FORMAT</h2>
            <Facts
              rows={[
                ['Singles', '6 × 501, best of 3'],
                ['Pairs', '2 × 501, best of 3'],
                ['Team game', '1001, 1 leg'],
                ['Boards', 'Board 1 (Doza)'],
              ]}
            />
          </section>
          <section class="m-card v-panel v-grow">
            <h2 class="q-label">ON THE NIGHT</h2>
            <p class="v-quiet">
              The iPad calls each match, scores every dart, and sends results to the league table. The organiser can
              swap players from their phone.
            </p>
          </section>
          <button type="button" class="pl-btn v-start" onClick={() => go('night')}>
            Start match night
            <Icon of={ArrowRight} />
          </button>
        </div>
      </div>
    </VenuePage>
  );
}

/** On Home, outside pub mode. */
export const LeagueCard = () => (
  <section class="m-card v-tonight" data-own-taps>
    <p class="q-label">{dotted('LEAGUE NIGHT', '8:00PM', 'HOME')}</p>
    <Teams />
    <p class="v-quiet">{dotted(LEAGUE.name, LEAGUE.division, LEAGUE.week)}</p>
    <button type="button" class="pl-btn ghost" onClick={() => go('night')}>
      Match night
    </button>
  </section>
);
