/*
 * Lays out the Profile screen: the account card and favourite games on one side, and figures, form
 * and recent matches on the other. The sections share no props; each reads the shown player or the
 * account from signals while rendering and redraws when those change. The wording and the numbers
 * come from `player-facts`, where guests get their own texts through `toGuest`. A venue may put
 * its own card in place of the account card.
 */
import './profile.css';
import { hasService } from '../../../common/api';
import { counted, dotted } from '../../../common/wording';
import { account, signInNotice } from '../../../service/account';
import { NO_SERVICE } from '../../../service/failure';
import { classes } from '../../../ui/classes';
import { artOf, gameTitle, isPlayable, PARTY, partyTile } from '../../catalogue/catalogue';
import { PrivacyLink } from '../parts';
import { shownPlayer } from '../shown-player';
import { signOut } from '../sign-in/gate';
import { venue } from '../venue/door';
import { BoardRow, CallerRow } from './device-rows';
import { FormBars, ownStats, PlayerName, RecentMatches, SignInButton, toGuest } from './player';
import { figures, formBars, playerChips } from './player-facts';
import { PRACTICE_ART } from './quick-games';
import { WebModeRow } from './web-mode';

/**
 * Serves both as the number of games charted and as the number of faint bars before there are any,
 * so the chart keeps its width.
 */
const FORM_GAMES = 12;
const FAVOURITES = 3;
/**
 * A key without a party tile yields an empty list, which `flatMap` drops. The Set below compares
 * tiles by identity, so a suggestion is left out of the rest only if `partyTile` returns the very
 * object that `PARTY` holds.
 */
const SUGGESTED = ['derby', 'golf', 'captain'].flatMap((key) => partyTile(key) ?? []);
/** Other games stand in for suggestions that are still to come. */
const TO_TRY = [...new Set([...SUGGESTED, ...PARTY])]
  .filter(({ key }) => isPlayable(key))
  .slice(0, FAVOURITES)
  .map(({ key, players }) => ({ key, line: dotted('Try it', players.toLowerCase()) }));

/**
 * Goes by two sources: `account` decides between the signed-in and the guest wording, while the
 * stats are those of the shown player.
 */
function AccountCard() {
  const signedIn = account.value;
  const stats = ownStats();
  const handle = signedIn?.player.handle;
  // Used only when nobody is signed in; it invites to sign up where that is possible and otherwise
  // says that there is no service.
  const guestLine = hasService() ? 'Sign up or log in to play and keep your stats' : NO_SERVICE;
  // The chips give way while there is a sign-in notice. They are keyed by their own text, so no
  // two chips of a set may read the same.
  return (
    <section class="m-card h-account">
      <PlayerName />
      {!signInNotice.value && (
        <p class={classes('h-chips', stats.games_played === 0 && 'new')}>
          {(signedIn ? playerChips(stats) : ['Guest', 'Match stats aren’t saved']).map((chip) => (
            <span key={chip} class="h-chip">
              {chip}
            </span>
          ))}
        </p>
      )}
      <p class="h-text">{signedIn ? dotted(signedIn.email, handle && `code ${handle}`) : guestLine}</p>
      <SignInButton />
      {signedIn && (
        <button type="button" class="pl-btn ghost" onClick={signOut}>
          Sign out
        </button>
      )}
      <div>
        <BoardRow />
        <CallerRow />
        <WebModeRow />
      </div>
      <PrivacyLink>Privacy · Plix Games</PrivacyLink>
    </section>
  );
}

function Favourites() {
  // Takes the first three games in the order the profile lists them. Inside the callback `played`
  // is one game's count and hides the outer list of that name.
  const played = (shownPlayer.value.profile?.games ?? []).slice(0, FAVOURITES).map(({ game_key, played, won }) => ({
    key: game_key,
    line: dotted(counted(played, 'game'), counted(won, 'win')),
  }));
  // The suggestions appear only when nothing has been played. One played game gives one row, not
  // one game and two suggestions.
  return (
    <section class="h-favourites">
      <h2 class="q-label">FAVOURITE GAMES</h2>
      {(played.length > 0 ? played : TO_TRY).map(({ key, line }) => (
        <p key={key}>
          <i style={{ background: artOf(key) ?? PRACTICE_ART }} />
          <span class="h-text">
            <b>{gameTitle(key)}</b>
            {line}
          </span>
        </p>
      ))}
    </section>
  );
}

/**
 * `matches` is the number of bars, so it stops at twelve however many games there are. It is 0 for
 * a single game too, because `formBars` draws nothing below two; hence "Play two games".
 */
function formLine(matches: number): string {
  if (matches > 0) return `3-dart average · last ${matches} matches`;
  return toGuest()?.form ?? 'Play two games to start your form chart';
}

function Form() {
  const bars = formBars(shownPlayer.value.profile?.recent ?? [], FORM_GAMES);
  return (
    <section class="m-card h-form">
      <h2>Form</h2>
      <p class="h-text">{formLine(bars.length)}</p>
      <FormBars bars={bars} most={FORM_GAMES} labelled />
    </section>
  );
}

export function ProfileScreen() {
  // The capital letter matters: JSX takes a lower-case name for an HTML tag. Reading the signal
  // here swaps the card when the venue part arrives.
  const Card = venue.value?.SampleCard ?? AccountCard;
  // A figure without data is a dimmed dash whatever its tone, and its line carries the nudge or
  // the guest wording.
  return (
    <div class="m-page q-scroll">
      <div class="h-profile">
        <div>
          <Card />
          <Favourites />
        </div>
        <div>
          <ul class="h-figures">
            {figures(ownStats(), toGuest()).map(({ key, value, line, tone }) => (
              <li key={key} class="m-card h-text">
                <small>{key}</small>
                <strong data-tone={value === null ? 'dim' : tone}>{value ?? '—'}</strong>
                {line}
              </li>
            ))}
          </ul>
          <Form />
          <RecentMatches />
        </div>
      </div>
    </div>
  );
}
