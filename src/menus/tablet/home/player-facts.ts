// What Home and Profile say about the player, worked out from their profile.
import { dayNumber } from '../../../common/calendar';
import { threeDartAverage } from '../../../common/dart';
import { counted, dotted, NO_FIGURE, ordinal, percentOf } from '../../../common/wording';
import type { PlayerStats, RecentGame } from '../../../service/player-profile';
import { playerLevel } from '../../level';
import { gameAverage, playedAt } from '../../recent-game';

const RECENT_ROWS = 4;
/** The form chart's scale reaches at least this average. */
const LEAST_FORM_TOP = 30;

export type Tone = 'gold' | 'green' | 'red';

export interface Figure {
  /**
   * The label on the tile, and also its list key in Profile, so it has to be unique among the
   * figures.
   */
  key: string;
  /** Null without data; the line is then a nudge. */
  value: string | null;
  line: string;
  tone?: Tone;
}

/**
 * Ready-made text for one line of the list. The tone colours the badge, and an empty score leaves
 * that column blank.
 */
interface RecentRow {
  badge: string;
  tone?: Tone;
  title: string;
  line: string;
  score: string;
}

export function levelLine(stats: PlayerStats): string {
  const { level, needed } = playerLevel(stats);
  return `Level ${level} · ${needed} XP to level ${level + 1}`;
}

/**
 * Zero games swaps the whole set for two greeting chips, so nobody starts out with a row of zeros.
 */
export function playerChips({ games_played, games_won, total_darts, misses }: PlayerStats): string[] {
  if (games_played === 0) return ['New player', 'Stats save as you play'];
  return [
    counted(games_played, 'game'),
    `${percentOf(total_darts - misses, total_darts)} hit rate`,
    counted(games_won, 'win'),
  ];
}

/** What a guest is told in place of figures, matches and form, which nobody keeps for them. */
export interface GuestWords {
  figure: string;
  matches: string;
  form: string;
}

/**
 * `accounts` tells whether this installation has a service to sign up with. Without one the words
 * must not hold out an account as the remedy.
 */
export const guestWords = (accounts: boolean): GuestWords =>
  accounts
    ? {
        figure: 'With an account',
        matches: 'an account keeps every match and your averages',
        form: 'An account draws your form chart',
      }
    : { figure: 'Not kept', matches: 'guests play without a record', form: 'Not kept for guests' };

/** A guest's figures stay empty, whatever they play. */
export function figures(st: PlayerStats, guest?: GuestWords): Figure[] {
  // `amount` decides whether there is data, separately from the value shown: 0 hits in 7 attempts
  // is a real 0%, but 0 attempts is no figure. Without data a guest's wording takes the place of
  // the nudge.
  const figure = (key: string, amount: number, value: string, line: string, nudge: string, tone?: Tone): Figure =>
    amount > 0 ? { key, value, line, tone } : { key, value: null, line: guest?.figure ?? nudge };
  // The first-nine average appears once such darts are counted, which also keeps zero out of the
  // division.
  const across = st.f9_darts
    ? `first 9 · ${threeDartAverage(st.f9_points, st.f9_darts).toFixed(1)}`
    : `across ${counted(st.games_played, 'game')}`;
  // The best checkout takes precedence; until there is one the line counts finishes, such as "0 of
  // 7 finishes".
  const finishes = st.highest_checkout ? `Best ${st.highest_checkout}` : `${st.co_hits} of ${st.co_attempts} finishes`;
  const tons = `${st.ton_forties} × 140+ · ${st.tons} × 100+`;
  // The 180s go by games played, so after the first game a plain 0 is shown instead of "None yet".
  // The best leg goes by its own dart count, where 0 means no leg won so far.
  return [
    figure('3-DART AVG', st.three_dart_avg, st.three_dart_avg.toFixed(1), across, 'No darts yet', 'gold'),
    figure('CHECKOUT', st.co_attempts, percentOf(st.co_hits, st.co_attempts), finishes, 'Finish a 501 leg'),
    figure('180s', st.games_played, String(st.one_eighties), tons, 'None yet'),
    figure('BEST LEG', st.best_leg_darts, String(st.best_leg_darts), 'darts · 501', 'Win a 501 leg', 'green'),
  ];
}

/** By the calendar, so that last night is yesterday. Empty for a time that could not be read. */
function dayText(at: number, now: number): string {
  // Catches NaN as well as 0, both of which are falsy.
  if (!at) return '';
  const days = dayNumber(now) - dayNumber(at);
  // A game stamped later than this device's clock gives a negative count and is called today too.
  if (days <= 0) return 'Today';
  if (days === 1) return 'Yesterday';
  return days < 7 ? `${days} days ago` : new Date(at).toLocaleDateString('en-GB', { day: 'numeric', month: 'short' });
}

/**
 * Words a game in one of two ways: as a duel with a win or loss against a named opponent, or by
 * placing and number of players.
 */
function recentRow(game: RecentGame, titleOf: (key: string) => string, now: number): RecentRow {
  const { game_sessions, placed, score, stats } = game;
  const title = game_sessions.game_title || titleOf(game_sessions.game_key);
  const day = dayText(playedAt(game), now);
  // A game without darts has no average, so the dash stands in for a division by zero.
  const average = `avg ${game.darts > 0 ? gameAverage(game).toFixed(1) : NO_FIGURE}`;
  const [opponent] = stats.opponents;
  // Both tests are needed: a two-player game may list no opponent, and a larger one may list
  // several. Either goes on to the general wording.
  if (stats.players === 2 && opponent) {
    // Scores are set side by side in x01 alone. The null checks are explicit because 0 is a proper
    // score, as in 3–0.
    const scored = game_sessions.game_key === 'x01' && score !== null && opponent.score !== null;
    return {
      badge: placed === 1 ? 'W' : 'L',
      tone: placed === 1 ? 'green' : 'red',
      title: `v ${opponent.name}`,
      line: dotted(title, day),
      score: scored ? `${score}–${opponent.score}` : average,
    };
  }
  const several = stats.players > 1;
  // A placing means something only among several, so a solo game shows its average even when it
  // was placed. Without a placing the badge is a dash.
  return {
    badge: String(placed || NO_FIGURE),
    tone: placed === 1 ? 'gold' : undefined,
    title,
    line: dotted(several ? `${stats.players} players` : 'solo', day),
    score: placed && several ? ordinal(placed) : average,
  };
}

const GUIDE_ROWS: RecentRow[] = [
  { badge: '1', title: 'Your first match', line: 'pick any game from Home', score: '' },
  { badge: '★', tone: 'gold', title: 'Play 501', line: 'unlocks checkout % and best leg', score: '' },
];

/**
 * The guest wording matters only for an empty list; any recent games are shown as they are, guest
 * or not. A signed-in player without games gets the two guide rows.
 */
export const recentRows = (
  recent: readonly RecentGame[],
  titleOf: (key: string) => string,
  now: number,
  guest?: GuestWords,
): RecentRow[] => {
  if (recent.length > 0) return recent.slice(0, RECENT_ROWS).map((game) => recentRow(game, titleOf, now));
  if (!guest) return GUIDE_ROWS;
  return [{ badge: '★', tone: 'gold', title: 'No matches kept', line: guest.matches, score: '' }];
};

/** The newest games' averages, oldest first, each with its share of the chart's height. None for a single game. */
export function formBars(recent: readonly RecentGame[], most: number): { value: number; share: number }[] {
  if (recent.length < 2) return [];
  // `recent` has to arrive newest first: the cut keeps its head, and the reversal then puts the
  // latest game at the right. Reversing first would keep the oldest games.
  const values = recent.slice(0, most).map(gameAverage).reverse();
  // The floor keeps low averages from filling the chart, and keeps the division below from being
  // by zero when every average is 0.
  const top = Math.max(LEAST_FORM_TOP, ...values);
  return values.map((value) => ({ value, share: value / top }));
}
