/*
 * Lays out the tablet menus: the login screen alone, or the rail beside the current screen, with
 * the Add players window on top. The `screen` signal picks the content, and the picker signals
 * decide whether the window shows.
 */
import './frame.css';
import type { ComponentType } from 'preact';
import { GamesScreen } from './games/games-screen';
import { MatchScreen } from './games/match-screen';
import { HomeScreen } from './home';
import { ProfileScreen } from './home/profile';
import { pickGame, pickState, type Screen, screen, type VenueScreen } from './navigation';
import { PlayersWindow } from './players/window';
import { Rail } from './rail';
import { LinkScreen } from './sign-in/link-screen';
import { LoginScreen } from './sign-in/login-screen';
import { venue } from './venue/door';

/** What fills the column beside the rail. */
const CONTENT: Record<Exclude<Screen, 'login' | VenueScreen>, ComponentType> = {
  home: HomeScreen,
  profile: ProfileScreen,
  games: GamesScreen,
  match: MatchScreen,
  link: LinkScreen,
};

function Frame({ name }: { name: Exclude<Screen, 'login'> }) {
  const pieces = venue.value;
  // Venue screens are spread last, so they win over a built-in screen of the same name. Before the
  // venue pieces are there, a venue screen's name finds nothing and Home stands in.
  const Content = { ...CONTENT, ...pieces?.VENUE_CONTENT }[name] ?? HomeScreen;
  // `inert` stops taps and focus behind the window, which works because the window is drawn
  // outside this frame.
  return (
    <div class="m-frame" inert={pickState.value !== 'closed'}>
      <Rail />
      <main class="m-column">
        {pieces && <pieces.TopBar />}
        <Content />
      </main>
    </div>
  );
}

export function TabletApp() {
  return (
    <div class="m-app">
      {screen.value === 'login' ? <LoginScreen /> : <Frame name={screen.value} />}
      {pickState.value !== 'closed' && pickGame.value && <PlayersWindow game={pickGame.value} />}
    </div>
  );
}
