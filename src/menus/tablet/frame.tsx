import './frame.css';
import type { ComponentType } from 'preact';
import { GamesScreen } from './games/games-screen';
import { MatchScreen } from './games/match-screen';
import { HomeScreen } from './home';
import { ProfileScreen } from './home/profile';
import { pickGame, pickState, type Screen, screen } from './navigation';
import { PlayersWindow } from './players/window';
import { Rail } from './rail';
import { LinkScreen } from './sign-in/link-screen';
import { LoginScreen } from './sign-in/login-screen';

/** What fills the column beside the rail. */
const CONTENT: Record<Exclude<Screen, 'login'>, ComponentType> = {
  home: HomeScreen,
  profile: ProfileScreen,
  games: GamesScreen,
  match: MatchScreen,
  link: LinkScreen,
};

function Frame({ Content }: { Content: ComponentType }) {
  return (
    <div class="m-frame" inert={pickState.value !== 'closed'}>
      <Rail />
      <main class="m-column">
        <Content />
      </main>
    </div>
  );
}

export function TabletApp() {
  return (
    <div class="m-app">
      {screen.value === 'login' ? <LoginScreen /> : <Frame Content={CONTENT[screen.value]} />}
      {pickState.value !== 'closed' && pickGame.value && <PlayersWindow game={pickGame.value} />}
    </div>
  );
}
