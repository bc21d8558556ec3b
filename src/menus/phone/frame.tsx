/*
 * Draws the frame of the phone's menus: the current screen, the tab bar where there is one, and
 * the drawer over both. The signals in `navigation` decide what shows, and a table turns the
 * screen's name into its component. Each navigation raises `visit`, which is the key of `main`, so
 * even going to the same screen again mounts it afresh and loses its local state.
 */
import './frame.css';
import type { ComponentType } from 'preact';
import { classes } from '../../ui/classes';
import { Drawer } from './drawer';
import { GamesScreen, HomeScreen, PracticeScreen } from './home';
import { MatchScreen } from './match-screen';
import { cameFrom, type Screen, screen, tabOf, visit } from './navigation';
import { PlayersScreen } from './players/screen';
import { BoardScreen } from './settings/board-screen';
import { HelpScreen } from './settings/help-screen';
import { SettingsScreen } from './settings/settings-screen';
import { CodeScreen, EmailScreen, LogInScreen, SignUpScreen, WelcomeScreen } from './sign-in/screens';
import { TabBar } from './tab-bar';
import { YouScreen } from './you';

/**
 * The `Record` type makes a new `Screen` name fail to compile until it has a component here.
 */
const CONTENT: Record<Screen, ComponentType> = {
  welcome: WelcomeScreen,
  email: EmailScreen,
  signup: SignUpScreen,
  login: LogInScreen,
  code: CodeScreen,
  home: HomeScreen,
  games: GamesScreen,
  practice: PracticeScreen,
  profile: YouScreen,
  players: PlayersScreen,
  match: MatchScreen,
  settings: SettingsScreen,
  boardset: BoardScreen,
  help: HelpScreen,
};

export function PhoneApp() {
  const Content = CONTENT[screen.value];
  // Match has tabs too, since `tabOf` counts it as part of Home.
  const hasTabs = tabOf(screen.value) !== undefined;
  return (
    <div id="qp" data-screen={screen.value} class={classes(hasTabs && 'tabs')}>
      <main key={visit.value} style={{ '--from': cameFrom.value }} class={classes(cameFrom.value !== 0 && 'slides')}>
        <Content />
      </main>
      {hasTabs && <TabBar />}
      <Drawer />
    </div>
  );
}
