// The Home of the venue edition, and of the `oldhome` parameter.
import './classic.css';
import { MINUTE_MS } from '../../../common/calendar';
import { isHomeEdition } from '../../../common/edition';
import { firstName } from '../../../common/names';
import { discardSavedMatch } from '../../../common/saved-match';
import { dotted } from '../../../common/wording';
import { boardScreens } from '../../../host/board-state';
import { gameName } from '../../../host/game-table';
import { account } from '../../../service/account';
import { me } from '../../../service/profile';
import { artOf, PARTY } from '../../catalogue/catalogue';
import { refreshed } from '../../refreshed';
import { matchToResume, resumeMatch } from '../../resume';
import { boardStatus } from '../board-status';
import { openGame } from '../home-actions';
import { go } from '../navigation';
import { ScreenHead } from '../parts';
import { choosePlayers, lastGame, startGame } from '../start-game';
import { venue } from '../venue/door';
import { pubMode } from '../venue/pub';
import { NewsCards } from './news-cards';
import { FormBars, ownStats, PlayerName, SignInButton, toGuest } from './player';
import { formBars } from './player-facts';
import { PRACTICE_ART } from './quick-games';
import { GameShelves, lineupNames, VenueMatches } from './shelves';

/**
 * Both the number of recent games asked for and the full width of the form chart.
 */
const FORM_GAMES = 10;
const NAMES_SHOWN = 4;

/**
 * Minutes are rounded before they are compared: 20 seconds is JUST NOW, 59.6 minutes becomes 60
 * and so 1 HR AGO, and 90 minutes rounds up to 2 HR AGO. A time ahead of the clock also reads JUST
 * NOW.
 */
function age(at: number): string {
  const minutes = Math.round((Date.now() - at) / MINUTE_MS);
  if (minutes <= 0) return 'JUST NOW';
  return minutes < 60 ? `${minutes} MIN AGO` : `${Math.round(minutes / 60)} HR AGO`;
}

function ResumeCard() {
  // Reading the signal subscribes the card, so it looks for a saved match again on each bump.
  // Without this, a discarded match would stay on screen.
  void refreshed.value;
  const saved = matchToResume();
  if (!saved) return null;
  const { names, title, score, unit } = saved.summary;
  // The bump must follow the discard, or the redraw would still find the match. A match without a
  // career entry passes no key.
  const discard = () => {
    discardSavedMatch(saved.career?.key);
    refreshed.value++;
  };
  return (
    <section class="m-card h-resume" data-own-taps>
      <p class="h-text">
        <small>MATCH IN PROGRESS · {age(saved.at)}</small>
        <b>{dotted(names.join(' v '), title, `${score} ${unit}`)}</b>
      </p>
      <button type="button" class="pl-btn ghost" onClick={discard}>
        Discard
      </button>
      <button type="button" class="pl-btn" onClick={resumeMatch}>
        Resume
      </button>
    </section>
  );
}

/**
 * Shown in the home edition only. Its last line has three forms: the number of games charted, a
 * hint for a signed-in player without bars, or the guest's figure when nobody is signed in.
 */
function PlayerPanel() {
  const { three_dart_avg, games_played, games_won, one_eighties } = ownStats();
  const bars = formBars(me.value?.recent ?? [], FORM_GAMES);
  // An average of 0 means nothing to average yet and shows as a dash, while the counts are shown
  // as they are.
  const figures = [
    ['3-DART AVG', three_dart_avg ? three_dart_avg.toFixed(1) : '—'],
    ['GAMES', games_played],
    ['WINS', games_won],
    ['180s', one_eighties],
  ];
  return (
    <section class="m-card h-panel">
      <button type="button" class="h-panel-open" onClick={() => go('profile')}>
        <PlayerName />
      </button>
      <SignInButton />
      <ul>
        {figures.map(([label, value]) => (
          <li key={label} class="h-text">
            <strong>{value}</strong>
            <small>{label}</small>
          </li>
        ))}
      </ul>
      <p class="h-text">
        <FormBars bars={bars} most={FORM_GAMES} />
        {bars.length > 0 && `Form · last ${bars.length} games`}
        {!bars.length &&
          (account.value ? 'Your form appears after two games' : `Form · ${toGuest()?.figure.toLowerCase()}`)}
      </p>
    </section>
  );
}

/**
 * What the large card needs, whether it advertises a game or offers the last one again. Button
 * labels serve as keys, so they must differ within a card.
 */
interface Feature {
  kicker: string;
  title: string;
  line: string;
  bg?: string;
  /** The first is the main one. */
  buttons: [label: string, tap: () => void][];
}

/**
 * Without a last game the card sends a newcomer to the Games screen. Otherwise it repeats that
 * game with its own overrides, either at once or by way of the player window.
 */
function playAgain(): Feature {
  const last = lastGame();
  if (!last) {
    const line = `Tap 501 below for a quick match, or browse all ${PARTY.length} games.`;
    return {
      kicker: 'START HERE',
      title: 'Pick a game',
      line,
      bg: artOf('x01'),
      buttons: [['Browse games', () => go('games')]],
    };
  }
  const { game, over } = last;
  const names = lineupNames();
  // At most four names are written out: six players give the first four and then " +2". A game
  // without art of its own gets the practice picture.
  return {
    kicker: 'PLAY AGAIN',
    title: game.title,
    line:
      names.slice(0, NAMES_SHOWN).join(', ') + (names.length > NAMES_SHOWN ? ` +${names.length - NAMES_SHOWN}` : ''),
    bg: artOf(game.key, game.title) ?? PRACTICE_ART,
    buttons: [
      ['Play again', () => startGame(game, over)],
      ['Settings', () => choosePlayers(game, over)],
    ],
  };
}

/**
 * Built once when the module loads, so its title does not follow a later change of the game's
 * name.
 */
const FEATURED: Feature = {
  kicker: 'FEATURED · NEW',
  title: gameName('connect').toUpperCase(),
  line: '2 PLAYERS · DARTS EDITION',
  bg: artOf('connect'),
  buttons: [['Play now', () => openGame('connect')]],
};

const FeatureCard = ({ kicker, title, line, bg, buttons }: Feature) => (
  <section class="m-card h-feature h-text" data-own-taps>
    <i style={{ background: bg }} />
    <small>{kicker}</small>
    <strong>{title}</strong>
    <span>{line}</span>
    <p>
      {buttons.map(([label, tap], index) => (
        <button key={label} type="button" class={index === 0 ? 'pl-btn' : 'pl-btn ghost'} onClick={tap}>
          {label}
        </button>
      ))}
    </p>
  </section>
);

/**
 * Colour and words both come from `boardStatus`, so the pill follows the board by itself, and a
 * tap opens the board screens in any state.
 */
const BoardPill = () => (
  <button type="button" class="h-link" style={{ color: boardStatus.value.colour }} onClick={() => boardScreens.open()}>
    <i class="h-dot" /> {boardStatus.value.pill}
  </button>
);

/**
 * One page for two editions. At home it leads with the player's figures and the last game;
 * elsewhere with the board pill, the featured game and the venue's matches.
 */
export function ClassicHome() {
  // Redraws the page on each bump, since the last game and the line-up shown here may have changed
  // meanwhile.
  void refreshed.value;
  const atHome = isHomeEdition();
  const name = firstName(account.value?.player.name ?? '');
  // The venue is named in pub mode alone, and PLIX stands in until the venue pieces are there. A
  // signed-in player is greeted by first name instead.
  const place = pubMode.value ? (venue.value?.VENUE.name ?? 'PLIX') : 'PLIX';
  // The league card needs the venue pieces and is left out in pub mode. The capital letter lets
  // JSX treat the variable as a component.
  const LeagueCard = pubMode.value ? undefined : venue.value?.LeagueCard;
  return (
    <div class="m-page q-scroll qhome">
      <ScreenHead kicker={name ? `Welcome back, ${name}` : `Welcome to ${place}`} title="What are we playing?">
        {!atHome && <BoardPill />}
      </ScreenHead>
      <ResumeCard />
      <div class="h-lead">
        {atHome && <PlayerPanel />}
        <FeatureCard {...(atHome ? playAgain() : FEATURED)} />
        {LeagueCard && <LeagueCard />}
      </div>
      {!atHome && <VenueMatches />}
      <NewsCards />
      <GameShelves />
    </div>
  );
}
