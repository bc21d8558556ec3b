// The pieces about the player that Home, Profile and the Match screen share.
import './player.css';
import { hasService } from '../../../common/api';
import { NO_FIGURE } from '../../../common/wording';
import { mustSignIn, signInNotice } from '../../../service/account';
import { type PlayerStats, parseStats } from '../../../service/player-profile';
import { classes } from '../../../ui/classes';
import { gameTitle } from '../../catalogue/catalogue';
import { refreshed } from '../../refreshed';
import { LevelRing } from '../parts';
import { shownPlayer } from '../shown-player';
import { openSignIn } from '../sign-in/gate';
import { type formBars, type GuestWords, guestWords, levelLine, recentRows } from './player-facts';

/** Stand in for the chart until there is one. */
const FAINT_SHARES = [0.3, 0.42, 0.36, 0.5, 0.44, 0.58, 0.52, 0.66, 0.6, 0.74, 0.68, 0.84];

/**
 * Falls back to the stats parsed from nothing, so callers get a complete record and need no check
 * for a missing profile.
 */
export const ownStats = (): PlayerStats => shownPlayer.value.profile?.stats ?? parseStats(null);

/** None for somebody with a name. */
export const toGuest = (): GuestWords | undefined =>
  shownPlayer.value.name === null ? guestWords(hasService()) : undefined;

/**
 * The line under the name has an order of precedence: a guest is told they are not signed in, then
 * any sign-in notice is shown, and the level comes last.
 */
export const PlayerName = () => (
  <span class="h-name">
    <LevelRing />
    <span class="h-text">
      <b>{shownPlayer.value.name ?? 'Guest'}</b>
      {shownPlayer.value.name === null ? 'Not signed in' : (signInNotice.value ?? levelLine(ownStats()))}
    </span>
  </span>
);

/**
 * Renders nothing where there is no service, even if signing in is called for, as there would be
 * nothing to sign in to.
 */
export const SignInButton = () =>
  hasService() &&
  mustSignIn.value && (
    <button type="button" class="pl-btn" onClick={() => openSignIn()}>
      Sign up or log in
    </button>
  );

export function FormBars({
  bars,
  most,
  labelled,
}: {
  bars: ReturnType<typeof formBars>;
  most: number;
  labelled?: boolean;
}) {
  const shown = bars.length > 0 ? bars : FAINT_SHARES.slice(0, most).map((share) => ({ share, value: null }));
  return (
    <span class={classes('h-bars', bars.length === 0 && 'faint')}>
      {shown.map(({ share, value }, index) => (
        <span key={index} style={{ '--share': share }}>
          {labelled && value !== null && (value ? Math.round(value) : NO_FIGURE)}
        </span>
      ))}
    </span>
  );
}

export function RecentMatches() {
  // The rows word their days from `Date.now()`, which is not reactive. This read lets a refresh
  // redraw them, so that "Today" can turn into "Yesterday".
  void refreshed.value;
  const { profile } = shownPlayer.value;
  return (
    <section class="h-recent" aria-label="Recent matches" data-own-taps>
      <h2 class="q-label">RECENT MATCHES</h2>
      <ul class="m-card">
        {recentRows(profile?.recent ?? [], gameTitle, Date.now(), toGuest()).map(
          ({ badge, tone, title, line, score }, index) => (
            <li key={index}>
              <i data-tone={tone}>{badge}</i>
              <span class="h-text">
                <b>{title}</b>
                {line}
              </span>
              <strong>{score}</strong>
            </li>
          ),
        )}
      </ul>
    </section>
  );
}
